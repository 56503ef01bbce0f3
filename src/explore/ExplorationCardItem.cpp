/*
 * Gives the exploration cards their shared behaviour: taking data, fading in and out, the shrug
 * after play, and the way of a tap to the board's delegate. SetData stores the record that most
 * other methods read, so it has to come first on a fresh view. The shrug is a tween on the card's
 * own object and blocks taps while it runs; the fade runs on the canvas group. ExplainStage turns
 * a stage's record into tooltip text and can also start from bare IDs.
 */
#include "explore/ExplorationCardItem.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "data/character/BuffLookup.h"
#include "data/character/CharacterLookup.h"
#include "data/character/CharacterTables.h"
#include "data/character/SkillLookup.h"
#include "data/character/StatLookup.h"
#include "data/types/Constant.h"
#include "data/types/SoundTypes.h"
#include "data/world/StageTables.h"
#include "engine/SceneData.h"
#include "records/TarnEPData.h"
#include "records/TarnRewardData.h"
#include "shell/SoundManager.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/QXExtensions.h"
#include "ui/QXText.h"
#include "ui/QXTween.h"

namespace Tarn {

SCENE_DATA(ExplorationCardItem,
           FIELDS(m_explorationCardSpriteSet, m_rootCanvasGroup, m_touchButton, m_ExtraMarkImage,
                  m_QuestTargetObject),
           ON(m_rootCanvasGroup, self), ON(m_touchButton, self), BIND(m_touchButton, OnClickItem),
           SET(self.rect, "center 200x280"))

bool ExplorationCardItem::isExtraBossTarget() const { return m_epData->isExtraBoss(); }
bool ExplorationCardItem::isMainQuestTarget() const { return Store().IsMainQuestTarget(m_epData); }
bool ExplorationCardItem::isSubQuestTarget() const { return Store().IsSubQuestTarget(m_epData); }
bool ExplorationCardItem::isDungeonTarget() const { return Store().IsDungeonTarget(m_epData); }

// ----- the card -----

bool ExplorationCardItem::isClear() const { return m_epData->clear; }
// A view that has no data yet is not blocked here; isClear makes no such check and needs SetData
// first.
bool ExplorationCardItem::IsBlockClickItem() { return m_epData && m_epData->clear; }

// Whoever only goes on plays these.
static bool NeedsNoChoice(const TarnEPData& ep) {
  using enum EP_CATEGORY;
  return ep.IsStage() || ep.category == GOLD || ep.category == TREASURE_SINGLE ||
         ep.category == TREASURE_NORMAL || ep.category == FEVER;
}

void ExplorationCardItem::SetData(Rec<TarnEPData> epData) {
  m_epData = std::move(epData);
  m_touchButton->object()->SetTag(!m_epData->clear && NeedsNoChoice(*m_epData) ? "Expected" : "");
  if (m_ExtraMarkImage) m_ExtraMarkImage->object()->SetActive(m_epData->isExtra());
  ShowQuestTarget();
  // By these the tutorial finds it.
  m_touchButton->SetMarker(Constant::Marker_Exploration_Category + m_epData->category,
                           {m_epData->value});
}

void ExplorationCardItem::ShowQuestTarget() { m_QuestTargetObject->SetActive(isSubQuestTarget()); }

Ref<Sprite> ExplorationCardItem::CardSprite(SpriteType type, int32_t offset) const {
  // The offset is added to the enum's number, so the sprite types of one series must stay
  // consecutive: offset 2 gives the type two after the given one.
  return m_explorationCardSpriteSet->GetSprite(To<SpriteType>(ToInt(type) + offset));
}

void ExplorationCardItem::ShowRewards(const std::vector<Ref<RewardItemSlotItem>>& slots,
                                      const std::vector<Rec<TarnRewardData>>& rewards) {
  // With three slots, five rewards show the first three, and one reward hides the last two slots.
  for (size_t i = 0; i < slots.size(); ++i) {
    slots[i]->object()->SetActive(i < rewards.size());
    if (i < rewards.size()) slots[i]->SetItem(rewards[i]->id, rewards[i]->value);
  }
}

void ExplorationCardItem::ShowIfLost(const Ref<QXText>& title) const {
  const bool isLost = m_epData->category != EP_CATEGORY::STAGE_SUBDUE && m_epData->stageStar() == 0;
  title->object()->SetActive(isLost);
  if (!isLost) return;
  title->SetText(Datatable::GetUIText(UITextEnum::LOBBY_MAIN_EP_FAILED));
  QXExtensions::SetGameColor(title, ColorType::Warning);
}
SpriteType ExplorationCardItem::BossIcon() const {
  return m_epData->isExtraBoss() ? SpriteType::IconCard_Header_Extra_Boss
                                 : SpriteType::IconCard_Header_Boss_01;
}

void ExplorationCardItem::ShowGrade(const Ref<QXText>& text) const {
  const int32_t grade = m_epData->grade();
  // Boss goes before grade: a boss of grade 3 gets the boss text, another enemy of grade 3 the
  // text at STAGE_GRADE_START + 3. Grade 1 or less wipes what a reused view showed.
  text->SetText(m_epData->isBoss() ? Datatable::GetUIText(UITextEnum::STAGE_GRADE_BOSS)
                : grade > 1 ? Datatable::GetUIText(ToInt(UITextEnum::STAGE_GRADE_START) + grade)
                            : "");
}

void ExplorationCardItem::PunchCard() {
  EndPunch();
  m_touchButton->object()->SetTag("");
  QXTween::DOQXPunchScaleXY(object(), -0.5f, -0.5f, 0.75);
}
void ExplorationCardItem::EndPunch() {
  // A tween cut short leaves the scale wherever it was, so it is put back to 1; with nothing
  // killed the scale is left alone.
  if (KillTweens(object()) > 0) object()->SetLocalScale(Vector3(1));
}

// ----- fading in and out -----

void ExplorationCardItem::Show(bool isAnimation, float delay, Action<> completeShowAnimation) {
  // Full alpha comes first so that a card shown without animation is finished here; its callback
  // then runs before Show returns.
  m_rootCanvasGroup->SetAlpha(1);
  m_ShowTweener.Kill();
  if (!isAnimation) return completeShowAnimation();
  // Transparent from now on, so the card stays unseen through its delay. The sound waits for
  // OnStart and so comes with the fade.
  m_rootCanvasGroup->SetAlpha(0);
  m_ShowTweener = AlphaTo(m_rootCanvasGroup, 1, 0.5);
  m_ShowTweener.SetEase(Ease::InSine)
      .SetDelay(delay)
      .OnStart([] { SoundManager::PlayEffect(SoundEffect::ShowEPCard); })
      .OnComplete(std::move(completeShowAnimation));
  QXTween::SetIsPauseEvent(m_ShowTweener, true);
}
void ExplorationCardItem::Hide() {
  // A fade still running would raise the alpha again after it is set to 0. The object itself stays
  // active and keeps its place in the row.
  KillTweens(m_rootCanvasGroup);
  EndPunch();
  m_rootCanvasGroup->SetAlpha(0);
}
void ExplorationCardItem::OnDisabled() { m_ShowTweener.Kill(); }

// ----- taps -----

void ExplorationCardItem::OnClickItem() {
  // The tween is asked first: an override of IsBlockClickItem may tell the player why it refuses,
  // while a tap during the shrug passes in silence.
  if (!IsTweening(object()) && !IsBlockClickItem()) m_onClickDelegate(this);
}
void ExplorationCardItem::DoOpen() { m_touchButton->Click(); }

std::string ExplorationCardItem::Explanation() const {
  const bool isStage =
      m_epData && m_epData->IsStage() && m_epData->category != EP_CATEGORY::RACE_BATTLE;
  return isStage ? ExplainStage(*m_epData) : "";
}

// Builds a head line of name, level, role and combat points, then a line for each noticed skill,
// and further lines for immunities, advice and rewards where there are any.
std::string ExplainStage(const TarnEPData& card) {
  using Datatable::GetUIText;
  const int32_t idChar = Datatable::GetMonsterIDChar(card.idEnemy());
  const auto row = Datatable::dtCharData[idChar];
  std::string text = card.nickname() + "   " +
                     GetUIText(UITextEnum::COMMON_LEVEL_NOSIZE, card.enemyLevel()) + "   ";
  if (row && row->Role <= ToInt(ROLE::HEAL))
    text += GetUIText(ToInt(UITextEnum::ROLE_START) + row->Role) + "   ";
  text += Datatable::GetCombatPointString(card.combatPoint());
  for (const auto& skill : Datatable::GetNoticedSkills(idChar)) {
    const auto about = Datatable::GetSkillText(skill->ID, card.enemySkillLv());
    text += "\n" + about.name + ": " + about.desc;
  }
  if (row && row->ImmuneAbnormalID != 0) {
    std::string states = DatatableExtensions::GetImmuneAbnormalString(row);
    // Puts the states on one line, so three lines A, B and C become "A, B, C". The loop ends
    // because the replacement holds no line break.
    for (size_t at; (at = states.find('\n')) != states.npos;) states.replace(at, 1, ", ");
    text += "\n" + GetUIText(UITextEnum::GAMEFORMEDIT_IMMUNE_ABNORMAL_INFO) + ": " + states;
  }
  if (const auto advice = card.GetAdvice()) text += "\n" + advice->AdviceText();
  std::string rewards;
  for (const auto& reward : card.rewards())
    rewards += (rewards.empty() ? "" : ", ") + reward->name();
  if (!rewards.empty()) text += "\n" + GetUIText(UITextEnum::COMMON_REWARD) + ": " + rewards;
  return text;
}

std::string ExplainStage(int32_t idSearch, int32_t idStage) {
  // A throwaway card with no more than category, search and stage set; the rest of the text comes
  // from the record's own getters.
  const auto card = Rec<TarnEPData>::New(EP_CATEGORY::STAGE_MONSTER);
  card->idSearch = idSearch, card->value = idStage;
  return ExplainStage(*card);
}

}  // namespace Tarn
