#pragma once
#include "ui/PopupUI.h"
#include "ui/QXInputField.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

// Founds a guild, for gold.
class GuildCreatorPopup : public PopupUI {
  SCENE_CLASS(GuildCreatorPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void SetGuildCreateAction(Action<bool> action) { m_GuildCreateAction = std::move(action); }
  void OnClickBtnCreateGuild();
  void OnClickBtn_Hide() { HideNoArgument(); }

 private:
  void UpdateUI();
  void OnProhibitedNickLoaded(bool isLoaded);
  void CheckName();
  void CreateGuild();

  Ref<UICostButtonLinker> m_CostButton;
  Ref<QXInputField> m_Inputfield;
  Action<bool> m_GuildCreateAction;
  bool m_IsProhibitedNickLoaded = false;
};

}  // namespace Tarn
