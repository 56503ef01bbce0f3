/*
 * Keeps the battle between the player's guild and made-up ones, and answers its commands. Battle
 * is the way in: it makes the battle if needed, adds slots, follows the season, lets overdue
 * attacks fall and then lets the other members act, so nothing has to run between calls. The
 * player's changes to the defence go through OwnBattle. His attacks fetch their target from Enemy
 * and share Attack with the ones his guild suffers. A new season empties logs, enemies and
 * targets.
 */
#include "practice/GuildBattle.h"

#include <algorithm>
#include <stdexcept>

#include "data/types/SpecialItemID.h"
#include "practice/GameServer.h"
#include "practice/Grant.h"
#include "practice/Purse.h"
#include "practice/World.h"

// The battle of guilds. Other members put up their Tarns and do what their rank allows, other
// guilds attack now and then, and build their own defence anew some hours after it has fallen. One
// guild to attack is known from the start; others come from exploration cards.
namespace Practice {
namespace {

constexpr int64_t kMinute = 60000, kHour = 60 * kMinute;
constexpr int64_t kCoinOfTarn = 40;
constexpr const char *kEnemy = "g2", *kNoSeason = "33050";

// Of both Tarns in a tower, by level.
constexpr int64_t kHitPoints[][10] = {
    {20320, 25080, 29840, 51880, 60960, 70040, 79120, 122760, 136160, 149560},
    {17800, 21840, 25880, 44320, 51960, 59600, 67240, 103680, 114920, 126160}};

// A number that changes, wherever it stands; nothing yet is 0.
void Raise(Map& to, const char* member, int64_t by = 1) { to[member] = Number(to[member]) + by; }

// A free slot has idTarn and uidUser 0 and no maxHp, so code that needs maxHp must look at idTarn
// first.
Map EmptySlot() {
  return {{"idTarn", 0}, {"hp", 0}, {"uidUser", 0}, {"status", 0}, {"tower", Map()}};
}
// A new slot stands with full hp. The towers are numbered from 1, so {4101, 0, 0} fills the keys 1
// to 3 and the zeros keep their places.
Map Slot(const Value& owner, int64_t idTarn, int64_t level, const List& idTowers) {
  Map towers;
  for (size_t i = 0; i < idTowers.size(); ++i)
    towers[Key(i + 1)] = Map{{"idTower", idTowers[i]}, {"level", 1}};
  const int64_t hp = HitPointsOf(idTarn, level);
  return {{"idTarn", idTarn},
          {"hp", hp},
          {"maxHp", hp},
          {"uidUser", Cell(owner, "uidUser")},
          {"nickname", *owner.Find("nickname")},
          {"authority", Cell(owner, "authority")},
          {"level", level},
          {"status", 0},
          {"defense", 0},
          {"tower", std::move(towers)},
          {"researchSkill", Map()}};
}
// Another member's, with a tower beside it.
Map MembersSlot(const Value& member, int64_t place) {
  // Odd places get the Tarn 4002, even ones 4001. The level stops at the last column of the table:
  // a member of level 18 at place 2 gets a 4001 of level 10 with 149560 hp.
  return Slot(member, 4001 + place % 2,
              std::min<int64_t>(Cell(member, "level"), std::size(kHitPoints[0])), {4101, 0, 0});
}

bool IsAlive(const Value& slot) { return Cell(slot, "idTarn") != 0 && Cell(slot, "status") == 0; }
int64_t AliveSlots(const Value& battle) {
  return std::ranges::count_if(battle.Find("tarnSlot")->AsMap(),
                               [](const auto& slot) { return IsAlive(slot.second); });
}
int64_t SlotCount(Map& battle) { return std::ssize(battle["tarnSlot"].AsMap()); }
Value& SlotOf(Map& battle, int64_t idSlot) {  // from 1
  return battle["tarnSlot"].AsMap().at(Key(idSlot));
}
// The slot of a member; 0 when he has none. Free ones belong to 0.
int64_t FindSlot(Map& battle, int64_t uidUser) {
  // Asked for uid 0, this gives the first free slot, which LetOthersAct relies on.
  for (int64_t i = 1; i <= SlotCount(battle); ++i)
    if (Cell(SlotOf(battle, i), "uidUser") == uidUser) return i;
  return 0;
}
// All stand again.
void Revive(Map& battle) {
  // Free slots are passed over, as they have no maxHp to return to. The brokenDate stays, but
  // Enemy reads it only when brokenState isn't 0.
  for (int64_t i = 1; i <= SlotCount(battle); ++i)
    if (Value& slot = SlotOf(battle, i); Cell(slot, "idTarn") != 0)
      Merge(slot, Map{{"hp", Cell(slot, "maxHp")}, {"status", 0}, {"defense", 0}});
  battle["brokenState"] = 0;
}

// An attack on the slot, told as the logs tell it. `by` says whose it is.
Map Attack(Map& battle, const Value& guild, int64_t idSlot, int64_t damage, int64_t time, Map by) {
  // `battle` is the side that is hit and changes in place, `guild` names it for the log, and `by`
  // describes the attacker and comes back filled up. It serves both directions: Suffer hits the
  // player's guild, resultGuildBattle an enemy.
  Map& slot = SlotOf(battle, idSlot).AsMap();
  const int64_t left = std::max<int64_t>(Number(slot["hp"]) - damage, 0);
  const bool isBroken = left == 0;
  slot["hp"] = left;
  if (isBroken) {
    slot["status"] = 1;
  } else {
    Raise(slot, "defense");
    Raise(battle, "defense");
  }
  // Checked after the status has changed, so that the last Tarn to fall also breaks the whole
  // defence. The time may lie in the past when Suffer catches up.
  if (AliveSlots(battle) == 0) battle["brokenState"] = 1, battle["brokenDate"] = time;
  const Map what{{"enemyGuildName", *guild.Find("name")},
                 {"enemyGuildLevel", *guild.Find("level")},
                 {"idTarn", slot["idTarn"]},
                 {"tarnLevel", slot["level"]},
                 {"idSlot", idSlot},
                 {"maxHp", slot["maxHp"]},
                 {"nowHp", left},
                 {"broken", isBroken ? 1 : 0},
                 {"coin", isBroken ? kCoinOfTarn : 0},
                 {"damage", damage},
                 {"actionTime", time}};
  for (const auto& [name, value] : what) by[name] = value;
  return by;
}

// ----- the player's guild -----

Map& Own(Call& c, const char* name) {
  Value& v = c.account.own[name];
  if (v.isNull()) v = Map();
  return v.AsMap();
}
List& Log(Call& c, const char* name) {
  Value& v = c.account.own[name];
  if (v.isNull()) v = List();
  return v.AsList();
}

// Between two seasons there is none.
Season SeasonAt(const Call& c, int64_t time) {
  // The season found may already be over at that time. Callers know the empty one returned then by
  // its id of 0.
  const Season season = c.world.calendar.Present("GBSeason", time);
  return time < season.to ? season : Season();
}

// The guilds of the season, the best one first.
List Ranking(Call& c, Map& battle) {
  const Value &guild = c.account.own["guild"], &members = c.account.own["guildMembers"];
  const auto row = [](Value name, Value level, const char* master, int64_t coin) {
    return Map{{"gName", name},        {"gLevel", level}, {"uName", master},
               {"uLevel", 30},         {"coin", coin},    {"attack", coin / 10},
               {"defense", coin / 20}, {"members", 20},   {"mvpName", master}};
  };
  // The player's guild joins these fixed ones only after an attack or a defence in the season. A
  // guild that did nothing has no place, and so RewardPlace gives it nothing.
  List guilds{row("Anvils", 2, "Smith 1", 640), row("Torches", 5, "Orrin", 420),
              row("Hammers", 2, "Mason 1", 80)};
  if (Number(battle["attack"]) + Number(battle["defense"]) > 0) {
    Map own = row(*guild.Find("name"), *guild.Find("level"), "", Number(battle["coin"]));
    own["attack"] = battle["attack"];
    own["defense"] = battle["defense"];
    own["members"] = members.AsMap().size();
    own["mvpName"] = c.Name();
    for (const auto& [_, member] : members.AsMap())
      if (Cell(member, "authority") == 0)
        own["uName"] = *member.Find("nickname"), own["uLevel"] = *member.Find("level");
    guilds.push_back(std::move(own));
  }
  // Being stable, this leaves the player's guild, put in last, behind others with equal coins: 80
  // coins make it fourth, after the Hammers, and 440 make it second.
  std::ranges::stable_sort(guilds, std::greater(),
                           [](const Value& guild) { return Cell(guild, "coin"); });
  return guilds;
}
void RewardPlace(Call& c, Map& battle) {
  const List guilds = Ranking(c, battle);
  const Value& name = *c.account.own["guild"].Find("name");
  const auto own = std::ranges::find_if(guilds, [&](auto& g) { return *g.Find("gName") == name; });
  if (own == guilds.end()) return;
  const Value& place = c.world.Row("GBRanking", own - guilds.begin() + 1);
  // Places without a row of their own share row -1. An item id of 0 below means no reward.
  const Value& row = place.isNull() ? c.world.Row("GBRanking", -1) : place;
  for (const char* i : {"0", "1"})
    if (const int64_t idItem = Cell(row, std::string("RewardItemID_") + i))
      Mail(c, idItem, Cell(row, std::string("RewardItemVal_") + i),
           "Guild battle: rank " + Key(own - guilds.begin() + 1));
}

// A season is over when its results are counted. From then on the defence can be changed; the
// numbers stay until the next one begins.
void FollowSeason(Call& c, Map& battle) {
  // While a season runs, or ended less than the counting time ago, its start equals seasonDate and
  // nothing changes. After the counting the rewards go out, but the numbers stay. When the next
  // season begins they are cleared. For a player who was away in between, reward and clearing
  // happen in one call.
  const int64_t counting = c.world.Setting("GBCalculateTime") * kMinute;
  Season season = SeasonAt(c, Call::Now());
  if (!season.id) season = SeasonAt(c, Call::Now() - counting);
  const int64_t old = Number(battle["seasonDate"]);
  if (old == season.from) return;
  // Must come before the counts are cleared, as the ranking is made from them. An old date of 0
  // means that there is no season to reward.
  if (old != 0) RewardPlace(c, battle);
  Revive(battle);
  battle["seasonDate"] = season.from;
  battle["placement"] = battle["retry"] = 0;
  if (!season.id) return;
  for (const char* count : {"coin", "attack", "defense", "succBrokenGuild"}) battle[count] = 0;
  battle["attackMember"] = Map();
  for (const char* list : {"guildEnemies", "guildTargets"}) Own(c, list).clear();
  for (const char* log : {"guildAttacks", "guildDefenses", "guildWins"}) Log(c, log).clear();
}

// Moves those that stand to the front in their order: free, A, free, B becomes A, B, free, free.
// Suffer depends on this, since it takes the number of standing Tarns as the slot of the last one.
void Complete(Call& c, Map& battle) {
  // The line closes up: the last one of those that stand is attacked.
  for (int64_t i = 1, next = 1; i <= SlotCount(battle); ++i)
    if (IsAlive(SlotOf(battle, i))) std::swap(SlotOf(battle, i), SlotOf(battle, next++));
  battle["placement"] = 1;
  battle["placementDate"] = Call::Now();
  battle["guildResearchSkill"] = *c.account.own["guild"].Find("guildResearchSkill");
}
// Each rebuilding raises retry, and while that is above 0 the player pays coins to complete the
// defence.
void Rebuild(Map& battle) {
  Revive(battle);
  battle["placement"] = 0;
  Raise(battle, "retry");
}

// Some minutes after the last change the others do what is theirs: they put up their Tarns, and a
// master who isn't the player completes the defence.
void LetOthersAct(Call& c, Map& battle) {
  // A change through OwnBattle starts the wait again; a guildChanged of 0 lets the others act at
  // once.
  if (Call::Now() < Number(c.account.own["guildChanged"]) + 3 * kMinute) return;
  const int64_t me = c.account.uidUser;
  const Map members = Own(c, "guildMembers");
  const bool isOfficer = Cell(members.at(Key(me)), "authority") <= 1;
  if (!isOfficer && Number(battle["brokenState"]) > 0) Rebuild(battle);
  if (Number(battle["placement"]) != 0) return;

  // Counts the free slots, less one while the player has no Tarn here: with five free slots it
  // ends at 4, so four others come in and one slot stays.
  int64_t room = FindSlot(battle, me) ? 0 : -1;  // a place is kept for the player
  for (int64_t i = 1; i <= SlotCount(battle); ++i) {
    Value& slot = SlotOf(battle, i);
    // Frees the slot of someone who has left the guild. A free slot has uid 0, which is no
    // member's, and is just emptied again.
    if (!members.contains(Key(Cell(slot, "uidUser")))) slot = EmptySlot();
    if (Cell(slot, "idTarn") == 0) ++room;
  }
  for (const auto& [uid, member] : members) {
    if (std::stoll(uid) == me || FindSlot(battle, std::stoll(uid)) || room <= 0) continue;
    const int64_t free = FindSlot(battle, 0);
    SlotOf(battle, free) = MembersSlot(member, free);
    --room;
  }
  if (!isOfficer && FindSlot(battle, me) && SeasonAt(c, Call::Now()).id &&
      AliveSlots(battle) >= c.world.Setting("GBTarnNumMin"))
    Complete(c, battle);
}

// Others attack the guild that stands, every few hours.
void Suffer(Call& c, Map& battle) {
  List& log = Log(c, "guildDefenses");
  // Catches up on the attacks that are due, each four hours after the one before or after the
  // completion, whichever is later. It stops at the present, at the end of the season or when the
  // defence is broken.
  while (Number(battle["placement"]) != 0 && Number(battle["brokenState"]) == 0) {
    const int64_t before = log.empty() ? 0 : Cell(log.back(), "actionTime");
    const int64_t time = std::max(before, Number(battle["placementDate"])) + 4 * kHour;
    if (time > Call::Now() || SeasonAt(c, time).from != Number(battle["seasonDate"])) return;
    const auto count = static_cast<int64_t>(log.size());
    const int64_t last = AliveSlots(battle);
    // Each hit takes two fifths of maxHp, so the third one fells a Tarn: 20320 hp go to 12192,
    // 4064 and 0. Three unhurt Tarns thus last 36 hours.
    log.push_back(Attack(battle, c.account.own["guild"], last,
                         Cell(SlotOf(battle, last), "maxHp") * 2 / 5, time,
                         Map{{"_id", "d" + Key(count)},
                             {"uidUser", 951 + count % 3},
                             {"nickname", "Smith " + Key(1 + count % 3)},
                             {"level", 12},
                             {"gid", kEnemy},
                             {"guildName", "Anvils"},
                             {"guildLevel", 2}}));
  }
}

Map& Battle(Call& c) {
  const Value& guild = c.account.own["guild"];
  if (guild.isNull()) throw std::runtime_error("the player has no guild");
  Value& battle = c.account.own["guildBattle"];
  // A battle with another guild's gid is replaced. With guildChanged at 0 the members put up their
  // Tarns in this same call.
  if (battle.isNull() || *battle.Find("gid") != *guild.Find("_id")) {
    battle = Map{{"gid", *guild.Find("_id")}, {"placement", 0}, {"tarnSlot", Map()}};
    c.account.own["guildChanged"] = 0;
  }
  Map& now = battle.AsMap();
  const int64_t level = Cell(*guild.Find("building")->Find("7"), "level");
  const int64_t count = Cell(c.world.Row("GuildUpgrade", level), "BattleTowerSlot");
  // Insert leaves slots in use alone, so a higher tower only adds free ones at the end.
  for (int64_t i = 1; i <= count; ++i) now["tarnSlot"].AsMap().insert({Key(i), EmptySlot()});
  // The season comes first because Suffer compares with its date. Attacks come before the others
  // act, since they hit the line as it stood; only then may a broken defence be rebuilt.
  FollowSeason(c, now);
  Suffer(c, now);
  LetOthersAct(c, now);
  return now;
}
// For changes by the player.
Map& OwnBattle(Call& c) {
  Map& battle = Battle(c);
  c.account.own["guildChanged"] = Call::Now();
  return battle;
}

const Command setTarnInSlot("setTarnInSlot", "gid idSlot idTarn towerList", [](Call& c) {
  Map& battle = OwnBattle(c);
  const Value& me = Own(c, "guildMembers")[Key(c.account.uidUser)];
  const Value& tarn = c.Base("tarn", c.Int("idTarn"));
  Value& slot = SlotOf(battle, c.Int("idSlot"));
  slot = Slot(me, c.Int("idTarn"), Cell(tarn, "level"), c.param.at("towerList").AsList());
  if (const Value& research = c.User("researchSkill"); research.isMap())
    slot.AsMap()["researchSkill"] = research;
  c.account.own["guildChanged"] = 0;  // the others have waited for it
  SendGuildBattle(c);
});
const Command removeTarnInSlot("removeTarnInSlot", "gid idSlot", [](Call& c) {
  SlotOf(OwnBattle(c), c.Int("idSlot")) = EmptySlot();
  SendGuildBattle(c);
});
const Command modifyTarnOrderInSlot("modifyTarnOrderInSlot", "gid changeOrder", [](Call& c) {
  Map& battle = OwnBattle(c);
  // The order names a uid for each place. Reading from `old` lets two change places without one
  // overwriting the other. A uid of 0, or one without a slot, leaves the place free.
  Map old = battle;
  for (const auto& [place, owner] : c.param.at("changeOrder").AsMap()) {
    const int64_t from = owner.AsInt() == 0 ? 0 : FindSlot(old, owner.AsInt());
    SlotOf(battle, std::stoll(place)) = from == 0 ? Value(EmptySlot()) : SlotOf(old, from);
  }
  SendGuildBattle(c);
});
const Command completeOrganizeGuildBattle("completeOrganizeGuildBattle", "gid", [](Call& c) {
  Map& battle = OwnBattle(c);
  if (AliveSlots(battle) < c.world.Setting("GBTarnNumMin")) throw ServerFault{"33041"};
  if (!SeasonAt(c, Call::Now()).id) throw ServerFault{kNoSeason};
  // Both refusals come before this, so that coins are asked only for a defence that can be
  // completed. Without a rebuilding in the season retry is 0 and it costs nothing.
  if (Number(battle["retry"]) > 0)
    Pay(c, Tarn::SpecialItemID::GuildCoin, c.world.Setting("GBTarnSettingCost"));
  Complete(c, battle);
  SendGuildBattle(c);
});
const Command reOrganizeGuildBattle("reOrganizeGuildBattle", "gid", [](Call& c) {
  Rebuild(OwnBattle(c));
  SendGuildBattle(c);
});

// ----- the others -----

Map& Enemy(Call& c, const std::string& gid) {
  // An enemy keeps its lost hp between attacks and stays down for eight hours after its fall. The
  // first look after that builds it anew.
  Value& known = Own(c, "guildEnemies")[gid];
  if (!known.isNull() &&
      (Cell(known, "brokenState") == 0 || Call::Now() < Cell(known, "brokenDate") + 8 * kHour))
    return known.AsMap();
  const std::string name = gid == kEnemy ? "Smith " : "Mason ";
  Map slots;
  // Levels 1 to 3 at the places 1 to 3 give 17800, 25080 and 25880 hp.
  for (int64_t i = 1; i <= 3; ++i)
    slots[Key(i)] = MembersSlot(Map{{"uidUser", 950 + i},
                                    {"nickname", name + Key(i)},
                                    {"authority", i == 1 ? 0 : 3},
                                    {"level", i}},
                                i);
  known = Map{{"gid", gid},
              {"name", gid == kEnemy ? "Anvils" : "Hammers"},
              {"level", 2},
              {"placement", 1},
              {"tarnSlot", std::move(slots)}};
  return known.AsMap();
}
// When each guild was shared.
Map& Shared(Call& c) {
  Map& shared = Own(c, "guildTargets");
  // An empty map brings back the first guild, at the start and after FollowSeason has cleared it.
  // This is why deleteShareTargetGuild writes null: if it erased the last entry, that guild would
  // come back.
  if (shared.empty()) shared = {{kEnemy, Call::Now() - 2 * kHour}};
  return shared;
}

const Command getTargetGuildList("getTargetGuildList", "gid", [](Call& c) {
  // Called for its effect: a new season clears targets and enemies, and that must happen before
  // they are read.
  Battle(c);
  Map targets;
  for (const auto& [gid, time] : Map(Shared(c))) {
    if (time.isNull()) continue;  // removed
    Map& enemy = Enemy(c, gid);
    const int64_t all = SlotCount(enemy), alive = AliveSlots(enemy);
    targets[gid] =
        Map{{"name", enemy["name"]},  {"level", 2},         {"totalSlotCount", all},
            {"liveSlotCount", alive}, {"actionTime", time}, {"destroySlotCount", all - alive}};
  }
  c.Send("guildBattleTargetList", std::move(targets));
});
const Command getTargetGuildDetailInfo("getTargetGuildDetailInfo", "gid targetGid", [](Call& c) {
  c.Send("guildBattleTargetInfo", Enemy(c, c.param.at("targetGid").AsText()));
});
const Command shareTargetGuild("shareTargetGuild", "gid targetGid idSearch epNum", [](Call& c) {
  Shared(c)[c.param.at("targetGid").AsText()] = Call::Now();
  c.Change({"area", c.Int("idSearch"), "eps", c.Int("epNum"), "clear"}, true);
});
const Command deleteShareTargetGuild("deleteShareTargetGuild", "gid targetGid", [](Call& c) {
  Shared(c)[c.param.at("targetGid").AsText()] = nullptr;
});

const Command startGuildBattle("startGuildBattle", "gid targetGid idSlot heroList", [](Call& c) {
  // Kept for resultGuildBattle, whose own command doesn't name the heroes who fought.
  c.account.own["guildFighters"] = c.param.at("heroList");
});
const Command resultGuildBattle("resultGuildBattle", "gid targetGid idSlot damage saveDeck",
                                [](Call& c) {
                                  const Value& guild = c.account.own["guild"];
                                  if (guild.isNull()) return;  // some try a battle alone
                                  Map& battle = Battle(c);
                                  Map& enemy = Enemy(c, c.param.at("targetGid").AsText());
                                  List& log = Log(c, "guildAttacks");
                                  // The enemy is passed twice, as the battle that is hit and as
                                  // the guild named in the log. The steps below read coin and
                                  // broken from the entry that comes back, so it is moved into the
                                  // log only after them.
                                  Map attack = Attack(enemy, enemy, c.Int("idSlot"),
                                                      c.Int("damage"), Call::Now(),
                                                      Map{{"_id", "a" + Key(log.size())},
                                                          {"uidUser", c.account.uidUser},
                                                          {"nickname", c.Name()},
                                                          {"level", c.User("level")},
                                                          {"gid", battle["gid"]},
                                                          {"guildName", *guild.Find("name")},
                                                          {"guildLevel", *guild.Find("level")}});
                                  Raise(battle, "attack");
                                  // The 40 coins for a broken Tarn count twice: for the guild's
                                  // place in the ranking and as an item of the player.
                                  Raise(battle, "coin", Number(attack["coin"]));
                                  Add(c, Tarn::SpecialItemID::GuildCoin, Number(attack["coin"]));
                                  battle["attackMember"] = Map{{Key(c.account.uidUser), 1}};
                                  // Who didn't beat the Tarn has fallen.
                                  if (Number(attack["broken"]) == 0)
                                    for (const Value& idHero : Log(c, "guildFighters"))
                                      if (idHero.AsInt() != 0)
                                        c.Change({"hero", idHero.AsInt(), "brokenTime"},
                                                 Call::Now());
                                  log.push_back(std::move(attack));
                                  if (Number(enemy["brokenState"]) > 0) {
                                    Raise(battle, "succBrokenGuild");
                                    // The slots are saved with the win because Enemy later puts
                                    // new ones in their place.
                                    List line;
                                    for (int64_t i = 1; i <= SlotCount(enemy); ++i)
                                      line.push_back(SlotOf(enemy, i));
                                    Log(c, "guildWins")
                                        .push_back(Map{{"level", enemy["level"]},
                                                       {"name", enemy["name"]},
                                                       {"tarn", std::move(line)},
                                                       {"actionTime", Call::Now()}});
                                  }
                                  c.Send("guildBattleTargetInfo", enemy);
                                  SendGuildBattle(c);
                                });

// ----- what has happened, the latest first -----

List Latest(List log) {
  // Turns round its own copy. The stored logs must stay oldest first, as Suffer takes the time of
  // the last attack from the back.
  std::ranges::reverse(log);
  return log;
}

const Command getGuildBattleLog("getGuildBattleLog", "gid", [](Call& c) {
  Battle(c);
  c.Send("guildBattleAttackLog", Latest(Log(c, "guildAttacks")));
  c.Send("guildBattleDefenseLog", Latest(Log(c, "guildDefenses")));
});
const Command getGuildBattleDefenseLog("getGuildBattleDefenseLog", "gid", [](Call& c) {
  // Here gid is the other guild, and the player's attacks on it are its defences. They are picked
  // by name because the gid in an entry is the attacker's.
  const Value name = Enemy(c, c.param.at("gid").AsText())["name"];
  List log = Latest(Log(c, "guildAttacks"));
  std::erase_if(log, [&](const Value& attack) { return *attack.Find("enemyGuildName") != name; });
  c.Send("guildBattleDefenseLog", std::move(log));
});
const Command getGuildBattleFullyLog("getGuildBattleFullyLog", "gid", [](Call& c) {
  c.Send("guildBattleFullyLog", Latest(Log(c, "guildWins")));
});
const Command guildBattleRanking("guildBattleRanking", "", [](Call& c) {
  const Season season = SeasonAt(c, Call::Now());
  List guilds;
  if (!c.account.own["guild"].isNull()) guilds = Ranking(c, Battle(c));
  c.Send("guildBattleRanking", Map{{"completed", season.id == 0 ? 1 : 0},
                                   {"idSeason", season.id},
                                   {"guildBattleRanking", std::move(guilds)}});
});

}  // namespace

// One row for the Tarn 4001 and one for any other, with a column for each level: at level 3 they
// have 29840 and 25880. Levels outside 1 to 10 take the nearest column.
int64_t HitPointsOf(int64_t idTarn, int64_t level) {
  return kHitPoints[idTarn == 4001 ? 0 : 1]
                   [std::clamp<int64_t>(level, 1, std::size(kHitPoints[0])) - 1];
}

void SendGuildBattle(Call& c) { c.Send("guildBattleData", Battle(c)); }

// Follows the season alone, without attacks or the doings of other members, and sends the battle
// only if its season has changed. A battle whose gid isn't the present guild's is left as it is.
void KeepGuildSeason(Call& c) {
  const Value &guild = c.account.own["guild"], &battle = c.account.own["guildBattle"];
  if (guild.isNull() || At(battle, {"gid"}) != At(guild, {"_id"})) return;
  const Value season = At(battle, {"seasonDate"});
  FollowSeason(c, c.account.own["guildBattle"].AsMap());
  if (At(c.account.own["guildBattle"], {"seasonDate"}) != season) SendGuildBattle(c);
}

}  // namespace Practice
