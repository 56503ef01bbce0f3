#include "practice/Bonus.h"

#include <algorithm>
#include <iterator>

#include "data/types/ChatTypes.h"
#include "practice/GameServer.h"
#include "practice/Seasons.h"
#include "practice/World.h"

namespace Practice {
namespace {

using Tarn::BUFF_EVENT;

constexpr int64_t kMinute = 60'000, kLength = 60 * kMinute, kBeforeFirst = 45 * kMinute;

constexpr struct Bonus {
  BUFF_EVENT kind;
  double value;
} kBonuses[] = {
    {BUFF_EVENT::SEARCH_GOLD, 0.5}, {BUFF_EVENT::HERO_EXP, 0.5}, {BUFF_EVENT::PARTY_ATTACK, 0.2}};
const Bonus& BonusOf(int64_t day) { return kBonuses[day % std::ssize(kBonuses)]; }

int64_t First(const Call& c) {
  const auto since = c.account.own.find("since");
  return (since == c.account.own.end() ? Call::Now() : since->second.AsInt()) + kBeforeFirst;
}

}  // namespace

void SendBonusTimes(Call& c) {
  constexpr int64_t kDays = 30;  // whoever plays on for longer has to log in again
  const int64_t first = First(c);
  const int64_t past = Call::Now() - first - kLength, today = past < 0 ? 0 : past / kDay + 1;
  List bonuses, notices;
  for (int64_t day = today; day < today + kDays; ++day) {
    const int64_t start = first + day * kDay;
    const Bonus& bonus = BonusOf(day);
    bonuses.push_back(
        Map{{"_id", day + 1},
            {"allDayType", 1},
            {"startDate", start},
            {"endDate", start + kLength},
            {"buff", List{Map{{"buff_key", bonus.kind}, {"buff_value", bonus.value}}}}});
    notices.push_back(Map{{"_id", day + 1},
                          {"noticeType", Tarn::NOTICE_TYPE::TICKER},
                          {"startDate", start - 5 * kMinute},
                          {"endDate", start},
                          {"repeatCount", 1},
                          {"messageEng", "The bonus time begins soon."},
                          {"messageKor", "곧 핫타임이 시작됩니다."}});
  }
  c.Send("buffEvent", std::move(bonuses));
  c.Send("noticeEvent", std::move(notices));
}

int64_t WithBonus(const Call& c, BUFF_EVENT kind, int64_t usual) {
  const int64_t since = Call::Now() - First(c);
  const Bonus& bonus = BonusOf(std::max<int64_t>(since, 0) / kDay);
  if (since < 0 || since % kDay >= kLength || bonus.kind != kind) return usual;
  return usual + static_cast<int64_t>(bonus.value * static_cast<double>(usual));
}

}  // namespace Practice
