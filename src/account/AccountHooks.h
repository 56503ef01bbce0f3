#pragma once
#include <cstdint>
#include <string>

#include "data/Texts.h"
#include "data/types/PurchaseTypes.h"
#include "data/types/TutorialTypes.h"
#include "engine/Delegate.h"
#include "framework/Record.h"

namespace Tarn {

struct TarnRewardData;

// What the account shows of itself. The user interface sets these at program start; one that isn't
// set does nothing.
namespace AccountHooks {

// ----- short messages -----
inline Action<const std::string& /*text*/> ShowMessage;
inline Action<int32_t /*idItem*/> ShowNotEnoughItemMessage;
inline Action<Rec<TarnRewardData>> ShowRewardMessage;

// ----- popups -----
struct Popup {
  std::string text;
  std::string okText, cancelText;  // without a cancel text there is one button
  std::string alias;
  int32_t idCostItem = 0, costValue = 0;  // shown on the button when there is a cost
  Action<> onOk;
};
inline Action<const Popup&> ShowPopup;

// ----- where to buy -----
inline Func<bool> hasPanels;  // the scene can open the shop
inline Action<PURCHASE_LINK> OpenPurchase;
inline Action<> ShowOverlayBuyGold, ShowOverlayBuyCash;  // elsewhere

// ----- the rest -----
inline Action<EVENT_TRIGGER> CheckTrigger;  // of tutorials
inline Action<> ShowQuestChangeAnimation;   // of the quest strip
inline Func<bool> isQuestStripAnimating;    // it shows live counters then

}  // namespace AccountHooks

// A short message by its text id.
inline void Say(UITextEnum text) { AccountHooks::ShowMessage(Datatable::GetUIText(text)); }

}  // namespace Tarn
