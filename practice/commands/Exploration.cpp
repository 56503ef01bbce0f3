// Searches and what they lay out. Every card is made from the tables of the sample world, in an
// order that repeats: who plays the same way finds the same cards.
#include <algorithm>
#include <set>

#include "data/types/CharacterTypes.h"
#include "data/types/ExplorationTypes.h"
#include "data/types/ItemTypes.h"
#include "data/types/QuestTypes.h"
#include "data/types/RewardTypeName.h"
#include "data/types/SpecialItemID.h"
#include "framework/Json.h"
#include "practice/Bonus.h"
#include "practice/GameServer.h"
#include "practice/Grant.h"
#include "practice/Purse.h"
#include "practice/Rivals.h"
#include "practice/World.h"

namespace Practice {
namespace {

using Tarn::EP_CATEGORY;
using Tarn::RACE;
namespace Item = Tarn::SpecialItemID;
namespace Name = Tarn::RewardTypeName;

// The keys of a table's rows for which the condition holds, in order.
template <class F>
std::vector<int64_t> KeysOf(const World& world, std::string_view table, F condition) {
  std::vector<int64_t> keys;
  // Row keys are text, so each one is read as a number here; a key that doesn't begin with digits
  // makes stoll throw.
  for (const auto& [key, row] : world.Rows(table))
    if (condition(row)) keys.push_back(std::stoll(key));
  return keys;
}

// ----- which areas are open -----

bool IsCleared(const Call& c, int64_t idSearch) {
  // Zero means that nothing has to be cleared first, as in an area without SearchIDForUnlock.
  // Otherwise the area's boss stage must have at least one star; a mere failed attempt, logged
  // with 0 stars, isn't enough.
  return idSearch == 0 ||
         IsWon(c, idSearch, Cell(c.world.Row("Search_Area", idSearch), "BossStage"));
}
void DemandOpen(const Call& c, int64_t idSearch) {
  // An unknown area is refused like a closed one. An area of higher difficulty needs more than its
  // own unlock condition: the areas of Difficulty 0 with the same Area value must be cleared too.
  const Value& row = c.world.Row("Search_Area", idSearch);
  Demand(!row.isNull() && IsCleared(c, Cell(row, "SearchIDForUnlock")), Why::Closed);
  if (Cell(row, "Difficulty") == 0) return;
  for (const int64_t id : KeysOf(c.world, "Search_Area", [&](const Value& other) {
         return Cell(other, "Area") == Cell(row, "Area") && Cell(other, "Difficulty") == 0;
       }))
    Demand(IsCleared(c, id), Why::Closed);
}

// ----- dungeons: each floor has a target, and the search after its end leads on -----

std::vector<int64_t> FloorTargets(const World& world, const Value& area) {
  auto stages = KeysOf(world, "StageData", [&](const Value& row) {
    return Cell(row, "ValidArea") == Cell(area, "Area") &&
           EP_CATEGORY::STAGE_DUNGEON_TARGET == Cell(row, "Type");
  });
  // NextFloor deals the stages out to the floors in this order, so the sorting decides which
  // target stands on which floor.
  std::ranges::sort(stages);
  return stages;
}
// A floor without a target gives a null value, which NextFloor tests for.
const Value& TargetOf(const Value& area, int64_t floor) { return At(area, {"target", floor}); }
// The floor of the next search with the targets. Behind the last one the dungeon begins anew.
Map NextFloor(const Call& c, int64_t idSearch) {
  const Value &row = c.world.Row("Search_Area", idSearch), &known = c.User("area", idSearch);
  // The last floor belongs to the dungeon: StartFloor 11 with NumFloor 10 runs from 11 to 20.
  const int64_t first = Cell(row, "StartFloor"), last = first + Cell(row, "NumFloor") - 1;
  int64_t floor = Cell(known, "nowFloor");
  // Only a beaten target leads on; otherwise the next search stays on the same floor.
  if (Cell(TargetOf(known, floor), "clear") != 0) ++floor;
  // The dungeon goes on only if the floor lies in its range and has a target. It begins anew on a
  // first visit, after the last floor, and also when there were fewer stages than floors: with 7
  // targets, beating floor 7 leads to 8, which has none.
  if (floor >= first && floor <= last && !TargetOf(known, floor).isNull())
    return {{"nowFloor", floor}, {"nextFloor", std::min(floor + 1, last)}};
  // Targets are numbered from the first floor on, and stages beyond the last floor are left out.
  // Writing clear and reward as 0 takes back what an earlier round has set.
  Map targets;
  int64_t of = first;
  for (const int64_t stage : FloorTargets(c.world, row))
    if (of <= last) targets[Key(of++)] = Map{{"id", stage}, {"clear", 0}, {"reward", 0}};
  // In a dungeon of a single floor the next floor is the same one.
  return {{"nowFloor", first}, {"nextFloor", std::min(first + 1, last)}, {"target", targets}};
}

// ----- the cards of a search -----

// In hard areas a boss comes when enough enemies were beaten. How often he fell is forgotten the
// next day.
struct ExtraBoss {
  // In an area of Difficulty 0 `most` stays 0, which Board and CountForBoss read as "no such boss
  // here". Elsewhere the points needed depend on whether he has fallen since the last reset:
  // MaxBossPoint_0 for the first time, MaxBossPoint_1 after that.
  ExtraBoss(const Call& c, int64_t idSearch) {
    const Value& row = c.world.Row("Search_Area", idSearch);
    const Value& known = c.User("area", idSearch, "exboss");
    point = Cell(known, "point"), clear = Cell(known, "clear");
    if (Cell(row, "Difficulty") != 0)
      most = Cell(row, clear > 0 ? "MaxBossPoint_1" : "MaxBossPoint_0");
  }
  int64_t point = 0, clear = 0, most = 0;
};

// The more heroes are at hand, and the higher their rank, the likelier is another card.
double ChanceOfExtra(const Call& c, const Value& area) {
  // The area's rank caps what a single hero can add and is the divisor below, so 0 has to be
  // caught first.
  const int64_t most = Cell(area, "SearchRank");
  if (Cell(area, "MaxExEP") == 0 || most == 0) return 0;
  int64_t ranks = 0;
  // A hero with an assign time is away gathering and doesn't count; Play sets that time when it
  // sends him off.
  for (const auto& [_, hero] : c.User("hero").AsMap())
    if (Number(At(hero, {"assign", "time"})) == 0) ranks += std::min(Cell(hero, "rank"), most);
  const Value& elixir = c.User("searchBuff", 1);
  const bool isForPower = Tarn::SB_ELIXIR_TYPE::SEARCH_ABILITY == Cell(elixir, "type");
  // The ranks are measured against the area's in whole numbers: a sum of 23 in an area of rank 5
  // gives 2 * 23 / 5 - 5 = 4. Only an elixir of the right type adds its value.
  const int64_t power = 2 * ranks / most - 5 + (isForPower ? Cell(elixir, "value") : 0),
                best = std::ssize(c.world.Rows("Search_RateExEP")) - 1;
  // Few heroes can make the power negative and many can exceed the table, so it is held within the
  // rows 0 to best.
  return Share(c.world.Row("Search_RateExEP", std::clamp<int64_t>(power, 0, best)), "TotalRate");
}

// Lays out the cards of one search. The constructor reads what the player has reached, Cards calls
// the Add methods in a fixed order, and each appends to cards_ or leaves its card out. Nothing is
// stored in the account here; searchArea does that with the result. Fever, buffs and the dungeon's
// floor must be up to date before a Board is made, and Cards is to be called once per Board, as
// cards_ isn't emptied.
class Board {
 public:
  // `turn` counts the area's searches from 1.
  Board(const Call& c, int64_t idSearch, int64_t turn)
      : c_(c),
        world_(c.world),
        heroes_(c.User("hero")),
        idSearch_(idSearch),
        turn_(static_cast<size_t>(turn)),
        area_(c.world.Row("Search_Area", idSearch)),
        team_(OpponentIn(c, "DummyDuel")),
        isFever_(Number(c.User("fever", "saveCount")) > 0 &&
                 Number(c.User("fever", "idSearch")) == idSearch) {
    // The boss is due once the points have reached the limit; CountForBoss caps them there and
    // sets them to 0 when he falls.
    const ExtraBoss boss(c, idSearch);
    isBossReady_ = boss.most > 0 && boss.point >= boss.most;
    const Value& known = c.User("area", idSearch);
    const int64_t quest = Number(c.User("mainQuest", idSearch));
    // In a dungeon the target is that of the current floor, so searchArea has to store NextFloor's
    // result first. Elsewhere it is the stage of the area's running main quest.
    target_ = Cell(area_, "DungeonID") != 0 ? Cell(TargetOf(known, Cell(known, "nowFloor")), "id")
                                            : Cell(world_.Row("MainQuest", quest), "ObjStageID");
    // Outside a dungeon a won target is no longer looked for. In a dungeon it stays, because the
    // rounds repeat and its stage may have been won in an earlier one.
    if (IsWon(c, idSearch, target_) && Cell(area_, "DungeonID") == 0) target_ = 0;
  }

  // The order matters: NumEP cuts off the end, so the place and the opponent are the first to go
  // in a small area. The position of a card becomes the number under which the player later plays
  // it.
  Map Cards(bool isFeverReady) {
    AddStage(EP_CATEGORY::STAGE_MONSTER, turn_);
    AddFind(EP_CATEGORY::GOLD, Item::Gold, 100);
    AddChest();
    // One card out of three: the fever card if the gauge was full, a dropped item on odd turns if
    // the area has one, or else ether.
    if (isFeverReady)
      Add(EP_CATEGORY::FEVER, 1, 0);
    else if (const int64_t drop = Drop(); drop != 0 && turn_ % 2 == 1)
      AddFind(EP_CATEGORY::TREASURE_SINGLE, drop, 2);
    else
      AddFind(EP_CATEGORY::GOLD, Item::Ether, 50);
    // A boss who is due comes before the target, and the target before an ordinary stage. A target
    // that card 0 already shows isn't laid out twice. Card 0 exists even in an area without
    // stages, since the gold above is added in any case.
    if (isBossReady_)
      AddStage(EP_CATEGORY::STAGE_EXTRABOSS, turn_ + 1);
    else if (target_ != 0 && target_ != Cell(cards_[0], "value"))  // what the player looks for
      Add(Tarn::To<EP_CATEGORY>(Cell(world_.Row("StageData", target_), "Type")), target_, 0);
    else
      AddStage(turn_ % 3 == 0 ? EP_CATEGORY::STAGE_BOSS : EP_CATEGORY::STAGE_MONSTER, turn_ + 1);
    AddPlace();
    AddOpponent();
    // The board gets exactly NumEP cards here: too many are cut, too few are filled up with a
    // little ether.
    const auto limit = static_cast<size_t>(Cell(area_, "NumEP"));
    if (cards_.size() > limit) cards_.resize(limit);
    while (cards_.size() < limit) AddFind(EP_CATEGORY::GOLD, Item::Ether, 20);
    // The throw depends on area and turn alone, such as 12007 for turn 7 in area 12, so repeating
    // the same search gives the same result. The extra card comes after the limit was applied and
    // therefore goes beyond NumEP.
    const int64_t thrown = Dice(1000 * idSearch_ + static_cast<int64_t>(turn_), 100);
    if (static_cast<double>(thrown) < 100 * ChanceOfExtra(c_, area_)) AddExtra();
    Map cards;
    for (size_t i = 0; i < cards_.size(); ++i)
      cards[Key(static_cast<int64_t>(i))] = std::move(cards_[i]);
    return cards;
  }

 private:
  // The reference is valid only until the next card is added, because cards_ may move its contents
  // when it grows. Callers fill in their further members at once.
  Map& Add(EP_CATEGORY category, int64_t value, int64_t quantity) {
    cards_.push_back(Map{
        {"category", ToInt(category)}, {"value", value}, {"quantity", quantity}, {"clear", false}});
    return cards_.back();
  }
  // A fever brings three times as much.
  int64_t Amount(int64_t idItem, int64_t usual) const {
    // The bonus counts for gold only and comes before the fever: if it turns 100 into 110, a fever
    // makes that 330.
    if (idItem == Item::Gold) usual = WithBonus(c_, Tarn::BUFF_EVENT::SEARCH_GOLD, usual);
    return isFever_ ? 3 * usual : usual;
  }
  void AddFind(EP_CATEGORY category, int64_t idItem, int64_t usual) {
    Add(category, idItem, Amount(idItem, usual));
  }
  // Begins again after the last key: with five keys, turn 7 picks the one at index 2. Without keys
  // the result is 0, which stands for nothing found.
  static int64_t Pick(const std::vector<int64_t>& keys, size_t turn) {
    return keys.empty() ? 0 : keys[turn % keys.size()];
  }
  void AddStage(EP_CATEGORY category, size_t turn) {
    const auto stages = [&](EP_CATEGORY type) {
      return KeysOf(world_, "StageData", [&](const Value& row) {
        return Cell(row, "ValidArea") == Cell(area_, "Area") && type == Cell(row, "Type");
      });
    };
    auto all = stages(category);
    // An area without stages of the wanted type shows a monster stage instead. The assignment
    // changes the card's category as well, so that it fits the stage.
    if (all.empty()) all = stages(category = EP_CATEGORY::STAGE_MONSTER);
    // Turns count from 1, so the first search begins with the first stage. With no stage at all
    // there is no card.
    if (!all.empty()) Add(category, Pick(all, turn - 1), 0);
  }
  // Goes through the area's drops turn by turn. The callers take 0 to mean that the area drops
  // nothing.
  int64_t Drop() const {
    const auto drops = KeysOf(world_, "AreaItemDrop",
                              [&](const Value& row) { return Cell(row, "SearchID") == idSearch_; });
    return Cell(world_.Row("AreaItemDrop", Pick(drops, turn_)), "ItemID");
  }
  void AddChest() {
    // The contents are keyed by item, and Play reads the item's number back from the key. Gold is
    // in it in any case, the area's drop only if there is one.
    Map items{{Key(Item::Gold), Map{{"quantity", Amount(Item::Gold, 80)}}}};
    if (const int64_t drop = Drop()) items[Key(drop)] = Map{{"quantity", Amount(drop, 1)}};
    // The value runs through 1, 2 and 3 with the turns: turn 7 gives 2.
    Add(EP_CATEGORY::TREASURE_NORMAL, 1 + static_cast<int64_t>(turn_ % 3), 1)["item"] =
        std::move(items);
  }
  // Treasure, or herbs.
  void AddExtra() {
    // Herbs come on odd turns and only where the area has some; otherwise the extra card is gold.
    const auto herbs = KeysOf(world_, "Gather_Herb",
                              [&](const Value& row) { return Cell(row, "SearchID") == idSearch_; });
    if (turn_ % 2 == 1 && !herbs.empty())
      Add(EP_CATEGORY::GATHER_HERB, herbs[0], 0);
    else
      AddFind(EP_CATEGORY::GOLD, Item::Gold, 300);
  }
  // Somebody to visit, or something to gather.
  void AddPlace() {
    constexpr std::pair<EP_CATEGORY, const char*> kPlaces[] = {
        {EP_CATEGORY::NPC, "NPCData"},
        {EP_CATEGORY::GATHER_HERB, "Gather_Herb"},
        {EP_CATEGORY::GATHER_VEIN, "Gather_Vein"},
        {EP_CATEGORY::GATHER_TREE, "Gather_Tree"}};
    // The kinds take turns: 1 gives herbs, 2 a vein, 3 a tree, 4 somebody to visit, and 5 herbs
    // again.
    const auto& [category, table] = kPlaces[turn_ % std::size(kPlaces)];
    // People aren't bound to an area but need a dialog; things to gather must belong to this one.
    const auto all = KeysOf(world_, table, [&](const Value& row) {
      return category == EP_CATEGORY::NPC ? Cell(row, "DialogIntro") != 0  // others have a screen
                                          : Cell(row, "SearchID") == idSearch_;
    });
    // The division lets each kind move on by one entry when its turn comes round: for people, turn
    // 4 picks index 1 and turn 8 index 2.
    if (!all.empty()) Add(category, Pick(all, turn_ / std::size(kPlaces)), 0);
  }

  // Another player, whose heroes and town are those of a new one, a guild, or a special battle.
  void AddOpponent() {
    // In hard areas the giant comes on turns 3, 11, 19 and so on, in place of what the switch
    // would choose.
    if (Cell(area_, "Difficulty") != 0 && turn_ % 8 == 3) return AddGiant();
    switch (turn_ % 4) {
      case 0:
        // Without a running season, or in another area, a raid on a town takes the place of the
        // world boss.
        if (const int64_t season = IsWorldBossHere() ? SeasonOf("WorldBossSeason") : 0)
          return void(Add(EP_CATEGORY::STAGE_WORLDBOSS, season, 0));
        return void(Add(EP_CATEGORY::PVP_BASE_BATTLE, 0, 0));
      case 1:
        return AddRaceBattle();
      case 2:
        return AddRival();
      default:
        // The guild comes on turns 7, 15 and so on, and only while a guild season runs.
        if (turn_ % 8 == 3 || !SeasonOf("GBSeason"))
          return void(Add(EP_CATEGORY::PVP_BASE_BATTLE, 0, 0));
        Map& guild = Add(EP_CATEGORY::GUILD_TARGET, 0, 0);
        guild["gid"] = "g3";
        guild["name"] = "Hammers";
        guild["level"] = 2;
    }
  }

  // Those of the rankings come to who can measure up to them.
  void AddRival() {
    if (team_ == 0) return;
    constexpr int64_t kAbove = 6;
    // The team is kept as JSON text within the table's row and has to be decoded before its level
    // can be read.
    Value team = ZU::Util::JsonDecode(world_.Row("DummyDuel", team_).Find("Data")->AsText());
    // This runs on turns 2, 6, 10 and so on, so the division by 4 brings the next rival each time.
    const Rival& rival = kRivals[turn_ / 4 % std::size(kRivals)];
    // A rival may be up to six levels above the team from the table: for a team of level 10, up to
    // 16. If he is stronger, that team itself comes under another name.
    if (rival.level <= Cell(team, "level") + kAbove)
      team = TeamOf(world_, rival);
    else
      team.AsMap()["nickname"] = "Rook";
    Add(EP_CATEGORY::PVP_HERO_BATTLE, 0, 0)["pvp"] = std::move(team);
  }

  // None in the days between two.
  int64_t SeasonOf(const char* table) const {
    const Season season = world_.calendar.Present(table, Call::Now());
    // The calendar may name a season that is already over, hence the look at its end, which no
    // longer belongs to it. Callers read 0 as no season.
    return Call::Now() < season.to ? season.id : 0;
  }
  bool IsWorldBossHere() const {
    return idSearch_ == world_.Setting("WorldBossEnableSearchID_Normal") ||
           idSearch_ == world_.Setting("WorldBossEnableSearchID_Hard");
  }

  // An enemy who keeps his wounds from one battle to the next.
  void AddGiant() {
    constexpr int64_t kHp = 60'000;
    // These stages are taken from the whole table, whatever area they are valid for.
    const auto all = KeysOf(world_, "StageData", [](const Value& row) {
      return EP_CATEGORY::STAGE_SUBDUE == Cell(row, "Type");
    });
    if (all.empty()) return;
    // The strength is written on the card itself, and he starts unhurt, with hp equal to maxHp.
    Map& giant = Add(EP_CATEGORY::STAGE_SUBDUE, Pick(all, turn_), 0);
    giant["level"] = 20, giant["evo"] = 2, giant["rank"] = 2;
    giant["hp"] = kHp, giant["maxHp"] = kHp;
  }

  // For the heroes of each race in turn, as long as it has any.
  void AddRaceBattle() {
    std::vector<int64_t> races;
    // The way leads from the hero to his character and from there to the race. A race is listed
    // once, in the order of the heroes, and only if the season has rewards for it.
    for (const auto& [id, hero] : heroes_.AsMap()) {
      const int64_t idChar = Cell(world_.Row("HeroData", std::stoll(id)), "CharID");
      const int64_t race = Cell(world_.Row("CharData", idChar), "Race");
      const auto rewards = KeysOf(world_, "RaceBattleSeasonReward",
                                  [=](const Value& row) { return Cell(row, "Race") == race; });
      if (!rewards.empty() && std::ranges::find(races, race) == races.end()) races.push_back(race);
    }
    if (races.empty()) return;
    // Race battles come on every fourth turn, so turns 1, 5 and 9 pick the races at index 0, 1 and
    // 2.
    const int64_t own = Pick(races, turn_ / 4);
    // The card's value is the race of the enemy: orcs, or humans if the player's heroes are orcs
    // themselves. The heroes' own race goes into selectRace.
    Add(EP_CATEGORY::RACE_BATTLE, ToInt(RACE::ORC == own ? RACE::HUMAN : RACE::ORC),
        0)["selectRace"] = own;
  }

  // The references point into the call and its tables, so a Board must not outlive the call.
  const Call& c_;
  const World& world_;
  const Value& heroes_;
  int64_t idSearch_;
  size_t turn_;
  const Value& area_;
  int64_t team_;  // of another player
  // Taken from saveCount, the number left before this search was counted, so that the last search
  // of a fever still pays threefold.
  bool isFever_;
  bool isBossReady_ = false;
  int64_t target_ = 0;  // the stage of the area's target; none when all are beaten
  std::vector<Map> cards_;
};

// ----- what a search costs -----

// There are so many a day; more can be bought.
void ChangeDailyTokens(Call& c, int64_t by, int64_t purchases) {
  // The stored time is the end of the day for which the counts hold. Once it has passed, the old
  // counts are ignored and the day starts with the setting's number and no purchases.
  const int64_t now = Call::Now(), time = Number(c.User("dailyDungeonToken", "time"));
  const bool isNewDay = now >= time;
  const auto known = [&](const char* member) {
    return isNewDay ? 0 : Number(c.User("dailyDungeonToken", member));
  };
  const int64_t count = isNewDay ? c.world.Setting("DailyDungeonInitToken") : known("count");
  // Checked before anything is written: a search passes a negative number, and with 1 token left a
  // cost of 2 is refused.
  Demand(count + by >= 0);
  c.Change({"dailyDungeonToken"}, Map{{"count", count + by},
                                      {"buyCount", known("buyCount") + purchases},
                                      {"time", isNewDay ? Call::Tomorrow() : time}});
}

void PayForSearch(Call& c, const Value& area) {
  const int64_t cost = Cell(area, "SearchCostItemVal");
  // Daily dungeons are paid with the day's tokens, other areas with the item that their row names.
  if (Cell(area, "DailyDungeonType") != 0)
    ChangeDailyTokens(c, -cost, 0);
  else
    Pay(c, Cell(area, "SearchCostItemID"), cost);
}

// ----- fever: won stages give stars, a full gauge a card, and the card some searches -----

bool TakeFeverStars(Call& c) {
  const int64_t stars = Number(c.User("fever", "star")), full = c.world.Setting("FeverMaxGauge");
  // Without a gauge size there is no fever, as otherwise 0 stars would already fill it.
  if (full == 0 || stars < full) return false;
  // What exceeds the gauge is kept: 120 stars with a gauge of 100 leave 20. One call takes one
  // gauge at most.
  c.Change({"fever", "star"}, stars - full);
  return true;
}
// A gauge that is full during the fever prolongs it; there is no card then.
bool UseFever(Call& c, int64_t idSearch, bool isFeverReady) {
  const int64_t count = Number(c.User("fever", "count"));
  // A fever belongs to the area where it began; searches elsewhere don't use it up.
  if (Number(c.User("fever", "idSearch")) != idSearch) return false;
  const int64_t more = isFeverReady && count > 0 ? c.world.Setting("FeverCountPerLv") : 0;
  // The old count goes to saveCount, where Board finds it. With count 1 this search is still part
  // of the fever and leaves 0; the one after it finds saveCount 0. If a full gauge adds 5, a count
  // of 1 becomes 0 + 5.
  c.Change({"fever"}, Map{{"saveCount", count}, {"count", std::max<int64_t>(count - 1, 0) + more}});
  return more > 0;
}
void UseBuffs(Call& c) {
  // The changes are collected first, since writing them during the loop would alter the map it
  // walks through.
  Map changes;
  if (const Value& buffs = c.User("searchBuff"); buffs.isMap())
    for (const auto& [slot, buff] : buffs.AsMap()) {
      const int64_t left = Cell(buff, "count") - 1;
      // An empty value removes the slot, so a buff with count 1 ends with this search.
      changes[slot] = left > 0 ? Value(Map{{"count", left}}) : Value();
    }
  if (!changes.empty()) c.ModifyUser(Map{{"searchBuff", std::move(changes)}});
}
void StartFever(Call& c, int64_t idSearch, int64_t grade) {
  const int64_t left = Number(c.User("fever", "count"));
  // A fever lasts at least one search, even if the setting gives nothing.
  const int64_t more = std::max<int64_t>(grade * c.world.Setting("FeverCountPerLv"), 1);
  // What is left of an earlier fever is added, and if that one began in another area, it moves
  // here.
  c.Change({"fever"}, Map{{"saveCount", left}, {"count", left + more}, {"idSearch", idSearch}});
}

// ----- playing cards -----

// What the running quests look for on the stage.
void DropQuestItems(Call& c, int64_t idStage) {
  const int64_t area = Cell(c.world.Row("Search_Area", c.Int("idSearch")), "Area");
  // A set, because several rows may lead to the same item, which drops only once per win.
  std::set<int64_t> items;
  for (const int64_t key : KeysOf(c.world, "QuestItemDrop", [&](const Value& row) {
         // A row counts if the player has its quest and the area fits; DropStage 0 stands for all
         // the area's stages.
         const int64_t stage = Cell(row, "DropStage");
         return !c.User("subQuest", Cell(row, "QuestID")).isNull() && Cell(row, "Area") == area &&
                (stage == 0 || stage == idStage);
       }))
    items.insert(Cell(c.world.Row("QuestItemDrop", key), "QuestItem"));
  for (const int64_t item : items) Grant(c, item, 1);
}
// Tells whether a new day has begun.
bool SendBossReset(Call& c) {
  // An account without this entry gets one here, and it counts as over.
  Value& end = c.account.own["extraBossResetTime"];
  const bool isOver = Call::Now() >= Number(end);
  // Asking moves the time on to the next day, so a second call on the same day tells false.
  if (isOver) end = Call::Tomorrow();
  c.Send("extraBossResetTime", end);
  return isOver;
}
void CountForBoss(Call& c, const Value& stage) {
  ExtraBoss boss(c, c.Int("idSearch"));
  if (boss.most == 0) return;
  if (EP_CATEGORY::STAGE_EXTRABOSS == Cell(stage, "Type")) {
    // On a new day this victory is the first one, whatever was counted before.
    boss.clear = SendBossReset(c) ? 1 : boss.clear + 1;
    boss.point = 0;
  } else {
    // A stage of grade 3 brings 30 points. They stop at the limit, where Board sees that the boss
    // is due.
    boss.point = std::min(boss.point + 10 * Cell(stage, "Grade"), boss.most);
  }
  c.Change({"area", c.Int("idSearch"), "exboss"},
           Map{{"point", boss.point}, {"clear", boss.clear}});
}

// Raises the count of the missions of this type by one; a mission without an entry starts from 0.
void CountForMissions(Call& c, Tarn::ACHIEVEMENT_TYPE type) {
  for (const int64_t id : KeysOf(c.world, "Achievement", [&](const Value& row) {
         return Cell(row, "IsMission") != 0 && Tarn::ToInt(type) == Cell(row, "AchievementType");
       })) {
    c.Change({"dungeonMission", id, "count"}, Number(c.User("dungeonMission", id, "count")) + 1);
  }
}
// The target of a dungeon's floor pays what the floor is worth.
void BeatFloor(Call& c, int64_t idStage) {
  const Value& area = c.User("area", c.Int("idSearch"));
  const int64_t floor = Cell(area, "nowFloor");
  const Value& target = TargetOf(area, floor);
  // Pays once per round, and only for the target of the current floor. Outside a dungeon there is
  // no target, its id reads as 0, and no real stage matches it.
  if (Cell(target, "id") != idStage || Cell(target, "clear") != 0) return;
  c.Change({"area", c.Int("idSearch"), "target", floor}, Map{{"clear", 1}, {"reward", 1}});
  CountForMissions(c, Tarn::ACHIEVEMENT_TYPE::DUNGEON_TARGET_CLEAR);
  // A floor's row has up to three rewards; an item number of 0 is an unused place.
  for (const int64_t key : KeysOf(c.world, "DungeonFloorData", [&](const Value& row) {
         return Cell(row, "SearchID") == c.Int("idSearch") && Cell(row, "Floor") == floor;
       }))
    for (const char* i : {"0", "1", "2"})
      if (const Value& row = c.world.Row("DungeonFloorData", key);
          const int64_t item = Cell(row, std::string("RewardItemID_") + i))
        Grant(c, item, Cell(row, std::string("RewardItemVal_") + i));
}

// The treasure of a daily dungeon; one of anything else.
int64_t CountOf(int64_t idItem) {
  return idItem == Item::Gold       ? 5000
         : idItem == Item::Ether    ? 500
         : idItem == Item::Ethereum ? 50
                                    : 1;
}
void WinStage(Call& c, int64_t idStage, int64_t stars) {
  // References into the player's data, so best and count are read before the changes below.
  const Value &log = c.User("stageLog", c.Int("idSearch")), &known = At(log, {"stage", idStage});
  const int64_t best = Cell(known, "stageStar"), count = Cell(known, "count");
  // Play passes -1 if the player sent no stars; the best result so far then counts again.
  if (stars < 0) stars = best;  // won before
  // The area's count adds up the stars of all wins, while the stage keeps its best: after 2 stars,
  // 3 raise it and 1 leaves it at 2.
  c.Change({"stageLog", c.Int("idSearch")},
           Map{{"count", Cell(log, "count") + stars},
               {"stage", Under({idStage},
                               Map{{"count", count + 1}, {"stageStar", std::max(best, stars)}})}});
  c.Change({"fever", "star"}, Number(c.User("fever", "star")) + stars);
  const Value& row = c.world.Row("StageData", idStage);
  const int64_t difficulty = Cell(c.world.Row("Search_Area", c.Int("idSearch")), "Difficulty");
  // Grade 3 in an area of Difficulty 1 gives 60 * 3 * 2 = 360 before the bonus.
  const int64_t exp =
      WithBonus(c, Tarn::BUFF_EVENT::HERO_EXP, 60 * Cell(row, "Grade") * (1 + difficulty));
  if (c.param.contains("party"))  // those who have fought learn from it
    for (const Value& idHero : c.param.at("party").AsList()) Train(c, idHero.AsInt(), exp);
  Add(c, Item::BaseExp, 10 * Cell(row, "Grade"));
  CountForBoss(c, row);
  c.Reward(Name::Gold, 0, 50);
  // What the card shows, and two of the other things in turn, which begins elsewhere on each stage:
  // they are for heroes of different roles.
  std::vector<int64_t> others;
  for (const int64_t key : KeysOf(c.world, "StageReward", [&](const Value& row) {
         return Cell(row, "StageID") == idStage && Cell(row, "Difficulty") == difficulty;
       })) {
    const Value& reward = c.world.Row("StageReward", key);
    const int64_t idItem = Cell(reward, "ItemID");
    if (Cell(reward, "DisplayOnCard") != 0)
      Grant(c, idItem, CountOf(idItem));
    else
      others.push_back(idItem);
  }
  // Each win moves on by two. With five others, stage 101 gives those at index 1 and 2 the first
  // time, 3 and 4 the second, then 0 and 1. If there is only one, it is given twice.
  for (const int64_t i : {0, 1})
    if (!others.empty())
      Grant(c, others[static_cast<size_t>(idStage + 2 * count + i) % others.size()], 1);
  DropQuestItems(c, idStage);
  BeatFloor(c, idStage);
}

void MeetNPC(Call& c, int64_t idNPC) {
  // Whoever is known already keeps his entry; writing it again would reset his liking and his
  // slots.
  if (!c.User("npc", idNPC).isNull()) return;
  Map slots;
  for (int i = 0; i < 3; ++i) slots[Key(i)] = Map{{"state", i == 0 ? 1 : 0}, {"idHero", 0}};
  c.Change({"npc", idNPC}, Map{{"idNPC", idNPC}, {"like", 0}, {"slot", std::move(slots)}});
}

// What somebody has to sell: things of the area that have a price.
Map Goods(Call& c) {
  Map goods;
  // Things without a price in gold or cash are left out. The goods are numbered from 0 without
  // gaps, and buyEpMerchant finds them by that number.
  for (const int64_t key : KeysOf(c.world, "AreaItemDrop", [&](const Value& row) {
         const Value& item = c.world.Row("ItemBase", Cell(row, "ItemID"));
         return Cell(row, "SearchID") == c.Int("idSearch") &&
                Cell(item, "PriceGold") + Cell(item, "PriceCash") > 0;
       }))
    goods[Key(goods.size())] = Map{{"idItem", Cell(c.world.Row("AreaItemDrop", key), "ItemID")},
                                   {"num", 3},
                                   {"soldout", false}};
  return goods;
}

// Tells what else changes on the card.
Map Play(Call& c, const Value& card) {
  // Acts on the category: finds are granted, a fever begins, people are met, heroes are sent to
  // gather, and the rest counts as a won battle. Clear merges the returned members into the card.
  const int64_t value = Cell(card, "value");
  switch (Tarn::To<EP_CATEGORY>(Cell(card, "category"))) {
    case EP_CATEGORY::GOLD:
    case EP_CATEGORY::TREASURE_SINGLE:
      // The quantity already includes fever and bonus, as Board fixed it when the card was laid
      // out.
      Grant(c, value, Cell(card, "quantity"));
      return {};
    case EP_CATEGORY::TREASURE_NORMAL:
      c.ModifyUser(Map{{"treasureBoxCount", Number(c.User("treasureBoxCount")) + 1}});
      for (const auto& [id, item] : card.Find("item")->AsMap())
        Grant(c, std::stoll(id), Cell(item, "quantity"));
      return {};
    case EP_CATEGORY::FEVER:
      StartFever(c, c.Int("idSearch"), value);
      return {};
    case EP_CATEGORY::NPC:
      MeetNPC(c, value);
      return {{"merchant", Goods(c)}};
    case EP_CATEGORY::GATHER_HERB:
    case EP_CATEGORY::GATHER_VEIN:
    case EP_CATEGORY::GATHER_TREE: {
      const int64_t idHero = c.Int("idHero");
      // A hero can do one thing at a time. The time written below marks him as away, for this
      // check as well as for ChanceOfExtra.
      Demand(Number(c.User("hero", idHero, "assign", "time")) == 0, Why::Away);
      c.Change({"hero", idHero, "assign"}, Map{{"epType", Cell(card, "category")},
                                               {"category", 0},  // that of a craft would stay
                                               {"idAssign", value},
                                               {"time", Call::Now()}});
      c.Change({"gather", idHero}, 1);
      return {{"idHero", idHero}};
    }
    default:
      // Without stars from the player, -1 tells WinStage to use the best result so far.
      WinStage(c, value, c.param.contains("stageStar") ? c.Int("stageStar") : -1);
      return {};
  }
}

void Clear(Call& c, const List& places) {
  Map cards;
  for (const Value& place : places) {
    // A copy, because Play changes the player's data while the card is still needed.
    const Value card = Card(c, place.AsInt());
    // A card pays only once. Board gives each card this member, so it can be read without a test.
    Demand(!card.Find("clear")->AsBool(), Why::Done);
    Map changes = Play(c, card);
    changes["clear"] = true;
    cards[Key(place.AsInt())] = std::move(changes);
  }
  c.Change({"area", c.Int("idSearch"), "eps"}, std::move(cards));
}

// An area's targets follow one another from its first.
void BeginTargets(Call& c, int64_t idSearch) {
  const auto quests = KeysOf(c.world, "MainQuest",
                             [&](const Value& row) { return Cell(row, "SearchID") == idSearch; });
  // Any entry in the log shows that the targets were begun, even if none is running now. So the
  // area doesn't start over after its last one, and calling this on each search does no harm.
  const bool isBegun =
      std::ranges::any_of(quests, [&](int64_t id) { return !c.User("mainQuestLog", id).isNull(); });
  if (!quests.empty() && !isBegun && c.User("mainQuest", idSearch).isNull())
    c.Change({"mainQuest", idSearch}, quests.front());
}

const Command openArea("openArea", "idSearch", [](Call& c) {
  DemandOpen(c, c.Int("idSearch"));
  // Opening an area twice is refused, since that would set its count back to 0.
  Demand(c.User("area", c.Int("idSearch")).isNull(), Why::Done);
  c.Change({"area", c.Int("idSearch")}, Map{{"count", 0}, {"eps", Map()}});
  BeginTargets(c, c.Int("idSearch"));
});
const Command searchArea("searchArea", "idSearch", [](Call& c) {
  // The order matters: access and payment come first, then fever and floor are brought up to date,
  // and only then does Board read them. Buffs are used up last, so that an elixir in its last
  // search still counts for the cards.
  const int64_t idSearch = c.Int("idSearch");
  const Value& row = c.world.Row("Search_Area", idSearch);
  DemandOpen(c, idSearch);
  BeginTargets(c, idSearch);
  PayForSearch(c, row);
  // A search in a daily dungeon leaves the stars alone, as the second half isn't run then.
  const bool isFeverReady = Cell(row, "DailyDungeonType") == 0 && TakeFeverStars(c);
  const bool isProlonged = UseFever(c, idSearch, isFeverReady);
  const int64_t turn = Number(c.User("area", idSearch, "count")) + 1;
  // New cards don't take over what the old ones held.
  if (const Value& old = c.User("area", idSearch, "eps"); old.isMap() && !old.AsMap().empty()) {
    // Changes are merged into what is there, so each old card has to be removed by an explicit
    // null.
    Map gone;
    for (const auto& [number, card] : old.AsMap()) gone[number] = nullptr;
    c.Change({"area", idSearch, "eps"}, std::move(gone));
  }
  if (Cell(row, "DungeonID") != 0) c.Change({"area", idSearch}, NextFloor(c, idSearch));
  // The fever card appears only if the full gauge wasn't already used to prolong a running fever.
  Map changes{{"count", turn},
              {"eps", Board(c, idSearch, turn).Cards(isFeverReady && !isProlonged)}};
  c.ModifyUser(Map{{"idSearchLast", idSearch},
                   {"idSearchBest", std::max(idSearch, Number(c.User("idSearchBest")))},
                   {"area", Under({idSearch}, std::move(changes))}});
  UseBuffs(c);
  if (isFeverReady) c.Reward(Name::FeverReady, 1, 1);
  RaiseLevel(c);
});
const Command succEp("succEp", "idSearch epNum idHero? stageStar? party? saveDeck?",
                     [](Call& c) { Clear(c, {c.param.at("epNum")}); });
const Command succEps("succEps", "idSearch epNumList explore",
                      [](Call& c) { Clear(c, c.param.at("epNumList").AsList()); });
const Command succTreasures("succTreasures", "idSearch epNumList explore",
                            [](Call& c) { Clear(c, c.param.at("epNumList").AsList()); });
// The card remembers it, and so does the area until the stage is won.
const Command failEp("failEp", "idSearch epNum saveDeck?", [](Call& c) {
  const int64_t idSearch = c.Int("idSearch");
  const Value card = Card(c, c.Int("epNum"));
  const int64_t count = Cell(card, "failBattleCount") + 1, idStage = Cell(card, "value");
  c.Change({"area", idSearch, "eps", c.Int("epNum"), "failBattleCount"}, count);
  // An entry with 0 stars is made only for a real stage that has none yet; otherwise it would wipe
  // out the stars of an earlier win.
  if (!c.world.Row("StageData", idStage).isNull() &&
      c.User("stageLog", idSearch, "stage", idStage).isNull())
    c.Change({"stageLog", idSearch, "stage", idStage}, Map{{"count", 0}, {"stageStar", 0}});
});
const Command searchDungeon("searchDungeon", "idSearch reset");
const Command clearDungeonTarget("clearDungeonTarget", "idSearch idFloor");
const Command requestBaseRaid("requestBaseRaid", "idSearch epNum", [](Call& c) {
  const Value& town = c.world.base;
  Map raid{{"nickname", "Rook"}, {"level", 3},
           {"hallLevel", 1},     {"uidBaseRaid", 1},
           {"check", 1},         {"raidStartTime", Call::Now()},
           {"resource", 2000},   {"myRaidShieldTime", c.Base("raidShieldTime")}};
  // Of the plants only this one is taken over. The sample town must have it, as well as the parts
  // below, because they are read without a test.
  raid["plant"] = Map{{"2", *town.Find("plant")->Find("2")}};
  for (const char* part : {"tarn", "tower"}) raid[part] = *town.Find(part);
  c.Change({"area", c.Int("idSearch"), "eps", c.Int("epNum"), "baseRaid"}, std::move(raid));
});
// Whoever sells likes good customers.
const Command buyEpMerchant("buyEpMerchant", "idSearch epNum slotNum itemNum", [](Call& c) {
  // Copies, so that paying and granting don't change what is read further down.
  const Value ep = Card(c, c.Int("epNum")), good = At(ep, {"merchant", c.Int("slotNum")});
  const int64_t idItem = Cell(good, "idItem"), count = c.Int("itemNum");
  const int64_t left = Cell(good, "num") - count;
  // A slot that doesn't exist reads as num 0, so buying from it fails here like buying too much.
  if (count < 1 || left < 0) throw ServerFault{};
  const Value& item = c.world.Row("ItemBase", idItem);
  const int64_t cash = Cell(item, "PriceCash");
  // A price in cash goes before one in gold. Payment comes before the goods, so whoever can't pay
  // gets nothing.
  Pay(c, cash > 0 ? Item::Cash : Item::Gold, (cash > 0 ? cash : Cell(item, "PriceGold")) * count);
  Grant(c, idItem, count);
  // Merchants stand on the cards of people, whose value is the person's number; the liking grows
  // with the number of things bought.
  GrantLike(c, Cell(ep, "value"), count);
  c.Change({"area", c.Int("idSearch"), "eps", c.Int("epNum"), "merchant", c.Int("slotNum")},
           Map{{"num", left}, {"soldout", left == 0}});
});
const Command purchaseDungeonToken("purchaseDungeonToken", "", [](Call& c) {
  // These tokens are an item in the player's possession, apart from the daily count that
  // dailyDungeonTokenPurchase raises.
  Pay(c, Item::Cash, c.world.Setting("DungeonTokenBuyCost"));
  c.RewardItem(Item::DungeonToken, c.world.Setting("DungeonTokenBuyVal"));
});
const Command dailyDungeonTokenPurchase("dailyDungeonTokenPurchase", "", [](Call& c) {
  // The price depends on how many were bought today, so it is settled before ChangeDailyTokens
  // raises that number. A new day starts again with the first price.
  const bool isNewDay = Call::Now() >= Number(c.User("dailyDungeonToken", "time"));
  PayForNext(c, "DailyDungeonCost", isNewDay ? 0 : Number(c.User("dailyDungeonToken", "buyCount")));
  ChangeDailyTokens(c, 1, 1);
});
const Command extraBossCountReset("extraBossCountReset", "", [](Call& c) {
  // Before the day is over the player only learns when it ends.
  if (!SendBossReset(c)) return;
  Map areas;
  // Only areas that have met the boss are touched. Their points stay, but with clear at 0 the
  // limit for the first boss of the day holds again.
  for (const auto& [id, area] : c.User("area").AsMap())
    if (area.Find("exboss")) areas[id] = Under({"exboss", "clear"}, 0);
  c.ModifyUser(Map{{"area", std::move(areas)}});
});

// ----- elixirs and scrolls -----

const Command useItem("useItem", "idItem", [](Call& c) {
  const Value& item = c.world.Row("ItemBase", c.Int("idItem"));
  // The item's Val0 names the row of the buff and Val1 its level.
  const Value& buff = c.world.Row("SearchBuff", Cell(item, "Val0"));
  const int64_t type = Cell(item, "Type"), level = Cell(item, "Val1");
  Pay(c, c.Int("idItem"), 1);
  if (type != ToInt(Tarn::ITEM_TYPE::ELIXIR) && type != ToInt(Tarn::ITEM_TYPE::SCROLL)) return;
  // Levels count from 1 but columns from 0: level 3 reads StatVal_2. A missing column gives the
  // value 0.
  const Value* value = buff.Find("StatVal_" + Key(level - 1));
  // Elixirs use slot 1 and scrolls slot 2, so one of each can work at once, while a second of the
  // same kind replaces the first. The count is in searches; UseBuffs lowers it.
  c.Change({"searchBuff", type == ToInt(Tarn::ITEM_TYPE::ELIXIR) ? "1" : "2"},
           Map{{"idItem", c.Int("idItem")},
               {"itemLevel", level},
               {"type", Cell(buff, "StatType")},
               {"count", c.world.Setting("SearchBuffLife")},
               {"value", value ? *value : Value(0)}});
});
const Command cancelBuff("cancelBuff", "buffType",
                         [](Call& c) { c.Change({"searchBuff", c.Int("buffType")}, Value()); });

}  // namespace

// One star is enough. A stage never tried and one only lost both read as 0 and aren't won.
bool IsWon(const Call& c, int64_t idSearch, int64_t idStage) {
  return Number(c.User("stageLog", idSearch, "stage", idStage, "stageStar")) > 0;
}

}  // namespace Practice
