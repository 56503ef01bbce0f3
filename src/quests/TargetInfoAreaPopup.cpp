/*
 * Draws the map of the current area and puts a slot on it for each target that has a place in the
 * guide table. ShowPopup returns the old slots to the pool, has either ShowDungeon or
 * ShowMainQuests add new ones through AddSlot, and then sets the background with SetMap. A tap on
 * a slot comes back to OnSelectStageSlot, which passes the choice on to the whole list. The slots
 * are borrowed from GameObjectPool, so Clear must run before the list is filled again and when the
 * popup hides.
 */
#include "quests/TargetInfoAreaPopup.h"

#include "account/AccountDataStore.h"
#include "data/Lookup.h"
#include "data/Texts.h"
#include "data/world/AchievementTables.h"
#include "data/world/AreaLookup.h"
#include "data/world/DungeonLookup.h"
#include "data/world/StageLookup.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "framework/StringFormat.h"
#include "quests/TargetProgressSlotItem.h"
#include "records/TarnAreaData.h"
#include "ui/PanelManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

using Datatable::dtTargetGuide_Target;

SCENE_DATA(TargetInfoAreaPopup,
           FIELDS(m_NameText, m_MapRoot, m_InfoObject, m_FloorMoveButtonObject, m_SlotPrefab,
                  m_BossSlotPrefab, m_SpriteSet),
           IN(m_MapRoot, m_MapMaskImage, m_DungeonMapObject, m_StreetImage, m_SlotParent),
           BIND(m_InfoObject, OnClickInfo), OFF(m_InfoObject),
           BIND(m_FloorMoveButtonObject, OnClickFloorMove), HANDLERS(OnClickDefaultHideAction),
           LABEL(m_FloorMoveButtonObject, "All floors"),
           LABEL(m_InfoObject, BASE_NAVIGATION_BUTTON_TYPE_INFO),
           LABEL(OnClickDefaultHideAction, COMMON_CLOSE), SET(m_IsPauseEventAction, true))

void TargetInfoAreaPopup::Show(const Args& values) {
  Super::Show(values);
  if (!values.empty() && !values[0].isNull()) {
    m_IsEffect = values[0].As<bool>();
    // The area comes from the account store and not from the values, whose first entry only
    // carries the effect flag.
    ShowPopup(Store().GetCurrentIDSearch());
  }
  CompleteShowAnimation();
}
void TargetInfoAreaPopup::Hide(const Args& values) {
  Clear();
  CompleteHideAnimation();
}
void TargetInfoAreaPopup::Clear() {
  // Emptying the list afterwards matters: a slot left in it would be pushed a second time by the
  // next Clear, while the pool may already have lent it out again.
  for (auto& slot : m_SlotItemList) GameObjectPool::Push(slot->object());
  m_SlotItemList.clear();
}

void TargetInfoAreaPopup::ShowPopup(int32_t idSearch) {
  // Comes before the check for a map, so an area without one doesn't keep the targets of the
  // previous area.
  Clear();
  // SetMap reads this row without a check of its own and relies on this return.
  if (!Datatable::dtTargetGuide_Map[idSearch]) return;
  const bool isDungeon = Datatable::GetIDDungeon(idSearch) > 0;
  m_DungeonMapObject->SetActive(isDungeon);
  m_FloorMoveButtonObject->SetActive(isDungeon);
  if (isDungeon)
    ShowDungeon(idSearch);
  else
    ShowMainQuests(idSearch);
  SetMap(idSearch);
  m_InfoObject->SetActive(true);
}

Ref<TargetProgressSlotItem> TargetInfoAreaPopup::AddSlot(int32_t idStage, Vector2 position) {
  Ref<TargetProgressSlotItem> slot;
  // The boss slot derives from the ordinary one, so both fit the same list, and the virtual
  // SetData called on the result fills in the boss's additions.
  if (DatatableExtensions::IsBoss(Datatable::dtStageData[idStage]))
    slot = GameObjectPool::Pop(m_BossSlotPrefab, m_SlotParent);
  else
    slot = GameObjectPool::Pop(m_SlotPrefab, m_SlotParent);
  slot->object()->SetLocalPosition({position, 0});
  slot->SetSelectAction({this, &TargetInfoAreaPopup::OnSelectStageSlot});
  return m_SlotItemList.emplace_back(slot);
}

// Targets without a place on the map are left out.
void TargetInfoAreaPopup::ShowMainQuests(int32_t idSearch) {
  int32_t index = -1;
  for (const auto& stage : Datatable::GetDict(*Datatable::mainQuestStageIDGroup, idSearch)) {
    // Counted before the guide is checked, so a target left out still uses up its number. If the
    // second of three has no guide, the third gets index 2 and is still labelled as number 3.
    ++index;
    const auto guide = dtTargetGuide_Target[stage.idMainQuest];
    if (!guide) continue;
    AddSlot(stage.idStage, {guide->TargetPositionX, guide->TargetPositionY})
        ->SetData(stage, idSearch, index, {guide->TargetSize, guide->TargetSize, 0});
  }
  m_NameText->SetText(ZU::Util::StringFormat("{0}.{1}", Datatable::GetIDArea(idSearch),
                                             Datatable::GetAreaName(idSearch)));
}

void TargetInfoAreaPopup::ShowDungeon(int32_t idSearch) {
  const auto area = Store().GetAreaData(idSearch);
  if (!area) return;
  for (const auto& [floor, target] : area->target) {
    Row<Datatable::TargetGuide_Target> guide;
    // Guide rows are keyed by main quest, which a dungeon target doesn't have, so the row is
    // searched by floor. The first dungeon row for that floor is kept, and a floor without one
    // gets no slot.
    for (const auto& [id, row] : dtTargetGuide_Target)
      if (!guide && row->IsDungeon == 1 && row->Floor == floor) guide = row;
    if (!guide) continue;
    AddSlot(target->id, {guide->TargetPositionX, guide->TargetPositionY})
        ->SetData(target, idSearch, floor, {guide->TargetSize, guide->TargetSize, 0});
  }
  int32_t first = 0, last = 0;
  Datatable::GetDungeonStartAndEndFloor(idSearch, first, last);
  m_NameText->SetText(Datatable::GetUIText(UITextEnum::COMMON_DUNGEON_FLOOR_ALL, first, last));
}

void TargetInfoAreaPopup::SetMap(int32_t idSearch) {
  const auto map = Datatable::dtTargetGuide_Map[idSearch];
  m_MapRoot->SetLocalPosition({map->MapRootPositionX, map->MapRootPositionY, 0});
  try {
    // The colour is read into a local first, so text that can't be read never reaches the image
    // half parsed.
    Color mask;
    ReadValue(mask, Value(map->MapMaskColor));
    m_MapMaskImage->SetColor(mask);
  } catch (const ValueError&) {  // it keeps the present one
  }
  // StreetImage is an offset from the first line sprite: 0 gives TargetInfo_Line01 and 2 the entry
  // two places later.
  m_StreetImage->SetSprite(m_SpriteSet->GetSprite(
      static_cast<SpriteType>(ToInt(SpriteType::TargetInfo_Line01) + map->StreetImage)));
}

void TargetInfoAreaPopup::OnSelectStageSlot(int32_t idStage) {
  // Each slot is told, not just the tapped one, because the slot selected before has to fall back
  // to the look of its status.
  for (auto& slot : m_SlotItemList) slot->SetSelect(slot->idStage() == idStage);
}
void TargetInfoAreaPopup::OnClickInfo() {
  HideNoArgument();
  PanelManager::inst()->PushPanel(PanelType::ExplorationMonsterInfo, false,
                                  {Store().GetCurrentIDSearch()});
}
void TargetInfoAreaPopup::OnClickFloorMove() {
  HideNoArgument();
  PanelManager::inst()->PushPanel(PanelType::LobbyMain, false, {-1, true});
}

}  // namespace Tarn
