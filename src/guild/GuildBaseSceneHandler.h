#pragma once
#include "framework/Record.h"
#include "ui/Panel.h"

namespace Tarn {

struct PanelData;

// Opens the guild's base. Its map stands still and blurred behind the panels of the buildings.
class GuildBaseSceneHandler : public Component {
  SCENE_CLASS(GuildBaseSceneHandler, Component)
 public:
  void OnWillShowPanel(Rec<PanelData> panelData);

  void OnFirstFrame() override;
  void OnDestroyed() override;
};

// In front of the map, as long as no building is open.
class GuildBasePanel : public Panel {
  SCENE_CLASS(GuildBasePanel, Panel)
 public:
  void Show(const Args& values) override { CompleteShowAnimation(); }
  void Hide(const Args& values) override { CompleteHideAnimation(); }
  bool OnCallByBackButtonManager() override;
  void OnClickBtnGuildAtk();
};

}  // namespace Tarn
