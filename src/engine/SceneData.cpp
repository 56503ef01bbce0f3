/*
 * Collects what classes say of their scene data into descriptions, converts values into fields and
 * calls handlers. DescriptionOf runs a class's describe function on a trial instance; the
 * SceneFields methods called from there append fields, handlers and statements to one
 * SceneDescription, in the order written. Later RaiseBindings calls the handlers bound to a
 * widget, and CallByName looks them up by name in the same descriptions.
 */
#include "engine/SceneData.h"

#include "engine/ColorText.h"
#include "engine/SceneTree.h"

namespace Engine {

// ----- descriptions -----

const SceneDescription& DescriptionOf(const SceneClass& c) {
  if (!c.description) {
    Component* trial = c.make();
    if (!trial)
      throw ValueError(std::string(c.name) +
                       " is abstract: write what it lacks, or say KIND(field, Class)");
    auto* d = new SceneDescription;
    SceneFields s{*d, reinterpret_cast<char*>(trial)};
    c.describe(trial, s);
    // The description keeps offsets, not addresses, so the trial can go.
    delete trial;
    c.description = d;
  }
  return *c.description;
}

static std::vector<std::string> Split(std::string_view names) {
  std::vector<std::string> r;
  while (!names.empty()) {
    std::string_view name = names.substr(0, names.find(','));
    // No comma follows the last name; min keeps the removal within the text.
    names.remove_prefix(std::min(names.size(), name.size() + 1));
    while (name.starts_with(' ')) name.remove_prefix(1);
    while (name.ends_with(' ')) name.remove_suffix(1);
    if (!name.empty()) r.emplace_back(name);
  }
  return r;
}

// Formatting puts spaces around the "/" of a path; names never have any there.
static std::string PathOf(std::string_view written) {
  std::string path(written);
  // One space goes per pass, so two spaces before a slash take two passes.
  for (size_t at; (at = path.find(" /")) != path.npos;) path.erase(at, 1);
  for (size_t at; (at = path.find("/ ")) != path.npos;) path.erase(at + 1, 1);
  return path;
}

void SceneFields::Add(const char* name, void* field, const FieldOps* ops) {
  // A field 24 bytes into the trial is stored as 24 and fits every instance of the class.
  out.fields.push_back({name, static_cast<char*>(field) - base, ops, out.level});
}
void SceneFields::Calls(const Handler* h) { out.handlers.push_back(h); }
// A null argument makes the handler get the widget's own value; see RaiseBindings.
void SceneFields::Widget(const Handler* h) { Widgets(h, {Value()}); }
void SceneFields::Widgets(const Handler* h, std::initializer_list<Value> arguments) {
  // The handler is listed once, however many widgets it gets: arguments 0, 1, 2 make three
  // statements.
  Calls(h);
  for (auto& a : arguments)
    out.statements.push_back({.op = SceneOp::Widget,
                              .level = out.level,
                              .fieldsBefore = out.fields.size(),
                              .place = h->name,
                              .value = a,
                              .handler = h});
}
void SceneFields::Bind(const char* place, const Handler* h, Value argument) {
  Calls(h);
  out.statements.push_back({.op = SceneOp::Bind,
                            .level = out.level,
                            .place = place,
                            .value = std::move(argument),
                            .handler = h});
}
void SceneFields::Trigger(const char* place, const char* event, const Handler* h) {
  Calls(h);
  out.statements.push_back(
      {.op = SceneOp::Bind, .level = out.level, .place = place, .handler = h, .event = event});
}
void SceneFields::Set(const char* path, Value v) {
  out.statements.push_back(
      {.op = SceneOp::Set, .level = out.level, .place = PathOf(path), .value = std::move(v)});
}
void SceneFields::Names(SceneOp op, const char* place, const char* names) {
  out.statements.push_back(
      {.op = op, .level = out.level, .place = PathOf(place), .names = Split(names)});
}
void SceneFields::Classes(SceneOp op, const char* place, std::initializer_list<ClassOf> classes) {
  out.statements.push_back(
      {.op = op, .level = out.level, .place = PathOf(place), .classes = classes});
}

WidgetClasses& DefaultWidgets() {
  static WidgetClasses w;
  return w;
}

// ----- values -----

void ReadValue(bool& b, const Value& v) { b = v.isNumber() ? v.AsDouble() != 0 : v.AsBool(); }
void ReadValue(float& f, const Value& v) { f = static_cast<float>(v.AsDouble()); }
void ReadValue(double& d, const Value& v) { d = v.AsDouble(); }
void ReadValue(std::string& s, const Value& v) { s = v.AsText(); }

// Every call checks the length, so a Vector2 from three numbers throws before the field changes.
static float NumberAt(const Value& v, size_t i, size_t count) {
  const List& l = v.AsList();
  if (l.size() != count) throw ValueError(std::to_string(count) + " numbers are expected");
  return static_cast<float>(l[i].AsDouble());
}
void ReadValue(Vector2& p, const Value& v) { p = {NumberAt(v, 0, 2), NumberAt(v, 1, 2)}; }
void ReadValue(Vector3& p, const Value& v) {
  p = {NumberAt(v, 0, 3), NumberAt(v, 1, 3), NumberAt(v, 2, 3)};
}
void ReadValue(Color& c, const Value& v) {
  if (v.isText()) {  // hex digits may stand alone
    const std::string& text = v.AsText();
    // Tries "ff8800" as "#ff8800" first, and the text as it stands only if that is no colour.
    const auto plain = ColorFromText("#" + text);
    const auto color = plain ? plain : ColorFromText(text);
    if (!color) throw ValueError("this is no colour: " + text);
    c = *color;
    return;
  }
  c = {NumberAt(v, 0, 4), NumberAt(v, 1, 4), NumberAt(v, 2, 4), NumberAt(v, 3, 4)};
}

// ----- calls -----

void RaiseBindings(const Bindings& bindings, Component* sender, const Value& value,
                   std::string_view event) {
  Ref<SceneObject> from = sender ? sender->object() : nullptr;
  for (auto& b : Bindings(bindings)) {  // handlers may rebuild the widget
    // Checked at each turn, because an earlier handler may have destroyed this target.
    if (b.event != event || !b.target) continue;
    Component* target = b.target.get();
    // An argument of its own wins over the widget's value: a binding with 2 passes 2, whatever
    // value says.
    GuardHook(b.handler->name, target, [&] {
      b.handler->call(target, {b.argument.isNull() ? value : b.argument, from.get()});
    });
  }
}

bool CallByName(SceneObject* object, std::string_view operation, const Value& argument) {
  bool found = false;
  Ref<SceneObject> from = object;
  // A copy, since handlers may add or remove components during the loop.
  std::vector<Ref<Component>> all(object->components().begin(), object->components().end());
  for (auto& c : all) {
    if (!c) continue;
    for (auto* h : DescriptionOf(c->sceneClass()).handlers) {
      if (operation != h->name) continue;
      // Set before the call: the result tells that a handler exists, not how it fared.
      found = true;
      Component* target = c.get();
      GuardHook(h->name, target, [&] { h->call(target, {argument, from.get()}); });
      // A handler bound twice is listed twice; stopping here calls it once per component.
      break;
    }
  }
  return found;
}

}  // namespace Engine
