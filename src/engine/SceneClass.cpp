/*
 * Registers component classes as their Registration objects are constructed and finds them again
 * by name.
 */
#include "engine/SceneClass.h"

#include <map>

namespace Engine {
namespace {

struct Classes {
  std::vector<const SceneClass*> all;
  std::map<std::string_view, const SceneClass*> byName;
};
Classes& classes() {
  // Made on the first call, because registrations in other source files may run before this file's
  // statics.
  static auto* c = new Classes;
  return *c;
}

}  // namespace

SceneClass::Registration::Registration(const SceneClass& c) {
  classes().byName.emplace(c.name, &c);
  classes().all.push_back(&c);
}
const SceneClass* SceneClass::Find(std::string_view name) {
  auto it = classes().byName.find(name);
  return it == classes().byName.end() ? nullptr : it->second;
}
const std::vector<const SceneClass*>& SceneClass::All() { return classes().all; }

}  // namespace Engine
