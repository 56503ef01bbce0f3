// The player's letters, with what lies in them.
#include <algorithm>
#include <cctype>
#include <cstring>
#include <string>
#include <utility>
#include <vector>

#include "data/types/ItemTypes.h"
#include "framework/Json.h"
#include "practice/GameServer.h"
#include "practice/Grant.h"
#include "practice/World.h"

namespace Practice {
namespace {

using Tarn::ITEM_TYPE;

// Looks for a known beginning and keeps what follows it, so "Guild battle: rank 3" becomes the
// Korean words with the 3 behind them. The first match wins, so a beginning that is part of a
// longer one would have to stand after it. Text without a match stays English, and changing the
// wording in a call without changing it here has that effect.
std::string InKorean(const std::string& text) {
  for (const auto& [english, korean] :
       {std::pair("Two cores to begin with", "시작을 돕는 코어 두 개"),
        {"Who shall come with you?", "누구와 함께하시겠습니까?"},
        {"Welcome! There is more for the coupon WELCOME.",
         "환영합니다! 쿠폰 WELCOME으로 더 받을 수 있습니다."},
        {"Your coupon", "쿠폰 선물"},
        {"Choose what you like.", "원하는 것을 고르세요."},
        {"Somebody wants to join you.", "동료가 되고 싶어 하는 이가 있습니다."},
        {"Hero PvP: your day", "영웅전: 오늘의 보상"},
        {"Hero PvP: a new grade", "영웅전: 새 등급"},
        {"Hero PvP: your week", "영웅전: 이번 주 결과"},
        {"Arena: your season", "투기장: 시즌 결과"},
        {"Duels: your season", "결투: 시즌 결과"},
        {"Race battles: your season", "종족전: 시즌 결과"},
        {"World boss: all your damage", "월드 보스: 총 피해량"},
        {"World boss: your battles", "월드 보스: 전투 보상"},
        {"World boss: your best battle", "월드 보스: 최고 피해량"},
        {"Guild battle: rank ", "길드전 순위: "}})
    if (text.starts_with(english)) return korean + text.substr(std::strlen(english));
  return text;
}
// Needs own["letters"] to be a map already; Letters sees to that and has to run first.
void AddLetter(Call& c, int64_t idItem, int64_t value, const std::string& text,
               int64_t idGoods = 0) {
  Map& own = c.account.own;
  // Counts letters ever sent, not those still there, so an id isn't used again after its letter is
  // erased.
  const int64_t number = Number(own["lettersSent"]) + 1;
  own["lettersSent"] = number;
  const std::string id = Key(number);
  const int64_t now = Call::Now() + number;  // letters of one moment keep their order
  // A letter lasts 30 days. The ll matters: 30 * 86400000 is 2,592,000,000, more than a 32-bit int
  // can hold.
  own["letters"].AsMap()[id] = Map{{"_id", id},
                                   {"idItem", idItem},
                                   {"value", value},
                                   {"sendTime", now},
                                   {"limitTime", now + 30ll * 86400000},
                                   {"messageEng", text},
                                   {"messageKor", InKorean(text)},
                                   {"postType", idGoods != 0 ? "purchase" : ""},
                                   {"extra", idGoods}};
}
// Access to the letters goes through here, which creates them on first use and drops those past
// their limit. Null means never created, while an empty map means all read, so the three welcome
// letters aren't sent again once they are gone.
Map& Letters(Call& c) {
  if (c.account.own["letters"].isNull()) {
    // The map has to exist before AddLetter, which writes into it.
    c.account.own["letters"] = Map();
    AddLetter(c, 8002, 2, "Two cores to begin with");
    AddLetter(c, 8003, 1, "Who shall come with you?");
    AddLetter(c, 13, 200, "Welcome! There is more for the coupon WELCOME.");
  }
  Map& letters = c.account.own["letters"].AsMap();
  // Ids are gathered first and erased afterwards, since erasing inside the loop would upset its
  // iterator.
  std::vector<std::string> old;
  for (const auto& [id, letter] : letters)
    if (Cell(letter, "limitTime") < Call::Now()) old.push_back(id);
  for (const std::string& id : old) letters.erase(id);
  return letters;
}
// Evo and rank are taken from the CoreSelect row and not from the client. The first row for the
// core ends the search.
void GrantChosenCore(Call& c, int64_t idCore) {
  for (const auto& [_, row] : c.world.Rows("CoreSelect"))
    if (Cell(row, "CoreID") == idCore)
      return GrantCore(c, idCore, Cell(row, "Evo"), Cell(row, "Rank"));
}
void SendPostCount(Call& c) { c.Send("postCount", Letters(c).size()); }

const Command requestPostList("requestPostList", "", [](Call& c) {
  c.Send("postList", Letters(c));
  SendPostCount(c);
});
const Command receivePost("receivePost", "receivePostList idCore? idHero? idItem?", [](Call& c) {
  Map& letters = Letters(c);
  for (const Value& id : c.param.at("receivePostList").AsList()) {
    // An id that isn't there is passed over, which covers expired letters and an id listed twice.
    auto it = letters.find(ZU::Util::TextOf(id));
    if (it == letters.end()) continue;
    // Copied, because the original is erased before its contents are opened.
    const Map letter = it->second.AsMap();
    letters.erase(it);
    // Tickets let the player choose.
    if (const auto hero = c.param.find("idHero"); hero != c.param.end())
      GrantHero(c, hero->second.AsInt());
    else if (const auto core = c.param.find("idCore"); core != c.param.end())
      GrantChosenCore(c, core->second.AsInt());
    else if (const auto item = c.param.find("idItem"); item != c.param.end())
      Grant(c, item->second.AsInt(), 1);
    else
      Open(c, letter.at("idItem").AsInt(), letter.at("value").AsInt());
  }
  SendPostCount(c);
});
const Command claimCouponReward("claimCouponReward", "coupon", [](Call& c) {
  // Letter case doesn't matter: "welcome" works too. The characters pass through unsigned char
  // because toupper isn't defined for negative values. Below, emplace both tests and sets the
  // mark, and it runs only if the text is right, so a wrong coupon uses up nothing.
  std::string coupon = c.param.at("coupon").AsText();
  std::ranges::transform(coupon, coupon.begin(), [](unsigned char s) { return std::toupper(s); });
  // It works once.
  if (coupon != "WELCOME" || !c.account.own.emplace("coupon", 1).second) throw ServerFault{"14001"};
  Mail(c, 11, 1000, "Your coupon");
});
const Command checkPost("checkPost", "", &SendPostCount);

}  // namespace

void Mail(Call& c, int64_t idItem, int64_t count, const std::string& text, int64_t idGoods) {
  // Called for its effect: it makes sure the map exists, and a new account gets its welcome
  // letters before this one.
  Letters(c);
  const auto type = Tarn::To<ITEM_TYPE>(Cell(c.world.Row("ItemBase", idItem), "Type"));
  // Three tickets become three letters of value 1, while 1000 of another item travel in one letter
  // of value 1000.
  const bool isTicket = type == ITEM_TYPE::HERO_SELECT || type == ITEM_TYPE::CORE_SELECT ||
                        type == ITEM_TYPE::ITEM_SELECT;
  // Each ticket is a choice of its own.
  for (int64_t i = isTicket ? count : 1; i > 0; --i)
    AddLetter(c, idItem, isTicket ? 1 : count, text, idGoods);
  SendPostCount(c);
}

}  // namespace Practice
