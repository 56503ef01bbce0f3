// The standard dialogs and what asks with them.
#include <gmock/gmock.h>

#include "account/AccountDataStore.h"
#include "data/SampleTables.h"
#include "data/Texts.h"
#include "engine/Selectable.h"
#include "records/TarnBaseData.h"
#include "records/TarnUserData.h"
#include "ui/PopupTest.h"
#include "ui/SystemOverlayPopupManager.h"
#include "ui/SystemPopupManager.h"
#include "ui/ToastAlarmPopup.h"

namespace Tarn {
namespace {

using testing::ElementsAre;

// Shows the dialog layer before each test and keeps a log, did. The actions made by Do append
// their names to it, so a test can check which ones ran and in what order.
class SystemPopupTest : public PopupTest {
 protected:
  void SetUp() override {
    PopupTest::SetUp();
    dialogs = Show<SystemPopupManager>();
    blocker->object()->SetAsLastSibling();
    // The default OK and cancel labels are looked up by id, and the tests compare the buttons with
    // these words.
    Datatable::AddBuiltInText(1, "OK");
    Datatable::AddBuiltInText(2, "Cancel");
    did.clear();
  }
  Action<> Do(std::string what) {
    // The name is captured by value, because the action runs long after Do has returned.
    return Bound(this, [this, what] { did.push_back(what); });
  }
  std::vector<std::string> did;
  Ref<SystemPopupManager> dialogs;
};

TEST_F(SystemPopupTest, ButtonsAndBackKey) {
  struct Case {
    Ref<SystemPopup> dialog;
    std::vector<std::string> labels;
    const char* byBackKey;
  };
  // Each entry shows its dialog anew whenever it is called, since every press in the loop hides
  // it.
  std::vector<std::function<Case()>> cases{
      [&] { return Case{dialogs->ShowOneButtonPopup("Body"), {"OK"}, "ok"}; },
      [&] { return Case{dialogs->ShowTwoButtonPopup("Body", "Buy"), {"Buy", "Cancel"}, "cancel"}; },
      [&] {
        return Case{
            dialogs->ShowThreeButtonPopup("Body", "More"), {"OK", "Cancel", "More"}, "cancel"};
      },
      [&] { return Case{dialogs->ShowTitleOneButtonPopup("Title", "Body"), {"OK"}, "ok"}; },
      [&] {
        return Case{dialogs->ShowTitleTwoButtonPopup("Title", "Body", UITextEnum::COMMON_OK, "No"),
                    {"OK", "No"},
                    "ok"};
      },
  };
  for (auto& show : cases) {
    Case c = show();
    SCOPED_TRACE(c.dialog->object()->name());
    EXPECT_EQ(Text("m_BodyTexts"), "Body");
    const std::vector<std::string> actions{"ok", "cancel", "more"};
    // One round for each button: all actions are set, button i is pressed, and its own action must
    // run before the one for any button. For i = 1 the log reads "cancel", "1".
    for (size_t i = 0; i < c.labels.size(); ++i) {
      auto button = "m_ButtonTexts[" + std::to_string(i) + "]";
      EXPECT_EQ(Text(button), c.labels[i]);
      did.clear();
      // The last setter gets an action that takes a number, which selects the form for any button
      // instead of the one that stands for OK.
      c.dialog->SetClickOKButtonAction(Do("ok"))
          ->SetClickCancelButtonAction(Do("cancel"))
          ->SetClickMoreButtonAction(Do("more"))
          ->SetClickButtonAction(
              Bound(this, [this](int32_t n) { did.push_back(std::to_string(n)); }));
      Touch(button);
      EXPECT_THAT(did, ElementsAre(actions[i], std::to_string(i)));
      EXPECT_FALSE(c.dialog->isShow());
      // The press has hidden the dialog, and both the next round and the back key check after the
      // loop need it up again.
      show();
    }
    // The dialog is up but has no actions, as the last press used them up. The log still holds
    // that press and has to be emptied first.
    did.clear();
    dialogs->HideLastPopupByBackButtonManager();
    EXPECT_TRUE(did.empty()) << "actions last for one show";
    show();
    c.dialog->SetClickOKButtonAction(Do("ok"))->SetClickCancelButtonAction(Do("cancel"));
    dialogs->HideLastPopupByBackButtonManager();
    EXPECT_THAT(did, ElementsAre(c.byBackKey));
  }
}

// The OK action of the first question shows a dialog of the same kind, which is the same instance.
// The press must then leave it up instead of hiding it, and keep the action that was set on it
// meanwhile.
TEST_F(SystemPopupTest, ADialogOpensTheNext) {
  dialogs->ShowTwoButtonPopup("First")->SetClickOKButtonAction(Bound(this, [this] {
    dialogs->ShowTwoButtonPopup("Second")->SetClickOKButtonAction(Do("second"));
  }));
  Touch("m_ButtonTexts[0]");
  EXPECT_EQ(Text("m_BodyTexts"), "Second");
  Touch("m_ButtonTexts[0]");
  EXPECT_THAT(did, ElementsAre("second"));
  // A single hide has to close the shared instance and release the input block, although it was
  // shown twice.
  EXPECT_TRUE(dialogs->GetShowPopups().empty());
  EXPECT_FALSE(InputBlocker::isBlock());
}

// Takes one dialog through three shows: ticked and confirmed, its extra button grey and then
// usable, and finally shown without new settings.
TEST_F(SystemPopupTest, ABoxToTick) {
  Action<bool> ok = Bound(this, [this](bool ticked) { did.push_back(ticked ? "ticked" : "not"); });
  dialogs->ShowCheckSystemPopup("Body", "Never again")->SetOnClickOKButton(ok);
  EXPECT_FALSE(IsShown("m_ETCButton"));
  Touch("m_CheckButton");
  Touch("m_OKButtonText");
  auto popup = dialogs->ShowCheckSystemPopup("Body", "Never again", "Cores");
  // While the button is grey a touch leaves the dialog up and logs nothing, so the single "etc"
  // comes from the second touch.
  popup->SetETCButtonGrayScale(true)->SetOnClickETCButton(Do("etc"));
  Touch("m_ETCButton");
  EXPECT_TRUE(popup->isShow());
  popup->SetETCButtonGrayScale(false);
  Touch("m_ETCButton");
  // No OK action is set this time. That "not" is logged shows two things: the action of the first
  // show still stands, and the tick made then is gone.
  dialogs->ShowCheckSystemPopup("Body", "Never again");
  Touch("m_OKButtonText");
  EXPECT_THAT(did, ElementsAre("ticked", "etc", "not"));
  EXPECT_NE(dialogs->ShowCheckLeftSystemPopup("Body", "Never again"), popup);
}

TEST_F(SystemPopupTest, AQuestionThatTakesAnothersPlaceIsAskedAlone) {
  dialogs->ShowTwoButtonPopup("Sell?")->SetClickOKButtonAction(Do("sell"));
  dialogs->ShowTwoButtonPopup("Go on?")->SetClickOKButtonAction(Do("go on"));
  // Only the question on the screen may be answered; "sell" was dropped when the second one took
  // its place.
  Touch("m_ButtonTexts[0]");
  EXPECT_THAT(did, ElementsAre("go on"));
  did.clear();
  // Two requests wait for the same answer.
  dialogs->ShowOneButtonPopup("Try again")->SetClickButtonAction(Do("first"));
  // With one button this is a message, so the second show keeps "first" and adds "second". One
  // press then answers both, in the order they were set.
  dialogs->ShowOneButtonPopup("Try again")->SetClickButtonAction(Do("second"));
  Touch("m_ButtonTexts[0]");
  EXPECT_THAT(did, ElementsAre("first", "second"));
}

TEST_F(SystemPopupTest, PricesStandOnTheOKButton) {
  SceneObject::Make("account")->Add<AccountDataStore>();
  // An int32_t names an item, so both ids take the item overload; the currency overload follows
  // after the loop.
  for (int32_t idItem : {11, 5001}) {  // gold, and something that is no currency
    dialogs->ShowTwoButtonCostPopup("Body", idItem, 500, "Buy")->SetClickOKButtonAction(Do("buy"));
    EXPECT_EQ(Text("m_ButtonTexts[0]"), "Buy");
    EXPECT_EQ(Text("m_CostButtonItem"), "500");
    did.clear();
    Touch("m_ButtonTexts[0]");  // whether it can be paid is for the caller to say
    EXPECT_THAT(did, ElementsAre("buy"));
  }
  did.clear();
  dialogs->ShowTwoButtonCostPopup("Body", PlayerDataFieldType::Gold, 1)
      ->SetClickOKButtonAction(Do("buy"))
      ->SetClickCancelButtonAction(Do("cancel"));
  // On a dialog with a price the back key must press cancel, not the button that accepts the cost.
  dialogs->HideLastPopupByBackButtonManager();
  EXPECT_THAT(did, ElementsAre("cancel"));
}

TEST_F(SystemPopupTest, MissingResourcesAreSoldForCash) {
  // At 50 cash for 100 units, 10 units cost 5 and 31 cost 15.5. The half is lost in the
  // whole-number total, which gives the 20 expected below.
  Datatable::AddSampleTables(R"({"BaseResourceCost": {
      "1": {"Key": 1, "EndResource": 100, "EndCash": 50}}})");
  SceneObject::Make("account")->Add<AccountDataStore>();
  auto account = AccountDataStore::instance();
  // Covers the lumber asked for below in full, so the middle slot has nothing to show and adds
  // nothing to the price.
  account->baseData->lumber = 20;
  auto show = [&] {
    did.clear();
    dialogs
        ->ShowTwobuttonCostRewardPopup("Body", {{PlayerDataFieldType::DarkEther, 10},
                                                {PlayerDataFieldType::Lumber, 20},
                                                {PlayerDataFieldType::Cubic, 31}})
        ->SetClickOKButtonAction(Do("buy"));
    EXPECT_EQ(Text("m_CostButtonItem"), "20");  // 5 and 15.5
  };
  show();
  EXPECT_EQ(Text("m_ResourceCostLinker[0]"), "10");
  EXPECT_EQ(Text("m_ResourceCostLinker[2]"), "31");
  EXPECT_FALSE(IsShown("m_ResourceCostLinker[1]"));
  Touch("m_ButtonTexts[0]");
  // The account can't pay the 20 yet, so the press is diverted and the caller's action must not
  // run.
  EXPECT_TRUE(did.empty());
  EXPECT_TRUE(IsShown("SystemTwoButtonPopup"));  // where to get cash
  dialogs->HideAllPopup();
  // Exactly the price is enough: 20 in hand for 20 asked. The dialog is then shown again to judge
  // the cost against the new balance.
  account->user->cash = 20;
  show();
  Touch("m_ButtonTexts[0]");
  EXPECT_THAT(did, ElementsAre("buy"));
}

TEST_F(SystemPopupTest, ToastsAndTickersGoByThemselves) {
  auto toast = Open<ToastAlarmPopup>({"Saved"});
  Step(1);
  Open<ToastAlarmPopup>({"Saved again"});
  // This is 2.5 after the first toast but only 1.5 after the second, which is still up. A further
  // 0.6 makes 2.1 since the second, and it is gone.
  Step(1.5);
  EXPECT_EQ(Text("m_TextMsg"), "Saved again");
  Step(0.6);
  EXPECT_FALSE(toast->isShow());

  auto layer = Show<SystemOverlayPopupManager>();
  auto ticker = layer->ShowTickerPopup(7, "Maintenance", 3);
  EXPECT_EQ(ticker->IDNotice(), 7);
  // The back key finds nothing to close on this layer, and the ticker stays until its time is up.
  EXPECT_FALSE(layer->HideLastPopupByBackButtonManager());
  // The steps fall on either side of the 3 given above: still shown at 2.9, gone at 3.1.
  Step(2.9);
  EXPECT_EQ(Text("m_TextDesc"), "Maintenance");
  Step(0.2);
  EXPECT_FALSE(ticker->isShow());
}

}  // namespace
}  // namespace Tarn
