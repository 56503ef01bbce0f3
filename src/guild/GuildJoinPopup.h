#pragma once
#include "framework/Record.h"
#include "ui/PopupUI.h"
#include "ui/QXInputField.h"

namespace Tarn {

struct GuildData;

// Asks to join a guild, with some words. Opened with the guild.
class GuildJoinPopup : public PopupUI {
  SCENE_CLASS(GuildJoinPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void SetJoinAction(Action<> action) { m_JoinAction = std::move(action); }
  void OnClickBtn_Join();
  void OnClickBtn_Hide() { HideNoArgument(); }

 private:
  Ref<QXInputField> m_InputFieldJoinMsg;
  Action<> m_JoinAction;
  Rec<GuildData> m_TargetGuildData;
};

}  // namespace Tarn
