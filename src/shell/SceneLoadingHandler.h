#pragma once
#include <string>
#include <vector>

#include "data/HelpTables.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

// The loading screen, with a picture and a tip for the player's level.
class SceneLoadingHandler : public Component {
  SCENE_CLASS(SceneLoadingHandler, Component)
 public:
  static constexpr double START_DURATION = 0.2, FINISH_DURATION = 0.5;

  bool isLoading() const { return m_IsLoading; }
  bool isHolding() const { return m_IsHolding; }  // the screen stays after the load

  void Init();  // finds the pictures and prepares the first one
  RoutineHandle Load(const std::string& sceneName, bool isHold,
                     Action<const std::string&> cbSceneLoaded, bool visibleLoadingScene);
  void FinishLoadProgress();

 private:
  Routine LoadProcess(std::string sceneName, bool isHold, Action<const std::string&> cbSceneLoaded,
                      bool visible);
  Routine StartLoading(double duration, bool visible);
  Routine FinishLoading(double duration, bool visible);
  void LoadImage();

  Ref<CanvasGroup> m_CanvasGroup;
  Ref<QXRawImage> m_LoadingImage;
  Ref<QXText> m_TipTitle, m_TipText;
  Ref<SceneObject> m_TipObject;

  bool m_IsLoading = false, m_IsHolding = false;
  int32_t m_Loads = 0;  // begun so far: the next one may need the screen before it has faded
  int32_t m_CurIndex = -1, m_PrevLevel = -1;
  std::vector<std::string> m_LoadingMLFileNames;  // pictures in the player's language
  std::vector<Row<Datatable::Tip>> m_TipData;
};

// Says that the player has to wait.
class LoadingManager : public Component {
  SCENE_CLASS(LoadingManager, Component)
 public:
  static Ref<LoadingManager> inst();
  // Without one in the scene nothing happens. With the delay, short waits don't show.
  static void Connecting(bool isConnect, bool withDelay);
  static bool isConnecting() { return inst() && inst()->m_IsConnecting; }  // shown or not yet

  void OnCreated() override;

 private:
  void Show() { m_NotiObject->SetActive(true); }
  Ref<SceneObject> m_NotiObject;
  bool m_IsConnecting = false;
};

// Fits its rectangle into the part of the screen that is free of notches.
class SafeAreaHelper : public Component {
  SCENE_CLASS(SafeAreaHelper, Component)
 public:
  void OnFirstFrame() override { ApplySafeArea(); }
  void ApplySafeArea();
};

}  // namespace Tarn
