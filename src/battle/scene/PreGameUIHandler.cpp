// The course of a battle, its controls and its popups.
#include "battle/scene/PreGameUIHandler.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "battle/CameraController.h"
#include "battle/CharacterBase.h"
#include "battle/GameHandler.h"
#include "battle/GameRemainTimePopup.h"
#include "battle/UIDamageText.h"
#include "battle/UIGameBuffIconGroup.h"
#include "battle/UIGameCharHP.h"
#include "battle/scene/ArenaBattleEndPopup.h"
#include "battle/scene/ArenaBattleStartPopup.h"
#include "battle/scene/GameResultArguments.h"
#include "battle/scene/GameResultPopup.h"
#include "battle/scene/PreGameHandler.h"
#include "data/GameLabels.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/UnlockContents.h"
#include "data/character/BattleTables.h"
#include "data/character/SkillTables.h"
#include "data/types/Constant.h"
#include "data/types/PopupAlias.h"
#include "engine/Caption.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "explore/SearchBuffMainItem.h"
#include "framework/SceneObjects.h"
#include "heroes/GameCharListItem.h"
#include "pvp/WorldBossStartPopup.h"
#include "records/DeviceSaveManager.h"
#include "records/TarnUserData.h"
#include "records/WorldBossRecords.h"
#include "ui/BackButtonManager.h"
#include "ui/GlobalPopupManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/SystemPopupManager.h"
#include "ui/UIEffectPopup.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// Carries the screen of a battle: its clock and controls, the boss's bar, and the popups at the
// start, the pause and the end. The handler owns the state of the battle; this class asks it for
// the kind of battle and the time, and hands back what the player chooses. ShowGamePlay switches
// the panel on, OnLateFrame keeps it current, and ShowGameResult switches it off and opens the
// result, from where ClearGame leads back to the handler. The back key is shared with the popups,
// so its callback is set during play and taken away before the quit popup or after the result
// opens. The declaration here ties objects, handlers and first states together by name.
SCENE_DATA(
    PreGameUIHandler,
    FIELDS(inGamePanel, worldSpaceCanvas, arenaTouchObject, gameCharHPParent, damageTextParent,
           touchSkillEffectItem, arrow3DImage, dangerSkillEffectGenerator, remainTimeText,
           battleSpeedButtonItem),
    HANDLERS(OnClickAutoBattle, OnClickQuitBattle),
    FIELDS(fatalSkillGauge, autoInputBtnObj, trisectionTextObject, supportIndicatorRectTransform,
           supportIndicatorOffset, supportIndicatorAnimator, arenaBotObj, racePointObject,
           worldBossObj, bossParentObject, bossWinHPSprites, bossSkillIconImage, bossSkillGauge,
           bossSkillInformObj, searchBuffParent, arenaEnemyEliteTransform,
           arenaEnemySupportTransform, formEliteSlots, formSupportPanelAnimator,
           arenaSupportRectTransform, arenaSupportSlotGap, arenaHideObjects,
           searchBuffMainItemPrefab, arenaSupportSlotPrefab, damageNumberTextPrefab,
           damageMsgTextPrefab, buffTextPrefab, buffIconGroupPrefab, buffIconPrefab,
           debuffIconPrefab, myCharHPPrefab, enemyCharHPPrefab, arenaBattleStartPopupPrefab,
           arenaBattleEndPopupPrefab, worldBossStartPopupPrefab, worldBossWarningPopupPrefab,
           gameRemainTimePopupPrefab, gameResultPopupPrefab),
    UNDER(inGamePanel, *), OFF(inGamePanel),

    // The area lies on the ground, most of it before the boss.
    IN(worldSpaceCanvas, trisectionsObject), IN(trisectionsObject, trisectionTouchRectTransform),
    IN(trisectionTouchRectTransform, trisections), SET(trisections, 3),
    SET(trisections[0].rect, {0, 0, 0.33, 1, 0.5, 0.5, 0, 0, 0, 0}),
    SET(trisections[1].rect, {0.33, 0, 0.67, 1, 0.5, 0.5, 0, 0, 0, 0}),
    SET(trisections[2].rect, {0.67, 0, 1, 1, 0.5, 0.5, 0, 0, 0, 0}),
    SET(worldSpaceCanvas.inWorld, true), SET(worldSpaceCanvas.worldCamera, nullptr),
    SET(trisectionsObject.rect, "center 1x1"),
    SET(trisectionTouchRectTransform.rect, {0.5, 0.5, 0.5, 0.5, 0.5, 0.25, 0, 0, 20, 16}),
    SET(trisectionTouchRectTransform.angles, {90, 0, 0}),
    BIND(arenaTouchObject, OnClickArenaTouchObject), BIND(trisections, OnClickTrisection),
    LABEL(trisections, BATTLE_PLAY_DEPLOY), LABEL(arenaTouchObject, BATTLE_PLAY_DEPLOY),
    BIND(autoInputBtnObj, OnClickAutoInputBtn), LABEL(autoInputBtnObj, BATTLE_PLAY_AUTO_INPUT),
    EXPECTED(autoInputBtnObj),
    EXPLAINED_AS(autoInputBtnObj, "All heroes take their places at once."),
    WITH(battleSpeedButtonItem, UITextSetter),
    SET(battleSpeedButtonItem.UITextSetter.textParams, {"Faster"}),
    SET(supportIndicatorRectTransform.rect, "center 80x80"),
    ON(supportIndicatorAnimator, supportIndicatorRectTransform),
    LABEL(supportIndicatorRectTransform, BATTLE_PLAY_SUPPORT_INDICATOR),
    EXPLAINED_AS(supportIndicatorRectTransform,
                 "The supports come in here. Arrows or a click on the field move this."),
    TRIGGER(supportIndicatorRectTransform, BeginDrag, OnBeginDragSupportIndicator),
    TRIGGER(supportIndicatorRectTransform, Drag, OnDragSupportIndicator),
    TRIGGER(supportIndicatorRectTransform, EndDrag, OnEndDragSupportIndicator),
    OFF(trisectionsObject, arenaTouchObject, trisectionTextObject, autoInputBtnObj,
        supportIndicatorRectTransform),

    // Bar and boss.
    BIND(battleSpeedButtonItem, OnClickBattleSpeed), SET(autoBattleObjects, 3),
    IN(OnClickAutoBattle, autoBattleObjects), LABEL(OnClickQuitBattle, "Leave"),
    EXPLAINED_AS(OnClickAutoBattle,
                 "Who chooses the moment for skills: you, or the heroes themselves."),
    LABEL(autoBattleObjects[0], BATTLE_PLAY_AUTOSKILL_MANUAL),
    LABEL(autoBattleObjects[1], BATTLE_PLAY_AUTOSKILL_TOUCH),
    LABEL(autoBattleObjects[2], BATTLE_PLAY_AUTOSKILL_FATAL),
    HEADING(fatalSkillGauge, HERO_SKILL_FATAL),
    IN(bossParentObject, bossNameText, bossHPGauge, bossWinHP, guildBattleObj, bossSkillObjects),
    SET(bossHPGauge.rect, {0.5, 1, 0.5, 1, 0, 0.5, -100, -60, 200, 20}),
    SET(bossWinHP.rect, {0.5, 1, 0.5, 1, 0.5, 0.5, 0, -60, 20, 20}),
    SET(bossWinHPSprites, {"WinHP_Off", "WinHP_On"}), SET(bossSkillObjects, 2),
    ON(bossSkillObjects[0], bossSkillIconImage), ON(bossSkillObjects[1], bossSkillGauge),
    HEADING(bossSkillIconImage, "Danger:"), HEADING(bossWinHP, "Won at"),
    IN(bossSkillInformObj, bossSkillInformIconImage, bossSkillInformNameText),
    IN(racePointObject, racePointText),
    IN(worldBossObj, worldBossBestText, worldBossTotalText, worldBossNewRecordObj),
    HEADING(worldBossBestText, BATTLE_PLAY_WORLDBOSS_BEST),
    HEADING(worldBossTotalText, BATTLE_RESULT_TOTAL_DAMAGE), HEADING(racePointText, PVP_POINT),
    HEADING(guildBattleTotalText, BATTLE_RESULT_TOTAL_DAMAGE),
    LABEL(worldBossNewRecordObj, BATTLE_PLAY_WORLDBOSS_NEW_RECORD),
    IN(guildBattleObj, guildBattleTotalText, maxHPMultiplierText),
    OFF(bossParentObject, bossWinHP, bossSkillObjects, bossSkillInformObj, racePointObject,
        worldBossObj, worldBossNewRecordObj, guildBattleObj),

    // Cards.
    SET(formEliteSlots, Constant::FormEliteMax), SET(formSupportSlots, Constant::FormEliteMax),
    SET(formEliteSlots.rect, {0.5, 0, 0.5, 0, 0.5, 0, 0, 10, 200, 220}),
    IN(formSupportPanelAnimator, formSupportSlots, OnClickSupportPanel),
    HEADING(formSupportPanelAnimator, BATTLE_PLAY_SUPPORT_INDICATOR),
    // There is room for them: they needn't be folded away.
    LABEL(OnClickSupportPanel, BATTLE_PLAY_SUPPORT_INDICATOR), OFF(OnClickSupportPanel),
    WITH(arenaEnemyEliteTransform, RowLayout), WITH(arenaEnemySupportTransform, RowLayout),
    LABEL(arenaBotObj, BATTLE_PLAY_ARENA_AI),
    OFF(formEliteSlots, formSupportPanelAnimator, arenaSupportRectTransform, arenaBotObj),
    // Both players see the same battle: it can't be paused, and has one speed.
    SET(arenaHideObjects, 2), ON(arenaHideObjects[0], battleSpeedButtonItem),
    ON(arenaHideObjects[1], OnClickQuitBattle),
    SET(worldBossWarningPopupPrefab.m_TextEnum, UITextEnum::BATTLE_POPUP_WORLDBOSS_WARNING),
    SET(worldBossWarningPopupPrefab.m_IsUseDefaultBackground, false),
    SET(worldBossWarningPopupPrefab.m_IsIgnoreHidePopupByBackButtonManager, true),

    // Over the battlefield.
    KIND(touchSkillEffectItem, QXAnimationItem),
    SET(touchSkillEffectItem.m_Animator.clips, {{"Focus", 0.7}}),
    WITH(damageTextParent, CanvasGroup), WITH(gameCharHPParent, CanvasGroup),
    WITH(searchBuffParent, CanvasGroup),
    SET(searchBuffMainItemPrefab.m_SearchBuffTypeItemParent.tag, "Single"),
    OFF(touchSkillEffectItem, arrow3DImage))

bool PreGameUIHandler::IsPlaying() const { return handler->gameState() == GameState::Play; }

// The elite's cards learn their index and their three callbacks here. Neither ResetFormSlots nor
// ClearGame calls Init again, so a retry works with the same cards.
void PreGameUIHandler::OnFirstFrame() {
  for (int32_t i = 0; i < std::ssize(formEliteSlots); ++i)
    formEliteSlots[static_cast<size_t>(i)]->Init(i, {this, &PreGameUIHandler::OnClickTouchSkill},
                                                 {this, &PreGameUIHandler::OnClickFatalSkill},
                                                 {this, &PreGameUIHandler::OnClickSelect});
}

// The declaration above leaves the canvas on the ground without a camera, so it has to be given
// one before its fields can be touched.
void PreGameUIHandler::SetupWorldCamera(const Ref<Camera>& camera) {
  worldSpaceCanvas->SetWorldCamera(camera);
}

// ----- play -----

void PreGameUIHandler::ShowGamePlay(EP_CATEGORY category, float fatalSkillPoint,
                                    const Rec<TarnWorldBossData>& worldBossData) {
  // While the panel is off, OnLateFrame does nothing, neither for the clock nor for the overlays.
  inGamePanel->SetActive(true);
  HideSupportIndicator();
  battleSpeedButtonItem->SetData(handler->battleSpeedIndex);
  UpdateAutoBattle();
  // True where the player places the heroes himself. The button that sends in all at once is
  // offered only if there is at least one of the elite to be sent.
  const bool isSelectable = handler->isDeployBattle();
  for (const auto& card : GetEliteSlots()) card->SetSelectable(isSelectable, true);
  autoInputBtnObj->SetActive(isSelectable && myEliteCount > 0);
  SetFatalSkillPoint(fatalSkillPoint);
  // A battle may begin with points left over, so the gauge can be full at once: exactly the
  // maximum counts as full.
  SetFatalSkillFull(fatalSkillPoint >= Constant::FatalSkillPointMax);
  // Called for the other kinds, too, as this hides a mark left from before and sets its share back
  // to 0.
  ShowWinHP(handler->isRaidBattle());

  if (handler->isDuelBattle()) Say(UITextEnum::DUEL_CANNOT_USE_SKILL);
  if (handler->isRaceBattle()) SetRacePoint(0);
  worldBossObj->SetActive(handler->isWorldBossBattle());
  if (handler->isWorldBossBattle()) ShowWorldBoss(*worldBossData);
  guildBattleObj->SetActive(handler->isGuildBattle());
  // A guild battle shows its own lines in the boss's place, so the name has to make room.
  if (handler->isGuildBattle()) bossNameText->object()->SetActive(false);
  arenaBotObj->SetActive(category == EP_CATEGORY::PVP_ARENA_BATTLE &&
                         !handler->isArenaRealBattle());
  // The arena ends here. It gets no search buffs, and the back key no callback, since the button
  // for leaving is hidden there as well.
  if (category == EP_CATEGORY::PVP_ARENA_BATTLE) return ShowArenaBattle();
  ShowSearchBuff();
  BackButtonManager::Inst()->SetBackButtonCB({this, &PreGameUIHandler::OnClickQuitBattle});
}

void PreGameUIHandler::ShowWinHP(bool isShow) {
  isShowWinHP = isShow;
  // RaidWinHP is the share that has to be taken from the boss, and the mark shows what is left
  // then: with 0.7 it stands at 0.3.
  winHPPercent = isShow ? 1 - Datatable::settingData->RaidWinHP : 0;
  bossWinHP->object()->SetActive(isShow);
  if (!isShow) return;
  // Needs winHPPercent from above for its caption.
  SetWinHP(false);
  Vector3 place = bossWinHP->object()->localPosition();
  // The gauge's position is its left end, as its pivot is 0 in x. With a share of 0.3 and a width
  // of 200 the mark is 60 to the right of it.
  place.x = bossHPGauge->object()->localPosition().x +
            winHPPercent * bossHPGauge->GetGaugeRectTransform()->sizeDelta().x;
  bossWinHP->object()->SetLocalPosition(place);
}

// Chooses the sprite and writes the share as a whole number: 0.3 becomes "30%". The caption is the
// same whether the mark has been reached or not.
void PreGameUIHandler::SetWinHP(bool isReached) {
  bossWinHP->SetSprite(bossWinHPSprites.at(isReached ? 1 : 0));
  SetCaption(*bossWinHP, ZU::Util::StringFormat("{0:0}%", winHPPercent * 100));
}

void PreGameUIHandler::ShowArenaBattle() {
  // OnLateFrame writes the clock only during play. Without this call it would show nothing of this
  // battle while the start is counted down.
  UpdateRemainTime();
  for (const auto& object : arenaHideObjects) object->SetActive(false);
  const bool isBot = !handler->isArenaRealBattle();
  auto popup = GlobalPopupManager::Inst()->ShowPopup(arenaBattleStartPopupPrefab,
                                                     {isBot, handler->battleSpeed()});
  // The popup is found again by this alias, as no reference to it is kept.
  popup->SetAlias(PopupAlias::ArenaBattleStart);
  if (isBot)
    popup->SetHidePopupAction(Bound(this, [this] {
      // Against a bot, closing the popup starts the play. The state has to be asked, because
      // ShowGameResult hides this popup as well, and a battle that is over must not be started
      // again.
      if (handler->gameState() == GameState::Start) handler->SetPlayGame();
    }));
}

void PreGameUIHandler::ShowWorldBoss(const TarnWorldBossData& worldBossData) {
  worldBossMinDamage = worldBossData.minDamage();
  // The best is kept as it was before the battle, so that the damage of this one can be measured
  // against it.
  worldBossBestDamage = AccountDataStore::instance()->user->worldBossMaxDamage;
  worldBossBestText->SetText(ZU::Util::StringFormat("{0:N0}", worldBossBestDamage));
  // Counts up from 0 and is written with separators, as 1,234,567.
  worldBossTotalText->ChangeNumberInit(0, "{0:N0}");
  worldBossTotalText->SetColorType(ColorType::Disable);
  worldBossNewRecordObj->SetActive(false);
}

void PreGameUIHandler::SetRacePoint(int32_t point) {
  // An object that is on already doesn't notice being switched on. Going off first, it appears
  // anew with every change of the points.
  racePointObject->SetActive(false);
  racePointObject->SetActive(true);
  racePointText->SetText(Util::ConvertToPriceMark(point));
}

void PreGameUIHandler::ShowSearchBuff() {
  Util::MakeItem(searchBuffMainItemPrefab, searchBuffParent, searchBuffMainItem);
  // HideSearchBuff only switches the item off, so for the next battle it has to be switched on
  // again.
  searchBuffMainItem->object()->SetActive(true);
  searchBuffMainItem->ShowSearchBuff({SEARCH_BUFF_TYPE::SB_SCROLL_TYPE}, false);
}
void PreGameUIHandler::HideSearchBuff() {
  // The item exists only after ShowSearchBuff. A battle of the arena never calls that, yet it
  // comes to ShowGameResult all the same.
  if (searchBuffMainItem) searchBuffMainItem->object()->SetActive(false);
}

void PreGameUIHandler::OnLateFrame() {
  if (!inGamePanel->active()) return;
  // The clock stands still outside of play, while the overlays below are followed in every state
  // as long as the panel is on.
  if (IsPlaying()) UpdateRemainTime();
  UpdateOverlays();
  if (trisectionsObject->active()) UpdateTrisectionsObject();
}

void PreGameUIHandler::UpdateRemainTime() {
  // The fraction is cut off: 65.9 seconds are 65 and read "01 : 05".
  const auto seconds = static_cast<int32_t>(handler->remainTime());
  // This runs in every frame, but the text changes only once a second, so it's left alone in
  // between.
  if (seconds == lastRemainTime) return;
  lastRemainTime = seconds;
  remainTimeText->SetText(ZU::Util::StringFormat("{0:00} : {1:00}", seconds / 60, seconds % 60));
}

void PreGameUIHandler::OnClickBattleSpeed() {
  if (!IsPlaying()) return;
  // With three speeds the index goes 0, 1, 2 and back to 0. While the highest one is locked it
  // goes 0, 1, 0, with a message at the second step.
  int32_t index = handler->battleSpeedIndex + 1;
  const auto last = static_cast<int32_t>(std::ssize(Datatable::dtBattleSpeed)) - 1;
  constexpr auto kContents = UNLOCK_CONTENTS::MAXIMUM_BATTLE_SPEED;
  if (index == last && !Datatable::IsUnlockContents(kContents)) {
    // There may be no text for the condition. Then nothing is said, but the speed still goes back
    // to the first.
    if (auto text = Datatable::GetUnlockContentsLevelString(kContents))
      AccountHooks::ShowMessage(*text);
    index = 0;
  }
  // The new index has to be in the handler before ChangeBattleSpeed, which isn't told of it. The
  // device keeps it, too.
  handler->battleSpeedIndex = index > last ? 0 : index;
  FindInScene<GameHandler>()->ChangeBattleSpeed();
  DeviceSaveManager::Inst()->SaveGameBattleSpeed(handler->battleSpeedIndex);
  battleSpeedButtonItem->SetData(handler->battleSpeedIndex);
}

void PreGameUIHandler::OnClickAutoBattle() {
  if (!IsPlaying()) return;
  // Goes around the three types, 0, 1, 2 and again 0. Their numbers are also the indices of
  // autoBattleObjects, so a further type would need an object and another divisor.
  const auto next = static_cast<AutoBattleType>((ToInt(handler->autoBattleType()) + 1) % 3);
  // As with the speed, the handler has to know the new type before the others are told that it has
  // changed.
  handler->SetAutoBattleType(next);
  FindInScene<GameHandler>()->ChangeAutoBattle();
  DeviceSaveManager::Inst()->SaveGameAutoBattleType(next);
  UpdateAutoBattle();
}
// Heroes of a duel always fight by themselves.
void PreGameUIHandler::UpdateAutoBattle() {
  // Exactly the object whose index is the number of the type is on; the others go off.
  for (size_t i = 0; i < autoBattleObjects.size(); ++i)
    autoBattleObjects[i]->SetActive(ToInt(handler->autoBattleType()) == static_cast<int32_t>(i));
  autoBattleObjects.at(0)->parent()->SetActive(!handler->isDuelBattle());  // the button
}

// ----- the boss -----

void PreGameUIHandler::SetUserAndBossInfo(bool isWorldBossBattle, bool isRaidBattle,
                                          const std::string& userNickname,
                                          Ref<CharacterBase> boss) {
  // Kept even if the bar isn't shown, as for a world boss: the methods for dangerous skills
  // compare their unit with it. Without a boss it becomes null, and the bar is hidden.
  bossCharacter = boss;
  const bool isShow = boss && !isWorldBossBattle;
  bossParentObject->SetActive(isShow);
  if (!isShow) return;
  // In a raid the name of the player comes with that of the boss, put together by a text format,
  // so that the order of the two is left to the language.
  bossNameText->SetText(isRaidBattle ? Datatable::GetUIText(UITextEnum::COMMON_FORMAT_OF,
                                                            userNickname, boss->GetName())
                                     : boss->GetName());
}

void PreGameUIHandler::StartBossSkill(Row<Datatable::ActiveSkill> skill) {
  constexpr double kShowTime = 2;
  bossSkillInformObj->SetActive(false);
  bossSkillInformObj->SetActive(true);
  bossSkillInformIconImage->AsyncLoadTexture(skill->Icon);
  bossSkillInformNameText->SetText(skill->Name());
  // Takes back the hiding that an earlier skill has ordered. If one begins at 0 and the next at
  // 1.5 seconds, the second would otherwise disappear at 2, after half a second.
  CancelInvoke(&PreGameUIHandler::HideBossSkillInform);
  Invoke(&PreGameUIHandler::HideBossSkillInform, kShowTime);
}
void PreGameUIHandler::HideBossSkillInform() { bossSkillInformObj->SetActive(false); }

void PreGameUIHandler::StartDangerSkill(CharacterBase& unit, int32_t idSkill, float) {
  // Icon and gauge belong to the boss alone. The effect below is played whichever unit prepares
  // the skill.
  if (bossCharacter == Unit(&unit)) {
    for (const auto& object : bossSkillObjects) object->SetActive(true);
    const auto skill = Datatable::dtActiveSkill[idSkill];
    bossSkillIconImage->AsyncLoadTexture(skill->Icon);
    SetCaption(*bossSkillIconImage, skill->Name());
  }
  dangerSkillEffectGenerator->Play();
}
void PreGameUIHandler::UpdateDangerSkill(CharacterBase& unit, float rate) {
  // The rate is used as the share of the gauge that is filled. Other units have no gauge here and
  // are passed over.
  if (bossCharacter == Unit(&unit)) bossSkillGauge->SetFillAmount(rate);
}
void PreGameUIHandler::EndDangerSkill(CharacterBase& unit) {
  // Compared again, so that the end of another unit's skill doesn't take away the boss's icon.
  if (bossCharacter == Unit(&unit))
    for (const auto& object : bossSkillObjects) object->SetActive(false);
  dangerSkillEffectGenerator->Stop();
}

// ----- popups of the start and the end -----

RoutineHandle PreGameUIHandler::ShowWorldBossStartPopup(int32_t idSeason) {
  // Hands the waiting to the caller: a routine can hold the battle back until the popup has been
  // closed. The warning below is shown without that.
  return GlobalPopupManager::Inst()
      ->ShowPopup(worldBossStartPopupPrefab, {idSeason})
      ->WaitForHide();
}
void PreGameUIHandler::ShowWorldBossWarningPopup() {
  GlobalPopupManager::Inst()->ShowPopup(worldBossWarningPopupPrefab);
}

// Looked up by its alias each time, since the player or the course of the battle may have closed
// it by now. Those who call this check for null.
static Ref<ArenaBattleStartPopup> GetArenaBattleStartPopup() {
  return GlobalPopupManager::Inst()
      ->GetPopup(PopupAlias::ArenaBattleStart)
      .As<ArenaBattleStartPopup>();
}
void PreGameUIHandler::SetArenaBattleStartTime(int64_t serverStartTime) {
  if (auto popup = GetArenaBattleStartPopup()) popup->SetStartTime(serverStartTime);
}
void PreGameUIHandler::ShowArenaBattleStartOnce() {
  if (auto popup = GetArenaBattleStartPopup()) popup->ShowOnceObject();
}
void PreGameUIHandler::HideArenaBattleStartPopup() {
  GlobalPopupManager::Inst()->HidePopup(PopupAlias::ArenaBattleStart);
}

void PreGameUIHandler::ShowArenaBattleEndPopup(float delay) {
  auto popup = GlobalPopupManager::Inst()->ShowPopup(arenaBattleEndPopupPrefab);
  popup->SetAlias(PopupAlias::ArenaBattleEnd);
  // When the popup has run its course without being hidden, a support is chosen at random.
  // HideArenaBattleEndPopup has to be called if that is no longer wanted.
  popup
      ->SetOnCompleteAction(
          Bound(this, [this] { handler->PlayGameMyArenaRandomSupportCharacter(); }))
      ->SetDelay(delay);
}
void PreGameUIHandler::HideArenaBattleEndPopup() {
  GlobalPopupManager::Inst()->HidePopup(PopupAlias::ArenaBattleEnd);
}

// ----- leaving -----

void PreGameUIHandler::OnPause(bool paused) {
  // When the app goes into the background, the player finds the popup on coming back. A battle
  // that is paused already needs no second one, and one against another player can't be paused;
  // one against a bot can.
  if (paused && inGamePanel->active() && IsPlaying() && !handler->isPause() &&
      !handler->isArenaRealBattle())
    OnClickQuitBattle();
}

void PreGameUIHandler::OnClickQuitBattle() {
  // While the popup is open, back has to close it and not open another one. OnHideQuitPopup puts
  // the callback back.
  BackButtonManager::Inst()->SetBackButtonCB(nullptr);
  if (!IsPlaying()) return;
  // Paused before the popup appears, so that no time is lost while the player decides.
  handler->PauseGame(true);
  auto popups = SystemPopupManager::Inst();
  popups
      ->ShowTwoButtonPopup(handler->isDuelBattle() ? UITextEnum::BATTLE_PLAY_GIVEUP_ALERT
                                                   : UITextEnum::BATTLE_PLAY_QUIT_ALERT)
      ->SetClickOKButtonAction({this, &PreGameUIHandler::QuitBattle})
      ->SetClickCancelButtonAction(Bound(this, [this] { handler->PauseGame(false); }))
      ->SetHidePopupAction({this, &PreGameUIHandler::OnHideQuitPopup})
      ->SetAlias(PopupAlias::GamePause);
  // The server's end doesn't wait for the pause, so where there is one, the time that remains is
  // shown beside the question.
  if (handler->serverEndTime() > 0)
    popups->ShowPopup(gameRemainTimePopupPrefab, {handler->serverEndTime()});
}
void PreGameUIHandler::QuitBattle() {
  // Only a cancel lifts the pause otherwise; hiding the popup doesn't, so OK has to do it here.
  handler->PauseGame(false);
  handler->QuitGame();
}
void PreGameUIHandler::OnHideQuitPopup() {
  SystemPopupManager::Inst()->HidePopup(gameRemainTimePopupPrefab);
  // After a cancel the battle is still in play, and back has to ask again. Once it is over, the
  // key belongs to whatever follows.
  if (IsPlaying())
    BackButtonManager::Inst()->SetBackButtonCB({this, &PreGameUIHandler::OnClickQuitBattle});
}

// ----- the result -----

void PreGameUIHandler::ShowGameResult(const Rec<GameResultArguments>& args) {
  // Stops OnLateFrame as well, so clock and overlays stay as they are behind the result.
  inGamePanel->SetActive(false);
  // A battle can be over while the start is still counted down or a support is awaited, so both
  // popups may be open. Their actions must not reach into the result.
  HideArenaBattleStartPopup();
  HideArenaBattleEndPopup();
  // The result reports on closing whether the player wants to fight again, and this goes on to
  // ClearGame.
  GlobalPopupManager::Inst()
      ->ShowPopup(gameResultPopupPrefab, {args})
      ->SetOnHidePopupWithRestartBattleAction({this, &PreGameUIHandler::OnClickResultPanel});
  ResetFormSlots();
  formSupportPanelAnimator->object()->SetActive(false);
  bossParentObject->SetActive(false);
  HideSearchBuff();
  // Play is over, so back must not ask about leaving any more.
  BackButtonManager::Inst()->SetBackButtonCB(nullptr);
}
void PreGameUIHandler::ResetFormSlots() {
  // Serves the cards of both rows, as those of the elite can be passed as GameFormSupportList,
  // too.
  const auto reset = [](GameFormSupportList& card) {
    card.ResetControls();
    card.object()->SetActive(false);
  };
  for (const auto& card : formEliteSlots) reset(*card);
  for (const auto& card : formSupportSlots) reset(*card);
}
void PreGameUIHandler::OnClickResultPanel(bool restartBattle) { ClearGame(restartBattle); }

void PreGameUIHandler::ClearGame(bool restartBattle) {
  // Both lists speak of units of the battle that ends here, and the next one must not go by them.
  dontShowHPCharacters.clear();
  myCharacterObjs.clear();
  if (restartBattle) {
    // Ends the boss's skill while the unit is still there: it's passed by reference, so this has
    // to come before the handler clears the battle.
    if (bossCharacter) EndDangerSkill(*bossCharacter);
    HideBossSkillInform();
    ClearOverlays();
    ResetFormSlots();  // buffs may have changed since
  }
  // Comes last, since the steps above still need the battle as it was. The handler then either
  // starts again or leaves.
  handler->ClearGame(restartBattle);
}

}  // namespace Tarn
