/*
 * Runs the screen on which a team is chosen before a battle, or one hero before gathering.
 * ShowPanel takes the card, hides what the last one showed, loads the saved formation and lets
 * ShowLayout turn on the parts for this category. The hero list and the slots come from pools:
 * HidePanel returns the list, OnDisabled the slots. Picks are kept as indices into sortedHeros and
 * become hero ids only in SaveDeck, when the panel is hidden. During automatic exploration
 * CheckAutoExploration presses the start button itself, or leaves.
 */
#include "pvp/GameFormEditPanel.h"

#include <algorithm>
#include <ranges>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/character/StatLookup.h"
#include "data/types/SpecialItemID.h"
#include "data/world/StageTables.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "engine/Tween.h"
#include "explore/AutoExplorationManager.h"
#include "framework/GameObjectPool.h"
#include "framework/SceneObjects.h"
#include "heroes/HeroList.h"
#include "pvp/Formation.h"
#include "pvp/GameFormEditGatherInfoItem.h"
#include "pvp/GameFormEditRaceBoxItem.h"
#include "pvp/GameFormEditTabInfoItem.h"
#include "pvp/GameFormSelectPopup.h"
#include "pvp/PvpGradeItem.h"
#include "records/DeviceSaveManager.h"
#include "records/RaceBattleSeason.h"
#include "records/TarnEPBaseRaidData.h"
#include "records/TarnEPData.h"
#include "records/TarnEPPVPData.h"
#include "records/TarnHeroData.h"
#include "records/TarnPlantData.h"
#include "records/TarnRewardData.h"
#include "records/TarnUserData.h"
#include "shop/RewardSlotsItem.h"
#include "ui/GlobalPopupManager.h"
#include "ui/HudManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/PanelManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GameFormEditPanel,
           FIELDS(m_EnemyObject, m_EnemyCardPrefab, m_PvpObject, m_RewardSlotsItem, m_TabInfoItem,
                  m_GatherInfoItem, m_RaceDescObject, m_WorldBossObject, m_GuildBattleObject,
                  tipGobject, m_EnemyCardPos, enemyCardWithTipPosition, m_BaseEnemyCardPos,
                  rewardSlotsPosition, rewardSlotsWithTipPosition),
           IN(m_EnemyObject, m_EnemyNameText, m_EnemyCardObject, m_StageEnemyCombatPointBox),
           IN(m_StageEnemyCombatPointBox, m_StageEnemyCombatPointText),
           IN(m_PvpObject, m_EnemyLevelText, m_EnemyPvpGradeItem, m_PvpCombatPointText,
              m_EnemyCharSlotParent, m_MyNameText, m_MyLevelText, m_MyPvpGradeItem),
           IN(m_RaceDescObject, m_RaceDescText, m_RaceBoxItem, raceBattleSeasonRewardButton),
           IN(raceBattleSeasonRewardButton, raceBattleSeasonRewardButtonBadge),
           IN(tipGobject, tipText),
           FIELDS(m_GameFormNumberObject, m_GameFormSelectButtonObject, m_GameFormSelectPopupPrefab,
                  m_MyCombatPointBoxes, m_AutoSkillEnableSettingButton,
                  m_GameFormEditCharSlotParent, m_GameFormEditCharSlotPrefab, m_HeroListParent,
                  m_HeroListPrefab, m_StartBattleBtn, m_IconSpriteSet),
           IN(m_GameFormNumberObject, m_GameFormNumberText, m_AutoExplorationObject),
           IN(m_MyCombatPointBoxes, m_MyCombatPointTexts),
           IN(m_AutoSkillEnableSettingButton, m_AutoSkillEnableOnImage, m_AutoSkillEnableOffImage),
           IN(m_StartBattleBtn, m_StartBattleDecoImage, m_StartInstantCost, m_RetryObj,
              m_WorldBossStartObject),
           IN(m_WorldBossStartObject, m_WorldBossTokenText), SET(m_MyCombatPointBoxes, 2),
           SET(m_MyCombatPointTexts, 2), WITH(m_GameFormEditCharSlotParent, RowLayout),
           WITH(m_EnemyCharSlotParent, RowLayout), WITH(m_StartBattleBtn, MaxResourceObserver),
           EXPLAINED_AS(m_MyCombatPointBoxes,
                        "The average of your heroes. Against a boss, all of them count together."),
           BIND(m_StartBattleBtn, OnClickStartBattle),
           BIND(m_GameFormSelectButtonObject, OnClickGameFormSelect),
           BIND(m_AutoSkillEnableSettingButton, OnClickAutoSettingButton),
           BIND(raceBattleSeasonRewardButton, OnRaceBattleSeasonRewardButtonClick),
           HUD(BackButton, Gold, Ether, Crystal), HEADING(m_RewardSlotsItem, COMMON_REWARD),
           LABEL(m_AutoSkillEnableSettingButton, GAMEFORMEDIT_AUTO_SETTING),
           EXPLAINED_AS(m_AutoSkillEnableSettingButton, "Who waits for your word even then."),
           LABEL(m_GameFormSelectButtonObject, GAMEFORMEDIT_SELECT_GAMEFORM),
           EXPLAINED_AS(m_GameFormSelectButtonObject,
                        "Several formations can be kept, for different battles."),
           LABEL(raceBattleSeasonRewardButton, RaceBattleSeasonReward),
           LABEL(m_StartBattleBtn, AUTO_EXPLORATION_START_POPUP_START),
           HEADING(m_EnemyLevelText, COMMON_LV), HEADING(m_MyNameText, "You:"),
           HEADING(m_MyLevelText, COMMON_LV),
           HEADING(m_GameFormNumberText, GAMEFORMSETTING_DECK_NAME),
           LABEL(m_AutoExplorationObject, GAMEFORMSETTING_AUTO_EXPLORATION),
           HEADING(m_WorldBossTokenText, "Tokens"))

using Datatable::GetUIText;

void GameFormEditPanel::OnCreated() {
  Super::OnCreated();
  // Only shown: it is opened already.
  Util::MakeItem(m_EnemyCardPrefab, m_EnemyCardObject, m_EnemyCardItem)
      ->object()
      ->Get<QXButton>()
      ->SetEnabled(false);
  // The tab item gets hold of the rewards and the tip, which belong to this panel but to the
  // stage's view.
  m_TabInfoItem->SetStageObjects(m_RewardSlotsItem->object(), tipGobject);
}

// ----- coming and going -----

void GameFormEditPanel::Show(const Args& values) {
  // The card and the position of its picture, in this order. HidePanel saves the same pair, so the
  // panel can be shown again with it.
  ShowPanel(values.at(0).As<Rec<TarnEPData>>(), values.at(1).As<Vector3>());
}
void GameFormEditPanel::Hide(const Args& /*values*/) {
  // Gathering has no formation to save. For the others this must come before HidePanel, which
  // gives the hero list away.
  if (!m_EventPoint->isGather()) SaveDeck();
  HidePanel();
}
void GameFormEditPanel::ClosePanel() {
  if (PanelManager::IsShowCurrentPanel(PanelType::GameFormEdit)) panelManager()->PopPanel();
}

// The order matters: SetCommon sets the card and the battle type that LoadForm reads, and the hero
// list must be there before ShowLayout, which may open it at once. The check for automatic
// exploration comes last, when there is a team to judge.
void GameFormEditPanel::ShowPanel(Rec<TarnEPData> epData, Vector3 cardPosition) {
  myCombatPoints.clear();
  tipGobject->SetActive(false);
  SetCommon(std::move(epData));
  OpenPooledHeroList();
  isShowAutoSkillEnable = false;
  SetAutoSkillEnableButton(false);
  LoadForm();
  // Cores that count in one content only do so in what follows.
  Store().currentContentType = m_BattleType == GameFormBattleType::BaseRaid ? CONTENT_TYPE::RAID
                               : m_EventPoint->isHeroBattle()               ? CONTENT_TYPE::PVP
                                                                            : CONTENT_TYPE::NONE;
  ShowLayout(cardPosition);
  StartRoutine(CheckAutoExploration());
  CompleteShowAnimation();
}

void GameFormEditPanel::HidePanel() {
  SavePanelData({m_EventPoint, m_EnemyCardItem->object()->position()});
  // The list goes back to a pool that others use, so it must not keep calling this panel.
  m_HeroList->onClickHeroListItem.Remove(this, &GameFormEditPanel::OnClickHeroListItem);
  m_HeroList->Close();
  GameObjectPool::Push(m_HeroList->object());
  m_HeroList = {};
  Store().currentContentType = CONTENT_TYPE::NONE;
  CompleteHideAnimation();
}
// Also when a battle begins.
void GameFormEditPanel::OnDisabled() {
  // The store may be gone already when the panel is disabled.
  if (const auto store = AccountDataStore::instance()) store->ResetAllHeroRecommended();
  for (Slots* slots : {&m_EliteSlots, &m_SupportSlots, &m_PvpEliteSlots})
    GameFormEditCharListItem::Release(*slots);
  m_RewardSlotsItem->Release();
}

void GameFormEditPanel::OpenPooledHeroList() {
  if (!m_HeroList) {
    m_HeroList = GameObjectPool::Pop(m_HeroListPrefab, m_HeroListParent);
    m_HeroList->object()->SetAsFirstSibling();
  }
  // Removing first leaves exactly one subscription, even if the list is still held from before.
  // With two, one touch would count as two clicks.
  m_HeroList->onClickHeroListItem.Remove(this, &GameFormEditPanel::OnClickHeroListItem);
  m_HeroList->onClickHeroListItem.Add(this, &GameFormEditPanel::OnClickHeroListItem);
}

// Turns off everything that belongs to just some kinds of battles, and the Show methods turn on
// what they need. A part that is new to one of them must be added to this list too, or it stays
// visible for the next card.
void GameFormEditPanel::SetCommon(Rec<TarnEPData> epData) {
  m_EventPoint = std::move(epData);
  m_BattleType = m_EventPoint->gameFormBattleType();
  m_MaxEliteHeroCount = m_EventPoint->maximumEliteHeroCount();
  m_MaxSupportHeroCount = m_EventPoint->maximumSupportHeroCount();
  for (const auto& part : {m_EnemyObject, m_EnemyCardObject, m_StageEnemyCombatPointBox,
                           m_PvpObject, Ref<SceneObject>(m_RewardSlotsItem->object()),
                           m_RaceDescObject, m_WorldBossObject, m_WorldBossStartObject,
                           m_GuildBattleObject, Ref<SceneObject>(m_StartBattleDecoImage->object()),
                           Ref<SceneObject>(m_StartInstantCost->object()), m_RetryObj})
    part->SetActive(false);
  m_RewardSlotsItem->Release();
  m_StartBattleBtn->image()->SetMaterial({});
  // Cleared for all; only stages and the world boss set it again.
  isBattleCost = false;
  const bool isGather = m_EventPoint->isGather();
  m_GatherInfoItem->object()->SetActive(isGather);
  m_AutoSkillEnableSettingButton->object()->SetActive(!isGather);
  // There may be no HUD, in which case the title is skipped.
  if (const auto hud = HudManager::inst())
    hud->SetTitle(isGather ? UITextEnum::GAMEFORMEDIT_GATHER_TITLE
                           : UITextEnum::GAMEFORMEDIT_NORMAL_TITLE);
}

bool GameFormEditPanel::IsCategory(EP_CATEGORY category) const {
  return m_EventPoint->category == category;
}

// ----- the saved formation -----

// The team that a run sends to most battles.
static Rec<GameFormData> UsualForm() {
  return DeviceSaveManager::Inst()->LoadGameFormAutoData(ToInt(GameFormType::Deck5));
}

// Picks the formation to start from. A card that automatic exploration opened gets the preset
// marked for automatic use; any other gets the one kept for this battle type and race. Without a
// battle type, as m_GameFormData stays empty, there is nothing to edit or save.
void GameFormEditPanel::LoadForm() {
  m_GameFormData = nullptr;
  m_IsAutoForm = AutoExplorationManager::HasOpened(m_EventPoint);
  bool isAutoIndex = false;
  if (m_BattleType != GameFormBattleType::None) {
    auto* device = DeviceSaveManager::Inst();
    const auto type = GetGameFormType(m_BattleType);
    const auto form =
        m_IsAutoForm ? device->LoadGameFormData(type, device->GetGameFormAutoIndex(ToInt(type)))
                     : device->LoadGameFormData(m_BattleType, m_EventPoint->selectRace);
    m_GameFormIndex = form.index;
    // From here on each place of the type exists, with 0 where nobody stands.
    m_GameFormData = Formation::Complete(type, form.data);
    // A formation that the player never made: those go who fight everything else.
    auto& ids = m_GameFormData->idHeroes;
    const auto usual = UsualForm();
    // Only a formation with 0 in every place is filled; a single hero in it means that the player
    // made it. No more ids are copied than there are places: seven places take the first seven of
    // a usual team of ten.
    if (m_IsAutoForm && usual && std::ranges::count(ids, 0) == std::ssize(ids))
      std::ranges::copy(usual->idHeroes | std::views::take(ids.size()), ids.begin());
    isAutoIndex = form.isAutoIndex || m_IsAutoForm;
  }
  // Race battles and revenges have no numbered formations to choose from, and the others only once
  // the area from the settings exists.
  const bool hasPresets = m_BattleType != GameFormBattleType::None &&
                          m_BattleType != GameFormBattleType::RaceBattle &&
                          m_BattleType != GameFormBattleType::PvpRevenge &&
                          Store().IsExistArea(Datatable::settingData->DeckSlotEnableArea);
  m_GameFormNumberObject->SetActive(hasPresets);
  m_GameFormSelectButtonObject->SetActive(hasPresets);
  if (hasPresets) ShowFormNumber(isAutoIndex);
}
void GameFormEditPanel::ShowFormNumber(bool isAutoIndex) {
  // Indices start at 0, the numbers shown at 1.
  m_GameFormNumberText->SetText(std::to_string(m_GameFormIndex + 1));
  m_AutoExplorationObject->SetActive(isAutoIndex);
}

// Turns the picks into ids. If supports start at place 5 and eliteIndices is {3, 0}, place 0 gets
// the hero at sortedHeros[3], place 1 the one at sortedHeros[0], and places 2 to 4 get 0. Supports
// are written the same way from place 5 on. No write goes past the end of the saved list.
void GameFormEditPanel::SaveDeck() {
  if (m_EliteSlots.empty()) return;  // no formation is shown
  auto& ids = m_GameFormData->idHeroes;
  const auto firstSupport = static_cast<size_t>(Formation::FirstSupport());
  const auto write = [&](size_t from, size_t to, const std::vector<int32_t>& indices) {
    for (size_t i = from; i < std::min(to, ids.size()); ++i)
      ids[i] = i - from < indices.size()
                   ? sortedHeros.at(static_cast<size_t>(indices[i - from]))->idHero
                   : 0;
  };
  write(0, firstSupport, eliteIndices);
  // Where the battle allows no supports, those saved earlier are left as they are.
  if (m_MaxSupportHeroCount > 0) write(firstSupport, ids.size(), supportIndices);
  auto& flags = m_GameFormData->isAutoSkillEnables;
  // Only the elite have such a flag. The shorter of the two lists sets the limit, so flags without
  // a slot keep their value.
  for (size_t i = 0; i < std::min(flags.size(), m_EliteSlots.size()); ++i)
    flags[i] = m_EliteSlots[i]->isAutoSkillEnable();

  auto* device = DeviceSaveManager::Inst();
  // A preset opened for automatic exploration goes back under its type and index. Otherwise battle
  // type and race are part of the key, just as in LoadForm.
  if (m_IsAutoForm)
    device->SaveGameFormData(GetGameFormType(m_BattleType), m_GameFormData, m_GameFormIndex);
  else
    device->SaveGameFormData(m_BattleType, m_EventPoint->selectRace, m_GameFormData,
                             m_GameFormIndex);
}

void GameFormEditPanel::OnClickGameFormSelect() {
  GlobalPopupManager::Inst()->ShowPopup(
      m_GameFormSelectPopupPrefab,
      {m_BattleType, m_GameFormIndex, Action<int32_t>(this, &GameFormEditPanel::SelectGameForm)});
}
void GameFormEditPanel::SelectGameForm(int32_t gameFormIndex) {
  const auto type = GetGameFormType(m_BattleType);
  const auto form = DeviceSaveManager::Inst()->LoadGameFormData(type, gameFormIndex);
  // The choice stays an automatic one only while exploration is still playing; this decides how
  // SaveDeck will store it.
  m_IsAutoForm = m_IsAutoForm && AutoExplorationManager::IsPlaying();
  // exchange stores the new index and returns the old one, so the number is redrawn only if it
  // changed.
  if (std::exchange(m_GameFormIndex, gameFormIndex) != gameFormIndex)
    ShowFormNumber(form.isAutoIndex);
  m_GameFormData = Formation::Complete(type, form.data);
  RestoreForm(false);
  UpdateForm(true);
  // The list is opened anew after the formation has been restored, so that it starts from the new
  // picks.
  m_HeroList->Close();
  OpenHeroList();
}

// ----- what the kinds of battles show -----

void GameFormEditPanel::ShowLayout(Vector3 cardPosition) {
  // Each branch has to open the hero list or the formation itself. A category that isn't named
  // here shows neither.
  switch (m_EventPoint->Category()) {
    case EP_CATEGORY::STAGE_MONSTER:
    case EP_CATEGORY::STAGE_BOSS:
    case EP_CATEGORY::STAGE_EXTRABOSS:
    case EP_CATEGORY::STAGE_DUNGEON_TARGET:
    case EP_CATEGORY::STAGE_SUBDUE:
      return ShowStage(cardPosition);
    case EP_CATEGORY::PVP_BASE_BATTLE:
    case EP_CATEGORY::PVP_BASE_REVENGE:
      return ShowBaseRaid(cardPosition);
    case EP_CATEGORY::PVP_HERO_BATTLE:
    case EP_CATEGORY::PVP_HERO_REVENGE:
      return ShowPvP();
    case EP_CATEGORY::GATHER_HERB:
    case EP_CATEGORY::GATHER_VEIN:
    case EP_CATEGORY::GATHER_TREE:
      return ShowGather(cardPosition);
    case EP_CATEGORY::RACE_BATTLE:
      return ShowRace(cardPosition);
    case EP_CATEGORY::STAGE_WORLDBOSS:
      return ShowWorldBoss();
    case EP_CATEGORY::GUILD_BATTLE:
      return ShowGuildBattle();
    default:
      return;
  }
}

void GameFormEditPanel::ShowStartIcon(SpriteType icon) {
  m_StartBattleDecoImage->object()->SetActive(true);
  m_StartBattleDecoImage->SetSprite(m_IconSpriteSet->GetSprite(icon));
}
void GameFormEditPanel::ShowEnemy(Vector3 cardPosition) {
  m_EnemyCardObject->SetActive(true);
  // The card starts where the caller last showed it; MoveCardTo then lets it glide to its place.
  m_EnemyCardItem->SetData(m_EventPoint);
  m_EnemyCardItem->object()->SetPosition(cardPosition);
}
void GameFormEditPanel::MoveCardTo(Vector2 localPosition) {
  // An earlier movement would otherwise go on pulling the card towards its old goal.
  KillTweens(m_EnemyCardItem->object());
  LocalMoveTo(m_EnemyCardItem->object(), localPosition, 1);
}
void GameFormEditPanel::MoveCombatScoreGobject(float x) {
  const Vector3 at = m_StageEnemyCombatPointBox->localPosition();
  m_StageEnemyCombatPointBox->SetLocalPosition({x, at.y, at.z});
}
void GameFormEditPanel::ShowTip(const std::string& text) {
  tipGobject->SetActive(true);
  tipText->SetText(text);
}

void GameFormEditPanel::ShowStage(Vector3 cardPosition) {
  m_EnemyObject->SetActive(true);
  m_StageEnemyCombatPointBox->SetActive(true);
  isBattleCost = m_EventPoint->GetMoreBattleCost(false, battleCostItemID, battleCostValue);
  ShowStartIcon(SpriteType::Icon_Battle);
  m_RewardSlotsItem->object()->SetActive(true);
  m_RewardSlotsItem->SetRewards(m_EventPoint->rewards());
  m_EnemyNameText->SetText(m_EventPoint->nickname());
  m_StageEnemyCombatPointText->SetText(
      Datatable::GetCombatPointString(m_EventPoint->combatPoint()));
  ShowEnemy(cardPosition);
  m_TabInfoItem->SetStageEPData(m_EventPoint);

  // Advice changes the layout: with it the tip is shown, the rewards and the card move to their
  // other positions, and the grid of rewards is limited by rows instead of columns.
  const auto advice = m_EventPoint->GetAdvice();
  if (advice)
    ShowTip(advice->AdviceText());
  else
    tipGobject->SetActive(false);
  const Ref<SceneObject> rewards = m_RewardSlotsItem->object();
  rewards->SetAnchoredPosition(advice ? rewardSlotsWithTipPosition : rewardSlotsPosition);
  rewards->Get<GridLayout>()->limit = advice ? GridLimit::Rows : GridLimit::Columns;
  const Vector2 card = advice ? enemyCardWithTipPosition : m_EnemyCardPos;
  // Takes the x at which the card will arrive, not the one it has now, so the points stand in line
  // with it after the movement.
  MoveCombatScoreGobject(card.x);
  MoveCardTo(card);
  InitForm();
  AccountHooks::CheckTrigger(EVENT_TRIGGER::JOIN_FORM_EDIT);
}

void GameFormEditPanel::ShowPvP() {
  m_EnemyObject->SetActive(true);
  m_PvpObject->SetActive(true);
  ShowStartIcon(SpriteType::Icon_Battle);
  const auto& enemy = *m_EventPoint->pvp;
  m_EnemyLevelText->SetText(std::to_string(enemy.level));
  m_EnemyNameText->SetText(enemy.GetNickname());
  m_EnemyPvpGradeItem->SetData(enemy.grade, -1);
  m_PvpCombatPointText->SetText(Datatable::GetCombatPointString(m_EventPoint->combatPoint(), true));
  const auto& user = *Store().user;
  m_MyLevelText->SetText(std::to_string(user.level));
  m_MyNameText->SetText(user.GetNickname());
  m_MyPvpGradeItem->SetData(user.pvpHeroGrade(), -1);
  m_TabInfoItem->HideChangeMode();
  // The opponent's side is set up before the player's own. There is no card here, so nothing has
  // to move.
  InitPvpForm();
  InitForm();
  AccountHooks::CheckTrigger(EVENT_TRIGGER::JOIN_FORM_EDIT);
}

void GameFormEditPanel::ShowBaseRaid(Vector3 cardPosition) {
  m_EnemyObject->SetActive(true);
  ShowStartIcon(SpriteType::Icon_Battle);
  m_EnemyNameText->SetText(m_EventPoint->baseRaid->mainPlant->name());
  ShowEnemy(cardPosition);
  // A revenge puts the card in its place at once, while other raids let it glide there from where
  // it was.
  if (IsCategory(EP_CATEGORY::PVP_BASE_REVENGE))
    m_EnemyCardItem->object()->SetLocalPosition(Vector3(m_BaseEnemyCardPos, 1));
  else
    MoveCardTo(m_BaseEnemyCardPos);
  m_TabInfoItem->SetRaidEPData(m_EventPoint);
  InitForm();
  AccountHooks::CheckTrigger(EVENT_TRIGGER::JOIN_FORM_EDIT);
}

// The one layout without InitForm: a single hero is picked straight from the list. The info item
// is emptied first, so the hero of an earlier gathering isn't taken for the present choice.
void GameFormEditPanel::ShowGather(Vector3 cardPosition) {
  ShowStartIcon(IsCategory(EP_CATEGORY::GATHER_HERB)   ? SpriteType::Icon_Herb
                : IsCategory(EP_CATEGORY::GATHER_VEIN) ? SpriteType::Icon_Vein
                                                       : SpriteType::Icon_Tree);
  m_EnemyObject->SetActive(true);
  m_GatherInfoItem->SetHero({});
  m_GatherInfoItem->SetData(*m_EventPoint);
  m_RewardSlotsItem->object()->SetActive(true);
  m_RewardSlotsItem->SetRewards(m_EventPoint->rewards());
  for (const auto& box : m_MyCombatPointBoxes) box->SetActive(false);
  m_EnemyNameText->SetText(m_EventPoint->nickname());
  ShowEnemy(cardPosition);
  MoveCardTo(m_EnemyCardPos);
  m_TabInfoItem->HideChangeMode();

  HeroList::Selection pick;
  // Only automatic exploration chooses beforehand. If it finds nobody, or the player opened the
  // card, pick stays without a value and both flags are false.
  if (const auto hero =
          AutoExplorationManager::HasOpened(m_EventPoint) ? Formation::PickGatherHero() : nullptr)
    pick = {{hero->idHero, HeroSelectType::Elite}};
  m_HeroList->OpenHeroList(HeroSelectMode::Gather, 0, 1, pick, pick.has_value(), pick.has_value());
  CheckStartGather();
  AccountHooks::CheckTrigger(EVENT_TRIGGER::JOIN_ASSIGN_HERO_SELECT);
}

void GameFormEditPanel::ShowRace(Vector3 cardPosition) {
  m_EnemyObject->SetActive(true);
  m_RaceDescObject->SetActive(true);
  // The names of the races must follow RACE_START in the order of their numbers: race 2 takes the
  // text two after it.
  const std::string race = GetUIText(ToInt(UITextEnum::RACE_START) + m_EventPoint->selectRace);
  m_RaceDescText->SetText(GetUIText(UITextEnum::GAMEFORMEDIT_RACEBATTLE_DESC, race));
  UpdateRaceBattleSeasonRewardButtonBadge();
  m_RaceBoxItem->SetData();
  ShowStartIcon(SpriteType::Icon_Battle);
  m_EnemyNameText->SetText(m_EventPoint->nickname());
  ShowEnemy(cardPosition);
  MoveCardTo(m_BaseEnemyCardPos);
  m_TabInfoItem->SetRaceEPData(m_EventPoint);
  ShowTip(GetUIText(UITextEnum::RaceBattleTip, race));
  InitForm();
  AccountHooks::CheckTrigger(EVENT_TRIGGER::JOIN_FORM_EDIT);
}
void GameFormEditPanel::UpdateRaceBattleSeasonRewardButtonBadge() {
  raceBattleSeasonRewardButtonBadge->SetActive(Store().raceBattleSeason->IsRewardEnable());
}
void GameFormEditPanel::OnRaceBattleSeasonRewardButtonClick() {
  panelManager()->PushPanel(PanelType::RaceBattleRewards);
}

void GameFormEditPanel::ShowWorldBoss() {
  m_EnemyObject->SetActive(true);
  m_WorldBossObject->SetActive(true);
  const int32_t tokens = Store().GetItemCount(SpecialItemID::WorldBossToken);
  // One token is enough to start. With none the battle costs cash: the price replaces the token
  // display and is kept in the battleCost members. With 2 tokens and a setting of 3, the text
  // reads "2 / 3" and nothing is paid in cash.
  isBattleCost = tokens < 1;
  m_StartInstantCost->object()->SetActive(isBattleCost);
  m_WorldBossStartObject->SetActive(!isBattleCost);
  if (isBattleCost) {
    battleCostItemID = SpecialItemID::Cash;
    battleCostValue = Datatable::settingData->WorldBossTokenCash;
    m_StartInstantCost->SetEnoughCostType(battleCostItemID, battleCostValue);
  } else {
    m_WorldBossTokenText->SetText(
        ZU::Util::StringFormat("{0} / {1}", tokens, Datatable::settingData->WorldBossToken));
  }
  m_EnemyNameText->SetText(m_EventPoint->nickname());
  m_TabInfoItem->SetWorldBossEPData(m_EventPoint);
  InitForm();
  AccountHooks::CheckTrigger(EVENT_TRIGGER::JOIN_FORM_EDIT);
}

void GameFormEditPanel::ShowGuildBattle() {
  m_GuildBattleObject->SetActive(true);
  ShowStartIcon(SpriteType::Icon_Battle);
  m_TabInfoItem->SetGuildBattleEPData(m_EventPoint);
  InitForm();
  // Started after InitForm, so that the formation is set up when the routine begins.
  StartRoutine(UpdateFormGrayScale());
  AccountHooks::CheckTrigger(EVENT_TRIGGER::JOIN_FORM_EDIT);
}

// ----- automatic skills -----

void GameFormEditPanel::OnClickAutoSettingButton() {
  // Shows or hides the switches on the player's own slots; the opponent's are left alone. What the
  // switches say doesn't change, and ShowPanel starts with them hidden.
  isShowAutoSkillEnable = !isShowAutoSkillEnable;
  for (const Slots* slots : {&m_EliteSlots, &m_SupportSlots})
    for (const auto& slot : *slots) slot->ShowAutoSkillEnableSettingItem(isShowAutoSkillEnable);
  SetAutoSkillEnableButton(isShowAutoSkillEnable);
}
void GameFormEditPanel::SetAutoSkillEnableButton(bool isShow) {
  m_AutoSkillEnableOnImage->object()->SetActive(isShow);
  m_AutoSkillEnableOffImage->object()->SetActive(!isShow);
}

// ----- automatic exploration -----

Routine GameFormEditPanel::CheckAutoExploration() {
  // There may be no run at all when the player opened the card, hence the check before hiding its
  // popup. Past this branch a run exists, and it is used without a check.
  const auto run = AutoExplorationManager::Inst();
  if (!AutoExplorationManager::HasOpened(m_EventPoint)) {
    if (run) run->HideAutoExplorationPopup();  // it would lie over the heroes
    co_return;
  }
  co_await WaitSeconds(Datatable::settingData->AutoExplorationWaitTime);
  co_await run->WaitForResponse();  // the player may have been faster
  // Read only after both waits, so changes that the player made meanwhile count. The click takes
  // the same way as a touch on the button.
  if (isValidForm && isUsableHero) {
    m_StartBattleBtn->Click();
    co_await run->WaitForResponse();
  } else if (!m_EventPoint->isGather()) {
    // Without one of the usual team nothing else could be fought either.
    const auto hero = FindUnusableHero();
    const auto usual = UsualForm();
    // The run stops if one of the usual team can't fight, or if the formation is unfit though no
    // such hero was found; then 0 is passed. If the usual team is {1, 2, 3} and hero 7 of a
    // special formation can't fight, the run isn't stopped and just this card is left. Gathering
    // without a fit hero is left in the same way.
    if (!hero || (usual && std::ranges::count(usual->idHeroes, hero->idHero) > 0))
      run->StopPlay(AutoExplorationStopReason::Formation, hero ? hero->idHero : 0);
  }
  ClosePanel();  // what has begun never comes here
}

}  // namespace Tarn
