#pragma once
#include <cstdint>
#include <vector>

#include "engine/SceneObject.h"
#include "framework/Names.h"

namespace Engine {
class Value;
}

namespace Tarn {

// Where the units of a stage start and where its camera stands.
struct StageHelperData {
  int32_t id = 0;
  Vector3 cameraPos{0}, cameraRot{0};  // the rotation in degrees
  float cameraFOV = 0;
  float cameraZoomLimit = 0;  // how near the camera comes
  std::vector<Vector3> enemiesPos, towersPos, charsPos, enemySummonsPos, mySummonsPos;
};
// {"id": 1, "cameraPos": [0, 10, -10], "enemiesPos": [[0, 0, 5], [2, 0, 5]], ...}
void ReadValue(StageHelperData& data, const Engine::Value& v);

// The layouts of a stage scene.
class StageHelperHandler : public Component {
  SCENE_CLASS(StageHelperHandler, Component)
 public:
  // An empty one when there is none.
  StageHelperData GetData(int32_t idStageHelper) const;
  StageHelperData GetFirstData() const;

 private:
  std::vector<StageHelperData> m_Datas;
};

}  // namespace Tarn
