/*
 * Keeps an image's renderer in step with its colour, and runs the loading of a texture by name. A
 * load first hides the picture and shows the loading object; the answer then passes through
 * AsyncLoadedTexture, which compares its name with the last one asked for.
 */
#include "ui/QXImage.h"

#include "engine/Caption.h"
#include "engine/Log.h"
#include "engine/SceneData.h"
#include "framework/LogFormat.h"
#include "net/ResourceManager.h"
#include "ui/QXExtensions.h"

namespace Tarn {

SCENE_DATA(QXImage, FIELDS(m_ColorType))
SCENE_DATA(QXRawImage, FIELDS(m_LoadingPrefab, m_ErrorPrefab), SET(m_LoadingPrefab, nullptr),
           SET(m_ErrorPrefab, nullptr))

void QXImage::OnCreated() {
  Super::OnCreated();
  ApplyColorType(m_ColorType);
  // Comes after the palette colour, whose alpha may differ.
  CheckColor();
}
void QXImage::SetVerticesDirty() {
  Super::SetVerticesDirty();
  CheckColor();
}
void QXImage::SetColorType(ColorType colorType) {
  if (m_ColorType == colorType) return;
  m_ColorType = colorType;
  ApplyColorType(colorType);
}
void QXImage::ApplyColorType(ColorType colorType) { QXExtensions::SetGameColor(this, colorType); }

void QXRawImage::SetActiveObject(bool value, Ref<SceneObject>& slot,
                                 const Template<SceneObject>& prefab) {
  // The copy is made when first needed and then reused. Hiding one that was never shown creates
  // nothing.
  if (value && !slot && prefab) slot = MakeCopy(prefab.get(), object());
  if (slot) slot->SetActive(value);
}

void QXRawImage::AsyncLoadTexture(const std::string& fileName, Action<Ref<Texture>> cb) {
  SetActiveLoadingObject(true);
  SetActiveErrorObject(false);
  SetRendererAlpha(0);
  SetTexture({});
  m_LastFileName = fileName;
  // The name without its ending: "icon.png" gives "icon", and a name without a dot stays whole.
  SetPicture(fileName.substr(0, fileName.rfind('.')));
  SetCaption(*this, "");
  if (fileName.empty()) return AsyncLoadedTexture(fileName, {}, cb);  // no picture
  ZU::ResourceManager::AsyncLoadTextureInFile(
      fileName, Bound(this, [this, fileName, cb = std::move(cb)](Ref<Texture> tex) {
        AsyncLoadedTexture(fileName, tex, cb);
      }));
}

void QXRawImage::AsyncLoadedTexture(const std::string& fileName, Ref<Texture> tex,
                                    const Action<Ref<Texture>>& cb) {
  // A late answer must not replace the newer picture or hide its loading object, but its caller
  // still hears back.
  if (fileName != m_LastFileName) {
    cb({});
    return;
  }
  SetActiveLoadingObject(false);
  SetTexture(tex);
  const bool isMissing = !tex && !fileName.empty();
  if (isMissing) {
    LogError(ZU::Util::LogFormat("QXRawImage.AsyncLoadedTexture", fileName));
    SetActiveErrorObject(true);
  }
  // Stays hidden only behind an error object; without such an object even a missing texture makes
  // the renderer visible again.
  if (!isMissing || !m_ErrorObject) SetRendererAlpha(1);
  cb(tex);
}

}  // namespace Tarn
