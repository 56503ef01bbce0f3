#include "quests/HotTimeButtonItem.h"

#include "account/AccountDataStore.h"
#include "engine/SceneData.h"
#include "ui/QXButton.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(HotTimeButtonItem, FIELDS(m_BtnObject), WITH(m_BtnObject, QXButton),
           LABEL(m_BtnObject, LOBBY_MAIN_HOTTIME))

void HotTimeButtonItem::OnEnabled() {
  Store().updateBuffEventDelegate.Add(this, &HotTimeButtonItem::CheckActive);
  CheckActive();
}
void HotTimeButtonItem::OnDisabled() {
  Store().updateBuffEventDelegate.Remove(this, &HotTimeButtonItem::CheckActive);
}
void HotTimeButtonItem::CheckActive() {
  m_BtnObject->SetActive(Store().GetBuffCount() > 0 || !Store().GetReservedBuff().empty());
}

}  // namespace Tarn
