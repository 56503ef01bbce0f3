/*
 * Loads scenes behind a screen that fades in and out, with the picture and tip for the next load
 * picked in advance. Load starts LoadProcess, which blocks input, brings up the screen, waits for
 * the scene and reports it, then fades out; with a hold, FinishLoadProgress does that later.
 * m_Loads numbers the loads, so that a fade-out can tell when a newer one has taken over the
 * screen. The waiting notice and the fitting to the safe area are separate components.
 */
#include "shell/SceneLoadingHandler.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/SceneData.h"
#include "engine/Scenes.h"
#include "engine/Screen.h"
#include "framework/SceneObjects.h"
#include "framework/StringFormat.h"
#include "net/ResourceManager.h"
#include "records/DeviceSaveManager.h"
#include "records/TarnUserData.h"
#include "server/QXRequest.h"
#include "ui/InputBlocker.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(SceneLoadingHandler, FIELDS(m_CanvasGroup, m_LoadingImage, m_TipObject),
           IN(m_TipObject, m_TipTitle, m_TipText), UNDER(m_CanvasGroup, *), OFF(m_CanvasGroup))
SCENE_DATA(LoadingManager, FIELDS(m_NotiObject), OFF(m_NotiObject),
           LABEL(m_NotiObject, "One moment ..."))
SCENE_DATA(SafeAreaHelper)

// ----- pictures and tips -----

void SceneLoadingHandler::Init() {
  const std::string prefix =
      ZU::Util::StringFormat("raw/img/loading.{0}/", DeviceSaveManager::Inst()->GetLanguage());
  m_LoadingMLFileNames.clear();
  // Only the part after the prefix is kept, since LoadImage compares it with a tip's Image: for
  // "ko", "raw/img/loading.ko/a" becomes "a".
  for (auto& [name, id] : ResourceManager::resfiles())
    if (name.starts_with(prefix)) m_LoadingMLFileNames.push_back(name.substr(prefix.size()));
  LoadImage();
}

void SceneLoadingHandler::LoadImage() {
  auto user = AccountDataStore::instance()->user;
  // Without a user level 0 counts. m_PrevLevel starts at -1, so the first call builds the tip list
  // even then; later calls do so only when the level has changed.
  const int32_t level = user ? user->level : 0;
  if (level != m_PrevLevel) {
    m_PrevLevel = level;
    m_TipData.clear();
    for (auto& [key, tip] : Datatable::dtTip)
      if (tip->LvMin <= level && level <= tip->LvMax) m_TipData.push_back(tip);
  }
  m_CurIndex = -1;
  // With no tip for the level the index stays -1: the old picture remains and StartLoading shows
  // empty texts.
  if (m_TipData.empty()) return;
  m_CurIndex = Random::Below(static_cast<int32_t>(m_TipData.size()));
  const std::string& image = m_TipData[static_cast<size_t>(m_CurIndex)]->Image;
  const bool isML = std::find(m_LoadingMLFileNames.begin(), m_LoadingMLFileNames.end(), image) !=
                    m_LoadingMLFileNames.end();
  const std::string file =
      isML ? ZU::Util::StringFormat("loading.{0}/{1}", DeviceSaveManager::Inst()->GetLanguage(),
                                    image)
           : ZU::Util::StringFormat("loading/{0}", image);
  // The old texture is released only once the new one has taken its place, and not at all if both
  // are the same, as it is then still on show.
  ResourceManager::AsyncLoadTextureInFile(
      file, Bound(this, [this, old = m_LoadingImage->texture()](Ref<Texture> texture) {
        m_LoadingImage->SetTexture(texture);
        if (old && old != texture) ResourceManager::UnloadTexture(old);
      }));
}

// ----- loading -----

RoutineHandle SceneLoadingHandler::Load(const std::string& sceneName, bool isHold,
                                        Action<const std::string&> cbSceneLoaded,
                                        bool visibleLoadingScene) {
  return StartRoutine(
      LoadProcess(sceneName, isHold, std::move(cbSceneLoaded), visibleLoadingScene));
}

// The name and the callback are taken by value because the routine goes on after Load has
// returned.
Routine SceneLoadingHandler::LoadProcess(std::string sceneName, bool isHold,
                                         Action<const std::string&> cbSceneLoaded, bool visible) {
  InputBlocker::SetBlockByScene();
  // A screen still held by the load before needn't fade in again. The new wish to hold replaces
  // the old one in the same step.
  const bool isUp = std::exchange(m_IsHolding, isHold);
  m_IsLoading = true;
  ++m_Loads;
  if (!isUp) co_await StartLoading(START_DURATION, visible);
  auto load = Scenes::Load(sceneName);
  co_await WaitFor(load);
  m_IsLoading = false;
  object()->root()->SetAsLastSibling();  // stays in front
  // A failed load skips cbSceneLoaded and, with its hold dropped, goes straight to the fade-out.
  if (!load->error().empty()) {
    LogError(load->error());
    m_IsHolding = false;  // nobody would end it
  } else {
    InputBlocker::SetBlockByScene();  // the new scene's
    Guard("scene loaded", [&] { cbSceneLoaded(sceneName); });
  }
  if (!m_IsHolding) co_await FinishLoading(FINISH_DURATION, visible);
}

// Has to follow a load with isHold, which leaves the screen up and the input blocked until then.
void SceneLoadingHandler::FinishLoadProgress() {
  m_IsHolding = false;
  StartRoutine(FinishLoading(FINISH_DURATION, true));
}

// Even an invisible load puts up the waiting notice, and without the delay; only the picture and
// the tip are left out.
Routine SceneLoadingHandler::StartLoading(double duration, bool visible) {
  co_await NextFrame();
  LoadingManager::Connecting(true, false);
  if (!visible) co_return;
  const bool hasTip = m_CurIndex >= 0 && m_CurIndex < static_cast<int32_t>(m_TipData.size());
  auto tip = hasTip ? m_TipData[static_cast<size_t>(m_CurIndex)] : Row<Datatable::Tip>();
  m_TipTitle->SetText(tip ? tip->Title() : "");
  m_TipText->SetText(tip ? tip->Text() : "");
  m_CanvasGroup->object()->SetActive(true);
  co_await Util::ChangeCanvasGroupAlpha(m_CanvasGroup, 0, 1, duration);
}

// Gives way to a newer load. If load 3 is fading when number 4 begins, the wait ends, the fade
// stops and the routine leaves without hiding the screen or unblocking input, which load 4 now
// needs.
Routine SceneLoadingHandler::FinishLoading(double duration, bool visible) {
  const int32_t load = m_Loads;
  QXRequest::UpdateLoading();  // the new scene may wait for an answer
  co_await NextFrame();
  // An invisible load may have taken over a screen that a visible one left up, so its real state
  // counts too.
  const bool isUp = visible || m_CanvasGroup->object()->active();
  if (isUp) {
    const auto fade = StartRoutine(Util::ChangeCanvasGroupAlpha(m_CanvasGroup, 1, 0, duration));
    co_await WaitWhile([=, this] { return fade && load == m_Loads; });
    fade.Stop();
  }
  if (load != m_Loads) co_return;
  if (isUp) {
    m_CanvasGroup->object()->SetActive(false);
    // Picked now, while the screen is hidden, so that the change isn't seen and the texture has
    // time to load.
    LoadImage();
  }
  InputBlocker::ResetBlockByScene();
}

// ----- LoadingManager, SafeAreaHelper -----

static Ref<LoadingManager> loadingManager;
Ref<LoadingManager> LoadingManager::inst() { return loadingManager; }
// One created later takes the place of the one before.
void LoadingManager::OnCreated() { loadingManager = this; }

void LoadingManager::Connecting(bool isConnect, bool withDelay) {
  auto m = inst();
  if (!m) return;
  m->m_IsConnecting = isConnect;
  // Otherwise a Show still due from an earlier call could bring up the notice after the wait has
  // ended.
  m->CancelInvoke(&LoadingManager::Show);
  if (!isConnect)
    m->m_NotiObject->SetActive(false);
  else if (withDelay)
    m->Invoke(&LoadingManager::Show, 0.3);
  else
    m->Show();
}

// Anchors are fractions of the screen: a safe area from x = 100 to 1900 on a width of 2000 gives
// 0.05 and 0.95. It runs on the first frame; a later change of the area needs another call.
void SafeAreaHelper::ApplySafeArea() {
  const Vector2 screen = Screen::Size();
  const Rect safe = Screen::SafeArea();
  object()->SetAnchorMin(Vector2(safe.x, safe.y) / screen);
  object()->SetAnchorMax(Vector2(safe.right(), safe.top()) / screen);
}

}  // namespace Tarn
