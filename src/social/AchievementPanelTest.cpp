/*
 * Plays the achievement panel, its lobby button and the report popup against a practice server.
 * Each test sets the account's state directly or by a touch, lets time pass with Step and then
 * checks what is on screen.
 */
#include "social/AchievementPanel.h"

#include "account/PlayerDataField.h"
#include "framework/Json.h"
#include "practice/World.h"
#include "records/TarnUserData.h"
#include "server/ServerTime.h"
#include "shell/ShellTest.h"
#include "social/AchievementLinker.h"
#include "ui/QXEffectItemManager.h"
#include "ui/SystemOverlayPopupManager.h"

namespace Tarn {
namespace {

// The account has level 1; the first step needs that.
constexpr const char* kTables = R"({
  "SettingWorld": {"b": {"Key": "DungeonMissionCoolTime", "Value": 7},
                   "c": {"Key": "MaxGold", "Value": 1000000},
                   "d": {"Key": "LimitMoneyAndResource", "Value": 1000000}},
  "Achievement": {
    "1": {"ID": 1, "AchievementType": 1, "RewardItemID": 11, "ClearVal_0": 1, "ClearVal_1": 5,
          "ClearVal_2": 9, "RewardItemVal_0": 100, "RewardItemVal_1": 200, "RewardItemVal_2": 300},
    "2": {"ID": 2, "AchievementType": 1, "AchievementIDForUnlock": 1, "RewardItemID": 11},
    "3": {"ID": 3, "AchievementType": 1, "RewardItemID": 11, "ClearVal_0": 4},
    "5": {"ID": 5, "AchievementType": 16, "IsMission": 1, "RewardItemID": 11, "ClearVal_0": 2,
          "ClearVal_1": 3, "ClearVal_2": 4, "RewardItemVal_0": 50}}})";

class AchievementPanelTest : public ShellTest {
 protected:
  AchievementPanelTest() {
    tables = kTables;
    texts = {{UITextEnum::COMMON_DUNGEON_MISSION_TIME_OVER, "Over"}};
    // The server's world gets the same tables as the client, so that both judge a step by the same
    // values.
    server.With([](auto& s) { Practice::Merge(s.world().tables, ZU::Util::JsonDecode(kTables)); });
  }
  void SetUp() override {
    ShellTest::SetUp();
    LogIn();
  }
};

// Achievement 1 goes from its first claim to completion, which also unlocks achievement 2, the row
// with index 1.
TEST_F(AchievementPanelTest, StepsAreRewardedOneByOne) {
  auto panel = Show<AchievementPanel>();
  panel->ShowPanelByManager({}, {});
  EXPECT_TRUE(IsShown("m_SubTabNotiObjs[0]"));
  EXPECT_FALSE(IsShown("m_DungeonMissionTab"));
  EXPECT_TRUE(IsShown("AchievementListItem[1]/m_LockObject"));
  EXPECT_EQ(Text("m_Text_Cost"), "100");

  const int32_t gold = AccountDataStore::instance()->user->gold;
  // At level 1 only the first step is reached, so this claims 100 gold.
  Touch("m_BtnReward");
  ASSERT_TRUE(Until([&] { return AccountDataStore::instance()->user->gold == gold + 100; }));
  // Leaving at once doesn't cost the row its amount.
  panel->UpdateUI();
  EXPECT_EQ(Player::Find("m_CostLinker")->localScale().y, 1);
  // Long enough for the pause of 1.2 seconds and the second of unfolding after it. The next step
  // needs level 5, hence no button and no badge.
  Step(3);
  EXPECT_EQ(Text("m_Text_Cost"), "200");
  EXPECT_FALSE(IsShown("m_BtnReward"));
  EXPECT_FALSE(IsShown("m_SubTabNotiObjs[0]"));
  // All three steps count as claimed now, which shows the clear flag and lifts the lock that
  // depends on this achievement.
  AccountDataStore::instance()->achievement.Set(1, 3);
  panel->UpdateUI();
  EXPECT_TRUE(IsShown("m_ClearFlag"));
  EXPECT_FALSE(IsShown("AchievementListItem[1]/m_LockObject"));
  EXPECT_EQ(server.complaints(), 0);
}

TEST_F(AchievementPanelTest, MissionsEnd) {
  // The missions began seven days ago less ten seconds, so ten seconds are left of the seven days
  // in the table.
  AccountDataStore::instance()->user->missionStartDate =
      TarnHandler::serverTime() - 7 * 86'400'000 + 10'000;
  auto panel = Show<AchievementPanel>();
  panel->ShowPanelByManager({}, {1});
  EXPECT_TRUE(IsShown("m_MissionEndTime"));
  EXPECT_EQ(Text("m_TextExpiredMissionTime"), "");
  // Two seconds past the end, the countdown has to give way to the expiry text without a call from
  // the test.
  Step(12);
  EXPECT_FALSE(IsShown("m_MissionEndTime"));
  EXPECT_EQ(Text("m_TextExpiredMissionTime"), "Over");
}

// Level 5 completes two steps at once: the second of achievement 1, which needs 5, and the first
// of achievement 3, which needs 4.
TEST_F(AchievementPanelTest, ANewStepIsAnnounced) {
  Show<QXEffectItemManager>();
  Show<SystemOverlayPopupManager>();
  Show<AchievementLinker>();
  EXPECT_TRUE(IsShown("m_ObjectNoti"));
  Datatable::Build::Change([] { Datatable::dtML.Edit()["Achievement.Name.3"] = "Second"; });
  // The first step is marked as claimed, so that the second is the one to be announced.
  AccountDataStore::instance()->achievement.Set(1, 1);
  AccountDataStore::instance()->user->level = 5;
  // Writing to the store's fields tells nobody, so the update is sent by hand.
  TarnHandler::updateUserDelegate(UserDataFlag::User);
  Step(1);
  EXPECT_EQ(Text("AchievementReportPopup/m_TitleText"), "Second");  // in place of the first
  EXPECT_FALSE(InputBlocker::isBlock());
  // Five seconds in all outlast the popup's animation of three.
  Step(4);
  EXPECT_FALSE(IsShown("AchievementReportPopup"));
}

}  // namespace
}  // namespace Tarn
