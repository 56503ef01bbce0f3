/*
 * Lays out a tree of boxes in a given width of character cells and paints it into a picture.
 * Arrange sends each box to the routine for its kind, which arranges the boxes inside, some of
 * them again at other widths, and places them relative to the box around them. Paint adds these
 * places up on its way down. It needs an Arrange before it, as it reads the areas, wrapped lines
 * and corner line stored in the boxes.
 */
#include "app/screen/Box.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <span>

#include "engine/Utf8.h"

namespace App {
namespace {

constexpr int kBarWidth = 12;
constexpr int kNarrowest = 9;  // of the cells in a row, and of a text beside its sign

// Breaks spans into lines: at line breaks, and between words where a line gets too long.
std::vector<std::vector<Span>> Wrap(const std::vector<Span>& text, int width) {
  std::vector<std::vector<Span>> lines(1);
  int used = 0;
  auto end = [&] {
    lines.emplace_back();
    used = 0;
  };
  auto add = [&](const Span& like, std::string_view part) {
    if (part.empty()) return;
    auto& line = lines.back();
    if (line.empty() || line.back().color != like.color || line.back().bold != like.bold)
      line.push_back({"", like.color, like.bold});
    line.back().text += part;
    used += WidthOf(part);
  };
  // Where the last word of the line begins: the next span may go on with it.
  size_t wordSpan = 0, wordAt = 0;
  int wordLeft = 0;
  // Moves the last word, which may consist of several spans, to a new line. It is copied before
  // the old line is cut, and loses its leading spaces.
  auto takeWord = [&] {
    std::vector<Span> word;
    auto& line = lines.back();
    for (size_t i = wordSpan; i < line.size(); ++i)
      word.push_back(
          {line[i].text.substr(i == wordSpan ? wordAt : 0), line[i].color, line[i].bold});
    if (wordSpan < line.size()) line.resize(wordSpan + 1), line.back().text.resize(wordAt);
    end();
    for (const Span& s : word)
      add(s,
          std::string_view(s.text).substr(std::min(s.text.find_first_not_of(' '), s.text.size())));
  };
  for (const Span& span : text) {
    std::string_view rest = span.text;
    while (!rest.empty()) {
      if (rest.front() == '\n') {
        end();
        rest.remove_prefix(1);
        continue;
      }
      // A word with the spaces in front of it.
      const size_t word = std::min(rest.find_first_not_of(' '), rest.size());
      size_t stop = std::min(rest.find_first_of(" \n", word), rest.size());
      std::string_view part = rest.substr(0, stop);
      if (word > 0 || used == 0) {
        wordSpan = lines.back().empty() ? 0 : lines.back().size() - 1;
        wordAt = lines.back().empty() ? 0 : lines.back().back().text.size();
        wordLeft = used;
      }
      const bool isGlued = word == 0 && wordLeft > 0 && used > wordLeft;
      // With a width of 7, take "go foo" and then a bold "bar": the line is 6 wide and its last
      // word began at 2. 6 + 3 is too much, but 6 - 2 + 3 = 7 fits, so " foo" moves down and "bar"
      // joins it there.
      if (used + WidthOf(part) > width && isGlued && used - wordLeft + WidthOf(part) <= width) {
        takeWord();
        wordSpan = wordAt = 0, wordLeft = 0;
      } else if (used + WidthOf(part) > width && used > 0) {
        end();
        part.remove_prefix(word);
      }
      rest.remove_prefix(stop);
      // Signs of East Asia have no spaces between them; what is too long breaks anywhere.
      while (used + WidthOf(part) > width) {
        size_t size = FittingIn(width - used, part);
        // An empty line takes one character even if that is too wide; with a size of 0 the loop
        // would never end.
        if (size == 0 && used == 0) Engine::NextCodePoint(part, size);  // wider than the line
        add(span, part.substr(0, size));
        part.remove_prefix(size);
        if (part.empty()) break;
        end();
      }
      add(span, part);
    }
  }
  while (lines.size() > 1 && lines.back().empty()) lines.pop_back();
  // One line remains even for an empty text, which therefore has a height of 1.
  return lines;
}

int WidthOfLine(const std::vector<Span>& line) {
  int width = 0;
  for (const Span& s : line) width += WidthOf(s.text);
  return width;
}

// Tells what gets a row of its own in a flow. A plain flow is large if something in it is. Ask
// this after b is arranged, since it reads the height.
bool IsLarge(const Box& b, const Box& around) {
  const bool isLine = around.isCell && b.at.height == 1;
  if (b.kind == Box::Kind::Flow && !b.ground && b.control < 0 && !b.isCell)
    return std::ranges::any_of(b.inside, [&](const Box& k) { return IsLarge(k, b); });
  return (b.kind == Box::Kind::Tiles && !isLine) || b.kind == Box::Kind::Map;
}

// All that it says, if that is one text.
std::string_view OnlyTextIn(const Box& b) {
  if (b.kind == Box::Kind::Flow && !b.ground && b.inside.size() == 1)
    return OnlyTextIn(b.inside.front());
  return b.text.size() == 1 ? std::string_view(b.text.front().text) : "";
}
// "◉ 50" belongs together.
bool BeginsText(const Box& b) {
  const std::string_view sign = OnlyTextIn(b);
  // The first byte of a sign in UTF-8 may be negative as a char, which isdigit doesn't allow;
  // hence the cast.
  return IsSign(sign) && !std::isdigit(static_cast<unsigned char>(sign.front()));
}
// The order of the questions matters: between two boxes with grounds the gap is 1, not 2.
int GapBetween(const Box& last, const Box& b, int usual) {
  if (last.ground) return 1;  // which ends with a space
  if (b.ground) return 2;     // its key is no part of the text
  return BeginsText(last) ? 1 : usual;
}

// They have a line of their own, which stays where it is.
bool IsTabs(const Box& b) {
  return b.isTab ||
         (b.kind == Box::Kind::Flow && !b.inside.empty() && std::ranges::all_of(b.inside, IsTabs));
}

void ArrangeFlow(Box& box, int width, bool isHeadingAlone = false) {
  int x = 0, y = 0, height = 0, widest = 0;
  Box* last = nullptr;
  bool isLabel = false;  // the last one is a text within a line, perhaps of what comes next
  for (Box& b : box.inside) {
    Arrange(b, width);
    if (b.at.width == 0 && b.at.height <= 1) continue;
    int gap = last ? GapBetween(*last, b, box.gap) : 0;
    // A longer text goes on beside its sign.
    const int room = width - x - gap;
    // In a width of 40, a sign of 1 and a gap of 1 leave 38, so a text 40 wide is wrapped again at
    // 38. With less room than kNarrowest it goes below the sign.
    const bool isBeside = last && b.kind == Box::Kind::Text && b.at.width > room &&
                          room >= kNarrowest && BeginsText(*last);
    if (isBeside) Arrange(b, room);
    const bool isOwnLine =
        last && (IsLarge(b, box) || IsLarge(*last, box) || IsTabs(b) != IsTabs(*last));
    // Apart from a text beside its sign, a row holds either boxes of one line or higher ones. In
    // the second pass the first box is a heading with a row for itself, unless it is a sign.
    const bool breaks =
        last && !isBeside &&
        ((b.at.height > 1) != (last->at.height > 1) || x + gap + b.at.width > width || isOwnLine ||
         (isHeadingAlone && last == &box.inside.front() && !IsSign(OnlyTextIn(*last))) ||
         (box.isDialog && (b.control >= 0) != (last->control >= 0)));
    if (breaks) {
      // A label comes down with its button if both fit: with a width of 30, a label of 10 and a
      // button of 15 need 10 + 2 + 15 = 27.
      const bool isKept = isLabel && b.ground && b.at.height == 1 && !box.isDialog &&
                          last->at.width + 2 + b.at.width <= width;
      y += height + (isOwnLine || box.isDialog ? box.air : 0);
      height = gap = 0;
      // What is said of a button stands below its text.
      const Box& first = box.inside.front();
      const bool isBelowText = box.isCell && !b.ground && first.ground && first.control >= 0;
      x = isBelowText && b.at.width + 2 <= width ? 2 : 0;
      if (isKept) last->at.x = 0, last->at.y = y, x = last->at.width, gap = 2;
    }
    // x is still the end of the box before. A text that starts its row at 0 is no label, as moving
    // it would leave that row empty.
    isLabel = !b.ground && b.kind == Box::Kind::Text && b.at.height == 1 && x > 0;
    b.at.x = x + gap, b.at.y = y;
    x = b.at.right();
    height = std::max(height, b.at.height);
    widest = std::max(widest, x);
    last = &b;
  }
  box.at.width = widest, box.at.height = y + height;
  // Whether a cell has several lines shows after the first pass, so the flow is then done again
  // with its heading alone. The flag keeps the second pass from starting a third.
  if (box.isCell && (box.isTall || box.at.height > 1) && !isHeadingAlone)
    ArrangeFlow(box, width, true);
}

// A control has its key in front.
int LeftOf(const Box& b) { return !b.ground ? 0 : b.control >= 0 ? 2 : 1; }

// The width in which no word has to be broken, with borders added on the way up: "Build up" on a
// button needs 5 + 2 + 1 = 8.
int LongestWord(const Box& box) {
  int longest = 0;
  for (const Span& s : box.text)
    for (size_t i = 0, end; i < s.text.size(); i = end + 1) {
      end = std::min(s.text.find_first_of(" \n", i), s.text.size());
      longest = std::max(longest, WidthOf(std::string_view(s.text).substr(i, end - i)));
    }
  for (const Box& b : box.inside) longest = std::max(longest, LongestWord(b));
  return longest + LeftOf(box) + (box.ground ? 1 : 0);
}

// Between cells. One space only parts words, unless the cells have a ground of their own.
int GapOf(const Box& tiles) {
  return std::ranges::all_of(tiles.inside, [](const Box& b) { return b.ground != 0; }) ? 1 : 2;
}
// There is one gap less than there are columns, so one is added before dividing. With a width of
// 80, 3 columns and a gap of 2: 82 / 3 - 2 = 25, and the row takes 79.
int WidthOfCell(const Box& tiles, int columns, int width) {
  return (width + GapOf(tiles)) / columns - GapOf(tiles);
}

// The lines of a table have as many cells each, some with a text in front. Tells whether it is one.
bool AlignTable(Box& list, int width) {
  // The list must be arranged already, as widths are compared here. A false leaves its boxes
  // unchanged; after a true they have to be arranged again for least and widest to count.
  std::vector<Box*> titles, cells;
  size_t columns = 0, rows = 0;
  int narrow = width;
  for (Box& row : list.inside) {
    Box* tiles = row.kind == Box::Kind::Tiles ? &row : nullptr;
    for (size_t i = 1; i < row.inside.size() && !tiles; ++i)
      if (row.inside[i].kind == Box::Kind::Tiles && row.inside[i].inside.size() > 2)
        tiles = &row.inside[i], titles.push_back(&row.inside[i - 1]);
    if (!tiles) continue;
    if (columns && tiles->inside.size() != columns) return false;
    columns = tiles->inside.size(), ++rows;
    narrow = std::min(narrow, WidthOfCell(*tiles, static_cast<int>(columns), width));
    for (Box& b : tiles->inside) cells.push_back(&b);
  }
  if (rows < 2 || columns < 3) return false;
  for (auto* column : {&titles, &cells}) {
    int least = 0;
    for (const Box* b : *column) least = std::max(least, b->at.width);
    if (column == &cells && least > narrow && narrow >= kNarrowest) {
      least = narrow;
      for (Box* b : cells) b->widest = narrow;
    }
    for (Box* b : *column) b->least = least;
  }
  return true;
}

// Columns are as wide as their contents, or as the words in them where there is less room.
void PlaceTable(Box& box, int width) {
  const auto columns = static_cast<size_t>(box.columns);
  int gap = GapOf(box);
  std::vector<int> widths(columns), wanted(columns);
  for (size_t i = 0; i < box.inside.size(); ++i) {
    Box& b = box.inside[i];
    Arrange(b, width);
    int &least = widths[i % columns], &most = wanted[i % columns];
    least = std::max(least, LongestWord(b));
    most = std::max({most, least, b.at.width});
  }
  // The loop subtracts a gap for the last column too, so one is added here. With a width of 40, a
  // gap of 2 and longest words of 10, 8 and 6, 12 are left.
  int room = width + gap;
  for (const int w : widths) room -= w + gap;
  if (room < 0) room += (box.columns - 1) * (gap - 1), gap = 1;  // rather than break words
  for (; room < 0; ++room) --*std::ranges::max_element(widths);
  // What is left goes round the columns, one cell each, until it is used up or all have enough. If
  // the columns above want 20, 8 and 10, they end with 18, 8 and 10, which fills the 40.
  for (size_t i = 0; room > 0 && widths != wanted; i = (i + 1) % columns)
    if (widths[i] < wanted[i]) ++widths[i], --room;
  int y = 0;
  for (size_t row = 0; row < box.inside.size(); row += columns) {
    const std::span<Box> cells(&box.inside[row], std::min(columns, box.inside.size() - row));
    int x = 0, height = 0;
    for (size_t i = 0; i < cells.size(); ++i) {
      Arrange(cells[i], widths[i]);
      height = std::max(height, cells[i].at.height);
    }
    for (size_t i = 0; i < cells.size(); ++i) {
      cells[i].at = {x, y, widths[i], height};
      x += widths[i] + gap;
    }
    box.at.width = x - gap;
    y += height;
  }
  box.at.height = y;
}

// Cells of one width, in as many columns as there is room for.
void PlaceTiles(Box& box, int width) {
  constexpr int kWidestWord = 18;  // in a narrow cell
  const int gap = GapOf(box);
  const int count = static_cast<int>(box.inside.size());
  int cell = 0, height = 0;
  // cell and height can't shrink when this runs again for a box. widest and gap change for one run
  // and are put back, but a cap below the longest word is raised for good, up to kWidestWord.
  auto arrange = [&](Box& b) {
    if (b.widest) b.widest = std::max(b.widest, std::min(LongestWord(b), kWidestWord));
    const int widest = b.widest, gap = b.gap;
    if (box.columns == 1) b.gap = 2;
    if (box.columns == 1 || count == 1) b.widest = 0;  // nothing stands beside it
    Arrange(b, width);
    b.widest = widest, b.gap = gap;
    cell = std::max(cell, b.at.width), height = std::max(height, b.at.height);
  };
  for (Box& b : box.inside) arrange(b);
  if (box.columns == 1 && AlignTable(box, width))
    for (Box& b : box.inside) arrange(b);
  // Cells of one line beside higher ones are done again as tall, so that ArrangeFlow gives their
  // headings a line as well.
  if (height > 1 && box.columns != 1)
    for (Box& b : box.inside)
      if (b.at.height == 1) b.isTall = true, arrange(b);
  const int most = box.columns == 1 ? 1 : std::max(count, 1);
  // With a width of 80, cells of 18 and a gap of 2: 82 / 20 = 4 columns, which take 4 * 18 + 3 * 2
  // = 78.
  const int columns = std::clamp(cell ? (width + gap) / (cell + gap) : 1, 1, most);
  int y = 0;
  for (int i = 0; i < count; i += columns) {
    int height = 0;
    const int end = std::min(i + columns, count);
    for (int k = i; k < end; ++k) height = std::max(height, box.inside[k].at.height);
    for (int k = i; k < end; ++k) box.inside[k].at = {(k - i) * (cell + gap), y, cell, height};
    y += height + (height > 1 ? 1 : 0);
  }
  if (count && box.inside.back().at.height > 1) --y;
  box.at.width = columns * (cell + gap) - gap, box.at.height = y;
}

void ArrangeTiles(Box& box, int width) {
  if (box.columns > 1) return PlaceTable(box, width);
  PlaceTiles(box, width);
  const int count = static_cast<int>(box.inside.size());
  // Other ways are tried where the number of columns is free and one row wasn't enough. They work
  // on copies, so box keeps this result unless one is better.
  if (box.columns || count == 0 || box.inside.back().at.y == 0) return;
  if (count > width / 2) return;
  // All may fit into one line, each as wide as it needs.
  Box line = box;
  const int gap = GapOf(box);
  // Starting at -gap puts the first cell at x = 0.
  line.at = {0, 0, -gap, 1};
  for (Box& b : line.inside) {
    Arrange(b, width);
    b.at.x = line.at.width + gap, b.at.y = 0;
    line.at.width = b.at.right(), line.at.height = std::max(line.at.height, b.at.height);
  }
  if (line.at.width <= width && line.at.height == 1) return void(box = std::move(line));
  // One row of narrower cells may be lower than two.
  const int narrow = WidthOfCell(box, count, width);
  if (narrow < kNarrowest) return;
  Box other = box;
  // PlaceTiles may raise these caps for long words, so a single row isn't certain and the heights
  // are compared.
  for (Box& b : other.inside) b.widest = narrow;
  PlaceTiles(other, width);
  if (other.at.height < box.at.height) box = std::move(other);
}

// Everything stands near its place, and nothing on something else.
void ArrangeMap(Box& box, int width) {
  std::vector<Area> taken;
  for (Box& b : box.inside) {
    Arrange(b, b.widest ? b.widest : width);
    const int lowest = std::max(box.height - b.at.height, 0);
    // The share is of the room that the box leaves, so 1 puts it at the edge: in a width of 60, a
    // box of 10 with x = 0.5 stands at 25.
    Area at{static_cast<int>(b.x * static_cast<float>(width - b.at.width)),
            static_cast<int>(b.y * static_cast<float>(lowest)), b.at.width, b.at.height};
    auto isFree = [&](const Area& a) {
      return std::ranges::none_of(taken, [&](const Area& t) { return !t.Cut(a).empty(); });
    };
    // Tries the nearest rows first, up before down, with x unchanged. Earlier boxes keep their
    // places; if nothing is free within the height, this one stays where it was and overlaps.
    for (int away = 1; away <= box.height && !isFree(at); ++away)
      for (int y : {at.y - away, at.y + away})
        if (Area other{at.x, y, at.width, at.height}; y >= 0 && y <= lowest && isFree(other)) {
          at = other;
          break;
        }
    b.at = at;
    taken.push_back({at.x - 1, at.y, at.width + 2, at.height});
  }
  box.at.width = width, box.at.height = box.height;
}

// Where what stands in a line of the box ends.
int EndOf(const Box& box, int line) {
  // The boxes inside are asked with the line counted from their own top. One with corner marks
  // ends at its right edge, where the marks stand.
  int end = box.kind == Box::Kind::Bar ? box.at.width : 0;
  if (static_cast<size_t>(line) < box.lines.size())
    end = LeftOf(box) + WidthOfLine(box.lines[static_cast<size_t>(line)]);
  for (const Box& b : box.inside)
    if (line >= b.at.y && line < b.at.bottom())
      end = std::max(end, b.corner.empty() ? b.at.x + EndOf(b, line - b.at.y) : b.at.right());
  return end;
}
// Marks stand behind the first line, or the first one that has room for them.
void PlaceCorner(Box& box, int width) {
  const int marks = 1 + WidthOfLine(box.corner) + (box.ground ? 1 : 0);
  // If no line has room, the marks stay in the first and the box grows for them, even beyond
  // width. After a line that ends at 20, marks of 3 on a ground need 20 + 1 + 3 + 1 = 25.
  box.cornerLine = 0;
  for (int line = 0; line < box.at.height; ++line)
    if (EndOf(box, line) + marks <= width) {
      box.cornerLine = line;
      break;
    }
  box.at.width = std::max(box.at.width, EndOf(box, box.cornerLine) + marks);
}

}  // namespace

Box Box::Of(std::string text, Tint color, bool bold) {
  Box b;
  b.kind = Kind::Text;
  b.text.push_back({std::move(text), color, bold});
  return b;
}
Box Box::Bar(float share, Tint color) {
  Box b;
  b.kind = Kind::Bar;
  b.share = share, b.color = color;
  return b;
}

static bool IsButtons(const Box& b) {
  if (b.control >= 0) return b.ground != 0;
  return b.kind == Box::Kind::Flow && !b.ground && !b.inside.empty() &&
         std::ranges::all_of(b.inside, IsButtons);
}
Box TakeFooter(Box& box) {
  Box footer;
  auto first = box.inside.end();
  while (first != box.inside.begin() && IsButtons(*(first - 1))) --first;
  footer.inside.assign(std::make_move_iterator(first), std::make_move_iterator(box.inside.end()));
  box.inside.erase(first, box.inside.end());
  return footer;
}
static bool IsPlain(const Box& b) {
  return b.kind == Box::Kind::Flow && b.control < 0 && !b.ground && !IsButtons(b);
}
static bool EndsWithButtons(const Box& b) {
  return !b.inside.empty() && (IsButtons(b.inside.back()) ||
                               (IsPlain(b.inside.back()) && EndsWithButtons(b.inside.back())));
}
Box TakeLastFooter(Box& box, int width, int highest) {
  // Goes down along the last parts until one is low enough and ends with buttons. With a highest
  // of 5, a part of 8 lines is entered, and one of 3 at its end is taken whole.
  Box* last = &box;
  while (!last->inside.empty() && IsPlain(last->inside.back())) {
    Box& part = last->inside.back();
    Arrange(part, width);
    if (part.at.height <= highest && EndsWithButtons(part)) {
      Box footer;
      footer.inside.push_back(std::move(part));
      last->inside.pop_back();
      return footer;
    }
    last = &part;
  }
  return TakeFooter(*last);
}

void Arrange(Box& box, int width) {
  if (box.widest) width = std::min(width, box.widest);
  const int left = LeftOf(box), border = left + (box.ground ? 1 : 0);
  // At least 1, so that it differs from the 0 with which wrappedAt starts and a text is wrapped
  // the first time.
  const int inner = std::max(width - border, 1);
  switch (box.kind) {
    case Box::Kind::Text:
      // Boxes are arranged repeatedly, so the lines are kept for the same width. A text that
      // changes afterwards isn't noticed here unless wrappedAt is set back.
      if (std::exchange(box.wrappedAt, inner) != inner) box.lines = Wrap(box.text, inner);
      box.at.width = 0;
      for (auto& line : box.lines) box.at.width = std::max(box.at.width, WidthOfLine(line));
      box.at.height = static_cast<int>(box.lines.size());
      break;
    case Box::Kind::Bar:
      box.at.width = std::min(inner, kBarWidth), box.at.height = 1;
      break;
    case Box::Kind::Field:
      box.at.width = inner, box.at.height = box.height;
      break;
    case Box::Kind::Flow:
      ArrangeFlow(box, inner);
      break;
    case Box::Kind::Tiles:
      ArrangeTiles(box, inner);
      break;
    case Box::Kind::Map:
      ArrangeMap(box, inner);
      break;
  }
  // The boxes were placed from 0; this makes room for what LeftOf reserves. It must come before
  // PlaceCorner, as EndOf counts from these places.
  for (Box& b : box.inside) b.at.x += left;
  box.at.width = std::max(box.at.width + border, std::min(box.least, width));
  if (!box.corner.empty()) PlaceCorner(box, width);
}

void PaintGround(Picture& picture, const Area& area) {
  constexpr Ink kGrass{0x2c3a33, 0x131b18};
  picture.Fill(area, kGrass);
  for (int y = area.y; y < area.bottom(); y += 2)
    for (int x = area.x + y % 3 * 5; x < area.right(); x += 15) picture.Put(x, y, U'·', kGrass);
}

void Paint(const Box& box, int x, int y, Picture& picture,
           const std::function<void(const Box&, const Area&)>& at) {
  const Area area{x + box.at.x, y + box.at.y, box.at.width, box.at.height};
  // This leaves out all that is inside as well, and `at` hears nothing of controls in there.
  if (area.Cut(picture.clip()).empty()) return;
  if (box.kind == Box::Kind::Map) PaintGround(picture, area);
  if (box.ground) picture.Fill(area, {Theme::kText, box.ground});
  if (box.kind == Box::Kind::Text) {
    int row = area.y;
    for (auto& line : box.lines) {
      int column = area.x + LeftOf(box);
      for (auto& s : line) column = picture.Write(column, row, s.text, s.color, s.bold);
      ++row;
    }
  } else if (box.kind == Box::Kind::Bar) {
    // Eighths of a cell show small changes, too.
    const int eighths =
        static_cast<int>(std::lround(box.share * static_cast<float>(area.width * 8)));
    for (int i = 0; i < area.width; ++i) {
      // A share of 0.3 in 12 cells makes 29 of 96 eighths: 3 full cells, one with 29 - 24 = 5, and
      // 8 empty ones.
      const int full = std::clamp(eighths - i * 8, 0, 8);
      // In Unicode these blocks get wider as their codes fall: 0x258f is one eighth, 0x2588 a full
      // cell.
      picture.Put(area.x + i, area.y, full ? static_cast<char32_t>(0x2590 - full) : U' ',
                  {box.color, Theme::kBar});
    }
  }
  for (const Box& b : box.inside) Paint(b, area.x, area.y, picture, at);
  if (!box.corner.empty()) {
    int column = area.right() - WidthOfLine(box.corner) - (box.ground ? 1 : 0);
    for (auto& s : box.corner)
      column = picture.Write(column, area.y + box.cornerLine, s.text, s.color, s.bold);
  }
  // Comes after the boxes inside, so inner controls are told before the one around them.
  if (box.control >= 0 || box.kind == Box::Kind::Field) at(box, area);
}

}  // namespace App
