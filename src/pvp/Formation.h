#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "data/types/DeckTypes.h"
#include "framework/Record.h"

namespace Tarn {
struct GameFormData;
struct TarnHeroData;
}  // namespace Tarn

// What the screens that show formations share.
namespace Tarn::Formation {

int32_t FirstSupport();  // among the places: those before it are the elite's

// A saved formation with room for all positions of its type: it may be older than the settings. A
// new one when nothing was saved.
Rec<GameFormData> Complete(GameFormType type, const Rec<GameFormData>& saved);

// Who stands in the places of the formation that the device keeps for a battle; none where nobody
// does.
struct SavedHeroes {
  std::vector<Rec<TarnHeroData>> elite, supports;
};
SavedHeroes LoadHeroes(GameFormBattleType battleType);

// The team of the arena or the duel as the device keeps it. Heroes that the player has lost and a
// changed number of places are mended at once.
struct SavedTeam {
  Rec<GameFormData> data;
  int32_t index = 0;
  std::vector<int32_t> heroes;  // the elite, then the supports, each without gaps; 0: nobody
};
SavedTeam LoadTeam(GameFormBattleType battleType);
bool HasElite(const GameFormData& data);

// Why this hero of a formation can't fight now.
std::string WhyUnusable(const Rec<TarnHeroData>& hero);
void TellUnusable(const Rec<TarnHeroData>& hero);

// Whom automatic exploration sends to gather: the weakest one that its battles don't need.
Rec<TarnHeroData> PickGatherHero();

// The average of the heroes as text.
std::string AverageCombatPoint(double sum, size_t heroes);

}  // namespace Tarn::Formation
