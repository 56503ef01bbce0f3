#pragma once
#include "ui/PopupUI.h"

namespace Tarn {

// The standard motions of buttons and popups. They ignore the time scale: menus and dialogs are
// used while the game is paused.
namespace UIAnimationEffector {
using Direction = UIAnimationEffectorDirection;

// Begins at once. Kinds without a motion give a tween that ends in the next step.
Tween Invoke(UIAnimationEffectorType type, const Ref<SceneObject>& rectTransform);

TweenSequence PlayButtonBounceUpNormalAnimation(const Ref<SceneObject>& rectTransform);
TweenSequence PlayButtonMixBounceAnimation(const Ref<SceneObject>& rectTransform);
Tween PlayPopupShowAnimation(const Ref<SceneObject>& rectTransform);
Tween PlayPopupHideAnimation(const Ref<SceneObject>& rectTransform);
Tween PlayPopupDirectionShowAnimation(const Ref<SceneObject>& rectTransform, Direction direction);
Tween PlayPopupDirectionHideAnimation(const Ref<SceneObject>& rectTransform, Direction direction);
}  // namespace UIAnimationEffector

// On a popup: how it comes or goes.
class UIAnimationSetter : public Component, public PopupMotion {
  SCENE_CLASS(UIAnimationSetter, Component)
 public:
  UIAnimationEffectorType animationEffectorType() const override { return m_AnimationEffectorType; }
  Tween Invoke(const Ref<SceneObject>& rectTransform) override {
    return UIAnimationEffector::Invoke(m_AnimationEffectorType, rectTransform);
  }

 private:
  UIAnimationEffectorType m_AnimationEffectorType = UIAnimationEffectorType::None;
};

}  // namespace Tarn
