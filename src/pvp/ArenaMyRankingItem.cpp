/*
 * Writes the player's own grade, ranking and points, or dashes when there is no grade to show.
 * Everything is read from the account store at each Init, so it has to be called again after the
 * store changes.
 */
#include "pvp/ArenaMyRankingItem.h"

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/ArenaTables.h"
#include "engine/SceneData.h"
#include "records/SeasonInfo.h"
#include "records/TarnUserData.h"

namespace Tarn {

SCENE_DATA(ArenaMyRankingItem,
           FIELDS(m_ArenaGradeIconItem, m_GradeText, m_RankingText, m_PointText),
           OFF(m_ArenaGradeIconItem))  // the text says it

void ArenaMyRankingItem::Init() {
  const auto store = AccountDataStore::instance();
  const auto grade = store->arenaSeasonInfo->IsShowRanking()
                         ? store->arenaSeasonInfo->GetMyGradeData()
                         : Row<Datatable::ArenaGrade>();
  if (!grade) {  // no ranking now, or no grade reached
    for (const auto& text : {m_GradeText, m_RankingText, m_PointText}) text->SetText("-");
    // An earlier Init may have coloured the text by rank, so the colour is set back too.
    m_GradeText->SetColor(Color(1));
    // The number picks the overload that looks the grade up in the season.
    m_ArenaGradeIconItem->SetData(1);
    return;
  }
  m_ArenaGradeIconItem->SetData(grade);
  m_GradeText->SetText(grade->Name());
  // Rank 1 takes colour type 0, as in the list of grades.
  m_GradeText->SetColorType(static_cast<ColorType>(grade->Rank - 1));
  m_RankingText->SetText(Util::GetRankFormat(store->user->arenaRanking));
  m_PointText->SetText(
      Datatable::GetUIText(UITextEnum::COMMON_POINT_FORMAT, store->user->arenaPoint));
}

}  // namespace Tarn
