/*
 * Shows one logged battle from the player's point of view and starts a revenge from it. InitData
 * stores the log that the other methods read, so it has to come first; UpdateData then fills both
 * hero lists and the result for the attack or the defence tab. A revenge runs as a chain of
 * callbacks: a click renews the season info, a running season lets the request go out, and its
 * success opens the GameFormEdit panel.
 */
#include "pvp/PvpHistoryListItem.h"

#include <cstdlib>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameLabels.h"
#include "data/GameTime.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/types/ServerError.h"
#include "engine/SceneData.h"
#include "records/DeviceSaveManager.h"
#include "records/PvpLog.h"
#include "records/PvpSeasonInfo.h"
#include "records/TarnEPData.h"
#include "server/CompetitionRequests.h"
#include "server/QXRequest.h"
#include "ui/PanelManager.h"
#include "ui/QXExtensions.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(PvpHistoryListItem,
           FIELDS(m_HeroListAtk, m_HeroListDfc, m_TextResult, m_TextPoint, m_TextTime,
                  m_CostLinkerReward, m_RevengeButton, m_ImageRevengeButton),
           IN(m_RevengeButton, m_TextRevenge, m_RevengeNoti),
           BIND(m_RevengeButton, OnClickBtnRevenge), ON(m_ImageRevengeButton, m_RevengeButton),
           HEADING(m_TextPoint, PVP_POINT))

void PvpHistoryListItem::InitData(const Rec<PvpUserLog>& log, bool isAttackTab) {
  m_PvpUserLog = log;
  UpdateData(isAttackTab);
}
void PvpHistoryListItem::Clear() {
  m_HeroListAtk->Clear();
  m_HeroListDfc->Clear();
}

void PvpHistoryListItem::UpdateData(bool isAttackTab) {
  const PvpUserLog& log = *m_PvpUserLog;
  // pvpResult is told from the attacker's side: 1 means that the attacker won, so the defence tab
  // turns it round for the player.
  const bool attackerWon = log.pvpResult == 1;
  m_HeroListAtk->UpdateData(true, m_PvpUserLog, isAttackTab, attackerWon);
  m_HeroListDfc->UpdateData(false, m_PvpUserLog, !isAttackTab, !attackerWon);
  // All three are off by default, as the item may have shown another log before; only ShowDefence
  // switches them on again.
  m_RevengeButton->SetActive(false);
  m_RevengeNoti->SetActive(false);
  m_CostLinkerReward->object()->SetActive(false);
  if (isAttackTab) {
    ShowResult(attackerWon, log.point);
  } else {
    ShowDefence(attackerWon);
    // A defence without calcFlag is shown with 0 points, whatever the log's point says.
    ShowResult(!attackerWon, log.calcFlag ? log.point : 0);
  }
  m_TextTime->SetText(Util::GetBeforeTimeString(log.time));
}

void PvpHistoryListItem::ShowDefence(bool isLost) {
  const PvpUserLog& log = *m_PvpUserLog;
  const bool isRevenged = isLost && log.clear == 1;
  m_TextRevenge->SetText(Datatable::GetUIText(isRevenged
                                                  ? UITextEnum::BASE_BATTLE_LOG_REVENGE_SUCCESS
                                                  : UITextEnum::BASE_BATTLE_LOG_REVENGE_NORMAL));
  QXExtensions::SetGrayScale(m_ImageRevengeButton, isRevenged);
  if (isLost) {
    m_RevengeButton->SetActive(Store().IsExistArea(Datatable::settingData->PvpDefenseEnableArea));
    // The notice needs a start other than 1 and an id not yet stored on this device;
    // MoveGameFormEditPanel stores it.
    m_RevengeNoti->SetActive(log.start != 1 &&
                             !DeviceSaveManager::Inst()->CheckPvpRevengeLog(log._id));
  } else {
    m_CostLinkerReward->object()->SetActive(true);
    m_CostLinkerReward->SetCostTypeAndValue(PlayerDataFieldType::Gold,
                                            Datatable::settingData->PvpDefenseGoldBase);
  }
}

void PvpHistoryListItem::ShowResult(bool isWin, int32_t point) {
  const ColorType color = isWin ? ColorType::Up : ColorType::Down;
  // The sign comes from the result alone, so that of the stored value is dropped: a defeat with
  // -12 or with 12 reads "- 12".
  m_TextPoint->SetText((isWin ? "+ " : "- ") + Util::ConvertToPriceMark(std::abs(point)));
  m_TextPoint->SetColorType(color);
  m_TextResult->SetText(Datatable::GetUIText(isWin ? UITextEnum::BATTLE_RESULT_VICTORY
                                                   : UITextEnum::BATTLE_RESULT_DEFEAT));
  m_TextResult->SetColorType(color);
}

// ----- revenge -----

void PvpHistoryListItem::OnClickBtnRevenge() {
  if (m_PvpUserLog->clear == 1) return Say(UITextEnum::BASE_BATTLE_LOG_ALREADY_REVENGE_MESSAGE);
  // The season is checked in the callback, after the renewal, since the info held until then may
  // be out of date.
  Store().pvpSeasonInfo->Renew({this, &PvpHistoryListItem::RequestRevenge});
}
void PvpHistoryListItem::RequestRevenge() {
  if (Store().pvpSeasonInfo->IsOnPvpSeason())
    TarnHandler::doRequestRevengePvpHero(m_PvpUserLog->_id)
        ->SetSuccessAction({this, &PvpHistoryListItem::MoveGameFormEditPanel});
  else
    SystemPopupManager::Inst()->ShowOneButtonPopup(
        Datatable::GetServerErrorText(ServerError::PVP_HERO_SUMMARY));
}

void PvpHistoryListItem::MoveGameFormEditPanel() {
  DeviceSaveManager::Inst()->AddPvpRevengeLogList(m_PvpUserLog->_id);
  PanelManager::inst()->PushPanel(
      PanelType::GameFormEdit, false,
      {Store().GetPvpDefenseLog(m_PvpUserLog->_id)->epData, Vector3(0)});
}

}  // namespace Tarn
