// What a player reads, and which touches are refused.
#include "engine/ScreenText.h"

#include <gmock/gmock.h>

#include "engine/InputField.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "engine/SceneTest.h"
#include "engine/Selectable.h"

namespace Engine {
namespace {

// A row of the shop's list. Several copies have equal names inside, which is what the numbered
// names are tested with.
class TestShopCell : public Component {
  SCENE_CLASS(TestShopCell, Component)
 public:
  void OnBuy() { ++bought; }
  Ref<Text> m_Price;
  int bought = 0;
};
SCENE_DATA(TestShopCell, FIELDS(m_Price), HANDLERS(OnBuy))

class TestShop : public Component {
  SCENE_CLASS(TestShop, Component)
 public:
  // The parameter decides which widget the scene gets: a float makes a slider, a string an input
  // field, a bool a toggle.
  void OnCount(float n) { count = n; }
  void OnName(std::string n) { name = n; }
  void OnSound(bool on) { sound = on; }
  Ref<Text> m_Title;
  Ref<SceneObject> m_Badge, m_Hidden;
  Ref<SceneObject> m_List;
  Ref<Image> m_Cover;
  Template<TestShopCell> m_CellPrefab;
  float count = 0;
  std::string name;
  bool sound = false;
};
// m_Hidden and m_Cover start switched off. The column makes each cell a line of its own, m_Cover
// catches touches once it is on, and the colour tags must not show up in the screen's text.
SCENE_DATA(TestShop, FIELDS(m_Title, m_Badge, m_Hidden, m_List, m_CellPrefab),
           HANDLERS(OnCount, OnName, OnSound), FIELDS(m_Cover), OFF(m_Hidden, m_Cover),
           WITH(m_List, ColumnLayout), SET(m_Cover.touch, true), SET(OnCount.maximum, 10),
           SET(m_Title.text, "<color=#FF0000>Shop</color>"))

class ScreenTextTest : public SceneTest {
 protected:
  // Really touches the object when nothing speaks against it, and then returns an empty text.
  static std::string RefusalOf(std::string_view name) {
    try {
      Player::Touch(name);
    } catch (const Player::Refused& e) {
      return e.what();
    }
    return "";
  }
};

TEST_F(ScreenTextTest, ShowsTextsAndWhatCanBeTouched) {
  auto shop = Show<TestShop>();
  for (int i = 0; i < 2; ++i)
    MakeCopy(shop->m_CellPrefab, shop->m_List)->m_Price->SetText(std::to_string(i) + "\ngold");
  Drag("OnCount", 4);
  Type("OnName", "Ann");
  // The line break in a price becomes a space. The first button is found by its bare name; the
  // second needs its cell's number, counted from 0.
  EXPECT_EQ(ScreenText(),
            "Shop | (m_Badge)\n"
            "0 gold | [OnBuy]\n"
            "1 gold | [TestShopCell[1]/OnBuy]\n"
            "[OnCount = 4 of 0 to 10] | [OnName = \"Ann\"] | [OnSound = off]\n");
  EXPECT_EQ(shop->count, 4);
  EXPECT_EQ(shop->name, "Ann");
  Touch("OnSound");
  EXPECT_TRUE(shop->sound);
  Touch("TestShopCell[1]/OnBuy");
  Touch("TestShopCell[1]/OnBuy");
  Touch("OnBuy");
  // The bare "OnBuy" went to the first cell, the two numbered touches to the second.
  EXPECT_EQ(shop->m_List->child(0)->Get<TestShopCell>()->bought, 1);
  EXPECT_EQ(shop->m_List->child(1)->Get<TestShopCell>()->bought, 2);
  // Unlike the screen's text, the text of a single object keeps its line break.
  EXPECT_EQ(Text("TestShopCell[1]"), "1\ngold");
}

TEST_F(ScreenTextTest, RefusesWhatAPlayerCannotTouch) {
  auto shop = Show<TestShop>();
  // An object that exists but is inactive gets another answer than a name found nowhere.
  EXPECT_EQ(RefusalOf("m_Hidden"), "\"m_Hidden\" is not shown");
  EXPECT_EQ(RefusalOf("OnSell"), "\"OnSell\" does not exist");
  EXPECT_EQ(RefusalOf("m_Badge"), "\"m_Badge\" takes no touches");
  // The cover is drawn after the toggle and catches touches, so the toggle can neither be touched
  // nor listed.
  shop->m_Cover->object()->SetActive(true);
  EXPECT_EQ(RefusalOf("OnSound"), "\"OnSound\" lies behind \"m_Cover\"");
  EXPECT_THAT(ScreenText(), testing::Not(testing::HasSubstr("OnSound")));
  // An equal button in front of the cover is the one that is meant.
  auto second = Show<TestShop>();
  Touch("OnSound");
  EXPECT_TRUE(second->sound);
  // Nothing covers the second shop's toggle, so the refusal comes from its being disabled.
  second->object()->Find("OnSound")->Get<Toggle>()->SetInteractable(false);
  EXPECT_EQ(RefusalOf("TestShop[1]/OnSound"), "\"TestShop[1]/OnSound\" is disabled");
}

}  // namespace
}  // namespace Engine
