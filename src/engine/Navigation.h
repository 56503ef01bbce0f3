#pragma once
#include "engine/SceneObject.h"

namespace Engine {

// Walks its object over the ground of the scene, around what stands in the way. When code moves the
// object, it goes on from there. While it is disabled it has no path, and settings do no harm.
class NavAgent : public Component {
  SCENE_CLASS(NavAgent, Component)
 public:
  void SetSpeed(float unitsPerSecond) { m_Speed = unitsPerSecond; }
  float speed() const { return m_Speed; }
  void SetDestination(Vector3 destination);  // as near to it as there is ground
  void SetStopped(bool on) { stopped_ = on; }
  // From the moment a destination is set until it is reached; never without a way there.
  bool hasPath() const { return ActiveAndEnabled() && !corners_.empty(); }

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  friend struct NavStep;
  void Walk(double delta);

  float m_Speed = 3.5f;
  bool stopped_ = false;
  std::vector<Vector3> corners_;  // still to be passed, the next one last
};

// The ground: boxes on the layer "Ground", without what boxes on "MapObject" cover. In a scene that
// has no such boxes everything is ground.
namespace Navigation {
// Whether the straight way is free; otherwise where it ends.
bool IsFree(Vector3 from, Vector3 to, Vector3* end = nullptr);
bool HasWay(Vector3 from, Vector3 to);
}  // namespace Navigation

}  // namespace Engine
