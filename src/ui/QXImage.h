#pragma once
#include "data/types/ColorType.h"
#include "engine/Graphic.h"
#include "engine/Template.h"
#include "framework/Names.h"

namespace Tarn {

// An image in a colour of the palette. One that is fully transparent isn't drawn.
class QXImage : public Image {
  SCENE_CLASS(QXImage, Image)
 public:
  ColorType colorType() const { return m_ColorType; }
  void SetColorType(ColorType colorType);
  void ApplyColorType(ColorType colorType);  // without keeping it
  void CheckColor() { SetRendererAlpha(color().a <= 0 ? 0 : 1); }

  void OnCreated() override;
  void SetVerticesDirty() override;

 private:
  ColorType m_ColorType = ColorType::None;
};

// Shows a texture by its file name; others stand in for it while it loads and when it is missing.
class QXRawImage : public RawImage {
  SCENE_CLASS(QXRawImage, RawImage)
 public:
  // The callback gets none when there is no such texture, or another one was asked for meanwhile.
  void AsyncLoadTexture(const std::string& fileName, Action<Ref<Texture>> cb = {});
  void SetActiveLoadingObject(bool value) {
    SetActiveObject(value, m_LoadingObject, m_LoadingPrefab);
  }
  void SetActiveErrorObject(bool value) { SetActiveObject(value, m_ErrorObject, m_ErrorPrefab); }

 private:
  void SetActiveObject(bool value, Ref<SceneObject>& slot, const Template<SceneObject>& prefab);
  void AsyncLoadedTexture(const std::string& fileName, Ref<Texture> tex,
                          const Action<Ref<Texture>>& cb);

  Template<SceneObject> m_LoadingPrefab, m_ErrorPrefab;
  Ref<SceneObject> m_LoadingObject, m_ErrorObject;
  std::string m_LastFileName;
};

}  // namespace Tarn
