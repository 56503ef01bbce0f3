/*
 * Derives from the level rows the master level that opens each content, and answers questions from
 * that index. MakeUnlockContentsData has to run after the level table is read.
 */
#include "data/UnlockContents.h"

#include "data/Texts.h"
#include "data/character/GrowthTables.h"

namespace Tarn::Datatable {

Loaded<OrderedMap<int32_t, int32_t>> dtUnlockContentsData;

void MakeUnlockContentsData() {
  auto& levels = dtUnlockContentsData.Rebuild();
  // The first row that names a content counts.
  for (const auto& [_, row] : dtLevelData) levels.emplace(row->UnlockContents, row->Level);
}

bool IsUnlockContents(UNLOCK_CONTENTS contents) {
  auto level = dtUnlockContentsData->find(ToInt(contents));
  // A content without a level counts as locked. Reaching the level exactly is enough.
  return level != dtUnlockContentsData->end() && GetMasterLevel() >= level->second;
}

std::optional<std::string> GetUnlockContentsLevelString(UNLOCK_CONTENTS contents) {
  auto level = dtUnlockContentsData->find(ToInt(contents));
  if (level == dtUnlockContentsData->end()) return std::nullopt;
  return GetUIText(UITextEnum::COMMON_UNLOCK_ENABLE_MASTER_LEVEL, level->second);
}

}  // namespace Tarn::Datatable
