#pragma once
#include "data/Texts.h"
#include "engine/Text.h"
#include "ui/PopupUI.h"

namespace Tarn {

// A text of a dialog: given as it is, or by its id.
struct DialogText {
  DialogText(UITextEnum id) : text(Datatable::GetUIText(id)) {}
  DialogText(std::string t) : text(std::move(t)) {}
  DialogText(const char* t) : text(t) {}
  std::string text;
};

// The base of the standard message and question windows. A press on a button runs the actions that
// the caller chained on the dialog, and hides it. Each kind is one instance on its layer: an action
// that shows the next dialog of the same kind gets this one, which then stays.
class SystemPopup : public PopupUI {
  SCENE_CLASS(SystemPopup, PopupUI)
 public:
  // They add up, last until the dialog hides, and nullptr drops them.
  Ref<SystemPopup> SetClickButtonAction(Action<> a) { return SetAction(0, std::move(a)); }
  Ref<SystemPopup> SetClickButtonAction(Action<int32_t> clickButtonAction);  // any, by its number
  Ref<SystemPopup> SetClickOKButtonAction(Action<> a) { return SetAction(0, std::move(a)); }
  Ref<SystemPopup> SetClickCancelButtonAction(Action<> a) { return SetAction(1, std::move(a)); }
  Ref<SystemPopup> SetClickMoreButtonAction(Action<> a) { return SetAction(2, std::move(a)); }

  // OK is pressed like what PAYS (ui/UITextSetter.h), unless nothing is lost by it.
  Ref<SystemPopup> SetHarmless();

  void HidePopupByBackButtonManager() override { OnClickButtonByBackButtonManager(); }
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  virtual void OnClickButtonByBackButtonManager() { OnClickButton(0); }
  virtual void OnClickButton(int32_t index);
  virtual void ResetAction() { m_Actions = {}; }

 protected:
  // Fills the dialog; by default its texts in order, once there are m_LeastValues of them.
  virtual void ShowPopup(const Args& values);
  // The caller's action for the button.
  virtual void CallAction(int32_t index, const Event<>& action) { action.Raise(); }

  Ref<Text> m_TitleText;  // some have one
  Ref<Text> m_BodyTexts;
  std::vector<Ref<Text>> m_ButtonTexts;  // OK, cancel, more
  int32_t m_LeastValues = 1;

 private:
  Ref<SystemPopup> SetAction(size_t index, Action<> action);

  struct Actions {
    Event<> buttons[3];
    Event<int32_t> any;
  } m_Actions;
};

class SystemOneButtonPopup : public SystemPopup {
  SCENE_CLASS(SystemOneButtonPopup, SystemPopup)
};

class SystemTwoButtonPopup : public SystemPopup {
  SCENE_CLASS(SystemTwoButtonPopup, SystemPopup)
 public:
  void OnClickButtonByBackButtonManager() override { OnClickButton(1); }
};

class SystemThreeButtonPopup : public SystemPopup {
  SCENE_CLASS(SystemThreeButtonPopup, SystemPopup)
 public:
  void OnClickButtonByBackButtonManager() override { OnClickButton(1); }
};

class SystemTitleOneButtonPopup : public SystemPopup {
  SCENE_CLASS(SystemTitleOneButtonPopup, SystemPopup)
};

// The back key presses its OK button.
class SystemTitleTwoButtonPopup : public SystemPopup {
  SCENE_CLASS(SystemTitleTwoButtonPopup, SystemPopup)
};

}  // namespace Tarn
