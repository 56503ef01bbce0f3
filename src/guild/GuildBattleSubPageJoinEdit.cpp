/*
 * Shows a guild the targets it may attack and the defence of the selected one. InitUI loads the
 * target list if a season is running and the guild's own defence is placed; LoadTarget then
 * settles on a guild and fetches its detail, and UpdateUI draws the page from the shared store.
 * The selection is kept as an id, while the store holds the detail of a single guild, so its gid
 * is compared with the selection before the detail is used. Both countdowns and a removal lead
 * back to InitUI.
 */
#include "guild/GuildBattleSubPageJoinEdit.h"

#include "account/AccountDataStore.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/GuildLookup.h"
#include "engine/SceneData.h"
#include "guild/GuildRefresh.h"
#include "records/GuildBattleData.h"
#include "records/GuildData.h"
#include "records/TarnEPData.h"
#include "server/GuildRequests.h"
#include "server/QXRequest.h"
#include "ui/PanelManager.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildBattleSubPageJoinEdit,
           FIELDS(m_EmptyObject, m_ActiveObject, m_SeasonStartText, m_TopInfoText,
                  m_TargetGuildScrollRect, m_RemoveModeObj, m_RightEmptyObject, m_EnemyGuildInfo,
                  m_FormEditButton, m_SeasonInfoObject, m_CoinText, m_TotalCoinText,
                  m_GuildBattleTargetListItemPrefab),
           IN(m_RemoveModeObj, m_RemoveModeText, m_RemoveEnableMarkObj),
           IN(m_RightEmptyObject, m_UpperInfoText, m_RightInfoText),
           IN(m_SeasonInfoObject, m_TimeLeftText, m_AttackCountText, m_DefenseCountText,
              m_DestoryCountText, m_MemberText),
           LABEL(m_FormEditButton, BATTLE_TOWER_ATTACK_GAMEFORMEDIT), UNDER(m_ActiveObject, *),
           BIND(m_RemoveModeObj, OnClickBtnDeleteMode), BIND(m_FormEditButton, OnClickBtnFormEdit),
           HEADING(m_TimeLeftText.m_Text_Time, COMMON_REMAINTIME),
           HEADING(m_AttackCountText, BATTLE_TOWER_LOG_TAB_ATTACK),
           HEADING(m_DefenseCountText, BATTLE_TOWER_LOG_TAB_DEFENSE),
           HEADING(m_DestoryCountText, BATTLE_TOWER_DEFENSE_CLEAR),
           HEADING(m_MemberText, "Members in battle"))

using Datatable::GetUIText;

// Remove mode ends whenever the page is enabled. The guild is fetched first only in a season with
// placement other than 1; otherwise InitUI can start at once.
void GuildBattleSubPageJoinEdit::OnEnabled() {
  m_IsRemoveMode = false;
  if (Datatable::GetCurrentGBSeason() < 1 || Store().guildBattleData->placement == 1)
    return InitUI();
  // An officer may have completed the defence since the guild was loaded.
  m_EmptyObject->SetActive(true);
  m_ActiveObject->SetActive(false);
  ShowAfter(TarnHandler::doGetGuildData(), {this, &GuildBattleSubPageJoinEdit::InitUI});
}

// ----- loading -----

// After a refusal the page shows what it knows: another guild may still be chosen.
void GuildBattleSubPageJoinEdit::Send(const Rec<QXRequest>& request, Action<> onSuccess) {
  request->SetSuccessAction(std::move(onSuccess))
      ->SetFailureAction(Bound(this, [this](const std::string& error) {
        // UpdateUI swaps the loading object for the page before the error is passed on, with
        // InitUI as the way to load again.
        UpdateUI();
        RefreshGuildAfter(error, {this, &GuildBattleSubPageJoinEdit::InitUI});
      }));
}

void GuildBattleSubPageJoinEdit::InitUI() {
  m_EmptyObject->SetActive(true);
  m_ActiveObject->SetActive(false);
  // Without a season or a placed defence there is no list to ask for, so an empty one counts as
  // known. Otherwise the flag stays false until LoadTarget runs, also when the request is refused.
  m_IsListKnown = Datatable::GetCurrentGBSeason() < 1 || Store().guildBattleData->placement != 1;
  if (!m_IsListKnown) {
    Send(TarnHandler::doGetTargetGuildList(), {this, &GuildBattleSubPageJoinEdit::LoadTarget});
  } else {
    // This branch requests no list, so whatever an earlier load left in the store has to go before
    // drawing.
    Store().guildBattleTargetDic.Clear();
    UpdateUI();
  }
}

// An id without an entry in the store gives false, so a selection that has since been removed may
// be passed in.
static bool IsAlive(const std::string& idGuild) {
  const auto target = Store().guildBattleTargetDic.Get(idGuild);
  return target && target->liveSlotCount > 0;
}
// The slot that has to be beaten next; 0 as long as nothing is known of the guild's defence.
static int32_t DefenderOf(const std::string& idGuild) {
  // The number of living slots is also the number of the slot to beat: with 3 alive it is slot 3,
  // and after its defeat slot 2. The gid has to match because the stored detail may still be that
  // of another guild, and a count without an entry in tarnSlot gives 0 as well.
  const auto& target = *Store().targetGuildBattleData;
  const int32_t alive = target.GetSlotStatusCount(TarnSlotStatus::Alive);
  return target.gid == idGuild && target.tarnSlot.contains(alive) ? alive : 0;
}
// The chosen guild stays chosen while it stands, after a battle with it, too; otherwise it is the
// oldest one's turn.
void GuildBattleSubPageJoinEdit::LoadTarget() {
  m_IsListKnown = true;
  // Between the present choice and the oldest guild comes the one whose detail is still in the
  // store. It brings back the last guild loaded when this page has no living selection of its own.
  if (!IsAlive(m_IdSelectedGuild)) m_IdSelectedGuild = Store().targetGuildBattleData->gid;
  if (!IsAlive(m_IdSelectedGuild)) {
    const auto targets = GuildBattleTarget::GetTargetGuildListOrderBy();
    m_IdSelectedGuild = targets.empty() ? "" : targets.front().first;
  }
  // The front of the list may be beaten too, or the list empty. Then no detail is requested and
  // the page is drawn with what the store has.
  if (!IsAlive(m_IdSelectedGuild)) return UpdateUI();
  Send(TarnHandler::doGetTargetGuildDetailInfo(m_IdSelectedGuild),
       {this, &GuildBattleSubPageJoinEdit::UpdateUI});
}

// ----- showing -----

void GuildBattleSubPageJoinEdit::UpdateUI() {
  // A countdown that is over would end again when it is shown.
  m_TimeLeftText->timeEndAction = m_SeasonStartText->timeEndAction = {};
  m_ActiveObject->SetActive(true);
  m_EmptyObject->SetActive(false);
  // The rows are held both here and in the scroll rect, so the two are emptied together.
  m_TargetTarnList.clear();
  m_TargetGuildScrollRect->Clear();
  const bool isSeason = Datatable::GetCurrentGBSeason() > 0;
  m_SeasonInfoObject->SetActive(isSeason);
  m_TopInfoText->object()->SetActive(isSeason);
  m_SeasonStartText->object()->SetActive(false);
  // ShowTargets returns early on an empty list and ShowOffSeason does not touch these parts, so
  // they start hidden and are switched on only where they apply.
  for (const auto& part : {m_RemoveModeObj, m_RightEmptyObject, m_FormEditButton})
    part->SetActive(false);
  if (isSeason)
    ShowSeason();
  else
    ShowOffSeason();
  m_CoinText->SetText(
      GetUIText(UITextEnum::BATTLE_TOWER_GUILD_COIN_PLUS, Store().guildBattleData->coin));
  m_TotalCoinText->SetText(
      GetUIText(UITextEnum::BATTLE_TOWER_GUILD_COIN_TOTAL, Store().guildData->coin));
}

void GuildBattleSubPageJoinEdit::ShowOffSeason() {
  // A change time of 0 means there is nothing to count down to: the off-season message appears and
  // the countdown stays hidden, as UpdateUI left it.
  const int64_t change = Datatable::GetNextGBChangeTime();
  m_EnemyGuildInfo->SetEmptyMode(change ? "" : GetUIText(UITextEnum::BATTLE_TOWER_OFF_SEASON_MSG));
  if (!change) return;
  m_SeasonStartText->object()->SetActive(true);
  m_SeasonStartText->SetTextFormat(GetUIText(
      Datatable::GetGBCalculateSeasonID() > 0 ? UITextEnum::BATTLE_TOWER_CALCULATE_REMAIN_TIME_INFO
                                              : UITextEnum::BATTLE_TOWER_COMING_SOON_MSG));
  // When the time is up the guild is fetched anew, because InitUI decides by its placement whether
  // to ask for targets.
  m_SeasonStartText->timeEndAction = Bound(this, [this] {
    ShowAfter(TarnHandler::doGetGuildData(), {this, &GuildBattleSubPageJoinEdit::InitUI});
  });
  m_SeasonStartText->SetServerEndTime(change);
}

void GuildBattleSubPageJoinEdit::ShowSeason() {
  ShowTargets(Store().guildData->IsMyselfOfficer());
  ShowCounts();
  // UpdateUI has cleared this action, so each drawing sets it again. At the end of the season
  // InitUI reads the season anew and, once none is running, clears the targets and shows the
  // off-season side.
  m_TimeLeftText->timeEndAction = {this, &GuildBattleSubPageJoinEdit::InitUI};
  m_TimeLeftText->SetServerEndTime(Datatable::GetCurrentGBSeasonEndTime());
}

// The texts are set before the early return because an empty page needs them too. The rows, the
// mode button and the battle button need at least one target.
void GuildBattleSubPageJoinEdit::ShowTargets(bool isOfficer) {
  const auto targets = GuildBattleTarget::GetTargetGuildListOrderBy();
  const auto& battle = *Store().guildBattleData;
  // Who has no defence can't attack.
  const auto text =
      GetUIText(battle.brokenState == 0 ? UITextEnum::BATTLE_TOWER_ATTACK_GUILD_MSG
                : isOfficer             ? UITextEnum::BATTLE_TOWER_NEED_TO_REORGANIZE
                                        : UITextEnum::BATTLE_TOWER_TARN_MASTER_NEED_TO_REGOGANIZE);
  m_UpperInfoText->SetText(text);
  // The same sentence has two places: m_UpperInfoText lies inside m_RightEmptyObject and serves
  // the empty list, m_TopInfoText serves a list with rows.
  m_TopInfoText->SetText(targets.empty() ? "" : text);
  // After a refused request an empty list proves nothing, so the hint waits until the list is
  // known.
  m_RightEmptyObject->SetActive(targets.empty() && m_IsListKnown);
  m_RightInfoText->SetText(GetUIText(battle.placement == 1
                                         ? UITextEnum::BATTLE_TOWER_NO_SHARED_TARN
                                         : UITextEnum::BATTLE_TOWER_ORGANIZE_MSG));
  if (targets.empty()) return m_EnemyGuildInfo->SetData("", false);

  // The selected guild may have been removed, or never chosen; the front of the list then takes
  // its place.
  if (!Store().guildBattleTargetDic.contains(m_IdSelectedGuild))
    m_IdSelectedGuild = targets.front().first;
  for (const auto& [id, target] : targets) {
    const auto row = m_TargetGuildScrollRect->GetReuseItem(m_GuildBattleTargetListItemPrefab);
    // The order matters: UpdateUI looks up the id that SetData stores, and SetData also clears the
    // selection mark, so SetSelect has to follow it.
    row->SetData(id, {this, &GuildBattleSubPageJoinEdit::OnSelectTargetGuild});
    row->UpdateUI(m_IsRemoveMode);
    row->SetSelect(id == m_IdSelectedGuild);
    m_TargetTarnList[id] = row;
  }
  m_RemoveModeObj->SetActive(isOfficer);
  m_RemoveEnableMarkObj->SetActive(m_IsRemoveMode);
  m_RemoveModeText->SetText(
      GetUIText(m_IsRemoveMode ? UITextEnum::BATTLE_TOWER_END : UITextEnum::COMMON_EDIT));
  const bool isAlive = IsAlive(m_IdSelectedGuild);
  // A living target is not enough. While the stored detail belongs to another guild, DefenderOf
  // gives 0 and the button stays hidden, because OnClickBtnFormEdit would have no defender to pass
  // on.
  m_FormEditButton->SetActive(battle.placement == 1 && battle.brokenState == 0 && isAlive &&
                              DefenderOf(m_IdSelectedGuild) > 0);
  m_EnemyGuildInfo->SetData(m_IdSelectedGuild, !isAlive);
}

void GuildBattleSubPageJoinEdit::ShowCounts() {
  const auto& battle = *Store().guildBattleData;
  m_AttackCountText->SetText(GetUIText(UITextEnum::BATTLE_TOWER_COUNT_UNIT, battle.attack));
  m_DefenseCountText->SetText(GetUIText(UITextEnum::BATTLE_TOWER_COUNT_UNIT, battle.defense));
  m_DestoryCountText->SetText(
      GetUIText(UITextEnum::COMMON_GUILD_NAME_FORMAT, battle.succBrokenGuild));
  // The size of attackMember is set against the whole guild: 4 entries in a guild of 20 are passed
  // as 4 and 20.
  m_MemberText->SetText(GetUIText(UITextEnum::BATTLE_TOWER_CURRENT_MAX_MEMBER,
                                  battle.attackMember.size(), Store().guildData->memberCount()));
}

// ----- targets -----

void GuildBattleSubPageJoinEdit::OnSelectTargetGuild(std::string idGuild) {
  // In remove mode a tap on a row asks for its removal and leaves the selection as it is.
  if (m_IsRemoveMode) return AskToRemove(idGuild);
  // The selection moves inside the callback. If a request is needed, it changes only after
  // success, and a refusal redraws the page with the former guild still selected.
  const Action<> show = Bound(this, [this, idGuild] {
    m_IdSelectedGuild = idGuild;
    UpdateUI();
  });
  // No request is made for a guild whose detail is already on show, nor for a beaten one, which
  // has no living slot to attack.
  const bool isShown =
      idGuild == m_IdSelectedGuild && idGuild == Store().targetGuildBattleData->gid;
  if (isShown || !IsAlive(idGuild)) return show();
  Send(TarnHandler::doGetTargetGuildDetailInfo(idGuild), show);
}

void GuildBattleSubPageJoinEdit::OnClickBtnDeleteMode() {
  m_IsRemoveMode = !m_IsRemoveMode;
  UpdateUI();
}
void GuildBattleSubPageJoinEdit::AskToRemove(const std::string& idGuild) {
  const auto target = Store().guildBattleTargetDic.at(idGuild);
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(GetUIText(UITextEnum::BATTLE_TOWER_REMOVE_TARGET_GUILD, target->name))
      ->SetClickOKButtonAction(Bound(this, [this, idGuild] {
        // The request waits for the animation to complete, so the row is not rebuilt by InitUI
        // while it still plays.
        m_TargetTarnList.at(idGuild)->DoRemoveAnimation(
            Bound(this, [this, idGuild] { Remove(idGuild); }));
      }));
}
void GuildBattleSubPageJoinEdit::Remove(const std::string& idGuild) {
  Send(TarnHandler::doDeleteShareTargetGuild(idGuild), Bound(this, [this, idGuild] {
         // The entry is dropped here before the list is loaded again, so the guild stays gone from
         // the store even if that next request is refused.
         Store().guildBattleTargetDic.Remove(idGuild);
         InitUI();
       }));
}

// Pushes the panel with the defender's data, and does nothing if DefenderOf gives 0.
void GuildBattleSubPageJoinEdit::OnClickBtnFormEdit() {
  if (const int32_t defender = DefenderOf(m_IdSelectedGuild))
    PanelManager::inst()->PushPanel(
        PanelType::GameFormEdit, false,
        {Store().targetGuildBattleData->GetEpData(defender), Vector3(0)});
}

}  // namespace Tarn
