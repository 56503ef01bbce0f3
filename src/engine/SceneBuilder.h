#pragma once
// How object trees are derived from what classes and files say. For the engine's own use; what is
// said is in SceneData.h.
#include <deque>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/SceneData.h"

namespace Engine {

// Scene data that can't be built. Names the class or template and the path.
struct SceneDataError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// ----- paths: a field, then fields of its component: "m_TabButton.m_TabItems[4].m_Title" -----

// Takes the first step off a path: a name, or an index in brackets.
std::string_view TakeStep(std::string_view& path);
// The number in "[4]", or -1 when the step is none.
int IndexIn(std::string_view step);

// Where a path leads in a finished tree: an object, perhaps one of its components, and perhaps a
// field of that or a property of the object.
struct Spot {
  SceneObject* object = nullptr;
  Component* component = nullptr;
  void* field = nullptr;
  const FieldOps* ops = nullptr;
  std::string_view property = {};
};
// Without an index a step means every element. Fields that are none give empty spots.
std::vector<Spot> FindSpots(const Spot& from, std::string_view path);
// The objects behind spots, each element of a list for itself.
struct Place {
  SceneObject* object = nullptr;
  Component* component = nullptr;
};
std::vector<Place> PlacesAt(const std::vector<Spot>& spots);

// What scene data can set on every object: "rect", "active", "enabled", "tag", "layer",
// "position", "angles", "scale".
bool IsProperty(std::string_view name);
void SetProperty(const Place& at, std::string_view name, const Value& value);

// ----- settings -----

// One thing that a class, its owner or a file says about a part: SET, KIND or OFF.
struct Setting {
  SceneOp op = SceneOp::Set;
  std::string_view path;         // from the part on; empty for the part itself
  const Value* value = nullptr;  // Set
  std::span<SceneFields::ClassOf const> classes = {};  // Kind
  bool* used = nullptr;

  Setting At(std::string_view rest) const {
    Setting s = *this;
    s.path = rest;
    return s;
  }
};
using Settings = std::vector<Setting>;

// Settings as they were said, with a note of which found their part while the tree was built. What
// is left is about components that were added later on.
class SaidSettings {
 public:
  void Add(const SceneStatement& s);
  void Add(std::string_view path, const Value& value);
  const Settings& all() const { return all_; }
  // Applies the rest to the finished tree. What fits nowhere is an error.
  void Finish(const Spot& from);

 private:
  Settings all_;
  std::deque<bool> used_;
};

// Adds a component with everything that it holds. No hook runs.
Component* BuildComponent(const SceneClass& c, SceneObject* object, const Settings& settings,
                          const std::string& templateName);

// ----- templates -----

struct TemplateSource {
  std::string name;
  const SceneClass* sceneClass = nullptr;
  bool ofField = false;  // made for a field, with its settings
  std::vector<SceneStatement> settings = {};
  std::shared_ptr<const Value> file = nullptr;  // what a file says of it
  SceneObject* root = nullptr;                  // derived on first use

  SceneObject* Tree();

  static TemplateSource* Of(const SceneClass& c);
  // A field's own template: the first of the names that is free or has these same settings.
  static TemplateSource* Own(const std::string& name, const std::string& longName,
                             const SceneClass* c, std::vector<SceneStatement> settings);
};

// ----- files -----

// Registers the "templates" of a file.
void ReadTemplates(const std::shared_ptr<const Value>& file);
// Builds the "objects" of a file as inert trees, for Plant and Wake.
std::vector<SceneObject*> ReadObjects(const Value& file);
// One object, with the name that it has elsewhere.
SceneObject* ReadObject(std::string_view name, const Value& said);
// The files of assets/scenes, by name. Those with "objects" are scenes.
const std::map<std::string, std::shared_ptr<const Value>, std::less<>>& DeliveredFiles();

}  // namespace Engine
