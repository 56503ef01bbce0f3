/*
 * Fills a scroll list with the skills of one character, in two passes over its skill set. Both
 * ways in end in UpdateControls, which empties the list before it looks anything up, so a
 * character without a skill set shows no cells.
 */
#include "heroes/UICharacterSkillHandler.h"

#include "data/character/GrowthTables.h"
#include "data/character/SkillLookup.h"
#include "engine/SceneData.h"
#include "heroes/HeroListItem.h"
#include "records/TarnHeroData.h"
#include "records/TarnTarnData.h"
#include "town/PlantCharListItem.h"

namespace Tarn {

SCENE_DATA(UICharacterSkillHandler, FIELDS(m_ScrollRect, m_ItemPrefab))

void UICharacterSkillHandler::SetData(const Ref<HeroListItem>& item) {
  m_HeroData = item->GetHeroData();
  UpdateControls(m_HeroData->idCharData(), 0, &m_HeroData->skill);
}
void UICharacterSkillHandler::SetData(const Ref<TarnListItem>& item) {
  // Every cell gets this record, so the hero shown before must not stay in it.
  m_HeroData = {};
  const auto tarn = item->GetTarnData();
  const auto row = tarn->tarnExp();
  UpdateControls(tarn->idCharData(), row ? row->BattleRank : 0, nullptr);
}

void UICharacterSkillHandler::UpdateControls(int32_t idCharData, int32_t defaultSkillLv,
                                             const TarnDictionary<int32_t, int32_t>* skills) {
  m_ScrollRect->Clear();
  const auto& sets = *Datatable::dtCharSkillSets;
  const auto found = sets.find(idCharData);
  if (found == sets.end()) return;
  for (const bool isLearned : {true, false}) {
    // The first one is the normal attack.
    for (size_t i = 1; i < found->second.size(); ++i) {
      const auto& skill = found->second[i];
      // With hero levels {11: 2, 12: 0}, skill 11 is added in the first pass and skill 12 in the
      // second, at level 0.
      if (!skill || isLearned != (!skills || skills->Get(skill->SkillID) >= 1)) continue;
      const int32_t level =
          skills && skills->contains(skill->SkillID) ? skills->at(skill->SkillID) : defaultSkillLv;
      m_ScrollRect->GetReuseItem(m_ItemPrefab)->SetData(skill, level, m_HeroData, true);
    }
  }
}

}  // namespace Tarn
