/*
 * Checks the art for an amount of currency, the message for a core that can't be selected, and the
 * shape of new formations and deck lists. The fixture resets the world before and after each test
 * and sets both hero limits to 5.
 */
#include "data/GameRules.h"

#include <gtest/gtest.h>

#include "account/AccountHooks.h"
#include "data/SampleTables.h"
#include "data/Texts.h"
#include "data/types/CoreTypes.h"
#include "engine/MainThread.h"
#include "practice/Replaced.h"
#include "records/DeviceRecords.h"

namespace Tarn {
namespace {

using namespace Util;

struct GameRulesTest : testing::Test {
  GameRulesTest() {
    ResetWorld();
    Datatable::AddSampleTables(R"({"SettingWorld": {
      "MaxEliteHeroNum": {"Key": "MaxEliteHeroNum", "Value": 5},
      "MaxSupportHeroNum": {"Key": "MaxSupportHeroNum", "Value": 5}}})");
  }
  ~GameRulesTest() override { ResetWorld(); }
};

TEST_F(GameRulesTest, MoreOfACurrencyHasMoreArt) {
  // The pairs sit on both sides of a step: 99 and 100 for item 11, 2999 and 3000 for item 13.
  struct {
    int32_t idItem, count;
    SpriteType sprite;
  } cases[] = {{11, 99, SpriteType::IconCardGold_0},    {11, 100, SpriteType::IconCardGold_1},
               {13, 2999, SpriteType::IconCardEther_2}, {13, 3000, SpriteType::IconCardEther_3},
               {12, 100, SpriteType::IconCardCash_1},   {5000, 1, SpriteType::None}};
  for (auto& c : cases) EXPECT_EQ(GetCurrencyCardSpriteType(c.idItem, c.count), c.sprite);
}

TEST_F(GameRulesTest, TheFirstReasonIsTold) {
  Datatable::AddBuiltInText(200113, "worn");
  std::string said;
  // The lambda writes to said by reference, so said is declared first. The ';' would show a second
  // message.
  const Practice::Replaced toasts{AccountHooks::ShowMessage,
                                  Free([&](const std::string& text) { said += text + ';'; })};
  CheckNotSelectEnum(ToInt(CoreListNotSelectReason::Locked) |
                     ToInt(CoreListNotSelectReason::Equiped));
  CheckNotSelectEnum(1);
  EXPECT_EQ(said, "worn;");
}

TEST_F(GameRulesTest, NewFormations) {
  // Empty slots hold 0 and auto skill starts on. GetDeckList drops the zeros and keeps the order.
  auto deck = GetNewGameFormData(GameFormBattleType::WorldBoss);
  EXPECT_EQ(deck->idHeroes, std::vector<int32_t>(10));
  EXPECT_EQ(deck->isAutoSkillEnables, std::vector<bool>(5, true));
  EXPECT_FALSE(GetNewGameFormData(static_cast<GameFormType>(7)));
  EXPECT_EQ(GetDeckList({0, 3, 0, 4}), (std::vector{3, 4}));
}

}  // namespace
}  // namespace Tarn
