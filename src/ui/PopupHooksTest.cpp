/*
 * Checks how questions, messages and blocks reach the popups when the account, the protocol or a
 * full store of items asks for them. The fixture puts up the layer of system dialogs and an
 * account, and counts messages instead of showing them. Giver stands for a screen that hands out
 * items, with a MaxResourceObserver in front of its click. Tests press buttons by name and then
 * look at the open dialogs and at what was received.
 */
#include <gmock/gmock.h>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/SampleTables.h"
#include "engine/SceneData.h"
#include "practice/Replaced.h"
#include "records/DeviceRecords.h"
#include "records/DeviceSaveManager.h"
#include "server/ClientHooks.h"
#include "server/TarnHandler.h"
#include "ui/GlobalOverlayPopupManager.h"
#include "ui/MaxResourceObserver.h"
#include "ui/PopupTest.h"
#include "ui/SystemOverlayPopupManager.h"
#include "ui/SystemPopupManager.h"
#include "ui/UIHooks.h"

namespace Tarn {
namespace {

using testing::ElementsAre;

// Gives gold and cash away.
class Giver : public Component, public INeedCheckItems {
  SCENE_CLASS(Giver, Component)
 public:
  // The test decides what is about to be given. An empty list lets the click through without a
  // question.
  std::vector<CheckedItem> OnNeedCheckItems() override { return items; }
  void OnClickReceive() { ++received; }
  std::vector<CheckedItem> items;
  int received = 0;
};
SCENE_DATA(Giver, HANDLERS(OnClickReceive), WITH(OnClickReceive, MaxResourceObserver))

class StrictGiver : public Giver {
  SCENE_CLASS(StrictGiver, Giver)
};
// The same giver, with an observer that refuses instead of asking.
SCENE_DATA(StrictGiver, SET(OnClickReceive.MaxResourceObserver.m_IsAllow, false))

class PopupHooksTest : public PopupTest {
 protected:
  void SetUp() override {
    PopupTest::SetUp();
    dialogs = Show<SystemPopupManager>();
    // The dialogs were added after the blocker, which has to lie above them.
    blocker->object()->SetAsLastSibling();
    SceneObject::Make("account")->Add<AccountDataStore>();
  }
  void TearDown() override {
    // The action is static and would otherwise answer for the tests that follow.
    MaxResourceObserver::onInvokeAction = nullptr;
    PopupTest::TearDown();
  }
  size_t questions() const { return dialogs->GetShowPopups().size(); }

  // Two items, so that one click can lead to two questions. They are asked in this order, 11
  // before 12.
  const std::vector<CheckedItem> tooMuch{{11, 2'000'000'000}, {12, 2'000'000'000}};
  Ref<SystemPopupManager> dialogs;
  int messages = 0;
  Practice::Replaced<decltype(AccountHooks::ShowMessage)> message{
      AccountHooks::ShowMessage, Free([this](const std::string&) { ++messages; })};
};

TEST_F(PopupHooksTest, AsksOnceForEachFullItem) {
  auto giver = Show<Giver>();
  Touch("OnClickReceive");
  EXPECT_EQ(giver->received, 1);

  giver->items = tooMuch;
  Touch("OnClickReceive");
  // Refusing the first question ends the matter. The second is not asked and nothing is received.
  Touch("m_CancelButtonText");
  EXPECT_EQ(questions(), 0u);
  Touch("OnClickReceive");
  // With the box checked, OK also stops later questions about this item. The next dialog is about
  // item 12, and the click waits until that one is answered too.
  Touch("m_CheckButton");
  Touch("m_OKButtonText");
  EXPECT_EQ(questions(), 1u);
  EXPECT_EQ(giver->received, 1);
  Touch("m_OKButtonText");
  EXPECT_EQ(giver->received, 2);

  // Item 11 is passed over now, so a single OK is enough.
  Touch("OnClickReceive");  // no more questions about gold
  Touch("m_OKButtonText");
  EXPECT_EQ(giver->received, 3);
  EXPECT_THAT(AccountDataStore::instance()->maxOverNotiOffIDItems, ElementsAre(11));
}

TEST_F(PopupHooksTest, FullItemsMayBlockTheClick) {
  auto giver = Show<StrictGiver>();
  giver->items = tooMuch;
  Touch("OnClickReceive");
  // One message for each full item, and the click itself goes no further.
  EXPECT_EQ(messages, 2);
  EXPECT_EQ(questions(), 0u);
  EXPECT_EQ(giver->received, 0);
}

TEST_F(PopupHooksTest, AutomationAnswersForItselfOnly) {
  auto giver = Show<Giver>();
  giver->items = tooMuch;
  const auto button = FindInScene<MaxResourceObserver>();
  // True stops the click, here at item 12 with one message. False lets the item pass without a
  // question, as the second action shows for both.
  MaxResourceObserver::onInvokeAction = [](bool, int32_t idItem) { return idItem == 12; };
  button->OnClickButton();
  EXPECT_EQ(messages, 1);
  EXPECT_EQ(giver->received, 0);
  MaxResourceObserver::onInvokeAction = [](bool, int32_t) { return false; };
  button->OnClickButton();
  EXPECT_EQ(questions(), 0u);
  EXPECT_EQ(giver->received, 1);
  // A real touch doesn't use the automation's answer, which is still set. The player is asked as
  // usual.
  Touch("OnClickReceive");
  EXPECT_EQ(questions(), 1u);
  EXPECT_EQ(giver->received, 1);
}

TEST_F(PopupHooksTest, TheAccountAsksWithSystemDialogs) {
  int confirmed = 0;
  // There is a cancel text but no cost, so this becomes the plain dialog with two buttons.
  AccountHooks::ShowPopup({.text = "Buy tokens?",
                           .okText = "Buy",
                           .cancelText = "No",
                           .alias = "Tokens",
                           .onOk = Free([&] { ++confirmed; })});
  EXPECT_EQ(Text("m_BodyTexts"), "Buy tokens?");
  EXPECT_EQ(dialogs->GetShowPopups().front()->alias(), "Tokens");
  Touch("m_ButtonTexts[0]");
  EXPECT_EQ(confirmed, 1);
}

TEST_F(PopupHooksTest, SomeQuestionsHaveAPrice) {
  // The cancel text is given here as well, and the cost decides for the dialog with a price.
  AccountHooks::ShowPopup({.text = "Buy tokens?",
                           .okText = "Buy",
                           .cancelText = "No",
                           .idCostItem = 12,
                           .costValue = 30});
  EXPECT_EQ(Text("m_CostButtonItem"), "30");
}

TEST_F(PopupHooksTest, TheProtocolAsksAndMakesThePlayerWait) {
  auto above = Show<SuperOverlayPopupManager>();
  std::string did;
  // The word is copied into the action, while did is shared by all of them and collects the
  // answers in order.
  const auto say = [&](std::string what) { return Free([&did, what] { did += what; }); };
  ClientHooks::ShowSystemTwoButtonPopup("Again?", say("ok "), say("cancel "));
  // Button 1 is the cancel button of this dialog, and button 0 confirms. Just the action of the
  // pressed one may run.
  Touch("m_ButtonTexts[1]");
  ClientHooks::ShowSystemPopup("Failed", say("failed "));
  Touch("m_ButtonTexts[0]");
  ClientHooks::ShowOverlayPopup("Lost", "lost", say("lost "));
  EXPECT_TRUE(above->IsShowPopupByAliasName("lost"));
  Touch("m_ButtonTexts[0]");
  EXPECT_EQ(did, "cancel failed lost ");

  // The request is not sent. Its pointer is enough to set the block and to release it.
  const auto request = Rec<QXRequest>::New();
  ClientHooks::BlockInput(request.get(), true);
  EXPECT_TRUE(InputBlocker::isBlock());
  ClientHooks::BlockInput(request.get(), false);
  EXPECT_FALSE(InputBlocker::isBlock());
}

TEST_F(PopupHooksTest, AchievementsAreReportedOnce) {
  Datatable::AddSampleTables(R"({"Achievement": {"3": {"ID": 3, "AchievementType": 1}}})");
  auto account = AccountDataStore::instance();
  Show<SystemOverlayPopupManager>();
  // Captured by reference below, so the test can log the player in later.
  bool isLogined = false;
  Practice::Replaced<decltype(UIHooks::isLogined)> login{UIHooks::isLogined,
                                                         Free([&] { return isLogined; })};
  ASSERT_THAT(account->GetAchievementClearList(), ElementsAre(3));
  TarnHandler::updateUserDelegate(UserDataFlag::User);
  // Before the login the update must not use up the achievement, or it would never be reported.
  EXPECT_TRUE(account->IsNewAchievementEffect(3));
  isLogined = true;
  TarnHandler::updateUserDelegate(UserDataFlag::User);
  EXPECT_FALSE(account->IsNewAchievementEffect(3));
}

TEST_F(PopupHooksTest, OffersStaySilentUntilMidnight) {
  Datatable::AddSampleTables(R"({"CRMPopupDetail": {"1": {"ID": 1}}})");
  auto layer = Show<GlobalOverlayPopupManager>();
  auto& settings = *DeviceSaveManager::Inst()->gameSettingData;
  Platform::Clock::SetUtcMillis(1000);
  Step(0);
  settings.isShopCrmOff = true;
  settings.savedMidNightTime = 2000;
  // The time is 1000 and the silence lasts until 2000, so the setting stays.
  layer->ShowPurchaseCrmPopup(1);
  EXPECT_TRUE(settings.isShopCrmOff);
  // The very moment of the saved midnight counts as past it, and showing an offer clears the
  // setting.
  Platform::Clock::SetUtcMillis(2000);
  Step(0);
  layer->ShowPurchaseCrmPopup(1);
  EXPECT_FALSE(settings.isShopCrmOff);
}

}  // namespace
}  // namespace Tarn
