#pragma once
#include "guild/GuildEnemyInfoSubPage.h"
#include "ui/Panel.h"

namespace Tarn {

struct TarnEPData;

// A guild that an exploration has found, and that the player may share with the own one. Opened
// with its card, once its details have been asked for.
class GuildTargetPanel : public Panel {
  SCENE_CLASS(GuildTargetPanel, Panel)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override { CompleteHideAnimation(); }
  void OnClickShareBtn();
  void OnClickShortcutBtn();

 private:
  void SetShared(bool isShared);

  Ref<QXText> m_GuildNameText, m_GuildLevelText;
  Ref<GuildEnemyInfoSubPage> m_GuildEnemyInfoSubPage;
  Ref<SceneObject> m_ShareBtn, m_NotiObject;
  Ref<QXGrayScaleGroup> m_ShareBtnGrayScaleGroup;
  Rec<TarnEPData> m_EpData;
};

}  // namespace Tarn
