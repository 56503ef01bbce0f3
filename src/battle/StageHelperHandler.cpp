/*
 * Reads the layouts of a stage from scene data and hands out copies of them, by id or simply the
 * first.
 */
#include "battle/StageHelperHandler.h"

#include <algorithm>

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(StageHelperHandler, FIELDS(m_Datas))

void ReadValue(StageHelperData& data, const Engine::Value& v) {
  // A name that is absent leaves its field alone, so {"id": 5} keeps zeros and empty lists for the
  // rest.
  const auto read = [&](const char* name, auto& field) {
    if (const auto* value = v.Find(name)) ReadValue(field, *value);
  };
  read("id", data.id);
  read("cameraPos", data.cameraPos);
  read("cameraRot", data.cameraRot);
  read("cameraFOV", data.cameraFOV);
  read("cameraZoomLimit", data.cameraZoomLimit);
  read("enemiesPos", data.enemiesPos);
  read("towersPos", data.towersPos);
  read("charsPos", data.charsPos);
  read("enemySummonsPos", data.enemySummonsPos);
  read("mySummonsPos", data.mySummonsPos);
}

StageHelperData StageHelperHandler::GetData(int32_t idStageHelper) const {
  // If two layouts share an id, the earlier one is found.
  auto found = std::ranges::find(m_Datas, idStageHelper, &StageHelperData::id);
  return found == m_Datas.end() ? StageHelperData() : *found;
}
StageHelperData StageHelperHandler::GetFirstData() const {
  return m_Datas.empty() ? StageHelperData() : m_Datas.front();
}

}  // namespace Tarn
