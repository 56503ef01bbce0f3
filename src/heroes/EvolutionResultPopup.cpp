/*
 * Plays the effect that suits the kind of evolution, then fills and reveals the result. Show picks
 * the effect and packs the rest into a callback; PlayEffect hides the content and hands that
 * callback to the effect to run on completion; ShowResult then reads the arguments according to
 * their first value and fills titles, stars, items and stats. Heroes and cores, and the star and
 * rank-up views, share one layout, so a path has to switch off what another may have left on.
 */
#include "heroes/EvolutionResultPopup.h"

#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "data/types/CoreTypes.h"
#include "engine/SceneData.h"
#include "framework/GlobalDataStore.h"
#include "framework/SceneObjects.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(EvolutionResultPopup, IN(self, m_HeroEffect, m_CoreNormalEffect, m_CoreRandomEffect),
           FIELDS(m_PopupObject, m_TitleText, m_HeroListItemParentTransform,
                  m_CoreListItemParentTransform, m_EvolutionObject, m_RankUpObject,
                  m_HeroStatParentTransform, m_CoreStatParentTransform, m_CoreListItemPrefab,
                  m_CoreStatInfoPrefab, m_HeroStatInfoPrefab, m_HeroListItemPrefab),
           IN(m_EvolutionObject, m_BeforeEvoStarItem, m_AfterEvoStarItem),
           IN(m_RankUpObject, m_RankUpSuccessObject, m_RankUpFailObject),
           IN(m_RankUpSuccessObject, m_BeforeRankText, m_AfterRankText),
           IN(m_RankUpFailObject, m_RankUpFailText), UNDER(m_PopupObject, *),
           OFF(m_PopupObject, m_HeroEffect, m_CoreNormalEffect, m_CoreRandomEffect),
           SET(m_HeroEffect.m_PlayOnAwake, true), SET(m_CoreNormalEffect.m_PlayOnAwake, true),
           SET(m_CoreRandomEffect.m_PlayOnAwake, true),
           SET(m_HeroEffect.m_EffectPrefab, {"HeroEffect"}),
           SET(m_CoreNormalEffect.m_EffectPrefab, {"HeroEffect"}),
           SET(m_CoreRandomEffect.m_EffectPrefab, {"HeroEffect"}), HANDLERS(OnClickHideButton),
           HEADING(m_AfterEvoStarItem, "→"), HEADING(m_AfterRankText, "→"),
           LABEL(OnClickHideButton, COMMON_OK), SET(m_IsPauseEventAction, true))

static constexpr float NEW_STAT_START_SHOW_DELAY_TIME = 0.1f;

using Datatable::GetUIText;
using Type = EvolutionResultPopupType;

void EvolutionResultPopup::Show(const Args& values) {
  Super::Show(values);
  if (values.empty()) return CompleteShowAnimation();
  // The callback holds its own copy of the arguments, as it may run long after Show has returned.
  // CompleteShowAnimation waits for it too.
  const Action<> show = Bound(this, [this, values] {
    m_PopupObject->SetActive(true);
    Guard("evolution result", [&] { ShowResult(values); });
    CompleteShowAnimation();
  });
  switch (values[0].As<Type>()) {
    case Type::Hero:  // the page shows the next step before the effect has ended
      // ShowResult doesn't fill the hero's stats again, so this is the one place that does.
      StatInfo(true)->SetData(values.at(2).As<Ref<StatChangeInfoItem>>());
      return PlayEffect(m_HeroEffect, show);
    case Type::CoreRandom:
      return PlayEffect(m_CoreRandomEffect, show);
    case Type::CoreSynthesis:
      if (values.at(1).As<Core>()->isUniqueCore()) return PlayEffect(m_CoreNormalEffect, show);
      // An ordinary synthesis has no effect of its own. PlayEffect still runs to stop the others,
      // and must come before show, since it hides the object that show reveals.
      PlayEffect({}, {});
      return show();
    default:
      PlayEffect(m_CoreNormalEffect, show);
  }
}
void EvolutionResultPopup::Hide(const Args& values) {
  AccountHooks::CheckTrigger(EVENT_TRIGGER::CHECK_NOTHING_EVO_POPUP);
  CompleteHideAnimation();
}

// With a null effect it only hides the content and stops what was playing.
void EvolutionResultPopup::PlayEffect(const Ref<QXEffectGenerator>& effect, Action<> onEnd) {
  m_PopupObject->SetActive(false);
  for (const auto& other : {m_HeroEffect, m_CoreNormalEffect, m_CoreRandomEffect}) {
    other->object()->SetActive(false);
    // Drops the callback of an effect from an earlier Show, which could otherwise fill the popup
    // with old arguments.
    other->SetOnCompleteAction(nullptr);
  }
  if (!effect) return;
  // The callback goes in before the object is switched on, because the generators have
  // m_PlayOnAwake set and activation is what starts them.
  effect->SetOnCompleteAction(std::move(onEnd));
  effect->object()->SetActive(true);
}

void EvolutionResultPopup::ShowResult(const Args& values) {
  switch (values[0].As<Type>()) {
    case Type::Hero:
      ShowHero(values.at(1).As<Rec<TarnHeroData>>());
      return values.at(3).As<Action<>>()();
    case Type::CoreNormal: {
      const auto before = values.at(1).As<Core>(), after = values.at(2).As<Core>();
      ShowCore(UITextEnum::CORE_NORMAL_EVOLUTION_COMPLETE_TITLE, after, before->evo, after->evo);
      return StatInfo(false)->SetData(before, after, NEW_STAT_START_SHOW_DELAY_TIME);
    }
    case Type::CoreRandom: {
      const auto core = values.at(1).As<Core>();
      const bool isMax = values.at(2).As<bool>();
      // The record already holds the new grade: a core now at 4 shows 3 → 4. With isMax set it
      // shows 4 on both sides.
      ShowCore(UITextEnum::CORE_RANDOM_EVOLUTION_COMPLETE_TITLE, core,
               isMax ? core->evo : core->evo - 1, core->evo);
      return StatInfo(false)->SetData(core);
    }
    case Type::CoreRankUp:
      return ShowRankPopup(values.at(1).As<Core>(), values.at(2).As<Core>());
    case Type::CoreSynthesis: {
      const auto core = values.at(1).As<Core>();
      // A newly made core has no former grade to compare. Grade -1 gives neither small nor large
      // stars, so both rows stay dark.
      ShowCore(core->isUniqueCore() ? UITextEnum::CORE_SYNTHESIS_TITLE2
                                    : UITextEnum::CORE_SYNTHESIS_TITLE,
               core, -1, -1);
      return StatInfo(false)->SetData(core);
    }
  }
}

// ----- the parts -----

static Color RankColor(const TarnCoreData& core) {
  // Without the palette the text gets Color(1), the same as a hero's title.
  const auto palette = GlobalDataStore::Inst();
  return palette ? palette->GetGameColor(core.rankColor()) : Color(1);
}

// More than a getter: each call also shows the stat area of the asked kind and hides the other.
Ref<StatChangeInfoItem> EvolutionResultPopup::StatInfo(bool isHero) {
  m_HeroStatParentTransform->SetActive(isHero);
  m_CoreStatParentTransform->SetActive(!isHero);
  return isHero
             ? Util::MakeItem(m_HeroStatInfoPrefab, m_HeroStatParentTransform, m_HeroStatInfoItem)
             : Util::MakeItem(m_CoreStatInfoPrefab, m_CoreStatParentTransform, m_CoreStatInfoItem);
}
void EvolutionResultPopup::ShowCoreItem(const Core& core) {
  Util::MakeItem(m_CoreListItemPrefab, m_CoreListItemParentTransform, m_CoreItem)
      ->SetData(core, CoreListType::Normal);
}

// The grades come in as after, before, while ShowCore takes before, after. Both are plain
// integers, so a swap would compile and reverse the stars.
void EvolutionResultPopup::SetEvolutionUI(const std::string& title, Color color, bool isHeroEvo,
                                          int32_t afterEvo, int32_t beforEvo) {
  m_TitleText->SetText(title);
  m_TitleText->SetColor(color);
  m_HeroListItemParentTransform->SetActive(isHeroEvo);
  m_CoreListItemParentTransform->SetActive(!isHeroEvo);
  // Starts from the star view each time. ShowRankPopup turns this round, so its own switches must
  // follow this call.
  m_EvolutionObject->SetActive(true);
  m_RankUpObject->SetActive(false);
  if (m_BeforeEvoStarItem) m_BeforeEvoStarItem->SetEvo(beforEvo);
  if (m_AfterEvoStarItem) m_AfterEvoStarItem->SetEvo(afterEvo);
}

void EvolutionResultPopup::ShowHero(const Rec<TarnHeroData>& hero) {
  // The record has already been raised: a hero now at grade 6 shows five small stars before, then
  // one large and one small after.
  SetEvolutionUI(GetUIText(UITextEnum::CORE_HERO_EVOLUTION_COMPLETE_TITLE), Color(1), true,
                 hero->evo, hero->evo - 1);
  Util::MakeItem(m_HeroListItemPrefab, m_HeroListItemParentTransform, m_HeroItem)
      ->SetHeroData(hero);
  AccountHooks::CheckTrigger(EVENT_TRIGGER::ANY_HERO_EVO_UP);
}

void EvolutionResultPopup::ShowCore(UITextEnum title, const Core& core, int32_t beforeEvo,
                                    int32_t afterEvo) {
  SetEvolutionUI(GetUIText(title), RankColor(*core), false, afterEvo, beforeEvo);
  ShowCoreItem(core);
}

void EvolutionResultPopup::ShowRankPopup(const Core& before, const Core& after) {
  // The outcome isn't passed in but read from the ranks: 3 → 4 is a success, 3 → 3 a failure.
  const bool isSuccess = before->rank < after->rank;
  SetEvolutionUI(GetUIText(isSuccess ? UITextEnum::CORE_RANK_UPGRADE_SUCCESS
                                     : UITextEnum::CORE_RANK_UPGRADE_FAIL),
                 RankColor(*after), false, after->evo, before->evo);
  m_EvolutionObject->SetActive(false);
  m_RankUpObject->SetActive(true);
  m_RankUpSuccessObject->SetActive(isSuccess);
  m_RankUpFailObject->SetActive(!isSuccess);
  if (isSuccess) {
    const auto show = [](const Ref<QXText>& text, const TarnCoreData& core) {
      text->SetText(core.coreRankString() + " " + GetUIText(UITextEnum::COMMON_RANK));
      text->SetColor(RankColor(core));
    };
    show(m_BeforeRankText, *before);
    show(m_AfterRankText, *after);
  } else {
    m_RankUpFailText->SetText(GetUIText(UITextEnum::CORE_RANK_UPGRADE_FAIL_DESC));
  }
  ShowCoreItem(after);
  StatInfo(false)->SetData(before, after, NEW_STAT_START_SHOW_DELAY_TIME);
}

}  // namespace Tarn
