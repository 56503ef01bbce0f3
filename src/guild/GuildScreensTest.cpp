/*
 * Plays through the guild screens as a player would, touching named objects and letting time pass,
 * against a practice server whose account a test can alter. Touches send requests through
 * TarnHandler, Wait lets the answers come in, and Step gives popups the time to open or close
 * before the next touch. The checks read what is shown or the guild in AccountDataStore. What a
 * test alters on the server stays unknown to the client until a later answer brings it, and
 * several tests use this to act on a screen that is out of date.
 */
#include "data/ProhibitedWords.h"
#include "data/SampleTables.h"
#include "data/base_guild_pvp/ResearchLookup.h"
#include "data/base_guild_pvp/ResearchTables.h"
#include "framework/GlobalDataStore.h"
#include "guild/GuildBuildingPanel.h"
#include "guild/GuildCreatorPopup.h"
#include "guild/GuildDonationPopup.h"
#include "guild/GuildFinderPopup.h"
#include "guild/GuildInfoPopup.h"
#include "guild/GuildLaboratoryPanel.h"
#include "guild/GuildShopPanel.h"
#include "records/GuildData.h"
#include "records/TarnBaseData.h"
#include "records/TarnUserData.h"
#include "server/GuildRequests.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "shell/SignedInTest.h"
#include "ui/InputBlocker.h"

namespace Tarn {
namespace {

class GuildScreensTest : public SignedInTest {
 protected:
  void Found() {  // a guild of the player's own
    TarnHandler::doCreateGuild("Lamps");
    Wait();
  }
  // The game hears of it when it asks the next time.
  template <class F>
  void Change(F f) {
    // The account is looked up by the id of the signed-in player and used without a check, so the
    // player must exist on the server by then.
    server.With([&](auto& s) { f(*s.game().Find(TarnHandler::GetUidUser())); });
  }
  // Fetched anew at each call, so a check after Wait reads the guild that the store holds then,
  // not one kept from before.
  static GuildData& Guild() { return *AccountDataStore::instance()->guildData; }
};

TEST_F(GuildScreensTest, APlayerFindsAndJoinsAGuild) {
  GlobalPopupManager::Inst()->ShowPopup(TemplateOf<GuildFinderPopup>());
  Wait();
  Touch("GuildListItem/OnClickItem");
  Wait();
  EXPECT_EQ(Text("GuildMemberItem/m_TextName"), "Orla");
  Touch("m_BtnJoin");
  Step(0.7);
  Touch("OnClickBtn_Join");
  Wait();
  Wait();
  EXPECT_EQ(Guild().name, "Lanterns");
  EXPECT_TRUE(IsShown("m_BtnSecede"));
  EXPECT_FALSE(IsShown("m_BtnSetting"));  // for officers
  EXPECT_EQ(server.complaints(), 0);
}

TEST_F(GuildScreensTest, OnlyTheGuildThatWasAskedHasTheLetter) {
  const auto show = [](const char* id) {
    // Only the id is filled in, so the popup opens on a guild of which the record tells nothing
    // else.
    auto guild = Rec<GuildData>::New();
    guild->_id = id;
    GlobalPopupManager::Inst()->ShowPopup(TemplateOf<GuildInfoPopup>(), {guild});
  };
  show("g1");
  Step(0.7);
  Touch("m_BtnJoin");
  Step(0.7);
  server.With([](auto& s) { s.game().Refuse("getGuildData", "10001"); });
  Touch("OnClickBtn_Join");
  Wait();
  Wait();
  topDialogs->HideAllPopup();
  show("g2");
  Step(0.7);
  Touch("m_BtnJoin");
  Step(0.7);
  // Having asked g1 must not count as having asked g2, so the button still leads to the join
  // popup.
  EXPECT_TRUE(IsShown("GuildJoinPopup"));
}

TEST_F(GuildScreensTest, OfficersDealWithThoseBelowThem) {
  // The player enters a guild that others already run, and so begins as an ordinary member with
  // somebody above.
  TarnHandler::doSignUpGuild("g1", "");
  TarnHandler::doGetGuildData();
  Wait();
  auto popup = GlobalPopupManager::Inst()->ShowPopup(TemplateOf<GuildInfoPopup>(),
                                                     {AccountDataStore::instance()->guildData});
  Step(0.7);
  Touch("GuildMemberItem[2]/OnClickBtnItem");  // an ordinary member touches another one
  EXPECT_FALSE(IsShown("m_BtnToolBox[1]"));
  // The rank is raised in the client's record alone. No answer from the server redraws the popup,
  // so UpdateUI is called by hand.
  Guild().GetGuildMyMemberData()->authority = ToInt(GuildAuthority::SubMaster);
  popup->UpdateUI();
  Touch("GuildMemberItem/OnClickBtnItem");  // the master
  EXPECT_FALSE(IsShown("m_BtnToolBox[1]"));
  Touch("GuildMemberItem[3]/OnClickBtnItem");
  EXPECT_TRUE(IsShown("m_BtnToolBox[1]"));
  EXPECT_FALSE(IsShown("m_BtnToolBox[2]"));  // nobody stands lower
  // This tool sends the touched member away once the question is confirmed. Row 3 was there to be
  // touched, so there were at least four members, and three remain.
  Touch("m_BtnToolBox[3]");
  Touch("m_ButtonTexts[0]");
  Wait();
  EXPECT_EQ(Guild().memberCount(), 3);
}

// Two who do the same at once don't do it twice.
TEST_F(GuildScreensTest, AnotherOfficerMayBeFaster) {
  Found();
  const auto promote = [&](GuildAuthority rank) {
    Change([&](auto& account) {
      // Only the server's copy of member 908 changes here; the request below brings the new rank
      // to the client.
      account.own["guildMembers"].AsMap()["908"].AsMap()["authority"] = ToInt(rank);
    });
    TarnHandler::doGetReqUser("");  // as when the chat tells of somebody who asks to join
    Wait();
  };
  promote(GuildAuthority::Elder);
  GlobalPopupManager::Inst()->ShowPopup(TemplateOf<GuildInfoPopup>(),
                                        {AccountDataStore::instance()->guildData});
  Step(0.7);
  Touch("GuildMemberItem[2]/OnClickBtnItem");
  Touch("m_BtnToolBox[1]");
  Step(0.7);
  EXPECT_THAT(ScreenText(), testing::HasSubstr("Promote to Deputy"));
  // The popup still offers the step to Deputy, but the member has that rank by the time it is
  // confirmed. Were the member moved up once more, the player's own place as Master would be at
  // stake, which the last check watches.
  promote(GuildAuthority::SubMaster);
  Touch("m_ButtonTexts[0]");
  Wait();
  EXPECT_EQ(Guild().GetGuildMyMemberData()->authority, ToInt(GuildAuthority::Master));
}

TEST_F(GuildScreensTest, TheHallIsUpgradedFromTheStorages) {
  Show<GlobalDataStore>();  // has the colours
  Found();
  Open<GuildHallPanel>();
  Touch("m_UpgradeButton");
  Wait();
  EXPECT_EQ(Guild().level, 2);
  EXPECT_EQ(Guild().GetGuildBuildingPoint(GUILD_BUILDING::STORAGE_DARK), 10);
  Touch("m_UpgradeButton");  // the storages are nearly empty
  Wait();
  EXPECT_EQ(Guild().level, 2);
  // Sets the level as well as the points, so a caller decides whether the client's idea of the
  // level becomes outdated too.
  const auto fill = [&](int level) {  // others donate, and perhaps upgrade it
    Change([&](auto& account) {
      auto& guild = account.own["guild"].AsMap();
      guild["level"] = level;
      for (const char* storage : {"2", "3", "4"})
        guild["building"].AsMap()[storage].AsMap()["point"] = 400;
    });
  };
  // The level stays at 2, as the client knows it. Only the points are news, so a single touch is
  // enough to reach level 3.
  fill(2);
  Touch("m_UpgradeButton");
  Wait();
  EXPECT_EQ(Guild().level, 3);
  EXPECT_EQ(Player::Find("m_CostText")->Get<QXText>()->color(),
            GlobalDataStore::Inst()->GetGameColor(ColorType::Warning));  // too little again
  // The client still believes in level 3 while the server has 4. Ending at 4 and not at 5 shows
  // that the touch bought nothing at a price the player hadn't seen.
  fill(4);
  Touch("m_UpgradeButton");  // shows the new price first
  Wait();
  EXPECT_EQ(Guild().level, 4);
  Open<GuildStoragePanel>({GUILD_BUILDING::STORAGE_LUMBER});
  EXPECT_EQ(server.complaints(), 0);
}

TEST_F(GuildScreensTest, MembersBuyWhatIsLeft) {
  Found();
  Change([](auto& account) { account.user.AsMap()["guildPoint"] = 1000; });
  TarnHandler::doDonateGuild(21, 1, true);  // brings guild points
  Wait();
  auto panel = Open<GuildShopPanel>();
  EXPECT_EQ(Text("GuildShopListItem/m_CountText"), "x 11");
  // Called on the panel directly, which passes over the checks of stock and price that a touch on
  // the item would make.
  panel->OpenGuildShopBuyPopup(1);
  Step(0.7);
  Touch("m_BuyCost");
  Wait();
  GlobalPopupManager::Inst()->HideAllPopup();
  Step(0.7);
  EXPECT_EQ(Text("GuildShopListItem/m_CountText"), "x 10");

  panel->OpenGuildShopBuyPopup(1);
  Step(0.7);
  // A week passes on the server, and the client's clock is then set to match. The end of the
  // season now lies behind, so the panel's timer asks for the guild again while the popup stays
  // open.
  server.With([](auto& s) { s.PassDays(7); });
  TarnHandler::SyncServerTime(Practice::Call::Now());
  Step(1);
  Wait();
  EXPECT_EQ(Text("GuildShopListItem/m_CountText"), "x 11");  // new goods have come
  Touch("m_BuyAllCost");
  Wait();
  // The popup was drawn with 10 left, and the stock behind it has since gone back to 11. Buying
  // all sends the number that was drawn, so 10 are bought.
  EXPECT_EQ(Guild().GetGuildMyMemberData()->shopList.Get(1), 10);  // as many as the window said
}

TEST_F(GuildScreensTest, WhatTheTablesLackCostsOnlyItself) {
  Found();
  // The added rows name items and a cost type that the tables don't know.
  Datatable::AddSampleTables(R"({
    "GuildShop": {"1": {"Key": 1, "ItemID": 99999, "CostItemID": 99998, "Num": 1, "Season": -1}},
    "GBResearchSkill": {"1": {"ID": 1, "ResearchCostType": 99}}})");
  Open<GuildShopPanel>();
  // A fourth item is shown, so the odd row didn't end the building of the list.
  EXPECT_TRUE(IsShown("GuildShopListItem[3]/m_CountText"));
  Open<GuildLaboratoryPanel>();
  EXPECT_TRUE(IsShown("GuildLaboratoryListItem[1]/m_CostButtonItem"));
}

TEST_F(GuildScreensTest, ResearchGoesOnInItsPopup) {
  Found();
  Open<GuildLaboratoryPanel>();
  EXPECT_TRUE(IsShown("GuildLaboratoryListItem/m_LockObject"));
  EXPECT_EQ(Player::Find("GuildLaboratoryListItem/m_DescText")->Get<QXText>()->text(),
            DatatableExtensions::DescByLevel(Datatable::dtGBResearchSkill[1], 1, true));
  Touch("GuildLaboratoryListItem/m_CostButtonItem/OnClickItem");
  Step(0.7);
  EXPECT_TRUE(IsShown("GuildLaboratoryUpgradePopup"));
  EXPECT_FALSE(IsShown("m_BeforeUnLockObject"));
  Change([](auto& account) {  // another officer is faster
    auto& guild = account.own["guild"].AsMap();
    guild["coin"] = 10'000;
    // The server already has level 1 of this research, while the open popup still offers that
    // level.
    guild["guildResearchSkill"] = Engine::Map{{"1", 1}};
    for (const char* storage : {"2", "3", "4"})
      guild["building"].AsMap()[storage].AsMap()["point"] = 400;
  });
  Touch("GuildLaboratoryUpgradePopup/m_CostButtonItem/OnClickItem");
  Wait();
  // The first touch only brings the popup up to date: the level is 1, not 2. The second touch,
  // made with the new state in view, buys level 2.
  EXPECT_EQ(Guild().guildResearchSkill.Get(1), 1);
  EXPECT_TRUE(IsShown("m_BeforeUnLockObject"));
  Touch("GuildLaboratoryUpgradePopup/m_CostButtonItem/OnClickItem");
  Wait();
  EXPECT_EQ(Guild().guildResearchSkill.Get(1), 2);
}

TEST_F(GuildScreensTest, ADonationThatThePlayerCantPayCostsCash) {
  Found();
  bool isOver = false;
  GlobalPopupManager::Inst()->ShowPopup(TemplateOf<GuildDonationPopup>(),
                                        {int32_t{3}, Action<>(Free([&] { isOver = true; }))});
  Step(0.7);
  EXPECT_EQ(Text("GuildDonationListItem/m_AmountText"), "1,000");
  EXPECT_EQ(Text("GuildDonationListItem[1]/m_AmountText"), "10,000");
  Touch("GuildDonationListItem/OnClickBtnItem");
  Step(0.7);
  // The touch has only opened a question. Nothing may be sent before the player agrees to pay with
  // cash.
  EXPECT_FALSE(TarnHandler::isRequesting());
  Touch("m_ButtonTexts[0]");
  Wait();
  EXPECT_THAT(ScreenText(), testing::HasSubstr("Guild points: +50"));
  Step(1);  // the effect ends, and the popup with it
  EXPECT_TRUE(isOver);
  EXPECT_FALSE(IsShown("GuildDonationPopup"));
  // A block left over from the effect would keep the player from touching anything afterwards.
  EXPECT_FALSE(InputBlocker::isBlock());
}

}  // namespace
}  // namespace Tarn
