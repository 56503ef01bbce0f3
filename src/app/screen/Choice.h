#pragma once
#include <vector>

#include "app/screen/ScreenReader.h"

namespace App {

struct ScreenView;

// A popup, or the panel behind all; a battle has none.
Engine::Ref<Engine::SceneObject> PlaceOf(const ScreenView& seen);

// What the arrows choose and Enter presses.
//
// What begins on the same line is a row. Left and right go along the row; up and down go to the
// next row that has anything, there to what is nearest to the column where the player began. A map
// has no rows: left and right go to the nearest line there. The arrows stay in their window.
//
// A window or page that opens takes the choice, for what only goes on: a table in the source file
// says what that is. When it closes, the choice is where it was before, unless that has a price.
// While what the player took is away nothing but the window's end is chosen, unless all else has
// gone with it: the next arrow begins with what stands nearest to its place.
class Choice {
 public:
  const Control* In(const ScreenView& seen) const;
  // Where an arrow leads: a step to the right, or down.
  const Control* Next(const ScreenView& seen, int right, int down) const;
  void Take(const Control& c, bool isSameColumn = false);
  void Step(const ScreenView& seen, int by);  // in reading order
  void LetGo();        // of what is scrolled away: what stands there is chosen
  void ForgetPrice();  // nothing with a price is chosen any more
  // What the player took last in this place, whether it is seen or not.
  const Control* Taken(const std::vector<Control>& all) const;
  // With each picture.
  void Follow(const ScreenView& seen);
  // It came a moment ago: who presses Enter now means something else.
  bool isNew() const;

 private:
  using Objects = std::vector<Engine::Ref<Engine::SceneObject>>;
  struct Chosen {
    Engine::Ref<Engine::SceneObject> place;
    int32_t showing = 0;  // a window may ask one question after the other
    Control thing = {};   // none until the player takes one
    Objects beside = {};  // then: none of these may follow it by itself
  };
  const Control* Nearest(const ScreenView& seen) const;

  std::vector<Chosen> chosen_;  // by what lies in front, and what led there
  Objects seen_;                // in the last picture
  Engine::Ref<Engine::SceneObject> now_;
  bool isAway_ = false;  // what was taken; `now_` only stands near its place
  double since_ = 0;
  int column_ = 0;
};

}  // namespace App
