/*
 * Numbers the background music and the sound effects; the ClipName overloads turn these numbers
 * into clip names, with an empty text for None. The two enums share names such as
 * ExplorationFever, 3 as music and 1017 as an effect, so the overload picked depends on the enum
 * type.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class SoundBGM : int32_t {
  None = 0,
  Title = 1,
  ExplorationNormal = 2,
  ExplorationFever = 3,
  BattleNormal = 4,
  BattleBoss = 5,
  BaseNormal = 6,
  GuildBaseNormal = 7
};

// The numbers leave wide gaps between groups, for instance from 2 to 100 and from 1021 to 2000, so
// they suit neither a dense array index nor a counting loop.
enum class SoundEffect : int32_t {
  None = 0,
  ButtonA = 1,
  ButtonB = 2,
  ExploreButton = 100,
  ShowEPCard = 1000,
  NewTarget = 1001,
  FindTarget = 1002,
  TargetClear = 1003,
  TargetMark = 1004,
  QuestMark = 1005,
  OpenEPCardGold = 1006,
  OpenEPCardCash = 1007,
  OpenEPCardEther = 1008,
  OpenEPCardItem = 1009,
  CollectGold = 1010,
  CollectCash = 1011,
  CollectEther = 1012,
  CollectItem = 1013,
  ThrowReward = 1014,
  ExplorationBaseBattle = 1015,
  ExplorationExtraEP = 1016,
  ExplorationFever = 1017,
  DungeonMoveFloor = 1018,
  UnlockContents = 1019,
  ExplorationTreasureBox = 1020,
  ExplorationWorldBoss = 1021,
  RefillGold = 2000,
  BaseLevelup = 2001,
  ShowMerchant = 2002,
  ItemSummon = 2003,
  ClearArea = 2004,
  HeroLevelup = 3000,
  HeroLevelupGauge = 3001,
  HeroSkillup = 3002,
  HeroEquipItem = 3003,
  HeroMakeItem = 3004,
  HeroRankup = 3005,
  HeroEvolution = 3006,
  HeroSummon = 3007,
  QuestAdd = 4000,
  QuestGiveUp = 4001,
  QuestComplete = 4002,
  HeroInForm = 5000,
  HeroOutForm = 5001,
  ResultGood = 5002,
  ResultBad = 5003,
  BattleWin = 6000,
  BattleLose = 6001,
  BattleWarning = 6002,
  BattleDanger = 6003
};

}  // namespace Tarn
