#pragma once
#include "engine/Animator.h"
#include "engine/Particles.h"
#include "ui/PopupUI.h"
#include "ui/UIHooks.h"

namespace Tarn {

// The base of effects made of clips and particles: plays with its sound, and tells once when it has
// run to its end. It starts whenever its object is switched on.
class QXEffectItem : public Component, public PopupEffect {
  SCENE_CLASS(QXEffectItem, Component)
 public:
  enum class State { None = 0, Complete = 1, LoopComplete = 2 };  // a loop begins its next cycle

  // Those with the same one are played and paused together.
  const std::string& alias() const { return m_Alias; }
  bool isBlockInputEvent() const { return m_IsBlockInputEvent; }
  bool isPauseEventAction() const { return m_IsPauseEventAction; }

  virtual bool isPause() const { return false; }
  Ref<QXEffectItem> Play() { return Play(0); }
  virtual Ref<QXEffectItem> Play(float normalTime);  // drops the completion action
  virtual Ref<QXEffectItem> Pause();
  virtual Ref<QXEffectItem> Stop();
  // Runs once. They add up; nullptr drops them.
  Ref<QXEffectItem> SetOnCompleteAction(Action<Ref<QXEffectItem>> action);
  void SetOnlyCompleteAction(Action<> action) override;

  void RegisterEffectItem();
  void UnRegisterEffectItem();
  void PlaySE();
  void PauseSE();
  void StopSE();

  void OnEnabled() override;
  void OnDisabled() override;

  // ----- for QXEffectItemManager -----
  virtual State CheckCompleteItem() = 0;
  virtual void OnCompleteByManager(State state);

 private:
  std::string m_Alias;
  bool m_IsBlockInputEvent = false;   // while it plays
  bool m_IsPauseEventAction = false;  // the tutorial waits for it
  SoundEffect m_SEType = SoundEffect::None;
  float m_SEDelayTime = 0;
  bool m_IsPlaySEOnEnable = false;
  Event<Ref<QXEffectItem>> m_OnCompleteAction;
  Ref<PlayingSound> m_PlaySEAudioSource;
  uint32_t m_PlayCount = 0;
};

// Passes the events of its clips on.
class QXAnimationEventer : public Component {
  SCENE_CLASS(QXAnimationEventer, Component)
 public:
  void SetOnAnimationEventAction(Action<const std::string&> action);
  void OnAnimationEvent(const std::string& eventName) { m_OnAnimationEventAction.Raise(eventName); }

 private:
  Event<const std::string&> m_OnAnimationEventAction;
};

class QXAnimationItem : public QXEffectItem {
  SCENE_CLASS(QXAnimationItem, QXEffectItem)
 public:
  Ref<Animator> animator() const { return m_Animator; }
  bool isPause() const override { return m_Animator->speed() == 0; }
  using QXEffectItem::Play;
  Ref<QXEffectItem> Play(float normalTime) override { return Play(AnimatorName(0), normalTime); }
  Ref<QXEffectItem> Play(AnimatorName name, float normalTime = 0);  // 0: the present state
  Ref<QXEffectItem> Pause() override;
  void Reset();  // to the end of the state "UIReset", when there is one
  void TakeSnapshot();
  // The state played last isn't played again; when it ends, the first one comes back.
  void SetDontRepeat(bool dontRepeat) { m_DontRepeat = dontRepeat; }
  Ref<QXAnimationItem> SetIsPauseEvent(bool isPause);
  Ref<QXAnimationItem> SetIsBlockInputEvent(bool isBlock);
  Ref<QXAnimationItem> SetOnAnimationEventAction(Action<const std::string&> action);
  void OnAnimationEvent(const std::string& eventName) { m_OnAnimationEventAction.Raise(eventName); }

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnFirstFrame() override;
  State CheckCompleteItem() override;
  void OnCompleteByManager(State state) override;

 private:
  Ref<Animator> m_Animator;
  bool m_PlayOnAwake = true;
  std::vector<Ref<QXAnimationEventer>> m_AnimationEventers;
  Event<const std::string&> m_OnAnimationEventAction;
  bool m_DontRepeat = false;
  bool m_InitStart = false;
  bool m_IsPlayed = false;  // by code, since it was switched on
  int32_t m_LastNameHash = -1;
  int64_t m_LastNormalTime = 0;
};

class QXParticleSystemItem : public QXEffectItem {
  SCENE_CLASS(QXParticleSystemItem, QXEffectItem)
 public:
  Ref<ParticleSystem> mainParticleSystem() const { return m_MainParticleSystem; }
  bool isPause() const override { return m_MainParticleSystem->isPaused(); }
  using QXEffectItem::Play;
  Ref<QXEffectItem> Play(float normalTime) override;
  Ref<QXEffectItem> Pause() override;

  void OnEnabled() override;
  State CheckCompleteItem() override;

 private:
  Ref<ParticleSystem> m_MainParticleSystem;
  double m_LastTime = 0;
};

}  // namespace Tarn
