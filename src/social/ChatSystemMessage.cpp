/*
 * Turns a guild event into one line of the chat list. SetData keeps the record and redraws;
 * ContentOf chooses the texts by the event's sub type, and UpdateUI puts them into the scene,
 * hides the parts that aren't needed and fits the height to the rest. The accept and reject
 * buttons appear for a request to join, if the player's rank allows an answer, and send back the
 * request's id from the kept record.
 */
#include "social/ChatSystemMessage.h"

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/GuildTables.h"
#include "data/items/ItemLookup.h"
#include "data/types/GuildTypes.h"
#include "engine/SceneData.h"
#include "framework/GlobalDataStore.h"
#include "records/GuildData.h"
#include "server/GuildRequests.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ChatSystemMessage,
           FIELDS(m_ImageBG, m_UserMessage01, m_UserMessage02, m_MessageBox, m_Buttons),
           IN(m_UserMessage01, m_TextFirstLevel, m_TextFirstMessage),
           IN(m_UserMessage02, m_TextSecondLevel, m_TextSecondMessage),
           IN(m_MessageBox, m_TextMessage), IN(m_Buttons, m_ObjAcceptionBtn, m_ObjRejectionBtn),
           BIND(m_ObjAcceptionBtn, OnClickAccept), BIND(m_ObjRejectionBtn, OnClickReject),
           SET(m_UserMessage01.rect, "top 60"), SET(m_UserMessage02.rect, "top 60"),
           SET(m_MessageBox.rect, "top 80"), SET(m_Buttons.rect, "top 80"),
           HEADING(m_TextFirstLevel, COMMON_LV), HEADING(m_TextSecondLevel, COMMON_LV),
           LABEL(m_ObjAcceptionBtn, COMMON_ACCEPT), LABEL(m_ObjRejectionBtn, COMMON_DENY))

void ChatSystemMessage::SetData(const Rec<Tarn::ChatData>& chatData) {
  // Kept beyond the drawing, because the buttons read the request's id from it; it has to be set
  // before either is clicked.
  m_ChatData = chatData;
  UpdateUI();
}

void ChatSystemMessage::OnClickAccept() {
  TarnHandler::doAcceptMember(m_ChatData->receiveData->reqId);
}
void ChatSystemMessage::OnClickReject() {
  TarnHandler::doDenyMemberReq(m_ChatData->receiveData->reqId);
}

namespace {

// SubMaster and whatever has a smaller authority number may answer. Without a member record of his
// own the player may not.
bool MayAnswerRequests() {
  auto me = AccountDataStore::instance()->guildData->GetGuildMyMemberData();
  return me && me->authority <= ToInt(GuildAuthority::SubMaster);
}

struct Row {
  std::string level, message;
};
// ContentOf fills this by position, so a change in the order of the fields changes the meaning of
// its braces.
struct Content {
  Row first, second = {};  // the second one is hidden when it is empty
  bool isBad = false;
  bool hasBox = false;
};

Content ContentOf(const Tarn::ChatData& line) {
  using enum CHAT_SUB_TYPE;
  using Id = UITextEnum;
  const ChatRecvData& d = *line.receiveData;
  // These texts are made before the sub type is looked at, so a case may find some of them empty
  // or meaningless and must pick those that its event fills.
  const std::string doer = Util::CheckNicknameEmpty(d.doer), doerLv = std::to_string(d.doerLv);
  const std::string target = Util::CheckNicknameEmpty(d.target),
                    targetLv = std::to_string(d.targetLv);
  const std::string rank = Util::GetGuildAuthorityString(d.authority);
  const std::string amount = Util::ConvertToPriceMark(d.amount);
  const std::string good = GetColorText(ColorType::Highlight),
                    bad = GetColorText(ColorType::Warning);
  auto text = [](UITextEnum id, const auto&... arguments) {
    return Datatable::GetUIText(id, arguments...);
  };
  // The upper row of events with two people: who did it, in the colour of the outcome. The lower
  // row then tells to whom.
  auto by = [&](const std::string& color) {
    return Row{doerLv, text(Id::GUILD_SYSTEM_MESSAGE_FIRST, doer, color)};
  };

  switch (line.chatSubType) {
    case CHANGE_SETTING:
      return {{doerLv, text(Id::GUILD_SYSTEM_MESSAGE_9, doer, good)}};
    case SIGNUP:
      return {{targetLv, text(Id::GUILD_SYSTEM_MESSAGE_2, target, good)}};
    // Read by position: the doer above, the refused player below, a bad event, and the box for the
    // message shown.
    case DENY_SIGNUP:
      return {by(bad), {targetLv, text(Id::GUILD_SYSTEM_MESSAGE_4, target, bad)}, true, true};
    case ACCEPT_SIGNUP:
      return {by(good), {targetLv, text(Id::GUILD_SYSTEM_MESSAGE_3, target, good)}, false, true};
    case CHANGE_AUTH:
      // Any rating other than "up" counts as a demotion.
      if (d.rating == "up")
        return {by(good), {targetLv, text(Id::GUILD_SYSTEM_MESSAGE_5, target, rank, good)}};
      return {by(bad), {targetLv, text(Id::GUILD_SYSTEM_MESSAGE_6, target, rank, bad)}, true};
    case EXILE_SIGNUP:
      return {by(bad), {targetLv, text(Id::GUILD_SYSTEM_MESSAGE_8, target, bad)}, true};
    case SECEDE_SIGNUP:
      // The empty braces stand for the second row, needed here to reach isBad.
      return {{doerLv, text(Id::GUILD_SYSTEM_MESSAGE_7, doer, bad)}, {}, true};
    case REQUEST_SIGNUP:
      return {{targetLv, text(Id::GUILD_SYSTEM_MESSAGE_1, target, good)}, {}, false, true};
    case DONATE_STOCK:
      return {{doerLv, text(Id::GUILD_SYSTEM_MESSAGE_10, rank, doer,
                            Datatable::GetItemName(d.idItem), amount)}};
    case FULL_STOCK_NOTI:
      return {{"", text(Id::GUILD_SYSTEM_MESSAGE_11, Datatable::GetItemName(d.idItem))}};
    case UPGRADE_BUILDING: {
      const auto building = Datatable::dtGuildBuilding[d.idBuilding];
      // An id that the table doesn't know leaves the name empty instead of failing.
      return {{doerLv, text(Id::GUILD_SYSTEM_MESSAGE_12, rank, doer,
                            building ? building->Name() : "", std::to_string(d.buildingLv))}};
    }
    case TARGET_GUILD_SHARE:
      return {{"", text(Id::GUILD_SHARE_TARGET_MESSAGE, rank, doer, target)}};
    case JOIN_GUILD_BATTLE_REWARD:
      return {{"", text(Id::GUILD_GET_COIN_MESSAGE, amount)}};
    case REJOIN_GUILD_BATTLE:
      return {{"", text(Id::GUILD_GET_COIN_MESSAGE_REORGANIZE, amount)}};
    case GET_COIN_DEFENSE_BONUS:
      return {{"", text(Id::GUILD_GET_COIN_MESSAGE_DEFENSE, amount)}};
    case GET_COIN_BROKEN_GUILD:
      return {{"", text(Id::GUILD_GET_COIN_MESSAGE_DEFEAT, amount)}};
    case NONE:
      break;
  }
  // Reached by lines without a sub type: joining a channel gets its own greeting, the rest show
  // their message as it came.
  return {{"", line.chatFunc == CHAT_FUNC::JOIN ? GetChannelEnterText(d) : d.msg}};
}

}  // namespace

void ChatSystemMessage::UpdateUI() {
  const Content content = ContentOf(*m_ChatData);
  const bool isRequest = m_ChatData->chatSubType == CHAT_SUB_TYPE::REQUEST_SIGNUP;
  // Which parts are active has to be settled before the height is summed up below.
  m_UserMessage02->SetActive(!content.second.message.empty());
  m_MessageBox->SetActive(content.hasBox);
  m_Buttons->SetActive(isRequest && MayAnswerRequests());
  // Without the store of colours the background keeps the colour it has, which in a reused item is
  // that of an earlier line.
  if (auto colors = GlobalDataStore::Inst())
    m_ImageBG->SetColor(colors->GetGameColor(content.isBad ? ColorType::Attack : ColorType::Rank1));
  m_TextFirstLevel->SetText(content.first.level);
  m_TextFirstMessage->SetText(content.first.message);
  m_TextSecondLevel->SetText(content.second.level);
  m_TextSecondMessage->SetText(content.second.message);
  const std::string& message = m_ChatData->receiveData->msg;
  // The applicant's own words are put in quotation marks: Hi becomes "Hi".
  m_TextMessage->SetText(isRequest ? '"' + message + '"' : message);

  // The first row always counts, the others only while active. A refused request shows the second
  // row and the box but no buttons, so its height is both rows, the box and the margin of 40.
  float height = m_UserMessage01->size().y + DEFAULT_MARGIN_H;
  for (auto& part : {m_UserMessage02, m_MessageBox, m_Buttons})
    if (part->active()) height += part->size().y;
  SetHeight(height);
}

}  // namespace Tarn
