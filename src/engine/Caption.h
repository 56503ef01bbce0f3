#pragma once
#include <string>

namespace Engine {

class Graphic;

// What a picture shows, such as a hero or an item, in the player's language. Several things may
// share a picture, so whoever gives it to one says this next; a new picture has no caption.
void SetCaption(Graphic& picture, std::string text);
std::string CaptionOf(const Graphic& picture);

}  // namespace Engine
