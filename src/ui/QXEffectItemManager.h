#pragma once
#include <vector>

#include "ui/QXEffectItem.h"

namespace Tarn {

class UITweenEffect;

// Watches the effects that play: a finished one is told so in the next frame.
class QXEffectItemManager : public Component {
  SCENE_CLASS(QXEffectItemManager, Component)
 public:
  static constexpr int kSceneOrder = -970;
  static Ref<QXEffectItemManager> inst();

  // The tutorial waits while an effect that asks for it plays.
  bool isPauseEventAction() const;
  void Play(const std::string& alias);   // those that are paused
  void Pause(const std::string& alias);  // those that run

  void RegisterEffectItem(const Ref<QXEffectItem>& item);
  void UnregisterEffectItem(const Ref<QXEffectItem>& item);
  void RegisterUITweenEffect(const Ref<UITweenEffect>& tweenEffect);
  void UnRegisterUITweenEffect(const Ref<UITweenEffect>& tweenEffect);
  void SetIsPauseEventAction(const Ref<QXEffectItem>& item, bool isPause);
  void SetIsBlockInputEvent(const Ref<QXEffectItem>& item, bool isBlock);

  void OnCreated() override;
  void OnDestroyed() override;
  void OnFrame() override;
  void OnLateFrame() override;

 private:
  std::vector<Ref<QXEffectItem>> m_EffectItems;
  std::vector<Ref<Component>> m_PauseEventActionEffects;
  std::vector<Ref<QXEffectItem>> m_WillCompleteEffectItemList, m_WillLoopCompleteEffectItemList;
};

}  // namespace Tarn
