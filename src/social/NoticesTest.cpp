// Notices, web events, attendance and coupons.
#include "data/WebEvents.h"
#include "engine/Animator.h"
#include "platform/Device.h"
#include "records/AccountRecords.h"
#include "server/ServerTime.h"
#include "shell/ShellTest.h"
#include "social/DailyAttendanceEventPopup.h"
#include "social/NoticeMainPopup.h"
#include "social/WebEventIconItem.h"
#include "social/WebEventPopup.h"

namespace Tarn {
namespace {

class NoticesTest : public ShellTest {
 protected:
  // How many lines of the screen hold a thing of this name.
  std::vector<std::string> TextsOf(const std::string& row, const std::string& field) {
    std::vector<std::string> texts;
    // Rows are numbered from 0 in the order of the screen, so the first number not shown ends the
    // list.
    for (int i = 0; IsShown(row + "[" + std::to_string(i) + "]"); ++i)
      texts.push_back(Text(row + "[" + std::to_string(i) + "]/" + field));
    return texts;
  }
  template <class T>
  void Open() {
    // The popup's type is enough to find its template; none of these popups needs arguments.
    GlobalPopupManager::Inst()->ShowPopup(TemplateOf<T>());
    Step(1);
  }
};

TEST_F(NoticesTest, EachNoticeInThePlayersLanguageIfThereIsOne) {
  auto add = [](const char* language, int32_t index, int32_t order, const char* title) {
    auto notice = Rec<RellPlatformHandler::NoticeData>::New();
    notice->index = index, notice->order = order;
    notice->title = title, notice->body = std::string("About ") + title;
    // Index 0 has a link in both languages and the others have none, which tests the button both
    // ways.
    if (index == 0) notice->url = "https://a.example";
    RellPlatformHandler::NoticeList[language].push_back(notice);
  };
  add("default", 0, 3, "Third");
  add("default", 1, 0, "Last");
  add("default", 2, 1, "First");
  // The same index as "Third", so this text replaces it; index 7 below has no common notice and
  // must not appear.
  add("en", 0, 3, "Third in English");
  add("en", 7, 1, "Unknown");
  Open<NoticeMainPopup>();
  // The orders are 1, 3 and 0, and 0 stands for the end of the list.
  EXPECT_THAT(TextsOf("NoticeListItem", "m_TitleText"),
              testing::ElementsAre("First", "Third in English", "Last"));
  Touch("Last");
  EXPECT_FALSE(IsShown("m_UrlBtn"));
  Touch("NoticeDetailPopup/OnClickDefaultHideAction");
  Touch("Third in English");
  EXPECT_EQ(Text("m_Body"), "About Third in English");
  Touch("m_UrlBtn");
  EXPECT_THAT(Platform::Device::TakeOpenedURLs(), testing::ElementsAre("https://a.example"));
}

TEST_F(NoticesTest, WebEventsOfToday) {
  // Shows both icons, notes which of them is visible, and destroys them at once so that the next
  // call begins with new ones.
  auto icons = [&] {
    Show<WebEventIconItem>();
    Show<WebEventSpecialIconItem>();
    std::pair shown{IsShown("WebEventIconItem"), IsShown("WebEventSpecialIconItem")};
    for (const char* name : {"WebEventIconItem", "WebEventSpecialIconItem"})
      DestroyNow(canvas->Find(name));
    return shown;
  };
  EXPECT_EQ(icons(), std::pair(false, false));
  // Event 1 is over and event 2 still runs. Its MainIcon calls for the special icon, so the plain
  // one stays hidden.
  tables = R"({"WebEvent": {
    "1": {"ID": 1, "BeginDate": "2020-01-01 00:00:00", "EndDate": "2020-02-01 00:00:00"},
    "2": {"ID": 2, "BeginDate": "2020-01-01 00:00:00", "EndDate": "2099-01-01 00:00:00",
          "MainIcon": 1}}})";
  StartGame();
  EXPECT_EQ(icons(), std::pair(false, true));
  // Events 3 and 4 run without a MainIcon, so the plain icon appears. The begin of event 5 is no
  // date, so it must bring neither the special icon nor a row in the popup, which leaves two rows.
  tables = R"({"WebEvent": {
    "3": {"ID": 3, "BeginDate": "2020-01-01 00:00:00", "EndDate": "2099-01-01 00:00:00"},
    "5": {"ID": 5, "BeginDate": "soon", "MainIcon": 1},
    "4": {"ID": 4, "BeginDate": "2020-01-01 00:00:00", "EndDate": "2099-01-01 00:00:00"}}})";
  // The game is started anew so that it works with the changed tables.
  StartGame();
  EXPECT_EQ(icons(), std::pair(true, false));
  Open<WebEventPopup>();
  EXPECT_EQ(TextsOf("WebEventSlotItem", "m_TextTitle").size(), 2);
}

TEST_F(NoticesTest, TheCalendarOpensTodaysGift) {
  // The two items differ in type so that both marks occur: item 11 is shown with a plus and item
  // 50 with an x.
  tables = R"({
    "ItemBase": {"11": {"ID": 11, "Type": 3}, "50": {"ID": 50, "Type": 24}},
    "NewbieAttend": {"0": {"ItemID": 11, "ItemVal": 500}, "1": {"ItemID": 50, "ItemVal": 3},
                     "2": {"ItemID": 11, "ItemVal": 9}}})";
  texts = {{UITextEnum::COMMON_DAY, "Day {0}"}};
  StartGame();
  // Names the animation state of the three slots in order, with a space after each name, as the
  // expected texts have it.
  auto states = [&] {
    std::string names;
    for (int i = 0; i < 3; ++i)
      for (const char* name : {"Idle", "Complete", "StartOpen"})
        if (Player::Find("DailyAttendanceEventSlotItem[" + std::to_string(i) + "]")
                ->GetInChildren<Animator>()
                ->state() == AnimatorName(name))
          names += std::string(name) + " ";
    return names;
  };
  // Claim -1 makes the first day today and claim 1 the second. The second round also shows that
  // closing and opening again leaves three proper slots.
  for (const int32_t claim : {-1, 1}) {
    AccountDataStore::instance()->attendCheck->claim = claim;
    Open<DailyAttendanceEventPopup>();
    EXPECT_EQ(Text("DailyAttendanceEventSlotItem[1]/m_TextDay"), "Day 2");
    EXPECT_THAT(TextsOf("DailyAttendanceEventSlotItem", "m_TextCount"),
                testing::ElementsAre("+ 500", "x 3", "+ 9"));
    // The bracket is left open here; the lines below close it together with the name of the child.
    const std::string today = "DailyAttendanceEventSlotItem[" + std::to_string(claim < 0 ? 0 : 1);
    EXPECT_EQ(Text(today + "]/m_ObjectToday"), "Today");
    EXPECT_TRUE(IsShown(today + "]/m_ObjectComplete"));
    // The third day is still to come in both rounds.
    EXPECT_FALSE(IsShown("DailyAttendanceEventSlotItem[2]/m_ObjectComplete"));
    EXPECT_EQ(states(), claim < 0 ? "StartOpen Idle Idle " : "Complete StartOpen Idle ");
    Touch("OnClickBtnClose");
  }
}

}  // namespace
}  // namespace Tarn
