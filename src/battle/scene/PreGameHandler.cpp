/*
 * Takes a battle from the saved stage info to running play and keeps its clock. CheckEP picks the
 * card, checks its tables and settles speed and auto mode before the scene load begins;
 * onSceneLoaded then sets up places, camera and formation and starts DoStartGame, which resets the
 * state, creates both teams and opens play. The card in epData decides the kind of battle at
 * almost every step, so it has to be set first. m_GameState tells late callbacks and waiting
 * routines whether they may still go on, and failures before play end in InitFailed.
 */
#include "battle/scene/PreGameHandler.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "battle/CameraController.h"
#include "battle/CharacterBase.h"
#include "battle/GameHandler.h"
#include "battle/scene/ArenaBattleHandler.h"
#include "battle/scene/GameStatData.h"
#include "data/GameLabels.h"
#include "data/GameRules.h"
#include "data/SettingData.h"
#include "data/UnlockContents.h"
#include "data/base_guild_pvp/RaceBattleTables.h"
#include "data/base_guild_pvp/WorldBossTables.h"
#include "data/character/BattleLookup.h"
#include "data/character/BattleTables.h"
#include "data/character/CharacterTables.h"
#include "data/character/GrowthLookup.h"
#include "data/types/Constant.h"
#include "data/types/SoundTypes.h"
#include "data/world/StageLookup.h"
#include "engine/Camera.h"
#include "engine/Random.h"
#include "engine/SceneData.h"
#include "engine/Scenes.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "explore/AutoExplorationManager.h"
#include "framework/Logger.h"
#include "framework/StringFormat.h"
#include "pvp/Formation.h"
#include "records/DeviceSaveManager.h"
#include "records/GuildBattleData.h"
#include "records/PvpLog.h"
#include "records/TarnArenaData.h"
#include "records/TarnEPBaseRaidData.h"
#include "records/TarnEPData.h"
#include "records/TarnEPPVPData.h"
#include "records/TarnHeroData.h"
#include "records/TarnPlantData.h"
#include "records/TarnPlantLogData.h"
#include "records/TarnUserData.h"
#include "records/WorldBossRecords.h"
#include "server/ArenaSocket.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"
#include "shell/BaseOperatorUnit.h"
#include "shell/SoundManager.h"
#include "ui/InputBlocker.h"
#include "ui/QXEffectItemManager.h"
#include "ui/SystemBasePopupManager.h"

namespace Tarn {

using enum EP_CATEGORY;

SCENE_DATA(PreGameHandler, FIELDS(allyMarkPrefab))

Ref<PreGameHandler> PreGameHandler::Inst() { return Serving().As<PreGameHandler>(); }

// ----- kinds of battles -----

EP_CATEGORY PreGameHandler::epCategory() const {
  // Without a card the category is ENDINDEX, which no kind below lists, so the questions about the
  // kind answer false instead of reading null.
  return epData ? epData->Category() : EP_CATEGORY::ENDINDEX;
}
static bool IsOneOf(EP_CATEGORY category, std::initializer_list<EP_CATEGORY> kinds) {
  return std::ranges::count(kinds, category) > 0;
}
bool PreGameHandler::isStageBattle() const {
  return IsOneOf(epCategory(), {STAGE_MONSTER, STAGE_BOSS, STAGE_EXTRABOSS, STAGE_DUNGEON_TARGET});
}
bool PreGameHandler::isRaidBattle() const {
  return IsOneOf(epCategory(), {PVP_BASE_BATTLE, PVP_BASE_REVENGE});
}
bool PreGameHandler::isHeroBattle() const {
  return IsOneOf(epCategory(), {PVP_HERO_BATTLE, PVP_HERO_REVENGE});
}
bool PreGameHandler::isRaceBattle() const { return epCategory() == RACE_BATTLE; }
bool PreGameHandler::isArenaBattle() const { return epCategory() == PVP_ARENA_BATTLE; }
bool PreGameHandler::isWorldBossBattle() const { return epCategory() == STAGE_WORLDBOSS; }
bool PreGameHandler::isGuildBattle() const { return epCategory() == GUILD_BATTLE; }
bool PreGameHandler::isDuelBattle() const { return epCategory() == PVP_DUEL_BATTLE; }
// In these kinds PlayGame connects the enemies to UpdateDamageLog.
bool PreGameHandler::isManagedBattle() const {
  return isHeroBattle() || isWorldBossBattle() || isGuildBattle() || isDuelBattle();
}
int32_t PreGameHandler::idWorldBossSeason() const {
  // The question about the kind is true only with a card, so epData can be read here without
  // another test.
  return isWorldBossBattle() ? epData->value : 0;
}

float PreGameHandler::battleSpeed() const {
  // The index counts from 0 and the table from 1, so index 0 reads row 1. A missing row or a speed
  // of zero or less gives 1, which keeps the result positive.
  auto row = Datatable::dtBattleSpeed[battleSpeedIndex + 1];
  return row && row->Speed > 0 ? row->Speed : 1;
}

// ----- life -----

void PreGameHandler::OnCreated() { Serve(); }

// Components and socket delegates are set before Init, because CheckEP calls its callback at once
// and the scene load starts within the same call.
void PreGameHandler::OnFirstFrame() {
  cameraController = object()->Get<CameraController>();
  arenaBattleHandler = object()->Get<ArenaBattleHandler>();
  TarnHandler::onReceiveSocketMessageDelegate.Add(this,
                                                  &PreGameHandler::OnReceiveArenaSocketMessage);
  TarnHandler::onDisconnectedSocketDelegate.Add(this, &PreGameHandler::OnDisconnectedSocket);
  Init();
}

void PreGameHandler::OnDestroyed() {
  if (AutoExplorationManager::IsPlaying())
    AutoExplorationManager::Inst()->HideAutoExplorationPopup();
  // Takes back the content type that CheckEPData has set in both places, so that later stat
  // calculations don't run with the one of this battle.
  if (auto store = AccountDataStore::instance()) store->currentContentType = CONTENT_TYPE::NONE;
  StatCalculator::SetContentType(CONTENT_TYPE::NONE);
}

// ----- hand-over -----

void PreGameHandler::Init() { CheckEP({this, &PreGameHandler::LoadLevelAsync}); }

// epData is the sign of success: it is cleared first and set again only when CheckEPData accepts
// the card. With nothing saved, no card found or data lacking, the callback isn't called and
// InitFailed takes over.
void PreGameHandler::CheckEP(Action<> cb) {
  epData = nullptr;
  auto* device = DeviceSaveManager::Inst();
  if (device->IsSavedInStageInfoData()) CheckEPData(FindCard(device->LoadInStageInfoData()));
  if (!epData) return InitFailed();

  // Nobody sits at an automatic search to use the skills.
  m_AutoBattleType = isDuelBattle() || AutoExplorationManager::HasOpened(epData)
                         ? AutoBattleType::All
                         : AutoBattleType::Off;
  // The arena ignores the saved speed and takes index 0.
  battleSpeedIndex = isArenaBattle() ? 0 : device->LoadGameBattleSpeed();
  // Only the highest speed has to be unlocked. With three rows that is index 2, which falls back
  // to 0 while locked; index 1 passes. An index beyond the table is caught by the same test unless
  // the content is unlocked.
  if (battleSpeedIndex >= std::ssize(Datatable::dtBattleSpeed) - 1 &&
      !Datatable::IsUnlockContents(UNLOCK_CONTENTS::MAXIMUM_BATTLE_SPEED))
    battleSpeedIndex = 0;
  cb();
}

Rec<TarnEPData> PreGameHandler::FindCard(const InStageInfoData& info) {
  // A record that doesn't exist gives a null card, which CheckEPData turns away.
  const auto cardOf = [](const auto& record) { return record ? record->epData : nullptr; };
  switch (static_cast<InStageInfoType>(info.Type)) {
    case InStageInfoType::Default:
    case InStageInfoType::DailyDungeon:
      return Store().GetAreaEP(info.SearchID, info.epNum);
    case InStageInfoType::BaseRevenge:
      return cardOf(Store().plantLogs.Get(info.UID));
    case InStageInfoType::HeroRevenge:
      return cardOf(Store().GetPvpDefenseLog(info.UID));
    case InStageInfoType::Arena:
      return cardOf(Store().arena);
    case InStageInfoType::GuildBattle:
      Store().isGuildBattleJoin = true;
      return cardOf(Store().targetGuildBattleData);
    case InStageInfoType::Duel:
      return cardOf(Store().duel);
    case InStageInfoType::None:
      break;
  }
  return {};
}

// Clears what a former card has left, lets CheckData fill the table rows and sets epData last.
// When a check fails, epData and the content types stay as they were.
void PreGameHandler::CheckEPData(const Rec<TarnEPData>& card) {
  if (!card) return;
  battleSceneData = nullptr;
  stageData = nullptr;
  worldBossData = nullptr;
  m_IsBossBattle = m_IsArenaRealBattle = isChangeStageHelperPos = false;
  idNextWorldBossRage = 0;
  fatalGaugeRate = 1;
  if (!CheckData(card)) return;

  auto content = CONTENT_TYPE::NONE;
  switch (card->Category()) {
    case STAGE_BOSS:
    case STAGE_EXTRABOSS:
    case STAGE_WORLDBOSS:
    case GUILD_BATTLE:
    case STAGE_SUBDUE:
      m_IsBossBattle = true;
      break;
    case STAGE_DUNGEON_TARGET:
      // Dungeon targets can be either, so the stage id in the card's value decides. SetEndTime
      // later picks the time limit by this answer.
      m_IsBossBattle = Datatable::GetIsBossStage(card->value);
      break;
    case PVP_BASE_BATTLE:
    case PVP_BASE_REVENGE:
      m_IsBossBattle = true;
      content = CONTENT_TYPE::RAID;
      break;
    case PVP_HERO_BATTLE:
    case PVP_HERO_REVENGE:
      content = CONTENT_TYPE::PVP;
      break;
    case PVP_ARENA_BATTLE:
      // Against a bot this stays false, which makes DoStartGame choose the bot routine and
      // IsEnableTouch open the enemy slots.
      m_IsArenaRealBattle = !Store().arena->isBot;
      CheckChangeStageHelperPos();
      content = CONTENT_TYPE::ARENA;
      break;
    case PVP_DUEL_BATTLE:
      content = CONTENT_TYPE::DUEL;
      break;
    // Kinds such as STAGE_MONSTER and RACE_BATTLE are no boss battles and keep the content type
    // NONE.
    default:
      break;
  }
  // The store and StatCalculator each hold the content type, so both have to change together.
  Store().currentContentType = content;
  StatCalculator::SetContentType(content);
  epData = card;
}

// Whether the tables and the card have all that this kind needs.
bool PreGameHandler::CheckData(const Rec<TarnEPData>& card) {
  const auto category = card->Category();
  switch (category) {
    case STAGE_MONSTER:
    case STAGE_BOSS:
    case STAGE_EXTRABOSS:
    case STAGE_DUNGEON_TARGET:
    case STAGE_SUBDUE:
      return CheckStageData(card->value);
    case PVP_BASE_BATTLE:
    case PVP_BASE_REVENGE:
      // The building of the main plant selects the scene of a raid; the other kinds that use
      // battle scene data ask with building 0.
      return card->baseRaid && card->baseRaid->mainPlant &&
             CheckBattleSceneData(card->baseRaid->mainPlant->idPlant, category);
    case PVP_HERO_BATTLE:
    case PVP_HERO_REVENGE:
    case PVP_ARENA_BATTLE:
    case PVP_DUEL_BATTLE:
      return card->pvp && !card->pvp->hero.empty() && CheckBattleSceneData(0, category);
    case RACE_BATTLE:
    case GUILD_BATTLE:
      return CheckBattleSceneData(0, category);
    case STAGE_WORLDBOSS:
      worldBossData = card->worldBossData();
      if (!worldBossData || !CheckStageData(worldBossData->idStage())) return false;
      // 0 means that no rage is to come, so the count starts at 1 only if the table has that row.
      if (Datatable::dtWorldBossRage[1]) idNextWorldBossRage = 1;
      worldBossBestDamage = Store().user->worldBossMaxDamage;
      return true;
    default:
      return false;
  }
}

// A stage needs its own row and an entry for its enemies. Its gauge rate replaces the 1 from
// CheckEPData, which the kinds without a stage keep.
bool PreGameHandler::CheckStageData(int32_t idStage) {
  stageData = Datatable::dtStageData[idStage];
  if (!stageData || !Datatable::dtStageEnemies->contains(idStage)) {
    LogError(Logger::Write(
        ZU::Util::StringFormat("Check your StageData or StageEnemies! ID : {0}", idStage)));
    return false;
  }
  fatalGaugeRate = stageData->FatalGaugeRate;
  return true;
}

// For these kinds stageData stays null, and LoadLevelAsync and LoadStage read it whenever this row
// is missing. A missing row therefore has to stop the card here.
bool PreGameHandler::CheckBattleSceneData(int32_t idBuilding, EP_CATEGORY category) {
  battleSceneData = Datatable::GetBattleSceneData(ToInt(category), idBuilding);
  return static_cast<bool>(battleSceneData);
}

// Both players draw the same number and compare the same two ids from opposite sides, so exactly
// one of them changes sides.
void PreGameHandler::CheckChangeStageHelperPos() {
  // The room number is the seed, so both devices draw the same value without exchanging it. Any
  // other draw between these lines and Below would break that.
  Random::Seed(static_cast<uint64_t>(Store().arena->seqRoom));
  const bool isFirst = TarnHandler::GetUidUser() < Store().arena->uidUser;
  // If the draw is 1, the player with the smaller uid gets true == true and changes, while the
  // other gets true == false and stays. If it is 0, the other one changes.
  isChangeStageHelperPos = (Random::Below(2) != 0) == isFirst;
}

void PreGameHandler::InitFailed() {
  // An opponent in the arena shouldn't wait. This player reads enough here.
  isReceivedDisconnectedSocket = true;
  TarnHandler::CloseArenaSocket();
  if (auto app = BaseOperatorUnit::instance()) app->FinishLoadProgress();
  if (auto popups = SuperOverlayPopupManager::Inst())
    popups->ShowOneButtonPopup(UITextEnum::BATTLE_INVALID)
        ->SetClickButtonAction({this, &PreGameHandler::ReturnPrevScene});
}

// ----- the stage -----

void PreGameHandler::LoadLevelAsync() {
  // The number is padded to four digits: scene 7 becomes "Game0007".
  m_SceneName = ZU::Util::StringFormat("Game{0:0000}",
                                       battleSceneData ? battleSceneData->Scene : stageData->Scene);
  // onSceneLoaded goes on only in this state, so it has to be set before the load is started.
  m_GameState = GameState::GameLoad;
  // The load replaces the present scene, and this object has to outlive it to receive the
  // callbacks.
  object()->SurviveSceneLoads();
  Scenes::loaded().Add(this, &PreGameHandler::OnOtherScene);
  BaseOperatorUnit::instance()->LoadLevelFromAssetBundle_Async(
      m_SceneName, m_SceneName, true, {this, &PreGameHandler::onSceneLoaded},
      {this, &PreGameHandler::onSceneLoadFailed});
}

// A restart of the app came in between.
void PreGameHandler::OnOtherScene(const std::string& scene) {
  // Listens for a single load. If another scene than the expected one arrives, the surviving
  // object would stay behind in it, so it is destroyed.
  Scenes::loaded().Remove(this, &PreGameHandler::OnOtherScene);
  if (scene != m_SceneName) Destroy(Ref<SceneObject>(object()));
}

void PreGameHandler::onSceneLoadFailed() {
  // From now on it ends with the present scene again.
  Scenes::loaded().Remove(this, &PreGameHandler::OnOtherScene);
  object()->SetParent(SceneObject::Make("Battle"), true);
  InitFailed();
}

void PreGameHandler::onSceneLoaded(const std::string&) {
  // A callback that comes after the state has moved on must not start the game a second time.
  if (m_GameState != GameState::GameLoad) return;
  gameHandler = FindInScene<GameHandler>();
  // A scene without a GameHandler can't be played and is treated like a failed load.
  if (!gameHandler) return onSceneLoadFailed();
  // This fills stageHelperData, from which DoStartGame takes the places of the units.
  LoadStage();
  if (!LoadGameForm()) return InitFailed();
  StartRoutine(DoStartGame());
}

void PreGameHandler::LoadStage() {
  auto stages = gameHandler->stageHelperHandler();
  if (!stages) return LogError(Logger::Write("StageHelperHandler is not found."));
  stageHelperData = stages->GetData(battleSceneData ? battleSceneData->StageHelperIndex
                                                    : stageData->StageHelperIndex);
  // An empty list of enemy places is taken as a sign that the index is unknown; the first entry
  // then stands in, so the battle can still go on.
  if (stageHelperData.enemiesPos.empty()) {
    LogWarning(Logger::Write("StageHelperIndex is not found."));
    stageHelperData = stages->GetFirstData();
  }
  SetupCameraController();
}

void PreGameHandler::SetupCameraController() {
  auto camera = Camera::Main();
  // A battle can run without the controller; DoStartGame tests for it as well.
  if (!camera || !cameraController) return;
  cameraController->SetCamera(camera);
  Display().SetupWorldCamera(camera);
  camera->fieldOfView = stageHelperData.cameraFOV;
  cameraController->Initialize(m_IsBossBattle, isWorldBossBattle(), stageHelperData);
}

bool PreGameHandler::LoadGameForm() {
  auto* device = DeviceSaveManager::Inst();
  const auto type = epData->gameFormBattleType();
  // Automatic exploration has a saved formation of its own, apart from the one for the same battle
  // type played by hand.
  const auto form = AutoExplorationManager::HasOpened(epData)
                        ? device->LoadGameFormAutoData(ToInt(GetGameFormType(type)))
                        : device->LoadGameFormData(type).data;
  if (!form) return false;
  gameFormationIds = form->idHeroes;
  // Cuts a list that is too long and leaves a shorter one alone. With a maximum of 5, seven ids
  // become five and three stay three.
  gameFormationIds.resize(std::min<size_t>(gameFormationIds.size(), Constant::FormMemberMax));
  isAutoSkillEnables = form->isAutoSkillEnables;
  return true;
}

// ----- the start -----

void PreGameHandler::ResetGame() {
  // Sets the state of one game back to its beginning. It needs gameHandler, so it can run only
  // after the scene has loaded, and it must come before CreateTeams, which appends to the lists
  // and counts up from zero.
  CharacterBase::StartNewGame();
  m_GameState = GameState::Start;
  // The setting is a share of the maximum: 0.5 lets both sides start with a half-full gauge.
  myFatalSkillPoint = enemyFatalSkillPoint =
      Datatable::settingData->PvpInitFatalGauge * Constant::FatalSkillPointMax;
  characterParent = gameHandler->characterParent();
  bossObj = nullptr;
  // -1 means none, since 0 is a valid index.
  m_BossIndex = m_LeaderIndex = -1;
  m_MyEliteCount = m_MyCharacterCount = enemyEliteCount = 0;
  enemyCharacterObjs.clear(), myCharacterObjs.clear(), myGameFormCharObjs.clear();
  enemyStatDatas.clear(), myStatDatas.clear();
  resurrectCharacterIndices.clear();
  isPlayStarted = false;
  m_GameTime = m_GameEndTime = m_RemainTime = 0;
  m_ServerStartTime = m_ServerEndTime = m_ServerFinishTime = 0;
  m_GameResult = GameResult::None;
  m_IsResultRefused = isRaidTimeOver = false;
  stageStar = -1;
  racePoint = 0;
  killDatas.clear();
  damageLog = damagePureLog = 0;
  damageLogs.clear();
}

Routine PreGameHandler::DoStartGame() {
  // The start stretches over several frames with input blocked. Each way out of this routine has
  // to release the block, or the screen would stay dead.
  InputBlocker::SetBlock(this);
  ResetGame();
  co_await NextFrame();
  bool isReady = false;
  // isReady turns true only if CreateTeams runs to its end and succeeds; anything else leads to
  // the failure branch.
  Guard("teams", [&] { isReady = CreateTeams(); });
  if (!isReady) {
    InputBlocker::ResetBlock(this);
    InitFailed();
    co_return;
  }
  if (cameraController) cameraController->ResetCameraData();
  if (!isArenaBattle()) PlayCameraControl();
  if (auto app = BaseOperatorUnit::instance()) app->FinishLoadProgress();
  co_await NextFrame();
  co_await WaitRealSeconds(0.5);  // the screen is blocked: a tutorial may have paused already
  if (m_GameState != GameState::Start) {  // the opponent has left
    InputBlocker::ResetBlock(this);
    co_return;
  }

  // Comes after the waits because a raid's limit is counted from the server time at this moment;
  // set earlier, the waits would use up part of it.
  SetEndTime();
  gameHandler->UpdateTimeScale();
  if (isWorldBossBattle()) {
    // The lists of used places get their size here, so this has to come before ReservePos.
    InitReservedPos(bossObj->charData->ReservedPos);
    for (const auto& unit : myCharacterObjs) ReservePos(unit, unit->position());
    // One entry for each unit of both sides, indexed by slot. Five own units and one enemy give
    // six entries, slots 0 to 5.
    damageLogs.assign(myCharacterObjs.size() + enemyCharacterObjs.size(), 0);
    co_await Display().ShowWorldBossStartPopup(epData->value);
    co_await WaitRealSeconds(0.5);
  }
  Display().ShowGamePlay(epCategory(), myFatalSkillPoint, worldBossData);
  if (isDeployBattle()) {
    InitReservedPos(bossObj->charData->ReservedPos);
    if (m_MyEliteCount < m_MyCharacterCount)
      Display().ShowSupportIndicator(GetStageHelperPos(true, Constant::FormEliteMax));
    // The clock runs from here, because OnFrame counts time in Play even though PlayGame hasn't
    // been called by this branch.
    m_GameState = GameState::Play;
    CheckPlayGameMyCharacter();
    AccountHooks::CheckTrigger(EVENT_TRIGGER::START_BOSS_BATTLE);
  } else {
    // The world boss has reserved its places above, and another call with 0 would discard its
    // idReservedPos.
    if (!isWorldBossBattle()) InitReservedPos(0);
    if (isArenaBattle())
      StartRoutine(m_IsArenaRealBattle ? PlayGameForArenaBattle() : PlayGameForArenaBotBattle());
    else if (isRaceBattle())
      StartRoutine(PlayGameForRaceBattle());
    else
      PlayGame();
    StartEnableCameraControl();
  }
  SoundManager::PlayBGM(m_IsBossBattle ? SoundBGM::BattleBoss : SoundBGM::BattleNormal, true,
                        false);
  InputBlocker::ResetBlock(this);
  StartRoutine(CheckAutoExploration());
}

bool PreGameHandler::CreateTeams() {
  // The enemies come first, and a boss battle without its boss is refused here, because later
  // steps such as UpdateWorldBossRage read bossObj directly.
  if (!CreateEnemyCharacters() || (m_IsBossBattle && !bossObj)) return false;
  if (!CreateMyCharacters(GetStageHelperPos(false, 0))) return false;
  // Both teams are complete by now, since the lists and indices are passed on as they stand. The
  // enemy heroes are passed as a pointer into epData, so the card has to outlive its use.
  gameHandler->Initialize({.gameFormationIds = gameFormationIds,
                           .elitePlaces = Formation::FirstSupport(),
                           .isAutoSkillEnables = isAutoSkillEnables,
                           .myCharacters = myCharacterObjs,
                           .enemyEliteCount = enemyEliteCount,
                           .enemyCharacters = enemyCharacterObjs,
                           .bossIndex = m_BossIndex,
                           .leaderIndex = m_LeaderIndex,
                           .isRaidBattle = isRaidBattle(),
                           .userNickname = isRaidBattle() ? epData->baseRaid->nickname : "",
                           .enemyHeroes = isArenaBattle() ? &epData->pvp->hero : nullptr});
  return gameHandler->isInited();
}

// Heroes stand side by side; empty places of the formation leave no gap.
bool PreGameHandler::CreateMyCharacters(Vector3 firstEnemyPos) {
  // In these kinds the units are created but inactive, and PlayGame passes over inactive ones.
  const bool isWaiting = isDeployBattle() || isArenaBattle();
  for (size_t place = 0; place < gameFormationIds.size(); ++place) {
    // This list keeps a null for each empty place, while myCharacterObjs holds units only. A
    // formation of 7, 0, 9 gives 7, null, 9 here and 7, 9 there, with indices 0 and 1.
    Ref<CharacterBase>& unit = myGameFormCharObjs.emplace_back();
    const int32_t idHero = gameFormationIds[place];
    if (idHero <= 0) continue;
    const auto hero = Store().GetHeroData(idHero);
    const int32_t index = m_MyCharacterCount;
    // Decided by the place and not by the index, so that a gap among the elites doesn't turn a
    // support into one.
    const bool isElite = static_cast<int32_t>(place) < Formation::FirstSupport();
    unit = CreateMyCharacter(hero, SpotFacing(GetStageHelperPos(true, index), firstEnemyPos), index,
                             isElite);
    if (!unit) return false;
    if (isWaiting) unit->object()->SetActive(false);
    myCharacterObjs.push_back(unit);
    Display().AddCharacter(*unit);
    // Places are visited in order, so elites get the lowest indices. IsEnableTouch relies on this
    // when it compares a slot with the two counts.
    if (isElite) ++m_MyEliteCount;
    ++m_MyCharacterCount;
    auto stat = Rec<GameStatData>::New(GameStatData{.characterIndex = index,
                                                    .name = hero->name(),
                                                    .faceImage = hero->faceImage(),
                                                    .role = hero->role(),
                                                    .Quality = hero->quality(),
                                                    .rankValue = hero->rankValue(),
                                                    .evo = hero->evo,
                                                    .limitBreak = hero->limitBreak});
    // Level and experience go in together with the rate that the table gives for them.
    stat->SetExp(hero->level, hero->exp,
                 Datatable::GetCharExpRate(CHARACTER_TYPE::HERO, hero->exp, hero->level));
    myStatDatas.push_back(stat);
  }
  return true;
}

void PreGameHandler::SetEndTime() {
  const auto& setting = *Datatable::settingData;
  const auto seconds = [&]() -> int32_t {
    switch (epCategory()) {
      case STAGE_MONSTER:
        return setting.MonsterTime;
      case STAGE_BOSS:
      case STAGE_EXTRABOSS:
        return setting.BossTime;
      case STAGE_DUNGEON_TARGET:
        return m_IsBossBattle ? setting.BossTime : setting.MonsterTime;
      case PVP_HERO_BATTLE:
      case PVP_HERO_REVENGE:
        return setting.PvpTime;
      case RACE_BATTLE:
        return setting.RaceBattleTime;
      case STAGE_WORLDBOSS:
        return setting.WorldBossTime;
      case GUILD_BATTLE:
        return setting.GBOneAttackTime;
      case PVP_DUEL_BATTLE:
        return setting.DuelTime;
      case STAGE_SUBDUE:
        return setting.SubdueTime;
      default:
        // 0 means no limit on the own clock. UpdateTime then looks at m_ServerEndTime, as in a
        // raid.
        return 0;
    }
  };
  m_GameEndTime = static_cast<float>(seconds());
  // Server time is in milliseconds and the setting in seconds: 180 becomes 180000. The product is
  // formed in 64 bits.
  if (isRaidBattle())
    m_ServerEndTime = TarnHandler::serverTime() + int64_t{setting.RaidBattleTime} * 1000;
  oldGrade = GetOldGrade();
}

int32_t PreGameHandler::GetOldGrade() const {
  const auto& user = *Store().user;
  if (isArenaBattle()) return user.arenaGrade();
  if (!isHeroBattle()) return 0;
  // The first match of a season starts from the limit that the reset has set.
  const int32_t resetPoint = Datatable::settingData->PvpResetPoint;
  // With a reset point of 1000 and 1400 points before the first match, the grade is that of 1000.
  // From the second match on, the current grade counts.
  if (user.pvpHeroMatchCount == 0 && user.pvpHeroPoint() > resetPoint)
    return Util::GetPvpGradeByPoint(resetPoint);
  return user.pvpHeroGrade();
}

Routine PreGameHandler::CheckAutoExploration() {
  if (!AutoExplorationManager::HasOpened(epData)) co_return;
  AutoExplorationManager::Inst()->ShowAutoExplorationBattlePopup();
  if (!isDeployBattle()) co_return;
  // In a deploy battle the player gets this time to act before the automatic input button is
  // pressed for them.
  co_await WaitSeconds(static_cast<double>(Datatable::settingData->AutoExplorationWaitTime));
  Display().OnClickAutoInputBtn();
}

// ----- play -----

void PreGameHandler::PlayGame() {
  isPlayStarted = true;
  m_GameState = GameState::Play;
  for (const auto& unit : Characters(enemyCharacterObjs)) {
    // The action is attached before the unit starts, so that its first hit is counted too. Only
    // enemies get it, as the log is about damage done to them.
    if (unit && isManagedBattle())
      unit->updateDamageAction = {this, &PreGameHandler::UpdateDamageLog};
    PlayGame(unit);
  }
  for (const auto& unit : Characters(myCharacterObjs)) PlayGame(unit);
  // Gauges that are full from the start tell nobody.
  if (IsFatalSkillFull()) gameHandler->NotifyMyFatalSkillFull();
  if (enemyFatalSkillPoint >= Constant::FatalSkillPointMax && !m_IsArenaRealBattle)
    gameHandler->NotifyEnemyFatalSkillFull();
}
void PreGameHandler::PlayGame(const Ref<CharacterBase>& unit) {
  // Units that are still inactive are left out and have to be started when they are activated, as
  // PlayGameForRaceBattle does.
  if (unit && unit->object()->active()) unit->PlayGame();
}

// Its enemies come one after the other.
Routine PreGameHandler::PlayGameForRaceBattle() {
  PlayGame();
  // The list is read by index and the unit copied, because a reference into the list might not
  // survive a change during the wait.
  for (size_t i = 0; i < enemyCharacterObjs.size(); ++i) {
    const auto unit = enemyCharacterObjs[i];
    // The first empty entry or other type ends the sequence, so the race heroes have to stand at
    // the front, in the order of their times.
    if (!unit || unit->charType != CHARACTER_TYPE::RACE_HERO) co_return;
    if (unit->object()->active()) continue;
    const auto row = Datatable::dtRaceBattle[unit->idData];
    // Time in the table counts from the start of the battle. If it is 30 and the clock shows 12,
    // the wait is 18 seconds. Without a row the unit comes with no delay of its own.
    co_await WaitSeconds(row ? static_cast<double>(static_cast<float>(row->Time) - m_GameTime) : 0);
    // The battle may have ended during the wait, and no new enemy may enter then.
    if (m_GameState != GameState::Play) co_return;
    unit->object()->SetActive(true);
    unit->PlayGameForRaceBattle();
  }
}

void PreGameHandler::OnFrame() {
  if (m_GameState != GameState::Play && m_GameState != GameState::EndWait) return;
  // The own clock stands still in EndWait, while UpdateTime below can still follow the server's.
  if (m_GameState == GameState::Play) m_GameTime += static_cast<float>(Time::Delta());
  const bool isOver = UpdateTime();
  if (isOver) m_RemainTime = 0;
  if (m_GameState == GameState::EndWait) {
    // The arena result is awaited until this delay after the server's finish time has passed; then
    // the game ends without one.
    if (TarnHandler::serverTime() >= m_ServerFinishTime + Constant::ArenaEndDelayTime)
      EndGame(GameResult::None, 0);
  } else if (isOver && !m_IsPause) {
    // During a pause the end is held back: the remaining time shows 0, and the first frame after
    // the pause ends the game.
    EndGameTimeOver();
  }
}

bool PreGameHandler::UpdateTime() {
  // In Play a limit on the own clock goes before the server's. If neither is set, the answer is
  // false and the battle has no time limit.
  if (m_GameState == GameState::Play && m_GameEndTime > 0) {
    m_RemainTime = m_GameEndTime - m_GameTime;
    UpdateWorldBossRage();
    return m_GameTime >= m_GameEndTime;
  }
  if (m_ServerEndTime <= 0) return false;
  const int64_t millis = m_ServerEndTime - TarnHandler::serverTime();
  // Whole seconds are shown, rounded down: 1999 ms gives 1 and 999 ms gives 0, but time is over
  // only when the milliseconds themselves reach 0.
  m_RemainTime = static_cast<float>(millis / 1000);
  return millis <= 0;
}

void PreGameHandler::UpdateWorldBossRage() {
  if (!isWorldBossBattle() || idNextWorldBossRage <= 0) return;
  const auto row = Datatable::dtWorldBossRage[idNextWorldBossRage];
  // At most one stage of rage starts in a frame, so the rows need rising seconds to take effect in
  // order.
  if (!row || m_GameTime < static_cast<float>(row->Second)) return;
  bossObj->worldBossDamageAmplify = row->Multiplier;
  Display().ShowWorldBossWarningPopup();
  // After the last row the index becomes 0, and the first test ends the work from then on. With
  // rows 1 to 3, row 3 is followed by 0.
  idNextWorldBossRage =
      Datatable::dtWorldBossRage[idNextWorldBossRage + 1] ? idNextWorldBossRage + 1 : 0;
}

void PreGameHandler::PauseGame(bool isPause) {
  // The result waits for its time behind a blocked screen.
  if (m_IsPause == isPause || (isPause && m_GameState >= GameState::End)) return;
  m_IsPause = isPause;
  if (gameHandler) gameHandler->UpdateTimeScale();
  auto effects = QXEffectItemManager::inst();
  if (isPause) {
    // Only animations under this id stop, so others can go on during the pause.
    PauseTweens(Constant::GamePauseAnimID);
    if (effects) effects->Pause(Constant::GamePauseAnimID);
  } else {
    PlayTweens(Constant::GamePauseAnimID);
    if (effects) effects->Play(Constant::GamePauseAnimID);
  }
}

void PreGameHandler::QuitGame() {
  Display().ResetSelectSlot();
  // Leaving a duel counts as a defeat; other kinds end without a result.
  EndGame(isDuelBattle() ? GameResult::Lose : GameResult::None, 0);
}

void PreGameHandler::UpdateDamageLog(int32_t slotIndex, int64_t damage, int64_t damageOriginal) {
  // The world boss needs the damage of each slot, and a slot outside the list is ignored. The
  // other managed kinds need only the two sums, where a negative original damage counts as 0.
  if (isWorldBossBattle()) {
    if (slotIndex >= 0 && slotIndex < std::ssize(damageLogs))
      damageLogs[static_cast<size_t>(slotIndex)] += damage;
    return;
  }
  damageLog += damage;
  damagePureLog += std::max<int64_t>(damageOriginal, 0);
}

// Own units come first among game slots.
bool PreGameHandler::IsEnableTouch(int32_t slot) const {
  // With three elites and five own units, slots 0 to 2 always react, 3 and 4 only in the arena,
  // and those from 5 on, the enemies, in hero battles or against an arena bot.
  if (slot < m_MyEliteCount) return true;
  if (slot < m_MyCharacterCount) return isArenaBattle();
  return isHeroBattle() || (isArenaBattle() && !m_IsArenaRealBattle);
}

// ----- places -----

Vector3 PreGameHandler::GetStageHelperPos(bool isMyCharacter, int32_t index) const {
  // The two flags are compared so that a change of sides swaps both lists: own units then take
  // enemiesPos and enemies take charsPos. An index outside the list gives the origin.
  const auto& places = isMyCharacter != isChangeStageHelperPos ? stageHelperData.charsPos
                                                               : stageHelperData.enemiesPos;
  return index >= 0 && index < std::ssize(places) ? places[static_cast<size_t>(index)] : Vector3(0);
}

void PreGameHandler::InitReservedPos(int32_t id) {
  const auto row = Datatable::dtReservedPos[id];
  // An unknown id is stored as 0 and leaves the lists untouched. Otherwise they get one flag for
  // each place of the row, all free again, so earlier reservations are lost.
  idReservedPos = row ? id : 0;
  if (!row) return;
  isUsedMeleesPos.assign(DatatableExtensions::MeleePositionsXYZ(row).size(), false);
  isUsedRangesPos.assign(DatatableExtensions::RangePositionsXYZ(row).size(), false);
}

}  // namespace Tarn
