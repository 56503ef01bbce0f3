// Achievements, the guild, cores, PvP, NPCs and chests.
#include <algorithm>
#include <limits>

#include "account/AccountDataStore.h"
#include "data/base_guild_pvp/BuildingTables.h"
#include "data/world/AchievementLookup.h"
#include "data/world/AchievementTables.h"
#include "engine/Log.h"
#include "framework/Fields.h"
#include "records/AccountRecords.h"
#include "records/GuildBattleLogData.h"
#include "records/GuildData.h"
#include "records/PvpLog.h"
#include "records/RankingRecords.h"
#include "records/TarnAreaData.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"
#include "records/TarnNPCData.h"
#include "records/TarnRaceBattleChestData.h"
#include "records/TarnSearchBuff.h"
#include "records/TarnStageLogData.h"
#include "records/TarnUserData.h"
#include "records/WorldBossRecords.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"

namespace Tarn {

using Datatable::dtAchievement;

// ----- achievements: three steps each; the server keeps the progress of missions -----

int32_t AccountDataStore::GetAchievementClearLevel(int32_t idAchievement) const {
  // The row decides where the level is kept: missions have it in dungeonMission, the others in
  // achievement. An id without a row, or a mission without a record, is at level 0.
  auto row = dtAchievement[idAchievement];
  if (!row) return 0;
  if (!row->IsMission) return achievement.Get(idAchievement);
  auto mission = dungeonMission.Get(idAchievement);
  return mission ? mission->level : 0;
}

// The amount the present step asks for. Level 0 reads ClearVal_0 and level 1 ClearVal_1; from
// level 2 on it stays at ClearVal_2, also after the last step.
int32_t AccountDataStore::GetAchievementClearValue(int32_t idAchievement) const {
  auto row = dtAchievement[idAchievement];
  if (!row) return 0;
  const int32_t level = GetAchievementClearLevel(idAchievement);
  return level <= 0 ? row->ClearVal_0 : level == 1 ? row->ClearVal_1 : row->ClearVal_2;
}

// A mission's progress comes from its record. The rest is worked out from the account at the
// moment of the call, so nothing has to be kept in step; types the switch doesn't list give 0.
int32_t AccountDataStore::GetAchievementProgressValue(int32_t idAchievement) const {
  auto row = dtAchievement[idAchievement];
  if (!row) return 0;
  if (row->IsMission) {
    auto mission = dungeonMission.Get(idAchievement);
    return mission ? mission->count : 0;
  }
  const auto sum = [](const auto& entries, auto countOf) {
    int32_t total = 0;
    for (const auto& [key, entry] : entries) total += countOf(*entry);
    return total;
  };
  switch (To<ACHIEVEMENT_TYPE>(row->AchievementType)) {
    case ACHIEVEMENT_TYPE::MASTER_LV:
      return user->level;
    // The clear value is the id handed to IsExistArea here, not an amount. IsAchievementClear
    // therefore compares the result with 1 instead of with that id.
    case ACHIEVEMENT_TYPE::UNLOCK_SEARCH_ID:
      return IsExistArea(GetAchievementClearValue(idAchievement));
    case ACHIEVEMENT_TYPE::HERO_NUMBER:
      return GetHeroCount();
    case ACHIEVEMENT_TYPE::TARN_NUMBER:
      return static_cast<int32_t>(tarnStorage.size() + tarns.size());
    case ACHIEVEMENT_TYPE::BEST_EVO: {
      int32_t best = 0;
      for (const auto& [id, hero] : heroes) best = std::max(best, hero->evo);
      return best;
    }
    case ACHIEVEMENT_TYPE::ACCUM_STAR:
      return sum(stageLogs, [](auto& log) { return log.count; });
    case ACHIEVEMENT_TYPE::ACCUM_SEARCH:
      return sum(areas, [](auto& area) { return area.count; });
    case ACHIEVEMENT_TYPE::ACCUM_ETHER:
      return user->totalEther;
    case ACHIEVEMENT_TYPE::ACCUM_GOLD:
      return user->totalGold;
    case ACHIEVEMENT_TYPE::ACCUM_TREASURE_BOX:
      return user->treasureBoxCount;
    case ACHIEVEMENT_TYPE::PVP_BASE_WIN:
      return user->pvpBaseWinCount;
    case ACHIEVEMENT_TYPE::PVP_HERO_WIN:
      return user->pvpHeroWinCount;
    // The stars of a single search id, summed over its stages. Without a log for that id the
    // progress is 0.
    case ACHIEVEMENT_TYPE::STAR_SEARCH_ID: {
      auto log = stageLogs.Get(row->SearchID);
      return log ? sum(log->stage, [](auto& stage) { return stage.stageStar; }) : 0;
    }
    default:
      return 0;
  }
}

// Tells whether the present step's amount is reached: at level 1 with a ClearVal_1 of 50, a
// progress of 50 is enough. The max check is needed because GetAchievementClearValue goes on
// giving ClearVal_2 after the last step, so a finished achievement would keep passing.
bool AccountDataStore::IsAchievementClear(int32_t idAchievement) const {
  auto row = dtAchievement[idAchievement];
  if (!row || IsAchievementMaxClear(idAchievement)) return false;
  const bool isUnlock = row->AchievementType == ACHIEVEMENT_TYPE::UNLOCK_SEARCH_ID;
  return GetAchievementProgressValue(idAchievement) >=
         (isUnlock ? 1 : GetAchievementClearValue(idAchievement));
}

// Ids come in the order of dtAchievement. Locked ones are left out even if their amount is
// reached.
std::vector<int32_t> AccountDataStore::GetAchievementClearList() const {
  std::vector<int32_t> list;
  for (const auto& [id, row] : dtAchievement)
    if (IsAchievementClear(id) && !Datatable::IsAchievementLocked(id)) list.push_back(id);
  return list;
}

// Counts the entries of the clear list whose IsMission equals flag. The ids were taken from
// dtAchievement itself, so the row needs no null check.
int32_t AccountDataStore::GetAchievementClearCount(int32_t flag) const {
  return static_cast<int32_t>(std::ranges::count_if(
      GetAchievementClearList(), [&](int32_t id) { return dtAchievement[id]->IsMission == flag; }));
}

// An effect is new if none is recorded or the recorded level is lower: recorded 1 and now 2 is
// new, 2 and 2 is not. The contains check goes first so that at is reached for stored keys only.
bool AccountDataStore::IsNewAchievementEffect(int32_t idAchievement) const {
  return !achievementEffect.contains(idAchievement) ||
         achievementEffect.at(idAchievement) < GetAchievementClearLevel(idAchievement);
}

// Records the present level of what is on the clear list, so these count as new again only after
// their level rises. Achievements not on the list get no entry and still count as new.
void AccountDataStore::InitAchievementEffect() {
  for (const int32_t id : GetAchievementClearList())
    achievementEffect.Set(id, GetAchievementClearLevel(id));
}

// ----- the guild -----

bool AccountDataStore::IsOurGuild(std::string_view gid) const { return guildData->_id == gid; }
bool AccountDataStore::IsOnGuildMembership() const { return !guildData->_id.empty(); }

// The hall has no entry of its own to look up: its level is the level of the guild.
int32_t AccountDataStore::GetGuildBuildingLevel(int32_t id) const {
  if (id == ToInt(GUILD_BUILDING::GUILD_HALL)) return guildData->level;
  return guildData->GetGuildBuildingLevel(To<GUILD_BUILDING>(id));
}

// With placement 1 the skills come from the battle record, otherwise from the guild. The result is
// a reference into that record, not a copy, so don't hold on to it while the records are replaced.
const TarnDictionary<int32_t, int32_t>& AccountDataStore::GetMyGuildResearchSkill() const {
  return guildBattleData->placement == 1 ? guildBattleData->guildResearchSkill
                                         : guildData->guildResearchSkill;
}

bool AccountDataStore::IsBrokenTarn(int32_t idTarn) const {
  return guildBattleData->IsBrokenTarn(TarnHandler::GetUidUser(), idTarn);
}

// Replaces the whole attack or defense list; earlier entries are not merged in.
void AccountDataStore::UpdateGuildBattleLogList(const Value& list, bool isAttack) {
  (isAttack ? guildBattleAttackLogs : guildBattleDefenseLogs) =
      ZU::Util::CastValue<std::vector<Rec<GuildBattleLogData>>>(list);
}

// ----- search buffs and cores -----

static Rec<TarnSearchBuff> BuffIn(const AccountDataStore& store, SEARCH_BUFF_TYPE slot,
                                  int32_t type) {
  // searchBuff is keyed by slot, so a slot holds one buff at a time. If that buff is of another
  // type than the one asked for, the answer is null, just as for an empty slot.
  auto buff = store.searchBuff.Get(ToInt(slot));
  return buff && buff->type == type ? buff : nullptr;
}

Rec<TarnSearchBuff> AccountDataStore::GetSearchBuffByType(SB_ELIXIR_TYPE type) const {
  return BuffIn(*this, SEARCH_BUFF_TYPE::SB_ELIXIR_TYPE, ToInt(type));
}

Rec<TarnSearchBuff> AccountDataStore::GetSearchBuffByType(SB_SCROLL_TYPE type) const {
  return BuffIn(*this, SEARCH_BUFF_TYPE::SB_SCROLL_TYPE, ToInt(type));
}

// Takes an elixir of whatever type, but unlike GetSearchBuffByType it wants some count left.
bool AccountDataStore::IsExistExplorationBuff() const {
  auto buff = searchBuff.Get(ToInt(SEARCH_BUFF_TYPE::SB_ELIXIR_TYPE));
  return buff && buff->count > 0;
}

Rec<TarnCoreData> AccountDataStore::GetCoreData(int32_t idCore) const {
  return core->inventory.Get(idCore);
}

int32_t AccountDataStore::GetCoreEvo(int32_t idCore) const {
  auto data = GetCoreData(idCore);
  return data ? data->evo : 0;
}

// A core that isn't in the inventory gets the largest int32_t, not 0, so callers can't take it for
// a core without flags.
int32_t AccountDataStore::GetEnableSelectCoreFlag(int32_t idCore, CoreListType type) const {
  auto data = GetCoreData(idCore);
  return data ? data->GetEnableSelectFlag(type) : std::numeric_limits<int32_t>::max();
}

bool AccountDataStore::HasMaxCore() const {
  return std::ranges::any_of(core->inventory, [](auto& c) { return c.second->isMaxEnchant(); });
}

bool AccountDataStore::IsReachedCoreEvo(int32_t evo) const {
  return std::ranges::any_of(core->inventory, [&](auto& c) { return c.second->evo >= evo; });
}

// ----- PvP, NPCs, chests -----

Rec<PvpUserLog> AccountDataStore::GetPvpDefenseLog(int64_t uidLog) const {
  for (const auto& log : pvpLog->defenseLog)
    if (log->_id == uidLog) return log;
  return nullptr;
}

int32_t AccountDataStore::GetPvpRankByPoint() const {
  // Looks for the player's own points in the ranking list and takes the rank of the first row that
  // has them, so players with equal points share a rank. If no row matches, the rank stored with
  // the user is given.
  for (const auto& row : pvpHeroRanking)
    if (row->point == user->pvpHeroPoint()) return row->rank;
  return user->pvpHeroRanking;
}

int32_t AccountDataStore::GetNPCLike(int32_t id) const {
  if (auto data = npc.Get(id)) return data->like;
  // The fallback is the largest int32_t, so an unknown NPC passes a check for a minimum like.
  LogWarning("npc id not contain key : " + std::to_string(id));
  return std::numeric_limits<int32_t>::max();
}

// A startTime other than 0 marks a started chest, and one such chest blocks the next start. With
// no chests at all this is true, which is why IsNotYetOpenRaceBattleChest also asks for a grade
// above 0.
bool AccountDataStore::IsEnableStartRaceBattleChest() const {
  return std::ranges::none_of(raceBattleChest,
                              [](auto& chest) { return chest.second->startTime != 0; });
}

bool AccountDataStore::IsEnableTakeRaceBattleChest() const {
  return std::ranges::any_of(raceBattleChest,
                             [](auto& chest) { return chest.second->isComplete(); });
}

bool AccountDataStore::IsNotYetOpenRaceBattleChest() const {
  return IsEnableStartRaceBattleChest() &&
         std::ranges::any_of(raceBattleChest, [](auto& chest) { return chest.second->grade > 0; });
}

bool AccountDataStore::IsNotiRaceBattleChest() const {
  return IsNotYetOpenRaceBattleChest() || IsEnableTakeRaceBattleChest();
}

std::vector<Row<Datatable::BaseUnlock>> AccountDataStore::GetBaseUnlockList(int32_t level) const {
  std::vector<Row<Datatable::BaseUnlock>> list;
  for (const auto& [id, row] : Datatable::dtBaseUnlock)
    if (row->Level == level) list.push_back(row);
  return list;
}

// The difference is taken in 64 bits and turned into a float afterwards, since a float can't hold
// large times exactly. A reset at 1000 seen at 940 leaves 60; seen at 1200 it leaves 0.
float AccountDataStore::remainExtraBossResetTime() const {
  return static_cast<float>(
      std::max<int64_t>(0, extraBossResetSvrTime - TarnHandler::serverTime()));
}

Rec<TarnWorldBossData> AccountDataStore::GetWorldBossData(int32_t idSeason) const {
  // Only the running season has data. The record is the store's own and SetSeason changes it in
  // place, although this method is const.
  if (idSeason != worldBossSeasonInfo->idSeason) return nullptr;
  worldBossData->SetSeason(idSeason);
  return worldBossData;
}

}  // namespace Tarn
