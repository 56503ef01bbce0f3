/*
 * Turns what the chat server sends into lines the client can sort and show. The tables map the
 * server's words to enums, with NONE for a word they don't hold. SetReceiveData is the way in: it
 * unwraps the message, keeps the record and works out channel, kind and sub-kind from it. The time
 * text is made on demand, from the line's timestamp and the server's clock.
 */
#include "social/ChatData.h"

#include "data/GameLabels.h"
#include "data/GameTime.h"
#include "data/Texts.h"
#include "framework/Fields.h"
#include "framework/GlobalDataStore.h"
#include "framework/Json.h"
#include "records/DeviceSaveManager.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"

namespace Tarn {
namespace {

template <class T>
struct Named {
  std::string_view text;
  T value;
};
// The first entry with this text wins; text that isn't in the table gives otherwise.
template <class T, size_t n>
T Find(const Named<T> (&all)[n], std::string_view text, T otherwise) {
  for (auto& one : all)
    if (one.text == text) return one.value;
  return otherwise;
}

constexpr Named<CHAT_TYPE> kTypes[] = {
    {"channel", CHAT_TYPE::NORMAL}, {"guild", CHAT_TYPE::GUILD}, {"all", CHAT_TYPE::ALL}};
constexpr Named<CHAT_FUNC> kFuncs[] = {
    {"init", CHAT_FUNC::INIT},        {"state", CHAT_FUNC::STATE},
    {"message", CHAT_FUNC::MESSAGE},  {"sysmsg", CHAT_FUNC::SYSTEM_MSG},
    {"sysnoti", CHAT_FUNC::REQ_JOIN}, {"join", CHAT_FUNC::JOIN},
    {"leave", CHAT_FUNC::LEAVE},      {"error", CHAT_FUNC::ERROR},
    {"history", CHAT_FUNC::HISTORY},  {"notice", CHAT_FUNC::NOTICE},
    {"buff", CHAT_FUNC::BUFF_EVENT}};
// REQUEST_SIGNUP has no word here: the client makes lines of that kind itself.
constexpr Named<CHAT_SUB_TYPE> kSubTypes[] = {
    {"changeSettingMsg", CHAT_SUB_TYPE::CHANGE_SETTING},
    {"signUpMsg", CHAT_SUB_TYPE::SIGNUP},
    {"denySignUpMsg", CHAT_SUB_TYPE::DENY_SIGNUP},
    {"acceptSignUpMsg", CHAT_SUB_TYPE::ACCEPT_SIGNUP},
    {"changeAuthorityMsg", CHAT_SUB_TYPE::CHANGE_AUTH},
    {"exileMsg", CHAT_SUB_TYPE::EXILE_SIGNUP},
    {"secedeMsg", CHAT_SUB_TYPE::SECEDE_SIGNUP},
    {"donateStockForGuildMsg", CHAT_SUB_TYPE::DONATE_STOCK},
    {"notifyFullStockGuildResMsg", CHAT_SUB_TYPE::FULL_STOCK_NOTI},
    {"upgradeGuildBuildingMsg", CHAT_SUB_TYPE::UPGRADE_BUILDING},
    {"targetGuildShareMsg", CHAT_SUB_TYPE::TARGET_GUILD_SHARE},
    {"joinGuildBattleReward", CHAT_SUB_TYPE::JOIN_GUILD_BATTLE_REWARD},
    {"reJoinGuildBattle", CHAT_SUB_TYPE::REJOIN_GUILD_BATTLE},
    {"getCoinDefenseBonus", CHAT_SUB_TYPE::GET_COIN_DEFENSE_BONUS},
    {"getCoinBrokenGuild", CHAT_SUB_TYPE::GET_COIN_BROKEN_GUILD}};

}  // namespace

CHAT_TYPE ChatTypeOf(std::string_view desType) { return Find(kTypes, desType, CHAT_TYPE::NONE); }
// The result serves as a C string because the texts are literals, so data() ends in a zero.
const char* ChatTypeText(CHAT_TYPE type) {
  for (auto& one : kTypes)
    if (one.value == type) return one.text.data();
  return nullptr;
}
CHAT_FUNC ChatFuncOf(std::string_view cmd) { return Find(kFuncs, cmd, CHAT_FUNC::NONE); }
CHAT_SUB_TYPE ChatSubTypeOf(std::string_view subType) {
  return Find(kSubTypes, subType, CHAT_SUB_TYPE::NONE);
}

// msgType is left out, as ParseMessage works it out from msg.
ZU_FIELDS(ChatRecvData, cmd, desType, uidUser, desId, nick, timestamp, msg, isParsedMsg, doerLv,
          authority, guild, subType, reqId, doer, target, rating, targetLv, idItem, amount,
          idBuilding, buildingLv)

std::string ChatRecvData::GetNickname() const { return Util::CheckNicknameEmpty(nick); }

// Unwraps msg in place, so it should run once per record: a second run sets msgType back to Normal
// and looks for JSON in text already unwrapped. Unless the type is HeroEvo and message is text,
// msg stays as it came.
void ChatRecvData::ParseMessage() {
  msgType = ChatMsgType::Normal;
  if (isParsedMsg < 1) return;
  Value param;
  try {
    param = ZU::Util::JsonDecode(msg);
  } catch (const std::exception&) {
    return;  // somebody's text that only looks like one
  }
  const Value* type = param.Find("type");
  const Value* message = param.Find("message");
  if (!type || !message || !message->isText() || !(*type == Value(ChatMsgType::HeroEvo))) return;
  msgType = ChatMsgType::HeroEvo;
  msg = std::string(message->AsText());
}

std::string GetColorText(ColorType type) {
  auto palette = GlobalDataStore::Inst();
  return palette ? palette->GetGameColorString(type) : "";
}
std::string GetChannelEnterText(const ChatRecvData& join) {
  return Datatable::GetUIText(UITextEnum::GUILD_CHANNEL_ENTER_MESSAGE, join.desId,
                              GetColorText(ColorType::Highlight));
}

// data must not be null. An empty cmd or desType leaves the value the line already had.
void ChatData::SetReceiveData(Rec<ChatRecvData> data) {
  data->ParseMessage();
  receiveData = data;
  if (!data->cmd.empty()) chatFunc = ChatFuncOf(data->cmd);
  if (!data->desType.empty()) chatType = ChatTypeOf(data->desType);
  // An error goes with the channel's lines, even one whose desType names the guild.
  if (chatFunc == CHAT_FUNC::ERROR) chatType = CHAT_TYPE::NORMAL;
  if (chatFunc == CHAT_FUNC::SYSTEM_MSG && !data->subType.empty())
    chatSubType = ChatSubTypeOf(data->subType);
}

bool ChatData::IsMyMessage() const {
  // uidUser comes as text, so the player's number is compared as text too.
  return receiveData && receiveData->uidUser == std::to_string(TarnHandler::GetUidUser());
}

std::string ChatData::GetChatTimeString() const {
  // Both times get the same shift, so that the days compared are local ones.
  const int64_t offset = Util::GetLocalTimeOffset();
  const auto time = Util::GetDateTimeFromUnixTime(timestamp() + offset);
  const auto now = Util::GetDateTimeFromUnixTime(TarnHandler::serverTime() + offset);
  if (time.day != now.day) return ZU::Util::StringFormat("{0:00}:{1:00}", time.hour, time.minute);
  if (DeviceSaveManager::Inst()->IsCurrentLanguageEqual("German"))
    return Datatable::GetUIText(UITextEnum::GUILD_CHAT_TIME, time.hour, time.minute);
  if (time.hour < 12)
    return Datatable::GetUIText(UITextEnum::GUILD_CHAT_TIME_AM, time.hour, time.minute);
  // 15 becomes 3, while 12 stays 12.
  return Datatable::GetUIText(UITextEnum::GUILD_CHAT_TIME_PM, time.hour == 12 ? 12 : time.hour - 12,
                              time.minute);
}

}  // namespace Tarn
