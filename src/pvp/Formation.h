#pragma once
#include <cstdint>
#include <string>

#include "data/types/DeckTypes.h"
#include "framework/Record.h"

namespace Tarn {
struct GameFormData;
}

// What the screens that show formations share.
namespace Tarn::Formation {

inline constexpr int32_t kFirstSupport = 5;  // positions below are those of the elite
inline constexpr int32_t kPositions = 10;

// A saved formation with room for all positions of its type: it may be older than the settings. A
// new one when nothing was saved.
Rec<GameFormData> Complete(GameFormType type, const Rec<GameFormData>& saved);

// The average of the heroes as text.
std::string AverageCombatPoint(double sum, size_t heroes);

}  // namespace Tarn::Formation
