/*
 * Fills one row of a ranking list from a player's record and passes a click on the row to the
 * action that was set for it. SetData writes the texts, marks the player's own row and keeps the
 * user's id, which the click later hands on together with the name and level as displayed.
 */
#include "pvp/ArenaRankingListItem.h"

#include "data/GameLabels.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "records/RankingRecords.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ArenaRankingListItem,
           FIELDS(m_MyRankingObject, m_RankingText, m_ArenaGradeIconItem, m_LvText, m_NickNameText,
                  m_PointText),
           HANDLERS(OnClickThisItem), LABEL(OnClickThisItem, PVP_FORMATION_ATTACK),
           HEADING(m_LvText, COMMON_LV), LABEL(m_MyRankingObject, DUEL_MYINFO))

void ArenaRankingListItem::SetData(const TarnRankingData& rankingData, bool isMyRanking) {
  m_uidUser = rankingData.uidUser;
  m_RankingText->SetText(Util::ConvertToPriceMark(rankingData.ranking));
  m_RankingText->SetColorType(rankingData.rankingColor());
  m_LvText->SetText(std::to_string(rankingData.level));
  m_PointText->SetText(Datatable::GetUIText(UITextEnum::COMMON_POINT_FORMAT, rankingData.point));
  m_NickNameText->SetText(rankingData.GetNickname());
  m_MyRankingObject->SetActive(isMyRanking);
  // Only a TarnArenaRankingData has a grade. For another kind of record the cast gives null and
  // the icon is switched off, also when the row showed a grade before.
  const auto* arena = dynamic_cast<const TarnArenaRankingData*>(&rankingData);
  m_ArenaGradeIconItem->object()->SetActive(arena != nullptr);
  if (arena) m_ArenaGradeIconItem->SetData(arena->grade());
}

Ref<ArenaRankingListItem> ArenaRankingListItem::SetOnClickThisItem(
    Action<int64_t, std::string, std::string> action) {
  m_OnClickThisItem = std::move(action);
  return this;
}
void ArenaRankingListItem::OnClickThisItem() {
  m_OnClickThisItem(m_uidUser, m_NickNameText->text(), m_LvText->text());
}

}  // namespace Tarn
