#pragma once
#include "engine/Asset.h"
#include "engine/Component.h"

namespace Engine {

class AudioClip : public Asset {
 public:
  double length = 0;  // in seconds
};

// Plays one clip at a time, in real time whatever the time scale. Nothing is heard; all that code
// can ask or wait for is kept.
class AudioSource : public Component {
  SCENE_CLASS(AudioSource, Component)
 public:
  Ref<AudioClip> clip() const { return m_Clip; }
  void SetClip(const Ref<AudioClip>& clip);  // stops what plays
  void SetLoop(bool on) { m_Loop = on; }
  bool loop() const { return m_Loop; }
  void SetVolume(float v) { m_Volume = v; }
  float volume() const { return m_Volume; }
  void SetPitch(float pitch);
  float pitch() const { return m_Pitch; }

  void Play();  // from the start
  void Pause();
  void Resume();
  void Stop();
  // Until a clip that does not loop has ended; also while it is paused.
  bool isPlaying() const;

  void OnDisabled() override { Stop(); }

 private:
  double Position() const;

  Ref<AudioClip> m_Clip;
  bool m_Loop = false, playing_ = false, paused_ = false;
  float m_Volume = 1, m_Pitch = 1;
  double at_ = 0, since_ = 0;  // the position at a moment of the real clock
};

}  // namespace Engine
