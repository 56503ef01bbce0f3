#pragma once
#include <array>
#include <vector>

#include "data/types/ItemTypes.h"
#include "heroes/HeroListItem.h"
#include "ui/QXEffectGenerator.h"

namespace Tarn {

class RewardItemSlotItem;

// A piece of equipment that a hero has, or in grey one that it lacks.
class ItemSlotListItem : public Component {
  SCENE_CLASS(ItemSlotListItem, Component)
 public:
  void SetEquipItemData(int32_t idItemBase, ItemSlotState slotState);
  void SetAddMark(bool isShown) { m_AddObject->SetActive(isShown); }

 private:
  Ref<SceneObject> m_AddObject;
  Ref<RewardItemSlotItem> m_ItemSlot;
  Ref<QXImage> m_TouchImage;
};

// A hero with what its rank asks it to wear, or a place for one.
class HeroEquipSwapSlotItem : public Component {
  SCENE_CLASS(HeroEquipSwapSlotItem, Component)
 public:
  Ref<Tarn::HeroListItem> HeroListItem() const { return m_HeroListItem; }  // none: it is empty

  Ref<HeroEquipSwapSlotItem> SetData(const Rec<TarnHeroData>& hero);
  void UpdateData();
  Ref<HeroEquipSwapSlotItem> SetEmpty(int32_t role);
  void SetSelected(bool isSelected) { m_SelectObject->SetActive(isSelected); }
  void SetOnClickSlot(Action<> action) { m_SlotClickAction = std::move(action); }
  void OnClickBtnSlot() { m_SlotClickAction(); }

  // After a swap: `before` as it was, with what `after` has now; then with its own.
  Ref<HeroEquipSwapSlotItem> SetBeforeEffectData(const Rec<TarnHeroData>& before,
                                                 const Rec<TarnHeroData>& after) {
    return ShowHero(before, after);
  }
  Ref<HeroEquipSwapSlotItem> SetAfterEffectData(const Rec<TarnHeroData>& before,
                                                const Rec<TarnHeroData>& /*after*/) {
    return ShowHero(before, before);
  }

 private:
  Ref<HeroEquipSwapSlotItem> ShowHero(const Rec<TarnHeroData>& hero,
                                      const Rec<TarnHeroData>& equipment);
  Ref<Tarn::HeroListItem> MakeCell();
  void OnTouchHero(Ref<CharListItem>) { OnClickBtnSlot(); }
  void SetFilled(bool isFilled);
  void UpdateEquipData();

  Ref<SceneObject> m_SelectObject, m_ActiveObject, m_EmptyObject, m_CancelObject;
  Ref<QXPrefabGenerator> m_HeroListPrefabGenerator;
  std::vector<Ref<QXPrefabGenerator>> m_StatEquipSwapListPrefabGenerator;  // by EquipmentSlots
  Ref<QXText> m_HeroNameText;
  Ref<QXImage> m_RoleImage;
  Shared<SpriteSet> m_IconRoleSpriteSet;
  Action<> m_SlotClickAction;
  Rec<TarnHeroData> m_HeroData;  // whose equipment is shown
  Ref<Tarn::HeroListItem> m_HeroListItem;
};

}  // namespace Tarn
