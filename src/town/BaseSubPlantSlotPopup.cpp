/*
 * Shows one slot of a plant with its present and next level, and lets the player start the
 * upgrade, complete it, or finish it early. UpdateUI is the centre: it reads the slot's state,
 * fills the texts and gauges from the storage or production table, and then shows either a price
 * or a countdown. ReadNext has to run before ShowLevel, ShowCost and the countdown, since they use
 * the fields it sets. OnClickBtn_Ok picks a request from what is on screen, and a successful
 * answer refreshes the panel and comes back to UpdateUI.
 */
#include "town/BaseSubPlantSlotPopup.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameLabels.h"
#include "data/GameTime.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/BuildingTables.h"
#include "data/base_guild_pvp/PlantLookup.h"
#include "data/items/ItemLookup.h"
#include "data/types/SpecialItemID.h"
#include "engine/SceneData.h"
#include "framework/SafeMath.h"
#include "records/TarnBaseData.h"
#include "records/TarnPlantData.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "server/TownRequests.h"
#include "shell/SoundManager.h"
#include "shell/WorldMap.h"
#include "town/BasePanel.h"
#include "town/FinishNow.h"
#include "town/ReplayEffect.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(BaseSubPlantSlotPopup,
           FIELDS(m_Text_Title, m_Text_SlotName, m_Img_SlotIcon, m_LevelTextLayoutGroup,
                  m_Img_Icon01, m_Gauge01_Next, m_Text_Gauge01, m_Obj_02, m_Obj_Upgrade,
                  m_Text_NextLevel, m_UpgradeButton, m_MaxLevelButton, m_CompleteEffect,
                  m_MinGaugeValue, m_ButtonSpriteSet),
           IN(m_LevelTextLayoutGroup, m_Text_Lv, m_Obj_After), IN(m_Obj_After, m_Text_NextLv),
           IN(m_Gauge01_Next, m_Gauge01_Cur),
           IN(m_Obj_02, m_Img_Icon02, m_Gauge02_Next, m_Text_Gauge02),
           IN(m_Gauge02_Next, m_Gauge02_Cur), IN(m_Obj_Upgrade, m_UpgradeTimeText),
           IN(m_UpgradeButton, m_Obj_ConfirmBtn, m_Obj_CostBtn),
           IN(m_Obj_CostBtn, m_CostButtonImage, m_Text_UpgradeBtn, m_Cost),
           KIND(m_LevelTextLayoutGroup, RowLayout), BIND(m_UpgradeButton, OnClickBtn_Ok),
           BIND(m_MaxLevelButton, OnClickBtn_Max), LABEL(m_Obj_ConfirmBtn, COMMON_COMPLETE),
           LABEL(m_MaxLevelButton, COMMON_MAXLEVEL_TEXT), HANDLERS(OnClickBtn_Close),
           SET(m_CompleteEffect.m_PlayOnAwake, true),
           SET(m_CompleteEffect.m_EffectPrefab, {"QXAnimationItem"}), OFF(m_CompleteEffect),
           LABEL(OnClickBtn_Close, COMMON_CLOSE), HEADING(m_Text_NextLv, COMMON_NEXT_EVO),
           HEADING(m_UpgradeTimeText.m_Text_Time, COMMON_UPGRADE_TIME))

using enum UITextEnum;
using Datatable::GetUIText;
using TarnHandler::serverTime;

// Buff events bear on the building cost, so the popup redraws on their updates while it is
// enabled. An update that arrives before Show has set the plant ends at the null check in
// UpdateUI.
void BaseSubPlantSlotPopup::OnEnabled() {
  if (const auto store = AccountDataStore::instance())
    store->updateBuffEventDelegate.Add(this, &BaseSubPlantSlotPopup::UpdateUI);
}
// Takes off exactly what OnEnabled added, so updates no longer reach a disabled popup and enabling
// it again does not register it twice.
void BaseSubPlantSlotPopup::OnDisabled() {
  if (const auto store = AccountDataStore::instance())
    store->updateBuffEventDelegate.Remove(this, &BaseSubPlantSlotPopup::UpdateUI);
}

void BaseSubPlantSlotPopup::Show(const Args& values) {
  Super::Show(values);
  m_BasePanelHandler = values.at(0).As<Ref<BasePanel>>();
  m_SelectedItem = values.at(1).As<Ref<BasePlantItem>>();
  m_SlotType = values.at(2).As<PlantSlotType>();
  m_SlotIndex = values.at(3).As<int32_t>();
  UpdateUI();
  // The popup may be opened again after an earlier upgrade, so its completion effect is switched
  // off before the new slot is seen.
  m_CompleteEffect->object()->SetActive(false);
  CompleteShowAnimation();
}
BaseSubPlantSlotPopup::State BaseSubPlantSlotPopup::GetState(PlantSlotType slotType,
                                                             int32_t slotIndex) const {
  const auto plant = m_SelectedItem->GetPlantData();
  const auto read = [](const auto& slot) {
    // A slot missing from the plant's data reads as level 0 with both times 0, just like one that
    // was never built, so callers need no null check.
    return slot ? State{slot->level, slot->upgradeTime, slot->upgradeEndTime()} : State();
  };
  return slotType == PlantSlotType::Storage ? read(plant->storageSlot.Get(slotIndex))
                                            : read(plant->productSlot.Get(slotIndex));
}
int64_t BaseSubPlantSlotPopup::GetUpgradeEndTime(PlantSlotType slotType, int32_t slotIndex) const {
  return GetState(slotType, slotIndex).upgradeEndTime;
}

// ----- what the next level brings -----

template <class R>
BaseSubPlantSlotPopup::Next BaseSubPlantSlotPopup::ReadNext(const R& next) {
  // The argument is the table row of the level after the present one, and no row means that the
  // slot is at its maximum. The hall level then falls back to 1 and the item, cost and time to 0,
  // so no value of a slot shown earlier stays behind.
  m_IsMaxLevel = !next;
  m_EnableHallLevel = next ? next->EnableHallLevel : 1;
  m_BuildCostItemID = next ? next->CostItemID : 0;
  // Free completion needs both a row that allows it and the first slot of its kind; the same level
  // in slot 1 has to be paid for.
  m_IsFreeInstantlyComplete = next && next->IsFreeComplete == 1 && m_SlotIndex == 0;
  return next ? Next{DatatableExtensions::CostValue(next), next->BuildTime} : Next();
}

void BaseSubPlantSlotPopup::ShowLine(const Line& line, UITextEnum label, int32_t now,
                                     int32_t gain) const {
  // A value of 500 that grows to 700 reads as the label, 500 and (+200). At the maximum level the
  // shorter format leaves the gain out.
  line.text->SetText(ZU::Util::StringFormat(m_IsMaxLevel ? "{0}{1:N0}" : "{0}{1:N0} (+{2:N0})",
                                            GetUIText(label), now, gain));
}
void BaseSubPlantSlotPopup::ShowGauges(const Line& line, float now, float next) const {
  line.cur->SetFillAmount(now);
  line.next->SetFillAmount(next);
}

BaseSubPlantSlotPopup::Next BaseSubPlantSlotPopup::ShowStorage(int32_t level) {
  const auto row = m_SelectedItem->GetDtPlantStorage(level);
  const auto next = m_SelectedItem->GetDtPlantStorage(level + 1);
  const Next cost = ReadNext(next);
  m_Text_SlotName->SetText(m_SelectedItem->GetDtBaseBuilding()->PlantStorageName());
  // A level without a row counts as capacity 0. Without a next level the later value equals the
  // present one, so the gain is 0 and both gauges end at the same share.
  const int32_t now = row ? row->Capacity : 0, then = next ? next->Capacity : now;
  const Line line{m_Text_Gauge01, m_Gauge01_Cur, m_Gauge01_Next};
  ShowLine(line, BASE_PLANT_STORAGE_CAPACITY, now, then - now);
  const int32_t last = m_SelectedItem->GetDtPlantStorageLast()->Capacity;
  // Both shares are measured against the capacity of the last level, so a full gauge means the
  // highest level there is.
  float nowShare = ZU::Util::Ratio(now, last), thenShare = ZU::Util::Ratio(then, last);
  // Small shares are stretched to be visible while keeping their proportion. With a minimum of
  // 0.15, shares of 0.05 and 0.10 become 0.075 and 0.15. The present share must be worked out
  // first, because it needs the next share before that is overwritten.
  if (nowShare < m_MinGaugeValue) {
    nowShare = ZU::Util::Ratio(nowShare, thenShare) * m_MinGaugeValue;
    thenShare = m_MinGaugeValue;
  }
  ShowGauges(line, nowShare, thenShare);
  return cost;
}

BaseSubPlantSlotPopup::Next BaseSubPlantSlotPopup::ShowProduction(int32_t level) {
  const auto row = m_SelectedItem->GetDtPlantProduction(level);
  const auto next = m_SelectedItem->GetDtPlantProduction(level + 1);
  const auto last = m_SelectedItem->GetDtPlantProductionLast();
  const Next cost = ReadNext(next);
  m_Text_SlotName->SetText(m_SelectedItem->GetDtBaseBuilding()->PlantProductionName());
  // Draws one line of text and gauges. The value is a pointer to a member of the table row, so the
  // same steps serve both the production power and the capacity.
  const auto show = [&](const Line& line, UITextEnum label, auto value) {
    const int32_t now = row ? (*row).*value : 0, then = next ? (*next).*value : now;
    ShowLine(line, label, now, then - now);
    float nowShare = ZU::Util::Ratio(now, (*last).*value),
          thenShare = ZU::Util::Ratio(then, (*last).*value);
    // An unbuilt slot shows an empty present gauge, even if the table has a row for level 0. The
    // next share is only raised when it is too small: 0.04 becomes 0.15, while 0.40 stays.
    if (level == 0) {
      thenShare = std::max(thenShare, m_MinGaugeValue);
      nowShare = 0;
    } else if (thenShare < m_MinGaugeValue) {
      // Shares of 0.06 and 0.12 become 0.075 and 0.15: the next one is lifted to the minimum and
      // the present one keeps its half of it.
      nowShare = ZU::Util::Ratio(nowShare, thenShare) * m_MinGaugeValue;
      thenShare = m_MinGaugeValue;
    }
    ShowGauges(line, nowShare, thenShare);
  };
  using Production = Datatable::PlantProduction;
  show({m_Text_Gauge01, m_Gauge01_Cur, m_Gauge01_Next}, BASE_PLANT_PRODUCTION_POWER,
       &Production::ProductionPower);
  show({m_Text_Gauge02, m_Gauge02_Cur, m_Gauge02_Next}, BASE_PLANT_PRODUCTION_CAPACITY,
       &Production::Capacity);
  return cost;
}

// ----- drawing -----

void BaseSubPlantSlotPopup::UpdateUI() {
  if (!m_SelectedItem) return;
  // A countdown from the previous drawing would go on writing the old slot's time and price and
  // would swap the buttons, so it is stopped before anything is drawn.
  StopAllRoutines();
  // OnClickBtn_Ok takes a visible confirm object to mean that the work is done, so each redraw has
  // to hide it. The countdown shows it again if the end time has passed.
  m_Obj_ConfirmBtn->SetActive(false);
  m_Obj_CostBtn->SetActive(true);
  const State state = GetState(m_SlotType, m_SlotIndex);
  m_UpgradeEndTime = state.upgradeEndTime;
  // Only the slot's own data decides this, not the clock: an upgrade whose time has run out still
  // counts as processing until its completion clears upgradeTime.
  m_isProcessing = state.upgradeTime > 0;

  const bool isStorage = m_SlotType == PlantSlotType::Storage;
  const auto sprite = [this](PlantSpriteType type) {
    return m_BasePanelHandler->GetSprite(type, m_SelectedItem->idBuilding());
  };
  m_Img_SlotIcon->SetSprite(
      sprite(isStorage ? PlantSpriteType::Storage : PlantSpriteType::Production));
  m_Img_Icon01->SetSprite(
      sprite(isStorage ? PlantSpriteType::Resource03 : PlantSpriteType::Resource01));
  m_Img_Icon02->SetSprite(sprite(PlantSpriteType::Resource02));
  m_Obj_02->SetActive(!isStorage);
  const Next next = isStorage ? ShowStorage(state.level) : ShowProduction(state.level);
  ShowLevel(state.level);

  m_Obj_Upgrade->SetActive(!m_IsMaxLevel || m_isProcessing);
  if (m_isProcessing) {
    m_CostButtonImage->SetSprite(m_ButtonSpriteSet->GetSprite(To<SpriteType>(10401)));
    StartRoutine(CheckInstantlyCompleteUpgrade(next.buildTime));
  } else if (!m_IsMaxLevel) {
    // Nothing runs yet, so this is the whole build time of the next level, with a gauge that
    // stands full.
    m_UpgradeTimeText->SetTime(next.buildTime);
    m_UpgradeTimeText->SetGaugeFillAmount(1, false);
    ShowCost(state.level, next.cost);
  }
}

void BaseSubPlantSlotPopup::ShowLevel(int32_t level) {
  // Level 0 is never treated as the maximum, so an unbuilt slot keeps the add title and the
  // upgrade button even when the table has no next row.
  const bool isNew = level == 0, isMax = !isNew && m_IsMaxLevel;
  // An unbuilt slot is drawn as level 1, the level that building it gives, and the next level
  // stays hidden. A slot at level 4 shows 4 and then 5.
  Util::SetCommonLevel(*m_Text_Lv, std::max(level, 1), 45);
  Util::SetCommonLevel(*m_Text_NextLv, level + 1, 45);
  m_Text_Title->SetText(GetUIText(isNew   ? BASE_PLANT_SLOT_ADD
                                  : isMax ? COMMON_MAXLEVEL_TEXT
                                          : COMMON_UPGRADE));
  m_Obj_After->SetActive(!isNew && !isMax);
  m_UpgradeButton->object()->SetActive(!isMax);
  m_MaxLevelButton->object()->SetActive(isMax);
  const bool isHallEnough = PlayerDataStore::PlayerData.HallLv >= m_EnableHallLevel;
  m_Text_NextLevel->SetText(isHallEnough || m_IsMaxLevel
                                ? ""
                                : GetUIText(COMMON_NEXT_ENABLE_HALL_LEVEL_TEXT, m_EnableHallLevel));
  // Done last, because the texts and the hidden part above change how much room the row needs.
  RebuildLayout(m_LevelTextLayoutGroup->object());
}

void BaseSubPlantSlotPopup::ShowCost(int32_t level, int32_t cost) {
  m_CostButtonImage->SetSprite(m_ButtonSpriteSet->GetSprite(To<SpriteType>(10400)));
  // Three things must hold: no upgrade under way in this plant, a high enough hall, and a base
  // that allows one more plant upgrade. RefuseUpgrade explains a refusal from the same conditions,
  // so change the two together.
  const bool isEnable = !m_SelectedItem->GetPlantData()->isUpgrade() &&
                        PlayerDataStore::PlayerData.HallLv >= m_EnableHallLevel &&
                        Store().baseData->isEnablePlantUp();
  m_Cost->SetEnableAndEnoughCostType(m_BuildCostItemID, isEnable, cost, BUFF_EVENT::BUILDING_COST);
  m_Text_UpgradeBtn->SetText(GetUIText(level == 0 ? BASE_PLANT_SLOT_ADD : COMMON_UPGRADE));
  m_Obj_CostBtn->SetTag("Pays");
}

// Counts down once a second and then swaps the cost button for the confirm button. If the end time
// has already passed when it starts, the loop is skipped and the confirm button comes at once.
Routine BaseSubPlantSlotPopup::CheckInstantlyCompleteUpgrade(int32_t buildTime) {
  m_Text_UpgradeBtn->SetText(GetUIText(COMMON_COMPLETE_INSTANTLY));
  m_Obj_CostBtn->SetTag("");  // that is asked about
  const RunningWork work{m_UpgradeEndTime, buildTime,
                         Datatable::settingData->InstantCompleteCostOnBuild,
                         m_IsFreeInstantlyComplete};
  // The price of finishing now is worked out again on each tick and kept, so that
  // CompleteInstantly can show the latest one.
  for (; serverTime() < m_UpgradeEndTime; co_await WaitRealSeconds(1))
    m_InstantlyCompleteCost = ShowFinishNow(work, m_UpgradeTimeText, m_Cost);
  m_Obj_ConfirmBtn->SetActive(true);
  m_Obj_CostBtn->SetActive(false);
  m_UpgradeTimeText->SetText(COMMON_COMPLETE);
  m_UpgradeTimeText->SetGaugeFillAmount(1, false);
}

// ----- the button -----

void BaseSubPlantSlotPopup::OnClickBtn_Max() {
  AccountHooks::ShowMessage(GetUIText(COMMON_LEVELUP_MAXLEVEL));
}
void BaseSubPlantSlotPopup::OnClickBtn_Ok() {
  // The countdown is over, so only the completion has to be requested, and none of the cost checks
  // below apply.
  if (m_Obj_ConfirmBtn->active()) {
    const int32_t idPlant = ToInt(m_SelectedItem->idBuilding());
    auto request = m_SlotType == PlantSlotType::Storage
                       ? TarnHandler::doCompleteUpgradeStorage(idPlant, m_SlotIndex)
                       : TarnHandler::doCompleteUpgradeProduction(idPlant, m_SlotIndex);
    request->SetSuccessAction({this, &BaseSubPlantSlotPopup::OnCompleteUpgradeResult});
    return;
  }
  if (!m_Cost->IsCheckBuffEvent()) return;
  // Tested before the cost, so a blocked upgrade gives its reason and does not lead to an offer to
  // buy resources.
  if (!m_Cost->IsEnable()) return RefuseUpgrade();
  if (m_Cost->IsEnoughCost()) return m_isProcessing ? CompleteInstantly() : DoUpgrade(0);
  // A lack of cash is left to the cost button's own action. For any other resource the player is
  // offered the purchase, and agreeing starts the upgrade with isCash as 1.
  if (m_Cost->GetCostType() == PlayerDataFieldType::Cash) return m_Cost->DefaultNotEnoughAction();
  SystemPopupManager::Inst()
      ->ShowTwobuttonCostRewardPopup(PURCHASE_NEEDED_RESOURCE,
                                     {{m_Cost->GetCostType(), m_Cost->GetCostValue()}})
      ->SetClickOKButtonAction(Bound(this, [this] {
        // The player may leave the question open for a while, so the buff event is checked once
        // more before the request.
        if (m_Cost->IsCheckBuffEvent()) DoUpgrade(1);
      }));
}
void BaseSubPlantSlotPopup::RefuseUpgrade() const {
  const bool isHallEnough = PlayerDataStore::PlayerData.HallLv >= m_EnableHallLevel;
  // The first reason that fits is shown, so the order matters: a running upgrade, the base's
  // limit, the maximum level, and then the hall. With a hall of 4 where 6 is needed, and none of
  // the earlier reasons, the hall message appears. The resource message is what remains when all
  // the others are ruled out.
  AccountHooks::ShowMessage(
      m_SelectedItem->GetPlantData()->isUpgrade() ? GetUIText(BASE_PLANT_SLOT_UPGRADE_ING)
      : !Store().baseData->isEnablePlantUp()      ? GetUIText(BASE_PLANT_SLOT_UPGRADE_MAX)
      : m_IsMaxLevel                              ? GetUIText(COMMON_MAXLEVEL_TEXT)
      : isHallEnough ? GetUIText(COMMON_RESOURCE_LACK, Datatable::GetItemName(m_BuildCostItemID))
                     : GetUIText(COMMON_HALL_LEVEL_LACK));
}

void BaseSubPlantSlotPopup::CompleteInstantly() {
  // The time can run out between the last tick and the press. Nothing is left to pay for then, so
  // the popup just closes.
  if (serverTime() >= m_UpgradeEndTime) return HideNoArgument();
  // Sent at once when completion is free, and otherwise only after the player accepts the price.
  // The request names the plant and the slot but carries no price; the kept one is only for the
  // question.
  const Action<> complete(this, [this] {
    TarnHandler::doInstantlyCompleteUpgrade(ToInt(m_SelectedItem->idBuilding()), m_SlotIndex,
                                            m_SlotType)
        ->SetSuccessAction({this, &BaseSubPlantSlotPopup::OnCompleteUpgradeResult});
  });
  if (m_IsFreeInstantlyComplete) return complete();
  SystemPopupManager::Inst()
      ->ShowTwoButtonCostPopup(COMMON_COMPLETE_INSTANTLY_ALERT, SpecialItemID::Cash,
                               m_InstantlyCompleteCost)
      ->SetClickOKButtonAction(complete);
}

// Pass 0 when the player has the resources and 1 after they agreed to buy what is missing. Storage
// and production have separate requests with the same arguments.
void BaseSubPlantSlotPopup::DoUpgrade(int32_t isCash) {
  const int32_t idPlant = ToInt(m_SelectedItem->idBuilding());
  auto request = m_SlotType == PlantSlotType::Storage
                     ? TarnHandler::doUpgradeStorage(idPlant, m_SlotIndex, isCash)
                     : TarnHandler::doUpgradeProduction(idPlant, m_SlotIndex, isCash);
  request->SetSuccessAction({this, &BaseSubPlantSlotPopup::DoUpgradeResult});
}
void BaseSubPlantSlotPopup::DoUpgradeResult() {
  // The end time is read from the plant's data again, because m_UpgradeEndTime still holds the
  // value of the last drawing until OnUpgraded redraws.
  m_SelectedItem->ShowWorkingIcon(GetUpgradeEndTime(m_SlotType, m_SlotIndex));
  AccountHooks::CheckTrigger(EVENT_TRIGGER::ANY_PLANT_START_BUILD);
  OnUpgraded();
}
// Reached both by confirming finished work and by finishing early, so the icon over the plant is
// removed here for either way.
void BaseSubPlantSlotPopup::OnCompleteUpgradeResult() {
  LobbyHooks::CheckTriggers({EVENT_TRIGGER::PLANT_PRODUCTION_LV, EVENT_TRIGGER::PLANT_STORAGE_LV,
                             EVENT_TRIGGER::ANY_PLANT_LV, EVENT_TRIGGER::BUILD_PLANT_FULLSET});
  m_SelectedItem->HideWorkingIcon();
  SoundManager::PlayEffect(SoundEffect::ItemSummon);
  ReplayEffect(m_CompleteEffect);
  OnUpgraded();
}
// Start and completion both end here. The redraw reads the slot anew, so after a start it shows
// the countdown and after a completion the new level.
void BaseSubPlantSlotPopup::OnUpgraded() {
  m_BasePanelHandler->RefreshData(false);
  UpdateUI();
}

}  // namespace Tarn
