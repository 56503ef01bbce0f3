#pragma once
#include <string>
#include <string_view>

#include "app/screen/Picture.h"

namespace App {

// What stands for a picture where nothing can be painted.
struct Symbol {
  enum class Kind : uint8_t {
    None,     // scenery
    Text,     // a sign or a name
    Quality,  // colours what it lies on
    News,     // something waits there
    Locked
  };
  Kind kind = Kind::None;
  std::string text = {};
  Tint color = 0;
};

// By the name of a sprite or texture. Faces, items and skills have the names that the tables give
// them, in the player's language; ReadSymbols takes over what has changed there.
const Symbol& SymbolOf(std::string_view picture);
void ReadSymbols();
Tint ColorOfQuality(int quality);

}  // namespace App
