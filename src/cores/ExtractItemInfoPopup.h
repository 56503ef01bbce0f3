/*
 * Declares a popup that takes an extraction id as its first argument, passes it from Show to a
 * private step that fills the controls, and closes through its click handler.
 */
#pragma once
#include "engine/Template.h"
#include "ui/PopupUI.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"

namespace Tarn {

class NPCCraftExtractInfoPopupListItem;
class RewardItemSlotItem;

// What may come out of an extraction: {int32_t idExtract}.
class ExtractItemInfoPopup : public PopupUI {
  SCENE_CLASS(ExtractItemInfoPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void OnClickHide() { HideNoArgument(); }

 private:
  void ShowPopup(int32_t idExtract);

  Ref<RewardItemSlotItem> m_TargetItem;
  Ref<QXText> m_NameText, m_DescText;
  Ref<QXScrollRect> m_ScrollView;
  Template<NPCCraftExtractInfoPopupListItem> m_NPCCraftExtractItemListItemPrefab;
};

}  // namespace Tarn
