/*
 * Runs animations and particle systems as effects that report their end. Switching the object on
 * registers the effect with QXEffectItemManager, which polls CheckCompleteItem and later calls
 * OnCompleteByManager; switching it off unregisters it and drops its completion actions. The base
 * Play uses just that, turning the object off and on, so callers add their completion actions
 * after Play. The subclasses add how a clip or particle system is started and how its end or next
 * cycle is read from its time.
 */
#include "ui/QXEffectItem.h"

#include <cmath>

#include "engine/Log.h"
#include "engine/SceneData.h"
#include "framework/LogFormat.h"
#include "ui/AppendOrClear.h"
#include "ui/QXEffectItemManager.h"

namespace Tarn {

SCENE_DATA(QXEffectItem, FIELDS(m_Alias, m_IsBlockInputEvent, m_IsPauseEventAction, m_SEType,
                                m_SEDelayTime, m_IsPlaySEOnEnable))
SCENE_DATA(QXAnimationEventer, CALLS(OnAnimationEvent))
SCENE_DATA(QXAnimationItem, FIELDS(m_Animator, m_PlayOnAwake, m_AnimationEventers),
           ON(m_Animator, self), SET(m_AnimationEventers, 0), CALLS(OnAnimationEvent))
SCENE_DATA(QXParticleSystemItem, FIELDS(m_MainParticleSystem), ON(m_MainParticleSystem, self))

// ----- QXEffectItem -----

void QXEffectItem::OnEnabled() {
  if (m_IsPlaySEOnEnable) PlaySE();
  RegisterEffectItem();
}
void QXEffectItem::OnDisabled() {
  StopSE();
  UnRegisterEffectItem();
  m_PlaySEAudioSource = {};
}

void QXEffectItem::RegisterEffectItem() {
  // Lets OnCompleteByManager notice a new play: if the count goes from 3 to 4 while listeners run,
  // the item stays registered.
  ++m_PlayCount;
  if (auto manager = QXEffectItemManager::inst()) manager->RegisterEffectItem(this);
}
void QXEffectItem::UnRegisterEffectItem() {
  if (auto manager = QXEffectItemManager::inst()) manager->UnregisterEffectItem(this);
  m_OnCompleteAction.Clear();
}

Ref<QXEffectItem> QXEffectItem::Play(float) {
  PlaySE();
  object()->SetActive(false);
  object()->SetActive(true);
  return this;
}
Ref<QXEffectItem> QXEffectItem::Pause() {
  PauseSE();
  return this;
}
Ref<QXEffectItem> QXEffectItem::Stop() {
  StopSE();
  object()->SetActive(false);
  return this;
}

Ref<QXEffectItem> QXEffectItem::SetOnCompleteAction(Action<Ref<QXEffectItem>> action) {
  AppendOrClear(m_OnCompleteAction, std::move(action));
  return this;
}
void QXEffectItem::SetOnlyCompleteAction(Action<> action) {
  m_OnCompleteAction.Set(Free([action = std::move(action)](Ref<QXEffectItem>) { action(); }));
}

void QXEffectItem::OnCompleteByManager(State state) {
  const uint32_t plays = m_PlayCount;
  Ref<QXEffectItem> self = this;
  if (m_OnCompleteAction.HasListeners()) {
    // Let go before the listeners run: one that switches the object off would otherwise cut the
    // sound through StopSE.
    m_PlaySEAudioSource = {};  // the sound itself goes on
    m_OnCompleteAction.RaiseOnce(this);
  }
  // It may have been played again, or be gone.
  if (state == State::Complete && self && plays == m_PlayCount)
    if (auto manager = QXEffectItemManager::inst()) manager->UnregisterEffectItem(this);
}

void QXEffectItem::PlaySE() {
  if (m_SEType == SoundEffect::None) return;
  if (m_PlaySEAudioSource)
    m_PlaySEAudioSource->Continue();
  else
    m_PlaySEAudioSource = UIHooks::PlaySound(m_SEType, m_SEDelayTime);
}
void QXEffectItem::PauseSE() {
  if (m_PlaySEAudioSource) m_PlaySEAudioSource->Pause();
}
void QXEffectItem::StopSE() {
  if (m_PlaySEAudioSource) m_PlaySEAudioSource->Stop();
  m_PlaySEAudioSource = {};
}

// ----- QXAnimationEventer, QXAnimationItem -----

void QXAnimationEventer::SetOnAnimationEventAction(Action<const std::string&> action) {
  AppendOrClear(m_OnAnimationEventAction, std::move(action));
}

void QXAnimationItem::OnCreated() {
  Super::OnCreated();
  for (auto& eventer : m_AnimationEventers)
    eventer->SetOnAnimationEventAction({this, &QXAnimationItem::OnAnimationEvent});
}
void QXAnimationItem::OnFirstFrame() {
  m_InitStart = true;
  // Code may have called Play before the first frame; Reset would undo that.
  if (!m_PlayOnAwake && !m_IsPlayed) Reset();
}
void QXAnimationItem::OnEnabled() {
  Super::OnEnabled();
  m_IsPlayed = false;
  m_LastNormalTime = 0;
  if (m_InitStart && !m_PlayOnAwake) Reset();
}

void QXAnimationItem::OnDisabled() {
  // Nobody would let it go on: the next time it would stand still and never end.
  if (m_Animator && isPause()) m_Animator->SetSpeed(1);
  Super::OnDisabled();
}

void QXAnimationItem::Reset() {
  static constexpr AnimatorName kReset("UIReset");
  if (!m_Animator->object()->ActiveInScene() || !m_Animator->HasState(kReset)) return;
  // Starting at 10 lengths puts a clip that doesn't loop in its last pose at once. It is a rest
  // and not a run, so the item is unregistered and its end isn't told.
  m_Animator->Play(kReset, 10);
  UnRegisterEffectItem();
}

Ref<QXEffectItem> QXAnimationItem::Play(AnimatorName name, float normalTime) {
  // A paused item goes on from where it stood; name and normalTime are not used then.
  if (isPause()) {
    PlaySE();
    m_Animator->SetSpeed(1);
    return this;
  }
  // The hash is kept after the state has ended, so under m_DontRepeat the same name, 0 included,
  // is skipped until another has been played.
  if (m_DontRepeat && name.hash == m_LastNameHash) return this;
  Reset();
  if (name.hash != 0 && !m_Animator->HasState(name)) {
    LogError(ZU::Util::LogFormat("Not found Animator State", object()->name(), name.hash));
    return this;
  }
  Super::Play(normalTime);
  if (m_Animator->object()->ActiveInScene()) {
    m_Animator->Rebind();
    m_Animator->SetSpeed(1);
    m_Animator->Play(name, normalTime);
    m_LastNameHash = name.hash;
    m_LastNormalTime = 0;
    m_IsPlayed = true;
    // Super::Play has registered the item through OnEnabled, but with m_PlayOnAwake off the Reset
    // there may have unregistered it again. The manager ignores duplicates.
    RegisterEffectItem();
  }
  return this;
}
Ref<QXEffectItem> QXAnimationItem::Pause() {
  m_Animator->SetSpeed(0);
  return Super::Pause();
}
void QXAnimationItem::TakeSnapshot() {
  object()->SetActive(false);
  object()->SetActive(true);
}

QXEffectItem::State QXAnimationItem::CheckCompleteItem() {
  if (!m_Animator->object()->ActiveInScene()) return State::Complete;
  const int64_t last = m_LastNormalTime;
  const double time = m_Animator->normalizedTime();
  m_LastNormalTime = static_cast<int64_t>(time);
  // The whole part of the time counts finished cycles: going from 1.9 to 2.1 turns last = 1 into 2
  // and reports LoopComplete. A clip without a loop is done once its time is above 1.
  if (m_Animator->isLoop()) return m_LastNormalTime > last ? State::LoopComplete : State::None;
  return time > 1 ? State::Complete : State::None;
}
void QXAnimationItem::OnCompleteByManager(State state) {
  Ref<QXAnimationItem> self = this;
  // Its first state, which then runs, ends as well: once is enough.
  const bool isPlayed = std::exchange(m_IsPlayed, false);
  Super::OnCompleteByManager(state);
  // m_IsPlayed was cleared before the listeners ran, so if it is set now, one of them has played
  // something new, which TakeSnapshot would break off.
  if (self && state == State::Complete && m_DontRepeat && isPlayed && !m_IsPlayed) TakeSnapshot();
}

Ref<QXAnimationItem> QXAnimationItem::SetIsPauseEvent(bool isPause) {
  // Lasts until the item is unregistered, which a new Play does as well; the next registration
  // goes by the item's own field.
  if (auto manager = QXEffectItemManager::inst()) manager->SetIsPauseEventAction(this, isPause);
  return this;
}
Ref<QXAnimationItem> QXAnimationItem::SetIsBlockInputEvent(bool isBlock) {
  if (auto manager = QXEffectItemManager::inst()) manager->SetIsBlockInputEvent(this, isBlock);
  return this;
}
Ref<QXAnimationItem> QXAnimationItem::SetOnAnimationEventAction(Action<const std::string&> action) {
  AppendOrClear(m_OnAnimationEventAction, std::move(action));
  return this;
}

// ----- QXParticleSystemItem -----

void QXParticleSystemItem::OnEnabled() {
  Super::OnEnabled();
  m_LastTime = 0;
}
Ref<QXEffectItem> QXParticleSystemItem::Play(float normalTime) {
  Super::Play(normalTime);
  m_LastTime = 0;
  // normalTime is a share of the duration: 0.25 of 4 seconds starts at 1 second.
  m_MainParticleSystem->SetTime(m_MainParticleSystem->duration() * normalTime);
  return this;
}
Ref<QXEffectItem> QXParticleSystemItem::Pause() {
  m_MainParticleSystem->Pause();
  return Super::Pause();
}
QXEffectItem::State QXParticleSystemItem::CheckCompleteItem() {
  const double last = m_LastTime;
  m_LastTime = m_MainParticleSystem->time();
  // A loop shows by its time falling back: 3.9 followed by 0.1 means a new cycle.
  if (m_MainParticleSystem->loop()) return last > m_LastTime ? State::LoopComplete : State::None;
  return m_LastTime >= m_MainParticleSystem->duration() ? State::Complete : State::None;
}

}  // namespace Tarn
