/*
 * Draws the upgrade panel of one guild building and sends the upgrade. SetData turns the level,
 * the price and the needed guild level into a status, and Upgrade later goes by that stored status
 * instead of checking again. A click therefore first fetches the guild and calls onChange, so that
 * the screen can call SetData with fresh values, and goes on to Upgrade only if the level is still
 * the same. Cost icons, storages and gauges are matched by their index in kGuildResources.
 */
#include "guild/GuildUpgradeItem.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "framework/SafeMath.h"
#include "guild/GuildBuildingTitle.h"
#include "guild/GuildRefresh.h"
#include "records/GuildData.h"
#include "server/GuildRequests.h"
#include "server/QXRequest.h"
#include "shop/GlobalSystemRewardMsgHandler.h"
#include "town/ReplayEffect.h"
#include "ui/QXExtensions.h"
#include "ui/QXImage.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildUpgradeItem,
           FIELDS(m_NextLevelInfo, m_MaxLevelInfo, m_UpgradeButton, m_UpgradeMaxButton,
                  m_UpgradeEffect),
           IN(m_UpgradeButton, m_CostIconObject, m_EachObject, m_CostText),
           SET(m_CostIconObject, 3), BIND(m_UpgradeButton, OnClickUpgrade),
           BIND(m_UpgradeMaxButton, OnClickUpgradeMax), SET(m_UpgradeEffect.m_PlayOnAwake, true),
           SET(m_UpgradeEffect.m_EffectPrefab, {"QXAnimationItem"}), OFF(m_UpgradeEffect),
           LABEL(m_EachObject, "each"), LABEL(m_UpgradeButton, COMMON_UPGRADE),
           LABEL(m_UpgradeMaxButton, COMMON_MAXLEVEL_TEXT), WITH(m_CostIconObject, QXImage),
           SET(m_CostIconObject[0].QXImage.sprite, "Icon_DarkEther"),
           SET(m_CostIconObject[1].QXImage.sprite, "Icon_Lumber"),
           SET(m_CostIconObject[2].QXImage.sprite, "Icon_Cubic"), PAYS(m_UpgradeButton))

static const GuildData& Guild() { return *AccountDataStore::instance()->guildData; }
using Building = Datatable::GuildBuilding;

// The order is shared with the icon sprites in the scene data and with the vectors given to
// ShowStorages. A further resource needs an icon, a text and a gauge at the same index, since all
// three are read with at(i).
const std::array<GuildResource, 3> kGuildResources{{
    {GUILD_BUILDING::STORAGE_DARK, [](const Building& b) { return b.UpgradeRes_Dark; }},
    {GUILD_BUILDING::STORAGE_LUMBER, [](const Building& b) { return b.UpgradeRes_Lumber; }},
    {GUILD_BUILDING::STORAGE_CUBIC, [](const Building& b) { return b.UpgradeRes_Cubic; }},
}};

// Keeps the colour from the scene before SetData can put the warning colour over it; it is needed
// to go back once the price can be paid.
void GuildUpgradeItem::OnCreated() { m_CostColor = m_CostText->color(); }
// The effect plays as soon as it is awake, so it stays off until an upgrade has succeeded.
void GuildUpgradeItem::OnEnabled() { m_UpgradeEffect->object()->SetActive(false); }

void GuildUpgradeItem::SetData(GUILD_BUILDING id, int32_t level, int32_t cost,
                               int32_t unlockLevel) {
  using enum GuildBuildingStatus;
  m_IdBuilding = id;
  m_Level = level;
  const auto row = Datatable::dtGuildBuilding[m_IdBuilding];
  const bool isMax = level >= DatatableExtensions::GetMaxUpgradeLevel(row);
  ShowGuildBuildingTitle(m_IdBuilding);
  m_NextLevelInfo->SetActive(!isMax);
  m_MaxLevelInfo->SetActive(isMax);

  const bool isOfficer = Guild().IsMyselfOfficer();
  m_UpgradeButton->SetActive(isOfficer && !isMax);
  m_UpgradeMaxButton->SetActive(isOfficer && isMax);
  m_UnlockLevel = unlockLevel;
  // Starts as normal and is overwritten by the checks below. The guild level is checked last, so a
  // building that is both locked and too dear counts as locked.
  m_BuildingStatus = GuildBuildingNormal;
  // The price sits inside the upgrade button, which is hidden in both cases, so it is left undrawn
  // and the status stays normal.
  if (!isOfficer || isMax) return;
  int32_t resources = 0;
  for (size_t i = 0; i < kGuildResources.size(); ++i) {
    // The row says only whether a resource is charged; the amount is the same for each. With a
    // cost of 500 and flags for dark ether and lumber, both storages must hold 500, resources
    // becomes 2 and the "each" label appears. One storage that falls short is enough for the lack
    // of money.
    const bool isCharged = kGuildResources[i].isCharged(*row) == 1;
    resources += isCharged;
    m_CostIconObject.at(i)->SetActive(isCharged);
    if (isCharged && Guild().GetGuildBuildingPoint(kGuildResources[i].storage) < cost)
      m_BuildingStatus = GuildBuildingLackOfMoney;
  }
  if (Guild().level < unlockLevel) m_BuildingStatus = GuildBuildingLockLevel;
  m_EachObject->SetActive(resources > 1);
  m_CostText->SetText(Util::GetGuildResourceUnit(cost));
  if (m_BuildingStatus == GuildBuildingNormal)
    m_CostText->SetColor(m_CostColor);
  else
    QXExtensions::SetGameColor(m_CostText, ColorType::Warning);
}

void GuildUpgradeItem::ShowStorage(const Ref<QXText>& text, const Ref<QXGauge>& gauge,
                                   GUILD_BUILDING id) {
  const int32_t amount = Guild().GetGuildBuildingPoint(id);
  const int32_t capacity = Guild().GetStorageCapacity(id);
  text->SetText(Util::GetGuildResourceUnit(amount) + " / " +
                Util::ColoredText(ColorType::Rank5, Util::GetGuildResourceUnit(capacity)));
  gauge->SetFillAmount(ZU::Util::Ratio(static_cast<double>(amount), static_cast<double>(capacity)));
}

void GuildUpgradeItem::ShowStorages(const std::vector<Ref<QXText>>& texts,
                                    const std::vector<Ref<QXGauge>>& gauges) {
  for (size_t i = 0; i < kGuildResources.size(); ++i)
    ShowStorage(texts.at(i), gauges.at(i), kGuildResources[i].storage);
}

// Others may have donated since, or upgraded it: the next price is to be seen first.
void GuildUpgradeItem::OnClickUpgrade() {
  // The level is captured at the click. If it was 3 and the redraw brings 4, nothing is sent, and
  // the player has to click again at the new price. The button is tested too, because the redraw
  // hides it when the player is no longer an officer or the building has reached its highest
  // level.
  TarnHandler::doGetGuildData()->SetSuccessAction(Bound(this, [this, level = m_Level] {
    onChange();
    if (m_Level == level && m_UpgradeButton->ActiveInScene()) Upgrade();
  }));
}
// The first reason that applies gives its message and ends the call, so a request goes out only
// with a normal status.
void GuildUpgradeItem::Upgrade() {
  if (m_IdBuilding == GUILD_BUILDING::BATTLE_TOWER && Datatable::GetCurrentGBSeason() > 0)
    return Say(UITextEnum::BATTLE_TOWER_CANNOT_UPGRADE_ON_GUILD_BATTLE);
  if (m_BuildingStatus == GuildBuildingStatus::GuildBuildingLockLevel)
    return GlobalSystemRewardMsgHandler::instance()->ShowMessage(
        UITextEnum::GUILD_UNLOCK_HALL_LEVEL_1, m_UnlockLevel);
  if (m_BuildingStatus == GuildBuildingStatus::GuildBuildingLackOfMoney)
    return Say(UITextEnum::COMMON_NOT_ENOUGH_MATERIAL);
  // No level or storage is changed here. Success replays the effect and has the screen drawn
  // again; a failure hands the error and the same onChange to RefreshGuildAfter.
  TarnHandler::doUpgradeGuildBuilding(ToInt(m_IdBuilding))
      ->SetSuccessAction(Bound(this,
                               [this] {
                                 ReplayEffect(m_UpgradeEffect);
                                 onChange();
                               }))
      ->SetFailureAction(
          Bound(this, [this](const std::string& error) { RefreshGuildAfter(error, onChange); }));
}
void GuildUpgradeItem::OnClickUpgradeMax() { Say(UITextEnum::COMMON_LEVELUP_MAXLEVEL); }

}  // namespace Tarn
