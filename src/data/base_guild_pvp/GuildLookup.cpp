/*
 * Answers questions about guild buildings, the guild shop and the guild battle seasons. The season
 * functions work out their answer from the server's clock at each call and keep no state. SeasonAt
 * finds the season running at a given time; applied to now it gives the current one, applied to an
 * earlier moment the one being calculated. GetNextGBChangeTime chains these with the search for
 * the next season. The scans log a season with unreadable dates and go on to the next row.
 */
#include "data/base_guild_pvp/GuildLookup.h"

#include <algorithm>
#include <cmath>

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/GameTime.h"
#include "data/Lookup.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "framework/Decimal.h"
#include "framework/StringFormat.h"
#include "records/GuildData.h"
#include "server/ServerTime.h"

namespace Tarn::Datatable {
namespace {

constexpr int32_t kTextSize = 35;
// In milliseconds, like the time stamps, while the settings count days and minutes.
constexpr int64_t kDay = 86400000, kMinute = 60000;

// A season whose dates can't be read never runs.
bool IsRunning(Row<GBSeason> season, int64_t time) {
  try {
    // Both ends are exclusive: at its exact begin a season doesn't run yet.
    return DatatableExtensions::GetGBSeasonBeginTimeStamp(season) < time &&
           time < DatatableExtensions::GetGBSeasonEndTimeStamp(season);
  } catch (const std::exception& e) {
    return ErrorObject(false, "GBSeason", season->Season, e.what());
  }
}
// If seasons overlap, the first in table order wins.
int32_t SeasonAt(int64_t time) {
  for (const auto& [_, row] : dtGBSeason)
    if (IsRunning(row, time)) return row->Season;
  return -1;
}

}  // namespace

std::string GetGuildBuildingName(GUILD_BUILDING id) {
  auto row = dtGuildBuilding[ToInt(id)];
  if (!row) return ErrorObject(std::string(), "GetGuildBuildingName", ToInt(id));
  const int32_t level = AccountDataStore::instance()->GetGuildBuildingLevel(ToInt(id));
  if (level < 1) return row->Name();
  return row->Name() + " " +
         Util::ColoredText(ColorType::Rank5, GetUIText(UITextEnum::COMMON_LEVEL_NOSIZE, level));
}
bool IsUnlockGuildBuilding(GUILD_BUILDING id) {
  auto row = dtGuildBuilding[ToInt(id)];
  if (!row) return ErrorObject(false, "IsUnlockGuildBuilding", ToInt(id));
  // EnableHallLv is measured against the level of the guild.
  return AccountDataStore::instance()->guildData->level >= row->EnableHallLv;
}
std::string GetUnlockGuildBuildingLevelString(GUILD_BUILDING id) {
  auto row = dtGuildBuilding[ToInt(id)];
  if (!row) return ErrorObject(std::string(), "GetUnlockGuildBuildingLevelString", ToInt(id));
  return GetUIText(UITextEnum::COMMON_LEVEL, row->EnableHallLv, kTextSize);
}
std::string GetUnlockGuildBuildingLevelTouchString(GUILD_BUILDING id) {
  auto row = dtGuildBuilding[ToInt(id)];
  if (!row) return ErrorObject(std::string(), "GetUnlockGuildBuildingLevelTouchString", ToInt(id));
  return GetUIText(UITextEnum::GUILD_UNLOCK_HALL_LEVEL_1, row->EnableHallLv);
}

int32_t GetCurrentGBSeason() { return SeasonAt(TarnHandler::serverTime()); }
int64_t GetCurrentGBSeasonEndTime() {
  auto row = dtGBSeason[GetCurrentGBSeason()];
  return row ? DatatableExtensions::GetGBSeasonEndTimeStamp(row) : -1;
}
int32_t GetNextGBSeasonID() {
  const int32_t current = GetCurrentGBSeason();
  // During a season the next one is simply the following number, however far off; GBOffSeasonDay
  // matters only between seasons.
  if (current > 0) return dtGBSeason[current + 1] ? current + 1 : -1;
  const int64_t now = TarnHandler::serverTime();
  int64_t limit = now + settingData->GBOffSeasonDay * kDay;
  int32_t next = -1;
  for (const auto& [id, row] : dtGBSeason) {
    try {
      const int64_t begin = DatatableExtensions::GetGBSeasonBeginTimeStamp(row);
      // The limit shrinks to each earlier begin, so the nearest season wins whatever the table
      // order. With now 100 and limit 200, begins of 180, 150 and 170 leave 150.
      if (now < begin && begin < limit) limit = begin, next = id;
    } catch (const std::exception& e) {
      ErrorObject(0, "GBSeason", id, e.what());
    }
  }
  return next;
}
int32_t GetGBCalculateSeasonID() {
  if (GetCurrentGBSeason() != -1) return -1;
  // Finds the season that was running GBCalculateTime minutes ago. With 60 minutes, one that ended
  // 20 minutes ago is found and one that ended 70 minutes ago isn't.
  return SeasonAt(TarnHandler::serverTime() - settingData->GBCalculateTime * kMinute);
}
int64_t GetNextGBChangeTime() {
  // The order matters: a running season's end comes first, then the moment its results are due,
  // and only then the next begin. Where there is no season, the id -1 finds no row and the next
  // step is tried.
  if (const int64_t end = GetCurrentGBSeasonEndTime(); end > 0) return end;
  if (const auto last = dtGBSeason[GetGBCalculateSeasonID()])
    return DatatableExtensions::GetGBSeasonEndTimeStamp(last) +
           settingData->GBCalculateTime * kMinute;
  if (const auto next = dtGBSeason[GetNextGBSeasonID()])
    return DatatableExtensions::GetGBSeasonBeginTimeStamp(next) + 1;  // runs from then on
  return 0;
}
bool isGBBetaSeason() { return settingData->GBBetaSeasonActive == 1; }
bool IsFitGuildBattleRank(int32_t rank) { return rank >= settingData->GBMinHeroRank; }

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

int32_t GetMaxUpgradeLevel(Row<Datatable::GuildBuilding> building) {
  if (!building) return 0;
  int32_t last = 0;
  // Levels without an upgrade row can't be reached: a building that allows 30 gets 25 if the rows
  // end there, and 0 if there are none.
  for (const auto& [level, _] : Datatable::dtGuildUpgrade) last = std::max(last, level);
  return std::min(building->MaxUpgradeLevel, last);
}

int32_t GetGuildShopItemCount(Row<Datatable::GuildShop> goods) {
  const auto guild = AccountDataStore::instance()->guildData;
  const auto member = guild->GetGuildMyMemberData();
  const int32_t bought = member ? member->shopList.Get(goods->Key) : 0;
  // By its digits, 0.3 a level is 3 at level 10, and 0.3333333 is 9 at level 30.
  const double bonus = std::stod(ZU::Util::NumberText(goods->NumAddPerGuildLv)) * guild->level;
  // The tiny push away from zero makes up for binary rounding before the fraction is cut: 0.29 *
  // 100 comes out just below 29 and would otherwise count as 28. It grows with the number but is
  // far too small to lift 9.999999 to 10.
  const double whole =
      std::trunc(bonus + std::copysign(1e-12 * std::max(1.0, std::abs(bonus)), bonus));
  // Clamped first, because casting a double beyond the range of int32_t is undefined. With Num 5,
  // a bonus of 3 and 2 bought, 6 are left.
  return goods->Num + static_cast<int32_t>(std::clamp(whole, -1e9, 1e9)) - bought;
}

std::string GetStorageCapacityUnit(Row<Datatable::GuildUpgrade> upgrade) {
  // The capacity is printed undivided; the K is only a suffix.
  return ZU::Util::StringFormat("{0:N0} K", upgrade->StorageCapacity);
}

// Unreadable text makes this throw, so a scan over all seasons has to catch it row by row.
int64_t GetGBSeasonBeginTimeStamp(Row<Datatable::GBSeason> season) {
  return Util::GetServerTimeFromString(season->Start);
}
int64_t GetGBSeasonEndTimeStamp(Row<Datatable::GBSeason> season) {
  return Util::GetServerTimeFromString(season->End);
}

}  // namespace Tarn::DatatableExtensions
