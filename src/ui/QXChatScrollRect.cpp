/*
 * Fills a chat list from the newest message backward, first with enough rows to cover the view and
 * then with one more whenever the reader nears the upper end. Row heights are kept beside the
 * rows, newest first, and from them CheckVisibleItem works out which rows to switch on. Positions
 * are those of the content's lower edge, measured from the view's upper edge.
 */
#include "ui/QXChatScrollRect.h"

#include <algorithm>

#include "engine/SceneData.h"

namespace Tarn {

// The content hangs at the view's upper edge by its own lower one and grows upward.
SCENE_DATA(QXChatScrollRect, SET(content.rect, {0, 1, 0, 1, 0, 0, 0, 0, 600, 0}),
           SET(m_LayoutGroup.childAlignment, ToInt(TextAlignment::LowerLeft)))

void QXChatScrollRect::OnCreated() {
  Super::OnCreated();
  if (auto column = layoutGroup().As<ColumnLayout>()) {
    m_Spacing = column->spacing;
    m_Bottom = column->padding.bottom;
  }
}

bool QXChatScrollRect::IsTallerThanView() const {
  return content()->size().y > viewport()->size().y;
}

QXScrollRect::ItemRef QXChatScrollRect::MakeNextOlder() {
  // With 10 messages the first call asks for 9, the next for 8. A maker that returns no row still
  // uses up its index, so it isn't asked again.
  int32_t index = m_TotalCount - ++m_AskedCount;
  m_IsAddRange = true;
  ItemRef item = MakeRow([&] { return m_OnItemMakeChat(index); });
  m_IsAddRange = false;
  if (!item) return {};
  m_ItemHeightList.push_back(item->height());
  m_ScrollRectItemList.push_back(item);
  return item;
}

void QXChatScrollRect::InitChatList(int32_t count, ChatItemMaker onItemMakeChat) {
  Clear();
  m_OnItemMakeChat = std::move(onItemMakeChat);
  m_TotalCount = m_OnItemMakeChat ? std::max(count, 0) : 0;
  float enough = 1.3f * viewport()->size().y;
  for (float height = m_Bottom; m_AskedCount < m_TotalCount && height <= enough;) {
    if (ItemRef item = MakeNextOlder()) height += item->height() + m_Spacing;
  }
  // The list is newest first, so it is walked backward to add the oldest row first.
  for (size_t i = m_ScrollRectItemList.size(); i-- > 0;) AddItem(m_ScrollRectItemList[i], true);
  CalculateContentSize();
  SetContentOffsetAnchoredPosition();
}

void QXChatScrollRect::Clear() {
  // Emptied before the base clears its rows, because CheckVisibleItem indexes those rows by this
  // list.
  m_ItemHeightList.clear();
  m_TotalCount = m_AskedCount = 0;
  m_OnItemMakeChat = nullptr;
  Super::Clear();
}

void QXChatScrollRect::CheckVisibleItem() {
  float view = viewport()->size().y, bottom = content()->anchoredPosition().y;
  // A row that is used again tells its new height while it is still being made.
  if (!m_IsAddRange && !m_ScrollRectItemList.empty() && m_AskedCount < m_TotalCount &&
      content()->size().y + bottom < 0.3f * view)
    LoadOlder();
  // Everything below the view is off.
  float top = -m_Spacing;
  bool inView = false;
  for (size_t i = 0; i < m_ItemHeightList.size(); ++i) {
    top += m_ItemHeightList[i] + m_Spacing;
    // With a view of 1000 and bottom at -1200, the lowest 200 are hidden: rows of 150 with spacing
    // 10 have tops at 150 and 310, so the first goes off and the second on.
    inView = inView || top > -bottom - view;
    m_ScrollRectItemList[i]->object()->SetActive(inView);
  }
}

void QXChatScrollRect::LoadOlder() {
  ItemRef item = MakeNextOlder();
  if (!item) return;
  // The lower edge stays where it is, so the rows being read don't move.
  content()->SetHeight(content()->size().y + item->height() + m_Spacing);
  m_ShowScrollRectItemList.push_back(item);
  QXScrollRectItem::Packing(item)->SetParentContent(this, content(), nullptr, true);
  item->SetActive(true);
  item->object()->SetActive(true);
  CalculateLayout();
}

// The base list has moved the content's lower edge to the upper one of the view.
void QXChatScrollRect::SetContentOffsetAnchoredPosition() {
  const float view = viewport()->size().y;
  const Vector2 at = content()->anchoredPosition();
  if (IsTallerThanView()) return MoveContent(at - Vector2(0, view));
  // Short content rests on the view's lower edge. It is placed directly because MoveContent
  // ignores content that fits.
  content()->SetAnchoredPosition({at.x, -view});
  CheckVisibleItem();
}

void QXChatScrollRect::MoveContent(Vector2 position) {
  if (IsTallerThanView()) Super::MoveContent(position);
}

}  // namespace Tarn
