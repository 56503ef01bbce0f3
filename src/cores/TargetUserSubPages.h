/*
 * Gives the deck popup one way to drive all its tabs: it calls SetData on the base class with a
 * deck and a place, and the page of that tab redraws itself. Pages are used again for other
 * heroes, so SetData must replace everything the last hero left behind. Touches inside a page, on
 * a core or on the stat button, are handled by the page itself without the popup.
 */
#pragma once
#include <vector>

#include "engine/Template.h"
#include "framework/Record.h"
#include "heroes/CharacterDetailViewItem.h"
#include "heroes/CharacterStatSummaryView.h"
#include "heroes/EquipItemLinker.h"
#include "heroes/EvoStarItem.h"
#include "heroes/HeroRoleRarityGradeView.h"
#include "heroes/StatPopupInfo.h"
#include "stats/StatCalculator.h"
#include "ui/QXScrollRect.h"
#include "ui/SpriteSet.h"

namespace Tarn {

// Names are enough for types held only through Ref, Template or Rec. StatCalculator is a member by
// value and needs its full header.
class CoreSlotItem;
class HeroInfoSkillItem;
class HeroListItem;
class NPCCraftInscriptionItem;
class UICharacterStatHandler;
struct DeckInfo;

// The base of the tabs that show a hero of another player. Only that player's cores and research
// count.
class UITargetUserSubPageHandler : public Component {
  SCENE_CLASS(UITargetUserSubPageHandler, Component)
 public:
  // There is a hero at that place of the deck.
  virtual void SetData(const Rec<DeckInfo>& /*targetDeckInfo*/, int32_t /*index*/) {}
};

// The hero with stats and equipment.
class TargetUserSubPageEquip : public UITargetUserSubPageHandler {
  SCENE_CLASS(TargetUserSubPageEquip, UITargetUserSubPageHandler)
 public:
  // Empty until the first SetData, and replaced by each later one.
  Rec<TarnHeroData> Hero;

  void SetData(const Rec<DeckInfo>& targetDeckInfo, int32_t index) override;
  // Reads the calculated stats, so it is of use only after SetData.
  std::string GetStatString() const;
  void OnClickBtn_Stat();

  const std::vector<Ref<EquipItemLinker>>& EquipmentSlots() const { return equipmentSlots; }
  Ref<QXText> NameText() const { return m_NameText; }

  void OnDisabled() override;

 private:
  void UpdateControls();
  void ShowName();
  void OnStatPopupMoved();

  Ref<CharacterStatSummaryView> characterStatSummaryView;
  std::vector<Ref<EquipItemLinker>> equipmentSlots;
  Ref<HeroRoleRarityGradeView> heroRoleRarityGradeView;
  Ref<CharacterDetailViewItem> m_CharacterDetailViewItem;
  // The combat point text may be null, as may m_EvoStarItem below.
  Ref<QXText> m_NameText, m_LevelText, m_CombatPointText, m_StatText;
  Ref<StatPopupInfo> m_StatPopupInfo;
  Template<UICharacterStatHandler> m_StatPrefab;
  Ref<EvoStarItem> m_EvoStarItem;
  Ref<QXImage> m_RaceIconImage;
  Shared<SpriteSet> m_HeroSpriteSet;

  // The stat list is given the address of this member, so it has to be changed in place and must
  // not move to another object.
  StatCalculator m_StatCalculator;
  // Empty until the stat panel is first opened.
  Ref<UICharacterStatHandler> m_StatHandler;
  // Held because the calculator is given addresses of the cores and research inside this record.
  Rec<DeckInfo> m_TargetDeckInfo;
};

// The cores that the hero wears.
class TargetUserSubPageCoreEquip : public UITargetUserSubPageHandler {
  SCENE_CLASS(TargetUserSubPageCoreEquip, UITargetUserSubPageHandler)
 public:
  void SetData(const Rec<DeckInfo>& targetDeckInfo, int32_t index) override;
  void OnClickSlotItem(Ref<CoreSlotItem> item);

 private:
  Template<CoreSlotItem> m_CoreSlotItemPrefab;
  std::vector<Ref<SceneObject>> m_CoreSlotItemParentTransform;  // one for each slot, as below
  std::vector<Ref<SceneObject>> m_CoreCombatPointObjects;
  std::vector<Ref<QXText>> m_CoreCombatPointTexts;
  Ref<QXText> m_HeroCombatPointText;
  Template<HeroListItem> m_HeroListItemPrefab;
  Ref<SceneObject> m_HeroListItemParentTransform;
  // Empty until the first SetData, which takes that as the sign to make the items. They stand in
  // the order of their parents.
  std::vector<Ref<CoreSlotItem>> m_SlotItems;
  Ref<HeroListItem> m_HeroItem;
};

// The hero's inscriptions, for viewing only: the scene data makes three items and turns off their
// buttons.
class TargetUserSubPageInscription : public UITargetUserSubPageHandler {
  SCENE_CLASS(TargetUserSubPageInscription, UITargetUserSubPageHandler)
 public:
  void SetData(const Rec<DeckInfo>& targetDeckInfo, int32_t index) override;

 private:
  std::vector<Ref<NPCCraftInscriptionItem>> m_InscriptionItems;  // by slot
};

// The hero's skills, those that it has learned first.
class TargetUserSubPageSkill : public UITargetUserSubPageHandler {
  SCENE_CLASS(TargetUserSubPageSkill, UITargetUserSubPageHandler)
 public:
  void SetData(const Rec<DeckInfo>& targetDeckInfo, int32_t index) override;

 private:
  Ref<QXScrollRect> m_ScrollRect;
  Template<HeroInfoSkillItem> m_ItemPrefab;
};

}  // namespace Tarn
