/*
 * Declares the popup for the target of one area, whose Show passes a search ID on to the private
 * steps that fill it. The three stored IDs tie these steps and the click handlers together. The
 * card and the reward slots outlive a single filling and are used again.
 */
#pragma once
#include <vector>

#include "engine/Template.h"
#include "ui/PopupUI.h"
#include "ui/QXText.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

class ExplorationStageCardItem;
class RewardSlotItem;

// The target of an area with what it pays, and how far the player is there.
//   {int32_t idSearch}
class TargetDetailInfoPopup : public PopupUI {
  SCENE_CLASS(TargetDetailInfoPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void OnClickAreaInfo();
  void OnClickDungeonReset();

 private:
  void ShowPopup(int32_t idSearch);
  // Run after the IDs are stored and before any content is set; it doesn't touch the IDs.
  void Reset();
  void SetTitle();
  void SetTargetInfo(int32_t idSearch, int32_t idStage);
  void AddReward(int32_t idItem, int32_t count);

  Ref<QXText> m_GradeText, m_NameText, m_AreaTitleText, m_AreaClearProgressText;
  Ref<SceneObject> m_RewardObject, m_AllClearObject;
  Ref<QXText> m_AllClearText;
  Ref<SceneObject> m_RemainTimeObject;
  Ref<TimeTextLinker> m_RemainTimeTextLinker;
  Ref<SceneObject> m_StageCardParent, m_RewardSlotParent;
  Template<ExplorationStageCardItem> m_StageCardPrefab;
  Template<RewardSlotItem> m_RewardSlotPrefab;
  Ref<SceneObject> m_DungeonResetObject;

  Ref<ExplorationStageCardItem> m_StageCardItem;
  std::vector<Ref<RewardSlotItem>> m_RewardSlotItemList;
  // A dungeon ID below 1 means the area is no dungeon. The stage ID is 0 when there is no target.
  int32_t m_IDSearch = 0, m_IDDungeon = 0, m_IDStage = 0;
};

}  // namespace Tarn
