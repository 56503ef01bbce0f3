/*
 * Fills one row of the ranking: points, name, level, the change of rank, the badge and the mark
 * for the player's own row. SetData also stores the user id, which a click later hands to the
 * stored action along with the shown name. SetData and SetOnClickThisItem return the item, so that
 * calls can be chained.
 */
#include "pvp/PvpRankingHeroListItem.h"

#include <cstdlib>

#include "data/GameLabels.h"
#include "engine/SceneData.h"
#include "records/RankingRecords.h"
#include "server/TarnHandler.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(PvpRankingHeroListItem,
           FIELDS(m_MyHeroMark, m_TextRank, m_IconUpDown, m_TextUpDown, m_GradeItem, m_TextNickname,
                  m_TextLevel, m_TextPoint, m_TextConquestPoint, m_IconSignSpriteSet),
           HANDLERS(OnClickThisItem), LABEL(OnClickThisItem, PVP_FORMATION_DEFENSE),
           LABEL(m_MyHeroMark, DUEL_MYINFO), HEADING(m_TextLevel, COMMON_LV),
           HEADING(m_TextPoint, PVP_POINT), HEADING(m_TextConquestPoint, PVP_CONQUEST_POINT))

Ref<PvpRankingHeroListItem> PvpRankingHeroListItem::SetData(int32_t rank,
                                                            const Rec<PvpHeroRanking>& rankData) {
  m_UIDUser = rankData->uidUser;
  m_TextPoint->SetText(Util::ConvertToPriceMark(rankData->point));
  m_TextConquestPoint->SetText(Util::ConvertToPriceMark(rankData->totalPoint));
  m_TextNickname->SetText(rankData->nickname);
  m_TextLevel->SetText(std::to_string(rankData->level));
  // Last week's list shows no change of rank, and a beforeRank below 1 gives nothing to compare
  // with.
  if (rankData->lastWeek || rankData->beforeRank < 1)
    HideChange();
  else
    ShowChange(rankData->beforeRank - rank);
  // The icon and the number stand in the middle together.
  const float icon = m_IconUpDown->object()->size().x, number = m_TextUpDown->PreferredWidth();
  const auto moveTo = [](const Ref<SceneObject>& o, float x) {
    o->SetLocalPosition({x, o->localPosition().y, o->localPosition().z});
  };
  // Positions are taken as centres around x = 0. With an icon of 20 and a number of 40 the pair is
  // 60 wide, so the icon goes to 10 - 30 = -20 and the number to -20 + 10 + 20 = 10. The width is
  // measured after the text is set, or it would belong to the previous number.
  const float iconX = icon / 2 - (icon + number) / 2;
  moveTo(m_IconUpDown->object(), iconX);
  moveTo(m_TextUpDown->object(), iconX + icon / 2 + number / 2);

  m_GradeItem->SetData(Util::GetPvpGradeByPoint(rankData->point), rank);
  SetRank(rank);
  m_MyHeroMark->SetActive(m_UIDUser == TarnHandler::GetUidUser());
  return this;
}

void PvpRankingHeroListItem::HideChange() {
  m_IconUpDown->object()->SetActive(false);
  m_TextUpDown->SetText("");
}
void PvpRankingHeroListItem::ShowChange(int32_t diff) {
  m_IconUpDown->object()->SetActive(true);
  m_IconUpDown->SetSprite(m_IconSignSpriteSet->GetSprite(
      diff == 0 ? SpriteType::IconSign_Minus : SpriteType::IconSign_ArrowHorizontal_01));
  // One arrow sprite serves both ways, turned by 90 degrees for a rise and by 270 for a fall.
  m_IconUpDown->object()->SetLocalAngles({0, 0, diff > 0 ? 90.f : diff < 0 ? 270.f : 0.f});
  const ColorType color = diff > 0 ? ColorType::Up : diff < 0 ? ColorType::Down : ColorType::Rank1;
  m_IconUpDown->SetColorType(color);
  if (diff) m_TextUpDown->SetColorType(color);
  m_TextUpDown->SetText(diff ? Util::ConvertToPriceMark(std::abs(diff)) : "");
}

// Changes the number and its colour only; the crown and the shown change stay as SetData left
// them.
void PvpRankingHeroListItem::SetRank(int32_t rank) {
  m_TextRank->SetText(Util::ConvertToPriceMark(rank));
  m_TextRank->SetColorType(Util::GetRankColor(rank));
}
Ref<PvpRankingHeroListItem> PvpRankingHeroListItem::SetOnClickThisItem(
    Action<int64_t, std::string> action) {
  m_OnClickThisItem = std::move(action);
  return this;
}
void PvpRankingHeroListItem::OnClickThisItem() {
  m_OnClickThisItem(m_UIDUser, m_TextNickname->text());
}

}  // namespace Tarn
