/*
 * Turns heroes, tarns, items and cores into a single strength number. Each function loads its
 * subject into one shared StatCalculator, has it compute all stats and returns the weighted sum.
 * Loading replaces the previous subject, so calls must not be interleaved.
 */
#include "stats/CombatPoint.h"

#include "account/AccountDataStore.h"
#include "engine/MainThread.h"
#include "framework/SafeMath.h"
#include "records/DeckInfo.h"
#include "records/GuildBattleData.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"

namespace Tarn::Util {

using ZU::Util::Truncate;

StatCalculator& GetStatCalculator() {
  // Made on first use and not deleted, so it can still be used while other statics are destroyed.
  static auto* statCalculator = new StatCalculator;
  return *statCalculator;
}

// Assigns a fresh calculator into the same object: references stay good, and the records of the
// last subject are let go.
static const OnResetWorld reset([] { GetStatCalculator() = {}; });

static int64_t WholeCombatPoint() {
  return Truncate<int64_t>(GetStatCalculator().GetCombatPoint(true));
}

double GetHeroCombatPoint(const Rec<TarnHeroData>& hero, const StatCalculator::Cores& cores,
                          const StatCalculator::Levels& researchSkill) {
  // Cores and research are read during SetData, so both maps need to live only as long as this
  // call.
  GetStatCalculator().SetData(hero, {.coreInventory = &cores, .researchSkills = &researchSkill});
  return GetStatCalculator().GetCombatPoint(true);
}

double GetTargetHeroCombatPoint(const DeckInfo& deck, int32_t index) {
  auto hero = deck.GetHeroDataByIndex(index);
  // A place without a hero counts 0.
  return hero ? GetHeroCombatPoint(hero, deck.core, deck.researchSkill) : 0;
}

double GetMyHeroCombatPoint(const Rec<TarnHeroData>& hero, float statMultiplier,
                            const std::vector<Row<Datatable::WorldBossOption>>& options) {
  const auto store = AccountDataStore::instance();
  GetStatCalculator().SetData(hero, {.coreInventory = &store->core->inventory,
                                     .researchSkills = &store->researchSkill,
                                     .statMultiplier = statMultiplier,
                                     .worldBossOptions = options});
  return GetStatCalculator().GetCombatPoint(true);
}

int64_t GetTarnCombatPoint(const TarnTarnData& tarn, const StatCalculator::Levels& researchSkill,
                           const StatCalculator::Levels* guildResearchSkill) {
  // A null guildResearchSkill also means that the tarn is not computed as a guild tarn, so it gets
  // no GBTarnHpBoost.
  GetStatCalculator().SetData(tarn, &researchSkill, guildResearchSkill);
  return WholeCombatPoint();
}

int64_t GetTarnCombatPoint(const TarnSlot& slot, const StatCalculator::Levels& guildResearchSkill) {
  GetStatCalculator().SetData(slot, &slot.researchSkill, &guildResearchSkill);
  return WholeCombatPoint();
}

int64_t GetItemCombatPoint(int32_t idItem) {
  GetStatCalculator().SetItemData(idItem);
  return WholeCombatPoint();
}

static Rec<TarnCoreData> CopyOf(const TarnCoreData& core) {
  auto copy = Rec<TarnCoreData>::New();
  copy->Clone(core);
  return copy;
}

int64_t GetCoreCombatPoint(const TarnCoreData& core) {
  GetStatCalculator().SetCoreData(CopyOf(core));
  return WholeCombatPoint();
}

int64_t GetCoreCombatWeightPoint(const TarnCoreData& core, const TarnHeroData& hero) {
  auto copy = CopyOf(core);
  // Written to the copy, so the caller's core keeps its own hero. For an equipped core, the
  // options are checked against this hero.
  copy->useHero = hero.idHero;
  GetStatCalculator().SetCoreData(copy);
  return Truncate<int64_t>(GetStatCalculator().GetCombatWeightPoint(hero));
}

}  // namespace Tarn::Util
