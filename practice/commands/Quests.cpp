// Quests, achievements and mail.
#include <algorithm>
#include <cctype>
#include <cstring>
#include <string>
#include <utility>

#include "data/types/ItemTypes.h"
#include "data/types/QuestTypes.h"
#include "framework/Json.h"
#include "practice/GameServer.h"
#include "practice/Grant.h"
#include "practice/Seasons.h"
#include "practice/World.h"

namespace Practice {
namespace {

using Tarn::ITEM_TYPE;
using Tarn::QUEST_OBJECTIVE;

std::string Id(Call& c, const char* name) { return Key(c.Int(name)); }

void RewardQuest(Call& c, const Value& quest, decltype(&Grant) give = Grant) {
  for (const char* n : {"0", "1", "2", "3"})
    if (const int64_t item = Cell(quest, std::string("RewardItemID_") + n))
      give(c, item, Cell(quest, std::string("RewardItemVal_") + n));
}

// The next quest of the area follows.
const Command completeMainQuest("completeMainQuest", "idQuest", [](Call& c) {
  const Value& quest = c.world.Row("MainQuest", c.Int("idQuest"));
  const int64_t area = Cell(quest, "SearchID");
  if (!c.User("mainQuestLog", Id(c, "idQuest")).isNull()) return;  // two screens may ask for it
  Demand(IsWon(c, area, Cell(quest, "ObjStageID")), Why::TooEarly);
  Value next;
  for (const auto& [id, row] : c.world.Rows("MainQuest"))
    if (next.isNull() && Cell(row, "SearchID") == area && std::stoll(id) > c.Int("idQuest"))
      next = std::stoll(id);
  c.Change({"mainQuest", area}, next);
  c.Change({"mainQuestLog", c.Int("idQuest")}, 1);
  RewardQuest(c, quest, Open);
  RaiseLevel(c);
});

// ----- hero quests and daily quests: both run in the same slots -----

bool IsRunning(Call& c, const std::string& id) { return !c.User("subQuest", id).isNull(); }

void Start(Call& c, const std::string& id) {
  const Value& running = c.User("subQuest");
  const auto count = running.isMap() ? static_cast<int64_t>(running.AsMap().size()) : 0;
  Demand(!IsRunning(c, id), Why::Done);
  Demand(count < c.User("subQuestSlot").AsInt(), Why::Full);
  c.Change({"subQuest", id}, 1);
}
void Stop(Call& c, const std::string& id) {
  Demand(IsRunning(c, id), Why::Gone);
  c.Change({"subQuest", id}, nullptr);
}

const Command requestSubQuest("requestSubQuest", "idSubQuest", [](Call& c) {
  const std::string id = Id(c, "idSubQuest");
  const int64_t before = Cell(c.world.Row("SubQuest", c.Int("idSubQuest")), "TriggerSubQuest");
  Demand(c.User("subQuestLog", id).isNull(), Why::Done);
  Demand(before == 0 || !c.User("subQuestLog", before).isNull(), Why::Closed);
  Start(c, id);
});
const Command completeSubQuest("completeSubQuest", "idSubQuest", [](Call& c) {
  Stop(c, Id(c, "idSubQuest"));
  c.Change({"subQuestLog", Id(c, "idSubQuest")}, 1);
  const Value& quest = c.world.Row("SubQuest", c.Int("idSubQuest"));
  // What was looked for only for its sake is handed over.
  for (const char* n : {"0", "1", "2"})
    if (const int64_t item = Cell(quest, std::string("ObjTarget_") + n);
        QUEST_OBJECTIVE::OWN_ITEM == Cell(quest, "ObjType") &&
        ITEM_TYPE::QUEST == Cell(c.world.Row("ItemBase", item), "Type"))
      Pay(c, item, Cell(quest, std::string("ObjNumber_") + n));
  RewardQuest(c, quest);
});
const Command giveupSubQuest("giveupSubQuest", "idSubQuest",
                             [](Call& c) { Stop(c, Id(c, "idSubQuest")); });

const Command requestDailyQuest("requestDailyQuest", "idDailyQuest", [](Call& c) {
  const Value& clear = c.User("dailyQuest", c.Int("idDailyQuest"), "clear");
  Demand(!clear.isNull(), Why::Gone);
  Demand(clear.AsInt() == 0, Why::Done);
  Start(c, Id(c, "idDailyQuest"));
});
// What the client has counted says whether it is done.
const Command completeDailyQuest("completeDailyQuest", "idDailyQuest", [](Call& c) {
  const std::string id = Id(c, "idDailyQuest");
  const Value& quest = c.world.Row("DailyQuest", c.Int("idDailyQuest"));
  const Value& counters = c.User("clientData", "dailyQuestData");
  const Value* counter = counters.isMap() ? counters.Find(id) : nullptr;
  Demand(counter && Cell(*counter, "val0") >= Cell(quest, "ObjNumber_0"), Why::TooEarly);
  Stop(c, id);
  c.Change({"dailyQuest", id}, Map{{"clear", 1}, {"pick", 1}});
  RewardQuest(c, quest);
});
const Command giveupDailyQuest("giveupDailyQuest", "idDailyQuest",
                               [](Call& c) { Stop(c, Id(c, "idDailyQuest")); });
// Some at a time, until the server's midnight; all have their turn.
const Command resetDailyQuest("resetDailyQuest", "", [](Call& c) {
  constexpr size_t kPerDay = 6;
  const Value& next = c.User("dailyQuestTime");
  Demand(next.isNull() || Call::Now() >= next.AsInt(), Why::TooEarly);
  Map dealt, stopped;
  if (const Value& old = c.User("dailyQuest"); old.isMap())
    for (const auto& [id, quest] : old.AsMap()) {
      dealt[id] = nullptr;
      if (IsRunning(c, id)) stopped[id] = nullptr;
    }
  const Map& quests = c.world.Rows("DailyQuest");
  Value& turn = c.account.own["dailyQuestsDealt"];
  const auto first = static_cast<size_t>(Number(turn));
  for (size_t i = 0; i < std::min(kPerDay, quests.size()); ++i)
    dealt[quests.nth((first + i) % quests.size())->first] = Map{{"clear", 0}, {"pick", 0}};
  turn = first + kPerDay;
  c.ModifyUser(Map{{"dailyQuest", std::move(dealt)},
                   {"subQuest", std::move(stopped)},
                   {"dailyQuestTime", Call::Tomorrow()}});
});

// A step of an achievement pays the amount of its number.
void RewardStep(Call& c, int64_t id, int64_t step) {
  const Value& row = c.world.Row("Achievement", id);
  Grant(c, Cell(row, "RewardItemID"), Cell(row, "RewardItemVal_" + Key(step)));
}
const Command completeAchievement("completeAchievement", "idAchievement clearNum", [](Call& c) {
  const int64_t done = c.Int("clearNum");
  Demand(done == Number(c.User("achievementLog", Id(c, "idAchievement"))), Why::Done);
  c.Change({"achievementLog", Id(c, "idAchievement")}, done + 1);
  RewardStep(c, c.Int("idAchievement"), done);
});
const Command completeMission("completeMission", "idMission level", [](Call& c) {
  const int64_t level = c.Int("level");
  c.Change({"dungeonMission", Id(c, "idMission"), "level"}, level);
  RewardStep(c, c.Int("idMission"), level - 1);
});
const Command completeEvent("completeEvent", "idEvent",
                            [](Call& c) { c.Change({"eventLog", Id(c, "idEvent")}, 1); });
// One gift a day, for as long as the table has any.
const Command claimAttendCheckReward("claimAttendCheckReward", "", [](Call& c) {
  Value& claimed = c.account.own["giftsClaimed"];
  const int64_t day = claimed.AsInt();
  const Value& gift = c.world.Row("NewbieAttend", day);
  Demand(!gift.isNull(), Why::Gone);
  Demand(day < Call::Day(Call::Now()) - Call::Day(Number(c.account.own["since"])), Why::TooEarly);
  Grant(c, Cell(gift, "ItemID"), Cell(gift, "ItemVal"));
  claimed = day + 1;
  c.SendAttendance();
});

// ----- mail -----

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
void AddLetter(Call& c, int64_t idItem, int64_t value, const std::string& text,
               int64_t idGoods = 0) {
  Map& own = c.account.own;
  const int64_t number = Number(own["lettersSent"]) + 1;
  own["lettersSent"] = number;
  const std::string id = Key(number);
  const int64_t now = Call::Now() + number;  // letters of one moment keep their order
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
Map& Letters(Call& c) {
  if (c.account.own["letters"].isNull()) {
    c.account.own["letters"] = Map();
    AddLetter(c, 8002, 2, "Two cores to begin with");
    AddLetter(c, 8003, 1, "Who shall come with you?");
    AddLetter(c, 13, 200, "Welcome! There is more for the coupon WELCOME.");
  }
  Map& letters = c.account.own["letters"].AsMap();
  std::vector<std::string> old;
  for (const auto& [id, letter] : letters)
    if (Cell(letter, "limitTime") < Call::Now()) old.push_back(id);
  for (const std::string& id : old) letters.erase(id);
  return letters;
}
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
    auto it = letters.find(ZU::Util::TextOf(id));
    if (it == letters.end()) continue;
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
  std::string coupon = c.param.at("coupon").AsText();
  std::ranges::transform(coupon, coupon.begin(), [](unsigned char s) { return std::toupper(s); });
  // It works once.
  if (coupon != "WELCOME" || !c.account.own.emplace("coupon", 1).second) throw ServerFault{"14001"};
  Mail(c, 11, 1000, "Your coupon");
});
const Command checkPost("checkPost", "", &SendPostCount);

}  // namespace

void Mail(Call& c, int64_t idItem, int64_t count, const std::string& text, int64_t idGoods) {
  Letters(c);
  const auto type = Tarn::To<ITEM_TYPE>(Cell(c.world.Row("ItemBase", idItem), "Type"));
  const bool isTicket = type == ITEM_TYPE::HERO_SELECT || type == ITEM_TYPE::CORE_SELECT ||
                        type == ITEM_TYPE::ITEM_SELECT;
  // Each ticket is a choice of its own.
  for (int64_t i = isTicket ? count : 1; i > 0; --i)
    AddLetter(c, idItem, isTicket ? 1 : count, text, idGoods);
  SendPostCount(c);
}

}  // namespace Practice
