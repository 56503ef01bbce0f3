/*
 * Derives a clip's position from the real clock: `at_` is the position at the moment `since_`, and
 * while not paused the time since then, times the pitch, is added.
 */
#include "engine/Audio.h"

#include "engine/SceneData.h"
#include "engine/Time.h"

namespace Engine {

SCENE_DATA(AudioSource, FIELDS(m_Clip, m_Loop, m_Volume, m_Pitch))

double AudioSource::Position() const {
  return paused_ ? at_ : at_ + (Time::RealNow() - since_) * m_Pitch;
}

void AudioSource::SetClip(const Ref<AudioClip>& clip) {
  Stop();
  m_Clip = clip;
}

void AudioSource::SetPitch(float pitch) {
  // Banks the time played at the old pitch first: 2 s at pitch 1, then 1 s at pitch 2, gives
  // position 4.
  at_ = Position(), since_ = Time::RealNow();
  m_Pitch = pitch;
}

void AudioSource::Play() {
  at_ = 0, since_ = Time::RealNow();
  paused_ = false;
  playing_ = m_Clip && ActiveAndEnabled();
}
void AudioSource::Pause() {
  at_ = Position();
  paused_ = true;
}
void AudioSource::Resume() {
  if (!paused_) return;
  since_ = Time::RealNow();
  paused_ = false;
}
void AudioSource::Stop() { playing_ = paused_ = false; }

bool AudioSource::isPlaying() const {
  return playing_ && m_Clip && (m_Loop || Position() < m_Clip->length);
}

}  // namespace Engine
