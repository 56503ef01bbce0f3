#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "data/character/SkillTables.h"

// Descriptions of skills, with the numbers of a level: "Hits {f=1=target} for {f=1=p=12=rate}".
namespace Tarn::Util {

// Empty for a template with a brace that is never closed.
std::string GetActiveSkillDesc(Row<Datatable::ActiveSkill> activeSkill, int32_t skillLv);
std::string GetPassiveSkillDesc(Row<Datatable::PassiveSkill> passiveSkill, int32_t skillLv);

// The value in the colour of its kind: "real", or the shares "rate" and "trate" (in thousandths).
// None for other kinds.
std::optional<std::string> GetStringByValueType(std::string_view kind, float value);

}  // namespace Tarn::Util
