#pragma once
#include <vector>

#include "heroes/HeroStatusInfoLinker.h"
#include "heroes/UICharacterSubPageHandler.h"

namespace Tarn {

// All stats of a character, one in a line. The caller computes them.
class UICharacterStatHandler : public UICharacterSubPageHandler {
  SCENE_CLASS(UICharacterStatHandler, UICharacterSubPageHandler)
 public:
  void Init(StatCalculator* statCalculator) { m_StatCalculator = statCalculator; }
  void UpdateData() override { UpdateControls(); }
  void UpdateControls();
  void OnCreated() override;

 private:
  Ref<SceneObject> m_ContentRectTransform;
  std::vector<Ref<HeroStatusInfoLinker>> m_Linkers;
  StatCalculator* m_StatCalculator = nullptr;  // of the page that holds this
};

}  // namespace Tarn
