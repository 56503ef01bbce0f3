/*
 * Fills and empties the fatal skill gauges of the two sides. Points are scaled and capped, the
 * player's gauge is mirrored on the display, and the skill controller hears when either becomes
 * full.
 */
#include <algorithm>

#include "account/AccountHooks.h"
#include "battle/BattleServices.h"
#include "data/types/Constant.h"

namespace Tarn {

using Constant::FatalSkillPointMax;

void BattleScene::AddFatalSkillPoint(GameCharacterType side, float point) {
  const bool isMine = side == GameCharacterType::MyCharacter;
  if (side == GameCharacterType::None || (!isMine && isArenaRealBattle())) return;
  float& gauge = isMine ? myFatalSkillPoint : enemyFatalSkillPoint;
  // Leaving here when already full keeps the notices below to one per filling.
  if (gauge >= FatalSkillPointMax) return;
  // With a rate of 2, 5 points add 10, but never beyond the maximum.
  gauge = std::min(gauge + point * fatalGaugeRate, FatalSkillPointMax);
  if (isMine) BattleDisplay::Inst().SetFatalSkillPoint(gauge);
  if (gauge < FatalSkillPointMax) return;
  if (!isMine) return SkillController::Inst().NotifyEnemyFatalSkillFull();
  SkillController::Inst().NotifyMyFatalSkillFull();
  BattleDisplay::Inst().SetFatalSkillFull(true);
  AccountHooks::CheckTrigger(EVENT_TRIGGER::ACTIVATE_FATAL);
}

void BattleScene::UsedFatalSkillPoint(GameCharacterType side) {
  if (side == GameCharacterType::EnemyCharacter) enemyFatalSkillPoint = 0;
  // Only the player's gauge has a display to reset.
  if (side != GameCharacterType::MyCharacter) return;
  myFatalSkillPoint = 0;
  BattleDisplay::Inst().SetFatalSkillPoint(0);
  BattleDisplay::Inst().SetFatalSkillFull(false);
}

bool BattleScene::IsFatalSkillFull() const { return myFatalSkillPoint >= FatalSkillPointMax; }

}  // namespace Tarn
