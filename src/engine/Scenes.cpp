/*
 * Loads scenes in the order they were asked for, at most one per frame. Load only queues a
 * SceneLoad and returns it; Run later reads the trees, swaps the scene and marks the load as done.
 * A scene that can't be read leaves the present one standing, and its load is done with an error
 * text.
 */
#include "engine/Scenes.h"

#include <deque>

#include "engine/AssetBundle.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/SceneBuilder.h"
#include "engine/SceneTree.h"

namespace Engine {
namespace {

struct State {
  std::deque<std::shared_ptr<SceneLoad>> loads;
  std::string present;
  Event<const std::string&> loaded;
  Event<> leaving;
};
State& state() {
  static auto* s = new State;
  return *s;
}

std::vector<SceneObject*> Read(const std::string& name) {
  auto& delivered = DeliveredFiles();
  auto it = delivered.find(name);
  // A delivered file wins over the bundle, but only if it has "objects".
  auto file = it != delivered.end() && it->second->Find("objects") ? it->second
                                                                   : AssetBundle::FindScene(name);
  if (!file) throw ValueError("there is no scene " + name);
  ReadTemplates(file);
  return ReadObjects(*file);
}

}  // namespace

struct SceneLoader {
  static std::shared_ptr<SceneLoad> Start(std::string_view name) {
    auto load = std::make_shared<SceneLoad>();
    load->name_ = name;
    state().loads.push_back(load);
    return load;
  }

  static void Run() {
    if (state().loads.empty()) return;
    auto load = state().loads.front();
    // Taken off before reading, so a failed load is not tried again.
    state().loads.pop_front();
    std::vector<SceneObject*> roots;
    try {
      roots = Read(load->name_);
    } catch (...) {
      load->error_ = CurrentErrorText();
      load->done_ = true;
      LogError("scene " + load->name_ + ": " + load->error_);
      return;
    }
    // Listeners of leaving still find the old objects. present changes only after the new scene's
    // OnCreated and OnEnabled hooks, which still read the old name.
    state().leaving.Raise();
    SceneTree::ReplaceScene(roots);
    state().present = load->name_;
    state().loaded.Raise(load->name_);
    load->done_ = true;
  }
};

std::shared_ptr<SceneLoad> Scenes::Load(std::string_view name) { return SceneLoader::Start(name); }
const std::string& Scenes::present() { return state().present; }
Event<const std::string&>& Scenes::loaded() { return state().loaded; }
Event<>& Scenes::leaving() { return state().leaving; }

static const OnFrameStep step(FrameStep::Arrivals, 100, &SceneLoader::Run);
static const OnResetWorld reset([] { state() = {}; });

}  // namespace Engine
