/*
 * Defines the arena and duel tables; each registers itself under its row's name when it is
 * constructed.
 */
#include "data/base_guild_pvp/ArenaTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<ArenaDuelSeason> dtArenaDuelSeason;
Table<ArenaGrade> dtArenaGrade;
Table<DeckSlot> dtDeckSlot;
Table<DuelHeroBan> dtDuelHeroBan;
Table<DuelRankReward> dtDuelRankReward;
Table<DummyArena> dtDummyArena;
Table<DummyDuel> dtDummyDuel;

}  // namespace Tarn::Datatable
