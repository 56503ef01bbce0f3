#pragma once
#include <string>
#include <vector>

#include "engine/Graphic.h"

namespace Engine {

// How long a text is for limits and character positions: in UTF-16 units.
int32_t Utf16Length(std::string_view text);

enum class TextAlignment : int32_t {
  UpperLeft,
  UpperCenter,
  UpperRight,
  MiddleLeft,
  MiddleCenter,
  MiddleRight,
  LowerLeft,
  LowerCenter,
  LowerRight
};

// What became of a text in its rectangle. Characters are UTF-16 units of the whole text, tags
// included.
struct TextLayout {
  struct Quad {
    Rect rect;  // empty for tags, spaces and line breaks
    Color color{1};
  };
  struct Line {
    int32_t first;  // character
    float top, height;
  };
  std::vector<Quad> quads;  // one for each character
  std::vector<Line> lines;
  int32_t fontSize = 0;  // that best fit chose
};

// Understands <color=#RRGGBB>, <color=#RRGGBBAA>, <color=name> and <size=n>, nested, and "\n".
// Measures are those of a plain font, whichever is set: the same on every machine.
class Text : public Graphic {
  SCENE_CLASS(Text, Graphic)
 public:
  const std::string& text() const { return text_; }
  void SetText(std::string text);
  std::string PlainText() const;  // without tags

  const Ref<Font>& font() const { return font_; }
  void SetFont(const Ref<Font>& f);
  int32_t fontSize() const { return fontSize_; }
  void SetFontSize(int32_t size);
  float lineSpacing() const { return lineSpacing_; }
  void SetLineSpacing(float s);
  TextAlignment alignment() const { return alignment_; }
  void SetAlignment(TextAlignment a);
  // The largest size from `smallest` to `largest` with which the text fits its rectangle.
  bool bestFit() const { return bestFit_; }
  void SetBestFit(bool on);
  int32_t minSize() const { return minSize_; }
  int32_t maxSize() const { return maxSize_; }
  void SetFitSizes(int32_t smallest, int32_t largest);

  // The room that the text would take, right at once. The width knows no limit; the height is that
  // of the text wrapped to the rectangle's width.
  float PreferredWidth() const { return PreferredWidth(text_); }
  float PreferredHeight() const { return PreferredHeight(text_); }
  float PreferredWidth(std::string_view text) const;
  float PreferredHeight(std::string_view text) const;

  TextLayout Layout() const;
  // The box around what is drawn, in own coordinates; empty when nothing is.
  Rect DrawnRect() const;

 protected:
  // One quad a character, in order: top left, top right, bottom right, bottom left.
  void BuildMesh(Mesh& m) override;

 private:
  std::string text_;
  Ref<Font> font_;
  int32_t fontSize_ = 14, minSize_ = 10, maxSize_ = 40;
  float lineSpacing_ = 1;
  TextAlignment alignment_ = TextAlignment::UpperLeft;
  bool bestFit_ = false;
};

}  // namespace Engine
