/*
 * Drives an elite hero's battle card through its buttons, as a player would, and checks what is
 * shown and which callback answers. The fixture makes one card for slot 3, and its three callbacks
 * write their own word and the slot into one shared string, so that a test can tell which of them
 * ran. The tests go from touching and selecting, through the slide and tooltip of the fatal skill,
 * to a buff row with too many entries.
 */
#include "battle/scene/GameFormEliteList.h"

#include "data/character/SkillTables.h"
#include "framework/GlobalDataStore.h"
#include "heroes/HeroTest.h"
#include "ui/TooltipManager.h"

namespace Tarn {
namespace {

class GameFormEliteListTest : public HeroTest {
 protected:
  void SetUp() override {
    HeroTest::SetUp();
    Datatable::AddSampleTables(R"({"ActiveSkill": {"7": {"ID": 7, "Icon": "Storm"}}})");
    card = Show<GameFormEliteList>();
    const auto note = [this](const char* what) {
      return Action<int32_t>(this,
                             [this, what](int32_t slot) { touched = what + std::to_string(slot); });
    };
    card->Init(3, note("touch"), note("fatal"), note("select"));
  }
  // The string is emptied first, so an empty result means that this touch reached no callback.
  std::string Touched(const char* button) {
    touched.clear();
    Touch(button);
    return touched;
  }
  Ref<GameFormEliteList> card;
  std::string touched;
};

TEST_F(GameFormEliteListTest, ATouchUsesTheSkillOrSelectsTheHero) {
  const struct {
    int32_t count;
    bool isEnable, isByReuseTime, isSelectable;
    bool isCovered;
    const char* touched;
  } cases[] = {
      {1, true, false, false, false, "touch3"}, {0, true, false, false, false, ""},
      {2, false, true, false, false, ""},       {9, false, false, false, true, ""},
      {0, true, false, true, false, "select3"},
  };
  // The cases share one card, so each sets count, enabling and selection anew. In the last one a
  // selectable card answers "select3" though it has no charge.
  for (const auto& c : cases) {
    SCOPED_TRACE(c.count);
    card->SetTouchSkillCount(c.count, true);
    card->SetEnableTouch(c.isEnable, c.isByReuseTime);
    card->SetSelectable(c.isSelectable, true);
    EXPECT_EQ(IsShown("disableObj"), c.isCovered);
    EXPECT_EQ(Touched("OnClickTouchSkill"), c.touched);
  }
}

TEST_F(GameFormEliteListTest, TheFatalSkillSlidesOut) {
  const auto skill = Datatable::dtActiveSkill[7];
  const auto isOut = [this] {
    card->CheckAndChangeMode(GameFormEliteList::Mode::Fatal);
    // The step is longer than the card's MoveDuration of 0.1, so the slide is over when the button
    // is looked for.
    Step(0.2);
    return IsShown("OnClickFatalSkill");
  };
  card->SetData(Hero(1), skill, {});
  EXPECT_FALSE(isOut()) << "it isn't learned";
  Heroes(R"({"1": {"idHero": 1, "skill": {"7": 2}}})");
  card->SetData(Hero(1), skill, {});
  EXPECT_TRUE(isOut());
  EXPECT_EQ(Touched("OnClickFatalSkill"), "fatal3");
  card->SetEnableFatal(false);  // its hero has fallen
  EXPECT_NE(ScreenText().find("[OnClickFatalSkill: <Storm> ...]"), std::string::npos)
      << ScreenText();
  Show<GlobalDataStore>();
  Show<TooltipManager>();
  card->OnLongDownFatalSkill();
  EXPECT_TRUE(IsShown("InfoTooltipItem"));
  card->OnLongUpFatalSkill();
  EXPECT_FALSE(IsShown("InfoTooltipItem"));
  card->CheckAndChangeMode(GameFormEliteList::Mode::Touch);
  Step(0.2);
  EXPECT_FALSE(IsShown("OnClickFatalSkill"));
}

TEST_F(GameFormEliteListTest, TheNewestOfTooManyBuffsIsShown) {
  // Four buffs numbered 2 to 5 leave the row reading 5. Once places 3 and 0 are hidden, it reads
  // 4.
  for (int32_t i = 2; i < 6; ++i) card->ShowBuffIcon(true, false, "Shield", i);
  EXPECT_TRUE(IsShown("buffIconLastObj"));
  EXPECT_EQ(Text("buffIconRow"), "5");
  card->HideBuffIcon(true, 3, false);
  EXPECT_FALSE(IsShown("buffIconLastObj")) << "the one without an icon has ended";
  card->HideBuffIcon(true, 0, false);
  EXPECT_EQ(Text("buffIconRow"), "4");
  card->ChangeBuffIconNumber(true, 0, 8);
  EXPECT_EQ(Text("buffIconRow"), "8");
  card->ResetControls();
  EXPECT_FALSE(IsShown("buffIconRow/m_NumberText"));
}

}  // namespace
}  // namespace Tarn
