// The start button: checks, the start request of each kind of battle, the way to the battle scene.
#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameRules.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/GuildLookup.h"
#include "data/types/PopupAlias.h"
#include "data/types/ServerError.h"
#include "data/types/SpecialItemID.h"
#include "explore/AutoExplorationManager.h"
#include "framework/Fields.h"
#include "framework/Json.h"
#include "pvp/Formation.h"
#include "pvp/GameFormEditGatherInfoItem.h"
#include "pvp/GameFormEditPanel.h"
#include "records/DeviceSaveManager.h"
#include "records/PvpSeasonInfo.h"
#include "records/TarnBaseData.h"
#include "records/TarnEPBaseRaidData.h"
#include "records/TarnEPData.h"
#include "records/TarnEPPVPData.h"
#include "records/TarnHeroData.h"
#include "records/TarnPlantData.h"
#include "records/TarnRewardData.h"
#include "records/WorldBossRecords.h"
#include "server/BattleRequests.h"
#include "server/ExplorationRequests.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "shell/BaseOperatorUnit.h"
#include "shell/SoundManager.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {

// Gathering sends a single hero and needs no formation, so it skips the checks, the saving and the
// cost question that a battle goes through.
void GameFormEditPanel::OnClickStartBattle() {
  if (m_EventPoint->isGather())
    ClickStartGather();
  else
    ClickStartBattle();
}

std::vector<CheckedItem> GameFormEditPanel::OnNeedCheckItems() {
  if (!isValidForm || !isUsableHero) return {};  // nobody can go: that is told first
  switch (m_EventPoint->Category()) {
    case EP_CATEGORY::STAGE_MONSTER:
    case EP_CATEGORY::STAGE_BOSS:
    case EP_CATEGORY::PVP_BASE_BATTLE:
    case EP_CATEGORY::PVP_HERO_BATTLE:
    case EP_CATEGORY::PVP_BASE_REVENGE:
    case EP_CATEGORY::PVP_HERO_REVENGE:
    case EP_CATEGORY::RACE_BATTLE:
    case EP_CATEGORY::STAGE_EXTRABOSS:
    case EP_CATEGORY::STAGE_DUNGEON_TARGET:
      return {{SpecialItemID::Gold}, {SpecialItemID::Cash}, {SpecialItemID::Ether}};
    default:
      return {};
  }
}

void GameFormEditPanel::ClickStartGather() {
  const auto& hero = m_GatherInfoItem->data();
  // Without a chosen hero the request below would read idHero through a null pointer.
  if (!hero) return Say(UITextEnum::COMMON_SELECT_HERO);
  TarnHandler::doSuccGatherEp(m_EventPoint->idSearch, m_EventPoint->epNum, hero->idHero)
      ->SetSuccessAction(Bound(this, [this] {
        // Runs only on success, so a refused request leaves the panel open for another choice.
        ClosePanel();
        AccountHooks::CheckTrigger(EVENT_TRIGGER::GATHERING);
      }));
}

// ----- before a battle -----

void GameFormEditPanel::ClickStartBattle() {
  if (!isValidForm) return Say(UITextEnum::COMMON_SELECT_HERO);
  if (const auto hero = FindUnusableHero()) return Formation::TellUnusable(hero);
  if (isBattleCost && !m_StartInstantCost->IsEnoughCost())
    return m_StartInstantCost->DefaultNotEnoughAction();
  CheckGameFormAndBattle();
}

// A complete formation goes straight on. An incomplete one waits for OK, and until then neither
// the formation nor the battle record is written, so cancelling leaves the stored data as it was.
void GameFormEditPanel::CheckGameFormAndBattle() {
  if (!IsIncomplete()) return SaveAndCheckBattle();
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(UITextEnum::GAMEFORMEDIT_INCOMPLETE_ALERT)
      ->SetHarmless()
      ->SetClickOKButtonAction({this, &GameFormEditPanel::SaveAndCheckBattle})
      ->SetAlias(PopupAlias::IncompleteForm);
}

// Saving comes before the cost question and before any request, because MoveNext only loads the
// scene and writes nothing itself. A declined price or a refused start therefore still leaves the
// new formation and record on the device.
void GameFormEditPanel::SaveAndCheckBattle() {
  Save();
  CheckCostBattle();
}
void GameFormEditPanel::Save() {
  SaveInStageData();
  // The battle takes the player's own choice once the run has ended.
  m_IsAutoForm = m_IsAutoForm && AutoExplorationManager::IsPlaying();
  SaveDeck();
}

// The second question, asked only when the battle has a price. It follows the one about the
// incomplete formation, so a player may have to answer both before StartBattle runs.
void GameFormEditPanel::CheckCostBattle() {
  if (!isBattleCost) return StartBattle();
  SystemPopupManager::Inst()
      ->ShowTwoButtonCostPopup(UITextEnum::GAMEFORMEDIT_WORLDBOSS_USE_CASH, battleCostItemID,
                               battleCostValue)
      ->SetClickOKButtonAction({this, &GameFormEditPanel::StartBattle});
}

// ----- the record that the battle scene reads -----

void GameFormEditPanel::SaveInStageData() {
  DeviceSaveManager::Inst()->SaveInStageData(ZU::Util::JsonEncode2(GetStageInfoData()));
}
// Tells the scene which battle to play. Ordinary cards are found by search and episode number,
// revenges by the UID of their log entry or raid, and a guild battle carries its type alone.
// Fields that a case doesn't set keep their defaults, so a reader has to look at Type first.
InStageInfoData GameFormEditPanel::GetStageInfoData() const {
  InStageInfoData info;
  const auto type = [&](InStageInfoType t) { info.Type = ToInt(t); };
  switch (m_EventPoint->Category()) {
    case EP_CATEGORY::GUILD_BATTLE:
      type(InStageInfoType::GuildBattle);
      break;
    case EP_CATEGORY::PVP_HERO_REVENGE:
      type(InStageInfoType::HeroRevenge);
      info.UID = m_EventPoint->pvp->uidPvpHeroLog;
      break;
    case EP_CATEGORY::PVP_BASE_REVENGE:
      type(InStageInfoType::BaseRevenge);
      info.UID = m_EventPoint->baseRaid->uidBaseRaid;
      break;
    default:
      type(m_EventPoint->GetInStageInfoType());
      info.epNum = m_EventPoint->epNum;
      info.SearchID = m_EventPoint->idSearch;
  }
  return info;
}

// ----- the start of each kind -----

void GameFormEditPanel::StartBattle() {
  const int32_t idSearch = m_EventPoint->idSearch, epNum = m_EventPoint->epNum;
  // Ties the way to the battle scene to the success of the request. When the server refuses,
  // MoveNext isn't called and the panel stays.
  const auto load = [this](const Rec<QXRequest>& request) {
    request->SetSuccessAction({this, &GameFormEditPanel::MoveNext});
  };
  switch (m_EventPoint->Category()) {
    case EP_CATEGORY::STAGE_MONSTER:
    case EP_CATEGORY::STAGE_BOSS:
    case EP_CATEGORY::STAGE_EXTRABOSS:
    case EP_CATEGORY::STAGE_DUNGEON_TARGET:
      return load(TarnHandler::doStartBattle(idSearch, epNum));
    case EP_CATEGORY::STAGE_SUBDUE:
      return load(TarnHandler::doSubdueStart(idSearch, epNum));
    case EP_CATEGORY::PVP_HERO_BATTLE:
    case EP_CATEGORY::PVP_HERO_REVENGE:
      // The season known here may be out of date, so it is fetched anew, and StartPvpBattle judges
      // the fresh dates. Checking before Renew would turn players away after a change of week.
      return Store().pvpSeasonInfo->Renew({this, &GameFormEditPanel::StartPvpBattle});
    case EP_CATEGORY::STAGE_WORLDBOSS:
      if (CheckWorldBossBattle()) load(TarnHandler::doStartWorldBoss(idSearch, epNum));
      return;
    case EP_CATEGORY::GUILD_BATTLE:
      // Of the start requests here, only this one is given the heroes themselves. The season is
      // checked first, so nothing is sent outside it.
      if (CheckGuildBattle())
        load(TarnHandler::doStartGuildBattle(m_EventPoint->gid, m_EventPoint->value,
                                             Util::GetDeckList(m_GameFormData->idHeroes)));
      return;
    case EP_CATEGORY::PVP_BASE_BATTLE:
      return StartBaseRaid();
    case EP_CATEGORY::PVP_BASE_REVENGE:
      return StartRevengeRaid();
    // Kinds without a case of their own, such as RACE_BATTLE, have no start request and go
    // straight to the scene. A new kind that needs the server's consent must get a case above.
    default:
      return MoveNext();
  }
}

// The common last step of every start. The panel's routine and the music are stopped before the
// load begins, as the load runs asynchronously.
void GameFormEditPanel::MoveNext() {
  StopRoutine("UpdateFormGrayScale");
  SoundManager::StopBGM();
  BaseOperatorUnit::instance()->LoadLevel_Async(PlaySceneType::PreGame, true);
}

// ----- seasons -----

bool GameFormEditPanel::CheckSeason(bool isOn, const char* error) {
  // Passes isOn through, so callers can use it as a condition. On false the popup takes over and
  // its button closes the panel; the caller must then do nothing more.
  if (!isOn)
    SystemPopupManager::Inst()
        ->ShowOneButtonPopup(Datatable::GetServerErrorText(error))
        ->SetClickButtonAction(Action<>(this, &GameFormEditPanel::ClosePanel));
  return isOn;
}
void GameFormEditPanel::StartPvpBattle() {
  if (!CheckPvpBattle()) return;
  // A revenge is named by the log entry it answers, a normal fight by its card. Both lead to
  // MoveNext only on success.
  const auto& ep = *m_EventPoint;
  (IsCategory(EP_CATEGORY::PVP_HERO_REVENGE)
       ? TarnHandler::doStartRevengePvpHero(ep.pvp->uidPvpHeroLog)
       : TarnHandler::doStartPvpHero(ep.idSearch, ep.epNum))
      ->SetSuccessAction({this, &GameFormEditPanel::MoveNext});
}
bool GameFormEditPanel::CheckPvpBattle() {
  return CheckSeason(Store().pvpSeasonInfo->IsOnPvpSeason(), ServerError::PVP_HERO_SUMMARY);
}
bool GameFormEditPanel::CheckWorldBossBattle() {
  // The next season may have begun, without this card's boss.
  return CheckSeason(Store().worldBossSeasonInfo->isOnSeason() && m_EventPoint->worldBossData(),
                     ServerError::NOT_WORLD_BOSS_SEASON);
}
bool GameFormEditPanel::CheckGuildBattle() {
  // Season 0 is valid; only a negative number means that no season is running.
  return CheckSeason(Datatable::GetCurrentGBSeason() >= 0, ServerError::NOT_GUILD_BATTLE_PERIOD);
}

// ----- raids -----

void GameFormEditPanel::StartBaseRaid() {
  // The town was reserved when its card was played. The question about the shield may stand longer.
  if (CheckBaseRaidBattleTime())
    CheckShield(m_EventPoint->baseRaid->myRaidShieldTime, Bound(this, [this] {
                  // The time is checked again because the player may have left the question open.
                  // The order matters: if time has run out, && stops before the second check could
                  // report a victory. Unlike the revenge below, a defended town needs no request
                  // here.
                  if (CheckBaseRaidBattleTime() && CheckBaseRaidBattleTarn()) MoveNext();
                }));
}
void GameFormEditPanel::StartRevengeRaid() {
  if (CheckRevengeRaidBattleTime())
    CheckShield(Store().baseData->raidShieldTime, Bound(this, [this] {
                  // A check that returns false has already taken over with its own popup or
                  // request, so this must stop without starting the raid as well.
                  if (!CheckRevengeRaidBattleTime() || !CheckRevengeRaidBattleTarn()) return;
                  TarnHandler::doStartRevengeRaid(m_EventPoint->baseRaid->uidBaseRaid)
                      ->SetSuccessAction({this, &GameFormEditPanel::MoveNext});
                }));
}

void GameFormEditPanel::ShowTimeOver() {
  SystemPopupManager::Inst()
      ->ShowOneButtonPopup(UITextEnum::BASE_RAID_TIME_OVER)
      ->SetClickButtonAction(Action<>(this, &GameFormEditPanel::ClosePanel));
}
// Too late, the card is first reported as failed, and the message appears once the server has
// accepted that. False comes back at once, before the answer, so callers stop without waiting.
bool GameFormEditPanel::CheckBaseRaidBattleTime() {
  if (m_EventPoint->baseRaid->isAbleJoin()) return true;
  TarnHandler::doFailEp(m_EventPoint->idSearch, m_EventPoint->epNum)
      ->SetSuccessAction({this, &GameFormEditPanel::ShowTimeOver});
  return false;
}
bool GameFormEditPanel::CheckRevengeRaidBattleTime() {
  const auto& raid = *m_EventPoint->baseRaid;
  // A start time of 0 passes without asking isAbleJoin: such a raid has no time limit yet. Unlike
  // above, no card is reported as failed.
  if (raid.raidStartTime == 0 || raid.isAbleJoin()) return true;
  ShowTimeOver();
  return false;
}

// A raid ends the protection of the player's own town.
void GameFormEditPanel::CheckShield(int64_t shieldTime, Action<> goOn) {
  // A shield that ends exactly now no longer counts, and a time of 0 never asks. Otherwise goOn
  // runs only on OK, possibly much later, which is why both callers check the time again inside
  // it.
  if (TarnHandler::serverTime() >= shieldTime) return goOn();
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(UITextEnum::BASE_RAID_BROKE_SHIELD)
      ->SetClickOKButtonAction(std::move(goOn));
}

// A town without a defender falls without a battle.
bool GameFormEditPanel::CheckBaseRaidBattleTarn() {
  if (m_EventPoint->baseRaid->mainTarn()) return true;
  // The result request takes the place of the battle. The false below keeps StartBaseRaid from
  // loading the scene meanwhile.
  TarnHandler::doResultBaseRaid(m_EventPoint->idSearch, m_EventPoint->epNum, true)
      ->SetSuccessAction({this, &GameFormEditPanel::WinWithoutBattle});
  return false;
}
bool GameFormEditPanel::CheckRevengeRaidBattleTarn() {
  if (m_EventPoint->baseRaid->mainTarn()) return true;
  TarnHandler::doStartRevengeRaid(m_EventPoint->baseRaid->uidBaseRaid)
      ->SetSuccessAction(Bound(this, [this] {
        // The result is sent from the success of the start, so the server gets the two in that
        // order and a refused start yields no victory.
        TarnHandler::doResultRevengeRaid(true)->SetSuccessAction(
            {this, &GameFormEditPanel::WinWithoutBattle});
      }));
  return false;
}

void GameFormEditPanel::WinWithoutBattle() {
  // Only a normal raid adds to the run's battle count; a revenge also ends here but doesn't.
  if (IsCategory(EP_CATEGORY::PVP_BASE_BATTLE) && AutoExplorationManager::IsPlaying())
    AutoExplorationManager::Inst()->AddBattleCount(true);
  const auto rewards = Store().GetRewardDataList();
  // Read even when there are rewards, so the raid must have a main plant.
  const int32_t idPlant = m_EventPoint->baseRaid->mainPlant->idPlant;
  // Without a reward the message still names the plant's resource, with the amount 0: idPlant 2
  // gives the text at RESOURCE_START + 2. With rewards, only the first is named.
  const std::string name = rewards.empty()
                               ? Datatable::GetUIText(ToInt(UITextEnum::RESOURCE_START) + idPlant)
                               : rewards[0]->name();
  const int32_t value = rewards.empty() ? 0 : rewards[0]->value;
  // The message waits for the quest update. Name and value are captured by copy, since these
  // locals are gone when the callback runs.
  Store()
      .UpdateDailyQuestAction(DAILY_QUEST_OBJECTIVE::COUNT_USER_BATTLE, 1, m_EventPoint->category)
      ->UpdateSubQuestAction(QUEST_OBJECTIVE::PVP_BASE_BATTLE, 0, 1)
      ->RunQuestClientDataUpdate(Bound(this, [this, name, value] {
        SystemPopupManager::Inst()
            ->ShowOneButtonPopup(
                Datatable::GetUIText(UITextEnum::BASE_RAID_WIN_NO_TARN, name, value))
            ->SetClickButtonAction(Action<>(this, &GameFormEditPanel::ClosePanel));
      }));
}

}  // namespace Tarn
