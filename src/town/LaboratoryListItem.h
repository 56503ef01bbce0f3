/*
 * Declares a research row and the icons of its targets. The owner calls SetData to fill the row,
 * then UpdateControls when the store has changed, and reads researchSkillStatus to decide what a
 * click means.
 */
#pragma once
#include <vector>

#include "data/Table.h"
#include "data/types/BuffTypes.h"
#include "town/TownPageTypes.h"
#include "ui/QXButton.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRectItem.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"
#include "ui/TimeTextLinker.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

namespace Datatable {
struct ResearchCost;
struct ResearchSkill;
}  // namespace Datatable

// Whom a research serves: races, or else roles.
struct ResearchTargets {
  using Self = ResearchTargets;
  void DescribeScene(SceneFields& s);
  void Show(Row<Datatable::ResearchSkill> research) const;

  // Its size, set to 9 in DescribeScene, limits how many targets can be seen.
  std::vector<Ref<QXImage>> m_TargetGroupObject;
  Shared<SpriteSet> m_IconRoleSpriteSet, m_IconRaceSpriteSet;
};

// A research: its level, and the next one's price or the time that is left.
class LaboratoryListItem : public QXScrollRectItem {
  SCENE_CLASS(LaboratoryListItem, QXScrollRectItem)
 public:
  // Written by SetStatus, also when the countdown ends, so it can turn to COMPLETE without a call
  // of UpdateControls.
  UpgradeStatus researchSkillStatus = UpgradeStatus::NORMAL;
  Row<Datatable::ResearchSkill> researchSkillData;
  // Receives the row itself, so one action can serve the whole list.
  Action<Ref<LaboratoryListItem>> clickButtonAction;

  int32_t tabIndex() const { return m_TabIndex; }
  void SetData(Row<Datatable::ResearchSkill> research, int32_t tabIndex,
               Action<Ref<LaboratoryListItem>> action);
  void SetUpgradeMarker(int32_t marker) { m_UpgradeButton->SetMarker(marker); }
  void SetCompleteMarker(int32_t marker) { m_CompleteButton->SetMarker(marker); }
  void UpdateControls();
  void OnClickButton();
  // Bound to the complete button as well as the one for the highest level; unlike OnClickButton it
  // has no IsCheckBuffEvent test before the action.
  void OnClickButtonMaxLevel() { clickButtonAction(this); }

 private:
  void ShowGroup();
  void ShowLevel();
  void ShowCost();
  void SetStatus(UpgradeStatus status);
  void CompleteAnimation();
  Routine CheckTimeLeft();

  Ref<QXText> m_Title, m_Desc, m_Level;
  Ref<TimeTextLinker> m_TimeText;
  Ref<QXText> m_UpgradeBtnText;
  Shared<SpriteSet> m_BackgroundSpriteSet, m_GlobalButtonSpriteSet;
  Ref<UICostButtonLinker> m_UpdateBtnCostLinker;
  ResearchTargets m_Targets;
  Ref<QXImage> m_BGImage, m_LevelImage, m_UpgradeButtonBG;
  Ref<SceneObject> m_LockObject, m_MaxLevelButtonObject, m_TimeObject, m_ProgressAnimator,
      m_CompleteAnimator;
  Ref<QXButton> m_UpgradeButton, m_CompleteButton;
  int32_t m_TabIndex = 0, m_SkillLevel = 0;
  bool m_IsFreeInstantlyComplete = false;
  Row<Datatable::ResearchCost> m_ResearchCostData;  // of the next level; none at the highest
  // Kept so that UpdateControls can stop the former countdown before it starts another.
  RoutineHandle m_CheckTimeLeft;
};

}  // namespace Tarn
