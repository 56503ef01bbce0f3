#pragma once
#include "cores/UICoreDetailPageHandler.h"
#include "ui/Panel.h"

namespace Tarn {

// The screen of the account's cores. May be opened with a tab (CoreDetailPageSubTabType) and the id
// of a core to work on there.
class CoreDetailPanel : public Panel {
  SCENE_CLASS(CoreDetailPanel, Panel)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void ShowCoreDetailPage(const Args& values);
  Ref<CoreListItem> GetCoreListItem(int32_t idChar, int32_t evo, int32_t rank, int32_t enchant) {
    return m_CorePageHandler->GetCoreListItem(idChar, evo, rank, enchant);
  }

 private:
  Ref<UICoreDetailPageHandler> m_CorePageHandler;
};

// The way there from other screens.
class CoreButtonItem : public Component {
  SCENE_CLASS(CoreButtonItem, Component)
 public:
  void OnClickCoreButton();
};

}  // namespace Tarn
