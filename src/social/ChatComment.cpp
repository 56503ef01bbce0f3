/*
 * Fills the rows of the chat from one ChatData each: another player's line, the player's own, an
 * announcement and a notice. Every SetData here reads receiveData without a check, so a line that
 * has none must not get this far. Texts are set before they are measured, since the sizes of
 * bubbles and rows come from the preferred size of the current text.
 */
#include "social/ChatComment.h"

#include "data/GameLabels.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "framework/GlobalDataStore.h"
#include "social/ChatData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ChatComment,
           FIELDS(m_TextLevel, m_TextGrade, m_TextNickname, m_ImageTalkBox, m_TextTime),
           IN(m_ImageTalkBox, m_TextComment), SET(m_ImageTalkBox.rect, "topleft 550x80"),
           SET(m_TextComment.rect, "topleft 500x40"), SET(m_TextGrade.rect, "topleft 100x40"),
           SET(m_TextNickname.rect, "topleft 300x40"), HEADING(m_TextLevel, COMMON_LV))
SCENE_DATA(ChatMyComment, FIELDS(m_ImageTalkBox, m_TextTime), IN(m_ImageTalkBox, m_TextComment),
           SET(m_ImageTalkBox.rect, "topleft 550x80"), SET(m_TextComment.rect, "topleft 500x40"),
           HEADING(m_TextComment, "You:"))
SCENE_DATA(ChatListMessage, FIELDS(m_TextMessage))
SCENE_DATA(ChatNoticeMessage, FIELDS(m_TextDesc))

// Makes the bubble as large as its text; answers its height.
static float FitTalkBox(const Ref<QXImage>& talkBox, const Ref<QXText>& comment) {
  // Text 320 wide gives a bubble of 370; text 700 wide is held at 500 and gives 550, the width in
  // SCENE_DATA.
  constexpr float kWidest = 500, kMargin = 50;
  const float width = comment->PreferredWidth(), height = comment->PreferredHeight() + 40;
  talkBox->object()->SetWidth((width > kWidest ? kWidest : width) + kMargin);
  talkBox->object()->SetHeight(height);
  return height;
}

void ChatComment::SetData(const Rec<ChatData>& chatData) {
  const auto& data = *chatData->receiveData;
  m_TextGrade->SetText(
      chatData->chatType == CHAT_TYPE::GUILD ? Util::GetGuildAuthorityString(data.authority) : "");
  m_TextComment->SetText(data.msg);
  m_TextLevel->SetText(std::to_string(data.doerLv));
  auto* name = m_TextNickname->object();
  // The name starts 8 past the end of the grade, so the grade's text has to be set first; only x
  // moves.
  name->SetAnchoredPosition(
      {m_TextGrade->object()->anchoredPosition().x + m_TextGrade->PreferredWidth() + 8,
       name->anchoredPosition().y});
  m_TextNickname->SetText(data.GetNickname());
  m_TextTime->SetText(chatData->GetChatTimeString());
  // Text 40 high gives a bubble of 80 and a row of 130.
  SetHeight(FitTalkBox(m_ImageTalkBox, m_TextComment) + 50);
}

void ChatMyComment::SetData(const Rec<ChatData>& chatData) {
  m_TextComment->SetText(chatData->receiveData->msg);
  m_TextTime->SetText(chatData->GetChatTimeString());
  SetHeight(FitTalkBox(m_ImageTalkBox, m_TextComment) + 20);
}

void ChatListMessage::SetData(const Rec<ChatData>& chatData) {
  m_TextMessage->SetText(chatData->receiveData->msg + " <size=24><color=#AAE6E6FF> " +
                         chatData->GetChatTimeString() + "</color></size>");
}

void ChatNoticeMessage::SetData(const Rec<ChatData>& chatData) {
  const auto& data = *chatData->receiveData;
  // A join is worded here from the channel's id; other kinds show msg as it is.
  m_TextDesc->SetText(chatData->chatFunc == CHAT_FUNC::JOIN ? GetChannelEnterText(data) : data.msg);
  SetHeight(m_TextDesc->PreferredHeight() + 50);
}

}  // namespace Tarn
