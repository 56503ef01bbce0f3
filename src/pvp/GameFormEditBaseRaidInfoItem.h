#pragma once
#include <vector>

#include "engine/Template.h"
#include "framework/Record.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

class TowerListItem;
struct TarnEPData;
struct TarnTowerData;

// The town that is about to be raided: whose it is, what it would bring, its towers and how long it
// can be attacked.
class GameFormEditBaseRaidInfoItem : public Component {
  SCENE_CLASS(GameFormEditBaseRaidInfoItem, Component)
 public:
  void SetData(const TarnEPData& epData);
  void StartCheckTime();
  void HideTime() { ShowTime(false); }
  void OnEnabled() override;

 private:
  void ShowTime(bool isShow);
  void SetTower(size_t place, const Rec<TarnTowerData>& tower);

  Ref<QXImage> m_ResourceImage;
  Ref<QXText> m_ResourceText;
  Ref<QXImage> m_RemainTimeImage;
  Ref<QXText> m_RemainTimeText;
  Ref<QXText> m_CombatPointText, m_UserLevelText, m_UserNameText;
  std::vector<Ref<SceneObject>> m_EmptyTowerTransforms;
  Template<TowerListItem> m_TowerListItemPrefab;
  float m_TowerScaleFactor = 0.6f;
  Shared<SpriteSet> m_IconSpriteSet;
  std::vector<Ref<TowerListItem>> m_TowerListItems;  // by place; made when first needed
  int64_t m_RaidJoinEndTime = 0;                     // 0: none
  RoutineHandle m_CheckRemainTimeCoroutine;
};

}  // namespace Tarn
