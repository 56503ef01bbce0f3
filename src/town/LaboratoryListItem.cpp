/*
 * Draws one research as a row in the laboratory's list and passes its clicks on to the owner.
 * SetData stores the research and the click action, and UpdateControls, which needs the research,
 * reads the level, the next cost and the running research from the store. From these it chooses a
 * price, a countdown or a finished state. The row sends no request itself; its countdown moves it
 * to COMPLETE by the server's time alone.
 */
#include "town/LaboratoryListItem.h"

#include "account/AccountDataStore.h"
#include "data/GameTime.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/ResearchLookup.h"
#include "engine/SceneData.h"
#include "engine/Tween.h"
#include "framework/SafeMath.h"
#include "records/TarnBaseData.h"
#include "server/ServerTime.h"
#include "town/FinishNow.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

void ResearchTargets::DescribeScene(SceneFields& s) {
  FIELDS(m_TargetGroupObject, m_IconRoleSpriteSet, m_IconRaceSpriteSet);
  SET(m_TargetGroupObject, 9);
}
SCENE_DATA(LaboratoryListItem,
           FIELDS(m_BGImage, m_Title, m_Desc, m_LevelImage, m_Level, m_Targets, m_LockObject,
                  m_TimeObject, m_ProgressAnimator, m_CompleteAnimator, m_UpgradeButton,
                  m_CompleteButton, m_MaxLevelButtonObject, m_BackgroundSpriteSet,
                  m_GlobalButtonSpriteSet),
           IN(m_TimeObject, m_TimeText),
           IN(m_UpgradeButton, m_UpgradeButtonBG, m_UpdateBtnCostLinker, m_UpgradeBtnText),
           BIND(m_UpgradeButton, OnClickButton), BIND(m_CompleteButton, OnClickButtonMaxLevel),
           BIND(m_MaxLevelButtonObject, OnClickButtonMaxLevel),
           LABEL(m_CompleteButton, COMMON_COMPLETE),
           LABEL(m_MaxLevelButtonObject, COMMON_MAXLEVEL_TEXT),
           OFF(m_ProgressAnimator, m_CompleteAnimator, m_MaxLevelButtonObject),
           SET(self.rect, "topleft 900x160"), LABEL(m_LockObject, "Not learned yet"),
           HEADING(m_Level, COMMON_MASTER_LEVEL),
           HEADING(m_TimeText.m_Text_Time, COMMON_REMAINTIME))

using Datatable::GetUIText;
using TarnHandler::serverTime;

// Races come first; roles are used when the race list is empty.
void ResearchTargets::Show(Row<Datatable::ResearchSkill> research) const {
  const auto& races = DatatableExtensions::TargetRaceList(research);
  const auto& roles = DatatableExtensions::TargetRoleList(research);
  const bool isRace = !races.empty();
  const auto& targets = isRace ? races : roles;
  const auto& sprites = isRace ? m_IconRaceSpriteSet : m_IconRoleSpriteSet;
  // The loop runs over the icons, so spare ones are hidden and targets beyond the last icon are
  // dropped. The sprite is a base plus the target: 3 gives 283 for a race and 303 for a role.
  for (size_t i = 0; i < m_TargetGroupObject.size(); ++i) {
    m_TargetGroupObject[i]->object()->SetActive(i < targets.size());
    if (i < targets.size())
      m_TargetGroupObject[i]->SetSprite(
          sprites->GetSprite(To<SpriteType>((isRace ? 280 : 300) + targets[i])));
  }
}

void LaboratoryListItem::SetData(Row<Datatable::ResearchSkill> research, int32_t tabIndex,
                                 Action<Ref<LaboratoryListItem>> action) {
  researchSkillData = research;
  m_TabIndex = tabIndex;
  clickButtonAction = std::move(action);
  m_Title->SetText(research->Name());
  m_Targets.Show(research);
}

// Needs SetData to have run. The state is set back to NORMAL first and then raised when this row's
// research is the running one, so a reused row keeps nothing of its former state.
void LaboratoryListItem::UpdateControls() {
  m_SkillLevel = Store().GetResearchSkillLevel(researchSkillData->ID);
  // At level 3 this asks for the cost of level 4; no row means the highest level.
  m_ResearchCostData =
      Datatable::GetResearchLevelUpCost(m_SkillLevel + 1, researchSkillData->ResearchCostType);
  m_IsFreeInstantlyComplete = m_ResearchCostData && m_ResearchCostData->IsFreeComplete == 1;
  // Stopped before the reset, or the old countdown could go on drawing into this row.
  StopItemCoroutine(m_CheckTimeLeft);
  SetStatus(UpgradeStatus::NORMAL);
  // ShowGroup sets the button's sprite, which the UPGRADING status replaces below; the other way
  // round the group's look would win.
  ShowGroup();
  ShowLevel();
  m_MaxLevelButtonObject->SetActive(!m_ResearchCostData);
  const auto running = Store().baseData->researchUpgrade;
  if (!running || running->idResearchSkill != researchSkillData->ID) return ShowCost();
  if (running->isCompleteResearch()) return SetStatus(UpgradeStatus::COMPLETE);
  SetStatus(UpgradeStatus::UPGRADING);
  m_CheckTimeLeft = StartItemCoroutine(CheckTimeLeft());
}

void LaboratoryListItem::ShowGroup() {
  struct Look {
    SpriteType background, button;
    ColorType level;
  };
  const auto look = [&]() -> Look {
    using enum SpriteType;
    switch (To<RESEARCH_GROUP>(researchSkillData->GroupID)) {
      case RESEARCH_GROUP::ATTACK:
        return {Laboratory_Background_0, GlobalButton_6, ColorType::Attack};
      case RESEARCH_GROUP::DEFENSE:
        return {Laboratory_Background_1, GlobalButton_1, ColorType::Defense};
      case RESEARCH_GROUP::SUPPORT:
        return {Laboratory_Background_2, GlobalButton_2, ColorType::Support};
      case RESEARCH_GROUP::TARN:
        return {Laboratory_Background_3, GlobalButton_3, ColorType::Tarn};
      default:
        return {Laboratory_Background_0, GlobalButton_4, ColorType::Support};
    }
  }();
  m_BGImage->SetSprite(m_BackgroundSpriteSet->GetSprite(look.background));
  m_UpgradeButtonBG->SetSprite(m_GlobalButtonSpriteSet->GetSprite(look.button));
  m_LevelImage->SetColorType(look.level);
}
// Level 0 counts as not learned: the row turns gray, shows the lock and describes level 1 instead.
void LaboratoryListItem::ShowLevel() {
  const bool isLearned = m_SkillLevel >= 1;
  for (const auto& image : {m_BGImage, m_UpgradeButtonBG, m_LevelImage})
    QXExtensions::SetGrayScale(image, !isLearned);
  m_LockObject->SetActive(!isLearned);
  m_Level->SetText(std::to_string(m_SkillLevel));
  m_Level->object()->SetActive(isLearned);
  m_Desc->SetText(DatatableExtensions::DescByLevel(researchSkillData, isLearned ? m_SkillLevel : 1,
                                                   !isLearned));
}
// Another running research disables the button but leaves the price in view; an idResearchSkill of
// 0 counts as none.
void LaboratoryListItem::ShowCost() {
  m_UpgradeButton->object()->SetActive(static_cast<bool>(m_ResearchCostData));
  if (!m_ResearchCostData) return;
  const auto& cost = m_ResearchCostData;
  const auto buff = DatatableExtensions::BuffEvent(cost, researchSkillData->GroupID);
  const auto running = Store().baseData->researchUpgrade;
  const bool isEnable = (!running || running->idResearchSkill == 0) &&
                        PlayerDataStore::PlayerData.HallLv >= cost->EnableHallLevel;
  m_UpdateBtnCostLinker->SetEnableAndEnoughCostType(
      cost->CostItemID, isEnable, DatatableExtensions::CostValue(cost, buff), buff);
}

// m_UpgradeButton serves two states: while the research runs it stays visible and becomes the
// button for finishing at once, with another text and sprite. The group's sprite comes back
// through ShowGroup, not from here.
void LaboratoryListItem::SetStatus(UpgradeStatus status) {
  researchSkillStatus = status;
  const bool isRunning = status == UpgradeStatus::UPGRADING;
  const bool isComplete = status == UpgradeStatus::COMPLETE;
  m_UpgradeButton->object()->SetActive(!isComplete);
  m_CompleteButton->object()->SetActive(isComplete);
  m_TimeObject->SetActive(isRunning);
  m_ProgressAnimator->SetActive(isRunning);
  m_CompleteAnimator->SetActive(isComplete);
  m_UpgradeBtnText->SetText(
      GetUIText(isRunning ? UITextEnum::COMMON_COMPLETE_INSTANTLY : UITextEnum::COMMON_UPGRADE));
  if (isRunning)
    m_UpgradeButtonBG->SetSprite(m_GlobalButtonSpriteSet->GetSprite(SpriteType::GlobalButton_1));
  if (isComplete) CompleteAnimation();
}
// The level pops.
void LaboratoryListItem::CompleteAnimation() {
  // Grows to 1.3, shrinks to 0.8 and settles at 1 within 0.5 seconds, so the level ends at its
  // normal size.
  const Ref<SceneObject> level = m_Level->object();
  MakeSequence()
      .Append(ScaleTo(level, Goal(1.3f, 1.3f), 0.2))
      .Append(ScaleTo(level, Goal(0.8f, 0.8f), 0.2))
      .Append(ScaleTo(level, Goal(1, 1), 0.1));
}

// Started by UpdateControls after it has found researchUpgrade, which is used unchecked here.
// Without a cost row the total is taken as 1 second and the button is disabled.
Routine LaboratoryListItem::CheckTimeLeft() {
  const auto& cost = m_ResearchCostData;
  const RunningWork work{Store().baseData->researchUpgrade->time, cost ? cost->UpgradeTime : 1,
                         Datatable::settingData->InstantCompleteCostOnResearch,
                         m_IsFreeInstantlyComplete,
                         cost && PlayerDataStore::PlayerData.HallLv >= cost->EnableHallLevel};
  // The returned price is dropped, since the upgrade popup keeps a price of its own.
  for (; serverTime() < work.end; co_await WaitRealSeconds(1))
    ShowFinishNow(work, m_TimeText, m_UpdateBtnCostLinker);
  SetStatus(UpgradeStatus::COMPLETE);
}

void LaboratoryListItem::OnClickButton() {
  if (m_UpdateBtnCostLinker->IsCheckBuffEvent()) clickButtonAction(this);
}

}  // namespace Tarn
