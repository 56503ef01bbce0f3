#pragma once
#include "engine/Component.h"
#include "framework/Names.h"
#include "framework/Record.h"

namespace Tarn {

class GameCharListItem;
class QXGauge;
struct TarnHeroData;

// The card of a support hero in battle.
class GameFormSupportList : public Component {
  SCENE_CLASS(GameFormSupportList, Component)
 public:
  void SetData(const Rec<TarnHeroData>& data);
  virtual void ResetControls();
  // A skill that only waits for its next use isn't covered.
  virtual void SetEnableTouch(bool isEnable, bool isByReuseTime);
  void SetHPGauge(float percent);
  void SetGrayScale(bool isActive);

 protected:
  Ref<GameCharListItem> gameCharListItem;
  Ref<SceneObject> disableObj;
  Ref<QXGauge> hpGauge;
  bool isEnableTouch = true;
};

}  // namespace Tarn
