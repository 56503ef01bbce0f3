#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "battle/BattleFieldTypes.h"
#include "data/Table.h"
#include "data/types/BattleTypes.h"
#include "data/types/ExplorationTypes.h"
#include "data/types/QuestTypes.h"
#include "data/types/SkillTypes.h"
#include "data/types/StatTypes.h"
#include "data/types/UITextEnum.h"
#include "engine/SceneObject.h"
#include "framework/Names.h"
#include "framework/Record.h"
#include "framework/SafeMath.h"

// What units ask of the battle around them. Each controller of the battle scene takes one of these
// parts: it derives from it and says Serve() in its created hook. A part that nobody has taken, or
// an operation that isn't overridden, does nothing; so units also fight without display or camera.
namespace Engine {
class Camera;
}

namespace Tarn {

class CharacterBase;
class Projectile;
struct ArenaBuffData;
struct GameCharInfo;
struct GameResultArguments;
struct TarnHeroData;
struct TarnWorldBossData;
namespace Datatable {
struct ActiveSkill;
}

template <class T>
class BattleService {
 public:
  virtual ~BattleService() = default;
  static T& Inst() {
    static T nobody;
    T* serving = serving_.get();
    return serving ? *serving : nobody;
  }
  static const Ref<T>& Serving() { return serving_; }  // none when nobody has taken it

 protected:
  void Serve() { serving_ = static_cast<T*>(this); }

 private:
  static inline Ref<T> serving_;
};

// The battle itself: PreGameHandler.
class BattleScene : public BattleService<BattleScene> {
 public:
  using Characters = std::vector<Ref<CharacterBase>>;

  virtual GameState gameState() const { return GameState::None; }
  virtual float gameTime() const { return 0; }  // seconds of play
  virtual bool isArenaBattle() const { return false; }
  virtual bool isArenaRealBattle() const { return false; }  // the opponent plays, too
  virtual int64_t serverFinishTime() const { return 0; }    // when that was decided; 0: it isn't
  virtual bool isWorldBossBattle() const { return false; }
  virtual bool isGuildBattle() const { return false; }
  virtual bool isPause() const { return false; }
  virtual float battleSpeed() const { return 1; }
  int64_t ServerMillis(float seconds) const {  // that game seconds take by the server's clock
    return ZU::Util::Truncate<int64_t>(seconds * 1000 / battleSpeed());
  }
  virtual AutoBattleType autoBattleType() const { return AutoBattleType::Off; }
  virtual bool IsEnableTouch(int32_t gameSlot) const { return false; }  // it starts with a charge
  // In order of their indexes, summons last. Places may be empty.
  virtual const Characters& GetCharacterList(GameCharacterType side) const {
    static const Characters none;
    return none;
  }

  virtual void CheckGameState(CharacterBase& dead) {}  // does this death end the battle?
  virtual void RemoveCharacter(CharacterBase& dead) {}
  virtual void ResurrectCharacter(CharacterBase& dead, int64_t hp, float lifeTime) {}
  virtual void ReadySummonCharacter(int32_t idSummon) {}  // loads what it will need
  // None when there is no such summon. It plays already.
  virtual Ref<CharacterBase> SummonCharacter(int32_t idSummon, int32_t lv, int32_t evo,
                                             int32_t rank, CHILD_STAT stat, double statValue,
                                             CharacterBase& owner, CharacterBase& skillObjective) {
    return {};
  }
  virtual void SkipCharacterIndex(GameCharacterType side) {}  // that place stays empty

  // ----- fatal gauges, from 0 to 100 (FatalSkillPoint.cpp) -----
  float myFatalSkillPoint = 0, enemyFatalSkillPoint = 0;
  float fatalGaugeRate = 1;  // of every gain
  virtual void AddFatalSkillPoint(GameCharacterType side, float point);
  void UsedFatalSkillPoint(GameCharacterType side);
  bool IsFatalSkillFull() const;  // the player's

  virtual void UpdateGameStat(int32_t characterIndex, GameStatType type, int64_t value) {}
  // The type is the family's first, for normal skills.
  virtual void UpdateGameStat(int32_t characterIndex, GameStatType type, int32_t skillIndex,
                              int64_t value) {}
  virtual void UpdateQuestAction(QUEST_OBJECTIVE objective, int32_t target) {}
};

// The player's hand, charges and gauges: GameHandler. Units are known by their gameSlotIndex.
class SkillController : public BattleService<SkillController> {
 public:
  virtual void PlayGame(int32_t slot) {}
  virtual void DieCharacter(int32_t slot) {}
  virtual void ResurrectCharacter(int32_t slot) {}

  virtual void UseReservedTouchSkill(int32_t slot) {}
  virtual void StartTouchSkillAnim(int32_t slot) {}
  virtual void CancelTouchSkillAnim(int32_t slot) {}
  virtual void StartFatalSkillAnim(int32_t slot) {}
  virtual void CancelFatalSkillAnim(int32_t slot) {}

  // The slow motion around touch and fatal skills of the player's elite heroes.
  virtual void EnterFocusTouchSkill(CharacterBase& unit, bool isFatal) {}
  virtual void ExitFocusTouchSkillTime(CharacterBase& unit, bool isFatal) {}
  virtual void ExitFocusTouchSkillAction(CharacterBase& unit, bool isFatal) {}

  virtual void NotifyMyFatalSkillFull() {}
  virtual void NotifyEnemyFatalSkillFull() {}
};

// What is shown over and around the battlefield: PreGameUIHandler.
class BattleDisplay : public BattleService<BattleDisplay> {
 public:
  virtual void ShowDamageNumber(CharacterBase& unit, DamageFontType font, DamageFontColorType color,
                                int64_t number) {}
  virtual void ShowDamageMsgText(CharacterBase& unit, UITextEnum text) {}
  virtual void ShowBuffText(CharacterBase& unit, BuffTextColorType color, const std::string& text) {
  }
  virtual void HideHPGauge(CharacterBase& unit) {}  // it has faded

  // Buff icons over a unit: the newest comes and goes.
  virtual void ShowBuffIcon(CharacterBase& unit, bool isBuff) {}
  virtual void HideBuffIcon(CharacterBase& unit, bool isBuff) {}
  // Buff icons on the card of an elite hero, by uiSlotIndex. New ones come first, or isLast.
  virtual void ShowBuffIcon(int32_t slot, bool isBuff, bool isLast, const std::string& icon,
                            int32_t number) {}
  virtual void HideBuffIcon(int32_t slot, bool isBuff, int32_t buffIndex, bool isShowLast) {}
  virtual void ChangeBuffIconNumber(int32_t slot, bool isBuff, int32_t buffIndex, int32_t number) {}

  virtual void StartBossSkill(Row<Datatable::ActiveSkill> skill) {}
  // Warnings of an enemy's skill; the rate goes from 0 to 1.
  virtual void StartDangerSkill(CharacterBase& unit, int32_t idSkill, float duration) {}
  virtual void UpdateDangerSkill(CharacterBase& unit, float rate) {}
  virtual void EndDangerSkill(CharacterBase& unit) {}

  // ----- cards and gauges, told by GameHandler; slots that have no card don't matter -----
  using HeroDatas = std::vector<Rec<TarnHeroData>>;
  using GameCharInfos = std::vector<Rec<GameCharInfo>>;
  virtual void SetMyGameFormCount(int32_t myEliteCount, int32_t mySupportCount) {}
  virtual void SetUserAndBossInfo(bool isWorldBossBattle, bool isRaidBattle,
                                  const std::string& userNickname, Ref<CharacterBase> boss) {}
  virtual void SetMyGameForm(const HeroDatas& heroes, const GameCharInfos& infos) {}
  virtual void ExtendMyEliteSlot(Rec<TarnHeroData> hero, Rec<GameCharInfo> info) {}
  virtual void ChangeMyEliteSlot(int32_t slot, Rec<TarnHeroData> hero, Rec<GameCharInfo> info) {}
  virtual void ChangeArenaSupportSlots(const std::vector<int32_t>& indices,
                                       const HeroDatas& heroes) {}
  virtual void SetArenaEnemySlots(int32_t slot, int32_t enemyEliteCount,
                                  const std::vector<int32_t>& indices, const HeroDatas& heroes) {}
  virtual void SetGameFormGrayScale(int32_t slot, bool isGrayScale) {}

  virtual void SetTouchSkillCount(int32_t slot, int32_t count, bool isAnim) {}
  virtual void ShowTouchSkillChargeTime(int32_t slot, bool isShowTime, bool isShowLine) {}
  virtual void SetTouchSkillChargeTimeRate(int32_t slot, float rate) {}
  virtual void ShowTouchSkillReuseTime(int32_t slot, bool isShow) {}
  virtual void SetTouchSkillReuseTimeRate(int32_t slot, float rate) {}
  virtual void UpdateEnableTouch(int32_t slot, bool isEnable, bool isByReuseTime) {}
  virtual void UpdateEnableFatal(int32_t slot, bool isEnable) {}
  virtual void StartFocusSkill(CharacterBase& unit) {}
  virtual void SetFatalSkillPoint(float point) {}
  virtual void SetFatalSkillFull(bool isFull) {}

  virtual void UpdateHPGauge(int32_t slot, float percent) {}
  virtual void UpdateWorldBossTotalDamage(int64_t totalDamage) {}
  virtual void UpdateGuildBattleTotalDamage(int64_t totalDamage, int32_t multiplier,
                                            float percent) {}

  // ----- told by the battle itself -----
  virtual void SetupWorldCamera(const Ref<Camera>& camera) {}
  virtual void AddCharacter(CharacterBase& unit) {}  // own ones only, summons too
  virtual void RemoveCharacter(CharacterBase& unit) {}
  virtual void AddDontShowHPCharacter(CharacterBase& unit) {}  // no gauge over it
  virtual void ShowAggro(int32_t characterIndex) {}            // whom the boss is after
  virtual void HideAggro() {}
  virtual Ref<CharacterBase> GetAggroCharacter() const { return {}; }
  virtual void ShowGamePlay(EP_CATEGORY category, float fatalSkillPoint,
                            const Rec<TarnWorldBossData>& worldBossData) {}
  virtual void ResetSelectSlot() {}
  virtual void SetRacePoint(int32_t point) {}
  // A popup to wait for.
  virtual RoutineHandle ShowWorldBossStartPopup(int32_t idSeason) { return {}; }
  virtual void ShowWorldBossWarningPopup() {}
  virtual void ShowGameResult(const Rec<GameResultArguments>& args) {}

  // Heroes who wait for their place: the mark where supports come in, the button for all elites.
  virtual void ShowSupportIndicator(Vector3 worldPos) {}
  virtual void HideSupportIndicator() {}
  virtual std::optional<Vector3> GetSupportIndicatorPosition() const { return {}; }
  virtual void HideAutoInputButton() {}
  virtual void OnClickAutoInputBtn() {}  // as if the player pressed it

  virtual void ShowArenaSupportNoti(bool isShow) {}  // a support can take a place
  virtual void SetArenaBattleStartTime(int64_t serverStartTime) {}
  virtual void HideArenaBattleStartPopup() {}
  virtual void ShowArenaBattleStartOnce() {}
  virtual void ShowArenaBattleEndPopup(float delay) {}  // no elite hero is left
  virtual void HideArenaBattleEndPopup() {}
};
inline BattleDisplay& Display() { return BattleDisplay::Inst(); }

// CameraController.
class BattleCamera : public BattleService<BattleCamera> {
 public:
  virtual void StartSkill(CharacterBase& unit, Ref<CharacterBase> objective, bool isFatal) {}
  virtual void CancelSkill(CharacterBase& unit) {}
  virtual void AddProjectile(Projectile& projectile) {}
  virtual void RemoveProjectile(Projectile& projectile) {}
};

// Battles against another player at the same time: ArenaBattleHandler. Own units don't act there,
// they tell what they would do, and act when the server has told both players.
class ArenaLink : public BattleService<ArenaLink> {
 public:
  // No animation: an aura or condition skill.
  virtual void SimulateSkill(CharacterBase& unit, int32_t skillIndex, Ref<CharacterBase> objective,
                             bool isAnimation) {}
  virtual void SendMove(CharacterBase& unit, int32_t skillIndex, Ref<CharacterBase> objective,
                        MoveType moveType, Vector3 pos) {}
  virtual void ArenaDie(CharacterBase& unit) {}
  virtual void DieCharacter(CharacterBase& unit) {}  // told in every kind of battle
  virtual void AddBuffData(const Rec<ArenaBuffData>& buff) {}
  virtual void RemoveBuffData(const Rec<ArenaBuffData>& buff) {}  // and ends it
};

}  // namespace Tarn
