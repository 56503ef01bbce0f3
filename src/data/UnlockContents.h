#pragma once
#include <functional>
#include <optional>
#include <string>

#include "data/Loaded.h"
#include "data/types/UnlockTypes.h"
#include "engine/OrderedMap.h"

// Contents that open at a master level.
namespace Tarn::Datatable {

// By UNLOCK_CONTENTS: the master level.
extern Loaded<Engine::OrderedMap<int32_t, int32_t>> dtUnlockContentsData;

bool IsUnlockContents(UNLOCK_CONTENTS contents);
// "Opens at master level ..."; none for a content that no level opens.
std::optional<std::string> GetUnlockContentsLevelString(UNLOCK_CONTENTS contents);

void MakeUnlockContentsData();

// The player's own level, from the account.
inline std::function<int32_t()> GetMasterLevel = [] { return 0; };

}  // namespace Tarn::Datatable
