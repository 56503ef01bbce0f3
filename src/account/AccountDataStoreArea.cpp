// Areas of the exploration map, their cards and stars, fever and dungeons.
#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/Lookup.h"
#include "data/SettingData.h"
#include "data/items/CraftTables.h"
#include "data/items/ItemTables.h"
#include "data/types/RewardTypeName.h"
#include "data/world/AreaLookup.h"
#include "data/world/AreaTables.h"
#include "data/world/DungeonLookup.h"
#include "data/world/QuestLookup.h"
#include "data/world/StageLookup.h"
#include "data/world/StageTables.h"
#include "records/TarnAreaData.h"
#include "records/TarnClientData.h"
#include "records/TarnEPData.h"
#include "records/TarnSearchBuff.h"
#include "records/TarnStageLogData.h"
#include "records/TarnUserData.h"
#include "server/ExplorationRequests.h"
#include "server/TarnHandler.h"

namespace Tarn {

using Datatable::settingData;

// Answers questions about the areas of the exploration map by joining the records held per search
// id in areas, the stage logs with their stars, and the static tables. A map area and a difficulty
// (0 or 1) together give a search id, and the account has the area when it holds either one.
// Questions about an area that isn't held mostly read a fresh record from GetAreaData, so callers
// need no null check. DoSearchArea is the one method here that sends a request: it notes the state
// beforehand, compares it with the state after the reply and reports the difference to quests and
// caller.
bool AccountDataStore::IsExistAreaByArea(int32_t area) const {
  return IsExistArea(Datatable::GetIDSearchArea(area, 0)) ||
         IsExistArea(Datatable::GetIDSearchArea(area, 1));
}

// An area already held can't be unlocked again. Hard rows are checked first, so a hard dungeon row
// meets the hard limit too; a normal dungeon row skips the limit and depends only on its
// prerequisite. With OpenedAreaNormal at 8, a normal row of area 9 is refused, while a normal
// dungeon row of area 9 goes on to the last check.
bool AccountDataStore::IsPossibleUnlockArea(int32_t idSearch) const {
  auto row = Datatable::dtSearch_Area[idSearch];
  if (!row || IsExistArea(idSearch)) return false;
  const bool isHard = row->Difficulty == StageDifficulty::Hard;
  if (isHard) {
    if (row->Area > settingData->OpenedAreaHard) return false;
    // Hard also needs the clear flag of the same map area at difficulty 0, on top of the
    // prerequisite below.
    if (!IsExistAreaClearFlag(Datatable::GetIDSearchArea(row->Area, 0))) return false;
  } else if (row->Difficulty == StageDifficulty::Normal && row->DungeonID == 0) {
    if (row->Area > settingData->OpenedAreaNormal) return false;
  }
  // A SearchIDForUnlock of 0 means that the row has no prerequisite.
  return row->SearchIDForUnlock == 0 || IsExistAreaClearFlag(row->SearchIDForUnlock);
}

// One hard area in the account is enough; the tables are asked only when there is none.
bool AccountDataStore::IsShowHardMode() const {
  for (const auto& [id, area] : areas)
    if (area->difficulty() == ToInt(StageDifficulty::Hard)) return true;
  return Datatable::IsExistPossibleUnlockSearchArea(ToInt(StageDifficulty::Hard));
}

bool AccountDataStore::IsExistAreaClearFlag(int32_t idSearch) const {
  return clientData->areaClearFlags.contains(idSearch);
}

bool AccountDataStore::IsPossibleUnlockArena() const {
  return IsExistAreaClearFlag(settingData->ArenaSearchIDForUnlock);
}

bool AccountDataStore::IsPossibleUnlockDuel() const {
  return IsExistAreaClearFlag(settingData->DuelSearchIDForUnlock);
}

// True only between the first star on the boss stage and the setting of the clear flag; once the
// flag is there the answer is false again. To learn whether an area was ever cleared, ask
// IsExistAreaClearFlag. A boss stage without a log gives -1 stars and so fails the test as well.
bool AccountDataStore::IsClearArea(int32_t idSearch) const {
  return !IsExistAreaClearFlag(idSearch) &&
         GetStageStar(idSearch, Datatable::GetAreaBossStage(idSearch)) > 0;
}

bool AccountDataStore::IsExistEps(int32_t idSearch) const {
  auto area = areas.Get(idSearch);
  return area && !area->eps.empty();
}

// Falls back to the user's last search while no current one is set. That id can be below 1 as
// well, which is why the dungeon checks test for it before asking the tables.
int32_t AccountDataStore::GetCurrentIDSearch() const {
  return idSearchCurrent >= 1 ? idSearchCurrent : user->idSearchLast;
}

bool AccountDataStore::IsCurrentDungeonSearch() const {
  const int32_t current = GetCurrentIDSearch();
  return current >= 1 && Datatable::GetIDDungeon(current) > 0;
}

// Unlike the overload without an argument, this one doesn't demand a dungeon id above 0, so pass
// the id of a real dungeon.
bool AccountDataStore::IsCurrentDungeonSearch(int32_t idDungeon) const {
  const int32_t current = GetCurrentIDSearch();
  return current >= 1 && Datatable::GetIDDungeon(current) == idDungeon;
}

int32_t AccountDataStore::GetCurrentIDArea() const {
  return Datatable::GetIDArea(GetCurrentIDSearch());
}

Rec<TarnEPData> AccountDataStore::GetAreaEP(int32_t idSearch, int32_t epNum) const {
  auto area = areas.Get(idSearch);
  return area ? area->eps.Get(epNum) : nullptr;
}

// Not null, but a record made for an unknown id isn't put into areas: what is written to it is
// lost. Use areas.Get where a missing area must be told from an empty one.
Rec<TarnAreaData> AccountDataStore::GetAreaData(int32_t idSearch) const {
  auto area = areas.Get(idSearch);
  return area ? area : Rec<TarnAreaData>::New();
}

int32_t AccountDataStore::GetAreaSearchCount(int32_t idSearch) const {
  return GetAreaData(idSearch)->count;
}

// ----- cards of the current area -----

bool AccountDataStore::IsFindEP(const std::function<bool(const Rec<TarnEPData>&)>& check) const {
  // The record returned lasts to the end of the statement, which covers the whole walk over its
  // cards.
  return std::ranges::any_of(GetAreaData(GetCurrentIDSearch())->eps,
                             [&](auto& ep) { return check(ep.second); });
}

// Both IsFindStageEP and IsFindDefeatStageEP rest on this list, so a further category of stage
// cards has to be added here to be found by either.
static bool IsStageCard(const TarnEPData& ep) {
  return ep.category == EP_CATEGORY::STAGE_MONSTER || ep.category == EP_CATEGORY::STAGE_BOSS ||
         ep.category == EP_CATEGORY::STAGE_EXTRABOSS ||
         ep.category == EP_CATEGORY::STAGE_DUNGEON_TARGET;
}

// The category is tested along with the value because other cards use the same field for other
// ids, such as a treasure chest's.
bool AccountDataStore::IsFindStageEP(int32_t value) const {
  return IsFindEP([&](auto& ep) { return IsStageCard(*ep) && ep->value == value; });
}

// Looks for a stage that was lost at least once and still isn't cleared.
bool AccountDataStore::IsFindDefeatStageEP() const {
  return IsFindEP(
      [](auto& ep) { return IsStageCard(*ep) && ep->failBattleCount > 0 && !ep->clear; });
}

bool AccountDataStore::IsFindNPCEP(int32_t value) const {
  return IsFindEP([&](auto& ep) { return ep->category == EP_CATEGORY::NPC && ep->value == value; });
}

bool AccountDataStore::IsFindSubQuestEP() const {
  return IsFindEP([&](auto& ep) { return IsSubQuestTarget(ep); });
}

// The grade isn't on the card: its value is the key of a chest row, and a card whose row is
// missing doesn't match.
bool AccountDataStore::IsFindTreasureNormalEP(int32_t grade) const {
  return IsFindEP([&](auto& ep) {
    if (ep->category != EP_CATEGORY::TREASURE_NORMAL) return false;
    auto chest = Datatable::dtTreasureChest[ep->value];
    return chest && chest->Grade == grade;
  });
}

// A card is the extra one when its key equals maxNormalEP() of the area. Dungeon searches are
// ruled out before the cards are looked at.
bool AccountDataStore::IsFindExtraEP() const {
  if (IsCurrentDungeonSearch()) return false;
  auto area = GetAreaData(GetCurrentIDSearch());
  return area->eps.contains(area->maxNormalEP());
}

// Answers true once per category. The category is remembered only after a card was found, so
// asking too early costs nothing, but a second caller asking for the same category gets false.
bool AccountDataStore::IsCheckFirstFindEP(EP_CATEGORY category) {
  if (m_CheckedFirstFindEPEvent.contains(category)) return false;
  if (!IsFindEP([&](auto& ep) { return ep->category == category; })) return false;
  m_CheckedFirstFindEPEvent.insert(category);
  return true;
}

// ----- stars and main quests -----

int32_t AccountDataStore::GetStageStar(int32_t idSearch, int32_t idStage) const {
  auto log = stageLogs.Get(idSearch);
  auto stage = log ? log->stage.Get(idStage) : nullptr;
  return stage ? stage->stageStar : -1;
}

int32_t AccountDataStore::GetMaxStageStar(int32_t idSearch) const {
  return 3 *
         static_cast<int32_t>(Datatable::GetDict(*Datatable::dtStageDataGroups, idSearch).size());
}

// Key -1 holds the total, 0 the bosses and the other keys the grades of monster stages. Two grade
// 1 monsters with 3 and 2 stars and a boss with 1 give 6 under -1, 5 under 1 and 1 under 0. Stages
// of other types add to the total alone, so the grades needn't add up to it.
static OrderedMap<int32_t, int32_t> SumByGrade(int32_t idSearch, auto starsOf) {
  OrderedMap<int32_t, int32_t> stars;
  for (const auto& stage : Datatable::GetDict(*Datatable::dtStageDataGroups, idSearch)) {
    const int32_t count = starsOf(*stage);
    // A stage without a log counts -1 and would otherwise take a star off the total. A grade with
    // no logged stage therefore gets no key at all.
    if (count < 0) continue;
    stars[-1] += count;
    if (stage->Type == EP_CATEGORY::STAGE_MONSTER) stars[stage->Grade] += count;
    if (stage->Type == EP_CATEGORY::STAGE_BOSS) stars[0] += count;
  }
  return stars;
}

OrderedMap<int32_t, int32_t> AccountDataStore::GetMaxStageStarByGrade(int32_t idSearch) const {
  return SumByGrade(idSearch, [](auto&) { return 3; });
}

OrderedMap<int32_t, int32_t> AccountDataStore::GetStageStarByGrade(int32_t idSearch) const {
  return SumByGrade(idSearch, [&](auto& stage) { return GetStageStar(idSearch, stage.StageID); });
}

// When no stage is logged the key -1 is absent and the index operator yields 0, as the sums in
// SumByGrade also rely on.
int32_t AccountDataStore::GetGainStageStar(int32_t idSearch) const {
  return GetStageStarByGrade(idSearch)[-1];
}

int32_t AccountDataStore::GetMaxMainQuestDungeonCount(int32_t idSearch) const {
  return static_cast<int32_t>(GetAreaData(idSearch)->target.size());
}

int32_t AccountDataStore::GetClearMainQuestDungeonCount(int32_t idSearch) const {
  return static_cast<int32_t>(std::ranges::count_if(
      GetAreaData(idSearch)->target, [](auto& target) { return target.second->clear > 0; }));
}

// Dungeons take their main quests from the targets in the area record, other areas from the table.
// GetClearMainQuestCount has to split the same way, or the cleared number and the maximum would
// count different things.
int32_t AccountDataStore::GetMaxMainQuestCount(int32_t idSearch) const {
  if (Datatable::GetIDDungeon(idSearch) > 0) return GetMaxMainQuestDungeonCount(idSearch);
  return static_cast<int32_t>(
      Datatable::GetDict(*Datatable::mainQuestStageIDGroup, idSearch).size());
}

int32_t AccountDataStore::GetClearMainQuestCount(int32_t idSearch) const {
  if (Datatable::GetIDDungeon(idSearch) > 0) return GetClearMainQuestDungeonCount(idSearch);
  return static_cast<int32_t>(std::ranges::count_if(
      Datatable::GetDict(*Datatable::mainQuestStageIDGroup, idSearch),
      [&](auto& quest) { return GetStageStar(idSearch, quest.idStage) > 0; }));
}

// ----- fever -----

bool AccountDataStore::IsMaxFeverStar() const { return user->fever.isMaxFeverStar(); }

bool AccountDataStore::IsFeverArea(int32_t idSearch, bool isBySaveCount) const {
  const auto& fever = user->fever;
  return idSearch == fever.idSearch && (isBySaveCount ? fever.saveCount : fever.count) > 0;
}

// The area named in the fever record takes its state from there. Any other area can be Ready only
// if it is the user's best one and the stars are full.
FeverState AccountDataStore::GetFeverState(int32_t idSearch) const {
  if (idSearch == user->fever.idSearch) return user->fever.state();
  return idSearch == user->idSearchBest && IsMaxFeverStar() ? FeverState::Ready
                                                            : FeverState::Normal;
}

// ----- dungeons -----

int32_t AccountDataStore::GetDungeonNowFloor(int32_t idSearch) const {
  return GetAreaData(idSearch)->nowFloor;
}

int32_t AccountDataStore::GetDungeonNextFloor(int32_t idSearch) const {
  return GetAreaData(idSearch)->nextFloor;
}

std::string AccountDataStore::GetDungeonFloorName(int32_t idSearch) const {
  auto area = areas.Get(idSearch);
  return area ? area->floorName() : "";
}

std::string AccountDataStore::GetDungeonFloorNameWithoutPrefix(int32_t idSearch) const {
  auto area = areas.Get(idSearch);
  return area ? area->floorNameWithoutPrefix() : "";
}

int32_t AccountDataStore::GetDungeonTarget(int32_t idSearch) const {
  return GetAreaData(idSearch)->curTarget();
}

bool AccountDataStore::IsExistDungeonTarget(int32_t idSearch) const {
  return !GetAreaData(idSearch)->target.empty();
}

// Both are needed: a cleared target on a lower floor doesn't finish the dungeon, nor does reaching
// the boss floor with the target open.
bool AccountDataStore::IsClearDungeon(int32_t idSearch) const {
  auto area = GetAreaData(idSearch);
  return area->isClearTarget() && area->isBossFloor();
}

bool AccountDataStore::IsExistDungeonTargetReward(int32_t idSearch) const {
  return GetAreaData(idSearch)->isExistTargetReward();
}

// The area comes from the card, not from the current search, so cards of other areas can be tested
// too.
bool AccountDataStore::IsDungeonTarget(const Rec<TarnEPData>& epData) const {
  return epData && epData->category == EP_CATEGORY::STAGE_DUNGEON_TARGET &&
         epData->value == GetAreaData(epData->idSearch)->validTarget();
}

// Goes through the floors in the order of the table and returns the first with a target, or null
// when there is none.
Rec<TarnAreaData> AccountDataStore::GetCurrentDungeonArea(int32_t idDungeon) const {
  for (const int32_t idSearch : Datatable::GetDungeonFloorSearchIDs(idDungeon))
    if (IsExistDungeonTarget(idSearch)) return areas.Get(idSearch);
  return nullptr;
}

// ----- the search -----

void AccountDataStore::DoSearchArea(int32_t idSearch, bool isReset,
                                    Action<bool, bool, bool> successAction) {
  // Floor, stars and target are read before the request, since the reply changes the store and the
  // comparison needs the old values. The lambda keeps copies of them.
  const int32_t floor = GetDungeonNowFloor(idSearch), stars = user->fever.star;
  const bool hadTarget = IsExistDungeonTarget(idSearch);
  std::vector<int32_t> buffs;
  // A buff on its last use may be down to 0 after the search, so the active ones are collected
  // now.
  for (const auto& [type, buff] : searchBuff)
    if (buff->count > 0) buffs.push_back(type);

  TarnHandler::doSearchArea(idSearch)->SetSuccessAction(Bound(this, [=, this] {
    using enum DAILY_QUEST_OBJECTIVE;
    for (const int32_t type : buffs) UpdateDailyQuestAction(COUNT_BUFF_SEARCH, 1, type);
    if (IsFeverArea(idSearch, true)) UpdateDailyQuestAction(COUNT_FEVER_SEARCH, 1, 0);
    // Only a rise is reported: from 4 stars to 6 counts 2, while a number that stayed or fell
    // counts nothing.
    if (const int32_t gain = user->fever.star - stars; gain > 0)
      UpdateDailyQuestAction(COUNT_FEVER_STAR, gain, 0);
    UpdateDailyQuestAction(COUNT_SEARCH, 1, 0);

    const bool isLevelUp = GetRewardByType(RewardTypeName::LevelUp) && IsStackedTreasureChest();
    const bool isFeverReady = static_cast<bool>(GetRewardByType(RewardTypeName::FeverReady));
    // A floor is new after a reset, when its number changed, or when a target appeared where there
    // was none, even if the number is the same.
    const bool isNewFloor = isReset || GetDungeonNowFloor(idSearch) != floor ||
                            (!hadTarget && IsExistDungeonTarget(idSearch));

    // Counted by map area, not by search id, so both difficulties of an area serve the same sub
    // quest.
    UpdateSubQuestAction(QUEST_OBJECTIVE::SEARCH_COUNT, Datatable::GetIDArea(idSearch), 1);
    // The caller is told last, after the quest data was updated and CheckQuest ran, so it finds
    // the quests up to date.
    RunQuestClientDataUpdate(Bound(this, [=, this] {
      CheckQuest();
      successAction(isLevelUp, isFeverReady, isNewFloor);
    }));
  }));
}

}  // namespace Tarn
