#pragma once
#include "ui/SystemBasePopupManager.h"
#include "ui/SystemCheckPopup.h"
#include "ui/SystemTwoButtonCostPopup.h"
#include "ui/SystemTwoButtonCostRewardPopup.h"

namespace Tarn {

// The layer on which every screen asks, confirms and reports with the standard dialogs:
//
//   SystemPopupManager::Inst()
//       ->ShowTwoButtonPopup(UITextEnum::QUEST_GIVEUP_ALERT)
//       ->SetClickOKButtonAction({this, &QuestPage::GiveUp});
//
// Texts are given as they are or by their id.
class SystemPopupManager : public NamedPopupManager<SystemPopupManager, SystemBasePopupManager> {
  SCENE_CLASS(SystemPopupManager, NamedPopupManager<SystemPopupManager, SystemBasePopupManager>)
 public:
  using Label = DialogText;
  static constexpr UITextEnum kOK = UITextEnum::COMMON_OK, kCancel = UITextEnum::COMMON_CANCEL;

  Ref<SystemTitleOneButtonPopup> ShowTitleOneButtonPopup(const Label& title, const Label& text,
                                                         const Label& buttonText = kOK);
  Ref<SystemTitleTwoButtonPopup> ShowTitleTwoButtonPopup(const Label& title, const Label& text,
                                                         const Label& okButtonText = kOK,
                                                         const Label& cancelButtonText = kCancel);
  Ref<SystemTwoButtonPopup> ShowTwoButtonPopup(const Label& text, const Label& okButtonText = kOK,
                                               const Label& cancelButtonText = kCancel);
  Ref<SystemThreeButtonPopup> ShowThreeButtonPopup(const Label& text, const Label& moreButtonText) {
    return ShowThreeButtonPopup(text, kOK, kCancel, moreButtonText);
  }
  Ref<SystemThreeButtonPopup> ShowThreeButtonPopup(const Label& text, const Label& okButtonText,
                                                   const Label& cancelButtonText,
                                                   const Label& moreButtonText);
  // A price in an item or a currency.
  Ref<SystemTwoButtonCostPopup> ShowTwoButtonCostPopup(const Label& text, int32_t idItem,
                                                       int32_t cost,
                                                       const Label& okButtonText = kOK);
  Ref<SystemTwoButtonCostPopup> ShowTwoButtonCostPopup(const Label& text,
                                                       PlayerDataFieldType costType, int32_t cost,
                                                       const Label& okButtonText = kOK);
  // Buys what the town lacks of these resources.
  Ref<SystemTwoButtonCostRewardPopup> ShowTwobuttonCostRewardPopup(
      const Label& text, const ResourceList& resourceList);
  // A box to tick, with an extra button when it has a text. The second form is aligned to the left.
  Ref<SystemCheckPopup> ShowCheckSystemPopup(const Label& text, const Label& checkText,
                                             const Label& centerButtonText = "") {
    return ShowCheckSystemPopup(text, checkText, kOK, kCancel, centerButtonText);
  }
  Ref<SystemCheckPopup> ShowCheckSystemPopup(const Label& text, const Label& checkText,
                                             const Label& okButtonText,
                                             const Label& cancelButtonText,
                                             const Label& centerButtonText);
  Ref<SystemCheckPopup> ShowCheckLeftSystemPopup(const Label& text, const Label& checkText,
                                                 const Label& okButtonText = kOK,
                                                 const Label& cancelButtonText = kCancel,
                                                 const Label& centerButtonText = "");
  // The town was looted; the second one shows who did it.
  Ref<PopupUI> ShowBaseLootingPopup();
  Ref<PopupUI> ShowBaseLootingNPCPopup();

 private:
  Template<SystemTitleOneButtonPopup> m_TitleOneButtonPopupPrefab;
  Template<SystemTitleTwoButtonPopup> m_TitleTwobuttonPopupPrefab;
  Template<SystemTwoButtonPopup> m_TwoButtonPopupPrefab;
  Template<SystemThreeButtonPopup> m_ThreeButtonPopupPrefab;
  Template<SystemTwoButtonCostPopup> m_TwoButtonCostPopupPrefab;
  Template<SystemTwoButtonCostRewardPopup> m_TwoButtonCostRewardPopupPrefab;
  Template<SystemCheckPopup> m_CheckPopupPrefab, m_CheckLeftPopupPrefab;
};

}  // namespace Tarn
