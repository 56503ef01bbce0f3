/*
 * Sets up and drives small fights for tests. The scene keeps a list of units for each side, and
 * the fixture writes the table rows that a unit needs, takes its model from the pool and puts it
 * into one of those lists. Units are added first, Play starts them, and Step or Fight then runs
 * frames. The battle ends when CheckGameState finds nobody left playing on the side of a dead
 * unit.
 */
#include "battle/BattleTest.h"
#include "engine/AssetBundle.h"
#include "engine/Time.h"
#include "framework/GameObjectPool.h"

namespace Tarn {

SCENE_DATA(TestBattle)

void TestBattle::OnCreated() {
  Serve();
  start = Time::Now();
}
// The difference is taken in double and narrowed afterwards, so a late clock costs no precision.
float TestBattle::gameTime() const { return static_cast<float>(Time::Now() - start); }

void TestBattle::CheckGameState(CharacterBase& dead) {
  // The dead unit must have cleared its own isPlayingGame before this call, or it keeps its side
  // alive. A summon's death doesn't end the battle, but a summon that still plays does hold off
  // the end.
  if (dead.owner || std::ranges::any_of(sides[ToInt(dead.gameCharType)],
                                        [](auto& unit) { return unit->isPlayingGame; }))
    return;
  state = GameState::End;
  for (auto& side : sides)
    for (auto& unit : side) unit->StopGame();
}

void TestBattle::RemoveCharacter(CharacterBase& dead) {
  removed.push_back(&dead);
  dead.object()->SetActive(false);
  // Units without an owner stay in their side's list, merely switched off; a summon also leaves
  // the list.
  if (!dead.owner) return;
  std::erase(sides[ToInt(dead.gameCharType)], Ref<CharacterBase>(&dead));
  if (dead.refCount() == 0) GameObjectPool::Push(dead.object());
}

Ref<CharacterBase> TestBattle::NewUnit(GameCharacterType side, Vector3 place,
                                       const std::string& model) {
  auto unit = GameObjectPool::Pop(model, place, {1, 0, 0, 0}, false, object());
  return sides[ToInt(side)].emplace_back(unit->Get<CharacterBase>());
}

Ref<CharacterBase> TestBattle::SummonCharacter(int32_t idSummon, int32_t lv, int32_t evo,
                                               int32_t rank, CHILD_STAT stat, double statValue,
                                               CharacterBase& owner, CharacterBase&) {
  auto unit = NewUnit(owner.gameCharType, owner.position() + Vector3(0, 0, 1));
  unit->Initialize(owner.gameCharType, 50, Datatable::dtSummonData[idSummon], lv, evo, rank, 1);
  unit->InitializeSummon(owner, stat, statValue, "");
  unit->PlayGame();
  return unit;
}

BattleTest::BattleTest() {
  // A fixed seed gives each test the same rolls on every run.
  Random::Seed(1);
  battle = SceneObject::Make("battle")->Add<TestBattle>();
  for (const char* name : {"Unit", "Projectile"})
    GameObjectPool::RegisterPrefab(name, FindTemplate(name).tree(), true);
  Datatable::AddSampleTables(R"({
      "ActiveSkill": {
        "1": {"ID": 1, "UseType": 3, "ActiveStart": 1, "CoolTime": 1, "Objective": 10, "Range": 1,
              "DamageType": 1, "Count": 1, "AggroRate": 1}},
      "ActiveSkillFunction": {
        "1": {"Key": 1, "ActiveSkillID": 1, "FuncMinLv": 1, "FuncMaxLv": 99, "Function": 1,
              "TargetType": 1, "TargetNum": 1, "Param1": 1, "EffectSubjectNum": -1}}})");
}

void BattleTest::AddTemplates(const std::string& json) {
  auto bundle = AssetBundle::Open("{\"template\":" + json + "}");
  for (const auto& name : bundle->assetNames())
    GameObjectPool::RegisterPrefab(name, bundle->Load<SceneObject>(name), true);
}

CharacterBase& BattleTest::Add(GameCharacterType side, Vector3 place, Traits traits) {
  // One number serves as character, monster, skill set and bonus group. The first unit gets 101,
  // and its skill in slot 0 the key 1010 with Type 1.
  const std::string id = std::to_string(++idLast_);
  std::string skills;
  for (size_t slot = 0; slot < traits.skills.size(); ++slot) {
    // An empty slot writes no row but still counts: {0, 5} gives a single row, with Type 2.
    if (traits.skills[slot] == 0) continue;
    const std::string key = id + std::to_string(slot);
    skills += (skills.empty() ? "" : ",") + ("\"" + key + "\":{\"FakeKey\":" + key) +
              ",\"CharID\":" + id + ",\"Type\":" + std::to_string(slot + 1) +
              ",\"SkillID\":" + std::to_string(traits.skills[slot]) + "}";
  }
  const auto bonus = [&](const char* key, CHILD_STAT stat, int32_t value) {
    return "\"" + id + key + "\":{\"FakeKey\":" + id + key + ",\"GroupID\":" + id +
           ",\"StatType\":2,\"Stat\":" + std::to_string(ToInt(stat)) +
           ",\"Value\":" + std::to_string(value) + "}";
  };
  Datatable::AddSampleTables(
      "{\"CharData\":{\"" + id + "\":{\"ID\":" + id + ",\"MoveSpeed\":4,\"Scale\":1,\"Role\":" +
      std::to_string(traits.role) + "}},\"MonsterData\":{\"" + id + "\":{\"MonsterID\":" + id +
      ",\"CharID\":" + id + ",\"ScaleMultiplier\":1}},\"SkillSet\":{" + skills +
      "},\"BonusStatValue\":{" + bonus("1", CHILD_STAT::MAX_HP, traits.hp) + "," +
      bonus("2", CHILD_STAT::PHYSICAL, traits.attack) + "}}");

  auto unit = battle->NewUnit(side, place, traits.model);
  // The new unit is already in the list, so kMine gets the slots 0, 1, 2 and the enemies -1, -2,
  // -3.
  const auto count = static_cast<int32_t>(battle->sides[ToInt(side)].size());
  unit->Initialize(side, side == kMine ? count - 1 : -count, Datatable::dtMonsterData[idLast_], 1,
                   1, 1, traits.type, idLast_, 0);
  unit->InitializeSlot(idLast_);
  if (traits.isMyElite) unit->SetMyElite();
  return *unit;
}

void BattleTest::Play() {
  // Step rounds up to whole frames of 1/32 s, so this runs four of them before anybody starts.
  Step(0.1);
  for (auto& side : battle->sides)
    for (auto& unit : side) unit->PlayGame();
}

void BattleTest::Clear() {
  // The list is emptied before its units are destroyed, so nothing that happens meanwhile can
  // disturb the loop.
  for (auto& side : battle->sides)
    for (auto& unit : std::exchange(side, {})) DestroyNow(unit->object());
}

// The limit is checked between steps, so the result can exceed it. The battle's state tells a
// finished fight from one that ran out of time.
double BattleTest::Fight(double limit) {
  const double start = Time::Now();
  while (battle->state == GameState::Play && Time::Now() - start < limit) Step(0.1);
  return Time::Now() - start;
}

}  // namespace Tarn
