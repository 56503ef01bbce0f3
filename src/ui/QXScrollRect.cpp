// Rows, their pools, the size of the content, and what is in view.
#include "ui/QXScrollRect.h"

#include <algorithm>
#include <glm/common.hpp>
#include <limits>
#include <optional>
#include <typeinfo>

#include "engine/SceneData.h"
#include "framework/LogFormat.h"

namespace Tarn {

using ZU::Util::LogFormat;

SCENE_DATA(QXScrollRect, FIELDS(m_LayoutGroup), ON(m_LayoutGroup, content),
           KIND(m_LayoutGroup, ColumnLayout))

// ----- the shown rows -----

QXScrollRect::ItemRef QXScrollRect::Item(int32_t index) const {
  // An index out of range is logged and gives null.
  return CheckIndex(index) ? m_ShowScrollRectItemList[static_cast<size_t>(index)] : nullptr;
}
int32_t QXScrollRect::GetItemIndex(const ItemRef& item) const {
  auto& all = m_ShowScrollRectItemList;
  // An empty item isn't searched for, since it could match an empty entry in the list.
  auto it = item ? std::find(all.begin(), all.end(), item) : all.end();
  return it == all.end() ? -1 : static_cast<int32_t>(it - all.begin());
}
bool QXScrollRect::CheckIndex(int32_t index) const {
  if (index >= 0 && index < count()) return true;
  LogError(LogFormat("Out of bounds", index));
  return false;
}
bool QXScrollRect::isPlaying() const { return IsTweening(object()); }
// True means that nothing is moving and the caller may go on; a running animation is logged.
bool QXScrollRect::CheckAnimationPlaying() const {
  if (!isPlaying()) return true;
  LogError(LogFormat("ScrollRect Playing Animation"));
  return false;
}

// ----- filling -----

bool QXScrollRect::CheckActive() const {
  if (object()->ActiveInScene()) return true;
  LogError("ScrollRec[" + object()->name() + "] : Inactive");
  return false;
}

void QXScrollRect::Take(const ItemRef& item) {
  item->m_parentScrollRect = this;
  // While AddRange runs, the row is only remembered here: MakeRow looks at it and AddRange adds
  // it. Otherwise it would enter the list twice.
  if (m_IsAddRange)
    m_TempItem = item;
  else
    Add(item);
}

// Where a layout puts the next cell after the given one, from the upper left of its content. None
// when that may move others.
static std::optional<Rect> NextPlace(const Ref<LayoutGroup>& group, const SceneObject& before,
                                     Vector2 size) {
  if (!group || group->childAlignment != TextAlignment::UpperLeft) return {};
  const Padding& p = group->padding;
  // Offsets count upward from the top edge and the result counts downward: a row whose lower edge
  // is at -100, with a spacing of 10, puts the next one at 110.
  if (auto column = group.As<ColumnLayout>())
    return Rect(p.left, column->spacing - before.offsetMin().y, size.x, size.y);
  if (auto row = group.As<RowLayout>())
    return Rect(before.offsetMax().x + row->spacing, p.top, size.x, size.y);
  auto grid = group.As<GridLayout>();
  // Only a grid that fills its lines from the upper left, and breaks them by width alone, can be
  // continued from its last cell.
  if (!grid || grid->columnsFirst || grid->start != GridCorner::UpperLeft ||
      grid->limit != GridLimit::None)
    return {};
  size = grid->cellSize;
  const float left = before.offsetMax().x + grid->spacing.x, top = -before.offsetMax().y;
  // With cells of 100, spacing 10 and no padding, a cell ending at 210 is followed by one from 220
  // to 320. That fits a content 320 wide; in a narrower one it starts a new line. The 0.01 allows
  // for rounding.
  if (left + size.x + p.right <= group->object()->size().x + 0.01f)
    return Rect(left, top, size.x, size.y);
  return Rect(p.left, top + size.y + grid->spacing.y, size.x, size.y);
}

// Filling a list takes no longer for each further row: the others stay where they are.
static bool PlaceLast(const Ref<SceneObject>& content, const Ref<LayoutGroup>& group,
                      const QXScrollRectItem& before, const QXScrollRectItem& last) {
  const auto& all = content->children();
  const auto holder = last.layoutElementRectTransformRef();
  // The new row must directly follow the one before it among the children too, or the place
  // reckoned from that one would be wrong.
  if (all.size() < 2 || all[all.size() - 2] != before.layoutElementRectTransformRef().get())
    return false;
  const auto place = NextPlace(group, *all[all.size() - 2], {last.width(), last.height()});
  if (!place) return false;
  // With both anchors in the upper left corner, the size difference set next is the size itself.
  holder->SetAnchorMin({0, 1});
  holder->SetAnchorMax({0, 1});
  holder->SetSizeDelta({place->width, place->height});
  // The position is that of the pivot: a row at 110 with a height of 50 and a pivot of 0.5 goes to
  // -110 - 25 = -135.
  holder->SetAnchoredPosition({place->x + place->width * holder->pivot().x,
                               -place->y - place->height * (1 - holder->pivot().y)});
  // The content only grows here; shrinking it is left to FitContent.
  content->SetWidth(std::max(content->size().x, place->x + place->width + group->padding.right));
  content->SetHeight(std::max(content->size().y, place->y + place->height + group->padding.bottom));
  return true;
}

void QXScrollRect::Add(const ItemRef& item) {
  if (!CheckActive()) return;
  StopHideItemAnimation();
  AddItem(item, false);
  const size_t count = m_ShowScrollRectItemList.size();
  const Vector2 view = viewport()->size(), size = content()->size();
  // The short way is for this exact class, since a derived one may arrange its rows differently.
  // It also needs a row before this one and a content that already fills the view; otherwise
  // everything is laid out anew.
  if (typeid(*this) == typeid(QXScrollRect) && count > 1 && size.x >= view.x && size.y >= view.y &&
      m_ShowScrollRectItemList[count - 2] &&
      PlaceLast(content(), layoutGroup(), *m_ShowScrollRectItemList[count - 2], *item)) {
    CheckViewPortRectMovableScroll();
    item->OnCheckVisible(ViewInContent());
    return;
  }
  CalculateContentSize();
  CheckVisibleItem();
}

void QXScrollRect::AddRange(int32_t count, const std::function<ItemRef(int32_t)>& makeItem) {
  if (count <= 0 || !makeItem || !CheckActive()) return;
  StopHideItemAnimation();
  // From here Take holds rows back, so that size and visibility are worked out once after the loop
  // and not for each row.
  m_IsAddRange = true;
  for (int32_t i = 0; i < count; ++i)
    if (auto item = MakeRow([&] { return makeItem(i); })) AddItem(item, false);
  m_IsAddRange = false;
  CalculateContentSize();
  CheckVisibleItem();
}

QXScrollRect::ItemRef QXScrollRect::MakeRow(const std::function<ItemRef()>& make,
                                            const ItemRef& present) {
  ItemRef item;
  m_TempItem = {};
  Guard("list row", [&] { item = make(); });
  if (present) item = present;
  // A row that was taken but isn't the one returned, because the maker failed or a present row
  // goes first, would otherwise stay visible without being in the list. It is hidden and goes back
  // to its pool.
  if (m_TempItem && m_TempItem != item) {
    m_TempItem->object()->SetActive(false);
    PushItem(m_TempItem);
  }
  return item;
}

void QXScrollRect::AddItem(const ItemRef& item, bool isAddScrollRectItemList) {
  QXScrollRectItem::Packing(item)->SetParentContent(
      this, content(), {this, &QXScrollRect::OnChangeItemRectTransform}, false);
  // The flag reads the other way round: true leaves the row out of this list, and it is only
  // shown.
  if (!isAddScrollRectItemList) m_ScrollRectItemList.push_back(item);
  m_ShowScrollRectItemList.push_back(item);
  item->SetActive(true);
}

void QXScrollRect::PushItem(const ItemRef& item) {
  // A row without a reuse name can't be asked for again. The mark keeps a row from entering its
  // pool twice and then being handed out for two places.
  if (!item || item->reuseIdentifierName.empty() || item->m_IsInPool) return;
  item->m_IsInPool = true;
  m_ScrollRectPools[item->reuseIdentifierName].push_back(item);
}
QXScrollRect::ItemRef QXScrollRect::PopItem(const std::string& reuseIdentifierName) {
  auto pool = m_ScrollRectPools.find(reuseIdentifierName);
  while (pool != m_ScrollRectPools.end() && !pool->second.empty()) {
    ItemRef item = pool->second.back();
    pool->second.pop_back();
    // Pooled rows may have been destroyed meanwhile; those are dropped and the search goes on.
    if (!item) continue;
    item->m_IsInPool = false;
    return item;
  }
  return {};
}

void QXScrollRect::Clear() {
  LetGoOfCrushed();
  // The list is emptied before the rows are switched off, so that code called by this doesn't find
  // them in it.
  for (auto& item : std::exchange(m_ScrollRectItemList, {})) {
    if (!item) continue;
    item->SetActive(false);
    PushItem(item);
  }
  m_ShowScrollRectItemList.clear();
  CalculateContentSize();
  // Needs the new size: the content is back to that of the view, and an old scroll position may
  // lie outside it.
  ApplyClampedPosition();
}

// ----- size -----

Ref<LayoutGroup> QXScrollRect::layoutGroup() {
  // Looked up until one is found, then kept.
  if (!m_LayoutGroup && content()) m_LayoutGroup = content()->Get<LayoutGroup>();
  return m_LayoutGroup;
}
Padding QXScrollRect::padding() { return layoutGroup() ? layoutGroup()->padding : Padding(); }

void QXScrollRect::CalculateLayout() {
  auto group = layoutGroup();
  if (!group) return;
  group->MeasureWidth();
  group->MeasureHeight();
  group->PlaceHorizontally();
  group->PlaceVertically();
}

void QXScrollRect::CalculateContentSize() {
  std::vector<Ref<SceneObject>> holders;
  for (auto& item : m_ShowScrollRectItemList)
    if (item) holders.push_back(item->layoutElementRectTransformRef());
  FitContent(holders);
}

void QXScrollRect::FitContent(const std::vector<Ref<SceneObject>>& placed) {
  auto fit = [this](Vector2 size) {
    content()->SetWidth(size.x);
    content()->SetHeight(size.y);
  };
  // Grids break their lines at the edge of the view.
  Vector2 view = viewport()->size();
  // Starts from the view's size each time, so that the content can also shrink after rows have
  // gone. Without rows it stays at that size.
  fit(view);
  CalculateLayout();
  // Starts at the opposite extremes, so that the first row sets both corners.
  Vector2 low(std::numeric_limits<float>::max()), high(std::numeric_limits<float>::lowest());
  for (auto& o : placed) low = glm::min(low, o->offsetMin()), high = glm::max(high, o->offsetMax());
  if (!placed.empty()) {
    Padding p = padding();
    // The space the rows take plus the padding, but never less than the view: rows 900 high with
    // 10 above and below give 920 in a view of 400.
    fit(glm::max(view, high - low + Vector2(p.left + p.right, p.top + p.bottom)));
    // Rows that don't begin at the upper left stand elsewhere in a larger content.
    if (layoutGroup() && layoutGroup()->childAlignment != TextAlignment::UpperLeft)
      CalculateLayout();
  }
  CheckViewPortRectMovableScroll();
}

void QXScrollRect::CheckViewPortRectMovableScroll() {
  // Content that exceeds the view by no more than this tolerance doesn't scroll, so rounding can't
  // turn scrolling on.
  Vector2 view = viewport()->size(), size = content()->size() - Vector2(ACCEPTABLE_FRACTIONS);
  SetHorizontal(view.x < size.x);
  SetVertical(view.y < size.y);
}

void QXScrollRect::OnChangeItemRectTransform(ItemRef) {
  // One row's new size moves those after it, so everything is placed again before visibility is
  // checked.
  CalculateContentSize();
  CheckVisibleItem();
}

void QXScrollRect::SetOneContentHeight(float height) {
  content()->SetHeight(height);
  SetVertical(viewport()->size().y < height);
  // Back to 0 vertically; the horizontal position stays.
  content()->SetAnchoredPosition({content()->anchoredPosition().x, 0});
}

// ----- what is in view -----

Rect QXScrollRect::RectInContent(const SceneObject& o) const {
  // Step by step and not by way of the world: a popup that opens may have no size yet.
  Rect r = o.rect();
  // The object must lie below the content, where the walk ends. Each step goes into the parent's
  // space: x -50 and width 100, at 200 with scale 2, become x 100 and width 200. Rotation isn't
  // counted.
  for (const SceneObject* p = &o; p != content().get(); p = &*p->parent()) {
    Vector3 at = p->localPosition(), scale = p->localScale();
    r = {at.x + r.x * scale.x, at.y + r.y * scale.y, r.width * scale.x, r.height * scale.y};
  }
  return r;
}

Rect QXScrollRect::ViewInContent() const {
  Rect r = viewport()->rect();
  Vector3 at = content()->localPosition(), scale = content()->localScale();
  // A content scaled to nothing shows nothing, and the division below would fail.
  if (scale.x == 0 || scale.y == 0) return {};
  // The reverse of a step in RectInContent, so that both rectangles can be compared in the
  // content's space.
  return {(r.x - at.x) / scale.x, (r.y - at.y) / scale.y, r.width / scale.x, r.height / scale.y};
}

bool QXScrollRect::IsInView(const Rect& view, const Rect& rect) {
  // A row counts as in view a little beyond the edge, by a tenth of its own size: one 100 high
  // until it is more than 10 outside.
  float marginX = rect.width * 0.1f, marginY = rect.height * 0.1f;
  return rect.top() + marginY >= view.y && rect.right() + marginX >= view.x &&
         view.top() >= rect.y - marginY && view.right() >= rect.x - marginX;
}

void QXScrollRect::CheckVisibleItem() {
  Rect view = ViewInContent();
  // Switching a row may change the list.
  for (size_t i = 0; i < m_ShowScrollRectItemList.size(); ++i)
    if (ItemRef item = m_ShowScrollRectItemList[i]) item->OnCheckVisible(view);
}

}  // namespace Tarn
