/*
 * Runs the game as a desktop process: it reads the options, sets up folders, clock, log and router
 * address, and then drives the engine frame by frame. Each turn of the loop in Run computes a
 * frame, shows it, reports opened links and troubles of the practice server, and lets Script run
 * its commands. StartAgain and the signal handler only set flags, which the loop looks at between
 * frames. The practice server lives on through restarts of the game and goes after the world at
 * the end.
 */
#include "app/Client.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <iostream>
#include <mutex>
#include <stdexcept>
#include <thread>

#include "app/Script.h"
#include "app/screen/FullScreen.h"
#include "data/Texts.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/Scenes.h"
#include "engine/ScreenText.h"
#include "engine/Time.h"
#include "framework/Config.h"
#include "framework/Global.h"
#include "net/PersistentStore.h"
#include "platform/Clock.h"
#include "platform/Device.h"
#include "platform/Files.h"
#include "practice/Server.h"
#include "records/DeviceSaveManager.h"
#include "ui/UITextSetter.h"

namespace App {
namespace {

// Prints the screen whenever it has settled after a change. Numbers that run by themselves, such as
// countdowns, are no change; those that the player has just changed are.
class Display {
 public:
  // For three seconds a change of digits alone counts as news, so the player sees what a command
  // did to the numbers.
  void Touched() { numbersUntil_ = Platform::Clock::Seconds() + 3; }
  // Looks four times a second and prints a text that was the same at two looks running. A text
  // that changes just before the look at 1.00 is only remembered there and printed at 1.25.
  // Outside the time that Touched opens, "0:59" and "0:58" are equal, as both become ":".
  void Show() {
    double now = Platform::Clock::Seconds();
    if (now < next_) return;
    next_ = now + kInterval;
    std::string text = Engine::ScreenText();
    const bool isNews =
        now < numbersUntil_ ? text != printed_ : WithoutNumbers(text) != WithoutNumbers(printed_);
    if (text == last_ && isNews && !text.empty()) {
      std::printf("\n%s\n", text.c_str());
      std::fflush(stdout);
      printed_ = text;
    }
    last_ = std::move(text);
  }

 private:
  static std::string WithoutNumbers(std::string text) {
    std::erase_if(text, [](char c) { return c >= '0' && c <= '9'; });
    return text;
  }

  static constexpr double kInterval = 0.25;
  double next_ = 0, numbersUntil_ = 0;
  std::string last_, printed_;
};

// Reads what a person types, on a thread that ends with the process.
class Typed {
 public:
  Typed() {
    // A blocked getline can't be called off, so the thread is detached. It shares ownership of the
    // lock and the lines, which therefore outlive this object if need be.
    std::thread([shared = shared_] {
      for (std::string line; std::getline(std::cin, line);) {
        std::lock_guard hold(shared->lock);
        shared->lines.push_back(line);
      }
      std::lock_guard hold(shared->lock);
      shared->ended = true;
    }).detach();
  }
  void GiveTo(Script& script) {
    std::lock_guard hold(shared_->lock);
    // Lines go in before the end is told, under one lock, so the last ones typed aren't lost.
    for (auto& line : std::exchange(shared_->lines, {})) script.Add(std::move(line));
    if (shared_->ended) script.End();
  }

 private:
  struct Shared {
    std::mutex lock;
    std::vector<std::string> lines;
    bool ended = false;
  };
  std::shared_ptr<Shared> shared_ = std::make_shared<Shared>();
};

// Two games that share a folder would write over each other's progress.
class FolderLock {
 public:
  // The system drops the lock when the descriptor closes, even after a crash, so no stale lock
  // stays behind. LOCK_NB makes a second game fail at once instead of waiting.
  explicit FolderLock(const std::string& folder) {
    Platform::Files::MakeFolder(folder);
    file_ = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (flock(file_, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
      // The destructor doesn't run when the constructor throws.
      close(file_);
      throw std::runtime_error("The game already runs, with the same storage: " + folder);
    }
  }
  ~FolderLock() { close(file_); }
  FolderLock(const FolderLock&) = delete;
  FolderLock& operator=(const FolderLock&) = delete;

 private:
  int file_;
};

// Ctrl-C, or the window was closed. What isn't saved yet goes first.
volatile std::sig_atomic_t isAskedToQuit = 0;
void WatchForQuit() {
  // A handler may do very little, so it only sets the flag; the loop in Run ends on it, and saving
  // follows there.
  for (int signal : {SIGINT, SIGTERM, SIGHUP}) std::signal(signal, [](int) { isAskedToQuit = 1; });
}

}  // namespace

Options ReadOptions(const std::vector<std::string>& arguments) {
  Options o;
  auto fail = [] {
    throw std::runtime_error(
        "client --storage DIR [--resources DIR] [--practice WORLD] [--port PORT] [--script FILE]"
        " [--fast] [--scene NAME]\n"
        "Two players meet when one has --practice and --port, and the other the same --port "
        "alone.");
  };
  std::string port;
  for (size_t i = 0; i < arguments.size(); ++i) {
    const std::string& a = arguments[i];
    if (a == "--fast") {
      o.fast = true;
      continue;
    }
    std::string* to = a == "--resources"  ? &o.resources
                      : a == "--storage"  ? &o.storage
                      : a == "--script"   ? &o.script
                      : a == "--practice" ? &o.practice
                      : a == "--port"     ? &port
                      : a == "--scene"    ? &o.scene
                                          : nullptr;
    // Fails for an unknown option and for one that ends the line without its value. The increment
    // steps onto the value, and the loop then steps past it.
    if (!to || ++i == arguments.size()) fail();
    *to = arguments[i];
  }
  if (o.storage.empty()) fail();
  if (!port.empty()) {
    const double number = NumberOf(port);
    // Without --port this is skipped and the port stays 0. Checking before the cast keeps a number
    // like 70000 from wrapping round to another port.
    if (number < 1 || number > UINT16_MAX) fail();
    o.port = static_cast<uint16_t>(number);
  }
  return o;
}

// Only a wish: commands run in the midst of the loop, and Run restarts the world after they
// return.
static bool startAgain = false;
void StartAgain() { startAgain = true; }

static std::unique_ptr<Practice::Server> practiceServer;
Practice::Server& PracticeServer() {
  if (!practiceServer) throw std::runtime_error("there is no practice server");
  return *practiceServer;
}

// Such as "Korean", where the terminal says "ko_KR.UTF-8".
static std::string LanguageOfTerminal() {
  // The first variable that is set and not empty decides. Chinese needs the region to tell its two
  // scripts apart: "zh_CN.UTF-8" gives "zhs" and "zh_TW.UTF-8" gives "zht", while others keep two
  // letters, such as "ko".
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
    if (const char* value = std::getenv(name); value && *value) {
      const std::string_view locale = value;
      const bool isSimplified = locale.starts_with("zh_CN") || locale.starts_with("zh_SG");
      return Tarn::DeviceSaveManager::GetLanguageCodeToSystemLanguageString(
          isSimplified               ? "zhs"
          : locale.starts_with("zh") ? "zht"
                                     : locale.substr(0, 2));
    }
  return "";
}

// The first frame comes next.
static std::shared_ptr<Engine::SceneLoad> Start(const Options& options) {
  Platform::Files::SetFolders(options.storage, options.resources);
  // A script doesn't take its language from the terminal, so it runs alike on differently set
  // machines.
  if (options.script.empty()) Platform::Device::SetSystemLanguage(LanguageOfTerminal());
  for (const std::string& folder : {ZU::PersistentStore::BaseDir(), ZU::PersistentStore::ObjDir()})
    Platform::Files::DeleteUnfinished(folder);
  // A practice server in this process comes first. With a port alone the game looks for one in
  // another process on this machine; with neither, the configured router stays.
  if (practiceServer)
    ZU::Global::cfg().Set("rellrouterURL", practiceServer->routerURL());
  else if (options.port != 0)
    ZU::Global::cfg().Set("rellrouterURL",
                          "http://127.0.0.1:" + std::to_string(options.port) + "/router");
  return Engine::Scenes::Load(options.scene);
}

int Run(const Options& options) {
  // Declared first and so released last, after the final save and the end of the practice server.
  const FolderLock lock(options.storage);
  WatchForQuit();
  if (!options.fast) Platform::Clock::UseRealTime();  // the practice server reads it, too
  if (!options.practice.empty())
    practiceServer = std::make_unique<Practice::Server>(
        Practice::Server::Options{options.practice, options.storage + "/practice", options.port});

  const bool isScript = !options.script.empty();
  Script script(isScript);
  std::optional<Typed> typed;
  std::optional<FullScreen> fullScreen;
  if (isScript) {
    std::ifstream file(options.script);
    if (!file) throw std::runtime_error("can't read " + options.script);
    for (std::string line; std::getline(file, line);) script.Add(line);
    script.End();
  } else {
    // What goes wrong behind the screens is for developers, not for players.
    auto log = std::make_shared<std::ofstream>(options.storage + "/errors.txt");
    // The sink outlives this block, so it shares ownership of the file and the mutex. Messages may
    // come from several threads.
    Engine::SetLogSink([log, lock = std::make_shared<std::mutex>()](Engine::LogLevel level,
                                                                    std::string_view text) {
      if (level == Engine::LogLevel::Info) return;
      std::lock_guard hold(*lock);
      *log << text << std::endl;
    });
    if (Terminal::IsThere()) {
      fullScreen.emplace(script);
    } else {
      typed.emplace();
      std::puts("Type \"touch NAME\" to press what stands in brackets, \"help\" for the rest.");
    }
  }

  // Direct prints would spoil the full screen picture, so it shows the text itself; otherwise the
  // text goes to the given stream.
  auto tell = [&](const std::string& text, std::FILE* out, double atLeast = 0) {
    fullScreen ? fullScreen->Tell(text, atLeast) : void(std::fprintf(out, "%s\n", text.c_str()));
  };

  int code = 0;
  Display display;
  auto first = Start(options);
  // Not every terminal that goes says so.
  const auto isSeen = [&] { return !fullScreen || Terminal::IsThere(); };
  while (!script.done() && !isAskedToQuit && isSeen()) {
    // Once the app has quit no more frames are computed. For a player the loop ends, but a script
    // goes on with its commands and may start the app again.
    if (!Platform::Device::isQuitting()) {
      // Time in which nothing could be seen doesn't count: the player couldn't react. A longer step
      // would also make a click a long press in battles, which run faster.
      constexpr double kLongest = 0.2;
      const double step = Platform::Clock::NextStep(1.0 / Engine::Time::TargetFrameRate());
      // After a stall of 1.5 seconds the game moves on by only 0.2.
      Engine::Frame(std::min(step, kLongest));
      // A first scene that can't load leaves nothing to play, so this error ends Run.
      if (first->done() && !first->error().empty()) throw std::runtime_error(first->error());
      Engine::Guard("picture", [&] { fullScreen ? fullScreen->OnFrame() : display.Show(); });
    } else if (!isScript) {
      break;
    }
    for (auto& url : Platform::Device::TakeOpenedURLs())
      tell(Tarn::Translate("The browser opens") + " " + url, stdout);
    std::string troubles;
    // Until the texts are loaded the troubles stay with the server, to be told later in the
    // player's language.
    if (practiceServer && !Tarn::Datatable::dtML->empty())  // the language is known
      for (const auto& t : practiceServer->TakeTroubles())
        troubles += Tarn::Translate(t.text) + " " + t.detail + "\n";
    if (!troubles.empty()) tell(troubles, stderr, 4);  // it may come in the midst of a battle
    if (typed) typed->GiveTo(script);
    try {
      if (script.Run()) display.Touched();
    } catch (const std::exception& e) {
      tell(e.what(), stderr);
      // A script ends at its first failing command, with exit code 1; a player just reads the
      // message and goes on.
      if (isScript) {
        code = 1;
        break;
      }
    }
    if (std::exchange(startAgain, false)) {
      // Read before the reset and set again below, so that with --fast the game's time goes on
      // from where it stood.
      const int64_t now = Platform::Clock::UtcMillis();
      Engine::ResetWorld();
      if (!options.fast) Platform::Clock::UseRealTime();
      first = Start(options);
      display = {};  // its times were those of the old clock
      if (fullScreen) fullScreen->StartAgain();
      if (options.fast) Platform::Clock::SetUtcMillis(now);
    }
    if (!options.fast)
      std::this_thread::sleep_for(
          std::chrono::duration<double>(1.0 / Engine::Time::TargetFrameRate()));
  }
  // A phone lets apps save what they have before it closes them.
  Engine::RequestPause(true);
  // The pause has only been requested; a frame of no length lets the game act on it without time
  // passing.
  Engine::Frame(0);
  Engine::ResetWorld();  // hooks run, threads are joined
  // Only now, since the threads joined above may still be talking to the server.
  practiceServer.reset();
  return code;
}

}  // namespace App
