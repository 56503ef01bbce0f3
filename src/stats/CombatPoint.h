#pragma once
#include <cstdint>
#include <vector>

#include "framework/Record.h"
#include "records/Rows.h"
#include "stats/StatCalculator.h"

namespace Tarn {

struct DeckInfo;

// How strong somebody or something is, as one number.
namespace Util {

// The one that all of these use: set it up and read it at once.
StatCalculator& GetStatCalculator();

// Another player's hero, with that player's cores and research.
double GetHeroCombatPoint(const Rec<TarnHeroData>& hero, const StatCalculator::Cores& cores,
                          const StatCalculator::Levels& researchSkill);
double GetTargetHeroCombatPoint(const DeckInfo& targetDeckInfo, int32_t index);
// The account's cores and research count.
double GetMyHeroCombatPoint(
    const Rec<TarnHeroData>& hero, float statMultiplier = 1,
    const std::vector<Row<Datatable::WorldBossOption>>& worldBossOptions = {});

int64_t GetTarnCombatPoint(const TarnTarnData& tarn, const StatCalculator::Levels& researchSkill,
                           const StatCalculator::Levels* guildResearchSkill = nullptr);
int64_t GetTarnCombatPoint(const TarnSlot& slot, const StatCalculator::Levels& guildResearchSkill);
int64_t GetItemCombatPoint(int32_t idItem);
int64_t GetCoreCombatPoint(const TarnCoreData& core);
// What the core would do for the hero.
int64_t GetCoreCombatWeightPoint(const TarnCoreData& core, const TarnHeroData& hero);

}  // namespace Util
}  // namespace Tarn
