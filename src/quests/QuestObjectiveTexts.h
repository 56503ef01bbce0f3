#pragma once
#include <string>

#include "data/Table.h"
#include "data/types/ColorType.h"
#include "data/types/QuestTypes.h"
#include "ui/QXImage.h"
#include "ui/SpriteSet.h"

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
// A face with a background of its own, or a picture.
void ShowQuestIcon(const Util::QuestIconData& icon, const Ref<QXImage>& background,
                   const Ref<QXImage>& face, const Ref<QXRawImage>& picture,
                   const Shared<SpriteSet>& sprites);

}  // namespace Tarn
