/*
 * Merges a server reply into a record by the names in its field table. SetFields hands each value
 * it finds to SetField, which catches the exception of a value that doesn't fit, so the remaining
 * fields are still set.
 */
#include "records/NetCollectionsUtil.h"

#include "engine/Log.h"
#include "framework/LogFormat.h"

namespace Tarn::NetCollectionsUtil {

bool SetField(const ZU::Field& field, ZU::MemberToString& record, const Value& value,
              bool isClear) {
  try {
    field.ops->Merge(field.In(ZU::AddressOf(record)), value, isClear);
    return true;
  } catch (const std::exception& e) {
    // Names the record's class instead of showing the record, as GetFields does.
    LogError(ZU::Util::LogFormat("TNetDictionary.SetFields", e, field.name, field.ops->Name(),
                                 value, NameOf(value.kind()), record.RuntimeFields().name()));
    return false;
  }
}

void SetFields(ZU::MemberToString& record, const Value& value, bool isClear) {
  const Map& members = ZU::Util::MapIn(value);
  // Driven by the record's fields, so a member of the reply that no field names is ignored.
  for (const ZU::Field& field : record.RuntimeFields()) {
    auto member = members.find(field.name);
    if (member != members.end()) SetField(field, record, member->second, isClear);
  }
}

}  // namespace Tarn::NetCollectionsUtil
