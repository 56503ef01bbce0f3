#pragma once
#include "framework/Record.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRectItem.h"
#include "ui/QXText.h"

namespace Tarn {

struct ChatData;

// Another player's line: a bubble under the name.
class ChatComment : public QXScrollRectItem {
  SCENE_CLASS(ChatComment, QXScrollRectItem)
 public:
  void SetData(const Rec<ChatData>& chatData);

 private:
  Ref<QXText> m_TextGrade, m_TextNickname, m_TextLevel, m_TextTime;
  Ref<QXImage> m_ImageTalkBox;
  Ref<QXText> m_TextComment;
};

// The player's own line.
class ChatMyComment : public QXScrollRectItem {
  SCENE_CLASS(ChatMyComment, QXScrollRectItem)
 public:
  void SetData(const Rec<ChatData>& chatData);

 private:
  Ref<QXImage> m_ImageTalkBox;
  Ref<QXText> m_TextComment, m_TextTime;
};

// What the server tells everybody of a player.
class ChatListMessage : public QXScrollRectItem {
  SCENE_CLASS(ChatListMessage, QXScrollRectItem)
 public:
  void SetData(const Rec<ChatData>& chatData);

 private:
  Ref<QXText> m_TextMessage;
};

// What the chat says by itself.
class ChatNoticeMessage : public QXScrollRectItem {
  SCENE_CLASS(ChatNoticeMessage, QXScrollRectItem)
 public:
  void SetData(const Rec<ChatData>& chatData);

 private:
  Ref<QXText> m_TextDesc;
};

}  // namespace Tarn
