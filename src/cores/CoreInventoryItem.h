#pragma once
#include "engine/Template.h"
#include "framework/Record.h"
#include "ui/PopupUI.h"
#include "ui/QXButton.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXText.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

struct TarnCoreData;

// Sells room for cores: one or more levels of the inventory at once.
class CoreInventoryExtendPopup : public PopupUI {
  SCENE_CLASS(CoreInventoryExtendPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void OnClickMinusButton();
  void OnClickPlusButton();
  void OnClickMaxButton();
  void OnClickExtendButton();
  void OnClickCloseButton() { HideNoArgument(); }

 private:
  void SetTarget(int32_t level);
  int32_t CalcExtendCost() const;
  void OnExtended();

  Ref<UICostButtonLinker> m_CostButtonLinker;
  Ref<QXText> m_ExtendInventoryText;
  int32_t m_ExtendCost = 0;
  int32_t m_CurrentInventoryLevel = 0, m_TargetInventoryLevel = 0;
};

// How many cores there are and may be, with the way to more room.
class CoreInventoryItem : public Component {
  SCENE_CLASS(CoreInventoryItem, Component)
 public:
  void InitUI();
  void OnClickInventoryUpButton();

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void OnUpdate(int32_t key, Rec<TarnCoreData> data);

  Ref<QXText> m_CountText;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
  Ref<QXButton> m_UpButton;
  Ref<SceneObject> m_InventoryExtendNotiObject;
  Template<CoreInventoryExtendPopup> m_CoreInventoryExtendPopupPrefab;
  bool m_IsEnableInventoryExtend = false;
};

}  // namespace Tarn
