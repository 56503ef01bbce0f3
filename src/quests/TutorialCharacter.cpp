/*
 * Looks up the name, portrait and character ID of a tutorial speaker by kind and ID, deriving the
 * portrait's file from the face image's path.
 */
#include "quests/TutorialCharacter.h"

#include "data/character/CharacterLookup.h"
#include "data/types/CharacterTypes.h"

namespace Tarn {

// Replaces each "face" in the path and adds the extension: "ui/face/12" becomes
// "ui/character/body/12.png".
static std::string PortraitOf(std::string face) {
  constexpr std::string_view kFace = "face", kBody = "character/body";
  // The step moves past the text just inserted, so the search goes on in the rest of the path.
  for (size_t i = 0; (i = face.find(kFace, i)) != face.npos; i += kBody.size())
    face.replace(i, kFace.size(), kBody);
  return face + ".png";
}

std::optional<TutorialCharacter> TutorialCharacter::Find(int32_t type, int32_t id) {
  using namespace Datatable;
  switch (static_cast<CHARACTER_TYPE>(type)) {
    case CHARACTER_TYPE::MONSTER:
      return TutorialCharacter{GetMonsterName(id), "", PortraitOf(GetMonsterFaceImage(id)),
                               GetMonsterIDChar(id)};
    case CHARACTER_TYPE::HERO:
      return TutorialCharacter{GetHeroName(id), "", PortraitOf(GetHeroFaceImage(id)),
                               GetHeroIDChar(id)};
    case CHARACTER_TYPE::TARN:
      return TutorialCharacter{GetTarnName(id), "", PortraitOf(GetTarnFaceImage(id)),
                               GetTarnIDChar(id)};
    case CHARACTER_TYPE::NPC:
      return TutorialCharacter{GetNPCName(id), GetTitleName(id), PortraitOf(GetNPCFaceImage(id)),
                               GetNPCIDChar(id)};
    default:
      // Lets the caller tell an unsupported kind from a speaker whose texts are empty.
      return std::nullopt;
  }
}

}  // namespace Tarn
