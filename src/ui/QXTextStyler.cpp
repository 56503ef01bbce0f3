/*
 * Works out the font, size and line spacing that texts with one styler share. The styler
 * multiplies its own values by its font's factors; a font setting from scene data comes before
 * factors set by code.
 */
#include "ui/QXTextStyler.h"

#include "engine/AssetBundle.h"
#include "engine/SceneData.h"

namespace Tarn {
namespace {
const AssetKind<QXFontSetting> kind("fontSetting", [](QXFontSetting& f, const Value& v) {
  // A missing key leaves its factor at 1.
  if (auto* n = v.Find("size")) f.fontSizeFactor = static_cast<float>(n->AsDouble());
  if (auto* n = v.Find("lineSpace")) f.lineSpaceFactor = static_cast<float>(n->AsDouble());
});
}  // namespace

SCENE_DATA(QXTextFont, FIELDS(m_DefaultFont, m_DefaultFontSetting))
SCENE_DATA(QXTextStyler, FIELDS(m_FontSize, m_LineSpacing, m_Shadow, m_Outline))

float QXTextFont::fontSizeFactor() const {
  return m_DefaultFontSetting ? m_DefaultFontSetting->fontSizeFactor : m_FontSizeFactor;
}
float QXTextFont::lineSpaceFactor() const {
  return m_DefaultFontSetting ? m_DefaultFontSetting->lineSpaceFactor : m_LineSpaceFactor;
}

Ref<Font> QXTextStyler::font() const { return m_Font ? m_Font->font() : nullptr; }
int32_t QXTextStyler::fontSize() const {
  const float factor = m_Font ? m_Font->fontSizeFactor() : 1;
  // Fractions are cut off: 14 * 1.1 = 15.4 gives 15.
  return static_cast<int32_t>(static_cast<float>(m_FontSize) * factor);
}
float QXTextStyler::lineSpacing() const {
  return m_LineSpacing * (m_Font ? m_Font->lineSpaceFactor() : 1);
}

}  // namespace Tarn
