#pragma once
#include <vector>

#include "pvp/ArenaSubPageBase.h"
#include "ui/Panel.h"
#include "ui/TabButtonGroup.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

// Fills itself whenever it is shown.
using DuelSubPageBase = ArenaSubPageBase;

// Duels: battles against the stored teams of others, in seasons with rules of their own.
class DuelPanel : public Panel {
  SCENE_CLASS(DuelPanel, Panel)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void ShowPanel();
  void UpdateUI();
  void MyInfoInit();
  void TimeTextInit();
  void OnEndTime() { TimeTextInit(); }
  void OnClickTabButton(int32_t index);
  void OnClickShopButton();

  void OnCreated() override;

 private:
  Routine CheckTime();

  Ref<QXText> m_RankingText, m_PointText;
  Ref<TabButtonGroup> m_TabButtonGroup;
  Ref<QXText> m_RemainTimeStateText;
  Ref<TimeTextLinker> m_RemainTimeTextLinker;
  std::vector<Ref<DuelSubPageBase>> m_SubPages;  // by tab
  RoutineHandle m_CheckTime;
};

}  // namespace Tarn
