/*
 * Places the server's clock within a world boss season and answers questions about that season's
 * boss. The season info compares serverTime() with its dates, so its answers change between calls
 * though the record stays the same. The boss data holds just a season id and looks its table row
 * up anew for each question. Its hp also needs the season info in the account store to be of the
 * same season.
 */
#include "records/WorldBossRecords.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/Lookup.h"
#include "data/SettingData.h"
#include "data/base_guild_pvp/WorldBossLookup.h"
#include "data/base_guild_pvp/WorldBossTables.h"
#include "framework/Fields.h"
#include "framework/SafeMath.h"
#include "records/TarnHeroData.h"
#include "records/TarnUserData.h"
#include "server/ServerTime.h"

namespace Tarn {

ZU_FIELDS(WorldBossSeasonInfo, idSeason, startDate, endDate, boardPostDate, idSeasonNext,
          startDateNext, endDateNext, boardPostDateNext)

using TarnHandler::serverTime;

bool WorldBossSeasonInfo::isOnSeason() const {
  return startDate <= serverTime() && !isOverEndDate();
}
bool WorldBossSeasonInfo::isOverEndDate() const { return serverTime() >= endDate; }
int64_t WorldBossSeasonInfo::seasonCalcEndDate() const {
  // The setting counts minutes, the dates milliseconds: 30 minutes add 1,800,000. Widening comes
  // before the product, which would overflow 32 bits from 35,792 minutes on.
  return endDate + int64_t{Datatable::settingData->WorldBossCalculateEnd} * 60000;
}
bool WorldBossSeasonInfo::isOnCalcTime() const {
  return isOverEndDate() && serverTime() < seasonCalcEndDate();
}
bool WorldBossSeasonInfo::isOnSeasonReward() const {
  // A startDateNext of 0 means that no next season is known. Without that check
  // isStartNextSeason() would hold at once, since the clock is past 0.
  return seasonCalcEndDate() < serverTime() && (startDateNext == 0 || !isStartNextSeason());
}
bool WorldBossSeasonInfo::isEnableSeasonReward() const {
  return idSeason != AccountDataStore::instance()->user->worldBossSeasonReward &&
         isOnSeasonReward();
}
bool WorldBossSeasonInfo::isOverBoardPostDate() const { return serverTime() >= boardPostDate; }
bool WorldBossSeasonInfo::isStartNextSeason() const { return serverTime() >= startDateNext; }

void TarnWorldBossData::SetSeason(int32_t id) { idSeason = id; }

int32_t TarnWorldBossData::idStage() const {
  auto boss = dtWorldBoss();
  return boss ? boss->WorldBossStageID : 0;
}

int32_t TarnWorldBossData::minDamage() const {
  auto boss = dtWorldBoss();
  return boss ? boss->MinDamage : 0;
}

float TarnWorldBossData::hp() const {
  const auto season = AccountDataStore::instance()->worldBossSeasonInfo;
  if (idSeason != season->idSeason) return 0;
  const int64_t length = season->endDate - season->startDate;
  // No share can be taken of a season without length: full until its end date, 0 from then on.
  if (length <= 0) return season->isOverEndDate() ? 0 : 1;
  // A season from 1000 to 5000, read at 2000, gives 1 - 1000/4000 = 0.75. Before the start the
  // ratio is negative, and the clamp keeps the result at 1.
  return 1 - std::clamp(ZU::Util::Ratio(serverTime() - season->startDate, length), 0.f, 1.f);
}

Row<Datatable::WorldBoss> TarnWorldBossData::dtWorldBoss() const {
  return Datatable::GetWorldBoss(idSeason);
}

std::vector<Row<Datatable::WorldBossOption>> TarnWorldBossData::options() const {
  return Datatable::GetWorldBossOptions(idSeason);
}

bool TarnWorldBossData::IsHeroBan(const Rec<TarnHeroData>& hero) const {
  return DatatableExtensions::IsHeroBan(dtWorldBoss(), hero->role(), hero->race());
}

std::string TarnWorldBossData::GetHeroBanText(const Rec<TarnHeroData>& hero) const {
  return DatatableExtensions::GetHeroBanText(dtWorldBoss(), hero->role(), hero->race());
}

}  // namespace Tarn
