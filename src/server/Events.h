#pragma once
#include <exception>
#include <string_view>
#include <vector>

#include "data/types/AccountTypes.h"
#include "framework/Fields.h"
#include "framework/Logger.h"
#include "net/MessageHandler.h"
#include "records/TarnNetElement.h"

// What the game server's events do. For their source files.
namespace Tarn::TarnHandler {

// Each topic adds its own.
void AddStartEvents(ZU::MessageHandler& handler);
void AddUserEvents(ZU::MessageHandler& handler);
void AddTownEvents(ZU::MessageHandler& handler);
void AddGuildEvents(ZU::MessageHandler& handler);
void AddCompetitionEvents(ZU::MessageHandler& handler);
void AddArenaEvents(ZU::MessageHandler& handler);

void ForgetGuild();  // the player has left it, and its battle with it

// Merges the object under the key, if the event has it, and tells whether that touched anything. A
// failure is logged and costs only this key.
template <ITarnNetElement T>
bool UpdateTarnNetElement(const Map& dic, std::string_view key, T& element, bool isClear) {
  auto found = dic.find(key);
  if (found == dic.end()) return false;
  try {
    return element.UpdateValues(found->second, isClear);
  } catch (const std::exception& e) {
    LogError(ZU::Logger::Write("Failed UpdateValues TarnNetElement ", key, isClear, e));
    return false;
  }
}

// New records from the elements of an array, in its order.
template <class T>
void UpdateList(const List& srcList, std::vector<Rec<T>>& targetList) {
  targetList.clear();
  for (const Value& value : srcList) {
    auto record = Rec<T>::New();
    record->UpdateValues(value, true);
    targetList.push_back(std::move(record));
  }
}

}  // namespace Tarn::TarnHandler
