#pragma once
#include <cstdint>

#include "records/TarnNetElement.h"

namespace Tarn {

// Heroes as logs and summaries name them.
struct UserHero : TarnNetElement {
  ZU_RECORD(UserHero)
  int32_t lv = 0, evo = 0, rank = 0;
  int32_t die = 0;    // not 0 when the hero fell
  int32_t limit = 0;  // limit-break step

  int32_t RankValue() const;
  int32_t RankFrame() const;
};

struct DeckHero : TarnNetElement {
  ZU_RECORD(DeckHero)
  int32_t level = 0, evo = 0, rank = 0, limitBreak = 0, index = 0;

  int32_t RankValue() const;
  int32_t RankFrame() const;
};
using UserDeck = DeckHero;

}  // namespace Tarn
