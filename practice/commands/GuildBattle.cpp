#include "practice/GuildBattle.h"

#include <algorithm>
#include <stdexcept>

#include "practice/GameServer.h"
#include "practice/World.h"

// The battle of guilds: a season that always runs, members who have put up their Tarns already, and
// one guild to attack. Others come from exploration cards.
namespace Practice {
namespace {

constexpr int64_t kHour = 3600000, kTarnHp = 20000, kTarnLevels = 10;
constexpr const char* kEnemy = "g2";

// A number that changes, wherever it stands; nothing yet is 0.
void Add(Map& to, const char* member, int64_t count) {
  Value& v = to[member];
  v = (v.isNull() ? 0 : v.AsInt()) + count;
}

Map EmptySlot() {
  return {{"idTarn", 0}, {"hp", 0}, {"uidUser", 0}, {"status", 0}, {"tower", Map()}};
}
Map Slot(const Value& owner, int64_t idTarn, int64_t level, const List& idTowers) {
  Map towers;
  for (size_t i = 0; i < idTowers.size(); ++i)
    towers[std::to_string(i + 1)] = Map{{"idTower", idTowers[i]}, {"level", 1}};
  return {{"idTarn", idTarn},
          {"hp", kTarnHp},
          {"maxHp", kTarnHp},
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
  return Slot(member, 4001 + place % 2, std::min(Cell(member, "level"), kTarnLevels), {4101, 0, 0});
}

bool IsAlive(const Value& slot) { return Cell(slot, "idTarn") != 0 && Cell(slot, "status") == 0; }
int64_t AliveSlots(const Value& battle) {
  return std::ranges::count_if(battle.Find("tarnSlot")->AsMap(),
                               [](const auto& slot) { return IsAlive(slot.second); });
}

// ----- the player's guild -----

Map& Own(Call& c, const char* name) {
  Value& v = c.account.own[name];
  if (v.isNull()) v = Map();
  return v.AsMap();
}

Map& Battle(Call& c) {
  const Value& guild = c.account.own["guild"];
  if (guild.isNull()) throw std::runtime_error("the player has no guild");
  Value& battle = c.account.own["guildBattle"];
  const bool isNew = battle.isNull() || *battle.Find("gid") != *guild.Find("_id");
  if (isNew) battle = Map{{"gid", *guild.Find("_id")}, {"placement", 0}, {"tarnSlot", Map()}};
  Map& slots = battle.AsMap()["tarnSlot"].AsMap();
  const int64_t level = Cell(*guild.Find("building")->Find("7"), "level");
  const int64_t count = Cell(c.world.Row("GuildUpgrade", level), "BattleTowerSlot");
  for (int64_t i = 1; i <= count; ++i) slots.insert({std::to_string(i), EmptySlot()});
  int64_t place = 0;
  if (isNew)
    for (const auto& [uid, member] : Own(c, "guildMembers"))
      if (uid != std::to_string(c.account.uidUser) && ++place < count)
        slots[std::to_string(place)] = MembersSlot(member, place);
  return battle.AsMap();
}
Value& SlotOf(Map& battle, int64_t idSlot) {
  return battle["tarnSlot"].AsMap().at(std::to_string(idSlot));
}

const Command setTarnInSlot("setTarnInSlot", "gid idSlot idTarn towerList", [](Call& c) {
  Value& slot = SlotOf(Battle(c), c.Int("idSlot"));
  const Value& me = Own(c, "guildMembers")[std::to_string(c.account.uidUser)];
  const Value& tarn = *c.account.base.Find("tarn")->Find(std::to_string(c.Int("idTarn")));
  slot = Slot(me, c.Int("idTarn"), Cell(tarn, "level"), c.param.at("towerList").AsList());
  SendGuildBattle(c);
});
const Command removeTarnInSlot("removeTarnInSlot", "gid idSlot", [](Call& c) {
  SlotOf(Battle(c), c.Int("idSlot")) = EmptySlot();
  SendGuildBattle(c);
});
const Command modifyTarnOrderInSlot("modifyTarnOrderInSlot", "gid changeOrder", [](Call& c) {
  Value& slots = Battle(c)["tarnSlot"];
  const Value old = slots;
  for (const auto& [place, owner] : c.param.at("changeOrder").AsMap()) {
    Value moved = EmptySlot();
    for (const auto& [from, slot] : old.AsMap())
      if (owner.AsInt() != 0 && Cell(slot, "uidUser") == owner.AsInt()) moved = slot;
    slots.AsMap()[place] = std::move(moved);
  }
  SendGuildBattle(c);
});
const Command completeOrganizeGuildBattle("completeOrganizeGuildBattle", "gid", [](Call& c) {
  if (AliveSlots(Battle(c)) < c.world.Setting("GBTarnNumMin")) throw ServerFault{"33041"};
  Battle(c)["placement"] = 1;
  SendGuildBattle(c);
});
const Command reOrganizeGuildBattle("reOrganizeGuildBattle", "gid", [](Call& c) {
  Map& battle = Battle(c);
  battle["placement"] = 0;
  battle["brokenState"] = 0;
  Add(battle, "retry", 1);
  SendGuildBattle(c);
});

// ----- the others -----

Value& Enemy(Call& c, const std::string& gid) {
  Value& enemy = Own(c, "guildEnemies")[gid];
  if (!enemy.isNull()) return enemy;
  Map slots;
  for (int64_t i = 1; i <= 3; ++i)
    slots[std::to_string(i)] = MembersSlot(
        Map{{"uidUser", 910 + i}, {"nickname", "Smith " + std::to_string(i)}, {"level", i}}, i);
  return enemy = Map{{"gid", gid},
                     {"name", gid == kEnemy ? "Anvils" : "Hammers"},
                     {"level", 2},
                     {"placement", 1},
                     {"tarnSlot", std::move(slots)}};
}
// When each guild was shared.
Map& Shared(Call& c) {
  Map& shared = Own(c, "guildTargets");
  if (shared.empty()) shared = {{kEnemy, Call::Now() - 2 * kHour}};
  return shared;
}

const Command getTargetGuildList("getTargetGuildList", "gid", [](Call& c) {
  Map targets;
  for (const auto& [gid, time] : Shared(c)) {
    if (time.isNull()) continue;  // removed
    const Value& enemy = Enemy(c, gid);
    const int64_t all = std::ssize(enemy.Find("tarnSlot")->AsMap()), alive = AliveSlots(enemy);
    targets[gid] =
        Map{{"name", *enemy.Find("name")}, {"level", 2},         {"totalSlotCount", all},
            {"liveSlotCount", alive},      {"actionTime", time}, {"destroySlotCount", all - alive}};
  }
  c.Send("guildBattleTargetList", std::move(targets));
});
const Command getTargetGuildDetailInfo("getTargetGuildDetailInfo", "gid targetGid", [](Call& c) {
  c.Send("guildBattleTargetInfo", Enemy(c, c.param.at("targetGid").AsText()));
});
const Command shareTargetGuild("shareTargetGuild", "gid targetGid idSearch epNum", [](Call& c) {
  Shared(c)[c.param.at("targetGid").AsText()] = Call::Now();
  const std::string idSearch = std::to_string(c.Int("idSearch")),
                    epNum = std::to_string(c.Int("epNum"));
  c.ModifyUser(Map{{"area", Map{{idSearch, Map{{"eps", Map{{epNum, Map{{"clear", true}}}}}}}}}});
});
const Command deleteShareTargetGuild("deleteShareTargetGuild", "gid targetGid", [](Call& c) {
  Shared(c)[c.param.at("targetGid").AsText()] = nullptr;
});

const Command startGuildBattle("startGuildBattle", "gid targetGid idSlot heroList");
const Command resultGuildBattle(
    "resultGuildBattle", "gid targetGid idSlot damage saveDeck", [](Call& c) {
      if (c.account.own["guild"].isNull()) return;  // some try a battle alone
      const std::string& gid = c.param.at("targetGid").AsText();
      Map& enemy = Enemy(c, gid).AsMap();
      Value& slot = SlotOf(enemy, c.Int("idSlot"));
      const int64_t damage = c.Int("damage"),
                    left = std::max<int64_t>(Cell(slot, "hp") - damage, 0);
      slot.AsMap()["hp"] = left;
      if (left == 0) slot.AsMap()["status"] = 1;
      Add(slot.AsMap(), "defense", 1);
      Map& battle = Battle(c);
      const int64_t coin = left == 0 ? 10 : 0;
      Add(battle, "attack", 1);
      Add(battle, "coin", coin);
      battle["attackMember"] = Map{{std::to_string(c.account.uidUser), 1}};
      if (AliveSlots(enemy) == 0) {
        enemy["brokenState"] = 1;
        Add(battle, "succBrokenGuild", 1);
      }
      Value& log = c.account.own["guildAttacks"];
      if (log.isNull()) log = List();
      log.AsList().push_back(Map{{"_id", "a" + std::to_string(log.AsList().size())},
                                 {"uidUser", c.account.uidUser},
                                 {"nickname", c.User("nickname")},
                                 {"level", c.User("level")},
                                 {"gid", battle["gid"]},
                                 {"guildName", *c.account.own["guild"].Find("name")},
                                 {"guildLevel", *c.account.own["guild"].Find("level")},
                                 {"enemyGuildName", enemy["name"]},
                                 {"enemyGuildLevel", enemy["level"]},
                                 {"idTarn", Cell(slot, "idTarn")},
                                 {"tarnLevel", Cell(slot, "level")},
                                 {"idSlot", c.Int("idSlot")},
                                 {"maxHp", Cell(slot, "maxHp")},
                                 {"nowHp", left},
                                 {"broken", left == 0 ? 1 : 0},
                                 {"coin", coin},
                                 {"damage", damage},
                                 {"actionTime", Call::Now()}});
      c.Send("guildBattleTargetInfo", enemy);
      SendGuildBattle(c);
    });

// ----- what has happened -----

List Attacks(Call& c) {
  const Value& log = c.account.own["guildAttacks"];
  return log.isNull() ? List() : log.AsList();
}

const Command getGuildBattleLog("getGuildBattleLog", "gid", [](Call& c) {
  c.Send("guildBattleAttackLog", Attacks(c));
  c.Send("guildBattleDefenseLog", List{Map{{"_id", "d1"},
                                           {"nickname", "Smith 1"},
                                           {"level", 12},
                                           {"gid", kEnemy},
                                           {"guildName", "Anvils"},
                                           {"guildLevel", 2},
                                           {"idTarn", 4001},
                                           {"tarnLevel", 1},
                                           {"idSlot", 1},
                                           {"maxHp", kTarnHp},
                                           {"nowHp", kTarnHp / 2},
                                           {"damage", kTarnHp / 2},
                                           {"actionTime", Call::Now() - kHour}}});
});
const Command getGuildBattleDefenseLog("getGuildBattleDefenseLog", "gid", [](Call& c) {
  c.Send("guildBattleDefenseLog", Attacks(c));
});
const Command getGuildBattleFullyLog("getGuildBattleFullyLog", "gid", [](Call& c) {
  List wins;
  for (const auto& [gid, enemy] : Own(c, "guildEnemies")) {
    if (Cell(enemy, "brokenState") == 0) continue;
    List line;
    for (const auto& [place, slot] : enemy.Find("tarnSlot")->AsMap()) line.push_back(slot);
    wins.push_back(Map{{"level", *enemy.Find("level")},
                       {"name", *enemy.Find("name")},
                       {"tarn", std::move(line)},
                       {"actionTime", Call::Now()}});
  }
  c.Send("guildBattleFullyLog", std::move(wins));
});
const Command guildBattleRanking("guildBattleRanking", "", [](Call& c) {
  const auto row = [](const char* guild, const char* master, int64_t coin) {
    return Map{{"gName", guild}, {"gLevel", 5},         {"uName", master},      {"uLevel", 30},
               {"coin", coin},   {"attack", coin / 10}, {"defense", coin / 20}, {"members", 20}};
  };
  c.Send("guildBattleRanking",
         Map{{"completed", 0},
             {"idSeason", 1},
             {"guildBattleRanking", List{row("Anvils", "Smith 1", 640),
                                         row("Lanterns", "Orla", 420), row("Hammers", "", 80)}}});
});

}  // namespace

void SendGuildBattle(Call& c) { c.Send("guildBattleData", Battle(c)); }

}  // namespace Practice
