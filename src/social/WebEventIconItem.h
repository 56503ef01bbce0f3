#pragma once
#include "data/NoticeTables.h"
#include "engine/Template.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

class WebEventPopup;

// Opens the list of promotions; there while one runs that has no icon of its own.
class WebEventIconItem : public Component {
  SCENE_CLASS(WebEventIconItem, Component)
 public:
  void OnEnabled() override;
  void OnClickBtnIcon();

 private:
  Template<WebEventPopup> m_WebEventPopupPrefab;
};

// The icon of the main promotion.
class WebEventSpecialIconItem : public Component {
  SCENE_CLASS(WebEventSpecialIconItem, Component)
 public:
  void OnEnabled() override;
  void OnClickBtnIcon() {}

 private:
  Row<Datatable::WebEvent> m_WebEvent;
  Ref<QXText> m_TextName;
  Ref<QXRawImage> m_IconImage;
};

}  // namespace Tarn
