/*
 * Shows a character beside a tabbed list of formations. Show draws the character first, then fills
 * the list; a touched tab hands its formation type to the page handler, which does the listing.
 * The tab to return to is read from the tab group, so the panel holds no selection of its own.
 */
#include "pvp/GameFormSettingPanel.h"

#include "engine/SceneData.h"
#include "heroes/CharacterDetailViewItem.h"
#include "pvp/GameFormSettingPageHandler.h"
#include "ui/HudManager.h"
#include "ui/TabButtonGroup.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GameFormSettingPanel, FIELDS(m_CharacterDetailViewItem, m_TabButtonGroup, m_Handler),
           SET(m_TabButtonGroup.rect, "top 60"), HUD(BackButton),
           SET(self.HudController.m_TitleTextEnum, UITextEnum::GAMEFORMSETTING_TITLE),
           TABS(m_TabButtonGroup, GAMEFORMSETTING_TAB1, GAMEFORMSETTING_TAB2, GAMEFORMSETTING_TAB3))

void GameFormSettingPanel::Show(const Args& /*values*/) {
  m_CharacterDetailViewItem->Show(CHAR_ID, false);
  UpdateUI();
  CompleteShowAnimation();
}
void GameFormSettingPanel::Hide(const Args& /*values*/) {
  m_CharacterDetailViewItem->HideAndRelease();
  CompleteHideAnimation();
}

void GameFormSettingPanel::UpdateUI() {
  const int32_t selected = m_TabButtonGroup->SelectedIndex();
  // An index of -1 means that no tab has been chosen yet, so the tabs are set up and the first is
  // touched. Later showings only fill the chosen tab again.
  if (selected != -1) return OnClickTabButton(selected);
  m_TabButtonGroup->Init({this, &GameFormSettingPanel::OnClickTabButton})->OnTouchTabButton(0);
}

void GameFormSettingPanel::OnClickTabButton(int32_t index) {
  switch (To<TabType>(index)) {
    case TabType::Deck5:
      return m_Handler->SetData(GameFormType::Deck5);
    case TabType::Deck10:
      return m_Handler->SetData(GameFormType::Deck10);
    case TabType::Pvp:
      return m_Handler->SetData(GameFormType::Pvp);
  }
}

}  // namespace Tarn
