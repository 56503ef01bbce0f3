/*
 * Fills a hero's inscription slots and handles touches on them, in one of two modes set by InitUI.
 * On the hero's page a touch opens a popup for an active slot or a tooltip for an empty one. At
 * the NPC it copies the slot's values into the page's public fields and calls the stored callback,
 * which reads them from there. In that mode the callback must be set before a slot is touched.
 */
#include "heroes/UICharacterInscriptionHandler.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "explore/NPCCraftInscriptionItem.h"
#include "heroes/HeroListItem.h"
#include "heroes/InscriptionInfoPopup.h"
#include "records/TarnHeroData.h"
#include "ui/GlobalPopupManager.h"

namespace Tarn {

SCENE_DATA(UICharacterInscriptionHandler,
           FIELDS(m_InscriptionItems, m_InscriptionInfoPopupPrefab, m_EmptyTooltipItem))

void UICharacterInscriptionHandler::SetData(const Ref<HeroListItem>& item) {
  InitUI(item->GetHeroData(), false);
}
Ref<UICharacterInscriptionHandler> UICharacterInscriptionHandler::ShowNpcInscription(int32_t id) {
  InitUI(AccountDataStore::instance()->GetHeroData(id), true);
  return this;
}
Ref<UICharacterInscriptionHandler> UICharacterInscriptionHandler::SetOnClickSlot(
    OnSlot onClickSlot) {
  // Stored first, because SelectFirstSlot acts as a touch and so calls it at once.
  m_OnClickSlot = std::move(onClickSlot);
  SelectFirstSlot();
  return this;
}

void UICharacterInscriptionHandler::OpenForNPC(int32_t id,
                                               Action<const InscriptionSelection&> onSelect) {
  // ShowNpcInscription has to run first: it turns on the NPC mode and fills the slots from which
  // SetOnClickSlot then picks one.
  ShowNpcInscription(id)->SetOnClickSlot(
      Bound(this, [onSelect](const Ref<UICharacterInscriptionHandler>& page) {
        onSelect({page->idHero, page->idInscriptionData, page->idInscriptionSlot, page->targetLevel,
                  page->enchant});
      }));
}

void UICharacterInscriptionHandler::InitUI(const Rec<TarnHeroData>& heroData, bool isNPCCraft) {
  m_EmptyTooltipItem->Hide();
  m_IsNPCCraft = isNPCCraft;
  idHero = heroData->idHero;
  // Without this, a slot chosen for the previous hero would make the first touch on the same index
  // look like a repeat, and the NPC would not be told of the new hero.
  m_SelectInscriptionItem = {};
  for (size_t i = 0; i < m_InscriptionItems.size(); ++i)
    m_InscriptionItems[i]
        ->SetData(heroData, static_cast<int32_t>(i), isNPCCraft)
        ->SetOnClickThisButton({this, &UICharacterInscriptionHandler::OnClickInscriptionItem});
}

// Takes the first slot that isn't locked. If all are locked, nothing is selected and the callback
// isn't called.
void UICharacterInscriptionHandler::SelectFirstSlot() {
  for (const auto& item : m_InscriptionItems)
    if (item->inscriptionType != InscriptionType::Lock) return item->OnClickThisButton();
}

void UICharacterInscriptionHandler::OnClickInscriptionItem(Ref<NPCCraftInscriptionItem> item) {
  if (m_SelectInscriptionItem) {
    // At the NPC a second touch on the selected slot changes nothing. On the hero's page it goes
    // on, so the popup or tooltip can be opened again.
    if (m_IsNPCCraft && m_SelectInscriptionItem->slotIndex == item->slotIndex) return;
    m_SelectInscriptionItem->SetSelect(false);
  }
  m_SelectInscriptionItem = item;
  item->SetSelect(true);
  idInscriptionData = item->idInscriptionData;
  idInscriptionSlot = item->idInscriptionSlot;
  targetLevel = item->targetLevel;
  enchant = item->enchant;
  m_SlotIndex = item->slotIndex;
  if (m_IsNPCCraft) return m_OnClickSlot(this);

  if (item->inscriptionType == InscriptionType::Empty) {
    Say(UITextEnum::NPC_INSCRIPTION_EMPTY_FIND_NPC_NOTI_MESSAGE);
    m_EmptyTooltipItem->ShowTooltip(idInscriptionData, m_SlotIndex);
  } else if (item->inscriptionType == InscriptionType::Active) {
    const auto hero = AccountDataStore::instance()->heroes.Get(idHero);
    // The item may show an active slot that the account's record doesn't hold; the popup is opened
    // only if the hero and the slot are both found.
    if (!hero || !hero->inscription.contains(m_SlotIndex)) return;
    GlobalPopupManager::Inst()
        ->ShowPopup(m_InscriptionInfoPopupPrefab, {idHero, m_SlotIndex})
        ->SetOnChangeEnchant({this, &UICharacterInscriptionHandler::OnChangeEnchant});
  }
}

void UICharacterInscriptionHandler::OnChangeEnchant() {
  // Fills the slots anew from the account, which also drops the selection.
  InitUI(AccountDataStore::instance()->GetHeroData(idHero), m_IsNPCCraft);
}

}  // namespace Tarn
