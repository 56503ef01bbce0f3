/*
 * Declares a selectable list row and two small components that serve as its hero and item content;
 * cores use CoreListItem instead. The row owns the click callback, the id and the name, while the
 * content shows the picture and the selection mark.
 */
#pragma once
#include "cores/CorePageTypes.h"
#include "data/Table.h"
#include "engine/Template.h"
#include "ui/QXScrollRectItem.h"
#include "ui/QXText.h"

namespace Tarn {

namespace Datatable {
struct CoreSelect;
struct HeroSelect;
struct ItemSelect;
}  // namespace Datatable
class CoreListItem;
class QXPrefabGenerator;
class RewardItemSlotItem;

// Shows a hero card with an ownership mark. A long press opens the hero's tooltip for the id kept
// by SetData, and letting go closes it.
class SelectSummonHeroItem : public Component {
  SCENE_CLASS(SelectSummonHeroItem, Component)
 public:
  void SetData(Row<Datatable::HeroSelect> row);
  void SetSelect(bool isSelect) { m_SelectObject->SetActive(isSelect); }
  void OnLongDownItem();
  void OnLongUpItem();

 private:
  Ref<QXPrefabGenerator> m_CharListPrefabGenerator;
  Ref<SceneObject> m_HaveIconObject, m_SelectObject;
  int32_t m_IDHero = 0;
};

// Shows an item slot with a selection mark, and has no touch handling of its own.
class SelectSummonItemItem : public Component {
  SCENE_CLASS(SelectSummonItemItem, Component)
 public:
  void SetData(Row<Datatable::ItemSelect> row);
  void SetSelect(bool isSelect) { m_SelectObject->SetActive(isSelect); }

 private:
  Ref<RewardItemSlotItem> m_RewardItemSlot;
  Ref<SceneObject> m_SelectObject;
};

// One thing that the player can choose: a hero, a core or an item.
class SelectSummonListItem : public QXScrollRectItem {
  SCENE_CLASS(SelectSummonListItem, QXScrollRectItem)
 public:
  int32_t idSelectItem = 0;  // a row of HeroSelect or CoreSelect, or the item itself

  Ref<SelectSummonListItem> SetSelectHero(Row<Datatable::HeroSelect> row);
  Ref<SelectSummonListItem> SetSelectCore(Row<Datatable::CoreSelect> row);
  Ref<SelectSummonListItem> SetSelectItem(Row<Datatable::ItemSelect> row);
  Ref<SelectSummonListItem> SetSelect(bool isSelect);
  Ref<SelectSummonListItem> SetOnClickItem(Action<Ref<SelectSummonListItem>> onClickItem);
  // Hands over the row itself, so the listener can both mark it and read its id.
  void OnClickItem() { m_OnClickItem(this); }
  // Read back from the label, so it is right only after the row has been filled.
  const std::string& name() const { return m_NameText->text(); }

 private:
  void MakeItem(SelectSummonType type);

  Template<CoreListItem> m_CoreListItemPrefab;
  Template<SelectSummonHeroItem> m_HeroSelectItemPrefab;
  Template<SelectSummonItemItem> m_ItemSelectItemPrefab;
  Ref<SceneObject> m_ItemParentTransform;
  Ref<QXText> m_NameText;

  // Says which of the three contents below is in use; MakeItem sets it.
  SelectSummonType m_Type = SelectSummonType::Core;
  // Null until a row of the kind is first needed. The same goes for the next two.
  Ref<CoreListItem> m_CoreListItem;
  Ref<SelectSummonHeroItem> m_HeroSelectItem;
  Ref<SelectSummonItemItem> m_ItemSelectItem;
  Action<Ref<SelectSummonListItem>> m_OnClickItem;
};

}  // namespace Tarn
