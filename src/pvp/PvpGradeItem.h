#pragma once
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"
#include "ui/UserHUDItem.h"

namespace Tarn {

// The badge of a hero PvP grade: the emblem of its class, and a crown for a place in the ranking.
class PvpGradeItem : public Component, public PvpGradeBadge {
  SCENE_CLASS(PvpGradeItem, Component)
 public:
  void SetData(int32_t grade, int32_t rank) override;
  void SetData(int32_t pvpClass, int32_t innerGrade, int32_t rank);
  void SetCrownData(int32_t rank);
  void SetGrayScale(bool isGrayScale);

 private:
  Ref<QXImage> m_PvpClassImage, m_PvpCrownImage;  // some badges have no crown
  Ref<QXText> m_PvpInnerGradeText;
  Shared<SpriteSet> m_IconSpriteSet, m_CrownIconSpriteSet;
};

}  // namespace Tarn
