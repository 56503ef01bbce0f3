#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace App {

// 0xRRGGBB.
using Tint = uint32_t;
Tint Mix(Tint a, Tint b, float share);  // 0: a, 1: b

struct Ink {
  Tint fore, back;
  bool bold = false;
  bool operator==(const Ink&) const = default;
};

// In cells, from the upper left corner of the terminal.
struct Area {
  int x = 0, y = 0, width = 0, height = 0;
  int right() const { return x + width; }
  int bottom() const { return y + height; }
  bool Contains(int px, int py) const {
    return px >= x && px < right() && py >= y && py < bottom();
  }
  Area Cut(const Area& o) const;
  bool empty() const { return width <= 0 || height <= 0; }
  bool operator==(const Area&) const = default;
};

// How many cells a sign takes: 2 for those of East Asia, 0 for what can't be shown on its own.
int WidthOf(char32_t sign);
int WidthOf(std::string_view text);
// Whether it stands for something without naming it, as letters do.
bool IsSign(std::string_view text);
// How many bytes of a text have room in so many cells.
size_t FittingIn(int width, std::string_view text);
std::string Encoded(char32_t sign);

// Stands at the end of a text that is being typed.
inline constexpr char32_t kCursor = U'▏';

struct Cell {
  char32_t sign = ' ';  // 0: the right half of a wide sign
  Ink ink{};
  std::array<char32_t, 3> marks{};  // over or under the sign
  bool operator==(const Cell&) const = default;
};

// What a terminal shows.
class Picture {
 public:
  Picture(int width, int height, Ink ink);

  int width() const { return width_; }
  int height() const { return height_; }
  // Blank outside of the picture.
  const Cell& at(int x, int y) const {
    static constexpr Cell kNone;
    return all().Contains(x, y) ? cells_[static_cast<size_t>(y * width_ + x)] : kNone;
  }

  // Drawing reaches no further than this, and never out of the picture.
  const Area& clip() const { return clip_; }
  Area SetClip(const Area& area) { return std::exchange(clip_, area.Cut(all())); }
  // A mark without a width goes to the sign in front of it.
  void Put(int x, int y, char32_t sign, Ink ink);
  void SetInk(int x, int y, Ink ink) { cell(x, y).ink = ink; }
  // Keeps the ground that is there; tells where the text ends.
  int Write(int x, int y, std::string_view text, Tint color, bool bold = false);
  void Fill(const Area& area, Ink ink, char32_t sign = ' ');
  void Frame(const Area& area, Ink ink);
  // All colours go towards one.
  void Fade(const Area& area, Tint to, float share);

  // Where a text is typed.
  std::pair<int, int> cursor() const { return cursor_; }

  std::string Text() const;  // without colours and closing spaces

 private:
  Area all() const { return {0, 0, width_, height_}; }
  void PutMark(int x, int y, char32_t mark);
  Cell& cell(int x, int y) { return cells_[static_cast<size_t>(y * width_ + x)]; }
  int width_, height_;
  Area clip_;
  std::vector<Cell> cells_;
  std::pair<int, int> cursor_;
};

}  // namespace App
