#pragma once
#include <deque>
#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "engine/Value.h"
#include "practice/Listener.h"

namespace Practice {

// A server of the game's protocol that says what a test tells it. Every request succeeds unless
// told otherwise. From any thread.
class ScriptedServer {
 public:
  ScriptedServer();

  std::string url() const { return "http://" + listener.Address() + "/"; }

  // The next request of the command gets these events, each {name, parameter}, and then the error.
  void Answer(const std::string& cmd, std::vector<std::pair<std::string, Engine::Value>> events,
              Engine::Value err = nullptr);
  // The next request of any command gets this text in place of a list of messages.
  void AnswerText(std::string text);
  // An object that "GET /object/<id>" gives; with another id, one that is damaged.
  std::string AddObject(std::string bytes, std::string id = {});

  // The requests since the last call, decoded; their "cmd" alone; and their bodies as sent, or
  // the target of a GET.
  std::vector<Engine::Value> TakeRequests();
  std::vector<std::string> TakeCommands();
  std::vector<std::string> TakeBodies();

 private:
  Reply OnRequest(const Request& request);

  struct Scripted {
    std::vector<std::pair<std::string, Engine::Value>> events;
    Engine::Value err;
  };
  std::mutex lock_;
  std::map<std::string, std::deque<Scripted>> answers_;
  std::deque<std::string> texts_;
  std::map<std::string, std::string> objects_;
  std::vector<Engine::Value> requests_;
  std::vector<std::string> bodies_;

 public:
  Listener listener;  // for its faults
};

}  // namespace Practice
