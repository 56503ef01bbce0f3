/*
 * Steps through a list of sprites by adding up frame time, starting at curIndex and going back to
 * the first after the last.
 */
#include "ui/UIImageSpriteAnimation.h"

#include "engine/SceneData.h"

namespace Tarn {

void UIImageSpriteAnimation::SpriteAnimInfo::DescribeScene(SceneFields& s) {
  FIELDS(sprite, showTime);
}
SCENE_DATA(UIImageSpriteAnimation, FIELDS(image, animInfo, curIndex), ON(image, self),
           SET(animInfo, 0))

void UIImageSpriteAnimation::OnFirstFrame() {
  if (!animInfo.empty())
    image->SetOverrideSprite(animInfo.at(static_cast<size_t>(curIndex)).sprite);
}
void UIImageSpriteAnimation::OnFrame() {
  if (animInfo.empty()) return;
  time += Time::Delta();
  const double shown = animInfo.at(static_cast<size_t>(curIndex)).showTime;
  if (time <= shown) return;
  // Keeps the surplus so that delays don't add up: 0.13 against a showTime of 0.1 leaves 0.03 for
  // the next sprite.
  time -= shown;
  curIndex = (curIndex + 1) % static_cast<int32_t>(animInfo.size());
  image->SetOverrideSprite(animInfo[static_cast<size_t>(curIndex)].sprite);
}

}  // namespace Tarn
