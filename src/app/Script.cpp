/*
 * Keeps a table of named commands and runs lines of text against it. AddCommand objects fill the
 * table while the program's globals are built, here and in other source files. Script::Run takes
 * the front line of its queue, and Try splits off the first word, looks it up and hands on the
 * rest. A command answers true when done, false to be asked again, or throws. The type of the
 * exception matters: std::invalid_argument ends a line at once, while other errors let a patient
 * script try again.
 */
#include "app/Script.h"

#include <charconv>
#include <cstdio>
#include <map>
#include <sstream>
#include <stdexcept>

#include "engine/Frame.h"
#include "engine/Input.h"
#include "engine/ScreenText.h"
#include "platform/Clock.h"
#include "platform/Device.h"
#include "ui/UITextSetter.h"

namespace App {
namespace {

constexpr double kPatience = 30;  // game seconds that a line of a script may wait

struct Entry {
  std::string usage;
  Command run;
};
// A static inside the function is built on first use, so AddCommand globals of other source files
// can register before the globals of this one exist. std::less<> lets Try look up a string_view
// without making a string.
std::map<std::string, Entry, std::less<>>& commands() {
  static std::map<std::string, Entry, std::less<>> c;
  return c;
}

// The last word is the value, what stands before it the name.
std::pair<std::string_view, std::string_view> SplitLast(std::string_view text) {
  // Searching from the end lets a name hold blanks: "Sound volume 0.5" gives "Sound volume" and
  // "0.5".
  size_t cut = text.rfind(' ');
  if (cut == text.npos) throw std::runtime_error("a name and a value are expected");
  return {text.substr(0, cut), text.substr(cut + 1)};
}

// "hold" leaves the finger on the screen, where it can hide what it shows. The next thing that it
// does lifts it first. False while that takes.
double heldUntil = 0;
bool IsFingerFree() {
  if (!Engine::Input::Pressing()) return true;
  // Even the call that releases answers false, so the waiting command runs in a later frame. A
  // finger put down by hold stays until heldUntil, one second after the press.
  if (Platform::Clock::Seconds() >= heldUntil) Engine::Input::Release();
  return false;
}

const AddCommand touch("touch NAME            press a button", [](std::string_view name) {
  if (!IsFingerFree()) return false;
  Engine::Player::Touch(name);
  return true;
});
const AddCommand hold("hold NAME             keep a finger on it until something else is done",
                      [](std::string_view name) {
                        if (!IsFingerFree()) return false;
                        Engine::Player::Press(name);
                        heldUntil = Platform::Clock::Seconds() + 1;
                        return true;
                      });
const AddCommand drag("drag NAME VALUE       move a slider; with X,Y a list or map",
                      [](std::string_view arguments) {
                        if (!IsFingerFree()) return false;
                        auto [name, value] = SplitLast(arguments);
                        // "3,4" becomes the point {3, 4}; a value without a comma is a single
                        // number.
                        if (size_t comma = value.find(','); comma != value.npos) {
                          Engine::Player::Drag(
                              name, {static_cast<float>(NumberOf(value.substr(0, comma))),
                                     static_cast<float>(NumberOf(value.substr(comma + 1)))});
                        } else {
                          Engine::Player::Drag(name, static_cast<float>(NumberOf(value)));
                        }
                        return true;
                      });
const AddCommand type("type NAME TEXT        fill in a field", [](std::string_view arguments) {
  if (!IsFingerFree()) return false;
  // The field's name is one word here, unlike in drag. What follows is the text, with the blanks
  // between its words kept.
  std::string_view name = NextWord(arguments);
  Engine::Player::Type(name, arguments);
  return true;
});
const AddCommand back("back                  the back key", [](std::string_view) {
  if (!IsFingerFree()) return false;
  Engine::Input::BackKey();
  return true;
});
const AddCommand pause("pause                 the app goes to the background",
                       [](std::string_view) {
                         Engine::RequestPause(true);
                         return true;
                       });
const AddCommand resume("resume                and comes back", [](std::string_view) {
  Engine::RequestPause(false);
  return true;
});
const AddCommand expect("expect TEXT           checks that the screen shows it",
                        [](std::string_view text) {
                          std::string screen = Engine::ScreenText();
                          // This is a runtime_error, so a patient script looks again in later
                          // frames until the text shows or kPatience has run out.
                          if (screen.find(text) == screen.npos)
                            throw std::runtime_error("the screen doesn't show it:\n" + screen);
                          return true;
                        });
const AddCommand clock_("clock SECONDS         sets the device's clock forward, or back",
                        [](std::string_view seconds) {
                          Platform::Clock::Jump(NumberOf(seconds));
                          return true;
                        });
const AddCommand ended("ended                 checks that the app has closed itself",
                       [](std::string_view) {
                         if (!Platform::Device::isQuitting())
                           throw std::runtime_error("it still runs:\n" + Engine::ScreenText());
                         return true;
                       });
const AddCommand screen("screen                shows the screen again", [](std::string_view) {
  Say(Engine::ScreenText());
  return true;
});
const AddCommand help("help                  shows this list", [](std::string_view) {
  std::string all;
  for (auto& [name, c] : commands()) all += "  " + c.usage + "\n";
  std::istringstream lines(all + "  wait SECONDS          goes on after that time\n  quit");
  std::string shown;
  for (std::string line; std::getline(lines, line);) {
    // What the command does stands behind a gap.
    const size_t gap = line.find("  ", 2), text = line.find_first_not_of(' ', gap);
    // The search for the gap starts at 2 to skip the indent. A line without a gap, such as "
    // quit", leaves text at npos and stays as it is.
    if (text != line.npos) line = line.substr(0, text) + Tarn::Translate(line.substr(text));
    shown += (shown.empty() ? "" : "\n") + line;
  }
  Say(shown);
  return true;
});

// What may still run once the app is quitting; Run refuses other lines then. A new command that
// has to work after the end must be listed here.
bool MayFollowEnd(std::string_view line) {
  const std::string_view name = NextWord(line);
  return name.empty() || name.starts_with('#') || name == "ended" || name == "restart" ||
         name == "quit";
}

}  // namespace

AddCommand::AddCommand(const char* usage, Command run) {
  // The name is the first word of usage. Registering the same name again replaces the earlier
  // command.
  std::string_view rest = usage;
  std::string name(NextWord(rest));
  commands()[name] = {usage, std::move(run)};
}

// Returns the first word and leaves the rest in text, trimmed at both ends: "  type  a b \r" gives
// "type" and leaves "a b". With nothing but blanks both are empty. The results are views into the
// caller's characters, which must outlive them.
std::string_view NextWord(std::string_view& text) {
  size_t from = text.find_first_not_of(" \t\r");
  if (from == text.npos) return text = {};
  size_t to = std::min(text.find_first_of(" \t\r", from), text.size());
  std::string_view word = text.substr(from, to - from);
  size_t next = text.find_first_not_of(" \t\r", to);
  size_t last = text.find_last_not_of(" \t\r");
  text = next == text.npos ? std::string_view() : text.substr(next, last - next + 1);
  return word;
}

double NumberOf(std::string_view text) {
  double n = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), n);
  // The whole text has to be read as a number: "3s" stops at the s and is refused, as is an empty
  // text.
  if (error != std::errc() || end != text.data() + text.size())
    throw std::runtime_error("a number is expected, not \"" + std::string(text) + "\"");
  return n;
}

static std::function<void(const std::string&)> sink;
void Say(const std::string& text) { sink ? sink(text) : void(std::printf("%s\n", text.c_str())); }
void SayTo(std::function<void(const std::string&)> to) { sink = std::move(to); }

// Blank lines and comments are counted too, so the number in an error fits the script as long as
// its lines are all added.
void Script::Add(std::string line) { lines_.push_back({++count_, std::move(line)}); }

bool Script::Try(std::string_view line) {
  std::string_view rest = line;
  std::string_view name = NextWord(rest);
  if (name.empty() || name.starts_with('#')) return true;
  if (name == "quit") return quit_ = true;
  // Measured from begun_, which Run sets before the first try, so asking again in later frames
  // doesn't start the wait anew.
  if (name == "wait") return Platform::Clock::Seconds() >= begun_ + NumberOf(rest);
  auto it = commands().find(name);
  if (it == commands().end())
    throw std::invalid_argument("there is no \"" + std::string(name) + "\"; see help");
  return it->second.run(rest);
}

bool Script::Run() {
  while (!lines_.empty() && !quit_) {
    const Line& line = lines_.front();
    double now = Platform::Clock::Seconds();
    // Set once for each line. It goes back to -1 whenever a line leaves the queue, else the next
    // one would inherit its time.
    if (begun_ < 0) begun_ = now;
    bool isOver;
    try {
      if (Platform::Device::isQuitting() && !MayFollowEnd(line.text))
        throw std::invalid_argument("the app has ended");
      isOver = Try(line.text);
    } catch (const std::exception& e) {
      bool mayCome = isPatient_ && !dynamic_cast<const std::invalid_argument*>(&e);
      // The limit holds for exceptions only. An answer of false, as from "wait 60", may go on for
      // longer than kPatience.
      if (mayCome && now < begun_ + kPatience) return false;
      // Built before pop_front, because line refers into the queue.
      std::string text = isPatient_ ? "line " + std::to_string(line.number) + ": " : "";
      text += line.text + ": " + e.what();
      // The failed line is dropped before the throw, so the next Run goes on with the one after
      // it.
      lines_.pop_front();
      begun_ = -1;
      throw std::runtime_error(text);
    }
    if (!isOver) return false;
    // Several expect lines in a row are checked in one call, as they change nothing.
    bool acted = line.text.find("expect") != 0;
    lines_.pop_front();
    begun_ = -1;
    if (acted) return true;  // its effect shows after a frame
  }
  return false;
}

}  // namespace App
