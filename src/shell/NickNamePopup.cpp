/*
 * Lets the player enter a nickname, asks once more whether it is to be kept, and sends it to the
 * server. Control passes from the field through CheckName and a two-button question to the
 * request.
 */
#include "shell/NickNamePopup.h"

#include "account/AccountDataStore.h"
#include "data/NameRules.h"
#include "engine/SceneData.h"
#include "records/TarnUserData.h"
#include "server/AccountRequests.h"
#include "server/QXRequest.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(NickNamePopup, FIELDS(m_LengthHint, m_Text_NickName),
           HANDLERS(OnClickBtn_ChangeNickname, OnClickBtn_Close), LABEL(self, POPUP_NICKNAME_INPUT),
           LABEL(m_LengthHint, POPUP_NICKNAME_WARNING), LABEL(OnClickBtn_ChangeNickname, COMMON_OK),
           LABEL(OnClickBtn_Close, COMMON_CLOSE))

void NickNamePopup::Show(const Args& values) {
  Super::Show(values);
  m_Text_NickName->SetText(AccountDataStore::instance()->user->nickname);
  m_Text_NickName->filter = &Util::CheckValidateInput;
  // Set anew at every opening, so an action from an earlier one can't run later.
  m_GuestAlertAction = values.empty() ? Action<>() : values[0].As<Action<>>();
  CompleteShowAnimation();
}

void NickNamePopup::OnClickBtn_ChangeNickname() {
  // The name isn't captured: the check, the question and the request each read the field when
  // their turn comes.
  CheckName(m_Text_NickName->text(), TextLimitType::NickName, Bound(this, [this] {
              SystemPopupManager::Inst()
                  ->ShowTwoButtonPopup(Datatable::GetUIText(UITextEnum::POPUP_NICKNAME_ASSIGN_ONCE,
                                                            m_Text_NickName->text()))
                  ->SetClickOKButtonAction({this, &NickNamePopup::ChangeNickname});
            }));
}

void NickNamePopup::ChangeNickname() {
  TarnHandler::doChangeNickname(m_Text_NickName->text())->SetSuccessAction(Bound(this, [this] {
    // Runs only on success, so a refused name leaves the popup open for another try.
    m_GuestAlertAction();
    HideNoArgument();
  }));
}

}  // namespace Tarn
