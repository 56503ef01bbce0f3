#pragma once
#include <functional>

#include "engine/Component.h"
#include "engine/Delegate.h"
#include "framework/Names.h"

// From a cold start to loaded tables: finds the servers, checks the version, loads the resource
// list and the static data. Failures show a popup and begin again once it is answered.
namespace ZU::Global {

void Start();
// Again from the first step; a run that is still going on is given up. Ends with
// evtGlobalInitialized.
void InitResourceData();
void InitResourceData(Action<> InitSuccess, Action<> InitFailure);
// Loads the texts of the player's language unless they are the present ones.
void ChangeLanguage(std::function<void()> cb);

}  // namespace ZU::Global

namespace ZU {

// Stands in the title scene, after all that listens to the chain, and starts it with each beginning
// of that scene.
class BootChain : public Component {
  SCENE_CLASS(BootChain, Component)
  void OnFirstFrame() override { Global::Start(); }
};

}  // namespace ZU
