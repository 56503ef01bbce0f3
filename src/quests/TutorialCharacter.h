#pragma once
#include <cstdint>
#include <optional>
#include <string>

namespace Tarn {

// Who speaks in a tutorial. None for kinds of characters that don't.
struct TutorialCharacter {
  std::string name, title;  // only NPCs have a title
  std::string portrait;     // the file of a picture of all of it
  int32_t idChar = 0;

  static std::optional<TutorialCharacter> Find(int32_t type, int32_t id);  // a CHARACTER_TYPE
};

}  // namespace Tarn
