// Removing rows, their order, and scrolling.
#include <algorithm>
#include <glm/common.hpp>

#include "engine/SceneData.h"
#include "ui/QXScrollRect.h"

namespace Tarn {

// ----- removing -----

void QXScrollRect::RemoveItem(ItemRef item) {
  std::erase(m_ScrollRectItemList, item);
  std::erase(m_ShowScrollRectItemList, item);
  if (!item) return;
  item->SetActive(false);
  PushItem(item);
}

void QXScrollRect::Remove(const ItemRef& item) {
  // Ends a running shrink first, which takes its row out as well. The content size has to be new
  // before the clamp, which reads it.
  StopHideItemAnimation();
  RemoveItem(item);
  CalculateContentSize();
  ApplyClampedPosition();
}

Tween QXScrollRect::Remove(const ItemRef& item, ItemAnimationType animationType) {
  switch (animationType) {
    case ItemAnimationType::None:
      Remove(item);
      return {};
    case ItemAnimationType::VerticalCrush:
    case ItemAnimationType::HorizontalCrush:
      return PlayHideItemAnimation(item, animationType);
  }
  return {};
}

void QXScrollRect::RemoveByIndex(int32_t index) {
  ItemRef item = Item(index);
  if (!item) return;
  // The row gets its full size back and the motion goes on without it; EndCrush then only turns
  // touches on again.
  if (item == m_Crushed.item) LetGoOfCrushed();
  item->SetActive(false);
  std::erase(m_ShowScrollRectItemList, item);
  std::erase(m_ScrollRectItemList, item);
  CalculateContentSize();
  ApplyClampedPosition();
}

Tween QXScrollRect::PlayHideItemAnimation(const ItemRef& item, ItemAnimationType animationType) {
  // Finishing the earlier shrink may take out this very row, so the search comes after it; a
  // second call for the same row gives an empty tween.
  StopHideItemAnimation();
  auto& all = m_ScrollRectItemList;
  if (!item || std::find(all.begin(), all.end(), item) == all.end()) return {};
  SetInteractive(false);
  m_IsCrushing = true;
  m_Crushed = {item, item->width(), item->height(), item->object()->localScale()};
  // The callbacks are those of the part: callers may set the sequence's own. Also when it is cut
  // short, the list takes touches again.
  Tween crush = TweenValue(this, 1.f, 0.f, HIDE_ANIMATION_TIME,
                           [this, animationType](float share) { CrushTo(share, animationType); });
  crush.SetEase(Ease::Linear).SetTarget(&m_HideAnimationTarget);
  // Should both callbacks come, m_IsCrushing lets only the first one act.
  crush.OnComplete({this, &QXScrollRect::EndCrush}).OnKill({this, &QXScrollRect::EndCrush});
  TweenSequence sequence = MakeSequence();
  sequence.Append(crush).IgnoreTimeScale();
  return sequence;
}
void QXScrollRect::StopHideItemAnimation() { KillTweens(&m_HideAnimationTarget, true); }

void QXScrollRect::CrushTo(float share, ItemAnimationType animationType) {
  auto& c = m_Crushed;
  if (!c.item) return;
  if (animationType == ItemAnimationType::HorizontalCrush) {
    c.item->layoutElement()->SetMinWidth(c.width * share);
    c.item->object()->SetLocalScale({c.scale.x * share, c.scale.y, c.scale.z});
  } else {
    // At a share of 0.5 a row 100 high has a holder of 50 and half its scale, so the rows below
    // move up as it shrinks.
    c.item->layoutElement()->SetMinHeight(c.height * share);
    c.item->object()->SetLocalScale({c.scale.x, c.scale.y * share, c.scale.z});
  }
  CalculateContentSize();
  ApplyClampedPosition();
}

void QXScrollRect::EndCrush() {
  if (!std::exchange(m_IsCrushing, false)) return;
  // Comes before the row is looked for: the list must take touches again also when the row was let
  // go meanwhile.
  SetInteractive(true);
  // Full size first, so that the pool doesn't get a row scaled to nothing.
  ItemRef item = LetGoOfCrushed();
  if (!item) return;
  RemoveItem(item);
  CalculateContentSize();
  ApplyClampedPosition();
}

// The row has its full size again, and the motion runs on without it. A list that is cleared while
// a row shrinks may use that very row again at once.
QXScrollRect::ItemRef QXScrollRect::LetGoOfCrushed() {
  Crushed c = std::exchange(m_Crushed, {});
  if (!c.item) return {};
  c.item->layoutElement()->SetMinWidth(c.width);
  c.item->layoutElement()->SetMinHeight(c.height);
  c.item->object()->SetLocalScale(c.scale);
  return c.item;
}

// ----- touches -----

void QXScrollRect::MakeCoverImage() {
  if (m_CoverImage) return;
  auto cover = SceneObject::Make(COVER_IMAGE_NAME, object(), true);
  cover->SetAnchorMin({0, 0});
  cover->SetAnchorMax({1, 1});
  m_CoverImage = cover->Add<QXImage>();
  m_CoverImage->SetColor({0, 0, 0, 0});
  m_CoverImage->SetTouch(true);
}
void QXScrollRect::SetInteractive(bool isInteractive) {
  MakeCoverImage();
  m_CoverImage->object()->SetActive(!isInteractive);
  SetEnabled(isInteractive);
}

// ----- order -----

void QXScrollRect::Sort(const std::function<bool(const ItemRef&, const ItemRef&)>& isBefore) {
  // Of copies: an error in the comparison leaves the list as it is.
  auto all = m_ScrollRectItemList, shown = m_ShowScrollRectItemList;
  // Stable and with the same comparison, so equal rows keep their order and the shown rows stay in
  // the order of the full list.
  std::stable_sort(all.begin(), all.end(), isBefore);
  std::stable_sort(shown.begin(), shown.end(), isBefore);
  m_ScrollRectItemList = std::move(all);
  m_ShowScrollRectItemList = std::move(shown);
  // The layout goes by the order of the holders among their siblings; moving each to the end in
  // turn makes it that of the list.
  for (auto& item : m_ScrollRectItemList) item->layoutElementRectTransformRef()->SetAsLastSibling();
  CalculateLayout();
  CheckVisibleItem();
}

void QXScrollRect::Filter(const std::function<bool(const ItemRef&)>& isShown) {
  std::vector<ItemRef> shown;
  for (auto& item : m_ScrollRectItemList)
    if (!isShown || isShown(item)) shown.push_back(item);
  // Set only after the last call of isShown, so an error there leaves the list as it was.
  m_ShowScrollRectItemList = shown;
  size_t next = 0;
  for (auto& item : std::vector(m_ScrollRectItemList)) {
    // Both lists have one order, so a single index will do. Of rows 0 to 3 with 0 and 2 shown, row
    // 0 matches, row 1 fails against 2, row 2 matches, and row 3 finds none left.
    bool passes = next < shown.size() && shown[next] == item;
    item->SetActive(passes);
    next += passes;
  }
  CalculateContentSize();
  MoveContent(ClampScrollAblePosition(content()->anchoredPosition()));
}

// ----- scrolling -----

void QXScrollRect::ScrollToFirst() {
  if (count() > 0) SetContentOffset(0);
}
void QXScrollRect::ScrollToLast() {
  if (count() > 0) SetContentOffset(count() - 1);
}

void QXScrollRect::SetContentOffset(int32_t index, bool isFixedHorizontal, bool isFixedVertical,
                                    float marginRatio) {
  if (index < 0 || index >= count()) return;
  SetContentOffset(Item(index)->rectTransformRef(), isFixedHorizontal, isFixedVertical,
                   marginRatio);
}

void QXScrollRect::SetContentOffset(const Ref<SceneObject>& rect, bool isFixedHorizontal,
                                    bool isFixedVertical, float marginRatio) {
  // Left-over motion would carry the content away from the row.
  StopMovement();
  Rect row = RectInContent(*rect);
  Padding p = padding();
  // Content coordinates fall downwards: a row 100 high with its top at -400 gives 400, and a
  // margin of 0.5 takes off 50, so 350.
  Vector2 to(p.left - row.x, -p.top - row.top() - row.height * marginRatio);
  Vector2 now = content()->anchoredPosition();
  if (isFixedHorizontal) to.x = now.x;
  if (isFixedVertical) to.y = now.y;
  content()->SetAnchoredPosition(ClampScrollAblePosition(to));
  SetContentOffsetAnchoredPosition();
}
void QXScrollRect::SetContentOffsetAnchoredPosition() {
  MoveContent(content()->anchoredPosition());
}

Vector2 QXScrollRect::ClampScrollAblePosition(Vector2 position) const {
  // The part that doesn't fit: content of 1000 in a view of 350 leaves 650, so a wish for 900
  // becomes 650. Smaller content gives 0 and stays at the upper left.
  Vector2 hidden = glm::max(content()->size() - viewport()->size(), Vector2(0));
  auto clamp = [](float v, float low, float high) { return v < low ? low : v > high ? high : v; };
  return {clamp(position.x, -hidden.x, 0), clamp(position.y, 0, hidden.y)};
}

void QXScrollRect::MoveContent(Vector2 position) {
  Super::MoveContent(position);
  OnContentMoved();
}
void QXScrollRect::OnContentMoved() {
  // The layout comes first, since visibility is read from where it puts the rows.
  CalculateLayout();
  CheckVisibleItem();
}
// Takes the base's MoveContent, because the list's own would call OnContentMoved a second time.
void QXScrollRect::SetContentAnchoredPosition(Vector2 position, bool isForce) {
  if (isForce)
    content()->SetAnchoredPosition(position);
  else
    Super::MoveContent(position);
  OnContentMoved();
}
// Forced, because content that has just shrunk to the view no longer scrolls on that axis and
// would stay displaced.
void QXScrollRect::ApplyClampedPosition() {
  SetContentAnchoredPosition(ClampScrollAblePosition(content()->anchoredPosition()), true);
}

}  // namespace Tarn
