/*
 * Shows the materials chosen for an enchantment and the bonus rate of a core. The material list
 * keeps no ids of its own: the rows in the scroll rect are its record, and the counter is read
 * from them. Show fills it, AddMaterialCore and RemoveMaterialCore then follow the owner's choice
 * one core at a time, and a touch on a row is only passed on to the owner.
 */
#include "cores/CoreEnchantViews.h"

#include "account/AccountDataStore.h"
#include "cores/CoreListItem.h"
#include "data/SettingData.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "records/TarnCoreData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(CoreEnchantMaterialInfoItem,
           FIELDS(m_ScrollRect, m_MaterialCoreCountText, m_CoreListItemPrefab),
           KIND(m_ScrollRect.m_LayoutGroup, GridLayout),
           SET(m_ScrollRect.m_LayoutGroup.cellSize, {150, 150}), HANDLERS(OnClickCloseButton),
           OFF(self), LABEL(OnClickCloseButton, COMMON_CLOSE),
           HEADING(m_MaterialCoreCountText, CORE_MATERIAL))
SCENE_DATA(CoreEnchantRateInfoItem, FIELDS(m_CurrentBonusRateText, m_BonusGauge),
           HEADING(m_CurrentBonusRateText, CORE_ENCHANT_BONUS_RATE))

using View = CoreEnchantMaterialInfoItem::View;

void ShowMaterialCount(const Ref<QXText>& text, int32_t count) {
  // The colour changes as soon as the limit is reached: with a maximum of 5, a count of 4 is
  // Normal and 5 is Warning.
  const int32_t most = Datatable::settingData->CoreMaxEnchantMaterial;
  text->SetText(ZU::Util::StringFormat("{0} / {1}", count, most));
  text->SetColorType(count < most ? ColorType::Normal : ColorType::Warning);
}

// ----- CoreEnchantMaterialInfoItem -----

View CoreEnchantMaterialInfoItem::Show(int32_t idBaseCore, const CoreIds& materialCores) {
  object()->SetActive(true);
  m_ScrollRect->Clear();
  for (const int32_t id : *materialCores) AddRow(idBaseCore, id);
  UpdateCountText();
  return this;
}
View CoreEnchantMaterialInfoItem::Hide() {
  // Keeps a second Hide from telling the owner twice. The object is off before m_OnHide runs, so a
  // callback that calls Hide again ends here.
  if (!object()->active()) return this;
  m_ScrollRect->Clear();
  object()->SetActive(false);
  m_OnHide();
  return this;
}

void CoreEnchantMaterialInfoItem::AddRow(int32_t idBaseCore, int32_t idMaterialCore) {
  const auto row = m_ScrollRect->GetReuseItem(m_CoreListItemPrefab);
  // A core that gets no row is missing from the counter too, which goes by rows.
  if (!row) return;
  row->SetData(AccountDataStore::instance()->GetCoreData(idMaterialCore),
               CoreListType::CoreEnchantMaterial, idBaseCore);
  // The rows call this item's methods and not the stored actions, so an action set later also
  // holds for rows that are already there.
  row->SetOnClickItem({this, &CoreEnchantMaterialInfoItem::OnClickCoreListItem})
      ->SetOnLongClickItem({this, &CoreEnchantMaterialInfoItem::OnLongClickCoreListItem});
}
void CoreEnchantMaterialInfoItem::UpdateCountText() {
  ShowMaterialCount(m_MaterialCoreCountText, m_ScrollRect->count());
}
View CoreEnchantMaterialInfoItem::AddMaterialCore(int32_t idBaseCore, int32_t idMaterialCore) {
  if (!object()->active()) return this;
  AddRow(idBaseCore, idMaterialCore);
  UpdateCountText();
  return this;
}
View CoreEnchantMaterialInfoItem::RemoveMaterialCore(int32_t materialCore) {
  if (!object()->active()) return this;
  for (int32_t i = 0; i < m_ScrollRect->count(); ++i) {
    const auto row = m_ScrollRect->Item(i).As<CoreListItem>();
    if (!row->Core() || row->Core()->idCore != materialCore) continue;
    // The loop must end after this, as a removal changes the row count and the indexes it runs on.
    m_ScrollRect->Remove(row);
    break;
  }
  UpdateCountText();
  // Giving up the last material closes the panel, and m_OnHide runs just as it does for the close
  // button.
  return m_ScrollRect->count() == 0 ? Hide() : this;
}

View CoreEnchantMaterialInfoItem::SetOnHide(Action<> onHide) {
  m_OnHide = std::move(onHide);
  return this;
}
View CoreEnchantMaterialInfoItem::SetOnClickCoreListItem(Action<Ref<CoreListItem>> onClick) {
  m_OnClickCoreListItem = std::move(onClick);
  return this;
}
View CoreEnchantMaterialInfoItem::SetOnLongClickCoreListItem(
    Action<Ref<CoreListItem>> onLongClick) {
  m_OnLongClickCoreListItem = std::move(onLongClick);
  return this;
}

// ----- CoreEnchantRateInfoItem -----

void CoreEnchantRateInfoItem::SetData(const TarnCoreData& coreData) {
  m_CurrentBonusRateText->SetText(coreData.enchantBonusRateString() + "%");
  m_BonusGauge->SetFillAmount(coreData.enchantBonusRate);
}

}  // namespace Tarn
