/*
 * Checks what the bar shows for different panels, how its back button reaches BackButtonManager,
 * and when the player card asks for a name. The two controllers at the top stand in for panels.
 * The fixture sets the clock, the account store and the texts before it shows the bar, since the
 * bar reads from them.
 */
#include "ui/HudManager.h"

#include "account/AccountDataStore.h"
#include "account/PlayerDataField.h"
#include "data/SampleTables.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "framework/Json.h"
#include "records/TarnUserData.h"
#include "records/WorldBossRecords.h"
#include "ui/BackButtonManager.h"
#include "ui/GlobalPopupManager.h"
#include "ui/PopupTest.h"

namespace Tarn {
namespace {

// What panels say of the bar.
class HeroHud : public HudController {
  SCENE_CLASS(HeroHud, HudController)
};
// In the order of HudType: BackButton, NickName, BaseResource, BaseButton, WorldBossButtonEx and
// Gold. Text 2001 is the "Heroes" that SetUp adds.
SCENE_DATA(HeroHud, SET(m_ActiveHudTypes, {0, 1, 4, 29, 31, 40}), SET(m_TitleTextEnum, 2001))
class LobbyHud : public HudController {
  SCENE_CLASS(LobbyHud, HudController)
};
// NickName and GuildButton, with no title, so that the one left by HeroHud must be cleared.
SCENE_DATA(LobbyHud, SET(m_ActiveHudTypes, {1, 23}))

class HudManagerTest : public PopupTest {
 protected:
  void SetUp() override {
    PopupTest::SetUp();
    Platform::Clock::SetUtcMillis(1'000'000);
    Step(0);
    SceneObject::Make("account")->Add<AccountDataStore>();
    store = AccountDataStore::instance();
    Datatable::AddBuiltInText(2001, "Heroes");
    Datatable::AddBuiltInText(90301, "Your name?");
    Show<GlobalPopupManager>();
    hud = Show<HudManager>();
  }
  bool IsWithBackButton() {
    // Reads the state of the card's animator, which changes only a frame after SetHud. Tests have
    // to step first.
    return hud->GetHudObject(HudType::NickName)->Get<Animator>()->state() == "WithBackButton";
  }
  Ref<AccountDataStore> store;
  Ref<HudManager> hud;
};

TEST_F(HudManagerTest, ShowsWhatThePanelAsksFor) {
  PlayerDataStore::PlayerData.Gold = 12345;
  Show<HeroHud>()->UpdateHud();
  Step(0.5);
  EXPECT_EQ(Text("m_TitleText"), "Heroes");
  EXPECT_EQ(Text("Gold"), "12,345");
  EXPECT_TRUE(IsShown("BaseResource"));
  EXPECT_FALSE(IsShown("ShopButton"));
  EXPECT_FALSE(IsShown("BaseButton"));         // never
  EXPECT_FALSE(IsShown("WorldBossButtonEx"));  // no season
  EXPECT_TRUE(IsWithBackButton());

  // The clock stands at 1,000,000, between this start and end, so the season is on and the same
  // panel now shows the button.
  store->worldBossSeasonInfo->startDate = 1;
  store->worldBossSeasonInfo->endDate = 9'000'000;
  Show<HeroHud>()->UpdateHud();
  EXPECT_TRUE(IsShown("WorldBossButtonEx"));

  Show<LobbyHud>()->UpdateHud();
  Step(0.1);
  EXPECT_EQ(Text("m_TitleText"), "");
  EXPECT_FALSE(IsShown("GuildButton"));  // no guild
  EXPECT_FALSE(IsShown("BackButton"));
  EXPECT_FALSE(IsWithBackButton());

  // ShopButton is hidden here and still counts as part of the bar, while a type without an entry
  // is an error.
  EXPECT_TRUE(hud->IsActiveHudObject(HudType::ShopButton));
  EXPECT_THROW(hud->GetHudObject(HudType(99)), std::runtime_error);
}

TEST_F(HudManagerTest, TheBackButtonIsTheBackKey) {
  auto keys = Show<BackButtonManager>();
  int backs = 0;
  // Counts the calls that reach the manager, so one touch must give exactly one.
  keys->SetBackButtonCB(Bound(keys, [&] { ++backs; }));
  hud->SetHud({HudType::BackButton});
  Touch("BackButton");
  EXPECT_EQ(backs, 1);
}

TEST_F(HudManagerTest, TheCardAsksForANicknameOnce) {
  hud->SetHud({HudType::NickName});
  Step(1);
  EXPECT_EQ(Text("m_NickNameButton"), "Your name?");
  Touch("m_NickNameButton");
  EXPECT_TRUE(IsShown("NickNamePopup"));
  GlobalPopupManager::Inst()->HideAllPopup();
  Step(1);
  // Once a name is set, the card shows it, and touching the card no longer opens the popup.
  PlayerDataStore::PlayerData.SetPlayerName("Ann");
  EXPECT_EQ(Text("m_NickNameButton"), "Ann");
  Touch("m_NickNameButton");
  EXPECT_FALSE(IsShown("NickNamePopup"));
}

}  // namespace
}  // namespace Tarn
