#pragma once
#include <string>

#include "data/Table.h"
#include "data/types/ColorType.h"
#include "data/types/QuestTypes.h"

namespace Tarn {

namespace Datatable {
struct DailyQuest;
}
namespace Util {
struct QuestIconData;
}

// What an objective asks for, in words; empty when what it names doesn't exist.
std::string GetSubObjectiveString(QUEST_OBJECTIVE type, int32_t target);
std::string GetDailyObjectiveString(const Datatable::DailyQuest& quest);

// The frame of its icon.
ColorType GetRankColor(const Util::QuestIconData& icon);

}  // namespace Tarn
