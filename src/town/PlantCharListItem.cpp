#include "town/PlantCharListItem.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameLabels.h"
#include "data/GameRules.h"
#include "data/SkillTexts.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/BuildingLookup.h"
#include "data/character/CharacterTables.h"
#include "data/character/SkillLookup.h"
#include "data/character/SkillTables.h"
#include "data/items/ItemLookup.h"
#include "data/types/SkillTypes.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "heroes/UICharacterSubPageHandler.h"
#include "records/TarnTarnData.h"
#include "records/TarnTowerData.h"
#include "server/QXRequest.h"
#include "server/TownRequests.h"
#include "ui/QXImage.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(PlantCharListItem, FIELDS(m_IconBaseSpriteSet), IN(m_TouchBtn, m_UsedObj, m_NotiObj),
           IN(m_UsedObj, m_UsedPlantImage), OFF(m_UsedObj, m_NotiObj))
SCENE_DATA(TarnListItem, IN(m_TouchBtn, m_CoolTimeObject), OFF(m_CoolTimeObject),
           LABEL(m_CoolTimeObject, COMMON_BROKEN_COOLTIME))
SCENE_DATA(TowerListItem, IN(m_TouchBtn, m_ConditionLvObj), IN(m_ConditionLvObj, m_ConditionLvText),
           FIELDS(m_PurchaseBtn), IN(m_PurchaseBtn, m_ConditionCost),
           BIND(m_PurchaseBtn, OnClickBtn_Purchase), SET(m_PurchaseBtn.rect, "bottom 40"),
           OFF(m_ConditionLvObj, m_PurchaseBtn), LABEL(m_PurchaseBtn, COMMON_BUY),
           WITH(m_ConditionLvObj, QXImage), SET(m_ConditionLvObj.QXImage.sprite, "IconState_Lock"),
           HEADING(m_ConditionLvText, "needs Hall"))

using Datatable::GetUIText;

void PlantCharListItem::SetUsedPlant(bool isUsed, int32_t idPlant) {
  constexpr int32_t kBeforeFirst = 800;
  m_isUsed = isUsed;
  m_UsedObj->SetActive(isUsed);
  if (!isUsed) return;
  m_UsedPlantImage->SetSprite(
      m_IconBaseSpriteSet->GetSprite(To<SpriteType>(kBeforeFirst + idPlant)));
  SetCaption(*m_UsedPlantImage, Datatable::GetBuildingName(idPlant));
}

// ----- TarnListItem -----

int32_t TarnListItem::GetLevel() const { return m_MyData->level; }
std::string TarnListItem::GetName() const { return m_MyData->name(); }
int32_t TarnListItem::GetID() const { return m_MyData->idTarn; }
bool TarnListItem::isGuildBattleBroken() const { return m_MyData->isGuildBattleBroken(); }
bool TarnListItem::CompareTo(const Ref<TarnListItem>& other) const {
  return TarnTarnData::Sort(m_MyData, other->m_MyData);
}
void TarnListItem::ShowOn(UICharacterSubPageHandler& page) {
  page.SetData(Ref<TarnListItem>(this));
}

void TarnListItem::SetTarnData(const Rec<TarnTarnData>& data) {
  m_MyData = data;
  UpdateControl();
}
Ref<TarnListItem> TarnListItem::SetGuildBattleItem(const Rec<TarnTarnData>& data,
                                                   Action<Ref<CharListItem>> longClick) {
  SetTarnData(data);
  onLongClick = std::move(longClick);
  m_CoolTimeObject->SetActive(isGuildBattleBroken());
  return this;
}
void TarnListItem::UpdateData() { SetTarnData(Store().GetTarnData(GetID())); }
void TarnListItem::UpdateControl() {
  m_CoolTimeObject->SetActive(false);
  onLongClick = {};
  SetData(m_MyData->faceImage(), m_MyData->level, Qualities::Legendary, false, true);
  SetCaption(*faceGraphic(), m_MyData->name());
}
void TarnListItem::CheckNotification() { m_NotiObj->SetActive(m_MyData->isLevelUpNotification()); }

// ----- TowerListItem -----

int32_t TowerListItem::GetLevel() const { return m_MyData->level; }
std::string TowerListItem::GetName() const { return m_MyData->name(); }
int32_t TowerListItem::GetID() const { return m_MyData->idTower; }
bool TowerListItem::CompareTo(const Ref<TowerListItem>& other) const {
  return TarnTowerData::Sort(m_MyData, other->m_MyData);
}
void TowerListItem::ShowOn(UICharacterSubPageHandler& page) {
  page.SetData(Ref<TowerListItem>(this));
}

std::string TowerListItem::GetDesc() const {
  return m_MyActiveSkill ? Util::GetActiveSkillDesc(m_MyActiveSkill, m_MyData->skillLevel()) : "";
}
std::string TowerListItem::GetCooltimeString() const {
  return m_MyActiveSkill && m_MyActiveSkill->UseType == SKILL_USE::COOL
             ? GetUIText(UITextEnum::HERO_SKILL_COOLTIME_COOL, m_MyActiveSkill->CoolTime)
             : "";
}
void TowerListItem::UpdateActiveSkill() {
  m_MyActiveSkill =
      Datatable::dtActiveSkill[Datatable::GetFirstSkillID(m_MyData->idCharData(), false)];
}

void TowerListItem::SetTowerData(const Rec<TarnTowerData>& data) {
  m_MyData = data;
  UpdateActiveSkill();
  UpdateControl();
}
Ref<TowerListItem> TowerListItem::SetGuildBattleItem(const Rec<TarnTowerData>& data,
                                                     Action<Ref<CharListItem>> longClick) {
  SetTowerData(data);
  onLongClick = std::move(longClick);
  return this;
}
// One that has been bought takes the place of the one that was for sale.
void TowerListItem::UpdateData() {
  const auto own = Store().GetTowerData(GetID());
  SetTowerData(own ? own : m_MyData);
}

void TowerListItem::ResetControl() {
  Super::ResetControl();
  m_ConditionLvObj->SetActive(false);
  m_PurchaseBtn->object()->SetActive(false);
}
void TowerListItem::UpdateControl() {
  onLongClick = {};
  const auto row = Datatable::dtTowerData[GetID()];
  const bool isLocked = m_MyData->isLocked;
  SetData(m_MyData->faceImage(), m_MyData->level,
          Util::GetQualityByGrade(std::clamp(row ? row->Grade : 1, 1, 4)), isLocked, true);
  SetCaption(*faceGraphic(), m_MyData->name());
  SetGrayScale(isLocked);
  if (!isLocked || !row) return;
  const bool isHallEnough = PlayerDataStore::PlayerData.HallLv >= row->EnableHallLevel;
  m_PurchaseBtn->object()->SetActive(isHallEnough);
  m_ConditionLvObj->SetActive(!isHallEnough);
  m_ConditionCost->SetEnoughCostType(row->CostItemID, row->CostItemVal);
  Util::SetCommonLevel(*m_ConditionLvText, row->EnableHallLevel, 35);
}
void TowerListItem::CheckNotification() {
  m_NotiObj->SetActive(!m_MyData->isLocked && m_MyData->isLevelUpNotification());
}
Ref<TowerListItem> TowerListItem::SetPurchaseTowerMarker(int32_t marker) {
  m_PurchaseBtn->SetMarker(marker);
  return this;
}

void TowerListItem::OnClickBtn_Purchase() {
  const auto row = Datatable::dtTowerData[GetID()];
  if (!row) return;
  const auto popups = SystemPopupManager::Inst();
  if (m_ConditionCost->IsEnoughCost())
    popups
        ->ShowTwoButtonPopup(GetUIText(UITextEnum::TARNTOWER_PURCHASE_ALERT, row->CostItemVal,
                                       Datatable::GetItemName(row->CostItemID), row->Name()))
        ->SetClickOKButtonAction(Bound(this, [this] { PurchaseTower(0); }));
  else
    popups
        ->ShowTwobuttonCostRewardPopup(
            UITextEnum::PURCHASE_NEEDED_RESOURCE,
            {{m_ConditionCost->GetCostType(), m_ConditionCost->GetCostValue()}})
        ->SetClickOKButtonAction(Bound(this, [this] { PurchaseTower(1); }));
}
void TowerListItem::PurchaseTower(int32_t isCash) {
  TarnHandler::doPurchaseTower(GetID(), isCash)->SetSuccessAction(Bound(this, [this] {
    OnClickBtn_Touch();
    AccountHooks::CheckTrigger(EVENT_TRIGGER::GET_TOWER);
  }));
}

}  // namespace Tarn
