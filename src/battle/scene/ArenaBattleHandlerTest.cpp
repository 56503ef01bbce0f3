#include "battle/scene/ArenaBattleHandler.h"

#include <gmock/gmock.h>

#include "battle/BattleTest.h"
#include "battle/GameHandler.h"
#include "data/character/SkillLookup.h"
#include "framework/Json.h"
#include "platform/Clock.h"
#include "practice/World.h"
#include "records/TarnHeroData.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"

namespace Tarn {
namespace {

// Units keep their places in the lists, as messages name them by these.
class ArenaTestBattle : public TestBattle {
  SCENE_CLASS(ArenaTestBattle, TestBattle)
 public:
  bool isArenaRealBattle() const override { return true; }
  void CheckGameState(CharacterBase&) override {}
  void RemoveCharacter(CharacterBase& dead) override { dead.object()->SetActive(false); }
  Ref<CharacterBase> SummonCharacter(int32_t id, int32_t lv, int32_t evo, int32_t rank,
                                     CHILD_STAT stat, double value, CharacterBase& owner,
                                     CharacterBase& objective) override {
    auto unit = TestBattle::SummonCharacter(id, lv, evo, rank, stat, value, owner, objective);
    // The new unit is the last of its side, hence the size less one. Enemies store the complement
    // of their place, 0 as -1 and 1 as -2, so the sign tells the sides apart.
    const auto place = static_cast<int32_t>(GetCharacterList(owner.gameCharType).size()) - 1;
    unit->characterIndexSelf = owner.gameCharType == kMine ? place : ~place;
    return unit;
  }
  // The empty entry uses up the place, so the next summon gets the number after it.
  void SkipCharacterIndex(GameCharacterType side) override { sides[ToInt(side)].emplace_back(); }
};
SCENE_DATA(ArenaTestBattle)

// Its server passes on what it is told a frame later.
class LoopedArena : public ArenaBattleHandler {
  SCENE_CLASS(LoopedArena, ArenaBattleHandler)
 public:
  std::vector<std::string> sent;

 protected:
  void Send(const std::string& json) override { sent.push_back(json); }
};
SCENE_DATA(LoopedArena)

// The number on the only buff icon of a hero's card; 0 for none.
class BuffNumber : public Component, public BattleDisplay {
  SCENE_CLASS(BuffNumber, Component)
 public:
  int32_t shown = 0;
  void OnCreated() override { Serve(); }
  void ShowBuffIcon(int32_t, bool, bool, const std::string&, int32_t n) override { shown = n; }
  void ChangeBuffIconNumber(int32_t, bool, int32_t, int32_t n) override { shown = n; }
  void HideBuffIcon(int32_t, bool, int32_t, bool) override { shown = 0; }
};
SCENE_DATA(BuffNumber)

class ArenaBattleHandlerTest : public BattleTest {
 protected:
  ArenaBattleHandlerTest() {
    auto object = SceneObject::Make("arena");
    battle = object->Add<ArenaTestBattle>();
    arena = object->Add<LoopedArena>();
    // The tests count on these numbers: skill 2 hits 0.4 seconds into its animation for 200, and
    // its buff lasts 3 seconds and takes another 50 in three ticks.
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
  void Tell(const std::string& info, int64_t laterMillis = 0) {
    arena->SetReceiveArenaBattleInfo(
        {{"time", TarnHandler::serverTime() + laterMillis}, {"info", ZU::Util::JsonDecode(info)}});
  }
  void Pass(double seconds) {
    // A part of a frame counts as a whole one: 0.3 seconds run 10 frames, 0.5 exactly 16.
    for (constexpr double kFrame = 1. / 32; seconds > 0; seconds -= kFrame) {
      Platform::Clock::Advance(kFrame);
      Frame(kFrame);
      for (auto& info : std::exchange(arena->sent, {})) onTheWay.push_back(std::move(info));
      // Messages wait for the next frame whose number is a multiple of the latency. At 8, one sent
      // in frame 3 is handed over in frame 8.
      if (++frames_ % latency == 0)
        for (const auto& info : std::exchange(onTheWay, {})) {
          Tell(info);
          if (!isMirrored) continue;
          // Only the id differs, so the handler applies the same record to the unit at the same
          // place on the other side, without looking in m_Told.
          Value his = ZU::Util::JsonDecode(info);
          his.AsMap()["uidUser"] = 999;
          Tell(ZU::Util::JsonEncode(his));
        }
      // Comes after the messages, so that what has just arrived with the present time happens in
      // this frame.
      arena->UpdateData();
    }
  }

  Ref<LoopedArena> arena;
  int latency = 1;          // frames
  bool isMirrored = false;  // the opponent does what the player does
  std::vector<std::string> onTheWay;

 private:
  int frames_ = 0;
};

TEST_F(ArenaBattleHandlerTest, SkillsAndBuffsHappenWhenTheServerHasPassedThemOn) {
  Add(kMine, {0, 0, 0}, {.skills = {2}});
  auto& victim = Add(kEnemy, {0, 0, 3}, {.hp = 10000, .skills = {}});
  Play();
  // Gives the unit up to two seconds to begin. Step is used instead of Pass, so the message stays
  // in sent and nothing comes back yet.
  for (int i = 0; i < 64 && arena->sent.empty(); ++i) Step(1. / 32);
  ASSERT_FALSE(arena->sent.empty()) << log_;
  EXPECT_EQ(victim.totalDamage(), 0) << "it is only told so far";
  Pass(0.3);
  EXPECT_EQ(victim.totalDamage(), 0) << "the weapon is still in the air";
  Pass(0.5);
  EXPECT_EQ(victim.totalDamage(), 200);
  EXPECT_EQ(victim.GetBuffCount(false, true, true), 1);
  // About 1.8 seconds have passed since the message came back. The first tick was due at about
  // 1.4, the others follow at 2.4 and 3.4.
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
  // Messages are handed over only every quarter of a second, which leaves time for another skill
  // to become ready in between.
  latency = 8;
  Datatable::AddSampleTables(R"({
      "ActiveSkill": {"5": {"ID": 5, "UseType": 1, "Objective": 10, "Range": 1}}})");
  auto& unit = Add(kMine, {0, 0, 0}, {.skills = {1, 5, 0, 2}});
  Add(kEnemy, {0, 0, 9}, {.skills = {}});
  Play();
  unit.UseUserSkill(SKILL_TYPE::FATAL_SKILL, true);
  Pass(8);
  // The second number is the place among the unit's skills: 1 is skill 5 and 3 is skill 2, whose
  // cooldown of 99 allows one use in these 8 seconds.
  EXPECT_EQ((battle->uses[{0, 1}]), 1);
  EXPECT_EQ((battle->uses[{0, 3}]), 1);
  EXPECT_GT((battle->uses[{0, 0}]), 0);
}

TEST_F(ArenaBattleHandlerTest, DispellingTakesOneCastAfterTheOther) {
  Datatable::AddSampleTables(R"({
      "ActiveSkillFunction": {
        "2": {"Key": 2, "ActiveSkillID": 2, "Function": 4, "BuffID": 1, "Param1": 10}},
      "Buff": {"1": {"ID": 1, "Duration": 9, "MaxStack": 3, "ElementID1": 5, "IsDispelled": true}},
      "BuffElement": {"5": {"ID": 5, "Sign": 1, "Time": 1, "TypeGroup": 3, "Value": 2}}})");
  const auto icon = SceneObject::Make("card")->Add<BuffNumber>();
  auto& hero = Add(kMine, {0, 0, 0}, {.skills = {2}, .isMyElite = true});
  hero.PlayGame();
  AggroActionData action;
  ASSERT_TRUE(hero.GetAggroActionData(action, 0));
  ArenaBattleSplit cast;
  cast.skillSplit = Rec<TarnSkillSplit>::New();
  // Four casts stop at the MaxStack of 3. Dispelling 0, then 1, then 9 leaves 3, 2 and 0, and the
  // stat goes from 130 to 120 to 100.
  for (int i = 0; i < 4; ++i) hero.OnAdjustBuff(action, Datatable::dtActiveSkillFunction[2], cast);
  for (const auto& [dispelled, left] : {std::pair(0, 3), {1, 2}, {9, 0}}) {
    hero.OnDispelBuff(true, dispelled);
    EXPECT_EQ(hero.GetBuffCount(true, true, true), left);
    EXPECT_EQ(hero.statCalculator.childStat(CHILD_STAT::PHYSICAL), 100 + 10 * left);
    EXPECT_EQ(icon->shown, left);
  }
}

// Its caster's attack was gone.
TEST_F(ArenaBattleHandlerTest, AShieldWithoutStrengthTakesOneHit) {
  Datatable::AddSampleTables(R"({
      "ActiveSkillFunction": {"9": {"Key": 9, "ActiveSkillID": 9, "Function": 4, "BuffID": 9}},
      "Buff": {"9": {"ID": 9, "Duration": 99, "MaxStack": 1, "ElementID1": 9}},
      "BuffElement": {"9": {"ID": 9, "Sign": 1, "Time": 1, "TypeGroup": 1, "Value": 10}}})");
  auto& hero = Add(kMine, {0, 0, 0}, {.skills = {2}});
  Add(kEnemy, {0, 0, 3}, {.skills = {2}});
  Play();
  AggroActionData action;
  ASSERT_TRUE(hero.GetAggroActionData(action, 0));
  ArenaBattleSplit cast;
  cast.skillSplit = Rec<TarnSkillSplit>::New();
  cast.resultTime = TarnHandler::serverTime();
  hero.OnAdjustBuff(action, Datatable::dtActiveSkillFunction[9], cast);
  // The same hit of 5 is sent twice. The shield uses itself up on the first, and the second gets
  // through; with a duration of 99 it can't have run out by time.
  for (const int damage : {0, 5}) {
    Tell(R"({"type":3,"uidUser":999,"charIndex":0,"skillIndex":0,"skillAniIndex":0,"objective":0,
             "results":{"0":{"2":[{"charIndex":0,"value":5}]}}})");
    Pass(1);
    EXPECT_EQ(hero.totalDamage(), damage);
  }
}

// Heroes of the sample world with all that they can do, against the same ones.
TEST_F(ArenaBattleHandlerTest, BothPlayersSeeTheSameBattle) {
  Practice::LoadTables();
  isMirrored = true;
  battle->autoType = AutoBattleType::All;
  const std::vector<int32_t> ids{1005, 1002, 1003, 1004, 1001};
  for (const auto side : {kMine, kEnemy})
    for (int32_t i = 0; i < std::ssize(ids); ++i) {
      auto hero = Rec<TarnHeroData>::New();
      hero->idHero = ids[static_cast<size_t>(i)];
      hero->level = 60;
      hero->evo = hero->rank = 1;
      for (const auto& skillSet : (*Datatable::dtCharSkillSets).at(hero->idCharData()))
        if (skillSet) hero->skill.Set(skillSet->SkillID, 1);
      // Each hero faces his double, 12 apart, with the same place in his list, so mirrored
      // messages reach the right unit.
      battle->NewUnit(side, {i * 2, 0, side == kMine ? 0 : 12})
          ->Initialize(side, side == kMine ? i : ~i, hero, side == kMine, {});
    }
  SceneObject::Make("stage")->Add<GameHandler>()->Initialize({.gameFormationIds = ids,
                                                              .isAutoSkillEnables = {},
                                                              .myCharacters = battle->sides[1],
                                                              .enemyCharacters = battle->sides[2],
                                                              .userNickname = {}});
  Play();
  const auto hitPoints = [this](GameCharacterType side) {
    std::vector<int64_t> all;
    for (const auto& unit : battle->GetCharacterList(side)) all.push_back(unit->CurHP);
    return all;
  };
  // Comparing every second and stopping at the first difference shows when the two sides part.
  for (int second = 0; second < 30; ++second) {
    Pass(1);
    ASSERT_EQ(hitPoints(kMine), hitPoints(kEnemy)) << second;
  }
  // The dead keep their places in this battle, so a list longer than the five heroes must come
  // from summons.
  EXPECT_GT(hitPoints(kMine).size(), ids.size()) << "there are summons";
  EXPECT_EQ(hitPoints(kMine).front(), 0) << "and deaths";
}

// Skill 2 brings it.
static void AddSummon() {
  Datatable::AddSampleTables(R"({
      "ActiveSkillFunction": {
        "2": {"Key": 2, "ActiveSkillID": 2, "FuncMinLv": 1, "FuncMaxLv": 99, "Function": 6,
              "TargetType": 1, "TargetNum": 1, "SummonID": 7, "EffectSubjectNum": -1}},
      "SummonData": {"7": {"SummonID": 7, "MaxNum": 1}}})");
}

// With the opponent it may still have come about.
TEST_F(ArenaBattleHandlerTest, ASummonThatComesTooLateLeavesItsPlaceEmpty) {
  AddSummon();
  auto& unit = Add(kMine, {0, 0, 0}, {.skills = {2}});
  Add(kEnemy, {0, 0, 3}, {.skills = {}});
  Play();
  Pass(0.3);
  // The caster dies between his cast and its hit at 0.4 seconds, so the summon is due when he can
  // no longer bring it.
  unit.Die();
  Pass(0.5);
  ASSERT_EQ(battle->sides[1].size(), 2);
  EXPECT_FALSE(battle->sides[1].back());
}

// The clock of this player is behind, and hears what a summon does before it has come.
TEST_F(ArenaBattleHandlerTest, ASummonIsAwaited) {
  AddSummon();
  Add(kMine, {0, 0, 0}, {.skills = {}});
  Add(kEnemy, {0, 0, 3}, {.skills = {2}});
  Play();
  Tell(R"({"type":3,"uidUser":999,"charIndex":0,"skillIndex":0,"skillAniIndex":0,"objective":0,
           "results":{"0":{"2":[{"charIndex":0,"value":5}]}}})");
  // The summon is due at 0.4 seconds and this move at 0.6. Place 1 is still empty when the message
  // arrives, which does no harm, as the unit is looked up only when the move happens.
  Tell(R"({"type":2,"uidUser":999,"charIndex":1,"objective":-1,"moveType":1,"x":5,"z":6})", 600);
  Pass(1);
  ASSERT_EQ(battle->sides[2].size(), 2);
  EXPECT_EQ(battle->sides[2].back()->position(), Vector3(5, 0, 6));
}

TEST_F(ArenaBattleHandlerTest, AnOpponentDecidesForHisOwnUnitsAlone) {
  auto& mine = Add(kMine, {0, 0, 0}, {.skills = {}});
  auto& his = Add(kEnemy, {0, 0, 3}, {.skills = {}});
  Play();
  Tell(R"({"type":4,"uidUser":999,"charIndex":0,"isMyChar":false})");
  // The first message fails since only the owner may tell a death. This one bears the player's own
  // id, but he has told no such thing, so m_Told has no entry for it.
  Tell(R"({"type":4,"uidUser":)" + std::to_string(TarnHandler::GetUidUser()) +
       R"(,"charIndex":0,"isMyChar":true})");
  // Kind 77 and the list are refused on arrival. The places 7 and -1 are queued and come to
  // nothing when no unit is found there.
  for (const char* nonsense :
       {R"({"type":4,"uidUser":999,"charIndex":7,"isMyChar":true})", R"({"type":77})", "[]",
        R"({"type":3,"uidUser":999,"charIndex":0,"skillIndex":50,"skillAniIndex":1,"objective":9})",
        R"({"type":2,"uidUser":999,"charIndex":-1,"x":1,"z":1})"})
    Tell(nonsense);
  Pass(0.2);
  EXPECT_FALSE(mine.isDead);
  EXPECT_FALSE(his.isDead);
  // The same message about his own unit does count.
  Tell(R"({"type":4,"uidUser":999,"charIndex":0,"isMyChar":true})");
  Pass(0.2);
  EXPECT_TRUE(his.isDead);
  EXPECT_FALSE(mine.isDead);
}

}  // namespace
}  // namespace Tarn
