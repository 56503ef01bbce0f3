/*
 * Fills one info item with a core and passes what the player does there back to the screen that
 * opened the popup. Show drops the item's callbacks before it fills the item, so a screen chains
 * its setters after the show, not before. While the popup is enabled it also listens to the
 * inventory, so a change to the core on display is drawn at once.
 */
#include "cores/CoreInfoPopup.h"

#include "account/AccountDataStore.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(CoreInfoPopup,
           FIELDS(m_RootRectTransform, m_IsLeft, m_InfoItemPrefab, m_MoveButtonsObject),
           IN(m_MoveButtonsObject, OnClickPreviousButton, OnClickNextButton),
           SET(m_IsUseDefaultBackground, false), LABEL(OnClickPreviousButton, "Previous"),
           LABEL(OnClickNextButton, "Next"))

void CoreInfoPopup::OnEnabled() {
  AccountDataStore::instance()->core->inventory.updateDelegate.Add(this,
                                                                   &CoreInfoPopup::UpdateCoreInfo);
}
void CoreInfoPopup::OnDisabled() {
  // The store may be gone by now, and then there is nothing to unsubscribe from.
  if (const auto store = AccountDataStore::instance())
    store->core->inventory.updateDelegate.Remove(this, &CoreInfoPopup::UpdateCoreInfo);
}
void CoreInfoPopup::UpdateCoreInfo(int32_t key, Rec<TarnCoreData> /*data*/) {
  // Changes to other cores are ignored, as are those that come before the item exists or has a
  // core.
  if (m_CoreInfoItem && m_CoreInfoItem->Core() && m_CoreInfoItem->Core()->idCore == key)
    m_CoreInfoItem->UpdateCoreData();
}

CoreInfoPopup::View CoreInfoPopup::Item() {
  return Util::MakeItem(m_InfoItemPrefab, m_RootRectTransform, m_CoreInfoItem);
}

void CoreInfoPopup::Show(const Args& values) {
  Super::Show(values);
  m_OnChangeEvoElement = {};
  Item()->SetOnClickEquipOnButton({})->SetOnChangeInfo({})->SetOnChangeEvoElement(
      {this, &CoreInfoPopup::OnChangeEvoElement});
  ShowPopup(values.at(0).As<CoreInfoOptions>());
  CompleteShowAnimation();
}
// Each fill hides the arrows. SetOnClickMoveButton therefore has to follow it, and MoveCoreUpdate
// turns them on again afterwards.
void CoreInfoPopup::ShowPopup(const CoreInfoOptions& options) {
  Item()->SetData(options)->SetOnClickHideButton({this, &CoreInfoPopup::HideNoArgument});
  m_MoveButtonsObject->SetActive(false);
}
void CoreInfoPopup::MoveCoreUpdate(const CoreInfoOptions& options) {
  ShowPopup(options);
  m_MoveButtonsObject->SetActive(true);
}
Ref<CoreInfoPopup> CoreInfoPopup::SetOnClickEquipOnButton(Action<View> onClick) {
  Item()->SetOnClickEquipOnButton(std::move(onClick));
  return this;
}
Ref<CoreInfoPopup> CoreInfoPopup::SetOnChangeInfo(Action<int32_t> onChange) {
  Item()->SetOnChangeInfo(std::move(onChange));
  return this;
}
Ref<CoreInfoPopup> CoreInfoPopup::SetOnChangeEvoElement(Action<int32_t> onChange) {
  m_OnChangeEvoElement = std::move(onChange);
  return this;
}
void CoreInfoPopup::OnChangeEvoElement(int32_t idCore) {
  // Hiding comes first, so that whatever the screen opens in answer isn't hidden by this call.
  HideNoArgument();
  m_OnChangeEvoElement(idCore);
}
Ref<CoreInfoPopup> CoreInfoPopup::SetOnClickMoveButton(Action<bool> onClick) {
  m_MoveButtonsObject->SetActive(true);
  m_OnClickOnClickMoveButton = std::move(onClick);
  return this;
}
void CoreInfoPopup::Move(bool isNext) {
  // The screen is told first: if it answers with MoveCoreUpdate, the new core is in place before
  // the animation starts.
  m_OnClickOnClickMoveButton(isNext);
  Item()->PlayChangeAnimation();
}

}  // namespace Tarn
