/*
 * Opens the popup on one made-up deck and checks the number of places in each mode, the pages
 * behind slots and tabs, the tooltip of a core and the order in which the back key closes things.
 * SetUp builds the deck and the limits, and OpenDeck changes only the mode before it shows the
 * popup. The expected counts and names therefore all follow from the numbers in SetUp.
 */
#include "cores/TargetUserDeckInfoPopup.h"

#include "cores/TargetUserSubPages.h"
#include "framework/GlobalDataStore.h"
#include "heroes/HeroTest.h"
#include "heroes/RenderTextureCamera.h"
#include "records/DeckInfo.h"
#include "records/TarnCoreData.h"
#include "ui/BackButtonManager.h"
#include "ui/TooltipManager.h"

namespace Tarn {
namespace {

class TargetUserDeckInfoPopupTest : public HeroTest {
 protected:
  void SetUp() override {
    HeroTest::SetUp();
    Show<GlobalDataStore>();
    Show<RenderTextureCamera>();
    back = Show<BackButtonManager>();
    // These limits make ten slots, five in each row. Pvp shows all 10, Arena 5 + 2 = 7 and Duel 5.
    Setting("MaxEliteHeroNum", 5);
    Setting("MaxArenaSupportHeroNum", 2);
    Datatable::AddSampleTables(R"({"ResearchSkill": {"7": {"ID": 7}, "8": {"ID": 8}}})");
    Datatable::AddBuiltInText(ToInt(UITextEnum::COMMON_LEVEL_NOSIZE), "Lv {0}");
    deck = Rec<DeckInfo>::New();
    // A 0 in a deck is an empty place. In "deck" the first hero stands at index 1 and hero 1 at
    // index 5, while "attackDeck" begins with hero 1, so the modes open on different first places.
    deck->UpdateValues(ZU::Util::JsonDecode(R"({
        "deck": [0, 2, 3, 0, 0, 1], "attackDeck": [1, 2], "defenseDeck": [3],
        "hero": {"1": {"idHero": 1, "level": 9, "rank": 1, "evo": 1, "core": {"0": 70}},
                 "2": {"idHero": 2, "level": 8, "rank": 1, "evo": 1, "limitBreak": 2},
                 "3": {"idHero": 3, "level": 7, "rank": 1, "evo": 1}},
        "core": {"70": {"idDtCore": 1, "useHero": 1, "rank": 1, "evo": 1}}, "researchSkill": {"8": 4}})"),
                       true);
  }
  Ref<TargetUserDeckInfoPopup> OpenDeck(TargetUserDeckType type) {
    // The mode has to be set before opening, since the popup reads it while it fills the slots.
    deck->deckType = type;
    return Open<TargetUserDeckInfoPopup>({std::string("Eve"), std::string("Lv 3"), deck});
  }
  size_t ShownSlots() {
    // Only active slots are counted here; otherwise Arena and Duel would give 10 too.
    return popups->object()->GetAllInChildren<GameFormEditCharListItem>().size();
  }

  Ref<BackButtonManager> back;
  Rec<DeckInfo> deck;
};

TEST_F(TargetUserDeckInfoPopupTest, EachModeHasItsSlots) {
  OpenDeck(TargetUserDeckType::Pvp);
  EXPECT_EQ(ShownSlots(), 10u);
  EXPECT_TRUE(IsShown("m_PvpDefenseMark"));
  EXPECT_EQ(Text("TargetUserSubPageEquip/m_NameText"), "Ann");
  // Index 1 of the attack deck is hero 2, whose limitBreak of 2 adds the "+2" to the name.
  Touch("GameFormEditCharListItem[1]/OnClickButton");
  EXPECT_EQ(Text("TargetUserSubPageEquip/m_NameText"), "Bob+2");
  EXPECT_ANY_THROW(Touch("GameFormEditCharListItem[3]/OnClickButton")) << "nobody is there";

  OpenDeck(TargetUserDeckType::Arena);
  EXPECT_EQ(ShownSlots(), 7u);
  EXPECT_FALSE(IsShown("TargetUserSubPageEquip")) << "the first place is empty";
  Touch("GameFormEditCharListItem[5]/OnClickButton");
  EXPECT_EQ(Text("TargetUserSubPageEquip/m_NameText"), "Ann");
  // Visits the other three tabs in turn, so each page is made and filled for hero 1 and the last
  // one stays visible.
  for (int32_t tab = 1; tab < 4; ++tab) Touch("m_TabItems[" + std::to_string(tab) + "]");
  EXPECT_TRUE(IsShown("TargetUserSubPageSkill"));
  OpenDeck(TargetUserDeckType::Duel);
  EXPECT_EQ(ShownSlots(), 5u);
}

TEST_F(TargetUserDeckInfoPopupTest, ATouchOnACoreDescribesIt) {
  const auto tooltips = Show<TooltipManager>();
  // Hero 1 has an evo of 1, and that row opens one core slot. Core 70 lies in slot 0 and is
  // therefore shown instead of a lock.
  Datatable::AddSampleTables(R"({"Core": {"1": {"ID": 1, "CharID": 10, "DescID": 1, "Rarity": 1}},
                                 "CoreDesc": {"1": {"ID": 1}}, "HeroEvo": {"1": {"ID": 1, "HeroCoreSlot": 1}}})");
  OpenDeck(TargetUserDeckType::Pvp);
  Touch("m_TabItems[1]");
  Touch("CoreSlotItem/CoreListItem");
  EXPECT_TRUE(IsShown("CoreToolTipItem"));
  EXPECT_EQ(Text("CoreToolTipItem/m_EquipText"), "") << "the own heroes have nothing to do with it";
  tooltips->HideAllToolTip();
  EXPECT_FALSE(IsShown("CoreToolTipItem"));
}

TEST_F(TargetUserDeckInfoPopupTest, TheBackKeyClosesTheResearchFirst) {
  const auto popup = OpenDeck(TargetUserDeckType::Pvp);
  Touch("OnClickBtn_Stat");
  // Gives the panel time to slide open, as the research is listed only after that.
  Step(0.4);
  // The second row is research 8, which the deck has at level 4.
  EXPECT_EQ(Text("TargetUserResearchStatItem[1]/m_LevelText"), "Lv 4");
  // The first press closes only the research panel, and the popup must survive it. The second
  // press then closes the popup itself.
  back->TouchBackButton();
  Step(0.4);
  EXPECT_FALSE(IsShown("TargetUserResearchStatItem"));
  EXPECT_TRUE(popup->isShow());
  back->TouchBackButton();
  Step(0);
  EXPECT_FALSE(popup->isShow());
}

}  // namespace
}  // namespace Tarn
