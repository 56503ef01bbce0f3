/*
 * Runs the page from which a duel starts. OnCreated builds the views; OnEnabled fills them from
 * the store and the device and starts CheckTime, which follows the season and the change of day. A
 * tap on the start button goes through Save and, if the duel costs cash, ConfirmCash to
 * DoRequestDuel, whose answer opens the matching popup. The button's look and its tap both depend
 * on what SetGameFormation found out about the team.
 */
#include "pvp/DuelSubPageMain.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameRules.h"
#include "data/GameTime.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/types/ServerError.h"
#include "data/types/SpecialItemID.h"
#include "engine/SceneData.h"
#include "framework/Fields.h"
#include "framework/Json.h"
#include "pvp/Formation.h"
#include "records/DeviceRecords.h"
#include "records/DeviceSaveManager.h"
#include "records/SeasonInfo.h"
#include "records/TarnArenaData.h"
#include "records/TarnEPData.h"
#include "records/TarnEPPVPData.h"
#include "records/TarnHeroData.h"
#include "records/TarnUserData.h"
#include "server/BattleRequests.h"
#include "server/CompetitionRequests.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "server/ShopRequests.h"
#include "server/TarnHandler.h"
#include "shop/GlobalSystemRewardMsgHandler.h"
#include "ui/GlobalOverlayPopupManager.h"
#include "ui/GlobalPopupManager.h"
#include "ui/PanelManager.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(DuelSubPageMain,
           FIELDS(m_DuelRulePrefabGenerator, m_GameFormEditCharSlotParent,
                  m_GameFormEditCharSlotPrefab, m_StartButtonGrayScaleGroup, m_IconSpriteSet,
                  m_DuelMatchingPopup),
           IN(m_StartButtonGrayScaleGroup, m_StartButtonRemainText, m_StartInstantCost),
           SET(m_DuelRulePrefabGenerator.m_Prefab, "DuelRuleItem"), SET(m_RewardCountImages, 10),
           BIND(m_StartButtonGrayScaleGroup, OnClickStartButton), HANDLERS(OnClickRewardButton),
           IN(OnClickRewardButton, m_RewardCountImages, m_RewardNotReadyObject, m_RewardReadyObject,
              m_RewardReceivedObject),
           IN(m_RewardReceivedObject, m_RewardTimeText),
           LABEL(OnClickRewardButton, DUEL_DAILY_REWARD),
           LABEL(m_StartButtonGrayScaleGroup, BATTLE_TOWER_ATTACK_GAMEFORMEDIT),
           HEADING(m_StartButtonRemainText, "Free today"),
           HEADING(m_GameFormEditCharSlotParent, GAMEFORMEDIT_NORMAL_TITLE),
           LABEL(m_RewardReadyObject, PURCHASE_RECEIVE_REWARD),
           LABEL(m_RewardReceivedObject, PURCHASE_RECEIVE_COMPLETE))

static const Datatable::SettingData& Settings() { return *Datatable::settingData; }

void DuelSubPageMain::OnCreated() {
  // The slots are made once; SetGameFormation only refills them.
  GameFormEditCharListItem::Add(m_Slots, m_GameFormEditCharSlotPrefab, m_GameFormEditCharSlotParent,
                                GetElitePlaceCount(), true, 0,
                                {this, &DuelSubPageMain::SelectFormMemberSlot});
  // With a daily goal of 5, images 0 to 4 are shown and 5 to 9 hidden. A goal above ten would
  // still show ten, as the scene has no more.
  for (size_t i = 0; i < m_RewardCountImages.size(); ++i)
    m_RewardCountImages[i]->object()->SetActive(static_cast<int32_t>(i) <
                                                Settings().DuelAttendRewardCount);
  m_RewardTimeText->SetTextFormat(Datatable::GetUIText(UITextEnum::COMMON_FORMAT_TIME_LEFT_0));
  m_DuelRuleItem = m_DuelRulePrefabGenerator->Get<DuelRuleItem>();
}
// CheckTime starts last because its first pass already uses the team state that SetGameFormation
// sets.
void DuelSubPageMain::OnEnabled() {
  SetGameFormation();
  SetStartButton();
  SetReward();
  SetRule();
  StartRoutine(CheckTime());
}
void DuelSubPageMain::SetRule() { m_DuelRuleItem->SetData(*Store().duelSeasonInfo); }

// The slot's index does not matter: a tap on any of them opens the whole formation. Record and
// index come from the last SetGameFormation, so the editor changes the formation that is shown
// here.
void DuelSubPageMain::SelectFormMemberSlot(int32_t) {
  PanelManager::inst()->PushPanel(
      PanelType::DeckSetting, false,
      {GameFormBattleType::Duel, GameFormType::Duel, m_GameFormIndex, m_GameFormData, false});
}

// Record, index and heroes are taken from one LoadTeam call, as that call may rewrite the record.
// DoRequestDuel later sends the ids of this same record.
void DuelSubPageMain::SetGameFormation() {
  const auto& season = *Store().duelSeasonInfo;
  const auto team = Formation::LoadTeam(GameFormBattleType::Duel);
  m_GameFormData = team.data;
  m_GameFormIndex = team.index;
  m_IsValidForm = Formation::HasElite(*team.data);
  // The check tells whether a hero may fight. One who is away gathering or banned this season
  // makes the team unusable, and is kept so that the message can name him.
  m_UnusableHero = GameFormEditCharListItem::ShowTeam(
      m_Slots, team.heroes, [&](GameFormEditCharListItem& slot, const Rec<TarnHeroData>& hero) {
        slot.CheckUsableDuelData(hero, season.raceBuff);
        return !hero->isGatherDispatch() && !season.IsBannedHero(hero->idHero);
      });
  UpdateStartButton();
}

// Turns the button grey if the season is not on, a hero cannot fight or no elite is set. A grey
// button still takes taps, and OnClickStartButton then tells the reason.
void DuelSubPageMain::UpdateStartButton() {
  m_StartButtonGrayScaleGroup->SetActive(!Store().duelSeasonInfo->IsOnSeason() ||
                                         !IsUsableHeroes() || !m_IsValidForm);
}
Routine DuelSubPageMain::CheckTime() {
  // The wait stands in the loop's last clause, so the continue below also passes through it and
  // each round takes one frame.
  for (int64_t midnight = Util::GetNextDayServerTime();; co_await NextFrame()) {
    // Done on each frame, so that the button follows the start and end of the season while the
    // page is open.
    UpdateStartButton();
    if (TarnHandler::serverTime() < midnight) continue;
    // The counter and the reward are first worked out again from the stored data, without waiting
    // for the server.
    SetStartButton();
    SetReward();
    // The server's answer says what the new day has changed.
    TarnHandler::doSilentCheckPost()->SetSuccessAction({this, &DuelSubPageMain::SetReward});
    // Moves the limit on to the next midnight. Without this, the block would run and send a
    // request on every frame from then on.
    midnight = Util::GetNextDayServerTime();
  }
}

// ----- the way into a duel -----

void DuelSubPageMain::SetStartButton() {
  // With 2 free duels left of 5 the button reads "2 / 5"; with 0 it shows the price instead. The
  // m_IsCash set here also decides which way a tap takes and is sent along with the request.
  const int32_t remain = Store().user->duelDailyRemainCountByToday();
  m_IsCash = remain < 1;
  m_StartButtonRemainText->object()->SetActive(!m_IsCash);
  m_StartInstantCost->object()->SetActive(m_IsCash);
  if (m_IsCash)
    m_StartInstantCost->SetEnoughCostType(SpecialItemID::Cash, Settings().DuelAttendCash);
  else
    m_StartButtonRemainText->SetText(std::to_string(remain) + " / " +
                                     std::to_string(Settings().DuelDailyMaxCount));
}

void DuelSubPageMain::OnClickStartButton() {
  // These are the conditions that turn the button grey, tested one by one so that the player reads
  // a single reason: first the season, then an empty team, then a hero who cannot go.
  if (!Store().duelSeasonInfo->IsOnSeason()) return Say(UITextEnum::ARENA_NOT_SEASON);
  if (!m_IsValidForm) return Say(UITextEnum::ARENA_SELECT_ELITE_HERO_MSG);
  if (!IsUsableHeroes()) return Formation::TellUnusable(m_UnusableHero);
  // Comes before the choice of payment, so free and paid duels both leave their stage info on the
  // device.
  Save();
  if (!m_IsCash)
    DoRequestDuel();
  else if (m_StartInstantCost->IsEnoughCost())
    ConfirmCash();
  else
    m_StartInstantCost->DefaultNotEnoughAction();
}
void DuelSubPageMain::Save() {
  InStageInfoData info;
  // Only the type is set; the other fields keep their defaults.
  info.Type = ToInt(InStageInfoType::Duel);
  DeviceSaveManager::Inst()->SaveInStageData(ZU::Util::JsonEncode2(info));
}
// Reached only if the cost button found enough cash. The amount is checked again on OK, since it
// may have changed while the popup was open.
void DuelSubPageMain::ConfirmCash() {
  SystemPopupManager::Inst()
      ->ShowTwoButtonCostPopup(UITextEnum::DUEL_BATTLE_USE_CASH, SpecialItemID::Cash,
                               Settings().DuelAttendCash)
      ->SetClickOKButtonAction(Bound(this, [this] {
        if (Store().CheckEnoughCostType(SpecialItemID::Cash, Settings().DuelAttendCash, true))
          DoRequestDuel();
      }));
}

// Sends the ids as SetGameFormation left them. On success the opponent is read from the store, and
// a team without heroes ends in the network message instead of a battle.
void DuelSubPageMain::DoRequestDuel() {
  TarnHandler::doDuelRequest(m_IsCash, m_GameFormData->idHeroes)
      ->SetSuccessAction(Bound(this,
                               [this] {
                                 // The tables may lack the opponent that the server named.
                                 if (Store().duel->epData->pvp->hero.empty())
                                   return void(SystemPopupManager::Inst()->ShowOneButtonPopup(
                                       UITextEnum::COMMON_NETWORK_FAIL));
                                 // The popup reads the same duel record and loads the battle
                                 // itself when its animation ends.
                                 GlobalPopupManager::Inst()->ShowPopup(m_DuelMatchingPopup);
                               }))
      ->SetFailureAction(Bound(this, [this](const std::string& error) {
        TarnHandler::DefaultRequestFailure(error);
        // This error concerns the daily count, so the choice between the free duel and the price
        // is made again.
        if (error == ServerError::DUEL_DAILY_INVALID) SetStartButton();
      }));
}

// ----- the reward of the day -----

void DuelSubPageMain::SetReward() {
  using enum DuelDailyRewardState;
  const auto& user = *Store().user;
  // Lights one star for each duel counted: with a count of 3, images 0 to 2 are lit and the others
  // dimmed.
  for (size_t i = 0; i < m_RewardCountImages.size(); ++i)
    m_RewardCountImages[i]->SetSprite(m_IconSpriteSet->GetSprite(
        static_cast<int32_t>(i) < user.duelDailyRewardCount ? SpriteType::Icon_FeverStar_Small
                                                            : SpriteType::Icon_FeverStar_Disable));
  // A reward taken today wins over the count, and the time then runs to the next midnight.
  // Otherwise the count decides: with a goal of 5, a count of 4 is NotReady, while 5 or more is
  // Ready.
  if (Util::IsToday(user.duelDailyRewardTime)) {
    m_RewardState = Received;
    m_RewardTimeText->SetServerEndTime(Util::GetNextDayServerTime());
  } else {
    m_RewardState =
        user.duelDailyRewardCount >= Settings().DuelAttendRewardCount ? Ready : NotReady;
  }
  m_RewardNotReadyObject->SetActive(m_RewardState == NotReady);
  m_RewardReadyObject->SetActive(m_RewardState == Ready);
  // The parent is the reward button. Its tag is cleared in the other two states, so it does not
  // outlast the waiting reward.
  m_RewardReadyObject->parent()->SetTag(m_RewardState == Ready ? "Expected" : "");
  m_RewardReceivedObject->SetActive(m_RewardState == Received);
}

// Only Ready goes on to the server; the other two states answer with a message. The state is the
// one that SetReward last worked out.
void DuelSubPageMain::OnClickRewardButton() {
  if (m_RewardState == DuelDailyRewardState::Received)
    return Say(UITextEnum::DUEL_DAILY_REAWARD_RECEIVED);
  if (m_RewardState == DuelDailyRewardState::NotReady)
    return GlobalSystemRewardMsgHandler::instance()->ShowMessage(
        UITextEnum::DUEL_DAILY_REWARD_NOT_READY, Settings().DuelAttendRewardCount);
  TarnHandler::doDuelDailyReward()->SetSuccessAction(Bound(this, [this] {
    // The page redraws its reward through the popup's show action, not directly on the answer.
    GlobalOverlayPopupManager::Inst()
        ->ShowRewardResultPopup(RewardResultPopupType::Duel)
        ->SetShowPopupAction({this, &DuelSubPageMain::SetReward});
  }));
}

}  // namespace Tarn
