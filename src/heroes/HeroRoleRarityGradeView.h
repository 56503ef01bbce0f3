/*
 * SetHero fills the three parts in one call. The accessors hand out those same parts, so what a
 * caller changes through them lasts until the next SetHero.
 */
#pragma once
#include "framework/Record.h"
#include "heroes/EvoStarItem.h"
#include "ui/QXText.h"

namespace Tarn {

struct TarnHeroData;

// A hero's role, rarity and stars.
class HeroRoleRarityGradeView : public Component {
  SCENE_CLASS(HeroRoleRarityGradeView, Component)
 public:
  Ref<EvoStarItem> EvolutionStarsSet() const { return evolutionStarsSet; }
  Ref<QXText> RarityText() const { return rarityText; }
  Ref<QXImage> RoleIcon() const { return roleIcon; }
  void SetHero(const Rec<TarnHeroData>& hero);

 private:
  Ref<EvoStarItem> evolutionStarsSet;
  Ref<QXText> rarityText;
  Ref<QXImage> roleIcon;
};

}  // namespace Tarn
