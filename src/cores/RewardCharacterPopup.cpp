/*
 * Fills and plays the reveal of a gained hero or Tarn. Show hands the reward record to ShowPopup,
 * which starts the clip and lets SetData pick the Tarn or the hero branch by reward type. Both
 * branches load the stat calculator before SetDesc turns its values into text. The show completes
 * from the clip's end callback, while hiding releases the character view, resets the clip and
 * completes at once.
 */
#include "cores/RewardCharacterPopup.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "data/character/CharacterLookup.h"
#include "data/character/StatLookup.h"
#include "data/types/RewardTypeName.h"
#include "engine/SceneData.h"
#include "heroes/CharacterDetailViewItem.h"
#include "records/TarnHeroData.h"
#include "records/TarnRewardData.h"
#include "stats/CombatPoint.h"
#include "ui/LookupBehaviours.h"
#include "ui/QXEffectItem.h"

namespace Tarn {

// SetHeroData and SetName fetch RoleSpriteBehaviour and QualityColorBehaviour from these objects
// and use them straight away, so both WITH entries have to stay.
SCENE_DATA(RewardCharacterPopup,
           FIELDS(m_AnimationItem, m_CharacterDetailViewItem, m_TitleText, roleIconContainer,
                  m_NameText, m_DescText, m_StarTransforms, m_EvoEffects, m_ShowEffectLimitEvo),
           IN(roleIconContainer, roleIconImage),
           SET(m_AnimationItem.m_Animator.clips, {{"Reveal", 0.1, "Show_Star@0.05"}}),
           WITH(roleIconImage, RoleSpriteBehaviour), WITH(m_NameText, QualityColorBehaviour),
           SET(m_StarTransforms, 5), OFF(m_StarTransforms), OFF(m_EvoEffects),
           SET(m_IsUseDefaultBackground, false), SET(m_IsPauseEventAction, true))

void RewardCharacterPopup::Show(const Args& values) {
  Super::Show(values);
  ShowPopup(values.at(0).As<Rec<TarnRewardData>>());
}
void RewardCharacterPopup::ShowPopup(const Rec<TarnRewardData>& reward) {
  m_AnimationItem->Play()->SetOnlyCompleteAction(Bound(this, [this] { CompleteShowAnimation(); }));
  SetData(reward);
}

void RewardCharacterPopup::SetData(const Rec<TarnRewardData>& reward) {
  m_Data = reward;
  // A soul is treated like a hero here: its reward id is looked up as a hero id, and that hero's
  // initial grade picks the effect.
  if (reward->type == RewardTypeName::Hero || reward->type == RewardTypeName::HeroSoul)
    SetEvoEffect(Datatable::GetHeroInitEvoGrade(reward->id));
  if (reward->type == RewardTypeName::Tarn)
    SetTarnData(reward->id);
  else
    SetHeroData(reward->id);
  // Puts out stars that an earlier reveal may have left on, since HidePopup does not touch them.
  for (auto& star : m_StarTransforms) star->SetActive(false);
}

void RewardCharacterPopup::SetEvoEffect(int32_t evo) {
  // Effects begin at the limit grade. With a limit of 3, grade 3 gives index 0 and grade 4 gives
  // index 1, while grade 2 gives -1 and lights nothing. A grade past the end of the list is
  // ignored too.
  const int32_t index = evo - m_ShowEffectLimitEvo;
  if (index >= 0 && index < static_cast<int32_t>(m_EvoEffects.size()))
    m_EvoEffects[index]->SetActive(true);
}

static void SetName(const Ref<QXText>& text, const std::string& name, Qualities quality) {
  text->SetText(name);
  text->SetColor(text->object()->Get<QualityColorBehaviour>()->GetColor(quality));
}

void RewardCharacterPopup::SetTarnData(int32_t id) {
  m_TitleText->SetText(Datatable::GetUIText(UITextEnum::POPUP_REWARDRESULT_TARN));
  m_CharacterDetailViewItem->Show(Datatable::GetTarnIDChar(id), false);
  // Both branches set this, because the popup may have shown the other kind before.
  roleIconContainer->SetActive(false);
  SetName(m_NameText, Datatable::GetTarnName(id), Qualities::Legendary);
  auto& stats = Util::GetStatCalculator();
  // The calculator comes by reference from Util, so its data has to be replaced before SetDesc
  // reads it.
  stats.SetNewTarnData(id);
  SetDesc(stats);
}

void RewardCharacterPopup::SetHeroData(int32_t id) {
  m_TitleText->SetText(Datatable::GetUIText(UITextEnum::POPUP_REWARDRESULT_HERO));
  const auto hero = AccountDataStore::instance()->heroes.Get(id);
  m_CharacterDetailViewItem->Show(hero->idCharData(), false);
  roleIconContainer->SetActive(true);
  roleIconImage->SetSprite(
      roleIconImage->object()->Get<RoleSpriteBehaviour>()->GetSprite(hero->Role()));
  SetName(m_NameText, hero->name(), hero->quality());
  auto& stats = Util::GetStatCalculator();
  stats.SetNewHeroData(*hero);
  SetDesc(stats);
}

void RewardCharacterPopup::SetDesc(StatCalculator& calculator) {
  calculator.CalculateStat();
  std::string text;
  const auto add = [&](int32_t type, int32_t id) {
    // The break goes in front of a line once there is text, so the seven stat lines take six
    // breaks and leave none at the end.
    if (!text.empty()) text += '\n';
    text += Datatable::GetStatString(type, id, calculator.GetStatValue(type, id),
                                     "{0}  <color=#ff7700>{1}</color>");
  };
  for (auto stat : {PARENT_STAT::STR, PARENT_STAT::DEX, PARENT_STAT::INT, PARENT_STAT::VIT})
    add(ToInt(STAT_TYPE::PARENT_STAT), ToInt(stat));
  for (auto stat : {CHILD_STAT::MAX_HP, CHILD_STAT::PHYSICAL, CHILD_STAT::MAGICAL})
    add(ToInt(STAT_TYPE::CHILD_STAT), ToInt(stat));
  m_DescText->SetText(text);
}

void RewardCharacterPopup::Hide(const Args& values) { HidePopup(); }
void RewardCharacterPopup::HidePopup() {
  m_CharacterDetailViewItem->HideAndRelease();
  m_AnimationItem->Reset();
  // SetEvoEffect only switches effects on. Without this loop a grade 4 reveal would leave its
  // effect lit during a later grade 3 one.
  for (auto& effect : m_EvoEffects) effect->SetActive(false);
  CompleteHideAnimation();
}

}  // namespace Tarn
