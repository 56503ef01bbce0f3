#pragma once
#include "ui/QXScrollRect.h"

namespace Tarn {

// A conversation: the newest message at the bottom. Older ones get their rows one by one while the
// reader scrolls up.
//
//   m_List->InitChatList(count, {this, &ChatPage::MakeRow});  // 0 is the oldest message
class QXChatScrollRect : public QXScrollRect {
  SCENE_CLASS(QXChatScrollRect, QXScrollRect)
 public:
  using ChatItemMaker = Func<ItemRef, int32_t>;

  // The maker binds the row before it returns: its height counts from then on.
  void InitChatList(int32_t count, ChatItemMaker onItemMakeChat);
  void Clear() override;
  void CheckVisibleItem() override;
  void SetContentOffsetAnchoredPosition() override;
  void MoveContent(Vector2 position) override;

  void OnCreated() override;

 private:
  ItemRef MakeNextOlder();
  void LoadOlder();
  bool IsTallerThanView() const;

  ChatItemMaker m_OnItemMakeChat;
  // Of the rows made so far, newest first, as in m_ScrollRectItemList.
  std::vector<float> m_ItemHeightList;
  int32_t m_TotalCount = 0, m_AskedCount = 0;  // messages, and for how many a row was asked for
  float m_Spacing = 0, m_Bottom = 0;
};

}  // namespace Tarn
