/*
 * Holds the guild battle's reports as plain values that build on shared records: a destroyed guild
 * carries full TarnSlot records, and the whole ranking and the player's own place use the same row
 * type. Beyond the values there are only the two name getters of a row and the test for a final
 * ranking.
 */
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "records/GuildBattleData.h"
#include "records/TarnList.h"

// What the guild battle reports: attacks, broken guilds, the ranking.
namespace Tarn {

// An attack; the nickname is the attacker's.
struct GuildBattleLogData : TarnNameElement {
  ZU_RECORD(GuildBattleLogData)
  std::string _id;
  int64_t uidUser = 0;
  int32_t level = 0;
  std::string gid, guildName;
  int32_t guildLevel = 0;
  std::string enemyGuildName;
  int32_t enemyGuildLevel = 0;
  int32_t idTarn = 0, tarnLevel = 0, idSlot = 0;
  int64_t maxHp = 0, nowHp = 0;
  int32_t broken = 0;
  int32_t coin = 0;
  int32_t damage = 0;
  int64_t actionTime = 0;
};

// A guild whose whole line was destroyed.
struct GuildBattleFullyLogData : TarnNetElement {
  ZU_RECORD(GuildBattleFullyLogData)
  int32_t level = 0;
  std::string name;
  TarnList<Rec<TarnSlot>> tarn;
  int64_t actionTime = 0;
};

struct TarnGuildBattleRankingListData : TarnNetElement {
  ZU_RECORD(TarnGuildBattleRankingListData)
  int32_t rank = 0;
  int32_t gLevel = 0;
  std::string gName;
  int32_t uLevel = 0;
  std::string uName;
  int32_t coin = 0, attack = 0, defense = 0, members = 0;
  std::string mvpName;

  std::string GetMasterNickname() const;
  std::string GetMvpNickname() const;
};

struct GuildBattleRankingData : TarnNetElement {
  ZU_RECORD(GuildBattleRankingData)
  int32_t completed = 0;  // 1: final
  int32_t idSeason = 0;
  std::vector<Rec<TarnGuildBattleRankingListData>> guildBattleRanking;

  // Only exactly 1 counts, so a newly made record is not final.
  bool isComplete() const { return completed == 1; }
};

struct GuildBattleMyRankingData : TarnNetElement {
  // The field has the same name as the list in GuildBattleRankingData but holds a single row.
  ZU_RECORD(GuildBattleMyRankingData)
  Rec<TarnGuildBattleRankingListData> guildBattleRanking;
};

}  // namespace Tarn
