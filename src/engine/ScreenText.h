#pragma once
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/SceneObject.h"

// The screen as tests and scripts read and touch it. What a player sees on a terminal is made in
// app/screen, and says more: headings, for one.
//
// Shown objects go by their names. Of equal ones the first is meant that nothing covers, or
// "Cell[2]" says the third; "Cell[2]/m_Button" is the one below it. A button can also be meant by
// what stands on it.
namespace Engine {

// The visible texts, and in brackets what can be touched:
//   Ann | Level 5 | [HeroListItem[1]/m_TouchBtn]
//   [OnClickStart: Start]
//   [m_CountSlider = 3 of 1 to 10]
//   <Face_Ann>                          a picture, or an image beside a text
// What belongs together stands in one line. An object that is shown but holds nothing is named in
// parentheses.
std::string ScreenText();

namespace Player {

struct Refused : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Raises Refused when no shown object is called so.
Ref<SceneObject> Find(std::string_view name);
// The text of an object, or the first one below it; without tags.
std::string TextOf(std::string_view name);

// These are refused as well when something covers the object, or when it takes no such thing.
void Touch(std::string_view name);                        // press and release, in the next frame
void Press(std::string_view name);                        // until Input::Release
void Drag(std::string_view name, float value);            // a slider
void Drag(std::string_view name, Vector2 by);             // in pixels, in the next frame
void Type(std::string_view name, std::string_view text);  // an input field: all of it, and done

}  // namespace Player
}  // namespace Engine
