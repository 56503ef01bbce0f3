/*
 * Plays through the arena's panel and matching popup with a signed-in account and a practice
 * server. The tests touch widgets by name and let time pass with Until and Step, because requests,
 * queued tasks and animations finish in later frames. Formations are saved on the device, mostly
 * before the panel opens, since it reads them from there. The last test needs no panel and checks
 * the skill report alone.
 */
#include "pvp/ArenaPanel.h"

#include "framework/Json.h"
#include "records/DeviceRecords.h"
#include "records/DeviceSaveManager.h"
#include "records/RankingRecords.h"
#include "records/SeasonInfo.h"
#include "records/TarnArenaBattle.h"
#include "records/TarnArenaData.h"
#include "server/ArenaSocket.h"
#include "server/ServerTime.h"
#include "shell/SignedInTest.h"

namespace Tarn {
namespace {

class ArenaPanelTest : public SignedInTest {
 protected:
  void Open() { panel = SignedInTest::Open<ArenaPanel>(); }
  static void SaveFormation(std::vector<int32_t> heroes) {
    auto form = Rec<GameFormData>::New();
    form->idHeroes = std::move(heroes);
    DeviceSaveManager::Inst()->SaveGameFormData(GameFormBattleType::Arena, 0, form, 0);
  }
  Ref<ArenaPanel> panel;
};

TEST_F(ArenaPanelTest, LostHeroesLeaveTheFormation) {
  SaveFormation({1005, 1001, 1002, 0, 0, 0, 1003});  // 1005 isn't Ann's
  Open();
  const auto form = DeviceSaveManager::Inst()->LoadGameFormData(GameFormBattleType::Arena).data;
  // Without 1005 the rest moves up by one, so 1003 goes from index 6 to 5 with the gap before it
  // kept, and zeros fill the list up to ten places.
  EXPECT_EQ(form->idHeroes, (std::vector<int32_t>{1001, 1002, 0, 0, 0, 1003, 0, 0, 0, 0}));
}

TEST_F(ArenaPanelTest, ABotStepsInWhenNobodyComes) {
  Open();
  Touch("m_StartButtonGrayScaleGroup");  // without a hero nothing happens
  EXPECT_FALSE(TarnHandler::isRequesting());

  SaveFormation({1001, 1002, 0, 0, 0, 0, 0});
  // The formation was saved after the panel had opened, so the panel has to be told to look again.
  panel->UpdateUI();
  Touch("m_StartButtonGrayScaleGroup");
  ASSERT_TRUE(Until([this] { return IsShown("ArenaMatchingPopup"); }));
  Touch("OnClickCancelMatching");
  Touch("m_StartButtonGrayScaleGroup");  // while the first connection closes
  ASSERT_TRUE(Until([this] { return IsShown("ArenaMatchingPopup"); }));
  // The second search must begin without a bot; the next line waits until one steps in.
  EXPECT_FALSE(IsShown("m_BotObject"));
  ASSERT_TRUE(Until([this] { return IsShown("m_BotObject"); }));
  EXPECT_TRUE(AccountDataStore::instance()->arena->isBot);
  EXPECT_EQ(Text("m_BotName"), "Straw Captain");
  EXPECT_EQ(server.complaints(), 0);
}

TEST_F(ArenaPanelTest, ABattleThatOutlivesTheSeasonIsPaid) {
  server.With(
      [](auto& s) { s.game().Find(TarnHandler::GetUidUser())->own["arenaResult"] = "win"; });
  // Set before the panel opens, because opening it is what asks for the reward.
  AccountDataStore::instance()->arenaSeasonInfo->endDate = TarnHandler::serverTime() - 1000;
  Open();
  ASSERT_TRUE(Until([this] { return IsShown("ArenaRewardPopup"); }));
  // Empties the store while the popup is open, so the reward can appear only if the popup no
  // longer depends on it.
  AccountDataStore::instance()->ClearReward();  // as the next request does
  EXPECT_TRUE(Until([this] { return IsShown("RewardDefaultItem"); }));
}

TEST_F(ArenaPanelTest, ARoomThatStaysSilentIsLeft) {
  SaveFormation({1001, 0, 0, 0, 0, 0, 0});
  Open();
  // The server falls silent only after answering the request to enter, so it is the step after it
  // that gets no reply.
  server.With([this](auto& s) {
    s.game().answered = [this](std::string_view cmd) {
      if (cmd == "arenaMatchEnter") server.listener().Misbehave(Practice::Fault::Silent);
    };
  });
  Touch("m_StartButtonGrayScaleGroup");
  Step(0.1);
  // Input is blocked during the wait and must be free again once the message is there.
  EXPECT_TRUE(InputBlocker::isBlock());
  EXPECT_TRUE(Until([this] { return Dialog() != ""; }));
  EXPECT_FALSE(InputBlocker::isBlock());
  EXPECT_FALSE(IsShown("ArenaMatchingPopup"));
}

// The opponent may have heroes who are newer than the tables.
TEST_F(ArenaPanelTest, TheBattleBeginsWithWhomeverItFinds) {
  Show<QXEffectItemManager>();
  SaveFormation({1001, 0, 0, 0, 0, 0, 0});
  Open();
  Touch("m_StartButtonGrayScaleGroup");
  ASSERT_TRUE(Until([this] { return IsShown("ArenaMatchingPopup"); }));
  // Calls the delegate directly, in place of a message from the socket. Hero 9999 is the newcomer;
  // index 5 comes after five elites, so it belongs to support 0.
  TarnHandler::onReceiveSocketMessageDelegate(
      ArenaCmd::arenaUserInfo,
      Map{{"userInfo", ZU::Util::JsonDecode(R"({"uidUser": 9, "nickname": "Orla", "hero":
            {"9999": {"idHero": 9999, "level": 3, "index": 5}}})")}});
  // The message only queues a task, and it takes a frame to run it.
  Step(0.1);
  EXPECT_EQ(Text("m_EnemyName"), "Orla");
  EXPECT_EQ(Text("m_EnemySupports[0]/m_LevelText"), "3");
  EXPECT_TRUE(Until([] { return !TarnHandler::isRequesting(); }));
  // Gives the closing animation time to end, as its completion is what hides the popup.
  Step(3);
  EXPECT_FALSE(IsShown("ArenaMatchingPopup"));
}

TEST_F(ArenaPanelTest, SkillReportsAreUsedAgain) {
  TarnArenaBattleSkill skill;
  skill.AddSkillSplit(0, 7, Rec<TarnSkillSplit>::New());
  skill.AddSkillSplit(2, 7, Rec<TarnSkillSplit>::New());
  skill.AddBuffSkillSplit(1, 3, Rec<TarnSkillSplit>::New());
  skill.Clear();
  skill.AddSkillSplit(0, 8, Rec<TarnSkillSplit>::New());
  const Value sent = ZU::Util::JsonDecode(skill.ToString());
  // Clear empties the inner maps but keeps the outer keys: 0 is used again and 2 stays behind
  // empty, which makes two.
  EXPECT_EQ(sent.Find("results")->AsMap().size(), 2u);
  EXPECT_TRUE(sent.Find("results")->Find("2")->AsMap().empty());
  EXPECT_TRUE(sent.Find("buffResults")->isNull());

  TarnArenaBattleSkill received;
  received.UpdateValues(sent, true);
  EXPECT_EQ(received.results.at(0).at(8).size(), 1u);
}

}  // namespace
}  // namespace Tarn
