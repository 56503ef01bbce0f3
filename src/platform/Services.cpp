/*
 * Decides what the phone's services reply. GiveAnswer queues answers under service and operation;
 * TakeAnswer uses them up in order, one a call, and falls back to the caller's usual answer when
 * none is left. A world reset drops what is still queued.
 */
#include "platform/Services.h"

#include <algorithm>
#include <deque>
#include <iterator>
#include <map>
#include <stdexcept>

#include "engine/MainThread.h"

namespace Platform {
namespace {

// GiveAnswer refuses other keys, so a misspelt one is noticed at once instead of lying in the
// queue unread.
constexpr std::string_view kOperations[] = {
    "account check",    "account resolve", "account silent",   "account interactive",
    "account signOut",  "billing connect", "billing products", "billing owned",
    "billing purchase", "billing consume", "plugin Init",      "plugin GetCountryCode",
    "push token",       "social init",     "webView load",
};

std::map<std::string, std::deque<Engine::Value>, std::less<>> answers;
const Engine::OnResetWorld reset([] { answers.clear(); });

std::string Key(std::string_view service, std::string_view operation) {
  return std::string(service) + " " + std::string(operation);
}

}  // namespace

void GiveAnswer(std::string_view service, std::string_view operation, Engine::Value answer) {
  std::string key = Key(service, operation);
  if (std::find(std::begin(kOperations), std::end(kOperations), key) == std::end(kOperations)) {
    std::string text = "no service operation \"" + key + "\"; there are";
    for (auto& o : kOperations) text += "\n  " + std::string(o);
    throw std::invalid_argument(text);
  }
  answers[key].push_back(std::move(answer));
}

ServiceAnswer TakeAnswer(std::string_view service, std::string_view operation,
                         Engine::Value usual) {
  auto it = answers.find(Key(service, operation));
  if (it == answers.end() || it->second.empty()) return {std::move(usual), {}};
  Engine::Value given = std::move(it->second.front());
  it->second.pop_front();
  // Looked for before the merge: a member "error" makes the whole answer a failure, with "failed"
  // when it has no text.
  if (auto* error = given.Find("error"))
    return {nullptr, error->isText() && !error->AsText().empty() ? error->AsText() : "failed"};
  if (!given.isMap() || !usual.isMap()) return {std::move(given), {}};
  // Given members replace the usual ones, the rest stay: usual {a: 1, b: 2} and given {b: 3} make
  // {a: 1, b: 3}.
  for (auto& [name, value] : given.AsMap()) usual.AsMap()[name] = value;
  return {std::move(usual), {}};
}

std::string ServiceAnswer::Text(std::string_view member) const {
  auto* v = value.Find(member);
  return v && v->isText() ? v->AsText() : std::string();
}

}  // namespace Platform
