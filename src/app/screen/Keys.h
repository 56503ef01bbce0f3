#pragma once
#include <map>
#include <string>
#include <vector>

#include "app/screen/Control.h"

namespace App {

// Which key presses what. It follows from the page, whatever was there before. Buttons have a
// letter of their label, dealt to all that the page can ever show; rows are counted 1, 2, 3 ... as
// they stand, lists that last A, B, C ..., and the heroes raised most have a capital of their own.
// What a choice brings onto the page takes no key from what it was made from.
class Keys {
 public:
  // Gives keys to the controls that can be pressed. They come in reading order. What lies behind
  // the window in front has only those that this one leaves, and most of it none unless the page is
  // in use beside that.
  void Deal(std::vector<Control*> controls, const Engine::Ref<Engine::SceneObject>& window,
            bool isPageInUse, double now);
  // Whether a key meant something a moment ago, so that whoever presses it may want just that.
  bool WasKnown(char key, double now) const;

 private:
  struct Page {
    std::map<std::string, char> keys = {};  // by what scene data calls the buttons
    std::string taken = {};                 // those of the pages around it, too
  };
  const Page& Of(const Engine::SceneObject& page);
  class Round;

  std::map<Engine::RefBase, Page> pages_;
  struct Meaning {
    Engine::Ref<Engine::SceneObject> object;
    std::string label;  // a list may use the object for something else
    double since = 0, until = 0;
  };
  std::map<char32_t, Meaning> meanings_;  // so that none slips while somebody presses its key
};

}  // namespace App
