// The town: what its plants make, and what is built, researched and crafted there.
#include <algorithm>
#include <array>

#include "data/types/RewardTypeName.h"
#include "data/types/ServerError.h"
#include "data/types/SpecialItemID.h"
#include "data/types/TownTypes.h"
#include "practice/GameServer.h"
#include "practice/Grant.h"
#include "practice/Purse.h"
#include "practice/World.h"

namespace Practice {
namespace {

namespace Item = Tarn::SpecialItemID;
using State = Tarn::WorkRoomSlotState;

constexpr int64_t kHour = 3'600'000;
constexpr int64_t kTolerance = 1000;  // milliseconds that the player's clock may be ahead

// The row of the table with these cells.
const Value& Find(Call& c, const char* table, std::pair<const char*, int64_t> a,
                  std::pair<const char*, int64_t> b) {
  // It is static so that the returned reference stays valid when no row matches. Callers can test
  // it with isNull(), and DemandHall refuses it.
  static const Value none;
  for (const auto& [_, row] : c.world.Rows(table))
    if (Cell(row, a.first) == a.second && Cell(row, b.first) == b.second) return row;
  return none;
}

// An end of 0 means that nothing is under way, and is refused. An end of 10,000 passes from 9,000
// on, because of the tolerance.
void DemandOver(int64_t end) { Demand(end > 0 && Call::Now() + kTolerance >= end); }
// The null test also stops upgrades past the last level, for which Find has no row.
void DemandHall(Call& c, const Value& row) {
  Demand(!row.isNull() && Cell(row, "EnableHallLevel") <= Cell(c.Base("hall"), "level"));
}

// ----- costs -----

int64_t PriceOfResource(Call& c, int64_t missing) {
  for (const auto& [_, row] : c.world.Rows("BaseResourceCost")) {
    const int64_t from = Cell(row, "BeginResource"), to = Cell(row, "EndResource");
    // A range leaves out its beginning and includes its end, so ranges that meet don't overlap:
    // with 0 to 100 and 100 to 200, exactly 100 falls into the first.
    if (missing <= from || missing > to) continue;
    const int64_t cash = Cell(row, "BeginCash");
    // The price runs in a straight line between the two ends, rounded down. For 100 to 200 at 10
    // to 30 cash, a lack of 150 costs 10 + 20 * 50 / 100 = 20.
    return cash + (Cell(row, "EndCash") - cash) * (missing - from) / (to - from);
  }
  // No range covers the amount, so there is no price. PayWithCash asks for the price before it
  // takes anything.
  throw ServerFault{};
}

// With `isCash` what the stores lack is bought first.
void PayFor(Call& c, const Value& row, const char* item, const char* value) {
  // Whether isCash was sent is tested first, since StartBench also comes here through PayForAll
  // and its command doesn't list that parameter.
  if (c.param.contains("isCash") && c.Int("isCash") != 0)
    PayWithCash(c, Cell(row, item), Cell(row, value));
  else
    Pay(c, Cell(row, item), Cell(row, value));
}
// Each of the three costs is settled by itself, so with isCash every lacking resource is priced on
// its own and not as one sum.
void PayForAll(Call& c, const Value& row) {
  PayFor(c, row, "CostItemID_0", "CostItemVal_0");
  PayFor(c, row, "CostItemID_1", "CostItemVal_1");
  PayFor(c, row, "CostItemID_2", "CostItemVal_2");
}

// ----- plants -----

const Value& Production(Call& c, int64_t idPlant, const Value& slot) {
  return Find(c, "PlantProduction", {"BuildingID", idPlant}, {"Level", Cell(slot, "level")});
}
// What a production slot has made since it was last emptied.
int64_t Made(Call& c, int64_t idPlant, const Value& slot) {
  // Nothing is counted up over time: the amount follows from the start time alone. At 600 an hour
  // with a Capacity of 1000, half an hour gives 300 and two hours give 1000, not 1200. A time of 0
  // means that the slot isn't working.
  const int64_t since = Cell(slot, "productTime");
  const Value& row = Production(c, idPlant, slot);
  return since <= 0 ? 0
                    : std::min(Cell(row, "Capacity"),
                               Cell(row, "ProductionPower") * (Call::Now() - since) / kHour);
}
// Since when a slot of this level must have worked to hold so much.
int64_t Since(const Value& production, int64_t made) {
  // This is the reverse of Made: 300 pieces at 600 an hour put the start 30 minutes back. The
  // lower bound of 1 avoids a division by zero when the power is 0.
  return Call::Now() - made * kHour / std::max<int64_t>(Cell(production, "ProductionPower"), 1);
}

const Value& PlantOf(Call& c) {
  const Value& plant = c.Base("plant", c.Int("idPlant"));
  if (plant.isNull()) throw std::runtime_error("the town has no such plant");
  return plant;
}
void ModifyPlant(Call& c, int64_t idPlant, Map changes) {
  c.ChangeBase({"plant", idPlant}, std::move(changes));
}

// What a plant has made goes to its store, as far as there is room. The rest waits.
void Extract(Call& c) {
  const Value& plant = PlantOf(c);
  const int64_t idPlant = c.Int("idPlant");
  const int64_t idItem = Cell(c.world.Row("BaseBuilding", idPlant), "ResourceItemID");
  // A store can hold more than its capacity; the room is then 0 and not negative, which the clamp
  // below relies on.
  int64_t room = std::max<int64_t>(Cell(plant, "capacity") - Balance(c, idItem), 0), taken = 0;
  Map slots;
  if (const Value& built = At(plant, {"productSlot"}); built.isMap()) {
    for (const auto& [key, slot] : built.AsMap()) {
      // A slot that isn't working yet is left out of the changes, as writing a time for it would
      // set it going.
      if (Cell(slot, "productTime") <= 0) continue;
      // The slots share one room in the order of the map: each takes what the ones before it left.
      const int64_t made = Made(c, idPlant, slot), part = std::clamp<int64_t>(made, 0, room);
      room -= part, taken += part;
      // What didn't fit is kept by setting the start back. Of 300 made with room for 100, 200
      // stay, which at 600 an hour means a start 20 minutes ago. A slot that is emptied wholly
      // starts now.
      slots[key] = Map{{"productTime", Since(Production(c, idPlant, slot), made - part)}};
    }
  }
  c.RewardItem(idItem, taken);
  ModifyPlant(c, idPlant, Map{{"productSlot", std::move(slots)}});
}

// A slot that is built or raised.
struct Slot {
  Slot(Call& call, bool isStorage)
      : c(call),
        idPlant(c.Int("idPlant")),
        index(c.Int("slotNum")),
        name(isStorage ? "storageSlot" : "productSlot"),
        now(At(PlantOf(c), {name, index})),
        level(Cell(now, "level")),
        next(Find(c, isStorage ? "PlantStorage" : "PlantProduction", {"BuildingID", idPlant},
                  {"Level", level + 1})) {}

  // Here upgradeTime is the start of the work, and the end follows from the BuildTime in seconds
  // of the level being built. The hall, in contrast, stores its end. 0 means that no work is under
  // way.
  int64_t end() const {
    const int64_t start = Cell(now, "upgradeTime");
    return start > 0 ? start + Cell(next, "BuildTime") * 1000 : 0;
  }
  void Start() {
    // This comes first because it refuses a missing next level, from which the end and the price
    // are read. Payment follows only after both demands.
    DemandHall(c, next);
    Demand(end() == 0);
    PayFor(c, next, "CostItemID", "CostItemVal");
    // The level is written too, so that a slot which is built for the first time has an entry with
    // level 0 until it is finished.
    Change(Map{{"level", level}, {"upgradeTime", Call::Now()}});
  }
  // It tests nothing itself: callers must make sure that work is under way, or the slot would rise
  // for free.
  void Finish() {
    Map changes{{"level", level + 1}, {"upgradeTime", 0}};
    // CapacityGap is what this level adds, so it goes on top of the plant's capacity. A production
    // slot instead keeps what it made at the old level: 300 pieces become a start 20 minutes ago
    // if the new level makes 900 an hour.
    if (name == "storageSlot")
      ModifyPlant(c, idPlant,
                  Map{{"capacity", Cell(PlantOf(c), "capacity") + Cell(next, "CapacityGap")}});
    else
      changes["productTime"] = Since(next, Made(c, idPlant, now));
    Change(std::move(changes));
  }
  void Change(Map changes) { c.ChangeBase({"plant", idPlant, name, index}, std::move(changes)); }

  // Members are initialised in this order, whatever the constructor's list says: now needs
  // idPlant, name and index, level needs now, and next needs idPlant and level. Don't reorder
  // them.
  Call& c;
  const int64_t idPlant, index;
  const std::string name;
  // Held by value, so that Finish still works from the state before its own changes.
  const Value now;
  const int64_t level;
  const Value& next;
};

// As a template parameter the kind of slot is fixed at compile time, so that StartSlot<true> can
// be handed to a Command as a plain function of the call.
template <bool isStorage>
void StartSlot(Call& c) {
  Slot(c, isStorage).Start();
}
template <bool isStorage>
void FinishSlot(Call& c) {
  Slot slot(c, isStorage);
  DemandOver(slot.end());
  slot.Finish();
}
void FinishSlotNow(Call& c) {
  // Only "s" means storage; any other text is taken as a production slot.
  Slot slot(c, c.param.at("slotType").AsText() == "s");
  Demand(slot.end() > 0);
  // Finishing at once is free only for slot 0, and only at levels marked IsFreeComplete. The
  // payment needs the end time, so it comes before Finish, which sets upgradeTime to 0.
  if (slot.index != 0 || Cell(slot.next, "IsFreeComplete") == 0)
    PayToFinish(c, slot.end(), "InstantCompleteCostOnBuild");
  slot.Finish();
}

// The plant gets these defenders; whoever had them loses them.
void Mount(Call& c) {
  const int64_t idTarn = c.Int("idTarn");
  const List& towers = c.param.at("towerList").AsList();
  // A copy, because ModifyPlant changes the plants while the loop runs over them.
  const Map plants = c.Base("plant").AsMap();
  for (const auto& [id, plant] : plants) {
    const bool isThis = id == Key(c.Int("idPlant"));
    Map sockets;
    // Sockets that hold one of the listed towers are emptied first, on this plant too. With towers
    // 5 and 7 in sockets 0 and 1 and the list 7, 9, socket 1 is marked 0, and then the list puts 7
    // into socket 0 and 9 into socket 1.
    if (const Value& old = At(plant, {"towerSocket"}); old.isMap())
      for (const auto& [key, tower] : old.AsMap())
        if (std::ranges::find(towers, tower) != towers.end()) sockets[key] = 0;
    if (isThis) {
      // This must follow the emptying above, or a tower that is only moved within the plant could
      // be wiped from its new socket.
      for (size_t i = 0; i < towers.size(); ++i) sockets[Key(i)] = towers[i];
      ModifyPlant(c, std::stoll(id), Map{{"tarnSocket", idTarn}, {"towerSocket", sockets}});
    } else {
      if (!sockets.empty()) ModifyPlant(c, std::stoll(id), Map{{"towerSocket", sockets}});
      // An idTarn of 0 takes the Tarn off the chosen plant and leaves the others alone.
      if (idTarn > 0 && Cell(plant, "tarnSocket") == idTarn)
        ModifyPlant(c, std::stoll(id), Map{{"tarnSocket", 0}});
    }
  }
}

// ----- hall and research -----

int64_t HallLevel(Call& c) { return Cell(c.Base("hall"), "level"); }
// This is the moment when the work ends, or 0 when there is none, so it can go straight into
// DemandOver and PayToFinish.
int64_t HallEnd(Call& c) { return Cell(c.Base("hall"), "upgradeTime"); }

void UpgradeHall(Call& c) {
  const Value& next = c.world.Row("Hall", HallLevel(c) + 1);
  // The null test comes first: after the last level there is no next row to read the master level
  // from.
  Demand(!next.isNull() && HallEnd(c) == 0 &&
         c.User("level").AsInt() >= Cell(next, "EnableMasterLevel"));
  PayForAll(c, next);
  c.ChangeBase({"hall", "upgradeTime"}, Call::Now() + Cell(next, "BuildTime") * 1000);
}
// The time isn't tested here; both commands that call this do so beforehand.
void FinishHall(Call& c) {
  const int64_t level = HallLevel(c) + 1;
  c.ChangeBase({"hall"}, Map{{"level", level}, {"upgradeTime", 0}});
  // Benches that this hall level opens are added. Those that exist already, perhaps unlocked early
  // with cash, are passed over, because setting them to Empty would lose the work on them.
  for (const auto& [id, bench] : c.world.Rows("TransSlot"))
    if (Cell(bench, "EnableHallLevel") <= level && c.Base("workRoom", id).isNull())
      c.ChangeBase({"workRoom", id, "status"}, State::Empty);
}

const Value& Research(Call& c) { return c.Base("researchUpgrade"); }

void StartResearch(Call& c) {
  const int64_t id = c.Int("idResearchSkill");
  const Value& has = c.User("researchSkill", id);
  const int64_t level = Number(has) + 1;
  const Value& cost = Find(c, "ResearchCost",
                           {"CostType", Cell(c.world.Row("ResearchSkill", id), "ResearchCostType")},
                           {"Level", level});
  // One research runs at a time, and only this id tells whether one does.
  Demand(Cell(Research(c), "idResearchSkill") == 0);
  DemandHall(c, cost);
  PayFor(c, cost, "CostItemID", "CostItemVal");
  // Level and cost row are stored with the end time, so that finishing needs neither to look up
  // the cost again nor to work out the level.
  c.ChangeBase({"researchUpgrade"}, Map{{"idResearchSkill", id},
                                        {"idResearchCost", Cell(cost, "ID")},
                                        {"level", level},
                                        {"time", Call::Now() + Cell(cost, "UpgradeTime") * 1000}});
}
void FinishResearch(Call& c) {
  const Value done = Research(c);
  // After a research only the id is set back to 0, while its time stays. The test of the time in
  // completeResearch would thus pass a second time, and this demand is what refuses it.
  Demand(Cell(done, "idResearchSkill") != 0);
  c.Change({"researchSkill", Cell(done, "idResearchSkill")}, Cell(done, "level"));
  c.ChangeBase({"researchUpgrade", "idResearchSkill"}, 0);
}

// ----- Tarns and towers -----

void RaiseTarn(Call& c) {
  const int64_t id = c.Int("idTarn");
  const Value tarn = c.Base("tarn", id);
  // Several levels can be gained at once: level 3 with an upLevel of 2 goes straight to 5.
  const int64_t level = Cell(tarn, "level") + c.Int("upLevel");
  const Value& next = c.world.Row("TarnExp", level);
  Demand(!tarn.isNull() && !next.isNull());
  const int64_t exp = Cell(next, "AccumExp");
  // AccumExp is the total for a level, so only the difference is paid: from 150 to 1000 takes 850.
  // The made-up row lets PayFor handle isCash here as it does for table rows.
  PayFor(c, Map{{"item", Item::DarkEther}, {"value", exp - Cell(tarn, "exp")}}, "item", "value");
  c.ChangeBase({"tarn", id}, Map{{"level", level}, {"exp", exp}});
}
void BuyTower(Call& c) {
  const int64_t id = c.Int("idTower");
  const Value& row = c.world.Row("TowerData", id);
  // A tower is bought once; after that only levelUpTower changes it.
  Demand(c.Base("tower", id).isNull());
  DemandHall(c, row);
  PayFor(c, row, "CostItemID", "CostItemVal");
  c.ChangeBase({"tower", id}, Map{{"idTower", id}, {"level", 1}});
}
void RaiseTower(Call& c) {
  const int64_t id = c.Int("idTower");
  const Value tower = c.Base("tower", id);
  const int64_t level = Cell(tower, "level") + 1;
  // The cost depends on the level alone and is the same for all towers.
  const Value& next = c.world.Row("TowerUpCost", level);
  Demand(!tower.isNull());
  DemandHall(c, next);
  PayForAll(c, next);
  c.ChangeBase({"tower", id}, Map{{"level", level}});
}

// ----- the work room: one bench works at a time, the others wait for it -----

Value Bench(Call& c, int64_t id) { return c.Base("workRoom", id); }
void ModifyBench(Call& c, int64_t id, Map changes) {
  c.ChangeBase({"workRoom", id}, std::move(changes));
}
int64_t BenchIn(Call& c, State state) {  // 0: none
  int64_t first = 0;
  // The lowest id wins. Ids are compared as numbers because the keys are text, where "10" would
  // come before "2". Waiting benches are therefore served by number and not by when they were
  // filled.
  for (const auto& [id, bench] : c.Base("workRoom").AsMap())
    if (Cell(bench, "status") == ToInt(state) && (first == 0 || std::stoll(id) < first))
      first = std::stoll(id);
  return first;
}

// Brings the benches up to the present time.
void Work(Call& c) {
  int64_t from = Call::Now();
  // Each pass finishes a bench, starts the next, or both, until one is still at work or none
  // waits. Benches only move from Waiting to Making to Complete here, so the loop ends.
  for (;;) {
    if (const int64_t id = BenchIn(c, State::Making)) {
      const int64_t end = Cell(Bench(c, id), "endTime");
      if (end > Call::Now() + kTolerance) return;
      ModifyBench(c, id, Map{{"status", State::Complete}});
      // The next bench starts when the last one ended, not now, which makes up for time away. With
      // two benches of an hour each, a call after 90 minutes completes the first and leaves the
      // second 30 minutes to go.
      from = end;
    }
    const int64_t next = BenchIn(c, State::Waiting);
    if (next == 0) return;
    const Value& recipe = c.world.Row("Transmute", Cell(Bench(c, next), "idTransmute"));
    ModifyBench(c, next,
                Map{{"status", State::Making},
                    {"startTime", from},
                    {"endTime", from + Cell(recipe, "Time") * 1000}});
  }
}
// Clearing may free the one place at work, as when the running bench is cancelled, so Work is
// called at the end to start the next.
void ClearBench(Call& c, int64_t id) {
  ModifyBench(c, id,
              Map{{"status", State::Empty},
                  {"idTransmute", 0},
                  {"choiceIdItem", 0},
                  {"startTime", 0},
                  {"endTime", 0}});
  Work(c);
}
void StartBench(Call& c) {
  const Value& recipe = c.world.Row("Transmute", c.Int("idTransmute"));
  const int64_t id = BenchIn(c, State::Empty);
  Demand(id != 0 && !recipe.isNull());
  PayForAll(c, recipe);
  if (const int64_t choice = c.Int("choiceIdItem")) Pay(c, choice, 1);
  // Item and count are copied from the recipe, and Empty hands out exactly these. The bench only
  // waits at first; Work starts it at once if no other is in the way.
  ModifyBench(c, id,
              Map{{"status", State::Waiting},
                  {"idTransmute", c.Int("idTransmute")},
                  {"choiceIdItem", c.Int("choiceIdItem")},
                  {"idItem", Cell(recipe, "TargetItemID")},
                  {"count", Cell(recipe, "TargetItemVal")}});
  Work(c);
}
void Empty(Call& c, int64_t id) {
  const Value bench = Bench(c, id);
  // The clock isn't looked at: the status must have been set by an earlier Work, such as that of
  // updateWorkRoomSlotList or getBase.
  Demand(Cell(bench, "status") == ToInt(State::Complete));
  Grant(c, Cell(bench, "idItem"), Cell(bench, "count"));
  ClearBench(c, id);
}
// A part of the materials comes back.
void Cancel(Call& c) {
  const Value bench = Bench(c, c.Int("idSlot"));
  const Value& recipe = c.world.Row("Transmute", Cell(bench, "idTransmute"));
  Demand(!recipe.isNull());
  const double rate =
      Share(At(c.world.tables, {"SettingWorld", "TransmuteCancelReturnRate"}), "Value");
  for (const char* i : {"0", "1", "2"}) {
    const int64_t idItem = Cell(recipe, std::string("CostItemID_") + i);
    // Each material is rounded down by itself: at a rate of 0.5, 5 pieces give back 2 and a single
    // one gives nothing. A negative payment is a refund.
    const auto back = static_cast<int64_t>(
        rate * static_cast<double>(Cell(recipe, std::string("CostItemVal_") + i)));
    if (idItem != 0 && back > 0) Pay(c, idItem, -back);
  }
  // The chosen item comes back whole, whatever the rate.
  if (const int64_t choice = Cell(bench, "choiceIdItem")) Pay(c, choice, -1);
  ClearBench(c, c.Int("idSlot"));
}

// ----- raids -----

Value AllRaids(Call& c) {
  // The raids already shown are joined with the news in a copy, so nothing is marked as seen until
  // SendRaids stores the result.
  Value raids = c.account.own["raids"];
  if (raids.isNull()) raids = Map();
  Merge(raids, c.Base("lootingLog"));
  return raids;
}
// Somebody raids a plant and takes a tenth of its store. A Tarn holds every other raid.
Map Suffer(Call& c, int64_t uid, int64_t time) {
  static constexpr std::array kRaiders{"Rook", "Wren", "Jay"};
  // Plant and outcome follow from the number of the raid and not from chance. Raid 7 goes to 2 + 7
  // % 3 = 3, or to plant 2 if the hall is too low for that one.
  int64_t idPlant = 2 + uid % 3;
  if (Cell(c.world.Row("BaseBuilding", idPlant), "EnableHallLevel") > HallLevel(c)) idPlant = 2;
  const int64_t idItem = Cell(c.world.Row("BaseBuilding", idPlant), "ResourceItemID");
  const Value& plant = c.Base("plant", idPlant);
  const bool isHeld = Cell(plant, "tarnSocket") != 0 && uid % 2 == 0;
  // Rounded down: a store of 95 loses 9, and one below 10 loses nothing.
  const int64_t loot = isHeld ? 0 : Balance(c, idItem) / 10;
  if (loot > 0) Pay(c, idItem, loot);
  return {{"uidBaseRaid", uid},
          {"enemyNickname", kRaiders[static_cast<size_t>(uid) % kRaiders.size()]},
          {"enemyLevel", 2 + uid % 4},
          {"idPlant", idPlant},
          {"hpPercent", isHeld ? 0.2 : 1.0},
          {"reward", loot},
          {"battleResult", isHeld ? 0 : 1},
          {"raidStartTime", time}};
}
// What has happened to the town is news until the player enters it, and stays in the log. Somebody
// comes every six hours, but a raid protects from others for twelve, unless the owner attacks
// himself. No more than three wait for the player, and nobody raids a town that its owner has never
// seen.
void SendBase(Call& c) {
  constexpr int64_t kEvery = 6 * kHour, kShield = 12 * kHour;
  // The benches are brought up to date first, since the whole town is sent at the end.
  Work(c);
  Map news;
  int64_t last = Number(c.account.own["townSeen"]), count = 0;
  // Before the first visit the log is emptied, so no raid that came with the town counts below.
  if (last == 0) c.account.base.AsMap()["lootingLog"] = Map();
  const Value raids = AllRaids(c);
  for (const auto& [uid, raid] : raids.AsMap()) {
    // The next raid is reckoned from the latest one or from the first visit, whichever is later.
    // New raids also go on from the highest number so far, so that they don't overwrite old ones.
    last = std::max(last, Cell(raid, "raidStartTime"));
    count = std::max<int64_t>(count, std::stoll(uid));
  }
  int64_t shield = Number(c.Base("raidShieldTime"));
  // However long the player was away, the search goes back only three shields, less a millisecond.
  // After 100 hours raids fall 36, 24 and 12 hours ago, each a millisecond later; a fourth would
  // lie a millisecond ahead of now. Without the + 1 it would fall on now itself and count.
  for (int64_t time = std::max(last + kEvery, Call::Now() - 3 * kShield + 1);
       last > 0 && time <= Call::Now(); time += kEvery) {
    // The steps of six hours go on under a shield, but the raids that fall there don't happen.
    if (time < shield) continue;
    ++count;
    news[Key(count)] = Suffer(c, count, time);
    shield = time + kShield;
  }
  Merge(c.account.base, Map{{"lootingLog", std::move(news)}, {"raidShieldTime", shield}});
  c.Send("base", c.account.base);
}
void SendRaids(Call& c) {
  // The log must be joined before the next line empties it, or the news would be lost.
  const Value raids = AllRaids(c);
  c.account.base.AsMap()["lootingLog"] = Map();
  c.account.own["raids"] = raids;
  // Set on the first visit only. SendBase lets no raid happen while it is unset, and the first one
  // comes at least six hours after it.
  if (Value& seen = c.account.own["townSeen"]; seen.isNull()) seen = Call::Now();
  c.Send("baseRaidLog", raids);
}
// Whoever raids has a town as new players do.
Map Raider(Call& c) {
  const Value& raid = At(c.account.own["raids"], {c.Int("uidBaseRaid")});
  // EndRevenge sets revengeFlag, so a raid that has been avenged, won or lost, is refused.
  Demand(!raid.isNull() && Cell(raid, "revengeFlag") == 0);
  return {{"uidBaseRaid", c.Int("uidBaseRaid")},
          {"requestRevengeRaidTime", Call::Now()},
          {"nickname", At(raid, {"enemyNickname"})},
          {"level", At(raid, {"enemyLevel"})},
          {"hallLevel", 1},
          {"check", 1},
          {"resource", 500},
          {"plant", Map{{"2", At(c.world.base, {"plant", "2"})}}},
          {"tarn", At(c.world.base, {"tarn"})},
          {"tower", At(c.world.base, {"tower"})}};
}
// There is one revenge for a raid. It is kept until its result is known.
void EndRevenge(Call& c) {
  const Value begun = c.Base("revengeRaid");
  const bool isBeaten = RewardRaid(c, begun);
  if (begun.isNull()) return;
  // Only the two changed cells are written, under the raid's number, and the same small piece goes
  // both into the stored log and to the player.
  const Value log = Under({Cell(begun, "uidBaseRaid")},
                          Map{{"revengeFlag", 1}, {"revengeBattleResult", isBeaten ? 1 : 0}});
  Merge(c.account.own["raids"], log);
  c.Send("modifyBaseRaidLog", log);
  c.ModifyBase(Map{{"revengeRaid", nullptr}});
}

const Command getBase("getBase", "", SendBase);
const Command getBaseResource("getBaseResource", "");
const Command upgradeHall("upgradeHall", "isCash", UpgradeHall);
const Command completeUpgradeHall("completeUpgradeHall", "", [](Call& c) {
  DemandOver(HallEnd(c));
  FinishHall(c);
});
const Command instantlyCompleteUpgradeHall("instantlyCompleteUpgradeHall", "", [](Call& c) {
  Demand(HallEnd(c) > 0);
  // Row and price are read before FinishHall, which raises the level and sets the end to 0.
  if (Cell(c.world.Row("Hall", HallLevel(c) + 1), "IsFreeComplete") == 0)
    PayToFinish(c, HallEnd(c), "InstantCompleteCostOnBuild");
  FinishHall(c);
});
const Command upgradeResearch("upgradeResearch", "idResearchSkill isCash", StartResearch);
const Command completeResearch("completeResearch", "", [](Call& c) {
  DemandOver(Cell(Research(c), "time"));
  FinishResearch(c);
});
const Command instantlyCompleteResearch("instantlyCompleteResearch", "", [](Call& c) {
  const Value& cost = c.world.Row("ResearchCost", Cell(Research(c), "idResearchCost"));
  if (Cell(cost, "IsFreeComplete") == 0)
    PayToFinish(c, Cell(Research(c), "time"), "InstantCompleteCostOnResearch");
  FinishResearch(c);
});
const Command mountPlant("mountPlant", "idPlant idTarn towerList", Mount);
const Command extractResource("extractResource", "idPlant", Extract);
const Command upgradeProduction("upgradeProduction", "idPlant slotNum isCash", StartSlot<false>);
const Command completeUpgradeProduction("completeUpgradeProduction", "idPlant slotNum isCash",
                                        FinishSlot<false>);
const Command upgradeStorage("upgradeStorage", "idPlant slotNum isCash", StartSlot<true>);
const Command completeUpgradeStorage("completeUpgradeStorage", "idPlant slotNum isCash",
                                     FinishSlot<true>);
const Command instantlyCompleteUpgrade("instantlyCompleteUpgrade", "idPlant slotNum slotType",
                                       FinishSlotNow);
const Command levelUpTarn("levelUpTarn", "idTarn upLevel isCash", RaiseTarn);
const Command purchaseTower("purchaseTower", "idTower isCash", BuyTower);
const Command levelUpTower("levelUpTower", "idTower isCash", RaiseTower);
const Command requestBaseRaidLog("requestBaseRaidLog", "", SendRaids);
const Command requestRevengeRaid("requestRevengeRaid", "uidBaseRaid",
                                 [](Call& c) { c.Send("revengeRaid", Raider(c)); });
const Command startRevengeRaid("startRevengeRaid", "uidBaseRaid", [](Call& c) {
  // The opponent is built anew here and kept with the town, so that EndRevenge rewards from this
  // copy and not from what requestRevengeRaid sent.
  c.account.base.AsMap()["revengeRaid"] = Raider(c);
  // From now on: nobody came while it lasted.
  c.ChangeBase({"raidShieldTime"}, std::min(Number(c.Base("raidShieldTime")), Call::Now()));
});
const Command resultRevengeRaid("resultRevengeRaid", "hpPercent saveDeck", EndRevenge);
const Command createWorkRoomSlotItem("createWorkRoomSlotItem", "idTransmute choiceIdItem",
                                     StartBench);
const Command cancelWorkRoomSlotItem("cancelWorkRoomSlotItem", "idSlot", Cancel);
const Command completeWorkRoomSlotItem("completeWorkRoomSlotItem", "idSlot",
                                       [](Call& c) { Empty(c, c.Int("idSlot")); });
const Command unlockWorkRoomSlotByCash("unlockWorkRoomSlotByCash", "idSlot", [](Call& c) {
  const int64_t id = c.Int("idSlot");
  // A bench that is open has an entry even when it is empty, so it can't be bought twice.
  Demand(Bench(c, id).isNull());
  Pay(c, Item::Cash, Cell(c.world.Row("TransSlot", id), "EnableCash"));
  ModifyBench(c, id, Map{{"status", State::Empty}});
});
const Command completeAllWorkRoomSlotItem("completeAllWorkRoomSlotItem", "idSlotList", [](Call& c) {
  // A bench listed twice is refused the second time, as the first Empty has taken away its
  // Complete status.
  for (const Value& id : c.param.at("idSlotList").AsList()) Empty(c, id.AsInt());
});
const Command instantlyCompleteWorkRoomSlotItem("instantlyCompleteWorkRoomSlotItem", "",
                                                [](Call& c) {
                                                  const int64_t id = BenchIn(c, State::Making);
                                                  Demand(id != 0);
                                                  PayToFinish(c, Cell(Bench(c, id), "endTime"),
                                                              "InstantCompleteCostOnWorkroom");
                                                  // The end is moved to now and the status left alone,
                                                  // so that Work completes the bench in its usual way
                                                  // and starts the next from this moment.
                                                  ModifyBench(c, id, Map{{"endTime", Call::Now()}});
                                                  Work(c);
                                                });
const Command updateWorkRoomSlotList("updateWorkRoomSlotList", "", Work);

}  // namespace

// Also what the raided plant has made, and a part of its store.
bool RewardRaid(Call& c, const Value& raid) {
  const bool isBeaten = c.param.at("hpPercent").AsDouble() >= 0.5;  // of its health is gone
  if (!isBeaten) return false;
  // The fixed gold comes before the test for plants, so a raid without a town behind it still pays
  // this much.
  c.Reward(Tarn::RewardTypeName::Gold, 0, 500);
  const Value &plants = At(raid, {"plant"}), &hall = c.world.Row("Hall", Cell(raid, "hallLevel"));
  if (!plants.isMap() || hall.isNull()) return true;
  for (const auto& [id, plant] : plants.AsMap()) {
    // Only what lies above the safe share can be taken. With a capacity of 2000, a
    // SafeResourceRate of 0.1 and 500 in store, 300 are open to loot, and a StorageRaidRate of 0.5
    // gives 150. If the store is below the safe share, the result is 0 and not negative.
    const double safe = At(hall, {"SafeResourceRate"}).AsDouble() * Number(At(plant, {"capacity"})),
                 stored = std::max(0.0, Number(At(raid, {"resource"})) - safe);
    auto loot = static_cast<int64_t>(At(hall, {"StorageRaidRate"}).AsDouble() * stored);
    // What the slots have made is added in full, without safe share or rate.
    if (const Value& slots = At(plant, {"productSlot"}); slots.isMap())
      for (const auto& [_, slot] : slots.AsMap()) loot += Made(c, std::stoll(id), slot);
    c.RewardItem(Cell(c.world.Row("BaseBuilding", std::stoll(id)), "ResourceItemID"), loot);
  }
  return true;
}

void PayWithCash(Call& c, int64_t idItem, int64_t cost) {
  const bool isResource =
      idItem == Item::DarkEther || idItem == Item::Lumber || idItem == Item::Cubic;
  // Only these three resources can be made up with cash. For other items nothing counts as
  // missing, and the full cost goes to Pay.
  const int64_t missing = isResource ? cost - Balance(c, idItem) : 0;
  if (missing > 0) Pay(c, Item::Cash, PriceOfResource(c, missing));
  // With a cost of 500 and 300 in store, cash covers 200 and 300 are paid here. When the store
  // holds more than the cost, missing is negative, and the bound of 0 keeps it from raising the
  // payment.
  Pay(c, idItem, cost - std::max<int64_t>(missing, 0));
}

}  // namespace Practice
