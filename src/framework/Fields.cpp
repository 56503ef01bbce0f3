/*
 * Binds records to JSON through tables of field names, offsets and type operations. A FieldTable
 * is built from the base's fields and the class's own; GetFields, SerializeObject and EqualFields
 * then walk it over raw record addresses. These must be the address of the object whose class the
 * table describes, as AddressOf gives it.
 */
#include "framework/Fields.h"

#include "engine/Log.h"
#include "framework/LogFormat.h"

namespace ZU {

const FieldTable& MemberToString::RuntimeFields() const {
  static const FieldTable none("MemberToString", {}, {});
  return none;
}

std::string MemberToString::ToString() const {
  Serializer out;
  Util::JSON::SerializeObject(AddressOf(*this), RuntimeFields(), out);
  return std::move(out.builder);
}

// Goes through the JSON text, so the result holds plain decoded values and shares nothing with the
// record.
Value MemberToString::ToDict() const { return Util::JsonDecode(ToString()); }

FieldTable::FieldTable(std::string_view name, BaseFields base, std::initializer_list<Field> own)
    : name_(name) {
  if (base.table) {
    for (Field f : *base.table) {
      // The base's offsets count from the base part, so its distance within this class is added to
      // the copy.
      f.offset += base.offset;
      fields_.push_back(f);
    }
  }
  fields_.insert(fields_.end(), own.begin(), own.end());
  // Runs after both groups are in place, since the index stored for a name is its final position.
  for (Field& f : fields_) {
    if (f.name.ends_with('_')) f.name.remove_suffix(1);
    byName_[f.name] = static_cast<uint32_t>(&f - fields_.data());
  }
}

const Field* FieldTable::Find(std::string_view name) const {
  auto it = byName_.find(name);
  return it == byName_.end() ? nullptr : &fields_[it->second];
}

bool EqualFields(const void* a, const void* b, const FieldTable& fields) {
  for (const Field& f : fields)
    if (!f.ops->Equal(f.In(a), f.In(b))) return false;
  return true;
}

namespace Util {

// The log lines name the record's class instead of showing the record, which may hold the player's
// login.
void GetFields(void* record, const FieldTable& fields, const Value& dic) {
  const Map& members = MapIn(dic);
  for (const Field& f : fields) {
    auto member = members.find(f.name);
    if (member == members.end()) continue;
    const Value& value = member->second;
    void* field = f.In(record);
    // Null leaves the field alone, unlike in Merge; the warning is skipped where the field is
    // empty already.
    if (value.isNull()) {
      if (!f.ops->IsNull(field))
        LogWarning(LogFormat("GetField", "v == null", f.name, f.ops->Name(), fields.name()));
      continue;
    }
    try {
      f.ops->Cast(field, value);
    } catch (const std::exception& e) {
      LogError(LogFormat("GetField", f.name, f.ops->Name(), value, NameOf(value.kind()), e,
                         fields.name()));
    }
  }
}

void JSON::SerializeObject(const void* record, const FieldTable& fields, Serializer& out) {
  out.builder += '{';
  bool first = true;
  for (const Field& f : fields) {
    if (!std::exchange(first, false)) out.builder += ',';
    out.SerializeKey(f.name);
    f.ops->Write(f.In(record), out);
  }
  out.builder += '}';
}

}  // namespace Util
}  // namespace ZU
