/*
 * Plays one run through the nickname popup against a practice server, with a single popup open
 * from start to end. It meets the missing content list, a name that is too short, a refusal and a
 * lost request before the name is accepted. The steps build on each other, so their order matters.
 */
#include "shell/NickNamePopup.h"

#include "net/PersistentStore.h"
#include "net/ResourceManager.h"
#include "records/TarnUserData.h"
#include "shell/ShellTest.h"

namespace Tarn {
namespace {

class NickNamePopupTest : public ShellTest {
 protected:
  NickNamePopupTest() {
    texts = {{UITextEnum::BUILTIN_DATA_FAIL, "No data"},
             {UITextEnum::POPUP_NICKNAME_ASSIGN_ONCE, "For good?"}};
  }
  void LoadContentList() {
    ZU::PersistentStore::Init("http://" + server.listener().Address() + "/res/");
    bool hasList = false;
    // The callback reports failure, hence the negation: the wait ends only once the list has
    // loaded.
    ZU::ResourceManager::Init(server.world().seed,
                              [&](bool isFailure, bool) { hasList = !isFailure; });
    ASSERT_TRUE(Until([&] { return hasList; }));
  }
  // Waits for input to be free again, so that the next line sees the outcome.
  void Confirm() {
    Touch("OnClickBtn_ChangeNickname");
    ASSERT_TRUE(Until([] { return !InputBlocker::isBlock(); }));
  }
};

TEST_F(NickNamePopupTest, ThePlayerChoosesOnce) {
  LogIn();
  bool isChosen = false;
  Action<> onChosen = Free([&] { isChosen = true; });
  auto popup = GlobalPopupManager::Inst()->ShowPopup(TemplateOf<NickNamePopup>(), {onChosen});
  Type("m_Text_NickName", "Be a!");
  // The field's filter drops the space and the exclamation mark.
  EXPECT_EQ(Text("m_Text_NickName"), "Bea");
  Confirm();
  EXPECT_EQ(Dialog(), "No data");
  Touch("m_ButtonTexts[0]");

  LoadContentList();
  Confirm();
  EXPECT_EQ(Dialog(), "");  // too short
  Type("m_Text_NickName", "Beatrice");
  server.With([](auto& s) { s.game().Refuse("userNickname", "10001"); });
  Confirm();
  EXPECT_EQ(Dialog(), "For good?");
  Touch("m_ButtonTexts[0]");
  ASSERT_TRUE(Until([] { return !TarnHandler::isRequesting(); }));
  // Agreeing to the question isn't enough; the action waits for the server's success.
  EXPECT_FALSE(isChosen);
  Touch("m_ButtonTexts[0]");

  server.listener().Misbehave(Practice::Fault::Lost, 1, "/game");
  Confirm();
  Touch("m_ButtonTexts[0]");
  // Nothing more is touched after the fault, yet the popup has to close by itself.
  ASSERT_TRUE(Until([&] { return !popup->isShow(); }));
  EXPECT_TRUE(isChosen);
  EXPECT_EQ(AccountDataStore::instance()->user->nickname, "Beatrice");
  EXPECT_EQ(server.complaints(), 0);
}

}  // namespace
}  // namespace Tarn
