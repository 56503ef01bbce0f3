#pragma once
#include <set>
#include <string_view>

#include "app/screen/Control.h"
#include "app/screen/Symbols.h"

namespace App {

// Casts on a hero in a battle.
struct Buffs {
  int count = 0;
  bool hasMore = false;  // than there is room for
};

// What belongs to a thing without being one itself.
struct Marks {
  Tint quality = 0;
  bool isChosen = false, isGray = false, isCounter = false;
  bool isBlank = false;  // only the object itself
  std::set<State> states = {};
  Buffs buffs = {}, debuffs = {};
  Control::Use use = {};

  void Add(const Marks& o);
  // An object that is shown and holds nothing is a mark on what it lies on; its name says which.
  void AddNamed(std::string_view name);
  void ShowOn(Box& thing) const;
};

}  // namespace App
