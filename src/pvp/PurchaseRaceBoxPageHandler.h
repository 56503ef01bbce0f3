#pragma once
#include "pvp/PurchaseRaceBoxItem.h"
#include "ui/QXScrollRect.h"

namespace Tarn {

// The shop's page of race-battle chests, which it shows in place of its list.
class PurchaseRaceBoxPageHandler : public Component {
  SCENE_CLASS(PurchaseRaceBoxPageHandler, Component)
 public:
  void Open(Action<> onChangeTab);  // the badges of the tabs may have changed

 private:
  void UpdateList();
  void Refresh();

  Ref<QXScrollRect> m_Rect_ScrollView;
  Template<PurchaseRaceBoxItem> m_PurchaseRaceBoxItemPrefab;
  Action<> m_OnChangeTab;
};

// Who keeps the chests.
class PurchaseRaceDialogItem : public QXScrollRectItem {
  SCENE_CLASS(PurchaseRaceDialogItem, QXScrollRectItem)
 public:
  static constexpr int32_t ID_NPC = 901;
  void OnCreated() override;

 private:
  Ref<QXText> m_NameText, m_DialogText;
};

}  // namespace Tarn
