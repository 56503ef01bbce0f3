#include <gmock/gmock.h>

#include "battle/BattleTest.h"
#include "engine/Animator.h"
#include "engine/Time.h"

namespace Tarn {
namespace {

TEST_F(BattleTest, TwoTeamsFightToTheEnd) {
  for (float z : {0.f, 2.f, 4.f}) {
    Add(kMine, {0, 0, z}, {.hp = 1500, .attack = 120});
    Add(kEnemy, {10, 0, z});
  }
  Play();
  const double time = Fight(60);
  EXPECT_EQ(battle->state, GameState::End) << log_;
  EXPECT_GT(time, 5);
  for (auto& enemy : battle->sides[2]) EXPECT_TRUE(enemy->isDead);
  std::string result;
  for (auto& mine : battle->sides[1]) result += std::to_string(mine->CurHP) + ' ';
  EXPECT_EQ(result, "900 900 900 ") << "they flinched less";
  Step(3);
  EXPECT_EQ(battle->removed.size(), 3u);
  EXPECT_EQ(log_, "");
}

}  // namespace
}  // namespace Tarn
