/*
 * Drives the guild battle screens against a scripted server. The tests put records into the store
 * with Receive or queue a reply with server.Answer, open a panel, touch objects by name, and
 * compare the texts shown and the requests made. Sent returns the requests since its last call and
 * empties the list, so a call whose result is dropped clears what opening a screen has caused. A
 * queued answer serves one request and has to be there before the touch that sends it. Tests that
 * change records under an open page call its InitUI or UpdateUI to have it drawn again.
 */
#include "data/SampleTables.h"
#include "engine/SceneData.h"
#include "guild/GuildBattleDefenseSettingPanel.h"
#include "guild/GuildBattleLogPopup.h"
#include "guild/GuildBattlePanel.h"
#include "guild/GuildBattleSubPageFormation.h"
#include "guild/GuildBattleSubPageJoinEdit.h"
#include "guild/GuildBattleSubPageUpgrade.h"
#include "guild/GuildRankingPopup.h"
#include "guild/GuildTargetPanel.h"
#include "records/GuildBattleData.h"
#include "records/GuildBattleLogData.h"
#include "records/GuildData.h"
#include "records/TarnEPData.h"
#include "town/TownScreenTest.h"
#include "ui/PanelManager.h"
#include "ui/SystemBasePopupManager.h"

namespace Tarn {
namespace {

// Knows just the two panels that the tests move between. Pushing one leaves the other, and that is
// how the tests make the setting panel save.
class GuildBattlePanels : public PanelManager {
  SCENE_CLASS(GuildBattlePanels, PanelManager)
};
SCENE_DATA(GuildBattlePanels,
           SET(m_PanelDataList, {{24, "GuildBattlePanel"}, {26, "GuildBattleDefenseSettingPanel"}}))

using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;
using enum TarnSlotUIMode;

// The player is user 7 and master of a guild with four slots; Teo has the second one.
class GuildBattleTest : public TownScreenTest {
 protected:
  // Teo has no towers set, which is why completing a defence made of these slots first asks for a
  // confirmation.
  static constexpr const char* kTeo =
      R"({"idTarn": 4001, "hp": 900, "uidUser": 8, "nickname": "Teo", "level": 2})";
  // Belongs to user 7, the player of these tests. The tower entry with id 0 is a socket with
  // nothing in it.
  static constexpr const char* kMine =
      R"({"idTarn": 4002, "hp": 900, "uidUser": 7, "level": 1, "tower": {"1": {"idTower": 0}}})";
  // A slot counts as free by its idTarn of 0; the key itself is still present, so the number of
  // slots stays the same.
  static constexpr const char* kEmpty = R"({"idTarn": 0})";

  // Leaves a season that began a day ago and ends in a day, with the defence not yet completed.
  // Tests override single parts of this by calling the same helpers again.
  void SetUp() override {
    TownScreenTest::SetUp();
    TarnHandler::privateData.uidUser = 7;
    panels = Show<GuildBattlePanels>();
    Receive("guildInfo", R"({"_id": "g1", "level": 2, "coin": 50, "building": {
      "7": {"level": 2, "point": 0}, "2": {"level": 1, "point": 29}, "3": {"level": 1, "point": 30},
      "4": {"level": 1, "point": 30}}})");
    SetAuthority(GuildAuthority::Master);
    Slots({kEmpty, kTeo, kEmpty, kEmpty});
    Seasons(-24, 24);
  }
  // Replaces the player's own member record, since the rights on the defence page hang on the
  // authority found there.
  void SetAuthority(GuildAuthority authority) {
    Receive("guildMember",
            R"({"7": {"uidUser": 7, "authority": )" + std::to_string(ToInt(authority)) + "}}");
  }
  // Builds the record with slot keys from 1, in the order given. The second argument goes in after
  // the closing brace of tarnSlot, so it has to begin with a comma: Slots({kMine}, R"(,
  // "placement": 1)") ends in "tarnSlot": {"1": ...}, "placement": 1}.
  void Slots(const std::vector<std::string>& slots, const std::string& more = "") {
    std::string json;
    for (size_t i = 0; i < slots.size(); ++i)
      json += (i ? ", \"" : "\"") + std::to_string(i + 1) + "\": " + slots[i];
    Receive("guildBattleData", R"({"gid": "g1", "tarnSlot": {)" + json + "}" + more + "}");
  }
  // Seasons by their first and last moment, in hours from now.
  void Seasons(int32_t start, int32_t end) {
    // kNow is in milliseconds, so it is divided by 1000 before the hours are added. The text takes
    // 19 characters and its terminator, which fills the 20 of the buffer, and gmtime keeps it
    // independent of the machine's time zone.
    const auto time = [](int32_t hours) {
      const auto t = static_cast<time_t>(kNow / 1000 + hours * 3600);
      char text[20];
      std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", std::gmtime(&t));
      return std::string(text);
    };
    // The row is season 1 on each call, so a later call moves the season and doesn't add a second
    // one.
    Datatable::AddSampleTables(R"({"GBSeason": {"1": {"Season": 1, "Start": ")" + time(start) +
                               R"(", "End": ")" + time(end) + R"("}}})");
  }
  // Drops the requests that opening the panel makes, so that a following Sent tells only what the
  // test itself caused. Use OpenAttacks where the opening requests matter.
  void Push(PanelType type, Args values) {
    panels->PushPanel(type, false, std::move(values));
    Sent();
    Step(0.5);
  }
  void OpenDefence() { Push(PanelType::GuildBattle, {GuildBattleTabType::Organize}); }
  // Slots count from 1 as on the server, the list items on the screen from 0: slot 5 is item 4.
  void TouchSlot(int32_t index) {
    Touch("GuildBattleTarnSlotListItem[" + std::to_string(index - 1) + "]/OnClickSelectSlot");
  }

  Ref<PanelManager> panels;
};

// With 2000 points in two bars, one bar holds 1000. The percentage is that of the bar being
// emptied: 1500 leaves 500 of the second bar, so "50%" and "x2". At exactly 1000 the first bar is
// full and the count disappears, and 125 of 1000 gives "12.5%".
TEST_F(GuildBattleTest, HitPointsStandInBars) {
  auto view = Show<GuildFormEditTarnListItem>();
  TarnSlot slot;
  slot.idTarn = 4001, slot.level = 1, slot.maxHp = 2000;  // two bars
  struct {
    int64_t hp;
    const char *percent, *bars;
  } cases[] = {{2000, "100%", "x2"}, {1500, "50%", "x2"}, {1000, "100%", ""}, {125, "12.5%", ""}};
  for (const auto& c : cases) {
    slot.hp = c.hp;
    view->SetData(slot, {}, Defense);
    EXPECT_EQ(Text("m_HpPctText"), c.percent) << c.hp;
    EXPECT_EQ(Text("m_ValueCountText"), c.bars) << c.hp;
  }
  bool isPressed = false;
  view->SetOnLongClickItem(Free([&](auto) { isPressed = true; }));
  // SetMyData hasn't been called yet, so the long press must not reach the action.
  view->OnLongDownItem();
  EXPECT_FALSE(isPressed);  // only the player's own tell more
  view->SetMyData(4001)->OnLongDownItem();
  EXPECT_TRUE(isPressed);
}

TEST_F(GuildBattleTest, EveryoneIsToldWhatCanBeDone) {
  using enum UITextEnum;
  // One taken slot and none of the player's, then two with the player's own in the first, then
  // three that are all Teo's.
  const std::vector<std::string> few{kEmpty, kTeo}, own{kMine, kTeo, kEmpty},
      full{kTeo, kTeo, kTeo};
  // Master and SubMaster are told about organizing, Elder and Normal about registering their own.
  // The same slots give different texts by season: three taken ones wait for the start outside a
  // season and are ready within it. With retry set, an own slot can be edited outside a season,
  // and within one until the defence is organized again.
  struct {
    GuildAuthority who;
    bool isSeason;
    std::vector<std::string> slots;
    const char* more;
    UITextEnum text;
  } cases[] = {
      {GuildAuthority::Master, false, few, "", BATTLE_TOWER_REGISTER_MORE_TARN},
      {GuildAuthority::Master, false, full, "", BATTLE_TOWER_CAN_ORGANIZE_AFTER_SEASON_START},
      {GuildAuthority::SubMaster, true, full, "", BATTLE_TOWER_COMPLETE_REGISTER_1},
      {GuildAuthority::Master, true, full, R"(, "placement": 1)", BATTLE_TOWER_TARN_ON_DEFENSE},
      {GuildAuthority::Master, true, full, R"(, "placement": 1, "brokenState": 1)",
       BATTLE_TOWER_NEED_TO_REORGANIZE},
      {GuildAuthority::Elder, false, own, R"(, "retry": 1)", BATTLE_TOWER_AVAILABLE_EDIT_SLOT},
      {GuildAuthority::Elder, false, full, "", BATTLE_TOWER_NOT_AVAILABLE_REGISTER_TARN},
      {GuildAuthority::Normal, true, few, "", BATTLE_TOWER_AVAILABLE_REGISTER_TARN},
      {GuildAuthority::Normal, true, few, R"(, "retry": 1)", BATTLE_TOWER_AVAILABLE_RE_REGISTER},
      {GuildAuthority::Normal, true, own, R"(, "retry": 1)",
       BATTLE_TOWER_AVAILABLE_EDIT_BEFORE_REORGANIZE},
      {GuildAuthority::Normal, true, full, R"(, "placement": 1)", BATTLE_TOWER_TARN_DEFENSE}};
  OpenDefence();
  const auto page = panels->object()->GetInChildren<GuildBattleSubPageFormation>();
  for (const auto& c : cases) {
    SetAuthority(c.who);
    Slots(c.slots, c.more);
    // The season began 99 hours ago in both cases; it either has 99 more to go or ended 50 hours
    // ago.
    Seasons(-99, c.isSeason ? 99 : -50);
    // The page was opened once before the loop, so it has to be drawn again for each case.
    page->InitUI();
    EXPECT_EQ(Text("m_StatusMessageText"), Datatable::GetUIText(c.text, 3)) << ToInt(c.text);
  }
}

// The season lies one to two hours ahead. The first hour that passes starts it and the second ends
// it, so the message goes from waiting to ready and back to waiting while the page stays open.
TEST_F(GuildBattleTest, TheDefenceFollowsTheSeason) {
  using enum UITextEnum;
  Slots({kTeo, kTeo, kMine});
  Seasons(1, 2);
  OpenDefence();
  EXPECT_EQ(Text("m_StatusMessageText"), UIText(BATTLE_TOWER_CAN_ORGANIZE_AFTER_SEASON_START));
  for (const auto text :
       {BATTLE_TOWER_COMPLETE_REGISTER_1, BATTLE_TOWER_CAN_ORGANIZE_AFTER_SEASON_START}) {
    Platform::Clock::Advance(3600);
    // The page has to notice the change by itself: nothing is touched here, only time passes, and
    // it asks for the guild's data on both changes.
    Step(2);
    EXPECT_THAT(Sent(), testing::Contains("getGuildData"));
    EXPECT_EQ(Text("m_StatusMessageText"), UIText(text));
  }
}

// Moving takes two touches, first a taken slot and then its new place. Teo goes from slot 2 to
// slot 1, the player's entry in slot 3 is removed, and the touches on an empty slot without a
// selection and on a locked one change nothing.
TEST_F(GuildBattleTest, OfficersOrderTheSlots) {
  Slots({kEmpty, kTeo, kMine, kEmpty});
  OpenDefence();
  EXPECT_TRUE(IsShown("GuildBattleTarnSlotListItem[4]/m_LockObject"));
  Touch("m_ModifyBtnObj");
  TouchSlot(1);  // nobody is there
  TouchSlot(2);
  TouchSlot(1);  // Teo moves
  TouchSlot(5);  // locked
  Touch("GuildBattleTarnSlotListItem[2]/m_RemoveBtnObject");
  // Changes are kept on the screen until the second touch of the modify button, which sends them
  // as one order.
  EXPECT_THAT(Sent(), IsEmpty());
  Touch("m_ModifyBtnObj");
  // Each slot number is given with the user who now has it, 0 for nobody. The four open slots are
  // all listed, the untouched ones too, but not the locked fifth.
  EXPECT_THAT(Sent(), ElementsAre(R"(modifyTarnOrderInSlot {"gid":"g1","changeOrder":)"
                                  R"({"1":8,"2":0,"3":0,"4":0}})"));
}

// Outside the modify mode even the master can't touch Teo's slot. A free slot is refused too as
// soon as the player has one, since each member defends with a single slot; the own one opens the
// setting panel.
TEST_F(GuildBattleTest, MembersEditTheirOwnSlotOnly) {
  OpenDefence();
  TouchSlot(2);
  EXPECT_EQ(Said(), UIText(UITextEnum::BATTLE_TOWER_CAN_EDIT_ONLY_MY_SLOT));
  Slots({kMine, kTeo, kEmpty});
  panels->object()->GetInChildren<GuildBattleSubPageFormation>()->InitUI();
  TouchSlot(3);
  EXPECT_EQ(Said(), UIText(UITextEnum::BATTLE_TOWER_CAN_NOT_REGISTER_MORE));
  TouchSlot(1);
  EXPECT_EQ(panels->currentPanelData()->type, PanelType::GuildBattleDefenseSetting);
}

// Two dialogs follow each other. The first OK accepts going on without towers and sends the
// request; the second closes the refusal and loads the guild's data again, because what is on the
// screen no longer fits the server's state.
TEST_F(GuildBattleTest, ARefusedDefenceIsLoadedAgain) {
  Show<SuperOverlayPopupManager>();
  Slots({kTeo, kTeo, kTeo});
  OpenDefence();
  Touch("m_ModifyBtnObj");
  EXPECT_FALSE(IsShown("m_FreeSubmitButton"));  // the new order isn't sent yet
  Touch("m_ModifyBtnObj");
  // Ending the modify mode may have sent an order, which isn't the matter here.
  Sent();
  Touch("m_FreeSubmitButton");
  Step(0.7);
  // Queued before the OK, since that touch sends the request.
  server.Answer("completeOrganizeGuildBattle", {}, "33034");
  Touch("OK");  // towers are missing
  EXPECT_THAT(Sent(), ElementsAre(R"(completeOrganizeGuildBattle {"gid":"g1"})"));
  Step(0.7);
  Touch("OK");
  EXPECT_THAT(Sent(), ElementsAre("getGuildData"));
}

// Both have level 3, so the list begins with 4002, and one step left from there wraps round to
// 4001. A tower can't be selected before that choice is made.
TEST_F(GuildBattleTest, ATowerStandsInOnePlace) {
  Town(R"({"tarn": {"4001": {"idTarn": 4001, "level": 3}, "4002": {"idTarn": 4002, "level": 3}},
           "tower": {"4101": {"level": 1}, "4102": {"level": 2}}})");
  Push(PanelType::GuildBattleDefenseSetting, {int32_t{3}});
  const auto panel = panels->object()->GetInChildren<GuildBattleDefenseSettingPanel>();
  panel->OnClickSelectButton(false, 4101);
  EXPECT_EQ(Said(), UIText(UITextEnum::GUILD_DEFENSE_SETTING_SELECT_TARN));

  Touch("TarnListItem/m_TouchBtn");  // the strongest, of these the one with the higher id
  Step(0.7);
  Touch("OnClickLeftArrow");  // before the first one comes the last
  Touch("m_ButtonObject");
  Step(0.7);
  // Each selection fills the next socket: 4101 goes to the first and 4102 to the second. Selecting
  // 4101 again puts it into the third and takes it out of the first, hence [0,4102,4101].
  for (int32_t idTower : {4101, 4102, 4101}) panel->OnClickSelectButton(false, idTower);
  // Leaving the panel is what saves. The battle panel may send requests of its own afterwards, so
  // only the first one is compared.
  panels->PushPanel(PanelType::GuildBattle);
  EXPECT_EQ(Sent().front(),
            R"(setTarnInSlot {"gid":"g1","idSlot":3,"idTarn":4001,"towerList":[0,4102,4101]})");
}

// The first slot has ids and a level of 99 that the sample tables don't have. The rows after it,
// Teo's and the locked one, must still be filled.
TEST_F(GuildBattleTest, WhatTheTablesLackCostsOnlyItself) {
  Slots({R"({"idTarn": 99, "uidUser": 9, "level": 99, "tower": {"1": {"idTower": 99}}})", kTeo});
  OpenDefence();
  EXPECT_EQ(Text("GuildBattleTarnSlotListItem[1]/m_NicknameText"), "Teo");
  EXPECT_NE(Text("GuildBattleTarnSlotListItem[4]/m_LockInfoText"), "");
}

// The battle record is a separate one, so losing the guild has to reset it as well; otherwise the
// player would still count as defending.
TEST_F(GuildBattleTest, ABattleEndsWithTheMembership) {
  Slots({kMine}, R"(, "placement": 1)");
  Receive("guildInfo", "null");
  EXPECT_EQ(store->guildBattleData->placement, 0);
}

// Leaving the setting panel saves only if something was chosen for the slot.
TEST_F(GuildBattleTest, NothingIsSentForAnEmptySlot) {
  Push(PanelType::GuildBattleDefenseSetting, {int32_t{1}});
  panels->PushPanel(PanelType::GuildBattle);
  EXPECT_THAT(Sent(), IsEmpty());
}

// ----- attacks -----

class GuildAttackTest : public GuildBattleTest {
 protected:
  // A placement of 1 means that the defence is completed. Without it, opening the attacks would
  // first ask for the guild's data again.
  void SetUp() override {
    GuildBattleTest::SetUp();
    Slots({kMine, kTeo, kTeo}, R"(, "placement": 1)");
  }
  void Targets(const std::string& targets) {
    server.Answer("getTargetGuildList", {{"guildBattleTargetList", Json(targets)}});
  }
  // Unlike Push, this hands back the requests of the opening, as most of these tests are about
  // their order.
  std::vector<std::string> OpenAttacks() {
    panels->PushPanel(PanelType::GuildBattle, false, {GuildBattleTabType::BattleJoin});
    return Sent();
  }
};

// Guild b has the smaller actionTime, 100 against 300, so it leads the list and its details are
// loaded, although a comes first in the answer.
TEST_F(GuildAttackTest, TheOldestTargetComesFirst) {
  Targets(R"({"a": {"name": "Late", "liveSlotCount": 15, "totalSlotCount": 15, "actionTime": 300},
              "b": {"name": "Early", "liveSlotCount": 2, "totalSlotCount": 3, "actionTime": 100}})");
  server.Answer("getTargetGuildDetailInfo",
                {{"guildBattleTargetInfo",
                  Json(R"({"gid": "b", "tarnSlot": {"1": )" + std::string(kTeo) + R"(, "2": )" +
                       kTeo + R"(, "3": {"idTarn": 4001, "status": 1}}})")}});
  EXPECT_THAT(OpenAttacks(),
              ElementsAre(R"(getTargetGuildList {"gid":"g1"})",
                          R"(getTargetGuildDetailInfo {"gid":"g1","targetGid":"b"})"));
  EXPECT_EQ(Text("m_GuildNameText"), "Early");
  EXPECT_THAT(ScreenText(), testing::HasSubstr("Late 1 2 3 4 5 6 7 8 9 10 11 12 13 14 15]"));
  // The third slot has status 1 and is passed over, which leaves the second as the highest one
  // standing.
  EXPECT_EQ(Text("m_IndexText"), "2");  // the last one that stands defends
  Touch("GuildBattleTargetListItem/OnClickItem");
  EXPECT_THAT(Sent(), IsEmpty());  // it is shown already

  Touch("m_RemoveModeObj");
  Touch("GuildBattleTargetListItem/m_RemoveObject");
  Step(0.7);
  // The removal is made to fail after the confirmation, so both targets have to stay in the store.
  server.Answer("deleteShareTargetGuild", {}, "1");
  Touch("m_ButtonTexts[0]");
  Step(0.7);
  EXPECT_THAT(Sent(), ElementsAre(R"(deleteShareTargetGuild {"gid":"g1","targetGid":"b"})"));
  EXPECT_EQ(store->guildBattleTargetDic.size(), 2u);
}

// By time a would come first, but the store still holds b as the guild last fought, and that wins
// over the order of the list.
TEST_F(GuildAttackTest, AfterABattleTheSameTargetIsShown) {
  Slots({kMine}, R"(, "placement": 1, "brokenState": 1)");
  Targets(R"({"a": {"name": "Early", "liveSlotCount": 1, "actionTime": 100},
              "b": {"name": "Fought", "liveSlotCount": 1, "actionTime": 300}})");
  store->targetGuildBattleData->gid = "b";
  EXPECT_THAT(OpenAttacks(), testing::Contains(testing::HasSubstr(R"("targetGid":"b")")));
  EXPECT_EQ(Text("m_TopInfoText"), UIText(UITextEnum::BATTLE_TOWER_NEED_TO_REORGANIZE));
}

// The details fail in two ways: for a the request is refused, for b the answer has no slots.
// Neither offers an attack, yet the next target can still be chosen.
TEST_F(GuildAttackTest, ATargetThatCantBeAttackedLeavesTheOthers) {
  Targets(R"({"a": {"name": "Gone", "liveSlotCount": 1, "actionTime": 1},
              "b": {"name": "Hollow", "liveSlotCount": 1, "actionTime": 2},
              "c": {"name": "Anvils", "liveSlotCount": 1, "actionTime": 3}})");
  const auto answer = [this](const std::string& details) {
    server.Answer("getTargetGuildDetailInfo", {{"guildBattleTargetInfo", Json(details)}});
  };
  server.Answer("getTargetGuildDetailInfo", {}, "1");
  OpenAttacks();
  // Each round first checks what the target before it has left on the screen, then queues the
  // answer for the next one and touches it.
  for (const char* next : {"b", "c"}) {
    EXPECT_EQ(Text("m_EmptyText"), UIText(UITextEnum::BATTLE_TOWER_NO_TARN_SELECT));
    EXPECT_FALSE(IsShown("m_FormEditButton"));
    const std::string slots =
        *next == 'b' ? "" : R"(, "tarnSlot": {"1": )" + std::string(kTeo) + "}";
    answer(R"({"gid": ")" + std::string(next) + "\"" + slots + "}");
    // The actionTimes 1, 2 and 3 keep the rows in the order a, b, c, so 'b' - 'a' is row 1 and 'c'
    // - 'a' is row 2.
    Touch("GuildBattleTargetListItem[" + std::to_string(*next - 'a') + "]/OnClickItem");
    Sent();
  }
  EXPECT_TRUE(IsShown("m_FormEditButton"));
}

// After a failed request the list is unknown, not empty, so nothing is said about it. Drawing the
// page again asks once more, and this time an empty list arrives.
TEST_F(GuildAttackTest, NoEnemiesAreToldOnlyOnceTheListHasCome) {
  server.Answer("getTargetGuildList", {}, "1");
  OpenAttacks();
  EXPECT_FALSE(IsShown("m_RightEmptyObject"));
  panels->object()->GetInChildren<GuildBattleSubPageJoinEdit>()->InitUI();
  Sent();
  EXPECT_TRUE(IsShown("m_RightEmptyObject"));
}

// The stored record says that the defence isn't completed. The page loads the guild again before
// it believes that, and goes on to the targets once the answer has placement 1.
TEST_F(GuildAttackTest, TheDefenceMayHaveBeenCompletedMeanwhile) {
  Slots({kTeo});
  server.Answer("getGuildData", {{"guildBattleData", Json(R"({"gid": "g1", "placement": 1})")}});
  EXPECT_THAT(OpenAttacks(), ElementsAre("getGuildData", R"(getTargetGuildList {"gid":"g1"})"));
}

// The page tells three waiting times apart: the results being worked out after the end, a start
// that is near enough for a countdown, and one 999 hours away, which gets only the general
// message.
TEST_F(GuildAttackTest, BetweenSeasonsAPlayerWaits) {
  Seasons(-99, 0);  // it has just ended
  EXPECT_THAT(OpenAttacks(), IsEmpty());
  EXPECT_THAT(Text("m_SeasonStartText"), StartsWith("Results in 59m"));
  Touch("m_TabItems[1]");  // the defence stays closed
  Step(0.7);
  EXPECT_EQ(Text("m_BodyTexts"), UIText(UITextEnum::BATTLE_TOWER_CALCULATE_TIME));
  EXPECT_TRUE(IsShown("m_SeasonStartText"));

  Seasons(48, 99);
  const auto page = panels->object()->GetInChildren<GuildBattleSubPageJoinEdit>();
  page->InitUI();
  // A little less than 48 hours is left by then, and units are cut off, not rounded, so it reads
  // 1d 23h.
  EXPECT_EQ(Text("m_SeasonStartText"), "Season starts in 1d 23h");
  Seasons(999, 1999);
  page->InitUI();
  EXPECT_EQ(Text("m_EmptyText"), UIText(UITextEnum::BATTLE_TOWER_OFF_SEASON_MSG));
}

// The tower is at its second level with four slots, so the next level offers five. A refused
// upgrade still loads the guild's data, and the message alone isn't the end of it.
TEST_F(GuildAttackTest, TheTowerNeedsFullStorages) {
  Seasons(99, 199);
  Push(PanelType::GuildBattle, {GuildBattleTabType::Upgrade});
  EXPECT_EQ(Text("m_TextNextMemberCount"), "5");
  Touch("m_UpgradeButton");  // 120 K; there is less
  Step(0.5);
  EXPECT_EQ(Said(), UIText(UITextEnum::COMMON_NOT_ENOUGH_MATERIAL));
  EXPECT_THAT(Sent(), ElementsAre("getGuildData"));  // others may have donated

  // At the highest level there is one number.
  Receive("guildInfo", R"({"building": {"7": {"level": 10}}})");
  // The new level was received under an open page, which is drawn again by hand.
  panels->object()->GetInChildren<GuildBattleSubPageUpgrade>()->UpdateUI();
  EXPECT_EQ(Text("m_TextMaxMemberCount"), "12");
  EXPECT_FALSE(IsShown("m_TextCurrentMemberCount"));
}

// Sharing the own guild only explains why it can't be done. The list of requests at the end has a
// single entry, so that first attempt has sent nothing.
TEST_F(GuildAttackTest, AFoundGuildIsShared) {
  auto panel = Show<GuildTargetPanel>();
  auto card = Rec<TarnEPData>::New();
  card->gid = "g1", card->name = "Ours", card->idSearch = 3, card->epNum = 5;
  panel->ShowPanelByManager({}, {card});
  Touch("m_ShareBtn");
  Step(0.7);
  EXPECT_EQ(Text("m_BodyTexts"), UIText(UITextEnum::GUILD_ENEMY_SHARE_OUR_GUILD_MSG));
  EXPECT_FALSE(IsShown("OnClickShortcutBtn"));
  // The panel holds the same record, so the change reaches it without showing the card again.
  card->gid = "g2";
  panel->OnClickShareBtn();
  EXPECT_THAT(Sent(), ElementsAre(R"(shareTargetGuild {"gid":"g1","targetGid":"g2",)"
                                  R"("idSearch":3,"epNum":5})"));
  EXPECT_TRUE(IsShown("OnClickShortcutBtn"));
}

// ----- logs and ranking -----

TEST_F(GuildAttackTest, AttacksAreLogged) {
  // 100 of 800 points are 12.5%, and -5 is shown as 0%. Damage of 123456 is shortened to "123 K",
  // while 99999 is still written out. The third entry, marked broken, gets a text in place of the
  // percentage.
  Receive("guildBattleAttackLog", R"([
    {"maxHp": 800, "nowHp": 100, "damage": 123456, "enemyGuildName": "Anvils"},
    {"maxHp": 800, "nowHp": -5, "damage": 99999, "coin": 3}, {"broken": 1}])");
  GlobalPopupManager::Inst()->ShowPopup(TemplateOf<GuildBattleLogPopup>());
  Step(0.7);
  const auto row = [this](int32_t i, const char* part) {
    return Text("GuildBattleLogListItem[" + std::to_string(i) + "]/" + part);
  };
  EXPECT_EQ(row(0, "m_TarnText") + " " + row(0, "m_DamageText"), "12.5% 123 K");
  EXPECT_EQ(row(0, "m_GuildItem/m_NameText"), "Anvils");
  EXPECT_EQ(row(1, "m_TarnText") + " " + row(1, "m_DamageText"), "0% 99,999");
  EXPECT_TRUE(IsShown("GuildBattleLogListItem[1]/m_CoinObject"));
  EXPECT_EQ(row(2, "m_TarnText"), UIText(UITextEnum::BATTLE_TOWER_DEFENSE_CLEAR));

  // The broken guilds are asked for once, after a failure again.
  server.Answer("getGuildBattleFullyLog", {}, "1");
  // The first request fails and isn't remembered, the second succeeds, and the third visit uses
  // what has been loaded. Going back to the first tab makes the next touch a change of tab again.
  for (const size_t requests : {1, 1, 0}) {
    Touch("m_TabItems[2]");
    EXPECT_EQ(Sent().size(), requests);
    dialogs->HideAllPopup();
    Step(0.7);
    Touch("m_TabItems[0]");
  }
}

// The first place is worth 500 and the fourth 50, without a second reward.
TEST_F(GuildAttackTest, TheRankingTellsWhatPlacesAreWorth) {
  server.Answer("guildBattleRanking",
                {{"guildBattleRanking", Json(R"({"completed": 1, "guildBattleRanking":
                           [{"gName": "A"}, {}, {}, {"gName": "D", "mvpName": "Mika"}]})")}});
  GlobalPopupManager::Inst()->ShowPopup(TemplateOf<GuildRankingPopup>());
  Sent();
  Step(0.7);
  EXPECT_EQ(Text("m_NowRankingTitleText"), UIText(UITextEnum::BATTLE_RANKING_NOW_REWARD));
  EXPECT_EQ(Text("GuildBattleRankingListItem/m_RewardValueTexts[0]"), "500");
  EXPECT_EQ(Text("GuildBattleRankingListItem[3]/m_RewardValueTexts[0]"), "50");  // as all others
  EXPECT_FALSE(IsShown("GuildBattleRankingListItem[3]/m_RewardObjects[1]"));
  GlobalPopupManager::Inst()->HideAllPopup();
  Step(0.7);

  // Once the season has ended the popup doesn't ask the server at all and shows itself empty.
  Seasons(-99, 0);
  GlobalPopupManager::Inst()->ShowPopup(TemplateOf<GuildRankingPopup>());
  EXPECT_THAT(Sent(), IsEmpty());
  EXPECT_TRUE(IsShown("m_EmptyObject"));
}

}  // namespace
}  // namespace Tarn
