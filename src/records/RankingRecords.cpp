#include "records/RankingRecords.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnRankingData, uidUser, level, point)
ZU_FIELDS(TarnArenaRankingData)
ZU_FIELDS(TarnUserRankingData, rank, total)
ZU_FIELDS(PvpHeroRanking, uidUser, level, point, totalPoint, beforeRank)

}  // namespace Tarn
