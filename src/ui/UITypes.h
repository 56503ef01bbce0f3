/*
 * Holds the enums by which UI code and scene data choose widths, directions, easing curves,
 * effects and anchors. Every entry has its number written out, so adding one does not shift the
 * others.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class InfoTooltipWidthType : int32_t { Large = 0, Small = 1 };

enum class DirectionalState : int32_t { None = 0, DirectionX = 1, DirectionY = 2 };

// MorvellTweenEffectData::Ease casts these numbers straight to the engine's enum and accepts 0 to
// 31, so the order and the range must match there.
enum class UIEaseTweenType : int32_t {
  easeInQuad = 0,
  easeOutQuad = 1,
  easeInOutQuad = 2,
  easeInCubic = 3,
  easeOutCubic = 4,
  easeInOutCubic = 5,
  easeInQuart = 6,
  easeOutQuart = 7,
  easeInOutQuart = 8,
  easeInQuint = 9,
  easeOutQuint = 10,
  easeInOutQuint = 11,
  easeInSine = 12,
  easeOutSine = 13,
  easeInOutSine = 14,
  easeInExpo = 15,
  easeOutExpo = 16,
  easeInOutExpo = 17,
  easeInCirc = 18,
  easeOutCirc = 19,
  easeInOutCirc = 20,
  linear = 21,
  spring = 22,
  easeInBounce = 23,
  easeOutBounce = 24,
  easeInOutBounce = 25,
  easeInBack = 26,
  easeOutBack = 27,
  easeInOutBack = 28,
  easeInElastic = 29,
  easeOutElastic = 30,
  easeInOutElastic = 31
};

// Dissolve and Blur have no case in UITweenEffect::StartImageEffect and change nothing there.
enum class UIImageEffectType : int32_t {
  None = 0,
  GrayScale = 1,
  Dissolve = 2,
  Blur = 3,
  ReplaceSprite = 4,
  SpriteAnimation = 5,
  ChangeColor = 6
};

enum class UITweenEffectType : int32_t {
  Transfer = 0,
  Scale = 1,
  PunchScale = 2,
  PunchRotation = 3,
  Rotation = 4,
  Nothing = 5
};

// Each hiding entry is its showing counterpart plus 100, as 90011 and 90111 for the left side. The
// Start and Max entries enclose their group.
enum class UIAnimationEffectorType : int32_t {
  None = 0,
  ButtonScaleNomal = 1,
  ButtonScaleUp = 2,
  ButtonScaleDown = 3,
  ButtonBounceUpNormal = 4,
  ButtonMixBounce = 5,
  PopupShowStart = 90000,
  PopupShow = 90010,
  PopupShowFromLeft = 90011,
  PopupShowFromTop = 90012,
  PopupShowFromRight = 90013,
  PopupShowFromBottom = 90014,
  PopupShowMax = 90015,
  PopupHideStart = 90100,
  PopupHide = 90110,
  PopupHideToLeft = 90111,
  PopupHideToTop = 90112,
  PopupHideToRight = 90113,
  PopupHideToBottom = 90114,
  PopupHideMax = 90115
};

// Left to Bottom follow the last digit of the popup entries above: Top is 2, as in 90012 and
// 90112.
enum class UIAnimationEffectorDirection : int32_t {
  None = 0,
  Left = 1,
  Top = 2,
  Right = 3,
  Bottom = 4
};

enum class ChangeAnchorType : int32_t { Left = 0, Right = 1, Top = 2, Bottom = 3, Center = 4 };

enum class RectTransformWorldPivotType : int32_t { Max = 0, Min = 1, Center = 2 };

}  // namespace Tarn
