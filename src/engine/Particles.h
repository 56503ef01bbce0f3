#pragma once
#include "engine/Renderer.h"

namespace Engine {

// The clock of a particle effect. It starts from 0 whenever its object is switched on, runs to the
// duration and stays there, or starts over in a loop. One that nothing is designed for yet has no
// duration and is over at once.
class ParticleSystem : public Component {
  SCENE_CLASS(ParticleSystem, Component)
 public:
  bool loop() const { return m_Loop; }
  void SetLoop(bool on) { m_Loop = on; }
  double duration() const { return m_Duration; }  // in seconds
  void SetDuration(double seconds) { m_Duration = seconds; }
  double time() const { return time_; }
  void SetTime(double time);
  void SetSpeed(float speed) { speed_ = speed; }
  float speed() const { return speed_; }
  void Play() { paused_ = false; }
  void Pause() { paused_ = true; }
  bool isPaused() const { return paused_; }

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  friend struct ParticleStep;
  bool m_Loop = false;
  double m_Duration = 0;
  double time_ = 0;
  float speed_ = 1;
  bool paused_ = false;
};

// What a particle effect is drawn with; beams are stretched and turned by code.
class ParticleRenderer : public Renderer {
  SCENE_CLASS(ParticleRenderer, Renderer)
 public:
  float lengthScale = 1;
};

}  // namespace Engine
