/*
 * Lists the fields of the battle messages and gathers the results of a skill while it is played
 * out. Hits and buff ticks are filed under two keys each, and entries are made as they are first
 * needed.
 */
#include "records/TarnArenaBattle.h"

#include "framework/Fields.h"
#include "server/TarnHandler.h"

namespace Tarn {

ZU_FIELDS(TarnSkillThorn, isMyChar, charIndex, skillIndex, type, value)
ZU_FIELDS(TarnSkillSplitMini, type, value, power)
ZU_FIELDS(TarnSkillSplit, charIndex, vampiric, uid, thorn)
ZU_FIELDS(TarnArenaBattleInfo, type, uidUser, charIndex)
ZU_FIELDS(TarnArenaBattlePlacement, uiSlotIndex, x, z, dirX, dirZ)
ZU_FIELDS(TarnArenaBattleMove, skillIndex, objective, moveType, x, z)
ZU_FIELDS(TarnArenaBattleSkill, objective, skillIndex, skillAniIndex, results, buffResults)
ZU_FIELDS(TarnArenaBattleDie, isMyChar)

bool TarnArenaBattleInfo::isMyCharacter() const { return TarnHandler::IsMyUidUser(uidUser); }

void TarnArenaBattleSkill::AddSkillSplit(int32_t hitIndex, int32_t idFunction,
                                         Rec<TarnSkillSplit> skillSplit) {
  results[hitIndex][idFunction].push_back(std::move(skillSplit));
}
void TarnArenaBattleSkill::AddBuffSkillSplit(int32_t uid, int32_t idBuffElement,
                                             Rec<TarnSkillSplit> skillSplit) {
  // The buff results exist only once a buff has ticked, so a skill without any leaves them unset.
  if (!buffResults) buffResults.emplace();
  (*buffResults)[uid][idBuffElement].push_back(std::move(skillSplit));
}
void TarnArenaBattleSkill::Clear() {
  // Only the inner maps are emptied; the hit keys remain. The buff results go altogether.
  for (auto it = results.begin(); it != results.end(); ++it) it.value().clear();
  buffResults.reset();
}

}  // namespace Tarn
