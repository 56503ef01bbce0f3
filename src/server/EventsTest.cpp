// What the server's events do to the account.
#include <gmock/gmock.h>

#include "account/AccountDataStore.h"
#include "data/SampleTables.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/SceneObject.h"
#include "framework/Global.h"
#include "practice/FrameLoop.h"
#include "practice/ScriptedServer.h"
#include "records/DeckInfo.h"
#include "records/GuildData.h"
#include "records/PvpLog.h"
#include "records/PvpSeasonInfo.h"
#include "records/RankingRecords.h"
#include "records/SeasonInfo.h"
#include "records/TarnBaseData.h"
#include "records/TarnEPBaseRaidData.h"
#include "records/TarnEPData.h"
#include "records/TarnEPPVPData.h"
#include "records/TarnHallData.h"
#include "records/TarnHeroData.h"
#include "records/TarnPlantLogData.h"
#include "records/TarnRewardData.h"
#include "records/TarnUserData.h"
#include "server/AccountRequests.h"
#include "server/BattleRequests.h"
#include "server/ClientHooks.h"
#include "server/CompetitionRequests.h"
#include "server/ExplorationRequests.h"
#include "server/GuildRequests.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"

namespace Tarn {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Gives each test a fresh world and a scripted server. The tests feed in events through Receive,
// then look at the store, at the flags the delegates raised and at the errors logged.
class EventsTest : public testing::Test {
 protected:
  void SetUp() override {
    ResetWorld();
    // Replaces the log sink for the length of a test: errors are kept in errors_, other levels are
    // dropped.
    oldSink_ = SetLogSink([this](LogLevel l, std::string_view text) {
      if (l == LogLevel::Error) errors_.push_back(std::string(text));
    });
    // The store comes before Init, since the event handlers write into
    // AccountDataStore::instance().
    SceneObject::Make("account")->Add<AccountDataStore>();
    Frame(0.02);
    TarnHandler::Init(server_.url());
    // Both delegates append to one list, in the order they fire. The list doesn't say which of the
    // two a number came from.
    TarnHandler::updateUserDelegate += Free([this](UserDataFlag f) { flags_.push_back(ToInt(f)); });
    TarnHandler::updateBaseDelegate += Free([this](BaseDataFlag f) { flags_.push_back(ToInt(f)); });
  }
  // The sink's lambda holds this, so the old sink has to be back before the fixture is destroyed.
  // Errors logged by ResetWorld still land in errors_.
  void TearDown() override {
    ResetWorld();
    SetLogSink(oldSink_);
  }
  Ref<AccountDataStore> store() { return AccountDataStore::instance(); }
  // Delivers events the way the game gets them, as the answer to a request, and runs frames until
  // that request has finished. A vector of pairs keeps their order and lets a name come twice, as
  // revengeRaid does below. The recorded requests are thrown away, so a later TakeRequests doesn't
  // find this one.
  void Receive(std::vector<std::pair<std::string, Value>> events) {
    server_.Answer("x", std::move(events));
    auto request = TarnHandler::Request(TarnHandler::GetUserHeaderString("req", "x"));
    EXPECT_TRUE(Practice::RunUntil([&] { return request->isFinish(); }));
    server_.TakeRequests();
  }
  // Hands over the flags and leaves the list empty, so a check sees just what came since the last
  // call.
  std::vector<int32_t> Flags() { return std::exchange(flags_, {}); }

  Practice::ScriptedServer server_;
  std::vector<int32_t> flags_;
  std::vector<std::string> errors_;
  LogSink oldSink_;
};

TEST_F(EventsTest, PartialUpdatesTouchOnlyWhatTheyBring) {
  Receive({{"user", Map{{"level", 3}, {"gold", 10}, {"item", Map{{"1", 2}, {"2", 7}}}}}});
  // One event gives one notification with its flags joined, not one for each part.
  EXPECT_THAT(Flags(), ElementsAre(ToInt(UserDataFlag::User | UserDataFlag::Item)));
  // modifyUser merges: item 1 goes from 2 to 5, item 2 stays at 7 and gold at 10.
  Receive({{"modifyUser", Map{{"item", Map{{"1", 5}}}}}});
  EXPECT_THAT(Flags(), ElementsAre(ToInt(UserDataFlag::Item)));
  EXPECT_EQ(store()->items.Get(1), 5);
  EXPECT_EQ(store()->items.Get(2), 7);
  EXPECT_EQ(store()->user->gold, 10);

  // The complete state drops what it lacks; a damaged part costs only itself.
  Receive({{"user", Map{{"level", 4}, {"hero", 5}, {"item", Map{{"2", 1}}}}}});
  // hero is a number here, so that key fails, its flag stays out and the error names it. Gold
  // isn't in the event and falls back to 0, and item 1 is gone.
  EXPECT_THAT(Flags(), ElementsAre(ToInt(UserDataFlag::User | UserDataFlag::Item)));
  EXPECT_EQ(store()->items.size(), 1);
  EXPECT_EQ(store()->user->gold, 0);
  EXPECT_EQ(store()->user->level, 4);
  EXPECT_THAT(errors_, testing::Contains(testing::HasSubstr("hero")));
}

TEST_F(EventsTest, TheTownAndItsRaids) {
  Receive({{"base", Map{{"darkether", 5},
                        {"hall", Map{{"level", 2}}},
                        {"lootingLog", Map{{"9", Map{{"reward", 1}}}}}}},
           {"baseRaidLog", Map{{"77", Map{{"reward", 3}}}}}});
  // The raid log in the same answer raises no notification of its own.
  EXPECT_THAT(Flags(), ElementsAre(ToInt(BaseDataFlag::Base | BaseDataFlag::Hall |
                                         BaseDataFlag::LootingLog)));
  Receive({{"modifyBase", Map{{"hall", Map{{"level", 3}}}, {"lootingLog", Map()}}}});
  // An empty lootingLog in a modifyBase is no change: its flag stays out and the one entry
  // remains.
  EXPECT_THAT(Flags(), ElementsAre(ToInt(BaseDataFlag::Hall)));
  EXPECT_EQ(store()->hall->level, 3);
  EXPECT_EQ(store()->lootingLogs.size(), 1);

  // Log 77 is known and gets its start time. 78 was not received before and brings no time; the
  // answer must still be handled to its end.
  Receive({{"revengeRaid", Map{{"uidBaseRaid", 77}, {"requestRevengeRaidTime", 1234}}},
           {"revengeRaid", Map{{"uidBaseRaid", 78}}}});
  EXPECT_EQ(store()->plantLogs.at(77)->epData->baseRaid->raidStartTime, 1234);

  // The revenge comes before the log it belongs to, and wrapped in modifyBase. The start time 5
  // must reach log 79 all the same.
  Receive({{"modifyBase",
            Map{{"revengeRaid", Map{{"uidBaseRaid", 79}, {"requestRevengeRaidTime", 5}}}}},
           {"baseRaidLog", Map{{"79", Map{{"reward", 3}}}}}});
  EXPECT_TRUE(store()->IsUpdateRevengeRaidInfo(79));
  EXPECT_EQ(store()->plantLogs.at(79)->epData->baseRaid->raidStartTime, 5);

  // Discards the flags of the receives above, so that the next check sees a single event.
  Flags();  // before it has begun
  const Map revenge{{"uidBaseRaid", 79}, {"requestRevengeRaidTime", nullptr}};
  Receive({{"modifyBase", Map{{"revengeRaid", revenge}}}});
  EXPECT_THAT(Flags(), ElementsAre(ToInt(BaseDataFlag::Base)));
}

TEST_F(EventsTest, RankingsCountPlaces) {
  // The rows carry points and no place, so the places have to be worked out on this side.
  const auto rows = [](std::initializer_list<int> points) {
    List list;
    for (int p : points) list.push_back(Map{{"point", p}});
    return list;
  };
  store()->pvpSeasonInfo->lastWeekRankRefresh = true;
  Receive({{"pvpHeroRanking", rows({700, 900, 500, 700})},
           {"beforePvpHeroRanking", List()},
           {"duelRanking", rows({5, 5, 9})}});
  std::vector<int32_t> ranks, places;
  for (auto& r : store()->pvpHeroRanking) ranks.push_back(r->rank);
  for (auto& r : store()->duelRanking) places.push_back(r->ranking);
  // By points the rows are 900, 700, 700, 500: the two that tie share place 2, and the next one is
  // 4th.
  EXPECT_THAT(ranks, ElementsAre(1, 2, 2, 4));
  // Duel rows are numbered straight through, so the two with 5 points don't share a place.
  EXPECT_THAT(places, ElementsAre(1, 2, 3));
  // Raised by hand above. This answer must lower it even though beforePvpHeroRanking comes empty.
  EXPECT_FALSE(store()->pvpSeasonInfo->lastWeekRankRefresh);
}

TEST_F(EventsTest, WhoTakesRevengeMeetsTheTeamOfToday) {
  // Both teams have one hero at index 0 and differ just in its id.
  const auto team = [](const char* idHero) {
    return Map{{"pvp", Map{{"uidPvpHeroLog", 5}, {"hero", Map{{idHero, Map{{"index", 0}}}}}}}};
  };
  Receive(
      {{"pvpHeroLog", Map{{"defenseLog", List{Map{{"_id", 5}}}}}}, {"revengePvpHero", team("1")}});
  Receive({{"revengePvpHero", team("2")}});
  const auto& heroes = store()->GetPvpDefenseLog(5)->epData->pvp->hero;
  // The second answer replaces the team. Had it been merged, heroes 1 and 2 would both be there.
  EXPECT_EQ(heroes.size(), 1);
  EXPECT_TRUE(heroes.contains(2));
}

// The screen that asked for it may be gone when the answer comes.
TEST_F(EventsTest, ANewSeasonBeginsCompletely) {
  // serverTime is in milliseconds and StartTimestamp in seconds. Season 4 thus starts right now,
  // and its ban group 1 bans hero 77.
  const auto now = static_cast<int32_t>(TarnHandler::serverTime() / 1000);
  Datatable::AddSampleTables(
      R"({"DuelHeroBan": {"1": {"GroupId": 1, "BannedHeroID_1": 77}},
          "ArenaDuelSeason": {"4": {"ArenaDuelType": 2, "Season": 4, "HeroBanGroup": 1,
                                    "StartTimestamp": )" +
      std::to_string(now) + "}}}");
  auto& duel = *store()->duelSeasonInfo;
  duel.idSeasonNext = 4;
  auto screen = ZU::GlobalManager::Inst();
  // Both routines are stopped right after their start, as when a screen closes. What the checks
  // below find can't depend on code that a routine would have run later, so the wait is for the
  // handler's requests and not for the routines.
  auto update = screen->StartRoutine(duel.UpdateLobby({}));
  auto pvpUpdate = screen->StartRoutine(store()->pvpSeasonInfo->UpdateLobby({}));
  update.Stop();
  pvpUpdate.Stop();
  EXPECT_TRUE(Practice::RunUntil([] { return !TarnHandler::isRequesting(); }));
  EXPECT_TRUE(duel.IsBannedHero(77));
  EXPECT_TRUE(store()->pvpSeasonInfo->newSeasonFlag);
}

TEST_F(EventsTest, DecksKnowTheirHeroes) {
  Rec<DeckInfo> deck;
  TarnHandler::deckInfoDelegate += Free([&](Rec<DeckInfo> d) { deck = d; });
  Receive(
      {{"duelDeckInfo", Map{{"deck", List{1002}}, {"hero", Map{{"1002", Map{{"level", 5}}}}}}}});
  ASSERT_TRUE(deck);
  // The payload holds no deck type; it follows from the event's name.
  EXPECT_EQ(deck->deckType, TargetUserDeckType::Duel);
  // The hero's own map has no id either. The record takes it from its key, 1002.
  EXPECT_EQ(deck->hero.at(1002)->idHero, 1002);
}

TEST_F(EventsTest, JoinRequestsGoToTheGuildChat) {
  // Static, so that the lambda can reach it without a capture. It outlives the test, hence the
  // clear.
  static std::vector<std::string> shown;
  shown.clear();
  ClientHooks::ShowGuildJoinRequest = [](const GuildReqUser& r) { shown.push_back(r._id); };
  Receive({{"guildInfo", Map{{"_id", "G"}, {"level", 3}}},
           {"guildReqUser", Map{{"5", Map{{"_id", "a"}}}, {"6", Map{{"msg", "no id"}}}}}});
  // Request 6 has no _id and isn't shown.
  EXPECT_THAT(shown, ElementsAre("a"));
  ClientHooks::ShowGuildJoinRequest = nullptr;
  EXPECT_EQ(TarnHandler::GetGuildID(), "G");
  // Null means no guild: evtGuildInfo passes on to ForgetGuild, and the join requests go with the
  // guild.
  Receive({{"guildInfo", nullptr}});
  EXPECT_EQ(TarnHandler::GetGuildID(), "");
  EXPECT_TRUE(store()->guildData->reqUser.empty());
}

TEST_F(EventsTest, RewardsLastUntilTheirRequestHasActed) {
  server_.Answer("a", {{"rewards", List{Map{{"type", "gold"}, {"id", 0}, {"value", 5}}}}});
  const auto send = [](const char* cmd) {
    return TarnHandler::Request(TarnHandler::GetUserHeaderString("req", cmd), true);
  };
  size_t shown = 0;
  // Counts inside the success action, the moment at which the reward still has to be there.
  send("a")->SetSuccessAction(Free([&] { shown = store()->rewards.size(); }));
  // Sent without waiting for a. The action of a must see its 1 reward first, and once b has
  // finished the list is empty.
  const auto next = send("b");
  EXPECT_TRUE(Practice::RunUntil([&] { return next->isFinish(); }));
  EXPECT_EQ(shown, 1);
  EXPECT_THAT(store()->rewards, IsEmpty());
}

TEST_F(EventsTest, WhatTheClientAsksUnaskedLeavesTheRewards) {
  store()->rewards.push_back(Rec<TarnRewardData>::New());
  // The list sends all nine before the first wait. doExtraBossCountReset, for one, passes
  // isClearReward = false to keep the reward.
  for (const auto& request : {TarnHandler::doRequestPvpHeroLog(), TarnHandler::doGetReqUser("a"),
                              TarnHandler::doWorldBossSeasonInfo(),
                              TarnHandler::doPvpHeroSeasonInfo(), TarnHandler::doArenaSeasonInfo(),
                              TarnHandler::doDuelSeasonInfo(), TarnHandler::doArenaSeasonReward(),
                              TarnHandler::doExtraBossCountReset(), TarnHandler::doGetServerTime()})
    EXPECT_TRUE(Practice::RunUntil([&] { return request->isFinish(); }));
  EXPECT_EQ(store()->rewards.size(), 1);
}

// A deck travels only when the server doesn't have it yet. What it refused, it doesn't have.
TEST_F(EventsTest, ResultsTakeTheirDeckAlongUntilTheServerHasIt) {
  // With a count of 3, saveDeck takes the first three entries, 0 included: 1001, 0, 1002. party
  // takes the whole deck but leaves out the 0: 1001, 1002, 9.
  const std::vector<int32_t> deck{1001, 0, 1002, 9};
  // Gives the parameters of the first request recorded since the last take, as JSON text. The text
  // is compared whole, so the order of the keys counts too.
  auto sent = [&](const Rec<QXRequest>& request) {
    EXPECT_TRUE(Practice::RunUntil([&] { return request->isFinish(); }));
    return ZU::Util::JsonEncode(*server_.TakeRequests().at(0).Find("param"));
  };
  server_.Answer("succEp", {}, "10001");
  // The first attempt is refused, so the second takes the deck along again and succeeds. From then
  // on the server has it, and failEp sends null for the same deck.
  for (int i = 0; i < 2; ++i)
    EXPECT_EQ(sent(TarnHandler::doSuccBattleEp(7, 2, 3, deck, DECK_TYPE::BATTLE_5, deck, 3)),
              R"({"idSearch":7,"epNum":2,"stageStar":3,"party":[1001,1002,9],)"
              R"("saveDeck":{"1":[1001,0,1002]}})");
  EXPECT_EQ(sent(TarnHandler::doFailBattleEp(7, 2, DECK_TYPE::BATTLE_5, deck, 3)),
            R"({"idSearch":7,"epNum":2,"saveDeck":null})");
  // The first of two goes well, the second one doesn't.
  server_.Answer("failEp", {}, "10001");
  // Both are under way together: 1001 is accepted, 1002 refused. The refused deck must not count
  // as known, so the next request brings 1002 again.
  TarnHandler::doResultRevengeRaid(0.5f, DECK_TYPE::BATTLE_5, {1001}, 1);
  sent(TarnHandler::doFailBattleEp(7, 2, DECK_TYPE::BATTLE_5, {1002}, 1));
  server_.TakeRequests();
  EXPECT_EQ(sent(TarnHandler::doFailBattleEp(7, 2, DECK_TYPE::BATTLE_5, {1002}, 1)),
            R"({"idSearch":7,"epNum":2,"saveDeck":{"1":[1002]}})");
  EXPECT_EQ(sent(TarnHandler::doResultRevengeRaid(true)), R"({"hpPercent":1,"saveDeck":null})");
  // Each deck type has its own key, 7 for this one. The float has to be written as 0.3 and not as
  // 0.300000011920929, its value as a double.
  EXPECT_EQ(sent(TarnHandler::doResultRevengeRaid(0.3f, DECK_TYPE::BASE_RAID, {1}, 1)),
            R"({"hpPercent":0.3,"saveDeck":{"7":[1]}})");
}

}  // namespace
}  // namespace Tarn
