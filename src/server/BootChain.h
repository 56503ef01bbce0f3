#pragma once
#include <functional>

#include "engine/Delegate.h"
#include "framework/Names.h"

// From a cold start to loaded tables: finds the servers, checks the version, loads the resource
// list and the static data. Failures show a popup and begin again once it is answered.
namespace ZU::Global {

void Start();  // what each beginning of the title scene does
// Again from the first step; a run that is still going on is given up. Ends with
// evtGlobalInitialized.
void InitResourceData();
void InitResourceData(Action<> InitSuccess, Action<> InitFailure);
// Loads the texts of the player's language unless they are the present ones.
void ChangeLanguage(std::function<void()> cb);

}  // namespace ZU::Global
