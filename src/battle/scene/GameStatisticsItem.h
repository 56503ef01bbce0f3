#pragma once
#include "battle/scene/GameStatisticsTable.h"
#include "ui/TabButtonGroup.h"

namespace Tarn {

// What everybody has done in a battle: four tables, for one side or both.
class GameStatisticsItem : public Component {
  SCENE_CLASS(GameStatisticsItem, Component)
 public:
  void SetData(const GameStatDatas& myStatDatas, const GameStatDatas& enemyStatDatas);
  void SetOnClickHideButtonAction(Action<> action);

  void OnClickTabButtonGroup(int32_t index);
  void OnClickFilterTeamButton(int32_t side);  // 0 the own one, 1 the enemy's
  void OnClickHideButton() { m_OnClickHideButtonAction(); }

  void OnCreated() override;

 private:
  void UpdateTable();
  void UpdateFilter();
  bool IsShown(const Ref<QXImage>& check) const { return check->object()->active(); }

  Ref<TabButtonGroup> m_TabButtonGroup;
  Ref<GameStatisticsTable> m_Table;
  Ref<QXImage> m_FilterStateImage;
  Ref<QXText> m_FilterStateText;
  Ref<QXImage> m_MyTeamCheckImage, m_enemyCheckImage;
  Event<> m_OnClickHideButtonAction;
  GameStatDatas m_StatDatas;
  int32_t m_CurrentTabIndex = 0;
};

}  // namespace Tarn
