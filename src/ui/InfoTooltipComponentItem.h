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

// What a button is for, in plain words, for who holds it before he presses it.
//   EXPLAINED_AS(m_SearchButton, "Lays out new cards.")
class UIExplanation : public Component {
  SCENE_CLASS(UIExplanation, Component)
 public:
  std::string Get() const;

 private:
  std::string text;
};

#define EXPLAINED_AS(place, words) ::Tarn::Explain(s, #place, words)
void Explain(Engine::SceneFields& s, const std::string& place, const char* words);

#define EXPLAINED(place, type) ::Tarn::Explain(s, #place, ::Tarn::InfoTooltipType::type)
void Explain(Engine::SceneFields& s, const std::string& place, InfoTooltipType type);

}  // namespace Tarn
