/*
 * Lists the attack or the defence log, one row for each battle, or a text when there is none.
 * InitUI() starts with Clear(), so it can be called again for the other tab.
 */
#include "pvp/UIPvpHistoryPageHandler.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "records/PvpLog.h"

namespace Tarn {

SCENE_DATA(UIPvpHistoryPageHandler, FIELDS(m_ScrollRect, m_PvpHistoryListItemPrefab, m_EmptyObject),
           IN(m_EmptyObject, m_TextEmpty))

void UIPvpHistoryPageHandler::Clear() {
  // The rows are cleared while this list still refers to them, before the scroll rect clears
  // itself.
  for (const auto& item : m_ListItem)
    if (item) item->Clear();
  m_ListItem.clear();
  m_ScrollRect->Clear();
}

void UIPvpHistoryPageHandler::InitUI(bool isAttackTab) {
  Clear();
  const auto& pvpLog = AccountDataStore::instance()->pvpLog;
  // Looking at the defences settles the revenge notice; the attack tab leaves it pending.
  if (!isAttackTab && pvpLog->CheckRevengeNoti()) pvpLog->SaveRevengeNotiTime();
  const auto& logs = isAttackTab ? pvpLog->battleLog : pvpLog->defenseLog;
  m_EmptyObject->SetActive(logs.empty());
  m_TextEmpty->SetText(Datatable::GetUIText(isAttackTab ? UITextEnum::PVP_NO_ATTACK_LOG
                                                        : UITextEnum::PVP_NO_DEFENSE_LOG));
  for (const auto& log : logs) {
    auto item = m_ScrollRect->GetReuseItem(m_PvpHistoryListItemPrefab);
    item->InitData(log, isAttackTab);
    m_ListItem.push_back(item);
  }
}

}  // namespace Tarn
