/*
 * Plays through the quest screens as a player would and checks what is shown and which requests go
 * out. The fixture adds a few quests, monsters and two heroes to the world of ExploreTest. A test
 * then changes the account through the store or a prepared server answer, touches things by their
 * name or text, and lets time pass with Step so that animations, popups and routines can go on.
 * Sent() hands over the requests made since it was last called, so each check covers just the
 * steps since the one before.
 */
#include "explore/ExploreTest.h"
#include "quests/DailyQuestPopup.h"
#include "quests/HotTimeButtonItem.h"
#include "quests/HotTimePopup.h"
#include "quests/QuestSlotItem.h"
#include "quests/QuickQuestInfoHandler.h"
#include "quests/SubQuestInfoPopup.h"
#include "quests/TargetInfoAreaPopup.h"
#include "records/TarnClientData.h"
#include "records/TarnHeroData.h"
#include "records/TarnSubQuestData.h"

namespace Tarn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

class QuestScreensTest : public ExploreTest {
 protected:
  void SetUp() override {
    ExploreTest::SetUp();
    dialogs->object()->SetAsLastSibling();
    // Moved after the dialogs, so that the blocker ends up as the last sibling, above them.
    blocker->object()->SetAsLastSibling();
    // The numbers below come from here. Quest 701 wants 4 of monster 50 and 1 of monster 51, which
    // makes 5 steps in all. Quest 801 belongs to hero 8, the other hero quests to hero 7. The
    // daily quest 901 wants 2 and 902 wants 1. Slot 3 opens at master level 12.
    Datatable::AddSampleTables(R"({
      "SubQuest": {
        "701": {"ID": 701, "HeroID": 7, "ObjType": 1, "Area": 1, "ObjTarget_0": 50, "ObjNumber_0": 4,
                "ObjTarget_1": 51, "ObjNumber_1": 1},
        "702": {"ID": 702, "HeroID": 7, "ObjType": 8, "HeroLv": 9, "ObjTarget_0": 1, "ObjNumber_0": 2},
        "703": {"ID": 703, "HeroID": 7, "ObjType": 8, "TriggerSubQuest": 702, "ObjNumber_0": 1},
        "801": {"ID": 801, "HeroID": 8, "ObjType": 10, "Area": 1, "ObjTarget_0": 100, "ObjNumber_0": 1}},
      "DailyQuest": {"901": {"ID": 901, "ObjType": 1, "ObjNumber_0": 2, "SearchType": 5},
                     "902": {"ID": 902, "ObjType": 3, "ObjNumber_0": 1, "SearchType": 5}},
      "MonsterData": {"7": {"MonsterID": 7, "LevelNormal": 20}, "50": {"MonsterID": 50, "LevelNormal": 10}},
      "QuestSlot": {"3": {"ID": 3, "MasterLevel": 12}},
      "SettingWorld": {"20": {"Key": "MaxSubQuest", "Value": 3}}})");
    Text(UITextEnum::QUEST_SLOT_LOCK, "Opens at {0}");
    Text(UITextEnum::QUEST_NO_QUEST, "No quest");
    Text(UITextEnum::QUEST_MAXSUBQUEST, "Full");
    Text(UITextEnum::COMMON_OK, "OK");
    // Two slots are open, so the third one, with index 2, is locked.
    store->user->subQuestSlot = 2;
    for (int32_t id : {7, 8})
      store->heroes.UpdateValue(id, Map{{"idHero", id}, {"level", 1}, {"evo", 1}});
  }
  // The quests are merged into those that run already: one that isn't named stays, and null takes
  // one out.
  void SetRunning(const std::string& quests) { store->subQuests.UpdateValues(Json(quests), false); }
  // Sets how far the first and the second objective of a quest have come, as totals and not as
  // steps to add.
  void Count(int32_t idQuest, int32_t val0, int32_t val1) {
    store->clientData->subQuestData.UpdateValue(idQuest, Map{{"val0", val0}, {"val1", val1}});
  }
};

TEST_F(QuestScreensTest, TheStripTellsClaimsAndFindsQuests) {
  auto strip = Show<QuickQuestInfoHandler>();
  SetRunning(R"({"701": 1})");
  EXPECT_TRUE(IsShown("QuestSlotItem[2]/m_LockObject"));
  Touch("QuestSlotItem[2]");
  // Index 2 is slot 3 of the table, whose master level is 12.
  EXPECT_THAT(messages, ElementsAre("Opens at 12"));
  // The one of hero 7 runs: hero 8 has another one here.
  Touch("QuestSlotItem[1]");
  // The empty slot leads on to the hero who has a quest to offer. His panel has no data in this
  // test, so the log entry shows that the touch got as far as opening it.
  EXPECT_TRUE(HasLogged(R"("Not Found Panel Data","DetailHero")"));
  // Without hero 8 no quest is left to offer, so the same touch gives a message.
  store->heroes.UpdateValue(8, nullptr);
  Touch("QuestSlotItem[1]");
  EXPECT_EQ(messages.back(), "No quest");
  // Nobody takes the quest of a hero whom he hasn't got.
  store->areas.UpdateValue(kArea, Map{{"count", 1}});
  GlobalPopupManager::Inst()->ShowPopup(TemplateOf<SubQuestInfoPopup>(), {801});
  Touch("m_AcceptButtonObject");
  Touch("OnClickDefaultHideAction");  // it is still open

  // 2 of the 4 and 0 of the 1 make 2 of 5 steps, hence the 40% below.
  Count(701, 2, 0);
  EXPECT_EQ(strip->slots()[0]->slotType(), QuestSlotType::Exist);
  // 901 joins 701 and takes the second slot, so the popup has two quests to leaf through: the two
  // stage cards of 701, then the card of 901.
  SetRunning(R"({"901": 1})");
  Touch("QuestSlotItem");
  Step(0.5);
  EXPECT_EQ(Text("m_ProgressText"), "40%");
  EXPECT_TRUE(IsShown("SubQuestStageCardItem[1]"));
  Touch("Next");
  EXPECT_TRUE(IsShown("SubQuestETCCardItem"));
  Touch("Next");  // the last one is followed by the first
  EXPECT_TRUE(IsShown("SubQuestStageCardItem"));
  Touch("m_GiveUpButtonObject");
  // The answer can be prepared after the first touch, because giving up asks the player and the
  // request leaves with the OK.
  server.Answer("giveupSubQuest", {{"modifyUser", Json(R"({"subQuest": {"701": null}})")}});
  Step(0.5);
  Touch("OK");
  EXPECT_THAT(Sent(), testing::Contains(R"(giveupSubQuest {"idSubQuest":701})"));
  Step(0.5);
  EXPECT_FALSE(IsShown("m_GiveUpButtonObject"));
  // The slots follow the list of running quests, so 901 moves up when 701 is gone.
  EXPECT_EQ(strip->slots()[0]->idQuest(), 901);

  // Two searches reach the 2 that 901 asks for, so the next touch claims the reward where the
  // earlier one opened the popup. The count has to reach the server before the claim, which is why
  // the order of the two requests is checked.
  store->UpdateDailyQuestAction(DAILY_QUEST_OBJECTIVE::COUNT_SEARCH, 2, 0);
  Touch("QuestSlotItem");
  // The server hasn't heard of it yet.
  EXPECT_THAT(Sent(), ElementsAre(StartsWith("setClientData"),
                                  R"(completeDailyQuest {"idDailyQuest":901})"));
}

TEST_F(QuestScreensTest, OnlyTheStripOnTheScreenAnswers) {
  const auto world = Show<QuickQuestInfoHandler>(), dungeons = Show<QuickQuestInfoHandler>();
  SetRunning(R"({"901": 1})");
  // Written straight into the client data, so no setClientData is expected ahead of the claim.
  store->clientData->dailyQuestData.UpdateValue(901, Map{{"val0", 2}});
  world->object()->SetActive(false);
  EXPECT_EQ(QuickQuestInfoHandler::Inst(), dungeons);
  dungeons->object()->SetActive(false);
  EXPECT_FALSE(QuickQuestInfoHandler::Inst());
  world->object()->SetActive(true);
  Touch("QuestSlotItem");
  // Both strips listen to the one click event that all slots share. A single request shows that
  // the hidden strip left the touch alone.
  EXPECT_THAT(Sent(), ElementsAre(R"(completeDailyQuest {"idDailyQuest":901})"));
}

TEST_F(QuestScreensTest, ProgressIsShownOnceTheAccountReportsIt) {
  auto strip = Show<QuickQuestInfoHandler>();
  SetRunning(R"({"701": 1})");
  // Sets the state that later progress is measured against.
  strip->ShowIncreaseQuestValueAnimation();  // from here on
  strip->ShowChangeAnimation(0);
  Step(0.1);
  Count(701, 4, 0);
  strip->ShowChangeAnimation(0);
  // The order to show the change has come but the report hasn't, so the slot still waits.
  EXPECT_EQ(Text("m_IncreaseText"), "");
  strip->ShowIncreaseQuestValueAnimation();
  strip->ShowIncreaseQuestValueAnimation();  // no news since, but none is lost
  Step(0.1);
  // 4 of 5 steps are new, which makes 80%. The second report was empty and must not wipe out the
  // first.
  EXPECT_EQ(Text("m_IncreaseText"), "+80%");
  // The rising text takes one second, after which the slot shows the new total.
  Step(1);
  EXPECT_EQ(Text("m_IncreaseText"), "");
  EXPECT_EQ(Text("QuestSlotItem/m_ProgressText"), "80%");

  // What was done on another page is shown when the player comes back.
  strip->object()->SetActive(false);
  Count(701, 4, 1);
  strip->object()->SetActive(true);
  // Long enough for the animation of a finished quest, which takes 0.8 and then 0.5 seconds.
  Step(2);
  EXPECT_EQ(Text("QuestSlotItem/m_ProgressText"), "100%");
  EXPECT_TRUE(IsShown("RewardReady"));
}

TEST_F(QuestScreensTest, QuestsOfTheDayAreDealtAndTaken) {
  // Refused, the popup lets go of the screen.
  server.Answer("resetDailyQuest", {}, "1");
  auto popup = GlobalPopupManager::Inst()->ShowPopup(TemplateOf<DailyQuestPopup>());
  EXPECT_THAT(Sent(), ElementsAre("resetDailyQuest"));
  Step(1);
  EXPECT_FALSE(popup->isShow());
  EXPECT_FALSE(InputBlocker::isBlock());

  // The next deal is due 60 seconds from now, in milliseconds. The early reset and the jump of the
  // clock further down depend on it.
  const std::string next = std::to_string(kNow + 60'000);
  server.Answer("resetDailyQuest", {{"modifyUser", Json(R"({"dailyQuestTime": )" + next +
                                                        R"(, "dailyQuest": {"901": {"clear": 0},
                                                             "902": {"clear": 1}}})")}});
  GlobalPopupManager::Inst()->ShowPopup(TemplateOf<DailyQuestPopup>());
  EXPECT_THAT(Sent(), ElementsAre("resetDailyQuest"));
  EXPECT_FALSE(IsShown("HeroQuestItem[1]"));  // the other one is done
  SetRunning(R"({"701": 1, "702": 1})");
  Touch("m_Obj_Progress");
  // 701 and 702 fill both open slots, so 901 can't be begun.
  EXPECT_EQ(Text("m_BodyTexts"), "Full");
  SetRunning(R"({"702": null})");
  Step(0.5);
  Touch("OK");
  Step(0.5);
  Touch("m_Obj_Progress");
  // One request in all: the try with full slots sent nothing.
  EXPECT_THAT(Sent(), ElementsAre(R"(requestDailyQuest {"idDailyQuest":901})"));

  // Given up in its own popup, it can be begun again there.
  SetRunning(R"({"901": 1})");
  GlobalPopupManager::Inst()->GetPopup(TemplateOf<DailyQuestPopup>())->OnClickInfo(901);
  Step(0.5);
  server.Answer("giveupDailyQuest", {{"modifyUser", Json(R"({"subQuest": {"901": null}})")}});
  Touch("m_GiveUpButtonObject");
  Step(0.5);
  Touch("OK");
  // Takes away the requests made so far, so that the check for an empty list below sees just the
  // reset.
  Sent();
  EXPECT_TRUE(IsShown("m_AcceptButtonObject"));
  EXPECT_FALSE(IsShown("m_NextButtonObject"));  // there is no row of them here
  EXPECT_FALSE(IsShown("m_GiveUpButtonObject"));
  GlobalPopupManager::Inst()->GetPopup(TemplateOf<SubQuestInfoPopup>())->HideNoArgument();
  Step(0.5);

  Touch("OnClickReset");
  // The 60 seconds aren't over, so the touch asks the server for nothing.
  EXPECT_THAT(Sent(), IsEmpty());
  Datatable::AddSampleTables(R"({"LevelData": {"0": {"Level": 0, "UnlockContents": 14}}})");
  Show<DailyQuestLobbyButtonItem>();
  EXPECT_FALSE(IsShown("m_NotiObject"));
  // 61 seconds go past the 60 of the last deal, and the mark on the lobby button has to notice it
  // without a new answer from the server.
  Platform::Clock::Jump(61);  // the device has slept
  Step(1);
  EXPECT_TRUE(IsShown("m_NotiObject"));
  // 901 is now finished but not claimed, the case in which a reset has to ask first.
  SetRunning(R"({"901": 1})");
  store->clientData->dailyQuestData.UpdateValue(901, Map{{"val0", 2}});
  Touch("OnClickReset");
  Step(0.5);
  EXPECT_THAT(Text("m_BodyTexts"), HasSubstr("reward"));  // which would be lost
  Touch("OK");
  EXPECT_THAT(Sent(), ElementsAre("resetDailyQuest"));
}

TEST_F(QuestScreensTest, TargetsStandOnTheMapOfTheirArea) {
  // 11 and 14 have a place of size 1 and become plain marks, 12 has size 2 and becomes the boss
  // mark, and 13 has no place. Stage 999 of quest 14 isn't in the tables, yet its mark must still
  // appear.
  Datatable::AddSampleTables(R"({
    "MainQuest": {"11": {"ID": 11, "SearchID": 1, "ObjStageID": 100, "RewardItemID_1": 11, "RewardItemVal_1": 5},
                  "12": {"ID": 12, "SearchID": 1, "ObjStageID": 101},
                  "13": {"ID": 13, "SearchID": 1, "ObjStageID": 100},
                  "14": {"ID": 14, "SearchID": 1, "ObjStageID": 999}},
    "TargetGuide_Map": {"1": {"ID": 1, "MapMaskColor": "green?"}},
    "TargetGuide_Target": {"11": {"ID": 11, "TargetSize": 1}, "12": {"ID": 12, "TargetSize": 2},
                           "14": {"ID": 14, "TargetSize": 1}}})");
  Text(UITextEnum::COMMON_BOSS, "Boss");
  // Quest 12 is the current one of area 1 and 11 is done, so the mark of the current stage belongs
  // on 12 alone.
  store->mainQuests.UpdateValue(1, 12);
  store->mainQuestLogs.UpdateValues(Json(R"({"11": 1})"), false);
  GlobalPopupManager::Inst()->ShowPopup(TemplateOf<TargetInfoAreaPopup>(), {false});
  Step(0.5);
  // The third one has no place there; the tables lack the enemies of the last one.
  EXPECT_EQ(Text("TargetProgressSlotItem/m_DescText"), "1-1");
  EXPECT_TRUE(IsShown("TargetProgressSlotItem[1]"));
  EXPECT_FALSE(IsShown("TargetProgressSlotItem[2]"));
  EXPECT_FALSE(IsShown("TargetProgressSlotItem/m_CurrStageObject"));
  EXPECT_TRUE(IsShown("TargetProgressBossSlotItem/m_CurrStageObject"));
  Touch("Boss");
  EXPECT_TRUE(IsShown("TargetProgressBossSlotItem/m_SelectObject"));
}

TEST_F(QuestScreensTest, TimedEventsAreListedAndFollowEachOther) {
  Setting("HotTimeReservationTime", 60);
  Datatable::AddSampleTables(R"({"BuffEvent": {"1": {"ID": 1}, "2": {"ID": 2}}})");
  // The times are seconds from kNow. The factor 1000ll makes them milliseconds and keeps the
  // product in 64 bits.
  const auto add = [&](int32_t id, int32_t from, int32_t to, const std::string& buffs) {
    store->GenerateBuffEvent(Map{{"_id", id},
                                 {"allDayType", 1},
                                 {"startDate", kNow + from * 1000ll},
                                 {"endDate", kNow + to * 1000ll},
                                 {"buff", Json(buffs)}});
  };
  add(1, -10, 30, R"([{"buff_key": 1}, {"buff_key": 2}])");
  add(2, 60, 90, R"([{"buff_key": 2}])");
  add(3, 70, 90, R"([{"buff_key": 2}])");  // not the next one
  GlobalPopupManager::Inst()->ShowPopup(TemplateOf<HotTimePopup>());
  Step(1);
  // Three rows: the two buffs of the running event 1 and the one of event 2, which comes next.
  // Event 3 starts ten seconds later than that and is left out.
  EXPECT_TRUE(IsShown("Item_HotTimeList[2]"));
  EXPECT_FALSE(IsShown("Item_HotTimeList[3]"));
  Touch("Item_HotTimeList");
  Step(0.5);
  EXPECT_FALSE(IsShown("Item_HotTimeList"));
  // About 32 seconds have passed by then, and event 1 ended at 30. The details close, and the list
  // comes back with the single row of event 2.
  Step(31);  // the event is over, and with it what tells about it
  EXPECT_TRUE(IsShown("Item_HotTimeList"));
  EXPECT_FALSE(IsShown("Item_HotTimeList[1]"));
  Show<HotTimeButtonItem>();
  EXPECT_TRUE(IsShown("HotTimeButtonItem/m_BtnObject"));
  // This goes past second 90, when the last events end, so both the popup and the button have to
  // go.
  Step(60);
  EXPECT_FALSE(IsShown("HotTimePopup"));
  EXPECT_FALSE(IsShown("HotTimeButtonItem/m_BtnObject"));
}

}  // namespace
}  // namespace Tarn
