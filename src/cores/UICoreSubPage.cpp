/*
 * Opens, moves and closes the popups that show a core in detail, and tells the page when a core
 * shown there can no longer be used. The left popup is remembered while open, so a further request
 * moves it instead of opening another. Changes reported by a popup reach the derived page through
 * the virtual GiveUpCore.
 */
#include "cores/UICoreSubPage.h"

#include "account/AccountDataStore.h"
#include "cores/CoreInfoPopup.h"
#include "cores/CoreList.h"
#include "cores/CoreListItem.h"
#include "engine/SceneData.h"
#include "records/TarnCoreData.h"
#include "ui/GlobalPopupManager.h"

namespace Tarn {

SCENE_DATA(UICoreSubPage, FIELDS(m_LeftCoreInfoPopupPrefab, m_RightCoreInfoPopupPrefab),
           SET(m_LeftCoreInfoPopupPrefab.m_IsLeft, true))

void UICoreSubPage::OnLongClickCoreItem(const Ref<CoreList>& list, const Ref<CoreListItem>& item) {
  m_CoreList = list;
  ShowLeftCoreInfoPopup(item->Core());
}
CoreInfoOptions UICoreSubPage::LeftPopupOptions(int32_t idCore) const {
  return {.idCore = idCore, .isEnableLockButton = IsEnableLockButton(idCore)};
}

void UICoreSubPage::ShowLeftCoreInfoPopup(const Rec<TarnCoreData>& core) {
  // Without a core the call does nothing, so an open popup keeps showing the one it has.
  if (!core) return;
  const CoreInfoOptions options = LeftPopupOptions(core->idCore);
  // The handlers chained below stay attached to the open popup, so moving it needs just the new
  // options.
  if (m_LeftCoreInfoPopup) return m_LeftCoreInfoPopup->MoveCoreUpdate(options);
  m_CoreList->SetEnableScroll(false);
  m_LeftCoreInfoPopup = GlobalPopupManager::Inst()->ShowPopup(m_LeftCoreInfoPopupPrefab, {options});
  m_LeftCoreInfoPopup->SetOnChangeInfo({this, &UICoreSubPage::OnChangeInfo})
      ->SetOnChangeEvoElement({this, &UICoreSubPage::OnChangeEvoElement})
      ->SetOnClickMoveButton({this, &UICoreSubPage::OnClickMoveCoreButton})
      ->SetHidePopupAction(Bound(this, [this] {
        // Undoes both effects of opening: the list scrolls again, and the emptied reference makes
        // the next call open a new popup.
        if (m_CoreList) m_CoreList->SetEnableScroll(true);
        m_LeftCoreInfoPopup = {};
      }));
  OnShowLeftPopup(m_LeftCoreInfoPopup);
}
void UICoreSubPage::OnClickMoveCoreButton(bool isNext) {
  ShowLeftCoreInfoPopup(m_CoreList->GetMoveCore(isNext));
}
// The caller gets the popup back to chain its own hide action.
Ref<CoreInfoPopup> UICoreSubPage::ShowRightCoreInfoPopup(const CoreInfoOptions& options) {
  return GlobalPopupManager::Inst()
      ->ShowPopup(m_RightCoreInfoPopupPrefab, {options})
      ->SetOnChangeEvoElement({this, &UICoreSubPage::OnChangeEvoElement});
}
void UICoreSubPage::HideCoreInfoPopup() {
  if (const auto popups = GlobalPopupManager::Inst()) popups->HidePopup(m_LeftCoreInfoPopupPrefab);
  HideRightCoreInfoPopup();
}
void UICoreSubPage::HideRightCoreInfoPopup() {
  if (const auto popups = GlobalPopupManager::Inst()) popups->HidePopup(m_RightCoreInfoPopupPrefab);
}

// A core can be locked in the popup that was open before it was chosen.
void UICoreSubPage::OnChangeInfo(int32_t idCore) {
  // Unlocking a core changes nothing here; a lock alone makes the page give it up.
  if (Store().GetCoreData(idCore)->isLock()) GiveUpCore(idCore);
}
// The other popup may show the same core.
void UICoreSubPage::OnChangeEvoElement(int32_t idCore) {
  HideCoreInfoPopup();
  GiveUpCore(idCore);
  // Comes after GiveUpCore, so the list is refreshed when the page has already dropped the core.
  if (m_CoreList) m_CoreList->Refresh();
}

void UICoreSubPage::MarkCell(int32_t idCore, CoreListItemSelectType type) {
  if (!m_CoreList) return;
  if (const auto cell = m_CoreList->GetCoreListItemById(idCore)) cell->SetSelectItem(type);
}

}  // namespace Tarn
