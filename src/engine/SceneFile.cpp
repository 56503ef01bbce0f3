// Templates, and what files say of templates and scenes.
#include <algorithm>
#include <map>

#include "engine/Animator.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/SceneBuilder.h"
#include "engine/SceneTree.h"
#include "platform/Files.h"

namespace Engine {
namespace {

using Sources = std::map<std::string, TemplateSource*, std::less<>>;
// Never freed: fields refer to them.
Sources& sources() {
  static auto* s = new Sources;
  return *s;
}

TemplateSource* Called(std::string_view name) {
  auto it = sources().find(name);
  return it == sources().end() ? nullptr : it->second;
}
// Gives the entry of that name and makes it if there is none. An entry that exists keeps its
// class, and c is ignored.
TemplateSource* Make(const std::string& name, const SceneClass* c) {
  TemplateSource*& t = sources()[name];
  if (!t) t = new TemplateSource{name, c};
  return t;
}

// The message names only the class; NewObject or Tree puts the name of the object or template in
// front.
const SceneClass& ClassCalled(std::string_view name) {
  if (auto* c = SceneClass::Find(name)) return *c;
  throw ValueError("there is no class " + std::string(name));
}

// ----- the files that came with the app -----

struct Delivered {
  // The folder that files was read from. While it stays the same, the parsed values are used
  // again.
  std::string folder;
  std::map<std::string, std::shared_ptr<const Value>, std::less<>> files;  // by name
  // Whether the sources know what the files say. ResetWorld clears it, and the next call registers
  // the files without parsing them again.
  bool registered = false;
};
Delivered& delivered() {
  static auto* d = new Delivered;
  return *d;
}

// Every file may say something of a template, so all are read before the first is derived.
void ReadDelivered() {
  if (delivered().registered) return;
  // Set before the work, so a call that comes back here meanwhile returns at once.
  delivered().registered = true;
  std::string folder = Platform::Files::DeliveredFolder() + "/scenes";
  if (folder != delivered().folder) {
    delivered().folder = folder;
    delivered().files.clear();
    if (!Platform::Files::IsFolder(folder)) return;
    for (auto& name : Platform::Files::List(folder)) {
      if (!name.ends_with(".json")) continue;
      Guard("scene data " + name, [&] {
        std::string text = Platform::Files::Read(folder + "/" + name);
        // Cuts off the five characters of ".json": "menu.json" is kept as "menu".
        delivered().files[name.substr(0, name.size() - 5)] =
            std::make_shared<Value>(ReadJson(text));
      });
    }
  }
  for (auto& [name, file] : delivered().files)
    Guard("scene data " + name, [&] { ReadTemplates(file); });
}

// ----- objects of files -----

// "Class.path" is for the component of that class, "Class[1].path" for the second one, and
// everything else for the first component of all.
Settings SettingsFor(const std::vector<const SceneClass*>& classes, size_t i, const Settings& all) {
  // Counts the components of the same class before this one. For the classes Row, Label, Label and
  // i = 2 it is 1, so "Label[1].text" belongs here and is passed on as "text".
  auto number = std::count(classes.begin(), classes.begin() + static_cast<long>(i), classes[i]);
  Settings own;
  for (auto& s : all) {
    std::string_view path = s.path;
    if (TakeStep(path) != classes[i]->name) {
      if (i == 0) own.push_back(s);
      continue;
    }
    // A class name without an index means the first of that class, as if [0] stood there.
    int index = path.starts_with('[') ? IndexIn(TakeStep(path)) : 0;
    if (index == number) own.push_back(s.At(path));
  }
  return own;
}

// Keys that are handled one by one. Whatever else an object says must be a property, so a new key
// of this kind has to be added here as well.
const char* const objectKeys[] = {"name", "of", "with", "set", "children"};

// Whose children are being built, from the inside out.
struct Holder {
  // Compared by address: it tells whether the very same description is being built, not whether
  // two look alike. Holders live on the stack of BuildObject, which is enough since children are
  // built inside that call.
  const Value* said;
  const Holder* outer;
};

// What an object of a file says, on an object that is there. The template that it is "of" comes
// first, then its further components, its settings and its children.
void BuildObject(const Value& said, SceneObject* o, const SceneClass* c,
                 const std::string& templateName, const SaidSettings& ofField = {},
                 const Holder* holder = nullptr);

SceneObject* NewObject(std::string_view name, const Value& said, SceneObject* parent,
                       const Holder* holder = nullptr) {
  SceneObject* o = SceneTree::NewPart(name, parent);
  try {
    // The name of the object also serves as the name of its template here, as there is no
    // TemplateSource behind it.
    BuildObject(said, o, nullptr, o->name(), {}, holder);
  } catch (const SceneDataError&) {
    // Only a root is discarded here. A child already hangs in its parent's tree and is left to
    // whoever discards the root.
    if (!parent) SceneTree::Discard(o);
    throw;
  } catch (const std::exception& e) {
    // Put together before Discard, because it still needs the name of the object.
    std::string message = o->name() + ": " + e.what();
    if (!parent) SceneTree::Discard(o);
    throw SceneDataError(message);
  }
  return o;
}

// Objects without a name are called like what they are made of.
SceneObject* NewObject(const Value& said, SceneObject* parent, const Holder* holder = nullptr) {
  // The order is "name", then "of", then the first entry of "with": {"of": "Egg"} is called Egg.
  // If there is none of these, the name stays empty.
  std::string name;
  if (auto* v = said.Find("name"))
    name = v->AsText();
  else if (auto* of = said.Find("of"))
    name = of->AsText();
  else if (auto* with = said.Find("with"); with && !with->AsList().empty())
    name = with->AsList()[0].AsText();
  return NewObject(name, said, parent, holder);
}

void BuildObject(const Value& said, SceneObject* o, const SceneClass* c,
                 const std::string& templateName, const SaidSettings& ofField,
                 const Holder* holder) {
  // "of" names a class, or another template of a file: what that says comes first.
  std::vector<const Value*> chain{&said};
  while (auto* of = chain.back()->Find("of")) {
    TemplateSource* t = Called(of->AsText());
    // Each "of" replaces the class, so the last one counts. The class that was passed in remains
    // only if nothing is said with "of", as for a file that just adds settings to a class.
    c = SceneClass::Find(of->AsText());
    if (!t || !t->file) {
      if (!c) throw ValueError("there is no class or template " + of->AsText());
      break;
    }
    // Two templates that are of each other would make the chain grow without end.
    if (std::find(chain.begin(), chain.end(), t->file.get()) != chain.end())
      throw ValueError("it is of itself");
    chain.push_back(t->file.get());
  }
  // From here on the most general description comes first, so KnightTwo can set a property again
  // that Knight has set.
  std::reverse(chain.begin(), chain.end());

  SaidSettings settings;
  std::vector<const SceneClass*> classes;
  // The class comes before all of "with", which makes it the first component, the one that paths
  // without a class name are for.
  if (c) classes.push_back(c);
  for (auto* v : chain) {
    if (auto* with = v->Find("with"))
      for (auto& name : with->AsList()) classes.push_back(&ClassCalled(name.AsText()));
    if (auto* set = v->Find("set"))
      for (auto& [path, value] : set->AsMap()) settings.Add(path, value);
    for (auto& [key, value] : v->AsMap()) {
      if (std::find(std::begin(objectKeys), std::end(objectKeys), key) != std::end(objectKeys))
        continue;
      if (!IsProperty(key)) throw ValueError("unknown key " + key);
      SetProperty({o}, key, value);
    }
  }
  Settings all = ofField.all();
  all.insert(all.end(), settings.all().begin(), settings.all().end());
  for (size_t i = 0; i < classes.size(); ++i)
    BuildComponent(*classes[i], o, SettingsFor(classes, i, all), templateName);
  // Finishes only what the files say. The settings of the field belong to Tree, which finishes
  // them itself.
  settings.Finish({o, o->components().empty() ? nullptr : o->components()[0]});
  for (auto* v : chain) {
    auto* children = v->Find("children");
    if (!children) continue;
    // Looks only at the holders around this object, so a template may occur many times side by
    // side but not inside itself.
    for (auto* h = holder; h; h = h->outer)
      if (h->said == v) throw ValueError("it holds itself");
    const Holder self{v, holder};
    for (auto& child : children->AsList()) NewObject(child, o, &self);
  }
}

// Lists of different length are unequal, and the order of the statements counts.
bool Same(const std::vector<SceneStatement>& a, const std::vector<SceneStatement>& b) {
  return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](auto& x, auto& y) {
    return x.op == y.op && x.place == y.place && x.value == y.value && x.classes == y.classes;
  });
}

}  // namespace

// ----- templates -----

TemplateSource* TemplateSource::Of(const SceneClass& c) {
  // The files must be registered before the class is built, since ReadTemplates refuses to
  // describe a template that already has a tree without a file.
  ReadDelivered();
  return Make(c.name, &c);
}

TemplateSource* TemplateSource::Own(const std::string& name, const std::string& longName,
                                    const SceneClass* c, std::vector<SceneStatement> settings) {
  for (int i = 0;; ++i) {
    // Tries the short name, then the long one, then the long one with ":2", ":3" and so on, until
    // an entry is free or says the same.
    std::string tried = i == 0 ? name : i == 1 ? longName : longName + ":" + std::to_string(i);
    TemplateSource* t = Make(tried, c);
    // An entry is free if no field has taken it and no tree was built from it; it may already have
    // a description from a file.
    if (!t->ofField && !t->root) {
      t->ofField = true, t->sceneClass = c, t->settings = std::move(settings);
      return t;
    }
    // Fields with the same class and the same settings share one template. settings was moved only
    // on the way out above, so it is still whole here.
    if (t->sceneClass == c && Same(t->settings, settings)) return t;
  }
}

// Builds the tree at the first call and keeps it in root. After a failure root stays empty, so the
// next call tries again.
SceneObject* TemplateSource::Tree() {
  if (root) return root;
  SceneObject* o = SceneTree::NewPart(name, nullptr);
  try {
    SaidSettings own;
    for (auto& s : settings) own.Add(s);
    // What a file says goes first: BuildObject gets the class and the field's settings along with
    // it. Without a file the class alone is built.
    if (file)
      BuildObject(*file, o, sceneClass, name, own);
    else if (sceneClass)
      BuildComponent(*sceneClass, o, own.all(), name);
    own.Finish({o, o->components().empty() ? nullptr : o->components()[0]});
  } catch (const SceneDataError&) {
    SceneTree::Discard(o);
    throw;
  } catch (const std::exception& e) {
    SceneTree::Discard(o);
    throw SceneDataError(name + ": " + e.what());
  }
  return root = o;
}

SceneObject* TemplateBase::tree() const { return source ? source->Tree() : nullptr; }

const std::string& NameOf(const TemplateBase& t) {
  // Static, because the caller gets a reference that must outlive this call.
  static const std::string none;
  return t ? t.source->name : none;
}

TemplateBase FindTemplate(std::string_view name) {
  ReadDelivered();
  // Entries stay in the map after ResetWorld. One that only a file had described is empty then and
  // doesn't count as a template.
  if (auto* t = Called(name); t && (t->file || t->sceneClass || t->ofField)) return {t};
  if (auto* c = SceneClass::Find(name)) return {TemplateSource::Of(*c)};
  return {};
}

// ----- files -----

void ReadTemplates(const std::shared_ptr<const Value>& file) {
  if (auto* animators = file->Find("animators")) {
    for (auto& [name, said] : animators->AsMap()) {
      try {
        Asset::Named<AnimatorController>(name)->Read(said);
      } catch (const ValueError& e) {
        throw SceneDataError("animator " + name + ": " + e.what());
      }
    }
  }
  const Value* templates = file->Find("templates");
  if (!templates) return;
  for (auto& [name, said] : templates->AsMap()) {
    TemplateSource* t = Make(name, SceneClass::Find(name));
    // The same description may come twice; only a different one is an error.
    if (t->file && !(*t->file == said))
      throw SceneDataError("two files describe the template " + name);
    // A tree that was built without this description wouldn't show it, so it comes too late.
    if (t->root && !t->file) throw SceneDataError("the template " + name + " is in use already");
    // Points at one entry but shares ownership of the whole file, which keeps the entry alive.
    if (!t->file) t->file = {file, &said};
  }
}

std::vector<SceneObject*> ReadObjects(const Value& file) {
  std::vector<SceneObject*> all;
  try {
    if (auto* objects = file.Find("objects"))
      for (auto& o : objects->AsList()) all.push_back(NewObject(o, nullptr));
  } catch (...) {
    // The caller gets all objects or none: those made before the failure are discarded.
    for (auto* o : all) SceneTree::Discard(o);
    throw;
  }
  return all;
}

SceneObject* ReadObject(std::string_view name, const Value& said) {
  // The object may be of a template from the delivered files, so they have to be known first.
  ReadDelivered();
  return NewObject(name, said, nullptr);
}

const std::map<std::string, std::shared_ptr<const Value>, std::less<>>& DeliveredFiles() {
  ReadDelivered();
  return delivered().files;
}

// Trees and descriptions go, but the sources themselves stay because fields point to them. The
// parsed files stay as well and are registered again when next needed.
static const OnResetWorld reset([] {
  delivered().registered = false;
  for (auto& [name, t] : sources()) {
    if (t->root) SceneTree::Discard(std::exchange(t->root, nullptr));
    t->file = nullptr;
  }
});

}  // namespace Engine
