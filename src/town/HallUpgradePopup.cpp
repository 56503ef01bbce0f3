/*
 * Runs the popup for raising the hall by one level: it lists what the next level opens, shows
 * costs and time, and sends the requests to start, finish early or collect the upgrade. UpdateUI
 * redraws from the store and takes one of three ways: highest level, upgrade under way, or ready
 * to start. SetStatus switches between the three action buttons, and OnClickBtnNormal reads which
 * one is active to choose the request. Each successful answer leads back to UpdateUI.
 */
#include "town/HallUpgradePopup.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameLabels.h"
#include "data/GameRules.h"
#include "data/GameTime.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/BuildingLookup.h"
#include "data/base_guild_pvp/BuildingTables.h"
#include "data/character/CharacterLookup.h"
#include "data/character/CharacterTables.h"
#include "data/types/SpecialItemID.h"
#include "engine/SceneData.h"
#include "framework/SafeMath.h"
#include "records/TarnBaseData.h"
#include "records/TarnHallData.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "server/TownRequests.h"
#include "shell/AssetBundleManager.h"
#include "shell/LanguageSettingPopup.h"
#include "town/FinishNow.h"
#include "town/ReplayEffect.h"
#include "town/ShowCosts.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(HallSlotItem,
           FIELDS(m_ImageIcon, m_TowerIcon, m_BuildingIcon, m_ImageStateIcon, m_NameText,
                  m_HallSlotSpriteSet, m_IconStateSpriteSet),
           SET(self.rect, "topleft 120x120"))
SCENE_DATA(HallUpgradePopup,
           FIELDS(m_TextCurrentLv, m_ArrowMark, m_TextNextLv, m_ScrollRect, m_HallSlotPrefab,
                  m_MaxLevelSlot, m_TextUpgradeCaution, m_TimeLeftObject,
                  m_UpgradeBtnGrayScaleGroup, m_UpgradeBtnObj, m_InstantlyCompleteBtn,
                  m_CompleteBtn, m_MaxLevelBtn, m_CompleteEffect),
           IN(m_TimeLeftObject, m_TimeText), IN(m_UpgradeBtnObj, m_UpgradeCosts),
           KIND(m_ScrollRect.m_LayoutGroup, RowLayout), SET(m_UpgradeCosts, 3),
           ON(m_UpgradeBtnGrayScaleGroup, m_UpgradeBtnObj), BIND(m_UpgradeBtnObj, OnClickBtnNormal),
           BIND(m_InstantlyCompleteBtn, OnClickBtnNormal), BIND(m_CompleteBtn, OnClickBtnNormal),
           BIND(m_MaxLevelBtn, OnClickBtnMaxLevel), HANDLERS(OnClickBtnClose),
           SET(m_CompleteEffect.m_PlayOnAwake, true),
           SET(m_CompleteEffect.m_EffectPrefab, {"QXAnimationItem"}), OFF(m_CompleteEffect),
           LABEL(m_CompleteBtn, COMMON_COMPLETE),
           LABEL(m_InstantlyCompleteBtn, COMMON_COMPLETE_INSTANTLY),
           LABEL(m_MaxLevelBtn, COMMON_MAXLEVEL_TEXT), LABEL(m_UpgradeBtnObj, COMMON_UPGRADE),
           LABEL(self, "Hall upgrade"), LABEL(OnClickBtnClose, COMMON_CLOSE),
           HEADING(m_TextCurrentLv, COMMON_CURRENT_EVO), HEADING(m_ScrollRect, "New:"),
           HEADING(m_TimeText.m_Text_Time, COMMON_UPGRADE_TIME),
           LABEL(m_MaxLevelSlot, COMMON_LEVELUP_MAXLEVEL), LABEL(m_ArrowMark, "→"),
           PAYS(m_UpgradeBtnObj))

using Datatable::GetUIText;
using TarnHandler::serverTime;

// ----- HallSlotItem -----

enum { kBuilding = 1, kProductionSlot, kStorageSlot, kTower, kWorkRoomSlot };

// A tower's face says it.
static std::string NameOf(const Datatable::BaseUnlock& row) {
  const auto building = Datatable::dtBaseBuilding[row.BuildingID];
  switch (row.Type) {
    case kBuilding:
      return Datatable::GetBuildingName(row.BuildingID);
    case kProductionSlot:
      return building ? building->PlantProductionName() : "";
    case kStorageSlot:
      return building ? building->PlantStorageName() : "";
    case kWorkRoomSlot:
      return Translate("Workbench");
    default:
      return "";
  }
}

// Resets the row, sets name and badge, then picks the picture for the type. A type outside 1 to 5
// stops after the name, which NameOf leaves empty, with the badge hidden.
void HallSlotItem::SetData(Row<Datatable::BaseUnlock> unlockData) {
  const auto& row = *unlockData;
  const auto show = [](const Ref<QXImage>& image, const Ref<Sprite>& sprite) {
    image->object()->SetActive(true);
    image->SetSprite(sprite);
  };
  const auto icon = [&](int32_t type) {
    return m_HallSlotSpriteSet->GetSprite(To<SpriteType>(type));
  };
  // The row comes from GetReuseItem and may have shown another type before, so all three pictures
  // go off first.
  for (const auto& image : {m_ImageIcon, m_TowerIcon, m_BuildingIcon})
    image->object()->SetActive(false);
  m_NameText->SetText(NameOf(row));
  // Relies on the enum's values running without a gap from kBuilding to kWorkRoomSlot; a new type
  // has to extend this range as well as the switches.
  const bool isKnown = row.Type >= kBuilding && row.Type <= kWorkRoomSlot;
  m_ImageStateIcon->object()->SetActive(isKnown);
  if (!isKnown) return;
  m_ImageStateIcon->SetSprite(m_IconStateSpriteSet->GetSprite(
      row.Type == kBuilding ? SpriteType::IconState_UnLock_Hall : SpriteType::IconState_Add_Hall));
  // The type picks the base and BuildingID the offset: ID 3 gives 10251 as a building, 10261 as a
  // production slot and 10271 as a storage slot. The bases lie ten apart, so an ID of 10 would
  // land on the next one.
  switch (row.Type) {
    case kBuilding:
      return show(m_BuildingIcon, icon(row.BuildingID + 10248));
    case kProductionSlot:
      return show(m_ImageIcon, icon(row.BuildingID + 10258));
    case kStorageSlot:
      return show(m_ImageIcon, icon(row.BuildingID + 10268));
    case kTower:
      // Without a tower row or character data the row keeps its badge but shows no picture.
      if (!Datatable::dtTowerData[row.Val]) return;
      if (const auto tower = Datatable::GetCharData(CHARACTER_TYPE::TOWER, row.Val))
        show(m_TowerIcon, AssetBundleManager::GetFaceSprite(tower->FaceImage));
      return;
    default:
      return show(m_BuildingIcon, icon(ToInt(SpriteType::Base_Hall_WorkShop_Slot)));
  }
}

// ----- HallUpgradePopup -----

void HallUpgradePopup::Show(const Args& values) {
  Super::Show(values);
  // Set before UpdateUI can start a countdown; Hide takes it away again, so that the time text has
  // no action left to call on a closed popup.
  m_TimeText->timeEndAction = {this, &HallUpgradePopup::OnCompleteAction};
  UpdateUI();
  m_CompleteEffect->object()->SetActive(false);
  CompleteShowAnimation();
}
void HallUpgradePopup::Hide(const Args& values) {
  m_TimeText->timeEndAction = {};
  CompleteHideAnimation();
}

// Rebuilds the popup from the store, both at the opening and after a successful request. The old
// rows and the old countdown go first; otherwise a second call could leave two routines writing
// the same time text.
void HallUpgradePopup::UpdateUI() {
  m_ScrollRect->Clear();
  StopRoutine("CheckTimeLeft");
  const auto& hall = *Store().hall;
  // Level 4 looks up row 5; no row means that the hall is at its highest level.
  const auto next = Datatable::dtHall[hall.level + 1];
  m_MaxLevelBtn->SetActive(!next);
  m_MaxLevelSlot->SetActive(!next);
  m_ArrowMark->SetActive(static_cast<bool>(next));
  m_TextUpgradeCaution->SetText("");
  if (!next) return ShowMaxLevel(hall.level);

  const auto unlocks = Store().GetBaseUnlockList(next->Level);
  m_ScrollRect->AddRange(static_cast<int32_t>(unlocks.size()), [&](int32_t i) {
    const auto item = m_ScrollRect->GetReuseItem(m_HallSlotPrefab);
    item->SetData(unlocks[static_cast<size_t>(i)]);
    return item;
  });
  Util::SetCommonLevel(*m_TextCurrentLv, hall.level, 45);
  Util::SetCommonLevel(*m_TextNextLv, next->Level, 45);
  // Set before the routine starts, since CheckTimeLeft copies it into its RunningWork.
  m_IsFreeInstantlyComplete = next->IsFreeComplete == 1;
  // A positive time covers an upgrade that runs and one that is over but not collected; for the
  // second, CheckTimeLeft skips its loop and goes straight to COMPLETE.
  if (hall.upgradeTime > 0) {
    StartRoutine(CheckTimeLeft());
    return;
  }
  SetStatus(UpgradeStatus::NORMAL);
  ShowUpgradeCost(*next);
}

// SetStatus isn't called at the highest level, so the time and the action buttons are hidden here.
// The level stands in m_TextNextLv, and m_TextCurrentLv stays empty.
void HallUpgradePopup::ShowMaxLevel(int32_t level) {
  Util::SetCommonLevel(*m_TextNextLv, level, 45);
  m_TextCurrentLv->SetText("");
  for (const auto& cost : m_UpgradeCosts) cost->object()->SetActive(false);
  for (const auto& object :
       {m_TimeLeftObject, m_UpgradeBtnObj, m_CompleteBtn, Ref(m_InstantlyCompleteBtn->object())})
    object->SetActive(false);
  m_TimeText->SetGaugeFillAmount(1, true);
}

// isEnablePlantUp is tested before the player's level, so one reason shows at a time. Either turns
// the button gray: with EnableMasterLevel 20, level 19 is refused and 20 is enough.
void HallUpgradePopup::ShowUpgradeCost(const Datatable::Hall& next) {
  const bool isWorkerFree = Store().baseData->isEnablePlantUp();
  const bool isLevelEnough = PlayerDataStore::PlayerData.PlayerLv >= next.EnableMasterLevel;
  if (!isWorkerFree)
    m_TextUpgradeCaution->SetText(GetUIText(UITextEnum::BASE_PLANT_SLOT_UPGRADE_MAX));
  else if (!isLevelEnough)
    m_TextUpgradeCaution->SetText(
        GetUIText(UITextEnum::COMMON_NEXT_ENABLE_MASTER_LEVEL_TEXT, next.EnableMasterLevel));
  const bool isEnable = isWorkerFree && isLevelEnough;
  ShowCosts(m_UpgradeCosts, next, isEnable);
  m_UpgradeBtnGrayScaleGroup->SetActive(!isEnable);
}

// Turns on one of the three action buttons, which OnClickBtnNormal depends on. While upgrading,
// the time text is left to ShowFinishNow; otherwise it shows the whole duration or 0, with a full
// gauge.
void HallUpgradePopup::SetStatus(UpgradeStatus status) {
  m_TimeLeftObject->SetActive(true);
  m_UpgradeBtnObj->SetActive(status == UpgradeStatus::NORMAL);
  m_InstantlyCompleteBtn->object()->SetActive(status == UpgradeStatus::UPGRADING);
  m_CompleteBtn->SetActive(status == UpgradeStatus::COMPLETE);
  if (status == UpgradeStatus::UPGRADING) return;
  m_TimeText->SetTime(status == UpgradeStatus::NORMAL ? Store().hall->GetUpgradeTime() : 0);
  m_TimeText->SetGaugeFillAmount(1, true);
}

// Draws the time and price about once a second until the server's time reaches the end. The price
// is kept so that a click offers the amount shown last.
Routine HallUpgradePopup::CheckTimeLeft() {
  const auto hall = Store().hall;
  if (hall->upgradeTime <= 0) {
    SetStatus(UpgradeStatus::NORMAL);
    co_return;
  }
  SetStatus(UpgradeStatus::UPGRADING);
  const RunningWork work{hall->upgradeTime, hall->GetUpgradeTime(),
                         Datatable::settingData->InstantCompleteCostOnBuild,
                         m_IsFreeInstantlyComplete};
  // With 2500 ms left the loop draws at about 2500, 1500 and 500, then ends roughly half a second
  // after the time has run out.
  for (; serverTime() < work.end; co_await WaitRealSeconds(1))
    m_InstantlyCompleteCost = ShowFinishNow(work, m_TimeText, m_InstantlyCompleteBtn);
  SetStatus(UpgradeStatus::COMPLETE);
}

// ----- buttons -----

void HallUpgradePopup::OnClickBtnNormal() {
  // Three buttons are bound to this handler, and the one that SetStatus left active decides what
  // the click does.
  if (m_UpgradeBtnObj->active())
    OnClickBtnUpgrade();
  else if (m_InstantlyCompleteBtn->object()->active())
    OnClickBtnInstantlyComplete();
  else if (m_CompleteBtn->active())
    OnClickBtnComplete();
}

bool HallUpgradePopup::CheckEnoughCost(const Datatable::Hall& next) const {
  return std::ranges::all_of(Datatable::CostsOf(next), [](const auto& cost) {
    return cost.count < 1 || Store().CheckEnoughCostType(cost.idItem, cost.count, false);
  });
}
// Checks isEnablePlantUp and the level again at the click, each with its own message. The next row
// is used unchecked: ShowMaxLevel hides this button when there is none.
void HallUpgradePopup::OnClickBtnUpgrade() {
  const auto next = Datatable::dtHall[Store().hall->level + 1];
  if (!Store().baseData->isEnablePlantUp()) return Say(UITextEnum::BASE_PLANT_SLOT_UPGRADE_MAX);
  if (PlayerDataStore::PlayerData.PlayerLv < next->EnableMasterLevel)
    return Say(UITextEnum::COMMON_MASTER_LEVEL_LACK);
  // Sends 0 when the resources suffice and 1 once the player agrees to buy them.
  const auto upgrade = [this](int32_t isCash) {
    TarnHandler::doUpgradeHall(isCash)->SetSuccessAction({this, &HallUpgradePopup::UpdateUI});
  };
  if (CheckEnoughCost(*next)) return upgrade(0);
  ResourceList resources;
  for (const auto& [idItem, count] : Datatable::CostsOf(*next))
    resources.emplace_back(Util::ConvertIDItemToPlayerDataFieldType(idItem), count);
  SystemPopupManager::Inst()
      ->ShowTwobuttonCostRewardPopup(UITextEnum::PURCHASE_NEEDED_RESOURCE, resources)
      ->SetClickOKButtonAction(Bound(this, [upgrade] { upgrade(1); }));
}

// A free finish skips both the cash check and the question. The paid one asks first, and the
// request itself carries no price.
void HallUpgradePopup::OnClickBtnInstantlyComplete() {
  const Action<> complete(this, [this] {
    TarnHandler::doInstantlyCompleteUpgradeHall()->SetSuccessAction(
        {this, &HallUpgradePopup::OnCompleteUpgrade});
  });
  if (m_IsFreeInstantlyComplete) return complete();
  if (!Store().CheckEnoughCostType(PlayerDataFieldType::Cash, m_InstantlyCompleteCost, true))
    return;
  SystemPopupManager::Inst()
      ->ShowTwoButtonCostPopup(UITextEnum::COMMON_COMPLETE_INSTANTLY_ALERT,
                               PlayerDataFieldType::Cash, m_InstantlyCompleteCost)
      ->SetClickOKButtonAction(complete);
}
void HallUpgradePopup::OnClickBtnComplete() {
  TarnHandler::doCompleteUpgradeHall()->SetSuccessAction(
      {this, &HallUpgradePopup::OnCompleteUpgrade});
}
// Reached after both the early and the regular finish. UpdateUI comes last and reads the store
// again, so the popup moves on to the following level.
void HallUpgradePopup::OnCompleteUpgrade() {
  AccountHooks::CheckTrigger(EVENT_TRIGGER::UPGRADE_HALL);
  ReplayEffect(m_CompleteEffect);
  UpdateUI();
}
void HallUpgradePopup::OnClickBtnMaxLevel() { Say(UITextEnum::COMMON_LEVELUP_MAXLEVEL); }

}  // namespace Tarn
