/*
 * Keeps one socket to the chat server, turns its messages into lines in two lists, channel and
 * guild, and tells listeners through responseMsgAction. A new connection sends init; the first
 * channel join heard on it makes the guild join follow, and the player's own guild join asks for
 * the history, which replaces the guild list. Outgoing channel and guild messages first pass a
 * block and a rate check that reads the same lists. Notices have their own list, with timetables
 * that ShowDueNotices works off. The mutex covers just the pointer to the client.
 */
#include "social/ChatManager.h"

#include <algorithm>
#include <functional>
#include <iterator>

#include "account/AccountDataStore.h"
#include "data/GameTime.h"
#include "data/SettingData.h"
#include "data/SettingTables.h"
#include "data/Texts.h"
#include "engine/MainThread.h"
#include "framework/Fields.h"
#include "framework/Global.h"
#include "framework/Json.h"
#include "framework/Logger.h"
#include "net/WSClientQX.h"
#include "platform/Clock.h"
#include "records/DeviceSaveManager.h"
#include "records/GuildData.h"
#include "records/TarnClientData.h"
#include "records/TarnUserData.h"
#include "server/ClientHooks.h"
#include "server/GuildRequests.h"
#include "server/QuestRequests.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"
#include "shell/GameManager.h"
#include "shell/LoginManager.h"
#include "social/SocialTypes.h"
#include "ui/SystemOverlayPopupManager.h"

namespace Tarn {
namespace {

constexpr int32_t MAX_RETRY_COUNT = 1;
constexpr double MAX_CONNECT_SECONDS = 40;  // a socket gives up opening after 30

ChatManager* instance = nullptr;
// The socket closes first, and instance is null before the destructor runs: the callback in
// ConnectWS tests it.
const OnResetWorld reset([] {
  if (instance) instance->CloseWS();
  delete std::exchange(instance, nullptr);
});

// Adds a line for a request to join the guild, made by the client from the request's data. A
// request whose id already has a line is passed over, as the same one can come both through the
// hook and with the history.
void ShowGuildJoinRequest(const GuildReqUser& request) {
  auto* chat = ChatManager::Inst();
  for (auto& line : chat->guildChatDataList)
    if (line->receiveData && line->receiveData->reqId == request._id) return;
  auto data = Rec<ChatRecvData>::New();
  data->reqId = request._id;
  data->msg = request.msg;
  data->timestamp = request.actionTime;
  data->target = request.nickname;
  data->targetLv = request.level;
  data->uidUser = std::to_string(request.uidUser);
  chat->AddMessageItem(Rec<ChatData>::New(
      ChatData{CHAT_TYPE::GUILD, CHAT_FUNC::SYSTEM_MSG, CHAT_SUB_TYPE::REQUEST_SIGNUP, data}));
}

// Runs at static initialisation for its side effect: code elsewhere reaches the chat through these
// hooks. Notices that come this way replace the whole old set.
const bool connected = [] {
  ClientHooks::ShowGuildJoinRequest = &ShowGuildJoinRequest;
  ClientHooks::ShowNotices = [](const List& notices) {
    ChatManager::Inst()->noticeDataList.clear();
    for (auto& n : notices) ChatManager::Inst()->GenerateNoticeItem(n);
  };
  return true;
}();

}  // namespace

ChatManager* ChatManager::Inst() {
  if (!instance) instance = new ChatManager;
  return instance;
}

// ----- connection -----

std::shared_ptr<ZU::WSClientQX> ChatManager::Client() const {
  std::lock_guard hold(m_LockObject);
  return m_wsClient;
}
bool ChatManager::IsConnected() const {
  auto client = Client();
  return client && client->IsConnected();
}

// Does nothing while the present client is connected or still within its 40 seconds. After that, a
// client that isn't connected is closed and replaced.
void ChatManager::ConnectWS() {
  if (const auto old = Client()) {
    if (old->IsConnected() || Platform::Clock::Seconds() < m_ConnectEndTime) return;
    old->Close();  // opened, but the server's key never came
  }
  m_ConnectEndTime = Platform::Clock::Seconds() + MAX_CONNECT_SECONDS;
  auto client = std::make_shared<ZU::WSClientQX>(TarnHandler::chatServerURL);
  {
    std::lock_guard hold(m_LockObject);
    m_wsClient = client;
  }
  // The thread holds its own reference to the client; the callback has a weak one, so that the
  // client can't keep itself alive through it.
  ZU::Global::InstantiateThread([client] {
    client->Connect([weak = std::weak_ptr(client)](const ZU::SocketMessage& message) {
      // What an older connection still has to say doesn't count.
      const auto sender = weak.lock();
      if (sender && instance && instance->Client() == sender) instance->ResponseData(message);
    });
  });
}

static bool IsPlayerThere() {
  const auto game = GameManager::Inst();
  return LoginManager::isLogined && game && !game->PauseSatus();
}
void ChatManager::KeepWS() {
  if (IsPlayerThere()) ConnectWS();
}

void ChatManager::CloseWS() {
  if (auto client = Client()) client->Close();
}

// A standard exception from one message is logged and ends here, so the handlers below can let
// those from bad JSON through. Every type but open and message counts as a lost connection.
void ChatManager::ResponseData(const ZU::SocketMessage& message) {
  using Type = ZU::WsMessageType;
  try {
    switch (message.Type) {
      case Type::Ws_Open:
        InitChat();
        break;
      case Type::Ws_Message:
        ProcessMessage(message.Body);
        break;
      default:
        OnDisconnectedWS();
        break;
    }
  } catch (const std::exception&) {
    LogError(Logger::Write("error", "ChatManager.ResponseData", CurrentErrorText()));
  }
}

void ChatManager::InitChat() {
  SendData({{"cmd", "init"}, {"uidUser", std::to_string(TarnHandler::GetUidUser())}});
  // Each new connection has to join the guild chat anew; ProcessJoin does so while this is false.
  m_InitGuildChat = false;
}

void ChatManager::OnDisconnectedWS() {
  {
    // The client is dropped first, or ConnectWS could find it within its time limit and return
    // without opening a new one.
    std::lock_guard hold(m_LockObject);
    m_wsClient = nullptr;
  }
  // Only one that has held ends the count: a server may take them just to end them.
  if (Platform::Clock::Seconds() >= m_ConnectEndTime) m_RetryCount = 0;
  // The old count is compared: 0 and 1 pass, 2 doesn't. Two early losses in a row thus each bring
  // a new attempt and the third doesn't; then a call from elsewhere has to connect.
  if (IsPlayerThere() && m_RetryCount++ <= MAX_RETRY_COUNT) ConnectWS();
}

// ----- what is sent -----

// The server expects every field in every message.
void ChatManager::SendData(Map fields) {
  auto client = Client();
  if (!client || !client->IsConnected()) return;
  Map all{{"cmd", nullptr},   {"channel", nullptr}, {"uidUser", nullptr}, {"msg", nullptr},
          {"guild", nullptr}, {"party", nullptr},   {"desType", nullptr}, {"desId", nullptr},
          {"doerLv", 0},      {"authority", 0},     {"isParsedMsg", 0},   {"timestamp", 0},
          {"nick", nullptr}};
  // cmd refers into fields, so it is read before the loop moves the values out; every caller has
  // to give it.
  const auto& cmd = fields.at("cmd").AsText();
  if (cmd == "init" || cmd == "message") all["nick"] = AccountDataStore::instance()->user->nickname;
  for (auto& [name, value] : fields) all[name] = std::move(value);
  client->Send(ZU::Util::JsonEncode(all));
}

static Value TypeValue(CHAT_TYPE type) {
  const char* text = ChatTypeText(type);
  return text ? Value(text) : Value();
}

void ChatManager::JoinChat(CHAT_TYPE chatType, const std::string& idChannel) {
  SendData({{"cmd", "join"},
            {"desType", chatType == CHAT_TYPE::NORMAL ? "channel" : "guild"},
            {"desId", idChannel}});
}
void ChatManager::LeaveChat(CHAT_TYPE chatType) {
  SendData({{"cmd", "leave"}, {"desType", TypeValue(chatType)}});
}

// Nothing sent is added to the lists here; the player's own messages are counted once they come in
// from the server.
void ChatManager::SendMessageChat(CHAT_TYPE chatType, const std::string& msg,
                                  ChatMsgType messageType) {
  auto store = AccountDataStore::instance();
  Map fields{{"cmd", "message"},
             {"desId", ""},
             {"doerLv", store->user->level},
             {"isParsedMsg", messageType == ChatMsgType::Normal ? 0 : 1}};
  if (chatType == CHAT_TYPE::NORMAL || chatType == CHAT_TYPE::GUILD) {
    // A running block is tested first, so that trying again during it neither lengthens it nor
    // raises the index.
    if (IsBlocked(chatType)) return;
    if (CheckOverChat(chatType)) return Block(chatType);
    fields["msg"] = msg;
    if (chatType == CHAT_TYPE::GUILD)
      if (auto me = store->guildData->GetGuildMyMemberData()) fields["authority"] = me->authority;
  } else if (chatType == CHAT_TYPE::ALL) {
    fields["msg"] = ZU::Util::JsonEncode(Map{{"type", messageType}, {"message", msg}});
  }
  fields["desType"] = TypeValue(chatType);
  SendData(std::move(fields));
}

// ----- too much in a short time -----

bool ChatManager::IsBlocked(CHAT_TYPE chatType) {
  const auto& data = *AccountDataStore::instance()->clientData;
  const int64_t end =
      chatType == CHAT_TYPE::GUILD ? data.guildChatBlockEndTime : data.chatBlockEndTime;
  const int64_t left = end - TarnHandler::serverTime();
  if (left <= 0) return false;
  // One second is added after the division, so the time is never shown as 0: with 400 ms left it
  // is 1, with 1500 it is 2.
  AddChatSystemMessage(
      Datatable::GetUIText(UITextEnum::CHAT_BLOCK_MESSAGE_01,
                           Util::GetFormattedTime(static_cast<int32_t>(left / 1000 + 1), 35)),
      chatType);
  return true;
}

static bool IsOwnOfLate(const Rec<ChatData>& line) {
  return line->chatFunc == CHAT_FUNC::MESSAGE && line->IsMyMessage() &&
         line->timestamp() >=
             TarnHandler::serverTime() - int64_t{Datatable::settingData->ChatCheckTime} * 1000;
}

bool ChatManager::CheckOverChat(CHAT_TYPE chatType) const {
  const auto& lines = chatType == CHAT_TYPE::GUILD ? guildChatDataList : chatDataList;
  const auto count = 1 + std::ranges::count_if(lines, IsOwnOfLate);  // with the new one
  // With ChatCheckCount at 5 and four own lines within the last ChatCheckTime seconds, the new one
  // makes five and is refused. A count of 1 passes whatever the setting, so a player who was
  // silent can write.
  return count > 1 && count >= Datatable::settingData->ChatCheckCount;
}

void ChatManager::Block(CHAT_TYPE chatType) {
  auto& data = *AccountDataStore::instance()->clientData;
  const bool isGuild = chatType == CHAT_TYPE::GUILD;
  // Each block moves one row on in the table. With 5 rows, the sixth block finds no row 6 and
  // takes row 5; this needs ids that run from 1 without gaps.
  const int32_t index = ++(isGuild ? data.guildChatBlockIndex : data.chatBlockIndex);
  // From the last row on the time stays the same.
  auto row = Datatable::dtChatInputLimit[index];
  if (!row)
    row = Datatable::dtChatInputLimit[static_cast<int32_t>(Datatable::dtChatInputLimit.size())];
  const int32_t seconds = row ? row->LimitTime : 0;
  (isGuild ? data.guildChatBlockEndTime : data.chatBlockEndTime) =
      TarnHandler::serverTime() + int64_t{seconds} * 1000;
  // The end time is already set, so the block holds at once; the line that tells of it waits until
  // the request succeeds.
  TarnHandler::doClientData(data)->SetSuccessAction(Bound(this, [this, chatType, seconds] {
    AddChatSystemMessage(Datatable::GetUIText(UITextEnum::CHAT_BLOCK_MESSAGE_02,
                                              Util::GetFormattedTime(seconds, 35)),
                         chatType);
  }));
}

// ----- what comes -----

void ChatManager::ProcessMessage(const std::string& text) {
  const Value message = ZU::Util::JsonDecode(text);
  auto data = Rec<ChatRecvData>::New();
  const Value* cmd = message.Find("cmd");
  const CHAT_FUNC func = cmd && cmd->isText() ? ChatFuncOf(cmd->AsText()) : CHAT_FUNC::NONE;
  auto line = Rec<ChatData>::New();
  // The kinds that leave by break become a line below; the rest are dealt with here and return.
  switch (func) {
    case CHAT_FUNC::MESSAGE:
    case CHAT_FUNC::SYSTEM_MSG:
    case CHAT_FUNC::JOIN:
    case CHAT_FUNC::LEAVE:
    case CHAT_FUNC::ERROR:
      ZU::Util::GetFields(*data, message);
      if (func == CHAT_FUNC::ERROR) data->msg = Datatable::GetServerErrorText(data->msg);
      line->SetReceiveData(data);
      break;
    case CHAT_FUNC::REQ_JOIN:
      if (auto* id = message.Find("reqId"); id && id->isText())
        TarnHandler::doGetReqUser(id->AsText())  // another officer may have answered
            ->SetActiveDefaultFailureAction(false);
      return;
    case CHAT_FUNC::HISTORY:
      ProcessHistory(message);
      return;
    case CHAT_FUNC::NOTICE:
      if (auto* notice = message.Find("notice")) ProcessNotice(*notice);
      return;
    case CHAT_FUNC::BUFF_EVENT:
      if (auto* buff = message.Find("buff")) ProcessBuff(*buff);
      return;
    case CHAT_FUNC::INIT:
    case CHAT_FUNC::STATE:
    case CHAT_FUNC::NONE:
      return;
  }

  if (func == CHAT_FUNC::JOIN) {
    ProcessJoin(line);
  } else if (func == CHAT_FUNC::LEAVE) {
    // The player's own leave empties that list; somebody else's adds no line.
    if (line->IsMyMessage())
      (line->chatType == CHAT_TYPE::GUILD ? guildChatDataList : chatDataList).clear();
  } else {
    // The request to join has been answered, or nobody needs to ask any more.
    if (line->chatSubType == CHAT_SUB_TYPE::DENY_SIGNUP ||
        line->chatSubType == CHAT_SUB_TYPE::ACCEPT_SIGNUP ||
        line->chatSubType == CHAT_SUB_TYPE::SIGNUP)
      std::erase_if(guildChatDataList, [&](auto& l) {
        return l->chatSubType == CHAT_SUB_TYPE::REQUEST_SIGNUP &&
               l->receiveData->reqId == data->reqId;
      });
    AddMessageItem(line);
  }
  // The player's own messages and leaving don't call for the badge, and joins don't either, but a
  // guild system line does, whoever caused it.
  if (line->chatType == CHAT_TYPE::GUILD &&
      (func == CHAT_FUNC::SYSTEM_MSG ||
       ((func == CHAT_FUNC::MESSAGE || func == CHAT_FUNC::LEAVE) && !line->IsMyMessage())))
    guildNotiAction();
}

void ChatManager::ProcessJoin(const Rec<ChatData>& line) {
  // The history is asked for from the day the player joined the guild, or from 0 without a member
  // record.
  if (line->chatType == CHAT_TYPE::GUILD && line->IsMyMessage()) {
    auto me = AccountDataStore::instance()->guildData->GetGuildMyMemberData();
    SendData({{"cmd", "history"}, {"desType", "guild"}, {"timestamp", me ? me->joinDate : 0}});
  }
  if (line->chatType != CHAT_TYPE::NORMAL) return;
  // A move to another channel on the same connection comes through here as well, and must not join
  // the guild again.
  if (!m_InitGuildChat) {
    m_InitGuildChat = true;
    if (AccountDataStore::instance()->IsOnGuildMembership())
      JoinChat(CHAT_TYPE::GUILD, TarnHandler::GetGuildID());
  }
  // CurrentChannel thus answers what the server reported, not what JoinChat asked for.
  m_StateChannel = line->receiveData->desId;
  AddMessageItem(line);
}

void ChatManager::ProcessHistory(const Value& message) {
  if (auto* history = message.Find("history")) {
    guildChatDataList.clear();
    for (auto& one : history->AsList()) {
      const Value* cmd = one.Find("cmd");
      if (!cmd || !cmd->isText()) continue;
      const CHAT_FUNC func = ChatFuncOf(cmd->AsText());
      if (func != CHAT_FUNC::SYSTEM_MSG && func != CHAT_FUNC::MESSAGE) continue;
      auto data = Rec<ChatRecvData>::New();
      ZU::Util::GetFields(*data, one);
      auto line = Rec<ChatData>::New();
      line->SetReceiveData(data);
      guildChatDataList.push_back(line);
    }
    // The chat doesn't know who waits for an answer.
    for (const auto& [uid, request] : AccountDataStore::instance()->guildData->reqUser)
      if (!request->_id.empty()) ShowGuildJoinRequest(*request);
  }
  // Requests were appended after the history whatever their time, so the list has to be sorted.
  SortChatList();
  // This event's line has no receiveData; a listener has to look at chatFunc before using it.
  responseMsgAction(Rec<ChatData>::New(ChatData{CHAT_TYPE::GUILD, CHAT_FUNC::HISTORY}));
}

// ----- lines -----

// Keeps what is shown, and what counts against writing too much.
static void DropOldLines(std::vector<Rec<ChatData>>& lines) {
  // With 1003 lines only the oldest three are looked at, and of these the player's recent messages
  // stay, since CheckOverChat still counts them. The list can thus be longer than kMost for a
  // while.
  constexpr std::ptrdiff_t kMost = 1000;  // of which some kinds aren't shown
  if (std::ssize(lines) <= kMost) return;
  const auto kept = lines.end() - kMost;
  lines.erase(std::remove_if(lines.begin(), kept, std::not_fn(IsOwnOfLate)), kept);
}

// Lines of type ALL are kept with the channel's. A line of type NONE goes into neither list, yet
// listeners still hear of it.
void ChatManager::AddMessageItem(Rec<ChatData> line) {
  if (line->chatType == CHAT_TYPE::NORMAL || line->chatType == CHAT_TYPE::ALL)
    chatDataList.push_back(line);
  if (line->chatType == CHAT_TYPE::GUILD) guildChatDataList.push_back(line);
  for (auto* lines : {&chatDataList, &guildChatDataList}) DropOldLines(*lines);
  responseMsgAction(line);
}
void ChatManager::AddChatSystemMessage(const std::string& message, CHAT_TYPE chatType) {
  auto data = Rec<ChatRecvData>::New();
  data->msg = message;
  AddMessageItem(
      Rec<ChatData>::New(ChatData{chatType, CHAT_FUNC::SYSTEM_MSG, CHAT_SUB_TYPE::NONE, data}));
}
void ChatManager::ClearMessageItems() {
  chatDataList.clear();
  guildChatDataList.clear();
}
void ChatManager::SortChatList() {
  for (auto* list : {&chatDataList, &guildChatDataList})
    std::stable_sort(list->begin(), list->end(),
                     [](auto& a, auto& b) { return a->timestamp() < b->timestamp(); });
}

int64_t ChatManager::GetLatestGuildChatTimeStamp() const {
  return guildChatDataList.empty() ? -1 : guildChatDataList.back()->timestamp();
}
bool ChatManager::IsOnGuildChatNotice() const {
  const int64_t latest = GetLatestGuildChatTimeStamp();
  // The first test turns away the -1 of an empty list and the 0 of a line without a server time.
  return latest > 0 && latest > DeviceSaveManager::Inst()->LoadChatNotiTimeStamp();
}

// ----- notices and buffs -----

void ChatManager::ProcessNotice(const Value& notice) {
  const Value* param = notice.Find("param");
  if (!param || param->isNull()) return;
  // A missing or null status means the same as setNotice. There param is the whole notice, for the
  // others just its id; an unknown status does nothing.
  const Value* status = notice.Find("status");
  if (!status || status->isNull() || *status == Value("setNotice"))
    GenerateNoticeItem(*param);
  else if (*status == Value("restartNotice"))
    RestartNoticeItem(ZU::Util::CastValue<int64_t>(*param));
  else if (*status == Value("stopNotice"))
    StopNoticeItem(ZU::Util::CastValue<int64_t>(*param));
  else if (*status == Value("deleteNotice"))
    RemoveNoticeItem(ZU::Util::CastValue<int64_t>(*param));
}

void ChatManager::ProcessBuff(const Value& buff) {
  const Value* param = buff.Find("param");
  if (!param || param->isNull()) return;
  auto store = AccountDataStore::instance();
  // Statuses work as in ProcessNotice, but the account store keeps the buffs and gets param whole
  // each time.
  const Value* status = buff.Find("status");
  if (!status || status->isNull() || *status == Value("setBuff"))
    store->GenerateBuffEvent(*param);
  else if (*status == Value("modifyBuffEvent"))
    store->MotifyBuffEvent(*param);
  else if (*status == Value("restartBuff"))
    store->RestartBuffEvent(*param);
  else if (*status == Value("stopBuff"))
    store->StopBuffEvent(*param);
  else if (*status == Value("deleteBuff"))
    store->RemoveBuffEvent(*param);
}

// A start already past becomes now, and the full count runs from there. Three repeats 10 minutes
// apart give first, first + 600000 and first + 1200000; int64_t keeps the product from
// overflowing. A count of 0 or less gives an empty timetable.
static void Schedule(NoticeData& notice) {
  constexpr int32_t kMost = 10000;  // the count comes from outside
  const int64_t first = std::max(notice.startDate, TarnHandler::serverTime());
  notice.noticeTimeList.clear();
  for (int32_t i = 0; i < std::min(notice.repeatCount, kMost); ++i)
    notice.noticeTimeList.push_back(first + int64_t{i} * notice.repeatMinute * 60000);
}

// A notice that is over is ignored, and so is one whose id is known: the first stays, with its
// timetable untouched.
void ChatManager::GenerateNoticeItem(const Value& obj) {
  auto notice = Rec<NoticeData>::New();
  ZU::Util::GetFields(*notice, obj);
  if (TarnHandler::serverTime() >= notice->endDate) return;
  for (auto& n : noticeDataList) {
    if (n->_id != notice->_id) continue;
    Logger::Write("Duplucate Notice ID", notice->_id);
    return;
  }
  Schedule(*notice);
  noticeDataList.push_back(notice);
}

static Rec<NoticeData> FindNotice(const std::vector<Rec<NoticeData>>& all, int64_t id) {
  for (auto& n : all)
    if (n->_id == id) return n;
  return {};
}
void ChatManager::RestartNoticeItem(int64_t id) {
  if (auto notice = FindNotice(noticeDataList, id)) {
    // 0 means not stopped. The timetable starts afresh with the full count, even if some times
    // were shown before.
    notice->stopActivation = 0;
    Schedule(*notice);
  }
}
void ChatManager::StopNoticeItem(int64_t id) {
  auto notice = FindNotice(noticeDataList, id);
  if (!notice) return;
  // Any value but 0 keeps ShowDueNotices from showing it; tickers already on screen are hidden
  // below.
  notice->stopActivation = TarnHandler::serverTime();
  auto popups = SystemOverlayPopupManager::Inst();
  if (!popups) return;
  for (auto& popup : popups->GetShowPopups())
    if (auto ticker = popup.As<TickerInfoPopup>(); ticker && ticker->IDNotice() == id)
      ticker->HideNoArgument();
}
void ChatManager::RemoveNoticeItem(int64_t id) {
  if (auto notice = FindNotice(noticeDataList, id)) std::erase(noticeDataList, notice);
}

void ChatManager::ShowDueNotices() {
  const int64_t now = TarnHandler::serverTime();
  // A copy, because the loop erases from noticeDataList and listeners called through
  // AddChatSystemMessage may change it too.
  const auto notices = noticeDataList;
  for (auto& notice : notices) {
    // The last time may be the end itself. What ended while the device slept is no news any more.
    const bool isNews = now - notice->endDate < 60'000;
    if (isNews && notice->stopActivation == 0) {
      const auto due = std::count_if(notice->noticeTimeList.begin(), notice->noticeTimeList.end(),
                                     [now](int64_t t) { return t < now; });
      // Taken out before anything is shown, so that each time counts once. With times 100, 200 and
      // 300 at now = 250, two are due, the notice is shown twice and 300 stays.
      std::erase_if(notice->noticeTimeList, [now](int64_t t) { return t < now; });
      const auto type = static_cast<NOTICE_TYPE>(notice->noticeType);
      for (auto i = due; i > 0; --i) {
        if (type == NOTICE_TYPE::TICKER || type == NOTICE_TYPE::ALL)
          if (auto popups = SystemOverlayPopupManager::Inst())
            popups->ShowTickerPopup(notice->_id, notice->GetMessage(),
                                    static_cast<float>(Datatable::settingData->TickerShowTime));
        if (type == NOTICE_TYPE::CHATTING || type == NOTICE_TYPE::ALL)
          AddChatSystemMessage(notice->GetMessage(), CHAT_TYPE::NORMAL);
      }
    }
    // Strictly past, like t < now above: a time equal to the end is still shown by the call that
    // then removes the notice.
    if (notice->endDate < now) std::erase(noticeDataList, notice);
  }
}

}  // namespace Tarn
