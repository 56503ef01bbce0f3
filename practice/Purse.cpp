/*
 * Reads and changes how much of an item an account holds, wherever the amount is kept. An id is
 * first looked up in the table of currencies; without a match it is a plain item under the user's
 * "item". Add starts from Balance, so old and new amounts go through the same lookup. Stocks that
 * refill with time are worked out when read and written back when changed.
 */
#include "practice/Purse.h"

#include <algorithm>
#include <string>

#include "data/types/RewardTypeName.h"
#include "data/types/SpecialItemID.h"
#include "practice/GameServer.h"
#include "practice/World.h"
#include "records/TarnRewardData.h"

namespace Practice {
namespace {

namespace Name = Tarn::RewardTypeName;

// The account has a member of the same name for each.
constexpr struct Currency {
  const char* name;
  enum { User, Stock, Town, Guild } place = User;
} kCurrencies[] = {{Name::Exp},
                   {Name::Gold},
                   {Name::Cash},
                   {Name::CashRed},
                   {Name::Ether},
                   {Name::Ethereum},
                   {Name::GuildPoint},
                   {Name::ArenaCurrency},
                   {Name::Energy, Currency::Stock},
                   {Name::DungeonToken, Currency::Stock},
                   {Name::DarkEther, Currency::Town},
                   {Name::Lumber, Currency::Town},
                   {Name::Cubic, Currency::Town},
                   {Name::GuildCoin, Currency::Guild}};

const Currency* Find(int64_t idItem) {
  // Id 0 is no currency, even if a name in the table should map to it.
  const auto found = std::ranges::find_if(
      kCurrencies, [=](auto& c) { return Tarn::ItemIdOfRewardType(c.name) == idItem; });
  return idItem == 0 || found == std::end(kCurrencies) ? nullptr : found;
}

Stock StockOf(const Call& c, const char* name) {
  // As a string_view the text is compared, not the pointer.
  const bool isEnergy = name == std::string_view(Name::Energy);
  const Value& level = c.world.Row("LevelData", Number(c.User("level")));
  return {Number(c.User(name, "count")), Number(c.User(name, "time")),
          Cell(level, isEnergy ? "MaxEnergyCharge" : "MaxDungeonToken"),
          c.world.Setting(isEnergy ? "EnergyChargeCoolTime" : "DungeonTokenAddTime") * 1000};
}
const Value* GuildOf(const Call& c) {
  const auto guild = c.account.own.find("guild");
  return guild == c.account.own.end() || guild->second.isNull() ? nullptr : &guild->second;
}

}  // namespace

// Whole periods become units and the rest is carried on: with 3 of 10, a period of 1000 and 2500
// passed, the count is 5 and the time moves by 2000, so 500 already count towards the next unit. A
// time in the future adds nothing, and a count above the maximum is kept.
Stock::Stock(int64_t count, int64_t time, int64_t most, int64_t period) : count(count), time(time) {
  const int64_t now = Call::Now();
  if (count < most && period > 0) {
    const int64_t grown = std::clamp<int64_t>((now - time) / period, 0, most - count);
    this->count += grown;
    this->time += grown * period;
  }
  // A full stock gathers no time, so after spending the next unit takes a whole period.
  if (this->count >= most) this->time = now;
}

const char* CurrencyName(int64_t idItem) {
  const Currency* currency = Find(idItem);
  return currency ? currency->name : nullptr;
}

int64_t Balance(const Call& c, int64_t idItem) {
  const Currency* currency = Find(idItem);
  if (!currency) return Number(c.User("item", idItem));
  switch (currency->place) {
    case Currency::Stock:
      return StockOf(c, currency->name).count;
    case Currency::Town:
      return Cell(c.account.base, currency->name);
    case Currency::Guild: {
      const Value* guild = GuildOf(c);
      return guild ? Cell(*guild, "coin") : 0;
    }
    case Currency::User:
      break;
  }
  return Number(c.User(currency->name));
}

void Add(Call& c, int64_t idItem, int64_t by) {
  const int64_t now = Balance(c, idItem) + by;
  // This comes before any change, so a refused payment leaves the account as it was.
  if (now < 0) throw ServerFault{};
  const Currency* currency = Find(idItem);
  if (!currency) return c.Change({"item", idItem}, now);
  switch (currency->place) {
    case Currency::Stock:
      // The count includes what has grown, so the time that belongs to it must be stored too; with
      // the old time the same units would grow again.
      return c.Change({currency->name},
                      Map{{"count", now}, {"time", StockOf(c, currency->name).time}});
    case Currency::Town:
      return c.ModifyBase(Map{{currency->name, now}});
    case Currency::Guild:
      // Without a guild the balance is 0: taking coins has failed above, and giving them does
      // nothing.
      if (!GuildOf(c)) return;
      c.account.own["guild"].AsMap()["coin"] = now;
      return c.Send("guildInfo", Map{{"coin", now}});
    case Currency::User:
      break;
  }
  // Gaining 50 gold and then paying 20 moves the gold by 30 but totalGold by 50.
  Map changes{{currency->name, now}};
  if (by > 0)  // achievements know what was ever earned
    for (const auto& [name, total] :
         {std::pair{Name::Gold, "totalGold"}, {Name::Ether, "totalEther"}})
      if (std::string_view(name) == currency->name) changes[total] = Number(c.User(total)) + by;
  c.ModifyUser(std::move(changes));
}

}  // namespace Practice
