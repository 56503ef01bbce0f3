#pragma once
#include <vector>

#include "data/types/SoundTypes.h"
#include "engine/Selectable.h"
#include "framework/Names.h"
#include "ui/UITypes.h"

namespace Tarn {

// The button of every screen: it clicks, moves under the finger, can be found by markers, and lets
// the tutorial decide what may be pressed. Its own object has its picture: button->image().
class QXButton : public Button {
  SCENE_CLASS(QXButton, Button)
 public:
  // A screen that answers false swallows the click.
  Question<bool> isCheckRunEnableFunc;

  Ref<SceneObject> rectTransformRef() const { return object(); }
  // Takes touches and shows full, or neither.
  void SetEnable(bool enable);

  bool IsEqualsMarker(int32_t marker) const;
  void SetMarker(int32_t marker, const std::vector<int32_t>& addMarkers = {});
  void AddMarker(int32_t marker);
  void RemoveMarker(int32_t marker);
  void RemoveAllMarkers();

  // It belongs to the row of cards that is being touched: its clicks don't wait for that.
  void SetIsChainTouch(bool isChainTouch) { m_IsChainTouch = isChainTouch; }

  void OnCreated() override;
  void OnDestroyed() override;
  void OnPointerClick(TouchEvent& e) override;
  void OnSubmit(TouchEvent& e) override;

 protected:
  void DoStateTransition(SelectionState state, bool instant) override;

 private:
  void ChangeMarkers(std::vector<int32_t> markers);
  bool WillClick();
  void ReorderClickEvent();
  void CallOnClickButton();
  void PlayStateAnimation(UIAnimationEffectorType type, bool instant);

  UIAnimationEffectorType m_NormalStateAnimatonEffectorType = UIAnimationEffectorType::None;
  UIAnimationEffectorType m_PressedStateAnimatonEffectorType = UIAnimationEffectorType::None;
  Ref<SceneObject> m_AnimationRectTransform;  // the own one when scene data names none
  SoundEffect m_OnClickSEType = SoundEffect::ButtonB;
  std::vector<int32_t> m_Markers;
  bool m_IsPressedState = false;
  bool m_IsChainTouch = false;
};

}  // namespace Tarn
