/*
 * Answers questions about one search area, mostly by combining its idSearch with the data tables
 * and the account's heroes, buffs and clear flags. The cards of the last search are told their
 * area as they are added. For dungeons the answers turn on nowFloor and the targets kept by floor,
 * where a missing entry means that the floor has no target.
 */
#include "records/TarnAreaData.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/world/AreaLookup.h"
#include "data/world/DungeonLookup.h"
#include "framework/Fields.h"
#include "framework/SafeMath.h"
#include "records/TarnEPBaseRaidData.h"
#include "records/TarnEPData.h"
#include "records/TarnEPPVPData.h"
#include "records/TarnHeroData.h"
#include "records/TarnSearchBuff.h"

namespace Tarn {

// The fields leave out idSearch, which SetKey takes from the key of the area's entry.
ZU_FIELDS(TarnDungeonTargetData, id, clear, reward)
ZU_FIELDS(TarnExtraBoss, point, clear)
ZU_FIELDS(TarnAreaData, count, exboss, eps, nowFloor, nextFloor, clear, target)

TarnAreaData::TarnAreaData() { eps.newDelegate.Add(this, &TarnAreaData::OnNewEPS); }

// Copies the id as it is at that moment, so the key has to be set before cards are added.
void TarnAreaData::OnNewEPS(int32_t, Rec<TarnEPData> epData) { epData->idSearch = idSearch; }

int32_t TarnAreaData::idArea() const { return Datatable::GetIDArea(idSearch); }
int32_t TarnAreaData::difficulty() const { return Datatable::GetAreaDifficulty(idSearch); }

int32_t TarnAreaData::maxNormalEP() const {
  return Datatable::GetMaxNormalExplorationCard(idSearch);
}

// Also true when no cards are laid out.
bool TarnAreaData::isAllClear() const {
  return std::ranges::all_of(eps, [](auto& ep) { return ep.second->clear; });
}

int32_t TarnAreaData::explorationPower() const {
  if (Datatable::GetMaxExtraExplorationCard(idSearch) < 1) return -1;
  // Twice the heroes' summed rank over the area's rank, less 5: a sum of 30 in an area of rank 6
  // gives 60 / 6 - 5 = 5. The buff is added before the limits apply, so it can't lift the power
  // beyond the maximum.
  int32_t power =
      ZU::Util::Divide(2 * allHeroExplorationRank(), Datatable::GetAreaRank(idSearch)) - 5;
  if (auto buff = AccountDataStore::instance()->GetSearchBuffByType(SB_ELIXIR_TYPE::SEARCH_ABILITY))
    power += ZU::Util::Truncate(buff->value);
  return std::max(Datatable::settingData->MinimumExplorationPower,
                  std::min(power, Datatable::settingData->MaximumExplorationPower));
}

// A hero counts at most the area's rank.
int32_t TarnAreaData::allHeroExplorationRank() const {
  // In an area of rank 5, heroes of rank 7 and 3 add 5 + 3 = 8. Heroes away on a gathering
  // dispatch add nothing.
  const int32_t rank = Datatable::GetAreaRank(idSearch);
  int32_t sum = 0;
  for (const auto& [id, hero] : AccountDataStore::instance()->heroes)
    if (!hero->isGatherDispatch()) sum += std::min(hero->rank, rank);
  return sum;
}

int32_t TarnAreaData::idBossStage() const { return Datatable::GetAreaBossStage(idSearch); }

// Reads the account's flag, not the clear field of this record.
bool TarnAreaData::isClearArea() const {
  return AccountDataStore::instance()->IsExistAreaClearFlag(idSearch);
}

bool TarnAreaData::isDungeon() const { return Datatable::GetIDDungeon(idSearch) > 0; }

std::string TarnAreaData::floorName() const {
  return Datatable::GetUIText(UITextEnum::COMMON_DUNGEON_FLOOR, nowFloor);
}

std::string TarnAreaData::floorNameWithoutPrefix() const {
  return Datatable::GetUIText(UITextEnum::COMMON_DUNGEON_FLOOR_ONLY, nowFloor);
}

// The boss floor is one with a target and none on the floor after it. With targets on floors 1 to
// 10, only floor 10 qualifies.
bool TarnAreaData::isBossFloor() const {
  return target.contains(nowFloor) && !target.contains(nowFloor + 1);
}

bool TarnAreaData::isFinalBossFloor() const {
  return isBossFloor() &&
         idSearch == Datatable::GetDungeonFinalSearchID(Datatable::GetIDDungeon(idSearch));
}

bool TarnAreaData::isClearTarget() const {
  auto now = target.Get(nowFloor);
  return now && now->clear != 0;
}

bool TarnAreaData::isExistTargetReward() const {
  // The first test has already found the floor's target, so at() can't miss; the order of the two
  // matters.
  return isClearTarget() && target.at(nowFloor)->reward == 0;
}

int32_t TarnAreaData::curTarget() const {
  auto now = target.Get(nowFloor);
  return now ? now->id : 0;
}

// 0 stands both for a beaten target and for a floor without one; curTarget tells them apart.
int32_t TarnAreaData::validTarget() const { return isClearTarget() ? 0 : curTarget(); }

}  // namespace Tarn
