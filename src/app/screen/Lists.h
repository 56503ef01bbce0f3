#pragma once
#include "app/screen/Control.h"
#include "engine/ScrollView.h"

namespace App {

// The lists of a scene scroll there, and make the rows that they show. A terminal sees more or
// fewer of them than a phone.

// Also while a window holds it still.
inline bool GoesDown(const Engine::ScrollView& list) {
  return list.vertical() || !list.horizontal();
}

// A list that had too many rows where it stood.
struct SeenList {
  const Engine::SceneObject* object = nullptr;
  int room = 0;
  float size = 0, place = 0;
  bool operator==(const SeenList&) const = default;
};

// A list with more rows than can be seen is as high as there is room, not as on a phone. It has
// `lines` now, and could have `more` in a place of `room`. Tells whether it has changed: then the
// scene has to be read again.
bool FitList(const Control& list, int lines, int more, int room, SeenList& shortened);

// By parts of what is seen of it. Tells whether there was more.
bool ScrollList(const Control& list, float by);

}  // namespace App
