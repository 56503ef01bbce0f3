#pragma once
// The fixture for tests of units that fight:
//
//   auto& knight = Add(kMine, {0, 0, 0}, {.hp = 500, .attack = 20, .skills = {1}});
//   Add(kEnemy, {5, 0, 0});
//   Play();
//   Step(2);
//
// Skill n of a unit's list is in slot n. Tests give the rows.
#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "account/AccountTest.h"
#include "battle/BattleServices.h"
#include "battle/CharacterBase.h"
#include "data/character/CharacterTables.h"
#include "engine/Random.h"
#include "engine/SceneData.h"
#include "engine/Template.h"

namespace Tarn {

inline constexpr auto kMine = GameCharacterType::MyCharacter,
                      kEnemy = GameCharacterType::EnemyCharacter;

// A battle without rules of its own: it lasts until one side is dead.
class TestBattle : public Component, public BattleScene {
  SCENE_CLASS(TestBattle, Component)
 public:
  Characters sides[3];
  GameState state = GameState::Play;
  AutoBattleType autoType = AutoBattleType::Off;
  bool isPaused = false;
  double start = 0;
  std::map<GameStatType, int64_t> counts;
  std::map<std::pair<int32_t, int32_t>, int32_t> uses;  // of skills, by unit and slot
  std::vector<Ref<CharacterBase>> removed;

  void OnCreated() override;
  GameState gameState() const override { return state; }
  bool isPause() const override { return isPaused; }
  AutoBattleType autoBattleType() const override { return autoType; }
  bool IsEnableTouch(int32_t) const override { return true; }
  float gameTime() const override;
  const Characters& GetCharacterList(GameCharacterType side) const override {
    return sides[ToInt(side)];
  }
  void CheckGameState(CharacterBase& dead) override;
  void RemoveCharacter(CharacterBase& dead) override;
  Ref<CharacterBase> SummonCharacter(int32_t idSummon, int32_t lv, int32_t evo, int32_t rank,
                                     CHILD_STAT stat, double statValue, CharacterBase& owner,
                                     CharacterBase& objective) override;
  void UpdateGameStat(int32_t, GameStatType type, int64_t value) override { counts[type] += value; }
  void UpdateGameStat(int32_t index, GameStatType type, int32_t slot, int64_t) override {
    if (type == GameStatType::NormalSkillCount) ++uses[{index, slot}];
  }
  Ref<CharacterBase> NewUnit(GameCharacterType side, Vector3 place,
                             const std::string& model = "Unit");
};

class BattleTest : public AccountTest {
 protected:
  BattleTest();

  struct Traits {
    int32_t hp = 1000, attack = 100;
    std::vector<int32_t> skills = {1};  // by slot; 0 for none
    CHARACTER_TYPE type = CHARACTER_TYPE::MONSTER;
    int32_t role = 0;
    bool isMyElite = false;
    std::string model = "Unit";
  };
  // Models, effects and projectiles, as asset bundles describe them:
  //   AddTemplates(R"({"Hit": {"of": "SkillEffect", "set": {"lifeTime": 1}}})");
  void AddTemplates(const std::string& json);
  CharacterBase& Add(GameCharacterType side, Vector3 place, Traits traits);
  CharacterBase& Add(GameCharacterType side, Vector3 place) { return Add(side, place, Traits()); }
  void Play();
  void Step(double seconds) {
    for (constexpr double kFrame = 1. / 32; seconds > 1e-9; seconds -= kFrame) Frame(kFrame);
  }
  void Clear();  // takes all units away
  // Until the battle is over; the time that it took.
  double Fight(double limit);

  Ref<TestBattle> battle;

 private:
  int32_t idLast_ = 100;
};

}  // namespace Tarn
