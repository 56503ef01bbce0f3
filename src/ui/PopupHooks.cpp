// What the account and the game's protocol show of themselves: questions, failures, where to buy,
// and that the player has to wait.
#include "account/AccountHooks.h"
#include "data/types/SceneName.h"
#include "engine/Scenes.h"
#include "server/ClientHooks.h"
#include "ui/GlobalOverlayPopupManager.h"
#include "ui/InputBlocker.h"
#include "ui/PanelManager.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {
namespace {

// Picks the dialog from what is filled in. Without a cancel text it has one button, even if there
// is a cost; with a cost above 0 it shows the price; otherwise it has two buttons. If the layer
// doesn't exist, the question is dropped and onOk is not called.
void ShowAccountPopup(const AccountHooks::Popup& p) {
  const auto layer = SystemPopupManager::Inst();
  if (!layer) return;
  Ref<SystemPopup> dialog;
  if (p.cancelText.empty())
    dialog = layer->ShowOneButtonPopup(p.text, p.okText);
  else if (p.costValue > 0)
    dialog = layer->ShowTwoButtonCostPopup(p.text, p.idCostItem, p.costValue, p.okText);
  else
    dialog = layer->ShowTwoButtonPopup(p.text, p.okText, p.cancelText);
  // The alias has to be set after the dialog is shown, because PopupManager::Show clears it.
  dialog->SetClickOKButtonAction(p.onOk)->SetAlias(p.alias);
}

// The value is not used; its initialization fills in the hooks, so that the account and the
// protocol can reach the UI without including it. Each hook looks up its layer when it is called,
// and without that layer it shows nothing.
const bool areHooksSet = [] {
  AccountHooks::ShowPopup = &ShowAccountPopup;
  AccountHooks::hasPanels = [] { return static_cast<bool>(PanelManager::inst()); };
  AccountHooks::ShowOverlayBuyGold = [] {
    if (const auto layer = GlobalOverlayPopupManager::Inst()) layer->ShowPurchaseGoldPopup();
  };
  AccountHooks::ShowOverlayBuyCash = [] {
    if (const auto layer = GlobalOverlayPopupManager::Inst()) layer->ShowPurchaseCashPopup();
  };

  // Without the layer onClick is dropped along with the message, so the caller can't count on an
  // answer.
  ClientHooks::ShowOverlayPopup = [](const std::string& text, const std::string& alias,
                                     Action<> onClick) {
    if (const auto layer = SuperOverlayPopupManager::Inst())
      layer->ShowOneButtonPopup(text)->SetClickButtonAction(std::move(onClick))->SetAlias(alias);
  };
  ClientHooks::ShowSystemPopup = [](const std::string& text, Action<> onClick) {
    if (const auto layer = SystemPopupManager::Inst())
      layer->ShowOneButtonPopup(text)->SetClickButtonAction(std::move(onClick));
  };
  ClientHooks::ShowSystemTwoButtonPopup = [](const std::string& text, Action<> onOk,
                                             Action<> onCancel) {
    if (const auto layer = SystemPopupManager::Inst())
      layer->ShowTwoButtonPopup(text)
          ->SetHarmless()
          ->SetClickOKButtonAction(std::move(onOk))
          ->SetClickCancelButtonAction(std::move(onCancel));
  };
  ClientHooks::ShowBaseLootingPopup = [] {
    const auto layer = SystemPopupManager::Inst();
    if (!layer) return;
    if (Scenes::present() == SceneName::Base)
      layer->ShowBaseLootingPopup();
    else
      layer->ShowBaseLootingNPCPopup();
  };
  ClientHooks::isCairnBlock = &InputBlocker::isCairnBlock;
  // The request serves as the key of its block. The same pointer has to be passed for the release.
  ClientHooks::BlockInput = [](const QXRequest* request, bool isBlocked) {
    if (isBlocked)
      InputBlocker::SetBlockByRequest(request);
    else
      InputBlocker::ResetBlockByRequest(request);
  };
  return true;
}();

}  // namespace
}  // namespace Tarn
