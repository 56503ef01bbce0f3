#pragma once
#include <string>

#include "engine/Audio.h"
#include "engine/OrderedMap.h"
#include "framework/Names.h"
#include "ui/UIHooks.h"

namespace Tarn {

// Plays a clip at a time, by its name or itself. Busy from the request on until the clip has ended
// or was stopped.
class SoundManagerAudioSource : public Component, public PlayingSound {
  SCENE_CLASS(SoundManagerAudioSource, Component)
 public:
  using EndDelegate = Action<Ref<SoundManagerAudioSource>>;

  // The delay is in seconds. isTemp takes the clip out of the bundle of its own name.
  void Play(const std::string& path, float volume, bool isLoop, float delay = 0,
            EndDelegate endDelegate = {}, bool isTemp = false);
  void Play(const Ref<AudioClip>& clip, float volume, bool isLoop, float delay = 0,
            EndDelegate endDelegate = {});
  void Stop() override;
  void Pause() override { m_AudioSource->Pause(); }
  void Continue() override { m_AudioSource->Resume(); }
  void SetSpeed(float speed) { m_AudioSource->SetPitch(speed); }
  void SetVolume(float value) { m_AudioSource->SetVolume(value); }
  bool IsReady() const { return !m_AudioSource->isPlaying(); }
  bool isPlaying() const { return m_IsPlaying; }

  static OrderedMap<std::string, Ref<AudioClip>>& AudioClipCache();

  void OnCreated() override;

 private:
  void Start(float volume, Routine routine);
  Routine PlayByName(std::string path, bool isLoop, float delay, EndDelegate endDelegate,
                     bool isTemp);
  Routine PlayClip(Ref<AudioClip> clip, bool isLoop, float delay, EndDelegate endDelegate);

  Ref<AudioSource> m_AudioSource;
  bool m_IsPlaying = false;
};

}  // namespace Tarn
