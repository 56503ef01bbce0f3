#pragma once
#include <string>
#include <vector>

#include "social/ChatData.h"
#include "ui/PopupUI.h"
#include "ui/QXChatScrollRect.h"
#include "ui/QXInputField.h"
#include "ui/QXText.h"
#include "ui/TabButtonGroup.h"

namespace Tarn {

class GuildCreatorPopup;
class GuildFinderPopup;
class GuildInfoPopup;

class ChannelSettingPopup;
class ChatComment;
class ChatListMessage;
class ChatMyComment;
class ChatNoticeMessage;
class ChatSystemMessage;

// The chat: the world channel and the guild's. May be opened with an Action<> that switches off the
// opener's badge for unread guild lines.
class CommunityPopup : public PopupUI {
  SCENE_CLASS(CommunityPopup, PopupUI)
 public:
  static constexpr float INPUTBOX_HEIGHT = 170;

  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  // An own line that has arrived empties its input field.
  void UpdateUI(bool refreshScroll, bool isInitInputField);
  // What a popup of the guild has changed; some of them ask the chat to close as well.
  void OnUpdateGuild(bool hideCommunity);

  void OnClickBtn_SendChat();
  void OnClickBtn_SendGuildChat();
  void OnClickBtn_Channel();
  void OnClickBtn_GuildBase();
  void ShowGuild() { m_TabButtonGroup->OnTouchTabButton(1); }
  void OnClickBtn_GuildInfo();
  void OnClickBtn_GuildFinder();
  void OnClickBtn_GuildCreator();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnLateFrame() override;

 private:
  void OnClickTab(int32_t index);
  void AskWhetherLetIn();
  bool isGuildTab() const { return m_TabButtonGroup->SelectedIndex() == 1; }
  void UpdateFixedNotice();

  // ----- lines -----
  void OnResponseMsgAction(Rec<ChatData> line);
  void OnReceiveGuildNoti();
  static bool CheckShowData(const ChatData& line);
  void ShowLines(const Ref<QXChatScrollRect>& list, std::vector<Rec<ChatData>>& shown,
                 const std::vector<Rec<ChatData>>& lines, int32_t maxCount);
  QXScrollRect::ItemRef MakeChatItem(const Ref<QXChatScrollRect>& list, const Rec<ChatData>& line);

  // ----- writing -----
  void OnEndEdit(std::string text);
  void OnEndGuildEdit(std::string text);
  bool IsSentByThisTouch();
  bool Send(CHAT_TYPE type, const std::string& text);
  void InputProhibitedChat(CHAT_TYPE type);

  Ref<QXInputField> m_ChatInputField, m_GuildChatInputField;
  Ref<SceneObject> m_GuildChatInputGroup;
  Ref<QXText> m_TextChannel;
  Ref<TabButtonGroup> m_TabButtonGroup;
  Ref<SceneObject> m_ObjectChat, m_ObjectGuild;
  Template<GuildFinderPopup> m_GuildFinderPrefab;
  Template<GuildCreatorPopup> m_GuildCreatorPrefab;
  Template<GuildInfoPopup> m_GuildInfoPopupPrefab;
  Template<ChannelSettingPopup> m_ChannelSelectPopupPrefab;
  Ref<SceneObject> m_GuildName, m_GuildEmpty;
  Ref<QXText> m_TextGuildName;
  Ref<QXChatScrollRect> m_ChatScroll, m_GuildChatScroll;
  Template<ChatMyComment> m_ChatMyCommentPrefab;
  Template<ChatComment> m_ChatCommentPrefab;
  Template<ChatListMessage> m_ChatLiveMessagePrefab;
  Template<ChatSystemMessage> m_ChatSystemMsgPrefab;
  Template<ChatNoticeMessage> m_ChatNoticeMsgPrefab;
  Ref<SceneObject> m_ObjectFixedNotice, m_ObjectGuildNotice;
  Ref<QXText> m_TextFixedNotice;

  float m_RectTransformOrgPosX = 0;
  float m_CurrentKeyboardHeight = 0;  // by which the popup is lifted over the keyboard
  bool m_IsSentByTouch = false;       // the touch that ended the editing has sent the text
  Action<> m_HideGuildNotiAction;
  std::vector<Rec<ChatData>> m_NormalChatList, m_GuildChatList;  // the lines shown
};

}  // namespace Tarn
