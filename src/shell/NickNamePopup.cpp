#include "shell/NickNamePopup.h"

#include "account/AccountDataStore.h"
#include "data/NameRules.h"
#include "data/ProhibitedWords.h"
#include "engine/SceneData.h"
#include "framework/Logger.h"
#include "records/TarnUserData.h"
#include "server/AccountRequests.h"
#include "server/QXRequest.h"
#include "ui/InputBlocker.h"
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
  m_GuestAlertAction = values.empty() ? Action<>() : values[0].As<Action<>>();
  CompleteShowAnimation();
}

void NickNamePopup::Hide(const Args& values) {
  Datatable::UnloadProhibitedNick();
  m_IsProhibitedNickLoaded = false;
  CompleteHideAnimation();
}

void NickNamePopup::OnClickBtn_ChangeNickname() {
  if (m_IsProhibitedNickLoaded) return CheckName();
  InputBlocker::SetBlock(this);
  Datatable::LoadProhibitedNick([self = Ref<NickNamePopup>(this)](bool failure) {
    if (self) self->OnProhibitedNickLoaded(!failure);
  });
}

void NickNamePopup::OnProhibitedNickLoaded(bool isLoaded) {
  InputBlocker::ResetBlock(this);
  m_IsProhibitedNickLoaded = isLoaded;
  if (isLoaded) return CheckName();
  LogError(Logger::Write("LoadProhibitedNick"));
  SystemPopupManager::Inst()->ShowOneButtonPopup(UITextEnum::BUILTIN_DATA_FAIL);
}

void NickNamePopup::CheckName() {
  Util::CheckValidName(m_Text_NickName->text(), TextLimitType::NickName,
                       Bound(this, [this](bool isValid) {
                         if (!isValid) return;
                         SystemPopupManager::Inst()
                             ->ShowTwoButtonPopup(Datatable::GetUIText(
                                 UITextEnum::POPUP_NICKNAME_ASSIGN_ONCE, m_Text_NickName->text()))
                             ->SetClickOKButtonAction({this, &NickNamePopup::ChangeNickname});
                       }));
}

void NickNamePopup::ChangeNickname() {
  TarnHandler::doChangeNickname(m_Text_NickName->text())->SetSuccessAction(Bound(this, [this] {
    m_GuestAlertAction();
    HideNoArgument();
  }));
}

}  // namespace Tarn
