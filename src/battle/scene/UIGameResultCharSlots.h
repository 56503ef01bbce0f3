#pragma once
#include "engine/Template.h"
#include "framework/Record.h"
#include "heroes/HeroExpNumberAnimation.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

struct GameStatData;
struct TarnHeroData;

// An own hero in the result of a battle, with the experience that it has gained.
class UIGameResultCharExpSlot : public Component {
  SCENE_CLASS(UIGameResultCharExpSlot, Component)
 public:
  void SetInfo(const Rec<TarnHeroData>& heroData, const GameStatData& data, float duration);
  void StopAnimation() { m_ExpNumberText->StopAnimation(); }

 private:
  Ref<QXPrefabGenerator> m_HeroListPrefabGenerator;
  Ref<HeroExpNumberAnimation> m_ExpNumberText;
};

// A hero that was beaten in a race battle, and how often.
class UIGameResultCharKillSlot : public Component {
  SCENE_CLASS(UIGameResultCharKillSlot, Component)
 public:
  void SetHeroData(int32_t idHero, int32_t killCount);

 private:
  Ref<QXImage> m_FaceImage;
  Ref<QXText> m_KillCountText;
};

}  // namespace Tarn
