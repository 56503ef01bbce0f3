/*
 * Declares a view that holds a character's record and the list of stats to print for it, with the
 * texts it fills from a StatCalculator.
 */
#pragma once
#include <vector>

#include "data/types/CharacterTypes.h"
#include "data/types/StatTypes.h"
#include "framework/Record.h"
#include "ui/QXText.h"

namespace Tarn {

class StatCalculator;
struct TarnHeroData;
struct TarnTarnData;
struct TarnTowerData;

// The combat score and the stats that matter most for the character: first say whose, then give the
// computed stats.
class CharacterStatSummaryView : public Component {
  SCENE_CLASS(CharacterStatSummaryView, Component)
 public:
  // Replaced as a whole by each of the three setters below. Its order is the order of the lines.
  std::vector<CHILD_STAT> StatIds;
  // A setter fills its own record and leaves the other two alone, so a filled record doesn't prove
  // that it was set last.
  Rec<TarnHeroData> Hero;
  Rec<TarnTarnData> Tarn;
  Rec<TarnTowerData> Tower;

  void SetHero(const Rec<TarnHeroData>& hero);
  void SetTarn(const Rec<TarnTarnData>& tarn);
  void SetTower(const Rec<TarnTowerData>& tower);
  // Needs Hero to be set; StatIdsOf works from a role alone.
  std::vector<CHILD_STAT> GetHeroStatIds() const;
  static std::vector<CHILD_STAT> StatIdsOf(ROLE role);  // of heroes

  void SetCombatScore(StatCalculator& statCalculator);
  void SetStats(const StatCalculator& statCalculator);

  Ref<QXText> CombatScoreKeyText() const { return combatScoreKeyText; }
  Ref<QXText> CombatScoreValueText() const { return combatScoreValueText; }
  Ref<QXText> StatKeyText() const { return statKeyText; }
  Ref<QXText> StatValueText() const { return statValueText; }

 private:
  Ref<QXText> combatScoreKeyText, combatScoreValueText, statKeyText, statValueText;
};

}  // namespace Tarn
