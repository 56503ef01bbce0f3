#pragma once
#include <vector>

#include "cores/CorePageTypes.h"
#include "data/types/CoreTypes.h"
#include "engine/Template.h"
#include "records/CoreFilterFlag.h"
#include "ui/QXDynamicScrollRect.h"

namespace Tarn {

class CoreFilterPopup;
class CoreListItem;
class CoreSortTypePopup;
class CoreSortTypeSelectItem;
struct TarnCoreData;

// The account's cores, filtered and sorted as the player likes. A screen says what they are wanted
// for; cores that can't serve it are grey. It asks a touched cell whether it may be taken:
//
//   m_CoreList->SetIdSelect(idBase);                              // what cells show as chosen
//   m_CoreList->Init(CoreListType::CoreEnchantMaterial, idBase);  // makes the cells
//   ...
//   if (!cell->CheckEnableClick()) return;                        // says why not
class CoreList : public Component {
  SCENE_CLASS(CoreList, Component)
 public:
  using Cores = std::vector<Rec<TarnCoreData>>;
  using Cell = Ref<CoreListItem>;

  Event<Ref<CoreList>, Cell> onClickItem, onLongClickItem;
  std::vector<Cell> selectMaterialItems;  // for ClearSelectItem

  // ----- what is shown -----
  void Init(CoreListType type, int32_t idTarget = 0);
  // These cores alone, unfiltered. With an index marker, cells are marked by their places.
  void Init(Cores coreDatas, CoreListType type, int32_t idTarget, int32_t indexMarker);
  void Refresh() { Init(m_CoreListType, m_IDTarget); }
  const Cores& coreLists() const { return m_CoreLists; }
  void ClearPosition() { m_ScrollRect->Clear(); }
  void SetListEditObjectActive(bool isActive) { m_ListEditObject->SetActive(isActive); }

  // ----- what is chosen: counts for cells made from now on -----
  Ref<CoreList> ClearSelect() { return SetIdSelect(0); }
  Ref<CoreList> SetIdSelect(int32_t idSelectBase) { return SetIdSelect(idSelectBase, CoreIds()); }
  Ref<CoreList> SetIdSelect(int32_t idSelectBase, CoreIds idSelectMaterials);
  Ref<CoreList> SetIdSelect(int32_t idSelectBase, int32_t idSelectMaterial);
  void SetSelectItemState(const Cell& item) const;
  void ClearSelectItem();

  // ----- cells; only cores in view have one -----
  Cell GetCoreListItemById(int32_t idCore) const;
  int32_t GetIndexById(int32_t idCore) const;  // 0 without a cell
  void RemoveCoreItemByIdCore(int32_t idCore);
  void MoveIDCore(int32_t idCore) { MoveIndex(IndexOf(idCore)); }
  void MoveIndex(int32_t index);
  void SetEnableScroll(bool isEnable);
  void ClickFirstItem() { ClickItem(0); }
  void ClickItem(int32_t index);
  Cell ClickAndMoveByIdCore(int32_t idCore, bool isClick);
  // The newest core that is like this and not chosen, brought into view.
  Cell GetCoreListItem(int32_t idChar, int32_t evo, int32_t rank, int32_t enchant);
  // The neighbour of the core touched last, round and round.
  Rec<TarnCoreData> GetMoveCore(bool isNext);

  void OnClickItem(Cell item);
  void OnLongClickItem(Cell item);
  void OnClickFilterButton();
  void OnClickSortTypeItem(CoreListSortType type);
  void OnClickChangeSortOrderButton();
  void OnClickListTopButton() { m_ScrollRect->ScrollToFirst(); }
  void OnClickListBottomButton() { m_ScrollRect->ScrollToLast(); }

  void OnCreated() override;
  void OnEnabled() override;

 private:
  // Below 0: the first core goes first.
  using CompareDataDelegate = int32_t (CoreList::*)(const TarnCoreData&, const TarnCoreData&) const;

  void SetFilteredList();
  void SetCompareDelegate(CoreListSortType type);
  int32_t RunCompare(const TarnCoreData& a, const TarnCoreData& b) const;
  int32_t SortNormalList(const TarnCoreData& a, const TarnCoreData& b) const;
  int32_t SortEvoList(const TarnCoreData& a, const TarnCoreData& b) const;
  int32_t SortIDHero(const TarnCoreData& a, const TarnCoreData& b) const;
  int32_t SortIDCore(const TarnCoreData& a, const TarnCoreData& b) const;
  int32_t LargeFirst(int32_t a, int32_t b) const;  // when descending
  void Sort(Cores& cores) const;

  void MakeCoreItems();
  Ref<QXScrollRectItem> MakeRow(int32_t index, Ref<QXScrollRectItem> row);
  int32_t IndexOf(int32_t idCore) const;  // -1 when it isn't shown
  void UpdateUseFilteredIcon();
  void UpdateOrderIcon();
  void OnClickListEditPopupConfirmButton(Ref<CoreFilterPopup> popup);
  void OnChangeSortType(CoreListSortType type);

  Ref<QXDynamicScrollRect> m_ScrollRect;
  Ref<SceneObject> m_EmptyObject, m_ListEditObject;
  Template<CoreListItem> m_CoreListItemPrefab;
  Template<CoreFilterPopup> m_CoreFilterPopupPrefab;
  Template<CoreSortTypePopup> m_CoreSortTypePopupPrefab;
  Ref<CoreSortTypeSelectItem> m_CoreSortTypeSelectItem;
  Ref<SceneObject> m_CoreSortTypePositionRectTransform;  // where the drop-down opens
  Ref<SceneObject> m_UseFilterIconObject, m_DESCOrderObject, m_ASCOrderObject;

  CoreListType m_CoreListType = CoreListType::Normal;
  int32_t m_IDTarget = 0;
  int32_t m_IndexMarker = 0;
  int32_t m_IDSelectBase = 0;
  CoreIds m_IDSelectMaterials;
  Cores m_CoreLists;
  bool m_IsFilledWhileHidden = false;  // its cells are still to be made
  int32_t m_ClickIndex = 0;
  std::vector<CompareDataDelegate> m_CompareDataDelegates;
  // As the device remembers them.
  CoreListSortType m_CoreListSortType = CoreListSortType::Evo;
  bool m_IsSortDESC = false;
  CoreFilterFlag m_FilterFlag;
};

}  // namespace Tarn
