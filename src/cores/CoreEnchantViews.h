#pragma once
#include "cores/CorePageTypes.h"
#include "engine/Template.h"
#include "framework/Record.h"
#include "ui/QXGauge.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"

namespace Tarn {

class CoreListItem;
struct TarnCoreData;

// The chosen materials of an enchantment, over the list of cores. A touch on one gives it up.
class CoreEnchantMaterialInfoItem : public Component {
  SCENE_CLASS(CoreEnchantMaterialInfoItem, Component)
 public:
  using View = Ref<CoreEnchantMaterialInfoItem>;

  View Show(int32_t idBaseCore, const CoreIds& materialCores);
  View Hide();
  // These do nothing while it is hidden. Without materials it hides.
  View AddMaterialCore(int32_t idBaseCore, int32_t idMaterialCore);
  View RemoveMaterialCore(int32_t materialCore);
  // Each replaces the one before.
  View SetOnHide(Action<> onHide);
  View SetOnClickCoreListItem(Action<Ref<CoreListItem>> onClick);
  View SetOnLongClickCoreListItem(Action<Ref<CoreListItem>> onLongClick);
  void OnClickCloseButton() { Hide(); }

 private:
  void AddRow(int32_t idBaseCore, int32_t idMaterialCore);
  void UpdateCountText();
  // The owner gives the material up, which removes the row.
  void OnClickCoreListItem(Ref<CoreListItem> item) { m_OnClickCoreListItem(item); }
  void OnLongClickCoreListItem(Ref<CoreListItem> item) { m_OnLongClickCoreListItem(item); }

  Ref<QXScrollRect> m_ScrollRect;
  Ref<QXText> m_MaterialCoreCountText;
  Template<CoreListItem> m_CoreListItemPrefab;
  Action<> m_OnHide;
  Action<Ref<CoreListItem>> m_OnClickCoreListItem, m_OnLongClickCoreListItem;
};

// What failures have added to the chances of a core.
class CoreEnchantRateInfoItem : public Component {
  SCENE_CLASS(CoreEnchantRateInfoItem, Component)
 public:
  void SetData(const TarnCoreData& coreData);

 private:
  Ref<QXText> m_CurrentBonusRateText;
  Ref<QXGauge> m_BonusGauge;
};

// "3 / 5", red when there is no room for more.
void ShowMaterialCount(const Ref<QXText>& text, int32_t count);

}  // namespace Tarn
