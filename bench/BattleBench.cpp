// Ten units against ten: half of them shoot, all of them cast a buff now and then. A frame should
// take well under 1 ms.
#include <benchmark/benchmark.h>

#include "battle/BattleServices.h"
#include "battle/CharacterBase.h"
#include "battle/Projectile.h"
#include "data/SampleTables.h"
#include "data/character/CharacterTables.h"
#include "engine/Frame.h"
#include "engine/MainThread.h"
#include "engine/SceneData.h"
#include "engine/Template.h"
#include "framework/GameObjectPool.h"

namespace {

using namespace Tarn;

// The smallest battle that units can live in: it always reports that play is going on, and hands
// out the list of the side that is asked for. The benchmark fills these lists itself.
class BenchBattle : public Component, public BattleScene {
  SCENE_CLASS(BenchBattle, Component)
 public:
  // Indexed by the number of the side, which therefore has to stay below 3.
  Characters sides[3];
  void OnCreated() override { Serve(); }
  GameState gameState() const override { return GameState::Play; }
  const Characters& GetCharacterList(GameCharacterType side) const override {
    return sides[ToInt(side)];
  }
};
SCENE_DATA(BenchBattle)

constexpr const char* kTables = R"({
  "CharData": {"1": {"ID": 1, "MoveSpeed": 4, "Scale": 1}, "2": {"ID": 2, "MoveSpeed": 4, "Scale": 1}},
  "MonsterData": {"1": {"MonsterID": 1, "CharID": 1, "ScaleMultiplier": 1},
                  "2": {"MonsterID": 2, "CharID": 2, "ScaleMultiplier": 1}},
  "SkillSet": {"1": {"FakeKey": 1, "CharID": 1, "Type": 1, "SkillID": 1},
               "2": {"FakeKey": 2, "CharID": 1, "Type": 4, "SkillID": 3},
               "3": {"FakeKey": 3, "CharID": 2, "Type": 1, "SkillID": 2},
               "4": {"FakeKey": 4, "CharID": 2, "Type": 4, "SkillID": 3}},
  "BonusStatValue": {"1": {"FakeKey": 1, "GroupID": 1, "StatType": 2, "Stat": 1, "Value": 999999999},
                     "2": {"FakeKey": 2, "GroupID": 1, "StatType": 2, "Stat": 2, "Value": 100}},
  "ActiveSkill": {
    "1": {"ID": 1, "UseType": 3, "ActiveStart": 1, "CoolTime": 1, "Objective": 10, "Range": 1, "DamageType": 1, "Count": 2, "AggroRate": 1},
    "2": {"ID": 2, "UseType": 3, "ActiveStart": 1, "CoolTime": 1, "Objective": 13, "Range": 12, "DamageType": 1, "Count": 2, "AggroRate": 1, "Projectile": 2},
    "3": {"ID": 3, "UseType": 3, "CoolTime": 3, "Objective": 10, "Range": 20, "DamageType": 1, "Count": 1, "Priority": -1}},
  "ActiveSkillFunction": {
    "1": {"Key": 1, "ActiveSkillID": 1, "FuncMinLv": 1, "FuncMaxLv": 9, "Function": 1, "TargetType": 1, "TargetNum": 1, "Param1": 1, "EffectSubjectNum": -1},
    "2": {"Key": 2, "ActiveSkillID": 2, "FuncMinLv": 1, "FuncMaxLv": 9, "Function": 1, "TargetType": 1, "TargetNum": 1, "Param1": 1, "EffectSubjectNum": -1},
    "3": {"Key": 3, "ActiveSkillID": 3, "FuncMinLv": 1, "FuncMaxLv": 9, "Function": 3, "TargetType": 3, "TargetArea": 5, "TargetNum": 3, "BuffID": 1, "Param1": 10, "Param3": 1, "EffectSubjectNum": -1}},
  "Buff": {"1": {"ID": 1, "Duration": 5, "MaxStack": 3, "ElementID1": 1, "ElementID2": 2}},
  "BuffElement": {"1": {"ID": 1, "Sign": -1, "Time": 1, "TypeGroup": 3, "Value": 2},
                  "2": {"ID": 2, "Sign": -1, "Time": 2, "TypeGroup": 5, "Value": 1}}})";

// The battle is set up and fought for a while before the clock runs, so that the measured frames
// show units in the middle of a fight and not on their way to it.
void BattleFrames(benchmark::State& state) {
  ResetWorld();
  // The tables have to be there before the units, as each unit is initialized from a row of
  // dtMonsterData.
  Datatable::AddSampleTables(kTables);
  auto battle = SceneObject::Make("battle")->Add<BenchBattle>();
  // Units are popped from the pool by name below, so their prefab must be registered first.
  for (const char* name : {"Unit", "Projectile"})
    GameObjectPool::RegisterPrefab(name, FindTemplate(name).tree(), true);
  // Even numbers go to one side and odd ones to the other; i / 2 is the place within the side, 0
  // to 9. The monsters 1 and 2 take turns there: i = 7 is the enemy at place 3, with monster 3 % 2
  // + 1 = 2.
  for (int32_t i = 0; i < 20; ++i) {
    const auto side =
        i % 2 == 0 ? GameCharacterType::MyCharacter : GameCharacterType::EnemyCharacter;
    // The sides stand 12 apart. That is the range of skill 2, while skill 1 reaches only 1, so its
    // owners have to walk first.
    auto object =
        GameObjectPool::Pop("Unit", {i % 2 * 12, 0, i}, {1, 0, 0, 0}, false, battle->object());
    auto unit = battle->sides[ToInt(side)].emplace_back(object->Get<CharacterBase>());
    unit->Initialize(side, i / 2, Datatable::dtMonsterData[i / 2 % 2 + 1], 1, 1, 1,
                     CHARACTER_TYPE::MONSTER, 1, 0);
  }
  Frame(0.03);
  Frame(0.03);
  for (auto& side : battle->sides)
    for (auto& unit : side) unit->PlayGame();
  // 300 frames of 0.03 are 9 seconds. At a speed of 4 the distance of 12 is walked in 3.
  for (int i = 0; i < 300; ++i) Frame(0.03);  // they have met
  for (auto _ : state) Frame(1. / 60);
  // A frame in which nobody fights would be fast too. The damage beside the time shows whether
  // there was a battle to measure.
  int64_t damage = 0;
  for (auto& unit : battle->sides[1]) damage += unit->totalDamage();
  state.counters["damage/frame"] =
      static_cast<double>(damage) / static_cast<double>(state.iterations());
  ResetWorld();
}
BENCHMARK(BattleFrames)->Unit(benchmark::kMicrosecond);

}  // namespace
