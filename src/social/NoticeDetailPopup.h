#pragma once
#include <string>

#include "engine/ScrollView.h"
#include "ui/PopupUI.h"
#include "ui/QXButton.h"
#include "ui/QXText.h"

namespace Tarn {

// One notice of the platform, which is what it is opened with.
class NoticeDetailPopup : public PopupUI {
  SCENE_CLASS(NoticeDetailPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void OnClickUrlBtn();

 private:
  Ref<QXText> m_TitleText, m_Body;
  Ref<QXButton> m_UrlBtn;
  Ref<ScrollView> m_ScrollRect;
  std::string m_Url;
};

}  // namespace Tarn
