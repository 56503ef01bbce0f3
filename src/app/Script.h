#pragma once
#include <deque>
#include <functional>
#include <string>
#include <string_view>

namespace App {

// A command that players type and scripts hold, one a line. It raises an error when it can't be
// done, and answers false to be asked again in the next frame.
using Command = std::function<bool(std::string_view arguments)>;

// What the parts of the game add to the commands of Script.cpp. `usage` is the line that `help`
// shows: the name first.
struct AddCommand {
  AddCommand(const char* usage, Command run);
};

// How a command answers: on the standard output, unless something else shows it.
void Say(const std::string& text);
void SayTo(std::function<void(const std::string&)> sink);  // none: the standard output

// Runs command lines between frames, in order. Lines of a script wait until what they name can be
// touched or read; those of a person are answered at once.
class Script {
 public:
  explicit Script(bool isPatient) : isPatient_(isPatient) {}

  void Add(std::string line);
  void End() { ended_ = true; }  // no more lines will come
  // One frame's worth; tells whether something was done. Raises an error that names the line when
  // it can't be.
  bool Run();
  // All lines are done, or one of them was "quit".
  bool done() const { return quit_ || (ended_ && lines_.empty()); }

 private:
  bool Try(std::string_view line);

  struct Line {
    int number;
    std::string text;
  };
  std::deque<Line> lines_;
  int count_ = 0;
  double begun_ = -1;  // when the first line was first tried
  bool isPatient_, ended_ = false, quit_ = false;
};

// Takes off the first word.
std::string_view NextWord(std::string_view& text);
double NumberOf(std::string_view text);

}  // namespace App
