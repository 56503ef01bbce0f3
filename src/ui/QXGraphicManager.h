#pragma once
#include <map>
#include <unordered_set>
#include <vector>

#include "engine/AssetBundle.h"
#include "engine/Component.h"
#include "framework/Names.h"

namespace Tarn {

class QXButton;
class QXText;
class QXTextFont;

// Knows all texts and all marked buttons of a scene, and loads the font of the player's language.
// The first one of a scene counts.
class QXGraphicManager : public Component {
  SCENE_CLASS(QXGraphicManager, Component)
 public:
  static constexpr int kSceneOrder = -980;
  static Ref<QXGraphicManager> inst();

  // For the tutorial, while it points at a button.
  Question<bool, Ref<QXButton>> willClickButtonDelegate;
  Event<Ref<QXButton>> clickButtonDelegate;
  Question<bool> willDragScrollRectDelegate;
  bool OnWillClickButton(const Ref<QXButton>& b) const {
    return willClickButtonDelegate.Ask(true, b);
  }
  void OnClickButton(const Ref<QXButton>& b) const { clickButtonDelegate.Raise(b); }
  bool OnWillDragScrollRect() const { return willDragScrollRectDelegate.Ask(true); }

  void AddText(QXText* text) { m_QXTextSet.insert(text); }
  void RemoveText(QXText* text) { m_QXTextSet.erase(text); }
  void RefreshTextStyle();

  void AddButton(const Ref<QXButton>& button, const std::vector<int32_t>& markerSet);
  void RemoveButton(const Ref<QXButton>& button, const std::vector<int32_t>& markerSet);
  // The first one in use; none is logged.
  Ref<QXButton> GetQXButton(int32_t marker) const;
  Ref<QXButton> FindQXButton(int32_t marker) const;  // the same without a log

  void LoadDefaultFont() { LoadFont("default"); }
  void LoadLanguageFont();
  void ClearFontAssetbundle();

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  Routine LoadFonts();
  void LoadFont(const std::string& language);
  void LoadFontAssetBundle(const Ref<AssetBundle>& bundle);
  void OnCompleteLoadFont();

  Ref<QXTextFont> m_QXTextFont;
  std::unordered_set<QXText*> m_QXTextSet;
  std::map<int32_t, std::vector<Ref<QXButton>>> m_MarkedButtonData;
};

}  // namespace Tarn
