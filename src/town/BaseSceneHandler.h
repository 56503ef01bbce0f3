#pragma once
#include "framework/Record.h"
#include "ui/PanelManager.h"
#include "ui/QXImage.h"
#include "ui/SpriteSet.h"

namespace Tarn {

// Opens the town, and gives the panels their background.
class BaseSceneHandler : public Component {
  SCENE_CLASS(BaseSceneHandler, Component)
 public:
  void OnFirstFrame() override;
  void OnDestroyed() override;
  void OnWillShowPanel(Rec<PanelData> panelData);
  void OnDidHidePanel(Rec<PanelData> panelData);
};

// The picture behind the town's panels.
class BaseWorldMapHandler : public Component {
  SCENE_CLASS(BaseWorldMapHandler, Component)
 public:
  static Ref<BaseWorldMapHandler> inst();
  void SetBG(SpriteType type) { m_BaseBGImage->SetSprite(m_BaseBGSpriteSet->GetSprite(type)); }
  void OnCreated() override;

 private:
  Shared<SpriteSet> m_BaseBGSpriteSet;
  Ref<QXImage> m_BaseBGImage;
};

}  // namespace Tarn
