/*
 * Declares a ranking row that is filled by SetData and reports a click through an action with the
 * user id and the name.
 */
#pragma once
#include <string>

#include "framework/Record.h"
#include "pvp/PvpGradeItem.h"
#include "ui/QXScrollRectItem.h"

namespace Tarn {

struct PvpHeroRanking;

// A player in the ranking of the week.
class PvpRankingHeroListItem : public QXScrollRectItem {
  SCENE_CLASS(PvpRankingHeroListItem, QXScrollRectItem)
 public:
  Ref<PvpRankingHeroListItem> SetData(int32_t rank, const Rec<PvpHeroRanking>& rankData);
  void SetRank(int32_t rank);
  Ref<PvpRankingHeroListItem> SetOnClickThisItem(Action<int64_t, std::string> action);
  void OnClickThisItem();
  int64_t uidUser() const { return m_UIDUser; }

 private:
  // diff is the old rank minus the new one: from 8th to 5th it is 3, and a positive value is a
  // rise.
  void ShowChange(int32_t diff);  // of the rank
  void HideChange();

  Ref<SceneObject> m_MyHeroMark;
  Ref<QXText> m_TextRank;
  Ref<PvpGradeItem> m_GradeItem;
  Ref<QXImage> m_IconUpDown;
  Shared<SpriteSet> m_IconSignSpriteSet;
  Ref<QXText> m_TextUpDown, m_TextPoint, m_TextConquestPoint, m_TextNickname, m_TextLevel;
  // Stays 0 until SetData has run.
  int64_t m_UIDUser = 0;
  Action<int64_t, std::string> m_OnClickThisItem;
};

}  // namespace Tarn
