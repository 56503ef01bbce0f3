/*
 * Fills the views for a hero's inscriptions: the slots, the needs of the next level, two tooltips
 * and the result of an enchantment. A slot's SetData goes from hero and index to the inscription,
 * then to the target level, the slot row and finally the state, which decides what is shown and
 * what a click does. Its public fields then hold what the level-up view and the tooltips take as
 * arguments. Both of these fill their material slots through ShowMaterial, and the tooltips also
 * share one timer that hides them.
 */
#include "explore/NPCCraftInscriptionItem.h"

#include "account/AccountHooks.h"
#include "data/GameRules.h"
#include "data/GameTime.h"
#include "data/Texts.h"
#include "data/character/CharacterTables.h"
#include "data/character/EquipmentLookup.h"
#include "data/character/EquipmentTables.h"
#include "data/types/Constant.h"
#include "engine/SceneData.h"
#include "framework/LogFormat.h"
#include "records/TarnHeroData.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/QXExtensions.h"
#include "ui/TooltipManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

namespace {

// Adds only its own clip to the base class. Both effects of NPCInscriptionEnchantResult name it by
// string as their prefab, so a rename must reach those strings too.
class InscriptionEnchantEffect : public QXAnimationItem {
  SCENE_CLASS(InscriptionEnchantEffect, QXAnimationItem)
};
SCENE_DATA(InscriptionEnchantEffect, SET(m_Animator.clips, {{"Show", 1}}))

}  // namespace

// The five star images set here are also the limit for drawing stars, as EnchantUIInit goes by the
// size of that list.
SCENE_DATA(
    NPCCraftInscriptionItem, FIELDS(m_ThisButton),
    IN(m_ThisButton, m_LockObject, m_EmptyObject, m_ActiveObject, m_MainStatText,
       m_SubStatValueText, m_SelectObject),
    IN(m_LockObject, m_UnlockLevelText), IN(m_EmptyObject, m_DisableIconRawImage, m_EmptyPlusImage),
    IN(m_ActiveObject, m_IconRawImage, m_LevelText, m_EnchantStarImageObject, m_EnchantTextObject),
    IN(m_EnchantStarImageObject, m_EnchantStarImages), IN(m_EnchantTextObject, m_EnchantStarText),
    SET(m_EnchantStarImages, 5), LABEL(m_EnchantStarImages, "★"), SET(self.rect, "topleft 280x200"),
    BIND(m_ThisButton, OnClickThisButton), HEADING(m_UnlockLevelText, COMMON_REQUIRE_LV),
    LABEL(m_EmptyObject, HERO_COSTUME_NOT_ACQUIRE),
    EXPLAINED_AS(self, "What people in the areas write on a hero makes him stronger."))
SCENE_DATA(NPCCraftInscriptionLevelUpInfoItem,
           FIELDS(m_NameText, m_TimeText, m_LevelText, m_StatIncreaseText, m_MaterialItemSlots,
                  m_HeroItem),
           SET(m_MaterialItemSlots, 3))
SCENE_DATA(NPCCraftInscriptionTooltipItem, FIELDS(m_MaterialItemSlots), SET(m_MaterialItemSlots, 3),
           HANDLERS(OnClickRoot), OFF(self))
SCENE_DATA(NPCCraftInscriptionEmptyTooltipItem, FIELDS(m_RootObject), IN(m_RootObject, m_NameText),
           UNDER(m_RootObject, m_MaterialItemSlots))
SCENE_DATA(NPCCraftInscriptionInfoPopupTooltipItem, FIELDS(m_LevelText))
SCENE_DATA(NPCInscriptionEnchantResult, FIELDS(m_FailEffect, m_SuccessEffect, m_ResultTexts),
           SET(m_ResultTexts, 1), SET(m_FailEffect.m_EffectPrefab, {"InscriptionEnchantEffect"}),
           SET(m_SuccessEffect.m_EffectPrefab, {"InscriptionEnchantEffect"}), OFF(self))

using Datatable::GetUIText;
using Slot = Ref<NPCCraftInscriptionItem>;

namespace {

// Whether the player has enough of one of the materials. What isn't needed is hidden.
bool ShowMaterial(const Ref<RewardItemSlotItem>& slot, const Row<Datatable::InscriptionData>& row,
                  int32_t targetLevel, int32_t materialIndex) {
  const int32_t id = DatatableExtensions::GetInscriptionMaterialId(row, materialIndex);
  const int32_t count =
      DatatableExtensions::GetInscriptionMaterialCount(row, materialIndex, targetLevel);
  // A material without an ID or with a count of 0 counts as fulfilled, so an inscription that
  // needs two materials isn't held back by the third slot. The hidden slot isn't filled either,
  // because the return below stops at !isNeeded.
  const bool isNeeded = id != 0 && count > 0;
  slot->object()->SetActive(isNeeded);
  return !isNeeded || slot->SetItemHaveCount(id, count);
}

}  // namespace

// ----- NPCCraftInscriptionItem -----

int32_t NPCCraftInscriptionItem::GetInscriptionId(int32_t idHero, int32_t slotIndex) {
  // An unknown hero and an index outside 0 to 2 are both logged and give 0. Index 2 gives
  // InscriptionID_2, index 3 gives 0.
  const auto hero = Datatable::dtHeroData[idHero];
  if (!hero) {
    LogError(ZU::Util::LogFormat("idHero not containKey", idHero));
    return 0;
  }
  const int32_t ids[] = {hero->InscriptionID_0, hero->InscriptionID_1, hero->InscriptionID_2};
  if (slotIndex >= 0 && slotIndex < 3) return ids[slotIndex];
  LogError(ZU::Util::LogFormat("slotIndex invalid", slotIndex));
  return 0;
}

// A worn inscription is active whatever level the next one asks for. Otherwise the slot row
// decides: with UnlockHeroLv 20, a hero of level 19 gets Lock and one of level 20 gets Empty; no
// row means Lock. It reads idInscriptionSlot, so SetData must set that first. m_UnlockLevel is
// refreshed only for slots that aren't worn.
InscriptionType NPCCraftInscriptionItem::GetInscriptionType(const TarnHeroData& hero,
                                                            int32_t index) {
  if (hero.inscription.contains(index)) return InscriptionType::Active;
  const auto row = Datatable::dtInscriptionSlot[idInscriptionSlot];
  m_UnlockLevel = row ? row->UnlockHeroLv : 0;
  return row && hero.level >= m_UnlockLevel ? InscriptionType::Empty : InscriptionType::Lock;
}

Slot NPCCraftInscriptionItem::SetData(const Rec<TarnHeroData>& hero, int32_t index,
                                      bool isNPCCraft) {
  slotIndex = index;
  idInscriptionData = GetInscriptionId(hero->idHero, index);
  const auto row = Datatable::dtInscriptionData[idInscriptionData];
  // A hero without an inscription at this index gets no slot at all; the remaining fields then
  // keep their former values.
  object()->SetActive(static_cast<bool>(row));
  if (!row) return this;
  const auto worn = hero->inscription.Get(index);
  // The target is the level after the worn one: worn level 2 gives 3, an empty slot gives 1.
  targetLevel = worn ? worn->level + 1 : 1;
  enchant = worn ? worn->enchant : 0;
  idInscriptionSlot = Util::GetInscriptionSlotId(index, targetLevel);
  inscriptionType = GetInscriptionType(*hero, index);
  m_LockObject->SetActive(inscriptionType == InscriptionType::Lock);
  m_EmptyObject->SetActive(inscriptionType == InscriptionType::Empty);
  m_ActiveObject->SetActive(inscriptionType == InscriptionType::Active);
  SetSelect(false);

  // Both texts start empty and are written after the switch in every state, so a locked slot wipes
  // the stats left by the hero shown before.
  std::string mainStat, subStat;
  switch (inscriptionType) {
    case InscriptionType::Active:
      // The worn record can be read without a check here, because Active is given only when the
      // hero has an entry at this index.
      m_LevelText->SetText(GetUIText(UITextEnum::COMMON_LEVEL_NOSIZE, worn->level));
      m_IconRawImage->AsyncLoadTexture(worn->iconName());
      mainStat = worn->mainStatString().value_or("");
      subStat = worn->subStatString();
      QXExtensions::SetGameColor(m_MainStatText, ColorType::Normal);
      EnchantUIInit(worn->enchant);
      break;
    case InscriptionType::Empty:
      mainStat = DatatableExtensions::GetMainStatStringDisable(row, 1, 0);
      QXExtensions::SetGameColor(m_MainStatText, ColorType::Disable);
      m_DisableIconRawImage->AsyncLoadTexture(row->ImageRes);
      // The plus sign appears only at the NPC, not on the hero's own page.
      m_EmptyPlusImage->object()->SetActive(isNPCCraft);
      break;
    case InscriptionType::Lock:
      m_UnlockLevelText->SetText(GetUIText(UITextEnum::COMMON_LEVEL_NOSIZE, m_UnlockLevel));
  }
  m_MainStatText->SetText(mainStat);
  m_SubStatValueText->SetText(subStat);
  return this;
}
// Draws stars as long as there are enough images, otherwise a number. With five images, 3 lights
// the first three, 5 lights all of them, and 6 hides the stars and writes "6".
void NPCCraftInscriptionItem::EnchantUIInit(int32_t count) {
  const bool isNumber = count > static_cast<int32_t>(m_EnchantStarImages.size());
  m_EnchantStarImageObject->SetActive(!isNumber);
  m_EnchantTextObject->SetActive(isNumber);
  if (isNumber) return m_EnchantStarText->SetText(std::to_string(count));
  for (size_t i = 0; i < m_EnchantStarImages.size(); ++i)
    m_EnchantStarImages[i]->SetActive(static_cast<int32_t>(i) < count);
}

Slot NPCCraftInscriptionItem::SetOnClickThisButton(Action<Slot> onClick) {
  m_OnClickItem = std::move(onClick);
  return this;
}
// Empty and active slots both reach the callback, which gets the slot itself and can read its IDs
// and target level. A locked one only names the level that GetInscriptionType stored.
void NPCCraftInscriptionItem::OnClickThisButton() {
  if (inscriptionType == InscriptionType::Lock)
    AccountHooks::ShowMessage(
        GetUIText(UITextEnum::NPC_INSCRIPTION_UNLOCK_LEVEL_NOTICE, m_UnlockLevel));
  else
    m_OnClickItem(this);
}

// ----- NPCCraftInscriptionLevelUpInfoItem -----

bool NPCCraftInscriptionLevelUpInfoItem::SetData(bool isEnableLevel, int32_t idInscriptionData,
                                                 int32_t idInscriptionSlot, int32_t targetLevel,
                                                 int32_t enchant) {
  // An unknown inscription is logged and reported as lacking material, and the view stays as it
  // was. The slot row, in contrast, must exist.
  const auto row = Datatable::dtInscriptionData[idInscriptionData];
  if (!row) {
    LogError(ZU::Util::LogFormat("idInscription not containKey", idInscriptionData));
    return false;
  }
  const auto slot = Datatable::dtInscriptionSlot[idInscriptionSlot];
  m_NameText->SetText(ZU::Util::StringFormat(
      "{0} {1}", row->Name(), GetUIText(UITextEnum::COMMON_LEVEL_NOSIZE, targetLevel)));
  // Levels start at 1 and colours at 0, so target level 3 takes the colour with value 2.
  QXExtensions::SetGameColor(m_NameText, To<ColorType>(targetLevel - 1));
  m_TimeText->SetText(Util::GetFormattedTime(slot->Time, Constant::FormattedTimeSize));
  m_LevelText->SetText(GetUIText(UITextEnum::COMMON_HERO_LV, slot->UnlockHeroLv));
  // The hero's level only colours this text. It isn't part of the result, so the caller has to
  // keep that condition itself.
  QXExtensions::SetGameColor(m_LevelText, isEnableLevel ? ColorType::Normal : ColorType::Warning);
  m_StatIncreaseText->SetText(
      DatatableExtensions::GetMainStatLevelUpIncreaseString(row, targetLevel, enchant));
  // The loop uses &= and not a short-circuit, so the slots after a lacking material are still
  // filled or hidden.
  bool isEnough = true;
  for (size_t i = 0; i < m_MaterialItemSlots.size(); ++i)
    isEnough &= ShowMaterial(m_MaterialItemSlots[i], row, targetLevel, static_cast<int32_t>(i));
  object()->SetActive(true);
  return isEnough;
}
// Clears what belongs to an inscription and leaves only the hero. endCB runs before this method
// returns.
void NPCCraftInscriptionLevelUpInfoItem::ShowSelectHero(int32_t idHero, const Action<>& endCB) {
  for (auto& text : {m_NameText, m_TimeText, m_LevelText, m_StatIncreaseText}) text->SetText("");
  for (auto& slot : m_MaterialItemSlots) slot->object()->SetActive(false);
  m_HeroItem->SetHero(idHero);
  endCB();
}
// Tweens on the hero item end with the view, so none keeps changing an object that is no longer
// shown.
void NPCCraftInscriptionLevelUpInfoItem::OnDisabled() { KillTweens(m_HeroItem->object()); }

// ----- tooltips -----

void NPCCraftInscriptionTooltipItem::SetMaterials(int32_t idInscriptionData, int32_t targetLevel) {
  // The row must exist, which both ShowTooltip methods check beforehand. Whether the player has
  // enough doesn't matter here, so the results are dropped.
  const auto row = Datatable::dtInscriptionData[idInscriptionData];
  for (size_t i = 0; i < m_MaterialItemSlots.size(); ++i)
    ShowMaterial(m_MaterialItemSlots[i], row, targetLevel, static_cast<int32_t>(i));
}
void NPCCraftInscriptionTooltipItem::RunWaitHide() {
  object()->SetActive(true);
  // Ends the wait of an earlier showing. With a wait of 3 seconds, a tooltip shown at 0 and again
  // at 2 would otherwise vanish at 3 instead of 5. The string must match the routine's name.
  StopRoutine("WaitForHide");
  StartRoutine(WaitForHide());
}
Routine NPCCraftInscriptionTooltipItem::WaitForHide() {
  const auto tooltips = TooltipManager::Inst();
  // Three seconds is the fallback when there is no tooltip manager.
  co_await WaitRealSeconds(tooltips ? tooltips->HideWaitTime() : 3);
  Hide();
}

void NPCCraftInscriptionEmptyTooltipItem::ShowTooltip(int32_t idInscriptionData,
                                                      int32_t slotIndex) {
  const auto row = Datatable::dtInscriptionData[idInscriptionData];
  if (!row) return;
  // An empty slot starts at level 1, so the materials and the name are given for that level.
  SetMaterials(idInscriptionData, 1);
  m_NameText->SetText(GetUIText(UITextEnum::COMMON_NAME_LEVEL, row->Name(), 1));
  Vector3 place = m_RootObject->localPosition();
  // Puts the tooltip at its slot, with the middle one at 0: indices 0, 1 and 2 give -280, 0 and
  // 280. The step equals the slot width in the scene data above, so the two must change together.
  // The other coordinates are kept.
  place.x = static_cast<float>(slotIndex - 1) * 280;
  m_RootObject->SetLocalPosition(place);
  RunWaitHide();
}

void NPCCraftInscriptionInfoPopupTooltipItem::ShowTooltip(int32_t idInscriptionData,
                                                          int32_t slotIndex, int32_t targetLevel) {
  if (!Datatable::dtInscriptionData[idInscriptionData]) return;
  SetMaterials(idInscriptionData, targetLevel);
  // The required hero level depends on slot and target level together, so the row is found through
  // the same ID function as in the slot's SetData. A row must exist for that level.
  const auto slot =
      Datatable::dtInscriptionSlot[Util::GetInscriptionSlotId(slotIndex, targetLevel)];
  m_LevelText->SetText(GetUIText(UITextEnum::COMMON_HERO_LV, slot->UnlockHeroLv));
  RunWaitHide();
}

// ----- NPCInscriptionEnchantResult -----

void NPCInscriptionEnchantResult::Show(bool isFail, const Action<>& endCB) {
  // Both callbacks are removed first, so that stopping or replaying an effect can't call the endCB
  // of an earlier showing.
  m_FailEffect->SetOnCompleteAction(nullptr);
  m_SuccessEffect->SetOnCompleteAction(nullptr);
  const std::string text = GetUIText(isFail ? UITextEnum::NPC_INSCRIPTION_ENCHANT_FAIL
                                            : UITextEnum::NPC_INSCRIPTION_ENCHANT_SUCCESS);
  for (auto& t : m_ResultTexts) t->SetText(text);
  // Its effects play only where they are shown.
  object()->SetActive(true);
  (isFail ? m_SuccessEffect : m_FailEffect)->Stop();
  auto& effect = isFail ? m_FailEffect : m_SuccessEffect;
  // Only the effect that plays gets the callback, and gets it before Play, so that even an effect
  // that ends at once reports it.
  effect->SetOnCompleteAction(endCB);
  effect->Play();
}

}  // namespace Tarn
