#pragma once
#include <vector>

#include "engine/SceneObject.h"
#include "framework/Names.h"

namespace Tarn {

// The row of buff and debuff icons over a unit. The display makes the icons.
class UIGameBuffIconGroup : public Component {
  SCENE_CLASS(UIGameBuffIconGroup, Component)
 public:
  const Ref<SceneObject>& GetRoot() const { return root; }  // they belong below it
  int32_t GetCount(bool isBuff) const { return static_cast<int32_t>(IconsOf(isBuff).size()); }
  void ShowIcon(bool isBuff, const Ref<SceneObject>& icon) { IconsOf(isBuff).push_back(icon); }
  void HideIcon(bool isBuff);  // the last one
  void Clear();

 private:
  using Icons = std::vector<Ref<SceneObject>>;
  Icons& IconsOf(bool isBuff) { return isBuff ? buffIcons : debuffIcons; }
  const Icons& IconsOf(bool isBuff) const { return isBuff ? buffIcons : debuffIcons; }

  Ref<SceneObject> root;
  Icons buffIcons, debuffIcons;
};

}  // namespace Tarn
