/*
 * Draws a grade badge from table data: a grade is looked up to get its class, the class picks the
 * emblem sprite, and a rank above 0 adds a crown. The first SetData form ends in the second, so
 * the emblem, the crown and the inner grade text are handled in one place.
 */
#include "pvp/PvpGradeItem.h"

#include "data/base_guild_pvp/PvpLookup.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "ui/QXExtensions.h"

namespace Tarn {

SCENE_DATA(PvpGradeItem, FIELDS(m_PvpClassImage, m_PvpCrownImage, m_PvpInnerGradeText,
                                m_IconSpriteSet, m_CrownIconSpriteSet))

void PvpGradeItem::SetData(int32_t grade, int32_t rank) {
  // A grade with no row gives class -1 and an empty caption.
  const auto row = Datatable::dtPvpGrade[grade];
  SetData(row ? row->Class : -1, 0, rank);
  SetCaption(*m_PvpClassImage, row ? row->Name() : "");
}

void PvpGradeItem::SetData(int32_t pvpClass, int32_t, int32_t rank) {
  m_PvpClassImage->SetSprite(m_IconSpriteSet->GetSprite(
      static_cast<SpriteType>(ToInt(SpriteType::PVP_Grade_0) + pvpClass)));
  m_PvpInnerGradeText->object()->SetActive(false);
  // Callers with no place to show pass -1; the crown is then switched off, since a badge used
  // before may still show one.
  if (rank > 0)
    SetCrownData(rank);
  else if (m_PvpCrownImage)
    m_PvpCrownImage->object()->SetActive(false);
}

void PvpGradeItem::SetCrownData(int32_t rank) {
  if (!m_PvpCrownImage) return;
  m_PvpCrownImage->object()->SetActive(true);
  m_PvpCrownImage->SetSprite(m_CrownIconSpriteSet->GetSprite(
      static_cast<SpriteType>(Util::GetPvpWeeklyRewardByRank(rank)->MedalImage)));
}

void PvpGradeItem::SetGrayScale(bool isGrayScale) {
  QXExtensions::SetGrayScale(m_PvpClassImage, isGrayScale);
  if (m_PvpCrownImage) QXExtensions::SetGrayScale(m_PvpCrownImage, isGrayScale);
}

}  // namespace Tarn
