#pragma once
#include <cwchar>
#include <map>
#include <optional>
#include <string>
#include <utility>

#include "app/screen/Picture.h"

namespace App {

// What the player does in the terminal.
struct TerminalEvent {
  enum class Kind : uint8_t {
    Sign,  // typed
    Enter,
    Escape,
    Erase,
    Tab,
    BackTab,
    Left,
    Right,
    Up,
    Down,
    PageUp,
    PageDown,
    Home,
    End,
    Help,   // F1
    Press,  // of the mouse, at x and y
    Release,
    Hold,  // the right button
    WheelUp,
    WheelDown
  };
  Kind kind;
  char32_t sign = 0;
  int x = 0, y = 0;
  bool isPasted = false;  // only good as a text
};

// The terminal as a picture. It is as it was before when this ends, however the program ends.
class Terminal {
 public:
  // Input and output are a terminal that can do this.
  static bool IsThere();

  Terminal();
  ~Terminal();
  Terminal(const Terminal&) = delete;
  Terminal& operator=(const Terminal&) = delete;

  int width() const;
  int height() const;
  bool hasGrays() const;              // or hardly any colours
  void Show(const Picture& picture);  // draws what has changed
  void Ring();
  std::optional<TerminalEvent> NextEvent();

 private:
  int PairOf(const Ink& ink);
  std::optional<TerminalEvent> EventOfKey(wint_t key);
  std::optional<TerminalEvent> EventOfSign(wint_t sign);
  std::optional<TerminalEvent> EventOfSequence(wint_t sign);
  std::optional<Picture> shown_;
  std::map<std::pair<int, int>, int> pairs_;
  std::string sequence_;  // begun by Esc, and not over yet
  bool isPasting_ = false, isNewLine_ = false;
};

}  // namespace App
