/*
 * Fills two scroll lists with cards from the store, keeps them current and shows one at a time
 * under tabs. An opening goes through SelectTab, which builds a list on its first visit since
 * Close and reuses it after that. From then on the store's delegates drive the cards, and clicks
 * pass from a handler's event to the events of TarnAndTowerList. In Edit mode SetMode has to come
 * before the opening, because a tab press reads the ids and used plants that it stored.
 */
#include "town/TarnAndTowerList.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/types/Constant.h"
#include "engine/SceneData.h"
#include "records/TarnTarnData.h"
#include "records/TarnTowerData.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(UITarnListHandler, KIND(m_ScrollRect.m_LayoutGroup, GridLayout),
           SET(m_ScrollRect.m_LayoutGroup.cellSize, {140, 170}))
SCENE_DATA(UITowerListHandler, FIELDS(m_EmptyObject), OFF(m_EmptyObject),
           KIND(m_ScrollRect.m_LayoutGroup, GridLayout),
           SET(m_ScrollRect.m_LayoutGroup.cellSize, {140, 170}),
           LABEL(m_EmptyObject, TARNTOWER_TOWER_LIST_EMPTY_CAUTION))
SCENE_DATA(TarnAndTowerList, FIELDS(m_RootObj), IN(m_RootObj, m_TabButtonGroup, m_TabPageObjs),
           IN(m_TabPageObjs[0], m_TarnListHandler), IN(m_TabPageObjs[1], m_TowerListHandler),
           SET(m_TabPageObjs, 2), OFF(m_TabPageObjs),
           TABS(m_TabButtonGroup, TARNTOWER_TARN_TITLE, TARNTOWER_TOWER_TITLE),
           EXPLAINED_AS(m_TabButtonGroup.m_TabItems[0],
                        "A Tarn stands where you post it and fights those who attack."),
           EXPLAINED_AS(m_TabButtonGroup.m_TabItems[1],
                        "Towers stand beside a Tarn and shoot at the same enemies."))

// The first card that no plant has can be found by a marker of its own.
static void SetMarkers(CharListItem& card, bool isFirstFree, int32_t freeMarker, int32_t idMarker,
                       int32_t indexMarker) {
  // The first free card carries three markers instead of two: the free marker takes the front
  // place and the id marker moves back beside the index marker, so neither of those is lost.
  if (isFirstFree)
    card.SetButtonMarker(freeMarker, {idMarker, indexMarker});
  else
    card.SetButtonMarker(idMarker, {indexMarker});
}

// ----- UITarnListHandler -----

void UITarnListHandler::OnCreated() {
  Super::OnCreated();
  Store().tarns.updateDelegate.Add(this, &UITarnListHandler::UpdateTarnData);
  // Dark ether changes arrive in UpdateData. The registration holds this handler, so OnDestroyed
  // has to take it back.
  PlayerDataStore::RegistCallback(PlayerDataFieldType::DarkEther, this);
}
void UITarnListHandler::OnDestroyed() {
  PlayerDataStore::UnregistCallback(PlayerDataFieldType::DarkEther, this);
  Super::OnDestroyed();
}
void UITarnListHandler::UpdateData(PlayerDataFieldType, const std::string&) {
  // InitList resets the notifications in Edit mode, and a change of dark ether must not bring them
  // back there.
  if (m_SelectMode == TarnTowerSelectMode::Default) CheckNotification();
}
void UITarnListHandler::CheckNotification() {
  for (const auto& item : m_ItemsList) item->CheckNotification();
}
void UITarnListHandler::UpdateTarnData(int32_t key, Rec<TarnTarnData>) {
  if (!object()->ActiveInScene()) return;
  // A key without a card changes no card. The cards are put in order again at the end, since the
  // new data may move the changed one.
  if (const auto item = FindListItem(key)) item->UpdateData();
  CheckNotification();
  RearrangeListItem();
}

void UITarnListHandler::InitList(int32_t idSelected, const UsedPlants& usedPlants) {
  auto tarns = Store().GetAllTarnData();
  std::ranges::stable_sort(tarns, TarnTarnData::Sort);
  ClearListItem();
  bool isFreeMarked = false;
  for (int32_t i = 0; const auto& tarn : tarns) {
    const auto item = AddListItem(tarn->idTarn);
    item->SetTarnData(tarn);
    // True for one card at most: with cards A, B, C and only A in usedPlants, B is the first free
    // one, and C finds isFreeMarked already set.
    const bool isFirstFree = !isFreeMarked && !usedPlants.contains(tarn->idTarn);
    isFreeMarked |= isFirstFree;
    SetMarkers(*item, isFirstFree, Constant::Marker_NotEquipTarn,
               Constant::Marker_TarnIDSlot + tarn->idTarn, Constant::Marker_TarnIndexSlot + i++);
    if (m_SelectMode == TarnTowerSelectMode::Edit)
      item->ResetNotification();
    else
      item->CheckNotification();
    SetSelectAndUsedPlant(item, idSelected, usedPlants);
  }
  GoOnTopList();
}

// ----- UITowerListHandler -----

void UITowerListHandler::OnCreated() {
  Super::OnCreated();
  Store().towers.newDelegate.Add(this, &UITowerListHandler::NewTowerData);
  Store().towers.updateDelegate.Add(this, &UITowerListHandler::UpdateTowerData);
}
void UITowerListHandler::NewTowerData(int32_t, Rec<TarnTowerData>) {
  // No card is added for a new tower. Only the selected card is drawn anew, if there is one.
  if (object()->ActiveInScene() && m_SelectedItem) m_SelectedItem->UpdateData();
}
void UITowerListHandler::UpdateTowerData(int32_t, Rec<TarnTowerData>) {
  if (!object()->ActiveInScene()) return;
  // Unlike the Tarn list, this one refreshes every card, whichever tower changed.
  for (const auto& item : m_ItemsList) {
    item->UpdateData();
    item->CheckNotification();
  }
  RearrangeListItem();
}

void UITowerListHandler::Open(TarnTowerSelectMode mode, int32_t idSelected,
                              const UsedPlants& usedPlants) {
  Super::Open(mode, idSelected, usedPlants);
  // Runs after the base class has opened the list, as it works on the finished cards. Outside
  // Default mode a card whose tower is locked is hidden, even if it came with GetAllTowerData.
  for (const auto& item : m_ItemsList)
    item->SetActive(mode == TarnTowerSelectMode::Default || !item->Tower()->isLocked);
}
void UITowerListHandler::InitList(int32_t idSelected, const UsedPlants& usedPlants) {
  auto towers = Store().GetAllTowerData();
  // The locked towers join before the sort, so they take their place by the same order as the
  // others instead of trailing behind.
  if (m_SelectMode == TarnTowerSelectMode::Default)
    for (const auto& locked : Store().GetLockedTowerDatas()) towers.push_back(locked);
  std::ranges::stable_sort(towers, TarnTowerData::Sort);
  ClearListItem();
  bool isFreeMarked = false;
  for (int32_t i = 0; const auto& tower : towers) {
    const auto item = AddListItem(tower->idTower);
    item->SetTowerData(tower);
    // Reads i before the i++ further down, so the purchase marker and the index marker of a card
    // share one offset: both are 2 for the third card.
    item->SetPurchaseTowerMarker(Constant::Marker_TowerPurchaseButton + i);
    const bool isFirstFree = !isFreeMarked && !usedPlants.contains(tower->idTower);
    isFreeMarked |= isFirstFree;
    SetMarkers(*item, isFirstFree, Constant::Marker_NotEquipTower,
               Constant::Marker_TowerIDSlot + tower->idTower,
               Constant::Marker_TowerIndexSlot + i++);
    if (m_SelectMode == TarnTowerSelectMode::Edit)
      item->ResetNotification();
    else
      item->CheckNotification();
    SetSelectAndUsedPlant(item, idSelected, usedPlants);
  }
  GoOnTopList();
  m_EmptyObject->SetActive(m_ItemsList.empty());
}

// ----- TarnAndTowerList -----

void TarnAndTowerList::OnCreated() {
  m_TarnListHandler->onClickListItem.Add(this, &TarnAndTowerList::OnSelectTarn);
  m_TowerListHandler->onClickListItem.Add(this, &TarnAndTowerList::OnSelectTower);
}

void TarnAndTowerList::SetMode(TarnTowerSelectMode mode, int32_t idTarn,
                               const UsedPlants& usedPlantsByTarn, int32_t idTower,
                               const UsedPlants& usedPlantsByTower) {
  m_SelectMode = mode;
  // In the other modes the stored choice stays untouched, but OnPressTab does not read it.
  if (mode != TarnTowerSelectMode::Edit) return;
  m_idsSelected[0] = idTarn;
  m_idsSelected[1] = idTower;
  m_UsedPlants[0] = usedPlantsByTarn;
  m_UsedPlants[1] = usedPlantsByTower;
}

void TarnAndTowerList::Open(TarnTowerTabType tabType, int32_t idSelected,
                            const UsedPlants& usedPlants) {
  m_RootObj->SetActive(true);
  m_TabButtonGroup->Init({this, &TarnAndTowerList::OnPressTab})->SelectTab(ToInt(tabType));
  // Forced, because the wanted tab may already be the current one, and without this its page would
  // stay hidden after Close. It also keeps onChangeTab silent.
  SelectTab(tabType, true, idSelected, usedPlants);
}
void TarnAndTowerList::OpenTarnList(int32_t idTarn, const UsedPlants& usedPlants) {
  Open(TarnTowerTabType::Tarn, idTarn, usedPlants);
}
void TarnAndTowerList::OpenTowerList(int32_t idTower, const UsedPlants& usedPlants) {
  // A later press of the tower tab in Edit mode then starts from this tower, not from the one
  // given to SetMode.
  ChangeIDSelectItemTower(idTower);
  Open(TarnTowerTabType::Tower, idTower, usedPlants);
}

void TarnAndTowerList::OnPressTab(int32_t tab) {
  const bool isEdit = m_SelectMode == TarnTowerSelectMode::Edit;
  const auto i = static_cast<size_t>(tab);
  // In Edit mode the tab number indexes both arrays, so tab 1 takes the tower's id and plants.
  // Otherwise the list opens with id 0 and no used plants.
  SelectTab(To<TarnTowerTabType>(tab), false, isEdit ? m_idsSelected[i] : 0,
            isEdit ? m_UsedPlants[i] : UsedPlants());
}
void TarnAndTowerList::SelectTab(TarnTowerTabType tabType, bool isForced, int32_t idSelected,
                                 const UsedPlants& usedPlants) {
  if (tabType == m_CurrentTabType && !isForced) return;
  const auto page = [this](TarnTowerTabType type) {
    return m_TabPageObjs.at(static_cast<size_t>(ToInt(type)));
  };
  // Hiding comes before showing: when a forced call names the current tab, both lines hit the same
  // page, and the other order would leave it hidden.
  page(m_CurrentTabType)->SetActive(false);
  page(tabType)->SetActive(true);
  m_CurrentTabType = tabType;
  if (!isForced) onChangeTab(tabType);  // may lead to another tab
  // Reads the member and not tabType, since a listener may have switched tabs. If a press on Tower
  // leads back to Tarn, the inner call opens the Tarn list, and this outer one finds it open and
  // does nothing.
  if (m_CurrentTabType == TarnTowerTabType::Tarn) {
    if (!std::exchange(m_isOpenedTarn, true))
      m_TarnListHandler->Open(m_SelectMode, idSelected, usedPlants);
  } else if (!std::exchange(m_isOpenedTower, true)) {
    m_TowerListHandler->Open(m_SelectMode, idSelected, usedPlants);
  } else if (m_SelectMode == TarnTowerSelectMode::Edit) {
    // The cards are already built, but the choice may have changed since, so they are given the
    // current id and used plants.
    m_TowerListHandler->ChangeOpen(idSelected, usedPlants);
  }
}

void TarnAndTowerList::Close() {
  m_TarnListHandler->Close();
  m_TowerListHandler->Close();
  // Makes the next visit to either tab build its list again, with the mode and choice of that
  // time.
  m_isOpenedTarn = m_isOpenedTower = false;
  m_RootObj->SetActive(false);
}
void TarnAndTowerList::SelectItem(int32_t id) {
  if (m_CurrentTabType == TarnTowerTabType::Tarn)
    m_TarnListHandler->SelectItem(id);
  else
    m_TowerListHandler->SelectItem(id);
}

}  // namespace Tarn
