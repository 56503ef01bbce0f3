/*
 * Registers the scene's root for inst() and joins its canvas and camera, keeping a camera the
 * canvas already has. At the end the images let go of their sprites first, then scene assets are
 * unloaded and the object pool is cleared.
 */
#include "ui/SceneRoot.h"

#include "engine/Graphic.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "ui/UIHooks.h"

namespace Tarn {
namespace {
Ref<SceneRoot> instance;
}

SCENE_DATA(SceneRoot, FIELDS(m_camera), SET(m_camera.flat, true))

Ref<SceneRoot> SceneRoot::inst() { return instance; }

void SceneRoot::OnCreated() {
  instance = this;
  if (!m_canvas) m_canvas = object()->GetInParents<Canvas>();
  if (m_canvas && m_camera && !m_canvas->worldCamera()) m_canvas->SetWorldCamera(m_camera);
}

Ref<SceneObject> SceneRoot::canvasRectTransformRef() const {
  return m_canvas ? m_canvas->object() : nullptr;
}

void SceneRoot::OnDestroyed() {
  if (m_canvas) {
    for (auto& image : m_canvas->object()->GetAllInChildren<Image>(true)) {
      image->SetOverrideSprite({});
      image->SetSprite({});
    }
  }
  UIHooks::UnloadSceneAssets();
  GameObjectPool::ClearGameObject();
  // A newer root may have registered itself by now, and the end of this one must not clear it.
  if (instance == Ref<SceneRoot>(this)) instance = {};
}

}  // namespace Tarn
