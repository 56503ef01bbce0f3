/*
 * Checks texts, buttons, gauges and small widgets by showing them in a test scene, acting on them
 * or letting time pass with Step, and then reading what is shown or which callbacks ran. Small
 * subclasses use scene data to give a widget parts or settings that a test needs. Language and
 * table data are set before the text that depends on them is shown. One string function is tested
 * without a scene.
 */
#include <gmock/gmock.h>

#include "data/SettingData.h"
#include "engine/SceneData.h"
#include "engine/SceneTest.h"
#include "framework/GlobalDataStore.h"
#include "platform/Files.h"
#include "records/DeviceSaveManager.h"
#include "server/ServerTime.h"
#include "ui/QXButton.h"
#include "ui/QXExtensions.h"
#include "ui/QXGauge.h"
#include "ui/QXGraphicManager.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXInputField.h"
#include "ui/QXText.h"
#include "ui/UIShadowAndOutlineLinker.h"

namespace Tarn {
namespace {

using testing::ElementsAre;

class QXTextTest : public SceneTest {};

TEST_F(QXTextTest, NumbersRunToTheirTarget) {
  auto text = Show<QXText>();
  int ends = 0;
  Action<> end(text.get(), [&ends] { ++ends; });

  // No number has been shown yet, so no tween is made and the callback doesn't run; ends is still
  // 0 further down.
  text->ChangeNumberAnimation(500, 1, end);  // the first number is shown at once
  EXPECT_EQ(text->text(), "500");
  text->ChangeNumberInit(0, "{0:N0}");
  // The target doesn't fit in 32 bits, so this also covers the 64-bit conversion in ShowNumber.
  text->ChangeNumberAnimation(9000000000, 1, end);
  Step(0.5);
  // Only says that the number is on its way, whatever the easing.
  EXPECT_NE(text->text(), "0");
  EXPECT_NE(text->text(), "9,000,000,000");
  EXPECT_EQ(ends, 0);

  // A new one goes on from the old one's target, and tells of its own end alone.
  text->ChangeNumberAnimation(1000, 1, end);
  EXPECT_EQ(text->text(), "9,000,000,000");
  EXPECT_EQ(ends, 0);
  Step(2);
  EXPECT_EQ(text->text(), "1,000");
  EXPECT_EQ(ends, 1);

  text->ChangeNumberAnimation(-2.9, 1, end);
  // Switching the object off completes the count at once. The fraction is cut towards zero, so
  // -2.9 shows as -2 and not -3.
  text->object()->SetActive(false);
  EXPECT_EQ(text->text(), "-2");
  EXPECT_EQ(ends, 2);
}

TEST_F(QXTextTest, CopiesForShadowAndOutlineLieBehindTheText) {
  auto text = Show<QXText>();
  text->SetText("ab");
  const auto Xs = [&] {
    std::vector<float> xs;
    const auto all = text->mesh().vertices;
    // Two characters make eight vertices a copy, so this takes the first corner of each copy's
    // "a". The last copy is the text itself, from which the others are measured.
    for (size_t i = 0; i < all.size(); i += 8)
      xs.push_back(all[i].position.x - all[all.size() - 8].position.x);
    return xs;
  };
  text->SetShadowDistance({1000, -3});
  // Distances are limited: 1000 becomes 600, while -3 stays.
  EXPECT_EQ(text->shadowDistance(), Vector2(600, -3));
  text->SetShadowDistance({5, -3});
  text->SetIsUseShadow(true);
  // The outline is still off, but its distance of 2 already widens the shadow: 5, 5 + 2, 5 - 2,
  // then the text at 0.
  EXPECT_THAT(Xs(), ElementsAre(5, 7, 3, 0));
  text->SetIsUseOutline(true);
  // Three shadow copies, then eight for the outline (four corners, left and right, above and
  // below), then the text: twelve in all.
  EXPECT_THAT(Xs(), ElementsAre(5, 7, 3, 2, 2, -2, -2, 2, -2, 0, 0, 0));

  auto image = canvas->Add<Image>();
  canvas->Add<UIShadowAndOutlineLinker>();
  // A quad is two triangles with six corners, so this expects nine quads.
  EXPECT_EQ(image->mesh().Triangles().size(), 9 * 6u);
}

// The scene data of QXText sets its styler to nullptr; this one has a styler, through which the
// language's font can reach it.
class Headline : public QXText {
  SCENE_CLASS(Headline, QXText)
};
SCENE_DATA(Headline, KIND(m_TextStyler, QXTextStyler))

TEST_F(QXTextTest, TheLanguageHasItsFont) {
  DeviceSaveManager::Inst()->SaveLanguage("ja");
  const std::string folder = Platform::Files::StorageFolder();
  Platform::Files::SetFolders(folder, folder + "/app");
  Platform::Files::MakeFolder(folder + "/app/Android");
  Platform::Files::Write(folder + "/app/Android/font_default", R"({"font": {"Plain": {}},
    "fontSetting": {"Plain": {"size": 1.1, "lineSpace": 2}}})");
  Platform::Files::Write(folder + "/app/Android/font_ja", R"({"font": {"Gothic": {}}})");

  auto waiting = Show<QXGraphicManager>()->object()->Add<Image>();
  // Switched off by hand, and nothing in the test switches it on again, so the last check shows
  // that this came with the font.
  waiting->SetEnabled(false);
  auto text = Show<Headline>();
  EXPECT_FALSE(text->font());
  // The font isn't there when the text is created; it arrives during this step and has to reach a
  // text that already exists.
  Step(0.1);
  EXPECT_EQ(text->font()->name(), "Gothic");
  // The styler's own 14 and 1 times the factors written above: 15.4, cut to 15, and 2.
  EXPECT_EQ(text->fontSize(), 15);
  EXPECT_EQ(text->lineSpacing(), 2);
  EXPECT_TRUE(waiting->enabled());
}

TEST_F(QXTextTest, SomeCharactersDontBeginALineInJapanese) {
  DeviceSaveManager::Inst()->SaveLanguage("ja");
  Datatable::Build::Change([] { Datatable::settingData.Edit().NoLastOneChar = "、。"; });
  auto text = Show<QXText>();
  // At size 20 a width of 60 holds three characters, so the fourth, a mark listed above, would
  // begin the second line.
  text->object()->SetRect("center 60x100");
  text->SetFont(Asset::Named<Font>("Gothic"));
  text->SetFontSize(20);
  text->SetText("漢字漢、。字");
  std::vector<Vector2> places;
  const auto all = text->mesh().vertices;
  for (size_t i = 0; i < all.size(); i += 4)
    places.push_back(Vector2(all[i].position) - Vector2(all[0].position));
  // Unmoved, the last three would stand at 0, 20 and 40 of the second line. The two marks go to 60
  // and 80 of the first, and the last character moves left by 20 twice, to 0.
  EXPECT_THAT(places, ElementsAre(Vector2(0, 0), Vector2(20, 0), Vector2(40, 0), Vector2(60, 0),
                                  Vector2(80, 0), Vector2(0, -20)));
}

class QXButtonTest : public SceneTest {};

TEST_F(QXButtonTest, TheTutorialDecidesAndIsToldLast) {
  auto manager = Show<QXGraphicManager>();
  auto button = Show<QXButton>();
  std::string calls;
  manager->clickButtonDelegate.Add({button.get(), [&](Ref<QXButton>) { calls += "t"; }});
  button->clicked.Add({button.get(), [&] { calls += "a"; }});
  Touch("QXButton");
  // Added after the manager's delegate and yet called before it: the order of adding doesn't
  // decide who is told last.
  button->clicked.Add({button.get(), [&] { calls += "b"; }});
  Touch("QXButton");
  EXPECT_EQ(calls, "atabt");

  // The button's own check refuses, so neither "a" nor "b" runs, but "t" is still told.
  button->isCheckRunEnableFunc.Add({button.get(), [] { return false; }});
  Touch("QXButton");
  button->isCheckRunEnableFunc.Clear();
  // Here the manager's delegate refuses and nobody is called, so the two touches add a single "t".
  manager->willClickButtonDelegate.Add({button.get(), [](Ref<QXButton>) { return false; }});
  Touch("QXButton");
  EXPECT_EQ(calls, "atabtt");  // or it would point at a locked button for ever
}

TEST_F(QXButtonTest, IsFoundByItsMarkers) {
  auto manager = Show<QXGraphicManager>();
  auto first = Show<QXButton>(), second = Show<QXButton>();
  first->SetMarker(3);
  second->SetMarker(5, {7, 3});
  EXPECT_EQ(manager->GetQXButton(3), first);
  // Both buttons carry marker 3; one that is inactive is passed over for the other.
  first->object()->SetActive(false);
  EXPECT_EQ(manager->GetQXButton(3), second);
  second->RemoveMarker(3);
  DestroyNow(Ref<SceneObject>(first->object()));
  // Keeps the log quiet for a lookup that is meant to find nothing; the former sink goes back
  // right after.
  auto sink = SetLogSink([](auto, auto) {});
  EXPECT_EQ(manager->GetQXButton(3), nullptr);
  SetLogSink(sink);
  EXPECT_EQ(manager->GetQXButton(7), second);
}

class QXGaugeTest : public SceneTest {};

TEST_F(QXGaugeTest, RisesSlowlyAndFallsAtOnce) {
  auto gauge = Show<QXGauge>();
  auto bar = gauge->GetGaugeRectTransform();
  const float full = bar->sizeDelta().x;
  const auto Shown = [&] { return bar->sizeDelta().x / full; };
  // The first amount shows without a motion; the later rise to 0.8 takes time.
  gauge->SetFillAmount(0.3f);
  EXPECT_FLOAT_EQ(Shown(), 0.3f);
  gauge->SetFillAmount(0.8f);
  Step(0.5);
  EXPECT_GT(Shown(), 0.3f);
  EXPECT_LT(Shown(), 0.8f);
  Step(1);
  EXPECT_FLOAT_EQ(Shown(), 0.8f);
  gauge->SetFillAmount(0.2f);
  EXPECT_FLOAT_EQ(Shown(), 0.2f);
  // An amount above 1 stops at 1, and one that is not a number shows as 0.
  gauge->SetFillAmount(1.7f);
  Step(2);
  EXPECT_FLOAT_EQ(Shown(), 1);
  gauge->SetFillAmount(std::nanf(""));
  EXPECT_FLOAT_EQ(Shown(), 0);
}

// Has a pointer and no animation, so places can be checked right after each fill without a Step.
class PointedGauge : public QXGauge {
  SCENE_CLASS(PointedGauge, QXGauge)
};
SCENE_DATA(PointedGauge, KIND(m_PointerRect, QXImage), SET(m_GaugeImage.type, 2),
           SET(m_IsUseGaugeAnimation, false))

TEST_F(QXGaugeTest, ItsPointerStandsAtTheEndOfTheBar) {
  auto gauge = Show<PointedGauge>();
  auto pointer = canvas->Find("m_PointerRect");
  auto bar = canvas->Find("m_GaugeImage")->Get<Image>();
  bar->SetFillMethod(FillMethod::Horizontal);
  bar->SetFillOrigin(1);  // from the right
  gauge->SetFillAmount(0.25f);
  EXPECT_FLOAT_EQ(pointer->anchoredPosition().x, 150);
  bar->SetFillMethod(FillMethod::Radial360);
  bar->SetFillOrigin(2);  // from the top
  gauge->SetFillAmount(0.25f);
  // A quarter of the circle is a turn by -90, which reads as 270.
  EXPECT_NEAR(pointer->localAngles().z, 270, 0.01);
  gauge->SetFillAmount(1);
  EXPECT_FALSE(pointer->active());
}

TEST_F(QXGaugeTest, FollowsTheServersClock) {
  auto gauge = Show<QXGauge>();
  const int64_t now = TarnHandler::serverTime();
  // Five of ten seconds have passed, which is 0.5. Two more make 0.7, and another four go past the
  // end, where the amount stays at 1. The tolerance allows for the clock running on.
  gauge->SetTimeGauge(now - 5000, now + 5000);
  EXPECT_NEAR(gauge->fillAmount(), 0.5, 0.01);
  Step(2);
  EXPECT_NEAR(gauge->fillAmount(), 0.7, 0.01);
  Step(4);
  EXPECT_EQ(gauge->fillAmount(), 1);
}

class SmallWidgetsTest : public SceneTest {};

class Portrait : public QXRawImage {
  SCENE_CLASS(Portrait, QXRawImage)
};
SCENE_DATA(Portrait, SET(m_LoadingPrefab, "QXImage"), SET(m_ErrorPrefab, "QXText"))

TEST_F(SmallWidgetsTest, AMissingTextureHasAStandIn) {
  auto image = Show<Portrait>();
  bool isAnswered = false;
  auto sink = SetLogSink([](auto, auto) {});
  image->AsyncLoadTexture("no such file", {image.get(), [&](Ref<Texture> texture) {
                                             isAnswered = true;
                                             EXPECT_FALSE(texture);
                                           }});
  SetLogSink(sink);
  // No Step comes before this, so the answer to a missing file has to arrive within the call.
  EXPECT_TRUE(isAnswered);
  EXPECT_TRUE(IsShown("QXText"));
  EXPECT_FALSE(IsShown("QXImage"));
}

TEST_F(SmallWidgetsTest, APartOfAScreenTurnsGrey) {
  Show<GlobalDataStore>();
  auto button = Show<QXButton>();
  auto text = MakeCopy(TemplateOf<QXText>(), button->object());
  text->SetText("a");
  auto group = MakeCopy(TemplateOf<QXGrayScaleGroup>(), canvas);
  button->object()->SetParent(group->object());
  group = MakeCopy(group, canvas);  // with the button in it
  group->SetActive(true);
  // Looked up anew, because the copied group has a button of its own and the first one stays in
  // the old group.
  auto image = group->object()->GetInChildren<QXButton>()->image();
  EXPECT_TRUE(image->material());
  EXPECT_FLOAT_EQ(image->color().a, 0.784f);
  const auto gray = ToBytes(GlobalDataStore::Inst()->GetGameColor(ColorType::Disable));
  // The text's vertices carry the disabled colour themselves, as BuildMesh writes it into each of
  // them.
  EXPECT_EQ(group->object()->GetInChildren<QXText>()->mesh().vertices[0].color, gray);
  group->SetActive(false);
  EXPECT_FALSE(image->material());
  EXPECT_EQ(image->color().a, 1);
}

TEST_F(SmallWidgetsTest, CancellingTheKeyboardEmptiesTheField) {
  auto field = Show<QXInputField>();
  Type("QXInputField", "name");
  EXPECT_EQ(field->text(), "name");
  field->Focus();
  field->CloseKeyboard(TouchKeyboard::Status::Canceled);
  // Lets the field notice the closed keyboard before its text is read.
  Step(0);
  EXPECT_EQ(field->text(), "");
}

TEST(QXExtensionsTest, WhiteSpaceOfAllKindsGoes) {
  // The escaped bytes are a no-break space and an ideographic space in UTF-8.
  EXPECT_EQ(QXExtensions::RemoveWhiteSpace(" a\t\n\xC2\xA0 가\xE3\x80\x80 b"), "a가b");
}

}  // namespace
}  // namespace Tarn
