#pragma once
#include "cores/CoreInfoForPopupItem.h"
#include "heroes/UICharacterSubPageHandler.h"

namespace Tarn {

// The core page's first tab: the core that was touched in the list.
class UICoreInfoSubPageHandler : public UICharacterSubPageHandler {
  SCENE_CLASS(UICoreInfoSubPageHandler, UICharacterSubPageHandler)
 public:
  void OnClickCoreItem(const Ref<CoreList>& list, const Ref<CoreListItem>& item) override;
  void OnDisabled() override;

 private:
  void ClickAgain(const Ref<CoreList>& list, int32_t index);
  void HideWithoutCores(const Ref<CoreList>& list);

  Template<CoreInfoForPopupItem> m_InfoItemPrefab;
  Ref<CoreInfoForPopupItem> m_CoreInfoItem;
  int32_t m_IdSelectCore = 0;
};

}  // namespace Tarn
