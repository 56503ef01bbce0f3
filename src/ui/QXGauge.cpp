/*
 * Moves a bar and its companion to a value from 0 to 1 and reports the end to a listener.
 * SetFillAmount keeps the value and either shows it directly or has RunChange start two tweens;
 * both ways end in SetImageValue, which also moves the pointer. m_IsInit tells whether the next
 * change may be animated, and is false until a first value has been shown. SetTimeGauge runs a
 * routine that calls SetFillAmount once a frame.
 */
#include "ui/QXGauge.h"

#include <algorithm>
#include <cmath>

#include "engine/SceneData.h"
#include "server/ServerTime.h"
#include "ui/QXExtensions.h"

namespace Tarn {

SCENE_DATA(QXGauge,
           FIELDS(m_GaugeAfterImage, m_GaugeImage, m_IsVertical, m_IsFullReInitGauge,
                  m_IsUseGaugeAnimation, m_FullEffectObject, m_PointerRect, m_FastAnimationTime,
                  m_SlowAnimationTime),
           SET(m_GaugeImage.rect, "left 200x20"), SET(m_GaugeAfterImage.rect, "left 200x20"),
           SET(m_GaugeImage.type, 1), SET(m_GaugeAfterImage.type, 1), SET(m_PointerRect, nullptr),
           SET(m_FullEffectObject, nullptr))

void QXGauge::OnDisabled() {
  // Killed before their end, so the listener isn't told of this change. After being enabled again,
  // the first value is shown without a movement.
  m_GaugeMoveTweener.Kill();
  m_GaugeAfterImageMoveTweener.Kill();
  m_IsInit = false;
  m_CheckTimeCoroutine = {};
}

void QXGauge::SetImmediateValue(float value) {
  m_IsInit = false;
  SetFillAmount(value);
}

void QXGauge::SetFillAmount(float value) {
  // Clamp would let a NaN through, since comparisons with it are false.
  m_FillAmount = std::isnan(value) ? 0 : std::clamp(value, 0.f, 1.f);
  if (!m_IsUseGaugeAnimation) {
    SetGaugeValue(m_FillAmount);
    OnEndAnimation();
    return;
  }
  RunChange(m_FillAmount);
  // Has to follow RunChange, which sets the flag to true at its end.
  if (m_FillAmount >= 1 && m_IsFullReInitGauge) m_IsInit = false;
}

Vector2 QXGauge::FullSize() {
  // Taken before the first resize, because a sliced bar is shown by shrinking this very object. A
  // size of zero counts as not yet measured.
  if (m_TempSize == Vector2(0)) m_TempSize = m_GaugeImage->object()->sizeDelta();
  return m_TempSize;
}

void QXGauge::RunChange(float to) {
  m_GaugeMoveTweener.Kill();
  m_GaugeAfterImageMoveTweener.Kill();

  float from = m_GaugeImage->fillAmount();
  // A sliced image shows its value by its size, so the start is read from there: 50 of 200 gives
  // 0.25. This also lets a new change begin where a killed one stopped.
  if (m_GaugeImage->type() == ImageType::Sliced) {
    const int axis = m_IsVertical ? 1 : 0;
    const float full = FullSize()[axis];
    from = full == 0 ? 0 : m_GaugeImage->object()->sizeDelta()[axis] / full;
  }
  const bool isUp = from < to;
  const double slow = m_SlowAnimationTime, fast = m_FastAnimationTime;
  const bool isMoving = m_IsInit && (isUp || !m_IsFullReInitGauge);
  if (isMoving) {
    // On a rise the second bar is the faster one and runs ahead to show the gain; on a fall it is
    // the slower one and trails to show the loss.
    m_GaugeMoveTweener =
        TweenValue(this, from, to, isUp ? slow : fast, [this](float v) { SetGaugeValue(v); });
    m_GaugeMoveTweener.OnComplete({this, &QXGauge::OnEndAnimation});
    if (m_GaugeAfterImage)
      m_GaugeAfterImageMoveTweener = TweenValue(this, from, to, isUp ? fast : slow,
                                                [this](float v) { SetGaugeAfterImageValue(v); });
  } else {
    if (m_GaugeAfterImage) SetGaugeAfterImageValue(to);
    SetGaugeValue(to);
    OnEndAnimation();
  }
  m_IsInit = true;
}

void QXGauge::OnEndAnimation() {
  if (m_FullEffectObject) m_FullEffectObject->SetActive(m_FillAmount >= 1);
  m_OnEndChangeAnimation(m_FillAmount);
}

void QXGauge::SetImageValue(const Ref<QXImage>& image, float value) {
  if (image->type() == ImageType::Filled) {
    image->SetFillAmount(value);
  } else {
    const Vector2 full = FullSize();
    image->object()->SetSizeDelta(m_IsVertical ? Vector2(full.x, full.y * value)
                                               : Vector2(full.x * value, full.y));
  }
  SetPointerPosition(value);
}

void QXGauge::SetPointerPosition(float value) {
  if (!m_PointerRect) return;
  m_PointerRect->SetActive(value < 1);
  if (value >= 1) return;
  using Anchor = Tarn::ChangeAnchorType;
  const bool isReverse = m_GaugeImage->fillOrigin() == 1;
  // Measured from the left or bottom, where the pointer is anchored: a full width of 200 at value
  // 0.25 with the reverse origin gives 0.75, or 150.
  const float share = isReverse ? 1 - value : value;
  switch (m_GaugeImage->fillMethod()) {
    case FillMethod::Horizontal:
      QXExtensions::ChangeAnchorType(*m_PointerRect, Anchor::Left);
      QXExtensions::SetAnchoredPositionX(*m_PointerRect, FullSize().x * share);
      break;
    case FillMethod::Vertical:
      QXExtensions::ChangeAnchorType(*m_PointerRect, Anchor::Bottom);
      QXExtensions::SetAnchoredPositionY(*m_PointerRect, FullSize().y * share);
      break;
    case FillMethod::Radial360: {
      if (!m_IsInit360Gauge) {
        m_IsInit360Gauge = true;
        QXExtensions::ChangeAnchorType(*m_PointerRect, Anchor::Center);
        constexpr float kStart[] = {180, -90, 0, 90};  // bottom, right, top, left
        m_360GaugeStartValue = kStart[std::clamp(m_GaugeImage->fillOrigin(), 0, 3)];
      }
      // Positive angles turn counterclockwise. Clockwise from the top, 0.25 gives 0.75 * 360 = 270
      // degrees, which is a quarter turn clockwise.
      const float turn = m_GaugeImage->clockwise() ? 1 - value : value;
      m_PointerRect->SetLocalAngles({0, 0, m_360GaugeStartValue + turn * 360});
      break;
    }
    default:
      break;
  }
}

void QXGauge::SetTimeGauge(int64_t startTime, int64_t endTime) {
  if (!object()->active()) return;
  // Two routines would write different values to the same bar.
  StopRoutine(m_CheckTimeCoroutine);
  m_CheckTimeCoroutine = StartRoutine(CheckTime(startTime, endTime));
}

Routine QXGauge::CheckTime(int64_t startTime, int64_t endTime) {
  // With times 1000 and 5000, a clock of 2000 gives 0.25. Before the start the share is negative
  // and SetFillAmount makes it 0.
  const auto duration = static_cast<double>(endTime) - static_cast<double>(startTime);
  for (int64_t now; (now = TarnHandler::serverTime()) < endTime; co_await NextFrame())
    SetFillAmount(static_cast<float>(static_cast<double>(now - startTime) / duration));
  // Also reached at once when the end has already passed.
  SetFillAmount(1);
}

}  // namespace Tarn
