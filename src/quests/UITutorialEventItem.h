#pragma once
#include "engine/Args.h"
#include "engine/Component.h"
#include "framework/Names.h"

namespace Tarn {

// The base of what a tutorial shows above the game's screens. Its next action lets the script go
// on.
class UITutorialEventItem : public Component {
  SCENE_CLASS(UITutorialEventItem, Component)
 public:
  virtual bool isShow() const;  // also while it fades away
  virtual void Show(const Args& /*values*/) {}
  virtual void Hide(const Args& /*values*/) {}
  virtual void OnClickSkip();
  // Without a fade, and without going on.
  virtual void HideItem();

  // They add up; nullptr drops them.
  Ref<UITutorialEventItem> SetNextAction(Action<> nextAction);
  void CallNextAction() { m_NextAction.Raise(); }

 private:
  Event<> m_NextAction;
};

}  // namespace Tarn
