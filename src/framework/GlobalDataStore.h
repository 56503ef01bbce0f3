#pragma once
#include <string>
#include <vector>

#include "data/types/ColorType.h"
#include "engine/Assets.h"
#include "engine/SceneObject.h"
#include "framework/Names.h"

namespace Tarn {

// The palette, and the material of everything that is shown in grey. One stands in every scene.
class GlobalDataStore : public Component {
  SCENE_CLASS(GlobalDataStore, Component)
 public:
  static constexpr int kSceneOrder = -1000;
  // The one whose scene was loaded last; none before the first scene.
  static Ref<GlobalDataStore> Inst();

  // Outside the palette: transparent black, and no text.
  Color GetGameColor(ColorType type) const;
  const std::string& GetGameColorString(ColorType type) const;  // RRGGBBAA
  static std::string ColorToString(const Color& c);             // the same for any colour

  Ref<Material> GetUIMaskGrayScaleMaterial() const { return uiMaskGrayscaleMat; }
  // For a widget that changes it.
  Ref<Material> GetCloneUIMaskGrayScaleMaterial() const { return uiMaskGrayscaleMat->Copy(); }

  void OnCreated() override;

 private:
  Ref<Material> uiMaskGrayscaleMat;
  std::vector<Color> gameColors;  // one for each ColorType
  std::vector<std::string> gameColorStrings;
};

}  // namespace Tarn
