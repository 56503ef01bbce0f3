/*
 * Leads from the lobby into the town and decides whether the button wears a badge. A touch starts
 * a chain in which each step waits for the one before: the base, the raid log, the settling of an
 * open revenge, then the scene. The order matters, as the revenge check reads the store after both
 * answers are in.
 */
#include "town/BaseButtonItem.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/types/ServerError.h"
#include "engine/SceneData.h"
#include "records/TarnHallData.h"
#include "records/TarnPlantData.h"
#include "records/TarnPlantLogData.h"
#include "server/BattleRequests.h"
#include "server/TarnHandler.h"
#include "server/TownRequests.h"
#include "shell/BaseOperatorUnit.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/LockedContents.h"
#include "ui/QXText.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(BaseButtonItem, HANDLERS(OnClickBaseButton), IN(OnClickBaseButton, m_NotiObject),
           LABEL(OnClickBaseButton, LOBBY_MAIN_BASE), LOCKED(OnClickBaseButton, MOVE_TO_BASE),
           EXPLAINED_AS(OnClickBaseButton,
                        "Plants that make building material, research, and a workshop."))

bool BaseButtonItem::CheckNoti() const {
  const auto needsPlayer = [](const auto& plant) {
    return plant.second->isUpgradeComplete() || plant.second->isStorageFull();
  };
  // One reason is enough, and a single plant that is full or upgraded will do.
  return !Store().lootingLogs.empty() || Store().hall->IsComplete() ||
         std::ranges::any_of(Store().plants, needsPlayer) || Store().CheckCompleteResarch() ||
         Store().CheckCompleteWorkRoom();
}

void BaseButtonItem::OnClickBaseButton() {
  TarnHandler::doGetBase()->SetSuccessAction(Bound(this, [this] {
    // Asked for only after the base has arrived. If either request fails, the chain ends and the
    // scene is not loaded.
    TarnHandler::doRequestBaseRaidLog()->SetSuccessAction(
        {this, &BaseButtonItem::CheckRevengeRaid});
  }));
}
// A revenge that was begun and never finished counts as lost.
void BaseButtonItem::CheckRevengeRaid() {
  // With no open revenge there is nothing to report, and the scene loads at once.
  if (!Store().IsVaildRevengeRaidInfo()) return LoadBaseScene();
  TarnHandler::doResultRevengeRaid(false)
      ->SetSuccessAction({this, &BaseButtonItem::LoadBaseScene})
      ->SetFailureAction(Bound(this, [this](const std::string& error) {
        // A raid whose time has run out needs no result any more, so the player goes on into the
        // town. Other errors get the usual handling and stop the way in.
        if (error == ServerError::BASE_RAID_TIME_OVER)
          LoadBaseScene();
        else
          TarnHandler::DefaultRequestFailure(error);
      }));
}
void BaseButtonItem::LoadBaseScene() {
  BaseOperatorUnit::instance()->LoadLevel_Async(PlaySceneType::Base, false);
}

}  // namespace Tarn
