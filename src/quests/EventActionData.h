#pragma once
#include <deque>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "data/Table.h"
#include "framework/Names.h"

namespace Tarn {

namespace Datatable {
struct EventAction;
}

// One row of a tutorial event, as a queue of actions: a verb with parameters each, "verb(a,b);".
// The verbs: data/types/EventActionName.h.
class EventActionData {
 public:
  struct Data {
    std::string action;
    std::vector<std::string> values;
    std::string verb() const;  // the action, as verbs are compared
  };

  explicit EventActionData(Row<Datatable::EventAction> eventAction);

  std::optional<Data> Pop();  // the next action
  // Ends the row; it names the event, so set a base before.
  void AddFinishData();
  // The event in which a branch runs.
  void SetBaseIDEventTrigger(int32_t id) { m_BaseIDEventTrigger = id; }
  int32_t idEventTrigger() const;
  Row<Datatable::EventAction> eventAction() const { return m_EventAction; }
  std::string ToString() const;

  // A whole number as scripts have them; 0 for anything else.
  static int32_t ParseInt(std::string_view text);

 private:
  using Values = std::vector<std::string>;
  void Add(std::string_view action, Values values) {
    m_DataQueue.push_back({std::string(action), std::move(values)});
  }
  void MakeActionDatas(std::string_view script);
  void MakeActionData(const std::string& action, Values values);
  void MakeMainActionData();
  void MakeNarrationActionData(const std::string& action, Values values, size_t keyIndex);

  Row<Datatable::EventAction> m_EventAction;
  int32_t m_BaseIDEventTrigger = -1;
  std::deque<Data> m_DataQueue;
};

}  // namespace Tarn
