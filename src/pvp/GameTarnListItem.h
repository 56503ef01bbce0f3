#pragma once
#include "engine/SceneObject.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

// The face of a Tarn with its level.
class GameTarnListItem : public Component {
  SCENE_CLASS(GameTarnListItem, Component)
 public:
  void SetData(int32_t idTarn, int32_t level);
  void SetGrayScale(bool value) { m_GrayScaleGroup->SetActive(value); }

 private:
  Ref<QXRawImage> m_FaceRawImage;
  Ref<SceneObject> m_CoverObject;
  Ref<QXText> m_TextLevel;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
};

// The same for a tower.
class GameTowerListItem : public Component {
  SCENE_CLASS(GameTowerListItem, Component)
 public:
  void SetData(int32_t idTower);  // of the account
  // By its table row, for towers of others. One that isn't in the table changes nothing.
  void SetData(int32_t idDTTower, int32_t level);

 private:
  Ref<QXRawImage> m_FaceRawImage;
  Ref<SceneObject> m_CoverObject;
  Ref<QXText> m_TextLevel;
};

}  // namespace Tarn
