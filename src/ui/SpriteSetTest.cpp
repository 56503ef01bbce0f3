/*
 * Checks which sprite wins when several sources name one, and what a failed lookup returns and
 * logs. IconSet holds the components under test with scene data of its own, and the fixture
 * collects the log text, so a test can tell a quiet lookup from a reported one.
 */
#include "ui/SpriteSet.h"

#include "engine/SceneData.h"
#include "engine/SceneTest.h"
#include "ui/LookupBehaviours.h"

namespace Tarn {
namespace {

class IconSet : public Component {  // sets of its own for the test
  SCENE_CLASS(IconSet, Component)
 public:
  Shared<SpriteSet> all, few;
  Ref<RaceSpriteBehaviour> races;
  Ref<QualityColorBehaviour> colors;
};
// Type 2 is listed twice and the later "Gold" replaces "Coin". Type 0 is None, so "Loose" can be
// found by name alone.
SCENE_DATA(IconSet, FIELDS(all, few, races, colors),
           SET(few.spriteInfoList, {{2, "Coin"}, {0, "Loose"}, {2, "Gold"}}),
           SET(few.spriteSetList, {"SpriteSet"}),  // all the others
           SET(races.raceSprites, {{1, "First"}}),
           SET(races.raceIconSpirtesSetPrefab, "RaceSpriteBehaviour"))

class SpriteSetTest : public SceneTest {
 protected:
  SpriteSetTest() : old_(SetLogSink([this](auto, auto text) { log += text; })) {}
  // The sink writes to a member of this fixture, so the former one has to be back before the
  // fixture is gone.
  ~SpriteSetTest() override { SetLogSink(old_); }
  std::string log;

 private:
  LogSink old_;
};

TEST_F(SpriteSetTest, OwnSpritesComeBeforeThoseOfFurtherSets) {
  auto sets = Show<IconSet>();
  EXPECT_EQ(sets->all->GetSprite(SpriteType::Icon_Gold)->name(), "Icon_Gold");
  EXPECT_EQ(sets->few->GetSprite(SpriteType::Icon_Gold)->name(), "Gold");
  EXPECT_EQ(sets->few->GetSprite(SpriteType::Icon_Ether)->name(), "Icon_Ether");
  EXPECT_TRUE(sets->few->GetSprite("Loose"));
  EXPECT_TRUE(sets->few->GetSprite("Icon_Ether"));
  // Has to stand before the lookup of None, which is meant to log.
  EXPECT_EQ(log, "");
  EXPECT_FALSE(sets->few->GetSprite(SpriteType::None));
  EXPECT_NE(log.find(R"("Error Not Found SpriteSet","IconSet.few","None")"), log.npos) << log;
}

TEST_F(SpriteSetTest, AnUnknownKeyHasNoSpriteAndIsWhite) {
  auto sets = Show<IconSet>();
  EXPECT_EQ(sets->races->GetSprite(RACE::ANCIENT_TARN)->name(), "First");
  // The race has no entry in raceSprites, so its sprite comes from the prefab, while the one above
  // is overridden by "First".
  EXPECT_EQ(sets->races->GetSprite(RACE::DRAGON)->name(), "Race_7");
  EXPECT_NE(sets->colors->GetColor(Qualities::Common), Color(1));  // of the palette
  EXPECT_EQ(log, "");
  EXPECT_FALSE(sets->races->GetSprite(RACE::ENDINDEX));
  // 99 is no quality of the palette; the answer is white instead of a failure.
  EXPECT_EQ(sets->colors->GetColor(static_cast<Qualities>(99)), Color(1));
  EXPECT_NE(log, "");
}

}  // namespace
}  // namespace Tarn
