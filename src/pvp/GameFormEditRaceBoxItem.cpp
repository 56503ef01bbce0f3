/*
 * Counts the filled chests in raceBattleChest and shows the count, its colour and one of three
 * faces: empty, normal or complete. SetData does the whole refresh and, while no chest is
 * complete, starts a routine that switches to the complete face once the earliest end time has
 * passed. A click opens the purchase panel.
 */
#include "pvp/GameFormEditRaceBoxItem.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "records/TarnRaceBattleChestData.h"
#include "server/ServerTime.h"
#include "shop/PurchasePanel.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GameFormEditRaceBoxItem,
           FIELDS(m_EmptyObject, m_NormalObject, m_CompleteObject, m_BoxCountText),
           HANDLERS(OnClickBtn), UNDER(OnClickBtn, *), SET(self.rect, "topleft 160x120"),
           HEADING(m_BoxCountText, PURCHASE_RACE_BOX_TITLE))

void GameFormEditRaceBoxItem::OnCreated() { m_OriginalCounTextColor = m_BoxCountText->color(); }

void GameFormEditRaceBoxItem::SetData() {
  object()->SetActive(true);
  const auto& chests = AccountDataStore::instance()->raceBattleChest;
  size_t count = 0;
  bool isComplete = false;
  m_ClosestEndTime = INT64_MAX;
  for (const auto& [idSlot, chest] : chests) {
    // A grade below 1 counts as an empty slot, which is still part of the total: three graded
    // chests in four slots read 3 / 4.
    if (chest->grade < 1) continue;
    ++count;
    isComplete = isComplete || chest->isComplete();
    // An endTime of 0 would otherwise win the minimum and end the wait at once.
    if (chest->endTime != 0) m_ClosestEndTime = std::min(m_ClosestEndTime, chest->endTime);
  }

  m_BoxCountText->SetText(ZU::Util::StringFormat("{0} / {1}", count, chests.size()));
  // Zero is tested first, so an empty map, 0 / 0, is coloured as empty and not as full.
  if (count == 0)
    QXExtensions::SetGameColor(m_BoxCountText, ColorType::Empty);
  else if (count < chests.size())
    m_BoxCountText->SetColor(m_OriginalCounTextColor);
  else
    QXExtensions::SetGameColor(m_BoxCountText, ColorType::Caution);
  m_EmptyObject->SetActive(count == 0);
  m_CompleteObject->SetActive(isComplete);
  m_NormalObject->SetActive(count != 0 && !isComplete);

  // Ends the wait of an earlier SetData, so that two never run side by side.
  StopRoutine("WaitTimeEnd");
  if (!isComplete && m_ClosestEndTime != INT64_MAX) StartRoutine(WaitTimeEnd());
}

Routine GameFormEditRaceBoxItem::WaitTimeEnd() {
  while (TarnHandler::serverTime() <= m_ClosestEndTime) co_await WaitRealSeconds(1);
  OnTimeEnd();
}
void GameFormEditRaceBoxItem::OnTimeEnd() {
  m_CompleteObject->SetActive(true);
  m_EmptyObject->SetActive(false);
  m_NormalObject->SetActive(false);
}

void GameFormEditRaceBoxItem::OnClickBtn() { PurchasePanel::Show(PURCHASE_LINK::BATTLE); }

}  // namespace Tarn
