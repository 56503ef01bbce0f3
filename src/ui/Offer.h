#pragma once
#include <string>

#include "engine/Component.h"
#include "framework/Names.h"

namespace Tarn {

// What a button that PAYS (ui/UITextSetter.h) does just now, where its name says less: "Sell 12".
// The price that stands on it follows by itself; `price` is for buttons that show none, or more
// than that. A part of the button will do.
void SetOffer(const Component& button, std::string text, std::string price = "");
std::string OfferOf(const SceneObject& button);
std::string PriceOf(const SceneObject& button);

}  // namespace Tarn
