/*
 * Plays small battles through the handler and checks charges, damage, the gauge and the time scale
 * after steps of time. The fixture sets up one own hero, in game slot 0, and one enemy who has no
 * skills; tests add units before they call Initialize, which takes the sides as they are then. The
 * uses are counted by unit and place of the skill, with 0 for the basic attack, 1 for the fatal
 * and 2 for the touch skill.
 */
#include "battle/GameHandler.h"

#include <gtest/gtest.h>

#include "battle/BattleTest.h"
#include "engine/Animator.h"
#include "engine/Time.h"

namespace Tarn {
namespace {

using enum TouchSkillTimeType;

class GameHandlerTest : public BattleTest {
 protected:
  GameHandlerTest() {
    handler = SceneObject::Make("stage")->Add<GameHandler>();
    SetSetting("TouchMaxCharge", 2);
    // A touch skill that needs 10 seconds for a charge, and a fatal skill.
    Datatable::AddSampleTables(R"({
        "ActiveSkill": {
          "2": {"ID": 2, "UseType": 2, "CoolTime": 10, "ReuseTime": 5, "Objective": 10, "Range": 99,
                "DamageType": 1, "Count": 1, "Auto": 1},
          "3": {"ID": 3, "UseType": 1, "Objective": 10, "Range": 99, "DamageType": 1, "Count": 1}},
        "ActiveSkillFunction": {
          "2": {"Key": 2, "ActiveSkillID": 2, "FuncMinLv": 1, "FuncMaxLv": 99, "Function": 1,
                "TargetType": 1, "TargetNum": 1, "Param1": 2, "EffectSubjectNum": -1},
          "3": {"Key": 3, "ActiveSkillID": 3, "FuncMinLv": 1, "FuncMaxLv": 99, "Function": 1,
                "TargetType": 8, "TargetNum": 9, "Param1": 5, "EffectSubjectNum": -1}}})");
    hero = &Add(kMine, {0, 0, 0}, {.hp = 99999, .skills = {0, 3, 2}, .isMyElite = true});
    Add(kEnemy, {0, 0, 5}, {.hp = 99999, .skills = {}});
  }
  // For tests that need only the hero. The short step lets the routines run once before anything
  // is checked.
  void Begin() {
    handler->Initialize({.gameFormationIds = {1001},
                         .isAutoSkillEnables = {},
                         .myCharacters = battle->sides[1],
                         .enemyCharacters = battle->sides[2],
                         .userNickname = {}});
    Play();
    Step(1. / 32);
  }
  int64_t Damage() { return battle->sides[2][0]->totalDamage(); }
  GameCharInfo& Info() { return *handler->GetGameCharInfo(0); }

  Ref<GameHandler> handler;
  CharacterBase* hero;
};

TEST_F(GameHandlerTest, TouchSkillsAreChargedAndUsed) {
  Begin();
  EXPECT_EQ(Info().chargedTouchSkillCount, 1);
  EXPECT_EQ(Info().touchSkillTimeType, Reuse);
  // Refused although there is a charge, because the 5 seconds of ReuseTime are still running.
  handler->UseTouchSkillByUI(0);
  Step(2);
  EXPECT_EQ(Damage(), 0) << "not yet";
  // Brings the total to about 6 seconds, past the ReuseTime.
  Step(4);
  EXPECT_EQ(Info().touchSkillTimeType, Charge);
  handler->UseTouchSkillByUI(0);
  EXPECT_EQ(Info().touchSkillTimeType, Block);
  Step(0.1);
  EXPECT_EQ(Info().chargedTouchSkillCount, 0);
  EXPECT_EQ(Info().touchSkillTimeType, Charge);
  EXPECT_FLOAT_EQ(Time::Scale(), 0.8f);
  Step(2);
  EXPECT_FLOAT_EQ(Time::Scale(), 1);
  EXPECT_EQ(Damage(), 200);
  // Refused again: the only charge is spent, and the next takes 10 seconds.
  handler->UseTouchSkillByUI(0);
  // Charging has now run for about 21 seconds since the reuse ended, enough for the two charges
  // that are the maximum.
  Step(18);
  EXPECT_EQ(Damage(), 200) << "it isn't used by itself";
  EXPECT_EQ(Info().chargedTouchSkillCount, 2);
  EXPECT_EQ(Info().touchSkillTimeType, None);
  battle->autoType = AutoBattleType::Touch;
  // Both charges are used one after the other, each for 200, which takes the damage from 200 to
  // 600.
  Step(4);
  EXPECT_EQ(Damage(), 600);
}

TEST_F(GameHandlerTest, NobodyWaitsForATouchSkillThatIsntReserved) {
  auto& unit = Add(kMine, {0, 0, 4}, {.skills = {1, 0, 2}});
  handler->Initialize({.gameFormationIds = {1001, 1002},
                       .isAutoSkillEnables = {},
                       .myCharacters = battle->sides[1],
                       .enemyCharacters = battle->sides[2],
                       .userNickname = {}});
  Play();
  // The unit is told to wait behind the handler's back. UseReservedTouchSkill finds no reservation
  // and releases it, so its basic attacks go on.
  EXPECT_TRUE(unit.ReserveTouchSkill());
  Step(3);
  EXPECT_GT((battle->uses[{1, 0}]), 1);
}

// The flags of empty elite places mean nobody.
TEST_F(GameHandlerTest, EnemiesUseTheirTouchSkillsWhateverTheFormationSays) {
  Add(kEnemy, {0, 0, 4}, {.skills = {0, 0, 2}});
  handler->Initialize({.gameFormationIds = {1001, 0, 0, 0, 0},
                       .isAutoSkillEnables = {false, false, false, false, false},
                       .myCharacters = battle->sides[1],
                       .enemyCharacters = battle->sides[2],
                       .userNickname = {}});
  battle->autoType = AutoBattleType::All;
  Play();
  // Long enough for the 5 seconds of reuse and one use, but not for the enemy's second, which
  // needs another reuse and a new charge.
  Step(8);
  EXPECT_EQ((battle->uses[{-2, 2}]), 1);
  EXPECT_EQ((battle->uses[{0, 2}]), 0);
}

TEST_F(GameHandlerTest, AnInterruptedFatalSkillIsTriedAgain) {
  battle->sides[2][0]->object()->SetPosition({0, 0, 120});  // it has a way to go
  battle->autoType = AutoBattleType::All;
  Begin();
  battle->AddFatalSkillPoint(kMine, 100);
  Step(1);
  EXPECT_TRUE(hero->isMoving);
  // Breaks off the approach before the skill has started. The gauge is still full, so the cancel
  // leads to a new notification and a second try.
  hero->OnDeadlyHit();
  Step(10);
  EXPECT_EQ((battle->uses[{0, 1}]), 1);
}

TEST_F(GameHandlerTest, FatalSkillsPlayInSlowMotion) {
  Begin();
  battle->AddFatalSkillPoint(kMine, 99);
  handler->UseFatalSkill(0);
  Step(1);
  EXPECT_EQ(Damage(), 0);
  // 99 and 5 would be 104, but the gauge stops at 100.
  battle->AddFatalSkillPoint(kMine, 5);
  EXPECT_EQ(battle->myFatalSkillPoint, 100);
  handler->UseFatalSkill(0);
  Step(0.1);
  EXPECT_EQ(battle->myFatalSkillPoint, 0);
  EXPECT_FLOAT_EQ(Time::Scale(), 0.001f);
  const double before = Time::Now();
  Step(1);
  EXPECT_EQ(Damage(), 500) << "its own animation has its usual speed";
  // Steps count real time: one second at a scale of 0.001 moves the game clock by about a
  // thousandth.
  EXPECT_LT(Time::Now() - before, 0.01);
  Step(1);
  EXPECT_FLOAT_EQ(Time::Scale(), 1);
  EXPECT_NEAR(hero->animator->speed(), 1, 1e-5);

  battle->autoType = AutoBattleType::All;
  battle->AddFatalSkillPoint(kMine, 100);
  Step(2);
  EXPECT_EQ(Damage(), 1000);
  battle->isPaused = true;
  handler->UpdateTimeScale();
  EXPECT_EQ(Time::Scale(), 0);
}

// They keep their place in the formation, whatever place of the team they take.
TEST_F(GameHandlerTest, SupportsOfTheArenaPlayLikeTheOthers) {
  std::vector<CharacterBase*> supports;
  for (int i = 0; i < 2; ++i)
    supports.push_back(&Add(kMine, {0, 0, 0}, {.hp = 99999, .skills = {0, 3, 2}}));
  battle->autoType = AutoBattleType::All;
  // The ids fill game slots 0, 1 and 2, as empty places don't count. The flags go by place, so the
  // last one, false, belongs to 1003 in slot 2.
  handler->Initialize({.gameFormationIds = {1001, 0, 0, 0, 0, 1002, 1003},
                       .isAutoSkillEnables = {true, true, true, true, true, true, false},
                       .myCharacters = battle->sides[1],
                       .enemyCharacters = battle->sides[2],
                       .userNickname = {}});
  Play();
  hero->Die();
  handler->StartMyArenaPlacement(0, 2);
  // Takes the other support out, so that the damage measured below comes from slot 2 alone.
  supports[0]->object()->SetActive(false);
  supports[0]->StopGame();
  Step(6);  // his first fatal skill, which comes by itself, has been seen
  const int64_t before = Damage();
  battle->AddFatalSkillPoint(kMine, 100);
  Step(4);
  EXPECT_EQ(Damage() - before, 500);
  EXPECT_EQ(battle->myFatalSkillPoint, 0);
  EXPECT_EQ((battle->uses[{2, 2}]), 0) << "the formation says that the player decides";
}

TEST_F(GameHandlerTest, ANewcomerDoesntHoldTheGauge) {
  Begin();
  battle->AddFatalSkillPoint(kMine, 100);
  hero->StopGame();
  hero->SetInstantlyUseFatal(true);
  // Ignored without blocking anything, as his first fatal skill is still to come by itself.
  handler->UseFatalSkill(0);  // he is only just coming in
  hero->PlayGame();
  Step(3);
  EXPECT_EQ((battle->uses[{0, 1}]), 1);
  EXPECT_EQ(battle->myFatalSkillPoint, 100) << "the first one is free";
  // With the free skill over, the same touch is accepted and he uses a second one.
  handler->UseFatalSkill(0);
  Step(3);
  EXPECT_EQ((battle->uses[{0, 1}]), 2);
}

}  // namespace
}  // namespace Tarn
