/*
 * Names the fields of the two hero records for the record framework and turns each one's rank into
 * a value and a frame through shared Util helpers.
 */
#include "records/UserHero.h"

#include "data/GameLabels.h"
#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(UserHero, lv, evo, rank, die, limit)
ZU_FIELDS(DeckHero, level, evo, rank, limitBreak, index)

int32_t UserHero::RankValue() const { return Util::GetRankValue(rank); }
int32_t UserHero::RankFrame() const { return Util::GetRankFrame(rank); }
int32_t DeckHero::RankValue() const { return Util::GetRankValue(rank); }
int32_t DeckHero::RankFrame() const { return Util::GetRankFrame(rank); }

}  // namespace Tarn
