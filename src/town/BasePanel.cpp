/*
 * Runs the town page: eight buildings, the bar of actions for the touched one, raid notices, the
 * shield and the collecting of what plants have made. A touch selects a building through
 * ChangeIDBuilding; a plant also becomes m_SelectedItem, which its bar, popups and server requests
 * then work on. Finished upgrades and ready goods are dealt with before a plant's bar opens.
 * Server calls answer later, so what follows them is handed on as a success action, and the
 * selection may have changed by then.
 */
#include "town/BasePanel.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "data/types/Constant.h"
#include "engine/SceneData.h"
#include "engine/ScrollView.h"
#include "framework/Global.h"
#include "guild/GuildDonationPopup.h"
#include "records/GuildData.h"
#include "records/TarnBaseData.h"
#include "records/TarnHallData.h"
#include "records/TarnPlantData.h"
#include "records/TarnPlantLogData.h"
#include "records/TarnRewardData.h"
#include "server/GuildRequests.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"
#include "server/TownRequests.h"
#include "shell/BaseOperatorUnit.h"
#include "shell/WorldMap.h"
#include "shop/RewardBoxManager.h"
#include "social/CommunityPopup.h"
#include "town/BaseBattleLogPopup.h"
#include "town/BaseBuildingInfoPopup.h"
#include "town/BaseNavigatior.h"
#include "town/BasePlantItem.h"
#include "town/BaseSubPlantPopup.h"
#include "town/BaseSubPlantSlotPopup.h"
#include "town/BaseWorkingIconLinker.h"
#include "town/HallUpgradePopup.h"
#include "ui/GlobalPopupManager.h"
#include "ui/HudManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/PanelManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// Each building knows which one it is, and has its place in the town.
static void PlaceBuildings(SceneFields& s) {
  // The row number, from 0, is the building's id less one, so the order must follow the enum: the
  // first place belongs to building 1, the last to building 8.
  constexpr int32_t kPlaces[][2] = {{0, 120},    {-420, 100}, {-260, -80}, {-80, -160},
                                    {200, -120}, {360, 80},   {480, -140}, {560, 160}};
  for (int32_t i = 0; i < 8; ++i) {
    const std::string item = "m_BaseBuildingItems[" + std::to_string(i) + "].";
    s.Set((item + "m_IDBuilding").c_str(), i + 1);
    s.Set((item + "m_NameText.UIBuildingNameSetter.m_IDBuilding").c_str(), i + 1);
    s.Set((item + "rect").c_str(),
          List{0.5, 0.5, 0.5, 0.5, 0.5, 0.5, kPlaces[i][0], kPlaces[i][1], 160, 160});
  }
}

// Kinds, bindings and extra parts go by index, which is the building's id less one. Items 1 to 3
// must stay plant items, since OnClickBaseItem takes a BasePlantItem; the laboratory sits on item
// 5, the same one that is bound to RESEARCH.
SCENE_DATA(BasePanel, HANDLERS(OnClickBackCancelButton), SET(OnClickBackCancelButton.rect, "fill"),
           FIELDS(m_TownView, baseWorkingIconLinker, m_BaseLaboratoryItem,
                  m_HallUpgradeCompleteEffect, m_LaboratoryCompleteEffect, m_UpgradeInfoText,
                  m_Obj_Shield, m_Btn_BattleLog, m_BaseNavigator, m_HallUpgradePopupPreab,
                  m_SubPlantPopupPrefab, m_SubPlantSlotPopupPrefab, m_BattleAlertPopupPrefab,
                  m_BattleLogPopupPrefab, m_BaseInfoPopupPrefab, m_GameUICommunityPrefab,
                  m_GuildDoantionPopupPrefab, m_BaseSpriteSet),
           IN(m_TownView.content, m_BaseBuildingItems), IN(m_Obj_Shield, m_Text_ShieldTime),
           SET(m_BaseBuildingItems, 8), SET(m_TownView.content.rect, "center 1280x600"),
           SET(m_TownView.horizontal, false), SET(m_TownView.vertical, false),
           KIND(m_BaseBuildingItems, BaseBuildingItem, BasePlantItem, BasePlantItem, BasePlantItem,
                BaseBuildingItem, BaseBuildingItem, BaseBuildingItem, BaseBuildingItem),
           PlaceBuildings(s), ON(m_BaseLaboratoryItem, m_BaseBuildingItems[5]),
           WITH(m_BaseBuildingItems[0], HallCheckItem),
           WITH(m_BaseBuildingItems[6], WorkingRoomCheckItem),
           HEADING(m_BaseBuildingItems[0].m_EnableLvText, "needs player"),
           BIND(m_BaseBuildingItems[0], OnClickTypeButton, BUILDING::HALL),
           BIND(m_BaseBuildingItems[1], OnClickBaseItem),
           BIND(m_BaseBuildingItems[2], OnClickBaseItem),
           BIND(m_BaseBuildingItems[3], OnClickBaseItem),
           BIND(m_BaseBuildingItems[4], OnClickTypeButton, BUILDING::TARNBUILDING),
           BIND(m_BaseBuildingItems[5], OnClickTypeButton, BUILDING::RESEARCH),
           BIND(m_BaseBuildingItems[6], OnClickTypeButton, BUILDING::WORKSHOP),
           BIND(m_BaseBuildingItems[7], OnClickTypeButton, BUILDING::GUILD_BASE),
           KIND(m_HallUpgradeCompleteEffect, QXAnimationItem),
           KIND(m_LaboratoryCompleteEffect, QXAnimationItem),
           OFF(m_HallUpgradeCompleteEffect, m_LaboratoryCompleteEffect, m_BaseNavigator),
           BIND(m_Btn_BattleLog, OnClickBtn_BattleLogIcon), HUD(BackButton, BaseResource, Crystal),
           SET(self.HudController.m_TitleTextEnum, UITextEnum::LOBBY_MAIN_BASE),
           LABEL(m_Btn_BattleLog, BASE_BATTLE_LOG_ICON), LABEL(m_Obj_Shield, BASE_PLANT_SHIELD),
           EXPLAINED_AS(m_Btn_BattleLog, "Who has attacked your town, and how it ended."))

using Datatable::GetUIText;
using TarnHandler::serverTime;

// Keeps the other buildings out of OnClickPlantButton, which works on m_SelectedItem; touching
// them doesn't set that item.
static bool IsPlant(BUILDING id) {
  return id == BUILDING::REFINERY || id == BUILDING::LUMBERMILL || id == BUILDING::MINE;
}

static Ref<BasePanel> s_Instance;
Ref<BasePanel> BasePanel::instance() { return s_Instance; }

Ref<Sprite> BasePanel::GetSprite(PlantSpriteType plantSpriteType, BUILDING idBuilding) const {
  // The first sprite id of each kind, followed by one id per building. Kind 2, counted from 0, and
  // building 3 give 10200 + 3 - 1 = 10202. The last three are ten apart, so a building id above 10
  // would run into the next kind.
  constexpr int32_t kFirst[] = {10000, 10100, 10200, 10210, 10220};
  const auto type = static_cast<size_t>(plantSpriteType);
  if (type >= std::size(kFirst)) return {};
  return m_BaseSpriteSet->GetSprite(To<SpriteType>(kFirst[type] + ToInt(idBuilding) - 1));
}

// ----- coming and going -----

void BasePanel::OnCreated() {
  Super::OnCreated();
  s_Instance = this;
  TarnHandler::updateUserDelegate.Add(this, &BasePanel::OnUpdateUserData);
  TarnHandler::updateBaseDelegate.Add(this, &BasePanel::OnUpdateBaseData);
}

void BasePanel::Show(const Args&) { OpenPage(); }
void BasePanel::OpenPage() {
  // Cleared first: RefreshData then has no plant to bring up to date and sets just the shield.
  m_SelectedItem = {};
  m_LaboratoryCompleteEffect->object()->SetActive(false);
  UpdateUpgradeInfoText();
  RefreshData(false);
  InitBattleLog();
  CompleteShowAnimation();
  AccountHooks::CheckTrigger(EVENT_TRIGGER::IS_BASE_MAP);
}
void BasePanel::Hide(const Args&) {
  CloseBasePopups();
  baseWorkingIconLinker->AllHideWorkingIcon();
  CompleteHideAnimation();
}
bool BasePanel::OnCallByBackButtonManager() {
  // Back closes an open bar first and leaves the town at the next press. A bar already on its way
  // out doesn't count as open.
  if (m_BaseNavigator->isOpen()) {
    CloseBasePopups();
    return true;
  }
  Store().ClearLootingLogData();
  BaseOperatorUnit::instance()->LoadLevel_Async(PlaySceneType::Lobby, false);
  return true;
}

// ----- what the account brings -----

void BasePanel::OnUpdateUserData(UserDataFlag flags) {
  if (!HasFlag(flags, UserDataFlag::BaseStorage) || !Store().IsExistBaseStorage()) return;
  // Not from within the reply that brought it.
  ZU::Global::PushFastTask([] { TarnHandler::doGetBaseResource(); });
}
void BasePanel::OnUpdateBaseData(BaseDataFlag flags) {
  if ((flags & (BaseDataFlag::Hall | BaseDataFlag::Plant)) != BaseDataFlag::None)
    UpdateUpgradeInfoText();
}
void BasePanel::UpdateUpgradeInfoText() {
  const auto& base = *Store().baseData;
  m_UpgradeInfoText->SetText(
      GetUIText(UITextEnum::BASE_PLANT_UPGRADE_INFO, base.upgradeNow, base.upgradeMax));
}

// Gives itself as the action for the end of the countdown: it then runs again, finds the time
// reached and takes the shield away. The comparison is strict, so at exactly the end time the
// shield is off.
void BasePanel::UpdateShield() {
  const int64_t end = Store().baseData->raidShieldTime;
  m_Obj_Shield->SetActive(serverTime() < end);
  m_Text_ShieldTime->timeEndAction = {this, &BasePanel::UpdateShield};
  m_Text_ShieldTime->SetServerEndTime(end);
}

// Brings the selected plant, its open popup and the shield up to date. SaveResourceEndCB passes
// true after collecting, which closes the item's alarm if the storage is full; with false the
// alarm stays as it is.
void BasePanel::RefreshData(bool ignoreStorageFullAlarm) {
  if (m_SelectedItem) {
    m_SelectedItem->RefreshResource();
    if (ignoreStorageFullAlarm && m_SelectedItem->GetPlantData()->isStorageFull())
      m_SelectedItem->CloseAlarm(true);
    if (auto popup = GlobalPopupManager::Inst()->GetPopup(m_SubPlantPopupPrefab))
      popup->UpdateControls();
  }
  UpdateShield();
}

// ----- raids -----

void BasePanel::InitBattleLog() {
  // exchange returns the old value and leaves false, so the alert may appear at the first opening
  // and not at later ones.
  if (std::exchange(m_FirstOpen, false)) ShowBattleAlertPopup();
  m_Btn_BattleLog->object()->SetActive(!Store().plantLogs.empty());
}
void BasePanel::ShowBattleAlertPopup() {
  if (!Store().lootingLogs.empty()) GlobalPopupManager::Inst()->ShowPopup(m_BattleAlertPopupPrefab);
}
void BasePanel::ShowBattleLogPopup() {
  auto popups = GlobalPopupManager::Inst();
  if (!popups->GetPopup(m_BattleLogPopupPrefab)) popups->ShowPopup(m_BattleLogPopupPrefab);
}

// ----- the selected building -----

void BasePanel::ShowSelectEffect(BUILDING idBuilding, bool isShow) {
  // Ids start at 1 and the items at 0: building 8 is item 7. An id of 0, or one above the number
  // of items, changes nothing.
  const auto i = static_cast<size_t>(ToInt(idBuilding));
  if (i != 0 && i <= m_BaseBuildingItems.size())
    m_BaseBuildingItems[i - 1]->ShowSelectEffect(isShow);
}
// The old mark has to go before m_IDBuilding changes, as that id is what finds it.
void BasePanel::ChangeIDBuilding(BUILDING idBuilding) {
  ShowSelectEffect(m_IDBuilding, false);
  m_IDBuilding = idBuilding;
  ShowSelectEffect(m_IDBuilding, true);
}

// A finished upgrade comes first, then collecting; with neither, the bar opens at once. After a
// finished upgrade nothing is collected in the same touch. The bar is passed on as a callback,
// since both steps may wait for the server.
void BasePanel::OnClickBaseItem(Ref<BasePlantItem> item) {
  ChangeIDBuilding(item->idBuilding());
  m_SelectedItem = item;
  const Action<> showNavigator(this, &BasePanel::ShowBaseNavigator);
  if (const auto done = item->GetPlantData()->curCompleteUpgradeInfo())
    OnClickSlotComplete(done->plantSlotType, done->slotIndex, showNavigator);
  else if (item->IsEnableGetResource())
    SaveResourceEndCB(showNavigator);
  else
    ShowBaseNavigator();
}
// Given to the selected item by ShowBaseNavigator, so that the save button follows the plant while
// the bar is open.
void BasePanel::OnEnableGetProduct() {
  if (m_SelectedItem) m_BaseNavigator->UpdateUI(m_SelectedItem->GetSaveBtnState());
}

void BasePanel::OnClickTypeButton(BUILDING type) {
  using enum BaseNavigationButtonType;
  // m_IDBuilding is still the building touched before, so this must stand above ChangeIDBuilding.
  // The guild base opens no bar that would have to be closed.
  if (m_IDBuilding != BUILDING::GUILD_BASE) CloseBasePopups();
  ChangeIDBuilding(type);
  switch (type) {
    case BUILDING::HALL:
      // Sends its request and returns; the bar opens without waiting for the reply.
      CheckHallUpgradeComplete();
      return ShowNavigator({Info, Upgrade});
    case BUILDING::TARNBUILDING:
      return ShowNavigator({Info, TarnTowerSetting});
    case BUILDING::RESEARCH:
      CheckLaboratoryComplete();
      return ShowNavigator({Info, Laboratory});
    case BUILDING::WORKSHOP:
      return ShowNavigator({Info, Craft});
    case BUILDING::GUILD_BASE:
      return EnterGuildBase();
    default:
      break;
  }
}
void BasePanel::EnterGuildBase() {
  if (!Store().IsOnGuildMembership()) {
    GlobalPopupManager::Inst()->ShowPopup(m_GameUICommunityPrefab)->ShowGuild();
    return;
  }
  // The guild scene is loaded once the guild's data has come; if the request fails, the player
  // stays here.
  TarnHandler::doGetGuildData()->SetSuccessAction(Bound(this, [] {
    BaseOperatorUnit::instance()->LoadLevel_Async(PlaySceneType::GuildBase, false);
  }));
}

// ----- the bar of actions -----

void BasePanel::ShowNavigator(const std::vector<BaseNavigationButtonType>& buttons) {
  m_BaseNavigator->Show(m_IDBuilding, buttons, {}, SaveBtnState::None);
  m_BaseNavigator->SetOnClickButton({this, &BasePanel::OnClickNavigationButton});
}
void BasePanel::ShowBaseNavigator() {
  using enum BaseNavigationButtonType;
  // Hiding the old bar also takes the action back from the item it was showing. That may be the
  // same plant, so done any later it would wipe out the action set below.
  CloseBasePopups();
  if (!m_SelectedItem) return;  // the player has left for another panel meanwhile
  std::vector<BaseNavigationButtonType> buttons{Info, Upgrade, Save, Defense};
  // Position 2 puts it after Upgrade: Info, Upgrade, GuildDonation, Save, Defense.
  if (Store().IsOnGuildMembership()) buttons.insert(buttons.begin() + 2, GuildDonation);
  m_BaseNavigator->Show(m_IDBuilding, buttons, GetSprite(PlantSpriteType::Resource01, m_IDBuilding),
                        m_SelectedItem->GetSaveBtnState());
  m_BaseNavigator->SetOnClickButton({this, &BasePanel::OnClickNavigationButton});
  m_BaseNavigator->SetSelectItem(m_SelectedItem);
  m_SelectedItem->SetOnEnableGetProduct({this, &BasePanel::OnEnableGetProduct});
}
void BasePanel::CloseBasePopups() {
  if (auto popups = GlobalPopupManager::Inst()) {
    popups->HidePopup(m_GuildDoantionPopupPrefab);
    popups->HidePopup(m_SubPlantPopupPrefab);
  }
  m_BaseNavigator->Hide();
}

// Info works alike for all buildings, plants have their own branch, and the rest pair one building
// with one button. A pair that isn't listed does nothing.
void BasePanel::OnClickNavigationButton(BaseNavigationButtonType type) {
  if (type == BaseNavigationButtonType::Info) return ShowInfoPopup();
  if (IsPlant(m_IDBuilding)) return OnClickPlantButton(type);
  const auto open = [this](PanelType panel, const Args& values) {
    CloseBasePopups();
    panelManager()->PushPanel(panel, false, values);
  };
  if (m_IDBuilding == BUILDING::HALL && type == BaseNavigationButtonType::Upgrade) {
    auto popups = GlobalPopupManager::Inst();
    if (!popups->GetPopup(m_HallUpgradePopupPreab)) popups->ShowPopup(m_HallUpgradePopupPreab);
  } else if (m_IDBuilding == BUILDING::TARNBUILDING &&
             type == BaseNavigationButtonType::TarnTowerSetting) {
    open(PanelType::DetailTarnAndTower, {TarnTowerTabType::Tarn});
  } else if (m_IDBuilding == BUILDING::RESEARCH && type == BaseNavigationButtonType::Laboratory) {
    open(PanelType::Laboratory, {});
  } else if (m_IDBuilding == BUILDING::WORKSHOP && type == BaseNavigationButtonType::Craft) {
    open(PanelType::WorkRoom, {});
  }
}
void BasePanel::OnClickPlantButton(BaseNavigationButtonType type) {
  switch (type) {
    case BaseNavigationButtonType::Upgrade:
      return ShowSubPlantPopup();
    case BaseNavigationButtonType::Save:
      return SaveResource();
    case BaseNavigationButtonType::Defense:
      CloseBasePopups();
      return panelManager()->PushPanel(PanelType::DetailPlant, false,
                                       {ToInt(m_SelectedItem->idBuilding())});
    case BaseNavigationButtonType::GuildDonation:
      return ShowGuildDonation();
    default:
      break;
  }
}

void BasePanel::ShowInfoPopup() {
  GlobalPopupManager::Inst()->ShowPopup(m_BaseInfoPopupPrefab, {ToInt(m_IDBuilding)});
}
void BasePanel::ShowSubPlantPopup() {
  auto popups = GlobalPopupManager::Inst();
  if (popups->GetPopup(m_SubPlantPopupPrefab)) return;
  popups->ShowPopup(m_SubPlantPopupPrefab, {Ref<BasePanel>(this), m_SelectedItem})
      ->SetOnClickBtn_PlantSave({this, &BasePanel::SaveResource});
}
// Opens a plant's popup without a touch. It selects the plant as OnClickBaseItem does, but
// completes no upgrade and collects nothing; an id that no item has leaves the selection as it
// was.
void BasePanel::ShowPlantPopupTutorial(int32_t idBuilding) {
  if (GlobalPopupManager::Inst()->GetPopup(m_SubPlantPopupPrefab)) return;
  Ref<BasePlantItem> found;
  for (const auto& item : m_BaseBuildingItems)
    if (item->idBuilding() == idBuilding) found = item.As<BasePlantItem>();
  if (!found) return;
  ChangeIDBuilding(found->idBuilding());
  m_SelectedItem = found;
  ShowSubPlantPopup();
}
void BasePanel::OnSelectSlot(PlantSlotType slotType, int32_t slotIndex) {
  GlobalPopupManager::Inst()->ShowPopup(
      m_SubPlantSlotPopupPrefab, {Ref<BasePanel>(this), m_SelectedItem, slotType, slotIndex});
}

// Checks again what the button shows: OnClickThisButton holds back locked buttons, not grey ones,
// and the membership may have changed since the bar opened.
void BasePanel::ShowGuildDonation() {
  if (!Store().IsOnGuildMembership()) return Say(UITextEnum::GUILD_NON_SIGNUP_MESSAGE);
  const auto me = Store().guildData->GetGuildMyMemberData();
  if (me && me->donateReset > serverTime()) return Say(UITextEnum::GUILD_DONATION_TIME_LIMIT);
  auto popups = GlobalPopupManager::Inst();
  // The click hides the bar, so the popup is given the action that opens it again.
  if (!popups->GetPopup(m_GuildDoantionPopupPrefab))
    popups->ShowPopup(m_GuildDoantionPopupPrefab,
                      {ToInt(m_IDBuilding), Action<>(this, &BasePanel::ShowBaseNavigator)});
}

// ----- collecting -----

void BasePanel::SaveResourceEndCB(Action<> endCB) {
  // Too little production and a full storage give a message and call endCB at once; a collection
  // calls it after the reply, so a failed request doesn't reach it. A production below 1 counts as
  // empty.
  auto text = UITextEnum::BASE_PLANT_PRODUCTION_EMPTY;
  if (m_SelectedItem->GetCurProduction() >= 1) {
    if (!m_SelectedItem->GetPlantData()->isStorageFull()) {
      DoExtractResource(m_SelectedItem, Bound(this, [this, endCB] {
                          RefreshData(true);
                          endCB();
                        }));
      return;
    }
    m_SelectedItem->CloseAlarm(true);
    text = UITextEnum::BASE_PLANT_STORAGE_FULL_ALERT;
  }
  AccountHooks::ShowMessage(GetUIText(text));
  endCB();
}
// Tells whether a request was sent. With no plant record, less than 1 to collect or a full storage
// nothing is sent, yet successCB still runs, so false doesn't mean that the callback was left out.
bool BasePanel::DoExtractResource(const Ref<BasePlantItem>& item, Action<> successCB) {
  const int32_t idPlant = ToInt(item->idBuilding());
  if (!Store().IsExistPlant(idPlant) || item->GetCurProduction() < 1 ||
      item->GetPlantData()->isStorageFull()) {
    successCB();
    return false;
  }
  // The item is captured by value, as m_SelectedItem may be another when the reply comes.
  TarnHandler::doExtractResource(idPlant)->SetSuccessAction(Bound(this, [item, successCB] {
    const auto rewards = Store().GetRewardDataList();
    const auto boxes = RewardBoxManager::Inst();
    // Without a reward, a manager or an item the treasure is skipped and successCB still runs.
    // Just the first reward is shown.
    if (!rewards.empty() && boxes && item) {
      const Vector2 at = item->GetAnchoredPosition();
      boxes->OpenTreasureNormal(rewards[0]->id, rewards[0]->value, {at.x, at.y, 0});
    }
    successCB();
  }));
  return true;
}

// ----- what has ended -----

void BasePanel::OnClickSlotComplete(PlantSlotType slotType, int32_t slotIndex,
                                    Action<> onComplete) {
  const bool isStorage = slotType == PlantSlotType::Storage;
  // Other slot types end here without a request, and onComplete isn't called.
  if (!isStorage && slotType != PlantSlotType::Production) return;
  // Kept for the reply: the player may have selected another plant or left by then.
  const auto item = m_SelectedItem;
  const int32_t idPlant = ToInt(item->idBuilding());
  auto request = isStorage ? TarnHandler::doCompleteUpgradeStorage(idPlant, slotIndex)
                           : TarnHandler::doCompleteUpgradeProduction(idPlant, slotIndex);
  request->SetSuccessAction(Bound(this, [this, item, isStorage, onComplete] {
    RefreshData(false);
    item->HideWorkingIcon();
    item->ShowUpgradeCompleteEffect();
    item->RemoveMarker(Constant::Marker_PlantCurrentUpgradePlant);
    onComplete();
    LobbyHooks::CheckTriggers(
        {isStorage ? EVENT_TRIGGER::PLANT_STORAGE_LV : EVENT_TRIGGER::PLANT_PRODUCTION_LV,
         EVENT_TRIGGER::ANY_PLANT_LV, EVENT_TRIGGER::BUILD_PLANT_FULLSET});
  }));
}

// Shows the effect, and at its end hides it and then calls onEnd. The end action holds its own
// copies of both, as the references given here may be gone by then.
static void Play(const Ref<QXEffectItem>& effect, const Action<>& onEnd = {}) {
  effect->object()->SetActive(true);
  effect->SetOnlyCompleteAction(Bound(effect, [effect, onEnd] {
    effect->object()->SetActive(false);
    onEnd();
  }));
}
void BasePanel::CheckHallUpgradeComplete() {
  if (!Store().hall->IsComplete()) return;
  TarnHandler::doCompleteUpgradeHall()->SetSuccessAction(Bound(this, [this] {
    // The trigger waits for the end of the effect, not for the reply alone.
    Play(m_HallUpgradeCompleteEffect,
         [] { AccountHooks::CheckTrigger(EVENT_TRIGGER::UPGRADE_HALL); });
  }));
}
void BasePanel::CheckLaboratoryComplete() {
  if (!Store().baseData->isResearchComplete()) return;
  TarnHandler::doCompleteResearch()->SetSuccessAction(Bound(this, [this] {
    const Ref<SceneObject> laboratory = m_BaseLaboratoryItem->object();
    // The icon goes once the server has confirmed, so a failed request leaves it in place.
    baseWorkingIconLinker->HideWorkingIcon(laboratory);
    Play(m_LaboratoryCompleteEffect);
  }));
}

}  // namespace Tarn
