/*
 * Fills a popup with one extraction: its source item at the top, and below it a row for each item
 * found in its product groups. Show reads the extraction id from the arguments and passes it to
 * ShowPopup, which resolves the table rows and rebuilds the list.
 */
#include "cores/ExtractItemInfoPopup.h"

#include "cores/ItemInfoPopup.h"
#include "data/items/CraftLookup.h"
#include "data/items/CraftTables.h"
#include "engine/SceneData.h"
#include "explore/NPCCraftListLinker.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ExtractItemInfoPopup,
           FIELDS(m_TargetItem, m_NameText, m_DescText, m_ScrollView,
                  m_NPCCraftExtractItemListItemPrefab),
           HANDLERS(OnClickHide), LABEL(OnClickHide, COMMON_CLOSE))

void ExtractItemInfoPopup::Show(const Args& values) {
  Super::Show(values);
  ShowPopup(values.at(0).As<int32_t>());
  CompleteShowAnimation();
}
void ExtractItemInfoPopup::ShowPopup(int32_t idExtract) {
  const auto extract = Datatable::dtCraftExtract[idExtract];
  const auto source = extract ? Datatable::dtItemBase[extract->SourceItemID] : nullptr;
  // With an unknown extraction or source item the old content stays as it was, and Show still
  // completes its animation.
  if (!source) return;
  SetTierName(m_NameText, *source);
  m_TargetItem->SetItem(source->ID, 0);
  m_ScrollView->Clear();
  for (int32_t group :
       {extract->Product_0_GroupID, extract->Product_1_GroupID, extract->Product_2_GroupID}) {
    const auto items = Datatable::dtCraftItemGroupByGroupID->find(group);
    // A group id without an entry adds no rows, and the remaining groups are still listed.
    if (items == Datatable::dtCraftItemGroupByGroupID->end()) continue;
    for (int32_t idItem : items->second)
      if (auto row = m_ScrollView->GetReuseItem(m_NPCCraftExtractItemListItemPrefab))
        row->SetData(idItem);
  }
  m_ScrollView->ScrollToFirst();
}

}  // namespace Tarn
