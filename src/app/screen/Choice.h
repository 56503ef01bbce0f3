#pragma once
#include <vector>

#include "app/screen/ScreenReader.h"

namespace App {

struct ScreenView;

// A popup, or the panel behind all; a battle has none.
Engine::Ref<Engine::SceneObject> PlaceOf(const ScreenView& seen);

// "Close" and the like; also what Esc does where nothing is asked.
bool IsLeaving(const Control& c);

// What the arrows choose and Enter presses.
//
// What begins on the same line is a row. Left and right go along the row; up and down go to the
// next row that has anything, there to what is nearest to the column where the player began. A map
// has no rows: left and right go to the nearest line there. The arrows stay in their window.
//
// Before the player has chosen anything, Enter goes on: it means what the place expects, or else
// leaves it (ui/UITextSetter.h). The same when he comes back to a page that expects something, or
// when the use of what he took has changed. What he took elsewhere is still chosen when he comes
// back, unless it has a price. While it is away, nothing on a page is, and the next arrow begins
// with what stands nearest to its place.
//
// What led to a question that he left by "Cancel" or Esc is neither chosen nor expected any more: a
// thing until he presses it, a button until he has pressed anything else there. If he leaves that
// page, too, the same holds for what led to it, and where Enter has found nothing to do but "Back".
class Choice {
 public:
  const Control* In(const ScreenView& seen) const;
  // Where an arrow leads: a step to the right, or down.
  const Control* Next(const ScreenView& seen, int right, int down) const;
  void Take(const Control& c, bool isSameColumn = false);
  void Step(const ScreenView& seen, int by);  // in reading order
  void Press(const Control& c);               // Enter does
  // A letter or a click does. The choice stays where it is, unless that has a price; but who has
  // picked a thing on a page doesn't leave the page by the next Enter.
  void Pass(const Control& c);
  void Leave(const ScreenView& seen);  // Esc does
  void Forget();                       // what the player took here
  void ForgetPrice();                  // the same, if it has one
  // What the player took last in this place, whether it is seen or not.
  const Control* Taken(const std::vector<Control>& all) const;
  // With each picture.
  void Follow(const ScreenView& seen);
  // It came a moment ago, or something else was pressed then: who presses Enter now means that.
  bool isNew() const;

 private:
  struct Chosen {
    Engine::Ref<Engine::SceneObject> place;
    int32_t showing = 0;                // a window may ask one question after the other
    Control thing = {};                 // none until the player takes one
    Control pressed = {};               // last
    std::vector<Control> refused = {};  // what led to questions that he left
    bool hasExpected = false;           // something, at any time

    bool HasRefused(const Control& c) const;
    bool SaysNoTo(const Control& cause) const;  // by the way in which he left it
  };
  const Control* Nearest(const ScreenView& seen) const;
  // Makes the place the last one in `chosen_`. Tells whether he has come back to it.
  bool Arrive(const Engine::Ref<Engine::SceneObject>& place);
  const Control* StillTaken(const std::vector<Control>& all);

  std::vector<Chosen> chosen_;  // by what lies in front, and what led there
  Engine::Ref<Engine::SceneObject> now_;
  bool isAway_ = false;  // what was taken; `now_` only stands near its place
  double since_ = 0;
  int column_ = 0;
};

}  // namespace App
