/*
 * Runs the guild's map and the buildings on it. A building works out its own lock, name and level
 * from the data tables and the account, and does so again when it is enabled or the guild hall
 * level changes. A tap passes the building's check, goes to the map, and there waits for fresh
 * guild data before a panel opens. Players who are no longer in a guild get a popup that leads to
 * the lobby instead.
 */
#include "guild/GuildBaseWorldMapHandler.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "account/PlayerDataField.h"
#include "data/base_guild_pvp/GuildLookup.h"
#include "data/types/Constant.h"
#include "engine/SceneData.h"
#include "server/GuildRequests.h"
#include "server/QXRequest.h"
#include "shell/BaseOperatorUnit.h"
#include "shop/GlobalSystemRewardMsgHandler.h"
#include "ui/PanelManager.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {

// The seven entries of m_Buildings below get the ids 1 to 7 in order, so entry 0 is building 1.
SCENE_DATA(GuildBaseBuildingItem,
           FIELDS(m_IdGuildBuilding, m_Button, m_NameText, m_LevelText, m_LockObject),
           IN(m_LockObject, m_UnlockLevelText), UNDER(m_Button, *), WITH(m_LockObject, QXImage),
           SET(m_LockObject.QXImage.sprite, "IconState_Lock"), BIND(m_Button, OnClickBuilding))
SCENE_DATA(GuildBaseWorldMapHandler, FIELDS(m_ScrollImage, m_MapSpriteSet),
           IN(m_ScrollImage, m_ImageWorldMap01, m_ImageWorldMap02, m_BuildingParent),
           IN(m_BuildingParent, m_Buildings), SET(m_Buildings, 7),
           SET(m_Buildings[0].m_IdGuildBuilding, 1), SET(m_Buildings[1].m_IdGuildBuilding, 2),
           SET(m_Buildings[2].m_IdGuildBuilding, 3), SET(m_Buildings[3].m_IdGuildBuilding, 4),
           SET(m_Buildings[4].m_IdGuildBuilding, 5), SET(m_Buildings[5].m_IdGuildBuilding, 6),
           SET(m_Buildings[6].m_IdGuildBuilding, 7))

// ----- buildings -----

void GuildBaseBuildingItem::OnFirstFrame() {
  UpdateUI();
  // Added only for a building that starts locked. It stays attached after an unlock, which is
  // harmless because the check then returns true at once.
  if (!m_IsUnlock)
    m_Button->isCheckRunEnableFunc.Add({this, &GuildBaseBuildingItem::OnCheckButtonRunEnable});
  // The hall level decides what is unlocked, so its changes arrive through UpdateData. OnDestroyed
  // has to undo this registration.
  PlayerDataStore::RegistCallback(PlayerDataFieldType::GuildHallLv, this);
}
void GuildBaseBuildingItem::OnDestroyed() {
  PlayerDataStore::UnregistCallback(PlayerDataFieldType::GuildHallLv, this);
}

void GuildBaseBuildingItem::UpdateUI() {
  m_IsUnlock = Datatable::IsUnlockGuildBuilding(m_IdGuildBuilding);
  // The lock object and its level text may be absent, unlike the name and level texts, which are
  // used without a test.
  if (m_LockObject) m_LockObject->SetActive(!m_IsUnlock);
  SetText();
}
void GuildBaseBuildingItem::SetText() {
  const auto row = Datatable::dtGuildBuilding[m_IdGuildBuilding];
  if (m_UnlockLevelText)
    m_UnlockLevelText->SetText(row ? Datatable::GetUnlockGuildBuildingLevelString(m_IdGuildBuilding)
                                   : "");
  m_NameText->SetText(row ? row->Name() : "");
  const int32_t level =
      AccountDataStore::instance()->GetGuildBuildingLevel(ToInt(m_IdGuildBuilding));
  // Level 0 is shown as nothing rather than as a number.
  m_LevelText->SetText(level > 0 ? std::to_string(level) : "");
}
bool GuildBaseBuildingItem::OnCheckButtonRunEnable() {
  const auto row = Datatable::dtGuildBuilding[m_IdGuildBuilding];
  // True lets the tap go on. Buildings whose required hall level reaches the coming-soon mark pass
  // too, without a message about a level to reach; Open answers ids that have no panel.
  if (m_IsUnlock || !row || row->EnableHallLv >= Constant::GuildBuildingComingSoonLv) return true;
  GlobalSystemRewardMsgHandler::instance()->ShowMessage(
      Datatable::GetUnlockGuildBuildingLevelTouchString(m_IdGuildBuilding));
  return false;
}
std::string GuildBaseBuildingItem::Explanation() const {
  const auto row = Datatable::dtGuildBuilding[m_IdGuildBuilding];
  return row ? row->Desc() : "";
}
void GuildBaseBuildingItem::OnClickBuilding() {
  GuildBaseWorldMapHandler::inst()->OnClickTypeButton(this);
}

// ----- the map -----

static Ref<GuildBaseWorldMapHandler> s_Inst;
Ref<GuildBaseWorldMapHandler> GuildBaseWorldMapHandler::inst() { return s_Inst; }
// inst() is empty until this has run, and a map created later takes the place of the former.
void GuildBaseWorldMapHandler::OnCreated() { s_Inst = this; }

// Swaps both halves of the picture and hides the buildings while blurred. Showing them again
// enables them, which refreshes their state.
void GuildBaseWorldMapHandler::SetBlur(bool val) {
  using enum SpriteType;
  const auto show = [this](const Ref<QXImage>& image, SpriteType type) {
    image->SetSprite(m_MapSpriteSet->GetSprite(type));
  };
  show(m_ImageWorldMap01, val ? Guild_World_Map_Blur_1 : Guild_World_Map_1);
  show(m_ImageWorldMap02, val ? Guild_World_Map_Blur_2 : Guild_World_Map_2);
  m_BuildingParent->SetActive(!val);
}

void GuildBaseWorldMapHandler::OnClickTypeButton(const Ref<GuildBaseBuildingItem>& item) {
  // Membership is judged only after the reply, as it may have changed since the last data. The id
  // is copied because the answer comes later than the tap.
  TarnHandler::doGetGuildData()->SetSuccessAction(Bound(this, [this, id = item->id()] {
    if (AccountDataStore::instance()->IsOnGuildMembership()) return Open(id);
    SystemPopupManager::Inst()
        ->ShowOneButtonPopup(UITextEnum::GUILD_NON_SIGNUP_MESSAGE)
        ->SetClickButtonAction(Free(
            [] { BaseOperatorUnit::instance()->LoadLevel_Async(PlaySceneType::Lobby, false); }));
  }));
}
// The three storages share one panel and are told apart by the id passed to it.
void GuildBaseWorldMapHandler::Open(GUILD_BUILDING id) {
  const auto panels = PanelManager::inst();
  switch (id) {
    case GUILD_BUILDING::GUILD_HALL:
      return panels->PushPanel(PanelType::GuildHall);
    case GUILD_BUILDING::STORAGE_DARK:
    case GUILD_BUILDING::STORAGE_LUMBER:
    case GUILD_BUILDING::STORAGE_CUBIC:
      return panels->PushPanel(PanelType::GuildStorage, false, {id});
    case GUILD_BUILDING::GUILD_SHOP:
      return panels->PushPanel(PanelType::GuildShop);
    case GUILD_BUILDING::GUILD_LABORATORY:
      return panels->PushPanel(PanelType::GuildLaboratory);
    case GUILD_BUILDING::BATTLE_TOWER:
      return panels->PushPanel(PanelType::GuildBattle);
    default:
      Say(UITextEnum::COMMON_COMING_SOON);
  }
}

}  // namespace Tarn
