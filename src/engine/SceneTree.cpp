/*
 * Builds object trees, calls the hooks of their components and takes the trees down again. Sync
 * compares a component's flags with its live state, calls OnEnabled or OnDisabled and enters it in
 * the frame lists; Refresh and Wake walk a tree first and call Sync afterwards. The frame steps
 * then work through those lists. Destroying marks things as doomed, End runs their last hooks, and
 * DestroyDoomed frees the memory. Hooks may change or destroy anything, so loops that call them
 * hold Refs and test them again.
 */
#include "engine/SceneTree.h"

#include <algorithm>

#include "engine/MainThread.h"
#include "engine/Value.h"

namespace Engine {

// The components that get one kind of frame call, in the order of their classes' numbers and then
// of creation. Entries of components that went away are dropped on the way.
struct SceneTree::Calls {
  struct Entry {
    Ref<Component> component;
    int order;
    uint64_t born;
    // The class's number counts first and age second: number -5 born 9th comes before number 0
    // born 2nd.
    bool operator<(const Entry& o) const {
      return order != o.order ? order < o.order : born < o.born;
    }
  };
  std::vector<Entry> entries;
  bool sorted = true;

  void Add(Component* c) {
    Entry e{c, c->sceneClass().order, c->born_};
    // Comparing with the last entry is enough: while entries arrive in order the list stays sorted
    // and Sort has nothing to do.
    if (!entries.empty() && e < entries.back()) sorted = false;
    entries.push_back(e);
  }
  void Sort() {
    if (!sorted) std::stable_sort(entries.begin(), entries.end());
    sorted = true;
  }
};

namespace {

struct World {
  std::vector<SceneObject*> roots;
  // Held as Refs, because something doomed may be ended by another call before its turn comes.
  std::vector<Ref<SceneObject>> doomedObjects;
  std::vector<Ref<Component>> doomedComponents;
  std::vector<Entity*> graveyard;  // dead, but perhaps still on the call stack
  uint64_t lastBorn = 0;
  // Number of the present scene, given to new objects. It starts at 1 because ReplaceScene spares
  // roots whose number is 0.
  uint32_t scene = 1;
};
World& world() {
  static World* w = new World;
  return *w;
}

}  // namespace

static SceneTree::Calls& firstFrames() {
  static auto* c = new SceneTree::Calls;
  return *c;
}
static SceneTree::Calls& frames() {
  static auto* c = new SceneTree::Calls;
  return *c;
}
static SceneTree::Calls& lateFrames() {
  static auto* c = new SceneTree::Calls;
  return *c;
}

// Returns false if the call threw; the error is logged as "Class.hook: text" and goes no further.
// c is still read after the call, which works even if the hook ended its own component, since that
// waits in the graveyard.
bool GuardHook(const char* what, const Component* c, const std::function<void()>& call) {
  try {
    call();
    return true;
  } catch (...) {
    std::string text = CurrentErrorText();
    LogError(std::string(c->sceneClass().name) + "." + what + ": " + text);
    return false;
  }
}

const std::vector<SceneObject*>& Roots() { return world().roots; }

static void CollectActive(SceneObject* o, std::vector<Component*>& r) {
  if (!o->ActiveInScene()) return;
  for (auto* c : o->components()) r.push_back(c);
  for (auto* k : o->children()) CollectActive(k, r);
}

std::vector<Component*> ActiveComponents() {
  std::vector<Component*> r;
  for (auto* o : Roots()) CollectActive(o, r);
  return r;
}

// ----- building -----

SceneObject* SceneTree::NewObject(const std::string& name, SceneObject* parent) {
  auto* o = new SceneObject;
  o->SetName(name);
  o->SetTag("");
  o->scene_ = world().scene;
  world().roots.push_back(o);
  // Starts out as an active root. With a parent, Attach takes it out of the roots again and
  // Refresh works out its real state.
  o->inScene_ = true;
  if (parent) Attach(o, parent), Refresh(o);
  return o;
}

// Without a parent the twin is not among the roots yet; Attach puts it there. Its inScene_ is
// worked out by Wake.
SceneObject* SceneTree::NewTwin(const SceneObject& s, SceneObject* parent) {
  auto* o = new SceneObject;
  o->parent_ = parent;
  if (parent) parent->children_.push_back(o);
  o->children_.reserve(s.children_.size());
  o->components_.reserve(s.components_.size());
  o->name_ = s.name_, o->tag_ = s.tag_, o->place_ = s.place_, o->layer_ = s.layer_;
  o->active_ = s.active_;
  o->scene_ = world().scene;
  return o;
}

Component* SceneTree::NewComponent(const SceneClass& c, SceneObject* o, bool enabled) {
  Component* k = c.make();
  if (!k) throw std::runtime_error(std::string(c.name) + " is abstract");
  // Numbers rise with each component made, which gives Calls its order among equal classes.
  k->object_ = o, k->enabled_ = enabled, k->born_ = ++world().lastBorn;
  o->components_.push_back(k);
  return k;
}

Component* SceneTree::Add(const SceneClass& c, SceneObject* o) {
  Component* k = NewComponent(c, o);
  // No hooks in an inert tree: created_ stays false, so Wake calls OnCreated once the tree has
  // been planted.
  if (o->inert_) return k;
  k->created_ = true;
  // OnCreated may destroy its own component, so Sync runs only if the reference still holds.
  Ref<Component> alive = k;
  GuardHook("OnCreated", k, [&] { k->OnCreated(); });
  if (alive) Sync(k);
  return k;
}

void SceneTree::MoveComponentFirst(Component* c) {
  auto& all = c->object_->components_;
  std::erase(all, c);
  all.insert(all.begin(), c);
}

// Moves only the links and marks and calls no hooks; Refresh has to follow where the active state
// may change. The object goes to the end of its new list.
void SceneTree::Attach(SceneObject* o, SceneObject* parent) {
  std::erase(o->parent_ ? o->parent_->children_ : world().roots, o);
  o->parent_ = parent;
  (parent ? parent->children_ : world().roots).push_back(o);
  // The whole subtree takes over the parent's scene number and inertness. An object that becomes a
  // root keeps its own.
  if (parent) MarkScene(o, parent->scene_, parent->inert_);
}

void SceneTree::MarkScene(SceneObject* o, uint32_t scene, bool inert) {
  o->scene_ = scene, o->inert_ = inert;
  for (auto* k : o->children_) MarkScene(k, scene, inert);
}

SceneObject* SceneTree::NewPart(std::string_view name, SceneObject* parent) {
  auto* o = new SceneObject;
  o->SetName(name);
  o->SetTag("");
  o->inert_ = true;
  // A root is a rectangle, and so is a part below a rectangle; below a plain transform it is plain
  // too.
  o->place_.isRect = !parent || parent->place_.isRect;
  o->place_.anchorMin = {0, 0}, o->place_.anchorMax = {1, 1};
  o->parent_ = parent;
  if (parent) parent->children_.push_back(o);
  return o;
}

void SceneTree::SetRect(SceneObject* o, const Value& v) {
  if (v.isNull())
    o->place_.isRect = false;
  else
    o->SetRect(v);
}

void SceneTree::Plant(SceneObject* root) {
  world().roots.push_back(root);
  // Clearing the inert mark is what lets Wake in, as it passes over inert roots.
  MarkScene(root, world().scene, false);
}

// Runs no hooks and does not unlink o from a parent or the roots, so it is meant for the root of a
// tree that was never planted.
void SceneTree::Discard(SceneObject* o) {
  for (auto* c : o->components_) delete c;
  for (auto* k : o->children_) Discard(k);
  delete o;
}

// ----- hooks -----

void SceneTree::Sync(Component* c) {
  // Live needs all three: OnCreated has been called, the component is enabled, and its object and
  // all parents are active.
  bool want = c->created_ && c->enabled_ && c->object_->inScene_;
  if (want == c->live_) return;
  // Set before the hook, so that a nested Sync from inside it sees the new state and does not call
  // the same hook twice.
  c->live_ = want;
  if (!want) {
    GuardHook("OnDisabled", c, [&] { c->OnDisabled(); });
    return;
  }
  const SceneClass& k = c->sceneClass();
  if (!c->started_) {
    // The flags mean "already listed". A component switched off and on again within one frame is
    // still in the list and must not get a second entry.
    if (!c->awaitsFirst_) c->awaitsFirst_ = true, firstFrames().Add(c);
  }
  if (k.hasFrame && !c->inFrame_) c->inFrame_ = true, frames().Add(c);
  if (k.hasLateFrame && !c->inLate_) c->inLate_ = true, lateFrames().Add(c);
  GuardHook("OnEnabled", c, [&] { c->OnEnabled(); });
}

// Works in two stages: first the new inScene_ of the whole subtree is settled, then the hooks run.
// A hook thus sees the final state of all objects, not a half updated tree.
void SceneTree::Refresh(SceneObject* o) {
  if (o->inert_) return;
  std::vector<Ref<Component>> changed;
  std::vector<Ref<SceneObject>> off;
  auto walk = [&](auto& self, SceneObject* x, bool above) -> void {
    bool now = above && x->active_;
    // An unchanged object has unchanged children, so the walk ends there. The top one is passed
    // through anyway.
    if (now == x->inScene_ && x != o) return;  // nothing changes further down
    bool was = x->inScene_;
    x->inScene_ = now;
    if (now != was) {
      for (auto* c : x->components_) changed.push_back(c);
      if (now) ++x->activations_;
      if (!now) off.push_back(x);
    }
    for (auto* k : x->children_) self(self, k, now);
  };
  // A root counts as standing below something active.
  walk(walk, o, !o->parent_ || o->parent_->inScene_);
  // Hooks may change anything, so each component is looked at afresh.
  for (auto& c : changed)
    if (c) Sync(c.get());
  // Routines end after the OnDisabled hooks, and for every component of a switched off object,
  // even disabled ones. Sync itself stops none.
  for (auto& x : off)
    if (x)
      for (auto* c : std::vector(x->components_)) Routines::StopAll(c);
}

void SceneTree::Wake(SceneObject* root) { Wake(std::vector<SceneObject*>{root}); }

// Goes over all roots together, so that each OnCreated in them comes before the first OnEnabled
// made here. Code in OnEnabled can therefore rely on its neighbours being created.
void SceneTree::Wake(const std::vector<SceneObject*>& roots) {
  std::vector<Ref<Component>> all;
  auto walk = [&](auto& self, SceneObject* o, bool above) -> void {
    o->inScene_ = above && o->active_;
    for (auto* c : o->components_) all.push_back(c);
    for (auto* k : o->children_) self(self, k, o->inScene_);
  };
  for (auto* r : roots) {
    if (r->inert_) continue;
    walk(walk, r, !r->parent_ || r->parent_->inScene_);
  }
  bool ordered =
      std::any_of(all.begin(), all.end(), [](auto& c) { return c->sceneClass().order != 0; });
  if (ordered) {
    // The stable sort keeps the walk's order, parents first, among classes with equal numbers.
    std::stable_sort(all.begin(), all.end(), [](auto& a, auto& b) {
      return a->sceneClass().order < b->sceneClass().order;
    });
  }
  for (auto& c : all) {
    // An earlier hook may have destroyed the component, or it was created before this call.
    if (!c || c->created_) continue;
    Component* k = c.get();
    k->created_ = true;
    GuardHook("OnCreated", k, [&] { k->OnCreated(); });
  }
  for (auto& c : all)
    if (c) Sync(c.get());
}

void SceneTree::Run(Calls& calls, void (Component::*hook)(), const char* name,
                    bool Component::* listed) {
  calls.Sort();
  // What is added meanwhile waits for the next frame.
  size_t count = calls.entries.size(), kept = 0;
  for (size_t i = 0; i < count; ++i) {
    Component* c = calls.entries[i].component.get();
    if (!c) continue;
    // Dropped by not counting it in kept. Clearing the flag lets Sync list it again.
    if (!c->live_) {
      c->*listed = false;  // listed again once it is live
      continue;
    }
    // A component that has not had its first frame keeps its entry but gets no call yet.
    if (c->started_ && !c->doomed_) GuardHook(name, c, [&] { (c->*hook)(); });
    // Looked up by index again, because the hook may have ended the component or made the vector
    // grow and move.
    if (calls.entries[i].component) {
      if (kept != i) calls.entries[kept] = calls.entries[i];
      ++kept;
    }
  }
  // Removes only the gap between kept and count. With 4 entries, one of them gone, and a fifth
  // added by a hook, kept is 3: index 3 is erased and the new entry moves there from index 4.
  calls.entries.erase(calls.entries.begin() + static_cast<std::ptrdiff_t>(kept),
                      calls.entries.begin() + static_cast<std::ptrdiff_t>(count));
}

void SceneTree::FirstFrames() {
  Calls now;
  // With the list swapped out, components enabled by these hooks land in a fresh one and wait for
  // the next call.
  std::swap(now, firstFrames());
  now.Sort();
  for (auto& e : now.entries) {
    Component* c = e.component.get();
    if (!c) continue;
    c->awaitsFirst_ = false;
    if (!c->live_ || c->doomed_ || c->started_) continue;  // comes back when it is switched on
    // Set for classes without the hook as well, since Run calls nothing on a component that has
    // not started.
    c->started_ = true;
    if (c->sceneClass().hasFirstFrame) GuardHook("OnFirstFrame", c, [&] { c->OnFirstFrame(); });
  }
}
void SceneTree::Frames() { Run(frames(), &Component::OnFrame, "OnFrame", &Component::inFrame_); }
void SceneTree::LateFrames() {
  Run(lateFrames(), &Component::OnLateFrame, "OnLateFrame", &Component::inLate_);
}

void SceneTree::Pause(bool paused) {
  std::vector<Ref<Component>> all;
  for (auto* c : ActiveComponents()) all.push_back(c);
  for (auto& c : all)
    if (c && c->live_) GuardHook("OnPause", c.get(), [&] { c->OnPause(paused); });
}

// ----- destroying -----

void SceneTree::Doom(SceneObject* o) {
  // Marks the subtree but leaves it in place with its hooks still to come. Run and FirstFrames
  // skip what is marked.
  o->doomed_ = true;
  for (auto* c : o->components_) c->doomed_ = true;
  for (auto* k : o->children_) Doom(k);
}

void SceneTree::DestroyLater(SceneObject* o) {
  // Parts of a doomed tree carry the mark too, so nothing below it is queued a second time.
  if (o->doomed_ || o->inert_) return;
  Doom(o);
  world().doomedObjects.push_back(o);
}
void SceneTree::DestroyLater(Component* c) {
  if (c->doomed_ || c->object_->inert_) return;
  c->doomed_ = true;
  world().doomedComponents.push_back(c);
}

void Destroy(const Ref<SceneObject>& o) {
  if (o) SceneTree::DestroyLater(o.get());
}
void Destroy(const Ref<Component>& c) {
  if (c) SceneTree::DestroyLater(c.get());
}
void DestroyNow(const Ref<SceneObject>& o) {
  if (o && !o->isTemplate()) SceneTree::End(o.get());
}
void DestroyNow(const Ref<Component>& c) {
  if (c && !c->object()->isTemplate()) SceneTree::End(c.get());
}

void SceneTree::End(Component* c) {
  // Each flag is cleared before its hook, so a nested End does not repeat the call.
  if (c->live_) {
    c->live_ = false;
    GuardHook("OnDisabled", c, [&] { c->OnDisabled(); });
  }
  Routines::StopAll(c);
  // OnDestroyed goes only to components whose OnCreated was called.
  if (c->created_) {
    c->created_ = false;
    GuardHook("OnDestroyed", c, [&] { c->OnDestroyed(); });
  }
  std::erase(c->object_->components_, c);
  c->Expire();
  world().graveyard.push_back(c);
}

void SceneTree::End(SceneObject* o) {
  // A hook may destroy the same tree or a part of it again; the walk below sets dying_ on all
  // objects, so that call returns here.
  if (o->dying_) return;
  o->dying_ = true;
  Doom(o);
  std::vector<Ref<Component>> all;
  std::vector<SceneObject*> objects;
  auto walk = [&](auto& self, SceneObject* x) -> void {
    x->dying_ = true;
    objects.push_back(x);
    for (auto* c : x->components_) all.push_back(c);
    for (auto* k : x->children_) self(self, k);
  };
  walk(walk, o);
  // All OnDisabled calls of the tree come before the first OnDestroyed.
  for (auto& c : all) {
    if (!c || !c->live_) continue;
    c->live_ = false;
    GuardHook("OnDisabled", c.get(), [&] { c->OnDisabled(); });
  }
  for (auto& c : all) {
    if (!c) continue;
    Routines::StopAll(c.get());
    if (!c->created_) continue;
    c->created_ = false;
    GuardHook("OnDestroyed", c.get(), [&] { c->OnDestroyed(); });
  }
  // A hook may have moved parts away or added some: what lies below now goes.
  std::erase(o->parent_ ? o->parent_->children_ : world().roots, o);
  o->parent_ = nullptr;
  auto bury = [&](auto& self, SceneObject* x) -> void {
    for (auto* c : x->components_) c->Expire(), world().graveyard.push_back(c);
    for (auto* k : x->children_) self(self, k);
    x->inScene_ = false;
    x->Expire();
    world().graveyard.push_back(x);
  };
  bury(bury, o);
}

void SceneTree::DestroyDoomed() {
  for (int round = 0; round < 100; ++round) {  // hooks may doom more
    // Emptying the queues first lets hooks doom more for the next round. The limit of rounds stops
    // hooks that doom something new each time; what is left stays queued.
    auto objects = std::exchange(world().doomedObjects, {});
    auto components = std::exchange(world().doomedComponents, {});
    if (objects.empty() && components.empty()) break;
    for (auto& c : components)
      if (c) End(c.get());
    for (auto& o : objects)
      if (o) End(o.get());
  }
  // This deletes for good, so it must not be called from inside a hook, whose component may be in
  // the graveyard.
  for (auto* e : std::exchange(world().graveyard, {})) delete e;
}

void SceneTree::ReplaceScene(const std::vector<SceneObject*>& roots) {
  for (int round = 0; round < 100; ++round) {  // hooks may make more
    std::vector<Ref<SceneObject>> old;
    // Roots with scene number 0 outlive the change. The list is copied into Refs because End
    // removes from Roots, and one root's hooks may destroy another.
    for (auto* r : Roots())
      if (r->scene_) old.push_back(r);
    if (old.empty()) break;
    for (auto& r : old)
      if (r) End(r.get());
  }
  // Raised before planting, as Plant marks the new trees with the present number. All are planted
  // before any wakes, so hooks find the whole scene.
  ++world().scene;
  for (auto* r : roots) Plant(r);
  Wake(roots);
}

void SceneTree::DestroyAll() {
  for (int round = 0; round < 100 && !Roots().empty(); ++round) {
    std::vector<Ref<SceneObject>> all(Roots().begin(), Roots().end());
    for (auto& r : all)
      if (r) End(r.get());
  }
  // Also frees the graveyard, after which the frame lists hold only dead references and can be
  // emptied.
  DestroyDoomed();
  firstFrames() = {}, frames() = {}, lateFrames() = {};
}

static const OnResetWorld reset([] { SceneTree::DestroyAll(); });

}  // namespace Engine
