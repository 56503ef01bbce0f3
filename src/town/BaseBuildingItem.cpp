/*
 * Keeps a building of the town in step with the player's progress. The item registers for the
 * player data that can unlock it, and each change leads through UpdateData to UpdateUI, which
 * works out the lock afresh. The result stays in m_IsUnlock, which the touch check and the
 * explanation read without working it out again. Until the first UpdateUI the building therefore
 * counts as locked.
 */
#include "town/BaseBuildingItem.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/BuildingLookup.h"
#include "engine/SceneData.h"
#include "records/TarnHallData.h"
#include "ui/QXImage.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(BaseBuildingItem,
           FIELDS(m_IDBuilding, m_Btn, m_ShowSelectEffectItem, m_NameText, m_OpenedEffect,
                  m_LockObject, m_StateText),
           IN(m_LockObject, m_EnableLvText), ON(m_Btn, self),
           KIND(m_ShowSelectEffectItem, QXAnimationItem),
           OFF(m_ShowSelectEffectItem, m_OpenedEffect), WITH(m_LockObject, QXImage),
           SET(m_LockObject.QXImage.sprite, "IconState_Lock"),
           WITH(m_NameText, UIBuildingNameSetter), HEADING(m_EnableLvText, "needs Hall"))
SCENE_DATA(UIBuildingNameSetter, FIELDS(m_IDBuilding))

PlayerDataFieldType BaseBuildingItem::GetPlayerDataFieldType() const {
  // Buildings without a case of their own follow the hall's level.
  switch (m_IDBuilding) {
    case BUILDING::HALL:
      return PlayerDataFieldType::PlayerLv;
    case BUILDING::GUILD_BASE:
      return PlayerDataFieldType::GuildMembership;
    default:
      return PlayerDataFieldType::HallLv;
  }
}

void BaseBuildingItem::OnFirstFrame() {
  // The button asks CheckRunEnable before it acts, so a locked building stops the touch there.
  m_Btn->isCheckRunEnableFunc.Add({this, &BaseBuildingItem::CheckRunEnable});
  PlayerDataStore::RegistCallback(GetPlayerDataFieldType(), this);
  // The gate shows the player's guild, but the hall opens it. The hall shows its own level.
  if (m_IDBuilding == BUILDING::GUILD_BASE || m_IDBuilding == BUILDING::HALL)
    PlayerDataStore::RegistCallback(PlayerDataFieldType::HallLv, this);
  m_EnableLvText->SetText(Datatable::GetUnlockBuildingLevelString(ToInt(m_IDBuilding)));
}
void BaseBuildingItem::OnDestroyed() {
  // The store was given this item itself, so it must be taken out before the item is gone. The
  // second call undoes the extra registration that the gate and the hall made for HallLv.
  PlayerDataStore::UnregistCallback(GetPlayerDataFieldType(), this);
  PlayerDataStore::UnregistCallback(PlayerDataFieldType::HallLv, this);
}

void BaseBuildingItem::CheckUnlock() {
  m_IsUnlock = Datatable::IsUnlockBuilding(ToInt(m_IDBuilding));
  // The effect is optional. It needs the gate, an open lock and membership in a guild, all three.
  if (m_OpenedEffect)
    m_OpenedEffect->SetActive(m_IDBuilding == BUILDING::GUILD_BASE && m_IsUnlock &&
                              AccountDataStore::instance()->IsOnGuildMembership());
}
void BaseBuildingItem::UpdateUI() {
  CheckUnlock();
  m_LockObject->SetActive(!m_IsUnlock);
  // Other buildings keep their state text, which may be filled elsewhere.
  if (m_IDBuilding == BUILDING::HALL)
    m_StateText->SetText(Datatable::GetUIText(UITextEnum::COMMON_LEVEL_NOSIZE,
                                              AccountDataStore::instance()->hall->level));
}
std::string BaseBuildingItem::Explanation() const {
  const int32_t id = ToInt(m_IDBuilding);
  return Datatable::GetBuildingDesc(id) +
         (m_IsUnlock ? "" : "\n" + Datatable::GetUnlockBuildingLevelTouchString(id));
}
// Not a plain question: asking about a locked building also shows the message that says what opens
// it.
bool BaseBuildingItem::CheckRunEnable() {
  if (!m_IsUnlock)
    AccountHooks::ShowMessage(Datatable::GetUnlockBuildingLevelTouchString(ToInt(m_IDBuilding)));
  return m_IsUnlock;
}

void UIBuildingNameSetter::OnFirstFrame() {
  if (auto text = object()->Get<Text>())
    text->SetText(Datatable::GetBuildingName(ToInt(m_IDBuilding)));
}

}  // namespace Tarn
