/*
 * Reports achievement steps that arrive with a user data update, each in a popup found by name,
 * and puts up timed notices when a caller asks for one.
 */
#include "ui/SystemOverlayPopupManager.h"

#include "account/AccountDataStore.h"
#include "engine/SceneData.h"
#include "server/TarnHandler.h"
#include "ui/UIHooks.h"

namespace Tarn {

SCENE_DATA(SystemOverlayPopupManager, FIELDS(m_TickerInfoPopupPrefab), SET(m_Depth, 30))

void SystemOverlayPopupManager::OnCreated() {
  Super::OnCreated();
  TarnHandler::updateUserDelegate.Add(this, &SystemOverlayPopupManager::OnUpdateUserData);
}

// Reports each new step of an achievement once. The last one of several is the one that is seen.
void SystemOverlayPopupManager::OnUpdateUserData(UserDataFlag updateUserDataflag) {
  // Before login nothing is shown or marked, so a step met too early stays new for a later update.
  if (!UIHooks::isLogined()) return;
  auto account = AccountDataStore::instance();
  for (int32_t id : account->GetAchievementClearList()) {
    if (!account->IsNewAchievementEffect(id)) continue;
    ShowPopupByName("AchievementReportPopup", {id});
    // Storing the level just reported is what keeps the next update from reporting the same step
    // again.
    account->achievementEffect.Set(id, account->GetAchievementClearLevel(id));
  }
}

Ref<TickerInfoPopup> SystemOverlayPopupManager::ShowTickerPopup(int64_t idNotice, std::string desc,
                                                                float disappearTime) {
  return ShowPopup(m_TickerInfoPopupPrefab, {idNotice, std::move(desc), disappearTime});
}

}  // namespace Tarn
