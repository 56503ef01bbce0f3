/*
 * A scroll cell that shows a reward by holding one pooled RewardItem view as its child and handing
 * the content on to it. SetReward picks a setter from the reward's type string, and the content
 * setters ask MakeItem for the kind of view they need, which is either the one already held or
 * another one from GameObjectPool. The setters for looks act on whatever view is held at that
 * moment, so they have to come after the content. Many setters return the cell itself so that
 * calls can be chained.
 */
#include "shop/RewardItemSlotItem.h"

#include "data/items/ItemTables.h"
#include "data/types/ItemTypes.h"
#include "data/types/RewardTypeName.h"
#include "engine/SceneData.h"
#include "engine/Tween.h"
#include "framework/GameObjectPool.h"
#include "records/TarnRewardData.h"
#include "shop/RewardBMMixItem.h"
#include "shop/RewardItemPrefabManager.h"

namespace Tarn {

SCENE_DATA(RewardItemSlotItem, SET(self.rect, "topleft 120x120"))

using Type = RewardItemPrefabType;

int32_t RewardItemSlotItem::idItem() const { return m_RewardItem ? m_RewardItem->idItem : 0; }

// Keeps the held view if it is of the wanted kind; otherwise the old one goes back to the pool
// before another is taken out under this cell.
Ref<RewardItem> RewardItemSlotItem::MakeItem(RewardItemPrefabType type) {
  // The type alone is not enough: when no prefab was found it is already recorded without a view,
  // and the second test lets the next call try again.
  if (type == m_CurrentRewardPrefabType && m_RewardItem) {
    m_RewardItem->object()->SetActive(true);  // the last content may have left it hidden
    return m_RewardItem;
  }
  if (m_RewardItem) GameObjectPool::Push(m_RewardItem->object());
  m_CurrentRewardPrefabType = type;
  // Cleared before the lookup, so that a missing prefab leaves the cell empty and not with a view
  // that now belongs to the pool.
  m_RewardItem = nullptr;
  if (auto prefab = RewardItemPrefabManager::GetPrefab(type))
    m_RewardItem = GameObjectPool::Pop(prefab, object());
  return m_RewardItem;
}

// ----- content -----

RewardItemSlotItem* RewardItemSlotItem::SetReward(const Rec<TarnRewardData>& reward,
                                                  bool systemResourceBG) {
  namespace Name = RewardTypeName;
  const std::string& type = reward->type;
  // An inscription's id is the hero who has it.
  if (type == Name::Hero || type == Name::HeroSoul || type == Name::Inscription)
    return SetHero(reward->id);
  // Heroes, Tarns and cores return at once and so never reach the background step below.
  if (type == Name::Tarn) return SetTarn(reward->id);
  if (type == Name::Core) return SetCore(reward->id, reward->value);
  // The kinds from here on go on to the background step. A type string for which
  // ItemIdOfRewardType gives an id counts as an item too, but the item shown is still the one in
  // reward->id.
  if (type == Name::FeverStar)
    SetFeverStar(reward->value);
  else if (type == Name::HeroExp)
    SetSprite(SpriteType::Icon_HeroExp, 0, reward->value);
  else if (type == Name::Item || ItemIdOfRewardType(type) != 0)
    SetItem(reward->id, reward->value);
  else
    return this;
  if (systemResourceBG && m_RewardItem) m_RewardItem->SetSystemResourceBackground();
  return this;
}

// True: the item is one of these.
bool RewardItemSlotItem::SetBox(int32_t id, int32_t count) {
  // False sends SetItem on to the plain item view. That happens for an id without a row, for a
  // Val1 of 0 and for the item types not tested below.
  const auto row = Datatable::dtItemBase[id];
  if (!row || row->Val1 == 0) return false;
  if (row->Type != ITEM_TYPE::HERO_SUMMON && row->Type != ITEM_TYPE::CORE_SUMMON &&
      row->Type != ITEM_TYPE::HERO_SELECT && row->Type != ITEM_TYPE::CORE_SELECT)
    return false;
  // Val1 says what is inside. In the tests an item with a Val1 of 100000730 shows hero 7, and one
  // with 600020303 gets the mixed view.
  const BoxContent content(row->Val1);
  // A class outside these cases asks for no view, yet the result is still true: SetItem then
  // stops, and the cell keeps what it showed before.
  switch (content.type) {
    using enum BoxContent::Class;
    // The count of the box is dropped here, while cores and mixed boxes pass it on.
    case Hero:
      if (auto view = MakeItem(Type::Hero)) view->SetHero(content.idData, content.evo, 0);
      break;
    // The view gets the box's own id as well as the core inside it.
    case Core:
      if (auto view = MakeItem(Type::Core))
        view->SetCore(content.idData, content.rank, content.evo, id, count);
      break;
    // The content is not settled for these four, so the view is given the box id and the raw Val1
    // instead of one hero or core.
    case RandomHero:
    case SelectHero:
    case RandomCore:
    case SelectCore:
      if (auto view = MakeItem(Type::BMMix)) view->SetBMMix(id, row->Val1, count);
      break;
  }
  return true;
}

// Boxes are tried first, so countFormat only has an effect on items that end up in the default
// view.
RewardItemSlotItem* RewardItemSlotItem::SetItem(int32_t id, int32_t count,
                                                const std::string& countFormat) {
  if (SetBox(id, count)) return this;
  if (auto view = MakeItem(Type::Default)) view->SetItem(id, count, countFormat);
  return this;
}
// The listener belongs to the view and not to the cell, so it is set after SetItem, which may have
// swapped the view.
void RewardItemSlotItem::SetClickableItem(int32_t id, int32_t count, Action<> onClickListener) {
  SetItem(id, count);
  if (m_RewardItem) m_RewardItem->SetOnClickListener(std::move(onClickListener));
}
RewardItemSlotItem* RewardItemSlotItem::SetCore(int32_t idCore) {
  if (auto view = MakeItem(Type::Core)) view->SetCore(idCore);
  return this;
}
RewardItemSlotItem* RewardItemSlotItem::SetCore(int32_t idCore, int32_t count) {
  if (auto view = MakeItem(Type::Core)) view->SetCore(idCore, count);
  return this;
}
RewardItemSlotItem* RewardItemSlotItem::SetHero(int32_t idHero) {
  if (auto view = MakeItem(Type::Hero)) view->SetHero(idHero);
  return this;
}
RewardItemSlotItem* RewardItemSlotItem::SetTarn(int32_t idTarn) {
  if (auto view = MakeItem(Type::Default)) view->SetTarn(idTarn);
  return this;
}
RewardItemSlotItem* RewardItemSlotItem::SetSprite(SpriteType spriteType, int32_t rankFrame,
                                                  int32_t count) {
  if (auto view = MakeItem(Type::Default)) view->SetSprite(spriteType, rankFrame, count);
  return this;
}
RewardItemSlotItem* RewardItemSlotItem::SetFeverStar(int32_t count) {
  if (auto view = MakeItem(Type::Default)) view->SetFeverStar(count);
  return this;
}
RewardItemSlotItem* RewardItemSlotItem::SetInscription(int32_t idInscriptionData) {
  if (auto view = MakeItem(Type::Default)) view->SetInscription(idInscriptionData);
  return this;
}
RewardItemSlotItem* RewardItemSlotItem::SetPost(const std::string& idPost) {
  if (auto view = MakeItem(Type::Default)) view->SetPost(idPost);
  return this;
}
RewardItemSlotItem* RewardItemSlotItem::SetRandomItem(const std::string& iconName) {
  if (auto view = MakeItem(Type::Default)) view->SetRandomItem(iconName);
  return this;
}
RewardItemSlotItem* RewardItemSlotItem::SetItemForEPCard(int32_t id, int32_t count) {
  if (auto view = MakeItem(Type::Default)) view->SetItemForEPCard(id, count);
  return this;
}
RewardItemSlotItem* RewardItemSlotItem::SetItemForGrayMask(int32_t id, int32_t count) {
  if (auto view = MakeItem(Type::Default)) view->SetItemForGrayMask(id, count);
  return this;
}
// The view works out the answer. With 3 of an item owned, the tests get false for a required 5 and
// true for a required 3.
bool RewardItemSlotItem::SetItemHaveCount(int32_t id, int32_t requiredCount) {
  return MakeItem(Type::Default)->SetItemHaveCount(id, requiredCount);
}
bool RewardItemSlotItem::SetItemRequiredCount(int32_t id, int32_t requiredCount) {
  return MakeItem(Type::Default)->SetItemRequiredCount(id, requiredCount);
}

// ----- looks -----

RewardItemSlotItem* RewardItemSlotItem::SetGrayScale(bool isGrayScale) {
  // Without a view the call is lost; it is not remembered for the next content.
  if (m_RewardItem) m_RewardItem->SetGrayScale(isGrayScale);
  return this;
}
RewardItemSlotItem* RewardItemSlotItem::SetUseItemTooltip(bool isUse) {
  if (m_RewardItem) m_RewardItem->SetUseTooltip(isUse);
  return this;
}
RewardItemSlotItem* RewardItemSlotItem::SetMyItemData(bool isMyData) {
  if (m_RewardItem) m_RewardItem->SetMyItemData(isMyData);
  return this;
}
RewardItemSlotItem* RewardItemSlotItem::SetUnEquipedItem() {
  if (m_RewardItem) m_RewardItem->SetUnEquipedItem();
  return this;
}
void RewardItemSlotItem::ShowRankEffect(bool isShow) {
  if (m_RewardItem) m_RewardItem->ShowRankEffect(isShow);
}
void RewardItemSlotItem::ShowBonusEffect(bool isShow) {
  if (m_RewardItem) m_RewardItem->ShowBonusEffect(isShow);
}
// Hides the view and leaves the cell itself active. The next content that asks for a view of the
// same kind turns it on again in MakeItem.
void RewardItemSlotItem::SetRewardItemActive(bool val) {
  if (m_RewardItem) m_RewardItem->object()->SetActive(val);
}

// The cell starts at nothing, grows to one and a half times the target in 0.15 seconds and settles
// in another 0.1. For a target of 2 the scale goes 0, 3, 2.
void RewardItemSlotItem::ShowTreasureAnimation(Vector3 targetScale) {
  object()->SetLocalScale(Vector3(0));
  // targetScale is captured by value because this method has long returned when the second tween
  // starts.
  ScaleTo(object(), targetScale * 1.5f, 0.15).OnComplete(Bound(this, [this, targetScale] {
    ScaleTo(object(), targetScale, 0.1);
  }));
}

}  // namespace Tarn
