#pragma once
#include "engine/Tween.h"
#include "ui/QXImage.h"

namespace Tarn {

// A bar from 0 to 1 that moves to its new value, with a second bar that shows the difference.
class QXGauge : public Component {
  SCENE_CLASS(QXGauge, Component)
 public:
  float fillAmount() const { return m_FillAmount; }  // -1 before the first value
  void SetFillAmount(float value);
  void SetImmediateValue(float value);
  // Follows the server's clock; the times are in its milliseconds.
  void SetTimeGauge(int64_t startTime, int64_t endTime);
  void SetSprite(const Ref<Sprite>& sprite) { m_GaugeImage->SetSprite(sprite); }
  Ref<SceneObject> GetGaugeRectTransform() const {
    return m_GaugeImage ? m_GaugeImage->object() : nullptr;
  }
  void SetEnableGaugeAnimation(bool isUse) { m_IsUseGaugeAnimation = isUse; }
  void SetOnChangeAnimationEnd(Action<float> onEndChangeAnimation) {
    m_OnEndChangeAnimation = std::move(onEndChangeAnimation);
  }
  void SetGaugeValue(float value) { SetImageValue(m_GaugeImage, value); }
  void SetGaugeAfterImageValue(float value) { SetImageValue(m_GaugeAfterImage, value); }

  void OnDisabled() override;

 private:
  Vector2 FullSize();
  void RunChange(float to);
  void OnEndAnimation();
  void SetImageValue(const Ref<QXImage>& image, float value);
  void SetPointerPosition(float value);
  Routine CheckTime(int64_t startTime, int64_t endTime);

  Ref<QXImage> m_GaugeAfterImage, m_GaugeImage;
  bool m_IsVertical = false;
  bool m_IsFullReInitGauge = true;  // a fall, and what follows a full bar, is shown at once
  bool m_IsUseGaugeAnimation = true;
  Ref<SceneObject> m_FullEffectObject, m_PointerRect;
  float m_FastAnimationTime = 0.4f, m_SlowAnimationTime = 1;
  float m_360GaugeStartValue = 0;
  bool m_IsInit = false, m_IsInit360Gauge = false;
  Action<float> m_OnEndChangeAnimation;
  Tween m_GaugeMoveTweener, m_GaugeAfterImageMoveTweener;
  RoutineHandle m_CheckTimeCoroutine;
  Vector2 m_TempSize{0};
  float m_FillAmount = -1;
};

}  // namespace Tarn
