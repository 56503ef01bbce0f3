// What floats over the battlefield, and the small lists of a stage.
#include <gmock/gmock.h>

#include "battle/BattleServices.h"
#include "battle/CharacterBase.h"
#include "battle/EnemiesInfo.h"
#include "battle/StageHelperHandler.h"
#include "battle/UIDamageText.h"
#include "battle/UIGameCharHP.h"
#include "data/SampleTables.h"
#include "data/character/CharacterTables.h"
#include "data/world/StageTables.h"
#include "engine/AssetBundle.h"
#include "engine/SceneData.h"
#include "engine/SceneTest.h"
#include "records/TarnHeroData.h"

namespace Tarn {
namespace {

// Stands in for the battle display and counts the gauges that report themselves hidden.
class HPListener : public Component, public BattleDisplay {
  SCENE_CLASS(HPListener, Component)
 public:
  int32_t hidden = 0;
  void OnCreated() override { Serve(); }
  void HideHPGauge(CharacterBase&) override { ++hidden; }
};
SCENE_DATA(HPListener)

struct OverlaysTest : SceneTest {};

TEST_F(OverlaysTest, TextsOfBuffsShareOneWidget) {
  auto text = Show<UIDamageText>();
  // SetText and AppendText compare against the colour type set last. The second "B" has the same
  // type and stays plain, while the debuff differs and gets a tag: 0.3 * 255 = 76.5, rounded to
  // 77, is the 4D in it.
  text->SetNumber(DamageFontType::Damage, DamageFontColorType::MyDamage, -1234567);
  EXPECT_EQ(Text("UIDamageText"), "-1234567");
  text->SetText(BuffTextColorType::Buff, "A");
  text->AppendText(BuffTextColorType::Buff, "B");
  text->AppendText(BuffTextColorType::Debuff, "C");
  auto widget = text->object()->GetInChildren<Engine::Text>();
  EXPECT_EQ(widget->text(), "A\nB\n<color=#FF4D4DFF>C</color>");

  auto camera = SceneObject::Make("camera")->Add<Camera>();
  // One camera plays both parts, so the point maps onto itself and x stays 1.
  text->SetWorldPos(camera, camera, {1, 2, 5});
  EXPECT_NEAR(text->object()->position().x, 1, 1e-3);
  EXPECT_TRUE(text->UpdatePos());
  // The Show clip has length 1, so after 1.1 it has played through.
  Step(1.1);
  EXPECT_FALSE(text->UpdatePos()) << "it is over";
}

TEST_F(OverlaysTest, HitPointsFadeTwoSecondsAfterTheLastHit) {
  auto listener = canvas->Add<HPListener>();
  auto unit = MakeCopy(TemplateOf<CharacterBase>());
  auto gauge = Show<UIGameCharHP>();
  auto group = gauge->object()->Get<CanvasGroup>();
  gauge->ShowHP(*unit);
  // The second hit starts the wait again. At 3.4 s in all, only 1.9 s have passed since it, so the
  // gauge is still opaque; at 2.1 s it fades, and by 2.3 s it has reported itself hidden.
  Step(1.5);
  gauge->ShowHP(*unit);
  Step(1.9);
  EXPECT_EQ(group->alpha(), 1);
  Step(0.2);
  EXPECT_LT(group->alpha(), 1);
  EXPECT_EQ(listener->hidden, 0);
  Step(0.2);
  EXPECT_EQ(listener->hidden, 1);
}

TEST_F(OverlaysTest, ProtectorsOfATeamComeFirst) {
  Datatable::AddSampleTables(R"({
      "CharData": {"1": {"ID": 1, "Protect": 1}, "2": {"ID": 2, "Protect": 2}},
      "StageEnemiesInfo": {"7": {"FakeKey": 7}, "8": {"FakeKey": 8}}})");
  const auto enemy = [](int32_t key, int32_t idChar) {
    return EnemiesInfo{Datatable::dtStageEnemiesInfo[key], {}, Datatable::dtCharData[idChar]};
  };
  // The 8/1 entry stands before 7/1 on purpose. A stable sort would keep that order on equal
  // Protect, so the expected "17 18" shows that the comparison itself puts the lower key first.
  // The entry without character data goes last.
  std::vector<EnemiesInfo> team{enemy(7, 0), enemy(8, 1), enemy(7, 1), enemy(8, 2)};
  std::ranges::stable_sort(team, EnemiesInfo::SortEnemiesInfo);
  std::string order;
  for (auto& e : team)
    order += std::to_string(e.charData ? e.charData->ID : 0) +
             std::to_string(e.stageEnemiesInfo->FakeKey) + " ";
  EXPECT_EQ(order, "28 17 18 07 ");
}

TEST_F(OverlaysTest, AStageHasSeveralLayouts) {
  // The second layout gives only its id, and id 4 is absent, so the lookup must return a layout
  // without positions.
  auto bundle = AssetBundle::Open(R"({"template": {"Stage": {"of": "StageHelperHandler", "set": {
      "m_Datas": [{"id": 3, "cameraFOV": 40, "enemiesPos": [[1, 0, 2], [3, 0, 4]]}, {"id": 5}]}}}})");
  auto stage = bundle->Load<SceneObject>("Stage")->Get<StageHelperHandler>();
  EXPECT_EQ(stage->GetFirstData().enemiesPos.at(1).z, 4);
  EXPECT_EQ(stage->GetData(5).id, 5);
  EXPECT_TRUE(stage->GetData(4).enemiesPos.empty());
}

}  // namespace
}  // namespace Tarn
