/*
 * Builds a component on a scene object from the fields and statements in its class's description,
 * together with the objects, widgets and components those call for. BuildComponent starts a
 * Builder, which starts further ones for nested components and for structs, so the chain of
 * builders mirrors the nesting. In each of them the parts are listed, given their holders and
 * handed their settings before the first is built, and a part that another one needs is built
 * early. Settings carry a shared flag that tells whether they were used, and SaidSettings::Finish
 * applies the leftovers once the parts exist.
 */
#include "engine/SceneBuilder.h"

#include <algorithm>
#include <unordered_map>

#include "engine/SceneTree.h"

namespace Engine {
namespace {

// "m_Slots", "m_Slots[2]" and "m_Slots.icon" all cover the object "m_Slots[2].icon": without an
// index every element is meant.
bool Covers(std::string_view said, std::string_view name) {
  // Both texts are eaten from the front. With "m_Slots.icon" and "m_Slots[2].icon" the '.' meets a
  // '[', so "[2]" is dropped from the name and ".icon" then matches. An index in said has to match
  // exactly.
  while (!said.empty()) {
    if (name.empty()) return false;
    if (said[0] == name[0])
      said.remove_prefix(1), name.remove_prefix(1);
    else if (name[0] == '[')
      name.remove_prefix(std::min(name.find(']'), name.size() - 1) + 1);
    else
      return false;
  }
  // The match has to stop at the end of a step, so "m_Slot" doesn't cover "m_Slots". The ':' lets
  // a handler's name cover its widgets, which MakeWidgets calls "OnTab:2" and the like.
  return name.empty() || name[0] == '[' || name[0] == '.' || name[0] == ':';
}

std::string TextOf(const Value& v) { return v.isText() ? v.AsText() : std::to_string(v.AsInt()); }

// The first field of kind Bindings is taken, and null means that the class takes no handlers.
// Listen and WidgetAt both depend on this answer.
const SceneField* Listening(const Component* c) {
  for (auto& f : DescriptionOf(c->sceneClass()).fields)
    if (f.ops->kind == FieldKind::Bindings) return &f;
  return nullptr;
}

// Handlers with an Int argument end up at the button, like others not named here. The result may
// be null when no default class is set, so the caller has to check.
const SceneClass* WidgetFor(HandlerArg argument) {
  auto& widgets = DefaultWidgets();
  switch (argument) {
    case HandlerArg::Float:
      return widgets.slider;
    case HandlerArg::Bool:
      return widgets.toggle;
    case HandlerArg::Text:
      return widgets.input;
    default:
      return widgets.button;
  }
}

// Builds one component, or one struct among its fields, with the objects of all fields.
class Builder {
 public:
  // The template name is kept as a reference and shared with nested builders, so the string must
  // outlive the whole build.
  Builder(const Builder* outer, std::string where, const SceneClass& c, SceneObject* o,
          const std::string& templateName)
      : outer_(outer),
        where_(std::move(where)),
        class_(c),
        data_(DescriptionOf(c)),
        object_(o),
        templateName_(templateName) {}

  // A class whose field builds the same class again would recurse without end, so the outer
  // builders are searched first. Struct builders are skipped because they carry the class of the
  // component around them, which has its own builder in the chain.
  Component* Run(const Settings& fromOwner) {
    for (auto* b = outer_; b; b = b->outer_) {
      if (&b->class_ == &class_ && !b->isStruct())
        Fail("", std::string("a ") + class_.name +
                     " can't hold itself. Make the field a Link or a Template, or SET it nullptr");
    }
    // The component has to exist before Build, since fields are written in place at base_ plus
    // their offset.
    self_ = SceneTree::NewComponent(class_, object_);
    base_ = reinterpret_cast<char*>(self_);
    Build(fromOwner);
    return self_;
  }

 private:
  // A field, or the widgets of a handler.
  struct Part {
    std::string_view name;
    // The level of the class that lists the part. FindHolders compares it with the level of an
    // UNDER to settle which "*" applies.
    int level;
    const SceneField* field = nullptr;
    const Handler* handler = nullptr;
    std::vector<const Value*> arguments = {};  // of the handler: a widget for each
    // Filled by MakeWidgets in the order of arguments, so widgets[i] belongs to arguments[i].
    std::vector<Place> widgets = {};
    // Paths here are relative to the part: a setting for "m_Slots[2].icon" is kept by m_Slots as
    // "[2].icon".
    Settings settings = {};
    // The UNDER that says where it lies, and whether by "*".
    const SceneStatement* holder = nullptr;
    bool byStar = false;
    // Running keeps parts that need each other from recursing: Ensure returns at once for a part
    // that is already being built.
    enum { Waiting, Running, Done } state = Waiting;
  };

  // A struct: its fields are placed like those of the component that it belongs to.
  Builder(Builder* outer, std::string where, const FieldOps* ops, void* base)
      : outer_(outer),
        where_(std::move(where)),
        class_(outer->class_),
        data_(ops->description()),
        structOps_(ops),
        object_(outer->object_),
        self_(outer->self_),
        base_(static_cast<char*>(base)),
        templateName_(outer->templateName_) {}
  bool isStruct() const { return structOps_ != nullptr; }

  // The order matters. Ensure may build any part out of turn, so the parts, their holders and
  // their settings must be complete before the first call. CHILD, WITH and BIND come after the
  // fields, because they look for objects and components that those have made.
  void Build(const Settings& fromOwner) {
    ListParts();
    FindHolders();
    // It has to live until the end of Build: settings_ and the settings of the parts point at the
    // flags kept in it.
    SaidSettings own;
    for (auto& s : data_.statements)
      if (s.op == SceneOp::Set || s.op == SceneOp::Kind || s.op == SceneOp::Off) own.Add(s);
    settings_ = own.all();
    // The owner's settings go behind those of the class. Where several set the same value the last
    // one wins, so an owner overrides the class's defaults.
    settings_.insert(settings_.end(), fromOwner.begin(), fromOwner.end());
    for (auto& s : settings_) Distribute(s);
    for (size_t i = 0; i < parts_.size(); ++i) Ensure(parts_[i]);
    SortSiblings();
    for (auto& s : data_.statements) {
      Try(s.place, [&] {
        if (s.op == SceneOp::Child) AddChild(s);
        if (s.op == SceneOp::With)
          for (auto& p : PlacesOf(s.place)) AddComponents(s, p.object);
        if (s.op == SceneOp::Bind) Bind(s);
      });
    }
    // What is said in this description and still unused gets applied now. Leftovers of fromOwner
    // aren't finished here, that is up to the one who said them.
    Try("", [&] { own.Finish({object_, self_, isStruct() ? base_ : nullptr, structOps_}); });
  }

  // ----- errors name the path from the template or class down -----

  std::string Path() const {
    if (!outer_) return templateName_.empty() ? class_.name : templateName_;
    return outer_->Path() + "." + where_;
  }
  [[noreturn]] void Fail(std::string_view place, const std::string& what) const {
    throw SceneDataError(Path() + (place.empty() ? "" : "." + std::string(place)) + ": " + what);
  }
  // A SceneDataError goes through unchanged because Fail has put the path in front already. Other
  // exceptions get the path here, at the innermost Try that they reach.
  template <class F>
  void Try(std::string_view place, F&& f) const {
    try {
      f();
    } catch (const SceneDataError&) {
      throw;
    } catch (const std::exception& e) {
      Fail(place, e.what());
    }
  }

  // ----- parts -----

  // Fields and widgets in the order in which they are listed.
  void ListParts() {
    size_t listed = 0;
    // Adds the fields up to end that aren't listed yet. With three fields and a widget whose
    // fieldsBefore is 2, the order becomes field 0, field 1, the widget, field 2.
    auto listFields = [&](size_t end) {
      for (; listed < end; ++listed) {
        auto& f = data_.fields[listed];
        parts_.push_back({f.name, f.level, &f});
      }
    };
    for (auto& s : data_.statements) {
      if (s.op != SceneOp::Widget) continue;
      listFields(s.fieldsBefore);
      // Statements for the same handler share one part and add an argument each. The pointer is
      // good just until parts_ grows again.
      Part* p = FindPart(s.place);
      if (!p) p = &parts_.emplace_back(Part{s.place, s.level, nullptr, s.handler});
      // A subclass that lists an inherited handler again means the same widget.
      auto same = [&](const Value* v) { return *v == s.value; };
      if (std::none_of(p->arguments.begin(), p->arguments.end(), same))
        p->arguments.push_back(&s.value);
    }
    listFields(data_.fields.size());
  }

  // The part that a path or an object's name begins with.
  Part* FindPart(std::string_view path) {
    // "m_Slots[2].icon" leads to m_Slots, and "OnTab:2" to OnTab. Without the ':' the object name
    // of a widget wouldn't lead back to its part, and HolderOf and NewObject need that.
    std::string_view name = path.substr(0, path.find_first_of(".[:/"));
    for (auto& p : parts_)
      if (p.name == name) return &p;
    return nullptr;
  }
  Part& PartCalled(std::string_view path) {
    if (Part* p = FindPart(path)) return *p;
    Fail("", std::string(class_.name) + " lists no " + std::string(path));
  }
  static bool IsSelf(std::string_view path) { return path == "self" || path.starts_with("self."); }

  // Hands a setting to the part that its first step names. What matches neither a part nor the
  // object itself keeps its flag unset and is left for Finish.
  void Distribute(const Setting& s) {
    std::string_view rest = s.path;
    std::string_view step = TakeStep(rest);
    if (step == "self") return Distribute(s.At(rest));
    for (auto& p : parts_) {
      if (p.name == step) {
        p.settings.push_back(s.At(rest));
        return;
      }
    }
    // A struct has no object of its own, so switching off or setting a property of the object
    // isn't for it to do. Longer paths aren't properties of this object either.
    if (!rest.empty() || isStruct()) return;
    if (s.op == SceneOp::Off && step.empty()) {
      SceneTree::SetActiveFlag(object_, false);
      *s.used = true;
    } else if (s.op == SceneOp::Set && IsProperty(step)) {
      Try(step, [&] { SetProperty({object_, self_}, step, *s.value); });
      *s.used = true;
    }
  }

  // Builds a part and whatever it has to lie in or sit on first.
  void Ensure(Part& p) {
    // The state is set before any work, since filling a part can lead back here through PlacesOf.
    if (p.state != Part::Waiting) return;
    p.state = Part::Running;
    std::string name(p.name);
    if (p.handler)
      MakeWidgets(p);
    else
      Fill(base_ + p.field->offset, p.field->ops, name, p.settings);
    p.state = Part::Done;
  }

  // ----- where parts lie -----

  // Whether a part lies in another, or is it.
  bool LiesIn(const Part* p, const Part* in) {
    // Follows the holders upwards. The count bounds the walk, so that it ends even if the holders
    // form a ring. A part lies in itself by this definition.
    for (size_t i = 0; p && i <= parts_.size(); ++i) {
      if (p == in) return true;
      p = p->holder ? FindPart(p->holder->place) : nullptr;
    }
    return false;
  }

  // Gives each part the UNDER statement that places it, or leaves it null for the component's own
  // object. No objects are made yet: HolderOf resolves the statement when an object is needed.
  void FindHolders() {
    for (auto& s : data_.statements) {
      if (s.op != SceneOp::Under) continue;
      Part* holder = IsSelf(s.place) ? nullptr : &PartCalled(s.place);
      for (auto& name : s.names) {
        if (name == "*") {
          for (auto& p : parts_) {
            // Named lines win; so does the "*" of a base class over its own parts.
            bool free =
                !p.holder || (p.byStar && (p.level == s.level || p.holder->level == s.level));
            // The holder itself, and whatever it lies in, must stay out of the "*", or they would
            // end up inside themselves.
            if (free && !LiesIn(holder, &p)) p.holder = &s, p.byStar = true;
          }
          continue;
        }
        Part& p = PartCalled(name);
        if (name != p.name) continue;  // some elements only: HolderOf looks at these
        // Looks upwards from the holder for this part. Say "*" has put B in A and now A is named
        // to lie in B: B moves to where A was, then A goes into B. Two named lines that contradict
        // each other are an error.
        for (Part* q = holder; q; q = q->holder ? FindPart(q->holder->place) : nullptr) {
          if (q == &p) Fail(name, "it lies in itself");
          if (!q->holder || FindPart(q->holder->place) != &p) continue;
          if (!q->byStar) Fail(name, "it lies in itself");
          q->holder = p.holder, q->byStar = p.byStar;  // "*" doesn't mean this one any more
          break;
        }
        p.holder = &s, p.byStar = false;
      }
    }
  }

  // Finds the parent for a new object, building the holder first if needed. An UNDER that names an
  // element or member goes before the holder of the whole part, and among several such lines the
  // last one counts.
  SceneObject* HolderOf(const std::string& name) {
    const SceneStatement* under = nullptr;
    for (auto& s : data_.statements) {
      if (s.op != SceneOp::Under) continue;
      for (auto& n : s.names)
        if (n.find_first_of("[.") != n.npos && Covers(n, name)) under = &s;
    }
    if (!under) under = PartCalled(name).holder;
    if (under && !IsSelf(under->place))
      if (SceneObject* o = PlaceFor(*under, name).object) return o;
    if (!isStruct()) return object_;
    // A struct that doesn't say otherwise asks its owner under the longer name: "icon" in the
    // struct m_Row becomes "m_Row.icon", so the owner's UNDER lines can name it too.
    return const_cast<Builder*>(outer_)->HolderOf(where_ + "." + name);
  }

  // The place that a statement names, for one object. Lists go together by index.
  Place PlaceFor(const SceneStatement& s, std::string_view name) {
    std::vector<Place> places = PlacesOf(s.op == SceneOp::On ? s.names.at(0) : s.place);
    if (places.size() == 1) return places[0];
    int index = FirstIndex(name);
    if (index < 0 || static_cast<size_t>(index) >= places.size())
      Fail(name, "there are " + std::to_string(places.size()) + " " + s.place + ": say which");
    return places[static_cast<size_t>(index)];
  }
  static int FirstIndex(std::string_view name) {
    size_t at = name.find('[');
    return at == name.npos ? -1 : IndexIn(name.substr(at));
  }

  // What a path of a statement means, building it first when needed.
  std::vector<Place> PlacesOf(std::string_view path) {
    if (path == "self") return {{object_, self_}};
    Part* p = IsSelf(path) ? nullptr : FindPart(path);
    if (!p) return PlacesAt(FindSpots({object_, self_}, path));
    if (p->state == Part::Waiting) {
      // Its objects are now made ahead of their turn, so SortSiblings has to put them right later.
      inOrder_ = false;
      Ensure(*p);
    }
    TakeStep(path);
    if (!p->handler)
      return PlacesAt(FindSpots({object_, self_, base_ + p->field->offset, p->field->ops}, path));
    // Without an index the path means all widgets of the handler, otherwise the one with that
    // index.
    int index = path.starts_with('[') ? IndexIn(TakeStep(path)) : -1;
    std::vector<Place> out;
    for (size_t i = 0; i < p->widgets.size(); ++i) {
      if (index >= 0 && static_cast<size_t>(index) != i) continue;
      auto found = PlacesAt(FindSpots({p->widgets[i].object, p->widgets[i].component}, path));
      out.insert(out.end(), found.begin(), found.end());
    }
    return out;
  }

  // An object in a struct bears the whole chain of field names: "icon" in m_Cell in m_Row is
  // called "m_Row.m_Cell.icon".
  SceneObject* NewObject(const std::string& name) {
    std::string full = isStruct() ? where_ + "." + name : name;
    for (auto* b = outer_; b && isStruct() && b->isStruct(); b = b->outer_)
      full = b->where_ + "." + full;
    SceneObject* o = SceneTree::NewPart(full, HolderOf(name));
    // Ranks count from 1 in the order of parts_, as 0 is for objects not made here. This takes the
    // part's position from its address, so parts_ must stay one unbroken array.
    rank_[o] = static_cast<size_t>(&PartCalled(name) - parts_.data()) + 1;
    // The objects of a struct are siblings of its owner's objects. Each builder up to the
    // component therefore ranks the new object too, by the position of the struct's field in its
    // own list.
    for (Builder* b = this; b->isStruct();) {
      std::string_view where = b->where_;
      b = const_cast<Builder*>(b->outer_);
      b->rank_[o] = static_cast<size_t>(&b->PartCalled(where) - b->parts_.data()) + 1;
    }
    return o;
  }

  // Siblings stand in the order of the lists, whatever was needed first.
  void SortSiblings() {
    // Say part 1 lies in part 3: part 3 is made first, then part 1 inside it, then part 2. The
    // siblings stand as 3, 2 and are sorted to 2, 3.
    if (inOrder_) return;
    std::vector<SceneObject*> parents;
    for (auto& [o, rank] : rank_) {
      SceneObject* p = o->parent().get();
      if (std::find(parents.begin(), parents.end(), p) == parents.end()) parents.push_back(p);
    }
    auto rank = [&](SceneObject* o) {
      auto it = rank_.find(o);
      return it == rank_.end() ? 0 : it->second;
    };
    for (auto* p : parents) {
      auto& all = SceneTree::Children(p);
      // The sort has to be stable: elements of one list share a rank and must keep their order.
      // Children that weren't made here have rank 0 and come first.
      std::stable_sort(all.begin(), all.end(), [&](auto* a, auto* b) { return rank(a) < rank(b); });
    }
  }

  // ----- fields -----

  void Fill(void* at, const FieldOps* ops, const std::string& name, const Settings& settings) {
    switch (ops->kind) {
      case FieldKind::Value:
        return FillValue(at, ops, name, settings);
      case FieldKind::Struct:
        return FillStruct(at, ops, name, settings);
      case FieldKind::List:
        return FillList(at, ops, name, settings);
      case FieldKind::Template:
        return FillTemplate(at, ops, name, settings);
      case FieldKind::Component:
      case FieldKind::Object:
        return FillObject(at, ops, name, settings);
      // Nothing to fill: Listen adds the entries when handlers are bound.
      case FieldKind::Bindings:
        return;
    }
  }

  // Matching settings are applied in turn, so the last one stays. The text "{template}" is
  // replaced by the name of the template being built.
  void FillValue(void* at, const FieldOps* ops, const std::string& name, const Settings& settings) {
    for (auto& s : settings) {
      if (!s.path.empty() || s.op != SceneOp::Set) continue;
      bool own = s.value->isText() && s.value->AsText() == "{template}";
      Try(name, [&] { ops->set(at, own ? Value(templateName_) : *s.value); });
      *s.used = true;
    }
  }

  // A struct is set member by member, or by a list with a value for each field in order.
  void FillStruct(void* at, const FieldOps* ops, const std::string& name,
                  const Settings& settings) {
    Settings inner;
    SaidSettings members;
    for (auto& s : settings) {
      if (!s.path.empty()) {
        inner.push_back(s);
        continue;
      }
      Try(name, [&] {
        if (s.op != SceneOp::Set) throw ValueError("this is a struct: name one of its fields");
        if (s.value->isMap()) {
          for (auto& [key, value] : s.value->AsMap()) members.Add(key, value);
        } else {
          auto& fields = ops->description().fields;
          auto& values = s.value->AsList();
          if (values.size() > fields.size()) throw ValueError("it has less fields than values");
          for (size_t i = 0; i < values.size(); ++i) members.Add(fields[i].name, values[i]);
        }
      });
      *s.used = true;
    }
    // Members of a whole value go in front, so that a setting of a single field wins wherever it
    // was said. With {1, 2} for the fields x and y, and 5 for y, y gets 2 and then 5.
    inner.insert(inner.begin(), members.all().begin(), members.all().end());
    // The inner builder works in the memory at this address, on the same object and component.
    // Members that it didn't use, such as deeper paths, are applied by Finish after that.
    Builder(this, name, ops, at).Build(inner);
    Try(name, [&] { members.Finish({object_, self_, at, ops}); });
  }

  // The length comes from the field itself, or from SizeBelow if that is 0, and is then replaced
  // by each KIND, list, number or null in turn. The last one decides.
  void FillList(void* at, const FieldOps* ops, const std::string& name, const Settings& settings) {
    size_t size = ops->size(at);
    if (!size) size = SizeBelow(name);
    std::span<SceneFields::ClassOf const> kinds;
    const List* values = nullptr;
    size_t longest = size;
    for (auto& s : settings) {
      if (!s.path.empty() || s.op == SceneOp::Off) continue;
      *s.used = true;
      Try(name, [&] {
        if (s.op == SceneOp::Kind)
          kinds = s.classes, size = kinds.size();
        else if (s.value->isList())
          values = &s.value->AsList(), size = values->size();
        else
          size = s.value->isNull() ? 0 : SizeFrom(*s.value);
      });
      longest = std::max(longest, size);
    }
    ops->resize(at, size);
    // An owner or file may make a list shorter than its class has settings for.
    for (auto& s : settings) {
      std::string_view rest = s.path;
      if (!rest.starts_with('[')) continue;
      auto index = static_cast<size_t>(IndexIn(TakeStep(rest)));
      // If the class says 5 and the owner 2, a setting for [3] counts as used although there is no
      // such element. One for [7] was beyond both lengths and stays for Finish.
      if (index >= size && index < longest) *s.used = true;
    }
    for (size_t i = 0; i < size; ++i) {
      Settings element;
      // The settings made up here need a flag to point to, but those they come from are marked
      // already, so nobody reads this one.
      bool ignored = false;
      // kinds and values may be shorter than the final size, when a later setting made the list
      // longer. The remaining elements then get neither.
      if (i < kinds.size())
        element.push_back({SceneOp::Kind, "", nullptr, kinds.subspan(i, 1), &ignored});
      if (values && i < values->size())
        element.push_back({SceneOp::Set, "", &(*values)[i], {}, &ignored});
      for (auto& s : settings) {
        std::string_view rest = s.path;
        // A path with an index goes to that element alone, a path without one to every element.
        // These follow the element's own value and so win over it.
        if (rest.starts_with('[') && IndexIn(TakeStep(rest)) != static_cast<int>(i)) continue;
        if (!s.path.empty() || s.op == SceneOp::Off) element.push_back(s.At(rest));
      }
      Fill(ops->at(at, i), ops->element, name + "[" + std::to_string(i) + "]", element);
    }
  }
  static size_t SizeFrom(const Value& v) {
    // Lengths from 0 to 100000 pass. The check comes before the cast, which would turn a negative
    // number into a huge one.
    int64_t n = v.AsInt();
    if (n < 0 || n > 100000) throw ValueError("this is no length of a list");
    return static_cast<size_t>(n);
  }
  // Nobody said how many: as many as there are objects to sit on, or 3.
  size_t SizeBelow(const std::string& name) {
    // A single place says nothing about the length, so that gives 3 as well. Counting the places
    // builds the part that they belong to.
    const SceneStatement* on = OnFor(name);
    size_t places = on ? PlacesOf(on->names.at(0)).size() : 0;
    return places > 1 ? places : 3;
  }

  // Ends in one of four ways: no template, one found by name, the plain template of a class, or
  // one of its own that carries the settings said here. A later KIND cancels an earlier name or
  // null.
  void FillTemplate(void* at, const FieldOps* ops, const std::string& name,
                    const Settings& settings) {
    auto& field = *static_cast<TemplateBase*>(at);
    const SceneClass* c = ops->sceneClass ? ops->sceneClass() : nullptr;
    std::vector<SceneStatement> own;
    std::string named;
    bool none = false;
    for (auto& s : settings) {
      if (s.op == SceneOp::Off && s.path.empty()) continue;
      *s.used = true;
      if (!s.path.empty()) {
        // Values and classes are copied because the template source takes these statements with
        // it, while a Setting merely points to them.
        own.push_back({.op = s.op,
                       .level = 0,
                       .place = std::string(s.path),
                       .value = s.value ? *s.value : Value(),
                       .classes = {s.classes.begin(), s.classes.end()}});
      } else if (s.op == SceneOp::Kind) {
        c = s.classes[0](), none = false, named.clear();
      } else {
        none = s.value->isNull();
        Try(name, [&] { named = none ? "" : s.value->AsText(); });
      }
    }
    if (none) {
      field.source = nullptr;
    } else if (!named.empty()) {
      field = FindTemplate(named);
      if (!field) Fail(name, "there is no template " + named);
      if (!own.empty()) Fail(name, "settings of " + named + " belong to that template");
    } else if (c && own.empty() && !SharesClass(name, c)) {
      field.source = TemplateSource::Of(*c);
    } else {
      std::string full = name;
      // For the field m_Item in the struct m_Row of the class Shop the name is
      // "Shop.m_Row.m_Item". The other text is the path for this build, which may begin with a
      // template's name instead.
      for (const Builder* b = this; b->isStruct(); b = b->outer_) full = b->where_ + "." + full;
      field.source = TemplateSource::Own(std::string(class_.name) + "." + full, Path() + "." + name,
                                         c, std::move(own));
    }
  }
  // Whether another field here is for templates of the same class: then each gets its own.
  bool SharesClass(const std::string& name, const SceneClass* c) {
    // The field itself is counted too, so more than 1 means that there is another. KIND is read
    // from the settings because the other fields may not be filled yet. Elements of a list don't
    // get their own on this ground.
    int count = 0;
    for (auto& p : parts_) {
      if (!p.field || p.field->ops->kind != FieldKind::Template) continue;
      const SceneClass* k = p.field->ops->sceneClass ? p.field->ops->sceneClass() : nullptr;
      for (auto& s : p.settings)
        if (s.op == SceneOp::Kind && s.path.empty()) k = s.classes[0]();
      if (k == c) ++count;
    }
    return count > 1 && !name.ends_with(']');
  }

  // ----- objects -----

  const SceneStatement* OnFor(const std::string& name) {
    // The last ON that covers the name wins, so a later line for one element overrides an earlier
    // one for the whole list.
    const SceneStatement* on = nullptr;
    for (auto& s : data_.statements)
      if (s.op == SceneOp::On && Covers(s.place, name)) on = &s;
    return on;
  }

  // Settles the class, then the object to sit on, then takes or builds the component, and assigns
  // the reference last. Settings with a path are collected on the way for whoever handles the
  // component.
  void FillObject(void* at, const FieldOps* ops, const std::string& name,
                  const Settings& settings) {
    const SceneClass* c = nullptr;
    bool none = false;
    Settings inner;
    for (auto& s : settings) {
      if (!s.path.empty() || s.op == SceneOp::Off) {
        inner.push_back(s);
        continue;
      }
      *s.used = true;
      // The last word counts: null after a class leaves the field empty, and a class after null
      // fills it again.
      none = s.op == SceneOp::Set && s.value->isNull();
      if (s.op == SceneOp::Kind) c = s.classes[0]();
      if (s.op == SceneOp::Set && !none) c = ClassCalled(name, *s.value);
    }
    if (none) {
      // There is nothing left that these could apply to, and unused ones would be tried again in
      // Finish.
      for (auto& s : inner) *s.used = true;
      return;
    }
    // Noted before the field's own class is filled in. On an existing object a class that was said
    // must match exactly, while otherwise any component that the field accepts will do.
    const bool kindSaid = c != nullptr;
    if (!c && ops->sceneClass) c = ops->sceneClass();
    if (!c && ops->kind == FieldKind::Component) Fail(name, "say KIND(" + name + ", Class)");

    Place place;
    if (auto* on = OnFor(name)) {
      place = PlaceFor(*on, name);
      if (!place.object) Fail(name, "there is nothing to sit on");
      place.component = Taken(place, ops, kindSaid ? c : nullptr);
    } else {
      place.object = NewObject(name);
    }
    // A component that is there already isn't built again, and an Object field without a class
    // needs none. Both get just the simple settings.
    if (place.component || !c)
      Apply(place, inner);
    else
      place.component = Nested(name, *c, place.object, inner);
    ops->assign(
        at, ops->kind == FieldKind::Object ? static_cast<Entity*>(place.object) : place.component);
    // A reference that is still empty after assign shows that the component's type doesn't suit
    // the field.
    if (ops->kind == FieldKind::Component && !static_cast<RefBase*>(at)->alive())
      Fail(name, std::string("a ") + c->name + " doesn't fit here");
  }

  const SceneClass* ClassCalled(const std::string& name, const Value& value) {
    const SceneClass* c = nullptr;
    Try(name, [&] {
      c = SceneClass::Find(value.AsText());
      if (!c) throw ValueError("there is no class " + value.AsText());
    });
    return c;
  }

  // A component that is there already.
  Component* Taken(const Place& place, const FieldOps* ops, const SceneClass* kind) {
    // The component being built is left out of the search through the object, or a field that sits
    // on "self" could find its own owner.
    auto fits = [&](const Component* c) {
      if (kind) return &c->sceneClass() == kind;
      return ops->accepts && ops->accepts(c);
    };
    if (place.component && fits(place.component)) return place.component;
    for (auto* c : place.object->components())
      if (c != self_ && fits(c)) return c;
    return nullptr;
  }

  Component* Nested(const std::string& where, const SceneClass& c, SceneObject* o,
                    const Settings& settings) {
    Component* made = nullptr;
    Try(where, [&] { made = Builder(this, where, c, o, templateName_).Run(settings); });
    return made;
  }

  // Settings for what is finished or has no component.
  void Apply(const Place& place, const Settings& settings) {
    for (auto& s : settings) {
      if (s.op == SceneOp::Off && s.path.empty())
        SceneTree::SetActiveFlag(place.object, false), *s.used = true;
      else if (s.op == SceneOp::Set && IsProperty(s.path) && !place.component)
        Try(s.path, [&] { SetProperty(place, s.path, *s.value), *s.used = true; });
    }
  }

  // ----- handlers -----

  void MakeWidgets(Part& p) {
    for (auto& s : p.settings) {
      if (s.op != SceneOp::Set || !s.path.empty() || !s.value->isNull()) continue;
      *s.used = true;
      return;
    }
    const SceneClass* c = WidgetFor(p.handler->argument);
    if (!c) Fail(p.name, "there is no widget for it");
    for (size_t i = 0; i < p.arguments.size(); ++i) {
      const Value& argument = *p.arguments[i];
      std::string name(p.name);
      if (!argument.isNull()) name += ":" + TextOf(argument);
      Settings inner;
      for (auto& s : p.settings) {
        std::string_view rest = s.path;
        // Indices count the widgets from 0 in the order of the arguments, whatever the arguments
        // are. Settings without an index go to all widgets.
        if (rest.starts_with('[') && IndexIn(TakeStep(rest)) != static_cast<int>(i)) continue;
        inner.push_back(s.At(rest));
      }
      SceneObject* o = NewObject(name);
      Component* widget = Nested(name, *c, o, inner);
      p.widgets.push_back({o, widget});
      Listen(widget, p.handler, argument, "");
    }
  }

  // Adds the handler to the widget's bindings, with the component being built as its target.
  // Handlers are compared by name, so two Handler objects with the same name count as one.
  void Listen(Component* widget, const Handler* h, const Value& argument,
              const std::string& event) {
    const SceneField* f = Listening(widget);
    if (!f) throw ValueError(std::string(widget->sceneClass().name) + " takes no handlers");
    auto& all = *reinterpret_cast<Bindings*>(reinterpret_cast<char*>(widget) + f->offset);
    for (auto& b : all)
      if (b.target == Ref<Component>(self_) && std::string_view(b.handler->name) == h->name &&
          b.argument == argument && b.event == event)
        return;  // a subclass has said it again
    all.push_back({self_, h, argument, event});
  }

  void Bind(const SceneStatement& s) {
    std::vector<Place> places = PlacesOf(s.place);
    for (size_t i = 0; i < places.size(); ++i) {
      if (!places[i].object) continue;
      Component* widget = s.event.empty() ? WidgetAt(places[i]) : TriggerAt(places[i].object);
      // A handler that takes an Int but was given no value gets the index of the place: three
      // buttons of a list send 0, 1 and 2.
      bool indexed = s.value.isNull() && s.handler->argument == HandlerArg::Int;
      Listen(widget, s.handler, indexed ? Value(i) : s.value, s.event);
    }
  }
  // Takes the place's own component if it listens, then the first on the object that does, and
  // builds a button if there is none. Event triggers are passed over, as they are for handlers
  // with a named event.
  Component* WidgetAt(const Place& p) {
    auto takes = [](const Component* c) {
      return &c->sceneClass() != DefaultWidgets().trigger && Listening(c);
    };
    if (p.component && takes(p.component)) return p.component;
    for (auto* c : p.object->components())
      if (takes(c)) return c;
    if (!DefaultWidgets().button) throw ValueError("there is no button class");
    return Nested(p.object->name(), *DefaultWidgets().button, p.object, {});
  }
  // It stands before the button, so that it hears of a touch first.
  Component* TriggerAt(SceneObject* o) {
    // One trigger serves all events of an object, so an existing one is used again.
    const SceneClass* trigger = DefaultWidgets().trigger;
    for (auto* c : o->components())
      if (&c->sceneClass() == trigger) return c;
    if (!trigger) throw ValueError("there is no event trigger class");
    Component* c = Nested(o->name(), *trigger, o, {});
    SceneTree::MoveComponentFirst(c);
    return c;
  }

  // ----- further components and children -----

  // Adds what isn't there yet: the second mention of a class asks for a second component.
  void AddComponents(const SceneStatement& s, SceneObject* o) {
    if (!o) return;
    std::unordered_map<const SceneClass*, int> wanted;
    for (auto get : s.classes) {
      const SceneClass* c = get();
      int number = wanted[c]++, there = 0;
      for (auto* k : o->components()) there += &k->sceneClass() == c;
      if (there <= number) Nested(c->name, *c, o, SettingsFor(s.place, c->name, number));
    }
  }

  // What is said here of a component that WITH or CHILD adds: "place.Class[number].path".
  Settings SettingsFor(std::string_view place, std::string_view className, int number) {
    if (place == "self") place = "";
    Settings found;
    for (auto& s : settings_) {
      std::string_view path = s.path;
      if (path.starts_with("self.")) path.remove_prefix(5);
      if (!path.starts_with(place)) continue;
      path.remove_prefix(place.size());
      if (path.starts_with('.')) path.remove_prefix(1);
      if (TakeStep(path) != className) continue;
      int index = path.starts_with('[') ? IndexIn(TakeStep(path)) : 0;
      if (index == number && !path.empty()) found.push_back(s.At(path));
    }
    return found;
  }

  // "m_Panel/Row/Icon" starts at the object of the part m_Panel and goes down through Row to Icon,
  // making those that are missing. If the path begins with no part, it starts at the component's
  // object. A part without places throws, and Build adds the path to the error.
  void AddChild(const SceneStatement& s) {
    std::string_view path = s.place;
    SceneObject* o = object_;
    if (Part* p = FindPart(path)) {
      o = PlacesOf(p->name).at(0).object;
      path.remove_prefix(std::min(path.size(), path.find('/') + 1));
    }
    while (o && !path.empty()) {
      std::string_view name = path.substr(0, path.find('/'));
      path.remove_prefix(std::min(path.size(), name.size() + 1));
      auto child = o->Child(name);
      o = child ? child.get() : SceneTree::NewPart(name, o);
    }
    AddComponents(s, o);
  }

  const Builder* outer_;
  std::string where_;  // the field of the outer one
  const SceneClass& class_;
  const SceneDescription& data_;
  const FieldOps* structOps_ = nullptr;
  SceneObject* object_;
  // In a struct's builder this is the component that the struct belongs to.
  Component* self_ = nullptr;
  // Offsets of fields count from here: the component, or the struct inside it.
  char* base_ = nullptr;
  const std::string& templateName_;
  // Mustn't grow after ListParts: Part pointers and references are held while other parts are
  // built, and ranks are taken from positions.
  std::vector<Part> parts_;
  // Kept for SettingsFor, which looks through the whole list again for components that WITH and
  // CHILD add.
  Settings settings_;
  std::unordered_map<SceneObject*, size_t> rank_;  // of the objects made here
  bool inOrder_ = true;
};

}  // namespace

// ----- settings -----

void SaidSettings::Add(const SceneStatement& s) {
  // An OFF with several names becomes a setting for each, with its own flag, so one may be used
  // while another waits for Finish. The flags are pointed to, so used_ has to keep their addresses
  // as it grows.
  if (s.op == SceneOp::Off) {
    for (auto& name : s.names)
      all_.push_back({SceneOp::Off, name, nullptr, {}, &used_.emplace_back(false)});
  } else {
    all_.push_back({s.op, s.place, &s.value, s.classes, &used_.emplace_back(false)});
  }
}
// Keeps a pointer to the value, which therefore has to live until Finish is done.
void SaidSettings::Add(std::string_view path, const Value& value) {
  all_.push_back({SceneOp::Set, path, &value, {}, &used_.emplace_back(false)});
}

namespace {

// Sets a property, a value field or a template. Structs, lists and references can't be changed
// once built, so these are errors.
void ApplyTo(const Spot& spot, const Value& value) {
  if (!spot.property.empty())
    return SetProperty({spot.object, spot.component}, spot.property, value);
  if (!spot.ops) return;  // below a field that is none
  if (spot.ops->kind == FieldKind::Value)
    spot.ops->set(spot.field, value);
  else if (spot.ops->kind == FieldKind::Template)
    ReadValue(*static_cast<Template<SceneObject>*>(spot.field), value);
  else
    throw ValueError("only the class that adds this component can say so");
}

}  // namespace

// Runs after the parts are built, because its paths may lead into components that exist only then.
// A KIND that is still unused comes too late and is an error.
void SaidSettings::Finish(const Spot& from) {
  for (auto& s : all_) {
    if (*s.used) continue;
    try {
      std::vector<Spot> spots = FindSpots(from, s.path);
      if (s.op == SceneOp::Off) {
        for (auto& p : PlacesAt(spots))
          if (p.object) SceneTree::SetActiveFlag(p.object, false);
      } else if (s.op == SceneOp::Set) {
        for (auto& spot : spots) ApplyTo(spot, *s.value);
      } else {
        throw ValueError("its class can't be said here");
      }
    } catch (const SceneDataError&) {
      throw;
    } catch (const std::exception& e) {
      // Just the setting's own path is added here. The Try around the call puts the path of the
      // builder in front.
      throw ValueError(std::string(s.path) + ": " + e.what());
    }
  }
}

// The component comes back fully built. Both the settings and the template name are used by
// reference, so they must stay alive during the call.
Component* BuildComponent(const SceneClass& c, SceneObject* object, const Settings& settings,
                          const std::string& templateName) {
  return Builder(nullptr, "", c, object, templateName).Run(settings);
}

}  // namespace Engine
