/*
 * Plays music on a single source and effects on two pools, one of them for battles, which grow
 * when all their sources are busy. The first manager created becomes the instance that the
 * playing, stopping and volume functions go through; without it they do nothing. Volumes and mutes
 * come from the device's sound settings, which are looked at whenever a sound is started.
 */
#include "shell/SoundManager.h"

#include <algorithm>

#include "data/types/EnumNames.h"
#include "engine/SceneData.h"
#include "engine/SceneObject.h"
#include "records/DeviceSaveManager.h"

namespace Tarn {

SCENE_DATA(SoundManager)

static const bool connected = [] {
  // The bool is there only to have this run at program start, so that UI code can play effects
  // through the hook.
  UIHooks::PlaySound = [](SoundEffect effect, float delay) -> Ref<PlayingSound> {
    return SoundManager::PlayEffect(effect, delay);
  };
  return true;
}();

// A static inside a function is made on first use, so it doesn't depend on the order in which
// other files set up theirs.
static Ref<SoundManager>& m_Inst() {
  static Ref<SoundManager> inst;
  return inst;
}
Ref<SoundManager> SoundManager::instance() { return m_Inst(); }

void SoundManager::OnCreated() {
  // A later manager removes its whole object and leaves the first in charge.
  if (instance()) return Destroy(Ref<SceneObject>(object()));
  m_Inst() = this;
  // An object below another is left to its parent's lifetime.
  if (!object()->parent()) object()->SurviveSceneLoads();
  soundSettingData = DeviceSaveManager::Inst()->soundSettingData;
  // The music functions use sources[0] without a check, so it has to exist from here on.
  m_BGM.Add();
  while (m_Effects.sources.size() < EffectAudioSourceMaxCount) m_Effects.Add();
  while (m_BattleEffects.sources.size() < BattleEffectAudioSourceMaxCount) m_BattleEffects.Add();
}

Ref<SoundManagerAudioSource> SoundManager::Sources::Add() {
  if (!holder) {
    holder = SceneObject::Make(name);
    holder->SurviveSceneLoads();
  }
  return sources.emplace_back(holder->Add<SoundManagerAudioSource>());
}

// Doesn't cut off a playing sound: if all are busy, one more is added and stays in the pool. The
// MaxCount values are thus starting sizes, not limits.
Ref<SoundManagerAudioSource> SoundManager::Sources::Free() {
  auto free = std::ranges::find_if(sources, [](const auto& s) { return !s->isPlaying(); });
  return free == sources.end() ? Add() : *free;
}

// ----- music -----

void SoundManager::PlayBGM(SoundBGM bgmType, bool isLoop, bool isTemp) {
  auto m = instance();
  const bool isSame = m && m->m_CurrentBGM == bgmType && m->m_IsLoopBGM == isLoop;
  // On the title its clip may not have been there yet.
  if (!m || (isSame && m->m_BGM.sources[0]->isPlaying())) return;
  // Noted even while music is muted, so that PlayCurrentBGM can start it once the mute is off.
  m->m_CurrentBGM = bgmType;
  m->m_IsLoopBGM = isLoop;
  PlayCurrentBGM(isTemp);
}

void SoundManager::PlayCurrentBGM(bool isTemp) {
  auto m = instance();
  if (!m || m->soundSettingData->isMuteSoundBGM) return;
  const std::string clip = ClipName(m->m_CurrentBGM);
  if (!clip.empty())
    m->m_BGM.sources[0]->Play(clip, m->soundSettingData->volumeBGM, m->m_IsLoopBGM, 0, {}, isTemp);
}

void SoundManager::StopBGM() {
  auto m = instance();
  if (!m) return;
  // Forgotten as well as stopped, so PlayCurrentBGM doesn't bring the old music back. PauseBGM
  // leaves it noted.
  m->m_CurrentBGM = SoundBGM::None;
  m->m_BGM.sources[0]->Stop();
}

void SoundManager::PauseBGM() {
  if (auto m = instance()) m->m_BGM.sources[0]->Pause();
}
void SoundManager::AdjustBGMVolume(float volume) {
  if (auto m = instance()) m->m_BGM.sources[0]->SetVolume(volume);
}

// ----- effects -----

Ref<SoundManagerAudioSource> SoundManager::PlayEffect(SoundEffect effectType, float delay,
                                                      float speed) {
  auto m = instance();
  const std::string clip = ClipName(effectType);
  // The caller gets an empty Ref when nothing will play.
  if (!m || clip.empty() || m->soundSettingData->isMuteSoundEft) return {};
  auto source = m->m_Effects.Free();
  // Sources are used again, so a speed of 2 from an earlier effect would otherwise carry over.
  source->SetSpeed(speed);
  source->Play(clip, m->soundSettingData->volumeEffect, false, delay);
  return source;
}

void SoundManager::StopAllEffect() {
  if (auto m = instance())
    for (auto& source : m->m_Effects.sources)
      if (source->isPlaying()) source->Stop();
}
// Idle sources can be passed over, as Play gives them the volume from the settings.
void SoundManager::AdjustEffectVolume(float volume) {
  if (auto m = instance())
    for (auto& source : m->m_Effects.sources)
      if (source->isPlaying()) source->SetVolume(volume);
}

Ref<SoundManagerAudioSource> SoundManager::PlayBattleEffect(
    const Ref<AudioClip>& clip, SoundManagerAudioSource::EndDelegate endDelegate) {
  auto m = instance();
  // When muted, endDelegate is dropped without a call; the empty Ref is the only sign of it.
  if (!m || m->soundSettingData->isMuteSoundEft) return {};
  auto source = m->m_BattleEffects.Free();
  source->Play(clip, m->soundSettingData->volumeEffect, false, 0, std::move(endDelegate));
  return source;
}

void SoundManager::Clear() { SoundManagerAudioSource::AudioClipCache().clear(); }

}  // namespace Tarn
