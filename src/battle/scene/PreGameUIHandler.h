/*
 * Shows a battle on the screen and turns the player's touches into requests to it. The battle
 * speaks to it through the overrides of BattleDisplay, naming either a slot number or a unit. A
 * slot number is looked up among the cards and the value is handed to the card found, while a
 * number without a card ends quietly. The look-up rests on the counts of elites and supports, so
 * SetMyGameFormCount has to come before SetMyGameForm and before calls that name a slot. Clicks on
 * skills go the other way, to GameHandler, once this class has checked that the battle is running.
 */
#pragma once
#include <map>
#include <vector>

#include "battle/BattleServices.h"
#include "battle/BattleSpeedButtonItem.h"
#include "battle/scene/GameFormEliteList.h"
#include "engine/Animator.h"
#include "engine/Canvas.h"
#include "engine/Template.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXGauge.h"
#include "ui/QXText.h"

namespace Tarn {

// Declared by name because this header uses them only through Ref, Link, Template or a plain
// reference. A source file that calls their methods includes the full header, as the one for the
// cards does with GameCharListItem.h.
class ArenaBattleEndPopup;
class ArenaBattleStartPopup;
class CameraController;
class CharListItem;
class GameCharListItem;
class GameRemainTimePopup;
class GameResultPopup;
class PreGameHandler;
class SearchBuffMainItem;
class UIDamageText;
class UIEffectPopup;
class UIGameBuffIconGroup;
class UIGameCharHP;
class WorldBossStartPopup;

// What the player sees of a battle and does in it: the cards of the own heroes with their skills,
// the boss, time and speed, and what floats over the units.
//
// Cards are numbered: elite heroes first, then supports, in the arena also the enemy's. Numbers
// that have no card don't matter.
class PreGameUIHandler : public Component, public BattleDisplay {
  SCENE_CLASS(PreGameUIHandler, Component)
 public:
  // ===== the course of a battle (PreGameUIHandler.cpp) =====
  void SetupWorldCamera(const Ref<Camera>& camera) override;
  void SetUserAndBossInfo(bool isWorldBossBattle, bool isRaidBattle,
                          const std::string& userNickname, Ref<CharacterBase> boss) override;
  void ShowGamePlay(EP_CATEGORY category, float fatalSkillPoint,
                    const Rec<TarnWorldBossData>& worldBossData) override;
  void SetRacePoint(int32_t point) override;
  void ShowGameResult(const Rec<GameResultArguments>& args) override;

  void StartBossSkill(Row<Datatable::ActiveSkill> skill) override;
  void StartDangerSkill(CharacterBase& unit, int32_t idSkill, float duration) override;
  void UpdateDangerSkill(CharacterBase& unit, float rate) override;
  void EndDangerSkill(CharacterBase& unit) override;

  RoutineHandle ShowWorldBossStartPopup(int32_t idSeason) override;
  void ShowWorldBossWarningPopup() override;
  void SetArenaBattleStartTime(int64_t serverStartTime) override;
  void HideArenaBattleStartPopup() override;
  void ShowArenaBattleStartOnce() override;
  void ShowArenaBattleEndPopup(float delay) override;
  void HideArenaBattleEndPopup() override;

  void OnClickQuitBattle();  // asks; the battle waits meanwhile
  void OnClickBattleSpeed();
  void OnClickAutoBattle();

  void OnCreated() override { Serve(); }
  void OnFirstFrame() override;
  void OnLateFrame() override;
  void OnPause(bool paused) override;

  // ===== cards (PreGameUIHandlerCards.cpp) =====
  void SetMyGameFormCount(int32_t eliteCount, int32_t supportCount) override;
  // Both lists are in slot order. With 2 elites and 3 supports, heroes needs five entries, while
  // infos is read for the two elites only.
  void SetMyGameForm(const HeroDatas& heroes, const GameCharInfos& infos) override;
  // Takes the widest range of numbers: own elites, own supports, enemy elites, then enemy
  // supports.
  void SetGameFormGrayScale(int32_t slot, bool isGrayScale) override;
  // Raises the number of elites only. The supports keep their old count until
  // ChangeArenaSupportSlots gives the new one, so a hero who moves up needs both calls.
  void ExtendMyEliteSlot(Rec<TarnHeroData> hero, Rec<GameCharInfo> info) override;
  // The card shows the old hero until it has shrunk; the new data is set after that, not at once.
  void ChangeMyEliteSlot(int32_t slot, Rec<TarnHeroData> hero, Rec<GameCharInfo> info) override;
  // The indices are places in heroes, not slot numbers, and their count becomes the new number of
  // supports. Indices beyond the cells already made are not shown.
  void ChangeArenaSupportSlots(const std::vector<int32_t>& indices,
                               const HeroDatas& heroes) override;
  // The first enemyEliteCount indices are elites and the rest supports. The slot names the enemy
  // elite whose cell is to be filled again, counted from 0 among the enemy's own elites.
  void SetArenaEnemySlots(int32_t slot, int32_t enemyEliteCount,
                          const std::vector<int32_t>& indices, const HeroDatas& heroes) override;
  void ShowArenaSupportNoti(bool isShow) override;

  void SetTouchSkillCount(int32_t slot, int32_t count, bool isAnim) override;
  void ShowTouchSkillChargeTime(int32_t slot, bool isShowTime, bool isShowLine) override;
  void SetTouchSkillChargeTimeRate(int32_t slot, float rate) override;
  void ShowTouchSkillReuseTime(int32_t slot, bool isShow) override;
  void SetTouchSkillReuseTimeRate(int32_t slot, float rate) override;
  // Reaches supports as well as elites, unlike the calls around it for charge, reuse and fatal
  // skills, which look among the elites only.
  void UpdateEnableTouch(int32_t slot, bool isEnable, bool isByReuseTime) override;
  void UpdateEnableFatal(int32_t slot, bool isEnable) override;
  // Expects points, not a fraction; one gauge serves all own heroes.
  void SetFatalSkillPoint(float point) override;
  // Switches the elites who are counted at this moment. A card that joins or changes later catches
  // up through CheckFatalMode.
  void SetFatalSkillFull(bool isFull) override;
  void ShowBuffIcon(int32_t slot, bool isBuff, bool isLast, const std::string& icon,
                    int32_t number) override;
  void HideBuffIcon(int32_t slot, bool isBuff, int32_t buffIndex, bool isShowLast) override;
  void ChangeBuffIconNumber(int32_t slot, bool isBuff, int32_t buffIndex, int32_t number) override;
  // The value goes to the gauge as it is, without a division, so it must already be on the scale
  // of SetFillAmount.
  void UpdateHPGauge(int32_t slot, float percent) override;

  void OnClickTouchSkill(int32_t slot);
  void OnClickFatalSkill(int32_t slot);
  void OnClickSupportPanel();

  // ===== heroes who are placed by hand (PreGameUIHandlerDeploy.cpp) =====
  void ResetSelectSlot() override;
  void OnClickSelect(int32_t slot);
  // Both touch objects end in the same method, which isn't told which of the two was touched.
  void OnClickTrisection() { Click3DTouchObject(); }
  void OnClickArenaTouchObject() { Click3DTouchObject(); }
  void OnClickAutoInputBtn() override;  // all of them, where they can
  void HideAutoInputButton() override { autoInputBtnObj->SetActive(false); }
  // Each cell made for an own support calls this when it is selected, and passes itself instead of
  // a slot number.
  void OnClickSelectArenaSupport(Ref<CharListItem> item);

  // The mark where the support heroes come in. The player can move it within the area.
  void ShowSupportIndicator(Vector3 worldPos) override;
  void HideSupportIndicator() override;
  // The result can be empty, so a caller has to check it before using the position.
  std::optional<Vector3> GetSupportIndicatorPosition() const override;
  void OnBeginDragSupportIndicator();
  void OnDragSupportIndicator();
  void OnEndDragSupportIndicator();

  // ===== over the battlefield (PreGameUIHandlerOverlays.cpp) =====
  void AddCharacter(CharacterBase& unit) override;
  void RemoveCharacter(CharacterBase& unit) override;
  void AddDontShowHPCharacter(CharacterBase& unit) override;
  void ShowAggro(int32_t characterIndex) override;
  void HideAggro() override;
  Ref<CharacterBase> GetAggroCharacter() const override;
  void StartFocusSkill(CharacterBase& unit) override;
  void ShowDamageNumber(CharacterBase& unit, DamageFontType font, DamageFontColorType color,
                        int64_t number) override;
  void ShowDamageMsgText(CharacterBase& unit, UITextEnum text) override;
  void ShowBuffText(CharacterBase& unit, BuffTextColorType color, const std::string& text) override;
  void HideHPGauge(CharacterBase& unit) override;
  void ShowBuffIcon(CharacterBase& unit, bool isBuff) override;
  void HideBuffIcon(CharacterBase& unit, bool isBuff) override;
  void UpdateWorldBossTotalDamage(int64_t totalDamage) override;
  void UpdateGuildBattleTotalDamage(int64_t totalDamage, int32_t multiplier,
                                    float percent) override;

 private:
  using Mode = GameFormEliteList::Mode;
  using Unit = Ref<CharacterBase>;

  // ----- the course of a battle -----
  bool IsPlaying() const;
  void ShowWinHP(bool isShow);
  // UpdateHPGauge calls this with each new value of the boss while the mark is shown, so it can be
  // told true and later false again if the boss gains hit points.
  void SetWinHP(bool isReached);
  void ShowArenaBattle();
  void ShowWorldBoss(const TarnWorldBossData& worldBossData);
  void ShowSearchBuff();
  void HideSearchBuff();
  void UpdateRemainTime();
  void UpdateAutoBattle();
  void HideBossSkillInform();
  void QuitBattle();
  void OnHideQuitPopup();
  void ResetFormSlots();
  void OnClickResultPanel(bool restartBattle);
  void ClearGame(bool restartBattle);

  // ----- cards; none when the number has no such card -----
  Ref<GameFormEliteList> GetEliteSlot(int32_t slot) const;
  Ref<GameFormSupportList> GetFormSlot(int32_t slot) const;  // of an own hero
  // Gives a copy made from the present count. Fetch it again after myEliteCount has changed, or
  // the newest card is missing.
  std::vector<Ref<GameFormEliteList>> GetEliteSlots() const;
  // The place depends on how many elites there are, so one more elite moves all the cards, not
  // just the last.
  float GetEliteSlotX(int32_t slot) const;
  // Can only switch to Fatal, never back; the way back is SetFatalSkillFull(false).
  void CheckFatalMode(GameFormEliteList& card) const;
  float GetArenaSupportStep() const;
  void MakeArenaSupportSlots(const HeroDatas& heroes);

  // ----- heroes who are placed by hand -----
  void ShowPlacementArea(bool isShow);  // for the selected one
  void UpdateTrisectionsObject();
  void Click3DTouchObject();
  bool FindDeployPosition(Vector3& position) const;
  Routine UpdateSupportIndicator();

  // ----- over the battlefield -----
  Ref<Camera> GetUICamera() const;
  void Update3DPos(const Ref<SceneObject>& object, const Unit& unit, bool isCheckHeight,
                   float offset) const;
  void UpdateOverlays();
  Ref<UIDamageText> MakeDamageText(const Template<UIDamageText>& prefab, CharacterBase& unit,
                                   float heightRate);
  void ShowHPGauge(CharacterBase& unit);
  void UpdateBuffIconGroup(CharacterBase& unit, const UIGameBuffIconGroup& group);
  void SetGBMaxHPMultiplier(int32_t multiplier);
  void ClearOverlays();

  // Asked anew at each use for the kind of battle and the state of the fatal gauge, so no copy of
  // these has to be kept in step here.
  Link<PreGameHandler> handler{this};
  Link<CameraController> cameraController{this};
  Ref<SceneObject> inGamePanel;

  // ----- bar and boss -----
  Ref<QXText> remainTimeText;
  Ref<SceneObject> bossParentObject;
  Ref<QXText> bossNameText;
  Ref<QXGauge> bossHPGauge;
  Ref<QXImage> bossWinHP;  // a raid is won from there on
  std::vector<Ref<Sprite>> bossWinHPSprites;
  std::vector<Ref<SceneObject>> bossSkillObjects;  // while it readies a dangerous skill
  Ref<QXRawImage> bossSkillIconImage;
  Ref<QXGauge> bossSkillGauge;
  Ref<QXEffectGenerator> dangerSkillEffectGenerator;
  Ref<SceneObject> bossSkillInformObj;
  Ref<QXRawImage> bossSkillInformIconImage;
  Ref<QXText> bossSkillInformNameText;
  Ref<SceneObject> racePointObject;
  Ref<QXText> racePointText;
  Ref<SceneObject> worldBossObj;
  Ref<QXText> worldBossBestText, worldBossTotalText;
  Ref<SceneObject> worldBossNewRecordObj;
  Ref<SceneObject> guildBattleObj;
  Ref<QXText> guildBattleTotalText, maxHPMultiplierText;
  Ref<BattleSpeedButtonItem> battleSpeedButtonItem;
  std::vector<Ref<SceneObject>> autoBattleObjects;  // by AutoBattleType
  Ref<SceneObject> searchBuffParent;
  Template<SearchBuffMainItem> searchBuffMainItemPrefab;

  // ----- cards -----
  std::vector<Ref<GameFormEliteList>> formEliteSlots;
  // Indexed from the first support, so with 3 elites slot 3 is entry 0. The arena hides their
  // panel and uses arenaSupportSlots instead.
  std::vector<Ref<GameFormSupportList>> formSupportSlots;
  Ref<Animator> formSupportPanelAnimator;
  Ref<QXGauge> fatalSkillGauge;
  Ref<SceneObject> arenaBotObj;
  Ref<SceneObject> arenaSupportRectTransform;
  // The pattern for the enemy's cells too, elites and supports alike. Its width also sets the
  // distance between the own supports.
  Template<GameCharListItem> arenaSupportSlotPrefab;
  // Added to the width of a cell: a cell 100 wide gives a step of 110.
  float arenaSupportSlotGap = 10;
  Ref<SceneObject> arenaEnemyEliteTransform, arenaEnemySupportTransform;
  std::vector<Ref<SceneObject>> arenaHideObjects;  // what the arena doesn't have

  // ----- heroes who are placed by hand -----
  Ref<SceneObject> autoInputBtnObj;
  Ref<Canvas> worldSpaceCanvas;  // stands in the world, seen by the battle's camera
  Ref<SceneObject> trisectionsObject, trisectionTouchRectTransform, trisectionTextObject;
  std::vector<Ref<SceneObject>> trisections;  // of that area: beside the boss and before it
  Ref<SceneObject> arenaTouchObject;
  Ref<SceneObject> supportIndicatorRectTransform;
  Vector2 supportIndicatorOffset{0, -40};  // of its tip
  Ref<Animator> supportIndicatorAnimator;

  // ----- over the battlefield -----
  Ref<QXImage> arrow3DImage;  // over the hero whom the boss is after
  Ref<QXEffectItem> touchSkillEffectItem;
  Ref<SceneObject> damageTextParent, gameCharHPParent;
  Template<UIDamageText> damageNumberTextPrefab, damageMsgTextPrefab, buffTextPrefab;
  Template<UIGameBuffIconGroup> buffIconGroupPrefab;
  Template<QXImage> buffIconPrefab, debuffIconPrefab;
  Template<UIGameCharHP> myCharHPPrefab, enemyCharHPPrefab;

  // ----- popups -----
  Template<ArenaBattleStartPopup> arenaBattleStartPopupPrefab;
  Template<ArenaBattleEndPopup> arenaBattleEndPopupPrefab;
  Template<WorldBossStartPopup> worldBossStartPopupPrefab;
  Template<UIEffectPopup> worldBossWarningPopupPrefab;
  Template<GameRemainTimePopup> gameRemainTimePopupPrefab;
  Template<GameResultPopup> gameResultPopupPrefab;

  // ===== the present battle =====
  Unit bossCharacter;
  int32_t lastRemainTime = -1;
  // While this is false, UpdateHPGauge moves the boss's gauge but leaves the win mark alone.
  bool isShowWinHP = false;
  // On the same scale as the value given to UpdateHPGauge, and it counts as reached when the two
  // are equal.
  float winHPPercent = 0;  // of the boss
  int32_t worldBossMinDamage = 0;
  int64_t worldBossBestDamage = 0;
  bool isInitGuildBattleTotalText = false;
  Ref<SearchBuffMainItem> searchBuffMainItem;

  // These decide which card a number means, so a change has to be made before the next look-up.
  // Slot 2 is a support with 2 elites, and an elite with 3.
  int32_t myEliteCount = 0, mySupportCount = 0;
  // The border between own heroes and the other side: numbers from here on mean an enemy's cell or
  // the boss. With 2 elites and 3 supports it is 5, and it is still 5 when they have become 3 and
  // 2.
  int32_t myFormCount = 0;  // of both; stays when supports become elites
  // Their sizes tell how many cells were made, not how many heroes are shown, because a cell that
  // is no longer needed is hidden and kept for later.
  std::vector<Ref<GameCharListItem>> arenaSupportSlots, arenaEnemyEliteSlots,
      arenaEnemySupportSlots;
  // Starts at -1, a number for which the look-ups give no card.
  int32_t selectedSlotIndex = -1;
  Vector3 supportIndicatorInitialPos{0};

  std::vector<Unit> myCharacterObjs;  // by their own index
  std::vector<int32_t> dontShowHPCharacters;
  int32_t arrow3DImageCharacterIndex = -1;
  Unit touchSkillCharacter;
  std::map<Unit, Ref<UIGameCharHP>> dicGameCharHPGauges;
  std::map<Unit, Ref<UIGameBuffIconGroup>> dicGameCharBuffIconGroups;
  std::vector<Ref<UIDamageText>> damageTexts;
  std::map<Unit, Ref<UIDamageText>> newDamageTexts;  // of this frame; further buffs join them
};

}  // namespace Tarn
