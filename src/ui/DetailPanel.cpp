/*
 * A panel around a single hero page, which it opens, fills and closes along with itself. Both
 * animations are reported complete at once, as the panel plays none.
 */
#include "ui/DetailPanel.h"

#include "engine/SceneData.h"
#include "ui/HudManager.h"

namespace Tarn {

// Back, gold, cash, ether.
SCENE_DATA(DetailPanel, HUD(BackButton, Gold, Crystal, Ether),
           SET(self.HudController.m_TitleTextEnum, UITextEnum::LOBBY_MAIN_HERO))

void DetailPanel::OnCreated() {
  Super::OnCreated();
  if (Ref<SceneObject> page = FindTemplate("UIDetailHeroPageHandler").tree())
    m_HeroPageHandler = MakeCopy(page, object())->Get<DetailHeroPage>();
}

void DetailPanel::Show(const Args& values) {
  m_HeroPageHandler->Open();
  m_HeroPageHandler->Init(true, values);
  CompleteShowAnimation();
}

void DetailPanel::Hide(const Args& values) {
  // Read before Close, while the page is still open on its tab and item.
  SavePanelData({m_HeroPageHandler->currentTabIndex(), m_HeroPageHandler->currentItemID()});
  m_HeroPageHandler->Close();
  CompleteHideAnimation();
}

// Closes one open list per press; false means that the panel had no use for the press.
bool DetailPanel::OnCallByBackButtonManager() {
  if (m_HeroPageHandler->IsShowCoreList())
    m_HeroPageHandler->CloseCoreList();
  else if (m_HeroPageHandler->IsShowHeroSelectList())
    m_HeroPageHandler->CloseHeroSelectList();
  else
    return false;
  return true;
}

}  // namespace Tarn
