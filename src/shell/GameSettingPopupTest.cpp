/*
 * Drives the settings popup by touches and typed words, then checks the stored settings, the login
 * state and the messages. The fixture supplies one push message and five texts, and it replaces
 * the message hook so that what is said lands in a string. Each test calls Open itself, after
 * LogIn where the account matters.
 */
#include "shell/GameSettingPopup.h"

#include "account/AccountHooks.h"
#include "data/Datatable.h"
#include "records/DeviceSaveManager.h"
#include "records/GuildData.h"
#include "shell/ShellTest.h"

namespace Tarn {
namespace {

class GameSettingPopupTest : public ShellTest {
 protected:
  GameSettingPopupTest() {
    // The one row has ID 1, the key under which the notice test looks up its single alert.
    tables = R"({"PushMsg": {"1": {"ID": 1}}})";
    texts = {{UITextEnum::SETTING_NOT_ALLOW_NIGHTPUSH, "Not at night alone"},
             {UITextEnum::SETTING_ACCOUNT_DELETE, "DELETE"},
             {UITextEnum::SETTING_INPUT_WRONG_CODE, "Another word"},
             {UITextEnum::SETTING_WARNING_ACCOUNT_RESET, "All gone?"},
             {UITextEnum::GUILD_SECEDE_BEFORE_RESET, "Leave the guild"}};
  }
  void Open() {
    popup = GlobalPopupManager::Inst()->ShowPopup(TemplateOf<GameSettingPopup>());
    Step(1);
  }
  GameSettingData& Settings() { return *DeviceSaveManager::Inst()->gameSettingData; }

  Ref<GameSettingPopup> popup;
  std::string said;
  // Declared after said, which its lambda writes. Members are destroyed in reverse order, so the
  // replacement goes before the string.
  Practice::Replaced<decltype(AccountHooks::ShowMessage)> message{
      AccountHooks::ShowMessage, Free([this](const std::string& text) { said = text; })};
};

TEST_F(GameSettingPopupTest, NoticesDependOnEachOther) {
  Open();
  Touch("m_TabItems[2]");
  // Each row holds the state after its touch and builds on the row before, so the order matters.
  // In the third, night is touched while all is off and nothing moves. In the fourth, all comes
  // back without night, and in the sixth night goes off along with the notice.
  struct {
    const char* touched;
    bool isAll, isNotice, isNight, isGathering;
  } const steps[] = {{"m_CheckBoxAlertNight", true, true, true, true},
                     {"m_CheckBoxAlertAll", false, false, false, false},
                     {"m_CheckBoxAlertNight", false, false, false, false},
                     {"m_CheckBoxAlertAll", true, true, false, true},
                     {"m_CheckBoxAlertNight", true, true, true, true},
                     {"m_CheckBoxAlertNotice", true, false, false, true},
                     {"m_CheckBox", true, false, false, false}};
  for (const auto& s : steps) {
    SCOPED_TRACE(s.touched);
    // Cleared for each row, or a message from an earlier touch could pass for this one's.
    said.clear();
    Touch(s.touched);
    const auto& is = Settings();
    EXPECT_EQ(is.isAllAlert, s.isAll);
    EXPECT_EQ(is.isNoticeAlert, s.isNotice);
    EXPECT_EQ(is.isNightAlert, s.isNight);
    EXPECT_EQ(is.gameAlerts.at(1), s.isGathering);
    // The refusal is expected just where night is touched while all is off; the other rows must
    // stay silent.
    EXPECT_EQ(said,
              !s.isAll && std::string(s.touched).ends_with("Night") ? "Not at night alone" : "");
  }
}

TEST_F(GameSettingPopupTest, EverySwitchIsStored) {
  const auto stored = [] { return DeviceSaveManager::Inst()->GetGameSettingDataJson(); };
  Open();
  for (const char* tab : {"m_TabItems[1]", "m_TabItems[2]"}) {
    Touch(tab);
    for (const auto& box : popup->object()->GetAllInChildren<UICheckBox>()) {
      // Taken again before each touch, because the box before may have changed both. The test
      // fails when the screen changes and the stored JSON doesn't.
      const std::string screen = ScreenText(), before = stored(), name = box->object()->name();
      Touch(name);
      EXPECT_TRUE(ScreenText() == screen || stored() != before)
          << name << " changes nothing that ZU_FIELDS names in DeviceRecords.cpp";
    }
  }
}

// Whoever went on playing would be thrown out by the new start.
TEST_F(GameSettingPopupTest, ALanguageIsWaitedFor) {
  // The replaced loader keeps its callback here instead of calling it, so the texts stay on their
  // way until the test lets them arrive.
  std::function<void()> answer;
  const Practice::Replaced load{Datatable::LoadJsonFileByThread,
                                [&](const std::string&, auto cb) { answer = [cb] { cb({}); }; }};
  LogIn();
  Open();
  for (const char* name :
       {"m_TabItems[1]", "OnClickBtnLanguageSelect", "한국어", "m_OKBtn", "m_ButtonTexts[0]"})
    Touch(name);
  // The popup blocks input while it waits, so even closing is refused.
  EXPECT_THROW(Touch("m_CloseBtn"), Player::Refused);
  while (answer) std::exchange(answer, {})();
  // The loop above empties answer before it calls it, as one answer may ask for the next file.
  // When none is left the change is through and the player is logged out.
  EXPECT_FALSE(LoginManager::isLogined);
}

TEST_F(GameSettingPopupTest, AnAccountIsDeletedByItsWord) {
  LogIn();
  // A guild id that isn't empty is what counts as membership; clearing it below lets the same
  // button go on.
  AccountDataStore::instance()->guildData->_id = "7";
  Open();
  Touch("OnClickBtnResetAccount");
  EXPECT_EQ(Dialog(), "Leave the guild");
  Touch("m_ButtonTexts[0]");
  AccountDataStore::instance()->guildData->_id.clear();

  const auto saved = DeviceSaveManager::Inst();
  // This belongs to the account and must be 0 after the deletion, while the night alert set next
  // belongs to the device and must survive.
  saved->SaveGameFormAutoIndex(GameFormType::Deck5, 3);
  Settings().isNightAlert = true;
  Touch("OnClickBtnResetAccount");
  EXPECT_EQ(Dialog(), "All gone?");
  Touch("m_ButtonTexts[0]");
  // The word is compared with its case, so this one is refused and the account stays.
  Type("m_InputField", "delete");
  Touch("OnClickBtnDelete");
  EXPECT_EQ(said, "Another word");
  EXPECT_TRUE(LoginManager::isLogined);
  Type("m_InputField", "DELETE");
  Touch("OnClickBtnDelete");
  ASSERT_TRUE(Until([this] { return !Dialog().empty(); }));
  Touch("m_ButtonTexts[0]");
  EXPECT_FALSE(LoginManager::isLogined);  // the app starts anew
  EXPECT_EQ(server.complaints(), 0);
  EXPECT_EQ(saved->GetGameFormAutoIndex(ToInt(GameFormType::Deck5)), 0);
  LogIn();
  EXPECT_TRUE(Settings().isNightAlert);
}

}  // namespace
}  // namespace Tarn
