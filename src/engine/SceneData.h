/*
 * Turns the members named in SCENE_DATA into tables that work at run time without their C++ types.
 * FieldTypeOf sorts a member's type into a kind, OpsOf makes a FieldOps table from it, and
 * HandlerOf wraps a member function so that it can be called with a HandlerCall. The macros hand
 * names, member addresses and these tables to SceneFields, which fills the description of the
 * class. Registration happens while static objects are constructed; descriptions follow on first
 * use through DescriptionOf.
 */
#pragma once
// What a component class says of its scene data, in its source file:
//
//   SCENE_DATA(ListPopup, FIELDS(m_Root, m_CellPrefab), IN(m_Root, m_Title, m_Rows, OnClickAdd))
//
// From that the engine derives the template: an object for every field, filled recursively, and a
// widget for every handler. docs/scene-data.md has the rules.
#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/Asset.h"
#include "engine/Binding.h"
#include "engine/SceneObject.h"
#include "engine/Template.h"
#include "engine/Value.h"

namespace Engine {

// ----- fields -----

struct SceneField;
struct SceneDescription;

// Decides which members of FieldOps are set; code must switch on it before it calls one.
enum class FieldKind : uint8_t { Component, Object, Template, List, Struct, Bindings, Value };

// What the builder can do with a field of one type. One table for each type.
struct FieldOps {
  FieldKind kind;
  const SceneClass* (*sceneClass)() = nullptr;  // Component, Template; none for any class
  bool (*accepts)(const Component*) = nullptr;  // Component
  // A component of the wrong class becomes null here; an object is cast unchecked, so it must be a
  // SceneObject.
  void (*assign)(void*, Entity*) = nullptr;     // Component, Object
  // Component, Object: refers to the twin as `from` refers to its own target.
  void (*assignTwin)(void* to, const void* from, Entity* twin) = nullptr;
  size_t (*size)(const void*) = nullptr;  // List
  void (*resize)(void*, size_t) = nullptr;
  void* (*at)(void*, size_t) = nullptr;
  const FieldOps* element = nullptr;
  const SceneDescription& (*description)() = nullptr;  // Struct
  void (*set)(void*, const Value&) = nullptr;          // Value
  void (*copy)(void*, const void*) = nullptr;          // Struct, Value
};
struct SceneField {
  const char* name;
  // From the start of the struct, or from the Component pointer of a component.
  std::ptrdiff_t offset;
  const FieldOps* ops;
  int level;  // which class lists it, counted from the base
};

// ----- descriptions -----

enum class SceneOp : uint8_t { Set, On, Under, Off, Kind, With, Child, Widget, Bind };
// Which members count depends on op: names for On, Under and Off, classes for Kind, With and
// Child, value for Set, handler for Widget and Bind. A Widget's place is its handler's name.
struct SceneStatement {
  SceneOp op;
  int level;
  size_t fieldsBefore = 0;  // Widget: how many fields were listed before it
  std::string place;
  std::vector<std::string> names = {};
  Value value = {};
  std::vector<const SceneClass* (*)()> classes = {};
  const Handler* handler = nullptr;
  std::string event = {};
};
struct SceneDescription {
  std::vector<SceneField> fields;
  std::vector<SceneStatement> statements;
  std::vector<const Handler*> handlers;
  // Counts BeginClass calls, so a derived class's fields get a higher level than those of its
  // SCENE_DATA base.
  int level = 0;
};
// Made on first use, from a trial instance.
const SceneDescription& DescriptionOf(const SceneClass& c);

struct SceneFields {
  SceneDescription& out;
  // Start of the very instance that the field pointers passed to Add point into; otherwise the
  // offsets mean nothing.
  char* base;
  using ClassOf = const SceneClass* (*)();

  void BeginClass() { ++out.level; }
  void Add(const char* name, void* field, const FieldOps* ops);
  void Calls(const Handler* h);
  void Widget(const Handler* h);
  void Widgets(const Handler* h, std::initializer_list<Value> arguments);
  void Bind(const char* place, const Handler* h, Value argument = {});
  void Trigger(const char* place, const char* event, const Handler* h);
  void Set(const char* path, Value v);
  void Names(SceneOp op, const char* place, const char* names);
  void Classes(SceneOp op, const char* place, std::initializer_list<ClassOf> classes = {});
};

// ----- how a value of scene data becomes a field; overloads for further types are found -----

void ReadValue(bool& b, const Value& v);  // a number other than 0 is true
void ReadValue(float& f, const Value& v);
void ReadValue(double& d, const Value& v);
void ReadValue(std::string& s, const Value& v);
void ReadValue(Vector2& p, const Value& v);
void ReadValue(Vector3& p, const Value& v);
void ReadValue(Color& c, const Value& v);
inline void ReadValue(Value& to, const Value& v) { to = v; }
// bool is integral too, but its plain overload is preferred. An enum is given by its number.
template <class N>
  requires(std::is_integral_v<N> || std::is_enum_v<N>)
void ReadValue(N& n, const Value& v) {
  n = static_cast<N>(v.AsInt());
}
template <class T>
void ReadValue(Template<T>& t, const Value& v) {
  t.source = v.isNull() ? nullptr : FindTemplate(v.AsText()).source;
  if (!t && !v.isNull()) throw ValueError("there is no template " + v.AsText());
}
// An asset by its name. Art that nothing has made yet exists by its name alone.
template <class T>
  requires std::derived_from<T, Asset>
void ReadValue(Ref<T>& a, const Value& v) {
  a = v.isNull() ? nullptr : Asset::Named<T>(v.AsText());
}
// Replaces the old content: [1, 2] read over three elements leaves two.
template <class T>
void ReadValue(std::vector<T>& l, const Value& v) {
  l.clear();
  for (auto& e : v.AsList()) ReadValue(l.emplace_back(), e);
}

// ----- the operations of a field's type -----

template <class T>
const SceneClass* SceneClassOf() {
  // A class that only inherits SCENE_CLASS has its base as Self, and StaticClass would give the
  // base's SceneClass.
  static_assert(std::is_same_v<typename T::Self, T>, "this class has no SCENE_CLASS of its own");
  return &T::StaticClass();
}

template <class T>
concept DescribedStruct = requires(T& t, SceneFields& s) { t.DescribeScene(s); };

template <class T>
struct FieldTypeOf {
  static constexpr FieldKind kind = DescribedStruct<T> ? FieldKind::Struct : FieldKind::Value;
  static constexpr bool holdsObjects = DescribedStruct<T>;
};
template <class T>
struct FieldTypeOf<Ref<T>> {
  static constexpr FieldKind kind = FieldKind::Component;
  static constexpr bool holdsObjects = true;
  using Target = T;
};
// More constrained than the case above, so it wins for assets. They are read by name, and a copy
// shares them instead of getting a twin.
template <std::derived_from<Asset> T>
struct FieldTypeOf<Ref<T>> {
  static constexpr FieldKind kind = FieldKind::Value;
  static constexpr bool holdsObjects = false;
};
template <>
struct FieldTypeOf<Ref<SceneObject>> {
  static constexpr FieldKind kind = FieldKind::Object;
  static constexpr bool holdsObjects = true;
};
template <class T>
struct FieldTypeOf<Template<T>> {
  static constexpr FieldKind kind = FieldKind::Template;
  static constexpr bool holdsObjects = true;
  using Target = T;
};
template <>
struct FieldTypeOf<Bindings> {
  static constexpr FieldKind kind = FieldKind::Bindings;
  static constexpr bool holdsObjects = false;
};
// vector<Ref<SceneObject>> becomes a List, whose elements are copied singly; vector<float> is a
// Value, read and copied whole.
template <class T>
struct FieldTypeOf<std::vector<T>> {
  static constexpr bool holdsObjects = FieldTypeOf<T>::holdsObjects;
  static constexpr FieldKind kind = holdsObjects ? FieldKind::List : FieldKind::Value;
  using Element = T;
};

// T needs a default constructor: offsets are measured on a local trial, once for each type.
template <class T>
const SceneDescription& DescriptionOfStruct() {
  static const SceneDescription description = [] {
    SceneDescription d;
    T t;
    SceneFields s{d, reinterpret_cast<char*>(&t)};
    t.DescribeScene(s);
    return d;
  }();
  return description;
}

template <class R>
void AssignTwin(void* to, const void* from, Entity* twin) {
  // The twin is of the same class, so what is referred to lies at the same place in it.
  auto& source = *static_cast<const R*>(from);
  using Target = std::remove_pointer_t<decltype(source.get())>;
  // If Target is a second base that lies 48 bytes into the entity, distance is 48 and the result
  // is twin + 48. The source must not be null; passing its own entity gives back the same pointer.
  auto distance =
      reinterpret_cast<const char*>(source.get()) - reinterpret_cast<const char*>(source.entity());
  *static_cast<R*>(to) = reinterpret_cast<Target*>(reinterpret_cast<char*>(twin) + distance);
}

// One table for each type, made on the first call. The branches are chosen at compile time, so a
// type needs a ReadValue overload only if it ends up as a Value.
template <class T>
const FieldOps* OpsOf() {
  using Type = FieldTypeOf<T>;
  constexpr FieldKind kind = Type::kind;
  auto copy = [](void* to, const void* from) {
    *static_cast<T*>(to) = *static_cast<const T*>(from);
  };
  if constexpr (kind == FieldKind::Component) {
    using C = typename Type::Target;
    // Ref<Component> names no class, which leaves sceneClass null and lets accepts take any
    // component.
    static constexpr auto sceneClass = [] {
      if constexpr (std::is_same_v<C, Engine::Component>)
        return nullptr;
      else
        return &SceneClassOf<C>;
    };
    static const FieldOps ops{
        .kind = kind,
        .sceneClass = sceneClass(),
        .accepts = [](const Component* c) { return dynamic_cast<const C*>(c) != nullptr; },
        .assign = [](void* to, Entity* e) { *static_cast<T*>(to) = dynamic_cast<C*>(e); },
        .assignTwin = &AssignTwin<T>};
    return &ops;
  } else if constexpr (kind == FieldKind::Object) {
    static const FieldOps ops{
        .kind = kind,
        .assign = [](void* to, Entity* e) { *static_cast<T*>(to) = static_cast<SceneObject*>(e); },
        .assignTwin = &AssignTwin<T>};
    return &ops;
  } else if constexpr (kind == FieldKind::Template) {
    if constexpr (std::is_same_v<typename Type::Target, SceneObject>) {
      static const FieldOps ops{.kind = kind};
      return &ops;
    } else {
      static const FieldOps ops{.kind = kind, .sceneClass = &SceneClassOf<typename Type::Target>};
      return &ops;
    }
  } else if constexpr (kind == FieldKind::Bindings) {
    static const FieldOps ops{.kind = kind};
    return &ops;
  } else if constexpr (kind == FieldKind::List) {
    static const FieldOps ops{
        .kind = kind,
        .size = [](const void* l) { return static_cast<const T*>(l)->size(); },
        .resize = [](void* l, size_t n) { static_cast<T*>(l)->resize(n); },
        .at = [](void* l, size_t i) -> void* { return &(*static_cast<T*>(l))[i]; },
        .element = OpsOf<typename Type::Element>()};
    return &ops;
  } else if constexpr (kind == FieldKind::Struct) {
    // copy takes the struct whole, references unchanged; CopyField goes by description instead.
    static const FieldOps ops{.kind = kind, .description = &DescriptionOfStruct<T>, .copy = copy};
    return &ops;
  } else {
    static const FieldOps ops{
        .kind = kind,
        .set = [](void* to, const Value& v) { ReadValue(*static_cast<T*>(to), v); },
        .copy = copy};
    return &ops;
  }
}

// ----- handlers from member functions -----

template <class P>
constexpr HandlerArg ArgOf() {
  // bool comes before the integral test, which it would pass as well. What matches nothing counts
  // as Component, to be served from the sender.
  if constexpr (std::is_same_v<P, bool>)
    return HandlerArg::Bool;
  else if constexpr (std::is_floating_point_v<P>)
    return HandlerArg::Float;
  else if constexpr (std::is_same_v<P, std::string>)
    return HandlerArg::Text;
  else if constexpr (std::is_integral_v<P> || std::is_enum_v<P>)
    return HandlerArg::Int;
  else if constexpr (std::is_base_of_v<TemplateBase, P>)
    return HandlerArg::Template;
  else
    return HandlerArg::Component;
}

template <class P>
P FromCall(const HandlerCall& c) {
  // A component parameter is searched for from the sender upwards and is empty without one. Types
  // with no Target, such as Vector2 or a Ref to an asset, do not compile here.
  if constexpr (ArgOf<P>() == HandlerArg::Component) {
    if constexpr (std::is_same_v<P, Ref<SceneObject>>)
      return c.sender;
    else
      return c.sender ? c.sender->GetInParents<typename FieldTypeOf<P>::Target>() : P();
  } else {
    P p{};
    ReadValue(p, c.argument);
    return p;
  }
}

// Left undefined: a member function with two or more parameters matches no case and fails to
// compile.
template <class M>
struct Signature;
template <class C, class R>
struct Signature<R (C::*)()> {
  static constexpr HandlerArg argument = HandlerArg::None;
  template <auto M>
  static void Call(Component* c, const HandlerCall&) {
    (static_cast<C*>(c)->*M)();
  }
};
// decay_t makes a std::string of a const std::string& parameter, so the value has a place to live
// during the call.
template <class C, class R, class P>
struct Signature<R (C::*)(P)> {
  static constexpr HandlerArg argument = ArgOf<std::decay_t<P>>();
  template <auto M>
  static void Call(Component* c, const HandlerCall& call) {
    (static_cast<C*>(c)->*M)(FromCall<std::decay_t<P>>(call));
  }
};

template <class C, class R>
struct Signature<R (C::*)() const> : Signature<R (C::*)()> {};

// Each member function has one Handler, so the pointer is the same wherever it is listed; the name
// from the first call stays.
template <auto M>
const Handler* HandlerOf(const char* name) {
  using S = Signature<decltype(M)>;
  static const Handler h{name, S::argument, &S::template Call<M>};
  return &h;
}
template <auto M>
const Handler* OwnWidget(const char* name) {
  constexpr HandlerArg arg = Signature<decltype(M)>::argument;
  static_assert(arg != HandlerArg::Int,
                "which numbers? Say BUTTONS(handler, 0, 1, ...) or BIND(list, handler)");
  static_assert(arg != HandlerArg::Component, "which object? Say BIND(field, handler)");
  return HandlerOf<M>(name);
}

// A field or the widget of a handler, whichever it is.
template <auto M, class C>
void AddPart(SceneFields& s, C* c, const char* name) {
  // &Self::OnClickAdd has a member function type and gives a widget; &Self::m_Title is a data
  // member and gives a field.
  if constexpr (std::is_member_function_pointer_v<decltype(M)>)
    s.Widget(OwnWidget<M>(name));
  else
    s.Add(name, &(c->*M), OpsOf<std::remove_cvref_t<decltype(c->*M)>>());
}

// ----- the class itself -----

template <class T>
Component* MakeComponent() {
  // DescriptionOf answers this null with a ValueError. Otherwise the class needs a default
  // constructor, and the caller owns the instance.
  if constexpr (std::is_abstract_v<T>)
    return nullptr;
  else
    return new T;
}
// &Name::OnFrame has the type of the class that declares it, so it names Component only if no
// class in between overrides it.
template <class M>
inline constexpr bool kOverridden = !std::is_same_v<M, void (Component::*)()>;

// Lower numbers get their hooks first: managers that others read in OnCreated
// say static constexpr int kSceneOrder = -100; in the class.
template <class T>
constexpr int OrderOf() {
  if constexpr (requires { T::kSceneOrder; })
    return T::kSceneOrder;
  else
    return 0;
}

// The entries form one expression joined by comma operators and so run from left to right;
// fieldsBefore and the order of statements rest on that. The static Registration enters the class
// in the registry, and __LINE__ gives it a name of its own.
#define SCENE_DATA(Name, ...)                                                                 \
  const ::Engine::SceneClass& Name::StaticClass() {                                           \
    static const ::Engine::SceneClass c{#Name,                                                \
                                        &::Engine::MakeComponent<Name>,                       \
                                        &Name::DescribeAll,                                   \
                                        ::Engine::OrderOf<Name>(),                            \
                                        ::Engine::kOverridden<decltype(&Name::OnFirstFrame)>, \
                                        ::Engine::kOverridden<decltype(&Name::OnFrame)>,      \
                                        ::Engine::kOverridden<decltype(&Name::OnLateFrame)>}; \
    return c;                                                                                 \
  }                                                                                           \
  static const ::Engine::SceneClass::Registration SC_CAT(sceneClass,                          \
                                                         __LINE__)(Name::StaticClass());      \
  void Name::DescribeScene([[maybe_unused]] ::Engine::SceneFields& s) {                       \
    s.BeginClass();                                                                           \
    __VA_ARGS__;                                                                              \
  }

#define SC_CAT_(a, b) a##b
// The extra step expands __LINE__ before ## joins it.
#define SC_CAT(a, b) SC_CAT_(a, b)
#define SC_PARENS ()
// Rescans its argument; SC_E1 runs 4 x 4 x 4 x 2 = 128 times. Each pass unfolds a further item of
// SC_EACH, so this bounds how long a list can be.
#define SC_EXPAND(...) SC_E4(SC_E4(SC_E4(SC_E4(__VA_ARGS__))))
#define SC_E4(...) SC_E3(SC_E3(SC_E3(SC_E3(__VA_ARGS__))))
#define SC_E3(...) SC_E2(SC_E2(SC_E2(SC_E2(__VA_ARGS__))))
#define SC_E2(...) SC_E1(SC_E1(__VA_ARGS__))
#define SC_E1(...) __VA_ARGS__
// SC_EACH(SC_FIELD, a, b) becomes SC_FIELD(a), SC_FIELD(b); an empty list becomes nothing.
#define SC_EACH(m, ...) __VA_OPT__(SC_EXPAND(SC_EACH1(m, __VA_ARGS__)))
// A macro is not expanded within itself, so SC_AGAIN is kept apart from its parentheses and yields
// SC_EACH1 only on the next scan.
#define SC_EACH1(m, a, ...) m(a) __VA_OPT__(, SC_AGAIN SC_PARENS(m, __VA_ARGS__))
#define SC_AGAIN() SC_EACH1
#define SC_FIELD(f) s.Add(#f, &this->f, ::Engine::OpsOf<decltype(Self::f)>())
#define SC_PART(f) ::Engine::AddPart<&Self::f>(s, this, #f)
#define SC_WIDGET(f) s.Widget(::Engine::OwnWidget<&Self::f>(#f))
#define SC_CALL(f) s.Calls(::Engine::HandlerOf<&Self::f>(#f))
#define SC_CLASS(c) &::Engine::SceneClassOf<c>

#define FIELDS(...) SC_EACH(SC_FIELD, __VA_ARGS__)
// A field that scene data knows by another name than the member's.
#define FIELD_AS(name, member) \
  s.Add(#name, &this->member, ::Engine::OpsOf<std::remove_cvref_t<decltype(this->member)>>())
#define SET(path, ...) s.Set(#path, __VA_ARGS__)
#define ON(field, where) s.Names(::Engine::SceneOp::On, #field, #where)
// The list arrives as one text, such as "m_Title, m_Rows", which Split takes apart. The compiler
// checks none of the names given here.
#define UNDER(parent, ...) s.Names(::Engine::SceneOp::Under, #parent, #__VA_ARGS__)
// Lists fields and handlers, and says what they lie under.
#define IN(parent, ...) SC_EACH(SC_PART, __VA_ARGS__), UNDER(parent, __VA_ARGS__)
#define OFF(...) s.Names(::Engine::SceneOp::Off, "", #__VA_ARGS__)
#define KIND(field, ...) \
  s.Classes(::Engine::SceneOp::Kind, #field, {SC_EACH(SC_CLASS, __VA_ARGS__)})
#define WITH(where, ...) \
  s.Classes(::Engine::SceneOp::With, #where, {SC_EACH(SC_CLASS, __VA_ARGS__)})
#define CHILD(path, ...) \
  s.Classes(::Engine::SceneOp::Child, #path, {SC_EACH(SC_CLASS, __VA_ARGS__)})
#define HANDLERS(...) SC_EACH(SC_WIDGET, __VA_ARGS__)
// BUTTONS(OnTab, 0, 1) makes two widgets for one handler, the first passing 0, the second 1.
// Without numbers it makes none and only lists the handler.
#define BUTTONS(f, ...) s.Widgets(::Engine::HandlerOf<&Self::f>(#f), {__VA_ARGS__})
// Without an argument the value is null, and the handler gets what the widget raises.
#define BIND(place, f, ...) \
  s.Bind(#place, ::Engine::HandlerOf<&Self::f>(#f) __VA_OPT__(, ) __VA_ARGS__)
// The event is matched as text with the one given to RaiseBindings.
#define TRIGGER(place, event, f) s.Trigger(#place, #event, ::Engine::HandlerOf<&Self::f>(#f))
// Makes no statement, so no widget or binding; CallByName can still find the handler.
#define CALLS(...) SC_EACH(SC_CALL, __VA_ARGS__)

// The widgets that handlers get; the UI framework puts its own classes in their place.
struct WidgetClasses {
  const SceneClass *button = nullptr, *slider = nullptr, *toggle = nullptr, *input = nullptr,
                   *trigger = nullptr;
};
WidgetClasses& DefaultWidgets();

}  // namespace Engine
