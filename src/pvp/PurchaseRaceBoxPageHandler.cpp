/*
 * Lists the account's race-battle chests, a row for each slot in the store. Each row receives
 * Refresh as its callback, so a change in one slot redraws the whole list and then tells whoever
 * opened the page.
 */
#include "pvp/PurchaseRaceBoxPageHandler.h"

#include "account/AccountDataStore.h"
#include "data/character/CharacterLookup.h"
#include "engine/SceneData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(PurchaseRaceBoxPageHandler, FIELDS(m_Rect_ScrollView, m_PurchaseRaceBoxItemPrefab),
           CHILD(Dialog, PurchaseRaceDialogItem), KIND(m_Rect_ScrollView.m_LayoutGroup, RowLayout))
SCENE_DATA(PurchaseRaceDialogItem, FIELDS(m_NameText, m_DialogText),
           LABEL(m_DialogText, PURCHASE_RACE_NPC_DIALOG))

void PurchaseRaceBoxPageHandler::Open(Action<> onChangeTab) {
  m_OnChangeTab = std::move(onChangeTab);
  object()->SetActive(true);  // a list takes rows only while it is shown
  UpdateList();
}

void PurchaseRaceBoxPageHandler::UpdateList() {
  m_Rect_ScrollView->Clear();
  const auto count = static_cast<int32_t>(AccountDataStore::instance()->raceBattleChest.size());
  // The loop index is the slot id, so four records give the slots 0 to 3.
  for (int32_t i = 0; i < count; ++i)
    m_Rect_ScrollView->GetReuseItem(m_PurchaseRaceBoxItemPrefab)
        ->SetData(i, {this, &PurchaseRaceBoxPageHandler::Refresh});
}
void PurchaseRaceBoxPageHandler::Refresh() {
  // All rows are redrawn, because starting or finishing one chest changes which buttons the others
  // offer.
  UpdateList();
  m_OnChangeTab();
}

void PurchaseRaceDialogItem::OnCreated() { m_NameText->SetText(Datatable::GetNPCName(ID_NPC)); }

}  // namespace Tarn
