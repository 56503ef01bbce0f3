// Copies of templates and of living objects.
#include "engine/Rotation.h"
#include "engine/SceneData.h"
#include "engine/SceneTree.h"

namespace Engine {
namespace {

// Which object or component of the copy stands for one of the source, while a copy is being made.
struct Twins {
  struct Entry {
    Entity* twin;
    uint64_t copy;
  };
  // Indexed by the upper 32 bits of a reference's key. Entries stay from copy to copy; one counts
  // only if its stamp equals the current number, so nothing has to be cleared.
  std::vector<Entry> bySlot;
  uint64_t copy = 0;

  void Add(const Entity* source, Entity* twin) {
    size_t slot = RefBase(source).key() >> 32;
    // Slot 100 grows the table to 264 entries. New ones have stamp 0, which never matches, as
    // MakeCopy counts up before it adds.
    if (slot >= bySlot.size()) bySlot.resize(slot * 2 + 64);
    bySlot[slot] = {twin, copy};
  }
  Entity* Of(const RefBase& r) const {
    size_t slot = r.key() >> 32;
    return slot < bySlot.size() && bySlot[slot].copy == copy ? bySlot[slot].twin : nullptr;
  }
};
Twins twins;

struct Pair {
  Component *from, *to;
};

// Makes the whole tree with its components first and only notes the pairs. Fields must wait, since
// one may refer to an object further on that has no twin yet.
SceneObject* CopyTree(const SceneObject* source, SceneObject* parent, std::vector<Pair>& parts) {
  SceneObject* o = SceneTree::NewTwin(*source, parent);
  twins.Add(source, o);
  for (auto* c : source->components()) {
    Component* twin = SceneTree::NewComponent(c->sceneClass(), o, c->enabled());
    twins.Add(c, twin);
    parts.push_back({c, twin});
  }
  for (auto* k : source->children()) CopyTree(k, o, parts);
  return o;
}

void CopyFields(char* to, const char* from, const std::vector<SceneField>& fields);

// References inside the tree point into the copy, others stay.
void CopyField(void* to, const void* from, const FieldOps* ops) {
  switch (ops->kind) {
    case FieldKind::Component:
    case FieldKind::Object: {
      auto& source = *static_cast<const RefBase*>(from);
      // assignTwin needs a source that refers to something. For a target outside the tree its own
      // entity serves as the twin, which yields the same reference.
      if (!source)
        ops->assign(to, nullptr);
      else
        ops->assignTwin(to, from, twins.Of(source) ? twins.Of(source) : source.entity());
      break;
    }
    case FieldKind::Template:
      *static_cast<TemplateBase*>(to) = *static_cast<const TemplateBase*>(from);
      break;
    case FieldKind::Bindings: {
      auto& all = *static_cast<Bindings*>(to) = *static_cast<const Bindings*>(from);
      for (auto& b : all)
        if (Entity* twin = twins.Of(b.target)) b.target = static_cast<Component*>(twin);
      break;
    }
    case FieldKind::List: {
      size_t size = ops->size(from);
      ops->resize(to, size);
      for (size_t i = 0; i < size; ++i)
        CopyField(ops->at(to, i), ops->at(const_cast<void*>(from), i), ops->element);
      break;
    }
    case FieldKind::Struct:
      // Goes field by field instead of using ops->copy, which would leave references pointing into
      // the source.
      CopyFields(static_cast<char*>(to), static_cast<const char*>(from), ops->description().fields);
      break;
    case FieldKind::Value:
      ops->copy(to, from);
      break;
  }
}

void CopyFields(char* to, const char* from, const std::vector<SceneField>& fields) {
  for (auto& f : fields) CopyField(to + f.offset, from + f.offset, f.ops);
}

}  // namespace

Ref<SceneObject> MakeCopy(const Ref<SceneObject>& source, const Ref<SceneObject>& parent,
                          bool keepWorld) {
  if (!source) return {};
  ++twins.copy;
  static std::vector<Pair> parts;
  parts.clear();
  Ref<SceneObject> copy = CopyTree(source.get(), nullptr, parts);
  // Offsets count from the Component pointer, as in DescriptionOf.
  for (auto& [from, to] : parts)
    CopyFields(reinterpret_cast<char*>(to), reinterpret_cast<const char*>(from),
               DescriptionOf(from->sceneClass()).fields);
  // The copy still has no parent, so its local scale is its world scale; SetParent then keeps the
  // result under the new parent.
  if (keepWorld && source->parent()) {
    copy->SetPosition(source->position());
    copy->SetRotation(source->rotation());
    copy->SetLocalScale(source->worldScale());
  }
  SceneTree::Attach(copy.get(), keepWorld ? nullptr : parent.get());
  if (keepWorld && parent) copy->SetParent(parent, true);
  // Comes last: parts and twins are done with, so a copy made while waking can reuse them.
  SceneTree::Wake(copy.get());
  return copy;
}

}  // namespace Engine
