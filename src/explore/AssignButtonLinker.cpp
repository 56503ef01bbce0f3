/*
 * Keeps a button and its badge in step with the heroes out on gather jobs. A routine counts them,
 * updates the look and sleeps until the next job ends; a user update with the Gather flag starts
 * it afresh. A click relies on the count made last.
 */
#include "explore/AssignButtonLinker.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "records/TarnHeroData.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"
#include "ui/PanelManager.h"
#include "ui/QXExtensions.h"

namespace Tarn {

SCENE_DATA(AssignButtonLinker,
           FIELDS(m_AssignInfoButton, m_ButtonNameText, m_NotiIconObject, m_CanvasGroup),
           IN(m_NotiIconObject, m_NotiCountText), ON(m_AssignInfoButton, self),
           ON(m_CanvasGroup, self), BIND(m_AssignInfoButton, OnClickAssignButton))

void AssignButtonLinker::OnEnabled() {
  TarnHandler::updateUserDelegate.Add(this, &AssignButtonLinker::UpdateUserData);
  StartRoutine(CheckAssignInfo());
}
void AssignButtonLinker::OnDisabled() {
  TarnHandler::updateUserDelegate.Remove(this, &AssignButtonLinker::UpdateUserData);
}
void AssignButtonLinker::UpdateUserData(UserDataFlag updateFlag) {
  if (!HasFlag(updateFlag, UserDataFlag::Gather)) return;
  // The sleeping routine waits for an end time that may be outdated. It is stopped by name, so the
  // string must match the name of the routine.
  StopRoutine("CheckAssignInfo");
  StartRoutine(CheckAssignInfo());
}

Routine AssignButtonLinker::CheckAssignInfo() {
  for (;;) {
    const int64_t next = CheckRemainTime();
    SetButtonState(m_DispathCount > 0);
    SetNotiIcon(m_CompleteCount);
    // Also ends with no jobs at all, 0 == 0. Going on would mean waiting for INT64_MAX.
    if (m_CompleteCount == m_DispathCount) co_return;
    co_await TarnHandler::WaitForServerTime(next);
  }
}
int64_t AssignButtonLinker::CheckRemainTime() {
  m_DispathCount = m_CompleteCount = 0;
  // Stays at the maximum unless a job is unfinished; with jobs ending at 500 and 300 it becomes
  // 300.
  int64_t next = INT64_MAX;
  for (const auto& [id, hero] : AccountDataStore::instance()->heroes) {
    if (!hero->isGatherDispatch()) continue;
    ++m_DispathCount;
    if (hero->isGatherComplete())
      ++m_CompleteCount;
    else
      next = std::min(next, hero->gatherEndTime());
  }
  return next;
}

void AssignButtonLinker::SetButtonState(bool isEnable) {
  QXExtensions::SetGrayScale(m_AssignInfoButton->image(), !isEnable);
  // Only the look changes: the dimmed button still takes clicks, to say that nobody is out.
  m_CanvasGroup->SetAlpha(isEnable ? 1 : 0.5f);
  m_ButtonNameText->SetColor(isEnable ? Color(1) : Color(0.5f, 0.5f, 0.5f, 1));
}
void AssignButtonLinker::SetNotiIcon(int32_t completeCount) {
  m_NotiIconObject->SetActive(completeCount > 0);
  m_NotiCountText->SetText(completeCount > 0 ? std::to_string(completeCount) : "");
}
void AssignButtonLinker::OnClickAssignButton() {
  if (m_DispathCount == 0)
    Say(UITextEnum::GATHER_EMPTY);
  else
    PanelManager::inst()->PushPanel(PanelType::Gather);
}

}  // namespace Tarn
