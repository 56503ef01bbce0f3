#pragma once
#include <map>
#include <string>
#include <vector>

#include "app/screen/ScreenReader.h"

namespace App {

// Which key presses what. A thing keeps its key for as long as it is on the screen, and a key that
// became free means nothing else until most of the page has changed. Buttons have a letter of their
// name, the same one on every page where it is free; what is one of many is counted. Who comes back
// to a page finds the same keys there.
class Keys {
 public:
  // Gives keys to the controls that can be pressed. All come in reading order, those that aren't
  // seen at the moment too. While the screen moves, what is new waits for its key.
  void Deal(const std::vector<Control*>& controls, bool isMoving, double now);

 private:
  struct Given {
    char32_t key = 0;
    int number = 0;
    Control to = {};                       // as it was in the last picture that had it
    Control* now = nullptr;                // in this picture, if it is there
    bool wasHere = false;                  // in the one before
    int shown = 0;                         // the last picture in which it had its key
    ptrdiff_t place = 0, placeBefore = 0;  // in reading order
  };
  struct Meaning {
    int given = 0;
    double since = 0, until = 0;
  };

  std::vector<Control*> Recognize(std::vector<Control*> controls);
  void ForgetOldPages();
  void ForgetOldLists(std::vector<Control*>& fresh);
  void Show(Given& given, double now);
  // Ways to choose a key for something new; 0 for none.
  char32_t UsualKeyFor(const Control& c);
  char32_t KnownLetterFor(const Control& c);
  char32_t LetterFor(const Control& c);
  void ForgetDisorder(const std::vector<Control*>& fresh);
  char32_t KnownPlaceFor(const Control& c);
  char32_t DigitFor(const Control& c);
  char32_t NextKeyFor(const Control& c);
  char32_t FirstFree(std::string_view keys, bool isUsualToo, const Control& c) const;
  bool IsFree(char32_t key, const Control& c) const;
  bool IsExpected(char32_t key) const;
  bool IsShown(char32_t key) const;

  std::vector<Given> given_;
  std::map<std::string, char32_t> ofLabels_, ofPlaces_;  // since the start
  // Where the letters of what is pressed most belong to that.
  std::map<char32_t, Engine::Ref<Engine::SceneObject>> usual_;
  std::map<char32_t, Meaning> meanings_;
  int picture_ = 0, last_ = 0, lastBefore_ = 0;
  size_t newest_ = 0;  // how many wait for a key, and since when no more have come
  double newestSince_ = 0;
};

}  // namespace App
