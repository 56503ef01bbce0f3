/*
 * Builds indexes of stages, enemies and rewards, and derives from them what a stage shows: leader,
 * level, images, rewards and combat points. The Parsing functions have to run after their tables
 * are loaded, since the lookups read what they leave. Lookups by stage id fetch the row and mostly
 * hand it to DatatableExtensions. There the functions on a stage pick its leader through
 * EnemyLeaderInfo and pass it to those on an enemy, which go on to its monster and character.
 * Difficulty 0 is normal and 1 is hard.
 */
#include "data/world/StageLookup.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/Lookup.h"
#include "data/SettingData.h"
#include "data/character/CharacterLookup.h"
#include "data/character/EquipmentLookup.h"
#include "data/types/ExplorationTypes.h"
#include "data/types/RewardTypeName.h"
#include "data/world/AreaLookup.h"
#include "framework/SafeMath.h"
#include "records/TarnRewardData.h"
#include "stats/CombatPoint.h"

namespace Tarn::Datatable {

// By search area id, which covers both the area and the difficulty.
Loaded<OrderedMap<int32_t, std::vector<Row<StageData>>>> dtStageDataGroups;
Loaded<OrderedMap<int32_t, std::vector<Row<StageEnemiesInfo>>>> dtStageEnemies;
// By stage id: the random groups that its enemies belong to, each once.
Loaded<OrderedMap<int32_t, std::vector<int32_t>>> dtStageEnemiesRandomGroupIDs;
// The leader that does not depend on a random group.
Loaded<OrderedMap<Row<StageData>, Row<StageEnemiesInfo>>> dtStageData_EnemyLeader;
// By stage, then by random group: the leader of that group.
Loaded<OrderedMap<Row<StageData>, OrderedMap<int32_t, Row<StageEnemiesInfo>>>>
    dtStageData_EnemyRandomLeader;
// By stage id, then by difficulty.
Loaded<OrderedMap<int32_t, OrderedMap<int32_t, std::vector<Row<StageReward>>>>> dtStageRewardList;

void ParsingStageDataGroups() {
  auto& groups = dtStageDataGroups.Rebuild();
  for (const auto& [_, row] : dtStageData) {
    // Extra and world boss stages stay out of the area groups whatever their Advent columns say.
    if (row->Type == EP_CATEGORY::STAGE_EXTRABOSS || row->Type == EP_CATEGORY::STAGE_WORLDBOSS)
      continue;
    // The position is the difficulty handed to GetIDSearchArea, so normal has to stay before hard.
    // A stage offered in both is looked up twice and can land in two groups.
    const int32_t isOffered[] = {row->Advent_Normal, row->Advent_Hard};
    for (int32_t difficulty = 0; difficulty < 2; ++difficulty) {
      if (!isOffered[difficulty]) continue;
      const int32_t idSearch = GetIDSearchArea(row->ValidArea, difficulty);
      // The test comes before the brackets, which would otherwise create a group for an area that
      // was not found.
      if (idSearch > 0) groups[idSearch].push_back(row);
    }
  }
  // After this each group ascends by StageID, whatever the order of the table.
  for (auto it = groups.begin(); it != groups.end(); ++it)
    std::ranges::stable_sort(it.value(), {}, [](auto& row) { return row->StageID; });
}

void ParsingStageEnemiesInfo() {
  auto& enemies = dtStageEnemies.Rebuild();
  auto& groups = dtStageEnemiesRandomGroupIDs.Rebuild();
  for (const auto& [_, row] : dtStageEnemiesInfo) {
    enemies[row->StageID].push_back(row);
    // Group 0 marks an enemy that is there in every group, as IsValid shows, so it is not listed
    // as one to choose from.
    if (row->RandomGroup <= 0) continue;
    auto& ids = groups[row->StageID];
    // Several enemies share a group: rows with groups 1, 1 and 2 leave 1, 2.
    if (std::ranges::find(ids, row->RandomGroup) == ids.end()) ids.push_back(row->RandomGroup);
  }
}

// Sorts the leaders into fixed ones, with group 0, and one for each random group. If two leader
// rows share a stage and group, the later one replaces the earlier.
void ParsingStageDataEnemyLeader() {
  auto& leaders = dtStageData_EnemyLeader.Edit();
  auto& randomLeaders = dtStageData_EnemyRandomLeader.Edit();
  leaders.clear();
  randomLeaders.clear();
  for (const auto& [_, row] : dtStageEnemiesInfo) {
    // The maps are keyed by the stage's row, not its id, so dtStageData has to be loaded as well
    // before this runs.
    auto stage = dtStageData[row->StageID];
    if (!stage || row->Leader != 1) continue;
    if (row->RandomGroup == 0)
      leaders[stage] = row;
    else
      randomLeaders[stage][row->RandomGroup] = row;
  }
}

// Stage first and difficulty second, the order in which GetStageRewards looks them up.
void ParsingStageReward() {
  auto& rewards = dtStageRewardList.Rebuild();
  for (const auto& [_, row] : dtStageReward) rewards[row->StageID][row->Difficulty].push_back(row);
}

int32_t GetStageType(int32_t idStage) {
  auto row = dtStageData[idStage];
  return row ? row->Type : ErrorObject(0, "GetStageType", idStage);
}
int32_t GetStageGrade(int32_t idStage) {
  auto row = dtStageData[idStage];
  return row ? row->Grade : ErrorObject(0, "GetStageGrade", idStage);
}
std::string GetStageEnemyFaceImage(int32_t idStage) {
  auto row = dtStageData[idStage];
  return row ? DatatableExtensions::EnemyFaceImage(row)
             : ErrorObject(std::string(), "GetStageEnemyFaceImage", idStage);
}
std::string GetStageWorldBossImage(int32_t idStage) {
  auto row = dtStageData[idStage];
  return row ? DatatableExtensions::EnemyWorldBossImage(row)
             : ErrorObject(std::string(), "GetStageWorldBossImage", idStage);
}
int32_t GetStageEnemyLevel(int32_t idStage, int32_t difficulty) {
  auto row = dtStageData[idStage];
  return row ? DatatableExtensions::EnemyLevel(row, difficulty)
             : ErrorObject(0, "GetStageEnemyLevel", idStage, difficulty);
}
int32_t GetStageEnemySkillLevel(int32_t idStage, int32_t difficulty) {
  auto row = dtStageData[idStage];
  return row ? DatatableExtensions::EnemySkillLevel(row, difficulty)
             : ErrorObject(0, "GetStageEnemySkillLevel", idStage, difficulty);
}
std::string GetStageEnemyName(int32_t idStage) {
  auto row = dtStageData[idStage];
  return row ? DatatableExtensions::EnemyName(row)
             : ErrorObject(std::string(), "GetStageEnemyName", idStage);
}
// A world boss stage does not count as a boss here. DatatableExtensions::IsBoss holds the same
// rule for a row, so the two have to change together.
bool GetIsBossStage(int32_t idStage) {
  const int32_t type = GetStageType(idStage);
  return type == EP_CATEGORY::STAGE_BOSS || type == EP_CATEGORY::STAGE_EXTRABOSS;
}
int32_t GetMaximumSupportHeroCountByStage(int32_t idStage) {
  auto row = dtStageData[idStage];
  // The name in the log is not the function's own; look for this one when searching logs.
  return row ? DatatableExtensions::MaxSupportHeroNum(row)
             : ErrorObject(0, "GetMaxSupportHeroNumByStage", idStage);
}

// Tells which items a stage can give, not how many: the amount is set to 1 for each.
std::vector<Rec<TarnRewardData>> GetStageRewards(int32_t idStage, int32_t difficulty,
                                                 bool isCardOnly) {
  std::vector<Rec<TarnRewardData>> rewards;
  for (const auto& row : GetDict(GetDict(*dtStageRewardList, idStage), difficulty))
    if (isCardOnly ? row->DisplayOnCard == 1 : row->DisplayOnCard >= 0)
      rewards.push_back(Rec<TarnRewardData>::New(RewardTypeName::Item, row->ItemID, 1));
  return rewards;
}

bool GetStageEnemyLeaderInfo(int32_t idStage, int32_t difficulty, Row<StageEnemiesInfo>& leader,
                             int32_t& grade, int32_t& level, bool& isBoss) {
  // Resetting the outputs before the first check means that a false answer leaves no values from
  // an earlier call in them.
  leader = nullptr, grade = level = 0, isBoss = false;
  auto row = dtStageData[idStage];
  if (!row) return false;
  auto found = DatatableExtensions::EnemyLeaderInfo(row);
  if (!found) return false;
  leader = found;
  // The grade is the stage's own; the Grade function on an enemy gives the monster's instead.
  grade = row->Grade;
  level = DatatableExtensions::Level(found, difficulty);
  isBoss = DatatableExtensions::IsBoss(row);
  return true;
}

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

using Datatable::StageData;
using Datatable::StageEnemiesInfo;

namespace {

// The Role of a character that makes CharType answer BOSS.
constexpr int32_t kBossRole = 6;

// The enemy must not be null, but the answer is null when its EnemyID has no monster, so callers
// test it.
Row<Datatable::MonsterData> MonsterOf(Row<StageEnemiesInfo> enemy) {
  return Datatable::dtMonsterData[enemy->EnemyID];
}
Row<Datatable::CharData> CharOf(Row<StageEnemiesInfo> enemy) {
  auto monster = MonsterOf(enemy);
  // Without a monster this asks for character 0, which is why CharType on an enemy tests the
  // monster first.
  return Datatable::dtCharData[monster ? monster->CharID : 0];
}
// Any difficulty other than 0 and 1 gives 0: with 30 and 45, difficulty 1 gives 45 and difficulty
// 2 gives 0.
int32_t ByDifficulty(int32_t difficulty, int32_t normal, int32_t hard) {
  return difficulty == 0 ? normal : difficulty == 1 ? hard : 0;
}

}  // namespace

// A fixed leader goes before the random ones. Without it the groups take turns by the account's
// search count: with 3 groups and 7 searches, 7 % 3 = 1 picks the second group in the map's order.
// The answer for a stage can therefore change as the player searches on, so it should not be kept
// for long.
Row<StageEnemiesInfo> EnemyLeaderInfo(Row<StageData> stage) {
  if (auto leader = Datatable::GetDict(*Datatable::dtStageData_EnemyLeader, stage)) return leader;
  const auto& groups = Datatable::GetDict(*Datatable::dtStageData_EnemyRandomLeader, stage);
  // Also keeps the remainder below from dividing by zero.
  if (groups.empty()) return nullptr;
  auto account = AccountDataStore::instance();
  // A negative count would become a huge size_t, so it is raised to 0; without an account the
  // first group is taken.
  const int32_t searches = account ? std::max(account->GetCurrentAreaSearchCount(), 0) : 0;
  return groups.nth(static_cast<size_t>(searches) % groups.size())->second;
}

std::string EnemyFaceImage(Row<StageData> stage) {
  auto leader = EnemyLeaderInfo(stage);
  return leader ? FaceImage(leader) : "";
}
std::string EnemyWorldBossImage(Row<StageData> stage) {
  auto leader = EnemyLeaderInfo(stage);
  return leader ? WorldBossImage(leader) : "";
}
// The character is tested here too, so a leader without one gives ENDINDEX, where the overload for
// an enemy would say MONSTER.
CHARACTER_TYPE CharType(Row<StageData> stage) {
  auto leader = EnemyLeaderInfo(stage);
  return leader && CharOf(leader) ? CharType(leader) : CHARACTER_TYPE::ENDINDEX;
}
int32_t EnemyLevel(Row<StageData> stage, int32_t difficulty) {
  auto leader = EnemyLeaderInfo(stage);
  return leader ? Level(leader, difficulty) : 0;
}
int32_t EnemySkillLevel(Row<StageData> stage, int32_t difficulty) {
  auto leader = EnemyLeaderInfo(stage);
  return leader ? SkillLv(leader, difficulty) : 0;
}
std::string EnemyName(Row<StageData> stage) {
  auto leader = EnemyLeaderInfo(stage);
  return leader ? Name(leader) : "";
}
int32_t MaxSupportHeroNum(Row<StageData> stage) {
  const auto& settings = Datatable::settingData;
  // IsBoss goes first because it is also the null test for the stage. The limit itself is
  // included: with BossGradeForSupportHero at 5, grade 5 allows support heroes and grade 4 gives
  // 0.
  if (!IsBoss(stage) || stage->Grade < settings->BossGradeForSupportHero) return 0;
  return settings->MaxSupportHeroNum;
}
bool IsBoss(Row<StageData> stage) {
  return stage &&
         (stage->Type == EP_CATEGORY::STAGE_BOSS || stage->Type == EP_CATEGORY::STAGE_EXTRABOSS);
}
int64_t CombatPoint(Row<StageData> stage, int32_t difficulty) {
  auto leader = EnemyLeaderInfo(stage);
  auto monster = leader ? MonsterOf(leader) : nullptr;
  if (!monster) return 0;
  // World boss stages use group 0 instead of an id made from area, difficulty and grade.
  const int32_t idBonusStatGroup = stage->Type == EP_CATEGORY::STAGE_WORLDBOSS
                                       ? 0
                                       : BonusStatGroupID(leader, stage->ValidArea, difficulty);
  auto& stats = Util::GetStatCalculator();
  // The calculator works on what SetData gives it, so this has to precede GetCombatPoint. The
  // result is then cut to a whole number, not rounded.
  stats.SetData(leader, monster, difficulty, idBonusStatGroup);
  return ZU::Util::Truncate<int64_t>(stats.GetCombatPoint(true));
}

std::string FaceImage(Row<StageEnemiesInfo> enemy) {
  auto row = CharOf(enemy);
  return row ? row->FaceImage : "";
}
std::string WorldBossImage(Row<StageEnemiesInfo> enemy) {
  auto row = CharOf(enemy);
  return row ? row->WorldBossImage : "";
}
// No monster gives ENDINDEX, while a monster whose character is missing still counts as MONSTER.
CHARACTER_TYPE CharType(Row<StageEnemiesInfo> enemy) {
  if (!MonsterOf(enemy)) return CHARACTER_TYPE::ENDINDEX;
  auto row = CharOf(enemy);
  return row && row->Role == kBossRole ? CHARACTER_TYPE::BOSS : CHARACTER_TYPE::MONSTER;
}

// The levels are in the enemy's own row, yet they count only if its monster exists; otherwise the
// level is 0.
int32_t Level(Row<StageEnemiesInfo> enemy, int32_t difficulty) {
  return MonsterOf(enemy) ? ByDifficulty(difficulty, enemy->LevelNormal, enemy->LevelHard) : 0;
}
int32_t Rank(Row<StageEnemiesInfo> enemy, int32_t difficulty) {
  return MonsterOf(enemy) ? ByDifficulty(difficulty, enemy->RankNormal, enemy->RankHard) : 0;
}
int32_t SkillLv(Row<StageEnemiesInfo> enemy, int32_t difficulty) {
  // Keeps a setting of 0 or less from dividing by zero or turning the level negative.
  const int32_t divisor = std::max(Datatable::settingData->MonsterSkillLevelDivisor, 1);
  // Whole division, then one more, so the lowest skill level is 1: with a divisor of 10, level 9
  // gives 1 and level 25 gives 3.
  return Level(enemy, difficulty) / divisor + 1;
}
std::string Name(Row<StageEnemiesInfo> enemy) {
  auto monster = MonsterOf(enemy);
  return monster ? monster->Name() : "";
}
int32_t Grade(Row<StageEnemiesInfo> enemy) {
  auto monster = MonsterOf(enemy);
  return monster ? monster->Grade : 0;
}
int32_t StatDataID(Row<StageEnemiesInfo> enemy) {
  auto monster = MonsterOf(enemy);
  return monster ? monster->StatDataID : 0;
}

// Gives in one call what Level, Rank and PrevEquipTree give apart, plus evo, with a single monster
// lookup. Without a monster the outputs stay at 0 and null.
void LevelEvoRank(Row<StageEnemiesInfo> enemy, int32_t difficulty, int32_t& level, int32_t& evo,
                  int32_t& rank, Row<Datatable::EquipTree>& prevEquipTree) {
  level = evo = rank = 0, prevEquipTree = nullptr;
  auto monster = MonsterOf(enemy);
  if (!monster) return;
  level = ByDifficulty(difficulty, enemy->LevelNormal, enemy->LevelHard);
  evo = ByDifficulty(difficulty, enemy->EvoNormal, enemy->EvoHard);
  rank = ByDifficulty(difficulty, enemy->RankNormal, enemy->RankHard);
  // Asks for the tree of the rank below: an enemy of rank 4 gets that of rank 3. The rank must be
  // set before this line.
  prevEquipTree = Datatable::GetEquipTree(monster->ItemTreeID, rank - 1);
}
Row<Datatable::EquipTree> PrevEquipTree(Row<StageEnemiesInfo> enemy, int32_t difficulty) {
  return PrevEquipTreeByRank(enemy, Rank(enemy, difficulty));
}
// For callers that already have a rank, which need not be the enemy's own.
Row<Datatable::EquipTree> PrevEquipTreeByRank(Row<StageEnemiesInfo> enemy, int32_t rank) {
  auto monster = MonsterOf(enemy);
  return monster ? Datatable::GetEquipTree(monster->ItemTreeID, rank - 1) : nullptr;
}

int32_t MonsterGradeDataID(Row<StageEnemiesInfo> enemy, int32_t idArea, int32_t difficulty) {
  auto stage = Datatable::dtStageData[enemy->StageID];
  if (!stage || !MonsterOf(enemy)) return 0;
  const int32_t boss = CharType(enemy) == CHARACTER_TYPE::BOSS ? 10 : 0;
  // Packs the parts into decimal places: area 3, hard, a boss and stage grade 5 give 3000 + 100 +
  // 10 + 5 = 3115. Ids stay distinct only while the grade is below 10, since a grade of 10 would
  // look like the boss mark.
  return idArea * 1000 + difficulty * 100 + boss + stage->Grade;
}
// The same id with its sign turned, so 3115 becomes -3115; a missing stage or monster stays 0.
int32_t BonusStatGroupID(Row<StageEnemiesInfo> enemy, int32_t idArea, int32_t difficulty) {
  return -MonsterGradeDataID(enemy, idArea, difficulty);
}

// Tells whether the enemy takes part in a fight with the chosen random group. Group 0 joins each
// of them, while an enemy of group 2 joins only when idRandomGroup is 2. It must also be offered
// at that difficulty; one other than 0 and 1 lets nobody in.
bool IsValid(Row<StageEnemiesInfo> enemy, int32_t difficulty, int32_t idRandomGroup) {
  if (enemy->RandomGroup != 0 && enemy->RandomGroup != idRandomGroup) return false;
  return ByDifficulty(difficulty, enemy->AdventNormal, enemy->AdventHard) != 0;
}

}  // namespace Tarn::DatatableExtensions
