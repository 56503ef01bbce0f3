#pragma once
#include <string>

namespace Tarn {

// What the deployment's settings say of an outside service: "storePublicKey", "signInClientId",
// "attributionKey". Empty when they don't name it.
std::string ServiceKey(const std::string& name);

}  // namespace Tarn
