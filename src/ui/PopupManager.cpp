/*
 * Runs one layer of popups and keeps the list of all layers. Each manager registers under its
 * depth in a shared static, which the static functions search. Show makes or reuses an instance,
 * puts it last in the list, lays a background under it and hands it OnHidePopup, which undoes all
 * this when the popup has closed. The list is in the order of showing, so its end is the popup on
 * top. Hiding changes it, which the loops here have to allow for.
 */
#include "ui/PopupManager.h"

#include <algorithm>

#include "engine/Input.h"
#include "engine/MainThread.h"
#include "engine/SceneData.h"
#include "engine/Selectable.h"
#include "framework/LogFormat.h"

namespace Tarn {

using ZU::Util::LogFormat;

// The one background image starts switched off, and being off is what marks an image as free in
// MakeBackgroundImage.
SCENE_DATA(PopupManager, FIELDS(m_BackgroundColor, m_BackgroundImages, m_Depth),
           SET(m_BackgroundImages, 1), SET(m_BackgroundImages.touch, true),
           BIND(m_BackgroundImages, OnClickDefaultBackground), OFF(m_BackgroundImages))

namespace {
struct Layers {
  std::vector<std::pair<int32_t, Ref<PopupManager>>> Managers;  // depth and layer, as registered
  std::vector<int32_t> DepthList;                               // ascending
  std::vector<Ref<PopupUI>> PauseEventActionPopups;

  // Has to run after each change of Managers, since count and ManagerAt go by DepthList.
  void Sort() {
    DepthList.clear();
    for (auto& [depth, manager] : Managers) DepthList.push_back(depth);
    std::sort(DepthList.begin(), DepthList.end());
  }
};
Layers& layers() {
  static Layers l;
  return l;
}
const OnResetWorld reset([] { layers() = {}; });
}  // namespace

// ----- all layers -----

int32_t PopupManager::count() { return static_cast<int32_t>(layers().DepthList.size()); }

// The index is a place in the ascending depths, not a depth: a single layer of depth 5 is found at
// 0.
Ref<PopupManager> PopupManager::ManagerAt(int32_t index) {
  if (index < 0 || index >= count()) {
    LogError(LogFormat("Out of bounds", index));
    return {};
  }
  const int32_t depth = layers().DepthList[index];
  for (auto& [d, manager] : layers().Managers)
    if (d == depth && manager) return manager;
  LogError(LogFormat("Not found manager", depth));
  return {};
}

bool PopupManager::isPauseEventAction() {
  auto& popups = layers().PauseEventActionPopups;
  // A popup destroyed without a hide may still be listed, and must not keep the game paused.
  return std::any_of(popups.begin(), popups.end(), [](auto& p) { return p.alive(); });
}

std::vector<Ref<PopupUI>> PopupManager::GetShowPopupsByAll() {
  std::vector<Ref<PopupUI>> all;
  // Layers come in the order of their registration, not by depth. If two popups share an alias,
  // GetPopupByAll finds the one in the layer registered first.
  for (auto& [depth, manager] : layers().Managers)
    if (manager)
      all.insert(all.end(), manager->m_CurrentPopupList.begin(), manager->m_CurrentPopupList.end());
  return all;
}

Ref<PopupUI> PopupManager::GetPopupByAll(std::string_view alias) {
  for (auto& popup : GetShowPopupsByAll())
    if (popup && popup->alias() == alias) return popup;
  return {};
}

bool PopupManager::IsPlayersOwnShown() {
  return std::ranges::any_of(GetShowPopupsByAll(),
                             [](auto& popup) { return popup && popup->isPlayersOwn(); });
}

void PopupManager::OnCreated() {
  auto& managers = layers().Managers;
  auto same =
      std::find_if(managers.begin(), managers.end(), [&](auto& m) { return m.first == m_Depth; });
  if (same == managers.end()) {
    managers.emplace_back(m_Depth, this);
  } else {
    LogError(LogFormat("Already exist depth", m_Depth, object()->name()));
    // The newcomer takes over the depth. The former layer stays alive but can no longer be found
    // through the static functions.
    same->second = this;
  }
  layers().Sort();
}

void PopupManager::OnDestroyed() {
  // Another layer may have taken the depth.
  std::erase_if(layers().Managers, [&](auto& m) { return m.second == Ref(this); });
  layers().Sort();
  // The pausing popups are shared by all layers, so those of this layer have to be taken out one
  // by one.
  for (auto& popup : m_CurrentPopupList) std::erase(layers().PauseEventActionPopups, popup);
  m_AllPopups.clear();
  m_CurrentPopupList.clear();
  m_CurrentBackgroundImages.clear();
}

// ----- this layer -----

std::vector<Ref<PopupUI>> PopupManager::GetShowPopups() const { return m_CurrentPopupList; }

Ref<PopupUI> PopupManager::GetPopup(std::string_view alias) const {
  for (auto& popup : m_CurrentPopupList)
    if (popup && popup->alias() == alias) return popup;
  return {};
}

bool PopupManager::IsShowPopupByAliasName(std::string_view popupAlias) const {
  auto popup = GetPopup(popupAlias);
  return popup && popup->isShow();
}

void PopupManager::HidePopup(std::string_view alias, const Args& args) {
  if (auto popup = GetPopup(alias)) popup->HidePopupByManager(args);
}

void PopupManager::HideAllPopup() {
  // Works on a copy, because each hide may take its popup off the list. A popup opened by a
  // closing action is not in the copy and stays.
  auto popups = m_CurrentPopupList;
  for (size_t i = popups.size(); i-- > 0;)
    if (popups[i] && !popups[i]->isHiding())
      Guard("HideAllPopup", [&] { popups[i]->HideNoArgument(); });
}

bool PopupManager::HideLastPopupByBackButtonManager() {
  for (size_t i = m_CurrentPopupList.size(); i-- > 0;) {
    auto popup = m_CurrentPopupList[i];
    // A popup that ignores the key is passed over, and the one beneath it gets its turn.
    if (!popup || popup->isIgnoreHidePopupByBackButtonManager()) continue;
    // A popup may refuse to close, but the key is used up all the same and must not reach what
    // lies behind.
    if (popup->WillHidePopupByBackButtonManager()) popup->HidePopupByBackButtonManager();
    return true;
  }
  return false;
}

Ref<PopupUI> PopupManager::Show(const TemplateBase& prefab, const Args& args) {
  if (!prefab) ThrowNone("template", "of the popup");
  auto popup = MakePopup(prefab);
  // Asked for again while it is on its way out, it has closed first.
  popup->FinishHide();
  // An instance that is kept would otherwise still answer to the alias of its last show. Callers
  // set theirs on the popup that Show returns.
  popup->SetAlias({});
  // What can't be closed goes by itself.
  popup->SetPlayersOwn(Input::Delivering() && !popup->isIgnoreHidePopupByBackButtonManager());
  // A popup that is already shown moves to the end instead of being listed twice.
  std::erase(m_CurrentPopupList, popup);
  m_CurrentPopupList.push_back(popup);
  if (popup->isUseDefaultBackground() || popup->isAutoHideClickDefaultBackground())
    ShowBackground(popup);
  // Comes after the background, which also went to the top, so that the popup lies above it.
  popup->object()->SetAsLastSibling();
  if (popup->isPauseEventAction()) layers().PauseEventActionPopups.push_back(popup);
  // Has to be last: the popup may close within this call, and OnHidePopup can only undo what has
  // been set up by then.
  popup->ShowPopupByManager({this, &PopupManager::OnHidePopup}, args);
  return popup;
}

Ref<PopupUI> PopupManager::ShowPopupByName(std::string_view name, const Args& args) {
  auto prefab = FindTemplate(name);
  return prefab ? Show(prefab, args) : nullptr;
}

void PopupManager::ShowBackground(const Ref<PopupUI>& popup) {
  // A popup shown again keeps the image it has. If none can be made, an empty entry stays behind,
  // which OnHidePopup checks for.
  auto& image = m_CurrentBackgroundImages[popup];
  if (!image) image = MakeBackgroundImage();
  if (!image) return;
  image->object()->SetAsLastSibling();
  image->SetColor(popup->isUseDefaultBackground() ? m_BackgroundColor : Color(0));
  // Otherwise it only keeps touches from what lies behind.
  if (auto button = image->object()->Get<Selectable>())
    button->SetEnabled(popup->isAutoHideClickDefaultBackground());
}

Ref<PopupUI> PopupManager::Shown(const TemplateBase& prefab) const {
  auto found = m_AllPopups.find(prefab.source);
  return found != m_AllPopups.end() && found->second && found->second->isShow() ? found->second
                                                                                : nullptr;
}

// Makes the instance ahead of its show and leaves it switched off. One that is on the screen isn't
// asked to hide, so its list entry and background are cleared here.
Ref<PopupUI> PopupManager::Ready(const TemplateBase& prefab) {
  auto popup = MakePopup(prefab);
  popup->SetAlias({});
  popup->object()->SetActive(false);
  if (std::count(m_CurrentPopupList.begin(), m_CurrentPopupList.end(), popup)) OnHidePopup(popup);
  return popup;
}

Ref<PopupUI> PopupManager::MakePopup(const TemplateBase& prefab) {
  // Also makes an empty entry for a template that is new. A kept popup that was destroyed
  // meanwhile counts as empty too and is made again.
  if (auto made = m_AllPopups[prefab.source]) return made;
  auto copy = MakeCopy(Ref<SceneObject>(prefab.tree()), object());
  auto popup = copy->Get<PopupUI>();
  // A popup that is destroyed at its hide is not kept, so each show makes a new one and several
  // can be open at once.
  if (!popup->isDestroyAtHide()) m_AllPopups[prefab.source] = popup;
  return popup;
}

Ref<Image> PopupManager::MakeBackgroundImage() {
  std::erase_if(m_BackgroundImages, [](auto& image) { return !image; });
  if (m_BackgroundImages.empty()) {
    LogError(LogFormat("Not found background image object"));
    return {};
  }
  auto free = std::find_if(m_BackgroundImages.begin(), m_BackgroundImages.end(),
                           [](auto& image) { return !image->object()->active(); });
  // A copy is made only when all images are in use. With one image and two popups the second gets
  // a copy, which then stays for later popups.
  auto image = free != m_BackgroundImages.end() ? *free : MakeCopy(m_BackgroundImages[0], object());
  if (free == m_BackgroundImages.end()) m_BackgroundImages.push_back(image);
  image->object()->SetActive(true);
  return image;
}

void PopupManager::OnHidePopup(Ref<PopupUI> popup) {
  std::erase(m_CurrentPopupList, popup);
  // Switching the image off gives it back for the next popup.
  if (auto lent = m_CurrentBackgroundImages.extract(popup); lent && lent.mapped())
    lent.mapped()->object()->SetActive(false);
  // Removes every entry, as a popup shown several times is listed as often.
  std::erase(layers().PauseEventActionPopups, popup);
  if (popup->isDestroyAtHide()) Destroy(Ref<SceneObject>(popup->object()));
}

void PopupManager::OnClickDefaultBackground(Ref<Image> backgroundImage) {
  // The click may close the popup and so remove the very entry whose key is being read. The copied
  // Ref outlives that, and the return leaves the loop before it touches the map again.
  for (auto& [popup, image] : m_CurrentBackgroundImages)
    if (image == backgroundImage) return Ref(popup)->OnClickDefaultBackgroundImage();
}

}  // namespace Tarn
