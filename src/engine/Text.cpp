/*
 * Lays out text with colour and size tags by fixed character widths and turns it into quads. Read
 * makes glyphs that carry the style in force, Wrap cuts them into lines that Measure sizes, and
 * Layout places these in the rectangle. DrawnRect and BuildMesh each run Layout anew, as no result
 * is kept. RunsOf shares the tag reader but yields stretches of one colour.
 */
#include "engine/Text.h"

#include <utf8proc.h>

#include <algorithm>
#include <charconv>
#include <glm/common.hpp>
#include <limits>
#include <optional>

#include "engine/ColorText.h"
#include "engine/SceneData.h"
#include "engine/TextRuns.h"
#include "engine/Utf8.h"

namespace Engine {

SCENE_DATA(Text, FIELD_AS(text, text_), FIELD_AS(font, font_), FIELD_AS(fontSize, fontSize_),
           FIELD_AS(lineSpacing, lineSpacing_), FIELD_AS(alignment, alignment_),
           FIELD_AS(bestFit, bestFit_), FIELD_AS(minSize, minSize_), FIELD_AS(maxSize, maxSize_))

namespace {

constexpr float kNoLimit = std::numeric_limits<float>::max();

// One entry for each code point, those inside tags included, so that positions count the whole
// text.
struct Glyph {
  char32_t c;
  int32_t units;  // UTF-16
  bool tag;
  float size, width;
  std::optional<Color> color;
};

// The tags that are open at a place of a text.
struct Style {
  // The lowest entry of each stack is the base style and is never popped. The sizes start empty,
  // so whoever makes a Style must push a base size before reading the last one.
  std::vector<std::optional<Color>> colors{std::nullopt};
  std::vector<float> sizes;

  // Whether the text begins with a tag, which then counts from here on; its length.
  size_t Take(std::string_view text) {
    size_t end = text.find('>');
    if (!text.starts_with('<') || end == text.npos) return 0;
    std::string_view tag = text.substr(1, end - 1);
    if (tag == "/color") {
      // A closing tag without an opening one changes nothing but is still swallowed as a tag.
      if (colors.size() > 1) colors.pop_back();
    } else if (tag == "/size") {
      if (sizes.size() > 1) sizes.pop_back();
    } else if (tag.starts_with("color=")) {
      auto c = ColorFromText(tag.substr(6));
      if (!c) return 0;
      colors.push_back(c);
    } else if (tag.starts_with("size=")) {
      int n = 0;
      auto number = tag.substr(5);
      auto stop = std::from_chars(number.data(), number.data() + number.size(), n).ptr;
      // The number must fill the rest of the tag: "size=12px" is refused and then shows as
      // ordinary text.
      if (number.empty() || stop != number.data() + number.size() || n < 0) return 0;
      sizes.push_back(static_cast<float>(n));
    } else {
      return 0;
    }
    return end + 1;
  }
};

std::vector<Glyph> Read(std::string_view text, int32_t fontSize) {
  std::vector<Glyph> r;
  Style style;
  style.sizes.push_back(static_cast<float>(std::max(fontSize, 0)));
  for (size_t i = 0, tagEnd = 0; i < text.size();) {
    // Looks for a tag only outside the current one. When Take returns 0, tagEnd equals i and the
    // '<' counts as a visible character.
    if (i >= tagEnd && text[i] == '<') tagEnd = i + style.Take(text.substr(i));
    bool tag = i < tagEnd;
    char32_t c = NextCodePoint(text, i);
    float size = style.sizes.back();
    // A plain font: half as wide as high, signs of East Asia square.
    float wide = static_cast<float>(utf8proc_charwidth(static_cast<utf8proc_int32_t>(c))) / 2;
    r.push_back({c, c > 0xffff ? 2 : 1, tag, size, tag ? 0 : size * wide, style.colors.back()});
  }
  return r;
}

struct Line {
  size_t first, end;
  float width, height;
};

Line Measure(const std::vector<Glyph>& g, size_t first, size_t end, float spacing) {
  Line l{first, end, 0, 0};
  float width = 0;
  for (size_t i = first; i < end; ++i) {
    if (g[i].tag) continue;
    width += g[i].width;
    // Spaces at the end don't widen the line: "ab " at size 14 measures 14, not 21, so centred and
    // right-aligned lines ignore them.
    if (g[i].c != ' ' && g[i].c != '\n') l.width = width;
    l.height = std::max(l.height, g[i].size * spacing);
  }
  return l;
}

// Lines end at breaks, and where the limit is passed: after the last space, else before the
// character that has no room; signs of East Asia can stand on either side of the end.
std::vector<Line> Wrap(const std::vector<Glyph>& g, float limit, float spacing) {
  std::vector<Line> lines;
  if (std::all_of(g.begin(), g.end(), [](auto& c) { return c.tag; })) return lines;
  size_t start = 0, canEnd = 0;
  float x = 0;
  // Closes the line before glyph `at` and begins the next one there, with no earlier place to
  // break left over.
  auto end = [&](size_t at) {
    lines.push_back(Measure(g, start, at, spacing));
    start = canEnd = at;
  };
  for (size_t i = 0; i < g.size(); ++i) {
    if (g[i].tag) continue;
    if (g[i].c == '\n') {
      end(i + 1);
      x = 0;
      continue;
    }
    bool square = g[i].width >= g[i].size && g[i].size > 0;
    if (square) canEnd = i;
    // With x at 0 a glyph is taken even when it is wider than the limit, so a line always gets
    // something. Spaces may hang over the edge.
    if (x > 0 && g[i].c != ' ' && x + g[i].width > limit) {
      end(canEnd > start ? canEnd : i);
      x = 0;
      // The glyphs since the break move to the new line. With "aa bb", 5 wide each and a limit of
      // 20, the last b would reach 25: the line ends after the space, and x restarts at 5 for the
      // first b.
      for (size_t k = start; k < i; ++k) x += g[k].width;
    }
    x += g[i].width;
    if (square || g[i].c == ' ') canEnd = i + 1;
  }
  end(g.size());
  // After a final line break the last line holds no glyphs; it takes its height from the break's
  // size.
  if (lines.back().height == 0) lines.back().height = g.back().size * spacing;
  return lines;
}

float HeightOf(const std::vector<Line>& lines) {
  float h = 0;
  for (auto& l : lines) h += l.height;
  return h;
}
float WidthOf(const std::vector<Line>& lines) {
  float w = 0;
  for (auto& l : lines) w = std::max(w, l.width);
  return w;
}
// A rectangle that has no width yet doesn't wrap.
float LimitOf(float width) { return width > 0 ? width + 0.01f : kNoLimit; }

}  // namespace

int32_t Utf16Length(std::string_view text) {
  int32_t length = 0;
  // NextCodePoint moves i on; code points above 0xffff take two units.
  for (size_t i = 0; i < text.size();) length += NextCodePoint(text, i) > 0xffff ? 2 : 1;
  return length;
}

void Text::SetText(std::string text) {
  // An unchanged text doesn't cause the mesh to be built again.
  if (text_ == text) return;
  text_ = std::move(text);
  SetVerticesDirty();
}
void Text::SetFont(const Ref<Font>& f) { font_ = f, SetVerticesDirty(); }
void Text::SetFontSize(int32_t size) { fontSize_ = size, SetVerticesDirty(); }
void Text::SetLineSpacing(float s) { lineSpacing_ = s, SetVerticesDirty(); }
void Text::SetAlignment(TextAlignment a) { alignment_ = a, SetVerticesDirty(); }
void Text::SetBestFit(bool on) { bestFit_ = on, SetVerticesDirty(); }
void Text::SetFitSizes(int32_t smallest, int32_t largest) {
  minSize_ = smallest, maxSize_ = largest;
  SetVerticesDirty();
}

std::vector<TextRun> RunsOf(std::string_view text) {
  std::vector<TextRun> runs;
  Style style;
  // Only colours matter here; the base size just keeps the stack from being empty.
  style.sizes.push_back(0);
  while (!text.empty()) {
    if (const size_t tag = style.Take(text)) {
      text.remove_prefix(tag);
      continue;
    }
    if (runs.empty() || runs.back().color != style.colors.back())
      runs.push_back({"", style.colors.back()});
    // Searching from 1 takes a leading '<' that is no tag as text, so each round consumes
    // something. In "a<b" both stretches join one run, as the colour is the same.
    const size_t stop = std::min(text.find('<', 1), text.size());
    runs.back().text += text.substr(0, stop);
    text.remove_prefix(stop);
  }
  return runs;
}

std::string PlainText(std::string_view text) {
  std::string all;
  for (const TextRun& run : RunsOf(text)) all += run.text;
  return all;
}
std::string Text::PlainText() const { return Engine::PlainText(text_); }

float Text::PreferredWidth(std::string_view text) const {
  return WidthOf(Wrap(Read(text, fontSize_), kNoLimit, lineSpacing_));
}
float Text::PreferredHeight(std::string_view text) const {
  return HeightOf(Wrap(Read(text, fontSize_), LimitOf(object()->size().x), lineSpacing_));
}

TextLayout Text::Layout() const {
  Rect r = object()->rect();
  TextLayout out;
  out.fontSize = fontSize_;
  auto glyphs = Read(text_, fontSize_);
  auto lines = Wrap(glyphs, LimitOf(r.width), lineSpacing_);
  if (bestFit_) {
    // Tries sizes downwards and stops at the first that fits. When none does, the result of the
    // smallest stays. Sizes set by tags don't shrink with it.
    for (int32_t size = std::max(maxSize_, minSize_); size >= minSize_; --size) {
      out.fontSize = size;
      glyphs = Read(text_, size);
      lines = Wrap(glyphs, LimitOf(r.width), lineSpacing_);
      if (HeightOf(lines) <= r.height && WidthOf(lines) <= r.width) break;
    }
  }

  if (lines.empty() && !glyphs.empty()) lines.push_back({0, glyphs.size(), 0, 0});  // tags alone

  // The nine alignments count row by row: LowerCenter is 7, which gives across 1 and down 2, so
  // half of the free width and all of the free height go before the text.
  int across = static_cast<int>(alignment_) % 3, down = static_cast<int>(alignment_) / 3;
  float top = r.top() - (r.height - HeightOf(lines)) * static_cast<float>(down) / 2;
  int32_t character = 0;
  for (auto& l : lines) {
    out.lines.push_back({character, top, l.height});
    float x = r.x + (r.width - l.width) * static_cast<float>(across) / 2;
    for (size_t i = l.first; i < l.end; ++i) {
      auto& g = glyphs[i];
      bool drawn = !g.tag && g.c != ' ' && g.c != '\n';
      TextLayout::Quad q{{x, top - l.height, drawn ? g.width : 0, drawn ? g.size : 0}, color()};
      // A tag replaces the colour but its alpha is multiplied by the widget's, so fading the
      // widget also fades tagged text.
      if (g.color) q.color = Color(Vector3(*g.color), g.color->a * color().a);
      out.quads.push_back(q);
      x += g.width;
      // A character of two units gets a second, empty quad, so that a quad's index stays its
      // UTF-16 position.
      if (g.units == 2) out.quads.push_back({{x, top - l.height, 0, 0}, q.color});
      character += g.units;
    }
    top -= l.height;
  }
  return out;
}

Rect Text::DrawnRect() const {
  Vector2 low(kNoLimit), high(-kNoLimit);
  for (auto& q : Layout().quads) {
    if (q.rect.width <= 0) continue;
    low = glm::min(low, Vector2(q.rect.x, q.rect.y));
    high = glm::max(high, Vector2(q.rect.right(), q.rect.top()));
  }
  // Still the inverted starting box: no quad had any width.
  if (low.x > high.x) return {};
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void Text::BuildMesh(Mesh& m) {
  for (auto& q : Layout().quads) {
    const Rect& r = q.rect;
    auto c = ToBytes(q.color);
    m.AddQuad({{{r.x, r.top(), 0}, c},
               {{r.right(), r.top(), 0}, c},
               {{r.right(), r.y, 0}, c},
               {{r.x, r.y, 0}, c}});
  }
}

}  // namespace Engine
