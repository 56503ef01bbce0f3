#include "town/PlantSlotItem.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/PlantLookup.h"
#include "data/types/Constant.h"
#include "engine/SceneData.h"
#include "records/TarnBaseData.h"
#include "records/TarnPlantData.h"
#include "server/ServerTime.h"
#include "town/BasePanel.h"
#include "ui/QXExtensions.h"
#include "ui/QXImage.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(PlantSlotItem,
           FIELDS(m_Btn_Touch, m_Obj_Empty, m_Obj_Add, m_Obj_Lock, m_Obj_Active,
                  m_UpgradeGaugeMask),
           IN(m_Obj_Add, m_Img_AddIcon), IN(m_Obj_Lock, m_Text_LockLevel),
           IN(m_Obj_Active, m_Img_Icon, m_Text_Level, m_Obj_Arrow, m_Obj_Upgrade),
           IN(m_Obj_Upgrade, m_UpgradeTimeText, m_ProgressAnimator, m_CompleteAnimator,
              m_Text_Complete),
           ON(m_Btn_Touch, self), LABEL(m_Obj_Add, BASE_PLANT_SLOT_ADD), LABEL(m_Obj_Arrow, "▲"),
           HEADING(m_Text_LockLevel, "needs Hall"), WITH(m_Obj_Lock, QXImage),
           SET(m_Obj_Lock.QXImage.sprite, "IconState_Lock"),
           ON(m_UpgradeGaugeMask, m_UpgradeTimeText.m_Gauge), BIND(m_Btn_Touch, OnClickBtn_Touch),
           SET(self.rect, "center 140x140"))

using Datatable::GetUIText;

void PlantSlotItem::OnEnabled() {
  m_UpgradeTimeText->timeEndAction = {this, &PlantSlotItem::OnUpgradeCompleteAction};
}
void PlantSlotItem::OnDisabled() { m_UpgradeTimeText->timeEndAction = {}; }

void PlantSlotItem::SetSlot(int32_t idSlot, PlantSlotType slotType) {
  m_idSlot = idSlot;
  m_SlotType = slotType;
  m_Btn_Touch->SetMarker(idSlot + (slotType == PlantSlotType::Production
                                       ? Constant::Marker_PlantProductionSlot
                                       : Constant::Marker_PlantStorageSlot));
}

// ----- faces -----

void PlantSlotItem::ResetControls(Face face) {
  m_Face = face;
  m_Btn_Touch->SetEnabled(face != Face::Empty);
  m_Btn_Touch->RemoveMarker(Constant::Marker_PlantCurrentUpgradeUnit);
  m_Obj_Empty->SetActive(face == Face::Empty);
  m_Obj_Add->SetActive(face == Face::Add);
  m_Obj_Lock->SetActive(face == Face::Lock);
  m_Obj_Active->SetActive(face == Face::Slot);
  m_Obj_Arrow->SetActive(false);
  m_Text_Level->SetText("");
  ShowUpgrade(UpgradeStatus::NORMAL);
}
Ref<Sprite> PlantSlotItem::SlotSprite() const {
  return BasePanel::instance()->GetSprite(m_SlotType == PlantSlotType::Production
                                              ? PlantSpriteType::Production
                                              : PlantSpriteType::Storage,
                                          m_PlantItem->idBuilding());
}

void PlantSlotItem::SetEmptyData(bool isEnableAdd, const Ref<BasePlantItem>& item) {
  m_PlantItem = item;
  ResetControls(isEnableAdd ? Face::Add : Face::Empty);
  if (!isEnableAdd) return;
  m_Img_AddIcon->SetSprite(SlotSprite());
  QXExtensions::SetGrayScale(m_Img_AddIcon, true);
}
void PlantSlotItem::SetLockData(int32_t lockLevel) {
  ResetControls(Face::Lock);
  Util::SetCommonLevel(*m_Text_LockLevel, lockLevel, 35);
}
void PlantSlotItem::SetData(const Ref<BasePlantItem>& item, const TarnPlantProductionData& data) {
  ShowSlot(item, data.level, data.upgradeTime, data.upgradeEndTime());
}
void PlantSlotItem::SetData(const Ref<BasePlantItem>& item, const TarnPlantStorageData& data) {
  ShowSlot(item, data.level, data.upgradeTime, data.upgradeEndTime());
}

void PlantSlotItem::ShowSlot(const Ref<BasePlantItem>& item, int32_t level,
                             int64_t upgradeStartTime, int64_t upgradeEndTime) {
  m_PlantItem = item;
  ResetControls(Face::Slot);
  m_Img_Icon->SetSprite(SlotSprite());
  if (upgradeStartTime <= 0) {
    if (!item->GetPlantData()->isUpgrade())  // in another slot
      item->RemoveMarker(Constant::Marker_PlantCurrentUpgradePlant);
    Util::SetCommonLevel(*m_Text_Level, level, 35);
    return m_Obj_Arrow->SetActive(IsEnableUpgrade(level + 1));
  }
  m_Btn_Touch->AddMarker(Constant::Marker_PlantCurrentUpgradeUnit);
  item->AddMarker(Constant::Marker_PlantCurrentUpgradePlant);
  if (TarnHandler::serverTime() >= upgradeEndTime) return ShowUpgrade(UpgradeStatus::COMPLETE);
  m_UpgradeTimeText->SetServerEndTime(upgradeStartTime, upgradeEndTime);
  ShowUpgrade(UpgradeStatus::UPGRADING);
}
void PlantSlotItem::ShowUpgrade(UpgradeStatus status) {
  const bool isRunning = status == UpgradeStatus::UPGRADING;
  const bool isComplete = status == UpgradeStatus::COMPLETE;
  m_UpgradeStatus = status;
  m_Obj_Upgrade->SetActive(isRunning || isComplete);
  m_UpgradeTimeText->object()->SetActive(isRunning);
  m_ProgressAnimator->SetActive(isRunning);
  m_CompleteAnimator->SetActive(isComplete);
  m_Text_Complete->SetText(GetUIText(UITextEnum::COMMON_COMPLETE));
  m_Text_Complete->object()->SetActive(isComplete);
}

bool PlantSlotItem::IsEnableUpgrade(int32_t nextLevel) const {
  if (!Store().baseData->isEnablePlantUp() || m_PlantItem->GetPlantData()->isUpgrade())
    return false;
  const auto canStart = [](auto next) {
    return next && PlayerDataStore::PlayerData.HallLv >= next->EnableHallLevel &&
           Store().CheckEnoughCostType(next->CostItemID, DatatableExtensions::CostValue(next),
                                       false);
  };
  return m_SlotType == PlantSlotType::Storage
             ? canStart(m_PlantItem->GetDtPlantStorage(nextLevel))
             : canStart(m_PlantItem->GetDtPlantProduction(nextLevel));
}

// ----- touches -----

std::string PlantSlotItem::Explanation() const {
  return Translate(m_SlotType == PlantSlotType::Production
                       ? "Makes material by itself. More of them, and higher ones, make more."
                       : "Keeps what is made until you collect it. Without room the work stops.");
}
void PlantSlotItem::OnClickBtn_Touch() {
  switch (m_Face) {
    case Face::Lock:
      return Say(UITextEnum::COMMON_HALL_LEVEL_LACK);
    case Face::Empty:
      return;
    case Face::Add:
      if (!Store().CheckPlantLastSlot(ToInt(m_PlantItem->idBuilding()), m_SlotType, m_idSlot))
        return Say(UITextEnum::BASE_PLANT_SLOT_NOT_LAST_SLOT_MESSAGE);
      break;
    case Face::Slot:
      break;
  }
  const auto panel = BasePanel::instance();
  if (m_UpgradeStatus == UpgradeStatus::COMPLETE)
    panel->OnClickSlotComplete(m_SlotType, m_idSlot, {});
  else
    panel->OnSelectSlot(m_SlotType, m_idSlot);
}

}  // namespace Tarn
