#pragma once
#include <map>
#include <string>
#include <vector>

#include "app/screen/ScreenReader.h"

namespace App {

// Which key presses what. Buttons have a letter of their name, heroes their capital, things are
// counted 1, 2, 3 ..., and those that last A, B, C ... Whatever has been on a page keeps its key
// there, until most of a list is new.
class Keys {
 public:
  // Gives keys to the controls that can be pressed. All come in reading order, those that aren't
  // seen at the moment too. While the screen moves, what is new waits for its key.
  void Deal(const std::vector<Control*>& controls, bool isMoving, double now);
  // Whether a key meant something a moment ago, so that whoever presses it may want just that.
  bool WasKnown(char32_t key, double now) const;

 private:
  struct Given {
    std::string page, list;
    std::string text = {};
    Engine::Ref<Engine::SceneObject> object = {};
    int row = 0;
    char key = 0;
    Control* now = nullptr;  // in this picture, if it is there
    bool isFurther = false;  // stands on a thing that has a key already
    int shown = 0;           // the last picture in which it had its key
  };
  struct Meaning {
    std::string label;
    double since = 0, until = 0;
  };
  enum class As : uint8_t { Still, Same, Similar, New };

  std::vector<Given*> Recognize(std::vector<Control*> controls);
  void Show(Given& given, double now);

  std::multimap<std::string, Given> given_;  // by place, since the start
  std::map<std::string, char> owned_;        // by name, the first key of each
  std::map<char, Meaning> meanings_;
  int picture_ = 0;
  std::string shown_;   // all keys in this picture
  size_t waiting_ = 0;  // how many are new, and since when that is so
  double waitingSince_ = 0;
};

}  // namespace App
