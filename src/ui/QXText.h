#pragma once
#include <memory>

#include "data/types/ColorType.h"
#include "engine/Text.h"
#include "engine/Tween.h"
#include "ui/QXTextStyler.h"

namespace Tarn {

// The text of every screen: in a colour of the palette, styled like others, with a shadow and an
// outline, and able to count numbers up and down:
//
//   m_Gold->ChangeNumberInit(0, "{0:N0}");
//   m_Gold->ChangeNumberAnimation(1234567, 1, {this, &ResultPage::OnCounted});
class QXText : public Text {
  SCENE_CLASS(QXText, Text)
 public:
  Ref<QXTextStyler> textStyler() const { return m_TextStyler; }
  bool isUnchangeable() const { return m_IsUnchangeable; }
  ColorType colorType() const { return m_ColorType; }
  void SetColorType(ColorType colorType);
  void SetGrayScale(bool isGrayScale);

  // ----- shadow and outline; texts of one styler share them -----
  bool isUseShadow() const { return shadow().m_isUse; }
  void SetIsUseShadow(bool on) { Change(shadow().m_isUse, on); }
  Color shadowColor() const { return shadow().m_color; }
  void SetShadowColor(Color c) { Change(shadow().m_color, c); }
  Vector2 shadowDistance() const { return shadow().m_distance; }
  void SetShadowDistance(Vector2 d) {
    Change(shadow().m_distance, QXMeshEffectData::CheckDistance(d));
  }
  bool isUseShadowGraphicAlpha() const { return shadow().m_isUseGraphicAlpha; }
  void SetIsUseShadowGraphicAlpha(bool on) { Change(shadow().m_isUseGraphicAlpha, on); }
  bool isUseOutline() const { return outline().m_isUse; }
  void SetIsUseOutline(bool on) { Change(outline().m_isUse, on); }
  Color outlineColor() const { return outline().m_color; }
  void SetOutlineColor(Color c) { Change(outline().m_color, c); }
  Vector2 outlineDistance() const { return outline().m_distance; }
  void SetOutlineDistance(Vector2 d) {
    Change(outline().m_distance, QXMeshEffectData::CheckDistance(d));
  }
  bool isUseOutlineGraphicAlpha() const { return outline().m_isUseGraphicAlpha; }
  void SetIsUseOutlineGraphicAlpha(bool on) { Change(outline().m_isUseGraphicAlpha, on); }

  void StyleInit() { ApplyTextStyler(), ApplyColorType(); }
  void ApplyTextStyler();
  void ApplyColorType();

  // ----- numbers, shown by a format; an empty one keeps the present format -----
  void ChangeNumberInit(double value, const std::string& formatString = {});
  // From the number shown last. One that has never shown a number shows the target at once, and
  // then the callback doesn't run.
  void ChangeNumberAnimation(double targetNumber, float animationTime, Action<> endCB = {});
  void ChangeNumberAnimation(double targetNumber, const std::string& formatString,
                             float animationTime, Action<> endCB = {});
  void ChangeNumberAnimation(double startNumber, double targetNumber, float animationTime,
                             const std::string& formatString, Action<> endCB = {});
  void StopAnimation();  // shows the target
  void SetChangeNumberAnimationUpdateCB(Action<> cb) {
    m_ChangeNumberAnimationUpdateCB = std::move(cb);
  }
  void SetChangeNumberAnimationUpdateRateCB(Action<float> cb) {
    m_ChangeNumberAnimationUpdateRateCB = std::move(cb);
  }
  void SetUseFloat(bool isUse) { m_IsInt = !isUse; }  // else fractions are cut off

  void OnCreated() override;
  void OnDisabled() override;
  void OnDestroyed() override;

 protected:
  void BuildMesh(Mesh& m) override;

 private:
  QXMeshEffectData& shadow() const;
  QXMeshEffectData& outline() const;
  template <class T>
  void Change(T& to, T value) {
    if (to == value) return;
    to = value;
    SetVerticesDirty();
  }
  void ShowNumber(double value);
  void ChangeNumber(double value);
  void MoveLineStarts(std::vector<Vertex>& all) const;

  Ref<QXTextStyler> m_TextStyler;
  bool m_IsGrayScale = false;
  ColorType m_ColorType = ColorType::None;
  mutable QXMeshEffectData m_Shadow, m_Outline;  // without a styler
  bool m_IsUnchangeable = false;
  std::string m_FormatString = "{0}";
  Tween m_NumberChangerTween;
  double m_TargetValue = 0;
  double m_CurrentValue = -1;  // where the animation started; -1: no number yet
  bool m_IsInt = true;
  Action<> m_ChangeNumberAnimationEndCB, m_ChangeNumberAnimationUpdateCB;
  Action<float> m_ChangeNumberAnimationUpdateRateCB;
};

}  // namespace Tarn
