#include "guild/GuildBuildingPanel.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/GuildLookup.h"
#include "engine/SceneData.h"
#include "framework/GameLabels.h"
#include "framework/GameRules.h"
#include "framework/SafeMath.h"
#include "records/GuildData.h"
#include "server/GuildRequests.h"
#include "server/QXRequest.h"
#include "server/TarnHandler.h"
#include "shop/GlobalSystemRewardMsgHandler.h"
#include "town/ReplayEffect.h"
#include "ui/HudManager.h"
#include "ui/TooltipManager.h"

namespace Tarn {

SCENE_DATA(GuildBuildingPanel,
           FIELDS(m_InfoButton, m_NextLevelInfo, m_MaxLevelInfo, m_UpgradeButton, m_CostIconObject,
                  m_CostText, m_UpgradeMaxButton, m_UpgradeEffect),
           SET(m_CostIconObject, 3), UNDER(m_UpgradeButton, m_CostIconObject, m_CostText),
           BIND(m_UpgradeButton, OnClickUpgrade), BIND(m_UpgradeMaxButton, OnClickUpgradeMax),
           BIND(m_InfoButton, OnClickBtnInfo), OFF(m_UpgradeEffect), WITH(self, HudController),
           SET(self.HudController.m_ActiveHudTypes, {0, 24}))
SCENE_DATA(GuildHallPanel,
           FIELDS(m_CurrentLevelText, m_CurrentMemberText, m_NextLevelText, m_NextMemberText,
                  m_MaxLevelText, m_MaxMemberText, m_StorageTexts, m_StorageGauges),
           SET(m_StorageTexts, 3), SET(m_StorageGauges, 3),
           UNDER(m_NextLevelInfo, m_NextLevelText, m_NextMemberText),
           UNDER(m_MaxLevelInfo, m_MaxLevelText, m_MaxMemberText))
SCENE_DATA(GuildStoragePanel,
           FIELDS(m_BuildingImage, m_CurrentCapacityText, m_NextCapacityText, m_MaxCapacityText,
                  m_ResourceImages, m_ResourceTexts, m_MainGauge, m_BaseSpriteSet),
           SET(m_ResourceImages, 3), SET(m_ResourceTexts, 3),
           UNDER(m_NextLevelInfo, m_NextCapacityText), UNDER(m_MaxLevelInfo, m_MaxCapacityText))

static AccountDataStore& Store() { return *AccountDataStore::instance(); }
static const GuildData& Guild() { return *Store().guildData; }
using Building = Datatable::GuildBuilding;

const std::array<GuildResource, 3> kGuildResources{{
    {GUILD_BUILDING::STORAGE_DARK, [](const Building& b) { return b.UpgradeRes_Dark; }},
    {GUILD_BUILDING::STORAGE_LUMBER, [](const Building& b) { return b.UpgradeRes_Lumber; }},
    {GUILD_BUILDING::STORAGE_CUBIC, [](const Building& b) { return b.UpgradeRes_Cubic; }},
}};

static void Say(UITextEnum text) { GlobalSystemRewardMsgHandler::instance()->ShowMessage(text); }
static std::string Level(int32_t level) {
  return Datatable::GetUIText(UITextEnum::COMMON_LEVEL, level, 35);
}

// ----- both -----

void GuildBuildingPanel::OnCreated() {
  Super::OnCreated();
  m_CostColor = m_CostText->color();
}
void GuildBuildingPanel::OnEnabled() { m_UpgradeEffect->object()->SetActive(false); }

void GuildBuildingPanel::Show(const Args&) {
  UpdateUI();
  CompleteShowAnimation();
}

void GuildBuildingPanel::ShowUpgrade(int32_t level, int32_t cost, int32_t unlockLevel) {
  using enum GuildBuildingStatus;
  const auto row = Datatable::dtGuildBuilding[m_IdBuilding];
  const bool isMax = level >= DatatableExtensions::GetMaxUpgradeLevel(row);
  if (const auto hud = HudManager::inst())
    hud->SetTitle(Datatable::GetGuildBuildingName(m_IdBuilding));
  m_NextLevelInfo->SetActive(!isMax);
  m_MaxLevelInfo->SetActive(isMax);

  const auto me = Guild().GetGuildMyMemberData();
  const bool isOfficer = me && me->authority <= ToInt(GuildAuthority::SubMaster);
  m_UpgradeButton->SetActive(isOfficer && !isMax);
  m_UpgradeMaxButton->SetActive(isOfficer && isMax);
  m_UnlockLevel = unlockLevel;
  m_BuildingStatus = GuildBuildingNormal;
  if (!isOfficer || isMax) return;
  for (size_t i = 0; i < kGuildResources.size(); ++i) {
    const bool isCharged = kGuildResources[i].isCharged(*row) == 1;
    m_CostIconObject.at(i)->SetActive(isCharged);
    if (isCharged && Guild().GetGuildBuildingPoint(kGuildResources[i].storage) < cost)
      m_BuildingStatus = GuildBuildingLackOfMoney;
  }
  if (Guild().level < unlockLevel) m_BuildingStatus = GuildBuildingLockLevel;
  m_CostText->SetText(Util::GetGuildResourceUnit(cost));
  if (m_BuildingStatus == GuildBuildingNormal)
    m_CostText->SetColor(m_CostColor);
  else
    m_CostText->SetColorType(ColorType::Warning);
}

void GuildBuildingPanel::ShowStorage(const Ref<QXText>& text, const Ref<QXGauge>& gauge,
                                     GUILD_BUILDING id) {
  const int32_t amount = Guild().GetGuildBuildingPoint(id);
  const int32_t capacity = Guild().GetStorageCapacity(id);
  text->SetText(Util::GetGuildResourceUnit(amount) + " / " +
                Util::ColoredText(ColorType::Rank5, Util::GetGuildResourceUnit(capacity)));
  gauge->SetFillAmount(ZU::Util::Ratio(static_cast<double>(amount), static_cast<double>(capacity)));
}

void GuildBuildingPanel::OnClickUpgrade() {
  if (m_BuildingStatus == GuildBuildingStatus::GuildBuildingLockLevel)
    return GlobalSystemRewardMsgHandler::instance()->ShowMessage(
        UITextEnum::GUILD_UNLOCK_HALL_LEVEL_1, m_UnlockLevel);
  if (m_BuildingStatus == GuildBuildingStatus::GuildBuildingLackOfMoney)
    return Say(UITextEnum::COMMON_NOT_ENOUGH_MATERIAL);
  TarnHandler::doUpgradeGuildBuilding(ToInt(m_IdBuilding))
      ->SetSuccessAction({this,
                          [this] {
                            ReplayEffect(m_UpgradeEffect);
                            UpdateUI();
                          }})
      ->SetFailureAction({this, &GuildBuildingPanel::Refresh});
}
// The guild may have changed meanwhile.
void GuildBuildingPanel::Refresh(const std::string& error) {
  TarnHandler::DefaultRequestFailure(
      error, {this, [this, isOld = Util::IsGuildRefreshError(error)] {
                if (isOld)
                  TarnHandler::doGetGuildData()->SetSuccessAction({this, [this] { UpdateUI(); }});
              }});
}
void GuildBuildingPanel::OnClickUpgradeMax() { Say(UITextEnum::COMMON_LEVELUP_MAXLEVEL); }
void GuildBuildingPanel::OnClickBtnInfo() {
  TooltipManager::Inst()->ShowTooltip(TooltipType::GuildBuilding, m_InfoButton,
                                      ToInt(m_IdBuilding));
}

// ----- the hall: its level is the guild's -----

void GuildHallPanel::UpdateUI() {
  const int32_t level = Guild().level;
  const auto members = [](int32_t l) {
    const auto row = Datatable::dtGuildUpgrade[l];
    return std::to_string(row ? row->MaxMember : 0);
  };
  const auto next = Datatable::dtGuildUpgrade[level + 1];
  m_CurrentLevelText->SetText(Level(level));
  m_CurrentMemberText->SetText(members(level));
  if (next) {
    m_NextLevelText->SetText(Level(level + 1));
    m_NextMemberText->SetText(members(level + 1));
  }
  m_MaxLevelText->SetText(Level(level));
  m_MaxMemberText->SetText(members(level));
  ShowUpgrade(level, next ? next->HallUpCost : 0, 0);
  for (size_t i = 0; i < kGuildResources.size(); ++i)
    ShowStorage(m_StorageTexts.at(i), m_StorageGauges.at(i), kGuildResources[i].storage);
}

// ----- a storage -----

void GuildStoragePanel::Show(const Args& values) {
  if (values.empty()) return CompleteShowAnimation();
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
  m_NextCapacityText->SetText(next ? capacity(level + 1) : "");
  m_MaxCapacityText->SetText(capacity(level));
  ShowUpgrade(level, next ? next->StorageUpCost : 0, next ? next->StorageEnableHallLevel : 0);

  const int32_t first = ToInt(m_IdBuilding) - ToInt(GUILD_BUILDING::STORAGE_DARK);
  const auto sprite = [this](SpriteType type, int32_t index) {
    return m_BaseSpriteSet->GetSprite(static_cast<SpriteType>(ToInt(type) + index));
  };
  m_BuildingImage->SetSprite(sprite(SpriteType::Guild_Base_Storage_Dark, first));
  for (int32_t i = 0; i < 3; ++i) {
    const int32_t resource = (first + i) % 3;
    const size_t place = static_cast<size_t>(i);
    m_ResourceImages.at(place)->SetSprite(
        sprite(SpriteType::Base_ResourceIcon0_Building_2, resource));
    m_ResourceTexts.at(place)->SetText(Util::GetGuildResourceUnit(
        Guild().GetGuildBuildingPoint(kGuildResources[static_cast<size_t>(resource)].storage)));
  }
  ShowStorage(m_ResourceTexts.at(0), m_MainGauge, m_IdBuilding);
}

}  // namespace Tarn
