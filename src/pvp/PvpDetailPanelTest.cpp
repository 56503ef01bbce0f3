/*
 * Opens the panel in a signed-in session and checks what it shows and what reaches the account.
 * The ranking and log tests read the drawn texts, while the defence tests choose heroes by touch
 * and compare the account's deck after the requests have been answered.
 */
#include "pvp/PvpDetailPanel.h"

#include <gmock/gmock.h>

#include "account/AccountDataStore.h"
#include "app/screen/ScreenView.h"
#include "records/PvpLog.h"
#include "records/TarnUserData.h"
#include "shell/SignedInTest.h"

namespace Tarn {
namespace {

using testing::AllOf;
using testing::HasSubstr;

class PvpDetailPanelTest : public SignedInTest {
 protected:
  void Open(Args values = {}) { panel = SignedInTest::Open<PvpDetailPanel>(std::move(values)); }
  // Reads the account's deck and not the panel's selection, so it tells what was accepted.
  std::vector<int32_t> Deck() {
    std::vector<int32_t> heroes;
    for (const auto& [slot, idHero] : AccountDataStore::instance()->user->pvpDeck)
      heroes.push_back(idHero);
    return heroes;
  }
  Ref<PvpDetailPanel> panel;
};

TEST_F(PvpDetailPanelTest, TheRankingOfBothWeeks) {
  Open();
  EXPECT_EQ(Text("PvpRankingHeroListItem/m_TextNickname"), "Orla");
  EXPECT_EQ(Text("PvpRankingHeroListItem/m_TextUpDown"), "");  // first then, first now
  Touch("OnClickBtnSelectPeriod");
  Step(0.5);
  Touch("OnClickBtnLastWeek");
  Step(0.5);
  EXPECT_EQ(Text("PvpRankingHeroListItem/m_TextPoint"), "300");
  EXPECT_FALSE(IsShown("m_IconUpDown"));
  EXPECT_EQ(server.complaints(), 0);
}

// Two heroes are chosen and saved. Removing the first slot leaves one hero, and removing it again
// is refused with a dialog. The refused save leaves two in the account, while the panel keeps its
// choice of one.
TEST_F(PvpDetailPanelTest, TheDefenceIsSavedOnTheWayBack) {
  Open({PvpMainTabType::PvpDefenseDeck});
  Touch("HeroListItem[0]/m_TouchBtn");
  Touch("HeroListItem[1]/m_TouchBtn");
  panel->OnCallByBackButtonManager();
  Wait();
  EXPECT_EQ(Deck().size(), 2u);
  panel->OnClickPvpSlot(0);
  panel->OnClickPvpSlot(0);  // somebody has to stay
  EXPECT_NE(Dialog(), "");
  server.With([](auto& s) { s.game().Refuse("setPvpDeck", "27007"); });
  panel->OnCallByBackButtonManager();
  Wait();
  EXPECT_EQ(Deck().size(), 2u);
  // What was refused is still chosen the next time.
  panel->HidePanelByManager({}, {});
  panel->ShowPanelByManager({}, {});
  Wait();
  // Nothing has been touched since the panel was shown again, so the deck of one can only come
  // from the choice that was kept.
  panel->OnCallByBackButtonManager();
  Wait();
  EXPECT_EQ(Deck().size(), 1u);
}

TEST_F(PvpDetailPanelTest, TheDefenceOutlivesTheSeason) {
  Open({PvpMainTabType::PvpDefenseDeck});
  Touch("HeroListItem[0]/m_TouchBtn");
  Touch("HeroListItem[1]/m_TouchBtn");
  // The heroes are chosen but not yet sent, so the renewal itself has to save them.
  panel->OnEndTime();
  Wait();
  EXPECT_EQ(Deck().size(), 2u);
}

TEST_F(PvpDetailPanelTest, BothPlayersOfABattleHaveTheirGrades) {
  // The entry is put into the log before the panel opens. Grades 2 and 1 have to appear as Wood II
  // and Wood I, each beside its own player.
  AccountDataStore::instance()->pvpLog->UpdateValues(
      ZU::Util::JsonDecode(R"({"defenseLog": [{"_id": 5, "userNick": "Orla", "userGrade": 2,
                                               "enemyNick": "Una", "enemyGrade": 1}]})"),
      false);
  Open({PvpMainTabType::PvpDefenseLog});
  App::ViewState state;
  EXPECT_THAT(App::DrawScreen(100, 30, state).picture.Text(),
              AllOf(HasSubstr("Wood II  Orla"), HasSubstr("Wood I  Una")));
}

// The first defence has pvpResult 1 and 20 points and reads as a loss of 20. The second has 10
// points but no calcFlag, and reads "+ 0". The third has no heroes at all and still has to get a
// row.
TEST_F(PvpDetailPanelTest, LostDefencesCanBeRevengedOnce) {
  const auto& logs = AccountDataStore::instance()->pvpLog;
  logs->UpdateValues(ZU::Util::JsonDecode(R"({"defenseLog": [
      {"_id": 5, "userNick": "Orla", "pvpResult": 1, "point": 20, "calcFlag": true, "time": 2,
       "userHero": {"1001": {"lv": 9, "evo": 1, "rank": 1}}},
      {"_id": 4, "userNick": "Teo", "pvpResult": 0, "point": 10, "time": 1,
       "userHero": {"9999": {"lv": 9, "evo": 1, "rank": 1}}},
      {"_id": 3, "userNick": "Una", "pvpResult": 0}]})"),
                     false);
  Open({PvpMainTabType::PvpDefenseLog});
  EXPECT_EQ(Text("PvpHistoryListItem/m_TextPoint"), "- 20");
  EXPECT_EQ(Text("PvpHistoryListItem[1]/m_TextPoint"), "+ 0");
  EXPECT_TRUE(IsShown("PvpHistoryListItem[1]/m_CostLinkerReward"));
  EXPECT_TRUE(IsShown("PvpHistoryListItem[2]"));
  logs->defenseLog.items().at(0)->clear = 1;
  // Selecting the tab again refills the page after the first entry was marked as cleared; that
  // entry has to stay at the top.
  panel->OnSelectTab(ToInt(PvpMainTabType::PvpDefenseLog));
  EXPECT_EQ(Text("m_TextNickname"), "Orla");
}

}  // namespace
}  // namespace Tarn
