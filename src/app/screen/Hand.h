#pragma once
#include <functional>
#include <string>
#include <utility>

#include "app/screen/ScreenView.h"
#include "app/screen/Terminal.h"
#include "engine/InputField.h"

namespace App {

// The player's hand: keys and mouse become touches on what the last picture showed.
class Hand {
 public:
  void Do(const TerminalEvent& e, ScreenView& seen, ViewState& state);
  // A click on what lies over the game.
  void Miss(int x, int y);
  // Something is explained to the player. Until a moment later Enter takes nothing: it only closes
  // that.
  void LetRead();
  // Between events: a key can't be held, so a long press ends by itself.
  void OnFrame(const ScreenView& seen, ViewState& state);
  // What the last long press has to say, once.
  std::string TakeWords() { return std::exchange(words_, {}); }

 private:
  using Controls = std::vector<Control>;
  void DoByMouse(const TerminalEvent& e, const ScreenView& seen, Choice& choice);
  bool DoByWriting(const TerminalEvent& e, const ScreenView& seen, Choice& choice);  // if he does
  void DoByKey(const TerminalEvent& e, ScreenView& seen, ViewState& state);
  void GoBack(const ScreenView& seen, Choice& choice);
  bool IsTold(const ScreenView& seen) const;  // in the game
  void PointOut();                            // that a tutorial waits for one thing
  void PressKeys(const std::string& keys, const ScreenView& seen, ViewState& state);
  void PressByEnter(const Control& control, const ScreenView& seen, Choice& choice);
  void PressByLetter(const Control& control, Choice& choice);
  bool IsMeant(const Control* clicked, int x, int y, const ScreenView& seen, const Choice& choice);
  void PressByClick(const Control& control, int x, Choice& choice);
  void EndClick(const ScreenView& seen, Choice& choice);
  bool IsBeingDone(const Engine::Ref<Engine::SceneObject>& object) const;
  void Press(const Control& control, bool isLong);
  void PressEarly(const ScreenView& seen, Choice& choice);
  void TouchWaiting(const ScreenView& seen);
  void LetGo(bool isClick = false);
  // The picture doesn't show yet what the last press has done.
  bool IsActing(const ScreenView& seen) const { return waiting_ || seen.frame <= pressedFrame_; }
  // What the server has answered to the last press isn't seen yet, such as the next price.
  bool IsOld(const ScreenView& seen) const { return seen.frame <= answeredFrame_; }
  void OpenOnlyField(const ScreenView& seen);
  void MoveSlider(Engine::Slider& slider, int by);
  void TypeInto(Engine::InputField& field, const TerminalEvent& e);
  static bool PlaceHero(const Controls& controls, Engine::Vector2 point);
  static void MoveMark(const Control& mark, int right, int down, int steps);
  static void Scroll(const ScreenView& seen, ViewState& state, const Control* list, float by);
  static void Move(ScreenView& seen, ViewState& state, int right, int down);

  Engine::Ref<Engine::SceneObject> waiting_;  // to be pressed as soon as the screen takes touches
  Engine::Ref<Engine::SceneObject> pressed_;  // last
  Engine::Ref<Engine::SceneObject> message_;  // that lies over it
  Engine::Ref<Engine::SceneObject> opened_;   // the field that was opened by itself
  Engine::Ref<Engine::SceneObject> from_;     // where the last key pressed something
  Engine::Ref<Engine::SceneObject> heldIn_;   // where the long press began
  Control clicked_;                           // by a mouse button, last; or only its place
  bool isWaitingLong_ = false, isMessageTouched_ = false, isHolding_ = false, isMouseDown_ = false;
  std::string early_;  // keys that wait for the one before them, or for their page
  int32_t pressedFrame_ = 0, answeredFrame_ = 0;
  double clickedAt_ = 0, readUntil_ = 0;  // the last click, and what is explained
  double waitEnds_ = 0, holdEnds_ = 0, earlyEnds_ = 0, typingEnds_ = 0;
  struct Slide {
    float part = 1.f / 20;  // of the slider, with each step
    int steps = 0;          // to the right since it has turned
  } slide_;
  std::string words_;
};

}  // namespace App
