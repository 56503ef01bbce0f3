#pragma once
#include "ui/PopupUI.h"
#include "ui/QXButton.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"
#include "ui/UICheckBox.h"

namespace Tarn {

class LanguageSettingItem : public QXScrollRectItem {
  SCENE_CLASS(LanguageSettingItem, QXScrollRectItem)
 public:
  const std::string& Language() const { return m_IDLanguage; }
  void SetData(Action<const std::string&> itemAction, const std::string& idLang,
               const std::string& name);
  void SetCheckBoxOn(bool val) { m_CheckBox->SetCheckBoxOn(val); }
  void OnClickItem() { m_ItemAction(m_IDLanguage); }

 private:
  Ref<UICheckBox> m_CheckBox;
  Ref<QXText> m_TextLanguage;
  std::string m_IDLanguage;
  Action<const std::string&> m_ItemAction;
};

// The choice of a language, in which the popup shows itself at once. Whoever opened it keeps the
// choice and starts the app anew.
class LanguageSettingPopup : public PopupUI {
  SCENE_CLASS(LanguageSettingPopup, PopupUI)
 public:
  void Show(const Args& values) override;  // true: on the title, where a choice has to be made
  bool WillHidePopupByBackButtonManager() override { return !m_IsTitleScene; }
  void HidePopupByBackButtonManager() override;

  void SetInitSaveSettingAction(Action<> action) { m_LanguageSettingAction = std::move(action); }
  void OnClickBtnOK();
  void OnClickBtnClose();

 private:
  void ChangeLanguage(const std::string& idLang);
  void LanguageSettingItemCallBack(const std::string& idLang);
  void OnLanguageSettingAction();
  void UpdateUI();

  Template<LanguageSettingItem> m_languageItemPrefab;
  Ref<QXScrollRect> m_scrollRect;
  Ref<QXButton> m_CloseBtn, m_OKBtn;
  Ref<QXText> m_TextTitle, m_TextOKBtn;
  Action<> m_LanguageSettingAction;
  bool m_IsTitleScene = false;
  std::string m_SavedLanguage;
  std::vector<Ref<LanguageSettingItem>> m_ListLanguageItem;
};

}  // namespace Tarn
