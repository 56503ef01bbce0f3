// Quests, achievements and mail.
#include <string>

#include "framework/Json.h"
#include "practice/GameServer.h"
#include "practice/Grant.h"
#include "practice/World.h"

namespace Practice {
namespace {

constexpr const char* kRefused = "10001";

std::string Id(Call& c, const char* name) { return std::to_string(c.Int(name)); }

// The next quest of the area follows.
const Command completeMainQuest("completeMainQuest", "idQuest", [](Call& c) {
  const Value& quest = c.world.Row("MainQuest", c.Int("idQuest"));
  const int64_t area = World::Cell(quest, "SearchID");
  Value next;
  if (const Value* quests = c.world.tables.Find("MainQuest"))
    for (const auto& [id, row] : quests->AsMap())
      if (next.isNull() && World::Cell(row, "SearchID") == area &&
          std::stoll(id) > c.Int("idQuest"))
        next = std::stoll(id);
  c.ModifyUser(Map{{"mainQuest", Map{{std::to_string(area), next}}},
                   {"mainQuestLog", Map{{Id(c, "idQuest"), 1}}}});
  for (const char* n : {"0", "1", "2", "3"})
    if (const int64_t item = World::Cell(quest, std::string("RewardItemID_") + n))
      c.RewardItem(item, World::Cell(quest, std::string("RewardItemVal_") + n));
});

// ----- hero quests and daily quests: both run in the same slots -----

bool IsRunning(Call& c, const std::string& id) { return !c.User("subQuest", id).isNull(); }

void Start(Call& c, const std::string& id) {
  const Value& running = c.User("subQuest");
  const auto count = running.isMap() ? static_cast<int64_t>(running.AsMap().size()) : 0;
  if (IsRunning(c, id) || count >= c.User("subQuestSlot").AsInt()) throw ServerFault{kRefused};
  c.ModifyUser(Map{{"subQuest", Map{{id, 1}}}});
}
void Stop(Call& c, const std::string& id) {
  if (!IsRunning(c, id)) throw ServerFault{kRefused};
  c.ModifyUser(Map{{"subQuest", Map{{id, nullptr}}}});
}
void Pay(Call& c, const Value& quest) {
  for (const char* n : {"0", "1"})
    if (const int64_t item = World::Cell(quest, std::string("RewardItemID_") + n))
      c.RewardItem(item, World::Cell(quest, std::string("RewardItemVal_") + n));
}

const Command requestSubQuest("requestSubQuest", "idSubQuest", [](Call& c) {
  const std::string id = Id(c, "idSubQuest");
  const int64_t before =
      World::Cell(c.world.Row("SubQuest", c.Int("idSubQuest")), "TriggerSubQuest");
  if (!c.User("subQuestLog", id).isNull() ||
      (before != 0 && c.User("subQuestLog", std::to_string(before)).isNull()))
    throw ServerFault{kRefused};
  Start(c, id);
});
const Command completeSubQuest("completeSubQuest", "idSubQuest", [](Call& c) {
  Stop(c, Id(c, "idSubQuest"));
  c.ModifyUser(Map{{"subQuestLog", Map{{Id(c, "idSubQuest"), 1}}}});
  Pay(c, c.world.Row("SubQuest", c.Int("idSubQuest")));
});
const Command giveupSubQuest("giveupSubQuest", "idSubQuest",
                             [](Call& c) { Stop(c, Id(c, "idSubQuest")); });

const Command requestDailyQuest("requestDailyQuest", "idDailyQuest", [](Call& c) {
  const Value* clear = c.User("dailyQuest", Id(c, "idDailyQuest")).Find("clear");
  if (!clear || clear->AsInt() != 0) throw ServerFault{kRefused};
  Start(c, Id(c, "idDailyQuest"));
});
// What the client has counted says whether it is done.
const Command completeDailyQuest("completeDailyQuest", "idDailyQuest", [](Call& c) {
  const std::string id = Id(c, "idDailyQuest");
  const Value& quest = c.world.Row("DailyQuest", c.Int("idDailyQuest"));
  const Value& counters = c.User("clientData", "dailyQuestData");
  const Value* counter = counters.isMap() ? counters.Find(id) : nullptr;
  if (!counter || World::Cell(*counter, "val0") < World::Cell(quest, "ObjNumber_0"))
    throw ServerFault{kRefused};
  Stop(c, id);
  c.ModifyUser(Map{{"dailyQuest", Map{{id, Map{{"clear", 1}, {"pick", 1}}}}}});
  Pay(c, quest);
});
const Command giveupDailyQuest("giveupDailyQuest", "idDailyQuest",
                               [](Call& c) { Stop(c, Id(c, "idDailyQuest")); });
// All that there are, for a day.
const Command resetDailyQuest("resetDailyQuest", "", [](Call& c) {
  constexpr int64_t kDay = 86400000;
  const Value& next = c.User("dailyQuestTime");
  if (!next.isNull() && Call::Now() < next.AsInt()) throw ServerFault{kRefused};
  Map dealt, stopped;
  if (const Value* quests = c.world.tables.Find("DailyQuest")) {
    for (const auto& [id, row] : quests->AsMap()) {
      dealt[id] = Map{{"clear", 0}, {"pick", 0}};
      if (IsRunning(c, id)) stopped[id] = nullptr;
    }
  }
  c.ModifyUser(Map{{"dailyQuest", std::move(dealt)},
                   {"subQuest", std::move(stopped)},
                   {"dailyQuestTime", Call::Now() + kDay}});
});

// A step of an achievement pays the amount of its number.
void RewardStep(Call& c, int64_t id, int64_t step) {
  const Value& row = c.world.Row("Achievement", id);
  c.RewardItem(World::Cell(row, "RewardItemID"),
               World::Cell(row, "RewardItemVal_" + std::to_string(step)));
}
const Command completeAchievement("completeAchievement", "idAchievement clearNum", [](Call& c) {
  const int64_t done = c.Int("clearNum");
  c.ModifyUser(Map{{"achievementLog", Map{{Id(c, "idAchievement"), done + 1}}}});
  RewardStep(c, c.Int("idAchievement"), done);
});
const Command completeMission("completeMission", "idMission level", [](Call& c) {
  const int64_t level = c.Int("level");
  c.ModifyUser(Map{{"dungeonMission", Map{{Id(c, "idMission"), Map{{"level", level}}}}}});
  RewardStep(c, c.Int("idMission"), level - 1);
});
const Command completeEvent("completeEvent", "idEvent", [](Call& c) {
  c.ModifyUser(Map{{"eventLog", Map{{Id(c, "idEvent"), 1}}}});
});
// One gift a day, for as long as the table has any.
const Command claimAttendCheckReward("claimAttendCheckReward", "", [](Call& c) {
  Value& claimed = c.account.own["giftsClaimed"];
  const int64_t day = claimed.AsInt();
  const Value& gift = c.world.Row("NewbieAttend", day);
  c.RewardItem(World::Cell(gift, "ItemID"), World::Cell(gift, "ItemVal"));
  claimed = day + 1;
  c.SendAttendance();
});

// ----- mail -----

void AddLetter(Map& letters, int64_t idItem, int64_t value, const std::string& text) {
  const int64_t now = Call::Now();
  const std::string id = std::to_string(now) + "-" + std::to_string(letters.size());
  letters[id] = Map{{"_id", id},
                    {"idItem", idItem},
                    {"value", value},
                    {"sendTime", now},
                    {"limitTime", now + 30ll * 86400000},
                    {"messageEng", text},
                    {"messageKor", text}};
}
Map& Letters(Call& c) {
  Value& letters = c.account.own["letters"];
  if (letters.isNull()) {
    letters = Map();
    AddLetter(letters.AsMap(), 13, 200, "Welcome!");
    AddLetter(letters.AsMap(), 8003, 1, "Who shall come with you?");
  }
  return letters.AsMap();
}
void SendPostCount(Call& c) { c.Send("postCount", Letters(c).size()); }

const Command requestPostList("requestPostList", "",
                              [](Call& c) { c.Send("postList", Letters(c)); });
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
      GrantCore(c, core->second.AsInt());
    else if (const auto item = c.param.find("idItem"); item != c.param.end())
      Grant(c, item->second.AsInt(), 1);
    else
      Grant(c, letter.at("idItem").AsInt(), letter.at("value").AsInt());
  }
  SendPostCount(c);
});
const Command claimCouponReward("claimCouponReward", "coupon", [](Call& c) {
  if (c.param.at("coupon").AsText() != "WELCOME") throw ServerFault{"14001"};
  Mail(c, 11, 1000, "Your coupon");
});
const Command checkPost("checkPost", "", &SendPostCount);

}  // namespace

void Mail(Call& c, int64_t idItem, int64_t count, const std::string& text) {
  AddLetter(Letters(c), idItem, count, text);
  SendPostCount(c);
}

}  // namespace Practice
