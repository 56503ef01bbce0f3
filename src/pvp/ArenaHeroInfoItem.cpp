/*
 * Shows a hero, or an empty place, on the matching screen: one class fills its own texts and
 * images, the other hands the hero to a card made from a prefab. For both, a missing record and a
 * level of 0 or less mean that nobody is there.
 */
#include "pvp/ArenaHeroInfoItem.h"

#include "data/Texts.h"
#include "data/character/CharacterLookup.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "records/TarnHeroData.h"
#include "shell/AssetBundleManager.h"

namespace Tarn {

SCENE_DATA(ArenaHeroInfoItem, FIELDS(m_EmptyObject, m_NotEmptyObject, m_RoleIconSpriteSet),
           IN(m_NotEmptyObject, m_FaceImage, m_NameText, m_LevelText, m_EvoStarItem, m_RoleImage))
SCENE_DATA(ArenaSupportItem, FIELDS(m_EmptyObject, m_GameFormEditCharListItemPrefab),
           SET(m_GameFormEditCharListItemPrefab.OnClickButton.interactable, false))

void ArenaHeroInfoItem::SetData(const Rec<TarnHeroData>& hero) {
  const bool isThere = hero && hero->level > 0;
  m_EmptyObject->SetActive(!isThere);
  m_NotEmptyObject->SetActive(isThere);
  if (!isThere) return;
  // Roles count from 1, so role 1 gives IconRole_1 itself and role 2 the sprite type after it.
  m_RoleImage->SetSprite(m_RoleIconSpriteSet->GetSprite(
      static_cast<SpriteType>(ToInt(SpriteType::IconRole_1) - 1 + ToInt(hero->Role()))));
  m_FaceImage->SetSprite(
      AssetBundleManager::GetFaceSprite(Datatable::GetHeroFaceImage(hero->idHero)));
  m_NameText->SetText(hero->name());
  m_LevelText->SetText(Datatable::GetUIText(UITextEnum::COMMON_LEVEL_NOSIZE, hero->level));
  if (m_EvoStarItem) m_EvoStarItem->SetEvo(hero->evo);
}

void ArenaSupportItem::SetData(const Rec<TarnHeroData>& hero) {
  // Switches the place back on, so a caller who wants it hidden must do that after this call.
  object()->SetActive(true);
  const bool isThere = hero && hero->level > 0;
  m_EmptyObject->SetActive(!isThere);
  if (isThere)
    Util::MakeItem(m_GameFormEditCharListItemPrefab, object(), m_GameFormEditCharListItem)
        ->SetData(hero, true);
  // The card is made for the first hero shown here; before that there is nothing to hide.
  if (m_GameFormEditCharListItem) m_GameFormEditCharListItem->object()->SetActive(isThere);
}

}  // namespace Tarn
