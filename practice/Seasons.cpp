/*
 * Turns the day counts of the tables into dated seasons, and takes a player from one season to the
 * next. Calendar::SetDates must have run for a table before Present, Next and Find can see its
 * seasons. KeepSeasons compares the season noted on the account with the present one, pays for the
 * old one through its end function and clears the counts through its begin function. Rewards go
 * out by mail, and a flag beside the noted id keeps them from being paid twice.
 */
#include "practice/Seasons.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <limits>
#include <stdexcept>

#include "data/types/DeckTypes.h"
#include "data/types/SpecialItemID.h"
#include "framework/DateTime.h"
#include "practice/GameServer.h"
#include "practice/Grant.h"
#include "practice/GuildBattle.h"
#include "practice/Rivals.h"
#include "practice/World.h"

namespace Practice {
namespace {

using Tarn::ARENADUEL_TYPE;

// ----- dates of the tables -----

struct Columns {
  std::string_view table;
  std::array<const char*, 3> names;  // from, until, board; none for what only the server knows
  bool isSeconds = false;            // on the server's calendar; others are texts
};
// A table without column names still gets its seasons, but no dates in its rows; the client learns
// those of the world boss from SendWorldBossSeason.
constexpr Columns kColumns[] = {
    {"ArenaDuelSeason", {"StartTimestamp", "EndTimestamp", "BoardPostTimestamp"}, true},
    {"GBSeason", {"Start", "End"}},
    {"RaceBattleSeason", {"Start", "End"}},
    {"WorldBossSeason", {}},
    {"GoodsSchedule", {"Start", "End"}},
    {"Goods", {"SaleStartDate", "SaleEndDate"}}};

// The client has 32 bits for them.
Value Seconds(int64_t millis) {
  // The zone is added before the division, so 0 becomes 32400, nine o'clock on the first day.
  // Dates too far ahead stay at the largest number instead of wrapping round.
  return std::min<int64_t>((millis + kZone) / 1000, std::numeric_limits<int32_t>::max());
}
std::string DateText(int64_t millis) {
  const auto d = ZU::Util::DateTime::FromMillis(millis + kZone);
  char text[32];
  std::snprintf(text, sizeof text, "%04d-%02d-%02d %02d:%02d:%02d", d.year, d.month, d.day, d.hour,
                d.minute, d.second);
  return text;
}

}  // namespace

void Calendar::SetDates(const std::string& table, Map& rows, int64_t now) {
  constexpr int64_t kHalfYear = 26 * 7 * kDay;
  // Counted from the first day, in half years of 182 days, so that at least one whole half year
  // lies ahead. After 200 days this is (1 + 2) * 182 = 546 days, of which 346 are still to come; a
  // season every 7 days then has 78 rounds.
  const int64_t length = (std::max<int64_t>(now - began_, 0) / kHalfYear + 2) * kHalfYear;
  const auto columns = std::ranges::find(kColumns, table, &Columns::table);
  // A copy, because the loop below writes new rows into the map that it would otherwise be walking
  // through.
  const Map given = rows;
  // The step from one round's id to the next. When rows 1 and 2 both repeat, they become 1, 3, 5
  // and 2, 4, 6, and don't overwrite each other.
  const int64_t repeated =
      std::ranges::count_if(given, [](const auto& row) { return row.second.Find("Every"); });
  for (const auto& [key, value] : given) {
    if (!value.Find("Days")) continue;
    if (columns == std::end(kColumns)) throw std::runtime_error(table + " has no dates");
    Map row = value.AsMap();
    const List days = row.at("Days").AsList();
    // A row without "Every" takes place once.
    const int64_t every = Cell(value, "Every") * kDay, rounds = every > 0 ? length / every : 1;
    row.erase("Days"), row.erase("Every");
    int64_t id = std::stoll(key);
    for (int64_t round = 0; round < rounds; ++round) {
      int64_t dates[3] = {};
      for (size_t i = 0; i < days.size(); ++i) {
        // Days may be fractions: 0.5 is 43,200,000 milliseconds. They are rounded, as the product
        // may fall just short of a whole number.
        dates[i] =
            began_ + round * every + std::llround(days[i].AsDouble() * static_cast<double>(kDay));
        if (const char* column = columns->names.at(i))
          row[column] = columns->isSeconds ? Seconds(dates[i]) : Value(DateText(dates[i]));
      }
      // A row that carries its own number must follow the new id; a row without such a column
      // doesn't get one.
      for (const char* number : {"Season", "Key"})
        if (row.contains(number)) row[number] = id;
      // The kind lets arena and duels share one table. A date that the row doesn't give stays 0.
      seasons_[table].push_back({id, Cell(row, "ArenaDuelType"), dates[0], dates[1], dates[2]});
      rows[Key(id)] = row;
      id += repeated;
    }
  }
}

// The end is not looked at: a season that is over remains the present one until the next begins.
// KeepSeasons needs this to pay the results in between.
Season Calendar::Present(std::string_view table, int64_t now, int64_t kind) const {
  Season present;
  if (const auto all = seasons_.find(table); all != seasons_.end())
    for (const Season& s : all->second)
      if (s.kind == kind && s.from <= now && s.from >= present.from) present = s;
  return present;
}
Season Calendar::Next(std::string_view table, int64_t now, int64_t kind) const {
  // An id of 0 means that nothing has been found yet, so the first later season is taken whatever
  // its date.
  Season next;
  if (const auto all = seasons_.find(table); all != seasons_.end())
    for (const Season& s : all->second)
      if (s.kind == kind && s.from > now && (next.id == 0 || s.from < next.from)) next = s;
  return next;
}
const Season* Calendar::Find(std::string_view table, int64_t id) const {
  const auto all = seasons_.find(table);
  if (all == seasons_.end()) return nullptr;
  const auto found = std::ranges::find(all->second, id, &Season::id);
  // Points into the table's list, so it holds until SetDates adds seasons to that table.
  return found == all->second.end() ? nullptr : &*found;
}

// ----- what a season leaves -----

const Value& ArenaGrade(const Call& c) {
  // The rows may stand in any order, as the highest grade whose condition is met wins. Points
  // below every condition give row 0.
  const Value* best = nullptr;
  for (const auto& [id, row] : c.world.Rows("ArenaGrade"))
    if (Number(c.User("arenaPoint")) >= Cell(row, "ConditionPoint") &&
        (!best || Cell(row, "Grade") > Cell(*best, "Grade")))
      best = &row;
  return best ? *best : c.world.Row("ArenaGrade", 0);
}

namespace {

// What each of the columns "...ItemID_0" and so on holds, with its count.
void MailItems(Call& c, const Value& row, const std::string& column, const std::string& text) {
  // "Reward" reads RewardItemID_0 with RewardItemVal_0 and so on; an empty prefix reads ItemID_0.
  // An id of 0 is an empty place and sends nothing.
  for (const char* i : {"_0", "_1", "_2"})
    if (const int64_t idItem = Cell(row, column + "ItemID" + i))
      Mail(c, idItem, Cell(row, column + "ItemVal" + i), text);
}
// The row for a place, or for the share of players that it belongs to.
void MailForRank(Call& c, const char* table, int64_t rank, const std::string& text) {
  const Value* best = nullptr;
  for (const auto& [_, row] : c.world.Rows(table))
    if (const int64_t place = Cell(row, "RankingNum"); place == rank || (place == 0 && !best))
      best = &row;
  if (rank > 0 && best) MailItems(c, *best, "Reward", text);
}

void EndArena(Call& c) {
  // Without points there is no mail; ArenaGrade alone would still give row 0.
  if (const int64_t point = Number(c.User("arenaPoint")); point > 0)
    MailItems(c, ArenaGrade(c), "SeasonReward", "Arena: your season");
}
void BeginArena(Call& c) { c.ModifyUser(Map{{"arenaPoint", 0}, {"arenaRanking", 0}}); }

void EndDuels(Call& c) {
  MailForRank(c, "DuelRankReward", RankOf(Number(c.User("duelPoint")), kDuelFactor),
              "Duels: your season");
}
void BeginDuels(Call& c) { c.ModifyUser(Map{{"duelPoint", 0}}); }

void EndPvp(Call& c) {
  // Noted before the check of the matches, so it is also there for a player who fought too few for
  // a reward.
  c.account.own["pvpHeroPointBefore"] = Number(c.account.own["pvpHeroPoint"]);
  if (Number(c.User("pvpHeroMatchCount")) < c.world.Setting("PvpWeeklyRewardMatchCount")) return;
  const int64_t rank = RankOf(Number(c.account.own["pvpHeroPoint"]), kPvpFactor),
                best = Number(c.User("pvpHeroMaxRanking"));
  // A smaller number is the better place, and 0 stands for none so far: after a best of 3, place 2
  // becomes the new best.
  c.ModifyUser(Map{{"pvpHeroMaxRanking", best > 0 ? std::min(best, rank) : rank}});
  const Value& row = c.world.Row("PvpWeeklyReward", rank);
  // Row -1 serves the places that have no row of their own.
  MailItems(c, row.isNull() ? c.world.Row("PvpWeeklyReward", -1) : row, "Reward",
            "Hero PvP: your week");
}
// For everybody who has fought this week: each of its days that has passed since the given one.
void PayPvpDays(Call& c, int64_t day) {
  if (Number(c.User("pvpHeroMatchCount")) == 0) return;
  const Value& grade =
      c.world.Row("PvpGrade", PvpGradeOf(c.world, Number(c.account.own["pvpHeroPoint"])));
  // The week is the one noted on the account, not the present one, which may already be the next.
  const Season* week =
      c.world.calendar.Find(kPvpSeason, Number(At(c.account.own["seasons"], {"pvp", "id"})));
  if (!week) return;
  // The last day is left out: from day 10, with today 13 and a week that ends on day 12, days 10
  // and 11 are paid. Today is paid once it has passed.
  for (const int64_t end = std::min(Call::Day(Call::Now()), Call::Day(week->to)); day < end; ++day)
    MailItems(c, grade, "DailyReward", "Hero PvP: your day");
}
void BeginPvp(Call& c) {
  Value& point = c.account.own["pvpHeroPoint"];
  // Points are capped, not cleared: with a reset point of 50, 80 become 50 and 30 stay 30.
  point = std::min(Number(point), c.world.Setting("PvpResetPoint"));
  c.ModifyUser(Map{{"pvpHeroMatchCount", 0}, {"pvpHeroSuccessiveWinCount", 0}});
  c.Send("pvpHeroPoint", point);
}

void EndWorldBoss(Call& c) {
  // The factor scales the rivals' points to the size of the damage. Times 5000 they have
  // 1,500,000, 900,000 and 350,000, so a total of 1,000,000 is place 2.
  MailForRank(c, "WorldBossTotalReward",
              RankOf(Number(c.User("worldBossTotalDamage")), kBossTotalFactor),
              "World boss: all your damage");
  MailForRank(c, "WorldBossBestReward",
              RankOf(Number(c.User("worldBossMaxDamage")), kBossBestFactor),
              "World boss: your best battle");
}
void BeginWorldBoss(Call& c) {
  // Chests that were earned could be taken until now.
  for (const auto& [grade, row] : c.world.Rows("WorldBossBaseReward"))
    if (Number(c.User("worldBossCount")) >= Cell(row, "Count") &&
        c.User("worldBossChest", grade).isNull()) {
      Mail(c, Cell(row, "TreasureChestID"), 1, "World boss: your battles");
      Mail(c, Tarn::SpecialItemID::CashRed, CrystalsOfBossChest(Cell(row, "Grade")),
           "World boss: your battles");
    }
  // Each taken grade is set to null by name, which the check above reads as not taken. This must
  // follow that check, or chests already taken would be mailed again.
  Map chests;
  if (const Value& taken = c.User("worldBossChest"); taken.isMap())
    for (const auto& [grade, _] : taken.AsMap()) chests[grade] = nullptr;
  c.ModifyUser(Map{{"worldBossCount", 0},
                   {"worldBossTotalDamage", 0},
                   {"worldBossMaxDamage", 0},
                   {"worldBossChest", std::move(chests)}});
}

// Levels that were reached but not claimed.
void EndRaceBattles(Call& c) {
  // A copy, so that the two pointers into it hold whatever the mails do to the account.
  const Value season = c.User("raceBattleSeason");
  const Value *points = season.Find("points"), *claimed = season.Find("rewardLogs");
  // The log holds the highest level claimed for a race: with 2 claimed and points enough for 4,
  // levels 3 and 4 are mailed. Without a log, each level reached is.
  for (const auto& [_, row] : c.world.Rows("RaceBattleSeasonReward")) {
    const std::string race = Key(Cell(row, "Race"));
    if (points && Cell(*points, race) >= Cell(row, "Point") &&
        (!claimed || Cell(*claimed, race) < Cell(row, "Level")))
      MailItems(c, row, "", "Race battles: your season");
  }
}
void BeginRaceBattles(Call& c) {
  const Season season = c.world.calendar.Present("RaceBattleSeason", Call::Now());
  // As with the chests, the races of the old season are set to null one by one.
  Map gone[2];
  const char* const names[] = {"points", "rewardLogs"};
  for (int i = 0; i < 2; ++i)
    if (const Value* old = c.User("raceBattleSeason").Find(names[i]))
      for (const auto& [race, _] : old->AsMap()) gone[i][race] = nullptr;
  c.Change({"raceBattleSeason"}, Map{{"season", season.id},
                                     {"time", season.to},
                                     {names[0], std::move(gone[0])},
                                     {names[1], std::move(gone[1])}});
}

// The dungeons' missions begin anew every few days, counted from the player's first.
void KeepMissions(Call& c) {
  const int64_t days = c.world.Setting("DungeonMissionCoolTime") * kDay, now = Call::Now();
  // emplace writes the first moment once; later calls find it and leave it.
  const int64_t since = c.account.own.emplace("since", now).first->second.AsInt();
  // Rounded down to whole periods: with 3 days each, after 7.5 days the period began on day 6. A
  // setting of 0 makes one period without end.
  const int64_t begin = days > 0 ? since + (now - since) / days * days : since;
  if (Number(c.User("missionStartDate")) == begin) return;
  Map gone;
  if (const Value& missions = c.User("dungeonMission"); missions.isMap())
    for (const auto& [id, _] : missions.AsMap()) gone[id] = nullptr;
  c.ModifyUser(Map{{"missionStartDate", begin}, {"dungeonMission", std::move(gone)}});
}

// `name` is the key under the account's "seasons"; PayPvpDays reads "pvp" there, so the two must
// agree. `end` reads the counts that `begin` clears, so it has to run first.
constexpr struct Kind {
  const char* name;
  const char* table;
  ARENADUEL_TYPE type;
  void (*end)(Call&);
  void (*begin)(Call&);
} kKinds[] = {{"arena", "ArenaDuelSeason", ARENADUEL_TYPE::ARENA, EndArena, BeginArena},
              {"duel", "ArenaDuelSeason", ARENADUEL_TYPE::DUEL, EndDuels, BeginDuels},
              {"pvp", kPvpSeason, ARENADUEL_TYPE::NONE, EndPvp, BeginPvp},
              {"worldBoss", "WorldBossSeason", ARENADUEL_TYPE::NONE, EndWorldBoss, BeginWorldBoss},
              {"race", "RaceBattleSeason", ARENADUEL_TYPE::NONE, EndRaceBattles, BeginRaceBattles}};

}  // namespace

void KeepSeasons(Call& c) {
  // Results are paid an hour after the end, or at once when a later season has already begun.
  constexpr int64_t kCounting = 3'600'000;
  const int64_t now = Call::Now();
  Value& seasons = c.account.own["seasons"];
  if (seasons.isNull()) seasons = Map();
  Map& own = seasons.AsMap();
  // Besides the tokens, this day tells when the player was last here. It is null for a new player,
  // who has no past days to be paid.
  Value& day = c.account.own["worldBossTokenDay"];
  const bool isNewDay = Number(day) != Call::Day(now);
  if (isNewDay) c.Send("time", now);  // another player may have let days pass
  // Before the loop, because BeginPvp clears the count of matches and the loop moves the noted
  // week on, and PayPvpDays reads both.
  if (isNewDay && !day.isNull()) PayPvpDays(c, day.AsInt());
  for (const Kind& kind : kKinds) {
    const Season season = c.world.calendar.Present(kind.table, now, ToInt(kind.type));
    if (season.id == 0) continue;
    Value& mine = own[kind.name];
    // On first sight the present season is just noted: nothing to pay, nothing to clear.
    if (mine.isNull()) mine = Map{{"id", season.id}, {"isPaid", false}};
    const bool isOver = Cell(mine, "id") != season.id;
    // If the hour after the end brought the reward already, the change of season skips this and
    // goes on to clear the counts.
    if ((isOver || now >= season.to + kCounting) && !mine.Find("isPaid")->AsBool()) {
      mine.AsMap()["isPaid"] = true;
      kind.end(c);
    }
    // Between the payment and the next season the counts stay as they are.
    if (!isOver) continue;
    mine = Map{{"id", season.id}, {"isPaid", false}};
    kind.begin(c);
  }
  KeepGuildSeason(c);
  KeepMissions(c);
  // Duels count for the reward of their own day.
  if (Number(c.User("duelDailyRewardCount")) > 0 &&
      Call::Day(Number(c.User("duelMatchTime"))) != Call::Day(now))
    c.ModifyUser(Map{{"duelDailyRewardCount", 0}});
  // Every day has a gift for a new player, and new tokens for the world boss.
  if (isNewDay) {
    // Written last, after the old value has served for the days to be paid; from here on the day's
    // later requests bring no second gift.
    day = Call::Day(now);
    c.SendAttendance();
    c.Change({"item", Tarn::SpecialItemID::WorldBossToken}, c.world.Setting("WorldBossToken"));
  }
}

void SendPvpSeason(Call& c) {
  const Season s = c.world.calendar.Present(kPvpSeason, Call::Now());
  // Plain milliseconds, without the shift of the zone that the dates in the tables get.
  c.Send("pvpHeroSeasonInfo", Map{{"idSeason", s.id}, {"startDate", s.from}, {"endDate", s.to}});
}
void SendWorldBossSeason(Call& c) {
  // With no season to come, the fields of the next one are 0.
  const Season s = c.world.calendar.Present("WorldBossSeason", Call::Now()),
               next = c.world.calendar.Next("WorldBossSeason", Call::Now());
  c.Send("worldBossSeasonInfo", Map{{"idSeason", s.id},
                                    {"startDate", s.from},
                                    {"endDate", s.to},
                                    {"boardPostDate", s.board},
                                    {"idSeasonNext", next.id},
                                    {"startDateNext", next.from},
                                    {"endDateNext", next.to},
                                    {"boardPostDateNext", next.board}});
}

}  // namespace Practice
