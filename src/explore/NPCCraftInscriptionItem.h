#pragma once
#include <vector>

#include "data/types/CraftTypes.h"
#include "framework/Record.h"
#include "ui/QXButton.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

class RewardItemSlotItem;
struct TarnHeroData;

// One of a hero's inscription slots, on the hero's page and at the NPC who writes into it.
class NPCCraftInscriptionItem : public Component {
  SCENE_CLASS(NPCCraftInscriptionItem, Component)
 public:
  InscriptionType inscriptionType = InscriptionType::Lock;
  int32_t idInscriptionData = 0;
  int32_t idInscriptionSlot = 0;  // the row of the next level
  int32_t slotIndex = 0;
  int32_t targetLevel = 1;
  int32_t enchant = 0;

  Ref<NPCCraftInscriptionItem> SetData(const Rec<TarnHeroData>& hero, int32_t index,
                                       bool isNPCCraft);
  Ref<NPCCraftInscriptionItem> SetOnClickThisButton(Action<Ref<NPCCraftInscriptionItem>> onClick);
  void SetSelect(bool isSelect) { m_SelectObject->SetActive(isSelect); }
  void OnClickThisButton();
  static int32_t GetInscriptionId(int32_t idHero, int32_t slotIndex);

 private:
  InscriptionType GetInscriptionType(const TarnHeroData& hero, int32_t index);
  void EnchantUIInit(int32_t count);

  Ref<QXButton> m_ThisButton;
  Ref<SceneObject> m_LockObject, m_EmptyObject, m_ActiveObject, m_SelectObject;
  Ref<QXRawImage> m_IconRawImage, m_DisableIconRawImage;
  Ref<QXText> m_UnlockLevelText;
  Ref<QXImage> m_EmptyPlusImage;
  Ref<QXText> m_LevelText, m_MainStatText, m_SubStatValueText;
  Ref<SceneObject> m_EnchantStarImageObject, m_EnchantTextObject;
  std::vector<Ref<SceneObject>> m_EnchantStarImages;
  Ref<QXText> m_EnchantStarText;
  Action<Ref<NPCCraftInscriptionItem>> m_OnClickItem;
  int32_t m_UnlockLevel = 0;  // of the hero
};

// What the next level of an inscription needs and brings.
class NPCCraftInscriptionLevelUpInfoItem : public Component {
  SCENE_CLASS(NPCCraftInscriptionLevelUpInfoItem, Component)
 public:
  // Tells whether the player has all materials.
  bool SetData(bool isEnableLevel, int32_t idInscriptionData, int32_t idInscriptionSlot,
               int32_t targetLevel, int32_t enchant);
  void ShowSelectHero(int32_t idHero, const Action<>& endCB);
  void OnDisabled() override;

 private:
  Ref<QXText> m_NameText, m_TimeText, m_LevelText, m_StatIncreaseText;
  std::vector<Ref<RewardItemSlotItem>> m_MaterialItemSlots;
  Ref<RewardItemSlotItem> m_HeroItem;
};

// A tooltip with the materials of an inscription. A touch hides it, and so does time.
class NPCCraftInscriptionTooltipItem : public Component {
  SCENE_CLASS(NPCCraftInscriptionTooltipItem, Component)
 public:
  void Hide() { object()->SetActive(false); }
  void OnClickRoot() { Hide(); }

 protected:
  void SetMaterials(int32_t idInscriptionData, int32_t targetLevel);
  void RunWaitHide();

 private:
  Routine WaitForHide();
  std::vector<Ref<RewardItemSlotItem>> m_MaterialItemSlots;
};

// What an empty slot would hold, on the hero's page.
class NPCCraftInscriptionEmptyTooltipItem : public NPCCraftInscriptionTooltipItem {
  SCENE_CLASS(NPCCraftInscriptionEmptyTooltipItem, NPCCraftInscriptionTooltipItem)
 public:
  void ShowTooltip(int32_t idInscriptionData, int32_t slotIndex);

 private:
  Ref<SceneObject> m_RootObject;
  Ref<QXText> m_NameText;
};

// What the next level needs, in the popup of a worn inscription.
class NPCCraftInscriptionInfoPopupTooltipItem : public NPCCraftInscriptionTooltipItem {
  SCENE_CLASS(NPCCraftInscriptionInfoPopupTooltipItem, NPCCraftInscriptionTooltipItem)
 public:
  void ShowTooltip(int32_t idInscriptionData, int32_t slotIndex, int32_t targetLevel);

 private:
  Ref<QXText> m_LevelText;
};

// Says whether an enchantment has worked.
class NPCInscriptionEnchantResult : public Component {
  SCENE_CLASS(NPCInscriptionEnchantResult, Component)
 public:
  void Show(bool isFail, const Action<>& endCB);

 private:
  Ref<QXEffectGenerator> m_FailEffect, m_SuccessEffect;
  std::vector<Ref<QXText>> m_ResultTexts;
};

}  // namespace Tarn
