/*
 * Declares the ranking page with its choice of week. The popup's two handlers lead to Select(),
 * which redraws only on a change, while InitData() goes back to this week and draws in any case.
 */
#pragma once
#include <string>
#include <vector>

#include "framework/Record.h"
#include "pvp/PvpPageTypes.h"
#include "pvp/PvpRankingHeroListItem.h"
#include "pvp/PvpWeekSelectPopup.h"
#include "ui/QXDynamicScrollRect.h"

namespace Tarn {

// The ranking of this week or the last one. A touch shows the player's deck.
class UIPvpRankingListPageHandler : public Component {
  SCENE_CLASS(UIPvpRankingListPageHandler, Component)
 public:
  void InitData();
  void UpdateData();
  void OnClickBtnSelectPeriod();
  void OnClickBtnSelectThisWeek() { Select(Select_Week_Type::ThisWeek); }
  void OnClickBtnSelectLastWeek() { Select(Select_Week_Type::LastWeek); }
  void OnClickRankingItem(int64_t uidUser, std::string nickName);

 private:
  void Select(Select_Week_Type week);
  // Called by the scroll rect for each row it needs. The item may be null, or a row that showed
  // another player before.
  Ref<QXScrollRectItem> MakeRow(int32_t index, Ref<QXScrollRectItem> item);

  Ref<QXText> m_TextSelectedWeek;
  Ref<SceneObject> m_SelectPopupParent;
  Ref<QXDynamicScrollRect> m_DynamicScroll;
  Ref<SceneObject> m_EmptyObject;
  Template<PvpRankingHeroListItem> m_RankingListItemPrefab;
  Template<PvpWeekSelectPopup> m_WeekSelectPopupPrefab;
  Select_Week_Type m_SelectedWeek = Select_Week_Type::ThisWeek;
  // The list on screen. Row indices refer to it, so it changes only together with the scroll rect,
  // in UpdateData().
  std::vector<Rec<PvpHeroRanking>> m_CurrentRankingList;
};

}  // namespace Tarn
