/*
 * Stats of a core are written as one coloured line each, and a change of a stat as one of three
 * texts. StatNormalInfoItem switches its rows on by the core's stat count, and each row picks its
 * colour by asking IsMaxLevel. StatVariationItem stands apart and goes by the sign of a number.
 */
#include "heroes/StatNormalInfoItem.h"

#include "data/items/CoreLookup.h"
#include "data/items/CoreTables.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "records/TarnCoreData.h"

namespace Tarn {

SCENE_DATA(StatNormalInfoRawItem, SET(self.rect, "topleft 500x40"))
SCENE_DATA(StatNormalInfoItem, FIELDS(m_StatInfoRawItems), SET(m_StatInfoRawItems, 6),
           WITH(self, ColumnLayout))
SCENE_DATA(StatVariationItem, FIELDS(m_IncreaseText, m_DecreaseText, m_EqualText))

static bool IsMaxLevel(const TarnCoreData& core, int32_t index) {
  // Cores of other types don't reach the table, so their stats are never golden.
  if (core.coreType() != CORE_TYPE::UNIQUE) return false;
  const auto stat = core.GetCoreStatData(index);
  const auto unique = Datatable::GetUniqueCoreStat(core.idDtCore, stat->id);
  // A stat without a row in the table counts as not yet at its maximum.
  return unique && stat->lv >= static_cast<float>(unique->StatMaxLevel);
}

void StatNormalInfoRawItem::SetUI(int32_t index, const Rec<TarnCoreData>& coreData) {
  const char* format = IsMaxLevel(*coreData, index) ? "{0} <color=#ffcc00ff>+{1}</color>"
                                                    : "{0} <color=cyan>+{1}</color>";
  m_NameText->SetText(
      ZU::Util::StringFormat(format, coreData->GetStatNameStr(index), coreData->GetStatStr(index)));
  SetStatConditionUI(index, *coreData);
}

void StatNormalInfoItem::SetData(const Rec<TarnCoreData>& coreData) {
  // The scene makes 6 rows; a stat with a higher index than the last row isn't shown.
  for (size_t i = 0; i < m_StatInfoRawItems.size(); ++i) {
    const auto index = static_cast<int32_t>(i);
    const bool isShown = index < coreData->statCount();
    m_StatInfoRawItems[i]->object()->SetActive(isShown);
    if (isShown) m_StatInfoRawItems[i]->SetData(index, coreData);
  }
}

void StatVariationItem::SetData(double statVariation, const std::string& statString) {
  const auto show = [&](const Ref<QXText>& text, bool isShown, const std::string& value) {
    text->object()->SetActive(isShown);
    if (isShown) text->SetText(value);
  };
  // The sign is added here, so the string has to come without one: -3 with "3" shows "-3" in the
  // decrease text. Zero shows a lone "-" and ignores the string.
  show(m_IncreaseText, statVariation > 0, "+" + statString);
  show(m_DecreaseText, statVariation < 0, "-" + statString);
  show(m_EqualText, statVariation == 0, "-");
}

}  // namespace Tarn
