/*
 * Puts a row into a holder object and keeps the holder's layout size in step with the row's scaled
 * size. Packing has to come first, then SetParentContent, which hangs the holder in the content
 * and stores the list and its callback. From then on a new size goes from the row's rectangle to
 * the holder's LayoutElement and on to that callback. SetActive switches the holder,
 * OnCheckVisible the row alone. Routines run on the list, while their handles are kept here so
 * that destroying the row stops them.
 */
#include "ui/QXScrollRectItem.h"

#include <algorithm>

#include "engine/SceneData.h"
#include "framework/LogFormat.h"
#include "ui/QXExtensions.h"
#include "ui/QXScrollRect.h"

namespace Tarn {

using QXExtensions::GetLocalScaledHeight;
using QXExtensions::GetLocalScaledWidth;
using ZU::Util::LogFormat;

SCENE_DATA(QXScrollRectItem, FIELDS(reuseIdentifierName), SET(self.rect, "topleft 600x100"),
           SET(reuseIdentifierName, "{template}"))

// ----- size -----

float QXScrollRectItem::width() const {
  return m_layoutElement ? m_layoutElement->minWidth() : GetLocalScaledWidth(*object());
}
float QXScrollRectItem::height() const {
  return m_layoutElement ? m_layoutElement->minHeight() : GetLocalScaledHeight(*object());
}
void QXScrollRectItem::SetWidth(float width) {
  // The caller gives the size as scaled, the rectangle takes it unscaled: 300 at a scale of 0.5
  // sets 600. At a scale of 0 the rectangle keeps its width.
  float scale = object()->localScale().x;
  if (scale != 0) object()->SetWidth(width / scale);
  UpdateWidth();
}
void QXScrollRectItem::SetHeight(float height) {
  float scale = object()->localScale().y;
  if (scale != 0) object()->SetHeight(height / scale);
  UpdateHeight();
}
void QXScrollRectItem::UpdateWidth() {
  // Without a holder there is no layout size to set and no list to tell.
  if (!m_layoutElement) return;
  m_layoutElement->SetMinWidth(GetLocalScaledWidth(*object()));
  m_onChangeRectTransformDelegate(this);
}
void QXScrollRectItem::UpdateHeight() {
  if (!m_layoutElement) return;
  m_layoutElement->SetMinHeight(GetLocalScaledHeight(*object()));
  m_onChangeRectTransformDelegate(this);
}
void QXScrollRectItem::UpdateSize() {
  UpdateWidth();
  UpdateHeight();
}

// ----- holder -----

Ref<QXScrollRectItem> QXScrollRectItem::Packing(const Ref<QXScrollRectItem>& item) {
  return item->m_layoutElement ? item : MakeItemObject(item);
}

Ref<QXScrollRectItem> QXScrollRectItem::MakeItemObject(const Ref<QXScrollRectItem>& item) {
  SceneObject* row = item->object();
  // A row that is as wide as what it lies in keeps that width. Hanging on it any longer, it would
  // follow the holder, which follows the row.
  Vector2 size = row->size();
  // The anchors meet at the pivot's share of their span, so 0 to 1 with a pivot of 0.5 gives 0.5.
  // With no span left, the size delta is the size itself.
  Vector2 anchor = row->anchorMin() + (row->anchorMax() - row->anchorMin()) * row->pivot();
  row->SetAnchorMin(anchor);
  row->SetAnchorMax(anchor);
  row->SetSizeDelta(size);

  auto holder = SceneObject::Make("Item", {}, true);
  row->SetParent(holder);
  item->m_layoutElement = holder->Add<LayoutElement>();
  // Needs the layout element set just before, else it would return without giving the holder a
  // size.
  item->UpdateSize();
  item->m_layoutElementRectTransformRef = holder;
  return item;
}

void QXScrollRectItem::SetParentContent(const Ref<QXScrollRect>& parentScrollRect,
                                        const Ref<SceneObject>& parent,
                                        OnChange onChangeRectTransform, bool isToFirst) {
  if (!m_layoutElementRectTransformRef) return LogError(LogFormat("Did not Packing"));
  m_parentScrollRect = parentScrollRect;
  m_layoutElementRectTransformRef->SetParent(parent);
  if (isToFirst)
    m_layoutElementRectTransformRef->SetAsFirstSibling();
  else
    m_layoutElementRectTransformRef->SetAsLastSibling();
  m_onChangeRectTransformDelegate = std::move(onChangeRectTransform);
}

void QXScrollRectItem::SetActive(bool active) {
  if (m_layoutElementRectTransformRef) m_layoutElementRectTransformRef->SetActive(active);
}

void QXScrollRectItem::OnCheckVisible(const Rect& view) {
  object()->SetActive(QXScrollRect::IsInView(view, m_parentScrollRect->RectInContent(*object())));
}

// ----- routines -----

RoutineHandle QXScrollRectItem::StartItemCoroutine(Routine routine) {
  if (!CheckParentScrollRect()) return {};
  // Ended routines are dropped at each start, so a row in long use doesn't pile up their handles.
  std::erase_if(m_RunningCoroutineSet, [](auto& r) { return !r.running(); });
  auto handle = m_parentScrollRect->StartRoutine(std::move(routine));
  if (handle) m_RunningCoroutineSet.push_back(handle);
  return handle;
}
void QXScrollRectItem::StopItemCoroutine(const RoutineHandle& routine) { routine.Stop(); }
void QXScrollRectItem::StopAllItemCoroutine() {
  // Emptied before the first stop, so nothing that a stop sets off can disturb the loop.
  for (auto& r : std::exchange(m_RunningCoroutineSet, {})) r.Stop();
}
bool QXScrollRectItem::CheckParentScrollRect() const {
  if (m_parentScrollRect) return true;
  LogError(LogFormat("Not Found Parent Scroll Rect"));
  return false;
}
// They run on the list but use the row.
void QXScrollRectItem::OnDestroyed() { StopAllItemCoroutine(); }

}  // namespace Tarn
