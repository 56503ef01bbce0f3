#pragma once
#include <string>

#include "app/screen/Box.h"
#include "engine/SceneObject.h"

namespace App {

// In less than this nobody answers what he sees, nor knows that a key has changed.
inline constexpr double kReaction = 0.3;  // seconds

// Something that a player can do with his hand.
struct Control {
  enum class Kind : uint8_t {
    Button,
    Hold,  // tells about itself while it is held
    Slider,
    Mark,   // can be moved on the battlefield
    Field,  // takes a text
    List    // can be scrolled
  };
  Engine::Ref<Engine::SceneObject> object;
  Kind kind = Kind::Button;
  std::string label = {};
  bool isReachable = true;                        // nothing covers it, or only a message
  Engine::Ref<Engine::SceneObject> message = {};  // what takes the touches then, and may close it
  enum class Sort : uint8_t {
    Button,
    Tab,
    Thing,   // one of many
    Lasting  // one of many that stay while the things beside them change
  };
  Sort sort = Sort::Button;
  // Whether a press takes something, as scene data says.
  enum class Use : uint8_t {
    Plain,
    Expected,  // the page is there for it
    Loses,
    Pays,      // only Enter and clicks press it
    PaysAgain  // and it stays chosen
  };
  Use use = Use::Plain;
  std::string offer = {};  // what that is, and its price
  bool isHeld = false;     // does something of its own while it is held
  std::string signs = {};  // what the signs on it are called, unless it tells about itself
  Area area = {};          // where it is seen; empty when it isn't
  int height = 0;          // with what isn't seen of it
  Engine::Ref<Engine::SceneObject> window = {};  // the popup that it stands in
  bool isOnMap = false;
  char32_t key = 0;       // presses it
  bool isNewKey = false;  // which meant something else a moment ago

  // Which thing it is, as long as that can be seen.
  struct Thing {
    Engine::Ref<Engine::SceneObject> page, list;
    int row = 0;  // its place in the list
    std::string text = {};
    bool isReused = false;  // the list uses its objects for other contents whenever it is filled
  } thing = {};

  bool MovesByArrows() const { return kind == Kind::Slider || kind == Kind::Mark; }
  bool CanBePressed() const { return isReachable && !area.empty(); }
  bool CanBeChosen() const { return CanBePressed() && kind != Kind::List; }
  // By now its object may stand for another thing, ask nothing any more, or have another price.
  bool DoesSame(const Control& before) const {
    return object == before.object && thing.text == before.thing.text && use == before.use &&
           offer == before.offer;
  }
};

}  // namespace App
