#pragma once
#include <vector>

#include "framework/Record.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/QXGauge.h"

namespace Tarn {

class QXRequest;

// How soon the extra boss of a hard area comes. It grows longer once the boss was beaten, and its
// colour tells how often.
class ExtraBossGaugeItem : public Component {
  SCENE_CLASS(ExtraBossGaugeItem, Component)
 public:
  void UpdateCurrentUI();  // of the area on the screen
  void SetSearchID(int32_t searchID);
  // Other values than the account's, for the area on the screen.
  void SetGaugeValue(bool isShowImmediate, int32_t targetPoint, int32_t targetClear);

 private:
  void UpdateUI(int32_t searchID, bool isImmediate, int32_t point, int32_t clear);
  static int32_t GetGrade(int32_t clearCount);
  void SetGaugeDivide(int32_t maxValue);

  Ref<QXGauge> m_Gauge;
  std::vector<Ref<QXImage>> m_GaugeBGImages;
  std::vector<Ref<SceneObject>> m_GaugeCurrentObjects;
};

// The gauge with what belongs to it. The server counts the victories anew from time to time; this
// waits for that and asks for it.
class ExtraBossSearchInfoItem : public Component {
  SCENE_CLASS(ExtraBossSearchInfoItem, Component)
 public:
  void SetSearchID(int32_t searchID) { m_TargetSearchID = searchID; }  // 0: the present area
  void UpdateUI();

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Routine WaitResetExtraBossGrade();
  void OnResetExtraBossGrade();
  Routine StopWaitingAfterFailure(Rec<QXRequest> request);
  void OnExtraBossResetTime();
  void StopWaiting();

  Ref<ExtraBossGaugeItem> m_ExtraBossGauge;
  Ref<SceneObject> m_BossIconObject;            // may be absent
  Ref<InfoTooltipComponentItem> m_ToolTipItem;  // the same
  int32_t m_WaitCount = 0;                      // answers to the running request
  int32_t m_TargetSearchID = 0;
  int32_t m_RetryCount = 0;  // requests since it was shown
};

}  // namespace Tarn
