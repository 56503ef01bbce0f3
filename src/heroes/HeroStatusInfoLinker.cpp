/*
 * Writes one stat's value and, where a name text is set, its name. The name is written once on
 * creation, which also finds the text for the value; SetData then needs that text each time.
 */
#include "heroes/HeroStatusInfoLinker.h"

#include "data/character/StatLookup.h"
#include "engine/SceneData.h"
#include "stats/StatCalculator.h"

namespace Tarn {

SCENE_DATA(HeroStatusInfoLinker, FIELDS(m_StatType, m_Stat, m_NameText), WITH(self, QXText))

void HeroStatusInfoLinker::OnCreated() {
  m_Text = object()->Get<QXText>();
  if (m_NameText)
    m_NameText->SetText(Datatable::GetStatNameString(ToInt(m_StatType), m_Stat).value_or(""));
}

void HeroStatusInfoLinker::SetData(const StatCalculator& statCalculator) {
  m_Text->SetText(statCalculator.GetStatValueString(ToInt(m_StatType), m_Stat, true));
}

}  // namespace Tarn
