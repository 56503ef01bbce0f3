/*
 * Declares a card that can be filled again and again: SetData clears it and passes to one of the
 * private methods, which read the stored entry and take no arguments.
 */
#pragma once
#include "explore/ExplorationCardItem.h"
#include "ui/QXGauge.h"
#include "ui/QXText.h"

namespace Tarn {

// The opponent of the battle that the formation screen prepares.
class ExplorationEnemyCardItem : public ExplorationCardItem {
  SCENE_CLASS(ExplorationEnemyCardItem, ExplorationCardItem)
 public:
  void SetData(Rec<TarnEPData> epData) override;

 private:
  void SetStage();
  void SetBaseRaid();
  void SetRace();
  void ShowFace(const Ref<Sprite>& sprite);
  // The offset counts on from the given sprite, and 0 takes that sprite itself.
  void ShowHeader(SpriteType type, int32_t offset = 0);

  Ref<QXImage> m_faceImage, m_frameImage, m_backgroundImage, m_headerIconImage;
  Ref<QXText> m_titleText, m_levelText, m_gradeText;
  Ref<QXImage> allyRaceIconImage;
  Ref<SceneObject> allyRaceGobject;
  Ref<QXGauge> hpGauge;
  Ref<Sprite> subdueFrameSprite;
  Ref<QXImage> subdueFrameEffectImage;
};

}  // namespace Tarn
