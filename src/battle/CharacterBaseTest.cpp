/*
 * Plays small battles and checks what is left of them: damage taken, uses of skills, animation
 * states, buffs and counts of references. A test first puts rows into the data tables where it
 * needs its own, then adds units, starts them and lets time pass in steps. The expected numbers
 * follow from an attack of 100 and the powers in the rows. Tests that run several cases clear the
 * battle after each, so that units don't meet those of the case before.
 */
#include "battle/CharacterBase.h"

#include <gmock/gmock.h>

#include "account/AccountHooks.h"
#include "battle/BattleTest.h"
#include "battle/GameHandler.h"
#include "engine/Animator.h"
#include "engine/Physics.h"
#include "engine/Time.h"
#include "framework/GameObjectPool.h"
#include "practice/Replaced.h"

namespace Tarn {
namespace {

using testing::ElementsAre;

class CharacterBaseTest : public BattleTest {
 protected:
  // Rows beside those of the fixture: skills from 2 on, with one function each.
  static void AddSkill(int32_t id, const std::string& skill, const std::string& function) {
    // The ID serves as the key of both rows. The given fragments come after the defaults, and
    // tests count on this: a TargetType, Count or Objective in them is meant to replace the one
    // written before.
    const std::string n = std::to_string(id);
    Datatable::AddSampleTables("{\"ActiveSkill\":{\"" + n + "\":{\"ID\":" + n +
                               ",\"Count\":1,\"DamageType\":1,\"Objective\":10,\"Range\":99," +
                               skill + "}},\"ActiveSkillFunction\":{\"" + n + "\":{\"Key\":" + n +
                               ",\"ActiveSkillID\":" + n +
                               ",\"FuncMinLv\":1,\"FuncMaxLv\":99,\"TargetType\":1,\"TargetNum\":1,"
                               "\"EffectSubjectNum\":-1," +
                               function + "}}}");
  }
  // Ready from the start, with a cooldown longer than the tests that use it, so the skill is used
  // once.
  static constexpr const char* kAtOnce = "\"UseType\":3,\"ActiveStart\":1,\"CoolTime\":99";
  // Damage taken by each unit of a side, in the order in which the units were added.
  std::vector<int64_t> Damage(GameCharacterType side) {
    std::vector<int64_t> all;
    for (auto& unit : battle->sides[ToInt(side)]) all.push_back(unit->totalDamage());
    return all;
  }
  // One fighter against a row of enemies who can't do anything.
  CharacterBase& AddOneAgainst(int32_t count, std::vector<int32_t> skills) {
    auto& unit = Add(kMine, {0, 0, 0}, {.skills = std::move(skills)});
    // The enemies stand at 3, 5, 7 and so on, so their order in the list is also their order by
    // distance. Their health is high enough to outlast the tests.
    for (int32_t i = 0; i < count; ++i)
      Add(kEnemy, {0, 0, static_cast<float>(3 + 2 * i)}, {.hp = 10000, .skills = {}});
    return unit;
  }
};

TEST_F(CharacterBaseTest, TwoTeamsFightToTheEnd) {
  for (float z : {0.f, 2.f, 4.f}) {
    // With 1500 health, the 600 damage expected below leaves all three alive, so the three removed
    // units are the enemies.
    Add(kMine, {0, 0, z}, {.hp = 1500, .attack = 120});
    Add(kEnemy, {10, 0, z});
  }
  Play();
  const double time = Fight(60);
  EXPECT_EQ(battle->state, GameState::End) << log_;
  EXPECT_GT(time, 5);
  EXPECT_THAT(Damage(kMine), ElementsAre(600, 600, 600)) << "they flinched less";
  // The dead aren't removed at once; they need this time to fade.
  Step(3);
  EXPECT_THAT(battle->removed.size(), 3) << "they have faded";
  EXPECT_EQ(log_, "");
}

TEST_F(CharacterBaseTest, ChoosesSkillsByPriorityAndCooldown) {
  AddSkill(2, "\"UseType\":3,\"CoolTime\":4,\"Priority\":-1", "\"Function\":1,\"Param1\":2");
  // The zeros leave slots 1 and 2 empty, so the second skill sits in slot 3, which is the number
  // in the uses below.
  AddOneAgainst(1, {1, 0, 0, 2});
  Play();
  Step(3.9);
  EXPECT_EQ((battle->uses[{0, 3}]), 0) << "it isn't ready from the start";
  // Now 19.9 seconds have passed, room for uses at about 4, 8, 12 and 16 seconds. The normal skill
  // fills the gaps.
  Step(16);
  EXPECT_EQ((battle->uses[{0, 3}]), 4);
  EXPECT_GE((battle->uses[{0, 0}]), 8);
}

TEST_F(CharacterBaseTest, AHitOfAChainIsHarderThanTheLast) {
  // Without a projectile the chain runs in one loop; with one it goes on from hit to hit. Both
  // ways must give the same numbers.
  for (int32_t projectile : {0, 1, 2}) {
    AddSkill(2, std::string(kAtOnce) + ",\"Projectile\":" + std::to_string(projectile),
             "\"Function\":9,\"Param1\":1,\"Param3\":2,\"Param4\":0.5");
    // A second function of the same skill, without a buff to give. It still writes its own power
    // into the action after the chain has, which must not change the hits that follow.
    Datatable::AddSampleTables(R"({"ActiveSkillFunction": {"20": {
        "Key": 20, "ActiveSkillID": 2, "FuncIndex": 2, "FuncMinLv": 1, "FuncMaxLv": 99,
        "Function": 3, "TargetType": 1, "TargetNum": 1}}})");
    AddOneAgainst(4, {2});
    Play();
    Step(3);
    // Two jumps at half as much again: 100, 150, 225. The fourth enemy is out of reach of Param3
    // 2.
    EXPECT_THAT(Damage(kEnemy), ElementsAre(100, 150, 225, 0)) << projectile;
    // The chain's list of targets must not keep hold of them once it is over.
    for (auto& unit : battle->sides[2]) EXPECT_EQ(unit->refCount(), 0);
    Clear();
  }
  EXPECT_EQ(log_, "");
}

// The skill has level 2, its user an attack of 100; the first of three enemies is half dead.
TEST_F(CharacterBaseTest, EachFunctionHasItsPower) {
  // At level 2 the first row gives 100 * (1 + 0.5) = 150, while a FuncMinLv of 3 rules the second
  // out. Function 5 has its level part raised by half for the half-dead enemy, so 175. Function 15
  // shares 300 among three. Function 12 hits at 0, 1 and 2 seconds for Param3 2.5 and Param4 1,
  // and once if Param4 is 0.
  const struct {
    const char* function;
    std::vector<int64_t> damage;
    int64_t healed = 0;
  } cases[] = {
      {R"("Function":1,"Param1":1,"Param2":0.5)", {150, 0, 0}},
      {R"("Function":1,"Param1":1,"FuncMinLv":3)", {0, 0, 0}},
      {R"("Function":1,"Param1":1,"TargetType":8,"TargetNum":9)", {100, 100, 100}},
      {R"("Function":5,"Param1":1,"Param2":0.5)", {175, 0, 0}},
      {R"("Function":15,"Param1":3,"TargetType":8,"TargetNum":9)", {100, 100, 100}},
      {R"("Function":12,"Param1":1,"Param3":2.5,"Param4":1)", {300, 0, 0}},
      {R"("Function":12,"Param1":1,"Param3":2.5,"Param4":0)", {100, 0, 0}},
      {R"("Function":2,"Param1":1,"TargetType":7)", {0, 0, 0}, 100},
      {R"("Function":13,"Param1":1,"Param3":2,"Param4":1,"TargetType":7)", {0, 0, 0}, 300},
  };
  for (const auto& c : cases) {
    AddSkill(2, kAtOnce, c.function);
    auto& unit = AddOneAgainst(3, {2});
    Play();
    // Leaves room below the full 1000, so that a heal of 300 can be seen whole.
    unit.SetCurHP(500);
    battle->sides[2][0]->SetCurHP(5000);
    // Long enough for the last of the repeats, which comes 2 seconds after the first.
    Step(4);
    EXPECT_EQ(Damage(kEnemy), c.damage) << c.function;
    EXPECT_EQ(unit.CurHP - 500, c.healed) << c.function;
    Clear();
  }
}

TEST_F(CharacterBaseTest, ARepeatDoesntOutliveItsCaster) {
  // Would hit at 0, 3, 6 and 9 seconds.
  AddSkill(2, kAtOnce, R"("Function":12,"Param1":1,"Param3":9,"Param4":3)");
  auto& caster = AddOneAgainst(1, {2});
  Play();
  Step(1);
  // The caster is out for half a second between two hits. The repeat notices because it looks at
  // the caster in each frame of its wait and not just when a hit is due.
  caster.isPlayingGame = false;
  Step(0.5);
  caster.isPlayingGame = true;  // back to life before the next hit
  Step(9);
  EXPECT_THAT(Damage(kEnemy), ElementsAre(100));
}

TEST_F(CharacterBaseTest, ProjectilesPassThoseWhoDontPlayYet) {
  AddSkill(2, std::string(kAtOnce) + ",\"Projectile\":1", "\"Function\":1,\"Param1\":1");
  auto& archer = AddOneAgainst(2, {2});
  Step(0.1);
  // Play isn't used here, as the nearer enemy has to stay out of the game. The shot must fly
  // through it and hit the one behind.
  battle->sides[2][1]->PlayGame();
  archer.PlayGame();
  Step(2);
  EXPECT_THAT(Damage(kEnemy), ElementsAre(0, 100));
}

TEST_F(CharacterBaseTest, ChainsFromSeveralUnitsBeginWithTheSamePower) {
  AddSkill(2, kAtOnce,
           R"("Function":9,"Param1":1,"Param3":1,"Param4":0.5,"TargetType":8,"TargetNum":2)");
  AddOneAgainst(2, {2});
  Play();
  Step(2);
  // That is 100 from its own chain and 150 from the other's. If the second chain began with the
  // power the first one ended with, the sums would be 325 and 300.
  EXPECT_THAT(Damage(kEnemy), ElementsAre(250, 250)) << "each as the first and as the second";
}

TEST_F(CharacterBaseTest, SummonsFightUntilTheyAreTooManyOrTheirOwnerDies) {
  Datatable::AddSampleTables(R"({
      "CharData": {"50": {"ID": 50, "MoveSpeed": 4, "Scale": 1}},
      "SkillSet": {"500": {"FakeKey": 500, "CharID": 50, "Type": 1, "SkillID": 1}},
      "SummonData": {"50": {"SummonID": 50, "CharID": 50, "MaxNum": 2, "BonusStatGroupID": 50}},
      "BonusStatValue": {"50": {"FakeKey": 50, "GroupID": 50, "StatType": 2, "Stat": 1, "Value": 100}},
      "BuffElement": {"2": {"ID": 2, "Sign": 1, "Time": 1, "TypeGroup": 3, "Value": 2}}})");
  AddSkill(2, R"("UseType":3,"ActiveStart":1,"CoolTime":2,"Objective":1)",
           R"("Function":6,"SummonID":50,"Param1":0.5,"TargetType":7)");
  auto& owner = AddOneAgainst(1, {2});
  Play();
  Step(3);
  // The skill is used about every 2 seconds, so two summons are there by now, which is the MaxNum.
  ASSERT_EQ(owner.summons.size(), 2u);
  const auto first = owner.summons[0], second = owner.summons[1];
  EXPECT_EQ(first->characterIndex, 0);
  // The third summon comes in this time and takes the place of the oldest.
  Step(2);
  EXPECT_TRUE(first->isDead);
  EXPECT_THAT(owner.summons, ElementsAre(second, testing::_));
  Step(4);
  // A Param1 of 0.5 gives the summons an attack of 50, so the damage is a multiple of it.
  EXPECT_EQ(Damage(kEnemy)[0] % 50, 0) << "half as strong as the owner";
  EXPECT_GT(Damage(kEnemy)[0], 0);
  // A copy, because the owner's list may change when it dies.
  const auto last = owner.summons;
  owner.Die();
  for (auto& summon : last) EXPECT_TRUE(summon->isDead);
}

TEST_F(CharacterBaseTest, BuffsStackAndEndTogether) {
  Datatable::AddSampleTables(R"({
      "Buff": {"1": {"ID": 1, "Duration": 3, "MaxStack": 2, "ElementID1": 3, "ElementID2": 4, "IsDispelled": true}},
      "BuffElement": {"3": {"ID": 3, "Sign": -1, "Time": 1, "TypeGroup": 3, "Value": 2},
                      "4": {"ID": 4, "Sign": -1, "Time": 2, "TypeGroup": 5, "Value": 1}}})");
  AddSkill(2, R"("UseType":3,"ActiveStart":1,"CoolTime":1)",
           R"("Function":3,"BuffID":1,"Param1":10,"Param3":1.03)");
  auto& caster = AddOneAgainst(1, {2});
  auto& victim = *battle->sides[2][0];
  Play();
  const auto attack = [&] { return victim.statCalculator.childStat(CHILD_STAT::PHYSICAL); };
  Step(0.7);
  // One stack takes 10 off the attack of 100.
  EXPECT_EQ(attack(), 90);
  Step(3);
  // The skill has been used more often than twice by now, but MaxStack holds the loss at 20.
  EXPECT_EQ(attack(), 80) << "two at most";
  EXPECT_EQ(victim.GetBuffCount(false, true, true), 2);
  // The last argument tells whether stacks count one by one; without it two stacks are one buff.
  EXPECT_EQ(victim.GetBuffCount(false, true, false), 1);
  // Running buffs hold on to their caster, and must let go when they end.
  EXPECT_GT(caster.refCount(), 0);
  // Keeps the caster from renewing the buff. What is already on the victim runs out by itself
  // within its 3 seconds.
  caster.StopGame();
  victim.SetCurHP(10000);
  Step(4);
  EXPECT_EQ(attack(), 100);
  EXPECT_EQ(victim.GetBuffCount(false, true, true), 0);
  EXPECT_EQ(caster.refCount(), 0);
}

TEST_F(CharacterBaseTest, AurasAndSkillsMayGiveTheSameBuff) {
  Datatable::AddSampleTables(R"({
      "Buff": {"1": {"ID": 1, "Duration": 2, "MaxStack": 2, "ElementID1": 3}},
      "BuffElement": {"3": {"ID": 3, "Sign": 1, "Time": 1, "TypeGroup": 3, "Value": 2}}})");
  AddSkill(2, kAtOnce + std::string(",\"Objective\":1"),
           R"("Function":4,"BuffID":1,"Param1":10,"TargetType":7)");
  AddSkill(3, R"("UseType":4,"Objective":1)",
           R"("Function":4,"BuffID":1,"Param1":10,"TargetType":6,"TargetNum":9)");
  // With 0 both buffs arrive at nearly the same time, with 1 the skill's is there well before the
  // aura's.
  for (const double delay : {0., 1.}) {  // of the aura
    auto& unit = AddOneAgainst(1, {2});
    auto& other = Add(kMine, {2, 0, 0}, {.skills = {3}});
    Step(0.1);
    unit.PlayGame();
    Step(delay);
    other.PlayGame();
    Step(1);
    // One stack from the skill and one from the aura.
    EXPECT_EQ(unit.GetBuffCount(true, true, true), 2) << delay;
    // Longer than the Duration of 2, which ends the skill's stack. The aura's stays as long as its
    // giver is alive.
    Step(3);
    EXPECT_EQ(unit.GetBuffCount(true, true, true), 1) << delay << ": the aura's";
    other.Die();
    Step(0.1);
    EXPECT_EQ(unit.GetBuffCount(true, true, true), 0) << delay;
    Clear();
  }
}

TEST_F(CharacterBaseTest, DamageOverTimeComesOnceASecond) {
  Datatable::AddSampleTables(R"({
      "Buff": {"1": {"ID": 1, "Duration": 5, "MaxStack": 1, "ElementID1": 4}},
      "BuffElement": {"4": {"ID": 4, "Sign": -1, "Time": 2, "TypeGroup": 5, "Value": 1}}})");
  AddSkill(2, kAtOnce, R"("Function":3,"BuffID":1,"Param1":1.04)");
  AddOneAgainst(1, {2});
  Play();
  // Moves the one-second windows off the start, so that the ticks don't fall on their edges.
  Step(0.4);
  std::vector<int64_t> ticks;
  for (int i = 0; i < 7; ++i) {
    const int64_t before = Damage(kEnemy)[0];
    Step(1);
    ticks.push_back(Damage(kEnemy)[0] - before);
  }
  // The whole is 103 and not 104, since 1.04 as a float lies just below its decimal value. Five
  // ticks of 20 leave 3 over, which the last one brings along.
  EXPECT_THAT(ticks, ElementsAre(20, 20, 20, 20, 23, 0, 0));
}

TEST_F(CharacterBaseTest, AbnormalStatesForbidActing) {
  // Skill 2 puts the state on, for two seconds.
  Datatable::AddSampleTables(
      R"({"Buff": {"1": {"ID": 1, "Duration": 2, "MaxStack": 1, "ElementID1": 5}}})");
  AddSkill(2, kAtOnce, R"("Function":3,"BuffID":1)");
  const struct {
    ABNORMAL_STATE state;
    float distance;  // of the victim
    // Whether the caster is hit while the state lasts. The victim is the one attacking it, so the
    // damage is read from the caster.
    bool isActing;
    // None means that the animation isn't checked.
    AnimState animation;
  } cases[] = {{ABNORMAL_STATE::STUN, 1, false, AnimState::Stun},
               {ABNORMAL_STATE::UNABLE_MOVE, 1, true, AnimState::None},
               {ABNORMAL_STATE::UNABLE_MOVE, 9, false, AnimState::None},
               {ABNORMAL_STATE::UNABLE_SKILL, 1, true, AnimState::None},
               {ABNORMAL_STATE::UNABLE_NONSPELL, 1, false, AnimState::None},
               {ABNORMAL_STATE::EXILED, 1, false, AnimState::None}};
  for (const auto& c : cases) {
    // Writes the same row anew for each case, so that skill 2 puts on the state under test.
    Datatable::AddSampleTables(
        R"({"BuffElement": {"5": {"ID": 5, "Time": 1, "TypeGroup": 1, "Value": )" +
        std::to_string(ToInt(c.state)) + "}}}");
    auto& caster = Add(kMine, {0, 0, 0}, {.hp = 10000, .skills = {2}});
    // Positions are those of the centres. The extra 1 is taken up by the capsules, which leaves
    // c.distance as the gap: at 1 a victim that can't move still reaches the caster, at 9 it
    // doesn't.
    auto& victim = Add(kEnemy, {0, 0, c.distance + 1}, {.hp = 10000});
    Play();
    Step(0.5);
    // Sets aside the hits from before the state took hold.
    const int64_t before = caster.totalDamage();
    Step(1.7);
    EXPECT_EQ(caster.totalDamage() > before, c.isActing) << ToInt(c.state) << ' ' << c.distance;
    if (c.animation != AnimState::None) EXPECT_EQ(victim.curAnimState, c.animation);
    Step(4);
    EXPECT_GT(caster.totalDamage(), before) << "it is over";
    Clear();
  }
}

TEST_F(CharacterBaseTest, AStunMayBeOverBeforeItBegins) {
  // This buff has no Duration, so it ends at once. It still counts as given, but must leave
  // neither a lasting stun nor a hold on its caster.
  Datatable::AddSampleTables(R"({"Buff": {"1": {"ID": 1, "ElementID1": 5}},
                                 "BuffElement": {"5": {"ID": 5, "Time": 1, "TypeGroup": 1, "Value": 9}}})");
  AddSkill(2, kAtOnce, R"("Function":3,"BuffID":1)");
  auto& unit = AddOneAgainst(1, {2});
  auto& victim = *battle->sides[2][0];
  Play();
  Step(1);
  EXPECT_EQ(battle->counts[GameStatType::DebuffCount], 1);
  EXPECT_TRUE(victim.IsCanControl());
  EXPECT_EQ(unit.refCount(), 0);
}

TEST_F(CharacterBaseTest, DeathEndsASkillInTheMiddle) {
  AddSkill(2, R"("UseType":3,"ActiveStart":1,"CoolTime":9,"Count":5)",
           R"("Function":1,"Param1":1)");
  auto& unit = AddOneAgainst(1, {2});
  Play();
  // Stops between the second and the third hit.
  Step(0.45);
  EXPECT_THAT(Damage(kEnemy), ElementsAre(200)) << "two of five hits";
  unit.Die();
  // A second death must change nothing.
  unit.Die();
  Step(1);
  EXPECT_THAT(Damage(kEnemy), ElementsAre(200));
  EXPECT_EQ(unit.curAnimState, AnimState::Dead);
  EXPECT_FALSE(unit.capsuleCollider->enabled());
}

TEST_F(CharacterBaseTest, PushedAwayAndPulledBack) {
  Datatable::AddSampleTables(R"({
      "Buff": {"1": {"ID": 1, "Duration": 1, "MaxStack": 1, "ElementID1": 5},
               "2": {"ID": 2, "Duration": 1, "MaxStack": 1, "ElementID1": 6}},
      "BuffElement": {"5": {"ID": 5, "Time": 3, "TypeGroup": 1, "Value": 5},
                      "6": {"ID": 6, "Time": 3, "TypeGroup": 1, "Value": 16}}})");
  // The push covers 3 in half a second, from 3 to 6. Skill 3 then pulls the victim back to 2.
  AddSkill(2, kAtOnce, R"("Function":3,"BuffID":1,"Param1":0.5,"Param2":3)");
  AddSkill(3, kAtOnce, R"("Function":3,"BuffID":2,"Param1":0.5,"Param2":1)");
  AddOneAgainst(1, {2, 0, 0, 3});
  auto& victim = *battle->sides[2][0];
  Play();
  // Still in the middle of the push, when the victim can't act.
  Step(0.55);
  EXPECT_EQ(victim.curAnimState, AnimState::Knockback);
  EXPECT_FALSE(victim.isAllowAction);
  Step(0.45);
  EXPECT_NEAR(victim.position().z, 6, 0.2);
  Step(0.1);
  EXPECT_EQ(victim.curAnimState, AnimState::Idle);
  Step(2);
  EXPECT_NEAR(victim.position().z, 2, 0.2) << "a gap of 1 between their capsules";
  EXPECT_TRUE(victim.isAllowAction);
}

TEST_F(CharacterBaseTest, NothingHappensInAPause) {
  AddOneAgainst(1, {1});
  Play();
  Step(2);
  const auto damage = Damage(kEnemy);
  // Steps go on while the scale is 0, but the battle's time stands still.
  Time::SetScale(0);
  Step(5);
  EXPECT_EQ(Damage(kEnemy), damage);
  Time::SetScale(1);
  Step(3);
  EXPECT_NE(Damage(kEnemy), damage);
}

TEST_F(CharacterBaseTest, AfterTwoFlinchesComesAWhileWithout) {
  auto& unit = AddOneAgainst(0, {});
  Play();
  std::string flinches;
  for (int second = 0; second < 17; ++second) {
    unit.OnDeadlyHit();
    // Looks shortly after the hit, while a flinch would still show. The other step fills up the
    // second, so the hits come exactly one second apart.
    Step(0.125);
    flinches += unit.curAnimState == AnimState::Damage ? 'x' : '-';
    Step(0.875);
  }
  // The first two hits are flinched at, the next ten aren't, and then it begins again.
  EXPECT_EQ(flinches, "xx----------xx---");
}

// Two units whose skills answer every hit with a hit.
TEST_F(CharacterBaseTest, ConditionSkillsDontAnswerEachOtherForever) {
  AddSkill(2, R"("UseType":5,"Condition":1,"ConVal":1)", R"("Function":1,"Param1":0.1)");
  AddSkill(3, R"("UseType":5,"Condition":6,"ConVal":2,"CoolTime":1)",
           R"("Function":1,"Param1":0.05)");
  // Health is set so high that death can't be what ends the exchange.
  auto& unit = Add(kMine, {0, 0, 0}, {.hp = 100000, .skills = {1, 0, 0, 2, 3}});
  Add(kEnemy, {0, 0, 2}, {.hp = 100000, .skills = {0, 0, 0, 2}});
  Play();
  Step(1);
  EXPECT_THAT(Damage(kEnemy), ElementsAre(125)) << "two hits, each with an answer";
  // The enemy's one skill is its answer, at 10 a time, so it has answered twice. Answers to
  // answers would have made it more.
  EXPECT_EQ(unit.totalDamage(), 20);
}

TEST_F(CharacterBaseTest, SomeSkillsFireAtTheUnitsDeath) {
  AddSkill(2, R"("UseType":5,"Condition":8,"ConVal":1,"Objective":13)",
           R"("Function":1,"Param1":3)");
  auto& unit = AddOneAgainst(1, {0, 0, 0, 2});
  Add(kMine, {0, 0, -50}, {.skills = {}});  // the battle goes on
  Play();
  Step(1);
  // The unit's one skill waits for this moment, so the 300 damage below, 3 times its attack, can't
  // come from before.
  unit.Die();
  Step(2);
  EXPECT_THAT(Damage(kEnemy), ElementsAre(300));
}

// The player's skill takes the place of one that is just about to begin. No other one is lost.
TEST_F(CharacterBaseTest, ASkillThatIsReplacedComesLater) {
  AddSkill(2, "\"UseType\":1", "\"Function\":1,\"Param1\":1");
  AddSkill(3, "\"UseType\":3,\"ActiveStart\":1,\"CoolTime\":2", "\"Function\":1,\"Param1\":1");
  auto& unit = AddOneAgainst(1, {1, 2, 0, 3});
  Play();
  // With the time stopped, the unit can choose its skill but doesn't get on with it, so the
  // player's request arrives just in between.
  Time::SetScale(0);
  Step(0.1);
  unit.UseUserSkill(SKILL_TYPE::FATAL_SKILL, true);
  Time::SetScale(1);
  Step(10);
  EXPECT_EQ((battle->uses[{0, 1}]), 1);
  // Two uses show that neither skill stays marked as used or waiting after it was replaced.
  EXPECT_GE((battle->uses[{0, 0}]), 2);
  EXPECT_GE((battle->uses[{0, 3}]), 2);
}

TEST_F(CharacterBaseTest, OnlyThePlayerIsToldThatASkillFails) {
  int32_t told = 0;
  // Declared after told, so it is gone before the counter that its function refers to.
  const Practice::Replaced toasts{AccountHooks::ShowMessage,
                                  Free([&](const std::string&) { ++told; })};
  AddSkill(2, R"("UseType":1)", R"("Function":1,"Param1":1)");
  AddSkill(3, R"("UseType":1)", R"("Function":14)");
  for (int32_t fatal : {2, 3})
    for (const auto side : {kMine, kEnemy}) {
      told = 0;
      // The unit is alone, so there is nobody to use the skill on, and the flag has it tried
      // without any input.
      Add(side, {0, 0, 0}, {.skills = {0, fatal}}).SetInstantlyUseFatal(true);
      Play();
      Step(0.1);
      EXPECT_EQ(told, side == kMine ? 1 : 0) << fatal;
      Clear();
    }
}

TEST_F(CharacterBaseTest, ComesBackToLifeForAWhile) {
  auto& unit = AddOneAgainst(1, {1});
  Add(kMine, {0, 0, -50}, {.skills = {}});  // the battle goes on
  Play();
  Step(1);
  unit.Die();
  EXPECT_TRUE(unit.isCanResurrect());
  // After this the body has been removed, so the object has to be made active again before the
  // unit can return.
  Step(4);
  EXPECT_EQ(battle->removed.size(), 1u);
  unit.object()->SetActive(true);
  unit.ReadyResurrect();
  // Far more health than the unit can have is cut to its full 1000. The 3 is the time in seconds
  // it may stay: it fights after 2 and is dead after 3.1.
  unit.Resurrect(99999, 3);
  EXPECT_EQ(unit.CurHP, 1000);
  const int64_t before = Damage(kEnemy)[0];
  Step(2);
  EXPECT_GT(Damage(kEnemy)[0], before);
  Step(1.1);
  EXPECT_TRUE(unit.isDead);
}

TEST_F(CharacterBaseTest, RaceHeroesPlayAfterTheirEntrance) {
  auto& unit = Add(kEnemy, {0, 0, 0}, {.type = CHARACTER_TYPE::RACE_HERO});
  // The second pass switches the object off and on, as happens on reuse. The entrance of about 2
  // seconds must be waited for again and not count as done.
  for (const char* object : {"new", "used before"}) {
    unit.PlayGameForRaceBattle();
    Step(1.9);
    EXPECT_FALSE(unit.isPlayingGame) << object;
    Step(0.3);
    EXPECT_TRUE(unit.isPlayingGame) << object;
    unit.StopGame();
    unit.object()->SetActive(false);
    unit.object()->SetActive(true);
  }
}

TEST_F(CharacterBaseTest, GivesUpWhomItCantReach) {
  auto& unit = Add(kMine, {0, 0, 0});
  auto& runner = Add(kEnemy, {0, 0, 5}, {.skills = {}});
  Play();
  // The runner gets away at 0.6 per eighth of a second, which is 4.8 a second, for 4.75 seconds.
  // The chase is still on then, and given up by 5.25.
  for (int i = 0; i < 38; ++i) {
    runner.object()->Move({0, 0, 0.6f});
    Step(0.125);
  }
  EXPECT_TRUE(unit.isMoving);
  Step(0.5);
  EXPECT_FALSE(unit.isMoving);
  // The unit didn't get near enough to use its skill.
  EXPECT_TRUE(battle->uses.empty());
}

}  // namespace
}  // namespace Tarn
