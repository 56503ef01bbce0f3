/*
 * Connects the account's hooks to the scene's system dialogs: each popup that the account
 * describes becomes a dialog with one or two buttons.
 */
#include "ui/AccountPopups.h"

#include "account/AccountHooks.h"
#include "data/items/ItemLookup.h"
#include "ui/PanelManager.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {
namespace {

void ShowPopup(const AccountHooks::Popup& p) {
  auto dialogs = SystemPopupManager::Inst();
  std::string ok = p.okText;
  // For example, "Buy" with a cost of 5 Gold becomes "Buy (Gold 5)".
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

void ConnectAccountPopups() {
  AccountHooks::ShowPopup = &ShowPopup;
  // Evaluated at each call, so the answer follows the panel manager's presence at that moment.
  AccountHooks::hasPanels = [] { return static_cast<bool>(PanelManager::inst()); };
}

}  // namespace Tarn
