/*
 * Decides, whenever one of the two promotion icons is enabled, whether it stays visible, and fills
 * the special one from the main promotion's row.
 */
#include "social/WebEventIconItem.h"

#include "data/WebEvents.h"
#include "engine/SceneData.h"
#include "social/WebEventPopup.h"
#include "ui/GlobalPopupManager.h"
#include "ui/QXButton.h"

namespace Tarn {

SCENE_DATA(WebEventIconItem, FIELDS(m_WebEventPopupPrefab), WITH(self, QXButton),
           BIND(self, OnClickBtnIcon))
SCENE_DATA(WebEventSpecialIconItem, FIELDS(m_IconImage, m_TextName), WITH(self, QXButton),
           BIND(self, OnClickBtnIcon))

void WebEventIconItem::OnEnabled() {
  // The main promotion is taken off the count: if it runs alone, 1 - 1 = 0 hides this icon; with
  // another beside it, 2 - 1 = 1 keeps it.
  object()->SetActive(Datatable::GetActiveWebEventCount() - (Datatable::GetMainWebEvent() ? 1 : 0) >
                      0);
}
void WebEventIconItem::OnClickBtnIcon() {
  GlobalPopupManager::Inst()->ShowPopup(m_WebEventPopupPrefab);
}

void WebEventSpecialIconItem::OnEnabled() {
  m_WebEvent = Datatable::GetMainWebEvent();
  object()->SetActive(static_cast<bool>(m_WebEvent));
  if (!m_WebEvent) return;
  m_TextName->SetText(m_WebEvent->IconName());
  m_IconImage->AsyncLoadTexture(m_WebEvent->MainIconLink);
}

}  // namespace Tarn
