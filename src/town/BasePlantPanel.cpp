/*
 * Lets the player pick the Tarn and the towers for the plant selected in the town. Show reads the
 * stored defenders into the slots and notes which plant uses which. A touched slot slides the
 * details aside and opens the list, and a pick there goes through Take to ChangeTarn or
 * ChangeTower. These change only the chosen IDs and the two maps of used defenders. On leaving,
 * CheckMountPlant compares chosen with stored IDs and sends a request if they differ.
 */
#include "town/BasePlantPanel.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/base_guild_pvp/BuildingTables.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "heroes/UICharacterViewHandler.h"
#include "records/TarnPlantData.h"
#include "records/TarnTarnData.h"
#include "records/TarnTowerData.h"
#include "server/TarnHandler.h"
#include "server/TownRequests.h"
#include "town/BasePanel.h"
#include "town/BasePlantItem.h"
#include "ui/HudManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/InputBlocker.h"
#include "ui/PanelManager.h"
#include "ui/QXExtensions.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The slots stand in a row, 140 apart around the middle: i = 0, 1 and 2 give x = -140, 0 and 140.
static void PlaceTowerSlots(SceneFields& s) {
  for (int32_t i = 0; i < 3; ++i)
    s.Set(("m_TowerSlots[" + std::to_string(i) + "].m_TowerSlot.rect").c_str(),
          List{0.5, 0.5, 0.5, 0.5, 0.5, 0.5, 140 * (i - 1), -240, 120, 140});
}

void BasePlantPanel::TowerSlot::DescribeScene(SceneFields& s) {
  FIELDS(m_TowerSlot);
  IN(m_TowerSlot, m_EmptyTower);
  IN(m_EmptyTower, m_TowerState, m_TowerEnableHallLv);
}
// Each slot button passes its own index to OnClickBtn_Tower, so the bound numbers have to match
// the places in m_TowerSlots.
SCENE_DATA(BasePlantPanel, FIELDS(m_BGImage, m_Tr_Detail),
           IN(m_Tr_Detail, OnClickBtn_Tarn, m_TowerSlots, m_Tr_EmptyTowerSelectFrame),
           IN(OnClickBtn_Tarn, m_TarnViewHandler, m_Obj_EmptyTarn),
           FIELDS(m_TowerListItemPrefab, m_Obj_EditMode, m_TarnAndTowerListPrefab, m_BGSpriteSet,
                  m_IconStateSpriteSet),
           IN(m_Obj_EditMode, m_TarnAndTowerListParentTransform), OFF(m_Obj_EditMode),
           PlaceTowerSlots(s), BIND(m_TowerSlots[0].m_TowerSlot, OnClickBtn_Tower, 0),
           BIND(m_TowerSlots[1].m_TowerSlot, OnClickBtn_Tower, 1),
           BIND(m_TowerSlots[2].m_TowerSlot, OnClickBtn_Tower, 2), HUD(BackButton),
           LABEL(OnClickBtn_Tarn, TARNTOWER_TARN_TITLE),
           HEADING(m_Tr_Detail, BASE_NAVIGATION_BUTTON_TYPE_DEFENSE),
           HEADING(m_TowerSlots.m_TowerEnableHallLv, "⊘ needs Hall"),
           LABEL(m_TowerSlots.m_EmptyTower, "+ tower"),
           EXPLAINED_AS(OnClickBtn_Tarn,
                        "A Tarn stands where you post it and fights those who attack."),
           EXPLAINED_AS(m_TowerSlots.m_TowerSlot,
                        "Towers stand beside a Tarn and shoot at the same enemies."))

// ----- coming and going -----

void BasePlantPanel::Show(const Args&) {
  // The list must exist before UpdateListMode uses it. Leaving edit mode puts the details back in
  // place if the panel was last closed with the list open.
  MakeList();
  LeaveEditMode();
  m_SelectedItem = BasePanel::instance()->GetSelectedItem();
  // The detail backgrounds follow the default one in the order of RESOURCE, so a resource with
  // value 2 takes the sprite two places after it. The two enums have to be kept in step.
  m_BGImage->SetSprite(m_BGSpriteSet->GetSprite(To<SpriteType>(
      ToInt(SpriteType::Base_BG_Detail_Default) + ToInt(m_SelectedItem->GetIDResource()))));
  if (const auto hud = HudManager::inst())
    hud->SetTitle(m_SelectedItem->GetDtBaseBuilding()->Name());
  // The order matters: UpdateControls chooses a slot and sets the new IDs, and UpdateListMode
  // hands these to the list together with the maps filled here.
  FindUsedPlants();
  UpdateControls();
  UpdateListMode();
  CompleteShowAnimation();
}
// What the list marks when the player changes its tab.
void BasePlantPanel::UpdateListMode() {
  // With no slot selected the list gets 0, the same as for an empty slot. Otherwise it gets the
  // tower chosen now, which need not be the stored one.
  const int32_t idTower =
      m_SelectedTowerSlotIndex == kNone ? 0 : Slot(m_SelectedTowerSlotIndex).newSocketId;
  m_TarnAndTowerList->SetMode(TarnTowerSelectMode::Edit, m_newTarnSocket, m_dicUsedPlantByTarn,
                              idTower, m_dicUsedPlantByTower);
}
void BasePlantPanel::Hide(const Args&) {
  m_TarnViewHandler->Close();
  // The list returns to a pool and may serve someone else, so the handlers come off before it is
  // pushed. Clearing the reference afterwards makes MakeList fetch a list at the next Show.
  m_TarnAndTowerList->onClickTarnListItem.Remove(this, &BasePlantPanel::OnSelectTarn);
  m_TarnAndTowerList->onClickTowerListItem.Remove(this, &BasePlantPanel::OnSelectTower);
  m_TarnAndTowerList->Close();
  GameObjectPool::Push(m_TarnAndTowerList->object());
  m_TarnAndTowerList = {};
  CompleteHideAnimation();
}
void BasePlantPanel::MakeList() {
  // A second Show without a Hide keeps the list, so the handlers aren't added twice.
  if (m_TarnAndTowerList) return;
  m_TarnAndTowerList =
      GameObjectPool::Pop(m_TarnAndTowerListPrefab, m_TarnAndTowerListParentTransform);
  m_TarnAndTowerList->onClickTarnListItem.Add(this, &BasePlantPanel::OnSelectTarn);
  m_TarnAndTowerList->onClickTowerListItem.Add(this, &BasePlantPanel::OnSelectTower);
}

int32_t BasePlantPanel::idPlant() const { return ToInt(m_SelectedItem->idBuilding()); }

// ----- the slots -----

void BasePlantPanel::FindUsedPlants() {
  // The maps turn the records round, from defender to plant. A plant 3 with Tarn 12 and towers 7
  // and 0 adds 12 → 3 to the first and 7 → 3 to the second; the 0 is an empty slot and is left
  // out.
  m_dicUsedPlantByTarn.clear();
  m_dicUsedPlantByTower.clear();
  for (const auto& plant : Store().GetAllPlantData()) {
    if (plant->tarnSocket > 0) m_dicUsedPlantByTarn[plant->tarnSocket] = plant->idPlant;
    for (const auto& [slot, idTower] : plant->towerSocket)
      if (idTower > 0) m_dicUsedPlantByTower[idTower] = plant->idPlant;
  }
}

void BasePlantPanel::UpdateControls() {
  const auto row = m_SelectedItem->GetDtBaseBuilding();
  const int32_t levels[] = {row->TowerEnableHallLevel_0, row->TowerEnableHallLevel_1,
                            row->TowerEnableHallLevel_2};
  const auto plant = m_SelectedItem->GetPlantData();
  // The stored Tarn is kept for the comparison on leaving. UpdateTarnSlot sets the chosen one to
  // the same ID, so the panel opens unchanged.
  m_curTarnSocket = plant->tarnSocket;
  UpdateTarnSlot(m_curTarnSocket);

  // Reset before the slots are filled, so that UpdateTowerSlot marks no tower by an old index. The
  // mark is set at the end.
  m_SelectedTowerSlotIndex = kNone;
  int32_t firstOpen = kNone;
  for (int32_t i = 0; i < 3; ++i) {
    auto& slot = Slot(i);
    slot.enableHallLevel = levels[i];
    UpdateTowerSlot(i, plant->towerSocket.Get(i));
    // Copied from the slot and not from the record, since UpdateTowerSlot writes 0 when it finds
    // no tower for the ID. Such a slot then doesn't count as changed by the player.
    slot.curSocketId = slot.newSocketId;
    // Slots above the Hall level aren't preselected. Of the others the first empty one wins, or
    // else the first one. With levels 1, 5 and 9 and a Hall of 6, a tower in slot 0 alone selects
    // slot 1, and towers in both select slot 0.
    if (PlayerDataStore::PlayerData.HallLv < slot.enableHallLevel) continue;
    if (firstOpen == kNone) firstOpen = i;
    if (m_SelectedTowerSlotIndex == kNone && slot.newSocketId == 0) m_SelectedTowerSlotIndex = i;
  }
  if (m_SelectedTowerSlotIndex == kNone) m_SelectedTowerSlotIndex = firstOpen;
  // Hidden here because MarkSelectedSlot returns early when no slot is open and would leave the
  // frame as it was.
  m_Tr_EmptyTowerSelectFrame->SetActive(false);
  MarkSelectedSlot(true);
}

void BasePlantPanel::UpdateTarnSlot(int32_t idTarn) {
  m_newTarnSocket = idTarn;
  m_Obj_EmptyTarn->SetActive(idTarn < 1);
  // An ID below 1 means no Tarn: the view is emptied and no record is looked up for a level.
  if (idTarn < 1) return m_TarnViewHandler->ResetControls();
  m_TarnViewHandler->SetData(CHARACTER_TYPE::TARN, idTarn, Store().GetTarnData(idTarn)->level);
}

void BasePlantPanel::UpdateTowerSlot(int32_t slotIndex, int32_t idTower) {
  auto& slot = Slot(slotIndex);
  const auto tower = Store().GetTowerData(idTower);
  // A slot that holds a tower counts as open even when the Hall is below its level, so the tower
  // stays visible and can be changed.
  const bool isLocked = !tower && PlayerDataStore::PlayerData.HallLv < slot.enableHallLevel;
  slot.newSocketId = tower ? tower->idTower : 0;
  slot.m_TowerSlot->SetEnabled(!isLocked);
  slot.m_TowerSlot->object()->SetActive(!tower);  // the tower takes its place, and its touches
  slot.m_EmptyTower->SetActive(!tower);
  slot.m_TowerEnableHallLv->object()->SetActive(isLocked);
  // An item made earlier is only hidden when its slot is emptied, and is used again with its
  // handler when the slot is filled.
  if (slot.m_TowerItem) slot.m_TowerItem->object()->SetActive(static_cast<bool>(tower));
  if (!tower) {
    Util::SetCommonLevel(*slot.m_TowerEnableHallLv, slot.enableHallLevel, 35);
    slot.m_TowerState->SetSprite(
        m_IconStateSpriteSet->GetSprite(To<SpriteType>(isLocked ? 1208 : 1203)));
    if (isLocked)
      slot.m_TowerState->SetColor(Color(1));
    else
      QXExtensions::SetGameColor(slot.m_TowerState, ColorType::EmptyAdd);
    return;
  }
  // Made when the slot first gets a tower. The select handler is added here alone, so however
  // often the tower changes, one touch leads to one call.
  if (!slot.m_TowerItem) {
    const Ref<SceneObject> place = slot.m_TowerSlot->object();
    slot.m_TowerItem = MakeCopy(m_TowerListItemPrefab, place->parent());
    const Ref<SceneObject> object = slot.m_TowerItem->object();
    object->SetLocalPosition(place->localPosition());
    object->SetLocalScale(Vector3(TOWERLISTITEM_SCALE));
    slot.m_TowerItem->onSelectAction.Add(
        Bound(this, [this, slotIndex](Ref<CharListItem>) { OnClickBtn_Tower(slotIndex); }));
  }
  slot.m_TowerItem->SetTowerData(tower);
  slot.m_TowerItem->Selected(slotIndex == m_SelectedTowerSlotIndex);
}

// A frame on an empty slot, the tower's own one otherwise.
void BasePlantPanel::MarkSelectedSlot(bool isSelected) {
  if (m_SelectedTowerSlotIndex == kNone) return;
  auto& slot = Slot(m_SelectedTowerSlotIndex);
  const bool isEmpty = slot.newSocketId == 0;
  // A slot with an ID above 0 has its item, since UpdateTowerSlot sets both together.
  if (!isEmpty) slot.m_TowerItem->Selected(isSelected);
  m_Tr_EmptyTowerSelectFrame->SetActive(isEmpty && isSelected);
  // Only x comes from the slot; the frame keeps its own height and depth.
  const Vector3 at = m_Tr_EmptyTowerSelectFrame->localPosition();
  m_Tr_EmptyTowerSelectFrame->SetLocalPosition(
      {slot.m_TowerSlot->object()->localPosition().x, at.y, at.z});
}

// ----- choosing from the list -----

void BasePlantPanel::OnClickBtn_Tarn() { SetEditMode(TarnTowerTabType::Tarn); }
void BasePlantPanel::OnClickBtn_Tower(int32_t slotIndex) {
  // In edit mode a touch on the selected slot needs no new mark. Otherwise the old mark goes
  // before the index changes, because MarkSelectedSlot works on the current index.
  if (!m_isEditMode || slotIndex != m_SelectedTowerSlotIndex) {
    MarkSelectedSlot(false);
    m_SelectedTowerSlotIndex = slotIndex;
    MarkSelectedSlot(true);
  }
  SetEditMode(TarnTowerTabType::Tower);
}

void BasePlantPanel::SetEditMode(TarnTowerTabType type) {
  // Reads the old flag and sets it in one step. The first call slides the details aside, and later
  // ones switch the list at once.
  if (std::exchange(m_isEditMode, true)) return OpenList(type);
  m_Obj_EditMode->SetActive(true);
  const Tween slide = LocalMoveTo(m_Tr_Detail, Goal::X(520), 0.5);
  slide.OnComplete(Bound(this, [this, type] { OpenList(type); }));
  // Touches are blocked during the slide, so the selection can't change before OpenList reads it.
  InputBlocker::SetBlockByTween(slide);
}
void BasePlantPanel::LeaveEditMode() {
  m_isEditMode = false;
  m_Obj_EditMode->SetActive(false);
  // A slide still running would move the details away again after the reset, so it is ended first.
  KillTweens(m_Tr_Detail);
  m_Tr_Detail->SetLocalPosition(Vector3(0));
}
void BasePlantPanel::OpenList(TarnTowerTabType type) {
  if (type == TarnTowerTabType::Tarn)
    m_TarnAndTowerList->OpenTarnList(m_newTarnSocket, m_dicUsedPlantByTarn);
  else
    m_TarnAndTowerList->OpenTowerList(Slot(m_SelectedTowerSlotIndex).newSocketId,
                                      m_dicUsedPlantByTower);
}

void BasePlantPanel::OnSelectTarn(Ref<TarnListItem> item) {
  Take(*item, UITextEnum::BASE_PLANT_CHANGE_USED_TARN, &BasePlantPanel::ChangeTarn);
}
void BasePlantPanel::OnSelectTower(Ref<TowerListItem> item) {
  // When the Hall opens no slot, a tower from the list has nowhere to go and the pick is ignored.
  if (m_SelectedTowerSlotIndex != kNone)
    Take(*item, UITextEnum::BASE_PLANT_CHANGE_USED_TOWER, &BasePlantPanel::ChangeTower);
}
// The player is asked before a plant loses its defender.
void BasePlantPanel::Take(const PlantCharListItem& item, UITextEnum question,
                          void (BasePlantPanel::*change)(int32_t)) {
  if (!object()->ActiveInScene()) return;
  const int32_t id = item.GetID();
  // A free defender is taken at once. For a used one the change waits for OK, and until then slots
  // and maps stay as they are.
  if (!item.IsUsed()) return (this->*change)(id);
  SystemPopupManager::Inst()->ShowTwoButtonPopup(question)->SetHarmless()->SetClickOKButtonAction(
      Bound(this, [this, id, change] {
        m_TarnAndTowerList->SelectItem(id);
        (this->*change)(id);
      }));
}

void BasePlantPanel::ChangeTarn(int32_t idTarn) {
  // The old Tarn has to be freed before UpdateTarnSlot overwrites its ID. If plant 3 swaps Tarn 12
  // for 15, the entry for 12 goes and 15 → 3 is written, over any entry that 15 had for another
  // plant.
  m_dicUsedPlantByTarn.erase(m_newTarnSocket);
  m_dicUsedPlantByTarn[idTarn] = idPlant();
  UpdateTarnSlot(idTarn);
  UpdateListMode();
}
void BasePlantPanel::ChangeTower(int32_t idTower) {
  auto& slot = Slot(m_SelectedTowerSlotIndex);
  if (slot.newSocketId == idTower) return;
  // A filled slot is marked by its tower item, so the frame goes, and UpdateTowerSlot below marks
  // the item. A tower that is replaced becomes free.
  if (slot.newSocketId == 0)
    m_Tr_EmptyTowerSelectFrame->SetActive(false);
  else
    m_dicUsedPlantByTower.erase(slot.newSocketId);
  // It may come from another slot of this plant.
  for (int32_t i = 0; i < 3; ++i)
    if (Slot(i).newSocketId == idTower) UpdateTowerSlot(i, 0);
  // With 7 in slot 0 and 9 in the selected slot 1, picking 7 frees 9, empties slot 0 and puts 7
  // into slot 1.
  m_dicUsedPlantByTower[idTower] = idPlant();
  UpdateTowerSlot(m_SelectedTowerSlotIndex, idTower);
  UpdateListMode();
}

// ----- leaving -----

bool BasePlantPanel::OnCallByBackButtonManager() {
  CheckMountPlant();
  return true;
}
void BasePlantPanel::CheckMountPlant() {
  // With the list open, going back only closes the list and keeps the choice. The next time it
  // leaves the panel.
  if (m_isEditMode) return LeaveEditMode();
  const Action<> close(this, [this] { panelManager()->PopPanel(); });
  // Compared slot by slot, so two towers that have changed places count as a change.
  const bool isSame = m_newTarnSocket == m_curTarnSocket &&
                      std::ranges::all_of(m_TowerSlots, [](const TowerSlot& slot) {
                        return slot.newSocketId == slot.curSocketId;
                      });
  if (isSame) return close();
  std::vector<int32_t> towers;
  // Empty slots go along as 0 to keep each tower at its slot's index: 7, none and 9 are sent as 7,
  // 0, 9.
  for (const auto& slot : m_TowerSlots) towers.push_back(slot.newSocketId);
  // The panel stays until the answer comes. On failure, closing is handed on to the common error
  // handling.
  TarnHandler::doMountPlant(idPlant(), m_newTarnSocket, towers)
      ->SetSuccessAction(close)
      ->SetFailureAction(Bound(this, [close](const std::string& error) {
        TarnHandler::DefaultRequestFailure(error, close);
      }));
}

}  // namespace Tarn
