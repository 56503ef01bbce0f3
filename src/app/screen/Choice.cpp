#include "app/screen/Choice.h"

#include <algorithm>
#include <cstdlib>
#include <tuple>

#include "app/screen/ScreenView.h"
#include "data/Texts.h"
#include "engine/Time.h"
#include "ui/Panel.h"
#include "ui/PopupUI.h"
#include "ui/UITextSetter.h"

namespace App {

constexpr double kReaction = 0.3;  // seconds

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
  since_ = 0;
  if (!isSameColumn) column_ = c.area.x;
  if (!chosen_.empty()) chosen_.back().thing = c, chosen_.back().beside = seen_;
}
void Choice::LetGo() {
  if (!chosen_.empty()) chosen_.back().beside.clear();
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

// A popup, or the panel behind all; a battle has none.
static Engine::Ref<Engine::SceneObject> PlaceOf(const ScreenView& seen) {
  if (seen.window) return seen.window;
  for (const Control& c : seen.controls)
    if (const auto panel = c.object->GetInParents<Tarn::Panel>()) return panel->object();
  return seen.controls.front().thing.page;
}

// Its things only tell about themselves, or can be left alone.
static bool IsReport(const Engine::SceneObject& window) {
  return window.name().find("Result") != std::string::npos ||
         window.name() == "TargetInfoAreaPopup" || window.name() == "ConnectSNSPopup";
}
// What a window is for: to choose one of many, to agree, or to be read and closed. Nobody buys
// anything by pressing Enter twice.
constexpr int kEnd = 2;
static int MeaningOf(const Control& c) {
  using enum Tarn::UITextEnum;
  if (c.label == Tarn::Datatable::GetUIText(COMMON_TOUCHSCREEN)) return -1;  // only to be read
  if (c.label == Tarn::Datatable::GetUIText(COMMON_BUY)) return 4;
  if (c.sort == Control::Sort::Thing) return c.window && IsReport(*c.window) ? 3 : 0;
  if (c.label == Tarn::Datatable::GetUIText(GUILD_JOIN)) return 0;  // before its members
  if (c.label == Tarn::Datatable::GetUIText(COMMON_OK)) return 1;
  const bool isEnd =
      c.label == Tarn::Datatable::GetUIText(COMMON_CLOSE) || c.label == Tarn::Translate("Back");
  return isEnd ? kEnd : 3;
}

void Choice::Follow(const ScreenView& seen) {
  if (std::ranges::none_of(seen.controls, &Control::CanBeChosen)) return;
  const auto place = PlaceOf(seen);
  std::erase_if(chosen_, [](const Chosen& c) { return !c.place && !c.thing.object; });
  const auto popup = place ? place->Get<Tarn::PopupUI>() : nullptr;
  const int32_t showing = popup ? popup->transition() : 0;
  const auto known = std::ranges::find_if(
      chosen_, [&](const Chosen& c) { return c.place == place && c.showing == showing; });
  if (known != chosen_.end())
    chosen_.erase(known + 1, chosen_.end());
  else if (chosen_.push_back({place, showing}); place)
    now_ = {};
  Chosen& last = chosen_.back();
  const Area from = last.thing.area.empty() ? seen.front : last.thing.area;
  const auto distance = [&](const Control& c) {
    return std::tuple(
        !c.CanBeChosen(), DifferenceOf(c, last.thing), c.window != seen.window,
        c.kind == Control::Kind::Hold || c.sort == Control::Sort::Tab,
        seen.window ? MeaningOf(c) : 0, !seen.front.Contains(c.area.x, c.area.y),
        (c.isOnMap ? 2 : 100) * std::abs(c.area.y - from.y) + std::abs(c.area.x - from.x));
  };
  const auto nearest = std::ranges::min_element(seen.controls, {}, distance);
  const bool isThere = DifferenceOf(*nearest, last.thing) < kOther;
  if (isThere) last.thing = *nearest;
  const bool isEnd = seen.window && MeaningOf(*nearest) == kEnd;  // may follow anything
  isAway_ = !isThere && !isEnd && std::ranges::any_of(seen.controls, [&](const Control& c) {
    return c.CanBeChosen() && c.window == seen.window &&
           std::ranges::find(last.beside, c.object) != last.beside.end();
  });
  seen_.clear();
  for (const Control& c : seen.controls)
    if (c.CanBeChosen()) seen_.push_back(c.object);
  if (nearest->object == now_) return;
  now_ = nearest->object;
  since_ = Engine::Time::RealNow();
  column_ = nearest->area.x;
}

bool Choice::isNew() const { return Engine::Time::RealNow() < since_ + kReaction; }

}  // namespace App
