#pragma once
#include <string>

#include "data/types/UnlockTypes.h"

namespace Engine {
struct SceneFields;
}

namespace Tarn {

// Locks a button until the player's level opens what it leads to:
//   SCENE_DATA(Lobby, HANDLERS(OnClickCores), LOCKED(OnClickCores, CORE))
// It gets a UIBaseLvUnlockContentsLinker.
#define LOCKED(place, contents) ::Tarn::Lock(s, #place, ::Tarn::UNLOCK_CONTENTS::contents)
void Lock(Engine::SceneFields& s, const std::string& place, UNLOCK_CONTENTS contents);

}  // namespace Tarn
