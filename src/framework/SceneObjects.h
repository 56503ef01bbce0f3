#pragma once
#include <glm/gtc/quaternion.hpp>
#include <vector>

#include "engine/Input.h"
#include "engine/Template.h"
#include "framework/ImageFillOrigin.h"
#include "framework/Names.h"

namespace Engine {
class CanvasGroup;
class RawImage;
class Sprite;
}  // namespace Engine

// What screens do with objects and pictures. Copies of templates come from MakeCopy.
namespace Tarn::Util {

// ----- copies that the caller keeps -----
template <class T>
Ref<T> MakeItem(const Template<T>& prefab, const Ref<SceneObject>& parent, Ref<T>& item) {
  return item ? item : item = MakeCopy(prefab, parent);
}
template <class T>
Ref<T> MakeListItem(const Template<T>& prefab, const Ref<SceneObject>& parent,
                    std::vector<Ref<T>>& list) {
  return list.emplace_back(MakeCopy(prefab, parent));
}

// A copy with this place below the parent, whatever the template has.
Ref<SceneObject> Instantiate(const Ref<SceneObject>& prefab, Vector3 position,
                             const glm::quat& rotation, Vector3 scale,
                             const Ref<SceneObject>& parent);
Ref<SceneObject> GameObjectInit(const Ref<SceneObject>& object, Vector3 position,
                                const glm::quat& rotation, Vector3 scale,
                                const Ref<SceneObject>& parent);

// ----- a sprite in a raw image; none clears it -----
void SetSprite(RawImage& rawImage, const Ref<Sprite>& sprite);
// Without these shares of its sides.
void SetSprite(RawImage& rawImage, const Ref<Sprite>& sprite, float left, float right, float top,
               float bottom);
// As much of it as fills the image's shape, kept at that side. Shown, the art is that many times as
// high as it is stored.
void SetSprite(RawImage& rawImage, const Ref<Sprite>& sprite, ImageFillOrigin origin,
               float unscaledTextureAspect);
void SetFaceSprite(RawImage& rawImage, const Ref<Sprite>& sprite);

// ----- the rest -----
// In real time: a paused battle can be left, too.
Routine ChangeCanvasGroupAlpha(Ref<CanvasGroup> canvasGroup, float fromAlpha, float toAlpha,
                               float duration);
// Calls unless the touch is on one of the objects.
void Deselect(const TouchEvent& data, const std::vector<Ref<SceneObject>>& selectableObjectLists,
              const Action<>& cb);
// Where the rewards of a treasure box come to lie around it.
Vector3 GetBoxRewardPosition(int32_t index);

}  // namespace Tarn::Util
