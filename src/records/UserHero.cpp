#include "records/UserHero.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(UserHero, lv, evo, rank, die, limit)
ZU_FIELDS(DeckHero, level, evo, rank, limitBreak, index)

}  // namespace Tarn
