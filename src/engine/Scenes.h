#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/Delegate.h"

namespace Engine {

// A scene that is being loaded. Wait for it with co_await WaitFor(load).
class SceneLoad {
 public:
  bool done() const { return done_; }
  bool KeepWaiting() const { return !done_; }
  const std::string& error() const { return error_; }  // empty when the scene is there

 private:
  friend struct SceneLoader;
  std::string name_, error_;
  bool done_ = false;
};

namespace Scenes {

// Loads a scene of assets/scenes or of an open bundle. In a later frame's arrivals it replaces the
// present one: the old objects are destroyed, the new ones are created and enabled, `loaded` is
// raised, the load is done. When there is no such scene or it can't be read, the load ends with an
// error and the present scene stays.
std::shared_ptr<SceneLoad> Load(std::string_view name);

const std::string& present();  // the name of the one loaded last; empty before the first
Event<const std::string&>& loaded();
// Raised before the present scene's objects go: what lies among them and is to stay moves out.
Event<>& leaving();

}  // namespace Scenes
}  // namespace Engine
