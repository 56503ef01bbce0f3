#pragma once
#include <vector>

#include "app/screen/ScreenReader.h"

namespace App {

struct ScreenView;

// What the arrows choose and Enter presses.
//
// What begins on the same line is a row. Left and right go along the row; up and down go to the
// next row that has anything, there to what is nearest to the column where the player began. A map
// has no rows: left and right go to the nearest line there. The arrows stay in their window.
//
// A window or page that opens takes the choice, for the first of its things or its main button.
// When it closes, the choice is where it was before. While something is away, what stands nearest
// to its place is chosen.
class Choice {
 public:
  // None only where nothing can be pressed.
  const Control* In(const ScreenView& seen) const;
  // Where an arrow leads: a step to the right, or down.
  const Control* Next(const ScreenView& seen, int right, int down) const;
  void Take(const Control& c, bool isSameColumn = false);
  void Step(const ScreenView& seen, int by);  // in reading order
  // What the player took last in this place, whether it is seen or not.
  const Control* Taken(const std::vector<Control>& all) const;
  // With each picture.
  void Follow(const ScreenView& seen);
  // It came a moment ago: who presses Enter now means something else.
  bool isNew() const;

 private:
  struct Chosen {
    Engine::Ref<Engine::SceneObject> place;
    Control thing = {};  // none until the player takes one
  };
  std::vector<Chosen> chosen_;  // by what lies in front, and what led there
  Engine::Ref<Engine::SceneObject> now_;
  double since_ = 0;
  int column_ = 0;
};

}  // namespace App
