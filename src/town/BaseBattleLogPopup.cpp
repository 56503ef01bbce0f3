/*
 * Tells the player about raids on the town. BaseBattleAlertPopup shows the raids in the store's
 * lootingLogs with the resources lost to them, and clears those logs when it hides.
 * BaseBattleLogPopup lists the store's plantLogs, one BattleLogListItem for each. A touch on a
 * row's revenge button goes back to the popup as the raid's uid through onClickRevengeAction, and
 * the popup may ask the server first, then hides itself and opens the GameFormEdit panel with the
 * raid's epData.
 */
#include "town/BaseBattleLogPopup.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameTime.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/BuildingLookup.h"
#include "engine/SceneData.h"
#include "framework/SafeMath.h"
#include "records/TarnPlantLogData.h"
#include "server/QXRequest.h"
#include "server/TownRequests.h"
#include "ui/PanelManager.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// InitControls indexes the level, name and time texts by row number, so these lists need as many
// entries as m_LogListObject: 2 here.
SCENE_DATA(BaseBattleAlertPopup,
           FIELDS(m_Attackers, m_TextExtraUserCount, m_CostLinker, m_RewardPadding),
           IN(m_Attackers, m_LogListObject),
           IN(m_LogListObject, m_TextEnemyLv, m_TextEnemyName, m_TextTime),
           WITH(m_Attackers, ColumnLayout), SET(m_LogListObject, 2), SET(m_TextEnemyLv, 2),
           SET(m_TextEnemyName, 2), SET(m_TextTime, 2), SET(m_CostLinker, 3),
           HANDLERS(OnClickBtn_OK), LABEL(self, BASE_BATTLE_LOG_ALERT_TITLE),
           LABEL(OnClickBtn_OK, COMMON_OK), SET(m_IsPauseEventAction, true),
           HEADING(m_TextEnemyLv, COMMON_MASTER_LEVEL),
           HEADING(m_CostLinker.m_Text_Cost, BASE_BATTLE_LOG_LOST_REWARD))
SCENE_DATA(BattleLogListItem,
           FIELDS(m_ImageBG, m_ImagePlant, m_TextResult, m_TextPlantName, m_TextEnemyLv,
                  m_TextEnemyNickName, m_TextTime, m_TextLootingPercent, m_LostCostLinker,
                  m_ImageRevengeButton, m_TableSpriteSet, m_BaseSpriteSet),
           IN(m_ImageRevengeButton, m_ImageRevengeText),
           BIND(m_ImageRevengeButton, OnClickRevengeButton),
           HEADING(m_TextEnemyLv, COMMON_MASTER_LEVEL),
           HEADING(m_TextLootingPercent, BASE_BATTLE_LOG_LOOTING_RATE),
           HEADING(m_LostCostLinker.m_Text_Cost, BASE_BATTLE_LOG_LOST_REWARD),
           SET(self.rect, "topleft 900x140"))
SCENE_DATA(BaseBattleLogPopup, FIELDS(m_ScrollRect, m_ListItemPrefab), HANDLERS(OnClickClose),
           LABEL(self, BASE_BATTLE_LOG_ICON), LABEL(OnClickClose, COMMON_CLOSE))

using Datatable::GetUIText;

// ----- BaseBattleAlertPopup -----

void BaseBattleAlertPopup::OnCreated() {
  // The x positions are taken once, before ShowLosses moves anything. It adds its offsets to these
  // and not to the current positions, or the counters would drift further with each showing.
  Super::OnCreated();
  for (const auto& cost : m_CostLinker)
    m_CostPositions.push_back(cost->object()->localPosition().x);
}
void BaseBattleAlertPopup::Show(const Args& values) {
  Super::Show(values);
  InitControls();
  AccountHooks::CheckTrigger(EVENT_TRIGGER::BASE_BE_ATTACKED);
  CompleteShowAnimation();
}
void BaseBattleAlertPopup::Hide(const Args& values) {
  // The same logs feed BaseButtonItem::CheckNoti, so once they are cleared they no longer light
  // the badge in the lobby.
  Store().ClearLootingLogData();
  CompleteHideAnimation();
}

void BaseBattleAlertPopup::InitControls() {
  // The logs have the keys of their raids: the first ones by key are shown.
  std::vector<std::pair<int64_t, Rec<TarnPlantLogData>>> raids(Store().lootingLogs.begin(),
                                                               Store().lootingLogs.end());
  // Sorted by key, ascending. With raids 7, 3 and 5 and two rows, 3 and 5 are shown and 7 is only
  // counted.
  std::ranges::stable_sort(raids, {}, [](auto& raid) { return raid.first; });
  const size_t rows = m_LogListObject.size();
  for (size_t i = 0; i < rows; ++i) {
    // Set for used and unused rows alike, as a row may still be on or off from an earlier showing.
    m_LogListObject[i]->SetActive(i < raids.size());
    if (i >= raids.size()) continue;
    const auto& log = *raids[i].second;
    m_TextEnemyLv[i]->SetText(std::to_string(log.enemyLevel));
    m_TextEnemyName[i]->SetText(log.GetEnemyNickname());
    m_TextTime[i]->SetText(Util::GetBeforeTimeString(log.raidStartTime));
  }
  // Five raids on two rows give an extra count of 3. The sizes are unsigned, so the subtraction is
  // done only when there are more raids than rows. Otherwise the text is emptied, which also
  // removes a count from an earlier showing.
  m_TextExtraUserCount->SetText(
      raids.size() > rows
          ? GetUIText(UITextEnum::BASE_BATTLE_LOG_EXTRA_USER_COUNT, raids.size() - rows)
          : "");
  ShowLosses();
}

// Those that there are, close together.
void BaseBattleAlertPopup::ShowLosses() {
  // Expects an entry for each counter, in the order of m_CostLinker.
  const auto losses = Store().GetLootingReward();
  // The offset grows more negative with each counter shown. With a padding of 20 and a first
  // counter 100 wide, the first is moved by -20 and the second by -20 - (100 + 20) = -140, each
  // from its own position in the layout. A resource that was not lost is skipped and leaves the
  // offset as it is.
  float offset = -m_RewardPadding;
  for (size_t i = 0; i < m_CostLinker.size(); ++i) {
    const auto& cost = m_CostLinker[i];
    const Ref<SceneObject> object = cost->object();
    object->SetActive(losses.at(i).lost);
    if (!losses.at(i).lost) continue;
    // Counter 0 stands for RESOURCE 1, hence the i + 1. The value is set before GetWidth is read
    // below, so that the width belongs to the new number.
    cost->SetCostTypeAndValue(To<RESOURCE>(i + 1), losses[i].count);
    const Vector3 at = object->localPosition();
    object->SetLocalPosition({m_CostPositions[i] + offset, at.y, at.z});
    offset -= cost->GetWidth() + m_RewardPadding;
  }
}

// ----- BattleLogListItem -----

void BattleLogListItem::SetData(const Rec<TarnPlantLogData>& logData) {
  constexpr int32_t kBeforeFirstPlant = 10229;
  // Kept for OnClickRevengeButton, which needs the raid long after this call. Rows are reused, so
  // whatever is set here has to be set for both outcomes, or a row would keep the look of its
  // former raid.
  m_LogData = logData;
  const auto& log = *logData;
  m_TextPlantName->SetText(Datatable::GetBuildingName(log.idPlant));
  m_TextEnemyLv->SetText(std::to_string(log.enemyLevel));
  m_TextEnemyNickName->SetText(log.GetEnemyNickname());
  m_TextTime->SetText(Util::GetBeforeTimeString(log.raidStartTime));
  // Sprite ids follow the plant ids: plant 1 has sprite 10229 + 1 = 10230. A new plant needs its
  // sprite at the matching id.
  m_ImagePlant->SetSprite(
      m_BaseSpriteSet->GetSprite(To<SpriteType>(kBeforeFirstPlant + log.idPlant)));
  m_LostCostLinker->SetCostTypeAndValue(log.idResource(), log.reward);
  const bool isHeld = log.isSuccessDefense();
  m_TextResult->SetText(
      GetUIText(isHeld ? UITextEnum::BATTLE_RESULT_VICTORY : UITextEnum::BATTLE_RESULT_DEFEAT));
  // A raid that was held off took nothing and leaves nothing to avenge, so both the loss and the
  // button are hidden.
  m_LostCostLinker->object()->SetActive(!isHeld);
  m_ImageRevengeButton->object()->SetActive(!isHeld);
  m_ImageBG->SetSprite(m_TableSpriteSet->GetSprite(isHeld ? SpriteType::Laboratory_Background_2
                                                          : SpriteType::Laboratory_Background_0));
  if (!isHeld) SetRevengeButton(log);
  // hpPercent is a fraction: 0.5 is shown as 50%.
  m_TextLootingPercent->SetText(std::to_string(ZU::Util::Truncate(log.hpPercent * 100)) + "%");
}

void BattleLogListItem::SetRevengeButton(const TarnPlantLogData& log) {
  using enum UITextEnum;
  // Gray is only a look. The button can still be touched, and OnClickRevengeButton then says why
  // there is no revenge.
  QXExtensions::SetGrayScale(m_ImageRevengeButton, log.isRevenge() || log.isRevengeBattle());
  const auto caption = [&] {
    // isRevengeBattle is tested before isRevenge, and so it wins when both hold.
    // OnClickRevengeButton tests in the same order, which keeps caption and message in agreement;
    // change them together.
    if (log.isRevengeBattle())
      return log.isSuccessDefense() ? BASE_BATTLE_LOG_REVENGE_DEFENSE_SUCCESS
                                    : BASE_BATTLE_LOG_REVENGE_DEFENSE_FAIL;
    if (log.isRevenge())
      return log.isSuccessRevenge() ? BASE_BATTLE_LOG_REVENGE_SUCCESS
                                    : BASE_BATTLE_LOG_REVENGE_FAIL;
    return BASE_BATTLE_LOG_REVENGE_NORMAL;
  };
  m_ImageRevengeText->SetText(GetUIText(caption()));
}

void BattleLogListItem::OnClickRevengeButton() {
  using enum UITextEnum;
  if (m_LogData->isRevengeBattle())
    AccountHooks::ShowMessage(GetUIText(BASE_BATTLE_LOG_ALREADY_REVENGE_BATTLE_MESSAGE));
  else if (m_LogData->isRevenge())
    AccountHooks::ShowMessage(GetUIText(BASE_BATTLE_LOG_ALREADY_REVENGE_MESSAGE));
  else
    onClickRevengeAction(m_LogData->uidBaseRaid);
}

// ----- BaseBattleLogPopup -----

void BaseBattleLogPopup::Show(const Args& values) {
  Super::Show(values);
  UpdateControls();
  CompleteShowAnimation();
}
void BaseBattleLogPopup::Hide(const Args& values) {
  // Gives up the rows on closing; UpdateControls builds them anew from the store at the next Show.
  m_ScrollRect->Clear();
  CompleteHideAnimation();
}

void BaseBattleLogPopup::UpdateControls() {
  // Cleared first, since AddRange adds to what the list holds and a second call would show raids
  // twice.
  m_ScrollRect->Clear();
  std::vector<int64_t> keys;
  for (const auto& [uid, log] : Store().plantLogs) keys.push_back(uid);
  // Descending, so the highest uid comes first: 3, 9, 5 become 9, 5, 3.
  std::ranges::sort(keys, std::greater());
  // The lambda borrows the local keys, so AddRange must be done with it before UpdateControls
  // returns.
  m_ScrollRect->AddRange(static_cast<int32_t>(keys.size()), [&](int32_t i) {
    const auto item = m_ScrollRect->GetReuseItem(
        m_ListItemPrefab, [this](Ref<BattleLogListItem> made) { InitBattleLogListItem(made); });
    item->SetData(Store().plantLogs.at(keys[static_cast<size_t>(i)]));
    return item;
  });
}
void BaseBattleLogPopup::InitBattleLogListItem(const Ref<BattleLogListItem>& item) {
  // Assigned and not added, so that setting it again on the same row cannot make one touch count
  // twice.
  item->onClickRevengeAction = {this, &BaseBattleLogPopup::OnClickRevengeButton};
}

void BaseBattleLogPopup::OnClickRevengeButton(int64_t uidBaseRaid) {
  // If the store already has the revenge info of this raid, the panel opens without a request.
  // Otherwise it opens only once the server has agreed; on failure this popup stays as it is.
  if (Store().IsUpdateRevengeRaidInfo(uidBaseRaid)) return MoveGameFormEditPanel(uidBaseRaid);
  TarnHandler::doRequestRevengeRaid(uidBaseRaid)->SetSuccessAction(Bound(this, [this, uidBaseRaid] {
    MoveGameFormEditPanel(uidBaseRaid);
  }));
}
void BaseBattleLogPopup::MoveGameFormEditPanel(int64_t uidBaseRaid) {
  // Looked up again by uid, as the logs may have changed while the request was under way. If the
  // raid is gone, nothing happens and the popup stays open, because the check comes before the
  // hiding.
  const auto log = Store().plantLogs.Get(uidBaseRaid);
  if (!log) return;
  HideNoArgument();
  PanelManager::inst()->PushPanel(PanelType::GameFormEdit, false, {log->epData, Vector3(0)});
}

}  // namespace Tarn
