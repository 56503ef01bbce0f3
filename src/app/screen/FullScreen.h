#pragma once
#include <string>

#include "app/Script.h"
#include "app/screen/Hand.h"

namespace App {

// The game on the whole terminal: draws it some times a second, and takes the player's keys and
// mouse. F1 explains the keys and takes commands, for the practice server too.
class FullScreen {
 public:
  explicit FullScreen(Script& commands);
  ~FullScreen();

  void OnFrame();
  void StartAgain();  // along with the app
  // For some seconds. Any key ends it, but not in the first `atLeast` seconds.
  void Tell(std::string text, double atLeast = 0);

 private:
  void Answer(std::string text);
  void DrawHint(Picture& picture);
  void DrawHelp(Picture& picture);
  void DrawTold(Picture& picture);
  void TypeCommand(const TerminalEvent& e);

  Script& commands_;
  Terminal terminal_;
  ViewState state_;
  ScreenView seen_;
  Hand hand_;
  double nextPicture_ = 0;
  std::string told_;
  double toldUntil_ = 0, unreadUntil_ = 0, helpedUntil_ = 0;
  Area toldAt_ = {}, hintAt_ = {};  // in the last picture
  bool isHelpOpen_ = false;
  std::string command_, answer_;
  int scroll_ = 0;  // lines of the answer
  int vibrations_ = 0;
};

}  // namespace App
