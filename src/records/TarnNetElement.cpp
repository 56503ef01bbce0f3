/*
 * Merges a decoded server object into a record, field by field, and parses the keys of records in
 * collections.
 */
#include "records/TarnNetElement.h"

#include "engine/Log.h"
#include "framework/LogFormat.h"
#include "records/NetCollectionsUtil.h"

namespace Tarn {

ZU_FIELDS(TarnNetElement)
ZU_FIELDS(TarnNameElement, nickname)

bool TarnNetElement::UpdateValues(const Value& value, bool isClear) {
  const Map& members = ZU::Util::MapIn(value);
  bool isSet = false;
  for (const ZU::Field& field : RuntimeFields()) {
    auto member = members.find(field.name);
    if (member != members.end())
      isSet |= NetCollectionsUtil::SetField(field, *this, member->second, isClear);
    else if (isClear)
      isSet |= NetCollectionsUtil::SetField(field, *this, nullptr, isClear);
  }
  // Runs after all fields are in, so an override can derive values from the merged state, and it
  // runs even when nothing was set.
  OnUpdate();
  return isSet;
}

void TarnNetElement::OnSetKey(std::string_view key) {
  if (!SetKey(key))
    LogError(ZU::Util::LogFormat("Error TarnNetElement.SetKey ", key, RuntimeFields().name()));
}

bool TarnNetElement::ParseKey(int32_t& field, std::string_view key) {
  try {
    field = ZU::Util::CastValue<int32_t>(key);
    return true;
  } catch (const ZU::Util::CastError&) {
    // A key that is no number leaves 0, not the previous id.
    field = 0;
    return false;
  }
}

}  // namespace Tarn
