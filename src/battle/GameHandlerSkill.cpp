/*
 * Moves touch skills through their charges and gives out touch and fatal skills, ordered by the
 * player or chosen automatically. A routine visits the playing units once a frame while the battle
 * is in play, advances their touch skills and then looks for an automatic use. An order goes to
 * the unit through UseUserSkill; the unit's Start call spends the charge or the gauge, and its
 * Cancel call takes the order back unspent. Until one of them comes, block flags keep automatic
 * choices from piling up. Fatal skills start from word that the gauge is full, repeated next frame
 * while nobody is able to use it.
 */
#include <algorithm>
#include <limits>
#include <tuple>

#include "account/AccountHooks.h"
#include "battle/CharacterBase.h"
#include "battle/GameHandler.h"
#include "battle/StageHelperHandler.h"
#include "data/SettingData.h"
#include "data/character/SkillTables.h"
#include "data/types/Constant.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "framework/Global.h"

namespace Tarn {

namespace {

BattleScene& Scene() { return BattleScene::Inst(); }
bool IsPlay() { return Scene().gameState() == GameState::Play; }

// The filled part of a bar: 2.5 of 10 seconds gives 0.25. A length of zero or less counts as full,
// which also avoids dividing by zero. The result isn't capped, so 6 of 5 gives 1.2.
float Rate(double time, float full) { return full > 0 ? static_cast<float>(time / full) : 1; }

}  // namespace

// ----- charges of touch skills -----

Routine GameHandler::CheckTouchSkillCoolTimes() {
  while (!IsPlay()) co_await NextFrame();
  // The first check comes a frame after play begins. Once the state is anything but Play the
  // routine ends and doesn't resume by itself.
  do {
    co_await NextFrame();
    Guard("touch skills", [&] { CheckTouchSkills(); });
  } while (IsPlay());
}

void GameHandler::CheckTouchSkills() {
  for (int32_t slot = 0; slot < std::ssize(m_GameCharInfos); ++slot) {
    const auto info = GetGameCharInfo(slot);
    if (info->character && info->character->isPlayingGame && !IsLeftToOpponent(slot))
      CheckTouchSkill(slot, *info);
  }
  CheckAndUseTouchSkillNormal(GameCharacterType::MyCharacter);
  // In an arena the enemy's skills are the opponent's to use, so only the own side chooses here.
  if (!Scene().isArenaBattle()) CheckAndUseTouchSkillNormal(GameCharacterType::EnemyCharacter);
}

void GameHandler::CheckTouchSkill(int32_t slot, GameCharInfo& info) {
  const bool isCard = IsCard(slot);
  const int32_t card = info.uiSlotIndex;
  // The card is refreshed only while the gauge is full, so this says nothing about a gauge that
  // has just been emptied.
  if (isCard && info.fatalSkillData && Scene().IsFatalSkillFull())
    Display().UpdateEnableFatal(
        card, info.character->IsCanControlForFatalSkill(false) && !IsFocused(info));
  if (isCard || IsMine(slot)) CheckEnableTouch(info);
  if (!info.touchSkillData) return;

  if (info.touchSkillTimeType == TouchSkillTimeType::Reuse) {
    info.reuseTime += Time::Delta();
    const float reuseTime = info.touchSkillData->ReuseTime;
    if (isCard) Display().SetTouchSkillReuseTimeRate(card, Rate(info.reuseTime, reuseTime));
    // The change to Charge ends this frame's work for the unit. Charging begins on the next frame,
    // and time beyond ReuseTime isn't carried over.
    if (info.reuseTime < reuseTime) return;
    info.touchSkillTimeType = TouchSkillTimeType::Charge;
    if (!isCard) return;
    Display().ShowTouchSkillChargeTime(card, true, true);
    Display().ShowTouchSkillReuseTime(card, false);
    AccountHooks::CheckTrigger(EVENT_TRIGGER::ACTIVATE_SKILL);
    return;
  }
  if (info.touchSkillTimeType == TouchSkillTimeType::Block) return;
  if (info.touchSkillTimeType == TouchSkillTimeType::Charge) {
    const float coolTime = info.touchSkillData->CoolTime;
    // The unit's own rate scales the charging: at a rate of 2, a CoolTime of 10 is filled in 5
    // seconds. At most one charge is gained per call.
    info.chargeTime += Time::Delta() * info.character->touchChargeTimeRate;
    if (info.chargeTime >= coolTime) {
      ++info.chargedTouchSkillCount;
      if (isCard) {
        Display().SetTouchSkillCount(card, info.chargedTouchSkillCount, true);
        Display().UpdateEnableTouch(card, info.isEnableTouch && info.isCanControl,
                                    info.isEnableTouch);
      }
      // Below the maximum the surplus counts towards the next charge: 10.2 of 10 seconds leaves
      // 0.2. At the maximum the clock is cleared and stands still in None until a charge is spent.
      if (info.chargedTouchSkillCount < Datatable::settingData->TouchMaxCharge) {
        info.chargeTime -= coolTime;
      } else {
        info.chargeTime = 0;
        info.touchSkillTimeType = TouchSkillTimeType::None;
        Display().ShowTouchSkillChargeTime(card, false, false);
      }
    }
    if (isCard) Display().SetTouchSkillChargeTimeRate(card, Rate(info.chargeTime, coolTime));
  }
  // Handles the situational kinds such as healing, for each unit on its own. Skills of the kind
  // NORMAL fail the test in CheckSkillAuto and wait for CheckAndUseTouchSkillNormal.
  if (!IsLeftToPlayer(slot)) CheckAndUseTouchSkill(slot);
}

// Keeps the two flags of the unit up to date and redraws the card only when one of them changes. A
// change of touchSkillTimeType that leaves both flags alone therefore draws nothing here.
void GameHandler::CheckEnableTouch(GameCharInfo& info) {
  const bool isCanControl = info.character && info.character->IsCanControlForTouchSkill(false);
  const bool isReuse = info.touchSkillTimeType == TouchSkillTimeType::Reuse;
  const bool isEnableTouch = !IsFocused(info) && !m_IsPlayingFatalSkill && !isReuse &&
                             info.touchSkillTimeType != TouchSkillTimeType::Block;
  if (isCanControl == info.isCanControl && isEnableTouch == info.isEnableTouch) return;
  info.isCanControl = isCanControl;
  info.isEnableTouch = isEnableTouch;
  const int32_t card = info.uiSlotIndex;
  // During Reuse the bar belongs to CheckTouchSkill, which draws its progress, so it must not be
  // hidden or set to 0 below.
  if (isReuse) return Display().UpdateEnableTouch(card, false, isCanControl);
  // The unit could act, but a focus, a running fatal skill or a pending order stands in the way.
  // The card then shows an empty reuse bar until that is over.
  const bool isWaiting = isCanControl && !isEnableTouch;
  Display().ShowTouchSkillReuseTime(card, isWaiting);
  if (isWaiting) Display().SetTouchSkillReuseTimeRate(card, 0);
  Display().UpdateEnableTouch(card, isCanControl && isEnableTouch, isWaiting);
}

// ----- use of touch skills -----

bool GameHandler::IsSatisfyTouchSkillCondition(const GameCharInfo& info) const {
  // Block rules out a second order before the first is answered, and Reuse rules out a unit that
  // holds a charge but is still in its waiting time.
  return info.character && info.touchSkillData && info.chargedTouchSkillCount > 0 &&
         (info.touchSkillTimeType == TouchSkillTimeType::None ||
          info.touchSkillTimeType == TouchSkillTimeType::Charge) &&
         !IsFocused(info);
}

void GameHandler::UseTouchSkillByUI(int32_t uiSlotIndex) {
  if (uiSlotIndex >= 0 && uiSlotIndex < std::ssize(m_MyEliteIndices))
    UseTouchSkill(m_MyEliteIndices[static_cast<size_t>(uiSlotIndex)], true);
}

// Both marks are set before the unit is asked, because CancelTouchSkillAnim does nothing unless
// the state is Block. A refusal thus restores the state at once, and the charge is kept.
void GameHandler::UseTouchSkill(int32_t slot, bool isUserAction) {
  auto info = GetGameCharInfo(slot);
  if (!info || !IsSatisfyTouchSkillCondition(*info)) return;
  AutoInfoOf(*info->character).isBlocked = true;
  info->touchSkillTimeType = TouchSkillTimeType::Block;
  Display().UpdateEnableTouch(info->uiSlotIndex, false, info->isEnableTouch);
  if (!info->character->UseUserSkill(SKILL_TYPE::TOUCH_SKILL, isUserAction))
    CancelTouchSkillAnim(slot);
}

void GameHandler::StartTouchSkillAnim(int32_t slot) {
  auto info = GetGameCharInfo(slot);
  if (!info || IsLeftToOpponent(slot) || info->chargedTouchSkillCount < 1) return;
  // The charge is spent here and not with the order, so an order that is cancelled before its
  // start costs nothing.
  --info->chargedTouchSkillCount;
  ++info->usedTouchSkillCount;
  if (IsCard(slot)) {
    info->touchSkillTimeType = TouchSkillTimeType::Charge;
    Display().ShowTouchSkillChargeTime(info->uiSlotIndex, true, true);
    Display().SetTouchSkillCount(info->uiSlotIndex, info->chargedTouchSkillCount, true);
    Display().StartFocusSkill(*info->character);
  } else {
    // Units without a card go through ReuseTime again after each use, while a card goes straight
    // back to charging. Their chargeTime is left as it was and continues after the wait.
    info->touchSkillTimeType = TouchSkillTimeType::Reuse;
    info->reuseTime = 0;
  }
  auto& automatic = AutoInfoOf(*info->character);
  // Frees the side for its next automatic choice, which still has to wait SkillAutoNormalTime from
  // now.
  automatic.isBlocked = false;
  automatic.usedTime = Time::Now();
}

void GameHandler::CancelTouchSkillAnim(int32_t slot) {
  auto info = GetGameCharInfo(slot);
  if (!info || IsLeftToOpponent(slot) || info->touchSkillTimeType != TouchSkillTimeType::Block)
    return;
  // The state before the order isn't stored but follows from the charges: with a maximum of 2, one
  // charge means Charge and two mean None.
  info->touchSkillTimeType = info->chargedTouchSkillCount < Datatable::settingData->TouchMaxCharge
                                 ? TouchSkillTimeType::Charge
                                 : TouchSkillTimeType::None;
  Display().UpdateEnableTouch(info->uiSlotIndex, info->isEnableTouch, false);
  AutoInfoOf(*info->character).isBlocked = false;
}

// ----- touch skills that nobody touches -----

void GameHandler::CheckAndUseTouchSkill(int32_t slot) {
  const auto info = GetGameCharInfo(slot);
  if (IsSatisfyTouchSkillCondition(*info) && IsAutoSkillEnable(slot) &&
      info->character->IsCanControlForTouchSkill(true) &&
      CheckSkillAuto(*info->character, info->touchSkillData->Auto))
    UseTouchSkill(slot, false);
}

// Tells whether the moment suits a skill of this kind. Empty entries in the character lists are
// passed over, and a kind without a case here gives false.
bool GameHandler::CheckSkillAuto(const CharacterBase& unit, int32_t kind) const {
  const auto any = [](GameCharacterType side, auto test) {
    return std::ranges::any_of(Scene().GetCharacterList(side),
                               [&](const auto& other) { return other && test(*other); });
  };
  switch (To<SKILL_AUTO>(kind)) {
    case SKILL_AUTO::RESURRECT:
      return any(unit.colleagueType, [](auto& ally) { return ally.isCanResurrect(); });
    case SKILL_AUTO::HEAL:
      return any(unit.colleagueType,
                 [](auto& ally) { return ally.hpPercent() < Constant::SkillAutoHealHP; });
    case SKILL_AUTO::PROVOKE:  // somebody is after another one of its side
      return any(unit.enemyType, [&](auto& enemy) {
        const auto* prey = enemy.skillObjective.get();
        return enemy.GetAggroRank(unit) > 0 ||
               (prey && prey != &unit && prey->gameCharType == unit.gameCharType);
      });
    case SKILL_AUTO::NORMAL:
    case SKILL_AUTO::ENDINDEX:
      break;
  }
  return false;
}

// One after the other, the one with the most charges first.
void GameHandler::CheckAndUseTouchSkillNormal(GameCharacterType side) {
  const bool isMine = side == GameCharacterType::MyCharacter;
  auto& automatic = m_SkillAutoInfos[isMine ? 0 : 1];
  const double now = Time::Now();
  // A reservation stands while no order is pending on this side and SkillAutoCancelTime hasn't run
  // out. Otherwise it is withdrawn, and a new choice may follow in the same call.
  if (automatic.isReserved) {
    if (!automatic.isBlocked && now <= automatic.reservedTime + Constant::SkillAutoCancelTime)
      return;
    CancelReservedTouchSkill(automatic);
  }
  if (automatic.isBlocked || now < automatic.usedTime + Constant::SkillAutoNormalTime) return;
  int32_t best = -1;
  std::tuple<int32_t, int32_t> bestRank;
  for (int32_t slot = 0; slot < std::ssize(m_GameCharInfos); ++slot) {
    const auto info = GetGameCharInfo(slot);
    if (IsMine(slot) != isMine || IsLeftToPlayer(slot) || !IsAutoSkillEnable(slot) ||
        !IsSatisfyTouchSkillCondition(*info) || info->touchSkillData->Auto != SKILL_AUTO::NORMAL ||
        !info->character->IsCanControlForTouchSkill(false))
      continue;
    // The smaller tuple wins, hence the minus: two charges and three uses give (-2, 3), ahead of
    // (-1, 0). With equal charges the less used unit goes first, and on a full tie the lower slot
    // stays.
    const std::tuple rank(-info->chargedTouchSkillCount, info->usedTouchSkillCount);
    if (best < 0 || rank < bestRank) best = slot, bestRank = rank;
  }
  if (best < 0) return;
  automatic.isReserved = true;
  automatic.reservedTime = now;
  automatic.reservedGameSlotIndex = best;
  // A unit that refuses leaves no reservation behind, so the side can choose again at the next
  // check.
  if (!GetGameCharInfo(best)->character->ReserveTouchSkill()) automatic.isReserved = false;
}

void GameHandler::CancelReservedTouchSkill(SkillAutoInfo& automatic) {
  automatic.isReserved = false;
  if (auto info = GetGameCharInfo(automatic.reservedGameSlotIndex); info && info->character)
    info->character->CancelReserveTouchSkill();
}

// The reserved unit is ready for its skill. The reservation has to match both the side's flag and
// the slot; a unit that waits without one is merely released.
void GameHandler::UseReservedTouchSkill(int32_t slot) {
  auto info = GetGameCharInfo(slot);
  if (!info || !info->character) return;
  auto& automatic = AutoInfoOf(*info->character);
  const bool isReserved = automatic.isReserved && automatic.reservedGameSlotIndex == slot;
  // Another order of the side is pending. The reservation is left for CheckAndUseTouchSkillNormal,
  // which withdraws it if it still finds the side blocked.
  if (isReserved && automatic.isBlocked) return;
  // Whether or not it comes to the skill: the unit does nothing else while it waits for it.
  info->character->CancelReserveTouchSkill();
  if (!isReserved) return;
  automatic.isReserved = false;
  // The conditions are tested again in there, since time has passed since the choice.
  UseTouchSkill(slot, false);
}

// ----- fatal skills -----

void GameHandler::UseFatalSkill(int32_t uiSlotIndex) {
  if (m_IsFatalSkillBlocked || !Scene().IsFatalSkillFull() || uiSlotIndex < 0 ||
      uiSlotIndex >= std::ssize(m_MyEliteIndices))
    return;
  const int32_t slot = m_MyEliteIndices[static_cast<size_t>(uiSlotIndex)];
  const auto info = GetGameCharInfo(slot);
  // A newcomer's first one costs nothing and comes by itself.
  if (!info || !info->character || IsFocused(*info) || info->character->isInstantlyUseFatal) return;
  OrderFatalSkill(slot);
}

// The block is set before the unit is asked, so that a refusal can clear it through
// CancelFatalSkillAnim. Enemies have no such flag.
void GameHandler::OrderFatalSkill(int32_t slot) {
  if (IsMine(slot)) m_IsFatalSkillBlocked = true;
  if (!GetGameCharInfo(slot)->character->UseUserSkill(SKILL_TYPE::FATAL_SKILL, IsMine(slot)))
    CancelFatalSkillAnim(slot);
}

// Puts the retry off instead of calling straight back, which would recurse without end while no
// unit is able. The reference is tested when the task runs, as the handler may be gone by then.
void GameHandler::NotifyNextFrame(void (GameHandler::*notify)()) {
  ZU::Global::PushTask([self = Ref<GameHandler>(this), notify] {
    if (self) (self.get()->*notify)();
  });
}

// Repeats itself while no unit qualifies, and stops as soon as play ends, the mode is no longer
// All or an order is pending.
void GameHandler::NotifyMyFatalSkillFull() {
  if (!IsPlay() || Scene().autoBattleType() != AutoBattleType::All || m_IsFatalSkillBlocked) return;
  const int32_t slot = FindSlotIndexByFatalSkill(GameCharacterType::MyCharacter);
  if (slot < 0) return NotifyNextFrame(&GameHandler::NotifyMyFatalSkillFull);
  m_FatalSkillCoroutine = StartRoutine(CheckAndUseFatalSkill(slot));
}

void GameHandler::NotifyEnemyFatalSkillFull() {
  if (!IsPlay()) return;
  int32_t slot = m_EnemyFirstSlotIndexForFatalSkill;
  // The leader's slot is taken while he is playing; with -1 or a leader out of play the choice
  // falls to the whole side.
  if (auto leader = GetGameCharInfo(slot);
      !leader || !leader->character || !leader->character->isPlayingGame)
    slot = FindSlotIndexByFatalSkill(GameCharacterType::EnemyCharacter);
  if (slot < 0) return NotifyNextFrame(&GameHandler::NotifyEnemyFatalSkillFull);
  StartRoutine(CheckAndUseFatalSkill(slot));
}

// Any of those with the highest level. Own heroes without a card have no part in the gauge.
int32_t GameHandler::FindSlotIndexByFatalSkill(GameCharacterType side) const {
  std::vector<int32_t> best;
  int32_t level = std::numeric_limits<int32_t>::min();
  for (int32_t slot = 0; slot < std::ssize(m_GameCharInfos); ++slot) {
    auto info = GetGameCharInfo(slot);
    if ((side == GameCharacterType::MyCharacter ? !IsCard(slot) : IsMine(slot)) ||
        !info->fatalSkillData || !info->character || !info->character->isPlayingGame ||
        info->fatalSkillLv < level || !info->character->IsCanUseSkill(1))
      continue;
    if (info->fatalSkillLv > level) best.clear();
    // The level rises only after a unit has passed every test, so a strong one that can't act
    // doesn't shut out the others. Of levels 3, 5 and 5, the first 5 clears the list and chance
    // decides between the two.
    level = info->fatalSkillLv;
    best.push_back(slot);
  }
  return best.empty() ? -1
                      : best[static_cast<size_t>(Random::Below(static_cast<int32_t>(best.size())))];
}

// Waits for the chosen unit to become controllable. The conditions are checked anew each frame,
// because the player may change the mode or use the gauge himself meanwhile.
Routine GameHandler::CheckAndUseFatalSkill(int32_t slot) {
  const auto info = GetGameCharInfo(slot);
  if (!info) co_return;
  const bool isMine = IsMine(slot);
  while (info->character && IsPlay()) {
    if (isMine && (Scene().autoBattleType() != AutoBattleType::All || m_IsFatalSkillBlocked ||
                   !Scene().IsFatalSkillFull()))
      co_return;
    // The chosen unit dropped out while waiting, so the search starts over on the next frame.
    if (!info->character->isPlayingGame) {
      NotifyNextFrame(isMine ? &GameHandler::NotifyMyFatalSkillFull
                             : &GameHandler::NotifyEnemyFatalSkillFull);
      co_return;
    }
    if (info->character->IsCanControlForFatalSkill(true)) {
      OrderFatalSkill(slot);
      co_return;
    }
    co_await NextFrame();
  }
}

void GameHandler::StartFatalSkillAnim(int32_t slot) {
  auto info = GetGameCharInfo(slot);
  if (!info || !info->character || IsLeftToOpponent(slot)) return;
  if (IsMine(slot)) {
    // Only a skill ordered through OrderFatalSkill has set the flag. A newcomer's free one finds
    // it unset and leaves here, before the gauge is spent.
    if (!std::exchange(m_IsFatalSkillBlocked, false)) return;
    Display().StartFocusSkill(*info->character);
  }
  Scene().UsedFatalSkillPoint(info->character->gameCharType);
}

void GameHandler::CancelFatalSkillAnim(int32_t slot) {
  if (!GetGameCharInfo(slot) || IsLeftToOpponent(slot)) return;
  if (!IsMine(slot)) return NotifyNextFrame(&GameHandler::NotifyEnemyFatalSkillFull);
  // Must come before the new notification, which gives up while the flag is set.
  m_IsFatalSkillBlocked = false;
  // The gauge tells only once that it is full.
  if (Scene().IsFatalSkillFull()) NotifyNextFrame(&GameHandler::NotifyMyFatalSkillFull);
}

void GameHandler::ChangeAutoBattle() {
  const auto type = Scene().autoBattleType();
  auto& mine = m_SkillAutoInfos[0];
  // Only a reservation for a card returns to the player; own units without one keep theirs.
  if (type == AutoBattleType::Off && mine.isReserved)
    if (IsCard(mine.reservedGameSlotIndex)) CancelReservedTouchSkill(mine);
  if (!Scene().IsFatalSkillFull()) return;
  if (type == AutoBattleType::All) return NotifyMyFatalSkillFull();
  // Below All the player decides on fatal skills, so a routine still waiting for its unit is
  // stopped. With a gauge that isn't full, such a routine ends by itself.
  m_FatalSkillCoroutine.Stop();
  m_FatalSkillCoroutine = {};
}

}  // namespace Tarn
