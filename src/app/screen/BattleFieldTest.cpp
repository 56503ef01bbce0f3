// What a player does on the battlefield.
#include "app/screen/BattleField.h"

#include <gmock/gmock.h>

#include "account/AccountDataStore.h"
#include "app/screen/Hand.h"
#include "battle/BattleServices.h"
#include "battle/BattleTest.h"
#include "battle/UIDamageText.h"
#include "records/DeviceSaveManager.h"
#include "records/TarnAreaData.h"
#include "records/TarnEPData.h"
#include "shell/BaseOperatorUnit.h"
#include "shell/WholeGameTest.h"

namespace App {
namespace {

using namespace Tarn;

class BattleFieldTest : public WholeGameTest {};

// Turns a stage card into a boss stage with a saved formation, loads the scene before the fight
// and then acts as a player would, through drawn screens, keys and clicks. First the mark is
// moved, then a hero is sent in.
TEST_F(BattleFieldTest, SupportsComeInWhereTheirMarkIsMoved) {
  using enum TerminalEvent::Kind;
  Play({"touch m_EnterButton", "expect ExplorationStageCardItem"});
  constexpr int32_t kBossIsExplained = 104;
  Store().eventLogs.UpdateValue(kBossIsExplained, 1);
  for (const auto& [number, card] : Store().GetAreaData(101)->eps) {
    // One card is enough: the first of this category is changed and the loop ends.
    if (card->Category() != EP_CATEGORY::STAGE_MONSTER) continue;
    card->category = ToInt(EP_CATEGORY::STAGE_BOSS), card->value = 10105;
    auto form = Rec<GameFormData>::New();
    form->idHeroes = {1001, 1002, 1003, 0, 0, 1004};
    DeviceSaveManager::Inst()->SaveGameFormData(card->gameFormBattleType(), 0, form, 0);
    DeviceSaveManager::Inst()->SaveInStageData(
        R"({"Type": 1, "epNum": )" + std::to_string(card->epNum) + R"(, "SearchID": 101})");
    break;
  }
  BaseOperatorUnit::instance()->LoadLevel_Async(PlaySceneType::PreGame, true);
  Play({"expect Place all", "wait 1"});

  ViewState state;
  Hand hand;
  const auto look = [&] { return DrawScreen(100, 30, state); };
  // Looks again before each event, as the controls may have moved since the last one, and then
  // gives the app time to react.
  const auto press = [&](TerminalEvent e) {
    ScreenView seen = look();
    hand.Do(e, seen, state);
    Play({"wait 0.1"});
  };
  // z runs from left to right on the screen, so a move to the right must make it larger.
  const auto place = [] { return BattleDisplay::Inst().GetSupportIndicatorPosition()->z; };
  const auto all = look().controls;
  const auto mark = std::ranges::find(all, Control::Kind::Mark, &Control::kind);
  ASSERT_NE(mark, all.end());
  state.choice.Take(*mark);
  const float first = place();
  press({Right});  // towards the boss
  const float second = place();
  EXPECT_GT(second, first);
  press({Press, 0, look().battle.width * 2 / 3, look().battle.height / 2});
  EXPECT_GT(place(), second);
  // It doesn't leave what is shown: the way back begins at once.
  const auto line = [&] {
    const ScreenView seen = look();
    return state.choice.In(seen)->area.y;
  };
  // Nine steps are to bring the mark to the lower edge. If its place went on beyond that unseen, a
  // single Up wouldn't change the line.
  for (int i = 0; i < 9; ++i) press({Down});
  const int last = line();
  press({Up});
  EXPECT_LT(line(), last);
  // The arrows lead on, and not back to it.
  press({Enter});
  press({Up});
  const ScreenView seen = look();
  // Stops here when nothing is chosen, because the next line dereferences the result.
  ASSERT_TRUE(state.choice.In(seen));
  EXPECT_NE(state.choice.In(seen)->kind, Control::Kind::Mark);

  // A hero comes in where the field is clicked, but not far away from the boss.
  const auto heroes = [] {
    return BattleScene::Inst().GetCharacterList(GameCharacterType::MyCharacter);
  };
  // Heroes still to come are in the list already, with inactive objects.
  const auto isIn = [&] {
    return std::ranges::any_of(heroes(), [](auto& h) { return h->object()->active(); });
  };
  Play({"touch OnClickTouchSkill[1]", "expect Here"});
  // The click in the corner is refused with a message and brings nobody in; the one in the middle
  // is taken.
  press({Press, 0, 1, 1});
  Play({"expect Nobody can stand there."});
  EXPECT_FALSE(isIn());
  press({Press, 0, look().battle.width / 2, look().battle.height / 2});
  EXPECT_TRUE(isIn());
}

// Paints the battle alone into a picture of 100 by 9 cells, so that the tests can search it as
// plain text.
struct BattleTextTest : BattleTest {
  std::string Draw(const std::vector<SceneObject*>& texts = {}) {
    Picture picture(100, 9, {});
    PaintBattle(picture, {0, 0, 100, 9}, texts);
    return picture.Text();
  }
};

TEST_F(BattleTextTest, ANumberIsReadAtItsVictim) {
  for (const float z : {0.f, 5.f, 20.f}) Add(z == 0 ? kMine : kEnemy, {0, 0, z});
  Play();
  auto& victim = *battle->sides[ToInt(kEnemy)].front();
  const auto text = MakeCopy(TemplateOf<UIDamageText>());
  text->unit = &victim;
  text->SetWorldPos({}, {}, victim.position());
  // Draws first, because CellOf answers for the picture painted last. The column is the width of
  // what stands before the text in its line; in the first line rfind finds nothing, and npos + 1
  // is 0. The tolerance of 4 leaves room for a number centred on its unit or beside it.
  const auto expectAt = [&](DamageFontType font, std::string_view said, Vector3 place) {
    text->SetNumber(font, DamageFontColorType::MyCritical, 777);
    const std::string shown = Draw({text->object()});
    const size_t at = shown.find(said);
    ASSERT_NE(at, shown.npos) << shown;
    EXPECT_NEAR(WidthOf(shown.substr(0, at).substr(shown.rfind('\n', at) + 1)), CellOf(place).first,
                4)
        << shown;
  };
  expectAt(DamageFontType::Damage, " 777 ", victim.position());
  expectAt(DamageFontType::CriticalHeal, "+777!", victim.position());
  // Thrown back, while somebody else takes his place.
  const Vector3 struckAt = victim.position();
  // The text's own world position stays the old one, so this fails if the number goes by that and
  // not by its unit.
  victim.object()->SetPosition({0, 0, 13});
  battle->sides[ToInt(kMine)].front()->object()->SetPosition(struckAt);
  expectAt(DamageFontType::CriticalDamage, " 777!", victim.position());
  // The dead aren't among the painted units, so the text falls back to its world position.
  victim.Die();
  expectAt(DamageFontType::CriticalDamage, " 777!", struckAt);
}

TEST_F(BattleTextTest, ANumberDoesNotRiseOverWhoStandsBehind) {
  // With the larger x this one is shown higher and placed first, so the victim is moved out of its
  // way.
  Add(kEnemy, {0.1f, 0, 0});
  auto& victim = Add(kEnemy, {0, 0, 0});
  Play();
  const auto text = MakeCopy(TemplateOf<UIDamageText>());
  text->unit = &victim;
  text->SetNumber(DamageFontType::Damage, DamageFontColorType::MyCritical, 777);
  for (int seconds = 0; seconds < 2; ++seconds) {
    const std::string shown = Draw({text->object()});
    ASSERT_THAT(shown, testing::HasSubstr("777"));
    // The picture's text runs row by row, so the number must come after the first bar, that of the
    // upper unit. The second round checks it after another second, when a number would like to
    // stand two rows higher.
    EXPECT_GT(shown.find("777"), shown.find("█")) << shown;
    Step(1);
  }
}

TEST_F(BattleTextTest, AWordWarnsOfADangerousSkill) {
  Datatable::AddSampleTables(R"({"ActiveSkill": {
      "2": {"ID": 2, "UseType": 1, "Objective": 10, "Range": 99, "DamageType": 1, "Count": 1}}})");
  Add(kMine, {0, 0, 0});
  // The skill with ID 2 is in slot 1, since SkillOf gives no text for slot 0.
  Add(kEnemy, {0, 0, 5}, {.skills = {0, 2}}).SetInstantlyUseFatal(true);
  Play();
  // Short enough that the skill's animation still plays, without which SkillOf says nothing.
  Step(0.3);
  EXPECT_THAT(Draw(), testing::HasSubstr("Danger: "));
  Step(0.5);  // it has struck
  EXPECT_THAT(Draw(), testing::Not(testing::HasSubstr("Danger")));
}

}  // namespace
}  // namespace App
