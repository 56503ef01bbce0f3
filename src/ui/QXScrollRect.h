#pragma once
#include <functional>
#include <map>
#include <string>
#include <type_traits>
#include <vector>

#include "data/types/WidgetTypes.h"
#include "engine/Template.h"
#include "engine/Tween.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRectBase.h"
#include "ui/QXScrollRectItem.h"

namespace Tarn {

// The list of every screen. It makes rows from a template and uses them again, and switches off
// what is out of view:
//
//   m_List->Clear();
//   for (auto& hero : heroes) m_List->GetReuseItem(m_CellPrefab)->SetHero(hero);
//   m_List->ScrollToFirst();
//
// Rows stand one below the other. For another arrangement a screen says, in its scene data,
//   KIND(m_List.m_LayoutGroup, GridLayout), SET(m_List.m_LayoutGroup.cellSize, {200, 280})
// A list takes rows only while it is shown: show first, then fill. For hundreds of rows and more
// there is QXDynamicScrollRect.
class QXScrollRect : public QXScrollRectBase {
  SCENE_CLASS(QXScrollRect, QXScrollRectBase)
 public:
  using ItemRef = Ref<QXScrollRectItem>;
  static constexpr double HIDE_ANIMATION_TIME = 0.15;  // seconds
  static constexpr const char* COVER_IMAGE_NAME = "CoverImage";
  // The content may be so much larger than the view before it scrolls.
  static constexpr float ACCEPTABLE_FRACTIONS = 1;

  // ----- the shown rows: those that pass the filter, in the order of display -----
  int32_t count() const { return static_cast<int32_t>(m_ShowScrollRectItemList.size()); }
  ItemRef Item(int32_t index) const;  // none, and a line in the log, outside the list
  ItemRef GetItemByIndex(int32_t index) const { return Item(index); }
  int32_t GetItemIndex(const ItemRef& item) const;  // -1 when it isn't shown
  bool isEnableScroll() const { return horizontal() || vertical(); }
  bool isPlaying() const;              // something moves the list's rectangle
  bool CheckAnimationPlaying() const;  // the opposite, with a line in the log
  Ref<LayoutGroup> layoutGroup();

  // ----- filling -----
  // A row from the pool or a new one, added to the end. `init` is for new ones: it sets what stays
  // the same however often the row is used. None while the list isn't shown.
  template <class T>
  Ref<T> GetReuseItem(const Ref<T>& prefab,
                      const std::type_identity_t<std::function<void(Ref<T>)>>& init = {}) {
    if (!prefab || !CheckActive()) return {};
    Ref<T> item = PopItem(prefab->reuseIdentifierName).template As<T>();
    if (!item) {
      item = MakeCopy(prefab, object());
      if (init) init(item);
    }
    Take(item);
    return item;
  }
  template <class T>
  Ref<T> GetReuseItem(const Template<T>& prefab,
                      const std::type_identity_t<std::function<void(Ref<T>)>>& init = {}) {
    return GetReuseItem(prefab.get(), init);
  }
  void Add(const ItemRef& item);
  // Many rows with one layout. The maker calls GetReuseItem; where it gives none there is no row.
  void AddRange(int32_t count, const std::function<ItemRef(int32_t)>& makeItem);
  virtual void Clear();

  // ----- removing; rows go back to their pool -----
  void Remove(const ItemRef& item);
  // The row shrinks first, while the list takes no touches.
  Tween Remove(const ItemRef& item, ItemAnimationType animationType);
  void RemoveByIndex(int32_t index);  // for good: the row isn't used again

  // ----- order -----
  void Sort(const std::function<bool(const ItemRef&, const ItemRef&)>& isBefore);
  void Filter(const std::function<bool(const ItemRef&)>& isShown);  // none: all

  // ----- scrolling -----
  virtual void ScrollToFirst();
  virtual void ScrollToLast();
  // Brings a row to the upper left of the view, as far as the content reaches. A margin of 0.5
  // leaves half a row above it; a fixed axis doesn't move.
  void SetContentOffset(int32_t index) { SetContentOffset(index, false, false, 0); }
  virtual void SetContentOffset(int32_t index, bool isFixedHorizontal, bool isFixedVertical,
                                float marginRatio);
  void SetContentOffset(const Ref<SceneObject>& rect, float marginRatio) {
    SetContentOffset(rect, false, false, marginRatio);
  }
  virtual void SetContentOffset(const Ref<SceneObject>& rect, bool isFixedHorizontal,
                                bool isFixedVertical, float marginRatio);
  virtual void SetContentOffsetAnchoredPosition();
  void SetContentPosition(Vector2 position) { MoveContent(position); }
  // `isForce` also moves an axis that doesn't scroll.
  void SetContentAnchoredPosition(Vector2 position, bool isForce);
  void MoveContent(Vector2 position) override;

  // For a list of one row of changing height.
  void SetOneContentHeight(float height);
  // Off: the list neither scrolls nor lets touches through to its rows.
  void SetInteractive(bool isInteractive);

  virtual void CalculateContentSize();
  virtual void CheckVisibleItem();

  // In the content's coordinates, for whatever lies in it.
  Rect RectInContent(const SceneObject& o) const;
  static bool IsInView(const Rect& view, const Rect& rect);

 protected:
  virtual void AddItem(const ItemRef& item, bool isAddScrollRectItemList);
  void PushItem(const ItemRef& item);
  ItemRef PopItem(const std::string& reuseIdentifierName);
  // Calls a row maker, for a new row or to refresh the present one. An error in it costs this row
  // alone; a row that it takes for nothing goes back to its pool.
  ItemRef MakeRow(const std::function<ItemRef()>& make, const ItemRef& present = {});
  virtual void OnContentMoved();
  bool CheckActive() const;
  bool CheckIndex(int32_t index) const;
  void CalculateLayout();
  // Gives the content the size of the box around what lies in it, at least that of the view.
  void FitContent(const std::vector<Ref<SceneObject>>& placed);
  Vector2 ClampScrollAblePosition(Vector2 position) const;
  Rect ViewInContent() const;
  Padding padding();

  std::vector<ItemRef> m_ScrollRectItemList;      // all rows
  std::vector<ItemRef> m_ShowScrollRectItemList;  // those that pass the filter
  bool m_IsAddRange = false;                      // GetReuseItem leaves the adding to its caller

 private:
  void Take(const ItemRef& item);
  void OnChangeItemRectTransform(ItemRef item);
  void CheckViewPortRectMovableScroll();
  void RemoveItem(ItemRef item);
  void ApplyClampedPosition();
  Tween PlayHideItemAnimation(const ItemRef& item, ItemAnimationType animationType);
  void StopHideItemAnimation();
  void CrushTo(float share, ItemAnimationType animationType);
  void EndCrush();
  ItemRef LetGoOfCrushed();
  void MakeCoverImage();

  Ref<LayoutGroup> m_LayoutGroup;
  Ref<QXImage> m_CoverImage;
  std::map<std::string, std::vector<ItemRef>> m_ScrollRectPools;
  ItemRef m_TempItem;  // last given to a row maker
  struct MotionKey {
  } m_HideAnimationTarget;  // its address is the target of the shrinking
  struct Crushed {
    ItemRef item;
    float width = 0, height = 0;
    Vector3 scale{1};
  } m_Crushed;
  bool m_IsCrushing = false;
};

}  // namespace Tarn
