/*
 * These tests drive one AccountDataStore, reached through store(), and compare what it returns,
 * stores and announces. Game tables are given as small JSON samples and settings are set per test,
 * so the expected numbers can be worked out from the test itself. Hooks that would show something
 * are replaced by lambdas that record their arguments. The upload test talks to a scripted server,
 * whose answers must be queued before the call that uses them. Several tests go through steps on
 * the same store, so their order is part of the test.
 */
#include "account/AccountDataStore.h"

#include <gmock/gmock.h>

#include "account/AccountHooks.h"
#include "account/AccountTest.h"
#include "account/PlayerDataField.h"
#include "data/Datatable.h"
#include "data/world/QuestTables.h"
#include "practice/FrameLoop.h"
#include "practice/Replaced.h"
#include "practice/ScriptedServer.h"
#include "records/CraftItemData.h"
#include "records/HotTimeBuff.h"
#include "records/TarnAreaData.h"
#include "records/TarnClientData.h"
#include "records/TarnEPData.h"
#include "records/TarnHeroData.h"
#include "records/TarnRewardData.h"
#include "records/TarnStageLogData.h"
#include "records/TarnUserData.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"

namespace Tarn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

// ----- rewards -----

struct RewardTest : AccountTest {
  static Rec<TarnRewardData> Reward(const char* type, int32_t id, int32_t value) {
    return Rec<TarnRewardData>::New(type, id, value);
  }
  // Flattens each reward to "type id value", so that one comparison covers order, ids and amounts.
  static std::vector<std::string> Texts(const std::vector<Rec<TarnRewardData>>& rewards) {
    std::vector<std::string> texts;
    for (const auto& r : rewards)
      texts.push_back(r->type + ' ' + std::to_string(r->id) + ' ' + std::to_string(r->value));
    return texts;
  }
};

// Of 300 withheld gold, the first reward uses 200 and vanishes, and the second loses the other 100
// of its 500. The ether keeps 150 - 100 = 50, cashRed has nothing withheld, and gold of value 0 is
// refused. The ids 11, 13 and 18 were filled in from the types.
TEST_F(RewardTest, WhatWasWithheldIsTakenOffTheRewards) {
  store()->AddMaxOverReward(Reward("gold", 0, 300));
  store()->AddLimitOverReward(Reward("ether", 0, 100));
  for (const auto& [type, value] :
       {std::pair{"gold", 200}, {"gold", 500}, {"ether", 150}, {"cashRed", 7}, {"gold", 0}})
    store()->AddReward(Reward(type, 0, value));
  EXPECT_THAT(Texts(store()->rewards), ElementsAre("gold 11 400", "ether 13 50", "cashRed 18 7"));
  // A used-up entry is erased, not kept at zero.
  EXPECT_TRUE(store()->maxOverRewards.empty());
  store()->ClearReward();
  EXPECT_EQ(store()->GetRewardDataCount(), 0);
}

TEST_F(RewardTest, WhatWentToTheMailboxIsSaid) {
  std::vector<Rec<TarnRewardData>> said;
  // The lambda holds a reference to the list, so the list is declared first and outlives the
  // replacement.
  Practice::Replaced<decltype(AccountHooks::ShowRewardMessage)> message{
      AccountHooks::ShowRewardMessage, Free([&](Rec<TarnRewardData> r) { said.push_back(r); })};
  Datatable::AddSampleTables(
      R"({"ItemBase": {"7": {"ID": 7, "Type": 10}, "8": {"ID": 8, "Type": 3}}})");
  // All three enter the store, but only item 7, whose table type is 10, is announced.
  for (const auto& reward : {Reward("item", 7, 1), Reward("item", 8, 1), Reward("core", 7, 1)})
    store()->AddReward(reward);
  EXPECT_THAT(Texts(said), ElementsAre("item 7 1"));
}

// Gold with id 0 becomes item 11 and merges with the 50 of that item, while experience for hero 11
// stays apart. The level-up and the arena point of value 0 are left out of the list, the
// inscription of value 0 is not. The core gets id 99 in place of 0.
TEST_F(RewardTest, TheDisplayListAddsUpWithoutChangingTheRewards) {
  for (const auto& reward :
       {Reward("gold", 0, 100), Reward("item", 11, 50), Reward("hero", 7, 1),
        Reward("levelUp", 0, 1), Reward("arenaPoint", 0, 0), Reward("inscription", 7, 0),
        Reward("core", 0, 1), Reward("heroExp", 11, 300)})
    store()->AddReward(reward);
  // The second round would show "gold 11 200" if the sum were kept in the stored record.
  for (int i = 0; i < 2; ++i)
    EXPECT_THAT(
        Texts(store()->GetIntegratedRewardDataList()),
        ElementsAre("hero 7 1", "inscription 7 0", "core 99 1", "gold 11 150", "heroExp 11 300"));
  // Left out of the display list, yet still in the store.
  EXPECT_TRUE(store()->GetRewardByType("levelUp"));
}

// ----- costs and caps -----

struct CostTest : AccountTest {
  // Declared before the replacements that write to it, so it is built before them and destroyed
  // after them.
  std::vector<std::string> said_;
  Practice::Replaced<decltype(AccountHooks::ShowPopup)> popup_{
      AccountHooks::ShowPopup,
      Free([this](const AccountHooks::Popup& p) { said_.push_back(p.alias); })};
  Practice::Replaced<decltype(AccountHooks::ShowNotEnoughItemMessage)> message_{
      AccountHooks::ShowNotEnoughItemMessage,
      Free([this](int32_t id) { said_.push_back(std::to_string(id)); })};
  Practice::Replaced<decltype(AccountHooks::CheckTrigger)> trigger_{
      AccountHooks::CheckTrigger, Free([this](EVENT_TRIGGER) { said_.push_back("trigger"); })};
};

// Both kinds of gold count together: 60 + 40 pays for 100 but not for 101. The trigger is heard
// for missing gold even when no message was asked for, and after the popup when one was. Item 5001
// is short as well, but silently.
TEST_F(CostTest, ShortagesAreShownWhenAskedFor) {
  store()->user->gold = 60;
  store()->user->rGold = 40;
  store()->items.Set(5000, 2);
  struct {
    int32_t idItem, cost;
    bool isShown, isEnough;
    std::vector<std::string> said;
  } cases[] = {
      {11, 100, true, true, {}},    {11, 101, false, false, {"trigger"}},
      {12, 0, true, true, {}},      {11, 101, true, false, {"notenoughgold", "trigger"}},
      {13, 1, true, false, {"13"}}, {5000, 3, true, false, {"5000"}},
      {5000, 2, true, true, {}},    {15, 1, true, false, {"notenoughdungeontoken"}},
      {5001, 1, false, false, {}},
  };
  for (const auto& c : cases) {
    // Each case must start with an empty record, since the hooks only append.
    said_.clear();
    EXPECT_EQ(store()->CheckEnoughCostType(c.idItem, c.cost, c.isShown), c.isEnough) << c.idItem;
    EXPECT_EQ(said_, c.said) << c.idItem;
  }
  // Refused although the cost is 0: the end marker is no resource to pay with.
  EXPECT_FALSE(store()->CheckEnoughCostType(RESOURCE::ENDINDEX, 0, true));
  // The two amounts add up to 4,000,000,000, beyond the range of int32_t, so the sum has to be
  // formed in a wider type.
  store()->user->gold = store()->user->rGold = 2'000'000'000;
  EXPECT_TRUE(store()->CheckEnoughCostType(11, 2'000'000'001, false));
}

// With 999 gold, still below the maximum of 1000, a receipt of 500 fits although it leads to 1499.
// At 1000 not even 1 fits, and 999 + 1002 = 2001 breaks the hard limit of 2000. For item 5000, 30
// + 60 stays within 100, but a base of 60 makes it 150.
TEST_F(CostTest, OneReceiptMayPassTheSoftMaximumButNotTheHardOne) {
  SetSetting("MaxGold", 1000);
  SetSetting("LimitMoneyAndResource", 2000);
  SetSetting("LimitNumPerItem", 100);
  store()->items.Set(5000, 30);
  struct {
    int32_t idItem, have, base, count;
    bool fits;
  } cases[] = {{11, 999, 0, 500, true}, {11, 1000, 0, 1, false},  {11, 999, 0, 1002, false},
               {5000, 0, 0, 60, true},  {5000, 0, 60, 60, false}, {1, 0, 0, 9999, true},
               {99, 0, 0, 1, true}};
  for (const auto& c : cases) {
    // The check takes the gold on hand from the displayed data, so that is what each case sets.
    PlayerDataStore::PlayerData.Gold = c.have;
    EXPECT_EQ(store()->IsEnableReceiveItemMaxValue(c.idItem, c.base, c.count, false, false), c.fits)
        << c.idItem << ' ' << c.have;
  }
}

// ----- values on display -----

struct Shown : Entity, IPlayerDataField {
  std::string text;
  void UpdateData(PlayerDataFieldType type, const std::string& data) override {
    text += data + ';';
    // Leaves from inside its own notification, so the sender must cope with its list of callbacks
    // changing while it calls them.
    if (leaves) PlayerDataStore::UnregistCallback(type, this);
  }
  bool leaves = false;
};

// Registering through PlayerDataStore reports the current value at once; registering through
// PlayerData doesn't, so b first hears 1,234,567 and then leaves. Setting 999 again reports
// nothing.
TEST_F(AccountTest, WidgetsHearOfChangesOnly) {
  auto& shown = PlayerDataStore::PlayerData;
  Shown a, b;
  b.leaves = true;
  shown.Gold = 999;
  PlayerDataStore::RegistCallback(PlayerDataFieldType::Gold, &a);
  PlayerDataStore::PlayerData.RegistCallback(PlayerDataFieldType::Gold, &b);
  shown.Gold = 999;
  shown.Gold = 1234567;
  shown.Gold = -5;
  EXPECT_EQ(a.text, "999;1,234,567;-5;");
  EXPECT_EQ(b.text, "1,234,567;");
  // Here b leaves during the call that registering itself makes.
  PlayerDataStore::RegistCallback(PlayerDataFieldType::Energy, &b);
  b.text.clear();
  PlayerDataStore::RegistCallback(PlayerDataFieldType::Energy, &a);
  // Drops the report made on registering, so that only the effect of the new maximum is compared.
  a.text.clear();
  shown.MaxEnergy = 60;
  EXPECT_EQ(a.text, "0;") << "a maximum tells the widgets of its value";
}

// ----- the map -----

TEST_F(AccountTest, AreasOpenOneAfterTheOther) {
  // Area 2 and dungeon area 50 name area 1 as their condition, and 11 is area 1 at the higher
  // difficulty. Id 99 has no row, to check that unknown ids are refused.
  Datatable::AddSampleTables(R"({"Search_Area": {
      "1": {"ID": 1, "Area": 1}, "2": {"ID": 2, "Area": 2, "SearchIDForUnlock": 1},
      "3": {"ID": 3, "Area": 3}, "11": {"ID": 11, "Area": 1, "Difficulty": 1},
      "50": {"ID": 50, "Area": 9, "DungeonID": 5, "SearchIDForUnlock": 1}}})");
  SetSetting("OpenedAreaNormal", 2);
  SetSetting("OpenedAreaHard", 1);
  const auto possible = [&] {
    std::vector<int32_t> ids;
    for (int32_t id : {1, 2, 3, 11, 50, 99})
      if (store()->IsPossibleUnlockArea(id)) ids.push_back(id);
    return ids;
  };
  // At first only area 1 can be opened. Once it is there and flagged as cleared, it drops out
  // itself and makes room for 2, 11 and 50.
  EXPECT_THAT(possible(), ElementsAre(1));
  store()->areas.UpdateValues(Json(R"({"1": {"count": 7, "eps": {"4": {"category": 14}}}})"), true);
  store()->clientData->UpdateValues(Json(R"({"areaClearFlags": {"1": {}}})"), false);
  EXPECT_THAT(possible(), ElementsAre(2, 11, 50));

  store()->user->idSearchLast = 1;
  EXPECT_EQ(store()->GetCurrentAreaSearchCount(), 7);
  // The JSON holds only a category, so both numbers must come from the keys under which the record
  // lies.
  EXPECT_EQ(store()->GetAreaEP(1, 4)->idSearch, 1);
  EXPECT_EQ(store()->GetAreaEP(1, 4)->epNum, 4);
  // Asking marks the category as found, so the same question gets another answer the second time.
  EXPECT_TRUE(store()->IsCheckFirstFindEP(EP_CATEGORY::NPC));
  EXPECT_FALSE(store()->IsCheckFirstFindEP(EP_CATEGORY::NPC));
  EXPECT_FALSE(store()->GetAreaEP(2, 4));
  // A stage without a log gives -1, which can't be taken for zero stars.
  EXPECT_EQ(store()->GetStageStar(1, 100), -1);
  EXPECT_EQ(store()->areas.size(), 1) << "questions add nothing";
}

// ----- heroes -----

TEST_F(AccountTest, CraftsForAllEmptySlots) {
  // One 10 takes two 11 and 5 gold, and each 11 takes three 12 and 1 gold. That makes six 12 and 7
  // gold in all, exactly the gold the hero's owner has at first.
  Datatable::AddSampleTables(R"({
      "HeroData": {"1": {"HeroID": 1, "ItemTreeID": 1}},
      "EquipTree": {"1": {"ID": 1, "TreeID": 1, "Rank": 1, "Item_0": 10, "Item_1": 20, "Item_2": 20,
                          "Item_3": 30, "Item_4": 40, "Item_5": 40}},
      "ItemBase": {"10": {"ID": 10, "MaterialID": 11, "MaterialNum": 2, "GoldForCraft": 5},
                   "11": {"ID": 11, "MaterialID": 12, "MaterialNum": 3, "GoldForCraft": 1},
                   "12": {"ID": 12}, "20": {"ID": 20}, "30": {"ID": 30, "Level": 9},
                   "40": {"ID": 40, "MaterialID": 12, "MaterialNum": 3}}})");
  auto hero = Rec<TarnHeroData>::New();
  hero->idHero = hero->rank = hero->level = 1;
  store()->user->gold = 7;
  store()->items.UpdateValues(Json(R"({"12": 10, "20": 1})"), true);
  // Keeps the order of the list, in which materials come before what is made of them.
  const auto crafts = [&] {
    std::vector<std::pair<int32_t, int32_t>> list;
    for (const auto& c : store()->GetCraftItemListForEquipItemAll(hero))
      list.push_back({c.idItem, c.count});
    return list;
  };
  // 20 is owned once and can't be made, 30 is for higher levels, and 12 is enough for one 40.
  EXPECT_THAT(crafts(), ElementsAre(Pair(11, 2), Pair(10, 1), Pair(40, 1)));
  // One gold short, 10 is given up whole and uses no materials. All ten 12 are then free for both
  // 40, which need six.
  store()->user->gold = 6;
  EXPECT_THAT(crafts(), ElementsAre(Pair(40, 1), Pair(40, 1)));
}

// ----- quests -----

struct QuestTest : AccountTest {
  QuestTest() {
    Datatable::AddSampleTables(R"({
        "SubQuest": {"1": {"ID": 1, "ObjType": 10, "ObjTarget_0": 101, "ObjNumber_0": 1,
                           "ObjTarget_1": 102, "ObjNumber_1": 1},
                     "2": {"ID": 2, "ObjType": 1, "ObjTarget_0": 7, "ObjNumber_0": 3},
                     "3": {"ID": 3, "ObjType": 3, "ObjNumber_0": 2}},
        "DailyQuest": {"9": {"ID": 9, "ObjType": 1, "ObjNumber_0": 4, "SearchType": 3}},
        "Search_Area": {"1": {"ID": 1, "Area": 1}, "5": {"ID": 5, "DungeonID": 2}}})");
    // The daily quest 9 runs in the same dictionary as the other three.
    store()->subQuests.UpdateValues(Json(R"({"1": 1, "2": 1, "3": 1, "9": 1})"), true);
    store()->user->idSearchLast = 1;
  }
  std::string Counters() { return store()->clientData->subQuestData.ToString(); }
};

// Stage 102 is the second target of quest 1, hence val1. The same stage again changes nothing, as
// that objective is full, and five kills count as 3 of 3. One of two objectives makes 50 percent.
TEST_F(QuestTest, CountsUpToTheObjective) {
  store()->UpdateSubQuestAction(QUEST_OBJECTIVE::CLEAR_STAGE, 102, 1);
  EXPECT_TRUE(store()->IsUpdateQuest());
  EXPECT_FALSE(store()->UpdateSubQuestRoutine(QUEST_OBJECTIVE::CLEAR_STAGE, 102, 1));
  // The number of heroes isn't counted by events: it is read from the heroes owned, as the check
  // of quest 3 below shows, where three heroes count as 2 of 2.
  EXPECT_FALSE(store()->UpdateSubQuestRoutine(QUEST_OBJECTIVE::HERO_NUMBER, 0, 1));
  store()->UpdateSubQuestAction(QUEST_OBJECTIVE::KILL_MONSTER, 7, 5);
  EXPECT_EQ(Counters(), R"({"1":{"val0":0,"val1":1,"val2":0},"2":{"val0":3,"val1":0,"val2":0}})");
  EXPECT_TRUE(store()->IsCompleteSubQuest(2));
  EXPECT_EQ(store()->GetTotalProgressValue(1), 50);
  store()->heroes.UpdateValues(Json(R"({"1": {}, "2": {}, "4": {}})"), true);
  EXPECT_EQ(store()->GetQuestCurrentValue(3, 0), 2);

  // Of these two searches only the first counts towards quest 9, because the second takes place in
  // a dungeon.
  store()->UpdateDailyQuestAction(DAILY_QUEST_OBJECTIVE::COUNT_SEARCH, 1, 0);
  store()->idSearchCurrent = 5;  // a dungeon
  store()->UpdateDailyQuestAction(DAILY_QUEST_OBJECTIVE::COUNT_SEARCH, 1, 0);
  EXPECT_EQ(store()->GetDailyQuestProgressValue(9), 1);
}

TEST_F(QuestTest, ReportsWhatHasChangedSinceItWasShown) {
  // The first call returns nothing and only sets the state to compare with.
  EXPECT_TRUE(store()->CheckSubQuestUpdate().empty());
  store()->UpdateSubQuestAction(QUEST_OBJECTIVE::KILL_MONSTER, 7, 2);
  auto updates = store()->CheckSubQuestUpdate();
  // Every running quest has an entry, changed or not, so index 1 is quest 2. The assertion stops
  // the test before it reads past the end of a shorter list.
  ASSERT_EQ(updates.size(), 4u);
  EXPECT_EQ(updates[1].currentCounts[0], 2);
  EXPECT_EQ(updates[1].objectiveCounts[0], 3);
  EXPECT_FALSE(updates[1].IsCompleteObject(0));
  // The counts are what was added since the previous call, so two kills are reported once and then
  // give 0.
  EXPECT_EQ(store()->CheckSubQuestUpdate()[1].currentCounts[0], 0);
}

TEST_F(QuestTest, ALoginKeepsVictoriesThatTheServerKnows) {
  // Both stages are counted as won here, but the logs below know only stage 101. The login
  // therefore keeps val0 and resets val1.
  store()->clientData->subQuestData.UpdateValues(Json(R"({"1": {"val0": 1, "val1": 1}})"), true);
  store()->stageLogs.UpdateValues(Json(R"({"5": {"stage": {"101": {"stageStar": 1}}}})"), true);
  store()->ValidateQuest({});
  EXPECT_EQ(Counters(), R"({"1":{"val0":1,"val1":0,"val2":0}})");
}

TEST_F(QuestTest, CountersGoUpAgainAfterAFailedUpload) {
  Practice::ScriptedServer server;
  TarnHandler::Init(server.url());
  int ends = 0;
  // Waits for the callback of this one upload by comparing with the count before it. The callback
  // has to come even if nothing is sent or the server refuses.
  const auto upload = [&] {
    const int before = ends;
    store()->RunQuestClientDataUpdate(Free([&] { ++ends; }));
    return Practice::RunUntil([&] { return ends > before; });
  };
  EXPECT_TRUE(upload());
  EXPECT_THAT(server.TakeCommands(), ElementsAre()) << "nothing was counted";
  store()->UpdateSubQuestAction(QUEST_OBJECTIVE::KILL_MONSTER, 7, 1);
  server.Answer("setClientData", {}, "1");
  EXPECT_TRUE(upload());
  // The refused upload leaves the counters marked as changed, so the next call sends them again.
  EXPECT_TRUE(store()->IsUpdateQuest());
  server.Answer("setClientData", {});
  EXPECT_TRUE(upload());
  EXPECT_FALSE(store()->IsUpdateQuest());
  // Two commands for three uploads: the first had nothing to send.
  EXPECT_THAT(server.TakeCommands(), ElementsAre("setClientData", "setClientData"));

  // A login drops the counters of quests that have ended, and goes on after a refusal.
  store()->subQuests.UpdateValues(Json(R"({"2": null})"), false);
  // Quest 901 isn't running, so its counter must go at the login, like that of quest 2, which has
  // just been removed.
  store()->clientData->dailyQuestData.UpdateValue(901, Map{{"val0", 2}});
  server.Answer("setClientData", {}, "1");
  store()->ValidateQuest(Free([&] { ++ends; }));
  // Three uploads and this login make four callbacks.
  EXPECT_TRUE(Practice::RunUntil([&] { return ends == 4; }));
  EXPECT_EQ(Counters(), "{}");
  EXPECT_TRUE(store()->clientData->dailyQuestData.empty());
}

// ----- hot-time buffs -----

struct BuffTest : AccountTest {
  BuffTest() {
    Datatable::AddSampleTables(R"({"BuffEvent": {"11": {"ID": 11}}})");
    // A buff counts as reserved during the hour before it starts.
    SetSetting("HotTimeReservationTime", 60);
  }
  // The times of day carry a date far from the periods used in the tests, so only their clock part
  // may matter. The two are written in different formats, and both have to be understood.
  void Add(int32_t id, int32_t allDay, int64_t start, int64_t end, std::string key = "11") {
    store()->GenerateBuffEvent(Json(
        R"({"_id":)" + std::to_string(id) + R"(,"allDayType":)" + std::to_string(allDay) +
        R"(,"startTime":"2020-01-01T18:00:00.000Z","endTime":"2020-01-01 20:00:00","startDate":)" +
        std::to_string(start) + R"(,"endDate":)" + std::to_string(end) +
        R"(,"buff":[{"buff_key":)" + key + R"(,"buff_value":0.1}]})"));
  }
  static constexpr auto kCost = BUFF_EVENT::SEARCH_COST;
};

TEST_F(BuffTest, DailyWindowsFollowTheServersClock) {
  // The period begins at the server's midnight, nine hours before that of UTC.
  TarnHandler::SetTimeOffset(9 * kHour);
  // Day 10 begins for the server nine hours before it does in UTC.
  const int64_t midnight = 10 * kDay - 9 * kHour;
  SetTime(midnight - kDay);
  Add(1, 0, midnight, midnight + 3 * kDay);
  // Times are counted from the server's midnight. The window includes its start at 18:00 and
  // excludes its end at 20:00. A buff that runs is no longer reserved, and 19:00 on the fourth day
  // lies outside the three-day period.
  struct {
    int64_t at;
    bool isOn, isSoon;
  } cases[] = {{-kHour, false, false},
               {17 * kHour - 1, false, false},
               {17 * kHour + 1, false, true},
               {18 * kHour, true, false},
               {20 * kHour - 1, true, false},
               {20 * kHour, false, false},
               {2 * kDay + 19 * kHour, true, false},
               {3 * kDay + 19 * kHour, false, false}};
  for (const auto& c : cases) {
    SetTime(midnight + c.at);
    EXPECT_EQ(store()->IsExistBuff(kCost), c.isOn) << c.at;
    // The flag compares as 0 or 1, so this also checks that the buff is listed no more than once.
    EXPECT_EQ(store()->GetReservedBuff().size(), c.isSoon) << c.at;
  }
}

TEST_F(BuffTest, RunningBuffsAddUpAndCanBeStopped) {
  SetTime(kDay);
  Add(1, 1, 0, 5 * kDay);
  Add(2, 1, 0, 5 * kDay);
  // An end date equal to the present counts as over, so this buff isn't kept.
  Add(3, 1, 0, kDay);            // over
  Add(4, 1, 0, 5 * kDay, "12");  // unknown
  EXPECT_EQ(store()->m_BuffEventDic.size(), 2u);
  // The two buffs of 0.1 are added before they are applied: 100 becomes 80, not 81 as it would one
  // after the other.
  EXPECT_EQ(store()->GetCostValueByBuff(100, kCost), 80);
  store()->StopBuffEvent(1);
  EXPECT_EQ(store()->GetCostValueByBuff(100, kCost), 90);
  store()->RestartBuffEvent(1);
  EXPECT_EQ(store()->GetBuffCount(), 2);
  store()->MotifyBuffEvent(Map{{"_id", 2}, {"endDate", kDay}});  // it ends early
  EXPECT_EQ(store()->GetBuffCount(), 1);
  // At its end date buff 1 can be stopped but not started again: the stop mark stays.
  SetTime(5 * kDay);
  store()->StopBuffEvent(1);
  store()->RestartBuffEvent(1);
  EXPECT_NE(store()->m_BuffEventDic.at(1)->stopActivation, 0);
  EXPECT_FALSE(store()->CheckBuffEvent(kCost, true));
}

// ----- decks, life -----

TEST_F(AccountTest, ADeckIsSentOnce) {
  using Deck = std::vector<int32_t>;
  // Only the first two heroes fit, and the deck as cut is what comes back.
  EXPECT_EQ(store()->ChangeSaveDeck(DECK_TYPE::PVP, {1, 2, 3}, 2), (Deck{1, 2}));
  // Cut to two, this is the deck already saved, so there is nothing to send. Another order or a
  // shorter deck counts as a change.
  EXPECT_FALSE(store()->ChangeSaveDeck(DECK_TYPE::PVP, {1, 2, 9}, 2));
  EXPECT_TRUE(store()->ChangeSaveDeck(DECK_TYPE::PVP, {2, 1}, 2));
  EXPECT_TRUE(store()->ChangeSaveDeck(DECK_TYPE::PVP, {2}, 1));
}

TEST_F(AccountTest, AnotherStoreTakesOver) {
  auto first = store();
  auto second = SceneObject::Make("next")->Add<AccountDataStore>();
  // The older store goes while the newer one exists, and must not take the newer one's
  // registration with it.
  DestroyNow(Ref<SceneObject>(first->object()));
  EXPECT_EQ(store(), second);
  DestroyNow(Ref<SceneObject>(second->object()));
  EXPECT_FALSE(store());
}

}  // namespace
}  // namespace Tarn
