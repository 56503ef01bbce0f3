#pragma once
#include <cstdint>
#include <string>
#include <vector>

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

// The team of the arena or the duel as the device keeps it. Heroes that the player has lost and a
// changed number of places are mended at once.
struct SavedTeam {
  Rec<GameFormData> data;
  int32_t index = 0;
  std::vector<int32_t> heroes;  // the elite, then the supports, each without gaps; 0: nobody
};
SavedTeam LoadTeam(GameFormBattleType battleType, int32_t eliteCount, int32_t supportCount);
bool HasElite(const GameFormData& data);

// The average of the heroes as text.
std::string AverageCombatPoint(double sum, size_t heroes);

}  // namespace Tarn::Formation
