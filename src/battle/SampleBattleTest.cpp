// The sample world's heroes against its monsters, with everything that they can do.
#include <gtest/gtest.h>

#include "battle/BattleTest.h"
#include "battle/GameHandler.h"
#include "data/character/SkillLookup.h"
#include "data/world/StageTables.h"
#include "practice/World.h"
#include "records/TarnHeroData.h"

namespace Tarn {
namespace {

// Sets up both sides from the practice tables. A test adds heroes and enemies first and calls Play
// last, because Play hands the finished sides to the handler.
class SampleBattleTest : public BattleTest {
 protected:
  SampleBattleTest() {
    Practice::LoadTables();
    handler = SceneObject::Make("stage")->Add<GameHandler>();
    battle->autoType = AutoBattleType::All;
  }
  void AddHeroes(int32_t level) {
    // The five ids give slots 0 to 4 and x from -2 to 2.
    for (int32_t id = 1001; id <= 1005; ++id) {
      auto hero = Rec<TarnHeroData>::New();
      hero->idHero = id;
      hero->level = level;
      hero->evo = hero->rank = 1;
      // Gives the hero each skill of its character's sets at level 1.
      for (const auto& skillSet : (*Datatable::dtCharSkillSets).at(hero->idCharData()))
        if (skillSet) hero->skill.Set(skillSet->SkillID, 1);
      auto unit = battle->NewUnit(kMine, {id - 1003, 0, 0});
      unit->Initialize(kMine, id - 1001, hero, true, {});
    }
  }
  void AddEnemies(int32_t idStage, int32_t difficulty) {
    for (const auto& [key, row] : Datatable::dtStageEnemiesInfo) {
      if (row->StageID != idStage) continue;
      // Taken before NewUnit adds to the side, so the first enemy gets 0. Four enemies stand at x
      // = -3, -1, 1 and 3, and ~count numbers them -1, -2, -3 and -4, apart from the heroes'
      // slots.
      const auto count = static_cast<int32_t>(battle->sides[2].size());
      auto unit = battle->NewUnit(kEnemy, {count * 2 - 3, 0, 12});
      auto monster = Datatable::dtMonsterData[row->EnemyID];
      unit->Initialize(kEnemy, ~count, row, monster, difficulty,
                       row->EnemyID > 3000 ? CHARACTER_TYPE::BOSS : CHARACTER_TYPE::MONSTER, 0);
    }
  }
  double Play(double limit) {
    handler->Initialize({.gameFormationIds = {1001, 1002, 1003, 1004, 1005},
                         .isAutoSkillEnables = {},
                         .myCharacters = battle->sides[1],
                         .enemyCharacters = battle->sides[2],
                         .userNickname = {}});
    BattleTest::Play();
    return Fight(limit);
  }
  // Lists the hit points of both sides, so that a failed expectation shows how the fight stood.
  std::string State() {
    std::string text;
    for (auto& side : battle->sides)
      for (auto& unit : side)
        text += unit->GetName() + " " + std::to_string(unit->CurHP) + "/" +
                std::to_string(unit->MaxHP) + "\n";
    return text;
  }
  Ref<GameHandler> handler;
};

TEST_F(SampleBattleTest, AStageIsWon) {
  AddHeroes(5);
  AddEnemies(10103, 0);
  Play(120);
  EXPECT_EQ(battle->state, GameState::End) << State();
  // The fight must also leave nothing in the log.
  EXPECT_EQ(log_, "");
}

TEST_F(SampleBattleTest, ANewPlayersTeamWinsTheFirstStages) {
  const auto world = Practice::World::Read("practice/world");
  store()->heroes.UpdateValues(*world.account.Find("hero"), true);
  for (int32_t idStage : {10101, 10102, 10104}) {
    // The previous stage left its units and the End state behind; both must go before the next
    // fight.
    Clear();
    battle->state = GameState::Play;
    for (const auto& [id, hero] : store()->heroes) {
      // Read before NewUnit adds the hero, it serves as both the slot and the x position.
      const auto place = static_cast<int32_t>(battle->sides[1].size());
      battle->NewUnit(kMine, {place, 0, 0})->Initialize(kMine, place, hero, true, {});
    }
    AddEnemies(idStage, 0);
    const double seconds = Play(60);
    EXPECT_EQ(battle->state, GameState::End) << State();
    // The End state does not tell who won, so a living hero is asked for too.
    EXPECT_TRUE(std::ranges::any_of(battle->sides[1], [](auto& hero) { return hero->CurHP > 0; }));
    // A fight of 10 seconds or less would mean that the stage offers no resistance.
    EXPECT_GT(seconds, 10) << idStage;
  }
}

TEST_F(SampleBattleTest, ABossIsBeatenWithFatalSkills) {
  AddHeroes(8);
  AddEnemies(10205, 0);
  battle->myFatalSkillPoint = 50;
  Play(120);
  EXPECT_EQ(battle->state, GameState::End) << State();
  // The boss could also fall to ordinary skills, so the recorded uses are searched for a key whose
  // second part is 1.
  EXPECT_TRUE(std::ranges::any_of(battle->uses, [](auto& use) { return use.first.second == 1; }));
  EXPECT_EQ(log_, "");
}

}  // namespace
}  // namespace Tarn
