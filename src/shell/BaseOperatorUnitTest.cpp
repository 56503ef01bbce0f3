// What happens to the game as a whole, from the first scene on.
#include "shell/BaseOperatorUnit.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/PlayerDataField.h"
#include "data/GameTime.h"
#include "engine/ScreenText.h"
#include "practice/ScriptedServer.h"
#include "records/SeasonInfo.h"
#include "records/TarnClientData.h"
#include "records/TarnUserData.h"
#include "records/WorldBossRecords.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"
#include "server/TownRequests.h"
#include "shell/MainUI.h"
#include "shell/SceneLoadingHandler.h"
#include "shell/WholeGameTest.h"

namespace Tarn {
namespace {

using BaseOperatorUnitTest = WholeGameTest;

// Two frames put the restart in the middle of the load. If it didn't wait, LoadLevel_Async would
// refuse the splash scene and the title's button would never appear.
TEST_F(BaseOperatorUnitTest, ARestartWaitsForTheSceneThatIsLoading) {
  BaseOperatorUnit::instance()->LoadLevel_Async(PlaySceneType::Base, false);
  Practice::RunFrames(2);
  BaseOperatorUnit::RestartApp();
  Play({"touch OnClickBtn_TouchScreen", "expect Choose a name"});
}

// The second load begins as soon as the first is done, when the first may still be about to take
// its loading screen away. That mustn't uncover the second scene: the screen has to be there after
// 10 frames and gone after 40.
TEST_F(BaseOperatorUnitTest, ASceneThatIsLeftAtOnceStaysBehindTheLoadingScreen) {
  const auto app = BaseOperatorUnit::instance();
  const auto screen = FindInScene<SceneLoadingHandler>()->object()->Find("m_CanvasGroup");
  for (const auto scene : {PlaySceneType::Base, PlaySceneType::Lobby}) {
    app->LoadLevel_Async(scene, false);
    ASSERT_TRUE(Practice::RunUntil([&] { return app->IsLoaded(); }));
  }
  Practice::RunFrames(10);
  EXPECT_TRUE(screen->active());
  Practice::RunFrames(30);
  EXPECT_FALSE(screen->active());
}

// The request of doGetBase gets no answer while the scene loads. Two seconds later the notice must
// be readable, so a change of scene may not swallow it.
TEST_F(BaseOperatorUnitTest, ASceneThatStillWaitsForTheServerSaysSo) {
  BaseOperatorUnit::instance()->LoadLevel_Async(PlaySceneType::Lobby, false);
  server.listener().Misbehave(Practice::Fault::Silent, 10);  // the scene may ask, too
  TarnHandler::doGetBase();
  Play({"wait 2", "expect One moment"});
}

// Advance lets time pass, however much, and must not raise the alarm. Jump sets the clock alone,
// and 100 back is enough for it.
TEST_F(BaseOperatorUnitTest, OnlyAClockThatWasSetStartsTheGameAgain) {
  // After a long pause the answers are lost until the player asks for them once more.
  server.listener().Misbehave(Practice::Fault::Cut, 3, "/game");
  Platform::Clock::Advance(3600);
  Play({"expect The server can't be reached."});
  Platform::Clock::Advance(100);
  Play({"touch OK", "wait 60", "touch FoldGroupButton"});
  // Looked for only after the requests have gone through again, since it is the answers that could
  // have led to a wrong alarm.
  EXPECT_EQ(ScreenText().find("clock"), std::string::npos);

  Platform::Clock::Jump(-100);
  Play({"expect The phone's clock was changed."});
}

// The stock is empty and its next refill is due exactly at the time to which the server clock is
// then set. With the server silent, the two tokens can only come from the client's own count.
TEST_F(BaseOperatorUnitTest, ANewDayBringsTokensWhateverIsShown) {
  const auto store = AccountDataStore::instance();
  store->user->dailyDungeonToken.count = 0;
  store->user->dailyDungeonToken.time = Util::GetNextDayServerTime();
  store->UpdateAccountInfo();
  server.listener().Misbehave(Practice::Fault::Silent, 10);  // an answer would bring them, too
  TarnHandler::SyncServerTime(Util::GetNextDayServerTime());
  Practice::RunFrames(60);
  EXPECT_EQ(PlayerDataStore::PlayerData.DailyDungeonToken, 2);
}

TEST_F(BaseOperatorUnitTest, ASeasonThatTheServerDoesNotKnowIsAskedForOnce) {
  Practice::ScriptedServer forgetful;
  TarnHandler::Init(forgetful.url());
  auto& season = *AccountDataStore::instance()->worldBossSeasonInfo;
  const auto ui = FindInScene<MainUI>();
  // Shows the main screen anew with a season that ends resultIn from now, or has ended if that is
  // negative, and counts the questions about it.
  const auto visit = [&](int64_t resultIn) {
    season.idSeason = 7, season.startDateNext = season.endDate = 0;
    // With endDate at 0, seasonCalcEndDate gives only what it adds to that date. Taking this off
    // puts the calculated end, not endDate itself, at the wanted time.
    season.endDate = TarnHandler::serverTime() + resultIn - season.seasonCalcEndDate();
    // Off and on again makes the screen start as if it had just been opened. The 300 frames have
    // to outlast the 1000 of the second visit, so that the season ends while it is watched.
    ui->SetEnabled(false);
    ui->SetEnabled(true);
    Practice::RunFrames(300);
    const auto commands = forgetful.TakeCommands();
    EXPECT_EQ(std::ranges::count(commands, "worldBossSeasonReward"), 1);  // of the last one
    return std::ranges::count(commands, "worldBossSeasonInfo");
  };
  EXPECT_EQ(visit(-1000), 1);
  EXPECT_EQ(visit(1000), 2);  // and once more when it ends
}

// The same button is pressed twice: first with no season, which gives only a message, then with
// one that has just ended.
TEST_F(BaseOperatorUnitTest, ResultsOfDuelsAreShownWhileTheArenaIsOn) {
  const auto store = AccountDataStore::instance();
  store->clientData->isOpenArena = true;
  const auto ui = FindInScene<MainUI>();
  ui->OnClickBtnDuel();
  Play({"expect There is no season now."});
  auto& season = *store->duelSeasonInfo;
  // The season is over now, but its board stays up for another 3600000 ms, one hour. Within that
  // time the ranking must be shown instead of the message.
  season.endDate = season.resetDate = TarnHandler::serverTime();
  season.boardPostDate = season.endDate + 3600000;
  ui->OnClickBtnDuel();
  Play({"expect Ranking shown for"});
}

}  // namespace
}  // namespace Tarn
