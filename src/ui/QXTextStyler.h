#pragma once
#include "engine/Template.h"
#include "ui/QXMeshEffectData.h"

namespace Tarn {

// Comes with a font: what texts in its language need to look alike.
class QXFontSetting : public Asset {
 public:
  float fontSizeFactor = 1, lineSpaceFactor = 1;
};

// The font of the player's language, for all stylers. One that scene data gives comes first.
class QXTextFont : public Component {
  SCENE_CLASS(QXTextFont, Component)
 public:
  Ref<Font> font() const { return m_DefaultFont ? m_DefaultFont : m_Font; }
  float fontSizeFactor() const;
  float lineSpaceFactor() const;

  void SetFont(const Ref<Font>& newFont) {
    if (newFont) m_Font = newFont;
  }
  void SetFactor(float fontSizeFactor, float lineSpaceFactor) {
    m_FontSizeFactor = fontSizeFactor, m_LineSpaceFactor = lineSpaceFactor;
  }
  void Clear() { m_Font = {}, SetFactor(1, 1); }

 private:
  Ref<Font> m_DefaultFont, m_Font;
  Ref<QXFontSetting> m_DefaultFontSetting;
  float m_FontSizeFactor = 1, m_LineSpaceFactor = 1;
};

// The look that many texts share.
class QXTextStyler : public Component {
  SCENE_CLASS(QXTextStyler, Component)
 public:
  Ref<Font> font() const;
  int32_t fontSize() const;
  float lineSpacing() const;
  // Those of every text with this styler.
  QXMeshEffectData& shadow() { return m_Shadow; }
  QXMeshEffectData& outline() { return m_Outline; }

 private:
  Link<QXTextFont> m_Font{this};  // the scene's
  int32_t m_FontSize = 14;
  float m_LineSpacing = 1;
  QXMeshEffectData m_Shadow, m_Outline;
};

}  // namespace Tarn
