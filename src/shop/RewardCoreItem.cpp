/*
 * Shows a core as a reward by placing a core list cell inside the reward cell. One SetCore takes a
 * core from the account's data, the other describes it by table ID, rank and evo. The gray scale
 * and effect calls are passed on to the inner cell.
 */
#include "shop/RewardCoreItem.h"

#include "account/AccountDataStore.h"
#include "cores/CoreListItem.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "records/TarnCoreData.h"

namespace Tarn {

SCENE_DATA(RewardCoreItem, FIELDS(m_CoreListItemParentTransform, m_CountText, m_CoreListItemPrefab))

Ref<CoreListItem> RewardCoreItem::Cell() {
  return Util::MakeItem(m_CoreListItemPrefab, m_CoreListItemParentTransform, m_CoreListItem);
}

void RewardCoreItem::SetCore(int32_t idCore, int32_t count) {
  // Clears the item ID that an earlier use of this cell may have left, since this core is found by
  // its account ID.
  idItem = 0;
  Cell()->SetData(AccountDataStore::instance()->GetCoreData(idCore), CoreListType::Normal);
  m_CountText->SetText(CountText(count));
}
void RewardCoreItem::SetCore(int32_t idDTCore, int32_t rank, int32_t evo, int32_t id,
                             int32_t count) {
  idItem = id;
  Cell()->SetData(idDTCore, rank, evo, id);
  m_CountText->SetText(CountText(count));
}

void RewardCoreItem::SetGrayScale(bool isGrayScale) {
  // Does nothing while there is no inner cell, and the request isn't remembered. Call SetCore
  // first; the same goes for the two effect methods below.
  if (m_CoreListItem) m_CoreListItem->SetGrayScale(isGrayScale);
}
void RewardCoreItem::ShowRankEffect(bool isShow) {
  if (m_CoreListItem) m_CoreListItem->ShowRnakEffectObject(isShow);
}
void RewardCoreItem::ShowBonusEffect(bool isShow) {
  if (m_CoreListItem) m_CoreListItem->ShowBonusEffectObject(isShow);
}

}  // namespace Tarn
