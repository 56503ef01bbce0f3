#pragma once
#include "engine/Template.h"
#include "pvp/PvpPageTypes.h"
#include "pvp/PvpRewardItem.h"
#include "ui/QXScrollRect.h"
#include "ui/TabButtonGroup.h"

namespace Tarn {

// The rewards of hero PvP: for the places of the week, for reaching a grade and for each day in it.
class UIPvpRewardPageHandler : public Component {
  SCENE_CLASS(UIPvpRewardPageHandler, Component)
 public:
  void Init();
  void UpdateUI();
  void OnClickTabButton(int32_t index);

 private:
  int32_t ShowSeason();
  // All grades, the highest first; answers where this one stands.
  int32_t ShowGrades(int32_t myGrade, void (PvpRewardItem::*fill)(int32_t));

  Ref<TabButtonGroup> m_TabButtonGroup;
  Ref<QXScrollRect> m_ScrollRect;
  Template<PvpRewardItem> m_PvpRewardItemPrefab;
  PvpRewardTabType m_CurrentTabType = PvpRewardTabType::RewardSeason;
};

}  // namespace Tarn
