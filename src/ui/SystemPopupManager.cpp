/*
 * Turns each request for a standard dialog into a ShowPopup call on that dialog's template, with
 * the labels already resolved to strings. The order of the values in braces is a contract: the
 * dialog reads them by position, so a change here needs the same change there. Each method returns
 * the dialog, and callers set their actions on it after the show, because a question that replaces
 * another drops the earlier actions while it is being shown.
 */
#include "ui/SystemPopupManager.h"

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(SystemPopupManager,
           FIELDS(m_TitleOneButtonPopupPrefab, m_TitleTwobuttonPopupPrefab, m_TwoButtonPopupPrefab,
                  m_ThreeButtonPopupPrefab, m_TwoButtonCostPopupPrefab,
                  m_TwoButtonCostRewardPopupPrefab, m_CheckPopupPrefab, m_CheckLeftPopupPrefab),
           SET(m_Depth, 20))

Ref<SystemTitleOneButtonPopup> SystemPopupManager::ShowTitleOneButtonPopup(
    const Label& title, const Label& text, const Label& buttonText) {
  return ShowPopup(m_TitleOneButtonPopupPrefab, {title.text, text.text, buttonText.text});
}

Ref<SystemTitleTwoButtonPopup> SystemPopupManager::ShowTitleTwoButtonPopup(
    const Label& title, const Label& text, const Label& okButtonText,
    const Label& cancelButtonText) {
  // The title comes first because this kind has a title text. In kinds without one,
  // SystemPopup::ShowPopup skips the title without using up a value, so there the body leads.
  return ShowPopup(m_TitleTwobuttonPopupPrefab,
                   {title.text, text.text, okButtonText.text, cancelButtonText.text});
}

Ref<SystemTwoButtonPopup> SystemPopupManager::ShowTwoButtonPopup(const Label& text,
                                                                 const Label& okButtonText,
                                                                 const Label& cancelButtonText) {
  return ShowPopup(m_TwoButtonPopupPrefab, {text.text, okButtonText.text, cancelButtonText.text});
}

Ref<SystemThreeButtonPopup> SystemPopupManager::ShowThreeButtonPopup(const Label& text,
                                                                     const Label& okButtonText,
                                                                     const Label& cancelButtonText,
                                                                     const Label& moreButtonText) {
  // This kind asks for at least four values; with fewer, SystemPopup::ShowPopup returns before it
  // sets a single text.
  return ShowPopup(m_ThreeButtonPopupPrefab,
                   {text.text, okButtonText.text, cancelButtonText.text, moreButtonText.text});
}

Ref<SystemTwoButtonCostPopup> SystemPopupManager::ShowTwoButtonCostPopup(
    const Label& text, int32_t idItem, int32_t cost, const Label& okButtonText) {
  // The item id must stay an int32_t and the currency of the next overload a PlayerDataFieldType:
  // the dialog tells them apart by the type it finds in second place.
  return ShowPopup(m_TwoButtonCostPopupPrefab, {text.text, idItem, cost, okButtonText.text});
}

Ref<SystemTwoButtonCostPopup> SystemPopupManager::ShowTwoButtonCostPopup(
    const Label& text, PlayerDataFieldType costType, int32_t cost, const Label& okButtonText) {
  return ShowPopup(m_TwoButtonCostPopupPrefab, {text.text, costType, cost, okButtonText.text});
}

Ref<SystemTwoButtonCostRewardPopup> SystemPopupManager::ShowTwobuttonCostRewardPopup(
    const Label& text, const ResourceList& resourceList) {
  // The dialog reads its third value as a string, so the text id goes through a Label first. The
  // cancel label isn't passed, as the dialog sets it itself.
  return ShowPopup(m_TwoButtonCostRewardPopupPrefab, {text.text, resourceList, Label(kOK).text});
}

Ref<SystemCheckPopup> SystemPopupManager::ShowCheckSystemPopup(const Label& text,
                                                               const Label& checkText,
                                                               const Label& okButtonText,
                                                               const Label& cancelButtonText,
                                                               const Label& centerButtonText) {
  return ShowPopup(m_CheckPopupPrefab, {text.text, checkText.text, okButtonText.text,
                                        cancelButtonText.text, centerButtonText.text});
}

Ref<SystemCheckPopup> SystemPopupManager::ShowCheckLeftSystemPopup(const Label& text,
                                                                   const Label& checkText,
                                                                   const Label& okButtonText,
                                                                   const Label& cancelButtonText,
                                                                   const Label& centerButtonText) {
  // Takes the same values as the form above but has its own template, so the two are separate
  // dialogs.
  return ShowPopup(m_CheckLeftPopupPrefab, {text.text, checkText.text, okButtonText.text,
                                            cancelButtonText.text, centerButtonText.text});
}

Ref<PopupUI> SystemPopupManager::ShowBaseLootingPopup() {
  return ShowPopupByName("BaseLootingPopup");
}
Ref<PopupUI> SystemPopupManager::ShowBaseLootingNPCPopup() {
  // Found by name, so it needs no template field. The caller gets a plain PopupUI without the
  // setters of the standard dialogs.
  return ShowPopupByName("BaseLootingNPCPopup");
}

}  // namespace Tarn
