#pragma once
#include <string>
#include <vector>

#include "data/Table.h"
#include "framework/Record.h"
#include "town/BaseBuildingItem.h"
#include "town/TownPageTypes.h"
#include "ui/QXImage.h"

namespace Tarn {

struct TarnPlantData;

namespace Datatable {
struct BaseBuilding;
struct PlantProduction;
struct PlantStorage;
}  // namespace Datatable

// A plant among the buildings. A bubble over it tells that its store is full, or that there is
// enough to collect.
class BasePlantItem : public BaseBuildingItem {
  SCENE_CLASS(BasePlantItem, BaseBuildingItem)
 public:
  // An empty record while the plant isn't built.
  Rec<TarnPlantData> GetPlantData() const;
  Row<Datatable::BaseBuilding> GetDtBaseBuilding() const { return m_dtBaseBuilding; }
  RESOURCE GetIDResource() const;
  Row<Datatable::PlantProduction> GetDtPlantProduction(int32_t level) const;
  Row<Datatable::PlantStorage> GetDtPlantStorage(int32_t level) const;
  Row<Datatable::PlantProduction> GetDtPlantProductionLast() const;
  Row<Datatable::PlantStorage> GetDtPlantStorageLast() const;
  int32_t GetCurProduction() const;
  SaveBtnState GetSaveBtnState() const;
  bool IsUnlock() const { return m_bIsUnlock; }
  bool IsEnableGetResource() const { return m_bIsGetResourcePercent; }
  bool IsOpenedAlarm() const { return m_Obj_Alarm->active(); }
  Vector2 GetAnchoredPosition() const { return object()->anchoredPosition(); }

  // With the flag a full store isn't told any more.
  void CloseAlarm(bool isIgnoreStorageFullAlarm);
  void RefreshData();
  void RefreshResource();
  void CheckUpgradeSetWorking();
  void ShowWorkingIcon(int64_t upgradeEndTime);
  void HideWorkingIcon();
  void ShowUpgradeCompleteEffect();
  void AddMarker(int32_t marker) { m_Btn->AddMarker(marker); }
  void RemoveMarker(int32_t marker) { m_Btn->RemoveMarker(marker); }
  // Runs once, as soon as there is something to collect.
  void SetOnEnableGetProduct(Action<> action) { m_OnEnableGetProduct = std::move(action); }

  void UpdateData(PlayerDataFieldType type, const std::string& data) override;
  void OnCreated() override;
  void OnEnabled() override { RefreshData(); }
  void OnDestroyed() override;

 private:
  Routine CheckResource();
  Routine ShowProduction();
  void ShowAlarm(size_t background);

  Ref<SceneObject> m_Obj_Unlock, m_Obj_Alarm;
  std::vector<Ref<Sprite>> m_Sprites_AlarmBg;  // something waits, the store is full
  Ref<QXImage> m_Img_AlarmBg, m_Img_AlarmResource;
  Ref<QXEffectItem> m_UpgradeCompleteEffectItem;
  Row<Datatable::BaseBuilding> m_dtBaseBuilding;
  PlayerDataFieldType m_DataFieldType = PlayerDataFieldType::None;
  bool m_bIsUnlock = false, m_bIsIgnoreStorageFullAlarm = false, m_bIsGetResourcePercent = false;
  Action<> m_OnEnableGetProduct;
};

}  // namespace Tarn
