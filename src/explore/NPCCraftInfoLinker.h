#pragma once
#include "data/Table.h"
#include "data/character/EquipmentTables.h"
#include "data/items/CraftTables.h"
#include "data/types/CraftTypes.h"
#include "explore/NPCCraftInscriptionItem.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXSlider.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

// An inscription slot that the player has chosen.
struct InscriptionSelection {
  int32_t idHero = 0, idInscriptionData = 0, idInscriptionSlot = 0;
  int32_t targetLevel = 1, enchant = 0;
};

// A hero's inscription page, as an NPC's panel uses it.
class NPCInscriptionPage {
 public:
  // Reports every slot that is chosen; the first one that is open is so at once.
  virtual void OpenForNPC(int32_t idHero, Action<const InscriptionSelection&> onSelect) = 0;
  virtual void CloseForNPC() = 0;

 protected:
  ~NPCInscriptionPage() = default;
};

// The craft that is about to be ordered: how many, how long, for how much. For inscriptions, the
// next level.
class NPCCraftInfoLinker : public Component {
  SCENE_CLASS(NPCCraftInfoLinker, Component)
 public:
  int32_t craftCost = 0;  // gold
  int32_t currentCraftCount = 1;
  int32_t inscriptionSlotIndex = 0;

  Ref<NPCCraftInfoLinker> SetData(CRAFT_TYPE type, int32_t craftID, int32_t heroID);
  Ref<NPCCraftInfoLinker> SetData(const InscriptionSelection& slot);
  // No slot is chosen yet.
  Ref<NPCCraftInfoLinker> ShowInscriptionSelectHero(int32_t idHero, const Action<>& endCB = {});
  Ref<NPCCraftInfoLinker> SetOnClickAssginButton(Action<Ref<NPCCraftInfoLinker>> onClick);
  void Hide();

  void OnClickLeftArrowButton() { ChangeCurrentCraftCount(false, 1); }
  void OnClickLeftArrowXButton() { ChangeCurrentCraftCount(false, 10); }
  void OnClickRightArrowButton() { ChangeCurrentCraftCount(true, 1); }
  void OnClickRightXArrowButton() { ChangeCurrentCraftCount(true, 10); }
  void OnValueChangedSlider(float value);
  void OnClickAssignButton();

 private:
  bool isInscription() const { return m_CraftType == CRAFT_TYPE::INSCRIPTION; }
  void InscriptionDataClear();
  void InitDT();
  void SetMaxCountText();
  void ChangeCurrentCraftCount(bool isPlus, int32_t count);
  bool GetEnableIncreaseCurrentCount(int32_t count) const;
  void SetUI();
  void SetRecipeUI(int32_t price, int32_t seconds, int32_t heroXP);
  void SetInscrptionUI();

  Ref<SceneObject> m_CraftInfoObject;
  Ref<QXText> m_TimeText, m_XPText;
  Ref<SceneObject> m_CountControlObject;
  Ref<QXButton> m_LeftArrowButton, m_RightArrowButton;
  Ref<QXSlider> m_CountSlider;
  Ref<QXText> m_CountText, m_MaxCountText;
  Ref<NPCCraftInscriptionLevelUpInfoItem> m_InscriptionLevelUpInfoItem;
  Ref<QXGrayScaleGroup> m_AssignGrayScaleGroup;
  Ref<QXButton> m_AssignButton;
  Ref<UICostButtonLinker> m_CraftCostButtonLinker;

  CRAFT_TYPE m_CraftType = CRAFT_TYPE::ENDINDEX;
  int32_t m_TargetCraftID = 0;  // a recipe or an inscription
  int32_t m_MaxCraftCount = 1;
  int32_t m_IdInscriptionSlot = 0;
  int32_t m_HeroID = 0;
  Action<Ref<NPCCraftInfoLinker>> m_OnClickAssign;
  Row<Datatable::CraftMix> m_CraftMix;
  Row<Datatable::CraftExtract> m_Extract;
  Row<Datatable::InscriptionSlot> m_InscriptionSlot;
  bool m_IsEnableHeroLevel = false, m_IsEnableMaterial = false;
};

}  // namespace Tarn
