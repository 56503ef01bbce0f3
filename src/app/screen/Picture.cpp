/*
 * Holds a terminal screen as a grid of cells, with the measuring of text that drawing on it needs.
 * Write, Fill and Frame all draw through Put, which alone keeps the two rules of the grid: nothing
 * is drawn outside of the clip, and a wide sign has its left half in one cell and a 0 in the next.
 * Marks without a width are kept in the cell of the sign before them. Text gives the grid back as
 * plain lines.
 */
#include "app/screen/Picture.h"

#include <utf8proc.h>

#include <algorithm>

#include "engine/Utf8.h"

namespace App {

Tint Mix(Tint a, Tint b, float share) {
  Tint mixed = 0;
  for (int shift = 0; shift <= 16; shift += 8) {
    // Each colour is mixed by itself, with the fraction cut off: half way from 0 to 255 is 127.
    // The share has to be from 0 to 1, or a part could spill into the next.
    const auto from = static_cast<float>(a >> shift & 255),
               to = static_cast<float>(b >> shift & 255);
    mixed |= static_cast<Tint>(from + (to - from) * share) << shift;
  }
  return mixed;
}

Area Area::Cut(const Area& o) const {
  const int left = std::max(x, o.x), upper = std::max(y, o.y);
  // Areas that don't meet get a width or height of 0 or less: 0 to 5 and 8 to 10 give -3. empty()
  // tells so, Contains is then never true, and loops over it don't run.
  return {left, upper, std::min(right(), o.right()) - left, std::min(bottom(), o.bottom()) - upper};
}

static bool IsPlain(char32_t sign) { return sign >= 32 && sign < 127; }
int WidthOf(char32_t sign) {
  // Plain ASCII is by far the most frequent and needs no lookup.
  return IsPlain(sign) ? 1 : utf8proc_charwidth(static_cast<utf8proc_int32_t>(sign));
}
int WidthOf(std::string_view text) {
  int width = 0;
  for (size_t i = 0; i < text.size();)
    if (IsPlain(static_cast<unsigned char>(text[i])))
      ++i, ++width;
    else
      width += WidthOf(Engine::NextCodePoint(text, i));
  return width;
}
bool IsSign(std::string_view text) {
  if (text.empty() || WidthOf(text) > 2) return false;
  for (size_t i = 0; i < text.size();) {
    const auto sign = static_cast<utf8proc_int32_t>(Engine::NextCodePoint(text, i));
    const auto category = utf8proc_category(sign);
    // The range of all letters: one of them makes it a word, however short.
    if (category >= UTF8PROC_CATEGORY_LU && category <= UTF8PROC_CATEGORY_LO) return false;
  }
  return true;
}
size_t FittingIn(int width, std::string_view text) {
  size_t end = 0;
  // `end` follows only after a sign has found room, so none is cut in two: of two wide signs with
  // 3 bytes each, a width of 3 takes 3 bytes. Marks without a width still go with the last sign.
  for (size_t next = 0; end < text.size(); end = next) {
    width -= WidthOf(Engine::NextCodePoint(text, next));
    if (width < 0) break;
  }
  return end;
}

std::string Encoded(char32_t sign) {
  std::string text;
  Engine::AppendCodePoint(text, sign);
  return text;
}

// The clip is made by all(), which reads width_ and height_, so these have to be declared before
// it.
Picture::Picture(int width, int height, Ink ink)
    : width_(width),
      height_(height),
      clip_(all()),
      cells_(static_cast<size_t>(width * height), Cell{' ', ink}) {}

// Such as accents and the vowels of Thai; nothing that could steer the terminal.
static bool IsMark(char32_t sign) {
  const auto* is = utf8proc_get_property(static_cast<utf8proc_int32_t>(sign));
  return is->category >= UTF8PROC_CATEGORY_LU && is->category <= UTF8PROC_CATEGORY_ME &&
         !is->ignorable;
}

void Picture::PutMark(int x, int y, char32_t mark) {
  // On the right half of a wide sign the mark belongs to the left one.
  if (at(x, y).sign == 0) --x;
  if (!clip_.Contains(x, y)) return;
  auto& marks = cell(x, y).marks;
  // There is room for three marks; further ones are dropped.
  if (const auto free = std::ranges::find(marks, U'\0'); free != marks.end()) *free = mark;
}
void Picture::Put(int x, int y, char32_t sign, Ink ink) {
  const int width = WidthOf(sign);
  if (width == 0) return IsMark(sign) ? PutMark(x - 1, y, sign) : void();
  if (!clip_.Contains(x, y)) return;
  // A wide sign that would cross the edge of the clip becomes a space, which takes one cell.
  if (width == 2 && !clip_.Contains(x + 1, y)) sign = ' ';
  // Half of a wide sign can't stay.
  const auto empty = [](Cell& c) { c = {' ', c.ink}; };
  // If this was a right half, its left half goes. Likewise, if the cell after the new sign is a
  // right half, its left one is about to be overwritten.
  if (cell(x, y).sign == 0 && x > 0) empty(cell(x - 1, y));
  const int last = x + (sign == ' ' ? 0 : width - 1);
  if (last + 1 < width_ && cell(last + 1, y).sign == 0) empty(cell(last + 1, y));
  cell(x, y) = {sign, ink};
  if (last > x) cell(last, y) = {0, ink};
}

int Picture::Write(int x, int y, std::string_view text, Tint color, bool bold) {
  for (size_t i = 0; i < text.size();) {
    const char32_t sign = Engine::NextCodePoint(text, i);
    // Only the fore colour is new. Outside of the clip Put does nothing, but x still moves on, so
    // a text may begin left of it and come in.
    Put(x, y, sign, {color, at(x, y).ink.back, bold});
    if (sign == kCursor && clip_.Contains(x, y)) cursor_ = {x, y};
    x += WidthOf(sign);
  }
  return x;
}

void Picture::Fill(const Area& area, Ink ink, char32_t sign) {
  const Area a = area.Cut(clip_);
  for (int y = a.y; y < a.bottom(); ++y)
    for (int x = a.x; x < a.right(); ++x) Put(x, y, sign, ink);
}

void Picture::Frame(const Area& a, Ink ink) {
  const int right = a.right() - 1, bottom = a.bottom() - 1;
  for (int x = a.x + 1; x < right; ++x) Put(x, a.y, U'─', ink), Put(x, bottom, U'─', ink);
  for (int y = a.y + 1; y < bottom; ++y) Put(a.x, y, U'│', ink), Put(right, y, U'│', ink);
  // Last, so that the corners replace what lines drew there in a frame of a single row or column.
  Put(a.x, a.y, U'╭', ink), Put(right, a.y, U'╮', ink);
  Put(a.x, bottom, U'╰', ink), Put(right, bottom, U'╯', ink);
}

void Picture::Fade(const Area& area, Tint to, float share) {
  const Area a = area.Cut(clip_);
  for (int y = a.y; y < a.bottom(); ++y)
    for (int x = a.x; x < a.right(); ++x) {
      Ink& ink = cell(x, y).ink;
      // Bold is left out of the new ink, so what is faded is no longer bold.
      ink = {Mix(ink.fore, to, share), Mix(ink.back, to, share)};
    }
}

std::string Picture::Text() const {
  std::string all;
  for (int y = 0; y < height_; ++y) {
    std::string line;
    for (int x = 0; x < width_; ++x)
      if (const Cell& c = at(x, y); c.sign) {
        // Right halves are left out, so a wide sign is written once.
        line += Encoded(c.sign);
        for (const char32_t mark : c.marks)
          if (mark) line += Encoded(mark);
      }
    // On a blank line nothing is found, and npos + 1 is 0: the whole line goes.
    line.erase(line.find_last_not_of(' ') + 1);
    all += line + '\n';
  }
  return all;
}

}  // namespace App
