/*
 * Shows a grade as a rank sprite, a caption and one lit star per sub-rank; an empty row gives rank
 * 0 without name or stars.
 */
#include "pvp/ArenaGradeIconItem.h"

#include "account/AccountDataStore.h"
#include "data/base_guild_pvp/ArenaTables.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "records/SeasonInfo.h"

namespace Tarn {

SCENE_DATA(ArenaGradeIconItem, FIELDS(m_IconImage, m_StarImages, m_ArenaRankSpriteSet))

void ArenaGradeIconItem::SetData(int32_t grade) {
  SetData(AccountDataStore::instance()->arenaSeasonInfo->GetGradeData(grade));
}

void ArenaGradeIconItem::SetData(Row<Datatable::ArenaGrade> arenaGrade) {
  const int32_t rank = arenaGrade ? arenaGrade->Rank : 0;
  const int32_t subRank = arenaGrade ? arenaGrade->SubRank : 0;
  // Needs the sprite types to follow each other in rank order: rank 3 is the third after
  // Arena_Grade_Icon_0.
  m_IconImage->SetSprite(m_ArenaRankSpriteSet->GetSprite(
      static_cast<SpriteType>(ToInt(SpriteType::Arena_Grade_Icon_0) + rank)));
  SetCaption(*m_IconImage, arenaGrade ? arenaGrade->Name() : "");
  // Sub-rank 2 lights images 0 and 1 and darkens the rest.
  for (size_t i = 0; i < m_StarImages.size(); ++i)
    m_StarImages[i]->SetActive(static_cast<int32_t>(i) < subRank);
}

}  // namespace Tarn
