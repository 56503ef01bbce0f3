/*
 * Tests BattleUnit in small staged fights: its threat lists, aiming, ranges, damage, healing and
 * buffs. Each Fighter is a BattleUnit whose hooks for display, statistics and lists of characters
 * are replaced by ones that write to or read from a shared Battlefield. A test adds fighters,
 * gives them stats or states, calls the real methods and compares the HP, the counts and the text
 * in events, where the order of the entries matters. The fixture loads its sample tables first,
 * because the Fighter constructor looks up rows in them.
 */
#include "battle/BattleUnit.h"

#include <gmock/gmock.h>

#include <deque>
#include <limits>
#include <map>

#include "account/AccountTest.h"
#include "data/character/BuffTables.h"
#include "data/character/CharacterTables.h"
#include "data/character/SkillTables.h"

namespace Tarn {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::UnorderedElementsAre;
using enum CHILD_STAT;

constexpr auto kMine = GameCharacterType::MyCharacter, kEnemy = GameCharacterType::EnemyCharacter;

// Elements of buffs have the ids 100 + child stat and 200 + abnormal state.
struct Battlefield {
  // Indexed by ToInt(side). The order of adding is kept, and several tests rely on it to settle
  // ties.
  std::vector<Ref<BattleUnit>> sides[3];
  std::map<std::pair<int32_t, GameStatType>, int64_t> counts;  // by unit
  std::string events;                                          // as they come
  float time = 10;
};

// Must not move once built: its side's list and its stat calculator hold its address.
struct Fighter final : Entity, BattleUnit {
  Battlefield& field;
  char name;
  Vector3 place{};
  int32_t buffs = 0;

  Fighter(Battlefield& f, char n, GameCharacterType side) : field(f), name(n) {
    gameCharType = colleagueType = side;
    enemyType = side == kMine ? kEnemy : kMine;
    // The name's character code serves as index, so counts can be looked up by 's', and a slot of
    // 115 in a report means 's'.
    characterIndex = gameSlotIndex = n;
    charType = CHARACTER_TYPE::HERO;
    charData = Datatable::dtCharData[1];
    // The calculator gets a pointer to the buff map, so elements started later are seen by later
    // calculations. The 2 is the level that the defence cases count on.
    statCalculator.SetData(Datatable::dtMonsterData[1], 2, 1, 1, 0, &contBuffElementDatas);
    CurHP = MaxHP = initHP = 1000;
    isPlayingGame = true;
    activeSkillDatas = {Datatable::dtActiveSkill[1]};
    skillLvs = {1};
    field.sides[ToInt(side)].push_back(this);
  }

  // Adds to the elements that already run under the id instead of replacing them. The id is also
  // the uid, which is how the shield test recognises its element.
  void Start(int32_t id, double param, BattleUnit* from = nullptr) {
    auto element = Rec<BuffElementData>::New();
    element->uid = id;
    element->param = param;
    element->from = from;
    contBuffElementDatas[id].push_back(element);
  }
  Fighter& Give(CHILD_STAT stat, double value) {
    Start(100 + ToInt(stat), value);
    // The element must be in the map before this runs, since the stat is worked out from it.
    CalcChildStat(stat);
    return *this;
  }
  Fighter& Put(ABNORMAL_STATE state, BattleUnit* from = nullptr, double param = 0) {
    Start(200 + ToInt(state), param, from);
    return *this;
  }
  // The aggro rate is left at its default, so threat from such an attack is the flat 3 unless a
  // test sets a rate.
  AggroActionData Attack(double power, DAMAGE_TYPE type = DAMAGE_TYPE::PHYSICAL_DAMAGE) {
    return {.character = this, .attackType = type, .attackPower = power, .aggroAdd = 3};
  }
  // Each entry is the name, the text and a space, as in "t:flinch ". The trailing space is part of
  // the expected strings.
  void Say(std::string_view what) { (field.events += name).append(what) += ' '; }

  Vector3 position() const override { return place; }
  int32_t GetBuffCount(bool, bool, bool) const override { return buffs; }
  void Die() override {
    Say(":die");
    // Clearing isPlayingGame is what takes the unit out of ValidUnits.
    isPlayingGame = false, isDead = true;
  }
  // Written without a colon, so "t1" is a condition event of t while "t:die" is a hook.
  void UpdateConditionSkill(SKILL_CONDITION event) override { Say(std::to_string(ToInt(event))); }
  void CallUpdateHPAction() override {}
  void PlayDamageAnimation() override { Say(":flinch"); }
  void StartHitEffect() override {}
  void ChangeAnimSpeed() override {}
  // Tenths as a whole number: a speed of 3 reads "speed30".
  void ChangeMoveSpeed(float speed) override { Say(":speed" + std::to_string(int(speed * 10))); }
  std::vector<Ref<BattleUnit>> GetCharacterList(GameCharacterType side) const override {
    return field.sides[ToInt(side)];
  }
  float gameTime() const override { return field.time; }
  void UpdateGameStat(int32_t unit, GameStatType type, int64_t value) override {
    field.counts[{unit, type}] += value;
  }
  // Drops the extra argument and adds to the same counter as the shorter overload.
  void UpdateGameStat(int32_t unit, GameStatType type, int32_t, int64_t value) override {
    UpdateGameStat(unit, type, value);
  }
  // Also in tenths, so 1.5 points read "fatal15".
  void AddFatalSkillPoint(GameCharacterType, float point) override {
    Say(":fatal" + std::to_string(int(point * 10)));
  }
  void ShowDamageNumber(DamageFontType, DamageFontColorType color, int64_t number) override {
    Say(":" + std::to_string(ToInt(color)) + "/" + std::to_string(number));
  }
  void ShowDamageMsgText(UITextEnum text) override { Say(":text" + std::to_string(ToInt(text))); }
};

struct BattleUnitTest : AccountTest {
  Battlefield field;
  // A deque, because emplace_back leaves existing elements where they are; growing a vector would
  // break the references that tests hold.
  std::deque<Fighter> fighters;

  BattleUnitTest() {
    std::string elements;
    const auto add = [&](int32_t id, int32_t group, int32_t value) {
      const std::string n = std::to_string(id);
      elements += (elements.empty() ? "" : ",") + ("\"" + n + "\":{\"ID\":" + n) +
                  ",\"TypeGroup\":" + std::to_string(group) +
                  ",\"Value\":" + std::to_string(value) + "}";
    };
    // Each stat and state gets a row, so Give and Put work with whichever a test names. The two
    // runs of ids stay apart as long as no child stat is above 100.
    for (int32_t i = 1; i < ToInt(ENDINDEX); ++i) add(100 + i, 3, i);
    for (int32_t i = 1; i < ToInt(ABNORMAL_STATE::ENDINDEX); ++i) add(200 + i, 1, i);
    // Character 1 is the plain fighter and character 2, with a role, is the tank. The three skill
    // numbers 2, 5 and 3 are summed in SkillsCarryTheirRow.
    Datatable::AddSampleTables(R"({"BuffElement":{)" + elements + R"(},
        "CharData": {"1": {"ID": 1, "MoveSpeed": 2}, "2": {"ID": 2, "Role": 1}},
        "MonsterData": {"1": {"MonsterID": 1, "CharID": 1}},
        "ActiveSkill": {"1": {"ID": 1, "DamageType": 1, "AggroRate": 2, "AggroAdd": 5, "Count": 3}}})");
  }
  Fighter& Add(char name, GameCharacterType side, float x = 0, int64_t hp = 1000,
               int64_t maxHP = 1000) {
    auto& fighter = fighters.emplace_back(field, name, side);
    fighter.place = {x, 0, 0};
    // Set after construction, so initHP stays at 1000 whatever is passed here.
    fighter.CurHP = hp;
    fighter.MaxHP = maxHP;
    return fighter;
  }
  static char NameOf(const BattleUnit* unit) {
    // The cast holds because each unit on the field is a Fighter.
    return unit ? static_cast<const Fighter*>(unit)->name : '-';
  }
  static char Aim(Fighter& fighter, SKILL_OBJECTIVE kind) {
    fighter.FindSkillObjective(kind);
    return NameOf(fighter.skillObjective.get());
  }
  static std::string Names(const std::vector<Ref<BattleUnit>>& units) {
    std::string names;
    for (const auto& unit : units) names += NameOf(unit.get());
    return names;
  }
};

// ----- threat -----

TEST_F(BattleUnitTest, TanksAreHatedFromTheStart) {
  Datatable::AddSampleTables(R"({"BonusAggro": {"1": {"Aggro": 1, "Param": 1.5}}})");
  auto& tank = Add('t', kMine).Give(PHYSICAL, 1000);
  tank.charData = Datatable::dtCharData[2];
  auto& healer = Add('h', kMine).Give(PHYSICAL, 1000);
  // Out of play, the healer gets no entry in the first round, which leaves the enemy with one.
  healer.isPlayingGame = false;
  auto& enemy = Add('e', kEnemy);
  for (auto* unit : {&tank, &enemy}) {
    unit->MakeAggroDatas();
    unit->AddAggroDataToTargets(unit->GetInitBonusAggroValue());
  }
  EXPECT_EQ(enemy.aggroDatas.size(), 1u);
  // The tank's 1000 physical times the row's 1.5.
  EXPECT_EQ(enemy.GetAggroValue(tank), 1500);
  // A unit without an entry ranks last of all, which FindObjectiveBySmartProvoked uses to find the
  // enemy that cares least.
  EXPECT_EQ(enemy.GetAggroRank(healer), std::numeric_limits<int32_t>::max());
  healer.isPlayingGame = true;
  healer.AddAggroDataToTargets(healer.GetInitBonusAggroValue());
  EXPECT_EQ(enemy.GetAggroRank(healer), 1);
  tank.RemoveAggroDataToTargets();
  // With the tank's entry gone, the healer moves up from rank 1 to 0.
  EXPECT_EQ(enemy.GetAggroRank(healer), 0);
}

TEST_F(BattleUnitTest, TheMostHatedIsAttacked) {
  auto& me = Add('m', kMine);
  EXPECT_EQ(me.FindObjectiveByAggro(true), nullptr);
  auto& far = Add('f', kEnemy, 5);
  auto& near = Add('n', kEnemy, 4);
  auto& wide = Add('w', kEnemy, 5);
  auto& tower = Add('t', kEnemy, 1);
  auto& exiled = Add('x', kEnemy, 1).Put(ABNORMAL_STATE::EXILED);
  wide.capsuleRadius = 1;
  tower.charType = CHARACTER_TYPE::TOWER;
  for (auto* enemy : {&far, &near, &wide}) me.OnAddAggro(*enemy, 10);
  // Far more threat than the others have, yet neither a tower nor an exiled unit may be chosen.
  for (auto* enemy : {&tower, &exiled}) me.OnAddAggro(*enemy, 99);
  // All three have 10. The radius of 1 brings the edge of w from 5 to 4, where n stands, and n was
  // added earlier.
  EXPECT_EQ(NameOf(me.FindObjectiveByAggro(true)), 'n') << "nearer, and first in the list";
  // Threat comes before distance: 11 at 5 beats 10 at 4.
  me.OnAddAggro(far, 1);
  EXPECT_EQ(NameOf(me.FindObjectiveByAggro(true)), 'f');
  // A unit does not build up threat against itself.
  me.OnAddAggro(me, 999);
  EXPECT_EQ(me.GetAggroValue(me), 0);
}

TEST_F(BattleUnitTest, ProvokersDrawTheThreatOntoThemselves) {
  auto& me = Add('m', kMine);
  auto& provoker = Add('p', kEnemy, 9);
  auto& provoking = Add('q', kEnemy, 1);
  auto& attacker = Add('a', kEnemy, 1);
  me.OnAddAggro(provoking, 50);
  me.OnAddAggro(provoker, 20);
  me.Put(ABNORMAL_STATE::PROVOKED, &provoker);
  // While m is provoked by p, the 30 that a causes goes to p, which rises from 20 to 50.
  me.OnAddAggro(attacker, 30);
  EXPECT_EQ(me.GetAggroValue(attacker), 0);
  EXPECT_EQ(me.GetAggroValue(provoker), 50);
  // Compares the whole map, so neither q nor a may have a count.
  EXPECT_THAT(field.counts, ElementsAre(Pair(Pair('p', GameStatType::Aggro1Count), 1)));

  provoking.Put(ABNORMAL_STATE::PROVOKE);
  // At 50 each, the one who provoked m wins, though it stands farther away than q.
  EXPECT_EQ(NameOf(me.FindObjectiveByAggro(true)), 'p');
  me.OnSetAggro(provoking, 51);
  // Between the two provokers 51 beats 50.
  EXPECT_EQ(NameOf(me.FindObjectiveByAggro(true)), 'q');
  // By distance alone p at 9 would win over q at 1.
  EXPECT_EQ(Aim(me, SKILL_OBJECTIVE::ENEMY_FARTHEST), 'q') << "other rules come later";
  me.skillObjective = &attacker;
  // An ally rule does not ask for provokers, and a is still in play, so it stays.
  me.RefindSkillObjective(SKILL_OBJECTIVE::ALLY_SMARTHEAL);
  EXPECT_EQ(NameOf(me.skillObjective.get()), 'a');
  // An enemy rule does ask, and replaces a although it is still in play.
  me.RefindSkillObjective(SKILL_OBJECTIVE::ENEMY_CLOSEST);
  EXPECT_EQ(NameOf(me.skillObjective.get()), 'q');
}

TEST_F(BattleUnitTest, SkillsCarryTheirRow) {
  auto& me = Add('m', kMine);
  // The copy is taken before the row is read, so later has the chain flag and a target but none of
  // the row's numbers.
  AggroActionData action{.attackPower = 7, .isChain = true, .targets = {&me}}, later = action;
  // There is one skill, at index 0; an index past the end is refused.
  EXPECT_FALSE(me.GetAggroActionData(action, 1));
  ASSERT_TRUE(me.GetAggroActionData(action, 0));
  EXPECT_EQ(action.aggroRate + action.aggroAdd + action.skillHitCount, 10);
  EXPECT_EQ(action.attackPower, 7);
  action.targets = {&me, &me};
  later.CopyFrom(action);
  // The row's number has been copied, while the chain flag and the old targets are cleared and the
  // two new targets are not taken over.
  EXPECT_EQ(later.aggroAdd, 5);
  EXPECT_FALSE(later.isChain);
  EXPECT_THAT(later.targets, IsEmpty());
}

// ----- aiming -----

TEST_F(BattleUnitTest, EachRuleHasItsObjective) {
  using enum SKILL_OBJECTIVE;
  auto& me = Add('m', kMine, 0, 1000, 1000);
  auto& a = Add('a', kMine, 3, 90, 100);
  auto& b = Add('b', kMine, 2, 700, 1000);
  // More HP than 32 bits hold.
  auto& boss = Add('B', kEnemy, 9, 5'000'000'000, 5'000'000'000);
  auto& c = Add('c', kEnemy, 4, 800);
  auto& d = Add('d', kEnemy, 4, 800);
  boss.charData = Datatable::dtCharData[2];
  a.buffs = 2, b.buffs = 2, c.buffs = 1;
  // The two links for ALLY_MAXAGGRO: m hates c most, and c hates a most.
  c.OnAddAggro(a, 5);
  me.OnAddAggro(c, 5);
  // Puts c into the first group of ENEMY_SMARTPROVOKED, as it is after an ally of m.
  c.skillObjective = &a;
  // The lost HP are 0 for m, 10 for a and 300 for b. The enemies c and d tie in HP and distance,
  // so c wins by being added first. As a tank, B loses ENEMY_SMARTDAMAGE despite its HP. For
  // ALLY_MAXDEBUFF a and b both have 2, and b is nearer.
  struct {
    SKILL_OBJECTIVE kind;
    char name;
  } cases[] = {{SELF, 'm'},
               {ALLY_MAXLOSSHP, 'b'},
               {ALLY_MINLOSSHP, 'm'},
               {ALLY_CLOSEST, 'b'},
               {ALLY_FARTHEST, 'a'},
               {ALLY_MAXAGGRO, 'a'},
               {ALLY_SMARTHEAL, 'b'},
               {ENEMY_MAXAGGRO, 'c'},
               {ENEMY_MINHP, 'c'},
               {ENEMY_MAXHP, 'B'},
               {ENEMY_CLOSEST, 'c'},
               {ENEMY_FARTHEST, 'B'},
               {ENEMY_SMARTDAMAGE, 'c'},
               {ENEMY_SMARTPROVOKED, 'c'},
               {ALLY_MAXDEBUFF, 'b'},
               {ENEMY_MAXBUFF, 'c'},
               {SKILL_OBJECTIVE::ENDINDEX, '-'}};
  for (const auto& [kind, name] : cases) EXPECT_EQ(Aim(me, kind), name) << ToInt(kind);
  // Repeated because one draw proves little: if m were among three even choices, it would stay
  // hidden for 20 draws about 3 times in 10,000.
  for (int i = 0; i < 20; ++i) EXPECT_NE(Aim(me, ALLY_RANDOMEXCEPTME), 'm');

  // Only the boss is left: it is the weakest and the farthest, and cares about nobody.
  c.isPlayingGame = d.isPlayingGame = false;
  // Its edge distance is now 9 - 20 = -11. The last candidate must be found whatever the sign or
  // size of its key.
  boss.capsuleRadius = 20;
  for (auto kind :
       {ENEMY_MINHP, ENEMY_FARTHEST, ENEMY_RANDOM, ENEMY_SMARTDAMAGE, ENEMY_SMARTPROVOKED})
    EXPECT_EQ(Aim(me, kind), 'B') << ToInt(kind);

  // The side is in a bad way.
  me.isPlayingGame = false;
  // Without m the side has 110 of 1100. By rate b would win with 6%, but below half the lower HP
  // counts.
  a.CurHP = 50, b.CurHP = 60;
  EXPECT_EQ(Aim(me, ALLY_SMARTHEAL), 'a');
}

TEST_F(BattleUnitTest, MeleeFightersTakeTheirPlacesAroundABoss) {
  Datatable::AddSampleTables(R"({
      "CharData": {"3": {"ID": 3, "ReservedPos": 1}},
      "ReservedPos": {"1": {"PosID": 1, "MeleePositions": "[[0,5,2],[0,5,-2]]",
                            "RangePositions": "[]"}}})");
  auto& me = Add('m', kMine);
  auto& boss = Add('b', kEnemy, 10);
  me.capsuleRadius = boss.capsuleRadius = 1;
  Vector3 pos{};
  EXPECT_FALSE(me.CheckRange(boss, 2, pos));
  // The goal is 3.9 from the boss's centre, at x = 6.1.
  EXPECT_NEAR(pos.x, 10 - (1 + 1 + 2 - 0.1), 1e-4);
  // The gap is 10 - 5.9 - 2 = 2.1, the range plus the whole tolerance.
  me.place.x = 5.9f;
  EXPECT_TRUE(me.CheckRange(boss, 2, pos));

  boss.charData = Datatable::dtCharData[3];
  // Turns the second place from z = -2 to x = -2, so it lies at 10 - 2 = 8. Its height of 5 is not
  // used.
  boss.initialRot = FromAngles({0, 90, 0});
  me.reservedPosIndex = 1;
  EXPECT_FALSE(me.CheckRange(boss, 2, pos)) << "near enough, but not in its place";
  EXPECT_NEAR(pos.x, 8, 1e-4);
  EXPECT_NEAR(pos.z, 0, 1e-4);
  EXPECT_EQ(pos.y, 0);
  me.place = pos;
  // In its place the gap is 10 - 8 - 2 = 0, so both conditions hold.
  EXPECT_TRUE(me.CheckRange(boss, 2, pos));
  me.place.x = 7;
  // At x = 7 the unit is in range but 1 away from its place, which no longer matters with the flag
  // set.
  me.isCheckReservedPos = true;
  EXPECT_TRUE(me.CheckRange(boss, 2, pos));
  // The row has no places for ranged units, so index 0 is already past the end.
  EXPECT_FALSE(boss.GetReservedPosByRangeType(true, 0));
}

TEST_F(BattleUnitTest, SkillsReachAreas) {
  using enum SKILL_TARGET;
  auto& me = Add('m', kMine, 0);
  // Having an owner is what makes a a summon.
  Add('a', kMine, 6).owner = &me;
  Add('d', kMine, 6).Die();
  auto& b = Add('b', kEnemy, 5, 500).Give(MAGICAL, 3);
  auto& c = Add('c', kEnemy, 8, 400);
  Add('e', kEnemy, 50, 100).place.z = 2;
  Add('f', kEnemy, -1, 100);
  // Brings c's edge from 3 to 2 away from b's centre, just inside the circles of area 2.
  c.capsuleRadius = 1;
  // All cases aim at b, which stands at 5. The line from m runs along x: f is behind it, and e
  // lies 2 to the side, so only the wider line reaches it. ENEMY_MINHP takes c with 400, since e
  // and f with 100 are outside the circle. No enemy was given PHYSICAL, so they tie and b comes
  // first.
  struct {
    SKILL_TARGET type;
    float area;
    std::string names;
  } cases[] = {{OBJ_SINGLE, 0, "b"},
               {OBJ_CIRCLE_ALLY, 1, "a"},
               {OBJ_CIRCLE_ENEMY, 2, "bc"},
               {OBJ_LINE_ENEMY, 1, "bc"},
               {OBJ_LINE_ENEMY, 2, "bce"},
               {ALLY_ALL, 0, "ma"},
               {SELF, 0, "m"},
               {ALLY_SUMMON_ALL, 0, "a"},
               {ALLY_DEAD_ALL, 0, "d"},
               {ENEMY_DEAD_ALL, 0, ""},
               {ENEMY_MINHP, 2, "c"},
               {ENEMY_MAXMAGICAL, 2, "b"},
               {ENEMY_MAXPHYSICAL, 2, "b"}};
  for (const auto& [type, area, names] : cases)
    EXPECT_EQ(Names(me.FindSkillTargets(&b, type, area, 9)), names) << ToInt(type) << ' ' << area;
  EXPECT_EQ(Names(me.FindSkillTargets(nullptr, OBJ_CIRCLE_ENEMY, 99, 9)), "");
  EXPECT_EQ(Names(me.FindSkillTargets(&b, ENEMY_ALL, 0, 0)), "");
  // Exactly as many as allowed, so the list comes back whole and in order.
  EXPECT_EQ(Names(me.FindSkillTargets(&b, ENEMY_ALL, 0, 4)), "bcef");
  auto drawn = Names(me.FindSkillTargets(&b, ENEMY_ALL, 0, 3));
  // Sorting puts equal names side by side, where adjacent_find would see a unit drawn twice.
  std::ranges::sort(drawn);
  EXPECT_EQ(drawn.size(), 3u);
  EXPECT_EQ(std::ranges::adjacent_find(drawn), drawn.end());
}

// ----- damage and healing -----

TEST_F(BattleUnitTest, DamageFollowsTheStats) {
  // Stats count in thousandths, and kept is the part that defence held back. At level 2, defence
  // 1000 leaves 1000 / (1000 + 1000), a half, and 3000 leaves a quarter. NONE_DAMAGE takes only
  // the general amplifiers: 1000 x 1.1 x 2 = 2200. Mastery lowers the critical chance, 1100 - 100
  // being certain. A critical hit doubles, and a negative bonus does not go below that. The long
  // case is 1000 x 1.5 x 0.5 x 2 x 0.1 x 2 = 300.
  struct {
    DAMAGE_TYPE type;
    std::vector<std::pair<CHILD_STAT, double>> source, target;
    int64_t damage, kept;
    float bossRage = 1;
  } cases[] = {
      {DAMAGE_TYPE::PHYSICAL_DAMAGE, {}, {}, 1000, 0},
      {DAMAGE_TYPE::PHYSICAL_DAMAGE, {}, {{PHYSICAL_DEF, 1000}}, 500, 500},  // level 2 x 500
      {DAMAGE_TYPE::MAGICAL_DAMAGE, {}, {{PHYSICAL_DEF, 1000}, {MAGICAL_DEF, 3000}}, 250, 750},
      {DAMAGE_TYPE::PHYSICAL_DAMAGE,
       {{IGNORE_PHYSICAL_DEF, 1000}},
       {{PHYSICAL_DEF, 1000}},
       1000,
       0},
      {DAMAGE_TYPE::NONE_DAMAGE,
       {{PHYSICAL_CRITICAL_CHANCE, 2000}, {PHYSICAL_DAMAGE_AMPLIFY, 500}, {DAMAGE_AMPLIFY, 100}},
       {{PHYSICAL_DEF, 1000}, {DAMAGED_AMPLIFY, 1000}},
       2200,
       0},
      {DAMAGE_TYPE::PHYSICAL_DAMAGE,
       {{PHYSICAL_CRITICAL_CHANCE, 1100}},
       {{DEF_MASTERY, 100}},
       2000,
       0},
      {DAMAGE_TYPE::PHYSICAL_DAMAGE,
       {{PHYSICAL_CRITICAL_CHANCE, 100}},
       {{DEF_MASTERY, 100}},
       1000,
       0},
      {DAMAGE_TYPE::MAGICAL_DAMAGE,
       {{MAGICAL_CRITICAL_CHANCE, 1000}, {MAGICAL_CRITICAL_DAMAGE, 500}},
       {},
       2500,
       0},
      {DAMAGE_TYPE::PHYSICAL_DAMAGE,
       {{PHYSICAL_CRITICAL_CHANCE, 1000}, {PHYSICAL_CRITICAL_DAMAGE, -500}},
       {},
       2000,
       0},
      {DAMAGE_TYPE::PHYSICAL_DAMAGE,
       {{DAMAGE_AMPLIFY, 200}, {PHYSICAL_DAMAGE_AMPLIFY, 300}, {EVO_DAMAGE, 1000}},
       {{PHYSICAL_DAMAGED_AMPLIFY, -500}, {EVO_DAMAGED, -900}},
       300,
       0,
       2},
      {DAMAGE_TYPE::PHYSICAL_DAMAGE, {}, {{DAMAGED_AMPLIFY, -1500}}, 0, 0},
  };
  for (const auto& c : cases) {
    auto& source = Add('s', kMine);
    auto& target = Add('t', kEnemy);
    source.worldBossDamageAmplify = c.bossRage;
    for (auto [stat, value] : c.source) source.Give(stat, value);
    for (auto [stat, value] : c.target) target.Give(stat, value);
    const auto damage = target.CalcDamage(source.Attack(1000, c.type), false);
    // One point of leeway for rounding; the printed difference is the index of the case.
    EXPECT_NEAR(static_cast<double>(damage.value), static_cast<double>(c.damage), 1) << &c - cases;
    EXPECT_NEAR(static_cast<double>(damage.defDamage), static_cast<double>(c.kept), 1);
    // With true the stats are passed over and the power is merely cut to a whole number.
    EXPECT_EQ(target.CalcDamage(source.Attack(77.9, c.type), true).value, 77);
  }
}

TEST_F(BattleUnitTest, AHitHasItsCourse) {
  auto& source = Add('s', kMine, 0, 500).Give(VAMPIRIC, 1000);
  auto& target = Add('t', kEnemy).Give(FATAL_CHARGE, 500);
  std::string reported;
  // The slot is the attacker's. Taken is what the HP really lost, and hit is the full strength of
  // the blow.
  target.updateDamageAction = Free([&](int32_t slot, int64_t taken, int64_t hit) {
    reported = std::to_string(slot) + ' ' + std::to_string(taken) + ' ' + std::to_string(hit);
  });
  field.events.clear();
  EXPECT_TRUE(target.OnAdjustDamage(source.Attack(600)));
  // The number for the healed source shows the full 600, although it lacked only 500.
  EXPECT_EQ(field.events, "t:0/600 t:flinch s:2/600 t1 s6 t:fatal15 ");
  EXPECT_EQ(target.CurHP, 400);
  EXPECT_EQ(source.CurHP, 1000) << "no more than it lacked";
  EXPECT_EQ(source.damageForVampiricHeal, 600);
  // Just the flat 3, as no rate was set.
  EXPECT_EQ(target.GetAggroValue(source), 3);
  EXPECT_EQ(reported, "115 600 600");
  EXPECT_THAT(field.counts, testing::Contains(Pair(Pair('s', GameStatType::Healed), 500)));

  field.events.clear();
  EXPECT_TRUE(target.OnAdjustDamage(source.Attack(600), {.isByBuff = true, .isHPRate = true}));
  // A hit by a buff brings no flinch, no condition events and no healing for the source.
  EXPECT_EQ(field.events, "t:0/600 t:die t:fatal15 ");
  // Only 400 HP were left to take from a hit of 600.
  EXPECT_EQ(reported, "115 400 600");
  // Counts what was taken, 600 + 400, not the 1200 dealt.
  EXPECT_EQ(target.totalDamage(), 1000);
  EXPECT_EQ((field.counts[{'s', GameStatType::Kill}]), 1);
  // The target is out of play and can no longer be hit.
  EXPECT_FALSE(target.OnAdjustDamage(source.Attack(600)));
}

TEST_F(BattleUnitTest, SomeHitsComeToNothing) {
  auto& source = Add('s', kMine);
  // A dodge chance of 1000 thousandths is certain, but the magical hit below gets through.
  auto& nimble = Add('n', kEnemy).Give(DODGE, 1000);
  EXPECT_FALSE(nimble.OnAdjustDamage(source.Attack(9)));
  EXPECT_EQ(field.events, "n:text8501 n2 ");
  EXPECT_TRUE(nimble.OnAdjustDamage(source.Attack(9, DAMAGE_TYPE::MAGICAL_DAMAGE)));
  nimble.Put(ABNORMAL_STATE::IMMUNE_MAGICAL);
  field.events.clear();
  EXPECT_FALSE(nimble.OnAdjustDamage(source.Attack(9, DAMAGE_TYPE::MAGICAL_DAMAGE)));
  EXPECT_EQ(field.events, "n:text8502 n2 ");
  // Neither the dodge nor the immunity stops a hit without a type.
  EXPECT_TRUE(nimble.OnAdjustDamage(source.Attack(9, DAMAGE_TYPE::NONE_DAMAGE)));
  // Of the four hits, the two that returned true took 9 each.
  EXPECT_EQ(nimble.CurHP, 1000 - 18);
}

TEST_F(BattleUnitTest, AShieldTakesTheWholeHit) {
  auto& source = Add('s', kMine);
  auto& target = Add('t', kEnemy).Put(ABNORMAL_STATE::SHIELD, nullptr, 100.5);
  EXPECT_TRUE(target.OnAdjustDamage(source.Attack(40)));
  EXPECT_THAT(target.uidRemoveBuffElements, IsEmpty());
  // The shield has 60.5 left. It breaks, and the rest of the hit is lost instead of going on to
  // the HP.
  EXPECT_TRUE(target.OnAdjustDamage(source.Attack(1000)));
  // The id is 200 plus the state, as given by Put.
  EXPECT_THAT(target.uidRemoveBuffElements, ElementsAre(210));
  EXPECT_EQ(target.CurHP, 1000);
  // First 40, then the remaining 60.5, counted in whole numbers.
  EXPECT_EQ((field.counts[{'s', GameStatType::Damage}]), 100);
}

TEST_F(BattleUnitTest, ThornsHitBackOnce) {
  auto& source = Add('s', kMine);
  auto& target = Add('t', kEnemy);
  // Both have thorns, so a reflected hit that set off the other's thorns would show in the
  // target's HP.
  for (auto* unit : {&source, &target}) unit->Put(ABNORMAL_STATE::THORNS_PHYSICAL, unit, 30);
  EXPECT_TRUE(target.OnAdjustDamage(source.Attack(100)));
  // The target lost only the 100 of the attack; the 30 it sent back were not answered.
  EXPECT_EQ(target.CurHP, 900);
  EXPECT_EQ(source.CurHP, 970);
  EXPECT_TRUE(target.OnAdjustDamage(source.Attack(100, DAMAGE_TYPE::MAGICAL_DAMAGE)));
  // Physical thorns do not answer a magical hit.
  EXPECT_EQ(source.CurHP, 970);
  target.OnAdjustDamage(source.Attack(-100));
  EXPECT_EQ(target.CurHP, 800) << "no attack is so weak that it heals";
}

TEST_F(BattleUnitTest, HealsAddWhatIsMissing) {
  auto& healer = Add('h', kMine).Give(MAGICAL_CRITICAL_CHANCE, 1000).Give(EVO_HEAL, 500);
  auto& hurt = Add('u', kMine, 0, 900).Give(HEALED_AMPLIFY, 1000).Give(VAMPIRIC_HEALED_RATE, 500);
  auto& enemy = Add('e', kEnemy);
  auto heal = healer.Attack(100, DAMAGE_TYPE::MAGICAL_DAMAGE);
  heal.aggroRate = 1;
  field.events.clear();
  EXPECT_TRUE(hurt.OnAdjustHeal(heal));
  // The chance of 1000 makes the heal critical: 100 x 2 x 1.5 x 2 = 600, of which only the missing
  // 100 is used.
  EXPECT_EQ(field.events, "u:4/600 ");
  EXPECT_EQ(hurt.CurHP, 1000);
  // Threat follows the 100 HP really restored, times the rate of 1, plus the flat 3.
  EXPECT_EQ(enemy.GetAggroValue(healer), 100 + 3);
  EXPECT_TRUE(hurt.OnAdjustHeal(heal, true));
  // Nothing was missing this time, so only the flat 3 is added.
  EXPECT_EQ(enemy.GetAggroValue(healer), 103 + 3) << "also for nothing";
  // Neither the critical hit nor HEALED_AMPLIFY, each of which would double it, is in this result.
  EXPECT_EQ(hurt.CalcVampiricHeal(heal), 150);
}

TEST_F(BattleUnitTest, BuffsGrowWithLevelAndAttack) {
  auto& unit = Add('u', kMine);
  // The arguments are the same for each row and make 7 for a plain stat or state. The HP change
  // and the thorns also grow with the attack of 100, giving 700, and the HP rate is a thousand
  // times the plain result.
  struct {
    BUFF_TYPE group;
    int32_t value;
    double param;
  } cases[] = {{BUFF_TYPE::ETC_STAT, ToInt(ETC_STAT::CUR_HP), -700},
               {BUFF_TYPE::ETC_STAT, ToInt(ETC_STAT::CUR_HP_RATE), -7000},
               {BUFF_TYPE::ABNORMAL_STATE, ToInt(ABNORMAL_STATE::THORNS_MAGICAL), -700},
               {BUFF_TYPE::ABNORMAL_STATE, ToInt(ABNORMAL_STATE::STUN), -7},
               {BUFF_TYPE::CHILD_STAT, ToInt(PHYSICAL), -7}};
  for (const auto& [group, value, param] : cases) {
    Datatable::BuffElement row;
    // The sign of -1 makes each result negative. The other columns keep their defaults.
    row.Sign = -1, row.TypeGroup = ToInt(group), row.Value = value;
    EXPECT_EQ(unit.CalcBuffElementParam(row, 100, 3, 2, 1.5f, 1), param) << value;
  }
}

TEST_F(BattleUnitTest, ChangedStatsReachTheUnit) {
  // Adds a parent stat that feeds one child stat, and a buff element that raises this parent.
  Datatable::AddSampleTables(R"({"ParentDist": {"1": {"Parent": 2, "Child": 27, "Value": 1}},
                                 "BuffElement": {"90": {"ID": 90, "TypeGroup": 2, "Value": 2}}})");
  auto& unit = Add('u', kMine);
  unit.Start(90, 500);
  unit.CalcParentStat(PARENT_STAT::DEX);
  // The 500 reaches the move speed as half as much again: 2 x 1.5 = 3.
  EXPECT_EQ(field.events, "u:speed30 ");
  unit.Give(TOUCH_COOLTIME, -500);
  // Half the cooldown means charging at twice the rate.
  EXPECT_EQ(unit.touchChargeTimeRate, 2);
}

}  // namespace
}  // namespace Tarn
