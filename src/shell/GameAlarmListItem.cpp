/*
 * Shows one phone notification as a row and flips its stored switch on a click, then redraws the
 * box from the stored value.
 */
#include "shell/GameAlarmListItem.h"

#include "data/NoticeTables.h"
#include "data/types/AppTypes.h"
#include "engine/SceneData.h"
#include "records/DeviceSaveManager.h"

namespace Tarn {

SCENE_DATA(GameAlarmListItem, FIELDS(m_TextName, m_CheckBox), BIND(m_CheckBox, OnClickCheckBox))

// Switched on until the player says otherwise.
static bool& IsOn(int32_t idPush) {
  auto& alerts = DeviceSaveManager::Inst()->gameSettingData->gameAlerts;
  // try_emplace leaves a stored false alone and adds true for an unknown id, so drawing a row can
  // already change the settings.
  return alerts.try_emplace(idPush, true).first.value();
}

void GameAlarmListItem::SetData(int32_t idPush) {
  auto row = Datatable::dtPushMsg[idPush];
  if (!row) return;
  m_IDPush = idPush;
  m_TextName->SetText(row->Title());
  UpdateUI();
}

// GATHER_COMPLETE alone can be switched.
void GameAlarmListItem::UpdateUI() {
  if (m_IDPush == SETTING_PUSH::GATHER_COMPLETE) return m_CheckBox->SetCheckBoxOn(IsOn(m_IDPush));
  m_CheckBox->SetDisable();
  m_TextName->SetColorType(ColorType::Disable);
}

void GameAlarmListItem::OnClickCheckBox() {
  if (m_IDPush != SETTING_PUSH::GATHER_COMPLETE) return;
  IsOn(m_IDPush) = !IsOn(m_IDPush);
  UpdateUI();
}

}  // namespace Tarn
