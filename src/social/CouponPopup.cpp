/*
 * Sends the typed coupon code to the server and, once it is accepted, tells the player that the
 * gifts are in the mail. Closing that message closes this popup too.
 */
#include "social/CouponPopup.h"

#include "engine/SceneData.h"
#include "server/AccountRequests.h"
#include "server/QXRequest.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(CouponPopup, FIELDS(m_InputField), HANDLERS(OnClickBtnOk, OnClickDefaultHideAction),
           LABEL(self, POPUP_COUPON_TITLE), HEADING(m_InputField, POPUP_COUPON_DESC),
           LABEL(OnClickBtnOk, COMMON_OK), LABEL(OnClickDefaultHideAction, COMMON_CLOSE))

void CouponPopup::Show(const Args& values) {
  Super::Show(values);
  m_InputField->SetText("");
  CompleteShowAnimation();
}
void CouponPopup::OnClickBtnOk() {
  const std::string coupon = m_InputField->text();
  // An empty field sends no request, and the popup stays open.
  if (coupon.empty()) return;
  TarnHandler::doClaimCouponReward(coupon)->SetSuccessAction(Bound(this, [this] {
    SystemPopupManager::Inst()
        ->ShowOneButtonPopup(UITextEnum::POPUP_COUPON_SEND_POSTBOX)
        ->SetHidePopupAction({this, &CouponPopup::HideNoArgument});
  }));
}

}  // namespace Tarn
