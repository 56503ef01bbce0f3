#pragma once
#include "data/types/Enum.h"

namespace Tarn {

// The deck, season and battle kinds in this file look alike and are numbered differently.
// Never cast one to another.
enum class DECK_TYPE : int32_t {
  BATTLE_5 = 1,
  BATTLE_10 = 2,
  ARENA = 3,
  PVP = 4,
  WORLDBOSS = 5,
  GUILD_BATTLE = 6,
  BASE_RAID = 7,
  DUEL = 8,
  ENDINDEX = 9
};

enum class TargetUserDeckType : int32_t { Pvp = 0, Arena = 1, WorldBoss = 2, Duel = 3 };

enum class CONTENT_TYPE : int32_t {
  NONE = 0,
  ARENA = 1,
  PVP = 2,
  RAID = 3,
  DUEL = 4,
  ENDINDEX = 5
};

enum class ARENADUEL_TYPE : int32_t { NONE = 0, ARENA = 1, DUEL = 2, ENDINDEX = 3 };

enum class SeasonInfoType : int32_t { Arena = 0, Duel = 1 };

enum class GameFormType : int32_t {
  Deck5 = 0,
  Deck10 = 1,
  Pvp = 2,
  RaceBattle = 3,
  Arena = 4,
  Duel = 5,
  PvpRevenge = 6
};

enum class GameFormBattleType : int32_t {
  None = 0,
  Stage5 = 1,
  Stage10 = 2,
  BaseRaid = 3,
  Pvp = 4,
  WorldBoss = 5,
  GuildBattle = 6,
  RaceBattle = 7,
  Arena = 8,
  Duel = 9,
  PvpRevenge = 10
};

enum class InStageInfoType : int32_t {
  None = 0,
  Default = 1,
  BaseRevenge = 2,
  HeroRevenge = 3,
  Arena = 4,
  GuildBattle = 5,
  Duel = 6,
  DailyDungeon = 7
};

}  // namespace Tarn
