#pragma once
#include <vector>

#include "app/screen/Control.h"

namespace App {

// What lies in front of the page: a popup, a menu, a message.
struct Layer {
  enum class Kind : uint8_t {
    Popup,
    Message  // nothing can be done with it: it takes no keys, and mostly goes by itself
  };
  Kind kind = Kind::Popup;
  Box box;
  Box footer;  // its last line of buttons, which stays in sight
  std::vector<Span> title;
  bool isModal = false;  // nothing behind it can be touched
  Area place = {};
  Engine::SceneObject* object = nullptr;
};

// The present screen as boxes, read from the scene's objects. How a thing looks follows from its
// components; where it stands, from the objects that hold it.
struct ScreenContent {
  std::vector<Box> bar, menu;  // the top bar: what the player owns, and where he can go
  Box title;
  Box page;
  std::vector<Layer> layers;  // the last one is in front
  std::vector<Control> controls;
  int pointedAt = -1;  // the control that the tutorial waits for; nothing else can be pressed
  std::vector<Engine::SceneObject*> battleTexts;  // that rise from the battlefield
  Box battlePlaces;                               // controls that lie on it
};
ScreenContent ReadScreen(int width);  // of the terminal

// It does something of its own while it is held.
bool IsHeld(const Engine::SceneObject& o);

}  // namespace App
