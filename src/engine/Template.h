#pragma once
// Fields of component classes that stand for something else than a part of their own tree.
#include <concepts>

#include "engine/SceneObject.h"

namespace Engine {

// A template: an inert object tree, derived from a class's scene data on first use, or given by a
// file of scene data.
struct TemplateSource;

struct TemplateBase {
  TemplateSource* source = nullptr;
  explicit operator bool() const { return source; }
  bool operator==(const TemplateBase&) const = default;
  SceneObject* tree() const;  // none when there is no template
};

// Text for messages and for what is found again by name.
const std::string& NameOf(const TemplateBase& t);

// The template of a list row, popup, page or effect. MakeCopy makes living copies.
template <class T>
struct Template : TemplateBase {
  // The component in the inert tree: its values from scene data can be read.
  Ref<T> get() const {
    SceneObject* t = tree();
    if (!t) return {};
    if constexpr (std::is_same_v<T, SceneObject>)
      return t;
    else
      return t->template Get<T>();
  }
  operator Ref<T>() const { return get(); }
  Ref<T> operator->() const { return get(); }
};

// One object that everybody reads and nobody copies, such as a set of sprites.
template <class T>
using Shared = Template<T>;

// The template of a class, or one that scene data names; none when there is no such name.
TemplateBase FindTemplate(std::string_view name);
template <class T>
Template<T> TemplateOf() {
  Template<T> t;
  t.source = FindTemplate(T::StaticClass().name).source;
  return t;
}

// A copy of a template or of a living object: it has the source's name and all values that scene
// data can set; everything else starts fresh. Created hooks have run when this returns.
// The copy goes below the parent with the source's local values, or keeps its place in the world.
Ref<SceneObject> MakeCopy(const Ref<SceneObject>& source, const Ref<SceneObject>& parent = {},
                          bool keepWorld = false);
// The same for something of unknown kind; none when it is no object.
template <class T>
  requires(!std::derived_from<T, SceneObject> && !std::derived_from<T, Component>)
Ref<SceneObject> MakeCopy(const Ref<T>& source, const Ref<SceneObject>& parent = {},
                          bool keepWorld = false) {
  return MakeCopy(source.template As<SceneObject>(), parent, keepWorld);
}
template <std::derived_from<Component> T>
Ref<T> MakeCopy(const Ref<T>& source, const Ref<SceneObject>& parent = {}, bool keepWorld = false) {
  if (!source) return {};
  return MakeCopy(Ref<SceneObject>(source->object()), parent, keepWorld)->template Get<T>();
}
template <class T>
Ref<T> MakeCopy(const Template<T>& source, const Ref<SceneObject>& parent = {},
                bool keepWorld = false) {
  return MakeCopy(source.get(), parent, keepWorld);
}

// A reference to something elsewhere that no scene data gives: looked for on first use on the own
// object, then its parents, then in the whole scene, inactive objects too. T may be an interface.
// While there is none, each use searches again.
template <class T>
class Link {
 public:
  explicit Link(Component* owner) : owner_(owner) {}
  Ref<T> get() const {
    if (!found_) {
      found_ = {};
      for (auto* o = owner_->object(); o && !found_; o = o->parent().get())
        found_ = o->template Get<T>();
      if (!found_ && owner_->object() && !owner_->object()->isTemplate())
        for (auto* r : Roots())
          if ((found_ = r->template GetInChildren<T>(true))) break;
    }
    return found_;
  }
  explicit operator bool() const { return static_cast<bool>(get()); }
  Ref<T> operator->() const { return get(); }
  operator Ref<T>() const { return get(); }

 private:
  Component* owner_;
  mutable Ref<T> found_;
};

}  // namespace Engine
