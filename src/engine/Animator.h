#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Asset.h"
#include "engine/SceneObject.h"
#include "engine/Value.h"

namespace Engine {

// States and parameters are known by a number made of their name; never 0 or -1.
constexpr int32_t AnimatorHash(std::string_view name) {
  uint32_t h = 2166136261u;
  for (char c : name) h = (h ^ static_cast<uint8_t>(c)) * 16777619u;
  int32_t n = static_cast<int32_t>(h);
  return n == 0 || n == -1 ? 1 : n;
}
struct AnimatorName {
  int32_t hash;
  constexpr AnimatorName(int32_t h) : hash(h) {}
  constexpr AnimatorName(const char* name) : hash(AnimatorHash(name)) {}
  constexpr AnimatorName(std::string_view name) : hash(AnimatorHash(name)) {}
  AnimatorName(const std::string& name) : hash(AnimatorHash(name)) {}
  constexpr bool operator==(const AnimatorName&) const = default;
};

// Calls an operation of the components on the animator's own object. When none of them has one of
// that name, "OnAnimationEvent" gets the name as its text.
struct ClipEvent {
  double time = 0;
  std::string operation;
  Value argument = {};  // none, a number, a text, or the name of a template
};

class AnimationClip : public Asset {
 public:
  double length = 0;              // in seconds
  std::vector<ClipEvent> events;  // in order of time
  // Exists for the whole run.
  static Ref<AnimationClip> Make(std::string name, double length,
                                 std::vector<ClipEvent> events = {});
};

struct AnimatorState {
  std::string name;
  Ref<AnimationClip> clip;
  bool loop = false;
  double speed = 1;
  std::string speedBy;  // a float parameter that the speed is multiplied with
};

// Conditions: "IsDead" (a flag or trigger is set), "!IsMoving", "SkillIndex=2".
struct AnimatorTransition {
  std::vector<std::string> from;  // none: every state; "!DIE": every state but that
  std::string to;
  std::vector<std::string> when;
  bool atEnd = false;  // only when the state's clip has ended
  bool again = false;  // may lead into the state that it starts from
};

// What animators run: states, and the ways between them. The first state is the one that they
// begin with. An override controller has the graph of another one and replaces its clips.
class AnimatorController : public Asset {
 public:
  struct ClipPair {
    Ref<AnimationClip> original, replacement;  // no replacement, or the same: it stays
  };

  void SetStates(std::vector<AnimatorState> states);
  void SetTransitions(const std::vector<AnimatorTransition>& transitions);
  // The value that a parameter has whenever an animator begins; 0 if nothing is said.
  void SetDefault(AnimatorName parameter, double value);
  // From scene data, in place or under "animators" in a file. Raises a ValueError. Either a list of
  // clips, each of which is a state; or a graph:
  //   {"states": [["IDLE", 1, true], {"clip": ["RUN", 1, true], "speedBy": "RunAnimSpeed"}],
  //    "parameters": {"SkillIndex": -1},
  //    "transitions": [{"from": "IDLE", "to": "RUN", "if": ["IsMoving"], "atEnd": false}]}
  // or another one with clips of its own; the other one comes first in the files:
  //   {"base": "Unit", "clips": {"IDLE": ["Knight_IDLE", 2, true]}}
  void Read(const Value& v);

  // Makes this an override controller; the pairs are the base's clips in its order.
  void SetBase(const Ref<AnimatorController>& base);
  const std::vector<ClipPair>& overrides() const { return overrides_; }
  void SetOverrides(std::vector<ClipPair> pairs) { overrides_ = std::move(pairs); }

  std::vector<Ref<AnimationClip>> clips() const;  // those that are played, each once
  const std::vector<AnimatorState>& states() const;

 private:
  friend class Animator;
  struct Condition {
    int32_t parameter;
    bool equals;  // to the value; otherwise: not to it
    double value;
  };
  struct Way {
    std::vector<bool> from;
    size_t to;
    std::vector<Condition> when;
    bool atEnd, again;
  };
  struct Default {
    int32_t parameter;
    double value;
  };
  const AnimatorController& graph() const;
  size_t Find(int32_t hash) const;  // npos when there is none
  size_t StateNamed(const std::string& name) const;
  Ref<AnimationClip> ClipOf(const AnimatorState& s) const;

  std::vector<AnimatorState> states_;
  std::vector<int32_t> hashes_;  // of the states
  std::vector<Way> ways_;
  std::vector<Default> defaults_;
  Ref<AnimatorController> base_;
  std::vector<ClipPair> overrides_;
};
// Scene data gives a controller by name or describes it in place.
void ReadValue(Ref<AnimatorController>& c, const Value& v);

class Animator;

// Code that is told of the states that an animator enters.
class StateBehaviour : public Entity {
 public:
  virtual void OnStateEnter(Animator& animator, AnimatorName state) = 0;
};

// Plays the states of a controller. It begins with the first state whenever its object is switched
// on, and goes on from where it was when only the animator is.
// With nothing to play, or a clip without length, it reads as a state that has ended.
//
// In scene data, each clip is a state: its name, its seconds, its events; `true` makes it loop.
//   SET(m_Animator.clips, {{"Show", 0.5, "Show_Reward@0.1", "OnSkillEvent(2)@0.3"}})
class Animator : public Component {
  SCENE_CLASS(Animator, Component)
 public:
  Ref<AnimatorController> controller() const { return clips; }
  void SetController(const Ref<AnimatorController>& c);  // begins with its first state

  // ----- states; all of this applies at once -----
  bool HasState(AnimatorName state) const;
  // From a share of its length, 1 and more being its end. 0 means the present state.
  void Play(AnimatorName state, double normalizedTime = 0);
  void Rebind();  // the first state, and all parameters as they were at first
  AnimatorName state() const;
  double normalizedTime() const;  // goes on past 1 in loops and after the end
  bool isLoop() const;
  Ref<AnimationClip> clip() const;  // of the present state

  // ----- parameters; they work in the next step of the animator -----
  void SetFlag(AnimatorName p, bool on) { Set(p, on); }
  void SetInt(AnimatorName p, int32_t v) { Set(p, v); }
  void SetFloat(AnimatorName p, float v) { Set(p, static_cast<double>(v)); }
  // Lapses when no transition uses it in the next step.
  void SetTrigger(AnimatorName p) { Set(p, 1, true); }
  void ResetTrigger(AnimatorName p) { Set(p, 0); }
  bool GetFlag(AnimatorName p) const { return Get(p.hash) != 0; }
  int32_t GetInt(AnimatorName p) const { return static_cast<int32_t>(Get(p.hash)); }

  // 0 stops it: no time, no transitions, no events, and parameters wait.
  void SetSpeed(float speed) { speed_ = speed; }
  float speed() const { return speed_; }
  void SetRealTime(bool on) { realTime = on; }  // needed by all that plays over a pause

  // The behaviour of a class, made when it is first asked for. It stays with the animator.
  template <class T>
  Ref<T> Behaviour() {
    for (auto& b : behaviours_)
      if (auto* t = dynamic_cast<T*>(b.get())) return t;
    behaviours_.push_back(std::make_unique<T>());
    return static_cast<T*>(behaviours_.back().get());
  }

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  friend struct AnimatorStep;
  struct Parameter {
    int32_t hash;
    double value;
    bool trigger, armed;
  };
  void Set(AnimatorName p, double value, bool trigger = false);
  double Get(int32_t hash) const;
  // Begins anew when the object has been switched on since the last time. All that reads or changes
  // the state comes through here, since a disabled animator isn't told.
  const Animator& Current() const;
  void Enter(size_t state, double normalizedTime);
  bool Take(bool atEnd);  // a transition, when there is one
  double Length() const;
  void Step(double delta);
  // These tell whether the step may go on: no callback has stopped, ended or changed the animator.
  bool Report();
  bool Advance(double delta);
  bool GoesOn(uint32_t entries) const;

  Ref<AnimatorController> clips;
  bool realTime = false;
  float speed_ = 1;
  std::vector<std::unique_ptr<StateBehaviour>> behaviours_;

  std::vector<Parameter> parameters_;
  size_t state_ = 0;
  Ref<AnimationClip> clip_;
  double time_ = 0, cycle_ = 0;
  size_t nextEvent_ = 0;
  uint32_t entries_ = 0;  // tells whether a callback has changed the state
  uint32_t begun_ = 0;    // the object's count of activations by then
  bool reportEntry_ = false;
  size_t listed_ = 0;
};

}  // namespace Engine
