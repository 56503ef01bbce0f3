/*
 * Sets up the battle records for arena and duel opponents and fills the duel's from a user's data
 * or a dummy row. Either way the ban check runs last, on the heroes just loaded.
 */
#include "records/TarnArenaData.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/base_guild_pvp/ArenaTables.h"
#include "framework/Fields.h"
#include "records/SeasonInfo.h"
#include "records/TarnCoreData.h"
#include "records/TarnEPData.h"
#include "records/TarnEPPVPData.h"
#include "records/TarnHeroData.h"

namespace Tarn {

ZU_FIELDS(TarnArenaData)
ZU_FIELDS(TarnArenaHostInfoData, host, port, seqRoom)
ZU_FIELDS(TarnDuelData)

TarnArenaData::TarnArenaData() : epData(Rec<TarnEPData>::New(EP_CATEGORY::PVP_ARENA_BATTLE)) {
  epData->pvp = Rec<TarnEPPVPData>::New();
}

TarnDuelData::TarnDuelData() : epData(Rec<TarnEPData>::New(EP_CATEGORY::PVP_DUEL_BATTLE)) {
  epData->pvp = Rec<TarnEPPVPData>::New();
}

void TarnDuelData::UpdateUserData(const Value& dic) {
  epData->pvp->Replace(dic);
  CheckHeroBan();
}

void TarnDuelData::UpdateDummyData(int32_t id) {
  auto row = Datatable::dtDummyDuel[id];
  // Without a row the opponent has no heroes, and the battle doesn't start.
  epData->pvp->Replace(row ? ZU::Util::JsonDecode(row->Data) : Value(Map()));
  // Set after Replace, so the row's score stands whatever its data holds.
  epData->pvp->duelPoint = row ? row->DuelScore : 0;
  CheckHeroBan();
}

void TarnDuelData::CheckHeroBan() {
  const auto season = AccountDataStore::instance()->duelSeasonInfo;
  auto& heroes = epData->pvp->hero;
  std::vector<int32_t> banned;
  std::vector<Rec<TarnHeroData>> left;
  // Banned ids are only noted here and removed afterwards, so the loop doesn't change the map it
  // walks.
  for (const auto& [id, hero] : heroes) {
    if (season->IsBannedHero(id))
      banned.push_back(id);
    else
      left.push_back(hero);
  }
  // Without a banned hero the indexes stay as they came.
  if (banned.empty()) return;
  for (const int32_t id : banned) heroes.Remove(id);
  // The sort is stable, so heroes that compare equal keep their order. Indexes are then dealt anew
  // from 0 without gaps: if one of 5 heroes is banned, the other 4 get 0 to 3.
  std::ranges::stable_sort(left, TarnHeroData::SortByProtect);
  for (size_t i = 0; i < left.size(); ++i) left[i]->index = static_cast<int32_t>(i);
}

}  // namespace Tarn
