#pragma once
#include <string>
#include <string_view>

#include "engine/Value.h"

namespace Platform {

// The services of the phone are stand-ins here. Each answers what a phone in good order would, on
// the main thread in the next frame, unless it was given another answer: by tests, and by the app's
// command "service".
//
// The next call of the operation gets the answer. A map with "error" makes it fail with that text;
// the members of any other map take the place of those of the usual answer. Raises an error that
// lists the operations when there is none of that name.
void GiveAnswer(std::string_view service, std::string_view operation, Engine::Value answer);

// ----- for the services -----
struct ServiceAnswer {
  Engine::Value value;
  std::string error;                                // empty when the operation succeeds
  std::string Text(std::string_view member) const;  // empty when there is no such text
};
ServiceAnswer TakeAnswer(std::string_view service, std::string_view operation, Engine::Value usual);

}  // namespace Platform
