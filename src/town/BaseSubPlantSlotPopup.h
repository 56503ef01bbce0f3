/*
 * Declares the popup for a single slot, with the small structs that its drawing steps hand to each
 * other. State is how the slot stands now, Next is the price and time of the level to come, and
 * Line groups the text and gauges of one value. The panel, plant, slot type and index are set by
 * Show, while the fields from m_isProcessing down come from the last redraw or its countdown and
 * are what the button handlers rely on.
 */
#pragma once
#include "engine/Layout.h"
#include "town/BasePlantItem.h"
#include "ui/PopupUI.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXGauge.h"
#include "ui/SpriteSet.h"
#include "ui/TimeTextLinker.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

class BasePanel;

// Builds a slot of a plant or raises it. Opened with the BasePanel, the BasePlantItem, the
// PlantSlotType and the slot's index.
class BaseSubPlantSlotPopup : public PopupUI {
  SCENE_CLASS(BaseSubPlantSlotPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void UpdateUI();
  // Reads the plant's data on each call and gives 0 for a missing slot. Show must have set the
  // plant before.
  int64_t GetUpgradeEndTime(PlantSlotType slotType, int32_t slotIndex) const;
  void OnClickBtn_Ok();
  void OnClickBtn_Max();
  void OnClickBtn_Close() { HideNoArgument(); }
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  struct State {
    int32_t level = 0;
    // An upgradeTime above 0 marks an upgrade under way; upgradeEndTime is what gets compared with
    // the server's clock.
    int64_t upgradeTime = 0, upgradeEndTime = 0;
  };
  State GetState(PlantSlotType slotType, int32_t slotIndex) const;
  // What the next level asks for.
  struct Next {
    int32_t cost = 0, buildTime = 0;
  };
  template <class R>
  Next ReadNext(const R& next);
  Next ShowStorage(int32_t level);
  Next ShowProduction(int32_t level);
  struct Line {
    Ref<QXText> text;
    Ref<QXGauge> cur, next;
  };
  void ShowLine(const Line& line, UITextEnum label, int32_t now, int32_t gain) const;
  void ShowGauges(const Line& line, float now, float next) const;
  void ShowLevel(int32_t level);
  void ShowCost(int32_t level, int32_t cost);
  Routine CheckInstantlyCompleteUpgrade(int32_t buildTime);

  void RefuseUpgrade() const;
  void CompleteInstantly();
  void DoUpgrade(int32_t isCash);
  void DoUpgradeResult();
  void OnCompleteUpgradeResult();
  void OnUpgraded();

  Ref<QXText> m_Text_Title, m_Text_SlotName;
  Ref<QXImage> m_Img_SlotIcon;
  Ref<SceneObject> m_Obj_After;
  Ref<QXText> m_Text_Lv, m_Text_NextLv;
  Ref<QXButton> m_UpgradeButton, m_MaxLevelButton;
  Ref<QXImage> m_Img_Icon01;
  Ref<QXGauge> m_Gauge01_Cur, m_Gauge01_Next;
  Ref<QXText> m_Text_Gauge01;
  Ref<SceneObject> m_Obj_02;  // a second line, for production
  Ref<QXImage> m_Img_Icon02;
  Ref<QXGauge> m_Gauge02_Cur, m_Gauge02_Next;
  Ref<QXText> m_Text_Gauge02;
  Ref<UICostButtonLinker> m_Cost;
  Ref<QXText> m_Text_UpgradeBtn;
  Ref<SceneObject> m_Obj_ConfirmBtn, m_Obj_CostBtn;
  Ref<SceneObject> m_Obj_Upgrade;
  Ref<TimeTextLinker> m_UpgradeTimeText;
  float m_MinGaugeValue = 0.15f;  // less isn't seen
  Ref<QXText> m_Text_NextLevel;
  Ref<LayoutGroup> m_LevelTextLayoutGroup;
  Ref<QXEffectGenerator> m_CompleteEffect;
  Ref<QXImage> m_CostButtonImage;
  Shared<SpriteSet> m_ButtonSpriteSet;

  Ref<BasePanel> m_BasePanelHandler;
  Ref<BasePlantItem> m_SelectedItem;
  PlantSlotType m_SlotType = PlantSlotType::Production;
  int32_t m_SlotIndex = 0;
  bool m_isProcessing = false;
  int64_t m_UpgradeEndTime = 0;
  bool m_IsMaxLevel = false;
  bool m_IsFreeInstantlyComplete = false;
  // Stays at 1 when there is no next level.
  int32_t m_EnableHallLevel = 1;
  // Written by each tick of the countdown, so it has a meaning only while an upgrade runs.
  int32_t m_InstantlyCompleteCost = 0;  // cash
  int32_t m_BuildCostItemID = 0;
};

}  // namespace Tarn
