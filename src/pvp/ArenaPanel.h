#pragma once
#include <vector>

#include "pvp/ArenaMyRankingItem.h"
#include "pvp/ArenaRewardPopup.h"
#include "pvp/ArenaSubPageBase.h"
#include "ui/Panel.h"
#include "ui/TabButtonGroup.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

struct SeasonInfo;

// The arena: real-time battles in seasons.
class ArenaPanel : public Panel {
  SCENE_CLASS(ArenaPanel, Panel)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void ShowPanel(bool isInit);
  void UpdateUI();
  void TimeTextInit();
  void OnEndTime() { TimeTextInit(); }
  void OnClickTabButton(int32_t index);
  void OnClickShopButton();

  void OnCreated() override;

 private:
  void RequestRanking();
  Routine CheckTime();

  Ref<ArenaMyRankingItem> m_ArenaMyRankingItem;
  Ref<TabButtonGroup> m_TabButtonGroup;
  Template<ArenaRewardPopup> m_ArenaRewardPopupPrefab;
  Ref<QXText> m_ArenaConditionText;
  Ref<TimeTextLinker> m_RemainTimeTextLinker;
  std::vector<Ref<ArenaSubPageBase>> m_Objects;  // by tab
  RoutineHandle m_CheckTime;
};

// Which part of its course the season is in, and how long that lasts.
void ShowSeasonTime(const SeasonInfo& season, const Ref<QXText>& condition,
                    const Ref<TimeTextLinker>& remainTime);

}  // namespace Tarn
