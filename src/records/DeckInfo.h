#pragma once
#include <cstdint>

#include "data/types/DeckTypes.h"
#include "records/TarnDictionary.h"
#include "records/TarnList.h"

namespace Tarn {

struct TarnCoreData;
struct TarnHeroData;

// Another player's deck.
struct DeckInfo : TarnNetElement {
  ZU_RECORD(DeckInfo)
  TarnList<int32_t> deck;
  TarnList<int32_t> attackDeck, defenseDeck;  // hero PvP has two
  TarnDictionary<int32_t, Rec<TarnHeroData>> hero;
  TarnDictionary<int32_t, Rec<TarnCoreData>> core;
  TarnDictionary<int32_t, int32_t> researchSkill;

  TargetUserDeckType deckType{};

  DeckInfo();
  // In hero PvP slots 0 to 4 attack, the others defend.
  Rec<TarnHeroData> GetHeroDataByIndex(int32_t index) const;
};

}  // namespace Tarn
