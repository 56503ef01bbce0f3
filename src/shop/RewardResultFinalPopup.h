#pragma once
#include "ui/PopupUI.h"

namespace Tarn {

// The end of each step of a reward's reveal: a touch goes on, or buttons close it or buy another
// one. It never hides itself: whoever shows it does that.
//   {bool isContinue, bool isRaceBox, Action<> or nullptr onClickOneMore, Action<> onHide}
class RewardResultFinalPopup : public PopupUI {
  SCENE_CLASS(RewardResultFinalPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  bool WillHidePopupByBackButtonManager() override;

  void ShowPopup(bool isContinue, bool isRaceBox, Action<> onClickOneMoreAction,
                 Action<> onHideAction);
  void OnClickBtn_TouchScreen() { m_OnHideAction(); }
  void OnClickBtn_Close() { m_OnHideAction(); }
  void OnClickBtn_OneMore() { m_OnClickOneMoreAction(); }

 private:
  void HidePopup();

  Ref<SceneObject> m_TouchScreenObj, m_BtnsObj, m_OneMoreBtnObj;
  Action<> m_OnClickOneMoreAction, m_OnHideAction;
};

}  // namespace Tarn
