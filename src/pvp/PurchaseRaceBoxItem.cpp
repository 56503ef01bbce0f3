/*
 * Draws one chest slot from the account's store and sends the player's choices to the server.
 * UpdateUI reads the slot's record anew and derives from its grade, start time and completion
 * which buttons and texts appear. The buttons send requests whose success leads back to a redraw,
 * after a reward popup where a chest was opened. SetData has to come before the buttons are used,
 * since it supplies the slot id and the page's callback.
 */
#include "pvp/PurchaseRaceBoxItem.h"

#include "account/AccountDataStore.h"
#include "data/GameTime.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/types/PurchaseTypes.h"
#include "data/types/SpecialItemID.h"
#include "engine/SceneData.h"
#include "framework/LogFormat.h"
#include "records/TarnRaceBattleChestData.h"
#include "server/CompetitionRequests.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "shop/RewardResultPopup.h"
#include "ui/GlobalPopupManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/LookupBehaviours.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The sprite keys are the grades that UpdateUI passes to GetSprite, so a chest of grade 1 shows
// IconTreasureBox_0 and one of grade 4 shows IconTreasureBox_3.
SCENE_DATA(PurchaseRaceBoxItem, FIELDS(m_EmptyObject, m_NotEmptyObject, m_RewardResultPopupPrefab),
           IN(m_NotEmptyObject, m_BoxImage, levelText, m_GaugeObject, m_NotStartObject,
              deleteButton, m_InstantlyCompleteObject, m_BoxOpenObject),
           IN(m_GaugeObject, m_RemainTimeText, m_CompleteText),
           IN(m_NotStartObject, m_OpenTotalTimeText, m_StartButton),
           IN(m_InstantlyCompleteObject, OnClickBtn_InstantlyComplete),
           IN(OnClickBtn_InstantlyComplete, m_InstantlyCompleteCostLinker),
           IN(m_BoxOpenObject, OnClickBtn_Open), WITH(m_BoxImage, IntegerSpriteBehaviour),
           SET(m_BoxImage.IntegerSpriteBehaviour.integerSprites, {{1, "IconTreasureBox_0"},
                                                                  {2, "IconTreasureBox_1"},
                                                                  {3, "IconTreasureBox_2"},
                                                                  {4, "IconTreasureBox_3"}}),
           WITH(OnClickBtn_InstantlyComplete, MaxResourceObserver),
           WITH(OnClickBtn_Open, MaxResourceObserver), BIND(m_StartButton, OnClickBtn_Start),
           BIND(deleteButton, OnRemoveButtonClick), SET(self.rect, "topleft 300x400"),
           LABEL(deleteButton, Delete), LABEL(OnClickBtn_Open, PURCHASE_RACE_BOX_OPEN),
           EXPECTED(OnClickBtn_Open),
           LABEL(OnClickBtn_InstantlyComplete, COMMON_COMPLETE_INSTANTLY),
           LABEL(m_StartButton, AUTO_EXPLORATION_START_POPUP_START), LABEL(m_EmptyObject, "Empty"),
           HEADING(m_OpenTotalTimeText, "Opens in"),
           HEADING(m_RemainTimeText.m_Text_Time, COMMON_REMAINTIME),
           EXPLAINED_AS(self, "Won in race battles. It opens some time after you start it."))

void PurchaseRaceBoxItem::OnCreated() {
  // When the countdown runs out the slot works out its state again, without waiting for a touch.
  m_RemainTimeText->timeEndAction = {this, &PurchaseRaceBoxItem::UpdateUI};
}

Ref<PurchaseRaceBoxItem> PurchaseRaceBoxItem::SetData(int32_t idSlot, Action<> updateCB) {
  m_IDSlot = idSlot;
  m_UpdateCB = std::move(updateCB);
  UpdateUI();
  return this;
}

void PurchaseRaceBoxItem::UpdateUI() {
  const auto chest = Store().raceBattleChest.Get(m_IDSlot);
  // Without a record the slot keeps what it drew before, and the stored chest and grade stay as
  // they were.
  if (!chest) return LogWarning(ZU::Util::LogFormat("not contain key m_IDSlot : ", m_IDSlot));
  RaceBattleChest = chest;
  m_Grade = chest->grade;
  // An empty slot still has a record, with a grade below 1.
  m_EmptyObject->SetActive(m_Grade < 1);
  m_NotEmptyObject->SetActive(m_Grade > 0);
  // These two are reset before the early return, because the slot may have shown a chest that was
  // counting down. Otherwise an emptied slot would keep the callback that recalculates the cost.
  m_InstantlyCompleteObject->SetActive(false);
  m_RemainTimeText->onUpdateAction = {};
  if (m_Grade < 1) return;

  // A start time of 0 marks a chest that is still waiting. Together the two flags tell apart a
  // waiting, an opening and a finished chest.
  const bool isComplete = chest->isComplete(), isStarted = chest->startTime != 0;
  m_BoxImage->SetSprite(m_BoxImage->object()->Get<IntegerSpriteBehaviour>()->GetSprite(m_Grade));
  m_BoxOpenObject->SetActive(isComplete);
  m_CompleteText->object()->SetActive(isComplete);
  m_RemainTimeText->object()->SetActive(!isComplete);
  m_OpenTotalTimeText->SetText(Datatable::GetUIText(
      UITextEnum::COMMON_FORMAT_TIME_HH, chest->openTotalHour(), m_OpenTotalTimeText->fontSize()));
  // A waiting chest takes the second branch as well, but its countdown isn't seen, because the
  // gauge object that holds it is hidden below.
  if (isComplete)
    m_RemainTimeText->SetGaugeFillAmount(1, true);
  else
    m_RemainTimeText->SetServerEndTime(chest->startTime, chest->endTime);

  m_NotStartObject->SetActive(!isStarted);
  m_GaugeObject->SetActive(isStarted);
  // The price depends on the server time, so it is set at once and then recalculated with each
  // update of the countdown.
  if (isStarted && !isComplete) {
    m_InstantlyCompleteObject->SetActive(true);
    UpdateInstantlyCompleteCost();
    m_RemainTimeText->onUpdateAction = {this, &PurchaseRaceBoxItem::UpdateInstantlyCompleteCost};
  }
  // Start and delete exclude each other. While the store allows a start, a waiting chest offers
  // that; once another chest is opening and no further start is allowed, the waiting one offers
  // delete instead.
  const bool isStartable = Store().IsEnableStartRaceBattleChest();
  m_StartButton->object()->SetActive(isStartable);
  deleteButton->object()->SetActive(!isStartable && !isStarted && !isComplete);
  levelText->SetText(Datatable::GetUIText(UITextEnum::SETTING_USER_LEVEL, chest->level));
}

// Needs the chest that UpdateUI has stored. The result is kept in a field, so a click checks and
// asks for the amount that was last put on the button.
void PurchaseRaceBoxItem::UpdateInstantlyCompleteCost() {
  m_InstantlyCompleteCost =
      Util::GetCompleteCost(TarnHandler::serverTime(), RaceBattleChest->endTime,
                            Datatable::settingData->InstantCompleteCostOnRaceBattle);
  m_InstantlyCompleteCostLinker->SetEnoughCostType(PlayerDataFieldType::Cash,
                                                   m_InstantlyCompleteCost);
}

// ----- buttons -----

void PurchaseRaceBoxItem::Update() {
  UpdateUI();
  // The page's callback comes last, because it clears and refills the list that this item belongs
  // to.
  m_UpdateCB();
}
// The redraw is handed to the popup instead of being run here, so the slot isn't refreshed
// directly by the answer to the request.
void PurchaseRaceBoxItem::ShowReward(int32_t grade) {
  GlobalPopupManager::Inst()
      ->ShowPopup(m_RewardResultPopupPrefab, {RewardResultPopupType::RaceBox, grade})
      ->SetShowPopupAction({this, &PurchaseRaceBoxItem::Update});
}

void PurchaseRaceBoxItem::OnClickBtn_Start() {
  TarnHandler::doStartRaceBattleChest(m_IDSlot)->SetSuccessAction(
      {this, &PurchaseRaceBoxItem::Update});
}
void PurchaseRaceBoxItem::OnClickBtn_InstantlyComplete() {
  // If there isn't enough cash, no confirmation is asked for and no request is sent.
  if (!Store().CheckEnoughCostType(PlayerDataFieldType::Cash, m_InstantlyCompleteCost, true))
    return;
  SystemPopupManager::Inst()
      ->ShowTwoButtonCostPopup(UITextEnum::COMMON_COMPLETE_INSTANTLY_ALERT,
                               PlayerDataFieldType::Cash, m_InstantlyCompleteCost)
      ->SetClickOKButtonAction(Bound(this, [this] {
        // The grade is copied when the request is sent, since a redraw before the answer could
        // change m_Grade. The chest itself is only finished after the player has confirmed the
        // cost.
        TarnHandler::doInstantlyRaceBattleChest(m_IDSlot)->SetSuccessAction(
            Bound(this, [this, grade = m_Grade] { ShowReward(grade); }));
      }));
}
void PurchaseRaceBoxItem::OnClickBtn_Open() {
  // Here too the grade is copied beforehand: once the chest is taken, the slot may read as empty,
  // and the reward popup still needs the old grade.
  TarnHandler::doTakeRaceBattleChest(m_IDSlot)->SetSuccessAction(
      Bound(this, [this, grade = m_Grade] { ShowReward(grade); }));
}
void PurchaseRaceBoxItem::OnRemoveButtonClick() {
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(UITextEnum::DeleteConfirmation)
      ->SetClickOKButtonAction(Bound(this, [this] {
        // The request waits for the confirmation; its success redraws this slot from the store.
        TarnHandler::doRemoveRaceBattleChest(m_IDSlot)->SetSuccessAction(
            {this, &PurchaseRaceBoxItem::UpdateUI});
      }));
}

std::optional<CheckedItem> PurchaseRaceBoxItem::OnNeedCheckItem() {
  return CheckedItem{SpecialItemID::Ethereum, 0};
}

}  // namespace Tarn
