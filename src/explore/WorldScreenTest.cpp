/*
 * Supplies the panel manager of the world screen tests with its list of panel types and prefabs.
 * Types whose content doesn't matter there share one plain panel, which reports its show and hide
 * as complete at once, so that opening it takes no animation time.
 */
#include "explore/WorldScreenTest.h"

#include "engine/SceneData.h"

namespace Tarn {
namespace {

// Stands for panels of other topics.
class OtherPanel : public Panel {
  SCENE_CLASS(OtherPanel, Panel)
 public:
  void Show(const Args&) override { CompleteShowAnimation(); }
  void Hide(const Args&) override { CompleteHideAnimation(); }
};
SCENE_DATA(OtherPanel)

Value Panels() {
  List all;
  auto add = [&](PanelType type, const char* prefab) {
    all.push_back(Map{{"type", ToInt(type)}, {"prefab", prefab}});
  };
  add(PanelType::LobbyMain, "OtherPanel");
  add(PanelType::ExplorationMain, "ExplorationMainPanel");
  add(PanelType::GameFormEdit, "OtherPanel");
  add(PanelType::Gather, "GatherInfoPanel");
  add(PanelType::NPC, "TestNPCPanel");
  add(PanelType::ExplorationMonsterInfo, "ExplorationAreaMonsterInfoPanel");
  add(PanelType::DailyDungeonHome, "DailyDungeonHomePanel");
  add(PanelType::DailyDungeonAreas, "DailyDungeonAreasPanel");
  add(PanelType::DailyDungeonExploration, "OtherPanel");
  return all;
}

}  // namespace

SCENE_DATA(WorldPanels, SET(m_PanelDataList, Panels()))

}  // namespace Tarn
