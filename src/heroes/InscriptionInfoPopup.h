#pragma once
#include <vector>

#include "engine/Template.h"
#include "explore/NPCCraftInscriptionItem.h"
#include "framework/Record.h"
#include "ui/PopupUI.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXGauge.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

class RewardItemSlotItem;
struct TarnHeroInscriptionData;

// An inscription that a hero has, where the player enchants it: {idHero, slotIndex}.
class InscriptionInfoPopup : public PopupUI {
  SCENE_CLASS(InscriptionInfoPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  // After every enchantment and reset.
  void SetOnChangeEnchant(Action<> action) { m_OnChangeSlotEnchant = std::move(action); }

  void OnClickHide() { HideNoArgument(); }
  void OnClickDoEnchant();
  void OnClickResetEnchant();
  void OnClickTooltip();

 private:
  void ShowPopup(int32_t idHero, int32_t slotIndex);
  void EnchantUIInit(int32_t enchant);
  void SetStatText();
  void OnReceiveEnchantResult(bool isSuccess);
  void CheckEnchantAll();
  void OnEndResult();
  void EnchatEndInitUI();
  void ReInitUI();

  Ref<QXText> m_NameText, m_LevelText, m_StatText;
  Ref<QXRawImage> m_IconRawImage;
  Ref<QXGauge> m_MileageGauge;
  Template<NPCInscriptionEnchantResult> m_EnchantResultPrefab;
  Ref<SceneObject> m_EnchantResultParentTransform;
  Ref<QXEffectGenerator> m_EnchantStarEffect;
  Ref<SceneObject> m_EnchantClearButton, m_EnchantStarImageObject;
  std::vector<Ref<QXImage>> m_EnchantStarImages;  // beyond them there is a number
  Ref<SceneObject> m_EnchantTextObject;
  Ref<QXText> m_EnchantStartText;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
  Ref<NPCCraftInscriptionInfoPopupTooltipItem> m_TooltipItem;
  Ref<RewardItemSlotItem> m_EnchantPaperSlotItem;
  Ref<QXText> m_EnchantPaperNameText;

  int32_t m_IdHero = 0, m_SlotIndex = 0;
  Rec<TarnHeroInscriptionData> m_InscriptionData;
  // An enchantment is over when the request and the server's event with its result have come, in
  // whatever order.
  int32_t m_EchantEndCount = 0;
  bool m_IsFailEnchant = false, m_IsEnoughSpellscroll = false, m_IsEnchantMax = false;
  Ref<NPCInscriptionEnchantResult> m_NPCInscriptionEnchantResult;
  Action<> m_OnChangeSlotEnchant;
};

}  // namespace Tarn
