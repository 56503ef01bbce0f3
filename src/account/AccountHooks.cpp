/*
 * Puts a requested popup on the screen through SystemPopupManager, with one button or two. Without
 * a manager the request is dropped, and its onOk never runs.
 */
#include "account/AccountHooks.h"

#include "data/items/ItemLookup.h"
#include "ui/SystemPopupManager.h"

namespace Tarn::AccountHooks {
namespace {

void ShowDialog(const Popup& p) {
  auto dialogs = SystemPopupManager::Inst();
  if (!dialogs) return;
  std::string ok = p.okText;
  // A cost of 50 of an item named Gem turns "OK" into "OK (Gem 50)".
  if (p.costValue > 0)
    ok += " (" + Datatable::GetItemName(p.idCostItem) + ' ' + std::to_string(p.costValue) + ')';
  Ref<SystemPopup> dialog;
  if (p.cancelText.empty())
    dialog = dialogs->ShowOneButtonPopup(p.text, ok);
  else
    dialog = dialogs->ShowTwoButtonPopup(p.text, ok, p.cancelText);
  dialog->SetClickOKButtonAction(p.onOk)->SetAlias(p.alias);
}

}  // namespace

Action<const Popup&> ShowPopup = &ShowDialog;

}  // namespace Tarn::AccountHooks
