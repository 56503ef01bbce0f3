/*
 * Lists the built-in languages and lets the player try them: a touch writes the language into the
 * live settings and redraws the popup in it. Closing puts back the language that Show found. OK
 * asks for confirmation, has the texts changed and then runs the action that the opener has set.
 */
#include "shell/LanguageSettingPopup.h"

#include "data/Datatable.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "records/DeviceSaveManager.h"
#include "server/BootChain.h"
#include "shell/BuiltInTextAdder.h"
#include "shell/PlatformManager.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(LanguageSettingItem, FIELDS(m_CheckBox, m_TextLanguage), HANDLERS(OnClickItem),
           UNDER(OnClickItem, *))
SCENE_DATA(LanguageSettingPopup,
           FIELDS(m_TextTitle, m_scrollRect, m_languageItemPrefab, m_OKBtn, m_CloseBtn),
           IN(m_OKBtn, m_TextOKBtn), BIND(m_OKBtn, OnClickBtnOK), BIND(m_CloseBtn, OnClickBtnClose),
           LABEL(m_CloseBtn, COMMON_CLOSE))

// ----- LanguageSettingItem -----

void LanguageSettingItem::SetData(Action<const std::string&> itemAction, const std::string& idLang,
                                  const std::string& name) {
  m_ItemAction = std::move(itemAction);
  m_IDLanguage = idLang;
  m_TextLanguage->SetText(name);
}

// ----- LanguageSettingPopup -----

void LanguageSettingPopup::Show(const Args& values) {
  Super::Show(values);
  m_IsTitleScene = !values.empty() && values[0].As<bool>();
  // Noted before a touch can change the setting; both ways of closing return to it.
  m_SavedLanguage = DeviceSaveManager::Inst()->GetLanguage();
  // Show may run again on the same popup, so the old handles go before the list is filled anew.
  m_ListLanguageItem.clear();
  m_scrollRect->Clear();
  for (auto& [code, name] : BuiltInTextAdder::builtinLangCode()) {
    auto item = m_scrollRect->GetReuseItem(m_languageItemPrefab);
    item->SetData({this, &LanguageSettingPopup::LanguageSettingItemCallBack}, code, name);
    m_ListLanguageItem.push_back(item);
  }
  UpdateUI();
  CompleteShowAnimation();
}
void LanguageSettingPopup::UpdateUI() {
  const std::string& chosen = DeviceSaveManager::Inst()->gameSettingData->currentLanguage;
  // If the current language is none of those listed, no box is ticked and the OK button stays
  // hidden.
  bool isAnyChosen = false;
  for (auto& item : m_ListLanguageItem) {
    const bool isChosen = item->Language() == chosen;
    item->SetCheckBoxOn(isChosen);
    isAnyChosen |= isChosen;
  }
  m_TextTitle->SetText(Datatable::GetUIText(UITextEnum::BUILTIN_SETTING_LANGUAGE));
  m_TextOKBtn->SetText(Datatable::GetUIText(UITextEnum::COMMON_OK));
  // On the title there is no way out without a choice; the back button is refused there as well.
  m_CloseBtn->object()->SetActive(!m_IsTitleScene);
  m_OKBtn->object()->SetActive(isAnyChosen);
}

void LanguageSettingPopup::ChangeLanguage(const std::string& idLang) {
  // A reference, so the assignment below changes the live setting itself.
  std::string& current = DeviceSaveManager::Inst()->gameSettingData->currentLanguage;
  if (current == idLang) return;
  current = idLang;
  // Must follow the assignment and precede UpdateUI, which reads the texts again.
  BuiltInTextAdder::AddBuiltInString();
}
void LanguageSettingPopup::LanguageSettingItemCallBack(const std::string& idLang) {
  ChangeLanguage(idLang);
  UpdateUI();
}

void LanguageSettingPopup::OnClickBtnClose() {
  ChangeLanguage(m_SavedLanguage);
  HideNoArgument();
}
void LanguageSettingPopup::HidePopupByBackButtonManager() {
  // The back button doesn't pass through OnClickBtnClose, so the trial has to be undone here too.
  ChangeLanguage(m_SavedLanguage);
  Super::HidePopupByBackButtonManager();
}

void LanguageSettingPopup::OnClickBtnOK() {
  const std::string& chosen = DeviceSaveManager::Inst()->gameSettingData->currentLanguage;
  // With nothing changed there is nothing to confirm. On the title even the language already set
  // goes on, because the choice itself is what's needed.
  if (!m_IsTitleScene && chosen == m_SavedLanguage) return HideNoArgument();
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(UITextEnum::BUILTIN_LANG_CHANGE)
      ->SetHarmless()
      ->SetClickOKButtonAction({this, &LanguageSettingPopup::OnLanguageSettingAction});
}
void LanguageSettingPopup::OnLanguageSettingAction() {
  PlatformManager::Inst()->BlockByCairn(true);  // the texts may have to be fetched
  // The popup may be gone when the answer comes, so it is held by a Ref and tested. The block is
  // lifted before that test, or it would stay.
  ZU::Global::ChangeLanguage([self = Ref<LanguageSettingPopup>(this)] {
    PlatformManager::Inst()->BlockByCairn(false);
    if (!self) return;
    // The action may start the app anew and take the popup with it, hence the second test after
    // it.
    self->m_LanguageSettingAction();
    if (self) self->HideNoArgument();
  });
}

}  // namespace Tarn
