#pragma once
#include <string>
#include <string_view>

#include "app/screen/Picture.h"

namespace App {

// What the sign in the corner of a thing says.
enum class State : uint8_t { News, Wanted, Locked, Done, SoldOut, Now, Fits, Count };
struct StateSign {
  const char* sign;
  Tint color;
  const char* meaning;
};
const StateSign& SignOf(State state);
// Behind the key of what is grey, where grey looks like white.
inline constexpr char32_t kGrayed = U'✗';

// What stands for a picture where nothing can be painted.
struct Symbol {
  enum class Kind : uint8_t {
    None,     // scenery
    Blank,    // a place for a mark that isn't there
    Text,     // a sign or a name
    Quality,  // colours what it lies on
    Mark      // says in which state that is
  };
  Kind kind = Kind::None;
  std::string text = {};
  Tint color = 0;
  std::string name = {};  // of a currency that has a sign
  State state = {};
};

// By the name of a sprite or texture, and what it is said to show.
Symbol SymbolOf(std::string_view picture, std::string_view caption = {});
Tint ColorOfQuality(int quality);
// All signs with what they mean, for the help.
std::string Legend(bool hasGrays);

}  // namespace App
