/*
 * Lays out one line for each stat and refills all of them from the calculator given to Init, which
 * has to come before UpdateControls.
 */
#include "heroes/UICharacterStatHandler.h"

#include <string>

#include "engine/Layout.h"
#include "engine/SceneData.h"

namespace Tarn {

// The parent stats, then the child stats up to the dodge rates.
static void ListStats(SceneFields& s) {
  constexpr int32_t kParents = 4, kChildren = 13;
  s.Set("m_Linkers", kParents + kChildren);
  for (int32_t i = 0; i < kParents + kChildren; ++i) {
    const std::string linker = "m_Linkers[" + std::to_string(i) + "]";
    const bool isParent = i < kParents;
    s.Set((linker + ".m_StatType").c_str(),
          ToInt(isParent ? STAT_TYPE::PARENT_STAT : STAT_TYPE::CHILD_STAT));
    s.Set((linker + ".m_Stat").c_str(), isParent ? i + 1 : i + 1 - kParents);
  }
}
SCENE_DATA(UICharacterStatHandler, FIELDS(m_ContentRectTransform),
           IN(m_ContentRectTransform, m_Linkers), ListStats(s),
           WITH(m_ContentRectTransform, ColumnLayout))

void UICharacterStatHandler::OnCreated() {
  m_Linkers = object()->GetAllInChildren<HeroStatusInfoLinker>();
}

void UICharacterStatHandler::UpdateControls() {
  for (const auto& linker : m_Linkers) linker->SetData(*m_StatCalculator);
  // Undoes the scrolling, so each refresh starts at the first line.
  m_ContentRectTransform->SetAnchoredPosition({0, 0});
}

}  // namespace Tarn
