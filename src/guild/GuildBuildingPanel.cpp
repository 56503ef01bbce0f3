/*
 * Fills the screens of the guild hall and of the three storages from the guild record in the store
 * and the upgrade table. Show draws a screen through the virtual UpdateUI, and the upgrade item
 * calls the same method through onChange when something has changed. Both versions look up the row
 * after the current level; if there is none, the highest level is reached and cost and conditions
 * become 0. A storage screen learns from its arguments which building it shows and has to store
 * that before it draws.
 */
#include "guild/GuildBuildingPanel.h"

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/GuildLookup.h"
#include "engine/SceneData.h"
#include "records/GuildData.h"
#include "ui/HudManager.h"
#include "ui/TooltipManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildBuildingPanel, FIELDS(m_InfoButton), BIND(m_InfoButton, OnClickBtnInfo),
           HUD(BackButton, GuildResource), LABEL(m_InfoButton, BASE_NAVIGATION_BUTTON_TYPE_INFO))
SCENE_DATA(GuildHallPanel, FIELDS(m_UpgradeItem, m_StorageTexts),
           IN(m_UpgradeItem.m_NextLevelInfo, m_CurrentLevelText, m_CurrentMemberText,
              m_NextLevelText, m_NextMemberText),
           IN(m_UpgradeItem.m_MaxLevelInfo, m_MaxLevelText, m_MaxMemberText),
           IN(m_StorageTexts, m_StorageGauges), HEADING(m_CurrentLevelText, COMMON_CURRENT_EVO),
           HEADING(m_CurrentMemberText, GUILD_MAX_MEMBER),
           HEADING(m_NextLevelText, COMMON_NEXT_EVO), HEADING(m_NextMemberText, GUILD_MAX_MEMBER),
           HEADING(m_MaxLevelText, COMMON_CURRENT_EVO), HEADING(m_MaxMemberText, GUILD_MAX_MEMBER),
           HEADING(m_StorageTexts[0], RESOURCE_DARKETHER),
           HEADING(m_StorageTexts[1], RESOURCE_LUMBER), HEADING(m_StorageTexts[2], RESOURCE_CUBIC),
           SET(m_StorageTexts, 3), SET(m_StorageGauges, 3))
SCENE_DATA(GuildStoragePanel,
           FIELDS(m_BuildingImage, m_UpgradeItem, m_ResourceImages, m_BaseSpriteSet),
           IN(m_UpgradeItem.m_NextLevelInfo, m_CurrentCapacityText, m_NextCapacityText),
           IN(m_UpgradeItem.m_MaxLevelInfo, m_MaxCapacityText),
           IN(m_ResourceImages, m_ResourceTexts), IN(m_ResourceImages[0], m_MainGauge),
           SET(m_ResourceImages, 3), SET(m_ResourceTexts, 3),
           HEADING(m_CurrentCapacityText, COMMON_MAX_STORAGE_CAPACITY),
           HEADING(m_NextCapacityText, COMMON_NEXT_EVO),
           HEADING(m_MaxCapacityText, COMMON_MAX_STORAGE_CAPACITY))

static const GuildData& Guild() { return *Store().guildData; }
static std::string Level(int32_t level) {
  return Datatable::GetUIText(UITextEnum::COMMON_LEVEL, level, 35);
}

// ----- both -----

void GuildBuildingPanel::OnCreated() {
  Super::OnCreated();
  // Calls the UpdateUI of the derived panel, so an upgrade shows its new level while the screen
  // stays open.
  m_UpgradeItem->onChange = Bound(this, [this] { UpdateUI(); });
}
void GuildBuildingPanel::Show(const Args&) {
  UpdateUI();
  CompleteShowAnimation();
}

void GuildBuildingPanel::OnClickBtnInfo() {
  TooltipManager::Inst()->ShowTooltip(TooltipType::GuildBuilding, m_InfoButton,
                                      ToInt(m_IdBuilding));
}

// ----- the hall: its level is the guild's -----

void GuildHallPanel::UpdateUI() {
  // The hall has no level of its own to look up here, unlike the storages, which go through
  // GetGuildBuildingLevel.
  const int32_t level = Guild().level;
  const auto members = [](int32_t l) {
    const auto row = Datatable::dtGuildUpgrade[l];
    return std::to_string(row ? row->MaxMember : 0);
  };
  // Null at the highest level: if the table ends with level 10, a guild at 10 finds no row 11.
  const auto next = Datatable::dtGuildUpgrade[level + 1];
  m_CurrentLevelText->SetText(Level(level));
  m_CurrentMemberText->SetText(members(level));
  if (next) {
    m_NextLevelText->SetText(Level(level + 1));
    m_NextMemberText->SetText(members(level + 1));
  }
  // Filled at each level, since these texts belong to the other half of the upgrade item, the one
  // for the highest level.
  m_MaxLevelText->SetText(Level(level));
  m_MaxMemberText->SetText(members(level));
  // The last 0 means that no hall level is demanded, as this is the hall itself.
  m_UpgradeItem->SetData(m_IdBuilding, level, next ? next->HallUpCost : 0, 0);
  GuildUpgradeItem::ShowStorages(m_StorageTexts, m_StorageGauges);
}

// ----- a storage -----

void GuildStoragePanel::Show(const Args& values) {
  // Without a building there is nothing to draw, but the animation must still be completed.
  if (values.empty()) return CompleteShowAnimation();
  // Has to come before Super::Show, which calls UpdateUI and so reads the id; the other way round
  // the screen would show the building set before.
  m_IdBuilding = values[0].As<GUILD_BUILDING>();
  Super::Show(values);
}
void GuildStoragePanel::UpdateUI() {
  const int32_t level = Guild().GetGuildBuildingLevel(m_IdBuilding);
  const auto capacity = [](int32_t l) {
    const auto row = Datatable::dtGuildUpgrade[l];
    return Util::GetGuildResourceUnit(row ? row->StorageCapacity : 0);
  };
  const auto next = Datatable::dtGuildUpgrade[level + 1];
  m_CurrentCapacityText->SetText(capacity(level));
  // Cleared at the highest level, so that no capacity from an earlier building stays when the
  // panel is used for another one.
  m_NextCapacityText->SetText(next ? capacity(level + 1) : "");
  m_MaxCapacityText->SetText(capacity(level));
  m_UpgradeItem->SetData(m_IdBuilding, level, next ? next->StorageUpCost : 0,
                         next ? next->StorageEnableHallLevel : 0);

  // The place of this storage among the three, from 0. It relies on the storages having
  // consecutive values from STORAGE_DARK on, and on the sprites and kGuildResources keeping the
  // same order.
  const int32_t first = ToInt(m_IdBuilding) - ToInt(GUILD_BUILDING::STORAGE_DARK);
  const auto sprite = [this](SpriteType type, int32_t index) {
    return m_BaseSpriteSet->GetSprite(static_cast<SpriteType>(ToInt(type) + index));
  };
  m_BuildingImage->SetSprite(sprite(SpriteType::Guild_Base_Storage_Dark, first));
  for (int32_t i = 0; i < 3; ++i) {
    // Starts with the building's own resource and wraps round: for the second storage first is 1,
    // so the places show resources 1, 2 and 0.
    const int32_t resource = (first + i) % 3;
    const size_t place = static_cast<size_t>(i);
    m_ResourceImages.at(place)->SetSprite(
        sprite(SpriteType::Base_ResourceIcon0_Building_2, resource));
    m_ResourceTexts.at(place)->SetText(Util::GetGuildResourceUnit(
        Guild().GetGuildBuildingPoint(kGuildResources[static_cast<size_t>(resource)].storage)));
  }
  // Comes after the loop because it is given the first text too, which the loop would otherwise
  // overwrite.
  GuildUpgradeItem::ShowStorage(m_ResourceTexts.at(0), m_MainGauge, m_IdBuilding);
}

}  // namespace Tarn
