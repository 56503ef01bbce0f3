/*
 * Turns one event row into a queue of actions in playing order: the enter script, the dialog
 * pages, then the exit script. The constructor does all the parsing; after that the caller takes
 * actions from the front with Pop and may append the closing one with AddFinishData. Scripts are
 * cut into actions at semicolons and into verb and parameters at brackets and commas. Some verbs
 * are rewritten on the way: one becomes several, or an id is replaced by the text it points to.
 */
#include "quests/EventActionData.h"

#include <algorithm>
#include <charconv>
#include <utility>

#include "data/TutorialEvents.h"
#include "data/types/EventActionName.h"
#include "data/types/TutorialTypes.h"
#include "engine/Log.h"
#include "ui/QXExtensions.h"

namespace Tarn {
namespace {

constexpr std::string_view kPage = "<p>";

// Keeps empty pages: "a<p>b" gives "a" and "b", "a<p>" gives "a" and an empty page, and empty text
// gives one empty page. The result thus has at least one entry.
std::vector<std::string> SplitPages(std::string_view text) {
  std::vector<std::string> pages;
  for (size_t end; (end = text.find(kPage)) != text.npos; text.remove_prefix(end + kPage.size()))
    pages.emplace_back(text.substr(0, end));
  pages.emplace_back(text);
  return pages;
}

// Drops empty parts, so "f(a,,b)" cut at "(,)" gives f, a, b. An omitted parameter therefore moves
// the later ones forward.
std::vector<std::string> SplitFilled(std::string_view text, std::string_view separators) {
  std::vector<std::string> parts;
  while (!text.empty()) {
    const size_t end = std::min(text.find_first_of(separators), text.size());
    if (end > 0) parts.emplace_back(text.substr(0, end));
    // The last part may have no separator after it: for "ab" end is 2, and the minimum keeps the
    // cut at 2 instead of 3.
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return parts;
}

}  // namespace

std::string EventActionData::Data::verb() const {
  std::string lower = action;
  std::ranges::transform(lower, lower.begin(), [](char c) {
    // Plain ASCII, whatever the locale: 'A' is 65 and becomes 97, 'a'.
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c;
  });
  return lower;
}

int32_t EventActionData::ParseInt(std::string_view text) {
  // from_chars takes a minus but no plus, so "+5" needs this to give 5.
  if (text.starts_with('+')) text.remove_prefix(1);
  int32_t number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // The whole text must be used up: "12a", an empty text and a number too big for 32 bits all give
  // 0, which callers can't tell from a written 0.
  return error == std::errc() && end == text.data() + text.size() ? number : 0;
}

EventActionData::EventActionData(Row<Datatable::EventAction> eventAction)
    : m_EventAction(eventAction) {
  MakeActionDatas(m_EventAction->EnterAction);
  MakeMainActionData();
  MakeActionDatas(m_EventAction->ExitAction);
}

std::optional<EventActionData::Data> EventActionData::Pop() {
  if (m_DataQueue.empty()) return std::nullopt;
  Data data = std::move(m_DataQueue.front());
  m_DataQueue.pop_front();
  return data;
}

void EventActionData::AddFinishData() {
  // The id is turned into text now; a base set afterwards doesn't change an action already queued.
  Add(EventActionName::EndEventAction, {std::to_string(idEventTrigger())});
}
int32_t EventActionData::idEventTrigger() const {
  // The base starts at -1, and anything below 1 leaves the row's own event in force.
  return m_BaseIDEventTrigger > 0 ? m_BaseIDEventTrigger : m_EventAction->EventID;
}

std::string EventActionData::ToString() const {
  std::string all;
  for (const Data& data : m_DataQueue) {
    if (!all.empty()) all += ", ";
    all += data.action + "(";
    for (size_t i = 0; i < data.values.size(); ++i) all += (i > 0 ? "," : "") + data.values[i];
    all += ")";
  }
  return "[" + all + "]";
}

// ----- from the row -----

void EventActionData::MakeActionDatas(std::string_view script) {
  for (const auto& text : SplitFilled(QXExtensions::RemoveWhiteSpace(script), ";")) {
    Values values = SplitFilled(text, "(,)");
    // A piece made only of separators, such as "()", has no verb.
    if (values.empty()) continue;
    const std::string action = std::move(values.front());
    values.erase(values.begin());
    MakeActionData(action, std::move(values));
  }
}

void EventActionData::MakeActionData(const std::string& action, Values values) {
  namespace Name = EventActionName;
  // Only the comparison uses lower case; actions passed through keep the spelling of the script.
  const std::string verb = Data{action, {}}.verb();
  if (verb == Name::SetFocus) {
    // One action per marker: SetFocus(a,b) queues two, and without markers nothing is queued.
    for (auto& marker : values) Add(Name::SetFocus, {std::move(marker)});
  } else if (verb == Name::ShowInformation) {
    if (values.size() < 2) return;
    auto texts = Datatable::GetEventActionDialogTexts(ParseInt(values[0]));
    // Fills up with empty texts or cuts off extra ones, so that both indexes below are valid.
    texts.resize(2);
    Add(Name::ShowInformation, {texts[0], texts[1], values[1]});
  } else if (verb == Name::ClearEvent) {
    // Parameters in the script are ignored, and the row's own event is named even when a base is
    // set.
    Add(Name::ClearEvent, {std::to_string(m_EventAction->EventID)});
  } else if (verb == Name::ShowNarration || verb == Name::ShowPopupImage) {
    MakeNarrationActionData(action, std::move(values), 1);
  } else if (verb == Name::ShowNarrationBGImage) {
    MakeNarrationActionData(action, std::move(values), 0);
  } else {
    Add(action, std::move(values));
  }
}

void EventActionData::MakeMainActionData() {
  const auto dialog = static_cast<DIALOG_TYPE>(m_EventAction->DialogType);
  if (dialog != DIALOG_TYPE::MINI && dialog != DIALOG_TYPE::CENTER) return;
  const std::string type = std::to_string(m_EventAction->CharacterType);
  const std::string id = std::to_string(m_EventAction->CharacterID);
  // Queued before the pages, so the character is set when the first of them is shown.
  if (dialog == DIALOG_TYPE::CENTER && m_EventAction->CharacterID != 0)
    Add(EventActionName::Set3DCharacter, {type, id});
  for (auto& page : SplitPages(m_EventAction->DialogText())) {
    if (dialog == DIALOG_TYPE::MINI)
      Add(EventActionName::ShowMiniDialog, {type, id, std::move(page)});
    else
      Add(EventActionName::Show3DCharacterDialog, {std::move(page)});
  }
}

// One action a page; only the first one fades in, which the last parameter says.
void EventActionData::MakeNarrationActionData(const std::string& action, Values values,
                                              size_t keyIndex) {
  // Without a key it is left to the action to complain.
  const int32_t key = keyIndex < values.size() ? ParseInt(values[keyIndex]) : 0;
  // A missing, unreadable or zero key looks up no text. The key is taken out and the rest queued:
  // (a,x,1) with the key at index 1 becomes (a,1).
  if (key == 0) {
    if (keyIndex < values.size())
      values.erase(values.begin() + static_cast<std::ptrdiff_t>(keyIndex));
    return Add(action, std::move(values));
  }
  const auto group = Datatable::dtEventActionGroups->find(key);
  if (group == Datatable::dtEventActionGroups->end() || group->second.empty())
    return LogWarning("invalid event id : " + std::to_string(key));
  bool isFirst = true;
  // Only the group's first row supplies text. With the key at index 1, (a,7,1) and the text
  // "x<p>y" give (a,x,1) and (a,y,0).
  for (auto& page : SplitPages(group->second.front()->DialogText())) {
    Values shown = values;
    // Done before the page is put in: if the key is itself the last parameter, the page has to win
    // over the "0".
    if (!std::exchange(isFirst, false)) shown.back() = "0";
    shown[keyIndex] = std::move(page);
    Add(action, std::move(shown));
  }
}

}  // namespace Tarn
