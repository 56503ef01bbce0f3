/*
 * Fills the view from one hero: the role picks a sprite from the behaviour on the icon's own
 * object, and the record's evo sets the stars.
 */
#include "heroes/HeroRoleRarityGradeView.h"

#include "data/GameLabels.h"
#include "data/character/CharacterTables.h"
#include "engine/SceneData.h"
#include "records/TarnHeroData.h"
#include "ui/LookupBehaviours.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(HeroRoleRarityGradeView, FIELDS(roleIcon, rarityText, evolutionStarsSet),
           WITH(roleIcon, RoleSpriteBehaviour), HEADING(rarityText, "Rarity"))

void HeroRoleRarityGradeView::SetHero(const Rec<TarnHeroData>& hero) {
  roleIcon->SetSprite(roleIcon->object()->Get<RoleSpriteBehaviour>()->GetSprite(hero->Role()));
  const auto row = hero->GetHeroData();
  // Rarity comes from the table, so a hero without a row gets an empty text.
  rarityText->SetText(row ? Util::GetRarityString(To<Rarities>(row->Rarity)) : "");
  evolutionStarsSet->SetEvo(hero->evo);
}

}  // namespace Tarn
