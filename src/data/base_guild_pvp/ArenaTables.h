/*
 * Declares the rows of the arena and duel tables with their links. A season leads to grades and to
 * banned heroes, while grades and rank rewards lead to items.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

// GradeGroup is matched against a column of ArenaGrade, so one value can lead to several rows.
// HeroBanGroup is a key of DuelHeroBan and leads to one row at most.
struct ArenaDuelSeason {
  TABLE_ROW(ArenaDuelSeason,
            INT(ArenaDuelType, BoardPostTimestamp, EndTimestamp, GradeGroup, HeroBanGroup, RaceBuff,
                ResetDurationMinute, Season, StartTimestamp),
            REFERS(GradeGroup->ArenaGrade.GradeGroup, HeroBanGroup->DuelHeroBan))
};
extern Table<ArenaDuelSeason> dtArenaDuelSeason;

// Key, not Grade or GradeGroup, identifies the Name in the language files.
struct ArenaGrade {
  TABLE_ROW(ArenaGrade,
            INT(ConditionPoint, ConditionRanking, DailyMaxCurrency, DailyMaxGold, Grade, GradeGroup,
                Key, Rank, SeasonRewardItemID_0, SeasonRewardItemID_1, SeasonRewardItemVal_0,
                SeasonRewardItemVal_1, SubRank),
            LANGUAGE(Key, Name),
            REFERS(SeasonRewardItemID_0->ItemBase, SeasonRewardItemID_1->ItemBase))
};
extern Table<ArenaGrade> dtArenaGrade;

struct DeckSlot {
  TABLE_ROW(DeckSlot, INT(Battle10, Battle5, ID, Pvp))
};
extern Table<DeckSlot> dtDeckSlot;

// A column with 0 bans no hero, since 0 refers to nothing.
struct DuelHeroBan {
  TABLE_ROW(DuelHeroBan, INT(BannedHeroID_0, BannedHeroID_1, BannedHeroID_2, GroupId),
            REFERS(BannedHeroID_0->HeroData, BannedHeroID_1->HeroData, BannedHeroID_2->HeroData))
};
extern Table<DuelHeroBan> dtDuelHeroBan;

// Columns are grouped by type, so RankingRate comes after the integers in Columns().
struct DuelRankReward {
  TABLE_ROW(DuelRankReward,
            INT(ID, RankingNum, RewardGroup, RewardItemID_0, RewardItemID_1, RewardItemID_2,
                RewardItemVal_0, RewardItemVal_1, RewardItemVal_2),
            FLOAT(RankingRate),
            REFERS(RewardItemID_0->ItemBase, RewardItemID_1->ItemBase, RewardItemID_2->ItemBase))
};
extern Table<DuelRankReward> dtDuelRankReward;

// Data may be absent from the file and is then empty; Key may not.
struct DummyArena {
  TABLE_ROW(DummyArena, INT(Key), TEXT(Data))
};
extern Table<DummyArena> dtDummyArena;

struct DummyDuel {
  TABLE_ROW(DummyDuel, INT(DuelScore, Key), TEXT(Data))
};
extern Table<DummyDuel> dtDummyDuel;

}  // namespace Tarn::Datatable
