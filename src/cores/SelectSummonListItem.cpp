/*
 * Fills one row of a selection list with a hero card, a core or an item. Each SetSelect method for
 * a kind stores the id, has MakeItem bring up the matching content, passes the table row on to it
 * and sets the name. MakeItem also records the kind, and SetSelect(bool) relies on that to reach
 * the right content. Rows can change kind, so content of another kind is switched off rather than
 * assumed absent.
 */
#include "cores/SelectSummonListItem.h"

#include "account/AccountDataStore.h"
#include "cores/CoreListItem.h"
#include "data/character/CharacterTables.h"
#include "data/items/CoreLookup.h"
#include "data/items/ItemLookup.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "heroes/GameCharListItem.h"
#include "records/TarnHeroData.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/QXButton.h"
#include "ui/QXEffectGenerator.h"
#include "ui/TooltipManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The row takes the touches, not the card in it.
SCENE_DATA(SelectSummonHeroItem,
           FIELDS(m_CharListPrefabGenerator, m_HaveIconObject, m_SelectObject),
           KIND(m_CharListPrefabGenerator.m_Prefab, GameCharListItem),
           SET(m_CharListPrefabGenerator.m_Prefab.m_TouchBtn, nullptr), OFF(m_SelectObject),
           LABEL(m_HaveIconObject, "Owned: brings a soul"), TRIGGER(self, LongDown, OnLongDownItem),
           TRIGGER(self, LongUp, OnLongUpItem))
SCENE_DATA(SelectSummonItemItem, FIELDS(m_RewardItemSlot, m_SelectObject), OFF(m_SelectObject))
SCENE_DATA(SelectSummonListItem,
           FIELDS(m_ItemParentTransform, m_NameText, m_CoreListItemPrefab, m_HeroSelectItemPrefab,
                  m_ItemSelectItemPrefab),
           SET(m_CoreListItemPrefab.m_ThisButton.enabled, false), WITH(self, QXButton),
           BIND(self, OnClickItem), SET(self.rect, "topleft 300x150"))

// ----- what is in a row -----

void SelectSummonHeroItem::SetData(Row<Datatable::HeroSelect> row) {
  m_IDHero = row->HeroID;
  const auto store = AccountDataStore::instance();
  // The record is read whether or not the player owns the hero, so ownership has to be asked
  // separately through IsExistHero.
  const auto hero = store->GetHeroData(m_IDHero);
  m_HaveIconObject->SetActive(store->IsExistHero(m_IDHero));
  const auto card = m_CharListPrefabGenerator->Get<GameCharListItem>();
  // Quality and role come from the hero record, but the evo grade comes from the selection row,
  // which decides the grade that is shown.
  card->SetCharData(hero->faceImage(), 0, hero->quality(), 0, row->Evo, hero->role(), 0, 0);
  SetCaption(*card->faceGraphic(), hero->name());
}
void SelectSummonHeroItem::OnLongDownItem() {
  // The manager can be absent, in which case a long press does nothing. The same check guards the
  // release.
  if (const auto tooltips = TooltipManager::Inst())
    tooltips->ShowTooltip(TooltipType::Hero, object(), m_IDHero);
}
void SelectSummonHeroItem::OnLongUpItem() {
  if (const auto tooltips = TooltipManager::Inst()) tooltips->HideTooltip(TooltipType::Hero);
}

void SelectSummonItemItem::SetData(Row<Datatable::ItemSelect> row) {
  m_RewardItemSlot->SetItem(row->ItemID, 0);
}

// ----- the row -----

void SelectSummonListItem::MakeItem(SelectSummonType type) {
  // SetSelect switches on this value, so it has to change together with the content.
  m_Type = type;
  // Makes content for the wanted kind alone, and then sets the visibility of whatever exists. If a
  // row that held a core becomes a hero row, the hero content is made and shown, the core is
  // hidden, and an item that was never made is skipped as null. The item parameter is a reference,
  // so the new object lands in the member itself.
  const auto show = [&](auto& prefab, auto& item, SelectSummonType kind) {
    if (type == kind) Util::MakeItem(prefab, m_ItemParentTransform, item);
    if (item) item->object()->SetActive(type == kind);
  };
  show(m_CoreListItemPrefab, m_CoreListItem, SelectSummonType::Core);
  show(m_HeroSelectItemPrefab, m_HeroSelectItem, SelectSummonType::Hero);
  show(m_ItemSelectItemPrefab, m_ItemSelectItem, SelectSummonType::Item);
}

Ref<SelectSummonListItem> SelectSummonListItem::SetSelectHero(Row<Datatable::HeroSelect> row) {
  // The key of the selection row, not the hero's id. SelectSummonPopup looks the row up again to
  // find the HeroID.
  idSelectItem = row->ID;
  MakeItem(SelectSummonType::Hero);
  m_HeroSelectItem->SetData(row);
  m_NameText->SetText(AccountDataStore::instance()->GetHeroData(row->HeroID)->name());
  return this;
}
Ref<SelectSummonListItem> SelectSummonListItem::SetSelectCore(Row<Datatable::CoreSelect> row) {
  idSelectItem = row->ID;
  MakeItem(SelectSummonType::Core);
  m_CoreListItem->SetData(row);
  m_NameText->SetText(DatatableExtensions::GetName(Datatable::dtCore[row->CoreID]));
  return this;
}
Ref<SelectSummonListItem> SelectSummonListItem::SetSelectItem(Row<Datatable::ItemSelect> row) {
  // Unlike the hero and core rows, this keeps the item's own id, which goes into the request as it
  // is.
  idSelectItem = row->ItemID;
  MakeItem(SelectSummonType::Item);
  m_ItemSelectItem->SetData(row);
  m_NameText->SetText(Datatable::GetItemName(row->ItemID));
  return this;
}

Ref<SelectSummonListItem> SelectSummonListItem::SetSelect(bool isSelect) {
  // Call this after one of the methods that fill the row. Before that m_Type is Core while
  // m_CoreListItem is still null.
  switch (m_Type) {
    case SelectSummonType::Core:
      // A core has its own selection states, so the flag is translated instead of passed through.
      m_CoreListItem->SetSelectItem(isSelect ? CoreListItemSelectType::BaseSelect
                                             : CoreListItemSelectType::NotSelect);
      break;
    case SelectSummonType::Hero:
      m_HeroSelectItem->SetSelect(isSelect);
      break;
    case SelectSummonType::Item:
      m_ItemSelectItem->SetSelect(isSelect);
      break;
  }
  return this;
}
Ref<SelectSummonListItem> SelectSummonListItem::SetOnClickItem(
    Action<Ref<SelectSummonListItem>> onClickItem) {
  m_OnClickItem = std::move(onClickItem);
  return this;
}

}  // namespace Tarn
