/*
 * Drives the community popup through its screen elements, with a practice server that answers what
 * the client sends. Lines of chat come in two ways: typed text goes to the server and returns as
 * an echo, while Receive puts a decoded message straight into ChatManager. What depends on the
 * server is therefore awaited with Told or Until, and what Receive adds can be checked at once.
 * The guild is likewise either founded on the server or written into AccountDataStore by Found, of
 * which the server knows nothing.
 */
#include "social/CommunityPopup.h"

#include "engine/Input.h"
#include "framework/Json.h"
#include "records/DeviceSaveManager.h"
#include "records/GuildData.h"
#include "server/Events.h"
#include "server/GuildRequests.h"
#include "shell/ShellTest.h"
#include "social/ChatManager.h"

namespace Tarn {
namespace {

// The tests share one popup reference and a counter of how often the popup called the action that
// it was opened with.
class CommunityPopupTest : public ShellTest {
 protected:
  CommunityPopupTest() {
    // The tables and texts are set in the constructor, so that they are in place before a test
    // logs in.
    tables = R"({"SettingWorld": {
        "b": {"Key": "ChatCheckTime", "Value": 10}, "c": {"Key": "ChatCheckCount", "Value": 9}}})";
    // The placeholders show which argument lands where: the gift text leaves out {2}, so its
    // amount has to be the fourth argument.
    texts = {{UITextEnum::GUILD_CHANNEL_NAME, "Channel {0}"},
             {UITextEnum::GUILD_CHANNEL_ENTER_MESSAGE, "You are in {0}"},
             {UITextEnum::GUILD_SYSTEM_MESSAGE_1, "{0} wants to join"},
             {UITextEnum::GUILD_SYSTEM_MESSAGE_3, "{0} is in"},
             {UITextEnum::GUILD_SYSTEM_MESSAGE_10, "{0} {1} gives {3}"},
             {UITextEnum::GUILD_CHAT_TIME_PM, "{0}:{1}"},
             {UITextEnum::GUILD_CHAT_TIME_AM, "{0}:{1}"}};
  }
  void Open() {
    // The popup takes an action as its first argument; here it counts its calls in badgesOff.
    popup = GlobalPopupManager::Inst()->ShowPopup(TemplateOf<CommunityPopup>(),
                                                  {Action<>(Free([this] { ++badgesOff; }))});
    Step(1);
  }
  // The player founded a guild with this chat.
  void Found(int32_t authority) {
    auto& guild = *AccountDataStore::instance()->guildData;
    guild._id = "7", guild.name = "Foxes";
    auto me = Rec<GuildMemberData>::New();
    // The member record carries the player's own uid, so a second call with another authority
    // replaces the first record.
    me->uidUser = TarnHandler::GetUidUser();
    me->authority = authority;
    guild.member.Set(me->uidUser, me);
  }
  void Receive(const char* json) {
    // The JSON takes the place of a server message: its fields fill a ChatRecvData, which a
    // ChatData then wraps for the manager.
    auto data = Rec<ChatRecvData>::New();
    auto line = Rec<ChatData>::New();
    ZU::Util::GetFields(*data, ZU::Util::JsonDecode(json));
    line->SetReceiveData(data);
    ChatManager::Inst()->AddMessageItem(line);
  }
  bool Told(const std::function<bool()>& condition) { return Practice::RunUntilTold(condition); }
  // Counts exact matches in the world channel's list; guild lines are kept in guildChatDataList.
  size_t Lines(std::string_view text) {
    return std::ranges::count_if(ChatManager::Inst()->chatDataList,
                                 [&](auto& line) { return line->receiveData->msg == text; });
  }

  Ref<CommunityPopup> popup;
  int badgesOff = 0;
};

TEST_F(CommunityPopupTest, PlayersTalkInTheWorldChannel) {
  LogIn();
  Open();
  ASSERT_TRUE(Told([&] { return IsShown("ChatNoticeMessage"); }));
  EXPECT_EQ(Text("ChatNoticeMessage"), "You are in 1");
  EXPECT_EQ(Text("m_TextChannel"), "Channel 1");

  // The emoji is dropped from the input, so "Hi", the space and "all" remain. Type also submits
  // the text, for no send button is touched here.
  Type("m_ChatInputField", "Hi \U0001f600all");
  EXPECT_EQ(Text("m_ChatInputField"), "Hi all");  // until the server has sent it back
  ASSERT_TRUE(Told([&] { return IsShown("ChatMyComment"); }));
  EXPECT_EQ(Text("ChatMyComment"), "Hi all");
  EXPECT_EQ(Text("m_ChatInputField"), "");

  Receive(R"({"cmd": "message", "desType": "channel", "uidUser": "5", "nick": "Bob", "msg": "Hello",
              "doerLv": 3})");
  EXPECT_EQ(Text("m_TextNickname"), "Bob");
  // With isParsedMsg the msg is itself JSON, and the text to show is its "message".
  Receive(R"({"cmd": "message", "desType": "all", "uidUser": "5", "isParsedMsg": 1,
              "msg": "{\"type\": 0, \"message\": \"Bob's hero shines\"}"})");
  EXPECT_TRUE(Text("ChatListMessage").starts_with("Bob's hero shines"));

  Touch("OnClickBtn_Channel");
  // None of these may change the channel or reach the server: nothing typed, no number, above the
  // range and below it.
  for (const char* wrong : {"", "x", "101", "-1"}) {
    Type("m_InputField", wrong);
    Touch("OnClickBtnOK");
  }
  // Leading zeros are read as a plain number, so "007" leads to channel 7.
  Type("m_InputField", "007");
  Touch("OnClickBtnOK");
  ASSERT_TRUE(Told([&] { return Text("m_TextChannel") == "Channel 7"; }));
  EXPECT_EQ(server.complaints(), 0);
}

TEST_F(CommunityPopupTest, OneTouchSendsOnce) {
  LogIn();
  Open();
  // The text can be sent once the channel has been entered, so wait for that first.
  ASSERT_TRUE(Told([] { return ChatManager::Inst()->CurrentChannel() == "1"; }));
  auto field = Player::Find("m_ChatInputField")->Get<InputField>();
  field->Type("Once");
  // Pressing the button while the keyboard is open brings two causes to send: the keyboard closes
  // and the button is released. Together they must send one line.
  Player::Press("OnClickBtn_SendChat");
  field->CloseKeyboard();
  Step(0.1);
  Input::Release();
  ASSERT_TRUE(Told([&] { return Lines("Once") > 0; }));
  Type("m_ChatInputField", "Twice");
  Touch("OnClickBtn_SendChat");  // on purpose
  // Type submits the text and the touch sends it again while it waits in the field, which makes
  // two. Waiting for both also gives a surplus "Once" time to arrive before it is counted.
  ASSERT_TRUE(Told([&] { return Lines("Twice") == 2; }));
  EXPECT_EQ(Lines("Once"), 1);
}

TEST_F(CommunityPopupTest, TheGuildTalksAndAnswersRequests) {
  LogIn();
  Open();
  Touch("m_TabItems[1]");
  EXPECT_TRUE(IsShown("OnClickBtn_GuildFinder"));
  EXPECT_FALSE(IsShown("m_GuildChatInputField"));
  // The guild tab has asked the server for a guild. That request has to end before Found writes
  // one, or a late answer could meet the test's own data.
  ASSERT_TRUE(Until([] { return !TarnHandler::isRequesting(); }));
  popup->HideNoArgument();

  Found(1);
  Open();
  EXPECT_EQ(Text("m_GuildName"), "Foxes");
  const char* request = R"({"cmd": "sysmsg", "desType": "guild", "reqId": "r1", "target": "Cat",
                            "targetLv": 4, "msg": "Please"})";
  Receive(request);
  // The JSON names no subType, so the line is made a signup request by hand and then drawn anew by
  // UpdateUI.
  ChatManager::Inst()->guildChatDataList.back()->chatSubType = CHAT_SUB_TYPE::REQUEST_SIGNUP;
  popup->UpdateUI(true, false);
  EXPECT_EQ(Text("m_TextFirstMessage"), "Cat wants to join");
  EXPECT_EQ(Text("m_TextMessage"), "\"Please\"");
  EXPECT_TRUE(IsShown("m_ObjAcceptionBtn"));
  const float height = Player::Find("ChatSystemMessage")->size().y;
  // Authority 1 may answer the request and 2 may not; without the buttons the line is 80 lower in
  // height.
  Found(2);
  popup->UpdateUI(true, false);
  EXPECT_FALSE(IsShown("m_ObjAcceptionBtn"));
  EXPECT_EQ(Player::Find("ChatSystemMessage")->size().y, height - 80);

  Receive(R"({"cmd": "sysmsg", "desType": "guild", "subType": "donateStockForGuildMsg",
              "doer": "Bob", "idItem": 21, "amount": 1234567})");
  EXPECT_TRUE(Text("ChatSystemMessage[1]/m_TextFirstMessage").ends_with("Bob gives 1,234,567"));
  EXPECT_EQ(Text("ChatSystemMessage[1]/m_TextFirstLevel"), "0");  // it wasn't told

  // What was read stays read, whatever the client itself adds.
  Receive(R"({"cmd": "message", "desType": "guild", "uidUser": "5", "msg": "Hi", "timestamp": 9})");
  // The client's own line has no server time, so the stored time must stay at 9 from the message
  // before.
  ChatManager::Inst()->AddChatSystemMessage("Wait", CHAT_TYPE::GUILD);
  EXPECT_EQ(DeviceSaveManager::Inst()->LoadChatNotiTimeStamp(), 9);

  Touch("m_TabItems[0]");
  EXPECT_FALSE(IsShown("m_ObjectGuildNotice"));
  ChatManager::Inst()->guildNotiAction();
  EXPECT_TRUE(IsShown("m_ObjectGuildNotice"));
  // Earlier visits to the guild tab may have counted too, so start from zero to prove exactly one
  // call.
  badgesOff = 0;
  Touch("m_TabItems[1]");
  EXPECT_FALSE(IsShown("m_ObjectGuildNotice"));
  EXPECT_EQ(badgesOff, 1);

  Touch("m_TextGuildName");  // the server knows of no guild any more
  ASSERT_TRUE(Until([&] { return IsShown("OnClickBtn_GuildFinder"); }));
  EXPECT_FALSE(IsShown("GuildInfoPopup"));
}

TEST_F(CommunityPopupTest, WhoWasLetInMeanwhileFindsHisGuild) {
  LogIn();
  TarnHandler::doCreateGuild("Foxes");
  ASSERT_TRUE(Until([] { return AccountDataStore::instance()->IsOnGuildMembership(); }));
  // The server keeps the guild while the client forgets it, so opening the tab has to ask and find
  // it.
  TarnHandler::ForgetGuild();
  Open();
  Touch("m_TabItems[1]");
  ASSERT_TRUE(Until([&] { return IsShown("m_GuildChatInputField"); }));
  EXPECT_EQ(Text("m_GuildName"), "Foxes");
}

}  // namespace
}  // namespace Tarn
