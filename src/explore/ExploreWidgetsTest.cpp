// What stands around the board: fever and the extra boss.
#include "explore/ExploreTest.h"
#include "explore/ExtraBossWidgets.h"
#include "explore/FeverWidgets.h"
#include "ui/PopupManager.h"

namespace Tarn {
namespace {

using ExploreWidgetsTest = ExploreTest;

TEST_F(ExploreWidgetsTest, TheFeverGaugeFills) {
  auto gauge = Show<ExplorationFeverGaugeItem>();
  store->user->fever.star = 53;
  gauge->SetData(kArea);
  EXPECT_EQ(Text("m_FeverStarCountText"), "53%");
  EXPECT_FALSE(IsShown("m_FeverStarMaxEffectObject"));
  // More stars than FeverMaxGauge: 150 of 100 is still shown as 100%.
  store->user->fever.star = 150;
  gauge->SetData(kArea);
  EXPECT_EQ(Text("m_FeverStarCountText"), "100%");
  EXPECT_TRUE(IsShown("m_FeverStarMaxEffectObject"));
  gauge->SetData(9);
  EXPECT_FALSE(gauge->object()->active());
}

// The clip lasts 2 seconds, so the popup is still there after 1 and gone after 2.5. Shown again
// without a text, it keeps the one from before.
TEST_F(ExploreWidgetsTest, TheFeverPopupLastsAsLongAsItsAnimation) {
  auto popup = FindInScene<PopupManager>()->ShowPopup(TemplateOf<FeverEffectPopup>(), {"3 more"});
  Step(1);
  EXPECT_EQ(Text("m_TextResult"), "3 more");
  Step(1.5);
  EXPECT_FALSE(popup->isShow());
  FindInScene<PopupManager>()->ShowPopup(TemplateOf<FeverEffectPopup>());
  Step(1);
  EXPECT_TRUE(popup->isShow());
  EXPECT_EQ(Text("m_TextResult"), "3 more");
}

TEST_F(ExploreWidgetsTest, TheExtraBossGaugeGrowsAndAsksForItsReset) {
  // With 50 points to a part, 100 points make two parts and 150 make three. That is why the object
  // at index 2 appears only after a victory.
  Datatable::AddSampleTables(R"({
    "Search_Area": {"2": {"ID": 2, "Area": 2, "Difficulty": 1, "MaxBossPoint_0": 100,
                          "MaxBossPoint_1": 150}},
    "ExtraBoss": {"1": {"BossPointGrade": 1, "ClearEXBoss": 1},
                  "2": {"BossPointGrade": 2, "ClearEXBoss": 3}}})");
  SetCards(2, "");
  store->areas.UpdateValue(2, Json(R"({"exboss": {"point": 40, "clear": 0}})"));
  store->idSearchCurrent = 2;
  auto info = Show<ExtraBossSearchInfoItem>();
  EXPECT_TRUE(IsShown("m_GaugeCurrentObjects[1]"));
  EXPECT_FALSE(IsShown("m_GaugeCurrentObjects[2]"));
  EXPECT_FLOAT_EQ(info->object()->GetInChildren<QXGauge>()->fillAmount(), 0.4f);

  // The time of the reset is over, but the boss still counts as beaten: two tries.
  store->areas.UpdateValue(2, Json(R"({"exboss": {"clear": 1}})"));
  // The first answer brings both signals the widget waits for, so it updates itself, finds the
  // boss still beaten and asks again. The second is a failure, after which the listener must be
  // gone.
  server.Answer("extraBossCountReset", {{"extraBossResetTime", 0}});
  server.Answer("extraBossCountReset", {}, "12345");
  info->UpdateUI();
  EXPECT_TRUE(IsShown("m_GaugeCurrentObjects[2]"));
  EXPECT_TRUE(IsShown("m_BossIconObject"));
  Practice::RunFrames(20);
  EXPECT_EQ(server.TakeCommands().size(), 2u);
  EXPECT_FALSE(TarnHandler::extraBossResetTimeDelegate.HasListeners());
  // Two requests have been counted since the widget was enabled, so this third attempt ends before
  // anything is sent.
  info->UpdateUI();
  Practice::RunFrames(20);
  EXPECT_EQ(server.TakeCommands().size(), 0u);

  // Area 1 isn't a hard one, which hides the gauge.
  store->idSearchCurrent = kArea;
  info->UpdateUI();
  EXPECT_FALSE(IsShown("m_Gauge"));
}

}  // namespace
}  // namespace Tarn
