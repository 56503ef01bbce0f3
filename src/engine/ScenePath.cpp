// Finding parts of a finished tree by path.
#include <charconv>

#include "engine/Physics.h"
#include "engine/SceneBuilder.h"
#include "engine/SceneTree.h"

namespace Engine {

// Cuts the first step off path and returns it. A step is a name up to '.' or '[', or a whole
// bracket, and one dot behind it is dropped: "tabs[1].label" gives "tabs", then "[1]", then
// "label".
std::string_view TakeStep(std::string_view& path) {
  size_t end = 0;
  if (!path.empty() && path[0] == '[') {
    // Without a ']' find gives npos, so size - 1 is the smaller value and the whole rest becomes
    // the step.
    end = std::min(path.find(']'), path.size() - 1) + 1;
  } else {
    while (end < path.size() && path[end] != '.' && path[end] != '[') ++end;
  }
  std::string_view step = path.substr(0, end);
  path.remove_prefix(end);
  if (!path.empty() && path[0] == '.') path.remove_prefix(1);
  return step;
}

int IndexIn(std::string_view step) {
  int index = -1;
  // from_chars stops at the ']' and leaves index alone when no number follows the '[': "[12]"
  // gives 12 and "[x]" gives -1. Text after the bracket does no harm, so WalkObject can pass its
  // whole remaining path.
  if (step.size() > 2 && step[0] == '[')
    std::from_chars(step.data() + 1, step.data() + step.size(), index);
  return index;
}

namespace {

using Spots = std::vector<Spot>;

[[noreturn]] void NoSuch(const Spot& at, std::string_view step) {
  std::string where = at.component ? std::string(at.component->sceneClass().name) + " lists no "
                      : at.object  ? at.object->name() + " has no "
                                   : "this has no ";
  throw ValueError(where.append(step));
}

void Walk(Spot at, std::string_view path, Spots& out);

// An index picks one element; without one the rest of the path is walked for each element, so
// "items.icon" adds a spot per item. An empty list then adds nothing and raises no error, while an
// index out of range throws.
void WalkList(const Spot& at, std::string_view path, Spots& out) {
  const size_t size = at.ops->size(at.field);
  int index = -1;
  if (path[0] == '[') {
    std::string_view step = TakeStep(path);
    index = IndexIn(step);
    if (index < 0 || static_cast<size_t>(index) >= size)
      throw ValueError("there are " + std::to_string(size) + ", not " + std::string(step));
  }
  for (size_t i = 0; i < size; ++i) {
    if (index >= 0 && static_cast<size_t>(index) != i) continue;
    // The element keeps the object and component that own the list; only the field and its ops
    // change.
    Spot element = at;
    element.field = at.ops->at(at.field, i), element.ops = at.ops->element;
    Walk(element, path, out);
  }
}

// Adds the field's offset to base, so base must point at an instance of what d describes. An
// unknown name gives a spot without ops, which is what the callers test for.
Spot FieldAt(const Spot& at, char* base, const SceneDescription& d, std::string_view name) {
  for (auto& f : d.fields)
    if (name == f.name) return {at.object, at.component, base + f.offset, f.ops};
  return {};
}

// The spot that a reference field refers to; empty for none.
Spot Target(const Spot& at) {
  Entity* e = static_cast<RefBase*>(at.field)->entity();
  if (!e) return {};
  if (at.ops->kind == FieldKind::Object) return {static_cast<SceneObject*>(e)};
  auto* c = static_cast<Component*>(e);
  return {c->object(), c};
}

// The order of the attempts decides between equal names: "self", a field of the component, a
// property, a component's class, and last a part found by name.
void WalkObject(const Spot& at, std::string_view path, Spots& out) {
  std::string_view step = TakeStep(path);
  if (step == "self") return Walk(at, path, out);
  if (at.component) {
    Spot field = FieldAt(at, reinterpret_cast<char*>(at.component),
                         DescriptionOf(at.component->sceneClass()), step);
    if (field.ops) return Walk(field, path, out);
  }
  // A property has no parts, so it counts only as the last step. With more path behind it the name
  // is tried as a component or part instead.
  if (path.empty() && IsProperty(step)) {
    out.push_back({at.object, at.component, nullptr, nullptr, step});
    return;
  }
  // Counts down over components of the named class only: for "Image[1]" the first Image lowers
  // index to 0 and the second is taken. The bracket stays in path until a component matches.
  int index = !path.empty() && path[0] == '[' ? IndexIn(path) : 0;
  for (auto* c : at.object->components()) {
    if (step != c->sceneClass().name || index-- != 0) continue;
    if (!path.empty() && path[0] == '[') TakeStep(path);
    return Walk({at.object, c}, path, out);
  }
  // Widgets of handlers, and what CHILD made.
  if (auto o = at.object->Find(step)) {
    // The part's first component becomes the current one, so that the next step can name one of
    // its fields.
    auto& parts = o->components();
    return Walk({o.get(), parts.empty() ? nullptr : parts[0]}, path, out);
  }
  NoSuch(at, step);
}

void Walk(Spot at, std::string_view path, Spots& out) {
  // A path that ends on a reference field yields the field itself, not what it refers to;
  // AddPlaces follows the reference later.
  if (path.empty()) {
    out.push_back(at);
    return;
  }
  // A reference to nothing leads here with neither ops nor object. It adds an empty spot instead
  // of throwing.
  if (!at.ops) return at.object ? WalkObject(at, path, out) : out.push_back({});
  switch (at.ops->kind) {
    case FieldKind::List:
      return WalkList(at, path, out);
    case FieldKind::Struct: {
      std::string_view step = TakeStep(path);
      Spot field = FieldAt(at, static_cast<char*>(at.field), at.ops->description(), step);
      if (!field.ops) NoSuch(at, step);
      return Walk(field, path, out);
    }
    case FieldKind::Component:
    case FieldKind::Object:
      return Walk(Target(at), path, out);
    default:
      NoSuch(at, path);
  }
}

// Turns a spot into the objects it stands for: its own object when there is no field, the target
// of a reference, or those of each list element. A reference to none gives a place with null
// pointers.
void AddPlaces(const Spot& at, std::vector<Place>& out) {
  if (!at.ops) {
    out.push_back({at.object, at.component});
  } else if (at.ops->kind == FieldKind::List) {
    for (size_t i = 0, n = at.ops->size(at.field); i < n; ++i) {
      Spot element = at;
      element.field = at.ops->at(at.field, i), element.ops = at.ops->element;
      AddPlaces(element, out);
    }
  } else if (at.ops->kind == FieldKind::Component || at.ops->kind == FieldKind::Object) {
    Spot target = Target(at);
    out.push_back({target.object, target.component});
  } else {
    throw ValueError("this field has no object");
  }
}

}  // namespace

std::vector<Spot> FindSpots(const Spot& from, std::string_view path) {
  Spots out;
  Walk(from, path, out);
  return out;
}

std::vector<Place> PlacesAt(const std::vector<Spot>& spots) {
  std::vector<Place> out;
  for (auto& s : spots) AddPlaces(s, out);
  return out;
}

// ----- properties of objects -----

namespace {

struct Property {
  std::string_view name;
  void (*set)(SceneObject*, Component*, const Value&);
};
template <class T>
T As(const Value& v) {
  T t;
  ReadValue(t, v);
  return t;
}
// SetProperty and IsProperty share this table, so a new entry is at once a valid last step of a
// path. "active" writes just the flag and runs no hooks; these follow when the tree is woken or
// refreshed.
constexpr Property properties[] = {
    {"rect", [](SceneObject* o, Component*, const Value& v) { SceneTree::SetRect(o, v); }},
    {"active",
     [](SceneObject* o, Component*, const Value& v) { SceneTree::SetActiveFlag(o, v.AsBool()); }},
    {"enabled",
     [](SceneObject*, Component* c, const Value& v) {
       if (!c) throw ValueError("only components can be disabled");
       c->SetEnabled(v.AsBool());
     }},
    {"tag", [](SceneObject* o, Component*, const Value& v) { o->SetTag(v.AsText()); }},
    {"layer",
     [](SceneObject* o, Component*, const Value& v) {
       o->SetLayer(v.isText() ? Layers::Named(v.AsText()) : As<int32_t>(v));
     }},
    {"position",
     [](SceneObject* o, Component*, const Value& v) { o->SetLocalPosition(As<Vector3>(v)); }},
    {"angles",
     [](SceneObject* o, Component*, const Value& v) { o->SetLocalAngles(As<Vector3>(v)); }},
    {"scale", [](SceneObject* o, Component*, const Value& v) { o->SetLocalScale(As<Vector3>(v)); }},
};

}  // namespace

bool IsProperty(std::string_view name) {
  for (auto& p : properties)
    if (p.name == name) return true;
  return false;
}

// A name outside the table changes nothing, so ask IsProperty first where that matters.
void SetProperty(const Place& at, std::string_view name, const Value& value) {
  for (auto& p : properties)
    if (p.name == name) return p.set(at.object, at.component, value);
}

}  // namespace Engine
