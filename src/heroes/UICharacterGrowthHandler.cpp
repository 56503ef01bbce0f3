/*
 * Shows a hero, Tarn or tower with its stats and experience, and sells the next level for the
 * first two. SetData stores the item and its type, then UpdateControls has one of the Show methods
 * fill the shared StatCalculator and return a Growth, from which the gauge, the toast and the
 * button are drawn. The calculator must be filled and run before any view reads it. A bought level
 * plays its effects when the request succeeds, but the numbers are not redrawn from there.
 */
#include "heroes/UICharacterGrowthHandler.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/UnlockContents.h"
#include "data/character/EquipmentLookup.h"
#include "data/character/GrowthLookup.h"
#include "engine/SceneData.h"
#include "heroes/HeroListItem.h"
#include "records/TarnCore.h"
#include "records/TarnHeroData.h"
#include "records/TarnTarnData.h"
#include "records/TarnTowerData.h"
#include "server/HeroRequests.h"
#include "server/QXRequest.h"
#include "server/TownRequests.h"
#include "shell/SoundManager.h"
#include "town/PlantCharListItem.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/SystemPopupManager.h"
#include "ui/TooltipManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(UICharacterGrowthHandler,
           FIELDS(characterStatSummaryView, m_ExpGauge, m_ExpPercentText, m_MaxLevelObj,
                  m_LevelUpBtnObj, m_LevelUpEffectGenerator, m_MaxLevelToastBoxObject,
                  m_StatPopupInfo, m_StatPrefab),
           IN(m_LevelUpBtnObj, m_LevelUpCost), IN(m_MaxLevelToastBoxObject, m_MaxLevelToastBoxText),
           BIND(m_LevelUpBtnObj, OnClickBtn_LevelUp), BIND(m_MaxLevelObj, OnClickBtn_MaxLevel),
           BIND(m_MaxLevelToastBoxObject, OnClickMaxLevelToastBox), OFF(m_MaxLevelToastBoxObject),
           HANDLERS(OnClickBtn_Stat), LABEL(OnClickBtn_Stat, "Stats"),
           HEADING(m_ExpPercentText, ITEM_TYPE_BASE_EXP), LABEL(m_LevelUpBtnObj, COMMON_LEVELUP),
           EXPLAINED_AS(m_LevelUpBtnObj, "Pays for what is missing to the next level."),
           LABEL(m_MaxLevelObj, COMMON_MAXLEVEL_TEXT), PAYS_AGAIN(m_LevelUpBtnObj))

// ----- whom it shows -----

void UICharacterGrowthHandler::SetData(const Ref<HeroListItem>& item) {
  m_HeroItem = item;
  m_CharType = CHARACTER_TYPE::HERO;
  // Must be cleared before UpdateControls, which decides on the toast only while this flag is
  // false.
  m_IsShowMaxLevel = false;
  characterStatSummaryView->SetHero(item->GetHeroData());
  UpdateControls();
}
void UICharacterGrowthHandler::SetData(const Ref<TarnListItem>& item) {
  m_TarnItem = item;
  m_CharType = CHARACTER_TYPE::TARN;
  characterStatSummaryView->SetTarn(item->GetTarnData());
  UpdateControls();
}
void UICharacterGrowthHandler::SetData(const Ref<TowerListItem>& item) {
  m_TowerItem = item;
  m_CharType = CHARACTER_TYPE::TOWER;
  m_IsShowMaxLevel = false;
  characterStatSummaryView->SetTower(item->GetTowerData());
  UpdateControls();
}
// Items of the other types may still be held from earlier calls, so m_CharType alone tells which
// one counts.
bool UICharacterGrowthHandler::HasItem() const {
  switch (m_CharType) {
    case CHARACTER_TYPE::HERO:
      return static_cast<bool>(m_HeroItem);
    case CHARACTER_TYPE::TARN:
      return static_cast<bool>(m_TarnItem);
    case CHARACTER_TYPE::TOWER:
      return static_cast<bool>(m_TowerItem);
    default:
      return false;
  }
}

UICharacterGrowthHandler::Growth UICharacterGrowthHandler::ShowTower() {
  const auto tower = m_TowerItem->GetTowerData();
  Super::UpdateControls(tower->idCharData(), tower->level, 0, tower->name());
  Growth growth{.level = tower->level, .isLocked = tower->isLocked};
  // The table row of the next level is read only once that level is known to be possible. A locked
  // tower skips this and gets no toast.
  if (!tower->isLocked && Datatable::IsPossibleLevelUp(CHARACTER_TYPE::TOWER, tower->level + 1)) {
    const auto next = Datatable::dtTowerUpCost[tower->level + 1];
    // The toast names the hall level the next upgrade asks for, and is due only while the hall is
    // below it.
    growth.isToast = !DatatableExtensions::CheckEnableHallLevel(next);
    if (growth.isToast && m_MaxLevelToastBoxText)
      m_MaxLevelToastBoxText->SetText(Datatable::GetUIText(
          UITextEnum::COMMON_NEXT_ENABLE_HALL_LEVEL_TEXT, next->EnableHallLevel));
  }
  StatCalculator.SetData(*tower);
  return growth;
}

UICharacterGrowthHandler::Growth UICharacterGrowthHandler::ShowTarn() {
  const auto tarn = m_TarnItem->GetTarnData();
  Super::UpdateControls(tarn->idCharData(), tarn->level, 0, tarn->name());
  StatCalculator.SetData(*tarn, &Store().researchSkill, nullptr);
  // The other members keep their defaults: a Tarn is not locked, its levels can be bought, no
  // evolution caps it and it has no toast.
  return {.level = tarn->level, .exp = tarn->exp};
}

UICharacterGrowthHandler::Growth UICharacterGrowthHandler::ShowHero() {
  const auto hero = m_HeroItem->GetHeroData();
  Super::UpdateControls(hero->idCostumeCharData(), hero->level, hero->limitBreak, hero->name());
  const auto& settings = *Datatable::settingData;
  Growth growth{.level = hero->level, .exp = hero->exp, .isLocked = hero->isLocked};
  // While this content is still closed, a hero gets neither the level-up button nor the maximum
  // mark.
  growth.isUnlocked = Datatable::IsUnlockContents(UNLOCK_CONTENTS::LV_UP_BY_ETHER);
  // Capped means stopped by the hero's own limit and not by the game's. If the game's maximum were
  // 200 and this hero's limit 60, level 59 is not capped, level 60 is, and level 200 no longer
  // counts as capped.
  growth.isCapped = hero->level < settings.HeroMaxLevel && hero->level >= hero->maxLevel();
  // The toast is due only if something can still be raised. With a highest evo of 5, a capped hero
  // at evo 5 and limitBreak 3 gets it, since 3 < 5; at limitBreak 5 it does not.
  growth.isToast =
      growth.isCapped && (hero->evo < settings.HeroMaxEvo || hero->limitBreak < hero->evo);
  StatCalculator.SetData(hero, {.coreInventory = &Store().core->inventory,
                                .researchSkills = &Store().researchSkill,
                                .idCostume = hero->GetEquipCostumeID()});
  return growth;
}

void UICharacterGrowthHandler::UpdateControls() {
  // A refresh can come from the buff event or UpdateData before an item was set, and the Show
  // methods use the item without a check.
  if (!HasItem()) return;
  const Growth growth = m_CharType == CHARACTER_TYPE::HERO   ? ShowHero()
                        : m_CharType == CHARACTER_TYPE::TARN ? ShowTarn()
                                                             : ShowTower();
  StatCalculator.CalculateStat();
  characterStatSummaryView->SetCombatScore(StatCalculator);
  characterStatSummaryView->SetStats(StatCalculator);
  // The stat page was given the address of StatCalculator when it was made, so telling it to read
  // again is enough.
  if (m_StatHandler) m_StatHandler->UpdateData();

  const float rate = Datatable::GetCharExpRate(m_CharType, growth.exp, growth.level);
  // The cast cuts off the fraction, so a rate of 0.996 reads 99% and 100% appears only once the
  // rate reaches 1.
  if (m_ExpPercentText)
    m_ExpPercentText->SetText(std::to_string(static_cast<int32_t>(rate * 100)) + "%");
  if (m_ExpGauge) m_ExpGauge->SetFillAmount(rate);
  UpdateMaxLevelToast(growth.isToast);
  UpdateLevelUpButton(growth);
}

void UICharacterGrowthHandler::ResetControls() {
  Super::ResetControls();
  for (const auto& object : {m_MaxLevelObj, m_LevelUpBtnObj}) object->SetActive(false);
}

// ----- the next level -----

void UICharacterGrowthHandler::UpdateLevelUpButton(const Growth& growth) {
  const int32_t next = growth.level + 1;
  const bool isOffered = growth.isUnlocked && !growth.isLocked;
  const bool isPossible = Datatable::IsPossibleLevelUp(m_CharType, next);
  m_MaxLevelObj->SetActive(isOffered && !isPossible);
  m_LevelUpBtnObj->SetActive(isOffered && isPossible);
  if (!isOffered || !isPossible) return;
  // A Tarn pays only for the experience it lacks: if the next level requires 500 and it has 320,
  // the cost is 180. A hero's record brings its own cost. Towers get no cost here.
  if (m_CharType == CHARACTER_TYPE::TARN)
    m_LevelUpCost->InitCostType(PlayerDataFieldType::DarkEther, true,
                                Datatable::GetRequireExp(m_CharType, next) - growth.exp,
                                BUFF_EVENT::NONE);
  else if (m_CharType == CHARACTER_TYPE::HERO)
    m_LevelUpCost->InitCostType(PlayerDataFieldType::Ether, !growth.isCapped,
                                m_HeroItem->GetHeroData()->levelUpCost(),
                                BUFF_EVENT::HERO_LEVEL_COST);
}

// The order of the tests decides what the player is told: first the buff event, then the hero's
// cap, and only then the cost. A hero short of ether gets the linker's usual answer and nothing is
// sent. A Tarn short of dark ether gets a popup, and the request goes out when that is confirmed.
void UICharacterGrowthHandler::OnClickBtn_LevelUp() {
  if (!m_LevelUpCost->IsCheckBuffEvent()) return;
  if (!m_LevelUpCost->IsEnable()) return Say(UITextEnum::HERO_LEVELUP_MAXLEVEL_MSG);
  const bool isEnough = m_LevelUpCost->IsEnoughCost();
  if (m_CharType == CHARACTER_TYPE::HERO) {
    if (!isEnough) return m_LevelUpCost->DefaultNotEnoughAction();
    TarnHandler::doEtherLevelUpHero(m_HeroItem->GetID(), 1)
        ->SetSuccessAction({this, &UICharacterGrowthHandler::DoLevelUpResult});
  } else if (m_CharType == CHARACTER_TYPE::TARN) {
    if (isEnough) return LevelUpTarn(0);
    SystemPopupManager::Inst()
        ->ShowTwobuttonCostRewardPopup(
            UITextEnum::PURCHASE_NEEDED_RESOURCE,
            {{m_LevelUpCost->GetCostType(), m_LevelUpCost->GetCostValue()}})
        ->SetClickOKButtonAction(Bound(this, [this] { LevelUpTarn(1); }));
  }
}
// The flag is 0 when the dark ether suffices and 1 after the player has agreed to buy the missing
// part.
void UICharacterGrowthHandler::LevelUpTarn(int32_t isCash) {
  TarnHandler::doEtherLevelUpTarn(m_TarnItem->GetID(), 1, isCash)
      ->SetSuccessAction({this, &UICharacterGrowthHandler::DoLevelUpResult});
}

// The numbers change with the account; the page that holds this one says when.
void UICharacterGrowthHandler::DoLevelUpResult() {
  PlayWinAnimation();
  SoundManager::PlayEffect(SoundEffect::HeroLevelup);
  m_LevelUpEffectGenerator->Play();
  // The quest check and both triggers are for heroes only; a Tarn's level ends with the effects.
  if (m_CharType != CHARACTER_TYPE::HERO) return;
  Store().CheckQuest();
  AccountHooks::CheckTrigger(EVENT_TRIGGER::ANY_HERO_REACHED_LV);
  AccountHooks::CheckTrigger(EVENT_TRIGGER::HERO_LV);
}

void UICharacterGrowthHandler::OnClickBtn_MaxLevel() { Say(UITextEnum::COMMON_LEVELUP_MAXLEVEL); }

// ----- what to do at the maximum -----

void UICharacterGrowthHandler::UpdateMaxLevelToast(bool isShown) {
  // UpdateControls runs again on each refresh, so the flag keeps a toast that was closed or timed
  // out from coming back for the same character.
  if (!m_MaxLevelToastBoxObject || m_IsShowMaxLevel) return;
  // Leaves before the flag is set, so the decision stays open until a refresh finds the stat page
  // closed.
  if (m_StatHandler && m_StatHandler->object()->active()) return;
  // A wait left over from an earlier toast would hide the new one too soon.
  StopRoutine("WaitHideMaxLevelToast");
  m_IsShowMaxLevel = true;
  m_MaxLevelToastBoxObject->SetActive(isShown);
  if (isShown && object()->ActiveInScene()) StartRoutine(WaitHideMaxLevelToast());
}
Routine UICharacterGrowthHandler::WaitHideMaxLevelToast() {
  const auto tooltips = TooltipManager::Inst();
  // Falls back to 3 seconds when there is no tooltip manager.
  co_await WaitSeconds(static_cast<double>(tooltips ? tooltips->HideWaitTime() : 3));
  m_MaxLevelToastBoxObject->SetActive(false);
}
void UICharacterGrowthHandler::HideMaxLevelToast() {
  if (!m_MaxLevelToastBoxObject) return;
  StopRoutine("WaitHideMaxLevelToast");
  m_MaxLevelToastBoxObject->SetActive(false);
}

// ----- all stats -----

void UICharacterGrowthHandler::OnClickBtn_Stat() {
  HideMaxLevelToast();
  if (!HasItem()) return;
  // The stats are hidden before the popup begins to close; OnStatPopupInfoMoved settles their
  // visibility afterwards by whether the popup is open.
  if (m_StatPopupInfo->isOpen() && m_StatHandler) m_StatHandler->object()->SetActive(false);
  m_StatPopupInfo->Toggle({this, &UICharacterGrowthHandler::OnClickBtn_Stat},
                          {this, &UICharacterGrowthHandler::OnStatPopupInfoMoved});
}
void UICharacterGrowthHandler::OnStatPopupInfoMoved() {
  // The stat page is copied on first use and then kept. Init has to come before UpdateData, as it
  // hands over the calculator to read from.
  if (!m_StatHandler) {
    m_StatHandler = MakeCopy(m_StatPrefab, m_StatPopupInfo->object());
    m_StatHandler->Init(&StatCalculator);
    m_StatHandler->UpdateData();
    if (m_CharType == CHARACTER_TYPE::TOWER)
      m_StatHandler->object()->SetAnchoredPosition({0, -260});
  }
  m_StatHandler->object()->SetActive(m_StatPopupInfo->isOpen());
}

void UICharacterGrowthHandler::OnEnabled() {
  // Registered through the base's method, but the call is virtual and so ends in UpdateControls.
  // OnDisabled has to name the same pair to remove it.
  Store().updateBuffEventDelegate.Add(this, &UICharacterSubPageHandler::UpdateData);
}
void UICharacterGrowthHandler::OnDisabled() {
  // The store may already be gone when the page is disabled, so it is fetched as a pointer and
  // tested.
  if (auto store = AccountDataStore::instance())
    store->updateBuffEventDelegate.Remove(this, &UICharacterSubPageHandler::UpdateData);
  m_LevelUpEffectGenerator->Stop();
  HideMaxLevelToast();
  m_StatPopupInfo->Restore();
  if (m_StatHandler) m_StatHandler->object()->SetActive(false);
}

}  // namespace Tarn
