/*
 * Lets the arena row fill itself first, then writes the points with grouped digits, so 1234567
 * reads 1,234,567.
 */
#include "pvp/WorldBossRankingListItem.h"

#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "records/RankingRecords.h"

namespace Tarn {

SCENE_DATA(WorldBossRankingListItem)

void WorldBossRankingListItem::SetData(const TarnRankingData& rankingData, bool isMyRanking) {
  Super::SetData(rankingData, isMyRanking);
  m_PointText->SetText(ZU::Util::StringFormat("{0:N0}", rankingData.point));
}

}  // namespace Tarn
