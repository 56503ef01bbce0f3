#pragma once
#include <string>

#include "framework/LogValue.h"
#include "server/TarnHandler.h"

// For the source files of requests: builds the text of a command at once and sends or queues it.
namespace Tarn::TarnHandler {

struct SendMode {
  bool isClearReward = true;
  int32_t timeout = -1;
  bool isGuide = false;  // a header without the player's identity
};

// A command without parameters is the header alone.
Rec<QXRequest> Send(const char* cmd, const Map& param = {}, SendMode mode = {});

// Lists and maps of plain values as parameters.
template <class L>
Value ListOf(const L& items) {
  List list;
  for (const auto& item : items) list.push_back(item);
  return list;
}
template <class M>
Value MapOf(const M& items) {
  Map map;
  for (const auto& [key, value] : items) map[std::to_string(key)] = value;
  return map;
}
inline Value TextOrNull(const std::string& text) { return text.empty() ? Value() : Value(text); }

}  // namespace Tarn::TarnHandler
