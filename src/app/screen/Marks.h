#pragma once
#include <set>
#include <string_view>
#include <vector>

#include "app/screen/Control.h"
#include "app/screen/Symbols.h"

namespace App {

// What belongs to a thing without being one itself.
struct Marks {
  Tint quality = 0;
  bool isChosen = false, isGray = false, isCounter = false;
  bool isBlank = false;  // only the object itself
  std::set<State> states = {};
  std::vector<Span> signs = {};  // buffs
  Control::Use use = {};

  void Add(const Marks& o);
  // An object that is shown and holds nothing is a mark on what it lies on; its name says which.
  void AddNamed(std::string_view name);
  void ShowOn(Box& thing) const;
};

}  // namespace App
