#pragma once
#include <string>

#include "data/types/AppTypes.h"
#include "engine/Component.h"
#include "framework/Names.h"

namespace Tarn {

class SceneLoadingHandler;

// Moves between the scenes. Its object is made by the title scene and stays, with what else lasts
// from one start to the next; the splash scene of a restart ends it.
class BaseOperatorUnit : public Component {
  SCENE_CLASS(BaseOperatorUnit, Component)
 public:
  static constexpr int kSceneOrder = -600;
  static Ref<BaseOperatorUnit> instance();

  PlaySceneType sceneType() const { return m_curSceneType; }
  PlaySceneType prevSceneType() const { return m_prevSceneType; }  // the one before

  // While a load runs this does nothing and gives none. A held load keeps the loading screen until
  // FinishLoadProgress; the next load may begin before that.
  RoutineHandle LoadLevel_Async(PlaySceneType sceneType, bool isHold,
                                Action<const std::string&> cbSceneLoaded = {},
                                bool visibleLoadingScene = true);
  RoutineHandle LoadLevel_Async(const std::string& scene, bool isHold,
                                Action<const std::string&> cbSceneLoaded = {},
                                bool visibleLoadingScene = true);
  void LoadLevelFromAssetBundle_Async(const std::string& assetBundleName,
                                      const std::string& assetName, bool isHold,
                                      Action<const std::string&> cbSceneLoaded,
                                      Action<> cbSceneLoadFailed);
  void FinishLoadProgress();
  bool IsLoaded() const;  // no load runs
  void ChangeSceneType(PlaySceneType sceneType);
  void Initialize();  // the loading screen's pictures are on the device

  // Begins again with the splash scene, logged out.
  static void RestartApp();
  // Asks first.
  static void ExitGame(bool useOneButton);
  static void AppQuit();

  void OnCreated() override;
  void OnFirstFrame() override;
  void OnDestroyed() override;

 private:
  bool CanLoad() const;
  Routine LoadSplash();
  Ref<SceneLoadingHandler> m_SceneLoadingHandler;
  PlaySceneType m_prevSceneType = PlaySceneType::Splash, m_curSceneType = PlaySceneType::Splash;
};

}  // namespace Tarn
