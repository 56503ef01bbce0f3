// What things are called on a terminal.
#include "app/screen/Symbols.h"

#include <gmock/gmock.h>

#include "app/screen/ScreenView.h"
#include "cores/CoreListItem.h"
#include "cores/InventoryListItem.h"
#include "engine/SceneData.h"
#include "heroes/GameCharListItem.h"
#include "heroes/HeroTest.h"
#include "records/TarnCoreData.h"
#include "shop/RewardDefaultItem.h"
#include "ui/QXText.h"
#include "ui/UITextSetter.h"

namespace App {
namespace {

using namespace Engine;
using testing::HasSubstr;

class TestDoors : public Component {
  SCENE_CLASS(TestDoors, Component)
 public:
  void OnMap() {}
  void OnNothing() {}
};
// OnMap gets a text through LABEL. OnNothing has the components that hold one, but nothing to put
// there.
SCENE_DATA(TestDoors, HANDLERS(OnMap, OnNothing), LABEL(OnMap, LOBBY_MAIN_WORLDMAP),
           WITH(OnNothing, Tarn::QXText, Tarn::UITextSetter))

class NamesTest : public Tarn::HeroTest {
 protected:
  void SetUp() override {
    HeroTest::SetUp();
    // Heroes 10 and 20 share a face, items 1 and 2 a robe, item 3 has no icon, and item 4 borrows
    // the picture of gold. None of them can be told by its picture alone.
    Tarn::Datatable::AddSampleTables(R"({
      "CharData": {"10": {"ID": 10, "FaceImage": "face"}, "20": {"ID": 20, "FaceImage": "face"}},
      "ItemBase": {"1": {"ID": 1, "Icon": "robe"}, "2": {"ID": 2, "Icon": "robe"},
                   "3": {"ID": 3}, "4": {"ID": 4, "Icon": "Icon_Gold"}}})");
    Tarn::Datatable::Build::Change([] {
      auto& texts = Tarn::Datatable::dtML.Edit();
      texts["HeroData.Name.2"] = "<color=#ff0000>Bob</color> <size=20>II</size>";
      texts["ItemBase.Name.1"] = "Sage's Robe";
      texts["ItemBase.Name.2"] = "Monk's Robe";
      texts["ItemBase.Name.3"] = "Odd Stone";
      texts["ItemBase.Name.4"] = "Purse";
    });
  }
  // Each call starts with a new ViewState, so nothing carries over from an earlier drawing.
  static std::string Screen() {
    ViewState state;
    return DrawScreen(80, 24, state).picture.Text();
  }
};

TEST_F(NamesTest, ACoreTellsItsRankAndEnchantment) {
  Tarn::Datatable::AddSampleTables(
      R"({"Core": {"1": {"ID": 1, "CharID": 10, "CharType": 3, "CharTypeID": 1, "Rarity": 1}}})");
  Tarn::Datatable::AddBuiltInText(ToInt(Tarn::UITextEnum::CORE_NAME_FORMAT), "{0}'s core");
  // A rank is an offset from CORE_RANK_START: 3 reads "A" and 5 reads "SS".
  Tarn::Datatable::AddBuiltInText(ToInt(Tarn::UITextEnum::CORE_RANK_START) + 3, "A");
  Tarn::Datatable::AddBuiltInText(ToInt(Tarn::UITextEnum::CORE_RANK_START) + 5, "SS");
  const auto core = Tarn::Rec<Tarn::TarnCoreData>::New();
  core->idDtCore = 1;
  core->rank = 5;
  core->enchant = 14;
  const auto item = Show<Tarn::CoreListItem>();
  item->SetData(core, Tarn::CoreListType::Normal);
  EXPECT_THAT(Screen(), HasSubstr("Ann's core SS +14"));
  // "Ann" already contains an "A", and the rank must be written behind the name all the same.
  core->rank = 3;  // a letter of her name
  core->enchant = 0;
  item->SetData(core, Tarn::CoreListType::Normal);
  EXPECT_THAT(Screen(), HasSubstr("Ann's core A"));
}

TEST_F(NamesTest, ThingsThatShareAPictureKeepTheirNames) {
  // The inventory gets 7 and the reward 8, so "Monk's Robe 8" can only come from the reward.
  for (const int32_t id : {1, 2, 3, 4}) Show<Tarn::InventoryListItem>()->SetData(id, 7);
  Show<Tarn::RewardDefaultItem>()->SetItem(2, 8, "");
  for (const int32_t id : {1, 2}) Show<Tarn::GameCharListItem>()->SetHeroData(Hero(id));
  const std::string screen = Screen();
  // "Bob II" is found only if the colour and size tags in the name of hero 2 are gone.
  for (const char* name :
       {"Sage's Robe", "Monk's Robe", "Odd Stone", "Purse", "Monk's Robe 8", "Ann", "Bob II"})
    EXPECT_THAT(screen, HasSubstr(name));
}

// Of one whose words were forgotten nothing is seen, and the rest goes on.
TEST_F(NamesTest, AButtonThatTheServerHasNoTextForCanStillBeFound) {
  Show<TestDoors>();
  // Looks an object up by the name of its handler, which works without any text on it.
  const auto labelOf = [](const char* name) {
    return Player::Find(name)->Get<Tarn::UITextSetter>()->Get();
  };
  EXPECT_EQ(labelOf("OnMap"), "Worldmap");
  EXPECT_EQ(labelOf("OnNothing"), "");
}

TEST(PictureTest, MarksStayWithTheirSigns) {
  const std::string text = "ที่นี่ e\u0301 한\u0323";
  Picture picture(20, 1, {});
  picture.Write(0, 0, text, 0);
  // The picture is 20 wide and the text far shorter, so Text() must leave out the blanks at the
  // end of the row.
  EXPECT_EQ(picture.Text(), text + '\n');
  // Each of the two Thai letters carries two marks. Letter and marks share one cell, which puts
  // the first space in column 2.
  EXPECT_EQ(picture.at(2, 0).sign, U' ');
}

}  // namespace
}  // namespace App
