/*
 * Declares the page that shows the player's own standing in hero PvP. SetData() draws everything
 * from the account's records, and SetRank() can renew the rank alone.
 */
#pragma once
#include "pvp/GameFormEditCharListItem.h"
#include "pvp/PvpGradeItem.h"

namespace Tarn {

// Where the player stands this week, the best results so far, and the heroes that attack.
class UIPvpMyRankingInfoPageHandler : public Component {
  SCENE_CLASS(UIPvpMyRankingInfoPageHandler, Component)
 public:
  void SetData();
  void SetRank(int32_t rank);
  // Hides the arrow for every rank; the argument has no influence.
  void UpdateRankUpDown(int32_t rank) { m_UpDownParent->SetActive(false); }

  void OnCreated() override;

 private:
  void ShowGrade();
  void ShowBests();
  void ShowFormation();

  Ref<QXText> m_TextNickname, m_TextRank, m_TextPoint, m_TextExpectedPoint, m_TextConquestPoint;
  Ref<QXText> m_TextRankGrade;
  Ref<SceneObject> m_Point4NextGrade;
  Ref<QXText> m_TextPoint4NextGrade, m_TextResetAlert;
  Ref<QXText> m_TextBestRank, m_TextBestPoint, m_TextAttackCount;
  Ref<SceneObject> m_UpDownParent;
  Ref<QXText> m_TextUpDown;
  Ref<QXImage> m_IconUpDown;
  Ref<PvpGradeItem> m_PvpGradeItem, m_PvpBestGradeItem;
  Ref<QXImage> m_PvpBestRankCrown;
  Shared<SpriteSet> m_CrownIconSpriteSet;
  Ref<SceneObject> m_ActiveObjectTop, m_EmptyObjectTop;
  Ref<SceneObject> m_HeroItemParent;
  Template<GameFormEditCharListItem> m_HeroItemPrefab;
  // One slot for each elite place, in the order of the formation. OnCreated() fills the list, and
  // its length doesn't change with the number of heroes.
  GameFormEditCharListItem::Slots m_ListHeroItem;
};

}  // namespace Tarn
