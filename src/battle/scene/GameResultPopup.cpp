/*
 * Plays the end of a battle as one timed course and then lets the player return, fight again or
 * read the statistics. Show keeps the arguments and starts ResultAnimation, which sorts the
 * rewards, shows the banner, then what the kind of battle has gained, then the rewards, and brings
 * up the return button after them. The steps share m_IsTapped: a wait ends early once it is set,
 * and a step clears it when the next wait should count again. Slots and reward items come from the
 * object pool and go back in OnDisabled, while the result item is just hidden.
 */
#include "battle/scene/GameResultPopup.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "battle/scene/GameResultArguments.h"
#include "battle/scene/GameStatData.h"
#include "battle/scene/GameStatisticsItem.h"
#include "battle/scene/HighRewardItem.h"
#include "battle/scene/UIGameResultCharSlots.h"
#include "data/SettingData.h"
#include "data/base_guild_pvp/RaceBattleTables.h"
#include "data/types/RewardTypeName.h"
#include "data/types/SoundTypes.h"
#include "data/world/AreaTables.h"
#include "engine/Caption.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "engine/Time.h"
#include "explore/AutoExplorationManager.h"
#include "framework/GameObjectPool.h"
#include "framework/StringFormat.h"
#include "guild/GuildBattleResultItem.h"
#include "pvp/PvpResultItem.h"
#include "pvp/RaceResultItem.h"
#include "pvp/WorldBossResultItem.h"
#include "records/GuildBattleData.h"
#include "records/TarnArenaData.h"
#include "records/TarnEPData.h"
#include "records/TarnEPPVPData.h"
#include "records/TarnRaceBattleChestData.h"
#include "records/TarnRewardData.h"
#include "records/TarnUserData.h"
#include "records/WorldBossRecords.h"
#include "server/BattleRequests.h"
#include "server/QXRequest.h"
#include "server/TarnHandler.h"
#include "shell/AssetBundleManager.h"
#include "shell/SoundManager.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/AppendOrClear.h"
#include "ui/InputBlocker.h"
#include "ui/QXTween.h"
#include "ui/UITextSetter.h"

namespace Tarn {

using enum EP_CATEGORY;

// The order is fixed by ShowBanner, which picks by index: 0 or 2 for won or not, plus 1 outside
// PvP. A lost stage thus gets 2 + 1 = 3, "Defeat".
static List Banners() {
  return {List{List{"PvpVictory", 1.5}}, List{List{"Victory", 1.5}}, List{List{"PvpDefeat", 1.5}},
          List{List{"Defeat", 1.5}}};
}
// The generators make nothing on awake, because a battle needs at most one kind of result item,
// and the statistics are made when first opened. The two boss sprites are used by index: 0 before
// the raid's winning mark is reached, 1 after it.
SCENE_DATA(GameResultPopup,
           FIELDS(m_ResultObj, m_VictoryAnimator, m_DefeatAnimator, m_DrawAnimator,
                  m_OpponentGoneObj, m_PvpResultGenerator, m_RaceResultGenerator,
                  m_WorldBossResultGenerator, m_GuildBattleResultGenerator,
                  m_VictoryDefeatAnimatorControllers, m_VictoryStarParent, m_RaidParent,
                  m_BossWinHPSprites, m_RaidTimeOverObj, m_ResultCharKillSlotPrefab,
                  m_ResultCharExpSlotPrefab, m_ResultCharSlotParent, m_HighRewardItemPrefab,
                  m_RewardItemSlotPrefab, m_ResultItemSlotParent, m_ReturnButtonObj,
                  m_RetryCostButton, m_StatisticsButtonObj, m_TapObject),
           IN(self, m_StatisticsGenerator), IN(m_VictoryStarParent, m_VictoryStarImageTransforms),
           IN(m_RaidParent, m_BossFaceImage, m_BossHPGauge, m_BossHPText, m_BossWinHP),
           IN(m_ResultCharSlotParent, m_ResultCharKillSlotParent), UNDER(m_ResultObj, *),
           KIND(m_PvpResultGenerator.m_Prefab, PvpResultItem),
           KIND(m_RaceResultGenerator.m_Prefab, RaceResultItem),
           KIND(m_WorldBossResultGenerator.m_Prefab, WorldBossResultItem),
           KIND(m_GuildBattleResultGenerator.m_Prefab, GuildBattleResultItem),
           KIND(m_StatisticsGenerator.m_Prefab, GameStatisticsItem),
           SET(m_PvpResultGenerator.m_IsMakeOnAwake, false),
           SET(m_RaceResultGenerator.m_IsMakeOnAwake, false),
           SET(m_WorldBossResultGenerator.m_IsMakeOnAwake, false),
           SET(m_GuildBattleResultGenerator.m_IsMakeOnAwake, false),
           SET(m_StatisticsGenerator.m_IsMakeOnAwake, false),
           SET(m_VictoryDefeatAnimatorControllers, Banners()),
           SET(m_BossWinHPSprites, {"BossWinHP_0", "BossWinHP_1"}),
           WITH(m_ResultCharSlotParent, RowLayout), WITH(m_ResultCharKillSlotParent, RowLayout),
           WITH(m_ResultItemSlotParent, RowLayout), BIND(m_TapObject, OnClickBackgroundImage),
           BIND(m_StatisticsButtonObj, OnClickDetailButton),
           BIND(m_ReturnButtonObj, OnClickReturnButton),
           BIND(m_RetryCostButton, OnClickRetryButton), OFF(m_RaidParent), OFF(m_RaidTimeOverObj),
           LABEL(m_TapObject, POPUP_REWARDRESULT_SKIP),
           LABEL(m_RetryCostButton, BATTLE_RESULT_RETRY),
           LABEL(m_ReturnButtonObj, BATTLE_RESULT_RETURN),
           LABEL(m_StatisticsButtonObj, BATTLE_RESULT_STATISTICS),
           LABEL(m_VictoryAnimator, BATTLE_RESULT_VICTORY),
           LABEL(m_DefeatAnimator, BATTLE_RESULT_DEFEAT), LABEL(m_DrawAnimator, BATTLE_RESULT_DRAW),
           LABEL(m_RaidTimeOverObj, BATTLE_RESULT_BASE_RAID_TIME_OVER),
           LABEL(m_OpponentGoneObj, BATTLE_ARENA_DISCONNECTED_ENEMY),
           HEADING(m_BossHPText, BATTLE_STATISTICS_DAMAGE),
           HEADING(m_ResultCharKillSlotParent, "Enemies beaten"))

// ----- showing and hiding -----

void GameResultPopup::Show(const Args& values) {
  Super::Show(values);
  // Without values no course is started and the arguments stay as they were. The popup counts as
  // shown while the course still runs.
  if (!values.empty()) {
    BattleResultArguments = values[0].As<Rec<GameResultArguments>>();
    StartRoutine(ResultAnimation());
  }
  CompleteShowAnimation();
}

void GameResultPopup::Hide(const Args& values) {
  // The listeners hear true just when the first value is true, as RestartBattle passes it. An
  // empty list is tested first, so values[0] isn't read from it, and counts as a plain return.
  m_OnHidePopupWithRestartBattleAction.RaiseOnce(!values.empty() && values[0].As<bool>());
  CompleteHideAnimation();
}

void GameResultPopup::OnDisabled() {
  // The result item belongs to its generator and is hidden, not pooled. The lists are emptied by
  // the exchange before their objects are pushed, so a second disabling finds nothing to give back
  // twice.
  if (m_ResultItem) m_ResultItem->SetActive(false);
  for (auto& slot : std::exchange(m_CharExpSlots, {}))
    if (slot) GameObjectPool::Push(slot->object());
  for (auto* list : {&m_CharObjSlots, &m_RewardItems})
    for (auto& object : std::exchange(*list, {}))
      if (object) GameObjectPool::Push(object);
}

// Touches of the key are the popup's own.
bool GameResultPopup::WillHidePopupByBackButtonManager() {
  // The order matters: open statistics are closed first, then a visible return button is pressed,
  // and while the course still runs the key acts as a tap that hurries it. The answer is false
  // because the key has been dealt with here.
  if (!m_ResultObj->active())
    OnClickResultButton();
  else if (m_ReturnButtonObj->ActiveInScene())
    OnClickReturnButton();
  else
    m_IsTapped = true;
  return false;
}

Ref<GameResultPopup> GameResultPopup::SetOnHidePopupWithRestartBattleAction(Action<bool> action) {
  AppendOrClear(m_OnHidePopupWithRestartBattleAction, std::move(action));
  return this;
}

// ----- statistics -----

void GameResultPopup::OnClickDetailButton() {
  m_ResultObj->SetActive(false);
  // The item is made and given its action once, but filled at each opening, since the popup may be
  // showing another battle by then.
  if (!m_StatisticsItem) {
    m_StatisticsItem = m_StatisticsGenerator->Get<GameStatisticsItem>();
    m_StatisticsItem->SetOnClickHideButtonAction({this, &GameResultPopup::OnClickResultButton});
  }
  m_StatisticsItem->object()->SetActive(true);
  m_StatisticsItem->SetData(BattleResultArguments->myStatDatas,
                            BattleResultArguments->enemyStatDatas);
}
// Also called at the start of the course, so that statistics left open by an earlier showing don't
// hide the new result.
void GameResultPopup::OnClickResultButton() {
  m_ResultObj->SetActive(true);
  if (m_StatisticsItem) m_StatisticsItem->object()->SetActive(false);
}

// The popup closes in the success action, with true for Hide to pass on; a request that doesn't
// succeed leaves it open here. Kinds of battles without a start request give null, and nothing
// happens.
void GameResultPopup::RestartBattle() {
  const auto& ep = *BattleResultArguments->epData;
  auto request = IsStage() ? TarnHandler::doStartBattle(ep.idSearch, ep.epNum)
                 : ep.Category() == PVP_HERO_BATTLE
                     ? TarnHandler::doStartPvpHero(ep.idSearch, ep.epNum)
                 : ep.Category() == PVP_HERO_REVENGE
                     ? TarnHandler::doStartRevengePvpHero(ep.pvp->uidPvpHeroLog)
                     : nullptr;
  if (request) request->SetSuccessAction(Bound(this, [this] { HidePopupByManager({true}); }));
}

// ----- kinds of battles -----

static bool IsOneOf(const GameResultArguments& args, std::initializer_list<EP_CATEGORY> kinds) {
  return std::ranges::count(kinds, args.epData->Category()) > 0;
}
bool GameResultPopup::IsRaid() const {
  return IsOneOf(*BattleResultArguments, {PVP_BASE_BATTLE, PVP_BASE_REVENGE});
}
bool GameResultPopup::IsHeroBattle() const {
  return IsOneOf(*BattleResultArguments, {PVP_HERO_BATTLE, PVP_HERO_REVENGE});
}
bool GameResultPopup::IsStage() const {
  return IsOneOf(*BattleResultArguments,
                 {STAGE_MONSTER, STAGE_BOSS, STAGE_EXTRABOSS, STAGE_DUNGEON_TARGET});
}
// An arena battle against a bot isn't a real one: it gets a banner of the PvP kind, points and
// rewards like other PvP battles, which a real one goes without.
bool GameResultPopup::IsArenaReal() const {
  return IsOneOf(*BattleResultArguments, {PVP_ARENA_BATTLE}) && !Store().arena->isBot;
}

// ----- the course -----

Wait GameResultPopup::WaitForSecondsOrTap(double seconds) {
  // The end is fixed at the call, and the flag isn't cleared here. A tap that is still set
  // therefore ends the next wait at once too, which lets one tap run through a whole loop of
  // waits; whoever wants a fresh wait clears the flag first.
  const double end = Time::Now() + seconds;
  return WaitUntil([this, end] { return m_IsTapped || Time::Now() >= end; });
}

Routine GameResultPopup::ResultAnimation() {
  InputBlocker::SetBlock(this);
  SoundManager::StopBGM();
  const auto& args = *BattleResultArguments;
  // Has to come before the gains and rewards are shown: it trims and sorts the list that
  // ShowRewards reads and sets the chest that ShowRacePoints reads.
  const Delta delta = MakeReward();
  OnClickResultButton();
  // The popup can be shown again, so whatever an earlier course has switched on is hidden before
  // this one brings it up step by step.
  for (const auto& object : {m_VictoryStarParent, m_RaidParent, m_RaidTimeOverObj,
                             m_ResultCharSlotParent, m_ResultItemSlotParent, m_StatisticsButtonObj,
                             m_ReturnButtonObj, Ref<SceneObject>(m_RetryCostButton->object())})
    object->SetActive(false);
  for (const auto& banner : {m_VictoryAnimator, m_DefeatAnimator, m_DrawAnimator})
    banner->object()->SetActive(false);
  m_OpponentGoneObj->SetActive(args.isOpponentGone);
  m_TapObject->SetActive(true);
  // Stays null when the battle has no search id; ShowGains tests for that before it reads the
  // area.
  Area = args.epData->idSearch != 0 ? Datatable::dtSearch_Area[args.epData->idSearch] : nullptr;
  m_IsTapped = false;
  co_await NextFrame();
  const bool hasBanner = ShowBanner();
  // Race and guild battles have no banner and play the winning sound whatever their result is.
  const bool isGood = !hasBanner || args.result == GameResult::Win;
  SoundManager::PlayEffect(isGood ? SoundEffect::BattleWin : SoundEffect::BattleLose);
  if (hasBanner) {
    // A plain wait, with input still blocked: a tap can't shorten the banner. The animators are
    // then switched off, and ShowBanner switches them on again for the next battle.
    co_await WaitSeconds(1.5);
    for (const auto& banner : {m_VictoryAnimator, m_DefeatAnimator, m_DrawAnimator})
      banner->SetEnabled(false);
  } else if (IsOneOf(args, {RACE_BATTLE})) {
    co_await WaitSeconds(0.5);
  }
  // From here on the player can hurry the course with taps, so the block must be gone before the
  // first wait that listens for them.
  InputBlocker::ResetBlock(this);
  co_await ShowGains(delta);
  // A real arena battle skips both the rewards and the statistics button and goes straight to the
  // return button.
  if (!IsArenaReal()) {
    co_await ShowRewards();
    m_StatisticsButtonObj->SetActive(true);
  }
  m_ReturnButtonObj->SetActive(true);
  m_TapObject->SetActive(false);  // nothing is left to hurry
  // Fighting again is offered for stages and hero battles that weren't won, and also for a win
  // that was refused.
  m_RetryCostButton->object()->SetActive((IsStage() || IsHeroBattle()) &&
                                         (args.result != GameResult::Win || args.isRefused));
  // During auto exploration the popup presses its own return button after the set time. It first
  // lets a running request finish, so that it doesn't return in the middle of a restart.
  if (!AutoExplorationManager::HasOpened(args.epData)) co_return;
  co_await WaitSeconds(static_cast<double>(Datatable::settingData->AutoExplorationWaitTime));
  co_await WaitWhile(&TarnHandler::isRequesting);  // the player may fight again
  OnClickReturnButton();
}

bool GameResultPopup::ShowBanner() {
  const auto& args = *BattleResultArguments;
  const bool hasBanner = !IsOneOf(args, {RACE_BATTLE, GUILD_BATTLE});
  const bool isWin = args.result == GameResult::Win;
  // An arena battle counts as PvP here just against a bot, and a world boss just when beaten: the
  // win takes controller 0, while a loss takes 2 + 1 = 3.
  const bool isPvp = IsRaid() || IsHeroBattle() || IsOneOf(args, {PVP_DUEL_BATTLE}) ||
                     (IsOneOf(args, {PVP_ARENA_BATTLE}) && Store().arena->isBot) ||
                     (IsOneOf(args, {STAGE_WORLDBOSS}) && isWin);
  // At most one banner is shown, as the three calls below ask for different results. A draw has
  // its own banner object but takes its controller from the defeat pair, since isWin is false.
  const auto show = [&](const Ref<Animator>& banner, GameResult result) {
    const bool isShown = hasBanner && args.result == result;
    banner->SetEnabled(true);
    banner->object()->SetActive(isShown);
    if (isShown)
      banner->SetController(
          m_VictoryDefeatAnimatorControllers.at((isWin ? 0 : 2) + (isPvp ? 0 : 1)));
  };
  show(m_VictoryAnimator, GameResult::Win);
  show(m_DefeatAnimator, GameResult::Lose);
  show(m_DrawAnimator, GameResult::Draw);
  return hasBanner;
}

// What the kind of battle has to show before the rewards.
Routine GameResultPopup::ShowGains(Delta delta) {
  // The first branch that fits is the one that runs, so the order counts. A lost world boss battle
  // doesn't fit its own branch and goes on to the last test, which needs an area that is no daily
  // dungeon. When nothing fits, the course goes on to the rewards without a wait.
  const auto& args = *BattleResultArguments;
  const bool isWin = args.result == GameResult::Win, isDraw = args.result == GameResult::Draw;
  if (IsRaid()) {
    co_await ShowRaidGauge();
    m_RaidTimeOverObj->SetActive(args.isRaidTimeOver);
  } else if (IsHeroBattle() || IsOneOf(args, {PVP_DUEL_BATTLE}) ||
             (IsOneOf(args, {PVP_ARENA_BATTLE}) && !IsArenaReal())) {
    // A draw is shown in the manner of a win.
    co_await ShowPvpPoints(isWin || isDraw, delta);
  } else if (IsOneOf(args, {RACE_BATTLE})) {
    co_await ShowKills();
    co_await ShowRacePoints();
  } else if (IsOneOf(args, {STAGE_WORLDBOSS}) && isWin) {
    if (!args.isRefused) co_await ShowWorldBoss();
  } else if (IsOneOf(args, {GUILD_BATTLE})) {
    co_await ShowGuildBattle();
  } else if (Area && Area->DailyDungeonType == 0 && !IsOneOf(args, {STAGE_SUBDUE})) {
    if (isWin) co_await ShowStars();
    co_await ShowHeroExp(isWin);
  }
}

// Keeps the object in m_ResultItem, which is how OnDisabled finds it to hide it.
template <class T>
Ref<T> GameResultPopup::ShowItem(const Ref<QXPrefabGenerator>& generator) {
  auto item = generator->Get<T>();
  m_ResultItem = item->object();
  m_ResultItem->SetActive(true);
  return item;
}

Routine GameResultPopup::ShowPvpPoints(bool isWin, Delta delta) {
  auto item = ShowItem<PvpResultItem>(m_PvpResultGenerator);
  if (IsHeroBattle())
    item->SetPVPData(isWin, delta.point, delta.grade, 1, 1);
  else if (IsOneOf(*BattleResultArguments, {PVP_DUEL_BATTLE}))
    item->SetDuelData(isWin, delta.point, 1, 1);
  else
    item->SetArenaData(isWin, delta.point, delta.grade, 1, 1);
  // The first wait lets the points count up, and a tap in it jumps to the final numbers. The flag
  // is then cleared, so that the same tap doesn't also cut the half second in which they can be
  // read.
  m_IsTapped = false;
  co_await WaitForSecondsOrTap(1);
  if (m_IsTapped) item->StopAnimation();
  m_IsTapped = false;
  co_await WaitForSecondsOrTap(0.5);
}

Routine GameResultPopup::ShowRacePoints() {
  const auto& args = *BattleResultArguments;
  // MakeReward leaves the grade at 0 when the rewards held no known chest. There is then no box to
  // wait for, and the routine ends right after starting the animation.
  const bool isGet = RaceBattleChestGrade != 0;
  const auto count = static_cast<int32_t>(std::ssize(Datatable::dtRaceBattleReward));
  auto item = ShowItem<RaceResultItem>(m_RaceResultGenerator);
  const Vector3 goal = m_ResultItemSlotParent->position();
  item->SetData(*args.epData, args.racePoint, RaceBattleChestGrade, RaceBattleChestLevel, 0.1f, 1,
                count, 0.1f, {goal.x, goal.y});
  item->PlayBoxAnimation(isGet, 0.5f, 0.7f);
  m_IsTapped = false;
  if (!isGet) co_return;
  // The wait grows with the reward table, by the same 0.1 per row that is passed to SetData: ten
  // rows give 10 * 0.1 + 1.1 = 2.1 seconds.
  co_await WaitForSecondsOrTap(count * 0.1 + 1.1);
  if (m_IsTapped) item->StopPointAnimation(true, 0.5f, 0.7f);
  m_IsTapped = false;
}

Routine GameResultPopup::ShowWorldBoss() {
  const auto& args = *BattleResultArguments;
  if (const auto boss = args.epData->worldBossData())
    ShowItem<WorldBossResultItem>(m_WorldBossResultGenerator)
        ->SetData(*boss, args.bossTotalDamage, args.isWorldBossNewRecord, 0.2f, 2);
  // Runs even when there is no boss data and so no item, which keeps the pace of the course the
  // same.
  co_await WaitForSecondsOrTap(2.7);
}

Routine GameResultPopup::ShowGuildBattle() {
  const auto& args = *BattleResultArguments;
  if (const auto slot = args.epData->tarnSlot())
    ShowItem<GuildBattleResultItem>(m_GuildBattleResultGenerator)
        ->SetData(*slot, args.epData->guildResearchSkill(), args.bossTotalDamage,
                  args.bossTotalDamagePercent, 0.2f, 2);
  co_await WaitForSecondsOrTap(2.7);
}

// ----- stars, kills, experience -----

void GameResultPopup::Punch(const Ref<SceneObject>& object) {
  QXTween::DOQXPunchScaleXY(object, 1.5f, 1.5f, 0.2);
}
void GameResultPopup::EndPunch(const Ref<SceneObject>& object) {
  // A killed tween can leave the object at a size between the two ends, so the scale is put back
  // to 1 by hand.
  KillTweens(object);
  object->SetLocalScale(Vector3(1));
}

Routine GameResultPopup::ShowStars() {
  m_IsTapped = false;
  for (const auto& star : m_VictoryStarImageTransforms) star->object()->SetActive(false);
  co_await WaitSeconds(0.2);
  m_VictoryStarParent->SetActive(true);
  // No more stars than there are images. A stageStar of -1, for none, makes the loop run zero
  // times, and the row appears with no star lit.
  const auto count =
      std::min<int64_t>(BattleResultArguments->stageStar, std::ssize(m_VictoryStarImageTransforms));
  for (int64_t i = 0; i < count; ++i) {
    const Ref<SceneObject> star = m_VictoryStarImageTransforms[static_cast<size_t>(i)]->object();
    star->SetActive(true);
    // After a tap the remaining stars appear without the punch and without their waits. EndPunch
    // below then also settles those that were still moving.
    if (!m_IsTapped) Punch(star);
    co_await WaitForSecondsOrTap(0.25);
  }
  if (m_IsTapped)
    for (const auto& star : m_VictoryStarImageTransforms) EndPunch(star->object());
}

Routine GameResultPopup::ShowKills() {
  m_IsTapped = false;
  // The kill slots' own parent lies inside this object, so they stay unseen until it is active.
  m_ResultCharSlotParent->SetActive(true);
  for (const auto& [idHero, count] : BattleResultArguments->killDatas) {
    auto slot = GameObjectPool::Pop(m_ResultCharKillSlotPrefab, m_ResultCharKillSlotParent);
    slot->SetHeroData(idHero, count);
    m_CharObjSlots.push_back(slot->object());
    Punch(slot->object());
    // One tap ends this wait for all the heroes that follow, as the flag is cleared after the
    // loop.
    co_await WaitForSecondsOrTap(0.2);
  }
  m_IsTapped = false;
}

Routine GameResultPopup::ShowHeroExp(bool isWin) {
  m_IsTapped = false;
  m_ResultCharSlotParent->SetActive(true);
  const auto& args = *BattleResultArguments;
  // The statistics and heroes are paired by index. The shorter list sets the count, so neither is
  // read past its end.
  for (size_t i = 0; i < std::min(args.myStatDatas.size(), args.heroDatas.size()); ++i) {
    auto slot = GameObjectPool::Pop(m_ResultCharExpSlotPrefab, m_ResultCharSlotParent);
    slot->object()->SetLocalScale({0, 0, 1});
    ScaleTo(Ref<SceneObject>(slot->object()), 1, 0.3);
    slot->SetInfo(args.heroDatas[i], *args.myStatDatas[i], 2);
    m_CharExpSlots.push_back(slot);
  }
  // After a win the numbers run up and a tap ends them early. After any other result they jump to
  // the end at once, and the row stays visible beside the rewards; a win hides it again after
  // another half second.
  if (isWin) co_await WaitForSecondsOrTap(2.7);
  if (!isWin || m_IsTapped)
    for (const auto& slot : m_CharExpSlots) slot->StopAnimation();
  m_IsTapped = false;
  if (!isWin) co_return;
  co_await WaitForSecondsOrTap(0.5);
  m_ResultCharSlotParent->SetActive(false);
}

// ----- raids -----

void GameResultPopup::SetBossHP(float percent) {
  m_BossHPGauge->SetFillAmount(percent);
  // The gauge shows what is left, the text what was taken: with 0.25 left it reads 75.0%.
  m_BossHPText->SetText(ZU::Util::StringFormat("{0:N1}%", (1 - percent) * 100));
  // The mark changes once, when the health left has come down to 1 - RaidWinHP. With a RaidWinHP
  // of 0.3 that is at 0.7. The flag keeps later calls from setting the sprite again, and
  // ShowRaidGauge resets it for each raid.
  if (m_IsWinHP || percent > 1 - Datatable::settingData->RaidWinHP) return;
  m_IsWinHP = true;
  m_BossWinHP->SetSprite(m_BossWinHPSprites.at(1));
}

Routine GameResultPopup::ShowRaidGauge() {
  const auto& args = *BattleResultArguments;
  m_BossFaceImage->SetSprite(AssetBundleManager::GetFaceSprite(args.bossFaceImageName));
  SetCaption(*m_BossFaceImage, args.bossName);
  m_IsTapped = false;
  // The flag isn't cleared after this wait, so a tap in this first second also skips the emptying
  // of the gauge below.
  co_await WaitForSecondsOrTap(1);
  m_RaidParent->SetActive(true);
  m_IsWinHP = false;
  m_BossWinHP->SetSprite(m_BossWinHPSprites.at(0));
  const Ref<SceneObject> gauge = m_BossHPGauge->object(), mark = m_BossWinHP->object();
  // Puts the mark where the gauge will stand when the raid is won, counted from its left edge: a
  // width of 200 and a RaidWinHP of 0.3 give 200 * 0.7 = 140.
  mark->SetLocalPosition({gauge->localPosition().x + gauge->rect().x +
                              gauge->size().x * (1 - Datatable::settingData->RaidWinHP),
                          mark->localPosition().y, mark->localPosition().z});
  constexpr double kTime = 3;
  for (double start = Time::Now(); !m_IsTapped && Time::Now() < start + kTime; co_await NextFrame())
    SetBossHP(Between(1.f, args.bossHPPercent, (Time::Now() - start) / kTime));
  // The loop can end by a tap or between two frames, short of the goal. This call sets the exact
  // value and still turns the mark if the threshold was jumped over.
  SetBossHP(args.bossHPPercent);
  m_IsTapped = false;
  co_await WaitForSecondsOrTap(0.4);
}

// ----- rewards -----

// Takes out what has a display of its own, or none.
GameResultPopup::Delta GameResultPopup::MakeReward() {
  using namespace RewardTypeName;
  auto& args = *BattleResultArguments;
  Delta delta;
  RaceBattleChestGrade = RaceBattleChestLevel = 0;
  // The chest and the points are read while their rewards are being looked at, before they can be
  // dropped from the list. What stays is items, cores and system resources other than
  // StarRewardCash and GuildCoin. The list in the arguments itself is changed.
  std::erase_if(args.rewards, [&](const auto& reward) {
    if (reward->type == RaceBattleChest)
      if (const auto chest = Store().raceBattleChest.Get(reward->id))
        RaceBattleChestGrade = chest->grade, RaceBattleChestLevel = chest->level;
    if (reward->type == PvpHeroPoint || reward->type == DuelPoint || reward->type == ArenaPoint)
      delta.point = reward->value;
    return !(reward->type == RewardTypeName::Item || reward->type == RewardTypeName::Core ||
             (reward->type != StarRewardCash && reward->type != GuildCoin &&
              reward->isSystemResource()));
  });
  // High rewards come first, then the other system resources, then the rest; the sort is stable,
  // so each group keeps its order. After a stage, cash goes ahead of an item that stood before it.
  std::ranges::stable_sort(args.rewards, {}, [this](const auto& reward) {
    return IsHighReward(*reward) ? 0 : reward->isSystemResource() ? 1 : 2;
  });
  // Without points the grade isn't compared at all. The store must already hold the new grade: 5
  // now and 4 before give a change of 1.
  if (delta.point != 0) {
    if (IsHeroBattle()) delta.grade = Store().user->pvpHeroGrade() - args.oldGrade;
    if (IsOneOf(args, {PVP_ARENA_BATTLE})) delta.grade = Store().user->arenaGrade() - args.oldGrade;
  }
  return delta;
}

// Cash is high in stages and hero battles, gold in hero battles alone. Both the sorting and the
// choice of heading rest on this.
bool GameResultPopup::IsHighReward(const TarnRewardData& reward) const {
  if (reward.type == RewardTypeName::Cash) return IsStage() || IsHeroBattle();
  return reward.type == RewardTypeName::Gold && IsHeroBattle();
}

void GameResultPopup::SetRewardItems() {
  for (const auto& reward : BattleResultArguments->rewards) {
    const auto add = [&](const auto& item) {
      // Items start hidden, so that ShowRewards can bring up the whole row together.
      item->object()->SetActive(false);
      m_RewardItems.push_back(item->object());
    };
    if (reward->isSystemResource()) {
      // All system resources use this prefab, even those that aren't high; these get NONE in place
      // of a heading.
      auto item = GameObjectPool::Pop(m_HighRewardItemPrefab, m_ResultItemSlotParent);
      item->SetData(!IsHighReward(*reward) ? UITextEnum::NONE
                    : IsHeroBattle()       ? UITextEnum::BATTLE_RESULT_PVP_HIGH_GRADE
                                           : UITextEnum::BATTLE_RESULT_STARREWARDCASH,
                    *reward);
      add(item);
    } else {
      auto item = GameObjectPool::Pop(m_RewardItemSlotPrefab, m_ResultItemSlotParent);
      item->SetReward(reward, false);
      add(item);
    }
  }
}

Routine GameResultPopup::ShowRewards() {
  SetRewardItems();
  m_ResultItemSlotParent->SetActive(true);
  for (const auto& item : m_RewardItems) {
    item->SetActive(true);
    Punch(item);
  }
  // Long enough for the 0.2 second punch to end by itself. After a tap it may still be running, so
  // each item is settled by hand.
  co_await WaitForSecondsOrTap(0.7);
  if (m_IsTapped)
    for (const auto& item : m_RewardItems) EndPunch(item);
  m_IsTapped = false;
}

}  // namespace Tarn
