/*
 * Announces an achievement by name and progress in a popup that doesn't hold up the player; its
 * first argument must be the achievement's id.
 */
#include "social/AchievementReportPopup.h"

#include "data/world/AchievementLookup.h"
#include "engine/SceneData.h"
#include "ui/QXEffectItem.h"

namespace Tarn {

// The clip's length of 3 seconds sets how long the announcement plays.
SCENE_DATA(AchievementReportPopup, FIELDS(m_TitleText, m_DescText),
           KIND(m_ShowAnimationItem, QXAnimationItem),
           SET(m_ShowAnimationItem.m_Animator.clips, {{"Show", 3}}),
           SET(m_IsUseDefaultBackground, false), SET(m_IsIgnoreHidePopupByBackButtonManager, true))

void AchievementReportPopup::Show(const Args& values) {
  Super::Show(values);
  ShowPopup(values.at(0).As<int32_t>());
  CompleteShowAnimation();  // the player goes on meanwhile
}
void AchievementReportPopup::ShowPopup(int32_t id) {
  const auto row = Datatable::dtAchievement[id];
  m_TitleText->SetText(row->Name());
  m_DescText->SetText(DatatableExtensions::GetAchievementProgressDesc(row));
}

}  // namespace Tarn
