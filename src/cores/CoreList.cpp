/*
 * Keeps a sorted list of cores and shows it in a scrolling grid, with cells made by MakeRow as the
 * scroll view asks for them. Init collects the cores, sorts them and fills the grid last, because
 * rows find their core by its index in m_CoreLists. The filter, sort type and direction are loaded
 * on creation, and changing one of them runs Init again through Refresh. If the list is hidden,
 * the cores are kept and the cells wait for OnEnabled. A touched cell is reported to the screen,
 * and its index is where GetMoveCore starts.
 */
#include "cores/CoreList.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "cores/CoreFilterPopup.h"
#include "cores/CoreListItem.h"
#include "cores/CoreSortTypePopup.h"
#include "data/items/CoreTables.h"
#include "data/types/Constant.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "records/DeviceSaveManager.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "ui/GlobalPopupManager.h"
#include "ui/QXButton.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// Only whole rows are shown, in as many columns as there is room for: so they are short.
SCENE_DATA(CoreList,
           FIELDS(m_ScrollRect, m_EmptyObject, m_ListEditObject, m_CoreListItemPrefab,
                  m_CoreFilterPopupPrefab, m_CoreSortTypePopupPrefab),
           IN(m_ListEditObject, m_CoreSortTypePositionRectTransform, OnClickFilterButton,
              OnClickChangeSortOrderButton, OnClickListTopButton, OnClickListBottomButton),
           IN(OnClickFilterButton, m_UseFilterIconObject),
           IN(m_CoreSortTypePositionRectTransform, m_CoreSortTypeSelectItem),
           IN(OnClickChangeSortOrderButton, m_DESCOrderObject, m_ASCOrderObject),
           KIND(m_ScrollRect.m_LayoutGroup, GridLayout),
           SET(m_ScrollRect.m_LayoutGroup.cellSize, {150, 150}),
           OFF(m_EmptyObject, m_UseFilterIconObject), SET(self.rect, "left 450x900"),
           LABEL(m_EmptyObject, CORE_NOT_HAVE_CORE), LABEL(OnClickFilterButton, COMMON_FILTER),
           LABEL(m_UseFilterIconObject, "✓"), LABEL(m_DESCOrderObject, "↓"),
           LABEL(m_ASCOrderObject, "↑"), LABEL(OnClickChangeSortOrderButton, "Reverse"),
           LABEL(OnClickListTopButton, "First"), LABEL(OnClickListBottomButton, "Last"),
           WITH(m_CoreSortTypeSelectItem, UITextSetter),
           SET(m_CoreSortTypeSelectItem.UITextSetter.textParams, {"Sort"}))

static DeviceSaveManager& Device() { return *DeviceSaveManager::Inst(); }

// The saved settings have to be loaded before the first Init, which filters and sorts by them.
void CoreList::OnCreated() {
  m_FilterFlag = Device().LoadCorePopupFilterFlag();
  m_CoreListSortType = To<CoreListSortType>(Device().LoadCorePopupSortType());
  m_IsSortDESC = Device().LoadCoreListPopupSortIsDESC();
  m_CoreSortTypeSelectItem->SetData(m_CoreListSortType)
      ->SetOnClick({this, &CoreList::OnClickSortTypeItem});
  UpdateUseFilteredIcon();
}

// A hidden list has no rows to give.
void CoreList::OnEnabled() {
  if (m_IsFilledWhileHidden) MakeCoreItems();
}

// ----- filling -----

void CoreList::Init(CoreListType type, int32_t idTarget) {
  m_CoreListType = type;
  m_IDTarget = idTarget;
  // Zero makes MakeRow mark cells by core again, after an Init that marked them by place.
  m_IndexMarker = 0;
  SetFilteredList();
  SetCompareDelegate(m_CoreListSortType);
  Sort(m_CoreLists);
  MakeCoreItems();
  UpdateOrderIcon();
}
// Takes the cores as given and orders them by SortNormalList alone. Refresh doesn't repeat this:
// it calls the other Init, which fills from the inventory.
void CoreList::Init(Cores coreDatas, CoreListType type, int32_t idTarget, int32_t indexMarker) {
  m_CoreListType = type;
  m_IDTarget = idTarget;
  m_IndexMarker = indexMarker;
  m_CompareDataDelegates = {&CoreList::SortNormalList};
  m_CoreLists = std::move(coreDatas);
  Sort(m_CoreLists);
  MakeCoreItems();
}

// For evolution material the target decides what is listed and the player's filter is ignored. For
// other types the filter decides, and cores that can't serve stay in the list.
void CoreList::SetFilteredList() {
  m_CoreLists.clear();
  for (const auto& [id, core] : Store().core->inventory)
    if (m_CoreListType == CoreListType::HeroEvolutionMaterial
            ? core->GetIsEnableSelect(m_CoreListType, true, m_IDTarget)
            : core->isEnableFilterFlag(m_FilterFlag))
      m_CoreLists.push_back(core);
}

void CoreList::MakeCoreItems() {
  // However often a hidden list is filled, its cells are made once, when it is enabled.
  m_IsFilledWhileHidden = !object()->ActiveInScene();
  if (m_IsFilledWhileHidden) return;
  m_ScrollRect->InitList(static_cast<int32_t>(m_CoreLists.size()), {this, &CoreList::MakeRow},
                         m_CoreListItemPrefab);
  m_EmptyObject->SetActive(m_CoreLists.empty());
  // Each fill shows the list's controls again, so SetListEditObjectActive(false) holds only until
  // the next one.
  m_ListEditObject->SetActive(true);
}

Ref<QXScrollRectItem> CoreList::MakeRow(int32_t index, Ref<QXScrollRectItem> row) {
  Cell cell = row.As<CoreListItem>();
  // The scroll view may hand over no row, or one that isn't a core cell; a reusable cell is taken
  // then.
  if (!cell) cell = m_ScrollRect->GetReuseItem(m_CoreListItemPrefab);
  const auto& core = m_CoreLists.at(static_cast<size_t>(index));
  // An active cell that already shows this core is left as it is, its selection state included.
  if (cell->object()->active() && cell->idItemInitData == core->idCore) return cell;
  cell->object()->SetActive(true);
  // GetCoreListItemById finds cells by this id.
  cell->idItemInitData = core->idCore;
  cell->SetData(core, m_CoreListType, m_IDTarget, true);
  // With an index marker of 500, the cell at index 2 is marked 502. Without one, cores of the same
  // idDtCore share their first marker, and the second, made from the index, tells them apart.
  if (m_IndexMarker != 0)
    cell->thisButton()->SetMarker(m_IndexMarker + index);
  else
    cell->thisButton()->SetMarker(Constant::Marker_CoreIDSlot + core->idDtCore,
                                  {Constant::Marker_CoreIndexSlot + index});
  cell->SetOnClickItem({this, &CoreList::OnClickItem})
      ->SetOnLongClickItem({this, &CoreList::OnLongClickItem});
  // This reads the core back from the cell, so it has to come after SetData.
  SetSelectItemState(cell);
  return cell;
}

// ----- order -----

void CoreList::SetCompareDelegate(CoreListSortType type) {
  // The chosen order comes first and SortNormalList settles its ties. A type other than IDHero and
  // IDCore sorts by evo.
  m_CompareDataDelegates = {type == CoreListSortType::IDHero   ? &CoreList::SortIDHero
                            : type == CoreListSortType::IDCore ? &CoreList::SortIDCore
                                                               : &CoreList::SortEvoList,
                            &CoreList::SortNormalList};
}
int32_t CoreList::RunCompare(const TarnCoreData& a, const TarnCoreData& b) const {
  // The first comparison that isn't 0 decides, and later ones aren't asked.
  for (const auto compare : m_CompareDataDelegates)
    if (const int32_t result = (this->*compare)(a, b)) return result;
  return 0;
}
void CoreList::Sort(Cores& cores) const {
  std::ranges::stable_sort(cores,
                           [this](const auto& a, const auto& b) { return RunCompare(*a, *b) < 0; });
}

// Gives -1, 0 or 1. Comparing instead of subtracting avoids overflow with ids far apart.
static int32_t SmallFirst(int32_t a, int32_t b) { return (a > b) - (a < b); }
int32_t CoreList::LargeFirst(int32_t a, int32_t b) const {
  // Swapping the arguments turns the order round: for 3 and 5, descending gives SmallFirst(5, 3),
  // which is 1, so 5 goes first.
  return m_IsSortDESC ? SmallFirst(b, a) : SmallFirst(a, b);
}
static int32_t RarityOf(const TarnCoreData& core) {
  const auto row = Datatable::dtCore[core.idDtCore];
  // A core without a table row counts as rarity 0.
  return row ? row->Rarity : 0;
}

// What decides last. The newest of equal cores goes first, whatever the direction.
int32_t CoreList::SortNormalList(const TarnCoreData& a, const TarnCoreData& b) const {
  // When sorting by Evo, SetCompareDelegate puts SortEvoList in front, which has already compared
  // evo.
  if (m_CoreListSortType != CoreListSortType::Evo && a.evo != b.evo)
    return LargeFirst(a.evo, b.evo);
  if (a.idDtCore != b.idDtCore) return SmallFirst(a.idDtCore, b.idDtCore);
  return SmallFirst(b.idCore, a.idCore);
}
int32_t CoreList::SortEvoList(const TarnCoreData& a, const TarnCoreData& b) const {
  return a.evo != b.evo ? LargeFirst(a.evo, b.evo) : LargeFirst(RarityOf(a), RarityOf(b));
}
// Ids run against the direction.
int32_t CoreList::SortIDHero(const TarnCoreData& a, const TarnCoreData& b) const {
  const int32_t rarity = LargeFirst(RarityOf(a), RarityOf(b));
  // Descending, heroes 10 and 20 of equal rarity give LargeFirst(20, 10), which is SmallFirst(10,
  // 20) or -1: hero 10 goes first.
  return rarity != 0 ? rarity : LargeFirst(b.idHero(), a.idHero());
}
int32_t CoreList::SortIDCore(const TarnCoreData& a, const TarnCoreData& b) const {
  return LargeFirst(b.idCore, a.idCore);
}

// ----- choice -----

Ref<CoreList> CoreList::SetIdSelect(int32_t idSelectBase, CoreIds idSelectMaterials) {
  m_IDSelectBase = idSelectBase;
  m_IDSelectMaterials = std::move(idSelectMaterials);
  return this;
}
Ref<CoreList> CoreList::SetIdSelect(int32_t idSelectBase, int32_t idSelectMaterial) {
  // The vector has one element, the id; the 1 is its length.
  return SetIdSelect(idSelectBase, std::make_shared<std::vector<int32_t>>(1, idSelectMaterial));
}
void CoreList::SetSelectItemState(const Cell& item) const {
  using enum CoreListItemSelectType;
  const int32_t id = item->Core()->idCore;
  const auto& chosen = m_IDSelectMaterials;
  // The base is tested first, so a core that is both base and material shows as base. The list of
  // materials may be null, as it is after ClearSelect.
  item->SetSelectItem(id == m_IDSelectBase
                          ? m_CoreListType == CoreListType::Normal ? InfoSelect : BaseSelect
                      : chosen && std::ranges::find(*chosen, id) != chosen->end() ? MaterialSelect
                                                                                  : NotSelect);
}
void CoreList::ClearSelectItem() {
  for (const auto& item : selectMaterialItems)
    if (item) item->Unselect();
  // The chosen ids stay as they are, and cells made later still show them; ClearSelect drops
  // those.
  selectMaterialItems.clear();
}

// ----- cells -----

CoreList::Cell CoreList::GetCoreListItemById(int32_t idCore) const {
  for (const auto& row : m_ScrollRect->activeItemList)
    if (row && row->idItemInitData == idCore) return row.As<CoreListItem>();
  return {};
}
int32_t CoreList::GetIndexById(int32_t idCore) const {
  // A negative index becomes 0, so 0 can mean the first place as well as no cell in view. IndexOf
  // tells the two apart.
  return std::max(m_ScrollRect->GetItemIndex(GetCoreListItemById(idCore)), 0);
}
int32_t CoreList::IndexOf(int32_t idCore) const {
  const auto found =
      std::ranges::find_if(m_CoreLists, [=](const auto& core) { return core->idCore == idCore; });
  return found == m_CoreLists.end() ? -1 : static_cast<int32_t>(found - m_CoreLists.begin());
}
void CoreList::RemoveCoreItemByIdCore(int32_t idCore) {
  // The core leaves this list but not the inventory, so a later Init can bring it back.
  if (std::erase_if(m_CoreLists, [=](const auto& core) { return core->idCore == idCore; }) > 0)
    MakeCoreItems();
}
void CoreList::MoveIndex(int32_t index) {
  // MoveIDCore relies on this check: for a core that isn't listed, IndexOf gives -1 and nothing
  // moves.
  if (index >= 0 && index < m_ScrollRect->count()) m_ScrollRect->SetContentOffset(index);
}
void CoreList::SetEnableScroll(bool isEnable) { m_ScrollRect->SetVertical(isEnable); }

void CoreList::ClickItem(int32_t index) {
  if (index < 0 || index >= m_ScrollRect->count()) return;
  m_ScrollRect->SetContentOffset(index, Bound(this, [](Ref<QXScrollRectItem> row) {
                                   if (const auto cell = row.As<CoreListItem>())
                                     cell->OnClickItem();
                                 }));
}
CoreList::Cell CoreList::ClickAndMoveByIdCore(int32_t idCore, bool isClick) {
  const int32_t index = IndexOf(idCore);
  if (index < 0) return {};
  // Shared with the callback, so that it is still valid if the callback runs after this method has
  // returned. In that case the returned cell is empty.
  const auto reached = std::make_shared<Cell>();
  m_ScrollRect->SetContentOffset(index, Bound(this, [reached, isClick](Ref<QXScrollRectItem> row) {
                                   *reached = row.As<CoreListItem>();
                                   if (isClick && *reached) (*reached)->OnClickItem();
                                 }));
  return *reached;
}
CoreList::Cell CoreList::GetCoreListItem(int32_t idChar, int32_t evo, int32_t rank,
                                         int32_t enchant) {
  // The highest id counts as the newest: if 12 and 30 both match, 30 is taken. The search covers
  // the whole inventory, so a match that the list leaves out still ends in an empty cell, through
  // IndexOf.
  int32_t newest = 0;
  for (const auto& [id, core] : Store().core->inventory)
    if (id > newest && id != m_IDSelectBase &&
        core->FindConditionCore(idChar, evo, rank, enchant) &&
        !(m_IDSelectMaterials &&
          std::ranges::find(*m_IDSelectMaterials, id) != m_IDSelectMaterials->end()))
      newest = id;
  return newest == 0 ? Cell() : ClickAndMoveByIdCore(newest, false);
}

Rec<TarnCoreData> CoreList::GetMoveCore(bool isNext) {
  const auto count = static_cast<int32_t>(m_CoreLists.size());
  if (count == 0) return nullptr;
  // A step back adds count - 1, which keeps the sum from going negative: with 5 cores, index 0
  // goes back to 4, and 4 goes on to 0. The min covers a list that has shrunk since the last
  // touch.
  m_ClickIndex = (std::min(m_ClickIndex, count - 1) + (isNext ? 1 : count - 1)) % count;
  return m_CoreLists[static_cast<size_t>(m_ClickIndex)];
}

void CoreList::OnClickItem(Cell item) {
  // Read before the handlers run, because they may refill the list and give this cell another
  // core.
  const int32_t index = m_ScrollRect->GetItemIndex(item);
  onClickItem(this, item);
  m_ClickIndex = std::max(index, 0);
}
void CoreList::OnLongClickItem(Cell item) {
  const int32_t index = m_ScrollRect->GetItemIndex(item);
  onLongClickItem(this, item);
  m_ClickIndex = std::max(index, 0);
}

// ----- the list's own controls -----

void CoreList::UpdateUseFilteredIcon() {
  m_UseFilterIconObject->SetActive(m_FilterFlag.isCheckedFlag());
}
void CoreList::UpdateOrderIcon() {
  m_DESCOrderObject->SetActive(m_IsSortDESC);
  m_ASCOrderObject->SetActive(!m_IsSortDESC);
}

void CoreList::OnClickFilterButton() {
  GlobalPopupManager::Inst()
      ->ShowPopup(m_CoreFilterPopupPrefab, {m_FilterFlag, m_CoreListSortType})
      ->SetOnConfirmButton({this, &CoreList::OnClickListEditPopupConfirmButton});
}
void CoreList::OnClickListEditPopupConfirmButton(Ref<CoreFilterPopup> popup) {
  // Has to be set before Refresh, which filters by it.
  m_FilterFlag = popup->filterFlag;
  Refresh();
  UpdateUseFilteredIcon();
}

void CoreList::OnClickSortTypeItem(CoreListSortType /*type*/) {
  // The touched type is ignored: the popup opens on the current one, at the place of the sort
  // control.
  GlobalPopupManager::Inst()
      ->ShowPopup(m_CoreSortTypePopupPrefab,
                  {m_CoreListSortType, m_CoreSortTypePositionRectTransform->position()})
      ->SetOnChangeSortType({this, &CoreList::OnChangeSortType});
}
void CoreList::OnChangeSortType(CoreListSortType type) {
  // A new sort type starts out descending, whatever the direction was. Both are set before
  // Refresh, which sorts by them and redraws the arrows.
  m_IsSortDESC = true;
  m_CoreListSortType = type;
  Device().SaveCorePopupSortType(ToInt(type));
  Device().SaveCoreListPopupSortIsDESC(true);
  m_CoreSortTypeSelectItem->SetData(type);
  Refresh();
}
void CoreList::OnClickChangeSortOrderButton() {
  m_IsSortDESC = !m_IsSortDESC;
  Device().SaveCoreListPopupSortIsDESC(m_IsSortDESC);
  Refresh();
}

}  // namespace Tarn
