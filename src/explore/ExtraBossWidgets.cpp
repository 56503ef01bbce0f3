/*
 * Shows the points toward the extra boss of a hard area and asks the server for a reset once the
 * boss was beaten and the waiting time is over. The info item picks the area and hands it to the
 * gauge, which reads points and victories from the account. After a victory a routine waits, sends
 * the request and listens for two signals; when both are there the display is updated, which may
 * begin the next wait. Enabling the item starts a new count of requests, disabling it removes the
 * listener.
 */
#include "explore/ExtraBossWidgets.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/SettingData.h"
#include "data/types/StageTypes.h"
#include "data/world/AreaTables.h"
#include "data/world/DungeonTables.h"
#include "engine/SceneData.h"
#include "framework/GlobalDataStore.h"
#include "framework/Logger.h"
#include "framework/SafeMath.h"
#include "records/TarnAreaData.h"
#include "server/ExplorationRequests.h"
#include "server/QXRequest.h"
#include "server/TarnHandler.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// ----- ExtraBossGaugeItem -----

SCENE_DATA(ExtraBossGaugeItem, FIELDS(m_GaugeBGImages, m_Gauge, m_GaugeCurrentObjects),
           SET(m_GaugeBGImages, 10), SET(m_GaugeCurrentObjects, 10),
           WITH(m_GaugeCurrentObjects, QXImage))

void ExtraBossGaugeItem::UpdateCurrentUI() { SetSearchID(Store().GetCurrentIDSearch()); }
void ExtraBossGaugeItem::SetSearchID(int32_t searchID) {
  const auto area = Store().GetAreaData(searchID);
  UpdateUI(searchID, false, area->exboss.point, area->exboss.clear);
}
void ExtraBossGaugeItem::SetGaugeValue(bool isShowImmediate, int32_t targetPoint,
                                       int32_t targetClear) {
  UpdateUI(Store().GetCurrentIDSearch(), isShowImmediate, targetPoint, targetClear);
}

// The clear given here only chooses the colour. The length comes from the account's own victories,
// so SetGaugeValue() can show another colour without changing the number of parts. An area that is
// unknown or not hard hides the whole gauge.
void ExtraBossGaugeItem::UpdateUI(int32_t searchID, bool isImmediate, int32_t point,
                                  int32_t clear) {
  const auto row = Datatable::dtSearch_Area[searchID];
  if (!row) LogWarning(Logger::Write("idSearchArea is not contain key : ", searchID));
  const bool isShown = row && row->Difficulty == StageDifficulty::Hard;
  object()->SetActive(isShown);
  if (!isShown) return;

  // The Fatigue colours have to follow each other by grade: grade 2 takes the one two places after
  // Fatigue0.
  const Color color = GlobalDataStore::Inst()->GetGameColor(
      To<ColorType>(ToInt(ColorType::Fatigue0) + GetGrade(clear)));
  for (auto& image : m_GaugeBGImages) image->SetColor(color);
  // What the player has won already decides how long it is.
  const int32_t maxValue =
      Store().GetAreaData(searchID)->exboss.clear > 0 ? row->MaxBossPoint_1 : row->MaxBossPoint_0;
  const float fill = ZU::Util::Ratio(point, maxValue);
  if (isImmediate)
    m_Gauge->SetImmediateValue(fill);
  else
    m_Gauge->SetFillAmount(fill);
  SetGaugeDivide(maxValue);
}

// The highest grade whose number of victories is reached, whatever the order of the rows. With
// grade 1 at one victory and grade 2 at three, two victories give 1, three give 2 and none gives
// 0.
int32_t ExtraBossGaugeItem::GetGrade(int32_t clearCount) {
  int32_t grade = 0;
  for (const auto& [key, row] : Datatable::dtExtraBoss)
    if (row->ClearEXBoss <= clearCount) grade = std::max(grade, row->BossPointGrade);
  return grade;
}

// One part for each BossPointBoxValue points: 150 points at 50 make three, so indices 0 to 2 are
// shown. Both lists get the same limit, to keep each part with its background.
void ExtraBossGaugeItem::SetGaugeDivide(int32_t maxValue) {
  const int32_t parts = ZU::Util::Divide(maxValue, Datatable::settingData->BossPointBoxValue);
  int32_t i = 0;
  for (auto& o : m_GaugeCurrentObjects) o->SetActive(i++ < parts);
  i = 0;
  for (auto& image : m_GaugeBGImages) image->object()->SetActive(i++ < parts);
}

// ----- ExtraBossSearchInfoItem -----

SCENE_DATA(ExtraBossSearchInfoItem, FIELDS(m_ExtraBossGauge, m_BossIconObject),
           IN(m_ExtraBossGauge, m_ToolTipItem), WITH(m_BossIconObject, QXImage),
           LABEL(m_ToolTipItem, LOBBY_MAIN_EXBOSS))

void ExtraBossSearchInfoItem::OnEnabled() {
  m_RetryCount = 0;
  UpdateUI();
}
void ExtraBossSearchInfoItem::OnDisabled() { StopWaiting(); }

void ExtraBossSearchInfoItem::UpdateUI() {
  const int32_t searchID = m_TargetSearchID != 0 ? m_TargetSearchID : Store().GetCurrentIDSearch();
  const bool isClear = Store().GetAreaData(searchID)->exboss.clear > 0;
  m_ExtraBossGauge->SetSearchID(searchID);
  if (m_BossIconObject) m_BossIconObject->SetActive(isClear);
  if (m_ToolTipItem)
    m_ToolTipItem->SetTooltipType(isClear ? InfoTooltipType::HardModeExtraBossGauge
                                          : InfoTooltipType::HardModeNormalTargetGauge);
  // A wait from an earlier update has to end first, or two routines would each send a request.
  StopRoutine("WaitResetExtraBossGrade");
  if (isClear) StartRoutine(WaitResetExtraBossGrade());
}

Routine ExtraBossSearchInfoItem::WaitResetExtraBossGrade() {
  // At least one frame passes even when the time is already over, so UpdateUI() never sends the
  // request within its own call.
  do co_await NextFrame();
  while (Store().remainExtraBossResetTime() > 0);
  OnResetExtraBossGrade();
}

// Both the answer and the new time have to come, in any order.
void ExtraBossSearchInfoItem::OnResetExtraBossGrade() {
  // Without this limit, a boss that still counts as beaten after each answer would be asked about
  // without end.
  if (++m_RetryCount > 2) return;
  StopWaiting();
  m_WaitCount = 0;
  // The same method serves as listener and as success action, so m_WaitCount reaches 2 when both
  // have happened. It is set to zero before either is attached.
  TarnHandler::extraBossResetTimeDelegate.Add(this, &ExtraBossSearchInfoItem::OnExtraBossResetTime);
  const auto request = TarnHandler::doExtraBossCountReset();
  request->SetSuccessAction({this, &ExtraBossSearchInfoItem::OnExtraBossResetTime});
  StartRoutine(StopWaitingAfterFailure(request));
}

Routine ExtraBossSearchInfoItem::StopWaitingAfterFailure(Rec<QXRequest> request) {
  // After a failure the success action doesn't come and the count can't be completed by it, so the
  // listener is taken away here.
  co_await request->WaitForResponse();
  if (request->state() == QXRequest::State::Failure) StopWaiting();
}

void ExtraBossSearchInfoItem::OnExtraBossResetTime() {
  if (++m_WaitCount < 2) return;
  StopWaiting();
  UpdateUI();
}

void ExtraBossSearchInfoItem::StopWaiting() {
  TarnHandler::extraBossResetTimeDelegate.Remove(this,
                                                 &ExtraBossSearchInfoItem::OnExtraBossResetTime);
}

}  // namespace Tarn
