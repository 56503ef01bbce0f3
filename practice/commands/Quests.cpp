// Quests, achievements, and gifts for coming back.
#include <algorithm>
#include <string>
#include <utility>

#include "data/types/ItemTypes.h"
#include "data/types/QuestTypes.h"
#include "practice/GameServer.h"
#include "practice/Grant.h"
#include "practice/World.h"

namespace Practice {
namespace {

using Tarn::ITEM_TYPE;
using Tarn::QUEST_OBJECTIVE;

// Goes through the integer, so the key has one form however the client wrote the number.
std::string Id(Call& c, const char* name) { return Key(c.Int(name)); }

// Up to four rewards, where an item of 0 marks an unused column. The last parameter swaps the way
// of giving: completeMainQuest passes Open, the others keep Grant. It must have the exact
// signature of Grant.
void RewardQuest(Call& c, const Value& quest, decltype(&Grant) give = Grant) {
  for (const char* n : {"0", "1", "2", "3"})
    if (const int64_t item = Cell(quest, std::string("RewardItemID_") + n))
      give(c, item, Cell(quest, std::string("RewardItemVal_") + n));
}

// The next quest of the area follows.
const Command completeMainQuest("completeMainQuest", "idQuest", [](Call& c) {
  const Value& quest = c.world.Row("MainQuest", c.Int("idQuest"));
  const int64_t area = Cell(quest, "SearchID");
  // A repeated request ends quietly, before anything is changed or given, so the reward is paid
  // once.
  if (!c.User("mainQuestLog", Id(c, "idQuest")).isNull()) return;  // two screens may ask for it
  Demand(IsWon(c, area, Cell(quest, "ObjStageID")), Why::TooEarly);
  // Takes the first row in table order with the same area and a higher id, and thus relies on the
  // table being in order of id. After the area's last quest it stays null, and that is what gets
  // written.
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

// A quest runs if it has an entry in "subQuest", and the number of entries is held against the
// slots: with 3 slots, a fourth quest is refused as full. Until there is a map the count is 0.
void Start(Call& c, const std::string& id) {
  const Value& running = c.User("subQuest");
  const auto count = running.isMap() ? static_cast<int64_t>(running.AsMap().size()) : 0;
  Demand(!IsRunning(c, id), Why::Done);
  Demand(count < c.User("subQuestSlot").AsInt(), Why::Full);
  c.Change({"subQuest", id}, 1);
}
// Null removes the entry and so frees its slot. The check in front also protects the commands that
// complete a quest: a second completion finds nothing running and gets no reward.
void Stop(Call& c, const std::string& id) {
  Demand(IsRunning(c, id), Why::Gone);
  c.Change({"subQuest", id}, nullptr);
}

const Command requestSubQuest("requestSubQuest", "idSubQuest", [](Call& c) {
  const std::string id = Id(c, "idSubQuest");
  // Zero means that no other quest has to come first.
  const int64_t before = Cell(c.world.Row("SubQuest", c.Int("idSubQuest")), "TriggerSubQuest");
  Demand(c.User("subQuestLog", id).isNull(), Why::Done);
  Demand(before == 0 || !c.User("subQuestLog", before).isNull(), Why::Closed);
  Start(c, id);
});
const Command completeSubQuest("completeSubQuest", "idSubQuest", [](Call& c) {
  // Stands first because it fails for a quest that isn't running, before the log, the payment and
  // the reward.
  Stop(c, Id(c, "idSubQuest"));
  c.Change({"subQuestLog", Id(c, "idSubQuest")}, 1);
  // Items are handed over only if the quest asks to own them and they are of the QUEST type; any
  // other target stays with the player.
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
  // Null means the quest isn't among those dealt at present, 0 that it is open, 1 that it is done.
  const Value& clear = c.User("dailyQuest", c.Int("idDailyQuest"), "clear");
  Demand(!clear.isNull(), Why::Gone);
  Demand(clear.AsInt() == 0, Why::Done);
  Start(c, Id(c, "idDailyQuest"));
});
// What the client has counted says whether it is done.
const Command completeDailyQuest("completeDailyQuest", "idDailyQuest", [](Call& c) {
  const std::string id = Id(c, "idDailyQuest");
  const Value& quest = c.world.Row("DailyQuest", c.Int("idDailyQuest"));
  // The counters may be missing altogether or lack this quest; both count as not yet done.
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
  // With no time stored yet, the first deal is free to happen at once.
  Demand(next.isNull() || Call::Now() >= next.AsInt(), Why::TooEarly);
  // Both maps are changes, in which null removes an entry. The old quests are marked for removal
  // first and the new ones written over them, so a quest dealt twice in a row stays, but fresh.
  // Only daily quests land in stopped, and hero quests in the same slots run on.
  Map dealt, stopped;
  if (const Value& old = c.User("dailyQuest"); old.isMap())
    for (const auto& [id, quest] : old.AsMap()) {
      dealt[id] = nullptr;
      if (IsRunning(c, id)) stopped[id] = nullptr;
    }
  const Map& quests = c.world.Rows("DailyQuest");
  Value& turn = c.account.own["dailyQuestsDealt"];
  // Goes on where the last deal ended. With 10 quests and a turn of 6, it deals places 6, 7, 8, 9,
  // 0 and 1. The turn then grows to 12 and isn't wrapped; the % makes it 2 next time.
  const auto first = static_cast<size_t>(Number(turn));
  // With fewer than six quests in the table, the bound keeps one from being dealt twice; with
  // none, the % is never reached.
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
  // The client sends how many steps it believes are done, and this must equal the log. At 2, the
  // log becomes 3 and RewardItemVal_2 is paid; the same request again no longer matches.
  const int64_t done = c.Int("clearNum");
  Demand(done == Number(c.User("achievementLog", Id(c, "idAchievement"))), Why::Done);
  c.Change({"achievementLog", Id(c, "idAchievement")}, done + 1);
  RewardStep(c, c.Int("idAchievement"), done);
});
const Command completeMission("completeMission", "idMission level", [](Call& c) {
  // Levels count from 1 and reward columns from 0, so level 1 pays RewardItemVal_0. Missions share
  // the Achievement table.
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
  // The number of gifts claimed is also the key of the next one, so the table ends the series by
  // running out of rows.
  const Value& gift = c.world.Row("NewbieAttend", day);
  Demand(!gift.isNull(), Why::Gone);
  // Gifts claimed must be fewer than the days passed. With 3 days passed and 2 claimed, 2 < 3 lets
  // one through, then 3 < 3 holds the next until another day. Missing a day loses no gift.
  Demand(day < Call::Day(Call::Now()) - Call::Day(Number(c.account.own["since"])), Why::TooEarly);
  Grant(c, Cell(gift, "ItemID"), Cell(gift, "ItemVal"));
  claimed = day + 1;
  c.SendAttendance();
});

}  // namespace
}  // namespace Practice
