/*
 * Declares the popup that founds a guild, whose caller learns of the success through an action.
 */
#pragma once
#include "ui/NamePopup.h"
#include "ui/QXInputField.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

// Founds a guild, for gold.
class GuildCreatorPopup : public NamePopup {
  SCENE_CLASS(GuildCreatorPopup, NamePopup)
 public:
  void Show(const Args& values) override;
  // Has to be set before the guild is created; it is called with false after the success.
  void SetGuildCreateAction(Action<bool> action) { m_GuildCreateAction = std::move(action); }
  void OnClickBtnCreateGuild();
  void OnClickBtn_Hide() { HideNoArgument(); }

 private:
  void UpdateUI();
  // Runs only after the name has been checked.
  void CreateGuild();

  Ref<UICostButtonLinker> m_CostButton;
  Ref<QXInputField> m_Inputfield;
  Action<bool> m_GuildCreateAction;
};

}  // namespace Tarn
