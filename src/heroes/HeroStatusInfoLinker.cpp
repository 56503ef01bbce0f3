#include "heroes/HeroStatusInfoLinker.h"

#include "engine/SceneData.h"
#include "stats/StatCalculator.h"

namespace Tarn {

SCENE_DATA(HeroStatusInfoLinker, FIELDS(m_StatType, m_Stat), WITH(self, QXText))

void HeroStatusInfoLinker::SetData(const StatCalculator& statCalculator) {
  m_Text->SetText(statCalculator.GetStatValueString(ToInt(m_StatType), m_Stat, true));
}

}  // namespace Tarn
