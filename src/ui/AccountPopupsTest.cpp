/*
 * Tests how questions about full items and requests of the account reach the system dialogs. The
 * fixture shows the dialog manager, makes an account and connects the hooks, while messages are
 * only counted. Giver stands for a view with a receive button: MaxResourceObserver learns from
 * OnNeedCheckItems what a click would give, and the received counter tells whether the click got
 * through.
 */
#include "ui/AccountPopups.h"

#include <gmock/gmock.h>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/SampleTables.h"
#include "engine/SceneData.h"
#include "ui/MaxResourceObserver.h"
#include "ui/PopupTest.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {
namespace {

using testing::ElementsAre;

// Gives gold and cash away.
class Giver : public Component, public INeedCheckItems {
  SCENE_CLASS(Giver, Component)
 public:
  std::vector<CheckedItem> OnNeedCheckItems() override { return items; }
  void OnClickReceive() { ++received; }
  std::vector<CheckedItem> items;
  int received = 0;
};
SCENE_DATA(Giver, HANDLERS(OnClickReceive), WITH(OnClickReceive, MaxResourceObserver))

class StrictGiver : public Giver {
  SCENE_CLASS(StrictGiver, Giver)
};
// Changes one field of the observer that Giver's scene data put there; full items then refuse the
// click and no question is asked.
SCENE_DATA(StrictGiver, SET(OnClickReceive.MaxResourceObserver.m_IsAllow, false))

class AccountPopupsTest : public PopupTest {
 protected:
  void SetUp() override {
    PopupTest::SetUp();
    dialogs = Show<SystemPopupManager>();
    blocker->object()->SetAsLastSibling();
    SceneObject::Make("account")->Add<AccountDataStore>();
    ConnectAccountPopups();
    AccountHooks::ShowMessage = Free([this](const std::string&) { ++messages; });
  }
  void TearDown() override {
    // The hooks outlive the fixture, and the message counter holds a pointer to it, so one left
    // set would reach into a destroyed test.
    AccountHooks::ShowMessage = nullptr;
    AccountHooks::ShowPopup = nullptr;
    AccountHooks::hasPanels = nullptr;
    MaxResourceObserver::onInvokeAction = nullptr;
    PopupTest::TearDown();
  }
  // Dialogs that are open now, not all that were shown.
  size_t questions() const { return dialogs->GetShowPopups().size(); }

  // Each amount still fits into int32_t, whose limit is 2,147,483,647, and the tests need both to
  // be over the account's maximum.
  const std::vector<CheckedItem> tooMuch{{11, 2'000'000'000}, {12, 2'000'000'000}};
  Ref<SystemPopupManager> dialogs;
  int messages = 0;
};

TEST_F(AccountPopupsTest, AsksOnceForEachFullItem) {
  auto giver = Show<Giver>();
  Touch("OnClickReceive");
  // Nothing to check yet, so the click passes without a question.
  EXPECT_EQ(giver->received, 1);

  giver->items = tooMuch;
  Touch("OnClickReceive");
  Touch("m_CancelButtonText");
  // Cancelling the first question drops the click as a whole: item 12 isn't asked about.
  EXPECT_EQ(questions(), 0u);
  Touch("OnClickReceive");
  // Ticks the box in the question about item 11 before agreeing, which leaves the question about
  // item 12 open.
  Touch("m_CheckButton");
  Touch("m_OKButtonText");
  EXPECT_EQ(questions(), 1u);
  EXPECT_EQ(giver->received, 1);
  Touch("m_OKButtonText");
  EXPECT_EQ(giver->received, 2);

  Touch("OnClickReceive");  // no more questions about gold
  Touch("m_OKButtonText");
  EXPECT_EQ(giver->received, 3);
  // The box was ticked for item 11 only, so item 12 was asked about again and needed the one OK
  // above.
  EXPECT_THAT(AccountDataStore::instance()->maxOverNotiOffIDItems, ElementsAre(11));
}

TEST_F(AccountPopupsTest, FullItemsMayBlockTheClick) {
  auto giver = Show<StrictGiver>();
  giver->items = tooMuch;
  Touch("OnClickReceive");
  // One message for each of the two full items.
  EXPECT_EQ(messages, 2);
  EXPECT_EQ(questions(), 0u);
  EXPECT_EQ(giver->received, 0);
}

TEST_F(AccountPopupsTest, AutomationAnswersInPlaceOfThePlayer) {
  auto giver = Show<Giver>();
  giver->items = tooMuch;
  // True refuses an item and false lets it pass: 11 passes and 12 stops the click, which gives one
  // message.
  MaxResourceObserver::onInvokeAction = [](bool, int32_t idItem) { return idItem == 12; };
  Touch("OnClickReceive");
  EXPECT_EQ(messages, 1);
  EXPECT_EQ(giver->received, 0);
  MaxResourceObserver::onInvokeAction = [](bool, int32_t) { return false; };
  Touch("OnClickReceive");
  EXPECT_EQ(questions(), 0u);
  EXPECT_EQ(giver->received, 1);
}

TEST_F(AccountPopupsTest, TheAccountAsksWithSystemDialogs) {
  int confirmed = 0;
  AccountHooks::ShowPopup({.text = "Buy tokens?",
                           .okText = "Buy",
                           .cancelText = "No",
                           .alias = "Tokens",
                           .onOk = Free([&] { ++confirmed; })});
  EXPECT_EQ(Text("m_BodyTexts"), "Buy tokens?");
  EXPECT_EQ(dialogs->GetShowPopups().front()->alias(), "Tokens");
  // Index 0 is the OK button, as the counter in onOk shows.
  Touch("m_ButtonTexts[0]");
  EXPECT_EQ(confirmed, 1);
}

}  // namespace
}  // namespace Tarn
