/*
 * Checks how far the start of the game gets when services fail, and which phone notices are
 * scheduled. The fixture supplies small tables; the tests then call PlatformManager and read the
 * outcome back through Scheduled, which turns the pending notices into pairs of id and seconds.
 */
#include "shell/PlatformManager.h"

#include "platform/Notifications.h"
#include "platform/Plugins.h"
#include "platform/Services.h"
#include "records/TarnHeroData.h"
#include "server/ServerTime.h"
#include "shell/ShellTest.h"

namespace Tarn {
namespace {

using Platform::GiveAnswer;
using testing::ElementsAre;
using testing::IsEmpty;

class PlatformManagerTest : public ShellTest {
 protected:
  PlatformManagerTest() {
    tables = R"({"PushMsg": {"1": {"ID": 1}},
                 "Gather_Herb": {"1": {"ID": 1, "Time": 300}, "2": {"ID": 2, "Time": 600}},
                 "LocalPush": {"5": {"Key": 5, "Date": "2023-11-14 22:00:00"},
                               "6": {"Key": 6, "Date": "no date"},
                               "7": {"Key": 7, "Date": "2023-11-16 00:00:00"}}})";
  }
  std::vector<std::pair<int32_t, double>> Scheduled() {
    std::vector<std::pair<int32_t, double>> all;
    for (const auto& n : Platform::Notifications::Scheduled()) all.emplace_back(n.id, n.seconds);
    return all;
  }
};

TEST_F(PlatformManagerTest, TheStartGoesOnWhateverTheServicesSay) {
  auto platform = PlatformManager::Inst();
  // The error is in place before the frame runs, so the start meets a failed Init and must still
  // get as far as install attribution and a push token.
  GiveAnswer("plugin", "Init", Map{{"error", "broken"}});
  Step(0.1);
  EXPECT_TRUE(Platform::InstallAttribution::isStarted());
  EXPECT_NE(platform->GetPushToken(), "");
  GiveAnswer("plugin", "GetCountryCode", Map{{"error", "broken"}});
  EXPECT_EQ(platform->GetCountryCode(), "");
}

TEST_F(PlatformManagerTest, ThePhoneTellsWhenTheFirstHeroIsBack) {
  auto platform = PlatformManager::Inst();
  auto send = [](int32_t idHero, int32_t idHerb) {
    AccountDataStore::instance()->heroes.UpdateValues(
        Map{{std::to_string(idHero), Map{{"assign", Map{{"time", TarnHandler::serverTime()},
                                                        {"epType", EP_CATEGORY::GATHER_HERB},
                                                        {"idAssign", idHerb}}}}}},
        false);
  };
  platform->RegisterLocalPush(SETTING_PUSH::GATHER_COMPLETE);
  EXPECT_THAT(Scheduled(), IsEmpty());
  // Herb 2 takes 600 seconds and herb 1 takes 300, so hero 1002 is back first. One notice is
  // expected, after 300 seconds.
  send(1001, 2), send(1002, 1), send(1003, 2);
  platform->RegisterLocalPush(SETTING_PUSH::GATHER_COMPLETE);
  EXPECT_THAT(Scheduled(), ElementsAre(std::pair(1, 300)));
  // Registering again must not add a second notice.
  platform->RegisterLocalPush(SETTING_PUSH::GATHER_COMPLETE);
  EXPECT_EQ(Scheduled().size(), 1);
  platform->UnRegisterLocalPushALL();
  EXPECT_THAT(Scheduled(), IsEmpty());
}

TEST_F(PlatformManagerTest, DatedNoticesThatHavePassedAreLeftOut) {
  // Key 5 has a date already past on the test's clock and key 6 one that can't be read, which
  // leaves key 7.
  PlatformManager::Inst()->RegisterPublicLocalPushs();
  ASSERT_EQ(Scheduled().size(), 1);
  EXPECT_EQ(Scheduled()[0].first, 7);
}

}  // namespace
}  // namespace Tarn
