/*
 * Gathers what small objects say about the thing they lie on, and draws it there. AddNamed makes a
 * mark from an object's name, Add passes marks up from a child to its parent, and ShowOn finally
 * changes the box: its colours, its ground and the signs in its corner.
 */
#include "app/screen/Marks.h"

#include <algorithm>

#include "app/screen/Tidy.h"

namespace App {

// Counts are summed and flags joined, but the first quality stays, so the order of reading
// decides. The greatest use wins, which rests on the order of that enum. isBlank isn't passed on.
void Marks::Add(const Marks& o) {
  buffs.count += o.buffs.count, buffs.hasMore |= o.buffs.hasMore;
  debuffs.count += o.debuffs.count, debuffs.hasMore |= o.debuffs.hasMore;
  states.insert(o.states.begin(), o.states.end());
  if (!quality) quality = o.quality;
  use = std::max(use, o.use);
  isChosen |= o.isChosen, isGray |= o.isGray, isCounter |= o.isCounter;
}

void Marks::AddNamed(std::string_view name) {
  // Case matters, and the first branch that fits is the only one: a name with both "New" and
  // "Lock" is news. "Unlock" gives no lock, and "NotClear" isn't done.
  auto says = [&](auto... words) { return ((name.find(words) != name.npos) || ...); };
  if (says("Noti", "Badge", "New"))
    states.insert(State::News);
  else if (says("QuestTarget"))
    states.insert(State::Wanted);
  else if (says("Lock") && !says("Unlock", "UnLock"))
    states.insert(State::Locked);
  else if (says("SoldOut"))
    states.insert(State::SoldOut);
  else if (says("Disable", "disable"))
    isGray = true;
  else if (says("SelectObject", "SelectedObject", "SelectImage", "SelectedFrame", "skillOn"))
    isChosen = true;
  else if (says("NowObject", "Today"))
    states.insert(State::Now);
  else if (says("recommendation", "BuffAnimation"))
    states.insert(State::Fits);
  else if (says("Clear", "clear", "Complete", "Received", "AlreadyReceive") && !says("Not"))
    states.insert(State::Done);
  else if (says("IconLast"))
    (name.starts_with("debuff") ? debuffs : buffs).hasMore = true;
}

// The order counts: Recolor and MakeGray change the whole box, and the quality then colours its
// first span again, also on a locked thing.
void Marks::ShowOn(Box& thing) const {
  if (states.contains(State::Locked))
    Recolor(thing, Theme::kWeak);
  else if (isGray)
    MakeGray(thing);
  if (quality && !isGray)
    if (Span* first = FirstSpan(thing)) first->color = quality, first->bold = true;
  // Only what has a ground can show that it is chosen this way.
  if (isChosen && thing.ground) thing.ground = Theme::kChosen;
  for (const State state : states)
    thing.corner.push_back({SignOf(state).sign, SignOf(state).color});
  // "▲x4+". "▲4" is a rank.
  const auto show = [&](const Buffs& b, const std::string& sign, Tint color) {
    const std::string count = b.count > 1 ? "x" + std::to_string(b.count) : "";
    if (b.count > 0) thing.corner.push_back({sign + count + (b.hasMore ? "+" : ""), color});
  };
  show(buffs, "▲", 0x7ddf8a);
  show(debuffs, "▼", 0xff7b6b);
}

}  // namespace App
