/*
 * Turns an area's exploration power into a percentage with a matching colour, and hides itself
 * where there is no power to show.
 */
#include "explore/ExplorationFindExtraItem.h"

#include "account/AccountDataStore.h"
#include "data/world/AreaLookup.h"
#include "engine/SceneData.h"
#include "framework/SafeMath.h"
#include "records/TarnAreaData.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ExplorationFindExtraItem, FIELDS(m_ExtraExplorationRateText),
           HEADING(m_ExtraExplorationRateText, "Chance of another card"))

void ExplorationFindExtraItem::SetData(int32_t idSearch) {
  const auto area = AccountDataStore::instance()->areas.Get(idSearch);
  // An area that the account doesn't have counts as -1 and hides the item, while a power of 0
  // still shows it.
  const int32_t power = area ? area->explorationPower() : -1;
  object()->SetActive(power >= 0);
  if (power < 0) return;
  // The fraction is cut off, not rounded: a rate of 0.257 gives 25.7 and shows as 25%.
  const int32_t percent = ZU::Util::Truncate(Datatable::GetExtraExplorationCardRate(power) * 100);
  m_ExtraExplorationRateText->SetText(std::to_string(percent) + "%");
  SetTextColor(power);
}

void ExplorationFindExtraItem::SetTextColor(int32_t power) {
  const int32_t grade = Datatable::GetExtraExplorationColorGrade(power);
  // The colour value is one below the grade, so grade 1 becomes 0.
  QXExtensions::SetGameColor(m_ExtraExplorationRateText, To<ColorType>(grade - 1));
}

}  // namespace Tarn
