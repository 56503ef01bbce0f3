/*
 * Drives the chat against a practice server and a clock that the tests move on by hand. After a
 * login each test works on the one ChatManager, through its lists of lines and notices. The tests
 * cover the growing waits for writing too fast, lost or refused connections, and notices that are
 * due, stopped, restarted or withdrawn. Two tests point the chat's address at a listener of their
 * own and put it back before they expect a connection.
 */
#include "social/ChatManager.h"

#include <atomic>

#include "framework/Json.h"
#include "practice/GuildBattle.h"
#include "records/TarnClientData.h"
#include "server/ServerTime.h"
#include "shell/ShellTest.h"

namespace Tarn {
namespace {

class ChatManagerTest : public ShellTest {
 protected:
  ChatManagerTest() {
    // Small limits keep the tests short: the third message within ten seconds is one too many, and
    // the two blocks last 60 and 300 seconds.
    tables = R"({
      "SettingWorld": {"b": {"Key": "ChatCheckTime", "Value": 10},
                       "c": {"Key": "ChatCheckCount", "Value": 3}},
      "ChatInputLimit": {"1": {"ID": 1, "LimitTime": 60}, "2": {"ID": 2, "LimitTime": 300}}})";
    texts = {{UITextEnum::CHAT_BLOCK_MESSAGE_01, "Wait"},
             {UITextEnum::CHAT_BLOCK_MESSAGE_02, "Too much"}};
  }
  void SetUp() override {
    ShellTest::SetUp();
    LogIn();
    // The login joins a channel on its own; clearing before that has happened would let its lines
    // slip into the test.
    ASSERT_TRUE(Practice::RunUntilTold([&] { return chat().CurrentChannel() == "1"; }));
    chat().ClearMessageItems();
    chat().noticeDataList.clear();
  }
  static ChatManager& chat() { return *ChatManager::Inst(); }
  // What the chat shows after the text was sent.
  std::string Say(const std::string& text) {
    // Counted before sending, since the answer is recognised by the list having grown.
    const size_t lines = chat().chatDataList.size();
    chat().SendMessageChat(CHAT_TYPE::NORMAL, text);
    EXPECT_TRUE(Practice::RunUntilTold([&] { return chat().chatDataList.size() > lines; }));
    return chat().chatDataList.back()->receiveData->msg;
  }
};

TEST_F(ChatManagerTest, WhoWritesTooMuchWaitsLongerEachTime) {
  // There are only two rows of limits, so the third block lasts as long as the second.
  for (const int seconds : {60, 300, 300}) {
    EXPECT_EQ(Say("a"), "a");
    EXPECT_EQ(Say("b"), "b");
    EXPECT_EQ(Say("c"), "Too much");
    EXPECT_EQ(Say("c"), "Wait");
    // For the first block this makes 55 of 60 seconds, still blocked; the step of 6 below makes
    // 61.
    Step(seconds - 5);
    EXPECT_EQ(Say("c"), "Wait");
    Step(6);
  }
  EXPECT_EQ(Say("c"), "c");
  EXPECT_EQ(AccountDataStore::instance()->clientData->chatBlockIndex, 3);
}

TEST_F(ChatManagerTest, AServerThatNeverGetsGoingIsntWaitedForForEver) {
  std::atomic<int> taken = 0;
  // Takes the socket but sends nothing, so the connection never gets going.
  Practice::Listener silent({}, [&](auto) { ++taken; });
  const std::string url =
      std::exchange(TarnHandler::chatServerURL, "ws://" + silent.Address() + "/chat");
  // The address has to be changed first, as the client connects again by itself once its socket is
  // gone.
  server.listener().DropSockets();
  ASSERT_TRUE(Practice::RunUntilTold([&] { return taken == 1; }));
  TarnHandler::chatServerURL = url;
  chat().ConnectWS();  // it may still come
  Step(45);
  EXPECT_FALSE(chat().IsConnected());
  chat().ConnectWS();
  EXPECT_TRUE(Practice::RunUntilTold([] { return chat().IsConnected(); }));
}

TEST_F(ChatManagerTest, WhoHasLostItGetsItBackWithTheMail) {
  std::atomic<int> taken = 0;
  Practice::Listener refusing({}, [&](const auto& socket) {  // whoever says who he is
    ++taken;
    // The handler is kept in the socket itself; a strong pointer in it would keep the socket alive
    // for good.
    socket->onMessage = [weak = std::weak_ptr(socket)](auto) { weak.lock()->Close(); };
    socket->Send("key.");
  });
  const std::string url =
      std::exchange(TarnHandler::chatServerURL, "ws://" + refusing.Address() + "/chat");
  server.listener().DropSockets();
  Step(3);
  // One attempt and one repeat, then no third within these seconds.
  EXPECT_EQ(taken, 2);
  TarnHandler::chatServerURL = url;
  Step(61);
  EXPECT_TRUE(Practice::RunUntilTold([] { return chat().IsConnected(); }));
  // Whoever is let in and soon sent away asks no more often.
  Step(3);
  server.listener().DropSockets();
  Step(3);
  EXPECT_FALSE(chat().IsConnected());
}

TEST_F(ChatManagerTest, TheServerTakesANoticeBack) {
  auto& notices = chat().noticeDataList;
  notices = {Rec<NoticeData>::New(NoticeData{._id = 4}),
             Rec<NoticeData>::New(NoticeData{._id = 5})};
  // The id may come as a number or as text; both have to find the notice.
  for (const Value& id : {Value(4), Value("5")})
    server.With([&](auto&) {
      Practice::guildChat(
          "", Map{{"cmd", "notice"}, {"notice", Map{{"status", "deleteNotice"}, {"param", id}}}});
    });
  EXPECT_TRUE(Practice::RunUntilTold([&] { return notices.empty(); }));
}

TEST_F(ChatManagerTest, NoticesAppearWhenTheyAreDue) {
  chat().noticeDataList.clear();  // those of the login
  auto add = [&](int64_t id, int64_t minutes) {
    const int64_t now = TarnHandler::serverTime();
    chat().GenerateNoticeItem(Map{{"_id", id},
                                  {"noticeType", 1},
                                  {"startDate", now - 5000},
                                  {"endDate", now + minutes * 60'000},
                                  {"repeatCount", 3},
                                  {"repeatMinute", 10},
                                  {"messageEng", "Soon"}});
  };
  add(4, 60);
  auto shown = [&](double seconds) {
    Step(seconds);
    chat().ShowDueNotices();
    // Takes the lines out, so each call counts just the new ones.
    return std::exchange(chat().chatDataList, {}).size();
  };
  EXPECT_EQ(shown(1), 1);
  EXPECT_EQ(shown(500), 0);
  // 601 seconds after adding, so the ten minutes between two showings are over; at 501 they
  // weren't.
  EXPECT_EQ(shown(100), 1);
  chat().StopNoticeItem(4);
  EXPECT_EQ(shown(700), 0);
  chat().RestartNoticeItem(4);
  EXPECT_EQ(shown(1), 1);
  EXPECT_EQ(shown(3600), 0);  // its time has passed
  EXPECT_TRUE(chat().noticeDataList.empty());

  add(5, 20);
  // The first showing and the one ten minutes later both fall into this single step.
  EXPECT_EQ(shown(601), 2);
  EXPECT_EQ(shown(600), 1);  // the last time is the end
  EXPECT_TRUE(chat().noticeDataList.empty());
}

}  // namespace
}  // namespace Tarn
