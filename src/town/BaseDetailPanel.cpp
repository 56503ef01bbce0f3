/*
 * Shows Tarns and towers on two pages beside one shared list. The list is borrowed from
 * GameObjectPool while the panel is shown, and its events are wired to the panel and to the two
 * page handlers. Show must fetch the list before it picks a page, and Hide undoes the wiring
 * before it gives the list back.
 */
#include "town/BaseDetailPanel.h"

#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "town/UIBaseDetailTarnPageHandler.h"
#include "town/UIBaseDetailTowerPageHandler.h"
#include "ui/HudManager.h"

namespace Tarn {

SCENE_DATA(BaseDetailPanel,
           FIELDS(m_TarnAndTowerListParentTransform, m_TarnAndTowerListPrefab, m_Objs_Page,
                  m_TarnPageHandler, m_TowerPageHandler),
           SET(m_Objs_Page, 2), ON(m_TarnPageHandler, m_Objs_Page[0]),
           ON(m_TowerPageHandler, m_Objs_Page[1]), HUD(BackButton, BaseResource, Crystal),
           SET(self.HudController.m_IDBuilding, BUILDING::TARNBUILDING))

void BaseDetailPanel::Show(const Args& values) {
  Init();
  // Forced, because m_CurrentPageType is already Tarn at the start and after Hide; otherwise
  // opening on Tarn would return early with no page set up.
  ChangePage(values.empty() ? TarnTowerTabType::Tarn : values[0].As<TarnTowerTabType>(), true);
  CompleteShowAnimation();
}
void BaseDetailPanel::Hide(const Args&) {
  m_CurrentPageType = TarnTowerTabType::Tarn;
  m_TarnPageHandler->Close();
  m_TowerPageHandler->Close();
  // The next Show gets a list from the pool again, so both pages must go through Init and open
  // their lists anew.
  m_isOpenedTarn = m_isOpenedTower = false;
  if (m_TarnAndTowerList) {
    // The pool may hand out this same list later. Callbacks left on it would then run twice, or
    // reach a panel that is closed.
    m_TarnAndTowerList->onChangeTab.Remove(this, &BaseDetailPanel::OnChangeTab);
    m_TarnAndTowerList->onClickTarnListItem.Remove(m_TarnPageHandler.get(),
                                                   &UIBaseDetailTarnPageHandler::OnClickListItem);
    m_TarnAndTowerList->onClickTowerListItem.Remove(m_TowerPageHandler.get(),
                                                    &UIBaseDetailTowerPageHandler::OnClickListItem);
    m_TarnAndTowerList->Close();
    GameObjectPool::Push(m_TarnAndTowerList->object());
  }
  // Emptied so that the next Init knows it has to fetch a list.
  m_TarnAndTowerList = {};
  CompleteHideAnimation();
}

void BaseDetailPanel::Init() {
  // A second Show without a Hide keeps the list, and so the callbacks are not added twice.
  if (m_TarnAndTowerList) return;
  m_TarnAndTowerList =
      GameObjectPool::Pop(m_TarnAndTowerListPrefab, m_TarnAndTowerListParentTransform);
  m_TarnAndTowerList->SetMode(TarnTowerSelectMode::Default);
  m_TarnAndTowerList->onChangeTab.Add(this, &BaseDetailPanel::OnChangeTab);
  m_TarnAndTowerList->onClickTarnListItem.Add(m_TarnPageHandler.get(),
                                              &UIBaseDetailTarnPageHandler::OnClickListItem);
  m_TarnAndTowerList->onClickTowerListItem.Add(m_TowerPageHandler.get(),
                                               &UIBaseDetailTowerPageHandler::OnClickListItem);
}

void BaseDetailPanel::ChangePage(TarnTowerTabType type, bool isForced) {
  if (type == m_CurrentPageType && !isForced) return;
  m_CurrentPageType = type;
  const bool isTarn = type == TarnTowerTabType::Tarn;
  // Page 0 is for Tarns and page 1 for towers; exactly one of them is active.
  m_Objs_Page.at(0)->SetActive(isTarn);
  m_Objs_Page.at(1)->SetActive(!isTarn);
  if (isTarn) {
    // exchange gives the old flag and sets it to true. The first visit gets false and runs Init,
    // later ones get true and only ReInit. As the flag is set beforehand, a tab event raised while
    // the list opens would also take the ReInit way.
    if (std::exchange(m_isOpenedTarn, true)) return m_TarnPageHandler->ReInit();
    m_TarnPageHandler->Init();
    m_TarnAndTowerList->OpenTarnList();
  } else {
    if (std::exchange(m_isOpenedTower, true)) return m_TowerPageHandler->ReInit();
    m_TowerPageHandler->Init();
    m_TarnAndTowerList->OpenTowerList();
  }
}

}  // namespace Tarn
