/*
 * Checks a chosen name against a list of prohibited names that is loaded at the first check and
 * dropped when the popup hides. Until the list is there, CheckName blocks input and then calls
 * itself again.
 */
#include "ui/NamePopup.h"

#include "data/NameRules.h"
#include "data/ProhibitedWords.h"
#include "engine/SceneData.h"
#include "framework/Logger.h"
#include "ui/InputBlocker.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {

SCENE_DATA(NamePopup)

void NamePopup::Hide(const Args& values) {
  Datatable::UnloadProhibitedNick();
  // Reset together with the unloading, or the next check would skip the load.
  m_IsProhibitedNickLoaded = false;
  CompleteHideAnimation();
}

void NamePopup::CheckName(const std::string& name, TextLimitType type, Action<> success) {
  if (m_IsProhibitedNickLoaded)
    return Util::CheckValidName(name, type, Bound(this, [success](bool isValid) {
                                  if (isValid) success();
                                }));
  InputBlocker::SetBlock(this);
  Datatable::LoadProhibitedNick([self = Ref<NamePopup>(this), name, type, success](bool failure) {
    // The popup may be gone by the time the load ends.
    if (!self) return;
    InputBlocker::ResetBlock(self.get());
    self->m_IsProhibitedNickLoaded = !failure;
    // The flag is true by now, so this second call goes straight to the check.
    if (!failure) return self->CheckName(name, type, success);
    LogError(Logger::Write("LoadProhibitedNick"));
    SystemPopupManager::Inst()->ShowOneButtonPopup(UITextEnum::BUILTIN_DATA_FAIL);
  });
}

}  // namespace Tarn
