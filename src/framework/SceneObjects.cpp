/*
 * Places objects, shows sprites in raw images, fades canvas groups and does smaller chores for
 * screens. The SetSprite overloads work out a part of the sprite in texture pixels; ShowPart then
 * sets the texture and turns the pixels into shares of its size. The overload with an origin reads
 * the image's size when called, so that size must be set before.
 */
#include "framework/SceneObjects.h"

#include <algorithm>

#include "engine/Caption.h"
#include "engine/Graphic.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "framework/SafeMath.h"

namespace Tarn::Util {

Ref<SceneObject> Instantiate(const Ref<SceneObject>& prefab, Vector3 position,
                             const glm::quat& rotation, Vector3 scale,
                             const Ref<SceneObject>& parent) {
  return GameObjectInit(MakeCopy(prefab), position, rotation, scale, parent);
}
Ref<SceneObject> GameObjectInit(const Ref<SceneObject>& object, Vector3 position,
                                const glm::quat& rotation, Vector3 scale,
                                const Ref<SceneObject>& parent) {
  // The parent comes first, so whatever SetParent does to the local place is overwritten by the
  // values given here.
  object->SetParent(parent);
  object->SetLocalPosition(position);
  object->SetLocalRotation(rotation);
  object->SetLocalScale(scale);
  return object;
}

// ----- sprites -----

// A sprite that wasn't cut from a texture has one of its own.
static void ShowPart(RawImage& rawImage, const Ref<Sprite>& sprite, Rect part) {
  rawImage.SetPicture(sprite ? sprite->name() : "");
  SetCaption(rawImage, "");
  rawImage.SetTexture(!sprite           ? nullptr
                      : sprite->texture ? sprite->texture
                                        : Asset::Named<Texture>(sprite->name()));
  // Without a texture there is no size to divide by, and the image keeps the part it had.
  if (!rawImage.texture()) return;
  const int32_t width = rawImage.texture()->width, height = rawImage.texture()->height;
  rawImage.SetPart({ZU::Util::Ratio(part.x, width), ZU::Util::Ratio(part.y, height),
                    ZU::Util::Ratio(part.width, width), ZU::Util::Ratio(part.height, height)});
}

void SetSprite(RawImage& rawImage, const Ref<Sprite>& sprite) {
  SetSprite(rawImage, sprite, 0, 0, 0, 0);
}
void SetSprite(RawImage& rawImage, const Ref<Sprite>& sprite, float left, float right, float top,
               float bottom) {
  Rect part = sprite ? sprite->rect : Rect();
  // The corner moves before the size shrinks, because the shares refer to the full size. A rect of
  // 100, 200, 100, 100 with left and right 0.25 and top 0.5 becomes 125, 200, 50, 50.
  part.x += part.width * left;
  part.y += part.height * bottom;
  part.width *= 1 - left - right;
  part.height *= 1 - top - bottom;
  ShowPart(rawImage, sprite, part);
}

void SetSprite(RawImage& rawImage, const Ref<Sprite>& sprite, ImageFillOrigin origin,
               float unscaledTextureAspect) {
  if (!sprite) return ShowPart(rawImage, sprite, {});
  const Rect all = sprite->rect;
  const Vector2 shape = rawImage.object()->sizeDelta();
  // The height to width ratio wanted in stored pixels: an image of 200x100 with a texture aspect
  // of 1 gives 0.5. Ratio returns 0 for a width or a texture aspect of 0, which leads to the whole
  // sprite below.
  const float aspect = ZU::Util::Ratio(ZU::Util::Ratio(shape.y, shape.x), unscaledTextureAspect);
  // An image that has no size yet shows the whole sprite.
  if (aspect <= 0 || origin < ImageFillOrigin::Left || origin > ImageFillOrigin::Top)
    return ShowPart(rawImage, sprite, all);

  Rect part = all;
  // The largest part of that shape inside the sprite. For 100x100 pixels, aspect 0.5 gives 100
  // wide and 50 high, aspect 2 gives 50 wide and 100 high. Both lines use the full size, so
  // neither depends on the other.
  part.height = std::min(all.height, all.width * aspect);
  part.width = std::min(all.width, all.height / aspect);
  // The part is centred on both axes, then the origin moves it on one. With y from 200 to 300 and
  // a height of 50, centring gives 225 and Top gives 250.
  part.x += (all.width - part.width) / 2;
  part.y += (all.height - part.height) / 2;
  if (origin == ImageFillOrigin::Left) part.x = all.x;
  if (origin == ImageFillOrigin::Right) part.x = all.right() - part.width;
  if (origin == ImageFillOrigin::Bottom) part.y = all.y;
  if (origin == ImageFillOrigin::Top) part.y = all.top() - part.height;
  ShowPart(rawImage, sprite, part);
}

void SetFaceSprite(RawImage& rawImage, const Ref<Sprite>& sprite) {
  // An image 1.3478261 times as high as wide gets aspect 1 and so shows a square sprite whole.
  SetSprite(rawImage, sprite, ImageFillOrigin::Top, 1.3478261f);
}

// ----- the rest -----

Routine ChangeCanvasGroupAlpha(Ref<CanvasGroup> canvasGroup, float fromAlpha, float toAlpha,
                               float duration) {
  // The first pass sets fromAlpha before any waiting. A duration of 0 or less skips the loop and
  // goes straight to toAlpha.
  for (double elapsed = 0; elapsed < duration; elapsed += Time::RealDelta()) {
    canvasGroup->SetAlpha(fromAlpha +
                          (toAlpha - fromAlpha) * static_cast<float>(elapsed / duration));
    co_await NextFrame();
  }
  // The last pass stops short of the full duration, so the exact end value is set here.
  canvasGroup->SetAlpha(toAlpha);
}

void Deselect(const TouchEvent& data, const std::vector<Ref<SceneObject>>& selectableObjectLists,
              const Action<>& cb) {
  // A touch that hit nothing is tested first, so an empty reference in the list can't match it.
  if (!data.hit ||
      std::ranges::find(selectableObjectLists, data.hit) == selectableObjectLists.end())
    cb();
}

Vector3 GetBoxRewardPosition(int32_t index) {
  const float x = Random::Range(-50, 50), y = Random::Range(-50, 50);
  // Three columns to a row, with even indices right of the centre and odd ones left. Index 4 has
  // column 1 and row 1, so it lies at 125, -80 before the random shift of up to 50 each way.
  const auto column = static_cast<float>(index % 3), row = static_cast<float>(index / 3);
  const float side = index % 2 == 0 ? 1.f : -1.f;
  return {side * (45 + column * 80) + x, row * 80 - 160 + y, 1};
}

}  // namespace Tarn::Util
