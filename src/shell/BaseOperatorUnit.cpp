/*
 * Moves the game from scene to scene and remembers the current and the previous scene type. Loads
 * by type or by name end in one function, which turns a request down while another load runs,
 * unless that one is held; scenes in bundles go through AssetBundleManager. The static functions
 * and the client hooks reach the object through s_Instance, which is set when it is created. A
 * restart closes connections and sound first and then waits in a routine until the splash scene
 * can be loaded.
 */
#include "shell/BaseOperatorUnit.h"

#include <iterator>

#include "data/types/SceneName.h"
#include "engine/SceneData.h"
#include "framework/Logger.h"
#include "platform/Device.h"
#include "server/ClientHooks.h"
#include "server/TarnHandler.h"
#include "shell/AssetBundleManager.h"
#include "shell/LoginManager.h"
#include "shell/SceneLoadingHandler.h"
#include "shell/SoundManager.h"
#include "social/ChatManager.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {
namespace {

Ref<BaseOperatorUnit> s_Instance;
// The order must be that of PlaySceneType: the type is used as index here, and a position found
// here is cast back to the type.
constexpr const char* kScenes[] = {SceneName::Splash, SceneName::Title,   SceneName::Lobby,
                                   SceneName::Base,   SceneName::PreGame, SceneName::GuildBase};

// Runs while static objects are set up, so the hooks are there before any scene is. Polling pauses
// during a load and in PreGame; without an instance it goes on.
const bool connected = [] {
  ClientHooks::RestartApp = &BaseOperatorUnit::RestartApp;
  ClientHooks::AppQuit = &BaseOperatorUnit::AppQuit;
  ClientHooks::Connecting = &LoadingManager::Connecting;
  ClientHooks::isPollingPaused = [] {
    return s_Instance &&
           (!s_Instance->IsLoaded() || s_Instance->sceneType() == PlaySceneType::PreGame);
  };
  return true;
}();

}  // namespace

SCENE_DATA(BaseOperatorUnit, FIELDS(m_SceneLoadingHandler))

Ref<BaseOperatorUnit> BaseOperatorUnit::instance() { return s_Instance; }

void BaseOperatorUnit::OnCreated() { s_Instance = this; }
void BaseOperatorUnit::OnFirstFrame() {
  // The title scene made this object without a load through it, so the current type is set by hand
  // and the previous one stays Splash.
  object()->SurviveSceneLoads();
  m_curSceneType = PlaySceneType::Title;
}
void BaseOperatorUnit::OnDestroyed() {
  ChatManager::Inst()->CloseWS();
  TarnHandler::Close();
}

// ----- loading -----

bool BaseOperatorUnit::CanLoad() const {
  // Wider than IsLoaded: a load that only holds its screen doesn't stop the next one.
  return !m_SceneLoadingHandler->isLoading() || m_SceneLoadingHandler->isHolding();
}
bool BaseOperatorUnit::IsLoaded() const { return !m_SceneLoadingHandler->isLoading(); }

RoutineHandle BaseOperatorUnit::LoadLevel_Async(PlaySceneType sceneType, bool isHold,
                                                Action<const std::string&> cbSceneLoaded,
                                                bool visibleLoadingScene) {
  return LoadLevel_Async(kScenes[ToInt(sceneType)], isHold, std::move(cbSceneLoaded),
                         visibleLoadingScene);
}
RoutineHandle BaseOperatorUnit::LoadLevel_Async(const std::string& scene, bool isHold,
                                                Action<const std::string&> cbSceneLoaded,
                                                bool visibleLoadingScene) {
  // Comes before the type changes, so a refused request leaves no trace; its callback is dropped.
  if (!CanLoad()) return {};
  // The scene is a std::string, so text is compared and not pointers. SceneName::Lobby is found at
  // 2 and becomes the type with that value; a name outside the table is loaded too, but leaves
  // both types as they were.
  auto known = std::find(std::begin(kScenes), std::end(kScenes), scene);
  if (known != std::end(kScenes))
    ChangeSceneType(static_cast<PlaySceneType>(known - std::begin(kScenes)));
  return m_SceneLoadingHandler->Load(scene, isHold, std::move(cbSceneLoaded), visibleLoadingScene);
}
void BaseOperatorUnit::LoadLevelFromAssetBundle_Async(const std::string& assetBundleName,
                                                      const std::string& assetName, bool isHold,
                                                      Action<const std::string&> cbSceneLoaded,
                                                      Action<> cbSceneLoadFailed) {
  AssetBundleManager::AsyncLoadLevel(assetBundleName, assetName, isHold, std::move(cbSceneLoaded),
                                     std::move(cbSceneLoadFailed));
}
void BaseOperatorUnit::FinishLoadProgress() { m_SceneLoadingHandler->FinishLoadProgress(); }
void BaseOperatorUnit::ChangeSceneType(PlaySceneType sceneType) {
  // From Title to Lobby, the previous type becomes Title. Changing to the same type again makes
  // both equal.
  m_prevSceneType = std::exchange(m_curSceneType, sceneType);
}
void BaseOperatorUnit::Initialize() { m_SceneLoadingHandler->Init(); }

// ----- restart and end -----

void BaseOperatorUnit::RestartApp() {
  Logger::Write("RestartApp");
  LoginManager::isLogined = false;
  ChatManager::Inst()->CloseWS();
  ChatManager::Inst()->InitNotice = false;
  SoundManager::StopBGM();
  SoundManager::StopAllEffect();
  TarnHandler::Close();
  // Without an instance the player is still logged out and the connections closed, but no scene is
  // loaded.
  if (s_Instance) s_Instance->StartRoutine(s_Instance->LoadSplash());
}
// A load that runs comes first: nobody would ask for the splash scene again.
Routine BaseOperatorUnit::LoadSplash() {
  while (!IsLoaded()) co_await NextFrame();
  // The load that was waited for may have been the splash scene itself, as when two restarts
  // follow each other; then there is nothing left to do.
  if (m_curSceneType != PlaySceneType::Splash) LoadLevel_Async(SceneName::Splash, false, {}, false);
}
void BaseOperatorUnit::AppQuit() { Platform::Device::Quit(); }
void BaseOperatorUnit::ExitGame(bool useOneButton) {
  auto popups = SystemPopupManager::Inst();
  if (useOneButton)
    popups->ShowOneButtonPopup(UITextEnum::LOBBY_MAIN_EXIT_GAME)
        ->SetClickButtonAction(&BaseOperatorUnit::AppQuit);
  else
    popups->ShowTwoButtonPopup(UITextEnum::LOBBY_MAIN_EXIT_GAME)
        ->SetClickOKButtonAction(&BaseOperatorUnit::AppQuit);
}

}  // namespace Tarn
