/*
 * Declares the popup that shows a plant's production, storage and slots. Its owner opens it with
 * Show, gives it the save action, and then calls RefreshData when the numbers change or InitData
 * to switch to another plant. Both of these do nothing while the popup is not shown.
 */
#pragma once
#include <vector>

#include "town/TownPageTypes.h"
#include "ui/PopupUI.h"
#include "ui/QXGauge.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

class BasePanel;
class BasePlantItem;
class PlantSlotItem;

// A plant from inside: what it makes and stores, and its slots. Opened with the BasePanel and the
// BasePlantItem.
class BaseSubPlantPopup : public PopupUI {
  SCENE_CLASS(BaseSubPlantPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  Ref<BaseSubPlantPopup> SetOnClickBtn_PlantSave(Action<> action);
  void RefreshData();
  void InitData(const Ref<BasePlantItem>& item);  // another plant
  void UpdateControls();
  void SetSaveBtnState(SaveBtnState state);
  // The button's state is not tested here, so the action has to judge for itself whether there is
  // something to save.
  void OnClickBtn_PlantSave() { m_ClickBtnPlantSaveAction(); }
  void OnClickBtn_Close() { HideNoArgument(); }

 private:
  static constexpr float SLOT_START_X = -230, SLOT_START_Y = -110, SLOT_INTERVAL = 160;
  // The total counts one list, so the popup holds twelve cells: two rows of three for production
  // and the same for storage.
  static constexpr int32_t SLOT_COUNT_IN_ROW = 3, TOTAL_SLOT_COUNT = 6;
  using Cells = std::vector<Ref<PlantSlotItem>>;

  void MakeSlots();
  template <class Slots>
  void ShowSlots(const Cells& cells, const Slots& slots, bool isProduction);
  void ShowAmount(const Ref<QXText>& text, const Ref<QXGauge>& gauge, int32_t amount,
                  int32_t capacity);
  Routine CheckResource();

  Ref<QXText> m_Text_PlantName;
  Ref<QXImage> m_Img_Production;
  Ref<QXGauge> m_ProductionGauge;
  Ref<QXText> m_Text_ProductionAmount, m_Text_ProductionPower;
  Ref<QXImage> m_Img_Storage;
  Ref<QXGauge> m_StorageGauge;
  Ref<QXText> m_Text_StorageAmount;
  Ref<SceneObject> m_Tr_ProductSlotParent, m_Tr_StorageSlotParent;
  Template<PlantSlotItem> m_ProductionSlotPrefab, m_StorageSlotPrefab;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup_Save;
  Ref<QXButton> m_Btn_Save;
  Ref<QXImage> m_Img_SaveIcon;
  Ref<SceneObject> m_Obj_SaveBtnEffect;
  Shared<SpriteSet> m_GlobalButtonSpriteSet;

  // MakeSlots fills both, and a cell's position in its list is the slot's index in the plant's
  // data.
  Cells m_ProductList, m_StorageList;
  Action<> m_ClickBtnPlantSaveAction;
  // Null until Show or InitData sets it; UpdateControls draws nothing before that.
  Ref<BasePlantItem> m_SlotItem;
  // The state drawn last, kept to skip needless redraws.
  SaveBtnState m_SaveBtnState = SaveBtnState::None;
};

}  // namespace Tarn
