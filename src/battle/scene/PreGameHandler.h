#pragma once
#include <string>
#include <utility>
#include <vector>

#include "battle/BattleServices.h"
#include "battle/StageHelperHandler.h"
#include "data/types/CharacterTypes.h"
#include "engine/OrderedMap.h"
#include "engine/Rotation.h"
#include "engine/Template.h"
#include "engine/Value.h"
#include "records/TarnDictionary.h"
#include "stats/StatCalculator.h"

namespace Tarn {

class ArenaBattleHandler;
class CameraController;
class GameHandler;
class QXRequest;
struct ArenaBattleSplit;
struct GameStatData;
struct InStageInfoData;
struct TarnEPData;
struct TarnRewardData;

namespace Datatable {
struct BattleSceneData;
struct CharData;
struct RaceBattle;
struct StageData;
struct StageEnemiesInfo;
struct WorldBossRage;
}  // namespace Datatable

// A battle, from the card that a formation screen has left on the device to the way back. It loads
// the stage, builds both teams, lets them fight, decides, tells the server and shows the result.
//
// The stage takes the place of the battle scene. What lies below this object stays: the display,
// its popups, the input blocker. It ends with the stage.
class PreGameHandler : public Component, public BattleScene {
  SCENE_CLASS(PreGameHandler, Component)
 public:
  static Ref<PreGameHandler> Inst();

  // ----- which battle it is -----
  Rec<TarnEPData> epData;                // its card; none when there is nothing to fight
  Rec<TarnWorldBossData> worldBossData;  // of such a battle
  EP_CATEGORY epCategory() const;
  bool isStageBattle() const;  // neither a world boss nor a subdue battle
  bool isRaidBattle() const;
  bool isHeroBattle() const;
  bool isRaceBattle() const;
  bool isArenaBattle() const override;
  bool isWorldBossBattle() const override;
  bool isGuildBattle() const override;
  bool isDuelBattle() const;
  bool isManagedBattle() const;  // the damage of its enemies counts
  bool isBossBattle() const { return m_IsBossBattle; }
  // The player places his heroes.
  bool isDeployBattle() const { return m_IsBossBattle && !isWorldBossBattle(); }
  bool isArenaRealBattle() const override { return m_IsArenaRealBattle; }
  int32_t idWorldBossSeason() const;  // 0 in others

  // ----- how it stands -----
  GameState gameState() const override { return m_GameState; }
  float gameTime() const override { return m_GameTime; }
  float remainTime() const { return m_RemainTime; }          // seconds
  int64_t serverEndTime() const { return m_ServerEndTime; }  // 0: it goes by its own clock
  GameResult gameResult() const { return m_GameResult; }
  bool isPause() const override { return m_IsPause; }
  int32_t myEliteCount() const { return m_MyEliteCount; }
  int32_t myCharacterCount() const { return m_MyCharacterCount; }
  float battleSpeed() const override;
  int32_t battleSpeedIndex = 0;
  AutoBattleType autoBattleType() const override { return m_AutoBattleType; }
  void SetAutoBattleType(AutoBattleType type) { m_AutoBattleType = type; }

  // ===== hand-over, stage and course (PreGameHandler.cpp) =====
  void Init();
  void PauseGame(bool isPause);
  void QuitGame();  // counts as lost
  void SetPlayGame() { m_GameState = GameState::PlayBefore; }
  bool IsEnableTouch(int32_t gameSlot) const override;
  void UpdateDamageLog(int32_t slotIndex, int64_t damage, int64_t damageOriginal);

  // ===== units (PreGameHandlerTeam.cpp) =====
  const Characters& GetCharacterList(GameCharacterType side) const override;
  Ref<CharacterBase> GetBossCharacter() const { return bossObj; }
  Ref<CharacterBase> GetMyCharacter(int32_t characterIndex) const;
  Ref<CharacterBase> GetCharacter(bool isMyCharacter, int32_t charListIndex) const;
  void ReadySummonCharacter(int32_t idSummon) override;
  Ref<CharacterBase> SummonCharacter(int32_t idSummon, int32_t level, int32_t evo, int32_t rank,
                                     CHILD_STAT stat, double statValue, CharacterBase& owner,
                                     CharacterBase& skillObjective) override;
  void SkipCharacterIndex(GameCharacterType side) override;

  // ===== heroes who come in later (PreGameHandlerDeploy.cpp) =====
  // Takes the nearest free place around the boss; -1 when there is none.
  int32_t GetClosestReservedPosIndex(bool attackRangeType, Vector3 startPos);
  void PlayGameMyEliteCharacter(int32_t slotIndex, Vector3 startPos);
  void PlayGameMyEliteCharactersByAutoInput();  // all of them, where they stand
  void PlayGameMyArenaSupportCharacter(int32_t slotIndex);
  void PlayGameMyArenaRandomSupportCharacter();
  void StartArenaPlacement(const Ref<CharacterBase>& unit, int32_t uiSlotIndex, Vector3 pos,
                           Vector3 dir);

  // ===== the end (PreGameHandlerEnd.cpp) =====
  void CheckGameState(CharacterBase& dead) override;
  void CheckSurvivors(const CharacterBase& dead);  // ends the battle when a side has none
  void EndGame(GameResult result, float delay);    // seconds until the winners pose
  void StopGame();
  void RemoveCharacter(CharacterBase& dead) override;
  void ResurrectCharacter(CharacterBase& dead, int64_t hp, float lifeTime) override;

  // ===== against another player (PreGameHandlerArena.cpp) =====
  int64_t serverFinishTime() const override { return m_ServerFinishTime; }
  void ResurrectCharacter(CharacterBase& dead, float lifeTime, const ArenaBattleSplit& split);

  // ===== the result (PreGameHandlerResult.cpp) =====
  void ClearGame(bool restartBattle);  // the player has seen it
  void ReturnPrevScene();
  void UpdateQuestAction(QUEST_OBJECTIVE objectiveType, int32_t objectiveTarget) override;
  void UpdateGameStat(int32_t characterIndex, GameStatType type, int64_t addValue) override;
  void UpdateGameStat(int32_t characterIndex, GameStatType type, int32_t skillIndex,
                      int64_t addValue) override;
  using GameStatDatas = std::vector<Rec<GameStatData>>;
  std::pair<GameStatDatas, GameStatDatas> GetAllGameStatDatas() const;  // own ones, enemies

  void OnCreated() override;
  void OnFirstFrame() override;
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  // ----- hand-over -----
  void CheckEP(Action<> cb);
  Rec<TarnEPData> FindCard(const InStageInfoData& info);
  void CheckEPData(const Rec<TarnEPData>& card);
  bool CheckData(const Rec<TarnEPData>& card);
  bool CheckStageData(int32_t idStage);
  bool CheckBattleSceneData(int32_t idBuilding, EP_CATEGORY category);
  void CheckChangeStageHelperPos();
  void InitFailed();  // says so, and leads back

  // ----- the stage -----
  void LoadLevelAsync();
  void onSceneLoaded(const std::string& scene);
  void onSceneLoadFailed();
  void OnOtherScene(const std::string& scene);
  void LoadStage();
  bool LoadGameForm();
  void SetupCameraController();

  // ----- the course -----
  Routine DoStartGame();
  void ResetGame();
  bool CreateTeams();
  bool CreateMyCharacters(Vector3 firstEnemyPos);
  void SetEndTime();
  int32_t GetOldGrade() const;
  void PlayGame();
  void PlayGame(const Ref<CharacterBase>& unit);
  Routine PlayGameForRaceBattle();
  Routine PlayGameForArenaBotBattle();
  Routine PlayGameForArenaBattle();
  void PlaceHeroes();
  void PlayArenaGame();
  Routine CheckAutoExploration();
  bool UpdateTime();  // whether it is over
  void UpdateWorldBossRage();
  Vector3 GetStageHelperPos(bool isMyCharacter, int32_t index) const;
  void InitReservedPos(int32_t id);
  void ReservePos(const Ref<CharacterBase>& unit, Vector3 startPos);

  // ----- units -----
  struct Spot {
    Vector3 position{0};
    Quaternion rotation{1, 0, 0, 0};
  };
  static Spot SpotFacing(Vector3 position, Vector3 target);
  Vector3 GetFirstCharPos() const;
  Spot GetEnemySpot(int32_t index) const;
  Ref<CharacterBase> GetCharacter(const std::string& prefabName, const Spot& spot);
  template <class F>
  Ref<CharacterBase> CreateCharacter(CHARACTER_TYPE type, int32_t id, Row<Datatable::CharData> row,
                                     const Spot& spot, F initialize);
  Ref<CharacterBase> CreateCharacter(const Rec<TarnHeroData>& hero, GameCharacterType side,
                                     const Spot& spot, int32_t index, bool isMyElite,
                                     StatCalculator::HeroExtras extras);
  Ref<CharacterBase> CreateMyCharacter(const Rec<TarnHeroData>& hero, const Spot& spot,
                                       int32_t index, bool isElite);
  int32_t NextEnemyIndex() const;
  bool AddEnemy(const Ref<CharacterBase>& unit, GameStatData stat);
  bool AddBoss(const Ref<CharacterBase>& unit, GameStatData stat);
  bool CreateEnemyCharacters();
  bool CreateStageEnemyCharacters();  // of subdue battles, too
  Ref<CharacterBase> CreateEnemyCharacter(Row<Datatable::StageEnemiesInfo> row, bool isFirstBoss);
  bool CreatePvpEnemyCharacters();
  bool CreateBaseRaidEnemyCharacters();
  bool CreateGuildEnemyCharacters();
  template <class Tower>
  bool CreateTower(const Tower& tower, size_t place);
  bool CreateRaceEnemyCharacters();
  void SetAggroCharacter(Ref<CharacterBase> unit);
  void SetSummonCharacterTransform(CharacterBase& unit, const CharacterBase& owner,
                                   const CharacterBase& skillObjective) const;

  // ----- heroes who come in later -----
  void Deploy(const Ref<CharacterBase>& unit, Vector3 startPos);
  void CheckPlayGameMyCharacter();
  void PlayGameMySupportCharacters();
  void PlayGameEnemyArenaSupportCharacter();
  void PlayCameraControl();
  void StartEnableCameraControl();

  // ----- the end -----
  void CheckArenaDeath(const CharacterBase& dead);
  void CheckRaceDeath(const CharacterBase& dead);
  bool IsFighting(GameCharacterType side) const;
  void EndGameTimeOver();
  void CheckEndGame(GameResult result, float delay, bool isTimeOver);
  GameResult DecideResult(GameResult result);
  GameResult CheckArenaFinish() const;
  Routine CheckResurrectCharacter(Ref<CharacterBase> unit, int64_t hp, float lifeTime);
  Routine CheckRemoveCharacter(Ref<CharacterBase> unit);

  // ----- against another player -----
  void OnReceiveArenaSocketMessage(const std::string& cmd, const Map& dic);
  void OnDisconnectedSocket(bool isCalledByCloseSocket);
  Routine WaitForArenaResultResponse();

  // ----- the result -----
  Routine BattleResultProcess(double showGameResultTime);
  void CountQuests();
  void UpdateDailyQuestAction(DAILY_QUEST_OBJECTIVE objectiveType, int32_t objectiveTarget);
  Routine SendResult();
  Routine AskToSendAgain(std::string error);
  Rec<QXRequest> DoBattleResult();
  Rec<QXRequest> DoStageResult();
  Rec<QXRequest> DoPvpHeroResult();
  void CheckReward();
  void ShowGameResultByCharacter();
  void ShowGameResult();
  Rec<GameStatData> GetGameStatData(int32_t characterIndex) const;

  // ----- of the scene -----
  Template<SceneObject> allyMarkPrefab;  // under own elite heroes

  Ref<GameHandler> gameHandler;
  Ref<CameraController> cameraController;
  Ref<ArenaBattleHandler> arenaBattleHandler;
  Ref<SceneObject> characterParent;

  Row<Datatable::BattleSceneData> battleSceneData;  // one of the two says where it takes place
  Row<Datatable::StageData> stageData;
  StageHelperData stageHelperData;
  std::string m_SceneName;
  bool m_IsBossBattle = false, m_IsArenaRealBattle = false;
  bool isChangeStageHelperPos = false;  // the opponent sees himself on the near side, too

  // By place: elites, then supports; 0 and none are empty.
  std::vector<int32_t> gameFormationIds;
  std::vector<bool> isAutoSkillEnables;
  Characters myGameFormCharObjs;

  // In order of their indexes, summons last. Elites come first among own ones.
  Characters enemyCharacterObjs, myCharacterObjs;
  Ref<CharacterBase> bossObj;
  int32_t m_BossIndex = -1, m_LeaderIndex = -1;  // among the enemies
  int32_t m_MyEliteCount = 0, m_MyCharacterCount = 0, enemyEliteCount = 0;
  std::vector<int32_t> resurrectCharacterIndices;  // of those on their way back

  int32_t idReservedPos = 0;  // 0: none
  std::vector<bool> isUsedMeleesPos, isUsedRangesPos;

  AutoBattleType m_AutoBattleType = AutoBattleType::Off;
  GameState m_GameState = GameState::None;
  bool m_IsPause = false;
  bool isPlayStarted = false;               // by the first hero on the field
  float m_GameTime = 0, m_GameEndTime = 0;  // an end of 0: the server's time counts
  // Milliseconds; 0 for none.
  int64_t m_ServerStartTime = 0, m_ServerEndTime = 0, m_ServerFinishTime = 0;
  bool isReceivedDisconnectedSocket = false;
  float m_RemainTime = 0;
  int32_t idNextWorldBossRage = 0;  // 0: no further one

  GameResult m_GameResult = GameResult::None;
  bool m_IsResultRefused = false, m_IsSendAgain = false;
  bool isRaidTimeOver = false;
  int32_t stageStar = -1;
  int32_t racePoint = 0;
  OrderedMap<int32_t, int32_t> killDatas;
  int32_t oldGrade = 0;
  int64_t worldBossBestDamage = 0;
  int64_t damageLog = 0, damagePureLog = 0;
  std::vector<int64_t> damageLogs;  // of a world boss, by game slot
  GameStatDatas myStatDatas, enemyStatDatas;
  std::vector<Rec<TarnRewardData>> rewards;
};

}  // namespace Tarn
