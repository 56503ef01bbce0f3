#pragma once
#include "town/BasePlantItem.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/QXGauge.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

struct TarnPlantProductionData;
struct TarnPlantStorageData;

// A slot of a plant: built, to be added, or locked.
class PlantSlotItem : public Component, public Explained {
  SCENE_CLASS(PlantSlotItem, Component)
 public:
  void SetSlot(int32_t idSlot, PlantSlotType slotType);
  void SetData(const Ref<BasePlantItem>& item, const TarnPlantProductionData& data);
  void SetData(const Ref<BasePlantItem>& item, const TarnPlantStorageData& data);
  void SetEmptyData(bool isEnableAdd, const Ref<BasePlantItem>& item);
  void SetLockData(int32_t lockLevel);
  void OnClickBtn_Touch();
  std::string Explanation() const override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  enum class Face { Empty, Add, Lock, Slot };
  void ResetControls(Face face);
  Ref<Sprite> SlotSprite() const;
  void ShowSlot(const Ref<BasePlantItem>& item, int32_t level, int64_t upgradeStartTime,
                int64_t upgradeEndTime);
  void ShowUpgrade(UpgradeStatus status);
  bool IsEnableUpgrade(int32_t nextLevel) const;
  void OnUpgradeCompleteAction() { ShowUpgrade(UpgradeStatus::COMPLETE); }

  Ref<SceneObject> m_Obj_Empty, m_Obj_Add, m_Obj_Lock, m_Obj_Active;
  Ref<QXImage> m_Img_AddIcon, m_Img_Icon;
  Ref<QXText> m_Text_Level, m_Text_Complete, m_Text_LockLevel;
  Ref<QXButton> m_Btn_Touch;
  Ref<SceneObject> m_Obj_Arrow;  // it could be upgraded now
  Ref<SceneObject> m_Obj_Upgrade;
  Ref<QXGauge> m_UpgradeGaugeMask;
  Ref<TimeTextLinker> m_UpgradeTimeText;
  Ref<SceneObject> m_ProgressAnimator, m_CompleteAnimator;

  Face m_Face = Face::Empty;
  int32_t m_idSlot = 0;
  PlantSlotType m_SlotType = PlantSlotType::Production;
  Ref<BasePlantItem> m_PlantItem;
  UpgradeStatus m_UpgradeStatus = UpgradeStatus::NORMAL;
};

}  // namespace Tarn
