/*
 * Shows the selected tower beside the list and raises its level. The page listens to the account's
 * tower records and refreshes its sub page while it is active in the scene. The sub page keeps the
 * tower, shows its texts and next costs, and sends the level-up, after a popup if resources are
 * short.
 */
#include "town/UIBaseDetailTowerPageHandler.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "data/character/GrowthTables.h"
#include "engine/SceneData.h"
#include "records/TarnTowerData.h"
#include "server/QXRequest.h"
#include "server/TownRequests.h"
#include "town/ShowCosts.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {

SCENE_DATA(UIBaseDetailTowerPageHandler, SET(m_SubPageHandlers, 1),
           KIND(m_SubPageHandlers, UITowerSubPageHandler), SET(m_TabButtonGroup, nullptr),
           SET(m_SubTabNotiObjs, 0))
SCENE_DATA(UITowerSubPageHandler,
           FIELDS(m_DescText, m_SkillCooltimeText, m_LevelUpBtnGrayScaleGroup),
           IN(m_LevelUpBtnObj, m_LevelUpCosts), SET(m_LevelUpCosts, 3),
           ON(m_LevelUpCosts[0], m_LevelUpCost), ON(m_LevelUpBtnGrayScaleGroup, m_LevelUpBtnObj))

// ----- UIBaseDetailTowerPageHandler -----

void UIBaseDetailTowerPageHandler::OnCreated() {
  AccountDataStore::instance()->towers.updateDelegate.Add(
      this, &UIBaseDetailTowerPageHandler::UpdateTowerData);
}
void UIBaseDetailTowerPageHandler::UpdateTowerData(int32_t, Rec<TarnTowerData>) {
  if (object()->ActiveInScene()) UpdateSubPageData();
}
void UIBaseDetailTowerPageHandler::OnClickListItem(Ref<TowerListItem> item) {
  if (object()->ActiveInScene()) OnSelectItem(item);
}

// ----- UITowerSubPageHandler -----

void UITowerSubPageHandler::SetData(const Ref<TowerListItem>& item) {
  // Stored before the base call, so that a refresh made by the base would already read the new
  // tower.
  m_Tower = item;
  Super::SetData(item);
}
void UITowerSubPageHandler::UpdateControls() {
  // The lines below read through m_Tower, so without a tower they must not run.
  if (!m_Tower) return ResetControls();
  Super::UpdateControls();
  m_DescText->SetText(m_Tower->GetDesc());
  m_SkillCooltimeText->SetText(m_Tower->GetCooltimeString());
  if (!m_Tower->Tower()->isLocked) CheckLevelUp(*m_Tower->Tower());
}
void UITowerSubPageHandler::CheckLevelUp(const TarnTowerData& tower) {
  // Costs are filed under the level to be reached: a tower at level 3 reads row 4. Without such a
  // row nothing is changed here.
  const auto next = Datatable::dtTowerUpCost[tower.level + 1];
  if (!next) return;
  ShowCosts(m_LevelUpCosts, *next, true);
  // Gray means that the hall is too low, and OnClickBtn_LevelUp reads this same state as its
  // check.
  m_LevelUpBtnGrayScaleGroup->SetActive(PlayerDataStore::PlayerData.HallLv < next->EnableHallLevel);
}

void UITowerSubPageHandler::OnClickBtn_LevelUp() {
  if (m_LevelUpBtnGrayScaleGroup->active()) return Say(UITextEnum::COMMON_HALL_LEVEL_LACK);
  ResourceList costs;
  bool isEnough = true;
  // Stops at the first hidden cost, so the ones in use must stand at the front.
  for (const auto& cost : m_LevelUpCosts) {
    if (!cost->object()->active()) break;
    costs.emplace_back(cost->GetCostType(), cost->GetCostValue());
    isEnough &= cost->IsEnoughCost();
  }
  const auto levelUp = [this](int32_t isCash) {
    TarnHandler::doLevelUpTower(m_Tower->GetID(), isCash)
        ->SetSuccessAction({this, &UITowerSubPageHandler::DoLevelUpResult});
  };
  // 0 pays with the resources at hand; 1 goes out only after the player has agreed in the popup.
  if (isEnough) return levelUp(0);
  SystemPopupManager::Inst()
      ->ShowTwobuttonCostRewardPopup(UITextEnum::PURCHASE_NEEDED_RESOURCE, costs)
      ->SetClickOKButtonAction(Bound(this, [levelUp] { levelUp(1); }));
}

}  // namespace Tarn
