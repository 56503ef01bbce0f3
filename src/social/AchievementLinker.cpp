/*
 * Keeps the lobby's achievement button in step with the account and opens the panel on the fitting
 * tab. User data updates refresh the badge, and the showing of the exploration panel refreshes the
 * label. Both are also worked out once on creation, since the events tell only of later changes.
 */
#include "social/AchievementLinker.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "server/TarnHandler.h"
#include "ui/QXButton.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The label's own setter is switched off because CheckDugeon chooses between two texts.
SCENE_DATA(AchievementLinker, FIELDS(m_TextName, m_ObjectNoti), WITH(self, QXButton),
           BIND(self, OnClickBtnAchievement), LABEL(m_TextName, LOBBY_MAIN_ACHIEVEMENT),
           SET(m_TextName.UITextSetter.enabled, false))

void AchievementLinker::OnCreated() {
  TarnHandler::updateUserDelegate.Add(this, &AchievementLinker::OnUpdateUserData);
  if (auto panels = PanelManager::inst())
    panels->didShowPanelAction.Add(this, &AchievementLinker::OnDidShowPanel);
  CheckNoti();
  CheckDugeon();
}
void AchievementLinker::OnDestroyed() {
  // Each handler added in OnCreated is taken off again here, or the delegates would go on calling
  // a destroyed component.
  TarnHandler::updateUserDelegate.Remove(this, &AchievementLinker::OnUpdateUserData);
  if (auto panels = PanelManager::inst())
    panels->didShowPanelAction.Remove(this, &AchievementLinker::OnDidShowPanel);
}

void AchievementLinker::OnUpdateUserData(UserDataFlag updateFlag) {
  // The flags are a bit set, so an update of several kinds still counts if User is among them.
  if ((updateFlag & UserDataFlag::User) != UserDataFlag{}) CheckNoti();
}
void AchievementLinker::OnDidShowPanel(Rec<PanelData> panelData) {
  if (panelData->type == PanelType::ExplorationMain) CheckDugeon();
}

// One badge stands for both groups, 0 and 1: a single claimable step in either is enough.
void AchievementLinker::CheckNoti() {
  m_ObjectNoti->SetActive(
      Store().GetAchievementClearCount(0) + Store().GetAchievementClearCount(1) > 0);
}
void AchievementLinker::CheckDugeon() {
  m_TextName->SetText(Datatable::GetUIText(Store().IsCurrentDungeonSearch()
                                               ? UITextEnum::LOBBY_MAIN_DUNGEON_MISSION
                                               : UITextEnum::LOBBY_MAIN_ACHIEVEMENT));
}
void AchievementLinker::OnClickBtnAchievement() {
  // The bool becomes the tab's number: 1, the missions, during a dungeon search, otherwise 0.
  PanelManager::inst()->PushPanel(PanelType::Achievement, false,
                                  {int32_t{Store().IsCurrentDungeonSearch()}});
}

}  // namespace Tarn
