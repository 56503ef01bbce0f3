#pragma once
#include <algorithm>
#include <map>

#include "app/screen/Choice.h"
#include "app/screen/Keys.h"
#include "app/screen/Lists.h"
#include "engine/InputField.h"

namespace App {

// One picture of the screen, and what can be done on it.
struct ScreenView {
  Picture picture;
  std::vector<Control> controls;                 // those that are seen, as one reads
  int hiddenAbove = 0, hiddenBelow = 0;          // lines of what is in front
  Area front = {};                               // the popup in front, or the page
  bool isPopup = false;                          // not one that stays open while the page is used
  bool isPointing = false;                       // at the only thing that can be pressed
  Engine::Ref<Engine::SceneObject> window = {};  // the last popup in which something can be done
  bool isUnread = false;                         // a question that has just opened
  Area battle = {};
  int32_t frame = 0;  // that it shows
};

struct SeenMessage {
  const Engine::SceneObject* object = nullptr;
  double until = 0;  // it can be read, even if it has gone
  Layer layer;
};

// How large a page has been since it came.
struct SeenPage {
  std::string title = {};
  int width = 0, height = 0;
};

struct ViewState {
  Keys keys;
  std::map<const Engine::SceneObject*, Area> places;  // of what lies over the page
  Choice choice;
  std::vector<SeenMessage> messages;
  std::pair<int, int> size;  // of the terminal
  bool hasGrays = true;      // there; or a sign stands for them
  SeenPage page;
  SeenList shortened;
  int scroll = 0;      // lines, of what is in front
  int chosenLine = 0;  // there, whether it is seen or not

  bool HasMessageAt(int x, int y) const {
    return std::ranges::any_of(messages, [&](auto& m) { return m.layer.place.Contains(x, y); });
  }
  // What closes now has been read.
  void CloseMessages() {
    for (SeenMessage& m : messages) m.until = 0;
  }
};

// The field that takes what is typed. Meanwhile no key presses anything.
Engine::InputField* EditedField(const std::vector<Control>& controls);

ScreenView DrawScreen(int width, int height, ViewState& state);

}  // namespace App
