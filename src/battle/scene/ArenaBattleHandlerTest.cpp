#include "battle/scene/ArenaBattleHandler.h"

#include <gmock/gmock.h>

#include "battle/BattleTest.h"
#include "framework/Json.h"
#include "platform/Clock.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"

namespace Tarn {
namespace {

class ArenaTestBattle : public TestBattle {
  SCENE_CLASS(ArenaTestBattle, TestBattle)
 public:
  bool isArenaRealBattle() const override { return true; }
};
SCENE_DATA(ArenaTestBattle)

// Its server passes on what it is told a frame later.
class LoopedArena : public ArenaBattleHandler {
  SCENE_CLASS(LoopedArena, ArenaBattleHandler)
 public:
  std::vector<std::string> sent;

 protected:
  void Send(TarnArenaBattleInfo& info) override {
    info.uidUser = TarnHandler::GetUidUser();
    sent.push_back(info.ToString());
  }
};
SCENE_DATA(LoopedArena)

class ArenaBattleHandlerTest : public BattleTest {
 protected:
  ArenaBattleHandlerTest() {
    auto object = SceneObject::Make("arena");
    battle = object->Add<ArenaTestBattle>();
    arena = object->Add<LoopedArena>();
    Datatable::AddSampleTables(R"({
        "ActiveSkill": {
          "2": {"ID": 2, "UseType": 3, "ActiveStart": 1, "CoolTime": 99, "Objective": 10,
                "Range": 99, "DamageType": 1, "Count": 1, "Time_0": "0.4", "Time_1": "0.4"}},
        "ActiveSkillFunction": {
          "2": {"Key": 2, "ActiveSkillID": 2, "FuncMinLv": 1, "FuncMaxLv": 99, "Function": 1,
                "TargetType": 1, "TargetNum": 1, "Param1": 2, "EffectSubjectNum": -1},
          "3": {"Key": 3, "ActiveSkillID": 2, "FuncMinLv": 1, "FuncMaxLv": 99, "Function": 3,
                "TargetType": 1, "TargetNum": 1, "BuffID": 1, "Param1": 0.5,
                "EffectSubjectNum": -1}},
        "Buff": {"1": {"ID": 1, "Duration": 3, "MaxStack": 1, "ElementID1": 4}},
        "BuffElement": {"4": {"ID": 4, "Sign": -1, "Time": 2, "TypeGroup": 5, "Value": 1}}})");
  }
  void Tell(const std::string& info) {
    arena->SetReceiveArenaBattleInfo(
        {{"time", TarnHandler::serverTime()}, {"info", ZU::Util::JsonDecode(info)}});
  }
  void Pass(double seconds) {
    for (constexpr double kFrame = 1. / 32; seconds > 0; seconds -= kFrame) {
      Platform::Clock::Advance(kFrame);
      Frame(kFrame);
      for (auto& info : std::exchange(arena->sent, {})) onTheWay.push_back(std::move(info));
      if (++frames_ % latency == 0)
        for (const auto& info : std::exchange(onTheWay, {})) Tell(info);
      arena->UpdateData();
    }
  }

  Ref<LoopedArena> arena;
  int latency = 1;  // frames
  std::vector<std::string> onTheWay;

 private:
  int frames_ = 0;
};

TEST_F(ArenaBattleHandlerTest, SkillsAndBuffsHappenWhenTheServerHasPassedThemOn) {
  Add(kMine, {0, 0, 0}, {.skills = {2}});
  auto& victim = Add(kEnemy, {0, 0, 3}, {.hp = 10000, .skills = {}});
  Play();
  for (int i = 0; i < 64 && arena->sent.empty(); ++i) Step(1. / 32);
  ASSERT_FALSE(arena->sent.empty()) << log_;
  EXPECT_EQ(victim.totalDamage(), 0) << "it is only told so far";
  Pass(0.3);
  EXPECT_EQ(victim.totalDamage(), 0) << "the weapon is still in the air";
  Pass(0.5);
  EXPECT_EQ(victim.totalDamage(), 200);
  EXPECT_EQ(victim.GetBuffCount(false, true, true), 1);
  Pass(1);
  EXPECT_GT(victim.totalDamage(), 200);
  EXPECT_LT(victim.totalDamage(), 250);
  Pass(3);
  EXPECT_EQ(victim.totalDamage(), 250) << "in three ticks";
  EXPECT_EQ(victim.GetBuffCount(false, true, true), 0);
  EXPECT_EQ(log_, "");
}

// Others become ready while the server is told that the unit goes for the first.
TEST_F(ArenaBattleHandlerTest, NoSkillIsLostOnItsWayToTheServer) {
  latency = 8;
  Datatable::AddSampleTables(R"({
      "ActiveSkill": {"5": {"ID": 5, "UseType": 1, "Objective": 10, "Range": 1}}})");
  auto& unit = Add(kMine, {0, 0, 0}, {.skills = {1, 5, 0, 2}});
  Add(kEnemy, {0, 0, 9}, {.skills = {}});
  Play();
  unit.UseUserSkill(SKILL_TYPE::FATAL_SKILL, true);
  Pass(8);
  EXPECT_EQ((battle->uses[{0, 1}]), 1);
  EXPECT_EQ((battle->uses[{0, 3}]), 1);
  EXPECT_GT((battle->uses[{0, 0}]), 0);
}

TEST_F(ArenaBattleHandlerTest, AnOpponentDecidesForHisOwnUnitsAlone) {
  auto& mine = Add(kMine, {0, 0, 0}, {.skills = {}});
  auto& his = Add(kEnemy, {0, 0, 3}, {.skills = {}});
  Play();
  Tell(R"({"type":4,"uidUser":999,"charIndex":0,"isMyChar":false})");
  for (const char* nonsense :
       {R"({"type":4,"uidUser":999,"charIndex":7,"isMyChar":true})", R"({"type":77})", "[]",
        R"({"type":3,"uidUser":999,"charIndex":0,"skillIndex":50,"skillAniIndex":1,"objective":9})",
        R"({"type":2,"uidUser":999,"charIndex":-1,"x":1,"z":1})"})
    Tell(nonsense);
  Pass(0.2);
  EXPECT_FALSE(mine.isDead);
  EXPECT_FALSE(his.isDead);
  Tell(R"({"type":4,"uidUser":999,"charIndex":0,"isMyChar":true})");
  Pass(0.2);
  EXPECT_TRUE(his.isDead);
  EXPECT_FALSE(mine.isDead);
}

}  // namespace
}  // namespace Tarn
