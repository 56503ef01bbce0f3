/*
 * Checks effects in running battles: a skill that arrives with its effect, the effects of a buff
 * from start to end, and the named templates of the sample world. The first two build small
 * templates and tables, step the time and compare the names of the effects in the scene with those
 * expected at that moment.
 */
#include "battle/SkillEffect.h"

#include <gmock/gmock.h>

#include "battle/BattleTest.h"
#include "battle/Projectile.h"
#include "data/character/SkillTables.h"
#include "engine/AssetBundle.h"
#include "engine/Particles.h"
#include "framework/GameObjectPool.h"
#include "platform/Files.h"

namespace Tarn {
namespace {

using testing::ElementsAre;

class SkillEffectTest : public BattleTest {
 protected:
  // Effects that are seen now, by name.
  static std::vector<std::string> Shown() {
    std::vector<std::string> names;
    for (auto& effect : FindAllInScene<SkillEffect>()) names.push_back(effect->object()->name());
    return names;
  }
};

TEST_F(SkillEffectTest, CarriesASkillToItsObjective) {
  // The bolt applies its skill half a second into its life of one second, so it is still seen when
  // the hit appears.
  AddTemplates(R"({
      "Bolt": {"of": "SkillEffect", "set": {"lifeTime": 1, "invokeDelay": 0.5}},
      "Hit": {"of": "SkillEffect", "set": {"lifeTime": 0.5, "_posBoneType": 2}},
      "Mage": {"of": "Unit", "set": {"objectiveEffectInfos": [[1, "Bolt"]],
                                     "targetEffectInfos": [[1, 0, "Hit", "SE_Hit"]]}}})");
  Datatable::AddSampleTables(R"({"ActiveSkillFunction": {"1": {"Key": 1, "ActiveSkillID": 1,
      "FuncMinLv": 1, "FuncMaxLv": 99, "Function": 1, "TargetType": 1, "TargetNum": 1, "Param1": 1}}})");
  auto& mage = Add(kMine, {0, 0, 0}, {.model = "Mage"});
  // The victim has no skills, so it does not strike back.
  auto& victim = Add(kEnemy, {0, 0, 2}, {.skills = {}});
  Play();
  Step(0.6);
  // The bolt is out but its delay is not over: no damage yet, and its hold on the caster shows as
  // a reference count of 1.
  EXPECT_THAT(Shown(), ElementsAre("Bolt"));
  EXPECT_EQ(victim.totalDamage(), 0);
  EXPECT_EQ(mage.refCount(), 1);
  Step(0.5);
  EXPECT_THAT(Shown(), ElementsAre("Bolt", "Hit"));
  // Now the delay has passed. The damage is done and the hold is released, though the bolt itself
  // lives on.
  EXPECT_EQ(victim.totalDamage(), 100);
  EXPECT_EQ(mage.refCount(), 0);
  auto hit = FindAllInScene<SkillEffect>().back();
  EXPECT_NEAR(hit->object()->position().y, 1.8f, 1e-4) << "at the head";

  // The next one is on its way when its caster dies.
  while (mage.refCount() == 0) Step(0.1);
  mage.Die();
  // Longer than the bolt's delay and life together with the hit's, so a skill that still applied
  // would show in the damage.
  Step(1.5);
  EXPECT_EQ(victim.totalDamage(), 100);
  EXPECT_EQ(mage.refCount(), 0);
  EXPECT_THAT(Shown(), ElementsAre());
}

TEST_F(SkillEffectTest, BuffsShowTheirBeginningTheirTimeAndTheirEnd) {
  AddTemplates(R"({"Start": {"of": "SkillEffect", "set": {"lifeTime": 0.5}},
                   "Loop": {"of": "SkillEffect"},
                   "End": {"of": "SkillEffect", "set": {"lifeTime": 2}},
                   "Other": {"of": "SkillEffect"}})");
  Datatable::AddSampleTables(R"({
      "Buff": {"1": {"ID": 1, "Duration": 4, "MaxStack": 1, "ElementID1": 1, "Layer1": 1,
                     "StartEffect1": "Start", "LoopEffect1": "Loop", "EndEffect1": "End"},
               "2": {"ID": 2, "Duration": 2, "MaxStack": 1, "ElementID1": 1, "Layer1": 1,
                     "LoopEffect1": "Other"}},
      "BuffElement": {"1": {"ID": 1, "Sign": 1, "Time": 1, "TypeGroup": 3, "Value": 2}},
      "ActiveSkillFunction": {"1": {"Key": 1, "Function": 4, "BuffID": 1, "EffectSubjectNum": -1},
                              "2": {"Key": 2, "Function": 4, "BuffID": 2, "EffectSubjectNum": -1}}})");
  // Neither unit has skills, so the buffs cast below are the only source of effects.
  auto& unit = Add(kMine, {0, 0, 0}, {.skills = {}});
  Add(kEnemy, {0, 0, 9}, {.skills = {}});
  Play();
  // Starts the buff directly, with the unit as its own caster.
  const auto cast = [&](int32_t id) {
    unit.StartRoutine(unit.StartBuff(&unit, 1, 0, DAMAGE_TYPE::PHYSICAL_DAMAGE,
                                     Datatable::dtActiveSkillFunction[id], 0));
  };
  cast(1);
  EXPECT_THAT(Shown(), ElementsAre("Start"));
  // The start effect lives 0.5 s, so after 1 s the loop has taken over.
  Step(1);
  EXPECT_THAT(Shown(), ElementsAre("Loop"));
  // At 3.1 s of the buff's 4 the end effect is already seen; at 4.1 s it must be gone.
  Step(2.1);
  EXPECT_THAT(Shown(), ElementsAre("End"));
  Step(1);
  EXPECT_THAT(Shown(), ElementsAre()) << "it goes with the buff";
  cast(1);
  cast(2);
  EXPECT_THAT(Shown(), ElementsAre("Other")) << "they have the same place";
  // Outlasts both durations, 4 s and 2 s, so the effect that was pushed aside must not come back
  // either.
  Step(5);
  EXPECT_THAT(Shown(), ElementsAre());
}

TEST_F(SkillEffectTest, TheSampleWorldHasTheEffectsThatTheGameKnowsByName) {
  auto bundle =
      AssetBundle::Open(Platform::Files::Read("practice/world/content/android/eff_battle.json"));
  // Asks for the component as well, since a template of the right name could lack it.
  EXPECT_TRUE(bundle->Load<SceneObject>("Projectile")->Get<Projectile>());
  for (const char* name : {CharacterBase::RushEffect, CharacterBase::RaceBirthEffect})
    EXPECT_TRUE(bundle->Load<SceneObject>(name)->Get<SkillEffect>());
}

}  // namespace
}  // namespace Tarn
