/*
 * A panel with two tabs over one scroll list, whose rows are remade whenever the tab changes or
 * the missions' time runs out.
 */
#pragma once
#include <vector>

#include "engine/OrderedMap.h"
#include "engine/Template.h"
#include "ui/Panel.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"
#include "ui/TabButtonGroup.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

class AchievementListItem;

// Achievements, and the missions of the dungeons, which last for some days. May be opened with a
// tab's number.
class AchievementPanel : public Panel {
  SCENE_CLASS(AchievementPanel, Panel)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void HidePanel() { CompleteHideAnimation(); }
  void OnClickTab(int32_t index);
  void UpdateUI();
  // Keeps the rows and their scroll position, unlike UpdateUI, so a claim doesn't throw the list
  // back.
  void UpdateData();
  void CheckNoti();
  void OnClickAchievementItem(int32_t id);

 private:
  // The tab's index, which callers of Show may pass as the first argument.
  static constexpr int32_t kMissions = 1;
  void UpdateMissionTime();
  void ShowNextReward();
  Routine ReceiveRewardAnimation(int32_t id);

  Template<AchievementListItem> m_AchievementListItemPrefab;
  Ref<QXScrollRect> m_ScrollRect;
  Ref<TabButtonGroup> m_TabButtonGroup;
  Ref<TabItem> m_DungeonMissionTab;
  std::vector<Ref<SceneObject>> m_SubTabNotiObjs;
  Ref<TimeTextLinker> m_MissionEndTime;
  Ref<QXText> m_TextExpiredMissionTime;
  Ref<SceneObject> m_TimeObjectBG;
  int32_t m_CurrTab = 0;
  // The rows on display by achievement id, filled in list order and valid only until the next
  // UpdateUI.
  OrderedMap<int32_t, Ref<AchievementListItem>> m_DicAchievement;
};

}  // namespace Tarn
