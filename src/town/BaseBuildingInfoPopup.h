/*
 * Declares a popup whose Show takes a building id and hands it to ShowPopup, which fills the
 * picture, the title and a scrolled description.
 */
#pragma once
#include "ui/PopupUI.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

// What a building is for. Opened with its id.
class BaseBuildingInfoPopup : public PopupUI {
  SCENE_CLASS(BaseBuildingInfoPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void OnClickClose() { HideNoArgument(); }

 private:
  void ShowPopup(int32_t idBaseBuilding);

  Ref<QXText> m_TitleText;
  Ref<QXScrollRect> m_ScrollRect;
  Ref<QXText> m_ContentText;
  Ref<QXImage> m_BuildingImage;
  Shared<SpriteSet> m_BuildingSpriteSet;
};

}  // namespace Tarn
