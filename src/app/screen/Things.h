#pragma once
#include <map>
#include <span>
#include <string_view>
#include <utility>

#include "app/screen/Control.h"

namespace App {

// "Slot[0]", "Slot[1]" ... are of one kind, and so are the cells that code puts into a layout;
// their names are those of their classes. None for pages and popups.
std::string_view KindOf(const Engine::SceneObject& o, bool isInLayout);
// Lists hold it, or others of its kind stand beside it.
bool IsOneOfMany(const Engine::SceneObject& parent, size_t child);

// Tells which thing each control is, while the screen is read from the outside to the inside.
class Things {
 public:
  Engine::SceneObject* page() const { return page_; }
  // Gives back the one around it.
  Engine::SceneObject* SetPage(Engine::SceneObject* page) { return std::exchange(page_, page); }

  // The outermost row or cell tells which thing a control in it belongs to. False for all others.
  bool BeginThing(Engine::SceneObject& parent, size_t child);
  void EndThing(const Box& cell, std::span<Control> controls);

  Control::Sort sort() const { return sort_; }  // of a control that stands here
  Control::Thing Here() const;

 private:
  Engine::SceneObject* page_ = nullptr;
  Control::Sort sort_ = Control::Sort::Button;
  struct Row {
    Engine::SceneObject* list = nullptr;
    int number = 0;
    const Engine::SceneObject* root = nullptr;
    bool isReused = false;
  } row_;
  std::map<const Engine::SceneObject*, int> counts_;  // what has been read of each list
};

}  // namespace App
