/*
 * Records what a client sends and answers with what a test has queued. A GET looks up an object;
 * another request gets the next queued text, or else the next scripted answer for its command. One
 * lock guards queues and records, so a test can fill and empty them while requests come in.
 */
#include "practice/ScriptedServer.h"

#include <utility>

#include "framework/Container.h"
#include "framework/Hash.h"
#include "framework/Json.h"

namespace Practice {

using Engine::List;
using Engine::Map;
using Engine::Value;

// The listener is the last member, so the lock and the queues are built before it and destroyed
// after it.
ScriptedServer::ScriptedServer() : listener([this](const Request& r) { return OnRequest(r); }) {}

void ScriptedServer::Answer(const std::string& cmd,
                            std::vector<std::pair<std::string, Value>> events, Value err) {
  std::lock_guard hold(lock_);
  answers_[cmd].push_back({std::move(events), std::move(err)});
}
void ScriptedServer::AnswerText(std::string text) {
  std::lock_guard hold(lock_);
  texts_.push_back(std::move(text));
}
std::string ScriptedServer::AddObject(std::string bytes, std::string id) {
  std::lock_guard hold(lock_);
  // Without a given id the hash of the bytes is the id, so the two agree.
  if (id.empty()) id = ZU::Util::ToGitHash(bytes);
  objects_[id] = std::move(bytes);
  return id;
}

std::vector<Value> ScriptedServer::TakeRequests() {
  std::lock_guard hold(lock_);
  return std::exchange(requests_, {});
}
std::vector<std::string> ScriptedServer::TakeCommands() {
  std::vector<std::string> commands;
  // TakeRequests holds the lock itself; taking it here as well would lock a plain mutex twice. The
  // requests are used up by this, too.
  for (const Value& r : TakeRequests()) commands.push_back(r.Find("cmd")->AsText());
  return commands;
}
std::vector<std::string> ScriptedServer::TakeBodies() {
  std::lock_guard hold(lock_);
  return std::exchange(bodies_, {});
}

Reply ScriptedServer::OnRequest(const Request& request) {
  std::lock_guard hold(lock_);
  // Kept before decoding, so a body that can't be decoded is still recorded.
  bodies_.push_back(request.method == "GET" ? request.target : request.body);
  if (request.method == "GET") {
    auto found = objects_.find(request.target.substr(request.target.rfind('/') + 1));
    if (found == objects_.end()) return {404, {}};
    return {200, found->second};
  }
  const bool isPlain = request.header("Content-Type").starts_with("application/json");
  const Value body =
      isPlain ? ZU::Util::JsonDecode(request.body) : ZU::Util::ZUEToJsonDecode(request.body);
  const Value& message = body.AsList().at(0);
  requests_.push_back(message);

  std::string text;
  // A queued text goes first and leaves the command's own queue untouched.
  if (!texts_.empty()) {
    text = std::move(texts_.front());
    texts_.pop_front();
  } else {
    Scripted answer;
    // With nothing queued the answer stays empty: no events and no error.
    if (auto& queue = answers_[message.Find("cmd")->AsText()]; !queue.empty()) {
      answer = std::move(queue.front());
      queue.pop_front();
    }
    List messages;
    for (auto& [cmd, param] : answer.events)
      messages.push_back(Map{{"type", "evt"}, {"cmd", cmd}, {"param", param}});
    messages.push_back(Map{{"type", "ans"}, {"seq", *message.Find("seq")}, {"err", answer.err}});
    text = ZU::Util::JsonEncode(messages);
  }
  // The answer is encoded the way the request was.
  return {200, isPlain ? text : ZU::Util::ZUEEncode(text)};
}

}  // namespace Practice
