/*
 * Finds the hero that stands in a slot of another player's deck, through the id stored there.
 */
#include "records/DeckInfo.h"

#include "framework/Fields.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"

namespace Tarn {

ZU_FIELDS(DeckInfo, deck, attackDeck, defenseDeck, hero, core, researchSkill)

DeckInfo::DeckInfo() = default;

Rec<TarnHeroData> DeckInfo::GetHeroDataByIndex(int32_t index) const {
  const TarnList<int32_t>* list = &deck;
  if (deckType == TargetUserDeckType::Pvp) {
    list = index < 5 ? &attackDeck : &defenseDeck;
    // Slot 7 becomes position 2 of defenseDeck.
    if (index >= 5) index -= 5;
  }
  // Decks may be shorter than the slots asked for.
  if (index < 0 || static_cast<size_t>(index) >= list->size()) return nullptr;
  return hero.Get(list->at(static_cast<size_t>(index)));
}

}  // namespace Tarn
