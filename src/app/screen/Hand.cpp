#include "app/screen/Hand.h"

#include <algorithm>
#include <cmath>

#include "account/AccountHooks.h"
#include "app/screen/BattleField.h"
#include "app/screen/Hangul.h"
#include "app/screen/Lists.h"
#include "battle/BattleServices.h"
#include "data/Texts.h"
#include "engine/Camera.h"
#include "engine/Canvas.h"
#include "engine/Input.h"
#include "engine/Log.h"
#include "engine/Selectable.h"
#include "engine/Time.h"
#include "shell/SceneLoadingHandler.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/InputBlocker.h"
#include "ui/UITextSetter.h"

namespace App {
namespace {

using namespace Engine;
using enum TerminalEvent::Kind;

constexpr double kPatience = 3;   // seconds that a touch waits for a screen that moves
constexpr double kMessage = 4;    // and for a message that goes by itself
constexpr double kEarly = 0.5;    // and a key for a page that opens
constexpr double kLongPress = 4;  // long enough to read what it shows
constexpr double kLongClick = 0.5;
constexpr double kTyping = 1;  // a longer pause ends a text

// How far one scrolls, in parts of what is seen; 0 for all other keys.
constexpr float kStep = 0.4f, kAll = 1e6f;
float ScrollOf(TerminalEvent::Kind kind) {
  constexpr float kPage = 0.9f;
  switch (kind) {
    case WheelUp:
      return -kStep;
    case WheelDown:
      return kStep;
    case PageUp:
      return -kPage;
    case PageDown:
      return kPage;
    case Home:
      return -kAll;
    case End:
      return kAll;
    default:
      return 0;
  }
}

// The smallest one lies in front.
const Control* ControlAt(const std::vector<Control>& controls, int x, int y, bool isList) {
  const Control* found = nullptr;
  for (auto& c : controls)
    if (c.isReachable && (c.kind == Control::Kind::List) == isList && c.area.Contains(x, y) &&
        (!found || c.area.width * c.area.height <= found->area.width * found->area.height))
      found = &c;
  return found;
}

const Control* PressedBy(char key, const std::vector<Control>& controls) {
  const auto isIt = [&](const Control& c) {
    return c.key == static_cast<char32_t>(key) && !c.isNewKey;
  };
  const auto found = std::ranges::find_if(controls, isIt);
  return found == controls.end() ? nullptr : &*found;
}

// What lies over all that can be pressed, and only tells something.
Ref<SceneObject> ClosingWhenTouched(const std::vector<Control>& controls) {
  for (const Control& c : controls)
    if (c.isReachable && c.message && Input::HandlerOf(TouchKind::Click, c.message))
      return c.message;
  return {};
}

// Tells whether there was one to touch.
bool CloseMessage(const ScreenView& seen, ViewState& state) {
  state.CloseMessages();
  const auto message = ClosingWhenTouched(seen.controls);
  if (message) Input::Touch(message);
  return !!message;
}

bool Takes(const Control* c) { return c && c->use >= Control::Use::Loses; }

// What is called so tells more when it is pressed.
bool IsInfo(const Control& control) {
  using enum Tarn::UITextEnum;
  return control.label == Tarn::Datatable::GetUIText(BASE_NAVIGATION_BUTTON_TYPE_INFO);
}
// What the thing tells about itself, or what it lies on.
std::string ExplanationOf(const Control& control) {
  for (const SceneObject* o = control.object.get(); o; o = o->parent().get()) {
    for (auto* c : o->components())
      if (const auto* thing = dynamic_cast<Tarn::Explained*>(c); thing && c->ActiveAndEnabled())
        if (std::string text;
            Guard("explanation", [&] { text = thing->Explanation(); }), !text.empty())
          return text;
    if (o == control.thing.page.get()) break;
  }
  return {};
}
void FindHeld(const SceneObject& o, std::vector<SceneObject*>& found) {
  for (SceneObject* k : o.children())
    if (k->active()) IsHeld(*k) ? found.push_back(k) : FindHeld(*k, found);
}
// What can be held itself, on the control or as the only thing in its row: the picture of what
// "Take" gives.
SceneObject* HeldNear(const Control& control) {
  std::vector<SceneObject*> found;
  const SceneObject* o = control.object.get();
  FindHeld(*o, found);
  if (!found.empty() || !control.thing.list) return found.empty() ? nullptr : found.front();
  while (o->parent() && o->parent() != control.thing.list) o = o->parent().get();
  FindHeld(*o, found);
  return found.size() == 1 ? found.front() : nullptr;
}

// What a long press tells where nothing can be held.
std::string WithSigns(std::string explanation, const Control& c) {
  if (!explanation.empty() && !c.signs.empty()) explanation += '\n';
  explanation += c.signs;
  if (!explanation.empty()) return explanation;
  // Whoever holds a plain button may want to press it, or only to know what it costs.
  return Tarn::Translate(c.kind == Control::Kind::Slider ? "Left and right move this."
                         : c.use < Control::Use::Loses
                             ? "Enter or a click presses this."
                             : "Enter closes this. Then Enter or a click presses the button.");
}

}  // namespace

// Who presses again because the server is slow wants, and pays for, the same thing.
bool Hand::IsBeingDone(const Ref<SceneObject>& object) const {
  return object && object == pressed_ && Tarn::LoadingManager::isConnecting() &&
         Tarn::InputBlocker::IsBlocked(pressed_);
}

void Hand::Press(const Control& control, bool isLong) {
  if (!control.object) return;  // it has gone since it was drawn
  Ref<SceneObject> object = control.object;
  if (isLong && IsInfo(control)) isLong = false;
  if (isLong && !control.isHeld) {
    words_ = ExplanationOf(control);
    if (words_.empty()) object = HeldNear(control);
    if (!words_.empty() || !object) return void(words_ = WithSigns(words_, control));
  }
  if (IsBeingDone(object)) return;
  waiting_ = object;
  message_ = control.message;
  isWaitingLong_ = isLong || control.kind == Control::Kind::Hold;
  isMessageTouched_ = false;
  waitEnds_ = Time::RealNow() + (message_ ? kMessage : kPatience);
}
void Hand::PressByEnter(const Control& c, const ScreenView& seen, Choice& choice) {
  if (c.kind == Control::Kind::Mark) return choice.Forget();  // it stands well now
  if (c.MovesByArrows()) return;                              // or a slider would go to its middle
  choice.Press(c);
  Press(c, false);
  // What a tutorial has pointed at isn't bought again by who presses on.
  if (seen.isPointing)
    choice.Forget();
  else if (c.use == Control::Use::Pays)
    choice.ForgetPrice();
}
// It moves the choice only to what needs it: Enter pays a price, arrows move a slider.
void Hand::PressByLetter(const Control& c, Choice& choice) {
  if (c.MovesByArrows() || c.use >= Control::Use::Pays) return choice.Take(c);
  choice.Pass(c);
  Press(c, false);
}
// Whoever clicks on and on at one place doesn't mean the price that has come there since. Nor has
// he read one before the picture shows what his last press did, or seen a window that has just come
// to the front and that he would close.
bool Hand::IsMeant(const Control* c, int x, int y, const ScreenView& seen, const Choice& choice) {
  const double last = std::exchange(clickedAt_, Time::RealNow());
  if (!c || IsLeaving(*c))
    return !seen.isPopup || !choice.isNew() || seen.window == clicked_.window;
  if (!Takes(c)) return true;
  if (IsActing(seen) || IsOld(seen)) return false;
  if (clickedAt_ >= last + kLongClick || !clicked_.area.Contains(x, y)) return true;
  return c->use == Control::Use::PaysAgain ? c->object == clicked_.object : c->DoesSame(clicked_);
}
// Where it lands on a slider sets that: its bar stands between the key and the border.
void Hand::PressByClick(const Control& c, int x, Choice& choice) {
  if (!c.MovesByArrows()) {
    isMouseDown_ = !IsBeingDone(c.object);
    if (c.isHeld) choice.Pass(c), Press(c, false);
    return;
  }
  choice.Take(c);
  if (c.kind == Control::Kind::Mark) return;
  const auto slider = c.object->Get<Slider>();
  const int first = c.area.x + 2, last = c.area.right() - 2;
  const float share = static_cast<float>(x - first) / static_cast<float>(std::max(last - first, 1));
  slider->DragTo(slider->minimum() + share * (slider->maximum() - slider->minimum()));
}
// What does nothing of its own while it is held is pressed when the mouse button comes up, and
// tells what it is after a while; neither if something else has come meanwhile.
void Hand::EndClick(const ScreenView& seen, Choice& choice) {
  const bool isLong = Time::RealNow() >= clickedAt_ + kLongClick;
  // To let go of a long one is no click.
  const Control before = isLong ? std::exchange(clicked_, {}) : clicked_;
  const auto c = std::ranges::find_if(seen.controls, [&](auto& c) { return c.DoesSame(before); });
  if (c == seen.controls.end() || !c->CanBeChosen() || seen.isUnread) return;
  isLong ? choice.Take(*c) : choice.Pass(*c);
  Press(*c, isLong);
}
void Hand::LetGo(bool isClick) {
  if (std::exchange(isHolding_, false)) isClick ? Input::Release() : Input::Cancel();
}

void Hand::OnFrame(const ScreenView& seen, ViewState& state) {
  // The same window may ask something else now.
  if (seen.isUnread) clicked_.object = {};
  // What has opened stays without being held.
  if (isHolding_ && !isMouseDown_ && (Time::RealNow() > holdEnds_ || PlaceOf(seen) != heldIn_))
    LetGo();
  if (IsTold(seen)) LetRead();
  if (IsBeingDone(pressed_)) answeredFrame_ = Time::Frame();
  OpenOnlyField(seen);
  PressEarly(seen, state.choice);
  if (isMouseDown_ && clicked_.object && !clicked_.isHeld &&
      Time::RealNow() >= clickedAt_ + kLongClick)
    EndClick(seen, state.choice);
  TouchWaiting(seen);
}

void Hand::PressEarly(const ScreenView& seen, Choice& choice) {
  if (Time::RealNow() > earlyEnds_ || seen.isUnread || EditedField(seen.controls)) early_.clear();
  if (early_.empty() || IsActing(seen)) return;
  const Control* c = PressedBy(early_.front(), seen.controls);
  if (!c) return;
  early_.erase(0, 1);
  if (c->use != Control::Use::Loses) PressByLetter(*c, choice);
}

void Hand::TouchWaiting(const ScreenView& seen) {
  if (Time::RealNow() > waitEnds_) waiting_ = {};
  if (!waiting_ || Tarn::InputBlocker::IsBlocked(waiting_)) return;
  // A message may close when it is touched, or goes by itself.
  if (message_ && Input::CoverOf(waiting_)) {
    if (!std::exchange(isMessageTouched_, true)) Input::Touch(message_);
    return;
  }
  LetGo();
  Input::Press(pressed_ = waiting_);
  pressedFrame_ = Time::Frame();
  if (isWaitingLong_ || (isMouseDown_ && waiting_ == clicked_.object))
    isHolding_ = true, heldIn_ = PlaceOf(seen), holdEnds_ = Time::RealNow() + kLongPress;
  else
    Input::Release();
  waiting_ = {};
}

// A popup that asks for a text takes it at once. One of which only a part is seen may hold more.
void Hand::OpenOnlyField(const ScreenView& seen) {
  constexpr int kFew = 3;
  const Control* field = nullptr;
  int count = 0;
  for (auto& c : seen.controls)
    if (seen.isPopup && c.CanBeChosen()) {
      ++count;
      if (c.kind == Control::Kind::Field) field = &c;
    }
  const bool isAsked = field && count <= kFew && !seen.hiddenAbove && !seen.hiddenBelow;
  if (isAsked && field->object != opened_) Press(*field, false);
  opened_ = isAsked ? field->object : nullptr;
}

void Hand::TypeInto(InputField& field, const TerminalEvent& e) {
  using Status = TouchKeyboard::Status;
  if (e.kind == Sign) return field.Type(Encoded(e.sign));
  if (e.kind == Enter || e.kind == Tab) return field.CloseKeyboard(Status::Done);
  if (e.kind == Escape) return field.CloseKeyboard(Status::Canceled);
  if (e.kind != Erase) return;
  std::string text = field.keyboard()->text;
  while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();
  if (!text.empty()) text.pop_back();
  field.Erase();
  field.Type(text);
}

void Hand::Miss(int x, int y) {
  LetGo();
  isMouseDown_ = false;
  // The next click of a quick hand may land a little beside it.
  clicked_ = Control{.area = {x - 3, y - 1, 7, 3}}, clickedAt_ = Time::RealNow();
}
void Hand::LetRead() { readUntil_ = Time::RealNow() + kReaction; }
bool Hand::IsTold(const ScreenView& seen) const {
  return !words_.empty() || (isHolding_ && !isMouseDown_) || ClosingWhenTouched(seen.controls);
}

void Hand::Do(const TerminalEvent& e, ScreenView& seen, ViewState& state) {
  const bool isTold = IsTold(seen);
  if (isTold) LetRead();
  if (e.kind != Enter && (e.kind != Sign || !IsActing(seen))) early_.clear();
  if (e.kind != Left && e.kind != Right) slide_ = {};
  const bool wasMouseDown = std::exchange(isMouseDown_, false);
  // Whoever moves away before he lets go doesn't want it, nor who does something else meanwhile.
  const bool isClick = wasMouseDown && e.kind == Release && clicked_.area.Contains(e.x, e.y);
  LetGo(isClick);
  if (isClick && !clicked_.isHeld) EndClick(seen, state.choice);
  if (wasMouseDown && !isClick && waiting_ == clicked_.object) waiting_ = {};
  if (e.kind == Release) return;
  if (const float by = ScrollOf(e.kind))
    return Scroll(seen, state, ControlAt(seen.controls, e.x, e.y, true), by);
  if (e.kind == TerminalEvent::Kind::Press || e.kind == Hold) {
    // On an explanation itself, not on what that covers. News only cover what takes something.
    if (state.HasMessageAt(e.x, e.y) &&
        (CloseMessage(seen, state) || Takes(ControlAt(seen.controls, e.x, e.y, false))))
      return Miss(e.x, e.y);
    return DoByMouse(e, seen, state.choice);
  }
  if (isTold && e.kind != Enter) {
    CloseMessage(seen, state);
    if (e.kind == Escape) return;
  }
  if (seen.isUnread) return;
  if (!DoByWriting(e, seen, state.choice) && !e.isPasted) DoByKey(e, seen, state);
}

void Hand::DoByMouse(const TerminalEvent& e, const ScreenView& seen, Choice& choice) {
  const Control* hit = ControlAt(seen.controls, e.x, e.y, false);
  const bool isMeant = e.kind == Hold || IsMeant(hit, e.x, e.y, seen, choice);
  if (seen.isUnread) return;
  typingEnds_ = 0;
  if (!isMeant) {
    LetRead();
    return Takes(hit) ? choice.Take(*hit) : void();  // as its key does
  }
  const bool isOnField = seen.battle.Contains(e.x, e.y);
  clicked_ = hit ? *hit : Control{.area = {e.x, e.y, 1, 1}};
  // The mark of the supports doesn't take the place.
  if (isOnField && (!hit || hit->kind == Control::Kind::Mark) &&
      PlaceHero(seen.controls, TouchPointAt(e.x, e.y)))
    return;
  if (!hit && isOnField) {
    const Control* c = choice.In(seen);
    if (c && c->kind == Control::Kind::Mark)
      MoveMark(*c, e.x - c->area.x - c->area.width / 2, e.y - c->area.y, 1);
    return;
  }
  if (!hit && seen.isPointing) return PointOut();
  if (!hit) return seen.front.Contains(e.x, e.y) || !seen.isPopup ? void() : GoBack(seen, choice);
  if (e.kind == TerminalEvent::Kind::Press) return PressByClick(*hit, e.x, choice);
  choice.Take(*hit);
  Press(*hit, true);
}

bool Hand::DoByWriting(const TerminalEvent& e, const ScreenView& seen, Choice& choice) {
  InputField* field = EditedField(seen.controls);
  const bool isText = e.kind == Sign || e.kind == Erase;
  const bool isTextEnd = e.kind == Enter || e.kind == Tab || e.kind == Escape;
  // Its window may have closed by itself, while he goes on writing.
  if (!field && (Time::RealNow() >= typingEnds_ || !(isText || isTextEnd))) return false;
  typingEnds_ = isText ? Time::RealNow() + kTyping : 0;
  if (!field) return true;
  if (e.kind == Enter || e.kind == Tab) {
    choice.Take(*std::ranges::find(seen.controls, field->object(), &Control::object));
    choice.Step(seen, 1);
  }
  TypeInto(*field, e);
  return true;
}

void Hand::GoBack(const ScreenView& seen, Choice& choice) {
  choice.Leave(seen);
  from_ = PlaceOf(seen), earlyEnds_ = Time::RealNow() + kEarly;
  Input::BackKey();
}

void Hand::DoByKey(const TerminalEvent& e, ScreenView& seen, ViewState& state) {
  Choice& choice = state.choice;
  const Control* chosen = choice.In(seen);
  switch (e.kind) {
    case Escape:
      return GoBack(seen, choice);
    case Tab:
      return choice.Step(seen, 1);
    case BackTab:
      return choice.Step(seen, -1);
    case Left:
    case Right:
      if (chosen && chosen->kind == Control::Kind::Slider)
        return MoveSlider(*chosen->object->Get<Slider>(), e.kind == Left ? -1 : 1);
      return Move(seen, state, e.kind == Left ? -1 : 1, 0);
    case Up:
    case Down:
      return Move(seen, state, 0, e.kind == Up ? -1 : 1);
    case Enter:
      if (Takes(chosen) && !seen.isPointing && Time::RealNow() < readUntil_)
        return void(CloseMessage(seen, state));
      // Who presses it right after another key hasn't seen yet what that has done.
      if (chosen && !IsActing(seen) && early_.empty() && !choice.isNew() &&
          !(Takes(chosen) && IsOld(seen)))
        PressByEnter(*chosen, seen, choice);
      return;
    case Sign:
      if (e.sign == ' ' && chosen && !waiting_) return choice.Take(*chosen), Press(*chosen, true);
      return PressKeys(e.sign < 128 ? Encoded(e.sign) : KeysOfHangul(e.sign), seen, state);
    default:
      return;
  }
}

void Hand::PointOut() { words_ = Tarn::Translate("Press what is bright first."); }

// One key, or those of a syllable.
void Hand::PressKeys(const std::string& keys, const ScreenView& seen, ViewState& state) {
  if (keys.empty()) return;
  const double now = Time::RealNow();
  const bool hasAsked = now < earlyEnds_;
  const Control* c = PressedBy(keys.front(), seen.controls);
  earlyEnds_ = now + kEarly;
  if (IsActing(seen)) {  // one after the other
    if (!c || c->object != waiting_) early_ += keys;
    return;
  }
  early_ = keys.substr(1);
  if (c) {
    from_ = PlaceOf(seen);
    return PressByLetter(*c, state.choice);
  }
  state.choice.ForgetPrice();  // the next Enter isn't for what was chosen before
  if (seen.isPointing) {
    PointOut();
  } else if (!state.keys.WasKnown(keys.front(), now) || (hasAsked && from_ != PlaceOf(seen))) {
    early_ = keys;  // who knows the page that he opens needn't wait for it
  }
}

// Back it moves half as far, so that a few turns find one number among thousands. Who goes on in
// one direction soon moves as far as ever.
void Hand::MoveSlider(Slider& slider, int by) {
  constexpr int kFew = 2;
  if (slide_.steps * by < 0)
    slide_ = {slide_.part / 2};
  else if (std::abs(slide_.steps) > kFew)
    slide_.part = std::min(slide_.part * 2, Slide().part);
  slide_.steps += by;
  const float range = slider.maximum() - slider.minimum();
  const float step =
      range > 1 ? std::max(1.f, std::round(range * slide_.part)) : range * slide_.part;
  slider.DragTo(slider.value() + static_cast<float>(by) * step);
}

// A chosen hero goes where the field is touched. Only the button that lies there takes the touch.
// Tells whether there is any.
bool Hand::PlaceHero(const Controls& controls, Vector2 point) {
  const std::string label = Tarn::Datatable::GetUIText(Tarn::UITextEnum::BATTLE_PLAY_DEPLOY);
  bool isThere = false, isTaken = false;
  for (const Control& c : controls)
    if (c.CanBeChosen() && c.label == label) {
      Input::Press(c.object);
      Input::Move(point);
      Input::Release();
      isThere = true;
      const auto canvas = c.object->GetInParents<Canvas>();
      isTaken |= ContainsScreenPoint(*c.object, point, canvas->worldCamera());
    }
  if (isThere && !isTaken) Tarn::Say(Tarn::UITextEnum::BATTLE_PLAY_CANNOT_DEPLOY);
  return isThere;
}
// Where it may not stand it stays behind: of so many steps the nearest that it can take counts.
void Hand::MoveMark(const Control& mark, int right, int down, int steps) {
  const auto place = Tarn::BattleDisplay::Inst().GetSupportIndicatorPosition();
  if (!place) return;
  Vector2 at(0);
  Input::Press(mark.object);
  for (; steps > 0; --steps) {
    const Vector2 to = DragFrom(*place, right * steps, down * steps);
    Input::MoveBy(to - std::exchange(at, to));
  }
  Input::Release();
}

// Tells whether there was more.
static bool ScrollFront(const ScreenView& seen, ViewState& state, float by) {
  if ((by < 0 ? seen.hiddenAbove : seen.hiddenBelow) <= 0) return false;
  const float lines = std::max(std::abs(by) * static_cast<float>(seen.front.height), 1.f);
  state.scroll += static_cast<int>(std::copysign(lines, by));
  return true;
}

// The page first, then the list on it. Some last lines aren't worth a key of their own; Home and
// End mean both.
void Hand::Scroll(const ScreenView& seen, ViewState& state, const Control* list, float by) {
  constexpr int kFew = 3;
  const bool hasMoved = ScrollFront(seen, state, by);
  const int hidden = by < 0 ? seen.hiddenAbove : seen.hiddenBelow;
  if (hasMoved && hidden > kFew && std::abs(by) < kAll) return;
  if (!list)
    for (auto& c : seen.controls)
      if (c.kind == Control::Kind::List && c.isReachable) list = &c;
  if (list) ScrollList(*list, by);
}

// What goes on scrolls under the arrow before the choice leaves it.
void Hand::Move(ScreenView& seen, ViewState& state, int right, int down) {
  if (const Control* c = state.choice.In(seen); c && c->kind == Control::Kind::Mark) {
    constexpr int kWide = 6, kHigh = 2, kSteps = 10;
    return MoveMark(*c, right * kWide, down * kHigh, kSteps);
  }
  const auto isIn = [](const Control* c, const Area& a) {
    return c && a.Contains(c->area.x, c->area.y);
  };
  const Control* to = nullptr;
  const auto leaves = [&](const Area& a) { return isIn(state.choice.In(seen), a) && !isIn(to, a); };
  const auto look = [&](bool isAgain) {
    if (isAgain) seen = DrawScreen(seen.picture.width(), seen.picture.height(), state);
    to = state.choice.Next(seen, right, down);
  };
  look(false);
  while (down && std::ranges::any_of(seen.controls, [&](const Control& c) {
           return c.kind == Control::Kind::List && c.isReachable && leaves(c.area) &&
                  ScrollList(c, kStep * static_cast<float>(down));
         }))
    look(true);
  if (down && (!to || leaves(seen.front)) &&
      ScrollFront(seen, state, kStep * static_cast<float>(down))) {
    look(true);
    if (!isIn(to, seen.front)) return;  // a text, to be read
  }
  if (to) state.choice.Take(*to, down != 0);
}

}  // namespace App
