#pragma once
#include <vector>

#include "heroes/UICharacterGrowthHandler.h"
#include "heroes/UICharacterPageHandler.h"
#include "town/PlantCharListItem.h"

namespace Tarn {

// The page beside the list of towers.
class UIBaseDetailTowerPageHandler : public UICharacterPageHandler<TowerListItem> {
  SCENE_CLASS(UIBaseDetailTowerPageHandler, UICharacterPageHandler<TowerListItem>)
 public:
  void ReInit() { UpdateSubPage(); }
  void OnClickListItem(Ref<TowerListItem> item);
  void OnCreated() override;

 private:
  void UpdateTowerData(int32_t key, Rec<TarnTowerData> record);
};

// What it shows: growth. A tower has a skill, and its levels cost up to three things.
class UITowerSubPageHandler : public UICharacterGrowthHandler {
  SCENE_CLASS(UITowerSubPageHandler, UICharacterGrowthHandler)
 public:
  using Super::SetData;
  void SetData(const Ref<TowerListItem>& item) override;
  void OnClickBtn_LevelUp() override;
  void UpdateControls() override;

 private:
  void CheckLevelUp(const TarnTowerData& tower);

  Ref<QXText> m_DescText, m_SkillCooltimeText;
  std::vector<Ref<UICostButtonLinker>> m_LevelUpCosts;
  Ref<QXGrayScaleGroup> m_LevelUpBtnGrayScaleGroup;  // the hall's level is too low
  Ref<TowerListItem> m_Tower;
};

}  // namespace Tarn
