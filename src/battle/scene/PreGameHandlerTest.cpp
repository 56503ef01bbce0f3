// Whole battles of the sample world, from a card of the board and back.
#include "battle/scene/PreGameHandler.h"

#include <gtest/gtest.h>
#include <stdlib.h>

#include <filesystem>

#include "account/AccountDataStore.h"
#include "app/Script.h"
#include "battle/CharacterBase.h"
#include "engine/MainThread.h"
#include "engine/Scenes.h"
#include "engine/Time.h"
#include "framework/Config.h"
#include "framework/Global.h"
#include "platform/Files.h"
#include "practice/FrameLoop.h"
#include "practice/Server.h"
#include "records/DeviceSaveManager.h"
#include "records/TarnAreaData.h"
#include "records/TarnEPData.h"
#include "shell/BaseOperatorUnit.h"

namespace Tarn {
namespace {

class PreGameHandlerTest : public testing::Test {
 protected:
  void SetUp() override {
    ResetWorld();
    storage_ = (std::filesystem::temp_directory_path() / "battle-XXXXXX").string();
    ASSERT_NE(mkdtemp(storage_.data()), nullptr);
    Platform::Files::SetFolders(storage_, "assets");
    ZU::Global::cfg().Set("rellrouterURL", server.routerURL());
    Scenes::Load("00_Splash");
    Play({"touch OnClickTermsCheckBtn", "touch OnClickPrivacyCheckBtn", "touch m_StartButton",
          "touch OK", "touch OnClickBtn_TouchScreen", "touch OnClickGuest", "touch m_EnterButton",
          "expect ExplorationStageCardItem"});
  }
  void TearDown() override {
    ResetWorld();
    std::filesystem::remove_all(storage_);
  }

  // As a player does, or a script.
  void Play(const std::vector<std::string>& lines) {
    App::Script script(true);
    for (const auto& line : lines) script.Add(line);
    script.End();
    ASSERT_TRUE(Practice::RunUntil(
        [&] {
          script.Run();
          return script.done();
        },
        0.02, 20000));
  }
  Rec<TarnEPData> FindCard(EP_CATEGORY category) {
    for (const auto& [number, card] : Store()->GetAreaData(101)->eps)
      if (card->Category() == category && !card->clear) return card;
    return nullptr;
  }
  void StartBattle(const Rec<TarnEPData>& card) {
    auto* device = DeviceSaveManager::Inst();
    auto form = Rec<GameFormData>::New();
    form->idHeroes = {1001, 1002, 1003, 1004, 0};
    device->SaveGameFormData(card->gameFormBattleType(), 0, form, 0);
    device->SaveInStageData(R"({"Type": 1, "epNum": )" + std::to_string(card->epNum) +
                            R"(, "SearchID": )" + std::to_string(card->idSearch) + "}");
    BaseOperatorUnit::instance()->LoadLevel_Async(PlaySceneType::PreGame, true);
  }
  static PreGameHandler& Handler() { return *PreGameHandler::Inst(); }
  static bool Reaches(GameState state) {
    return Practice::RunUntil(
        [=] { return PreGameHandler::Inst() && PreGameHandler::Inst()->gameState() == state; },
        0.02, 20000);
  }
  static Ref<AccountDataStore> Store() { return AccountDataStore::instance(); }

  Practice::Server server{{}};

 private:
  std::string storage_;
};

TEST_F(PreGameHandlerTest, AStageIsWonAndTheBoardComesBack) {
  const auto card = FindCard(EP_CATEGORY::STAGE_MONSTER);
  ASSERT_TRUE(card);
  StartBattle(card);
  Play({"expect OnClickQuitBattle"});
  ASSERT_TRUE(Reaches(GameState::Result));
  EXPECT_EQ(Handler().gameResult(), GameResult::Win);
  EXPECT_EQ(Time::Scale(), 1);
  Play({"expect m_ReturnButtonObj", "expect + 50", "touch m_StatisticsButtonObj",
        "touch OnClickHideButton", "touch m_ReturnButtonObj", "expect ExplorationStageCardItem"});
  EXPECT_TRUE(card->clear);
  EXPECT_FALSE(PreGameHandler::Inst());
}

TEST_F(PreGameHandlerTest, ABattleIsPausedLeftAndFoughtAgain) {
  const auto card = FindCard(EP_CATEGORY::STAGE_MONSTER);
  StartBattle(card);
  Play({"expect OnClickQuitBattle", "back", "expect OK"});
  const float time = Handler().gameTime();
  Practice::RunFrames(50);
  EXPECT_EQ(Handler().gameTime(), time);
  Play({"back", "wait 1"});
  EXPECT_GT(Handler().gameTime(), time);
  Play({"pause", "resume", "touch OK", "touch m_RetryCostButton", "expect OnClickQuitBattle"});
  EXPECT_FALSE(card->clear);
  ASSERT_TRUE(Reaches(GameState::Result));
  EXPECT_EQ(Handler().gameResult(), GameResult::Win);
}

TEST_F(PreGameHandlerTest, HeroesGatherAroundABoss) {
  const auto card = FindCard(EP_CATEGORY::STAGE_MONSTER);
  card->category = ToInt(EP_CATEGORY::STAGE_BOSS);
  card->value = 10105;
  StartBattle(card);
  Play({"touch autoInputBtnObj"});
  ASSERT_TRUE(Reaches(GameState::Result));
  EXPECT_GT(Handler().GetBossCharacter()->totalDamage(), 0);
}

}  // namespace
}  // namespace Tarn
