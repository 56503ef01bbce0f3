/*
 * Carries the client from a cold start to loaded tables as a chain of asynchronous steps, each
 * begun by the answer to the one before: router queries, version check, server list, resource
 * list, tables. A Run object holds the two outcome actions, and the slot behind current() tells
 * which run still counts. A new run takes the slot, and guarded answers to the earlier one are
 * then dropped. A run ends by emptying the slot and calling one of its actions, except under
 * maintenance, where the popups lead to quitting the app.
 */
#include "server/BootChain.h"

#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "data/Datatable.h"
#include "data/Texts.h"
#include "engine/MainThread.h"
#include "engine/SceneData.h"
#include "framework/Async.h"
#include "framework/Config.h"
#include "framework/Global.h"
#include "framework/Json.h"
#include "framework/Logger.h"
#include "net/PersistentStore.h"
#include "net/RellRouterHandler.h"
#include "net/ResourceManager.h"
#include "platform/Device.h"
#include "records/DeviceSaveManager.h"
#include "server/AccountRequests.h"
#include "server/ClientHooks.h"
#include "server/Login.h"
#include "server/TarnHandler.h"

namespace ZU::Global {
namespace {

namespace ClientHooks = Tarn::ClientHooks;
namespace Datatable = Tarn::Datatable;
namespace TarnHandler = Tarn::TarnHandler;
namespace Router = RellRouterHandler;
using Tarn::DeviceSaveManager;
using Tarn::UITextEnum;

// The value itself is of no use; initialising it is what puts the loader into the hook.
const bool isHookSet = [] {
  Datatable::LoadJsonFileByThread = ResourceManager::LoadJsonFileByThread;
  return true;
}();

std::string DefaultLanguage() { return cfg().GetString("defaultLanguage", "en"); }
std::string Language() { return DeviceSaveManager::Inst()->GetLanguage(); }

// One run of the chain. Answers that belong to an earlier one find it replaced.
class Run : public std::enable_shared_from_this<Run> {
 public:
  Run(Action<> success, Action<> failure)
      : success_(std::move(success)), failure_(std::move(failure)) {}

  // Null before the first run, after End and after a world reset. A failed run keeps the slot
  // until its popup is answered.
  static std::shared_ptr<Run>& current() {
    static std::shared_ptr<Run> run;
    return run;
  }

  // The run has to be in the slot already, or Guarded would drop its answers.
  void Begin() {
    InvokeLoadingStart();
    SetLoadState(LoadState::RellRouter);
    // Both answers are read through the same serverURL(), so each address is taken before the next
    // query goes out.
    Ask("relllogin", [this] {
      ClientHooks::SetPlatformURL(Router::serverURL());
      Ask("game", [this] {
        TarnHandler::Init(Router::serverURL());
        AskDownloadURL();
      });
    });
  }

 private:
  using Step = std::function<void()>;

  // Runs the step unless this run was given up meanwhile.
  auto Guarded(auto step) {
    // The captured self keeps the run alive until the answer comes, so the steps may use a bare
    // this.
    return [self = shared_from_this(), step = std::move(step)](auto&&... a) {
      if (current() == self) step(std::forward<decltype(a)>(a)...);
    };
  }

  // Queries the router for the service that the configuration names under the key.
  void Ask(const char* key, Step next) {
    // With "relllogin" set to "login" in the configuration, Ask("relllogin") queries the service
    // "login".
    const std::string project = cfg().GetString("projectCode"), game = cfg().GetString(key);
    const std::string version = "google_" + Platform::Device::AppVersion();
    Router::doRellServerInfo(project, game, version, Guarded([=, this](const Value& err) {
                               if (!err.isNull()) return Fail(true);
                               if (Router::type() != "maintenance") return next();
                               Router::doMaintenance(project, game, version,
                                                     Guarded([this](const Value& error) {
                                                       if (error.isNull())
                                                         ShowMaintenance();
                                                       else
                                                         Fail(true);
                                                     }));
                             }));
  }

  // An address kept on the device spares this query: such a start asks the router twice, another
  // one three times.
  void AskDownloadURL() {
    if (!DeviceSaveManager::Inst()->GetDownloadURL().empty()) return CheckVersion();
    Router::ForgetServerURL();  // an answer without an address leaves none, to be asked for again
    Router::doRellServerInfo(cfg().GetString("projectCode"), "download", "main",
                             Guarded([this](const Value& err) {
                               if (!err.isNull()) return Fail(true);
                               DeviceSaveManager::Inst()->SaveDownloadURL(Router::serverURL());
                               CheckVersion();
                             }));
  }

  void CheckVersion() {
    SetLoadState(LoadState::CheckVersion);
    // A refusal ends the run without Fail, so no second popup follows the one that the version
    // check has shown.
    TarnHandler::DoCheckVersion(Free(Guarded([this] { AskServerList(); })),
                                Free(Guarded([this](const std::string&) {
                                  InvokeLoadingEnd();
                                  End(failure_);
                                })));
  }

  void AskServerList() {
    SetLoadState(LoadState::ResourceSeed);
    GlobalManager::Inst()->StartRoutine(WaitForServerList(shared_from_this()));
  }

  // Errors with a fixed reaction of their own run no failure action, so the state has to tell.
  static Routine WaitForServerList(std::shared_ptr<Run> run) {
    // The run is a by-value parameter and so lives in the coroutine's frame across the wait.
    const auto request = TarnHandler::doServerList()->SetActiveDefaultFailureAction(false);
    co_await request->WaitForResponse();
    // Nothing passes through Guarded when a routine resumes, so the same check is made by hand.
    if (current() != run) co_return;
    if (request->state() == Tarn::QXRequestState::Success)
      run->LoadResources();
    else
      run->Fail(true);
  }

  void LoadResources() {
    if (TarnHandler::resourceID.empty()) return Fail(true);  // the list was incomplete
    PersistentStore::Init(TarnHandler::resourceURL);
    SetLoadState(LoadState::ResourceManager);
    ResourceManager::Init(TarnHandler::resourceID, Guarded([this](bool isFailure, bool isNewData) {
                            if (isFailure) return Fail(false);
                            // Set only after the check, so a failed list leaves the state at
                            // ResourceManager and failed tables leave it at DataTable.
                            SetLoadState(LoadState::DataTable);
                            // An earlier run may have had the list without its tables.
                            if (!isNewData && Datatable::isLoaded())
                              return ChangeLanguage(Guarded([this] { Succeed(); }));
                            Datatable::Load(DefaultLanguage(), Language(),
                                            Guarded([this](bool failure) {
                                              if (failure)
                                                Fail(false);
                                              else
                                                Succeed();
                                            }));
                          }));
  }

  void Succeed() {
    InvokeLoadingEnd();
    End(success_);
  }

  void Fail(bool isByServer) {
    InvokeLoadingEnd();
    const auto text = isByServer ? UITextEnum::BUILTIN_SERVER_FAIL : UITextEnum::BUILTIN_DATA_FAIL;
    LogError(isByServer ? "DoInitResourceData : BUILTIN_SERVER_FAIL"
                        : "DoInitResourceData : BUILTIN_DATA_FAIL");
    // Leaves resID() empty for the next run, whichever step has failed.
    ResourceManager::ResetResID();
    // The failure action waits for the button. If another run has begun by then, Guarded makes the
    // button do nothing.
    ClientHooks::ShowSystemPopup(Datatable::GetUIText(text),
                                 Free(Guarded([this] { End(failure_); })));
  }

  // Shows the notice, then the exit text, then quits. A notice without a body for the player's
  // language skips the first popup. End isn't called, so neither outcome action runs.
  void ShowMaintenance() {
    InvokeLoadingEnd();
    const auto& notice = Router::Maintenance();
    const std::string text = notice ? notice->GetBody(Language()) : "";
    // Captures nothing and isn't guarded, so the buttons work whatever has become of the run.
    const auto end = [] {
      ClientHooks::ShowSystemPopup(Datatable::GetUIText(UITextEnum::BUILTIN_GAME_EXIT_MAINTENANCE),
                                   [] { ClientHooks::AppQuit(); });
    };
    if (text.empty()) return end();
    ClientHooks::ShowSystemPopup(text, end);
  }

  // The slot is emptied before the action runs, because the action may start a new run at once,
  // which clearing afterwards would wipe out. The local keeps this run alive meanwhile, since next
  // refers to one of its members.
  void End(const Action<>& next) {
    const auto keep = std::exchange(current(), nullptr);
    next();
  }

  Action<> success_, failure_;
};

// Answers still under way then find no run in the slot and are dropped.
const OnResetWorld reset([] { Run::current() = nullptr; });

}  // namespace

void Start() {
  LogInfo(Logger::Write("Global.Start"));
  // Has to come first: the failure popups take their texts from Datatable, possibly before a table
  // is loaded.
  if (Datatable::AddBuiltInString) Datatable::AddBuiltInString();
  InitResourceData();
}

void InitResourceData() {
  LogInfo(Logger::Write("Global.InitResourceData"));
  // Every failure starts a whole new run, with no limit on the number of tries.
  InitResourceData(
      [] {
        LogInfo(Logger::Write("Global.InitResourceData.Done"));
        evtGlobalInitialized();
      },
      [] {
        LogError(Logger::Write("Global.InitResourceData.Failure"));
        InitResourceData();
      });
}

// Of a run that is replaced here, neither action is called any more.
void InitResourceData(Action<> InitSuccess, Action<> InitFailure) {
  const auto run = std::make_shared<Run>(std::move(InitSuccess), std::move(InitFailure));
  Run::current() = run;
  run->Begin();
}

// The callback runs before this returns when the language is already the present one.
void ChangeLanguage(std::function<void()> cb) {
  if (Language() == Datatable::currentLanguage()) return cb();
  Datatable::LoadLanguage(DefaultLanguage(), Language(), std::move(cb));
}

}  // namespace ZU::Global

namespace ZU {
SCENE_DATA(BootChain)
}
