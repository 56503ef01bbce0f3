// What the game's protocol shows of itself: questions, failures, and that the player has to wait.
#include "server/ClientHooks.h"
#include "ui/InputBlocker.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {
namespace {

// The value itself is of no interest. Its initializer fills the hooks during static
// initialization, so no one has to call a setup function.
const bool areHooksSet = [] {
  ClientHooks::ShowOverlayPopup = [](const std::string& text, const std::string& alias,
                                     Action<> onClick) {
    // Inst() may give no layer. The popup is then dropped and onClick is never called, so the
    // protocol can't count on an answer.
    if (const auto layer = SuperOverlayPopupManager::Inst())
      layer->ShowOneButtonPopup(text)->SetClickButtonAction(std::move(onClick))->SetAlias(alias);
  };
  ClientHooks::ShowSystemPopup = [](const std::string& text, Action<> onClick) {
    if (const auto layer = SystemPopupManager::Inst())
      layer->ShowOneButtonPopup(text)->SetClickButtonAction(std::move(onClick));
  };
  // Just one of the two actions belongs to each button; as above, neither runs when there is no
  // layer.
  ClientHooks::ShowSystemTwoButtonPopup = [](const std::string& text, Action<> onOk,
                                             Action<> onCancel) {
    if (const auto layer = SystemPopupManager::Inst())
      layer->ShowTwoButtonPopup(text)
          ->SetClickOKButtonAction(std::move(onOk))
          ->SetClickCancelButtonAction(std::move(onCancel));
  };
  ClientHooks::isCairnBlock = &InputBlocker::isCairnBlock;
  // The request is passed on both ways, so that a block is set and lifted in the name of the
  // request that caused it.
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
