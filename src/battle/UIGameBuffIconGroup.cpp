/*
 * Takes icons off the end of the buff or debuff list and hands each one that is still there to the
 * object pool.
 */
#include "battle/UIGameBuffIconGroup.h"

#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"

namespace Tarn {

SCENE_DATA(UIGameBuffIconGroup, FIELDS(root))

void UIGameBuffIconGroup::HideIcon(bool isBuff) {
  auto& icons = IconsOf(isBuff);
  if (icons.empty()) return;
  if (icons.back()) GameObjectPool::Push(icons.back());
  icons.pop_back();
}

void UIGameBuffIconGroup::Clear() {
  for (bool isBuff : {true, false})
    while (GetCount(isBuff) > 0) HideIcon(isBuff);
}

}  // namespace Tarn
