/*
 * Computes the daily bonus hours from a single moment, the player's first login, so nothing about
 * them has to be stored. SendBonusTimes announces the coming ones to the client, and WithBonus
 * applies the one that is running to an amount. Both count days of 24 hours from the same start,
 * so what the client shows is what the server grants.
 */
#include "practice/Bonus.h"

#include <algorithm>
#include <iterator>

#include "data/types/ChatTypes.h"
#include "practice/GameServer.h"
#include "practice/Seasons.h"

namespace Practice {
namespace {

using Tarn::BUFF_EVENT;

constexpr int64_t kMinute = 60'000, kLength = 60 * kMinute, kBeforeFirst = 45 * kMinute;
constexpr BUFF_EVENT kKinds[] = {BUFF_EVENT::SEARCH_GOLD, BUFF_EVENT::HERO_EXP};
// Gold on day 0, experience on day 1, gold again on day 2. The day must not be negative.
BUFF_EVENT KindOn(int64_t day) { return kKinds[day % std::ssize(kKinds)]; }

int64_t First(const Call& c) {
  const auto since = c.account.own.find("since");
  // Whoever has no first login yet is treated as if it were now, so his first bonus is 45 minutes
  // away.
  return (since == c.account.own.end() ? Call::Now() : since->second.AsInt()) + kBeforeFirst;
}

}  // namespace

void SendBonusTimes(Call& c) {
  constexpr int64_t kDays = 30;  // whoever plays on for longer has to log in again
  const int64_t first = First(c), now = Call::Now();
  // The first day whose hour isn't over yet. Half an hour after the first start it is still 0; two
  // hours after it, 1 hour / 24 hours + 1 = 1.
  const int64_t past = now - first - kLength, today = past < 0 ? 0 : past / kDay + 1;
  List bonuses;
  for (int64_t day = today; day < today + kDays; ++day) {
    const int64_t start = first + day * kDay;
    bonuses.push_back(Map{{"_id", day + 1},
                          {"allDayType", 1},
                          {"startDate", start},
                          {"endDate", start + kLength},
                          {"buff", List{Map{{"buff_key", KindOn(day)}, {"buff_value", 0.5}}}}});
  }
  c.Send("buffEvent", std::move(bonuses));
  // While the hour is running there is nothing to announce.
  if (const int64_t next = first + today * kDay; now < next)
    c.Send("noticeEvent", List{Map{{"_id", today + 1},
                                   {"noticeType", Tarn::NOTICE_TYPE::TICKER},
                                   {"startDate", next - 5 * kMinute},
                                   {"endDate", next},
                                   {"repeatCount", 1},
                                   {"messageEng", "The bonus time begins soon."},
                                   {"messageKor", "곧 핫타임이 시작됩니다."}}});
}

int64_t WithBonus(const Call& c, BUFF_EVENT kind, int64_t usual) {
  const int64_t since = Call::Now() - First(c);
  // The check for a negative time is needed, as its remainder would be negative too and so below
  // kLength.
  const bool isNow = since >= 0 && since % kDay < kLength && KindOn(since / kDay) == kind;
  // Rounded down: 5 becomes 7.
  return isNow ? usual * 3 / 2 : usual;
}

}  // namespace Practice
