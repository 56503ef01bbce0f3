/*
 * Declares a scene component that shows one area's current target; SetData fills it and remembers
 * the ids, and OnClickTarget relies on them to open the fitting popup.
 */
#pragma once
#include "engine/Template.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

class TargetDetailInfoPopup;
class TargetInfoAreaPopup;

// On the exploration screen: whom to beat next in the area. A touch tells more.
class ExplorationTargetInfoItem : public Component {
  SCENE_CLASS(ExplorationTargetInfoItem, Component)
 public:
  void SetData(int32_t idSearch);
  void OnClickTarget();

 private:
  void UpdateData(int32_t idSearch, int32_t idDungeon);
  // isAllClear goes together with isClearTarget: it changes the texts, not the grey face or the
  // check mark.
  void SetStageData(int32_t idSearch, int32_t idStage, bool isClearTarget, bool isAllClear);

  Shared<SpriteSet> m_RankBackgroundSpriteSet;
  Ref<QXText> m_AreaNameText;
  Ref<QXImage> m_FaceImage, m_BackgroundImage, m_RankFrameImage, m_TargetCheckIcon;
  Ref<QXText> m_TargetTypeText, m_TargetLevelText;
  Ref<QXEffectGenerator> m_FeverReadyEffect, m_FeverEffect;
  Template<TargetDetailInfoPopup> m_TargetDetailInfoPopupPrefab;
  Template<TargetInfoAreaPopup> m_TargetInfoAreaPopupPrefab;

  // Set together in SetData; a dungeon id below 1 means an ordinary area.
  int32_t m_IDSearch = 0, m_IDDungeon = 0;
};

}  // namespace Tarn
