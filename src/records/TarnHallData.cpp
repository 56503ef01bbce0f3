#include "records/TarnHallData.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnHallData, level, upgradeTime)

bool TarnHallData::UpdateValues(const Value& value, bool isClear) {
  const bool isSet = TarnNetElement::UpdateValues(value, isClear);
  m_UpdateDelegate();
  return isSet;
}

}  // namespace Tarn
