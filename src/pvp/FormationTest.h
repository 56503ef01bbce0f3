#pragma once
// The fixture for tests of formations: heroes who protect in the order of their ids, highest last
// in the table, and the panels that show them.
#include "explore/ExploreTest.h"
#include "records/DeviceSaveManager.h"
#include "records/TarnHeroData.h"
#include "shell/BaseOperatorUnit.h"

namespace Tarn {

class FormationPanels : public PanelManager {
  SCENE_CLASS(FormationPanels, PanelManager)
};

class FormationTest : public ExploreTest {
 protected:
  using Ids = std::vector<int32_t>;

  void SetUp() override;

  // Heroes 1 to 3 are human, the others orcs. Hero 1 stands in front.
  void OwnHeroes(int32_t count, const std::string& more = {});
  void Open(const Rec<TarnEPData>& card);
  void Close();                                   // saves the formation
  Rec<TarnEPData> Card(const std::string& json);  // in the present area
  void SaveForm(GameFormType type, Ids idHeroes, int32_t index = 0);
  Ids Saved(GameFormType type, int32_t index = 0) const;
  // A touch on the cell of a hero in the list.
  void Choose(int32_t idHero);
  bool IsBattleLoaded() const {
    return BaseOperatorUnit::instance()->sceneType() == PlaySceneType::PreGame;
  }
};

}  // namespace Tarn
