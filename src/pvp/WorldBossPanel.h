#pragma once
#include <vector>

#include "framework/Record.h"
#include "pvp/WorldBossSeasonInfoItem.h"
#include "ui/Panel.h"
#include "ui/TabButtonGroup.h"

namespace Tarn {

class QXRequest;

// The boss that everybody fights for a season.
class WorldBossPanel : public Panel {
  SCENE_CLASS(WorldBossPanel, Panel)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  // Asks for the season, its reward and its rankings as far as they are due, then shows the panel.
  void UpdateSeasonInfo();
  void ShowPanel();
  void SetEmptyObject();
  void OnClickTabButton(int32_t index);
  void OnClickShopButton();
  void OnChangeAlreadyUpdateFlag(bool value) { isAlreadyUpdate = value; }
  void OnChangeSeasonState();

 private:
  void TakeReward();
  void AskRanking();
  void ShowSeason();
  // Goes on whatever the answer is.
  void Then(const Rec<QXRequest>& request, void (WorldBossPanel::*next)());

  Ref<TabButtonGroup> m_TabButtonGroup;
  Ref<WorldBossSeasonInfoItem> m_SeasonInfoItem;
  std::vector<Ref<WorldBossSubPageDefault>> m_SubPages;  // by WorldBossSubPageType
  Ref<SceneObject> m_EmptyObject;
  Row<Datatable::WorldBoss> m_WorldBoss;
  bool isAlreadyUpdate = false;  // a countdown has asked: others wait for an answer
  bool m_IsEnableTouchSeason = false;
  bool m_IsRankingMissing = false;  // refused
};

}  // namespace Tarn
