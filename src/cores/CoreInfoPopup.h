#pragma once
#include "cores/CoreInfoForPopupItem.h"
#include "ui/PopupUI.h"

namespace Tarn {

// A core beside the screen that opened it, to the left or to the right; with arrows when the screen
// has neighbours to show. What the screen chains on it holds until the next show.
//   {CoreInfoOptions}
class CoreInfoPopup : public PopupUI {
  SCENE_CLASS(CoreInfoPopup, PopupUI)
 public:
  using View = CoreInfoForPopupItem::View;

  void Show(const Args& values) override;
  void ShowPopup(const CoreInfoOptions& options);
  void MoveCoreUpdate(const CoreInfoOptions& options);  // another core, in the open popup

  Ref<CoreInfoPopup> SetOnClickEquipOnButton(Action<View> onClick);
  Ref<CoreInfoPopup> SetOnChangeInfo(Action<int32_t> onChange);
  // The account has evolution elements in place of the core, and the popup has closed.
  Ref<CoreInfoPopup> SetOnChangeEvoElement(Action<int32_t /*idCore*/> onChange);
  Ref<CoreInfoPopup> SetOnClickMoveButton(Action<bool /*isNext*/> onClick);
  void UpdateIDSlotEquipCore(int32_t idSlotEquipCore) {
    Item()->UpdateIdEquipedCore(idSlotEquipCore);
  }
  void SetWeightCombatPoint(int32_t point) { Item()->SetWeightCombatPoint(point); }

  void OnClickPreviousButton() { Move(false); }
  void OnClickNextButton() { Move(true); }
  void UpdateCoreInfo(int32_t key, Rec<TarnCoreData> data);

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  View Item();  // made when it is first needed
  void Move(bool isNext);
  void OnChangeEvoElement(int32_t idCore);

  Ref<SceneObject> m_RootRectTransform;
  bool m_IsLeft = false;
  Template<CoreInfoForPopupItem> m_InfoItemPrefab;
  Ref<SceneObject> m_MoveButtonsObject;
  View m_CoreInfoItem;
  Action<bool> m_OnClickOnClickMoveButton;
  Action<int32_t> m_OnChangeEvoElement;
};

}  // namespace Tarn
