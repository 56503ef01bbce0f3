/*
 * Runs the defence page, where members place their Tarns and officers order and submit the line.
 * Enabling the page requests the guild data, and InitUI then builds one row per slot; UpdateUI
 * redraws message, buttons and rows from the stored battle data. The shown order is
 * saveTarnSlotDic, from slot number to user ID. Edit mode changes just this map, and
 * OnClickBtnModify sends it as a whole. Server changes go through Send, which reloads the order
 * and leaves edit mode on success.
 */
#include "guild/GuildBattleSubPageFormation.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/GuildLookup.h"
#include "engine/SceneData.h"
#include "guild/GuildRefresh.h"
#include "records/GuildBattleData.h"
#include "records/GuildData.h"
#include "server/GuildRequests.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "shop/GlobalSystemRewardMsgHandler.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/PanelManager.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildBattleSubPageFormation,
           FIELDS(m_EmptyObject, m_ActiveObject, m_StatusMessageText, m_ModifyModeObj, m_ScrollRect,
                  m_ModifyBtnObj, m_FreeSubmitButton, m_SubmitCostLinkerBtn,
                  m_CancelSummitButtonObj, m_GuildBattleTarnSlotListItemPrefab),
           IN(m_ModifyBtnObj, m_ModifyText, m_ModifyBtnEnableMarkObj),
           IN(m_CancelSummitButtonObj, m_ReOrganizeText),
           LABEL(m_FreeSubmitButton, BATTLE_TOWER_ORGANIZE_COMPLETE),
           LABEL(m_ModifyModeObj, BATTLE_TOWER_EDIT_MODE), UNDER(m_ActiveObject, *),
           BIND(m_ModifyBtnObj, OnClickBtnModify),
           BIND(m_FreeSubmitButton, OnClickBtnOrganizeComplete),
           BIND(m_SubmitCostLinkerBtn, OnClickBtnOrganizeComplete),
           BIND(m_CancelSummitButtonObj, OnClickBtnReOrganizeComplete),
           LABEL(m_SubmitCostLinkerBtn, BATTLE_TOWER_ORGANIZE_COMPLETE),
           EXPLAINED_AS(m_FreeSubmitButton, "Your guild joins the battle with this defence."),
           PAYS(m_SubmitCostLinkerBtn))

using Datatable::GetUIText;

// Needs guildBattleData to be there, so the page calls InitUI only after the guild data has
// arrived. The record is looked up at each call, so one that was replaced meanwhile is picked up.
static GuildBattleData& Battle() { return *Store().guildBattleData; }
static int32_t MinTarns() { return Datatable::settingData->GBTarnNumMin; }

// Who stands in the slot by the order that is shown.
static Rec<TarnSlot> ShownSlot(int32_t index) {
  // The index must be in the map; OnSelectSlot sees to that before it gets here. A user ID of 0
  // marks a slot that was emptied in edit mode.
  return Battle().GetTarnSlotByUidUser(Battle().saveTarnSlotDic.at(index));
}

void GuildBattleSubPageFormation::OnEnabled() {
  m_EmptyObject->SetActive(true);
  m_ActiveObject->SetActive(false);
  ShowAfter(TarnHandler::doGetGuildData(), Bound(this, [this] {
              m_EmptyObject->SetActive(false);
              m_ActiveObject->SetActive(true);
              InitUI();
            }));
}

void GuildBattleSubPageFormation::InitUI() {
  Battle().LoadTarnList();
  m_IsModifyMode = false;
  m_SelectedSlotIndex = -1;
  m_TarnSlotDic.clear();
  m_ScrollRect->Clear();
  // The slots are counted for the highest level, not the present one, so locked slots get a row
  // too.
  const auto highest = Datatable::dtGuildUpgrade[DatatableExtensions::GetMaxUpgradeLevel(
      Datatable::dtGuildBuilding[GUILD_BUILDING::BATTLE_TOWER])];
  // There are never fewer rows than slots in the battle data: with 10 in the table and 12 in the
  // data, 12 are made. A missing table row counts as 0.
  const int32_t slots = std::max(highest ? highest->BattleTowerSlot : 0,
                                 static_cast<int32_t>(Battle().tarnSlot.size()));
  for (int32_t i = 1; i <= slots; ++i) {
    const auto row = m_ScrollRect->GetReuseItem(m_GuildBattleTarnSlotListItemPrefab);
    row->SetData(i, {this, &GuildBattleSubPageFormation::OnSelectSlot},
                 {this, &GuildBattleSubPageFormation::OnRemoveSlot});
    m_TarnSlotDic[i] = row;
  }
  UpdateUI();
  // InitUI can run again while an older wait is going on, for instance after a failed request.
  // Stopping it first keeps a single routine waiting for the season.
  StopRoutine("FollowSeason");
  StartRoutine(FollowSeason());
}
// What can be done changes when a season begins or ends.
Routine GuildBattleSubPageFormation::FollowSeason() {
  const int64_t change = Datatable::GetNextGBChangeTime();
  // A time of 0 means that there is no change to wait for.
  if (change == 0) co_return;
  while (TarnHandler::serverTime() < change) co_await WaitRealSeconds(1);
  // This loads everything anew, and the InitUI that follows starts the wait for the next change.
  OnEnabled();
}

void GuildBattleSubPageFormation::UpdateUI() {
  UpdateStatusMessage();
  UpdateButtons();
  for (const auto& [index, row] : m_TarnSlotDic) row->UpdateUI(m_IsModifyMode);
}

// ----- what can be done now -----

static UITextEnum StatusForOfficers(bool isSeason, bool isPlaced) {
  using enum UITextEnum;
  // Once the line is placed, the number of Tarns no longer matters, so this comes first. A
  // brokenState above 0 means that the line has to be set up again.
  if (isPlaced)
    return Battle().brokenState > 0 ? BATTLE_TOWER_NEED_TO_REORGANIZE
                                    : BATTLE_TOWER_TARN_ON_DEFENSE;
  // Too few Tarns is told before a missing season, since more can be registered without one.
  if (Battle().GetTarnCount() < MinTarns()) return BATTLE_TOWER_REGISTER_MORE_TARN;
  return isSeason ? BATTLE_TOWER_COMPLETE_REGISTER_1 : BATTLE_TOWER_CAN_ORGANIZE_AFTER_SEASON_START;
}
static UITextEnum StatusForMembers(bool isSeason, bool isPlaced) {
  using enum UITextEnum;
  if (isPlaced)
    return Battle().brokenState > 0 ? BATTLE_TOWER_TARN_MASTER_NEED_TO_REGOGANIZE
                                    : BATTLE_TOWER_TARN_DEFENSE;
  // A retry of 1 or more means a further round, the same value that makes submitting cost coins in
  // UpdateButtons.
  const bool isAgain = isSeason && Battle().retry >= 1;
  if (Battle().CheckRegisterMySelf())
    return isAgain ? BATTLE_TOWER_AVAILABLE_EDIT_BEFORE_REORGANIZE
                   : BATTLE_TOWER_AVAILABLE_EDIT_SLOT;
  // Reached just by members without a Tarn in the line, who need an empty slot to join.
  if (Battle().GetSlotStatusCount(TarnSlotStatus::Empty) < 1)
    return BATTLE_TOWER_NOT_AVAILABLE_REGISTER_TARN;
  return isAgain ? BATTLE_TOWER_AVAILABLE_RE_REGISTER : BATTLE_TOWER_AVAILABLE_REGISTER_TARN;
}

void GuildBattleSubPageFormation::UpdateStatusMessage() {
  const bool isSeason = Datatable::GetCurrentGBSeason() >= 1;
  // Outside a season the placement is ignored here, so the message then speaks of registering.
  const bool isPlaced = isSeason && Battle().placement != 0;
  // Both functions take the same arguments, so the one that fits the player's rank is picked here
  // and called in the next line.
  const auto status = Store().guildData->IsMyselfOfficer() ? StatusForOfficers : StatusForMembers;
  m_StatusMessageText->SetText(GetUIText(status(isSeason, isPlaced), MinTarns()));
}

void GuildBattleSubPageFormation::UpdateButtons() {
  const int32_t alive = Battle().GetSlotStatusCount(TarnSlotStatus::Alive);
  const bool isOfficer = Store().guildData->IsMyselfOfficer();
  // The order can be edited by officers alone, with at least one living Tarn, and before the line
  // is placed.
  m_ModifyBtnObj->SetActive(isOfficer && alive >= 1 && Battle().placement == 0);
  m_ModifyBtnObj->SetTag(m_IsModifyMode ? "Expected" : "");
  m_ModifyBtnEnableMarkObj->SetActive(m_IsModifyMode);
  m_ModifyModeObj->SetActive(m_IsModifyMode);
  m_ModifyText->SetText(
      GetUIText(m_IsModifyMode ? UITextEnum::BATTLE_TOWER_END : UITextEnum::COMMON_EDIT));

  const bool isBroken = Battle().brokenState >= 1;
  // This button needs a broken line and isReady needs an unbroken one, so starting over and
  // submitting are never offered together.
  m_CancelSummitButtonObj->SetActive(isOfficer && isBroken);
  m_ReOrganizeText->SetText(GetUIText(UITextEnum::BATTLE_TOWER_REORGANIZE_START));

  // An order that is still being changed would be lost.
  const bool isReady = isOfficer && !m_IsModifyMode && !isBroken &&
                       Datatable::GetCurrentGBSeason() >= 1 && Battle().placement != 1 &&
                       alive >= MinTarns();
  // Of the two submit buttons at most one shows: the free one at retry 0, the one with a price
  // from 1 on.
  const bool isFree = Battle().retry < 1;
  m_FreeSubmitButton->SetActive(isReady && isFree);
  // The price is set even while the button stays hidden.
  m_SubmitCostLinkerBtn->SetEnoughCostType(PlayerDataFieldType::GuildCoin,
                                           Datatable::settingData->GBTarnSettingCost);
  m_SubmitCostLinkerBtn->object()->SetActive(isReady && !isFree);
}

// ----- slots -----

void GuildBattleSubPageFormation::OnSelectSlot(int32_t index) {
  if (!Battle().saveTarnSlotDic.contains(index)) return;  // locked
  // Edit mode comes before the checks of placement and owner, because here Tarns of other members
  // may be moved too.
  if (m_IsModifyMode) return MoveSlot(index);
  if (Battle().placement != 0) return;
  const auto slot = ShownSlot(index);
  const bool isEmpty = slot->GetSlotStatus() == TarnSlotStatus::Empty;
  // Without edit mode a player may open the own slot, or an empty one if no Tarn of theirs is
  // registered yet. Someone else's slot is refused.
  if (!isEmpty && !slot->IsMySlot()) return Say(UITextEnum::BATTLE_TOWER_CAN_EDIT_ONLY_MY_SLOT);
  if (isEmpty && Battle().CheckRegisterMySelf())
    return Say(UITextEnum::BATTLE_TOWER_CAN_NOT_REGISTER_MORE);
  PanelManager::inst()->PushPanel(PanelType::GuildBattleDefenseSetting, false, {index});
}

// The first touch chooses a Tarn, the second one where it goes; whoever is there changes places.
void GuildBattleSubPageFormation::MoveSlot(int32_t index) {
  // The choice is cleared at once, so each way out after a second touch leaves nothing selected.
  // Only a first touch on a filled slot sets it again.
  const int32_t selected = std::exchange(m_SelectedSlotIndex, -1);
  if (selected == -1) {
    if (ShownSlot(index)->GetSlotStatus() == TarnSlotStatus::Empty) return;
    m_SelectedSlotIndex = index;
    return m_TarnSlotDic.at(index)->SetSelect(true, true);
  }
  m_TarnSlotDic.at(selected)->SetSelect(false, true);
  // Touching the chosen slot again just takes the choice back.
  if (selected == index) return;
  auto& owners = Battle().saveTarnSlotDic;
  // User IDs change places, not Tarns. If slot 2 holds user 7 and slot 5 holds 0, then afterwards
  // 2 holds 0 and 5 holds 7, so a move to an empty slot needs no case of its own.
  std::swap(owners[selected], owners[index]);
  m_TarnSlotDic.at(index)->ShowChangeAnimation();
  UpdateUI();
}

void GuildBattleSubPageFormation::OnRemoveSlot(int32_t index) {
  // In edit mode a removal is a 0 in the local map and is sent along with the order. Otherwise the
  // player is asked first, and the server removes the Tarn by a request of its own.
  if (m_IsModifyMode) {
    Battle().saveTarnSlotDic[index] = 0;
    // The chosen slot may be the one just emptied, so the choice is dropped.
    m_SelectedSlotIndex = -1;
    return UpdateUI();
  }
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(UITextEnum::BATTLE_TOWER_REMOVE_TARN_NO_SLOT)
      ->SetClickOKButtonAction(
          Bound(this, [this, index] { Send(TarnHandler::doRemoveTarnInSlotSkill(index)); }));
}

void GuildBattleSubPageFormation::OnClickBtnModify() {
  // The same button starts and ends the editing. The mode isn't left here but in the success
  // action of Send, once the server has taken the order.
  if (m_IsModifyMode) return Send(TarnHandler::doModifyTarnOrderInSlot(Battle().saveTarnSlotDic));
  m_IsModifyMode = true;
  UpdateUI();
}

// ----- the whole defence -----

void GuildBattleSubPageFormation::OnClickBtnOrganizeComplete() {
  if (Battle().GetTarnCount() < MinTarns()) return;
  // Coins matter from the second round on; if they don't suffice, the button with the price
  // handles it and no question is asked.
  if (Battle().retry >= 1 && !m_SubmitCostLinkerBtn->IsEnoughCost())
    return m_SubmitCostLinkerBtn->DefaultNotEnoughAction();
  CheckEmptySlot();
}
void GuildBattleSubPageFormation::CheckEmptySlot() {
  // The first case that fits gives the question: an empty Tarn slot, then an empty tower slot,
  // then the plain one. With both kinds empty, just the Tarn slot is mentioned.
  const std::string question =
      Battle().GetSlotStatusCount(TarnSlotStatus::Empty) > 0
          ? GetUIText(UITextEnum::BATTLE_TOWER_HAVE_TARN_SLOT_THAT_IS_NOT_REGISTER)
      : Battle().HasEmptyTowerSlot()
          ? GetUIText(UITextEnum::BATTLE_TOWER_HAVE_TOWER_SLOT_THAT_IS_NOT_REGISTER)
          : Translate("Complete the defence?");
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(
          question + "\n" +
          Translate("After that the defence can't be changed until it falls or the season ends."))
      ->SetClickOKButtonAction({this, &GuildBattleSubPageFormation::CompleteOrganize});
}
void GuildBattleSubPageFormation::CompleteOrganize() {
  Send(TarnHandler::doCompleteOrganizeGuildBattle());
}
void GuildBattleSubPageFormation::OnClickBtnReOrganizeComplete() {
  Send(TarnHandler::doReOrganizeGuildBattle());
}

void GuildBattleSubPageFormation::Send(const Rec<QXRequest>& request) {
  request
      ->SetSuccessAction(Bound(this,
                               [this] {
                                 // The list is loaded before UpdateUI, which draws the rows from
                                 // it.
                                 Battle().LoadTarnList();
                                 m_IsModifyMode = false;
                                 m_SelectedSlotIndex = -1;
                                 UpdateUI();
                               }))
      ->SetFailureAction(Bound(this, [this](const std::string& error) {
        // InitUI is handed over as the step to follow. It loads the list again and ends edit mode,
        // so an order that was refused is dropped.
        RefreshGuildAfter(error, {this, &GuildBattleSubPageFormation::InitUI});
      }));
}

}  // namespace Tarn
