// NPCs on the exploration board, and the heroes who are out on jobs.
#include "engine/SceneData.h"
#include "explore/AssignButtonLinker.h"
#include "explore/GatherInfoPanel.h"
#include "explore/NPCPanel.h"
#include "explore/WorldScreenTest.h"
#include "heroes/RenderTextureCamera.h"
#include "records/TarnAreaData.h"
#include "records/TarnEPData.h"
#include "records/TarnHeroData.h"
#include "records/TarnNPCData.h"
#include "records/TarnUserData.h"
#include "ui/GlobalOverlayPopupManager.h"

namespace Tarn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Chooses the first slot.
class OneSlotPage : public Component, public NPCInscriptionPage {
  SCENE_CLASS(OneSlotPage, Component)
 public:
  void OpenForNPC(int32_t idHero, Action<const InscriptionSelection&> onSelect) override {
    // Answers while the page is still opening, so a test needs no touch for the slot. 71 is the
    // inscription in the sample tables.
    onSelect({idHero, 71, 1, 1, 0});
  }
  void CloseForNPC() override {}
};
SCENE_DATA(OneSlotPage)

class TestNPCPanel : public NPCPanel {
  SCENE_CLASS(TestNPCPanel, NPCPanel)
};
// OpenInscriptionPage looks its page up by this name and so gets the one above.
SCENE_DATA(TestNPCPanel, SET(m_InscriptionInfoPrefab, "OneSlotPage"))

class NPCScreensTest : public WorldScreenTest {
 protected:
  // In milliseconds, like the clock: 60 * 60 * 1000.
  static constexpr int64_t kHour = 3600000;

  void SetUp() override {
    WorldScreenTest::SetUp();
    Show<GlobalOverlayPopupManager>();
    Setting("LimitNumPerItem", 999);
    Setting("MaxCraftNumTimeFactor", 3);
    Setting("InscriptionMaxLv", 5);
    // NPC 1 has two crafts, NPC 2 has none and is a pure merchant, and there is no NPC 3. Recipe
    // 501 uses up two of item 502; recipe 502 asks for an affection of 500, far above what the
    // player has.
    Datatable::AddSampleTables(R"({
      "NPCData": {"1": {"ID": 1, "CharID": 10, "CraftType_0": 1, "CraftType_1": 5, "LikeForAddSlot_0": 40},
                  "2": {"ID": 2}, "901": {"ID": 901}},
      "HeroData": {"1": {"HeroID": 1, "CharID": 10, "Rarity": 3, "ItemTreeID": 1,
                         "InscriptionID_0": 71},
                   "2": {"HeroID": 2, "CharID": 10, "Rarity": 3, "ItemTreeID": 1}},
      "CharData": {"10": {"ID": 10, "Role": 1, "Race": 2}},
      "ItemBase": {"501": {"ID": 501, "Tier": 1}, "502": {"ID": 502, "Tier": 1}},
      "InscriptionData": {"71": {"ID": 71}},
      "InscriptionSlot": {"1": {"Key": 1, "Lv": 1, "Price": 10, "Time": 60}},
      "CraftMix": {
        "501": {"TargetItemID": 501, "Type": 1, "Time": 7200, "Price": 100, "HeroXP": 5,
                "CostItemID_0": 502, "CostItemVal_0": 2},
        "502": {"TargetItemID": 502, "Type": 1, "Time": 7200, "UnlockLike": 500}},
      "Gather_Herb": {"7": {"ID": 7, "Grade": 2, "Time": 3600, "RewardItemID": 501}}})");
    store->user->UpdateValues(Json(R"({"gold": 10000, "cash": 500, "level": 5})"), false);
    store->UpdateAccountInfo();
    store->heroes.UpdateValues(Json(R"({"1": {"idHero": 1, "level": 30, "rank": 1, "evo": 1},
                                        "2": {"idHero": 2, "level": 5, "rank": 1, "evo": 1}})"),
                               false);
    // Two go into each brew of recipe 501, so these last for 8 / 2 = 4.
    store->items.UpdateValues(Json(R"({"502": 8})"), false);
    // The first place alone is open. One hero there makes the NPC full, and the second place still
    // asks for 40 while the affection is 20.
    store->npc.UpdateValues(Json(R"({"1": {"idNPC": 1, "like": 20, "slot": {
        "0": {"state": 1, "idHero": 0}, "1": {"state": 0, "idHero": 0},
        "2": {"state": 0, "idHero": 0}}}})"),
                            false);
    // Each value is the id of an NPC: place 3 leads to the one with crafts, 4 to the merchant and
    // 5 to one without a row.
    store->areas.UpdateValues(Json(R"({"11": {"eps": {
        "3": {"category": 14, "value": 1}, "4": {"category": 14, "value": 2, "merchant": {}},
        "5": {"category": 14, "value": 3}}}})"),
                              false);
    // Lies beneath the NPC's panel, so that leaving it can be seen.
    panels->PushPanel(PanelType::LobbyMain);
  }
  void Open(int32_t epNum) {
    panels->PushPanel(PanelType::NPC, false, {store->GetAreaEP(kMeadow, epNum)});
    // Lets the character's motion end; until then input is blocked and the page isn't complete.
    Step(1);
  }
  // A reply that sends a hero to the NPC's first place.
  void AnswerAssign(const char* job) {
    // The job is pasted in as raw JSON, so it must be a whole object. The reply changes the hero
    // and the NPC's place together, as both records are read when the page is shown again.
    server.Answer("craftAssign",
                  {{"modifyUser",
                    Json(std::string(R"({"npc": {"1": {"slot": {"0": {"state": 1, "idHero": 1}}}},
                      "hero": {"1": {"assign": )") +
                         job + "}}}")}});
  }
};

TEST_F(NPCScreensTest, AHeroBrewsAtAnNPC) {
  Text(UITextEnum::NPC_DISABLE_LIKE, "Not yet");
  Text(UITextEnum::COMMON_SELECT_HERO, "Who?");
  Text(UITextEnum::COMMON_FULL_SLOT, "No place");
  Text(UITextEnum::NPC_SLOT_UNLOCK_LIKE_MSG, "Needs {0}");
  Show<RenderTextureCamera>();
  Open(3);
  EXPECT_EQ(RenderTextureCamera::instance()->idCharData(), 10);
  Touch("m_NPCAssignHeroInfoLinker[1]/OnClickSlot");
  Touch("m_Craft0Button/m_ThisButton");
  Step(1);
  // Affection 20 is below the 500 of this recipe, so the touch brings a message and the list stays
  // open for the next one.
  Touch("NPCCraftMixListItem[1]");
  EXPECT_THAT(messages, ElementsAre("Needs 40", "Not yet"));
  Touch("NPCCraftMixListItem[0]");
  Step(1);
  Touch("m_AssignButton");
  EXPECT_EQ(messages.back(), "Who?");
  Touch("HeroListItem[0]/m_TouchBtn");
  Touch("OnClickRightXArrowButton");  // the materials last for four
  EXPECT_EQ(Text("m_CountText"), "4");
  // Four brews at 5 XP each.
  EXPECT_EQ(Text("m_XPText"), "20");
  // The server refuses once. The page must stay, because the panel goes home on success alone.
  server.Answer("craftAssign", {}, "10001");
  Touch("m_AssignButton");
  // Takes the refused request out of the record, so that the check further down finds a single
  // one.
  Sent();
  EXPECT_TRUE(IsShown("m_AssignButton"));
  AnswerAssign(R"({"category": 1, "idAssign": 501, "epType": 14, "time": 1700000000000,
                   "idNPC": 1, "count": 4})");
  Touch("m_AssignButton");
  EXPECT_THAT(Sent(), ElementsAre(R"(craftAssign {"idSearch":11,"epNum":3,"craftType":1,)"
                                  R"("idHero":1,"craftCount":4,"idItem":501,"slotNum":0})"));
  Step(1);
  EXPECT_FALSE(IsShown("m_AssignButton"));
  // The one open place is taken now, so the gray button answers with a message instead of the
  // list.
  Touch("m_Craft0Button/m_ThisButton");
  EXPECT_EQ(messages.back(), "No place");

  // Eight hours later.
  EXPECT_FALSE(IsShown("m_NPCAssignHeroInfoLinker[0]/OnClickComplete"));
  // Four brews of 7200 seconds make 28800 seconds, which is eight hours.
  Platform::Clock::SetUtcMillis(kNow + 8 * kHour);
  Step(2);
  server.Answer("completeAssign",
                {{"modifyUser", Json(R"({"npc": {"1": {"like": 25, "slot": {"0": {"idHero": 0}}}},
                                         "hero": {"1": {"assign": {"time": 0}}}})")}});
  Touch("m_NPCAssignHeroInfoLinker[0]/OnClickComplete");
  EXPECT_EQ(Sent()[0], R"(completeAssign {"heroList":[1]})");
  // The new affection comes from the reply and shows without the panel being opened again.
  EXPECT_EQ(Text("m_LikeText"), "25");
}

TEST_F(NPCScreensTest, InscriptionsAreWrittenIntoASlotOfAHero) {
  Open(3);
  Touch("m_Craft1Button/m_ThisButton");
  Step(1);
  // No recipe is touched before: this craft starts with the hero.
  Touch("HeroListItem[0]/m_TouchBtn");
  Touch("m_AssignButton");
  EXPECT_THAT(Sent(), ElementsAre(R"(craftAssign {"idSearch":11,"epNum":3,"craftType":5,)"
                                  R"("idHero":1,"slotNum":0})"));
}

TEST_F(NPCScreensTest, TheBackKeyLeadsThroughThePages) {
  Open(3);
  Touch("m_Craft0Button/m_ThisButton");
  Step(1);
  Touch("NPCCraftMixListItem[0]");
  Step(1);
  // The first press goes from the chosen recipe to the list, the second from there to the home
  // page, and the third leaves the panel.
  panels->OnCallByBackButtonManager();
  Step(1);
  EXPECT_TRUE(IsShown("NPCCraftMixListItem[1]"));
  panels->OnCallByBackButtonManager();
  Step(1);
  EXPECT_TRUE(IsShown("m_ShopButton"));
  panels->OnCallByBackButtonManager();
  EXPECT_EQ(Panel(), PanelType::LobbyMain);

  // One that only trades is left with its shop; one that nobody knows can be left, too.
  Open(4);
  // Closing the shop of a pure merchant closes its panel, too.
  Touch("OnPressBtn_Close");
  Step(0.1);
  EXPECT_EQ(Panel(), PanelType::LobbyMain);
  Open(5);
  // ShowPanel gives up before it starts a motion, so nothing may be left blocking the input.
  EXPECT_FALSE(InputBlocker::isBlock());
  panels->OnCallByBackButtonManager();
  EXPECT_EQ(Panel(), PanelType::LobbyMain);
}

TEST_F(NPCScreensTest, JobsAreListedAndEnded) {
  Text(UITextEnum::GATHER_EMPTY, "Nobody is out");
  Text(UITextEnum::GATHER_NO_HAVE_COMPLETE_MSG, "Not done");
  auto button = Show<AssignButtonLinker>();
  Touch("AssignButtonLinker");
  EXPECT_THAT(messages, ElementsAre("Nobody is out"));

  // The job takes 3600 seconds and the starts lie 9000 seconds apart, so the second hero is done
  // while the first is still out.
  store->heroes.UpdateValues(Json(R"({
      "1": {"assign": {"epType": 11, "idAssign": 7, "time": 1699999000000}},
      "2": {"assign": {"epType": 11, "idAssign": 7, "time": 1699990000000}}})"),
                             false);
  // Nobody knows the third hero.
  store->gather.UpdateValues(Json(R"({"1": 1, "2": 1, "9": 1})"), false);
  // The store was filled by hand, so the listeners have to be told.
  TarnHandler::updateUserDelegate(UserDataFlag::Gather);
  Step(0.1);
  EXPECT_EQ(Text("AssignButtonLinker/m_NotiCountText"), "1");
  button->object()->SetActive(false);
  panels->PushPanel(PanelType::Gather);
  Step(0.1);
  // The earlier start comes first.
  EXPECT_TRUE(IsShown("GatherListItem[0]/m_CompleteObject"));
  EXPECT_TRUE(IsShown("GatherListItem[1]/m_InstantlyCompleteObject"));
  // A job that is done can't be called off.
  EXPECT_FALSE(IsShown("GatherListItem[0]/m_CancelButton"));
  EXPECT_FALSE(IsShown("GatherListItem[2]"));
  EXPECT_FALSE(IsShown("GatherListItem[0]/m_XPLinker"));  // it teaches nothing

  Touch("OnClickCompleteAllButton");
  // Hero 1 is still out and must not be in the request.
  EXPECT_EQ(Sent()[0], R"(completeAssign {"heroList":[2]})");
  popups->HideAllPopup();
  GlobalOverlayPopupManager::Inst()->HideAllPopup();
  // Null takes an entry out, which leaves the unfinished job of hero 1.
  store->gather.UpdateValues(Json(R"({"2": null, "9": null})"), false);
  FindInScene<GatherInfoPanel>()->Init();
  Step(0.1);
  Touch("OnClickCompleteAllButton");
  EXPECT_EQ(messages.back(), "Not done");
  Touch("m_CancelButton");
  // Calling a job off has to be confirmed in a popup first.
  Touch("SystemTwoButtonPopup/m_ButtonTexts[0]");
  EXPECT_EQ(Sent()[0], R"(cancelAssign {"idHero":1})");
  EXPECT_TRUE(IsShown("m_EmptyMessageObject"));
}

}  // namespace
}  // namespace Tarn
