/*
 * Fills the input with a default text on each opening and sends the player's words with the
 * guild's id.
 */
#include "guild/GuildJoinPopup.h"

#include "account/AccountHooks.h"
#include "data/ProhibitedWords.h"
#include "engine/SceneData.h"
#include "records/GuildData.h"
#include "server/GuildRequests.h"
#include "server/QXRequest.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildJoinPopup, FIELDS(m_InputFieldJoinMsg), HANDLERS(OnClickBtn_Join, OnClickBtn_Hide),
           LABEL(self, GUILD_JOIN_MESSAGE), LABEL(OnClickBtn_Join, GUILD_JOIN),
           LABEL(OnClickBtn_Hide, COMMON_CLOSE))

void GuildJoinPopup::Show(const Args& values) {
  m_InputFieldJoinMsg->SetText(Translate("I Want to Join Guild"));
  Super::Show(values);
  m_TargetGuildData = values.at(0).As<Rec<GuildData>>();
  CompleteShowAnimation();
}
void GuildJoinPopup::OnClickBtn_Join() {
  const std::string& message = m_InputFieldJoinMsg->text();
  // A refused message leaves the popup open with its text, so that the player can reword it.
  if (Datatable::CheckProhibitedChat(message)) return Say(UITextEnum::COMMON_PROHIBITED_WORD_ALERT);
  // The popup hides below without waiting for the answer, so m_JoinAction has to go with the
  // request.
  TarnHandler::doSignUpGuild(m_TargetGuildData->_id, message)->SetSuccessAction(m_JoinAction);
  HideNoArgument();
}

}  // namespace Tarn
