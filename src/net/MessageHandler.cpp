/*
 * Finds operations by name and runs them: Call lets errors through, Invoke logs them, so one
 * failing message doesn't stop its caller.
 */
#include "net/MessageHandler.h"

#include "framework/Logger.h"

namespace ZU {

void MessageHandler::Call(std::string_view name, const List& args) const {
  auto found = table_.find(name);
  if (found == table_.end()) throw ValueError("there is no such operation");
  found->second(args);
}

void MessageHandler::Invoke(std::string_view name, const List& args) const {
  try {
    Call(name, args);
  } catch (...) {
    LogError(Logger::Write("invoke: ", name, CurrentErrorText()));
  }
}

std::string MessageHandler::NameFor(std::string_view prefix, std::string_view command) {
  std::string name(prefix);
  name += command;
  // With an empty command this is the string's closing null, which isn't a letter and stays
  // unchanged.
  char& first = name[prefix.size()];
  if (first >= 'a' && first <= 'z') first = static_cast<char>(first - 'a' + 'A');
  return name;
}

}  // namespace ZU
