/*
 * Lists the guild's researches and lets officers raise them one level at a time. The panel makes a
 * row for each skill that has prices, and a row opens the upgrade popup. Both show the price with
 * the same kind of cost button, but only the popup's button checks what the guild has. A press
 * there loads the guild again, redraws, compares the prices and then asks for the upgrade. Rows
 * and popup read the one guild record in AccountDataStore, so after a change the row's
 * OnCompleteUpgrade redraws them together.
 */
#include "guild/GuildLaboratoryPanel.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameLabels.h"
#include "data/Lookup.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/GuildBattleTables.h"
#include "data/base_guild_pvp/ResearchLookup.h"
#include "data/types/SpecialItemID.h"
#include "engine/SceneData.h"
#include "guild/GuildBuildingTitle.h"
#include "guild/GuildRefresh.h"
#include "guild/GuildUpgradeItem.h"
#include "records/GuildData.h"
#include "server/GuildRequests.h"
#include "server/QXRequest.h"
#include "shop/GlobalSystemRewardMsgHandler.h"
#include "town/ReplayEffect.h"
#include "ui/GlobalPopupManager.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildLaboratoryCostButtonItem,
           FIELDS(m_GrayScaleGroup, m_ResourceIconImages, m_ResourceCostText, m_GuildCoinObject,
                  m_IconSpriteSet),
           IN(m_GuildCoinObject, m_GuildCoinText), SET(m_ResourceIconImages, 3),
           ON(m_GrayScaleGroup, self), HANDLERS(OnClickItem), UNDER(OnClickItem, *),
           LABEL(OnClickItem, COMMON_UPGRADE), HEADING(m_ResourceCostText, "each"),
           HEADING(m_GuildCoinText, "Coins"))
SCENE_DATA(GuildLaboratoryUpgradePopup,
           FIELDS(m_DescText, m_BeforeLockObject, m_BeforeUnLockObject, m_AfterLockObject,
                  m_AfterUnLockObject, m_ConditionText, m_MaxLevelButton, m_CostButtonItem,
                  m_CompleteEffect),
           IN(m_BeforeUnLockObject, m_BeforeLevelText, m_BeforeStatText),
           IN(m_AfterUnLockObject, m_AfterLevelText, m_AfterStatText),
           SET(m_CompleteEffect.m_PlayOnAwake, true),
           SET(m_CompleteEffect.m_EffectPrefab, {"QXAnimationItem"}), OFF(m_CompleteEffect),
           BIND(m_MaxLevelButton, OnClickMaxLevel), HANDLERS(OnClickClose),
           LABEL(m_MaxLevelButton, COMMON_MAXLEVEL_TEXT), LABEL(OnClickClose, COMMON_CLOSE),
           LABEL(m_BeforeLockObject, "Not learned yet"),
           LABEL(m_AfterLockObject, COMMON_MAXLEVEL_TEXT), PAYS(m_CostButtonItem.OnClickItem))
SCENE_DATA(GuildLaboratoryListItem,
           FIELDS(m_NameText, m_LockObject, m_UnLockObject, m_DescText, m_MaxLevelButton,
                  m_CostButtonItem, m_GuildLaboratoryUpgradePopupPrefab),
           IN(m_UnLockObject, m_LevelText), BIND(m_MaxLevelButton, OnClickUpgradeButton),
           LABEL(m_MaxLevelButton, COMMON_MAXLEVEL_TEXT), LABEL(m_LockObject, "Not learned yet"),
           SET(self.rect, "topleft 600x160"))
SCENE_DATA(GuildLaboratoryPanel, FIELDS(m_ScrollRect, m_GuildLaboratoryListItemPrefab),
           HUD(BackButton, GuildCoin, GuildResource))

static const GuildData& Guild() { return *AccountDataStore::instance()->guildData; }
// Before the first level the text tells of it, in grey.
static std::string Description(Row<Datatable::GBResearchSkill> skill, int32_t level) {
  return DatatableExtensions::DescByLevel(skill, std::max(level, 1), level == 0);
}

// ----- the price -----

void GuildLaboratoryCostButtonItem::OnCreated() {
  // Keeps the scene's own colours, since Colour paints over them with the warning colour and has
  // to bring them back once the price can be met.
  m_ResourceColor = m_ResourceCostText->color();
  m_CoinColor = m_GuildCoinText->color();
}

static void Colour(const Ref<QXText>& text, bool isEnough, Color color) {
  if (isEnough)
    text->SetColor(color);
  else
    QXExtensions::SetGameColor(text, ColorType::Warning);
}

// Draws the price against the present stock and sets m_IsEnable, which CheckCost reads later.
// After the stock changes this has to run again, or the check goes by old numbers. Returns the
// button so that SetOnClick can follow.
Ref<GuildLaboratoryCostButtonItem> GuildLaboratoryCostButtonItem::SetData(
    Row<Datatable::GBResearchCost> cost, bool isCheckCost) {
  m_Cost = cost;
  m_IsCheckCost = isCheckCost;
  m_IsEnable = true;
  // isCharged, kIcons and kGuildResources are read with one index, so their entries must stand in
  // the same order, or a price would show the wrong icon or be held against the wrong storage.
  const int32_t isCharged[] = {cost->CostRes_Dark, cost->CostRes_Lumber, cost->CostRes_Cubic};
  constexpr SpriteType kIcons[] = {SpriteType::Icon_DarkEther, SpriteType::Icon_Lumber,
                                   SpriteType::Icon_Cubic};
  size_t icons = 0;
  for (size_t i = 0; i < kGuildResources.size(); ++i) {
    // One amount is asked of every resource whose flag is 1. With flags 1, 0, 1 and a CostResVal
    // of 500, the first and third storages need 500 each, and 499 in either clears m_IsEnable.
    if (isCharged[i] != 1 || !cost->CostResVal) continue;
    if (Guild().GetGuildBuildingPoint(kGuildResources[i].storage) < cost->CostResVal)
      m_IsEnable = false;
    // Counts the images used, not the resources, so no gap is left: flags 1, 0, 1 fill images 0
    // and 1, and the loop below hides image 2.
    const auto& image = m_ResourceIconImages.at(icons++);
    image->object()->SetActive(true);
    image->SetSprite(m_IconSpriteSet->GetSprite(kIcons[i]));
  }
  for (; icons < m_ResourceIconImages.size(); ++icons)
    m_ResourceIconImages[icons]->object()->SetActive(false);

  m_ResourceCostText->SetText(Util::GetGuildResourceUnit(cost->CostResVal));
  Colour(m_ResourceCostText, m_IsEnable, m_ResourceColor);
  m_GuildCoinObject->SetActive(cost->CostGuildCoinVal != 0);
  m_GuildCoinText->SetText(Util::ConvertToPriceMark(cost->CostGuildCoinVal));
  // Missing coins colour only their own text and leave m_IsEnable alone; CheckCost asks for them
  // separately.
  Colour(m_GuildCoinText, Guild().coin >= cost->CostGuildCoinVal, m_CoinColor);
  // Grey stands for a guild level that is too low; missing resources or coins show in the text
  // colours.
  m_GrayScaleGroup->SetActive(Guild().level < cost->EnableGuildLevel);
  return this;
}
Ref<GuildLaboratoryCostButtonItem> GuildLaboratoryCostButtonItem::SetOnClick(Action<> action) {
  m_OnClickItem = std::move(action);
  return this;
}

// Others may have donated since, or researched it: the next price is to be seen first.
void GuildLaboratoryCostButtonItem::OnClickItem() {
  // In the list a touch just opens the popup, which needs no fresh data.
  if (!m_IsCheckCost) return m_OnClickItem();
  TarnHandler::doGetGuildData()->SetSuccessAction(Bound(this, [this, cost = m_Cost] {
    // Must come before the comparison: it redraws the popup, and InitData gives this button the
    // new m_Cost and m_IsEnable. If another officer took the research from level 3 to 4 meanwhile,
    // m_Cost is now the price of level 5 and no longer the captured one of level 4, so nothing is
    // bought until the next press.
    onChange();
    // At the highest level InitData hides the button and returns before SetData, so m_Cost still
    // equals the captured price. ActiveInScene is what stops the purchase then.
    if (m_Cost == cost && object()->ActiveInScene() && CheckCost()) m_OnClickItem();
  }));
}
// Reports the first obstacle in the order guild level, resources, coins, and returns true if there
// is none. A price without coins skips the last check.
bool GuildLaboratoryCostButtonItem::CheckCost() const {
  if (Guild().level < m_Cost->EnableGuildLevel)
    GlobalSystemRewardMsgHandler::instance()->ShowMessage(UITextEnum::GUILD_UNLOCK_HALL_LEVEL_1,
                                                          m_Cost->EnableGuildLevel);
  else if (!m_IsEnable)
    Say(UITextEnum::COMMON_NOT_ENOUGH_MATERIAL);
  else
    return !m_Cost->CostGuildCoinVal ||
           AccountDataStore::instance()->CheckEnoughCostType(SpecialItemID::GuildCoin,
                                                             m_Cost->CostGuildCoinVal, true);
  return false;
}

// ----- the next step -----

void GuildLaboratoryUpgradePopup::Show(const Args& values) {
  Super::Show(values);
  InitData(values.at(0).As<int32_t>(), values.at(1).As<bool>(),
           values.at(2).As<Row<Datatable::GBResearchSkill>>(),
           values.at(3).As<Row<Datatable::GBResearchCost>>());
  CompleteShowAnimation();
}
// The list item calls this again while the popup is open, so each part is switched both on and off
// here, whatever the last call left.
void GuildLaboratoryUpgradePopup::InitData(int32_t level, bool isMaxLevel,
                                           Row<Datatable::GBResearchSkill> skill,
                                           Row<Datatable::GBResearchCost> cost) {
  m_IDGBResearchSkill = skill->ID;
  m_BeforeLockObject->SetActive(level == 0);
  m_BeforeUnLockObject->SetActive(level != 0);
  m_BeforeLevelText->SetText(Datatable::GetUIText(UITextEnum::LABORATORY_CURRENT_LEVEL, level));
  m_BeforeStatText->SetText(DatatableExtensions::StatValueString(skill, level, false));
  m_AfterLockObject->SetActive(isMaxLevel);
  m_AfterUnLockObject->SetActive(!isMaxLevel);
  // Both next-level texts are set at the highest level too, but they lie in m_AfterUnLockObject,
  // which is hidden then.
  m_AfterLevelText->SetText(Datatable::GetUIText(UITextEnum::LABORATORY_NEXT_LEVEL, level + 1));
  m_AfterStatText->SetText(DatatableExtensions::StatValueString(skill, level + 1, false));
  m_DescText->SetText(Description(skill, level));
  m_MaxLevelButton->SetActive(isMaxLevel);
  m_CostButtonItem->object()->SetActive(!isMaxLevel);
  m_ConditionText->SetText("");
  // At the highest level the list item passes an empty cost, so nothing below this line may run
  // without a next level.
  if (isMaxLevel) return;
  if (Guild().level < cost->EnableGuildLevel)
    m_ConditionText->SetText(
        Datatable::GetUIText(UITextEnum::GUILD_UNLOCK_HALL_LEVEL_1, cost->EnableGuildLevel));
  m_CostButtonItem->SetData(cost, true)
      ->SetOnClick({this, &GuildLaboratoryUpgradePopup::OnClickUpgrade});
}

// The cost button calls this once its check has passed, so nothing is checked here.
void GuildLaboratoryUpgradePopup::OnClickUpgrade() {
  // Only the skill's id is sent, not the level the player saw. The button's comparison of prices
  // is what keeps them from buying a step they haven't seen.
  TarnHandler::doUpgradeGBResearchSkill(m_IDGBResearchSkill)
      ->SetSuccessAction(Bound(this,
                               [this] {
                                 ReplayEffect(m_CompleteEffect);
                                 m_OnCompleteUpgrade();
                               }))
      ->SetFailureAction(Bound(this, [this](const std::string& error) {
        // Hands over the same redraw as after a success, because a refusal can mean that the level
        // or stock on screen is out of date.
        RefreshGuildAfter(error, m_OnCompleteUpgrade);
      }));
}
void GuildLaboratoryUpgradePopup::OnClickMaxLevel() { Say(UITextEnum::COMMON_LEVELUP_MAXLEVEL); }

// ----- the list -----

void GuildLaboratoryListItem::SetData(Row<Datatable::GBResearchSkill> skill, int32_t level) {
  const auto& costs =
      Datatable::GetDict(*Datatable::dtGBResearchCostByCosttype, skill->ResearchCostType);
  // Prices are keyed by the level they lead to: a skill at level 2 looks up 3. If there is no such
  // entry, m_GBResearchCost stays empty, which the row takes as the sign of the highest level.
  const auto cost = costs.find(level + 1);
  m_GBResearchSkill = skill;
  m_CurrentLevel = level;
  m_GBResearchCost = cost == costs.end() ? Row<Datatable::GBResearchCost>() : cost->second;
  m_LockObject->SetActive(level == 0);
  m_UnLockObject->SetActive(level != 0);
  m_NameText->SetText(skill->Name());
  m_LevelText->SetText(std::to_string(level));
  m_DescText->SetText(Description(skill, level));

  // Members who aren't officers see no button. For officers the two exclude each other, depending
  // on whether there is a next price.
  const bool isOfficer = Guild().IsMyselfOfficer();
  m_MaxLevelButton->SetActive(isOfficer && !m_GBResearchCost);
  m_CostButtonItem->object()->SetActive(isOfficer && m_GBResearchCost);
  if (m_GBResearchCost)
    m_CostButtonItem->SetData(m_GBResearchCost, false)
        ->SetOnClick({this, &GuildLaboratoryListItem::OnClickUpgradeButton});
}
void GuildLaboratoryListItem::OnClickUpgradeButton() {
  m_GuildLaboratoryUpgradePopup = GlobalPopupManager::Inst()->ShowPopup(
      m_GuildLaboratoryUpgradePopupPrefab,
      {m_CurrentLevel, !m_GBResearchCost, m_GBResearchSkill, m_GBResearchCost});
  // This also sets onChange of the popup's cost button, which OnClickItem calls unconditionally
  // after the reload, so it has to be in place before the first press.
  m_GuildLaboratoryUpgradePopup->SetOnCompleteUpgrade(
      {this, &GuildLaboratoryListItem::OnCompleteUpgrade});
  // Forgets the popup when it hides, so that OnCompleteUpgrade doesn't draw into a closed one.
  m_GuildLaboratoryUpgradePopup->SetHidePopupAction(
      Bound(this, [this] { m_GuildLaboratoryUpgradePopup = {}; }));
}
// Takes the level from the guild record, as m_CurrentLevel is only what was drawn last.
void GuildLaboratoryListItem::UpdateUI() {
  SetData(m_GBResearchSkill, Guild().guildResearchSkill.Get(m_GBResearchSkill->ID));
}
// Runs after an upgrade, and also after the reload that each press in the popup starts.
void GuildLaboratoryListItem::OnCompleteUpgrade() {
  // All are paid from the same storages.
  for (int32_t i = 0; i < parentScrollRect()->count(); ++i)
    parentScrollRect()->Item(i).As<GuildLaboratoryListItem>()->UpdateUI();
  // Has to follow the loop: this row is one of those updated there, and the popup is given its
  // renewed level and cost.
  if (m_GuildLaboratoryUpgradePopup)
    m_GuildLaboratoryUpgradePopup->InitData(m_CurrentLevel, !m_GBResearchCost, m_GBResearchSkill,
                                            m_GBResearchCost);
}

// The guild record has to be loaded before the panel opens, since the rows read it at once.
void GuildLaboratoryPanel::Show(const Args&) {
  ShowGuildBuildingTitle(GUILD_BUILDING::GUILD_LABORATORY);
  ShowPanel();
  CompleteShowAnimation();
}
void GuildLaboratoryPanel::ShowPanel() {
  // Without this a second call would add the rows again.
  m_ScrollRect->Clear();
  for (const auto& [id, skill] : Datatable::dtGBResearchSkill) {
    // A skill whose cost type has no prices gets no row, since SetData looks them up by that type.
    if (!Datatable::dtGBResearchCostByCosttype->contains(skill->ResearchCostType)) continue;
    m_ScrollRect->GetReuseItem(m_GuildLaboratoryListItemPrefab)
        ->SetData(skill, Guild().guildResearchSkill.Get(id));
  }
}

}  // namespace Tarn
