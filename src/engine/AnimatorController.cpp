/*
 * Builds what animators run, from calls or from scene data. Names of states and parameters become
 * hashes, and transitions become indexes and flags, so that an animator's step compares no texts.
 * An override controller has no states of its own: it follows base_ to the graph and only swaps
 * clips. Read sets states, then defaults, then transitions, since a transition can only be
 * resolved once its states are there. Bad data raises a ValueError.
 */
#include <algorithm>
#include <charconv>

#include "engine/Animator.h"
#include "engine/Described.h"

namespace Engine {

Ref<AnimationClip> AnimationClip::Make(std::string name, double length,
                                       std::vector<ClipEvent> events) {
  auto* c = new AnimationClip;
  static auto* all = new std::vector<AnimationClip*>;  // keeps them reachable
  all->push_back(c);
  c->SetName(std::move(name));
  c->length = std::max(length, 0.0);
  // An event beyond the clip would never be reached; one at 0.5 in a clip of 0.3 seconds comes at
  // 0.3.
  for (auto& e : events) e.time = std::clamp(e.time, 0.0, c->length);
  // Animators stop at the first event that is still ahead, so the order must be by time. Events at
  // the same time keep the order they were given in.
  std::stable_sort(events.begin(), events.end(), [](auto& a, auto& b) { return a.time < b.time; });
  c->events = std::move(events);
  return c;
}

const AnimatorController& AnimatorController::graph() const {
  auto* c = this;
  while (c->base_) c = c->base_.get();
  return *c;
}
const std::vector<AnimatorState>& AnimatorController::states() const { return graph().states_; }

size_t AnimatorController::Find(int32_t hash) const {
  auto& all = graph().hashes_;
  auto it = std::find(all.begin(), all.end(), hash);
  return it == all.end() ? std::string::npos : static_cast<size_t>(it - all.begin());
}
size_t AnimatorController::StateNamed(const std::string& name) const {
  size_t i = Find(AnimatorHash(name));
  if (i == std::string::npos) throw ValueError("there is no state " + name);
  return i;
}

void AnimatorController::SetStates(std::vector<AnimatorState> states) {
  states_ = std::move(states);
  hashes_.clear();
  for (auto& s : states_) hashes_.push_back(AnimatorHash(s.name));
  // Transitions hold indexes into the old states, so they go too and must be set again afterwards.
  ways_.clear();
}

void AnimatorController::SetTransitions(const std::vector<AnimatorTransition>& transitions) {
  ways_.clear();
  for (auto& t : transitions) {
    Way w{.from = {}, .to = StateNamed(t.to), .when = {}, .atEnd = t.atEnd, .again = t.again};
    // The first entry decides how the whole list is read, so either all entries have a "!" or
    // none. With the states IDLE, RUN and DIE, "!DIE" gives true, true, false; an empty list
    // leaves all true.
    bool allBut = t.from.empty() || t.from[0].starts_with('!');
    w.from.assign(states_.size(), allBut);
    for (auto& f : t.from) w.from[StateNamed(allBut ? f.substr(1) : f)] = !allBut;
    for (std::string_view c : t.when) {
      bool no = c.starts_with('!');
      if (no) c.remove_prefix(1);
      size_t sign = c.find('=');
      double value = 0;
      if (sign != c.npos) std::from_chars(c.data() + sign + 1, c.data() + c.size(), value);
      // A bare name is compared with 0. "IsDead" becomes "not equal to 0", "!IsMoving" becomes
      // "equal to 0", "SkillIndex=2" becomes "equal to 2", and "!SkillIndex=2" becomes "not equal
      // to 2".
      w.when.push_back({AnimatorHash(c.substr(0, sign)), no == (sign == c.npos), value});
    }
    ways_.push_back(std::move(w));
  }
}

void AnimatorController::SetDefault(AnimatorName parameter, double value) {
  defaults_.push_back({parameter.hash, value});
}

void AnimatorController::SetBase(const Ref<AnimatorController>& base) {
  if (base && &base->graph() == this) throw ValueError("a controller can't override itself");
  base_ = base;
  overrides_.clear();
  if (!base) return;
  // A clip that several states share gets one pair, so its replacement applies to all of them.
  // Pairs start without a replacement, which keeps the base's clip.
  for (auto& s : base->states())
    if (s.clip && std::none_of(overrides_.begin(), overrides_.end(),
                               [&](auto& p) { return p.original == s.clip; }))
      overrides_.push_back({s.clip, {}});
}

Ref<AnimationClip> AnimatorController::ClipOf(const AnimatorState& s) const {
  // Goes from this controller towards the graph, so the outermost replacement wins. The pairs at
  // every level name the graph's own clips, which is why each is compared with s.clip.
  for (auto* c = this; c->base_; c = c->base_.get())
    for (auto& p : c->overrides_)
      if (p.replacement && p.original == s.clip) return p.replacement;
  return s.clip;
}

std::vector<Ref<AnimationClip>> AnimatorController::clips() const {
  std::vector<Ref<AnimationClip>> r;
  for (auto& s : states()) {
    // Two states may end up with the same clip after replacement, so duplicates are sought among
    // the results.
    auto c = ClipOf(s);
    if (c && std::find(r.begin(), r.end(), c) == r.end()) r.push_back(c);
  }
  return r;
}

// ----- from scene data -----

namespace {

double ReadNumber(std::string_view text) {
  double n = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), n);
  // The whole text has to be a number: "0.1s" is refused and not read as 0.1.
  if (error != std::errc() || end != text.data() + text.size())
    throw ValueError("not a number: " + std::string(text));
  return n;
}

// "Show_Reward@0.1", "OnSkillEvent(2)@0.3"; without a time it comes at the clip's end.
ClipEvent ReadEvent(std::string_view text, double length) {
  ClipEvent e{.time = length, .operation = {}};
  if (size_t at = text.rfind('@'); at != text.npos) {
    e.time = ReadNumber(text.substr(at + 1));
    text = text.substr(0, at);
  }
  size_t open = text.find('(');
  e.operation = text.substr(0, open);
  if (open == text.npos) return e;
  // Leaves out both brackets, taking the last character for the closing one. In "OnSkillEvent(2)"
  // the bracket is at 12 of 15 characters, so 15 - 12 - 2 = 1 character remains.
  std::string_view argument = text.substr(open + 1, text.size() - open - 2);
  double n = 0;
  auto [end, error] = std::from_chars(argument.data(), argument.data() + argument.size(), n);
  // Only an argument that is a number from start to end is passed as one; anything else stays a
  // text.
  if (error == std::errc() && end == argument.data() + argument.size())
    e.argument = n;
  else
    e.argument = argument;
  return e;
}

// {name, seconds, events ..., true for a loop}
AnimatorState ReadClip(const List& l) {
  AnimatorState s;
  s.name = l.at(0).AsText();
  double length = l.size() > 1 ? l[1].AsDouble() : 0;
  std::vector<ClipEvent> events;
  for (size_t i = 2; i < l.size(); ++i) {
    if (l[i].kind() == Value::Kind::Bool)
      s.loop = l[i].AsBool();
    else
      events.push_back(ReadEvent(l[i].AsText(), length));
  }
  // The clip takes the state's name, and by that name an override controller finds it under
  // "clips".
  s.clip = AnimationClip::Make(s.name, length, std::move(events));
  return s;
}

AnimatorState ReadState(const Value& v) {
  // A name alone makes a state without a clip, which counts as ended as soon as it is entered.
  if (v.isText()) return {.name = v.AsText(), .clip = {}, .speedBy = {}};
  if (v.isList()) return ReadClip(v.AsList());
  auto* clip = v.Find("clip");
  if (!clip) throw ValueError("a state needs a clip");
  AnimatorState s = ReadClip(clip->AsList());
  if (auto* x = v.Find("speed")) s.speed = x->AsDouble();
  if (auto* x = v.Find("speedBy")) s.speedBy = x->AsText();
  return s;
}

std::vector<std::string> ReadTexts(const Value* v) {
  std::vector<std::string> r;
  if (v && v->isText()) r.push_back(v->AsText());
  if (v && v->isList())
    for (auto& t : v->AsList()) r.push_back(t.AsText());
  return r;
}

}  // namespace

void AnimatorController::Read(const Value& v) {
  if (auto* base = v.Find("base")) {
    Ref<AnimatorController> b;
    ReadValue(b, *base);
    SetBase(b);
    if (auto* clips = v.Find("clips")) {
      for (auto& [name, clip] : clips->AsMap()) {
        auto p = std::find_if(overrides_.begin(), overrides_.end(),
                              [&](auto& x) { return x.original->name() == name; });
        if (p == overrides_.end()) throw ValueError("the base has no clip " + name);
        // Only the clip is taken from the list. Whether the state loops is still decided by the
        // base.
        p->replacement = ReadClip(clip.AsList()).clip;
      }
    }
    return;
  }
  auto* graph = v.Find("states");
  const List& list = graph ? graph->AsList() : v.AsList();
  std::vector<AnimatorState> states;
  // A text followed by a number is one clip, as in {"Show", 0.5}; a text followed by anything else
  // starts a list of states.
  if (!graph && !list.empty() && list[0].isText() && list.size() > 1 && list[1].isNumber())
    states.push_back(ReadClip(list));  // a single clip
  else
    for (auto& s : list) states.push_back(ReadState(s));
  SetStates(std::move(states));
  // SetStates leaves the defaults alone, so those of an earlier reading are removed here.
  defaults_.clear();
  if (auto* parameters = v.Find("parameters"))
    for (auto& [name, value] : parameters->AsMap()) SetDefault(name, value.AsDouble());
  if (auto* list = v.Find("transitions")) {
    std::vector<AnimatorTransition> transitions;
    for (auto& t : list->AsList()) {
      auto flag = [&](const char* name) { return t.Find(name) && t.Find(name)->AsBool(); };
      if (!t.Find("to")) throw ValueError("a transition needs a state to lead to");
      transitions.push_back({.from = ReadTexts(t.Find("from")),
                             .to = t.Find("to")->AsText(),
                             .when = ReadTexts(t.Find("if")),
                             .atEnd = flag("atEnd"),
                             .again = flag("again")});
    }
    SetTransitions(transitions);
  }
}

void ReadValue(Ref<AnimatorController>& c, const Value& v) {
  // Emptied first, so that an error raised below doesn't leave the former controller in place.
  c = {};
  if (v.isNull()) return;
  if (v.isText()) return void(c = Asset::Named<AnimatorController>(v.AsText()));
  c = Described<AnimatorController>::Get(v, [&](AnimatorController& made) { made.Read(v); });
}

}  // namespace Engine
