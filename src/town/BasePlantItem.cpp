/*
 * Shows one plant in the town: a state text, a bubble when there is something to collect, and the
 * sign of a running upgrade. OnCreated ties the plant to its table row and to one field of the
 * player data; a change of that field, or the object being enabled, leads to RefreshData. From
 * there RefreshResource restarts two routines, one that rewrites the text every second and one
 * that waits for enough product to show the bubble. CheckUpgradeSetWorking then handles the
 * working icon and the marker.
 */
#include "town/BasePlantItem.h"

#include <limits>

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/BuildingLookup.h"
#include "data/base_guild_pvp/PlantLookup.h"
#include "data/types/Constant.h"
#include "data/types/SpecialItemID.h"
#include "engine/SceneData.h"
#include "framework/SafeMath.h"
#include "records/TarnPlantData.h"
#include "town/BasePanel.h"
#include "town/BaseWorkingIconLinker.h"

namespace Tarn {

// ShowAlarm picks the alarm sprites by index, so their order is fixed: 0 for enough to collect, 1
// for a full storage.
SCENE_DATA(BasePlantItem,
           FIELDS(m_DataFieldType, m_Obj_Unlock, m_Sprites_AlarmBg, m_Img_AlarmResource),
           IN(m_Obj_Unlock, m_Obj_Alarm, m_UpgradeCompleteEffectItem),
           IN(m_Obj_Alarm, m_Img_AlarmBg),
           SET(m_Sprites_AlarmBg, {"Base_Alarm_Production", "Base_Alarm_StorageFull"}),
           KIND(m_UpgradeCompleteEffectItem, QXAnimationItem),
           OFF(m_UpgradeCompleteEffectItem, m_Obj_Alarm, m_Img_AlarmResource))

// ----- what it stands for -----

Rec<TarnPlantData> BasePlantItem::GetPlantData() const {
  return Store().GetPlantData(ToInt(m_IDBuilding));
}
RESOURCE BasePlantItem::GetIDResource() const {
  return Datatable::ConvertIDBuildingToResource(ToInt(m_IDBuilding));
}
Row<Datatable::PlantProduction> BasePlantItem::GetDtPlantProduction(int32_t level) const {
  return Datatable::GetPlantProduction(ToInt(m_IDBuilding), level);
}
Row<Datatable::PlantStorage> BasePlantItem::GetDtPlantStorage(int32_t level) const {
  return Datatable::GetPlantStorage(ToInt(m_IDBuilding), level);
}
Row<Datatable::PlantProduction> BasePlantItem::GetDtPlantProductionLast() const {
  return Datatable::GetPlantProductionLast(ToInt(m_IDBuilding));
}
Row<Datatable::PlantStorage> BasePlantItem::GetDtPlantStorageLast() const {
  return Datatable::GetPlantStorageLast(ToInt(m_IDBuilding));
}
int32_t BasePlantItem::GetCurProduction() const { return GetPlantData()->curProduction(); }

SaveBtnState BasePlantItem::GetSaveBtnState() const {
  // This test goes first, so a production of 0 gives Empty whatever the record says about its
  // storage. From 1 on the answer is Full or Enable.
  if (GetCurProduction() < 1) return SaveBtnState::Empty;
  return GetPlantData()->isStorageFull() ? SaveBtnState::Full : SaveBtnState::Enable;
}

// ----- coming and going -----

void BasePlantItem::OnCreated() {
  Super::OnCreated();
  m_dtBaseBuilding = Datatable::dtBaseBuilding[ToInt(m_IDBuilding)];
  // Without a table row the object is switched off before a sprite is fetched or a callback
  // registered. RefreshData tests the same row before it looks at the resource.
  if (!m_dtBaseBuilding) return object()->SetActive(false);
  if (const auto panel = BasePanel::instance()) {
    m_Img_AlarmResource->SetSprite(panel->GetSprite(PlantSpriteType::Resource01, m_IDBuilding));
    m_Img_AlarmResource->SizeToSprite();
  }
  const int32_t idItem = m_dtBaseBuilding->ResourceItemID;
  // The item IDs in this range run parallel to the player data fields, three apart: item n belongs
  // to field n - 3. Both enums have to keep their order. Outside the range the field keeps the
  // value it had.
  if (idItem >= SpecialItemID::DarkEther && idItem <= SpecialItemID::Cubic)
    m_DataFieldType = To<PlayerDataFieldType>(idItem - 3);
  if (m_DataFieldType != PlayerDataFieldType::None)
    PlayerDataStore::RegistCallback(m_DataFieldType, this);
}
void BasePlantItem::OnDestroyed() {
  // Undoes the registration made in OnCreated with the same field, so that no update reaches a
  // destroyed plant.
  if (m_DataFieldType != PlayerDataFieldType::None)
    PlayerDataStore::UnregistCallback(m_DataFieldType, this);
  Super::OnDestroyed();
}
void BasePlantItem::UpdateData(PlayerDataFieldType type, const std::string& data) {
  if (type != m_DataFieldType) return Super::UpdateData(type, data);
  // A plant that is switched off can skip the update, since OnEnabled refreshes it when it comes
  // back.
  if (ActiveAndEnabled()) RefreshData();
}

// ----- upgrades -----

void BasePlantItem::RefreshData() {
  if (m_dtBaseBuilding) RefreshResource();
  // A refresh cuts off a completion effect that is still playing, so ShowUpgradeCompleteEffect has
  // to be called after it to be seen.
  m_UpgradeCompleteEffectItem->object()->SetActive(false);
  CheckUpgradeSetWorking();
}
void BasePlantItem::CheckUpgradeSetWorking() {
  const int64_t end = GetPlantData()->upgradeEndTime();
  // The largest int64 stands for no upgrade, as no real end time reaches it.
  if (end == std::numeric_limits<int64_t>::max())
    return RemoveMarker(Constant::Marker_PlantCurrentUpgradePlant);
  ShowWorkingIcon(end);
  AddMarker(Constant::Marker_PlantCurrentUpgradePlant);
}

void BasePlantItem::ShowWorkingIcon(int64_t upgradeEndTime) {
  if (const auto panel = BasePanel::instance())
    panel->baseWorkingIconLinker->ShowWorkingIcon(object(), upgradeEndTime);
}
void BasePlantItem::HideWorkingIcon() {
  if (const auto panel = BasePanel::instance())
    panel->baseWorkingIconLinker->HideWorkingIcon(object());
}
void BasePlantItem::ShowUpgradeCompleteEffect() {
  m_UpgradeCompleteEffectItem->object()->SetActive(true);
  // The effect's object is switched off once it has played, which leaves it ready to be activated
  // for the next upgrade.
  m_UpgradeCompleteEffectItem->SetOnCompleteAction(
      Bound(this, [](Ref<QXEffectItem> effect) { effect->object()->SetActive(false); }));
}

// ----- the alarm -----

void BasePlantItem::CloseAlarm(bool isIgnoreStorageFullAlarm) {
  // The flag stays until the next call and is read whenever CheckResource starts again. After
  // CloseAlarm(true) a full storage therefore shows no bubble through later refreshes, while the
  // bubble for enough product still appears.
  m_bIsIgnoreStorageFullAlarm = isIgnoreStorageFullAlarm;
  m_Obj_Alarm->SetActive(false);
}
void BasePlantItem::ShowAlarm(size_t background) {
  m_Img_AlarmBg->SetSprite(m_Sprites_AlarmBg.at(background));
  m_Obj_Alarm->SetActive(true);
}
void BasePlantItem::RefreshResource() {
  // Flag and tag are cleared before anything else, so neither survives a collection. CheckResource
  // sets both again once there is enough.
  m_bIsGetResourcePercent = false;
  object()->SetTag("");
  m_bIsUnlock = Store().IsExistPlant(ToInt(m_IDBuilding));
  m_Obj_Unlock->SetActive(m_bIsUnlock);
  if (!m_bIsUnlock) return;
  // Each routine is stopped by name before it starts anew; otherwise every refresh would add
  // another loop working on the same text and bubble.
  StopRoutine("CheckResource");
  StartRoutine(CheckResource());
  StopRoutine("ShowProduction");
  StartRoutine(ShowProduction());
}
Routine BasePlantItem::ShowProduction() {
  // The wait stands in the loop's step, so the text is right at once and then follows each second
  // until the routine is stopped.
  for (;; co_await WaitRealSeconds(1)) {
    const int32_t production = GetCurProduction();
    m_Img_AlarmResource->object()->SetActive(production > 0);
    m_StateText->SetText(GetPlantData()->isStorageFull()
                             ? Datatable::GetUIText(UITextEnum::BASE_PLANT_STORAGE_FULL_ALERT)
                         : production > 0 ? Datatable::GetUIText(UITextEnum::BASE_PLANT_SAVE) +
                                                ": " + Util::ConvertToPriceMark(production)
                                          : "");
  }
}

Routine BasePlantItem::CheckResource() {
  m_Obj_Alarm->SetActive(false);
  const auto plant = GetPlantData();
  // A full storage has its own bubble and ends the check here, so the tag and
  // m_bIsGetResourcePercent stay unset in this case.
  if (plant->isStorageFull()) {
    if (!m_bIsIgnoreStorageFullAlarm) ShowAlarm(1);
    co_return;
  }
  // A plant without power adds nothing, so there is no amount to wait for.
  if (plant->activeProductPower < 1) co_return;
  // A tenth of the capacity, cut to a whole number: a capacity of 1255 gives 125, and one of 95
  // gives 9.
  const int32_t enough = ZU::Util::Truncate(static_cast<float>(plant->productCapacity) * 0.1f);
  for (int32_t production; (production = GetCurProduction()) < enough;
       co_await WaitRealSeconds(1)) {
    // The exchange empties the member before the action runs. It is thus called once, later
    // seconds call an empty action, and the action may set a new one without losing it.
    if (production >= 1) std::exchange(m_OnEnableGetProduct, {})();
  }
  ShowAlarm(0);
  m_bIsGetResourcePercent = true;
  object()->SetTag("Expected");
}

}  // namespace Tarn
