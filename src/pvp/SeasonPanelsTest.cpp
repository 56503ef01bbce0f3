/*
 * Drives the season panels through a practice server and reads back what the player would see.
 * Many tests set the same state twice, once in the client's records and once on the server,
 * because the panels draw from the former while the latter judges the requests. Time moves by
 * PassDays() followed by SyncServerTime(), or by Step() when a countdown has to run out on its
 * own. The last test needs no panel and checks the choice of a reward group directly.
 */
#include <algorithm>

#include "data/SettingData.h"
#include "data/base_guild_pvp/RankingRewards.h"
#include "pvp/ArenaPanel.h"
#include "pvp/DuelPanel.h"
#include "pvp/PvpDetailPanel.h"
#include "pvp/WorldBossPanel.h"
#include "pvp/WorldBossRewardListItem.h"
#include "records/DeviceRecords.h"
#include "records/DeviceSaveManager.h"
#include "records/RankingRecords.h"
#include "records/SeasonInfo.h"
#include "records/TarnUserData.h"
#include "records/WorldBossRecords.h"
#include "server/ServerTime.h"
#include "shell/SignedInTest.h"
#include "ui/BackButtonManager.h"

namespace Tarn {
namespace {

class SeasonPanelsTest : public SignedInTest {};

TEST_F(SeasonPanelsTest, ADuelNeedsHeroesThatAreNotBanned) {
  Show<BackButtonManager>();
  server.With([](auto& s) { s.PassDays(5); });  // the arena comes first
  TarnHandler::SyncServerTime(Practice::Call::Now());
  AccountDataStore::instance()->duelSeasonInfo->UpdateLogin({});
  const auto& season = *AccountDataStore::instance()->duelSeasonInfo;
  auto form = Rec<GameFormData>::New();
  // The only hero in the form is a banned one, so the touch on the start button below must not
  // send a request.
  form->idHeroes = {0, season.GetBannedHeroIDs()[0], 0, 0, 0};
  DeviceSaveManager::Inst()->SaveGameFormData(GameFormBattleType::Duel, 0, form, 0);
  auto panel = Open<DuelPanel>();
  EXPECT_EQ(Text("m_StartButtonRemainText"), "10 / 10");
  Touch("m_StartButtonGrayScaleGroup");
  EXPECT_FALSE(TarnHandler::isRequesting());

  // Each id that isn't banned overwrites the form, so the last such id of the four is the one that
  // plays. It takes the same slot as the banned hero did, and nothing else in the form differs.
  for (const int32_t id : {1001, 1002, 1003, 1004})
    if (!season.IsBannedHero(id)) form->idHeroes = {0, id, 0, 0, 0};
  panel->UpdateUI();
  Touch("m_StartButtonGrayScaleGroup");
  Wait();
  EXPECT_TRUE(IsShown("DuelMatchingPopup"));
  EXPECT_NE(Text("m_EnemyName"), "--");
  Input::BackKey();  // it has been paid
  Step(0.2);
  EXPECT_TRUE(IsShown("DuelMatchingPopup"));
  EXPECT_EQ(server.complaints(), 0);
}

TEST_F(SeasonPanelsTest, TheDailyRewardOfTheDuelIsForTheDuelsOfItsDay) {
  auto& user = *AccountDataStore::instance()->user;
  user.duelDailyRewardCount = 3;
  // The server gets the same three duels and a match time of now, which makes them duels of today.
  // After PassDays(1) they belong to yesterday, and the reward must be shown as not ready again.
  server.With([](auto& s) {
    Practice::Merge(s.game().Find(TarnHandler::GetUidUser())->user,
                    Map{{"duelDailyRewardCount", 3}, {"duelMatchTime", Practice::Call::Now()}});
  });
  Open<DuelPanel>();
  EXPECT_TRUE(IsShown("m_RewardReadyObject"));
  const int32_t cash = user.cash;
  Touch("OnClickRewardButton");
  Wait();
  EXPECT_GT(user.cash, cash);
  EXPECT_TRUE(Until([this] { return IsShown("m_RewardReceivedObject"); }));
  server.With([](auto& s) { s.PassDays(1); });
  TarnHandler::SyncServerTime(Practice::Call::Now());
  EXPECT_TRUE(Until([this] { return IsShown("m_RewardNotReadyObject"); }));
}

// The lobby renews it, too, and may be the first.
TEST_F(SeasonPanelsTest, TheNextSeasonOfTheArenaBeginsWithoutPoints) {
  const auto store = AccountDataStore::instance();
  store->user->arenaPoint = 300;
  server.With([](auto& s) {
    Practice::Merge(s.game().Find(TarnHandler::GetUidUser())->user, Map{{"arenaPoint", 300}});
  });
  // Client and server both stand at 300 points here, so the text can change later only because the
  // season was renewed.
  Open<ArenaPanel>();
  const std::string before = Text("m_PointText");
  server.With([](auto& s) { s.PassDays(7); });
  TarnHandler::SyncServerTime(Practice::Call::Now());
  // The test renews the season itself, in place of the lobby. The panel has to notice this from
  // the changed season id in CheckTime(), as it didn't start the renewal.
  store->arenaSeasonInfo->UpdateLogin({});
  EXPECT_TRUE(Until([&] { return Text("m_PointText") != before; }));
}

TEST_F(SeasonPanelsTest, ChestsOfTheWorldBoss) {
  auto& user = *AccountDataStore::instance()->user;
  user.worldBossCount = 1;
  auto panel = Open<WorldBossPanel>();
  EXPECT_TRUE(Until([this] { return IsShown("m_BossNameText"); }));
  EXPECT_TRUE(IsShown("m_EnableReceiveObject"));
  // Before the touch the chest is ready. After the answer the same item has to show that it was
  // received, which proves that the panel was drawn again.
  Touch("WorldBossBaseRewardItem[0]/OnClickItem");
  Wait();
  EXPECT_TRUE(IsShown("m_AlreadyReceiveObject"));
  panel->OnClickTabButton(1);
  EXPECT_EQ(Text("WorldBossRankingListItem/m_PointText"), "1,500,000");
  // The last tab is only opened. The check that follows makes sure that none of the requests up to
  // here upset the server.
  panel->OnClickTabButton(2);
  EXPECT_EQ(server.complaints(), 0);
}

TEST_F(SeasonPanelsTest, ALongRankingOpensAtTheOwnPlace) {
  const auto panel = Open<WorldBossPanel>();
  const auto store = AccountDataStore::instance();
  store->worldBossTotalRanking.clear();
  for (int32_t place = 1; place <= 300; ++place) {
    const auto player = Rec<TarnRankingData>::New();
    // Id and place are the same number, so every row is a different player. With 300 rows and an
    // own rank of 200, the own row lies far below the first ones and shows up only if the list
    // opens there.
    player->uidUser = player->ranking = place;
    store->worldBossTotalRanking.push_back(player);
  }
  store->worldBossUserTotalRanking->rank = 200;
  panel->OnClickTabButton(1);
  EXPECT_TRUE(IsShown("m_MyRankingObject"));
}

// It comes to the end of the results by itself, also when no other season is known.
TEST_F(SeasonPanelsTest, TheWorldBossPanelFollowsTheLastSeason) {
  auto& season = *AccountDataStore::instance()->worldBossSeasonInfo;
  // A refusal covers a single call, so it is set up again before each step. The panel thus never
  // learns of a new season and must go on with the dates it has.
  const auto refuse = [this] {
    server.With([](auto& s) { s.game().Refuse("worldBossSeasonInfo", "1"); });
  };
  const int64_t now = TarnHandler::serverTime();
  // The calculation ends WorldBossCalculateEnd minutes after endDate, so the subtraction puts that
  // moment 5 seconds ahead. With a setting of 10, endDate lies 595 seconds in the past. The
  // results follow at 10 seconds, and the two steps of 5 seconds reach one moment each.
  season.endDate = now + 5000 - Datatable::settingData->WorldBossCalculateEnd * 60000;
  season.boardPostDate = now + 10000;
  season.startDateNext = 0;
  refuse();
  Open<WorldBossPanel>();
  EXPECT_TRUE(IsShown("m_NowSeasonObject"));
  for (int i = 0; i < 2; ++i) {
    refuse();
    Step(5);
    Wait();
  }
  EXPECT_FALSE(IsShown("m_NowSeasonObject"));
  EXPECT_TRUE(IsShown("m_NextSeasonTitleText"));
}

TEST_F(SeasonPanelsTest, WhoWaitsForTheResultsSeesThem) {
  auto& season = *AccountDataStore::instance()->duelSeasonInfo;
  const int64_t now = TarnHandler::serverTime();
  // The season is over and resetDate is 5 seconds away, so the ranking tab has no rows yet. The
  // step of 6 seconds lets the countdown run out while the tab stays open. The rows must then
  // appear without another touch.
  season.startDate = 0, season.endDate = now;
  season.resetDate = now + 5000, season.boardPostDate = now + 60000;
  Open<DuelPanel>();
  Touch("m_TabButtonGroup/m_TabItems[1]");
  EXPECT_FALSE(IsShown("ArenaRankingListItem"));
  Step(6);
  Wait();
  EXPECT_TRUE(IsShown("ArenaRankingListItem"));
}

TEST_F(SeasonPanelsTest, ARankingThatWasRefusedIsAskedForAgain) {
  // Refuses the first request, so the panel opens without rows, then touches the ranking tab,
  // which has to ask a second time. The panel is destroyed at the end, so that the next round
  // can't find its cells or tabs.
  const auto check = [this](const char* command, const char* cell, const auto& open) {
    server.With([&](auto& s) { s.game().Refuse(command, "27007"); });
    const Ref<SceneObject> panel = open()->object();
    EXPECT_FALSE(IsShown(cell)) << command;
    Touch("m_TabButtonGroup/m_TabItems[1]");
    Wait();
    EXPECT_TRUE(IsShown(cell)) << command;
    DestroyNow(panel);
  };
  check("duelRanking", "ArenaRankingListItem", [this] { return Open<DuelPanel>(); });
  check("arenaRanking", "ArenaRankingListItem", [this] { return Open<ArenaPanel>(); });
  check("worldBossRanking", "WorldBossRankingListItem", [this] { return Open<WorldBossPanel>(); });

  server.With([](auto& s) { s.game().Refuse("pvpHeroRanking", "27007"); });
  Open<PvpDetailPanel>();
  // The ranking is on the first tab here, which is already open. Another tab is touched first, so
  // that coming back counts as a change.
  Touch("m_TabButtonGroup/m_TabItems[1]");
  Touch("m_TabButtonGroup/m_TabItems[0]");
  Wait();
  EXPECT_TRUE(IsShown("PvpRankingHeroListItem"));
}

TEST(RankingGroups, PlacesComeBeforeShares) {
  Datatable::RankingRewardDataGroup places, share;
  places.rewardGroup = 2, places.minRanking = 2, places.maxRanking = 10;
  share.rewardGroup = 3, share.rate = 0.1f;
  TarnUserRankingData place;
  // Rank 7 of 100 fits both groups: it lies within places 2 to 10, and 7% is within the share of
  // 10%. The group with places must win in either order of the list. Rank 0 means no place and
  // gives group 0.
  place.rank = 7, place.total = 100;
  EXPECT_EQ(WorldBossRewardListItem::MyGroup({{2, places}, {3, share}}, place), 2);
  EXPECT_EQ(WorldBossRewardListItem::MyGroup({{3, share}, {2, places}}, place), 2);
  place.rank = 0;
  EXPECT_EQ(WorldBossRewardListItem::MyGroup({{2, places}, {3, share}}, place), 0);
}

}  // namespace
}  // namespace Tarn
