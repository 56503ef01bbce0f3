/*
 * Declares the screen that holds the research rows and opens their popup. OnPressTab selects the
 * tab and fills m_SlotList, UpdateControls walks that list, and the popup answers through the
 * callback methods.
 */
#pragma once
#include <vector>

#include "town/LaboratoryListItem.h"
#include "ui/Panel.h"
#include "ui/QXScrollRect.h"
#include "ui/TabButtonGroup.h"

namespace Tarn {

class LaboratoryUpgradePopup;

// The laboratory: a tab for each group of research. One research runs at a time.
class LaboratoryPanel : public Panel {
  SCENE_CLASS(LaboratoryPanel, Panel)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override { CompleteHideAnimation(); }
  void OnPressTab(int32_t tab);
  void UpdateControls();
  void OnClickLaboratoryItem(Ref<LaboratoryListItem> item);
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void SetData(int32_t tab);
  // Gives a tab index, which is GroupID less 1; 0 also stands for no running research.
  int32_t RunningTab() const;
  void ShowLaboratoryPopup(Row<Datatable::ResearchSkill> research, UpgradeStatus state);
  void InitLaboratoryPopup(const Ref<LaboratoryUpgradePopup>& popup);
  void OnUpgradeCallBack(int32_t researchID, int32_t isCash);
  void OnInstantCompleteResearchCallBack();
  void OnCompleteResearchCallBack();
  void OnChangeTabCallBack();

  Ref<TabButtonGroup> m_TabButtons;
  Template<LaboratoryListItem> m_LaboratoryItemPreb;
  Template<LaboratoryUpgradePopup> m_LaboratoryPopupPreb;
  Ref<QXScrollRect> m_ScrollRect;
  int32_t m_SelectedTabIndex = 0;
  // The rows of the selected tab, in the order shown.
  std::vector<Ref<LaboratoryListItem>> m_SlotList;
  Ref<LaboratoryListItem> m_ShowPopupSlotItem;  // while its popup is open
  // Emptied by the popup's hide action, so it can be tested to see whether one is open.
  Ref<LaboratoryUpgradePopup> m_LaboratoryUpgradePopup;
};

}  // namespace Tarn
