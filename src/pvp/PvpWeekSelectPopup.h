#pragma once
#include <vector>

#include "ui/PopupUI.h"
#include "ui/QXImage.h"

namespace Tarn {

// Drops down below a button to choose this week or the last one. Opened with the button's object,
// the actions for the last and for this week, and the present Select_Week_Type.
class PvpWeekSelectPopup : public PopupUI {
  SCENE_CLASS(PvpWeekSelectPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void OnClickBtnThisWeek();
  void OnClickBtnLastWeek();
  void OnClickBtnOuside() { HideNoArgument(); }

 private:
  Ref<SceneObject> m_SelectRectTransform;
  std::vector<Ref<QXImage>> m_SelectedImage;  // the last week, this week
  Action<> m_SelectThisWeekAction, m_SelectLastWeekAction;
};

}  // namespace Tarn
