#include "app/screen/Picture.h"

#include <utf8proc.h>

#include <algorithm>

namespace App {

Tint Mix(Tint a, Tint b, float share) {
  Tint mixed = 0;
  for (int shift = 0; shift <= 16; shift += 8) {
    const auto from = static_cast<float>(a >> shift & 255),
               to = static_cast<float>(b >> shift & 255);
    mixed |= static_cast<Tint>(from + (to - from) * share) << shift;
  }
  return mixed;
}

Area Area::Cut(const Area& o) const {
  const int left = std::max(x, o.x), upper = std::max(y, o.y);
  return {left, upper, std::min(right(), o.right()) - left, std::min(bottom(), o.bottom()) - upper};
}

int WidthOf(char32_t sign) {
  if (sign >= 32 && sign < 127) return 1;
  return utf8proc_charwidth(static_cast<utf8proc_int32_t>(sign));
}
int WidthOf(std::string_view text) {
  int width = 0;
  while (!text.empty()) width += WidthOf(TakeSign(text));
  return width;
}
char32_t TakeSign(std::string_view& text) {
  utf8proc_int32_t sign;
  const auto size = utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(text.data()),
                                     static_cast<utf8proc_ssize_t>(text.size()), &sign);
  text.remove_prefix(size > 0 ? static_cast<size_t>(size) : 1);
  return size > 0 ? static_cast<char32_t>(sign) : U'\uFFFD';
}

std::string Encoded(char32_t sign) {
  utf8proc_uint8_t bytes[4];
  const auto size = utf8proc_encode_char(static_cast<utf8proc_int32_t>(sign), bytes);
  return {reinterpret_cast<char*>(bytes), static_cast<size_t>(size)};
}

Picture::Picture(int width, int height, Ink ink)
    : width_(width),
      height_(height),
      clip_(all()),
      cells_(static_cast<size_t>(width * height), Cell{' ', ink}) {}

void Picture::Put(int x, int y, char32_t sign, Ink ink) {
  const int width = WidthOf(sign);
  if (width == 0 || !clip_.Contains(x, y)) return;
  if (width == 2 && !clip_.Contains(x + 1, y)) sign = ' ';
  // Half of a wide sign can't stay.
  if (cell(x, y).sign == 0 && x > 0) cell(x - 1, y).sign = ' ';
  const int last = x + (sign == ' ' ? 0 : width - 1);
  if (last + 1 < width_ && cell(last + 1, y).sign == 0) cell(last + 1, y).sign = ' ';
  cell(x, y) = {sign, ink};
  if (last > x) cell(last, y) = {0, ink};
}

int Picture::Write(int x, int y, std::string_view text, Tint color, bool bold) {
  while (!text.empty()) {
    const char32_t sign = TakeSign(text);
    if (clip_.Contains(x, y)) Put(x, y, sign, {color, at(x, y).ink.back, bold});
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
  Put(a.x, a.y, U'╭', ink), Put(right, a.y, U'╮', ink);
  Put(a.x, bottom, U'╰', ink), Put(right, bottom, U'╯', ink);
}

void Picture::Fade(const Area& area, Tint to, float share) {
  const Area a = area.Cut(clip_);
  for (int y = a.y; y < a.bottom(); ++y)
    for (int x = a.x; x < a.right(); ++x) {
      Ink& ink = cell(x, y).ink;
      ink = {Mix(ink.fore, to, share), Mix(ink.back, to, share)};
    }
}

std::string Picture::Text() const {
  std::string all;
  for (int y = 0; y < height_; ++y) {
    std::string line;
    for (int x = 0; x < width_; ++x)
      if (at(x, y).sign) line += Encoded(at(x, y).sign);
    line.erase(line.find_last_not_of(' ') + 1);
    all += line + '\n';
  }
  return all;
}

}  // namespace App
