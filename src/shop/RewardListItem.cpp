/*
 * Fills one row of a reward list with a picture in a cell, the amount as text and, for some kinds,
 * the hero concerned. SetData has ShowReward choose the content of the cell, then writes the text
 * and last shows or hides the hero entry.
 */
#include "shop/RewardListItem.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "data/types/RewardTypeName.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "framework/StringFormat.h"
#include "heroes/GameCharListItem.h"
#include "records/TarnHeroData.h"
#include "records/TarnRewardData.h"
#include "shop/RewardItemSlotItem.h"

namespace Tarn {

namespace Name = RewardTypeName;

SCENE_DATA(RewardListItem,
           FIELDS(m_RewardItemSlot, m_Text, m_CharListItemParentTransform, m_CharListItemPrefab))

void RewardListItem::ShowReward(const TarnRewardData& reward) {
  if (reward.type == Name::Hero || reward.type == Name::HeroSoul) {
    m_RewardItemSlot->SetHero(reward.id);
  } else if (reward.type == Name::FeverStar) {
    // The counts are 0 here because the amount stands in m_Text.
    m_RewardItemSlot->SetSprite(SpriteType::Icon_FeverStar_Large, 0, 0);
  } else if (reward.type == Name::HeroExp) {
    m_RewardItemSlot->SetSprite(SpriteType::Icon_HeroExp, 0, 0);
  } else if (reward.type == Name::Core) {
    m_RewardItemSlot->SetCore(reward.id, reward.value);
  } else if (reward.type == Name::Tarn) {
    m_RewardItemSlot->SetTarn(reward.id);
  } else if (reward.type == Name::Inscription) {
    // The id is the hero and the value picks one of that hero's inscriptions. If either is
    // missing, the cell gets id 0.
    const auto hero = AccountDataStore::instance()->heroes.Get(reward.id);
    const auto inscription = hero ? hero->GetInscriptionData(reward.value) : nullptr;
    m_RewardItemSlot->SetInscription(inscription ? inscription->idInscription : 0);
  } else {
    m_RewardItemSlot->SetItem(reward.id, 0);
  }
}

Ref<RewardListItem> RewardListItem::SetData(const Rec<TarnRewardData>& rewardData) {
  const auto& reward = *rewardData;
  ShowReward(reward);
  // An inscription has no amount to show. A value of 5 reads "x 5" for an item and "+ 5" for the
  // other kinds.
  if (reward.type == Name::Inscription)
    m_Text->SetText(Datatable::GetUIText(UITextEnum::NPC_INSCRIPTION_COMPLETE));
  else
    m_Text->SetText(
        ZU::Util::StringFormat(reward.type == Name::Item ? "x {0:N0}" : "+ {0:N0}", reward.value));

  const bool isOfHero = reward.type == Name::HeroExp || reward.type == Name::Inscription;
  if (isOfHero)
    Util::MakeItem(m_CharListItemPrefab, m_CharListItemParentTransform, m_HeroListItem)
        ->SetHeroData(AccountDataStore::instance()->heroes.Get(reward.id));
  // Rows are used again, so a hero entry from an earlier reward must be hidden when this one has
  // none. It is null until first needed.
  if (m_HeroListItem) m_HeroListItem->object()->SetActive(isOfHero);
  return this;
}

}  // namespace Tarn
