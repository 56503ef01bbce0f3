/*
 * Shows a face by its name and keeps that name, which picture() gives back.
 */
#include "pvp/FaceRawImage.h"

#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "shell/AssetBundleManager.h"

namespace Tarn {

SCENE_DATA(FaceRawImage)

void FaceRawImage::SetFace(const std::string& faceImage) {
  m_FaceImage = faceImage;
  Util::SetFaceSprite(*this, AssetBundleManager::GetFaceSprite(faceImage));
}

}  // namespace Tarn
