#pragma once
#include <string>

#include "data/types/TooltipTypes.h"
#include "engine/Component.h"
#include "framework/Names.h"
#include "ui/UITypes.h"

namespace Tarn {

// A mark that explains itself while the player holds a finger on it.
//   SCENE_DATA(TopBar, FIELDS(m_Gold), EXPLAINED(m_Gold, GoldInfo))
class InfoTooltipComponentItem : public Component {
  SCENE_CLASS(InfoTooltipComponentItem, Component)
 public:
  void SetTooltipType(InfoTooltipType type) { m_InfoTooltipType = type; }
  void OnPointerLongDown();
  void OnPointerLongUp();

 private:
  InfoTooltipType m_InfoTooltipType = InfoTooltipType::FeverGauge;
  InfoTooltipWidthType m_InfoTooltipWidthType = InfoTooltipWidthType::Large;
};

// A component that tells what its object is, to who holds that before he presses it. It speaks for
// all that lies on the object and has nothing to say itself.
struct Explained {
  virtual std::string Explanation() const = 0;
};

// What a button is for, in plain words.
//   EXPLAINED_AS(m_SearchButton, "Lays out new cards.")
class UIExplanation : public Component, public Explained {
  SCENE_CLASS(UIExplanation, Component)
 public:
  std::string Explanation() const override;

 private:
  std::string text;
};

#define EXPLAINED_AS(place, words) ::Tarn::Explain(s, #place, words)
void Explain(Engine::SceneFields& s, const std::string& place, const char* words);

#define EXPLAINED(place, type) ::Tarn::Explain(s, #place, ::Tarn::InfoTooltipType::type)
void Explain(Engine::SceneFields& s, const std::string& place, InfoTooltipType type);

}  // namespace Tarn
