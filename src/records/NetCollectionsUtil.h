#pragma once
#include "framework/Fields.h"
#include "records/TarnNetElement.h"

// Sets the fields of a record from a server reply. Main thread only.
namespace Tarn::NetCollectionsUtil {

inline const ZU::FieldTable& GetFieldInfos(const ZU::MemberToString& record) {
  return record.RuntimeFields();
}

// Null sets the field's empty value. A value that doesn't fit is logged, and the result is false.
bool SetField(const ZU::Field& field, ZU::MemberToString& record, const Value& value, bool isClear);

// Sets the fields that the object names and leaves the others alone, whatever isClear says.
void SetFields(ZU::MemberToString& record, const Value& value, bool isClear);

}  // namespace Tarn::NetCollectionsUtil
