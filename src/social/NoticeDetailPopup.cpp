/*
 * Shows the title and body of the notice passed as the first argument, and opens its link in the
 * device's browser on request. The link is copied on showing, since the button needs it later.
 */
#include "social/NoticeDetailPopup.h"

#include "engine/SceneData.h"
#include "platform/Device.h"
#include "shell/RellPlatformHandler.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(NoticeDetailPopup, FIELDS(m_TitleText, m_ScrollRect, m_UrlBtn),
           IN(m_ScrollRect.content, m_Body), BIND(m_UrlBtn, OnClickUrlBtn),
           HANDLERS(OnClickDefaultHideAction), LABEL(m_UrlBtn, POPUP_NOTICE_DETAIL),
           LABEL(OnClickDefaultHideAction, COMMON_CLOSE))

void NoticeDetailPopup::Show(const Args& values) {
  Super::Show(values);
  const auto notice = values.at(0).As<Rec<RellPlatformHandler::NoticeData>>();
  m_TitleText->SetText(notice->title);
  m_Body->SetText(notice->body);
  m_Url = notice->url;
  // A notice without a link has no button.
  m_UrlBtn->object()->SetActive(!m_Url.empty());
  CompleteShowAnimation();
  const auto content = m_ScrollRect->content();
  // Back to the top, as the last notice may have been scrolled; x stays as it is.
  content->SetAnchoredPosition({content->anchoredPosition().x, 0});
}
void NoticeDetailPopup::OnClickUrlBtn() { Platform::Device::OpenURL(m_Url); }

}  // namespace Tarn
