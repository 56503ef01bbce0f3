/*
 * Shows one craft order before it is placed and lets the player set how many to make. Either
 * SetData call stores the IDs, then InitDT looks up the matching table row, and later steps tell
 * recipe, extraction and inscription apart by craft type and by which row is set. Arrows and
 * slider both change currentCraftCount and end in SetUI, which works out cost, time and experience
 * again. Inscriptions have no count; two flags for hero level and material stand in for it. A
 * click on the assign button passes the object itself to the stored callback, so
 * SetOnClickAssginButton has to come first.
 */
#include "explore/NPCCraftInfoLinker.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameLabels.h"
#include "data/GameTime.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/items/CraftLookup.h"
#include "data/types/Constant.h"
#include "engine/SceneData.h"
#include "framework/SafeMath.h"
#include "framework/StringFormat.h"
#include "records/TarnHeroData.h"
#include "ui/Offer.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The X buttons, labelled "--" and "++", change the count by ten in the header's handlers; "-" and
// "+" change it by one.
SCENE_DATA(NPCCraftInfoLinker,
           FIELDS(m_CraftInfoObject, m_CountControlObject, m_InscriptionLevelUpInfoItem,
                  m_AssignGrayScaleGroup),
           IN(m_CraftInfoObject, m_TimeText, m_XPText),
           IN(m_CountControlObject, m_LeftArrowButton, m_RightArrowButton, m_CountSlider,
              m_CountText, m_MaxCountText, OnClickLeftArrowXButton, OnClickRightXArrowButton),
           IN(m_AssignGrayScaleGroup, m_AssignButton), IN(m_AssignButton, m_CraftCostButtonLinker),
           BIND(m_LeftArrowButton, OnClickLeftArrowButton),
           BIND(m_RightArrowButton, OnClickRightArrowButton),
           BIND(m_CountSlider, OnValueChangedSlider), BIND(m_AssignButton, OnClickAssignButton),
           LABEL(m_AssignButton, NPC_DO_CRAFT), LABEL(OnClickLeftArrowXButton, "--"),
           LABEL(OnClickRightXArrowButton, "++"), LABEL(m_LeftArrowButton, "-"),
           LABEL(m_RightArrowButton, "+"), HEADING(m_TimeText, NPC_CRAFT_TIME),
           HEADING(m_XPText, COMMON_REWARD_FORMAT_HERO_EXP),
           HEADING(m_CountText, COMMON_SALE_COUNT), PAYS(m_AssignButton))

using Datatable::GetUIText;

// ----- what it is about -----

Ref<NPCCraftInfoLinker> NPCCraftInfoLinker::SetData(CRAFT_TYPE type, int32_t craftID,
                                                    int32_t heroID) {
  m_CraftType = type;
  m_TargetCraftID = craftID;
  currentCraftCount = 1;
  m_HeroID = heroID;
  InitDT();
  // The count needs a hero, because the limit depends on the hero's level. With heroID 0 a recipe
  // still shows its price and time for one piece, but the count controls stay hidden.
  const bool isCounted = heroID != 0 && !isInscription();
  m_CountControlObject->SetActive(isCounted);
  m_CraftInfoObject->SetActive(isCounted);
  m_InscriptionLevelUpInfoItem->object()->SetActive(isInscription());
  m_AssignGrayScaleGroup->SetActive(heroID == 0);
  if (isCounted) SetMaxCountText();
  SetUI();
  object()->SetActive(true);
  const auto button = m_AssignButton->object();
  // Only extraction replaces the label. In the other cases the button's own text is put back, so
  // "Extract" doesn't linger after a change of craft.
  button->Get<QXText>()->SetText(m_Extract ? Translate("Extract")
                                           : button->Get<UITextSetter>()->Get());
  return this;
}
// Empties all three rows before filling one, so that a row from the previous craft can't be taken
// for the current one. An inscription is looked up by its slot ID, not by m_TargetCraftID.
void NPCCraftInfoLinker::InitDT() {
  m_CraftMix = {};
  m_Extract = {};
  m_InscriptionSlot = {};
  if (isInscription()) {
    m_InscriptionSlot = Datatable::dtInscriptionSlot[m_IdInscriptionSlot];
    if (m_InscriptionSlot) inscriptionSlotIndex = m_InscriptionSlot->SlotNum;
  } else if (m_CraftType == CRAFT_TYPE::ALCHEMY_EXTRACT) {
    m_Extract = Datatable::dtCraftExtract[m_TargetCraftID];
  } else {
    m_CraftMix = Datatable::dtCraftMix[m_TargetCraftID];
  }
}

// The hero and the slot row must exist, as both are read at once. The flags and the slot ID are
// set before the shared SetData, because its InitDT and SetUI already use them.
Ref<NPCCraftInfoLinker> NPCCraftInfoLinker::SetData(const InscriptionSelection& slot) {
  const auto hero = AccountDataStore::instance()->GetHeroData(slot.idHero);
  const auto row = Datatable::dtInscriptionSlot[slot.idInscriptionSlot];
  m_IsEnableHeroLevel = hero->level >= row->UnlockHeroLv;
  m_IsEnableMaterial =
      m_InscriptionLevelUpInfoItem->SetData(m_IsEnableHeroLevel, slot.idInscriptionData,
                                            slot.idInscriptionSlot, slot.targetLevel, slot.enchant);
  m_IdInscriptionSlot = slot.idInscriptionSlot;
  return SetData(CRAFT_TYPE::INSCRIPTION, slot.idInscriptionData, slot.idHero);
}
// The zeros passed on mean that neither inscription nor hero is chosen, so a click on the assign
// button asks for a slot. Old slot data is cleared first, or SetData would find the former slot's
// row again.
Ref<NPCCraftInfoLinker> NPCCraftInfoLinker::ShowInscriptionSelectHero(int32_t idHero,
                                                                      const Action<>& endCB) {
  object()->SetActive(true);
  InscriptionDataClear();
  SetData(CRAFT_TYPE::INSCRIPTION, 0, 0);
  m_InscriptionLevelUpInfoItem->ShowSelectHero(idHero, endCB);
  return this;
}
void NPCCraftInfoLinker::InscriptionDataClear() {
  m_InscriptionSlot = {};
  m_IsEnableHeroLevel = m_IsEnableMaterial = false;
  m_IdInscriptionSlot = 0;
}
void NPCCraftInfoLinker::Hide() {
  InscriptionDataClear();
  object()->SetActive(false);
}

// ----- how many -----

void NPCCraftInfoLinker::SetMaxCountText() {
  // Needs a valid m_HeroID, which is why SetData calls this only for counted crafts.
  const auto hero = AccountDataStore::instance()->GetHeroData(m_HeroID);
  const int32_t seconds = m_CraftMix ? m_CraftMix->Time : m_Extract ? m_Extract->Time : 0;
  // Row time in hours, weighted by a setting: 1800 with a factor of 2 gives 0.5 * 2 = 1. The cast
  // comes before the division, since 1800 / 3600 in integers would be 0.
  const float perCraft = static_cast<float>(seconds) / 3600 *
                         static_cast<float>(Datatable::settingData->MaxCraftNumTimeFactor);
  // The added 1 still allows one craft when the ratio is cut down to 0.
  const int32_t limit = ZU::Util::Truncate(ZU::Util::Ratio(hero->level, perCraft)) + 1;
  const int32_t available =
      m_CraftMix  ? DatatableExtensions::GetMaxMakeCount(m_CraftMix)
      : m_Extract ? AccountDataStore::instance()->GetItemCount(m_Extract->SourceItemID)
                  : 0;
  // The label gives the hero's limit, while the usable maximum also depends on stock: limit 11
  // with material for 4 gives 4.
  m_MaxCraftCount = std::min(limit, available);
  m_MaxCountText->SetText(GetUIText(UITextEnum::COMMON_FORMAT_MAX, limit));
  // Without material the maximum is 0, but the range stays 1 to 1, in line with a count that
  // doesn't go below 1.
  m_CountSlider->SetRange(1, static_cast<float>(std::max(m_MaxCraftCount, 1)));
  m_CountSlider->SetValue(1);
}

// A step too far lands on the nearest end instead of being dropped. From 4, minus 10 gives 1; from
// 3 with a maximum of 8, plus 10 would give 13, so the count becomes 8.
void NPCCraftInfoLinker::ChangeCurrentCraftCount(bool isPlus, int32_t count) {
  if (!isPlus)
    currentCraftCount = std::max(currentCraftCount - count, 1);
  else if (GetEnableIncreaseCurrentCount(currentCraftCount + count))
    currentCraftCount += count;
  else
    currentCraftCount = std::max(m_MaxCraftCount, 1);
  SetUI();
}
// Takes the count that would result, not the step. Material is checked before the limit, so at
// most one message appears.
bool NPCCraftInfoLinker::GetEnableIncreaseCurrentCount(int32_t count) const {
  if (!m_CraftMix && !m_Extract) return false;
  if (m_CraftMix && !DatatableExtensions::GetIsMakeEnable(m_CraftMix, count)) {
    Say(UITextEnum::COMMON_NOT_ENOUGH_MATERIAL);
    return false;
  }
  if (count > m_MaxCraftCount) Say(UITextEnum::NPC_CRAFT_MAX_COUNT_OVER);
  return count <= m_MaxCraftCount;
}
void NPCCraftInfoLinker::OnValueChangedSlider(float value) {
  currentCraftCount = ZU::Util::Truncate(value);
  SetUI();
}

// ----- what it shows -----

void NPCCraftInfoLinker::SetUI() {
  if (isInscription()) return SetInscrptionUI();
  if (m_CraftMix) SetRecipeUI(m_CraftMix->Price, m_CraftMix->Time, m_CraftMix->HeroXP);
  if (m_Extract) SetRecipeUI(m_Extract->Price, m_Extract->Time, m_Extract->HeroXP);
  // Writing the count back moves the slider after an arrow click and puts a dragged one on a whole
  // number.
  if (m_HeroID != 0) m_CountSlider->SetValue(static_cast<float>(currentCraftCount));
}
// Price, time and experience are given for one piece and multiplied here: a price of 200 at a
// count of 3 makes craftCost 600.
void NPCCraftInfoLinker::SetRecipeUI(int32_t price, int32_t seconds, int32_t heroXP) {
  craftCost = price * currentCraftCount;
  m_CraftCostButtonLinker->SetEnableAndEnoughCostType(PlayerDataFieldType::Gold, m_HeroID != 0,
                                                      craftCost);
  m_CountText->SetText(std::to_string(currentCraftCount));
  SetOffer(*m_AssignButton, ZU::Util::StringFormat(
                                Translate(m_Extract ? "Extract and use up {0:N0}" : "Make {0:N0}"),
                                currentCraftCount));
  m_TimeText->SetText(
      Util::GetFormattedTime(currentCraftCount * seconds, Constant::FormattedTimeSize));
  m_XPText->SetText(Util::ConvertToPriceMark(heroXP * currentCraftCount));
}
// The price is for one level, so no count enters it. Without a slot row the button gets a cost of
// 0 and is not enabled.
void NPCCraftInfoLinker::SetInscrptionUI() {
  if (m_InscriptionSlot) craftCost = m_InscriptionSlot->Price;
  SetOffer(*m_AssignButton, "");
  m_CraftCostButtonLinker->SetEnableAndEnoughCostType(
      PlayerDataFieldType::Gold, m_InscriptionSlot && m_IsEnableHeroLevel && m_IsEnableMaterial,
      m_InscriptionSlot ? craftCost : 0);
}

// ----- the order -----

Ref<NPCCraftInfoLinker> NPCCraftInfoLinker::SetOnClickAssginButton(
    Action<Ref<NPCCraftInfoLinker>> onClick) {
  m_OnClickAssign = std::move(onClick);
  return this;
}
// The first unmet condition is reported and ends the click, so the callback runs only after these
// checks pass.
void NPCCraftInfoLinker::OnClickAssignButton() {
  if (isInscription()) {
    if (m_TargetCraftID == 0) return Say(UITextEnum::NPC_INSCRIPTION_SELECT_SLOT_MSG);
    if (!m_IsEnableHeroLevel) return Say(UITextEnum::COMMON_NOT_ENOUGH_HERO_LEVEL);
    if (!m_IsEnableMaterial) return Say(UITextEnum::COMMON_NOT_ENOUGH_MATERIAL);
  } else if (m_HeroID == 0) {
    return Say(UITextEnum::COMMON_SELECT_HERO);
  }
  m_OnClickAssign(this);
}

}  // namespace Tarn
