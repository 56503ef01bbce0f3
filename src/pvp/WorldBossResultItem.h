#pragma once
#include "ui/QXGauge.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

struct TarnWorldBossData;

// The world boss after a fight: what is left of it, and the damage, counting up.
class WorldBossResultItem : public Component {
  SCENE_CLASS(WorldBossResultItem, Component)
 public:
  void SetData(const TarnWorldBossData& data, int64_t totalDamage, bool isNewRecord, float interval,
               float duration);

 private:
  Routine RunAnimation(int64_t totalDamage, bool isNewRecord, float interval, float duration);

  Ref<QXRawImage> m_BossRawImage;
  Ref<QXGauge> m_HpGauge;
  Ref<QXText> m_HpText;
  Ref<QXText> m_TotalText;
  Ref<SceneObject> m_NewRecordObject;
};

}  // namespace Tarn
