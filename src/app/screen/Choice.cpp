/*
 * Keeps one control of the screen chosen while windows open and close and lists are filled anew.
 * chosen_ is a stack with an entry for each place entered, the current one last; it remembers what
 * was taken, pressed and refused there. Follow compares this with what is seen now: it finds the
 * place through Arrive, then keeps the control taken there or picks one by its meaning. isAway_
 * says that the choice has a position but isn't in force.
 */
#include "app/screen/Choice.h"

#include <algorithm>
#include <cstdlib>
#include <string_view>

#include "app/screen/ScreenView.h"
#include "engine/Time.h"
#include "ui/Panel.h"
#include "ui/PopupUI.h"

namespace App {

// What Enter means before the player has chosen anything: what the place is for, or else its end.
constexpr size_t kExpected = 0, kNothing = std::string_view::npos;
// A rank, the lowest being the best: 0 for what is expected, then 1 to 4 for the keys o, c, n and
// b. The leading space shifts these, so that 'o' doesn't get 0. kNothing is the largest size_t and
// comes last.
static size_t MeaningOf(const Control& c) {
  constexpr std::string_view kLeaving = " ocnb";  // OK, close, cancel, back: kUsual in Keys.cpp
  if (c.use == Control::Use::Expected) return kExpected;
  return c.use == Control::Use::Plain ? kLeaving.find(static_cast<char>(c.key)) : kNothing;
}

static bool IsCancel(const Control& c) { return c.window && c.key == 'n'; }
bool IsLeaving(const Control& c) {
  const size_t meaning = MeaningOf(c);
  return !c.object || (meaning != kExpected && meaning != kNothing);
}

const Control* Choice::In(const ScreenView& seen) const {
  return isAway_ ? nullptr : Nearest(seen);
}
const Control* Choice::Nearest(const ScreenView& seen) const {
  const auto it = std::ranges::find_if(
      seen.controls, [&](const Control& c) { return c.CanBeChosen() && c.object == now_; });
  return it == seen.controls.end() ? nullptr : &*it;
}

const Control* Choice::Next(const ScreenView& seen, int right, int down) const {
  const Control *from = Nearest(seen), *next = nullptr;
  // The first arrow just brings the choice back where it was.
  if (isAway_) return from;
  std::pair<int, int> least;
  for (const Control& c : seen.controls) {
    if (!from || !c.CanBeChosen() || c.window != from->window) continue;
    if (c.kind == Control::Kind::Mark) continue;  // all arrows would move that
    const Area &a = from->area, &b = c.area;
    const int x = b.x - a.x, y = b.y - a.y;
    if (x * right + y * down <= 0) continue;
    const bool isBeside = b.y < a.bottom() && a.y < b.bottom();
    const bool isWithin = isBeside && b.x < a.right() && a.x < b.right();
    // Sideways, a control must share a row with this one unless both are on the map. Up and down,
    // one that shares a row is skipped unless their columns overlap too.
    if (right ? !isBeside && !(c.isOnMap && from->isOnMap) : isBeside && !isWithin) continue;
    // Pairs compare their first number first, so rows outweigh columns. Up and down, the second
    // tells how far column_ lies outside the control: with column_ at 20, one that covers 5 to 14
    // is 6 away.
    const std::pair distance =
        right ? std::pair(std::abs(y), std::abs(x))
              : std::pair(down > 0 ? b.y - a.bottom() : a.y - b.bottom(),
                          std::max({b.x - column_, column_ - b.right() + 1, 0}));
    if (!next || distance < least) next = &c, least = distance;
  }
  return next;
}

void Choice::Take(const Control& c, bool isSameColumn) {
  now_ = c.object;
  isAway_ = false;
  // Puts the start in the past, so isNew ends at once. The comparison relies on the order of the
  // values in Use.
  if (c.use < Control::Use::Pays) since_ = 0;
  if (!isSameColumn) column_ = c.area.x;
  if (!chosen_.empty()) chosen_.back().thing = c;
}

// Whatever object a list uses for it.
static bool IsSame(const Control& a, const Control& b) {
  return a.thing.text == b.thing.text &&
         (a.thing.isReused ? a.thing.list == b.thing.list : a.object == b.object);
}
bool Choice::Chosen::HasRefused(const Control& c) const {
  return std::ranges::any_of(refused, [&](const Control& r) { return IsSame(r, c); });
}
bool Choice::Chosen::SaysNoTo(const Control& cause) const {
  if (IsCancel(pressed) || (IsLeaving(pressed) && !refused.empty())) return true;
  // Such as a formation for which nobody is free.
  return !hasExpected && pressed.key == 'b' && !pressed.window &&
         cause.use == Control::Use::Expected;
}

void Choice::Press(const Control& c) {
  if (chosen_.empty()) return;
  Chosen& here = chosen_.back();
  here.pressed = c;
  if (IsLeaving(c)) return;
  // After a press that doesn't leave, refusals are dropped except those of other things, so the
  // rest may be proposed again.
  std::erase_if(here.refused,
                [&](const Control& r) { return r.sort != Control::Sort::Thing || IsSame(r, c); });
}
void Choice::Pass(const Control& c) {
  ForgetPrice();
  Press(c);
  since_ = Engine::Time::RealNow();
  if (!chosen_.empty() && c.sort == Control::Sort::Thing) chosen_.back().thing.area = c.area;
}
void Choice::Leave(const ScreenView& seen) {
  const auto cancel = std::ranges::find_if(
      seen.controls, [&](const Control& c) { return c.window == seen.window && IsCancel(c); });
  Pass(cancel == seen.controls.end() ? Control() : *cancel);
}

void Choice::Step(const ScreenView& seen, int by) {
  std::vector<const Control*> all;
  for (const Control& c : seen.controls)
    if (c.CanBeChosen()) all.push_back(&c);
  if (all.empty()) return;
  // Window by window.
  std::ranges::stable_partition(all, [&](auto* c) { return c->window != seen.window; });
  const auto count = std::ssize(all), at = std::ranges::find(all, Nearest(seen)) - all.begin();
  if (isAway_) by = 0;
  // Adding count keeps the index from going below 0: with 5 controls, a step of -1 from 0 gives 4.
  Take(*all[static_cast<size_t>((at + by + count) % count)]);
}

// Lists use their objects for other rows whenever they are filled: there the row tells what it is,
// or its text where others stand in that row now.
constexpr int kOther = 3;
static int DifferenceOf(const Control& a, const Control& b) {
  if (!a.thing.isReused && a.object == b.object) return 0;
  if (!a.thing.list || a.thing.list != b.thing.list || a.label != b.label) return kOther;
  return a.thing.row == b.thing.row ? 1 : a.thing.text == b.thing.text ? 2 : kOther;
}

const Control* Choice::Taken(const std::vector<Control>& all) const {
  if (chosen_.empty()) return nullptr;
  const Control& last = chosen_.back().thing;
  const auto nearest =
      std::ranges::min_element(all, {}, [&](auto& c) { return DifferenceOf(c, last); });
  return nearest != all.end() && DifferenceOf(*nearest, last) < kOther ? &*nearest : nullptr;
}

Engine::Ref<Engine::SceneObject> PlaceOf(const ScreenView& seen) {
  if (seen.window || seen.controls.empty()) return seen.window;
  for (const Control& c : seen.controls)
    if (const auto panel = c.object ? c.object->GetInParents<Tarn::Panel>() : nullptr)
      return panel->object();
  return seen.controls.front().thing.page;
}

// The arrows stay in the window in front.
static std::vector<const Control*> ChoosableIn(const ScreenView& seen) {
  std::vector<const Control*> here;
  for (const Control& c : seen.controls)
    if (c.CanBeChosen()) here.push_back(&c);
  // If nothing in the front window can be chosen, the controls of the others stay.
  if (std::ranges::find(here, seen.window, &Control::window) != here.end())
    std::erase_if(here, [&](auto* c) { return c->window != seen.window; });
  return here;
}

bool Choice::Arrive(const Engine::Ref<Engine::SceneObject>& place) {
  std::erase_if(chosen_, [](const Chosen& c) { return !c.place && !c.thing.object; });
  // A popup shown anew may be the same object; its transition tells the two showings apart.
  const auto popup = place ? place->Get<Tarn::PopupUI>() : nullptr;
  const int32_t showing = popup ? popup->transition() : 0;
  const auto known = std::ranges::find_if(
      chosen_, [&](const Chosen& c) { return c.place == place && c.showing == showing; });
  if (known == chosen_.end()) {
    chosen_.push_back({place, showing});
    if (place) now_ = {};
    return false;
  }
  if (known + 1 == chosen_.end()) return false;
  // The place being left is asked before it is erased. Afterwards the last entry is the one
  // returned to, and Forget and ForgetPrice work on that.
  const bool hasRefused = chosen_.back().SaysNoTo(known->pressed);
  if (hasRefused && known->pressed.object) known->refused.push_back(known->pressed);
  chosen_.erase(known + 1, chosen_.end());
  hasRefused ? Forget() : ForgetPrice();
  return true;
}

const Control* Choice::StillTaken(const std::vector<Control>& all) {
  const Control* c = Taken(all);
  if (!c) return nullptr;
  // "Build" has become "Finish now", it asks no more, or what it was for is done.
  const Control& before = chosen_.back().thing;
  if (c->use != before.use || (c->use >= Control::Use::Pays && c->label != before.label)) {
    Forget();
    return nullptr;
  }
  // If it can't be chosen just now it isn't forgotten, so a later call may find it again.
  return c->CanBeChosen() ? c : nullptr;
}

void Choice::Follow(const ScreenView& seen) {
  const std::vector<const Control*> here = ChoosableIn(seen);
  if (here.empty()) return;
  const bool isBack = Arrive(PlaceOf(seen));
  // Arrive may change the vector, so the reference is taken after it; an entry exists by then.
  Chosen& last = chosen_.back();
  // Refused controls rank last. Among equals, false sorts before true, which prefers those within
  // the front area.
  const auto meaning = [&](auto* c) {
    return std::pair(last.HasRefused(*c) ? kNothing : MeaningOf(*c),
                     !seen.front.Contains(c->area.x, c->area.y));
  };
  const Control* next = *std::ranges::min_element(here, {}, meaning);
  const size_t unasked = meaning(next).first;
  last.hasExpected |= unasked == kExpected;
  if (isBack && unasked == kExpected && last.thing.use != Control::Use::Expected) Forget();

  if (const Control* taken = StillTaken(seen.controls)) {
    last.thing = *(next = taken);
    isAway_ = false;
  } else {
    // A page isn't left by itself while the player is at something there.
    const Area& from = last.thing.area;
    isAway_ = !seen.isPointing && unasked != kExpected &&
              (unasked == kNothing || (!seen.window && !from.empty()));
    if (isAway_ && !from.empty())
      next = *std::ranges::min_element(here, {}, [&](auto* c) {
        // Off the map a row counts as 100 columns: a control 40 columns away in the same row beats
        // one directly below. On the map a row counts as 2.
        return (c->isOnMap ? 2 : 100) * std::abs(c->area.y - from.y) + std::abs(c->area.x - from.x);
      });
  }
  // Without this, since_ would start again at each call and isNew would stay true.
  if (next->object == now_) return;
  now_ = next->object;
  since_ = Engine::Time::RealNow();
  column_ = next->area.x;
}

void Choice::Forget() {
  // Both are cleared, as DifferenceOf could still find the thing by its list. The area stays, so
  // that Follow can choose something near it.
  if (!chosen_.empty()) chosen_.back().thing.object = {}, chosen_.back().thing.thing.list = {};
  now_ = {};
}
void Choice::ForgetPrice() {
  if (!chosen_.empty() && chosen_.back().thing.use >= Control::Use::Pays) Forget();
}

bool Choice::isNew() const { return Engine::Time::RealNow() < since_ + kReaction; }

}  // namespace App
