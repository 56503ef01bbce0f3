/*
 * Adds two commands to the table of Script.cpp: one starts the app again, the other steers the
 * practice server. Both objects register themselves while globals are built, so no other code
 * calls them by name. The server command chooses by its first word: changes of the server's state
 * go through With, while dropped sockets and faults go to the listener.
 */
#include <map>
#include <stdexcept>

#include "app/Client.h"
#include "app/Script.h"
#include "data/GameTime.h"
#include "framework/StringFormat.h"
#include "practice/Server.h"
#include "server/ServerTime.h"
#include "ui/UITextSetter.h"

namespace App {
namespace {

using Practice::Fault;

// These words also stand in the usage below, so a new fault needs an entry in both.
const std::map<std::string_view, Fault> kFaults{{"silent", Fault::Silent},
                                                {"cut", Fault::Cut},
                                                {"close", Fault::Close},
                                                {"lost", Fault::Lost},
                                                {"late", Fault::Late}};

std::string DateText(int64_t millis) {
  // Indexed by DayOfWeek(), so the list has to begin with the day that counts as 0.
  constexpr const char* kWeekdays[] = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                       "Thursday", "Friday", "Saturday"};
  const auto d = Tarn::Util::GetServerLocalDateTime(millis);
  return ZU::Util::StringFormat("{0}, {1}-{2:00}-{3:00} {4:00}:{5:00}",
                                Tarn::Translate(kWeekdays[d.DayOfWeek()]), d.year, d.month, d.day,
                                d.hour, d.minute);
}

// MayFollowEnd in Script.cpp lists this name, which lets it run after the app has quit.
const AddCommand restart("restart               closes the app and starts it again",
                         [](std::string_view) {
                           StartAgain();
                           return true;
                         });

// help splits this text at its line breaks, so the further lines bring their own indent of two
// blanks and need a wider gap before the description.
const AddCommand server(
    "server silent|cut|close|lost|late [TIMES] [PATH]  how the practice server treats the next "
    "requests\n"
    "  server refuse COMMAND ERROR            what it answers to the next of that command\n"
    "  server drop           cuts all web sockets\n"
    "  server days COUNT     so many days pass\n"
    "  server notice TITLE   a notice for everybody, from the next login on\n"
    "  server opponent       somebody waits in the arena\n"
    "  server maintenance [TEXT], server version [OLDEST]   what it says at the next start",
    [](std::string_view arguments) {
      auto& practice = PracticeServer();
      const std::string_view what = NextWord(arguments);
      if (what == "drop") {
        practice.listener().DropSockets();
      } else if (what == "days") {
        // Cut towards zero: 1.9 counts as 1.
        const auto days = static_cast<int64_t>(NumberOf(arguments));
        if (days < 0) throw std::invalid_argument("time doesn't go back");
        practice.With([&](auto& s) { s.PassDays(days); });
        // The time is read after the days have passed, both for the sync and for the answer.
        Tarn::TarnHandler::SyncServerTime(Practice::Call::Now());
        Say(Tarn::Translate("It is now") + " " + DateText(Practice::Call::Now()) + ".");
      } else if (what == "notice") {
        practice.With([&](auto& s) { s.platform().notices.emplace_back(arguments); });
      } else if (what == "opponent") {
        practice.With([](auto& s) { s.AddOpponent(); });
      } else if (what == "maintenance") {
        practice.With([&](auto& s) { s.maintenance = arguments; });
      } else if (what == "version") {
        practice.With([&](auto& s) { s.platform().oldestVersion = arguments; });
      } else if (what == "refuse") {
        // NextWord shortens arguments to what follows the command, so it has to run before the
        // rest is taken as the error.
        const std::string command(NextWord(arguments));
        practice.With([&](auto& s) { s.game().Refuse(command, std::string(arguments)); });
      } else if (auto fault = kFaults.find(what); fault != kFaults.end()) {
        // "late 3 /login" asks for three times with the path "/login"; a bare "late" means once
        // with an empty path. A path needs the count before it, because this word is read as a
        // number.
        const std::string_view times = NextWord(arguments);
        practice.listener().Misbehave(fault->second,
                                      times.empty() ? 1 : static_cast<int>(NumberOf(times)),
                                      std::string(arguments));
      } else {
        throw std::invalid_argument("the server can't do that");
      }
      return true;
    });

}  // namespace
}  // namespace App
