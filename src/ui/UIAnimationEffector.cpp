/*
 * Builds and starts the motions of buttons and popups: scaling, and sliding in from or out past a
 * screen edge. Invoke maps a type to one of the builders, which can also be called directly. The
 * popup builders activate the object and take its scale or position at the call as the one to rest
 * in, so it must not be in the middle of another such motion. The hiding ones deactivate it at the
 * end and put that scale or position back for the next show.
 */
#include "ui/UIAnimationEffector.h"

#include <cmath>

#include "engine/SceneData.h"
#include "ui/QXTween.h"
#include "ui/SceneRoot.h"

namespace Tarn {

SCENE_DATA(UIAnimationSetter, FIELDS(m_AnimationEffectorType))

namespace UIAnimationEffector {
namespace {

Tween ScaleButton(const Ref<SceneObject>& rt, float scale) {
  return QXTween::DoScaleFromCenter(rt, scale, 0.25).IgnoreTimeScale();
}

// The time follows from the distance, so large and small popups move at the same average speed:
// 1500 units take 0.5 seconds. Distances are signed, hence the abs.
double Duration(float distance) { return std::abs(distance) / 3000; }  // canvas units a second

struct Way {
  Vector2 to;  // just outside the screen
  // Tells which axis the duration is measured on.
  bool isSideways;
};
Way Outside(const SceneObject& rt, Direction direction) {
  const Vector2 local(rt.localPosition());
  auto root = SceneRoot::inst();
  // Without a scene root the object moves away by its own size only.
  const Vector2 half = root ? root->canvasRectTransformRef()->size() / 2.f : Vector2(0);
  // A popup of 400x300 on a canvas of 1280x720 gives 400 + 640 = 1040 and 300 + 360 = 660. Adding
  // the whole size, not half, clears the edge wherever the pivot lies within the object, as long
  // as positions count from the middle of the screen.
  const Vector2 away = rt.size() + half;
  switch (direction) {
    case Direction::Left:
      return {{-away.x, local.y}, true};
    case Direction::Right:
      return {{away.x, local.y}, true};
    case Direction::Top:
      return {{local.x, away.y}, false};
    case Direction::Bottom:
      return {{local.x, -away.y}, false};
    case Direction::None:
      break;
  }
  // No direction: the target is where it stands, so distance and duration come out as 0.
  return {local, false};
}

}  // namespace

TweenSequence PlayButtonBounceUpNormalAnimation(const Ref<SceneObject>& rt) {
  auto s = MakeSequence();
  s.Append(QXTween::DoScaleFromCenter(rt, 1.06f, 0.1).SetEase(Ease::OutExpo));
  // Ends at a fixed 1, not at the scale that the button had before.
  s.Append(QXTween::DoScaleFromCenter(rt, 1, 0.06).SetEase(Ease::InExpo));
  s.SetTarget(rt).IgnoreTimeScale();
  return s;
}
TweenSequence PlayButtonMixBounceAnimation(const Ref<SceneObject>& rt) {
  auto s = MakeSequence();
  s.Append(QXTween::DoScaleFromCenter(rt, 0.9f, 0.25));
  // The bounce runs as a part of this sequence: 0.25 + 0.1 + 0.06 = 0.41 seconds in all.
  s.Append(PlayButtonBounceUpNormalAnimation(rt));
  s.SetTarget(rt).IgnoreTimeScale();
  return s;
}

Tween PlayPopupShowAnimation(const Ref<SceneObject>& rt) {
  rt->SetActive(true);
  // Read before the shrinking below, as both goals build on it. A scale of 1 starts at 0.8,
  // overshoots to 1.1 and settles at 1.
  const Vector3 scale = rt->localScale();
  rt->SetLocalScale(scale * 0.8f);
  auto s = MakeSequence();
  s.Append(ScaleTo(rt, Goal(scale * 1.1f), 0.15).SetEase(Ease::OutExpo));
  s.Append(ScaleTo(rt, Goal(scale), 0.1).SetEase(Ease::InSine));
  s.IgnoreTimeScale();
  return s;
}
Tween PlayPopupHideAnimation(const Ref<SceneObject>& rt) {
  rt->SetActive(true);
  const Vector3 scale = rt->localScale();
  auto s = MakeSequence();
  s.Append(ScaleTo(rt, Goal(scale * 1.1f), 0.1).SetEase(Ease::OutExpo));
  s.Append(ScaleTo(rt, Goal(scale * 0.4f), 0.2).SetEase(Ease::InSine));
  // Hidden first and scaled back second, so the full size doesn't flash up. Without the reset the
  // next show would take 0.4 of the scale as its resting one.
  s.AppendCall(Bound(rt, [rt, scale] {
    rt->SetActive(false);
    rt->SetLocalScale(scale);
  }));
  s.IgnoreTimeScale();
  return s;
}

Tween PlayPopupDirectionShowAnimation(const Ref<SceneObject>& rt, Direction direction) {
  // Must be read before the jump to the outside, as it is where the motion ends.
  const Vector2 home = rt->anchoredPosition();
  rt->SetActive(true);
  const Way way = Outside(*rt, direction);
  if (direction != Direction::None) rt->SetLocalPosition({way.to, 0});
  // The jump was made in local coordinates but the motion runs in anchored ones, so the distance
  // is taken by reading the anchored position again after the jump.
  const Vector2 distance = rt->anchoredPosition() - home;
  Tween move = AnchoredMoveTo(rt, home, Duration(way.isSideways ? distance.x : distance.y));
  move.SetEase(Ease::OutQuad).IgnoreTimeScale();
  // Puts it exactly on its resting place once the motion is over.
  return QXTween::OnCompleteAppend(move, Bound(rt, [rt, home] { rt->SetAnchoredPosition(home); }));
}
Tween PlayPopupDirectionHideAnimation(const Ref<SceneObject>& rt, Direction direction) {
  // The whole local position, depth included, since the motion itself is given just x and y.
  const Vector3 home = rt->localPosition();
  rt->SetActive(true);
  const Way way = Outside(*rt, direction);
  const Vector2 distance = way.to - Vector2(home);
  Tween move =
      QXTween::DOLocalMoveXY(rt, way.to, Duration(way.isSideways ? distance.x : distance.y));
  move.SetEase(Ease::InQuad).IgnoreTimeScale();
  // Deactivated before it goes home, so it isn't seen there again. The next show reads its resting
  // place from this position.
  return QXTween::OnCompleteAppend(move, Bound(rt, [rt, home] {
                                     rt->SetActive(false);
                                     rt->SetLocalPosition(home);
                                   }));
}

Tween Invoke(UIAnimationEffectorType type, const Ref<SceneObject>& rt) {
  using T = UIAnimationEffectorType;
  switch (type) {
    case T::ButtonScaleNomal:
      return ScaleButton(rt, 1);
    case T::ButtonScaleUp:
      return ScaleButton(rt, 1.2f);
    case T::ButtonScaleDown:
      return ScaleButton(rt, 0.9f);
    case T::ButtonBounceUpNormal:
      return PlayButtonBounceUpNormalAnimation(rt);
    case T::ButtonMixBounce:
      return PlayButtonMixBounceAnimation(rt);
    case T::PopupShow:
      return PlayPopupShowAnimation(rt);
    case T::PopupShowFromLeft:
      return PlayPopupDirectionShowAnimation(rt, Direction::Left);
    case T::PopupShowFromTop:
      return PlayPopupDirectionShowAnimation(rt, Direction::Top);
    case T::PopupShowFromRight:
      return PlayPopupDirectionShowAnimation(rt, Direction::Right);
    case T::PopupShowFromBottom:
      return PlayPopupDirectionShowAnimation(rt, Direction::Bottom);
    case T::PopupHide:
      return PlayPopupHideAnimation(rt);
    case T::PopupHideToLeft:
      return PlayPopupDirectionHideAnimation(rt, Direction::Left);
    case T::PopupHideToTop:
      return PlayPopupDirectionHideAnimation(rt, Direction::Top);
    case T::PopupHideToRight:
      return PlayPopupDirectionHideAnimation(rt, Direction::Right);
    case T::PopupHideToBottom:
      return PlayPopupDirectionHideAnimation(rt, Direction::Bottom);
    // A tween comes back here as well, so callers can wait for its end without a special case.
    default:
      return QXTween::DOEmpty();
  }
}

}  // namespace UIAnimationEffector
}  // namespace Tarn
