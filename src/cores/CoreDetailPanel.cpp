/*
 * Leaves the work of the core screen to its page handler, which is opened and given the arguments
 * on showing and closed on hiding; a small button pushes this screen from elsewhere.
 */
#include "cores/CoreDetailPanel.h"

#include "cores/CoreInventoryItem.h"
#include "ui/HudManager.h"
#include "ui/PanelManager.h"

namespace Tarn {

SCENE_DATA(CoreDetailPanel, FIELDS(m_CorePageHandler), CHILD(CoreInventoryItem, CoreInventoryItem),
           HUD(BackButton, Gold, Crystal),
           SET(self.HudController.m_TitleTextEnum, ToInt(UITextEnum::LOBBY_MAIN_CORE)))
SCENE_DATA(CoreButtonItem, WITH(self, QXButton), BIND(self, OnClickCoreButton))

void CoreDetailPanel::Show(const Args& values) {
  ShowCoreDetailPage(values);
  CompleteShowAnimation();
}
void CoreDetailPanel::ShowCoreDetailPage(const Args& values) {
  // The handler is opened before Init, also when ShowCoreDetailPage is called directly.
  m_CorePageHandler->Open();
  m_CorePageHandler->Init(values);
}
void CoreDetailPanel::Hide(const Args&) {
  m_CorePageHandler->Close();
  CompleteHideAnimation();
}

void CoreButtonItem::OnClickCoreButton() { PanelManager::inst()->PushPanel(PanelType::Core); }

}  // namespace Tarn
