/*
 * Fills one row of the grade list from a table row, which must not be empty: unlike the icon, this
 * code reads it without asking. Conditions and rewards whose value is 0 are hidden.
 */
#include "pvp/ArenaGradeListItem.h"

#include "data/base_guild_pvp/PvpLookup.h"
#include "engine/SceneData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ArenaGradeListItem,
           FIELDS(m_MyGradeObject, m_ArenaGradeIconItem, m_NameText, m_PointConditionObject,
                  m_RankingConditionObject, m_RewardItems),
           IN(m_PointConditionObject, m_PointConditionText),
           IN(m_RankingConditionObject, m_RankingConditionText), SET(m_RewardItems, 2),
           LABEL(m_MyGradeObject, PVP_CURRENT_GRADE))

void ArenaGradeListItem::SetData(Row<Datatable::ArenaGrade> arenaGrade, bool isMyGrade) {
  m_ArenaGradeIconItem->SetData(arenaGrade);
  m_NameText->SetText(arenaGrade->Name());
  // Ranks count from 1 and colour types from 0, so rank 1 takes the first colour.
  m_NameText->SetColorType(static_cast<ColorType>(arenaGrade->Rank - 1));
  m_PointConditionObject->SetActive(arenaGrade->ConditionPoint != 0);
  m_RankingConditionObject->SetActive(arenaGrade->ConditionRanking != 0);
  m_PointConditionText->SetText(DatatableExtensions::ConditionPointString(arenaGrade));
  m_RankingConditionText->SetText(DatatableExtensions::ConditionRankingString(arenaGrade));
  // An item id of 0 means no reward: the slot is switched off and SetItem skipped, so it keeps its
  // old content unseen.
  const auto showReward = [this](size_t slot, int32_t idItem, int32_t count) {
    m_RewardItems.at(slot)->object()->SetActive(idItem != 0);
    if (idItem) m_RewardItems[slot]->SetItem(idItem, count);
  };
  showReward(0, arenaGrade->SeasonRewardItemID_0, arenaGrade->SeasonRewardItemVal_0);
  showReward(1, arenaGrade->SeasonRewardItemID_1, arenaGrade->SeasonRewardItemVal_1);
  m_MyGradeObject->SetActive(isMyGrade);
}

}  // namespace Tarn
