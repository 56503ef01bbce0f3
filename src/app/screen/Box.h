#pragma once
#include <functional>
#include <string>
#include <vector>

#include "app/screen/Picture.h"

namespace App {

namespace Theme {
inline constexpr Tint kText = 0xd8dce4, kWeak = 0x7f8796, kGround = 0x11151c, kButton = 0x2b3547,
                      kTile = 0x1b2330, kChosen = 0x3d5a80, kPopup = 0x19202b, kFrame = 0x55627a,
                      kFocus = 0xf2c14e, kNews = 0xff5d5d, kBar = 0x3a4252, kKey = 0xb08d3c;
}

struct Span {
  std::string text;
  Tint color = Theme::kText;
  bool bold = false;
};

// A part of the screen: a text, a gauge, or boxes in a box.
struct Box {
  enum class Kind : uint8_t {
    Flow,   // things of one line stand side by side as words do, larger ones in rows of their own
    Tiles,  // cells of one size, as many in a row as fit
    Map,    // each where it belongs
    Text,
    Bar,   // a gauge
    Field  // painted by somebody else
  };
  Kind kind = Kind::Flow;
  std::vector<Span> text;
  float share = 0;  // Bar: how much of it is full
  Tint color = Theme::kText;
  std::vector<Box> inside;
  int gap = 2;               // Flow: between things in a line
  int air = 0;               // Flow: lines between what is large
  int columns = 0;           // Tiles: at most so many; 0: as many as fit
  bool isColumn = false;     // Tiles: one below the other if there is room
  int widest = 0;            // the width that it may take; 0: all that there is
  int least = 0;             // the width that it takes at least, as others of its column do
  int height = 1;            // Map and Field
  float x = 0, y = 0;        // in a map, from the upper left: 0 to 1
  Tint ground = 0;           // 0: that of the box around it
  std::vector<Span> corner;  // marks in the upper right corner
  int control = -1;          // which control of the screen it is
  bool isDialog = false;     // Flow: buttons don't stand among texts
  bool isCell = false;       // Flow: its heading has a line of its own when there are several
  bool isPicture = false;    // its text stands for a picture
  std::string name = {};     // what a sign is called
  bool isTitle = false;      // its text is the heading of a popup
  bool isName = false;       // and so is this one where a popup begins with it
  bool isOneOfMany = false;  // others of its kind stand beside it
  bool isTab = false;        // Flow: tabs have lines of their own
  bool isGray = false;       // not for use now
  bool isTall = false;       // a cell beside others that have several lines

  // Within the box around it, once arranged.
  Area at;
  std::vector<std::vector<Span>> lines;
  int wrappedAt = 0;  // the width that the lines are for
  int cornerLine = 0;

  static Box Of(std::string text, Tint color = Theme::kText, bool bold = false);
  static Box Bar(float share, Tint color);
};

// Calls it for the box and for all in it.
template <class B, class F>
void ForAll(B& box, const F& call) {
  call(box);
  for (B& b : box.inside) ForAll(b, call);
}

// Takes the buttons with which the box ends; or with which its last part does, and all of that part
// if it isn't too high: it says what they are for.
Box TakeFooter(Box& box);
Box TakeLastFooter(Box& box, int width, int highest);

// Gives the box and all in it their sizes and places. Its height is what it needs.
void Arrange(Box& box, int width);

// Meadows, for battles and maps.
void PaintGround(Picture& picture, const Area& area);

// `at` is told where each control and field has come to stand.
void Paint(const Box& box, int x, int y, Picture& picture,
           const std::function<void(const Box&, const Area&)>& at);

}  // namespace App
