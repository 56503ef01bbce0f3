/*
 * Chooses the stats that suit a character and writes them as two texts, names and values, line by
 * line. SetHero, SetTarn or SetTower stores a record and replaces StatIds, which SetStats then
 * walks through, so one of them has to be called first. The combat score comes straight from the
 * calculator and doesn't need the list.
 */
#include "heroes/CharacterStatSummaryView.h"

#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/character/StatLookup.h"
#include "engine/SceneData.h"
#include "records/TarnHeroData.h"
#include "stats/StatCalculator.h"

namespace Tarn {

SCENE_DATA(CharacterStatSummaryView,
           FIELDS(combatScoreKeyText, combatScoreValueText, statKeyText, statValueText))

std::vector<CHILD_STAT> CharacterStatSummaryView::GetHeroStatIds() const {
  return StatIdsOf(Hero->Role());
}

std::vector<CHILD_STAT> CharacterStatSummaryView::StatIdsOf(ROLE role) {
  using enum CHILD_STAT;
  switch (role) {
    case ROLE::TANK:
      return {PHYSICAL_DEF, MAGICAL_DEF, MAX_HP};
    case ROLE::MELEE_DEAL:
      return {PHYSICAL, PHYSICAL_DEF, MAX_HP};
    case ROLE::RANGE_DEAL:
      return {PHYSICAL, PHYSICAL_CRITICAL_CHANCE, MAX_HP};
    case ROLE::MAGIC_DEAL:
    case ROLE::HEAL:
      return {MAGICAL, MAGICAL_CRITICAL_CHANCE, MAX_HP};
    default:
      // A role without a case gives an empty list, and SetStats then empties both texts.
      return {};
  }
}

void CharacterStatSummaryView::SetHero(const Rec<TarnHeroData>& hero) {
  Hero = hero;
  // GetHeroStatIds reads the role from Hero, so the new record has to be stored before this and
  // mustn't be null.
  StatIds = GetHeroStatIds();
}
void CharacterStatSummaryView::SetTarn(const Rec<TarnTarnData>& tarn) {
  Tarn = tarn;
  StatIds = {CHILD_STAT::PHYSICAL, CHILD_STAT::MAGICAL, CHILD_STAT::MAX_HP};
}
void CharacterStatSummaryView::SetTower(const Rec<TarnTowerData>& tower) {
  Tower = tower;
  StatIds = {CHILD_STAT::PHYSICAL, CHILD_STAT::MAGICAL};
}

void CharacterStatSummaryView::SetCombatScore(StatCalculator& statCalculator) {
  combatScoreKeyText->SetText(Datatable::GetUIText(UITextEnum::CombatScore));
  // The cast drops a fraction: 1234.9 would be passed on as 1234.
  combatScoreValueText->SetText(
      Util::ConvertToPriceMark(static_cast<int64_t>(statCalculator.GetCombatPoint(false))));
}

void CharacterStatSummaryView::SetStats(const StatCalculator& statCalculator) {
  std::string names, values;
  for (const CHILD_STAT stat : StatIds) {
    // The break goes into both texts in the same step, ahead of a further stat, so that names and
    // values stay beside each other and no break trails at the end.
    if (!names.empty()) names += '\n', values += '\n';
    names += Datatable::GetStatNameString(ToInt(STAT_TYPE::CHILD_STAT), ToInt(stat)).value_or("");
    values += statCalculator.GetStatValueString(ToInt(STAT_TYPE::CHILD_STAT), ToInt(stat), false);
  }
  statKeyText->SetText(names);
  statValueText->SetText(values);
}

}  // namespace Tarn
