/*
 * Advances the clocks of enabled particle systems once a frame, by the frame's time multiplied by
 * their own speed.
 */
#include "engine/Particles.h"

#include <algorithm>
#include <cmath>

#include "engine/Frame.h"
#include "engine/SceneData.h"
#include "engine/Time.h"

namespace Engine {

SCENE_DATA(ParticleSystem, FIELDS(m_Loop, m_Duration))
SCENE_DATA(ParticleRenderer)

namespace {
std::vector<Ref<ParticleSystem>>& active() {
  static auto* a = new std::vector<Ref<ParticleSystem>>;
  return *a;
}
}  // namespace

struct ParticleStep {
  static void Run() {
    for (auto& r : active()) {
      auto* p = r.get();
      if (p && !p->paused_) p->SetTime(p->time_ + Time::Delta() * p->speed_);
    }
  }
};
static const OnFrameStep step(FrameStep::Animate, 10, &ParticleStep::Run);

// With a duration of 2, a time of 2.5 becomes 0.5 in a loop and 2 otherwise; negative times become
// 0. A loop without a duration takes the second branch, as fmod by 0 would give NaN.
void ParticleSystem::SetTime(double time) {
  if (m_Loop && m_Duration > 0)
    time_ = std::fmod(std::max(time, 0.0), m_Duration);
  else
    time_ = std::clamp(time, 0.0, std::max(m_Duration, 0.0));
}
void ParticleSystem::OnEnabled() {
  time_ = 0;
  paused_ = false;
  active().push_back(this);
}
void ParticleSystem::OnDisabled() { std::erase(active(), Ref<ParticleSystem>(this)); }

}  // namespace Engine
