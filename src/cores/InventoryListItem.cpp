/*
 * Draws one item cell with its icon, caption, count and a frame picked by the item's quality.
 * SetData fills the cell from an item id and a count, and leaves the count text to ShowCount,
 * which the inventory's detail page shares.
 */
#include "cores/InventoryListItem.h"

#include "data/GameLabels.h"
#include "data/SettingData.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "ui/LookupBehaviours.h"
#include "ui/QXButton.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(InventoryListItem,
           FIELDS(m_ItemIconImage, m_ItemFrameImage, m_TextItemCount, m_SelectedFrameObj,
                  m_EquipedObj),
           WITH(m_ItemIconImage, QXButton), BIND(m_ItemIconImage, OnClickItem),
           WITH(m_ItemFrameImage, QualitySpriteBehaviour), OFF(m_SelectedFrameObj, m_EquipedObj),
           SET(self.rect, "topleft 150x150"), HEADING(m_TextItemCount, "x"))

void InventoryListItem::SetData(int32_t idItemBase, int32_t count) {
  m_ItemBase = Datatable::dtItemBase[idItemBase];
  m_ItemIconImage->AsyncLoadTexture(m_ItemBase->Icon);
  SetCaption(*m_ItemIconImage, m_ItemBase->Name());
  ShowCount(m_TextItemCount, count, m_OriginalCountColor);
  m_ItemFrameImage->SetSprite(m_ItemFrameImage->object()->Get<QualitySpriteBehaviour>()->GetSprite(
      To<Qualities>(m_ItemBase->Quality)));
}
void InventoryListItem::SetMarker(int32_t marker) {
  m_ItemIconImage->object()->Get<QXButton>()->SetMarker(marker);
}

void InventoryListItem::ShowCount(const Ref<QXText>& text, int32_t count, Color normalColor) {
  text->SetText(Util::ConvertToPriceMark(count));
  // The normal colour goes first because the same text is written again and again: without it, a
  // warning would outlast a drop in the count. Reaching the limit is enough to warn, so with a
  // limit of 100, 100 warns and 99 does not.
  text->SetColor(normalColor);
  if (count >= Datatable::settingData->LimitNumPerItem)
    QXExtensions::SetGameColor(text, ColorType::Warning);
}

}  // namespace Tarn
