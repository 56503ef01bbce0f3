// Heroes who are out: at gathering points, and in the places of NPCs.
#include <array>

#include "data/types/CraftTypes.h"
#include "data/types/ExplorationTypes.h"
#include "data/types/SpecialItemID.h"
#include "practice/GameServer.h"
#include "practice/Grant.h"
#include "practice/World.h"

namespace Practice {
namespace {

using Tarn::CRAFT_TYPE;
using Tarn::EP_CATEGORY;
namespace Item = Tarn::SpecialItemID;

// Builds the name of a numbered column: "CostItemID_" and 2 give "CostItemID_2".
int64_t CellAt(const Value& row, std::string column, int64_t number) {
  return Cell(row, column + Key(number));
}

// A start time of 0 means no job, even if the other fields still hold the last one. The result is
// a copy, so it stays whole after Leave has cleared the time in the account.
Value JobOf(const Call& c, int64_t idHero) {
  const Value& job = c.User("hero", idHero, "assign");
  Demand(Cell(job, "time") != 0, Why::Gone);
  return job;
}

// ----- what the tables say of a job -----

bool IsCraft(const Value& job) { return EP_CATEGORY::NPC == Cell(job, "epType"); }
bool IsInscription(const Value& job) {
  return IsCraft(job) && CRAFT_TYPE::INSCRIPTION == Cell(job, "category");
}
bool IsExtract(const Value& job) {
  return IsCraft(job) && CRAFT_TYPE::ALCHEMY_EXTRACT == Cell(job, "category");
}

// Finds the table row that sets price, time and yield. Inscriptions are searched by slot and
// level, and a pair without a row is an error; other jobs use idAssign as the key. The reference
// points into the world's tables and not into the account, so changes to the account don't disturb
// it.
const Value& RowOf(const Call& c, const Value& job) {
  if (IsInscription(job)) {
    for (const auto& [key, row] : c.world.Rows("InscriptionSlot"))
      if (Cell(row, "SlotNum") == Cell(job, "slotNum") && Cell(row, "Lv") == Cell(job, "level"))
        return row;
    throw ServerFault{};
  }
  // Extraction is tested before craft because it is a craft too. Whatever is neither craft, herb
  // nor vein counts as a tree.
  const char* table = IsExtract(job)                                    ? "CraftExtract"
                      : IsCraft(job)                                    ? "CraftMix"
                      : EP_CATEGORY::GATHER_HERB == Cell(job, "epType") ? "Gather_Herb"
                      : EP_CATEGORY::GATHER_VEIN == Cell(job, "epType") ? "Gather_Vein"
                                                                        : "Gather_Tree";
  return c.world.Row(table, Cell(job, "idAssign"));
}
// Who gathers may still have the count of what he made before.
int64_t CountOf(const Value& job) {
  // A craft count below 1 is raised to 1, so it can't turn price, time or yield into zero or less.
  return IsCraft(job) ? std::max<int64_t>(Cell(job, "count"), 1) : 1;
}
// Time is in seconds for one piece: 60 with a count of 5 ends 300,000 ms after the start.
int64_t EndOf(const Call& c, const Value& job) {
  return Cell(job, "time") + Cell(RowOf(c, job), "Time") * CountOf(job) * 1000;
}

// Gold is due for any kind of job, then the materials by kind. The job must already have its
// category, slotNum, level and idAssign, since RowOf picks the row by them.
void PayFor(Call& c, const Value& job) {
  const Value& row = RowOf(c, job);
  const int64_t count = CountOf(job);
  Pay(c, Item::Gold, Cell(row, "Price") * count);
  // An extraction uses up the very item it is named after, one for each count.
  if (IsExtract(job)) return Pay(c, Cell(job, "idAssign"), count);
  if (IsInscription(job)) {
    const Value& inscription = c.world.Row("InscriptionData", Cell(job, "idAssign"));
    // The amounts have a column for each level, counted from 0: level 1 reads "CostItemVal_0_0" to
    // "CostItemVal_2_0".
    const std::string level = "_" + Key(Cell(job, "level") - 1);
    for (int64_t i = 0; i < 3; ++i)
      Pay(c, CellAt(inscription, "CostItemID_", i),
          Cell(inscription, "CostItemVal_" + Key(i) + level));
    return;
  }
  for (int64_t i = 0; i < 6; ++i)
    Pay(c, CellAt(row, "CostItemID_", i), CellAt(row, "CostItemVal_", i) * count);
}

void Reward(Call& c, int64_t idHero, const Value& job) {
  const Value& row = RowOf(c, job);
  const int64_t count = CountOf(job);
  if (IsInscription(job)) {
    // The bonus comes from the next inscription in the table, and the last one wraps round to the
    // first: with 12 rows, 5 gives 6 and 12 gives 1.
    const int64_t idInscription = Cell(job, "idAssign"), level = Cell(job, "level");
    // Its bonus is half of what another one gives.
    const int64_t idBonus = idInscription % std::ssize(c.world.Rows("InscriptionData")) + 1;
    // The product is halved last and rounds down: level 3 and a StatVal of 5 give 15 / 2 = 7.
    const int64_t bonus = level * Cell(c.world.Row("InscriptionData", idBonus), "StatVal") / 2;
    c.Change({"hero", idHero, "inscription", Cell(job, "slotNum")},
             Map{{"idInscription", idInscription},
                 {"level", level},
                 {"option", Under({idBonus}, bonus)}});
    return c.Reward("inscription", idHero, Cell(job, "slotNum"));
  }
  // A row names up to three product groups, and each item of a matching group is granted in full,
  // not one drawn from it.
  if (IsExtract(job)) {
    for (int64_t i = 0; i < 3; ++i)
      for (const auto& [key, product] : c.world.Rows("CraftItemGroup"))
        if (Cell(product, "GroupID") == Cell(row, "Product_" + Key(i) + "_GroupID"))
          Grant(c, Cell(product, "ItemID"), count);
  } else if (IsCraft(job)) {
    Grant(c, Cell(job, "idAssign"), count);
  } else if (const int64_t lumber = Cell(row, "LumberMin")) {
    Grant(c, Item::Lumber, lumber);
  } else {
    Grant(c, Cell(row, "RewardItemID"), Cell(row, "RewardItemValMin"));
  }
  // Inscriptions have returned above, so they bring no experience here. For gathering the count is
  // 1.
  Train(c, idHero, Cell(row, "HeroXP") * count);
}

// ----- the places -----

void Leave(Call& c, int64_t idHero, const Value& job) {
  // Clearing the time is enough to end the job, as JobOf and SendToCraft look at nothing else.
  c.Change({"hero", idHero, "assign", "time"}, 0);
  // A gathering hero is also listed under "gather", and that entry has to go with the job.
  if (!IsCraft(job)) return c.Change({"gather", idHero}, Value());
  const int64_t idNPC = Cell(job, "idNPC");
  // A copy, because the loop below writes to these same slots. The hero is looked up by id: the
  // job's slotNum is the one the client sent, while SendToCraft takes the first free place,
  // whatever its number.
  const Value slots = c.User("npc", idNPC, "slot");
  for (const auto& [number, slot] : slots.AsMap())
    if (Cell(slot, "idHero") == idHero) c.Change({"npc", idNPC, "slot", number, "idHero"}, 0);
}
// The job is copied first, then the hero leaves, then the reward is worked out from the copy.
// Callers must have checked the end or taken the payment, since neither is looked at here.
void Complete(Call& c, int64_t idHero) {
  const Value job = JobOf(c, idHero);
  Leave(c, idHero, job);
  Reward(c, idHero, job);
  if (IsCraft(job)) GrantLike(c, Cell(job, "idNPC"), 10);
}

void SendToCraft(Call& c) {
  const int64_t idHero = c.Int("idHero"), slot = c.Int("slotNum");
  // The NPC isn't sent by the client but read from the card at epNum.
  const int64_t idNPC = Cell(Card(c, c.Int("epNum")), "value");
  const Value hero = c.User("hero", idHero);
  Demand(Number(At(hero, {"assign", "time"})) == 0, Why::Away);
  // The whole record is built before a place is sought, because PayFor reads its price from it.
  // Level 0 and count 1 are what holds for a craft that doesn't set them below.
  Map job{{"epType", ToInt(EP_CATEGORY::NPC)},
          {"category", c.Int("craftType")},
          {"idNPC", idNPC},
          {"time", Call::Now()},
          {"slotNum", slot},
          {"level", 0},
          {"count", 1}};
  if (CRAFT_TYPE::INSCRIPTION == c.Int("craftType")) {
    // What is inscribed depends on the hero and the slot, not on idItem. The level is one above
    // the present one, so a bare slot starts at 1.
    job["idAssign"] = CellAt(c.world.Row("HeroData", idHero), "InscriptionID_", slot);
    job["level"] = Number(At(hero, {"inscription", slot, "level"})) + 1;
  } else {
    job["idAssign"] = c.Int("idItem");
    job["count"] = c.Int("craftCount");
  }
  if (c.User("npc", idNPC).isNull()) throw ServerFault{};
  const Value slots = c.User("npc", idNPC, "slot");
  for (const auto& [number, place] : slots.AsMap()) {
    // A place with state 0 can't be used, and one with a hero in it is taken.
    if (Cell(place, "state") == 0 || Cell(place, "idHero") != 0) continue;
    // Payment waits until a free place is found, so a full NPC costs the player nothing.
    PayFor(c, job);
    c.Change({"npc", idNPC, "slot", number, "idHero"}, idHero);
    return c.Change({"hero", idHero, "assign"}, std::move(job));
  }
  throw ServerFault{Why::Full};
}
const Command craftAssign("craftAssign",
                          "idSearch epNum craftType idHero craftCount? idItem? slotNum",
                          SendToCraft);
const Command completeAssign("completeAssign", "heroList", [](Call& c) {
  // The heroes are handled one after another. An id listed twice fails the second time, because
  // the first pass has cleared its time.
  for (const Value& idHero : c.param.at("heroList").AsList()) {
    Demand(EndOf(c, JobOf(c, idHero.AsInt())) <= Call::Now(), Why::TooEarly);
    Complete(c, idHero.AsInt());
  }
});
const Command instantlyCompleteAssign("instantlyCompleteAssign", "idHero", [](Call& c) {
  const Value job = JobOf(c, c.Int("idHero"));
  PayToFinish(
      c, EndOf(c, job),
      IsInscription(job) ? "InstantCompleteCostOnInscription" : "InstantCompleteCostOnAssign");
  Complete(c, c.Int("idHero"));
});
// Frees the hero and the place without reward, and gives back nothing of what was paid.
const Command cancelAssign("cancelAssign", "idHero",
                           [](Call& c) { Leave(c, c.Int("idHero"), JobOf(c, c.Int("idHero"))); });

}  // namespace
}  // namespace Practice
