#include "battle/scene/PreGameUIHandler.h"

#include "account/AccountHooks.h"
#include "battle/GameHandler.h"
#include "battle/GameRemainTimePopup.h"
#include "battle/scene/GameResultArguments.h"
#include "battle/scene/GameResultPopup.h"
#include "battle/scene/PreGameHandler.h"
#include "data/UnlockContents.h"
#include "data/character/BattleTables.h"
#include "data/types/PopupAlias.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "records/DeviceSaveManager.h"

#include "ui/BackButtonManager.h"
#include "ui/GlobalPopupManager.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {

SCENE_DATA(PreGameUIHandler,
           FIELDS(inGamePanel, remainTimeText, battleSpeedButtonItem, autoBattleObjects,
                  autoInputBtnObj, gameRemainTimePopupPrefab, gameResultPopupPrefab),
           UNDER(inGamePanel, *), OFF(inGamePanel), OFF(autoInputBtnObj),
           HANDLERS(OnClickQuitBattle, OnClickAutoBattle),
           BIND(battleSpeedButtonItem, OnClickBattleSpeed),
           UNDER(OnClickAutoBattle, autoBattleObjects), BIND(autoInputBtnObj, OnClickAutoInputBtn))

bool PreGameUIHandler::IsPlaying() const { return handler->gameState() == GameState::Play; }

// ----- play -----

void PreGameUIHandler::ShowGamePlay(EP_CATEGORY category, float, const Rec<TarnWorldBossData>&) {
  inGamePanel->SetActive(true);
  autoInputBtnObj->SetActive(handler->isBossBattle() && !handler->isWorldBossBattle() &&
                             handler->myEliteCount() > 0);
  battleSpeedButtonItem->SetData(handler->battleSpeedIndex);
  UpdateAutoBattle();
  if (category == EP_CATEGORY::PVP_ARENA_BATTLE) return handler->SetPlayGame();
  BackButtonManager::Inst()->SetBackButtonCB({this, &PreGameUIHandler::OnClickQuitBattle});
}

void PreGameUIHandler::OnLateFrame() {
  if (inGamePanel->active() && IsPlaying()) UpdateRemainTime();
}

void PreGameUIHandler::UpdateRemainTime() {
  const auto seconds = static_cast<int32_t>(handler->remainTime());
  if (seconds == lastRemainTime) return;
  lastRemainTime = seconds;
  remainTimeText->SetText(ZU::Util::StringFormat("{0:00} : {1:00}", seconds / 60, seconds % 60));
}

void PreGameUIHandler::OnClickBattleSpeed() {
  if (!IsPlaying()) return;
  int32_t index = handler->battleSpeedIndex + 1;
  const auto last = static_cast<int32_t>(std::ssize(Datatable::dtBattleSpeed)) - 1;
  constexpr auto kContents = UNLOCK_CONTENTS::MAXIMUM_BATTLE_SPEED;
  if (index == last && !Datatable::IsUnlockContents(kContents)) {
    if (auto text = Datatable::GetUnlockContentsLevelString(kContents))
      AccountHooks::ShowMessage(*text);
    index = 0;
  }
  handler->battleSpeedIndex = index > last ? 0 : index;
  FindInScene<GameHandler>()->ChangeBattleSpeed();
  DeviceSaveManager::Inst()->SaveGameBattleSpeed(handler->battleSpeedIndex);
  battleSpeedButtonItem->SetData(handler->battleSpeedIndex);
}

void PreGameUIHandler::OnClickAutoBattle() {
  if (!IsPlaying()) return;
  const auto next = static_cast<AutoBattleType>((ToInt(handler->autoBattleType()) + 1) % 3);
  handler->SetAutoBattleType(next);
  FindInScene<GameHandler>()->ChangeAutoBattle();
  DeviceSaveManager::Inst()->SaveGameAutoBattleType(next);
  UpdateAutoBattle();
}
void PreGameUIHandler::UpdateAutoBattle() {
  for (size_t i = 0; i < autoBattleObjects.size(); ++i)
    autoBattleObjects[i]->SetActive(!handler->isDuelBattle() &&
                                    ToInt(handler->autoBattleType()) == static_cast<int32_t>(i));
}

void PreGameUIHandler::OnClickAutoInputBtn() { handler->PlayGameMyEliteCharactersByAutoInput(); }

// ----- leaving -----

void PreGameUIHandler::OnPause(bool paused) {
  if (paused && inGamePanel->active() && IsPlaying() && !handler->isPause() &&
      !handler->isArenaRealBattle())
    OnClickQuitBattle();
}

void PreGameUIHandler::OnClickQuitBattle() {
  BackButtonManager::Inst()->SetBackButtonCB(nullptr);
  if (!IsPlaying()) return;
  handler->PauseGame(true);
  auto popups = SystemPopupManager::Inst();
  popups
      ->ShowTwoButtonPopup(handler->isDuelBattle() ? UITextEnum::BATTLE_PLAY_GIVEUP_ALERT
                                                   : UITextEnum::BATTLE_PLAY_QUIT_ALERT)
      ->SetClickOKButtonAction({this, &PreGameUIHandler::QuitBattle})
      ->SetClickCancelButtonAction({this, [this] { handler->PauseGame(false); }})
      ->SetHidePopupAction({this, &PreGameUIHandler::OnHideQuitPopup})
      ->SetAlias(PopupAlias::GamePause);
  if (handler->serverEndTime() > 0)
    popups->ShowPopup(gameRemainTimePopupPrefab, {handler->serverEndTime()});
}
void PreGameUIHandler::QuitBattle() {
  handler->PauseGame(false);
  handler->QuitGame();
}
void PreGameUIHandler::OnHideQuitPopup() {
  SystemPopupManager::Inst()->HidePopup(gameRemainTimePopupPrefab);
  if (IsPlaying())
    BackButtonManager::Inst()->SetBackButtonCB({this, &PreGameUIHandler::OnClickQuitBattle});
}

// ----- the result -----

void PreGameUIHandler::ShowGameResult(const Rec<GameResultArguments>& args) {
  inGamePanel->SetActive(false);
  BackButtonManager::Inst()->SetBackButtonCB(nullptr);
  GlobalPopupManager::Inst()
      ->ShowPopup(gameResultPopupPrefab, {args})
      ->SetOnHidePopupWithRestartBattleAction({this, &PreGameUIHandler::OnClickResultPanel});
}
void PreGameUIHandler::OnClickResultPanel(bool restartBattle) { handler->ClearGame(restartBattle); }

}  // namespace Tarn
