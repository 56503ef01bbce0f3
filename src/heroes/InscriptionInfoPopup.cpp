/*
 * Shows one inscription of a hero and lets the player enchant or reset it. ShowPopup reads the
 * state from the account store and is run again after each change. An enchantment ends when two
 * things have come, the request's success and the event with the result; CheckEnchantAll counts
 * them and the second opens the result display. From there control goes through OnEndResult, with
 * a star effect on success, to EnchatEndInitUI, which refreshes the popup and lets input through
 * again. A reset takes a shorter path, from a confirmation and a request straight to ReInitUI.
 */
#include "heroes/InscriptionInfoPopup.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameRules.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/character/EquipmentLookup.h"
#include "data/items/ItemTables.h"
#include "engine/SceneData.h"
#include "records/TarnHeroData.h"
#include "server/HeroRequests.h"
#include "server/QXRequest.h"
#include "server/TarnHandler.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/InputBlocker.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(InscriptionInfoPopup,
           FIELDS(m_NameText, m_LevelText, m_EnchantStarImageObject, m_EnchantTextObject,
                  m_IconRawImage, m_StatText, m_MileageGauge, m_EnchantPaperSlotItem,
                  m_EnchantPaperNameText, m_EnchantClearButton, m_GrayScaleGroup,
                  m_EnchantStarEffect, m_EnchantResultParentTransform, m_EnchantResultPrefab,
                  m_TooltipItem),
           IN(m_EnchantStarImageObject, m_EnchantStarImages),
           IN(m_EnchantTextObject, m_EnchantStartText), SET(m_EnchantStarImages, 5),
           LABEL(m_EnchantStarImages, "★"), OFF(m_EnchantResultParentTransform),
           SET(m_EnchantStarEffect.m_EffectPrefab, {"HeroEffect"}),
           HANDLERS(OnClickDoEnchant, OnClickTooltip, OnClickHide),
           ON(m_GrayScaleGroup, OnClickDoEnchant), BIND(m_EnchantClearButton, OnClickResetEnchant),
           LABEL(OnClickDoEnchant, NPC_INSCRIPTION_ENCHANT_BUTTON),
           LABEL(OnClickTooltip, BASE_NAVIGATION_BUTTON_TYPE_INFO),
           LABEL(m_EnchantClearButton, CORE_LIST_EDIT_INIT), LABEL(OnClickHide, COMMON_CLOSE),
           HEADING(m_MileageGauge, NPC_INSCRIPTION_MILEAGE),
           HEADING(m_TooltipItem, "Its next level, written in the areas:"), PAYS(OnClickDoEnchant))

static constexpr int32_t kSpellScroll = 101;

using Datatable::GetUIText;

void InscriptionInfoPopup::Show(const Args& values) {
  // Without both the hero's id and the slot the popup does not open at all.
  if (values.size() < 2) return;
  Super::Show(values);
  ShowPopup(values[0].As<int32_t>(), values[1].As<int32_t>());
  CompleteShowAnimation();
}
void InscriptionInfoPopup::Hide(const Args& values) {
  m_TooltipItem->Hide();
  CompleteHideAnimation();
}

void InscriptionInfoPopup::ShowPopup(int32_t idHero, int32_t slotIndex) {
  const auto store = AccountDataStore::instance();
  const auto hero = store->heroes.Get(idHero);
  const auto inscription = hero ? hero->inscription.Get(slotIndex) : nullptr;
  // When the hero or the inscription is gone, the popup keeps its former contents and fields.
  if (!inscription) return;
  m_IdHero = idHero;
  m_SlotIndex = slotIndex;
  m_InscriptionData = inscription;
  m_EchantEndCount = 0;

  const int32_t scrolls = store->GetItemCount(kSpellScroll);
  m_EnchantPaperSlotItem->SetItemForGrayMask(kSpellScroll, scrolls);
  const auto scroll = Datatable::dtItemBase[kSpellScroll];
  m_EnchantPaperNameText->SetText(scroll ? scroll->Name() : "");
  m_EnchantResultParentTransform->SetActive(false);
  m_EnchantStarEffect->Stop();

  m_NameText->SetText(Datatable::GetInscriptionName(inscription->idInscription));
  m_LevelText->SetText(GetUIText(UITextEnum::COMMON_LEVEL_NOSIZE, inscription->level));
  m_IconRawImage->AsyncLoadTexture(inscription->iconName());
  EnchantUIInit(inscription->enchant);
  // Mileage runs to 100 and the gauge to 1, so 40 gives 0.4. Without the cast, integer division
  // would give 0 for it.
  m_MileageGauge->SetFillAmount(static_cast<float>(inscription->mileage) / 100);
  SetStatText();
  m_EnchantClearButton->SetActive(inscription->enchant > 0);
  m_IsEnoughSpellscroll = scrolls > 0;
  // The limit grows with the level: if the setting were 3, an inscription of level 2 would be full
  // at 6.
  m_IsEnchantMax = inscription->enchant >=
                   inscription->level * Datatable::settingData->InscriptionEnchantMaxPerLv;
  // Greyed out, the button still leads to OnClickDoEnchant, which tells the player the reason.
  m_GrayScaleGroup->SetActive(m_IsEnchantMax || !m_IsEnoughSpellscroll);
}

void InscriptionInfoPopup::EnchantUIInit(int32_t enchant) {
  const auto count = static_cast<size_t>(std::max(enchant, 0));
  // With five images, an enchant of 3 lights three stars, while 7 hides the stars and shows the
  // number. A negative value is counted as 0 above, since the cast to an unsigned type would make
  // it huge.
  const bool isNumber = count > m_EnchantStarImages.size();
  m_EnchantStarImageObject->SetActive(!isNumber);
  m_EnchantTextObject->SetActive(isNumber);
  m_EnchantStartText->SetText(std::to_string(enchant));
  for (size_t i = 0; i < m_EnchantStarImages.size(); ++i)
    m_EnchantStarImages[i]->object()->SetActive(i < count);
}

void InscriptionInfoPopup::SetStatText() {
  m_StatText->SetText(ZU::Util::StringFormat(
      "<color=#AAE6E6FF>{0}</color>\n{1}\n\n<color=#AAE6E6FF>{2}</color>\n{3}",
      GetUIText(UITextEnum::NPC_INSCRIPTION_ENCHANT_MAIN_STAT_TITLE),
      m_InscriptionData->mainStatString().value_or(""),
      GetUIText(UITextEnum::NPC_INSCRIPTION_ENCHANT_BONUS_STAT_TITLE),
      m_InscriptionData->subStatString()));
}

// ----- enchanting -----

void InscriptionInfoPopup::OnClickDoEnchant() {
  if (m_IsEnchantMax) return Say(UITextEnum::NPC_INSCRIPTION_ENCHANT_COUNT_MAX);
  if (!m_IsEnoughSpellscroll) return Say(UITextEnum::NPC_INSCRIPTION_NOT_ENOUGH_SPELLSCROLL);
  const Action<bool> listener{this, &InscriptionInfoPopup::OnReceiveEnchantResult};
  // Listening starts before the request is made, because the result's event may come ahead of the
  // reply.
  TarnHandler::onInscriptionEnchantEndDelegate.Add(listener);
  const auto request = TarnHandler::doInscriptionEnchant(m_IdHero, m_SlotIndex);
  request->SetSuccessAction(Bound(this, [this] {
    // Input stays blocked from here until EnchatEndInitUI, so the player can't start another
    // enchantment while this one is being shown.
    InputBlocker::SetBlock(this);
    CheckEnchantAll();
  }));
  request->SetFailureAction(Bound(this, [this, listener](const std::string& error) {
    TarnHandler::onInscriptionEnchantEndDelegate.Remove(listener);
    // An event that came before the failure has already been counted. Left at 1, the count would
    // make the next attempt end after its first signal.
    m_EchantEndCount = 0;
    TarnHandler::DefaultRequestFailure(error);
  }));
}

void InscriptionInfoPopup::OnReceiveEnchantResult(bool isSuccess) {
  m_IsFailEnchant = !isSuccess;
  // The listener serves one attempt. If it stayed, the next event would be counted twice and end
  // the wait before the reply.
  TarnHandler::onInscriptionEnchantEndDelegate.Remove(
      this, &InscriptionInfoPopup::OnReceiveEnchantResult);
  CheckEnchantAll();
}

void InscriptionInfoPopup::CheckEnchantAll() {
  // The first signal just raises the count to 1; the second, whichever it is, makes it 2 and goes
  // on.
  if (++m_EchantEndCount != 2) return;
  m_EnchantResultParentTransform->SetActive(true);
  // The result display is copied from its template once and used again for later attempts.
  if (!m_NPCInscriptionEnchantResult)
    m_NPCInscriptionEnchantResult = MakeCopy(m_EnchantResultPrefab, m_EnchantResultParentTransform);
  m_NPCInscriptionEnchantResult->Show(m_IsFailEnchant, {this, &InscriptionInfoPopup::OnEndResult});
}

void InscriptionInfoPopup::OnEndResult() {
  // A failed attempt gained no star, so the effect is skipped and the popup refreshes at once.
  if (m_IsFailEnchant) return EnchatEndInitUI();
  const auto stars = m_EnchantStarImages.size();
  // At least 1, so that the index below can't drop under zero. An enchant of 3 puts the effect on
  // image 2, and one of 7 puts it on the number.
  const auto enchant = static_cast<size_t>(std::max(m_InscriptionData->enchant, 1));
  const Ref<SceneObject> place =
      enchant > stars ? m_EnchantTextObject : m_EnchantStarImages[enchant - 1]->object();
  m_EnchantStarEffect->object()->SetPosition(place->position());
  m_EnchantStarEffect->SetOnCompleteAction(nullptr);
  m_EnchantStarEffect->SetOnCompleteAction({this, &InscriptionInfoPopup::EnchatEndInitUI});
  m_EnchantStarEffect->Play();
}

void InscriptionInfoPopup::EnchatEndInitUI() {
  m_EnchantResultParentTransform->SetActive(false);
  ReInitUI();
  // ShowPopup clears the count too, but not when it returns early for a missing inscription.
  m_EchantEndCount = 0;
  // Input comes back last, once the popup shows the new state, so a click can't act on the old
  // one.
  InputBlocker::ResetBlock(this);
}

void InscriptionInfoPopup::ReInitUI() {
  // The owner is told first, then the popup reads the store afresh.
  m_OnChangeSlotEnchant();
  ShowPopup(m_IdHero, m_SlotIndex);
}

void InscriptionInfoPopup::OnClickResetEnchant() {
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(UITextEnum::NPC_INSCRIPTION_ENCHANT_CLEAR_NOTICE)
      ->SetClickOKButtonAction(Bound(this, [this] {
        TarnHandler::doResetInscriptionEnchant(m_IdHero, m_SlotIndex)
            ->SetSuccessAction({this, &InscriptionInfoPopup::ReInitUI});
      }));
}

void InscriptionInfoPopup::OnClickTooltip() {
  // The tooltip previews the level after the current one; at the highest level the click does
  // nothing.
  const int32_t next = m_InscriptionData->level + 1;
  if (!Util::CheckInscriptionMaxLv(next))
    m_TooltipItem->ShowTooltip(m_InscriptionData->idInscription, m_SlotIndex, next);
}

}  // namespace Tarn
