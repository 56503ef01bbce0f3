/*
 * Shows the world channel and the guild's chat on two tabs and sends what the player writes.
 * ChatManager owns the lines; its actions tell the popup of new ones, and UpdateUI filters them
 * into the popup's own list, from which the scroll view makes its items. A sent text travels to
 * the server and empties its field when it comes back as the player's own line. Popups opened from
 * here report changes of the guild to OnUpdateGuild, which redraws and, for a player without a
 * guild, asks the server again.
 */
#include "social/CommunityPopup.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/ProhibitedWords.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "engine/Input.h"
#include "engine/SceneData.h"
#include "framework/LogFormat.h"
#include "guild/GuildCreatorPopup.h"
#include "guild/GuildFinderPopup.h"
#include "guild/GuildInfoPopup.h"
#include "guild/GuildRefresh.h"
#include "records/DeviceSaveManager.h"
#include "records/GuildData.h"
#include "records/TarnUserData.h"
#include "server/GuildRequests.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"
#include "shell/BaseOperatorUnit.h"
#include "social/ChannelSettingPopup.h"
#include "social/ChatComment.h"
#include "social/ChatManager.h"
#include "social/ChatSystemMessage.h"
#include "ui/GlobalPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(CommunityPopup,
           FIELDS(m_GuildFinderPrefab, m_GuildCreatorPrefab, m_GuildInfoPopupPrefab,
                  m_ChannelSelectPopupPrefab, m_ChatMyCommentPrefab, m_ChatCommentPrefab,
                  m_ChatLiveMessagePrefab, m_ChatSystemMsgPrefab, m_ChatNoticeMsgPrefab,
                  m_ObjectFixedNotice, m_TabButtonGroup, m_ObjectGuildNotice, m_ObjectChat,
                  m_ObjectGuild),
           IN(m_ObjectFixedNotice, m_TextFixedNotice),
           IN(m_ObjectChat, m_TextChannel, m_ChatScroll, m_ChatInputField, OnClickBtn_SendChat,
              OnClickBtn_Channel),
           IN(m_ObjectGuild, m_GuildName, m_GuildChatScroll, m_GuildChatInputGroup, m_GuildEmpty),
           IN(m_GuildName, m_TextGuildName, OnClickBtn_GuildBase),
           IN(m_GuildChatInputGroup, m_GuildChatInputField, OnClickBtn_SendGuildChat),
           IN(m_GuildEmpty, OnClickBtn_GuildFinder, OnClickBtn_GuildCreator),
           BIND(m_TextGuildName, OnClickBtn_GuildInfo), HANDLERS(OnClickDefaultHideAction),
           LABEL(OnClickBtn_Channel, POPUP_CHAT_CHANGE_CHANNEL),
           HEADING(m_ChatInputField, POPUP_CHAT_INPUT),
           HEADING(m_GuildChatInputField, POPUP_CHAT_INPUT), LABEL(OnClickBtn_SendChat, "Send"),
           LABEL(OnClickBtn_SendGuildChat, "Send"), LABEL(OnClickBtn_GuildCreator, GUILD_CREATE_1),
           LABEL(OnClickBtn_GuildFinder, GUILD_FIND_1), LABEL(OnClickBtn_GuildBase, GUILD_BASE),
           TABS(m_TabButtonGroup, POPUP_CHAT_TYPE_NORMAL, POPUP_CHAT_TYPE_GUILD),
           LABEL(OnClickDefaultHideAction, COMMON_CLOSE), LABEL(self, LOBBY_MAIN_CHATTING))

// ----- coming and going -----

void CommunityPopup::OnCreated() {
  Super::OnCreated();
  // Lifting the popup over the keyboard sets the whole position, so x has to be remembered to stay
  // as it was.
  m_RectTransformOrgPosX = object()->anchoredPosition().x;
}

void CommunityPopup::OnEnabled() {
  for (auto& field : {m_ChatInputField, m_GuildChatInputField}) {
    field->SetCharacterLimit(Datatable::settingData->ChatInputLimit);
    // No emoji, nor anything else that takes two units.
    field->filter = [](const std::string&, int32_t, char16_t c) -> char16_t {
      // U+1F600, for example, comes as 0xD83D and 0xDE00; both halves lie in this range and are
      // turned into 0.
      return c >= 0xd800 && c < 0xe000 ? 0 : c;
    };
  }
  m_ChatInputField->ended.Add(this, &CommunityPopup::OnEndEdit);
  m_GuildChatInputField->ended.Add(this, &CommunityPopup::OnEndGuildEdit);
  m_ObjectGuildNotice->SetActive(ChatManager::Inst()->IsOnGuildChatNotice());
  ChatManager::Inst()->responseMsgAction.Add(this, &CommunityPopup::OnResponseMsgAction);
  ChatManager::Inst()->guildNotiAction.Add(this, &CommunityPopup::OnReceiveGuildNoti);
}
// Mirrors OnEnabled. A listener left behind would be added a second time at the next opening, and
// one added there needs its removal here.
void CommunityPopup::OnDisabled() {
  m_ChatInputField->ended.Remove(this, &CommunityPopup::OnEndEdit);
  m_GuildChatInputField->ended.Remove(this, &CommunityPopup::OnEndGuildEdit);
  ChatManager::Inst()->responseMsgAction.Remove(this, &CommunityPopup::OnResponseMsgAction);
  ChatManager::Inst()->guildNotiAction.Remove(this, &CommunityPopup::OnReceiveGuildNoti);
}

void CommunityPopup::Show(const Args& values) {
  Super::Show({});
  if (!values.empty()) m_HideGuildNotiAction = values[0].As<Action<>>();
  // The tabs need their handler before one is chosen: members start with the guild, others with
  // the world channel.
  m_TabButtonGroup->Init({this, &CommunityPopup::OnClickTab})
      ->OnTouchTabButton(Store().IsOnGuildMembership() ? 1 : 0);
  ChatManager::Inst()->ConnectWS();
  UpdateFixedNotice();
  CompleteShowAnimation();
}
void CommunityPopup::Hide(const Args& values) {
  // Guild lines that came while the world channel was open are still unread, so then the opener's
  // badge stays.
  if (!ChatManager::Inst()->IsOnGuildChatNotice()) m_HideGuildNotiAction();
  CompleteHideAnimation();
}

void CommunityPopup::OnClickTab(int32_t index) {
  // No field is emptied, so a half-written text outlives a change of tabs.
  UpdateUI(true, false);
  if (index != 1) return;
  m_ObjectGuildNotice->SetActive(false);
  m_HideGuildNotiAction();
  AskWhetherLetIn();
}
// Nobody tells a player that a guild has taken him. Questions don't pile up: what he asks for next
// would wait for them all.
void CommunityPopup::AskWhetherLetIn() {
  // A member has nothing to ask, and a request under way comes first.
  if (Store().IsOnGuildMembership() || TarnHandler::isRequesting()) return;
  // The answer may come after the popup has gone. The guild's channel is joined all the same; the
  // reference only decides whether there is something to redraw. The redraw asks here once more,
  // but stops at once, since he is a member by then.
  TarnHandler::doSilentGetGuildData()->SetSuccessAction(Free([popup = Ref(this)] {
    if (!Store().IsOnGuildMembership()) return;
    ChatManager::Inst()->JoinChat(CHAT_TYPE::GUILD, TarnHandler::GetGuildID());
    if (popup) popup->OnUpdateGuild(false);
  }));
}

// Runs when the popup is shown, so a notice that starts or ends later doesn't change the open
// popup. If several are valid, the last in the list wins, as each overwrites the text.
void CommunityPopup::UpdateFixedNotice() {
  m_ObjectFixedNotice->SetActive(false);
  const int64_t now = TarnHandler::serverTime();
  for (auto& notice : ChatManager::Inst()->noticeDataList) {
    const auto type = static_cast<NOTICE_TYPE>(notice->noticeType);
    if (type != NOTICE_TYPE::FIXED && type != NOTICE_TYPE::ALL) continue;
    // Both ends are excluded: with a start of 1000 and an end of 2000 a notice shows from 1001 to
    // 1999.
    if (notice->stopActivation != 0 || notice->startDate >= now || notice->endDate <= now) continue;
    m_ObjectFixedNotice->SetActive(true);
    m_TextFixedNotice->SetText(notice->GetMessage());
  }
}

// The keyboard would cover the input field.
void CommunityPopup::OnLateFrame() {
  // The mark holds for one touch. Once the finger is up, the next tap on the button has to send
  // again.
  if (!Input::Pressing()) m_IsSentByTouch = false;
  if (m_ChatInputField->focused() || m_GuildChatInputField->focused()) {
    // Worked out anew in each frame with a focused field, so the popup follows a keyboard that
    // changes its height. A keyboard of 500 lifts it by 670.
    m_CurrentKeyboardHeight = TouchKeyboard::Area().height + INPUTBOX_HEIGHT;
    object()->SetAnchoredPosition({m_RectTransformOrgPosX, m_CurrentKeyboardHeight});
  } else if (m_CurrentKeyboardHeight != 0) {
    // A height other than 0 means the popup is lifted, so it is put back once and then left alone.
    m_CurrentKeyboardHeight = 0;
    object()->SetAnchoredPosition({m_RectTransformOrgPosX, 0});
  }
}

// ----- the two channels -----

void CommunityPopup::UpdateUI(bool refreshScroll, bool isInitInputField) {
  m_ObjectChat->SetActive(!isGuildTab());
  m_ObjectGuild->SetActive(isGuildTab());
  auto* chat = ChatManager::Inst();
  // The world channel ends here; what follows may rely on the guild's tab being open.
  if (!isGuildTab()) {
    m_TextChannel->SetText(
        Datatable::GetUIText(UITextEnum::GUILD_CHANNEL_NAME, chat->CurrentChannel()));
    if (refreshScroll)
      ShowLines(m_ChatScroll, m_NormalChatList, chat->chatDataList, ChatManager::MaxChatCount);
    if (isInitInputField) m_ChatInputField->SetText("");
    m_ChatScroll->ScrollToLast();
    return;
  }

  const auto& guild = *Store().guildData;
  const bool hasGuild = guild.memberCount() > 0;
  // Lines of a guild the player has left must not stay in the list. The return below also keeps
  // the time of the last seen line untouched.
  if (!hasGuild) m_GuildChatScroll->Clear();
  m_GuildEmpty->SetActive(!hasGuild);
  for (auto& part : {m_GuildName, m_GuildChatInputGroup, Ref(m_GuildChatScroll->object())})
    part->SetActive(hasGuild);
  if (!hasGuild) return;
  m_TextGuildName->SetText(guild.name);
  if (refreshScroll)
    ShowLines(m_GuildChatScroll, m_GuildChatList, chat->guildChatDataList,
              ChatManager::MaxGuildChatCount);
  // Not the last line's time: the client's own lines have none.
  int64_t seen = DeviceSaveManager::Inst()->LoadChatNotiTimeStamp();
  // Starting from the stored time keeps it from going back: with 900 stored, lines of 950 and 0
  // give 950, and no lines at all leave 900.
  for (auto& line : chat->guildChatDataList) seen = std::max(seen, line->timestamp());
  DeviceSaveManager::Inst()->SaveLastGuildChatTimeStamp(seen);
  if (isInitInputField) m_GuildChatInputField->SetText("");
  m_GuildChatScroll->ScrollToLast();
}

// Decides which lines are drawn at all. In the world channel other players' arrivals are left out,
// the player's own is kept. History isn't a line to draw on either tab, which is why
// OnResponseMsgAction asks for it separately.
bool CommunityPopup::CheckShowData(const ChatData& line) {
  const bool isMessage = line.chatFunc == CHAT_FUNC::MESSAGE;
  switch (line.chatType) {
    case CHAT_TYPE::NORMAL:
      return isMessage || line.chatFunc == CHAT_FUNC::SYSTEM_MSG ||
             line.chatFunc == CHAT_FUNC::ERROR ||
             (line.chatFunc == CHAT_FUNC::JOIN && line.IsMyMessage());
    case CHAT_TYPE::GUILD:
      return isMessage || line.chatFunc == CHAT_FUNC::SYSTEM_MSG;
    case CHAT_TYPE::ALL:
      return isMessage;
    case CHAT_TYPE::NONE:
      break;
  }
  return false;
}

void CommunityPopup::ShowLines(const Ref<QXChatScrollRect>& list, std::vector<Rec<ChatData>>& shown,
                               const std::vector<Rec<ChatData>>& lines, int32_t maxCount) {
  shown.clear();
  // Filtered first and cut afterwards, so hidden lines don't use up the limit. With a limit of 3
  // and five lines to show, the two oldest go.
  for (auto& line : lines)
    if (CheckShowData(*line)) shown.push_back(line);
  if (shown.size() > static_cast<size_t>(maxCount))
    shown.erase(shown.begin(), shown.end() - maxCount);
  // The scroll view asks for items by index later on, and the callback holds the list by
  // reference. So shown has to be a member of the popup; a local vector would be gone by then.
  list->InitChatList(static_cast<int32_t>(shown.size()),
                     Bound(this, [this, list, &shown](int32_t i) {
                       return MakeChatItem(list, shown.at(static_cast<size_t>(i)));
                     }));
}

QXScrollRect::ItemRef CommunityPopup::MakeChatItem(const Ref<QXChatScrollRect>& list,
                                                   const Rec<ChatData>& line) {
  auto make = [&](const auto& prefab) -> QXScrollRect::ItemRef {
    auto item = list->GetReuseItem(prefab);
    // The list may have no item to give; then the empty reference is passed on.
    if (item) item->SetData(line);
    return item;
  };
  switch (line->chatFunc) {
    case CHAT_FUNC::MESSAGE:
      // News of this kind has a look of its own outside the guild; in the guild's chat it is drawn
      // like any other message.
      if (line->chatType != CHAT_TYPE::GUILD && line->receiveData->msgType == ChatMsgType::HeroEvo)
        return make(m_ChatLiveMessagePrefab);
      return line->IsMyMessage() ? make(m_ChatMyCommentPrefab) : make(m_ChatCommentPrefab);
    case CHAT_FUNC::SYSTEM_MSG:
    case CHAT_FUNC::JOIN:
    case CHAT_FUNC::ERROR:
      return line->chatType == CHAT_TYPE::GUILD ? make(m_ChatSystemMsgPrefab)
                                                : make(m_ChatNoticeMsgPrefab);
    // CheckShowData lets no other kind through, so this is reached only when the two no longer
    // agree.
    default:
      LogWarning(ZU::Util::LogFormat("chatData.chatFunc Error : ", ToInt(line->chatFunc)));
      return {};
  }
}

// Redraws only if the line concerns the open tab; lines for everyone belong to the world channel.
// History is let through on the guild's tab because it stands for older lines that have to be
// drawn.
void CommunityPopup::OnResponseMsgAction(Rec<ChatData> line) {
  const bool isOfTab =
      isGuildTab() ? line->chatType == CHAT_TYPE::GUILD
                   : line->chatType == CHAT_TYPE::NORMAL || line->chatType == CHAT_TYPE::ALL;
  const bool isHistory = isGuildTab() && line->chatFunc == CHAT_FUNC::HISTORY;
  if (!isOfTab || !(isHistory || CheckShowData(*line))) return;
  // Only the player's own message empties the field. Someone else's line must not wipe out what he
  // is writing.
  UpdateUI(true, line->chatType != CHAT_TYPE::ALL && line->chatFunc == CHAT_FUNC::MESSAGE &&
                     line->IsMyMessage());
}
void CommunityPopup::OnReceiveGuildNoti() {
  // With the guild's lines on screen there is nothing unread to point to.
  if (!m_GuildChatScroll->object()->ActiveInScene()) m_ObjectGuildNotice->SetActive(true);
}

// ----- writing -----

// Both the end of the editing and the button send. A touch on the button ends the editing first.
void CommunityPopup::OnEndEdit(std::string) {
  OnClickBtn_SendChat();
  // Set after the sending, as a mark set before would make the send above return at once. If the
  // touch that ended the editing was on the button, its click finds the mark and sends nothing; if
  // the keyboard ended it without a touch, the mark stays off.
  m_IsSentByTouch = Input::Pressing();
}
void CommunityPopup::OnEndGuildEdit(std::string) {
  OnClickBtn_SendGuildChat();
  m_IsSentByTouch = Input::Pressing();
}
// Asking clears the mark, so it holds back one click at most.
bool CommunityPopup::IsSentByThisTouch() { return std::exchange(m_IsSentByTouch, false); }

void CommunityPopup::OnClickBtn_SendChat() {
  if (IsSentByThisTouch()) return;
  if (Send(CHAT_TYPE::NORMAL, m_ChatInputField->text())) m_ChatScroll->ScrollToLast();
}
void CommunityPopup::OnClickBtn_SendGuildChat() {
  if (IsSentByThisTouch()) return;
  Send(CHAT_TYPE::GUILD, m_GuildChatInputField->text());
}

// The text stays in its field until the server has sent it back.
bool CommunityPopup::Send(CHAT_TYPE type, const std::string& text) {
  auto* chat = ChatManager::Inst();
  if (!chat->IsConnected()) {
    // The text isn't queued. It stays in the field, and the player sends it again once the
    // connection stands.
    chat->ConnectWS();
    return false;
  }
  if (text.empty()) return false;
  // A text with a prohibited word doesn't go to the server; the player gets a line of warning in
  // its place. Send still returns true, as a line was added.
  if (Datatable::CheckProhibitedChat(text))
    InputProhibitedChat(type);
  else
    chat->SendMessageChat(type, text);
  return true;
}

// Only this player sees the line.
void CommunityPopup::InputProhibitedChat(CHAT_TYPE type) {
  auto data = Rec<ChatRecvData>::New();
  data->timestamp = TarnHandler::serverTime();
  // With the player's own id and name the warning passes for a message of his.
  data->uidUser = std::to_string(TarnHandler::GetUidUser());
  data->nick = Store().user->nickname;
  data->msg = Datatable::GetUIText(UITextEnum::COMMON_PROHIBITED_WORD_ALERT);
  auto line = Rec<ChatData>::New(ChatData{type, CHAT_FUNC::MESSAGE, CHAT_SUB_TYPE::NONE, data});
  auto* chat = ChatManager::Inst();
  (type == CHAT_TYPE::GUILD ? chat->guildChatDataList : chat->chatDataList).push_back(line);
  // The line has to be in the manager's list by now, because the redraw reads from there and not
  // from the argument.
  OnResponseMsgAction(line);
}

// ----- other popups -----

void CommunityPopup::OnClickBtn_Channel() {
  GlobalPopupManager::Inst()
      ->ShowPopup(m_ChannelSelectPopupPrefab)
      ->SetInitAction([](int32_t channel) {
        // Channels go by their number as text, so 3 becomes "3".
        ChatManager::Inst()->JoinChat(CHAT_TYPE::NORMAL, std::to_string(channel));
      });
}

void CommunityPopup::OnClickBtn_GuildBase() {
  auto app = BaseOperatorUnit::instance();
  // Whoever is in the guild base already stays there without loading it again.
  if (app->sceneType() != PlaySceneType::GuildBase)
    app->LoadLevel_Async(PlaySceneType::GuildBase, false);
}

void CommunityPopup::OnClickBtn_GuildFinder() {
  GlobalPopupManager::Inst()
      ->ShowPopup(m_GuildFinderPrefab)
      ->SetUpdateAction({this, &CommunityPopup::OnUpdateGuild});
}
void CommunityPopup::OnClickBtn_GuildCreator() {
  GlobalPopupManager::Inst()
      ->ShowPopup(m_GuildCreatorPrefab)
      ->SetGuildCreateAction({this, &CommunityPopup::OnUpdateGuild});
}
// Members may have come, gone or risen since the guild was loaded; the chat has told so.
void CommunityPopup::OnClickBtn_GuildInfo() {
  ShowAfter(TarnHandler::doGetGuildData(), Bound(this, [this] {
              // The answer may arrive when the chat is closed or closing; then no popup may open
              // over what came next.
              if (!isShow() || isHiding()) return;
              UpdateUI(true, false);
              // Redrawn before this check, so a player who has meanwhile lost his guild sees the
              // tab without one and no popup opens.
              if (!Store().IsOnGuildMembership()) return;
              GlobalPopupManager::Inst()
                  ->ShowPopup(m_GuildInfoPopupPrefab, {Store().guildData})
                  ->SetUpdateCallBack({this, &CommunityPopup::OnUpdateGuild});
            }));
}
void CommunityPopup::OnUpdateGuild(bool hideCommunity) {
  // Closing needs no redraw. A hidden popup is left alone too, as the next Show draws it anew.
  if (hideCommunity) return HideNoArgument();
  if (!isShow()) return;
  UpdateUI(true, false);
  // For a player still without a guild: one he has just applied to may have taken him at once.
  AskWhetherLetIn();
}

}  // namespace Tarn
