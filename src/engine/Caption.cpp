/*
 * Keeps a picture's caption in a component on the picture's object, which is added once there is a
 * text to hold.
 */
#include "engine/Caption.h"

#include "engine/Graphic.h"
#include "engine/SceneData.h"

namespace Engine {

// Lies on the picture's object.
class Caption : public Component {
  SCENE_CLASS(Caption, Component)
 public:
  // Only compared, never followed: it tells whose text this is, so another graphic on the same
  // object reads an empty caption.
  const Graphic* picture = nullptr;
  std::string text;
};
SCENE_DATA(Caption)

void SetCaption(Graphic& picture, std::string text) {
  auto caption = picture.object()->Get<Caption>();
  if (text.empty() && (!caption || caption->picture != &picture)) return;
  if (!caption) caption = picture.object()->Add<Caption>();
  caption->picture = &picture;
  caption->text = std::move(text);
}
std::string CaptionOf(const Graphic& picture) {
  const auto caption = picture.object()->Get<Caption>();
  return caption && caption->picture == &picture ? caption->text : "";
}

}  // namespace Engine
