/*
 * Fills a scrolling list with the account's heroes and handles choosing among them for many
 * screens, with m_SelectMode deciding nearly every step. An opening method stores the mode and its
 * values, InitList builds and marks the cells, a first selection may follow, and Filtering then
 * decides which cells are seen. Touches arrive in OnSelectItem, which selects, refuses or just
 * reports, and CallAction tells the listeners. Modes with several choices keep their cells in
 * m_SelectedList, the others rely on the base class. Changes of the account refresh the cells in
 * place.
 */
#include "heroes/HeroList.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "account/HeroSupplies.h"
#include "data/GameTime.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/GuildLookup.h"
#include "data/character/CostumeLookup.h"
#include "data/types/Constant.h"
#include "data/types/SpecialItemID.h"
#include "engine/Layout.h"
#include "engine/MainThread.h"
#include "records/SeasonInfo.h"
#include "records/TarnHeroData.h"
#include "records/WorldBossRecords.h"
#include "server/GuildRequests.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(HeroList,
           FIELDS(m_RootObj, m_EmptyObj, m_TabButton, m_HeroSelectModeInfo, m_HeroSpriteSet),
           UNDER(m_RootObj, *), ROLE_TABS(m_TabButton), LABEL(m_EmptyObj, HERO_LIST_EMPTY),
           KIND(m_ScrollRect.m_LayoutGroup, GridLayout),
           SET(m_ScrollRect.m_LayoutGroup.cellSize, {150, 180}), OFF(m_EmptyObj),
           BIND(m_HeroSelectModeInfo.m_ButtonObject, OnClickBtn_SelectMode),
           WITH(m_HeroSelectModeInfo.m_ButtonObject, UITextSetter),
           SET(m_HeroSelectModeInfo.m_ButtonObject.UITextSetter.textEnum,
               UITextEnum::COMMON_SELECT_HERO_RACE))

// Lists of races show only heroes of theirs: one switch for all lists.
static bool m_IsSelectModeOn = false;
// The switch is static and outlives any single list, so it has to be turned off from here.
static const OnResetWorld reset([] { m_IsSelectModeOn = false; });

void HeroList::OnCreated() {
  // These two are added once and not tied to being enabled, which is why their handlers check for
  // themselves whether the list is on screen.
  Store().heroes.updateDelegate.Add(this, &HeroList::UpdateHeroData);
  TarnHandler::updateUserDelegate.Add(this, &HeroList::UpdateUserData);
}
void HeroList::OnEnabled() { Store().updateBuffEventDelegate.Add(this, &HeroList::UpdateMode); }
void HeroList::OnDisabled() {
  // The account store may already be gone when the list is disabled.
  if (auto store = AccountDataStore::instance())
    store->updateBuffEventDelegate.Remove(this, &HeroList::UpdateMode);
}

// ----- opening -----

void HeroList::Open(HeroSelectMode mode, RoleTabType tab) {
  m_RootObj->SetActive(true);
  m_AutoTouch = true;
  m_CurrentRoleTabType = tab;
  m_SelectMode = mode;
  if (!m_IsInited) Init();
}

void HeroList::OpenHeroList(HeroSelectMode mode, int32_t modeValue, int32_t maxCount,
                            const Selection& datas, bool isCallAction, bool isAutoSelect,
                            const Rec<TarnWorldBossData>& worldBossData) {
  Open(mode, RoleTabType::ALL);
  // The mode's value and the world boss data have to be in place before InitList, since SetMarks
  // checks each hero against them.
  m_SelectModeValue = modeValue;
  m_MaxNumber = maxCount;
  m_WorldBossData = worldBossData;
  InitList();
  // Selecting needs the cells, so it follows InitList. Given heroes come before the automatic
  // choice, and without isAutoSelect neither is made.
  if (isAutoSelect && datas)
    InitSelectedList(*datas, isCallAction);
  else if (isAutoSelect)
    FindAutoTouch();
  m_TabButton->object()->SetActive(true);
  // Forced, because Open has already stored this tab and Filtering would otherwise see no change
  // and return.
  Filtering(RoleTabType::ALL, true);
}

void HeroList::OpenPvpHeroList(HeroSelectMode mode) {
  Open(mode, RoleTabType::ALL);
  m_SelectType = HeroSelectType::Elite;
  InitList();
  m_TabButton->object()->SetActive(true);
  Filtering(RoleTabType::ALL, true);
}

// Opens on one role with the tabs hidden, so the player stays within it. targetHero starts as
// selected and is reported to the listeners; filterHero is left out by IsFit.
void HeroList::OpenEquipSwapHeroList(RoleTabType roleTabType, HeroSelectMode mode,
                                     int32_t filterHero, int32_t targetHero) {
  Open(mode, roleTabType);
  m_AutoTouch = false;
  m_FilterdHero = filterHero;
  m_SelectType = HeroSelectType::Elite;
  InitList();
  InitSelectedList(std::vector{SelectedHeroData{targetHero}}, true);
  m_TabButton->object()->SetActive(false);
  Filtering(roleTabType, true);
}

void HeroList::Close() {
  Super::Close();
  // The list is emptied before its cells are released, so nothing that runs meanwhile finds them
  // still selected.
  for (const auto& item : std::exchange(m_SelectedList, {})) item->Release();
  m_RootObj->SetActive(false);
}

// Rebuilds all cells for the current mode, whatever the tab: roles and races are sorted out later
// by Filtering. That way changing the tab needs no new cells.
void HeroList::InitList() {
  m_IsCostumeMode = false;
  m_TabButton->Init({this, &HeroList::OnPressTab_Role})
      ->UpdateSelectTabButtonUI(ToInt(m_CurrentRoleTabType));
  const bool isRace = m_SelectMode == HeroSelectMode::Race || m_SelectMode == HeroSelectMode::Duel;
  m_HeroSelectModeInfo.SetActive(isRace);
  if (isRace) {
    m_HeroSelectModeInfo.SetEffectActive(m_IsSelectModeOn);
    // The race's sprite is found by offset: a value of 2 gives sprite 282.
    m_HeroSelectModeInfo.SetValueImageSprite(
        m_HeroSpriteSet->GetSprite(To<SpriteType>(280 + m_SelectModeValue)));
  }

  // Locked heroes are added only for the detail mode, and before sorting, so they take their place
  // among the others. The sort is stable: heroes that compare equal keep the account's order.
  auto heroes = Store().GetAllHeroDatasList();
  if (m_SelectMode == HeroSelectMode::Detail)
    for (const auto& hero : Store().GetLockedHeroDatas()) heroes.push_back(hero);
  std::ranges::stable_sort(heroes, TarnHeroData::Sort);

  // The cells are about to show others.
  Super::Close();
  for (const auto& item : std::exchange(m_SelectedList, {})) item->Release();
  ClearListItem();
  // Made once and shared by all cells of this build.
  const HeroSupplies supplies;
  m_ScrollRect->AddRange(static_cast<int32_t>(heroes.size()), [&](int32_t position) {
    const auto& hero = heroes[static_cast<size_t>(position)];
    const auto item = AddListItem(hero->idHero);
    item->SetHeroData(hero);
    // The position is the one in the whole sorted list, before any filter.
    item->SetButtonMarker(Constant::Marker_HeroIDSlot + hero->idHero,
                          {Constant::Marker_HeroIndexSlot + position, -hero->idHero});
    SetMarks(item, supplies);
    return item;
  });
  GoOnTopList();
}

// Sets the marks a mode needs on a fresh cell. Notifications belong to the detail mode alone, and
// the four modes that return early show neither assignment nor usability. The rest show the
// assignment, and four of them also check the hero against their own rule.
void HeroList::SetMarks(const Ref<HeroListItem>& item, const HeroSupplies& supplies) const {
  if (m_SelectMode == HeroSelectMode::Detail)
    item->CheckNotification(supplies);
  else
    item->ResetNotification();
  item->ResetUsableData();
  switch (m_SelectMode) {
    case HeroSelectMode::PVP:
    case HeroSelectMode::HeroEquipSwap:
    case HeroSelectMode::GameFormSetting:
    case HeroSelectMode::HeroRevenge:
      return;
    default:
      item->CheckAssignData();
  }
  if (m_SelectMode == HeroSelectMode::Race)
    item->CheckUsableData(m_SelectModeValue);
  else if (m_SelectMode == HeroSelectMode::WorldBoss)
    item->CheckUsableData(m_WorldBossData);
  else if (m_SelectMode == HeroSelectMode::GuildBattle)
    item->CheckUsableGuildData(Datatable::settingData->GBMinHeroRank);
  else if (m_SelectMode == HeroSelectMode::Duel)
    item->CheckUsableDuelData(m_SelectModeValue);
}

// ----- selection from outside -----

void HeroList::InitSelectedList(const std::vector<SelectedHeroData>& datas, bool isCallAction) {
  // Heroes without a cell are skipped. Modes with a single choice go straight to the base class,
  // past the checks a touch would meet, and PVP selects nothing here. The others add the cell
  // without regard to m_MaxNumber; one that is already selected is neither added nor reported
  // again.
  for (const auto& data : datas) {
    const auto item = Find(data.idHero);
    if (!item) continue;
    switch (m_SelectMode) {
      case HeroSelectMode::Detail:
      case HeroSelectMode::Gather:
      case HeroSelectMode::HeroEquipSwap:
        Super::OnSelectItem(item);
        break;
      case HeroSelectMode::PVP:
        break;
      default:
        if (IsSelected(item)) continue;
        item->SetSelectType(data.selectType);
        m_SelectedList.push_back(item);
    }
    if (isCallAction) CallAction(item);
  }
}

// Only PVP adds to the selection here. In other modes the ids are just reported, if isCallAction
// asks for it.
void HeroList::InitSelectedList(const std::vector<int32_t>& idHeroes, bool isCallAction) {
  for (const int32_t idHero : idHeroes) {
    const auto item = Find(idHero);
    if (!item) continue;
    if (m_SelectMode == HeroSelectMode::PVP) {
      if (IsSelected(item)) continue;
      item->SetSelectType(HeroSelectType::Elite);
      m_SelectedList.push_back(item);
    }
    if (isCallAction) CallAction(item);
  }
}

void HeroList::ExpectHero(bool isWanted) {
  // The wish is offered to the cells in turn until one takes it; the rest are then told false. If
  // the second of three accepts, they get true, true, false. Starting with false clears them all.
  for (const auto& item : m_ItemsList) isWanted &= !item->Expect(isWanted);
}

void HeroList::SelectItem(int32_t idHero) {
  if (m_SelectMode != HeroSelectMode::Detail && m_SelectMode != HeroSelectMode::HeroEquipSwap)
    return;
  // Selects without telling the listeners, unlike a touch.
  if (const auto item = Find(idHero)) Super::OnSelectItem(item);
}

// Takes a hero out of a multiple selection, without telling the listeners. The modes that return
// have none to change from here.
void HeroList::ReleaseItem(int32_t idHero) {
  switch (m_SelectMode) {
    case HeroSelectMode::Detail:
    case HeroSelectMode::Gather:
    case HeroSelectMode::PVP:
    case HeroSelectMode::HeroRevenge:
      return;
    default:
      if (const auto item = Find(idHero)) Deselect(item);
  }
}

// Changes only how the cells look: m_SelectedList stays as it is, so the caller's ids count for
// the display alone.
void HeroList::UpdateUI(const std::vector<int32_t>& selectedHeroList) {
  for (const auto& item : m_ItemsList) {
    if (std::ranges::find(selectedHeroList, item->GetID()) != selectedHeroList.end())
      item->SetSelectType(HeroSelectType::Elite);
    else
      item->Release();
  }
}

bool HeroList::IsSelected(const Ref<HeroListItem>& item) const {
  return std::ranges::find(m_SelectedList, item) != m_SelectedList.end();
}
void HeroList::Deselect(const Ref<HeroListItem>& item) {
  item->Release();
  std::erase(m_SelectedList, item);
}

// ----- who is shown -----

void HeroList::SetCostumeMode(bool val) {
  m_IsCostumeMode = val;
  // The tab stays the same while the rule in IsFit changes, so the filter must be forced.
  Filtering(m_CurrentRoleTabType, true);
  if (val) GoOnTopList();
}
// Pressing the tab that is already open filters nothing again, but still calls the listener and
// goes to the top.
void HeroList::OnPressTab_Role(int32_t role) {
  onClickRoleTabButton(To<RoleTabType>(role));
  Filtering(To<RoleTabType>(role), false);
  GoOnTopList();
}
void HeroList::OnClickBtn_SelectMode() {
  m_IsSelectModeOn = !m_IsSelectModeOn;
  m_HeroSelectModeInfo.SetEffectActive(m_IsSelectModeOn);
  Filtering(m_CurrentRoleTabType, true);
  GoOnTopList();
}

void HeroList::Filtering(RoleTabType roleTabType, bool isForced) {
  if (m_CurrentRoleTabType == roleTabType && !isForced) return;
  m_CurrentRoleTabType = roleTabType;
  m_ScrollRect->Filter(
      [this](const Ref<QXScrollRectItem>& item) { return IsFit(*item.As<HeroListItem>()); });
  // Counted after filtering, so the notice also appears when the player has heroes but none fits.
  m_EmptyObj->SetActive(m_ScrollRect->count() == 0);
}

// Decides whether a cell passes the present filters. Outside the detail mode, locked heroes and
// those without character data never pass. When the race switch is on, the race gives the final
// answer. In an equipment swap m_FilterdHero is hidden on a role's tab, but not on ALL.
bool HeroList::IsFit(const HeroListItem& item) const {
  const auto& hero = item.GetHeroData();
  if (m_IsCostumeMode && !Datatable::IsExistHeroCostumeData(hero->idHero)) return false;
  if (m_SelectMode != HeroSelectMode::Detail && (hero->isLocked || !hero->charData())) return false;
  const bool isAll = m_CurrentRoleTabType == RoleTabType::ALL;
  if (!isAll && hero->role() != ToInt(m_CurrentRoleTabType)) return false;
  const bool isRace = m_SelectMode == HeroSelectMode::Race || m_SelectMode == HeroSelectMode::Duel;
  if (isRace && m_IsSelectModeOn) return hero->race() == m_SelectModeValue;
  return isAll || m_SelectMode != HeroSelectMode::HeroEquipSwap || hero->idHero != m_FilterdHero;
}

// ----- touches -----

void HeroList::CallAction(const Ref<HeroListItem>& item) {
  onClickHeroID(item->GetID());
  onClickHeroListItem(item);
}

// Splits touches by mode. Gather first turns away heroes already sent out and then acts like the
// other single choices. PVP leaves the selection to its listener, GameFormSetting toggles without
// further checks, and HeroRevenge only shows a message. All remaining modes go through
// TouchMultiSelect.
void HeroList::OnSelectItem(const Ref<HeroListItem>& item) {
  switch (m_SelectMode) {
    case HeroSelectMode::Gather:
      if (item->GetHeroData()->isGatherDispatch())
        return AccountHooks::ShowMessage(Datatable::GetUIText(
            UITextEnum::COMMON_DISABLE_HERO_GATHER, item->GetHeroData()->name()));
      [[fallthrough]];
    case HeroSelectMode::Detail:
    case HeroSelectMode::HeroEquipSwap:
      Super::OnSelectItem(item);
      return CallAction(item);
    case HeroSelectMode::PVP:
      return CallAction(item);
    case HeroSelectMode::GameFormSetting:
      if (IsSelected(item))
        Deselect(item);
      else
        AddOrRefuse(item);
      return CallAction(item);
    case HeroSelectMode::HeroRevenge:
      return Say(UITextEnum::GAMEFORMEDIT_PVP_REVENGE_DECK);
    default:
      TouchMultiSelect(item);
  }
}

void HeroList::TouchMultiSelect(const Ref<HeroListItem>& item) {
  const auto& hero = item->GetHeroData();
  if (!IsSelected(item)) {
    // A refusal has already shown its reason, so the listeners hear nothing.
    if (Refuses(item)) return;
    AddOrRefuse(item);
  } else if (m_SelectMode == HeroSelectMode::GuildBattle && hero->isBroken() &&
             !hero->isGatherDispatch()) {
    // A selected hero that is broken isn't dropped at once: the popup offers recovery, and only
    // its cancel button deselects the hero and reports it.
    return CallRecoveryGBBroken(item, true);
  } else {
    Deselect(item);
  }
  CallAction(item);
}

// Returns true if the hero can't be chosen, after showing why. The checks end at the first that
// applies, so a hero sent to gather gets that message even if it is also banned.
bool HeroList::Refuses(const Ref<HeroListItem>& item) {
  const auto& hero = item->GetHeroData();
  const auto refuse = [](const std::string& text) {
    AccountHooks::ShowMessage(text);
    return true;
  };
  if (hero->isGatherDispatch())
    return refuse(Datatable::GetUIText(UITextEnum::COMMON_DISABLE_HERO_GATHER, hero->name()));
  if (m_WorldBossData && m_WorldBossData->IsHeroBan(hero))
    return refuse(m_WorldBossData->GetHeroBanText(hero));
  if (m_SelectMode == HeroSelectMode::Duel && Store().duelSeasonInfo->IsBannedHero(hero->idHero))
    return refuse(Datatable::GetUIText(UITextEnum::COMMON_DISABLE_HERO_BAN));
  if (m_SelectMode != HeroSelectMode::GuildBattle) return false;
  if (!Datatable::IsFitGuildBattleRank(hero->rank))
    return refuse(Datatable::GetUIText(UITextEnum::COMMON_DISABLE_HERO_GBMINRANK,
                                       Datatable::settingData->GBMinHeroRank));
  if (!hero->isBroken()) return false;
  // The hero remains refused while recovery is offered; nothing selects it here afterwards.
  CallRecoveryGBBroken(item, false);
  return true;
}

void HeroList::AddOrRefuse(const Ref<HeroListItem>& item) {
  // At the limit the cell is released, not added: with a maximum of 5, a sixth hero leaves the
  // five as they are.
  if (static_cast<int32_t>(m_SelectedList.size()) >= m_MaxNumber) return item->Release();
  item->SetSelectType(m_SelectType);
  m_SelectedList.push_back(item);
}

void HeroList::CallRecoveryGBBroken(const Ref<HeroListItem>& item, bool isRelease) {
  const auto hero = item->GetHeroData();
  // The price depends on the time left until the hero recovers. It is worked out when the popup
  // opens, and the same amount is checked against the player's cash on OK.
  const int32_t cost =
      Util::GetCompleteCost(TarnHandler::serverTime(), hero->brokenEndTime(),
                            Datatable::settingData->InstantCompleteCostOnHeroCoolTime);
  const auto popup = SystemPopupManager::Inst()->ShowTwoButtonCostPopup(
      UITextEnum::COMMON_BROKEN_RECOVERY, SpecialItemID::Cash, cost);
  popup->SetClickOKButtonAction(Bound(this, [idHero = hero->idHero, cost] {
    if (Store().IsEnoughCash(cost, true)) TarnHandler::doRecoveryGBBroken(idHero);
  }));
  // Only a hero that was selected has something to undo on cancel.
  if (isRelease)
    popup->SetClickCancelButtonAction(Bound(this, [this, item] {
      Deselect(item);
      CallAction(item);
    }));
}

// ----- the account has changed -----

void HeroList::UpdateHeroData(int32_t key, Rec<TarnHeroData>) {
  if (!m_RootObj->ActiveInScene()) return;
  const auto item = Find(key);
  if (!item) return;
  // The cell takes the new data before the list is arranged again, so that the order can follow
  // the change.
  item->UpdateData();
  RearrangeListItem();
}
void HeroList::UpdateUserData(UserDataFlag) {
  if (m_RootObj->ActiveInScene()) UpdateMode();
}
void HeroList::RefreshData() {
  for (const auto& item : m_ItemsList) item->UpdateData();
  UpdateMode();
}

// Renews the marks that may change while the list is open. Only the detail and guild battle modes
// have any here; in other modes the cells keep what SetMarks gave them.
void HeroList::UpdateMode() {
  const HeroSupplies supplies;
  for (const auto& item : m_ItemsList) {
    if (m_SelectMode == HeroSelectMode::Detail) {
      item->CheckNotification(supplies);
      item->CheckAssignData();
    } else if (m_SelectMode == HeroSelectMode::GuildBattle) {
      item->CheckAssignData();
      item->CheckUsableGuildData(Datatable::settingData->GBMinHeroRank);
    }
  }
}

}  // namespace Tarn
