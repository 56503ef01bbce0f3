/*
 * Shows the result of a limit break that has already happened: the hero's cell, the step before
 * and after, and the stat gain. Show fills these in and then plays the animation, whose end
 * completes the opening; Hide gives the cell back.
 */
#include "heroes/HeroLimitBreakPopup.h"

#include "data/Texts.h"
#include "data/character/GrowthLookup.h"
#include "engine/SceneData.h"
#include "records/TarnHeroData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(HeroLimitBreakPopup,
           FIELDS(m_AnimationItem, m_CharacterDetailViewItem, m_HeroListItemPrefabGenerator,
                  m_BeforeLimitBreakText, m_AfterLimitBreakText, m_StatText),
           KIND(m_HeroListItemPrefabGenerator.m_Prefab, HeroListItem),
           SET(m_HeroListItemPrefabGenerator.m_IsMakeOnAwake, false),
           SET(m_AnimationItem.m_Animator.clips, {{"Show", 0.5}}), HANDLERS(OnClickBtn_TouchScreen),
           HEADING(m_AfterLimitBreakText, "→"), LABEL(self, HERO_LIMITBREAK_POPUP_TITLE),
           SET(m_IsPauseEventAction, true), LABEL(OnClickBtn_TouchScreen, COMMON_TOUCHSCREEN))

void HeroLimitBreakPopup::Show(const Args& values) {
  Super::Show(values);
  const auto* hero = values.empty() ? nullptr : values[0].If<Rec<TarnHeroData>>();
  // Without a hero record as first value there is nothing to play, so the opening is completed at
  // once.
  if (!hero) return CompleteShowAnimation();
  ShowPopup(*hero);
  m_AnimationItem->Play()->SetOnCompleteAction(
      Bound(this, [this](Ref<QXEffectItem>) { CompleteShowAnimation(); }));
}

void HeroLimitBreakPopup::ShowPopup(const Rec<TarnHeroData>& hero) {
  m_HeroListItemPrefabGenerator->Get<HeroListItem>()->SetHeroData(hero);
  // The record already counts the new step: a limitBreak of 3 reads +2 and +3. It must be at least
  // 1.
  const int32_t step = hero->limitBreak;
  m_BeforeLimitBreakText->SetText("+" + std::to_string(step - 1));
  m_AfterLimitBreakText->SetText("+" + std::to_string(step));
  // Only this step's share, in percent: rates of 0.1 and 0.15 give 5.
  const float gain = (Datatable::GetHeroLimitBreakStatRate(step) -
                      Datatable::GetHeroLimitBreakStatRate(step - 1)) *
                     100;
  m_StatText->SetText(Datatable::GetUIText(UITextEnum::HERO_LIMITBREAK_STAT,
                                           ZU::Util::StringFormat("{0:0.#}", gain)));
  m_CharacterDetailViewItem->Show();
}

void HeroLimitBreakPopup::Hide(const Args& values) {
  m_HeroListItemPrefabGenerator->Release();
  CompleteHideAnimation();
}

}  // namespace Tarn
