#include "app/screen/Choice.h"

#include <algorithm>
#include <cstdlib>
#include <string_view>

#include "app/screen/ScreenView.h"
#include "engine/Time.h"
#include "ui/Panel.h"
#include "ui/PopupUI.h"

namespace App {

constexpr double kReaction = 0.3;  // seconds

// What Enter means before the player has chosen anything: what the place is for, or else its end.
constexpr size_t kExpected = 0, kNothing = std::string_view::npos;
static size_t MeaningOf(const Control& c) {
  constexpr std::string_view kLeaving = " ocnb";  // OK, close, cancel, back: kUsual in Keys.cpp
  if (c.use == Control::Use::Expected) return kExpected;
  return c.use == Control::Use::Plain ? kLeaving.find(static_cast<char>(c.key)) : kNothing;
}

static bool IsCancel(const Control& c) { return c.window && c.key == 'n'; }
// Also what Esc does where nothing is asked.
static bool IsLeaving(const Control& c) {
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
  if (isAway_) return from;
  std::pair<int, int> least;
  for (const Control& c : seen.controls) {
    if (!from || !c.CanBeChosen() || c.window != from->window) continue;
    const Area &a = from->area, &b = c.area;
    const int x = b.x - a.x, y = b.y - a.y;
    if (x * right + y * down <= 0) continue;
    const bool isBeside = b.y < a.bottom() && a.y < b.bottom();
    const bool isWithin = isBeside && b.x < a.right() && a.x < b.right();
    if (right ? !isBeside && !(c.isOnMap && from->isOnMap) : isBeside && !isWithin) continue;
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
  if (c.use < Control::Use::Pays) since_ = 0;
  if (!isSameColumn) column_ = c.area.x;
  if (!chosen_.empty()) chosen_.back().thing = c;
}

// Whatever object a list uses for it.
static bool IsSame(const Control& a, const Control& b) {
  return a.thing.text == b.thing.text &&
         (a.thing.isReused ? a.thing.list == b.thing.list : a.object == b.object);
}
void Choice::Press(const Control& c) {
  if (chosen_.empty()) return;
  Chosen& here = chosen_.back();
  here.pressed = c;
  if (IsLeaving(c)) return;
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
    if (const auto panel = c.object->GetInParents<Tarn::Panel>()) return panel->object();
  return seen.controls.front().thing.page;
}

void Choice::Follow(const ScreenView& seen) {
  std::vector<const Control*> here;
  for (const Control& c : seen.controls)
    if (c.CanBeChosen()) here.push_back(&c);
  if (here.empty()) return;
  if (std::ranges::find(here, seen.window, &Control::window) != here.end())
    std::erase_if(here, [&](auto* c) { return c->window != seen.window; });
  const auto place = PlaceOf(seen);
  std::erase_if(chosen_, [](const Chosen& c) { return !c.place && !c.thing.object; });
  const auto popup = place ? place->Get<Tarn::PopupUI>() : nullptr;
  const int32_t showing = popup ? popup->transition() : 0;
  const auto known = std::ranges::find_if(
      chosen_, [&](const Chosen& c) { return c.place == place && c.showing == showing; });
  const bool isBack = known != chosen_.end() && known + 1 != chosen_.end();
  const auto isRefusal = [](const Chosen& c) {
    return IsCancel(c.pressed) || (IsLeaving(c.pressed) && !c.refused.empty());
  };
  // Such as a formation for which nobody is free.
  const auto isInVain = [&](const Chosen& c) {
    return !c.hasExpected && c.pressed.key == 'b' && !c.pressed.window &&
           known->pressed.use == Control::Use::Expected;
  };
  const bool hasRefused = isBack && (isRefusal(chosen_.back()) || isInVain(chosen_.back()));
  if (hasRefused && known->pressed.object) known->refused.push_back(known->pressed);
  const auto meaning = [&](auto* c) {
    const bool isRefused =
        known != chosen_.end() &&
        std::ranges::any_of(known->refused, [&](auto& r) { return IsSame(r, *c); });
    return std::pair(isRefused ? kNothing : MeaningOf(*c),
                     !seen.front.Contains(c->area.x, c->area.y));
  };
  const Control* unasked = *std::ranges::min_element(here, {}, meaning);
  const size_t unaskedMeaning = meaning(unasked).first;
  const bool isExpected = unaskedMeaning == kExpected;
  if (known == chosen_.end()) {
    if (chosen_.push_back({place, showing}); place) now_ = {};
  } else if (isBack) {
    chosen_.erase(known + 1, chosen_.end());
    const bool isDone = isExpected && known->thing.use != Control::Use::Expected;
    isDone || hasRefused ? Forget() : ForgetPrice();
  }

  Chosen& last = chosen_.back();
  last.hasExpected |= isExpected;
  const Control* next = Taken(seen.controls);
  // "Build" has become "Finish now", it asks no more, or what it was for is done.
  if (next && (next->use != last.thing.use ||
               (next->use >= Control::Use::Pays && next->label != last.thing.label)))
    Forget(), next = nullptr;
  if (next && next->CanBeChosen()) {
    last.thing = *next;
    isAway_ = false;
  } else {
    // A page isn't left by itself while the player is at something there.
    const Area& from = last.thing.area;
    next = unasked;
    isAway_ = !seen.isPointing && !isExpected &&
              (unaskedMeaning == kNothing || (!seen.window && !from.empty()));
    if (isAway_ && !from.empty())
      next = *std::ranges::min_element(here, {}, [&](auto* c) {
        return (c->isOnMap ? 2 : 100) * std::abs(c->area.y - from.y) + std::abs(c->area.x - from.x);
      });
  }
  if (next->object == now_) return;
  now_ = next->object;
  since_ = Engine::Time::RealNow();
  column_ = next->area.x;
}

void Choice::Forget() {
  if (!chosen_.empty()) chosen_.back().thing.object = {}, chosen_.back().thing.thing.list = {};
  now_ = {};
}
void Choice::ForgetPrice() {
  if (!chosen_.empty() && chosen_.back().thing.use >= Control::Use::Pays) Forget();
}

bool Choice::isNew() const { return Engine::Time::RealNow() < since_ + kReaction; }

}  // namespace App
