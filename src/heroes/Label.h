#pragma once
#include <string>
#include <vector>

#include "data/types/UITextEnum.h"

namespace Engine {
struct SceneFields;
}

// Fixed texts in scene data, by their ids.
namespace Tarn {

// On an object that has no text of its own:
//   SCENE_DATA(HeroPage, FIELDS(m_RankUpButton), Label(s, "m_RankUpButton", UITextEnum::RANK_UP))
void Label(Engine::SceneFields& s, const std::string& place, UITextEnum text);
// The titles of a TabButtonGroup.
void LabelTabs(Engine::SceneFields& s, const std::string& group,
               const std::vector<UITextEnum>& titles);
// All roles, then each.
void LabelRoleTabs(Engine::SceneFields& s, const std::string& group);

}  // namespace Tarn
