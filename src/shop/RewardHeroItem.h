/*
 * Declares the reward view for heroes, given either by the id of a hero alone or together with the
 * id of an item.
 */
#pragma once
#include "engine/Template.h"
#include "shop/RewardItem.h"

namespace Tarn {

class GameCharListItem;

class RewardHeroItem : public RewardItem {
  SCENE_CLASS(RewardHeroItem, RewardItem)
 public:
  void SetHero(int32_t idHero) override;
  void SetHero(int32_t idDTHero, int32_t evo, int32_t idItem) override;

 private:
  Ref<GameCharListItem> Cell();
  void OnPointerLongDown();
  void OnPointerLongUp();

  Template<GameCharListItem> m_GameCharListItemPrefab;
  // Empty until Cell is first called.
  Ref<GameCharListItem> m_GameCharListItem;
};

}  // namespace Tarn
