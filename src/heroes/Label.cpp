/*
 * Writes text labels into scene data by building property paths as strings. Label adds the text
 * and its setter to a place, while the tab functions do the same for a group's titles.
 */
#include "heroes/Label.h"

#include "engine/SceneData.h"
#include "shell/LanguageSettingPopup.h"

namespace Tarn {

static void SetText(SceneFields& s, const std::string& place, UITextEnum text) {
  s.Set((place + ".UITextSetter.textEnum").c_str(), ToInt(text));
}

void Label(SceneFields& s, const std::string& place, UITextEnum text) {
  s.Classes(SceneOp::With, place.c_str(), {&SceneClassOf<QXText>, &SceneClassOf<UITextSetter>});
  SetText(s, place, text);
}
void LabelTabs(SceneFields& s, const std::string& group, const std::vector<UITextEnum>& titles) {
  // The list gets its size first, so that the indexed paths below have items to refer to.
  s.Set((group + ".m_TabItems").c_str(), titles.size());
  s.Classes(SceneOp::With, (group + ".m_TabItems.m_TitleText").c_str(),
            {&SceneClassOf<UITextSetter>});
  // For group "g", title 1 ends up at g.m_TabItems[1].m_TitleText.UITextSetter.textEnum.
  for (size_t i = 0; i < titles.size(); ++i)
    SetText(s, group + ".m_TabItems[" + std::to_string(i) + "].m_TitleText", titles[i]);
}
void LabelRoleTabs(SceneFields& s, const std::string& group) {
  // Titles go to tabs by position, so changing this order relabels the tabs.
  LabelTabs(s, group,
            {UITextEnum::HERO_LIST_ALL, UITextEnum::ROLE_TANK, UITextEnum::ROLE_MELEE_DEAL,
             UITextEnum::ROLE_RANGE_DEAL, UITextEnum::ROLE_MAGIC_DEAL, UITextEnum::ROLE_HEAL});
}

}  // namespace Tarn
