#pragma once
#include <string>
#include <vector>

#include "framework/Record.h"
#include "pvp/ArenaSubPageBase.h"
#include "ui/Panel.h"
#include "ui/TabButtonGroup.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

class QXRequest;
struct SeasonInfo;

// The arena and the duel: the player's place, how long the season lasts, and a page for each tab.
// The subclasses list the fields.
class SeasonPanel : public Panel {
  SCENE_BASE(SeasonPanel, Panel)
 public:
  void Hide(const Args& values) override;
  void UpdateUI();
  virtual void MyInfoInit() = 0;
  void TimeTextInit();
  void OnEndTime();
  void OnClickTabButton(int32_t index);
  void OnClickShopButton();

  void OnCreated() override;

 protected:
  virtual SeasonInfo& Season() const = 0;
  virtual void Refresh() = 0;  // asks for everything again
  // The panel is drawn whatever the answer is.
  void RequestRanking(const Rec<QXRequest>& request);
  void OnRequestFailed(const std::string& error);

  Ref<TabButtonGroup> m_TabButtonGroup;
  std::vector<Ref<ArenaSubPageBase>> m_SubPages;  // by tab
  Ref<QXText> m_ConditionText;                    // which part of its course the season is in
  Ref<TimeTextLinker> m_RemainTimeTextLinker;

 private:
  Routine CheckTime();

  bool m_IsRankingMissing = false;  // refused
  RoutineHandle m_CheckTime;
};

}  // namespace Tarn
