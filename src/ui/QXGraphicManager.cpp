/*
 * Loads the fonts when a scene begins and keeps a register of texts and marked buttons for others
 * to search. The first manager becomes the instance and starts LoadFonts, which closes the old
 * bundles, loads the default font and then that of the language, restyles the registered texts and
 * at last enables the waiting components. The list of open bundles is shared by successive
 * managers, while the registers belong to each one.
 */
#include "ui/QXGraphicManager.h"

#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/SceneData.h"
#include "framework/LogFormat.h"
#include "platform/Files.h"
#include "records/DeviceSaveManager.h"
#include "ui/QXButton.h"
#include "ui/QXText.h"

namespace Tarn {
namespace {
Ref<QXGraphicManager> instance;
std::vector<Ref<AssetBundle>> fontAssetBundleList;  // outlives scenes
const OnResetWorld reset([] { fontAssetBundleList.clear(); });
}  // namespace

SCENE_DATA(QXGraphicManager, FIELDS(m_QXTextFont))

Ref<QXGraphicManager> QXGraphicManager::inst() { return instance; }

void QXGraphicManager::OnCreated() {
  // A further manager stays without a role: it loads nothing and, when destroyed, leaves the
  // instance alone.
  if (instance) return;
  instance = this;
  StartRoutine(LoadFonts());
}
void QXGraphicManager::OnDestroyed() {
  if (instance == Ref<QXGraphicManager>(this)) instance = {};
}

// ----- fonts -----

Routine QXGraphicManager::LoadFonts() {
  co_await NextFrame();  // the scene's texts are there
  // Bundles opened for an earlier scene are still in the list and are closed before new ones are
  // opened.
  ClearFontAssetbundle();
  m_QXTextFont->Clear();
  LoadDefaultFont();
  // After the default, so that a font or factors found for the language are set last. Where there
  // are none, the default ones stay.
  LoadLanguageFont();
  RefreshTextStyle();
  OnCompleteLoadFont();
}

void QXGraphicManager::LoadLanguageFont() { LoadFont(DeviceSaveManager::Inst()->GetLanguage()); }

void QXGraphicManager::LoadFont(const std::string& language) {
  const std::string path = Platform::Files::DeliveredFolder() + "/Android/font_" + language;
  // A language without a font of its own is normal and isn't logged.
  if (!Platform::Files::Exists(path)) return;
  if (auto bundle = AssetBundle::OpenFile(path)) LoadFontAssetBundle(bundle);
}

void QXGraphicManager::LoadFontAssetBundle(const Ref<AssetBundle>& bundle) {
  if (auto fonts = bundle->LoadAll<Font>(); !fonts.empty()) m_QXTextFont->SetFont(fonts[0]);
  if (auto settings = bundle->LoadAll<QXFontSetting>(); !settings.empty())
    m_QXTextFont->SetFactor(settings[0]->fontSizeFactor, settings[0]->lineSpaceFactor);
  // Kept even when it held no font, so that ClearFontAssetbundle can close it.
  fontAssetBundleList.push_back(bundle);
}

void QXGraphicManager::ClearFontAssetbundle() {
  for (auto& bundle : std::exchange(fontAssetBundleList, {}))
    if (bundle) bundle->Close(true);
}

// What waits on this object for the fonts begins now.
void QXGraphicManager::OnCompleteLoadFont() {
  const auto components = object()->components();
  for (auto* c : components)
    if (!c->enabled()) c->SetEnabled(true);
}

void QXGraphicManager::RefreshTextStyle() {
  // The set holds plain pointers, so a text must call RemoveText before it is gone.
  for (QXText* text : m_QXTextSet) text->StyleInit();
}

// ----- buttons -----

void QXGraphicManager::AddButton(const Ref<QXButton>& button,
                                 const std::vector<int32_t>& markerSet) {
  // A button with several markers stands in several lists, and must be removed with the same
  // markers.
  for (int32_t marker : markerSet) m_MarkedButtonData[marker].push_back(button);
}
void QXGraphicManager::RemoveButton(const Ref<QXButton>& button,
                                    const std::vector<int32_t>& markerSet) {
  for (int32_t marker : markerSet) {
    auto it = m_MarkedButtonData.find(marker);
    if (it == m_MarkedButtonData.end()) continue;
    auto found = std::find(it->second.begin(), it->second.end(), button);
    // Takes out one entry and keeps the order of the others, on which the choice of the first
    // active button depends.
    if (found != it->second.end()) it->second.erase(found);
  }
}
Ref<QXButton> QXGraphicManager::FindQXButton(int32_t marker) const {
  auto it = m_MarkedButtonData.find(marker);
  if (it == m_MarkedButtonData.end()) return {};
  for (auto& b : it->second)
    if (b && b->object()->ActiveInScene()) return b;
  return {};
}
Ref<QXButton> QXGraphicManager::GetQXButton(int32_t marker) const {
  if (auto button = FindQXButton(marker)) return button;
  auto it = m_MarkedButtonData.find(marker);
  // Tells a marker whose buttons are merely inactive from one that has no buttons.
  const bool isKnown = it != m_MarkedButtonData.end() && !it->second.empty();
  LogError(
      ZU::Util::LogFormat(isKnown ? "Not Found Active QXButton" : "Not Found QXButton", marker));
  return {};
}

}  // namespace Tarn
