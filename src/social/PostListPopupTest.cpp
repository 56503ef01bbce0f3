/*
 * Plays through the mailbox against a small world of its own. The fixture fills tables and texts,
 * logs in and puts mails straight into the account's store, so each test decides what is there
 * before the popup opens. Two tests work the popup by touch and then look at the mails left over;
 * the third drives a single row without the popup.
 */
#include "social/PostListPopup.h"

#include "account/AccountHooks.h"
#include "account/PlayerDataField.h"
#include "records/TarnPostData.h"
#include "records/TarnUserData.h"
#include "server/ServerTime.h"
#include "shell/ShellTest.h"
#include "social/PostListItem.h"

namespace Tarn {
namespace {

class PostListPopupTest : public ShellTest {
 protected:
  // Filled in the constructor because that runs before SetUp, so the base class already finds them
  // there.
  PostListPopupTest() {
    tables = R"({
      "SettingWorld": {"b": {"Key": "MaxGold", "Value": 1000},
                       "c": {"Key": "LimitNumPerItem", "Value": 1000},
                       "e": {"Key": "LimitMoneyAndResource", "Value": 1000},
                       "d": {"Key": "MailForeverTime", "Value": 1000000}},
      "ItemBase": {"11": {"ID": 11, "Type": 3}, "22": {"ID": 22, "Type": 22},
                   "50": {"ID": 50, "Type": 24}},
      "Goods": {"3": {"ID": 3}}})";
    texts = {{UITextEnum::POST_CANNOT_GET_ALL_MESSAGE, "Nothing to take"},
             {UITextEnum::POST_EXPIRED_MESSAGE, "Too late"},
             {UITextEnum::POST_PAID_GOODS_ARRIVED, "Bought: {0}"},
             {UITextEnum::POST_GOODS_ARRIVED, "Goods: {0}"},
             {UITextEnum::POST_REWARD, "Gift {0}"},
             {UITextEnum::POST_FREE_CRISTAL_REWARD, "{0} crystals"},
             {UITextEnum::POST_FOREVER_TIME, "for ever"}};
  }
  void SetUp() override {
    ShellTest::SetUp();
    LogIn();
    // The takings are measured against MaxGold, so the purse has to start at a known amount.
    PlayerDataStore::PlayerData.Gold = 0;
  }
  Rec<TarnPostData> Add(const char* id, int32_t idItem, int32_t value, int64_t seconds = 1000) {
    auto post = Rec<TarnPostData>::New();
    post->_id = id;
    post->idItem = idItem, post->value = value;
    // Every mail is sent later than the one before it, so the order of the Add calls is the order
    // of age.
    post->sendTime = ++sendTime;
    // Server time counts in milliseconds, the parameter in seconds.
    post->limitTime = TarnHandler::serverTime() + seconds * 1000;
    post->messageEng = "From us";
    AccountDataStore::instance()->posts.Set(id, post);
    return post;
  }
  void Open() {
    // The user's own count has to agree with the mails that were added by hand.
    AccountDataStore::instance()->user->postCount =
        static_cast<int32_t>(AccountDataStore::instance()->posts.size());
    GlobalPopupManager::Inst()->ShowPopup(TemplateOf<PostListPopup>());
    Step(1);
  }
  std::vector<std::string> Left() {
    std::vector<std::string> ids;
    for (auto& [id, post] : AccountDataStore::instance()->posts) ids.push_back(id);
    return ids;
  }
  int64_t sendTime = 0;
  std::string said;
  // Declared after said, so it is destroyed before the string it writes to.
  Practice::Replaced<decltype(AccountHooks::ShowMessage)> message{
      AccountHooks::ShowMessage, Free([this](const std::string& text) { said = text; })};
};

TEST_F(PostListPopupTest, TakesAllThatFitsTheOldestFirst) {
  // MaxGold is 1000: the first 600 fit, the second would make 1200 and stays. The ticket is left
  // behind as well, the herb is taken.
  Add("old", 11, 600);
  Add("new", 11, 600);
  Add("ticket", 22, 1);
  Add("herb", 50, 1);
  Open();
  EXPECT_EQ(Text("m_TextPostCount"), "4 / 100");
  Touch("OnClickGetAllButton");
  ASSERT_TRUE(Until([&] { return Left().size() == 2; }));
  EXPECT_THAT(Left(), testing::UnorderedElementsAre("new", "ticket"));

  // Now 900 + 600 is over the limit too, so nothing can be taken and both mails stay.
  PlayerDataStore::PlayerData.Gold = 900;
  Touch("OnClickGetAllButton");
  EXPECT_EQ(said, "Nothing to take");
  EXPECT_EQ(Left().size(), 2);
}

TEST_F(PostListPopupTest, WhatIsOverGoes) {
  Add("short", 11, 1, 5);
  Add("ticket", 22, 1, 5);
  Open();
  // Six outlasts the five seconds both mails had. Touching one of them clears away both.
  Step(6);
  Touch("PostListItem/OnClickGetButton");
  EXPECT_EQ(Dialog(), "Too late");
  EXPECT_TRUE(Left().empty());
  EXPECT_TRUE(IsShown("m_RefreshBtnObject"));
  Touch("m_ButtonTexts[0]");
  Touch("m_RefreshBtnObject");
  ASSERT_TRUE(Until([&] { return !Left().empty(); }));  // what the server has
}

TEST_F(PostListPopupTest, SaysWhereItComesFrom) {
  struct {
    const char* type;
    int32_t idItem, goods;
    // Goods 3 exists without a name, so {0} comes out empty; goods 4 is not in the table, and the
    // mail's own message is shown.
    const char *reason, *text;
  } const cases[] = {
      {"purchase", 11, 3, "", "Bought: "},      {"bonusPurchase", 50, 3, "", "Goods: "},
      {"purchase", 11, 4, "", "From us"},       {"cairnItem", 12, 0, "p", "7 crystals"},
      {"cairnItemPaid", 50, 0, "", "Gift  x7"}, {"other", 11, 3, "", "From us"}};
  for (auto& c : cases) {
    SCOPED_TRACE(c.text);
    // The limit lies 2,000,000 seconds ahead, beyond the MailForeverTime of 1,000,000, so no
    // remaining time is shown.
    auto post = Add("a", c.idItem, 7, 2'000'000);
    post->postType = c.type, post->reason = c.reason, post->extra = c.goods;
    auto row = Show<PostListItem>();
    row->SetPostData("a");
    EXPECT_EQ(Text("m_MessageText"), c.text);
    EXPECT_EQ(Text("m_TimeText"), "for ever");
    post->limitTime = 0;  // unknown
    row->SetPostData("a");
    EXPECT_EQ(Text("m_TimeText"), "");
    DestroyNow(Ref<SceneObject>(row->object()));
  }
}

}  // namespace
}  // namespace Tarn
