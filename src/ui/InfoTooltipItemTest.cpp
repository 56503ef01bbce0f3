/*
 * Shows tooltips through the manager in a test scene and compares the whole tagged text with what
 * the tables should give. SetUp fills the tables, the texts and an account store that every test
 * reads. Tip then asks for one tooltip and reads its text back from the box. The tests change the
 * store between two calls to see the text follow, and the box keeps its last content, so the order
 * of the calls matters.
 */
#include "ui/InfoTooltipItem.h"

#include "account/AccountDataStore.h"
#include "data/SampleTables.h"
#include "data/Texts.h"
#include "engine/Log.h"
#include "engine/SceneTest.h"
#include "framework/GlobalDataStore.h"
#include "records/TarnHeroData.h"
#include "records/TarnUserData.h"
#include "ui/TooltipManager.h"

namespace Tarn {
namespace {

class InfoTooltipItemTest : public SceneTest {
 protected:
  void SetUp() override {
    SceneTest::SetUp();
    palette = Show<GlobalDataStore>();
    tooltips = Show<TooltipManager>();
    SceneObject::Make("account")->Add<AccountDataStore>();
    // The store has to be added to the scene in the line above before its instance can be taken
    // here.
    store = AccountDataStore::instance();
    // SkillSet ties a character to its skills by CharID: the hero's 70 has skill 900, the tower's
    // 80 has 33 and 900. Skill 33 has no ActiveSkill row and no texts, so it must leave no trace
    // in the tower's tooltip.
    Datatable::AddSampleTables(R"({
      "ItemBase": {"5001": {"ID": 5001, "IsTooltipAmount": 1}},
      "HeroData": {"7": {"HeroID": 7, "CharID": 70}},
      "TowerData": {"8": {"TowerID": 8, "CharID": 80}},
      "SkillSet": {"1": {"CharID": 70, "SkillID": 900, "Type": 2},
                   "2": {"CharID": 80, "SkillID": 33, "Type": 1},
                   "3": {"CharID": 80, "SkillID": 900, "Type": 4}},
      "ActiveSkill": {"900": {"ID": 900, "UseType": 3, "CoolTime": 2.5}},
      "SettingWorld": {"LimitNumPerItem": {"Key": "LimitNumPerItem", "Value": 100}}})");
    Datatable::Build::Change([] {
      auto& texts = Datatable::dtML.Edit();
      texts["ItemBase.Name.5001"] = "Herb";
      texts["ItemBase.Tooltip.5001"] = "Green.";
      texts["HeroData.Name.7"] = "Ann";
      texts["TowerData.Name.8"] = "Old tower";
      texts["ActiveSkill.Name.900"] = "Storm";
      texts["ActiveSkill.DescAfter.900"] = "Hits all.";
    });
    // The formats all differ in wording, so a wrong text number shows up in the compared strings.
    Datatable::AddBuiltInText(ToInt(UITextEnum::COMMON_COMBATPOINT), "Power {0}");
    Datatable::AddBuiltInText(544, "Lv {0}");
    Datatable::AddBuiltInText(3506, "{0} s");
    Datatable::AddBuiltInText(4501, "You have {0}");
    Datatable::AddBuiltInText(200305, "{0} and {1}");
  }
  // The text with its tags.
  template <class... A>
  std::string Tip(TooltipType type, A... values) {
    tooltips->ShowTooltip(type, {0, 0, 0}, {100, 100}, {values...});
    // The box is looked up anew below the canvas, and its own text component holds the raw string,
    // colour and size tags included.
    return canvas->GetInChildren<InfoTooltipItem>()->object()->GetInChildren<QXText>()->text();
  }
  Ref<GlobalDataStore> palette;
  Ref<TooltipManager> tooltips;
  Ref<AccountDataStore> store;
};

TEST_F(InfoTooltipItemTest, ItemsSayHowManyThereAre) {
  const auto mine = [&](int32_t count, ColorType color) {
    store->items.Set(5001, count);
    EXPECT_EQ(Tip(TooltipType::Item, 5001), "<size=40>Herb</size>\n<color=#" +
                                                palette->GetGameColorString(color) + ">You have " +
                                                std::to_string(count) + "</color>\nGreen.");
  };
  // LimitNumPerItem is 100 in the sample tables. None at all and a full stock of 100 are both
  // coloured as a warning, while 99 is still normal.
  mine(0, ColorType::Warning);
  mine(99, ColorType::Normal);
  mine(100, ColorType::Warning);
  // A target item leaves out the amount, but the line for it stays empty, hence the two line
  // breaks.
  EXPECT_EQ(Tip(TooltipType::TargetItem, 5001), "<size=40>Herb</size>\n\nGreen.");
}

TEST_F(InfoTooltipItemTest, HeroesTowersAndSkills) {
  const auto hero = [](std::string limitBreak, std::string level) {
    return "<size=40>Ann<color=#ffcc00ff>" + limitBreak + "</color></size>\nPower 0\n\n" +
           "<color=#ff0054ff>Storm Lv " + level + "</color>\nHits all.";
  };
  // The store has no hero 7 yet, so the skill counts as level 1 and the limit break leaves an
  // empty colour tag.
  EXPECT_EQ(Tip(TooltipType::Hero, 7), hero("", "1"));
  auto owned = Rec<TarnHeroData>::New();
  owned->idHero = 7;
  owned->limitBreak = 3;
  owned->skill.Set(900, 6);
  store->heroes.Set(7, owned);
  // The record now in the store supplies both changes: limit break 3 becomes "+3" and skill 900 is
  // shown with level 6.
  EXPECT_EQ(Tip(TooltipType::Hero, 7), hero("+3", "6"));

  EXPECT_EQ(Tip(TooltipType::Tower, 8), "<size=40>Old tower</size>\n\nHits all.");
  const std::string storm = "<color=#" + palette->GetGameColorString(ColorType::SkillTouch) +
                            "><size=40>Storm</size></color>\n<color=#AAE6E6FF>2.5 s</color>\n"
                            "Hits all.";
  EXPECT_EQ(Tip(TooltipType::Skill, SKILL_TYPE::TOUCH_SKILL, 900, 1), storm);
  // Depends on the line before: a request with nothing to show leaves the box alone, so the touch
  // skill's text is still there.
  EXPECT_EQ(Tip(TooltipType::Skill, SKILL_TYPE::NORMAL_SKILL, 900, 1), storm);  // says nothing new
}

TEST_F(InfoTooltipItemTest, FixedTextsHaveTwoWidths) {
  store->user->gold = 100;
  store->user->rGold = 20;
  EXPECT_EQ(Tip(TooltipType::Info, InfoTooltipType::GoldInfo, InfoTooltipWidthType::Large),
            "100 and 20");
  const auto box = canvas->GetInChildren<InfoTooltipItem>()->object();
  // Must be read before the next tooltip, which gives the same box another width.
  const float large = box->size().x;
  Tip(TooltipType::Info, InfoTooltipType::GoldInfo, InfoTooltipWidthType::Small);
  EXPECT_LT(box->size().x, large);
  EXPECT_GT(box->position().y, 0);  // above what was touched

  // Hero 99 is in no table, so the log is muted for this part. The former sink is kept and put
  // back at the end for the tests that follow.
  auto log = SetLogSink([](auto, auto) {});
  tooltips->HideAllToolTip();
  // Takes an object as anchor instead of a place and a size. The box was hidden just before, since
  // otherwise it would still be active from the last tooltip.
  tooltips->ShowTooltip(TooltipType::Hero, canvas, 99);
  EXPECT_FALSE(box->active());
  SetLogSink(log);
}

}  // namespace
}  // namespace Tarn
