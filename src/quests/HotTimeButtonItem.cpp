/*
 * Shows the button while HotTimePopup::HasEvents says there is something to list, asking at once
 * when enabled and then every real second.
 */
#include "quests/HotTimeButtonItem.h"

#include "engine/SceneData.h"
#include "quests/HotTimePopup.h"
#include "ui/QXButton.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(HotTimeButtonItem, FIELDS(m_BtnObject), WITH(m_BtnObject, QXButton),
           LABEL(m_BtnObject, LOBBY_MAIN_HOTTIME))

void HotTimeButtonItem::OnEnabled() { StartRoutine(CheckActive()); }
Routine HotTimeButtonItem::CheckActive() {
  for (;; co_await WaitRealSeconds(1)) m_BtnObject->SetActive(HotTimePopup::HasEvents());
}

}  // namespace Tarn
