/*
 * Shows what an item is: its slot, its name in the tier colour, how many the account owns, its
 * equip level and its stat bonuses. ItemInfoPopup looks up the row from the id in its arguments
 * and passes it to QuickItemInfoLinker, which keeps it and writes the controls. SetTierName is a
 * free function because other popups colour names the same way.
 */
#include "cores/ItemInfoPopup.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "data/character/StatLookup.h"
#include "data/types/StatTypes.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(QuickItemInfoLinker, FIELDS(m_ItemSlot, m_Txt_ItemName, m_Txt_ItemNumber,
                                       m_Txt_ItemEquipLevel, m_Txt_ItemDescription))
SCENE_DATA(ItemInfoPopup, FIELDS(m_ItemInfoLinker), HANDLERS(OnClickCloseButton),
           LABEL(OnClickCloseButton, COMMON_CLOSE))

void SetTierName(const Ref<QXText>& text, const Datatable::ItemBase& item) {
  text->SetText(item.Name());
  // White is set first so that a reused text loses the colour of the item shown before when the
  // new tier is outside 1 to 6. Within that range tier 1 maps to Rank1 and tier 4 to Rank1 + 3.
  text->SetColor(Color(1));
  if (item.Tier >= 1 && item.Tier <= 6)
    QXExtensions::SetGameColor(text, To<ColorType>(ToInt(ColorType::Rank1) + item.Tier - 1));
}

void QuickItemInfoLinker::SetItemInfo(Row<Datatable::ItemBase> item) {
  m_MyItemBase = item;
  Update_();
}

void QuickItemInfoLinker::Update_() {
  // Reads the stored row directly, so SetItemInfo must have supplied a valid one first.
  const int32_t id = m_MyItemBase->ID;
  m_ItemSlot->SetItem(id, 0);
  SetTierName(m_Txt_ItemName, *m_MyItemBase);
  m_Txt_ItemNumber->SetText(Datatable::GetUIText(UITextEnum::ITEM_POSSESS,
                                                 AccountDataStore::instance()->GetItemCount(id)));
  m_Txt_ItemDescription->SetText(GetItemDescription());
  m_Txt_ItemEquipLevel->SetText(
      Datatable::GetUIText(UITextEnum::ITEM_EQUIPLEVEL, m_MyItemBase->Level));
}

std::string QuickItemInfoLinker::GetItemDescription() const {
  const auto& item = *m_MyItemBase;
  std::string text;
  // Adds a line for parent and child stats and skips slots of other types, so these leave no blank
  // lines. A value of 12 is written as the stat's name followed by a cyan +12.
  const auto add = [&text](int32_t type, int32_t id, int32_t val) {
    if (type == STAT_TYPE::PARENT_STAT || type == STAT_TYPE::CHILD_STAT)
      text += ZU::Util::StringFormat("{0} <color=cyan>+{1}</color>\n",
                                     Datatable::GetStatNameString(type, id).value_or(""), val);
  };
  add(item.Stat_0_Type, item.Stat_0_ID, item.Stat_0_Val);
  add(item.Stat_1_Type, item.Stat_1_ID, item.Stat_1_Val);
  add(item.Stat_2_Type, item.Stat_2_ID, item.Stat_2_Val);
  add(item.Stat_3_Type, item.Stat_3_ID, item.Stat_3_Val);
  add(item.Stat_4_Type, item.Stat_4_ID, item.Stat_4_Val);
  add(item.Stat_5_Type, item.Stat_5_ID, item.Stat_5_Val);
  return text;
}

void ItemInfoPopup::Show(const Args& values) {
  Super::Show(values);
  m_ItemInfoLinker->SetItemInfo(Datatable::dtItemBase[values.at(0).As<int32_t>()]);
  CompleteShowAnimation();
}
}  // namespace Tarn
