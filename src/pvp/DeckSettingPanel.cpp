/*
 * Lets the player fill a formation with elite and support heroes and saves it on leaving. Show
 * takes the formation from its arguments and builds the slots and the hero list. From then on the
 * two vectors of ids hold the choice: a click on a hero or a slot changes at most one entry, and
 * UpdateFormationUI sorts and redraws the whole team. The chosen ids go back into the formation's
 * record only in SaveForm, when the panel hides.
 */
#include "pvp/DeckSettingPanel.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "cores/CoreListFilterButtonItem.h"
#include "data/GameRules.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "heroes/HeroList.h"
#include "pvp/DuelRuleItem.h"
#include "pvp/Formation.h"
#include "records/DeviceSaveManager.h"
#include "records/SeasonInfo.h"
#include "records/TarnHeroData.h"
#include "stats/CombatPoint.h"
#include "ui/HudManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(DeckSettingPanel,
           FIELDS(m_TypeText, m_CombatPointText, m_EliteParent, m_SupportParent,
                  m_GameFormEditCharListItemPrefab, m_AutoSkillEnableSettingButton,
                  m_AutoExplorationObject, m_DuelRulePrefabGenerator, m_HeroListParent,
                  m_HeroListPrefab),
           IN(m_AutoSkillEnableSettingButton, m_AutoSkillEnableOnImage, m_AutoSkillEnableOffImage),
           IN(m_AutoExplorationObject, m_AutoExplorationButton),
           KIND(m_DuelRulePrefabGenerator.m_Prefab, DuelRuleItem),
           SET(m_DuelRulePrefabGenerator.m_IsMakeOnAwake, false), WITH(m_EliteParent, RowLayout),
           WITH(m_SupportParent, RowLayout),
           BIND(m_AutoSkillEnableSettingButton, OnClickAutoSettingButton), HUD(BackButton),
           SET(self.HudController.m_TitleTextEnum, UITextEnum::GAMEFORMSETTING_TITLE),
           LABEL(m_AutoSkillEnableSettingButton, GAMEFORMEDIT_AUTO_SETTING),
           LABEL(m_AutoExplorationButton.m_ConditionText, DECKSETTING_AUTO_EXPLORATION))

// ----- opening -----

void DeckSettingPanel::Show(const Args& values) {
  // These are the five values that Hide gives to SavePanelData, in the same order. With fewer of
  // them nothing is filled.
  if (values.size() >= 5) {
    m_GameFormBattleType = values[0].As<GameFormBattleType>();
    m_GameFormType = values[1].As<GameFormType>();
    m_GameFormIndex = values[2].As<int32_t>();
    // A value of another type leaves the formation null, which ShowPanel takes as not saved yet.
    const auto* data = values[3].If<Rec<GameFormData>>();
    m_GameFormData = data ? *data : nullptr;
    m_isGameFormAutoIndex = values[4].As<bool>();
    ShowPanel();
  }
  CompleteShowAnimation();
}

// The order counts: ShowType sets the numbers of places that MakeSlots and LoadForm use, and
// UpdateFormationUI needs the slots, the ids and the hero list.
void DeckSettingPanel::ShowPanel() {
  ShowType();
  ShowDuelRule();
  // Relies on the order of the enum: Pvp and the types before it count as presets.
  const bool isPreset = m_GameFormType <= GameFormType::Pvp;
  m_AutoExplorationObject->SetActive(isPreset);
  if (isPreset) {
    m_AutoExplorationButton->SetOnClickItem(
        {this, &DeckSettingPanel::OnClickAutoExplorationButton});
    // The box gets the opposite of the flag, here as in OnClickAutoExplorationButton, which passes
    // false once the flag is true. Both places have to change together.
    m_AutoExplorationButton->SetCheckBox(!m_isGameFormAutoIndex);
  }
  MakeSlots();
  // Comes after MakeSlots, so that the new slots start hidden like the rest.
  SetAutoSkillShown(false);
  const bool isAutoSkillAvailable =
      m_GameFormType != GameFormType::Duel &&
      Store().IsExistArea(Datatable::settingData->AutoSettingEnableArea);
  m_AutoSkillEnableSettingButton->object()->SetActive(isAutoSkillAvailable);
  // Asked before LoadForm, which replaces a null record by a complete one and so removes the
  // difference.
  const bool isSaved = static_cast<bool>(m_GameFormData);
  LoadForm(isAutoSkillAvailable);
  OpenHeroList(isSaved);
  UpdateFormationUI();
}

void DeckSettingPanel::ShowType() {
  const auto& setting = *Datatable::settingData;
  m_MaxEliteHeroNum = GetElitePlaceCount();
  // Other types have no support places: 0 gives them neither support slots nor support ids.
  m_MaxSupportHeroNum = m_GameFormType == GameFormType::Deck10  ? setting.MaxSupportHeroNum
                        : m_GameFormType == GameFormType::Arena ? setting.MaxArenaSupportHeroNum
                                                                : 0;
  const auto title = [&] {
    switch (m_GameFormType) {
      case GameFormType::Deck10:
        return UITextEnum::GAMEFORMSETTING_TAB2;
      case GameFormType::Pvp:
        return UITextEnum::GAMEFORMSETTING_TAB3;
      case GameFormType::Arena:
        return UITextEnum::ARENA_TITLE;
      case GameFormType::Duel:
        return UITextEnum::DUEL_TITLE;
      default:
        return UITextEnum::GAMEFORMSETTING_TAB1;
    }
  };
  m_TypeText->SetText(Datatable::GetUIText(title()));
}

void DeckSettingPanel::ShowDuelRule() {
  const bool isDuel = m_GameFormType == GameFormType::Duel;
  m_DuelRulePrefabGenerator->object()->SetActive(isDuel);
  if (!isDuel) return;
  // Generated at the first duel and kept; later calls only set its data.
  if (!m_DuelRuleItem) m_DuelRuleItem = m_DuelRulePrefabGenerator->Get<DuelRuleItem>();
  m_DuelRuleItem->SetData(*Store().duelSeasonInfo);
}

void DeckSettingPanel::MakeSlots() {
  // Slots of an earlier call are given back first, else the rows would grow with each one.
  GameFormEditCharListItem::Release(m_EliteListItems);
  GameFormEditCharListItem::Release(m_SupportListItems);
  const Action<int32_t> onClick(this, &DeckSettingPanel::SelectFormMemberSlot);
  GameFormEditCharListItem::Add(m_EliteListItems, m_GameFormEditCharListItemPrefab, m_EliteParent,
                                m_MaxEliteHeroNum, true, 0, onClick);
  // Support slots are numbered from FirstSupport(), not from the number of elite slots, so that a
  // slot's number is also its hero's position in idHeroes.
  GameFormEditCharListItem::Add(m_SupportListItems, m_GameFormEditCharListItemPrefab,
                                m_SupportParent, m_MaxSupportHeroNum, false,
                                Formation::FirstSupport(), onClick);
}

void DeckSettingPanel::LoadForm(bool isAutoSkillAvailable) {
  m_GameFormData = Formation::Complete(m_GameFormType, m_GameFormData);
  auto& flags = m_GameFormData->isAutoSkillEnables;
  // Where the player has no choice, every flag is turned on in the record itself, whatever was
  // stored before.
  if (!isAutoSkillAvailable) flags.assign(flags.size(), true);
  const auto elite = m_GameFormData->idHeroes.begin(), support = elite + Formation::FirstSupport();
  // Both ranges are read without a check, so idHeroes must reach to the last support place.
  // Entries between the last elite place and FirstSupport() are not taken over, and SaveForm
  // writes 0 there.
  m_EliteHeroIDs.assign(elite, elite + m_MaxEliteHeroNum);
  m_SupportHeroIDs.assign(support, support + m_MaxSupportHeroNum);
}

void DeckSettingPanel::OpenHeroList(bool isSaved) {
  if (!m_HeroList) {
    m_HeroList = GameObjectPool::Pop(m_HeroListPrefab, m_HeroListParent);
    m_HeroList->object()->SetAsFirstSibling();
  }
  m_HeroList->SetSelectType(HeroSelectType::Elite);
  // Keeps a single handler when the list is already open. With two, one click would put a hero
  // into the team and at once take it out again.
  m_HeroList->onClickHeroListItem.Remove(this, &DeckSettingPanel::OnClickHeroListItem);
  m_HeroList->onClickHeroListItem.Add(this, &DeckSettingPanel::OnClickHeroListItem);

  // Stays without a value for a formation that was not saved, which is different from a list of
  // ids. A saved one also passes on the zeros of its free places.
  HeroList::Selection selected;
  if (isSaved) {
    selected.emplace();
    for (const int32_t id : m_EliteHeroIDs) selected->push_back({id, HeroSelectType::Elite});
    for (const int32_t id : m_SupportHeroIDs) selected->push_back({id, HeroSelectType::Supporter});
  }
  const bool isDuel = m_GameFormBattleType == GameFormBattleType::Duel;
  m_HeroList->OpenHeroList(isDuel ? HeroSelectMode::Duel
                           : m_GameFormBattleType == GameFormBattleType::None
                               ? HeroSelectMode::GameFormSetting
                               : HeroSelectMode::Battle,
                           isDuel ? Store().duelSeasonInfo->raceBuff : 0,
                           m_MaxEliteHeroNum + m_MaxSupportHeroNum, selected, false, isSaved);
}

// ----- choosing heroes -----

void DeckSettingPanel::OnClickHeroListItem(Ref<HeroListItem> item) {
  // A hero in the team is taken out, another one goes to the first free place. With elite {7, 0,
  // 0}, a click on 9 gives {7, 9, 0} before sorting, and a second click on 9 leaves only 7 again.
  const int32_t idHero = item->GetID();
  for (auto* ids : {&m_EliteHeroIDs, &m_SupportHeroIDs}) {
    const auto slot = std::ranges::find(*ids, idHero);
    if (slot == ids->end()) continue;
    *slot = 0;
    item->Release();
    return UpdateFormationUI();
  }
  // Reached only if neither row holds the hero, so a click cannot put an id in twice. Elite places
  // are filled before support, and with no place free the click changes nothing.
  for (auto* ids : {&m_EliteHeroIDs, &m_SupportHeroIDs}) {
    const auto slot = std::ranges::find(*ids, 0);
    if (slot == ids->end()) continue;
    *slot = idHero;
    item->SetSelectType(ids == &m_EliteHeroIDs ? HeroSelectType::Elite : HeroSelectType::Supporter);
    return UpdateFormationUI();
  }
}

void DeckSettingPanel::SelectFormMemberSlot(int32_t slotIndex) {
  const bool isElite = slotIndex < Formation::FirstSupport();
  auto& ids = isElite ? m_EliteHeroIDs : m_SupportHeroIDs;
  const auto slot =
      static_cast<size_t>(isElite ? slotIndex : slotIndex - Formation::FirstSupport());
  // The cast turns a negative index into a huge one, so this check stops it too. With
  // FirstSupport() at 5, slot 6 is entry 1 of the support row.
  if (slot >= ids.size()) return;
  // The exchange empties the place and gives the hero that was there; for a free place that is 0
  // and the list is left alone.
  if (const int32_t idHero = std::exchange(ids[slot], 0)) m_HeroList->ReleaseItem(idHero);
  UpdateFormationUI();
}

// ----- what is shown -----

void DeckSettingPanel::SortByProtect(std::vector<int32_t>& ids) const {
  // A zero sorts behind every hero and equal to another zero, so free places gather at the end and
  // GetHeroData is not asked for id 0. From {0, 8, 0, 3} come 8 and 3, in the order of their
  // protection, then two zeros. Heroes that compare equal keep their order.
  std::ranges::stable_sort(ids, [](int32_t a, int32_t b) {
    if (a == 0 || b == 0) return a != 0 && b == 0;
    return TarnHeroData::SortByProtect(Store().GetHeroData(a), Store().GetHeroData(b));
  });
}

// Sorting comes before drawing, so a hero may move to another slot after a click, and a slot's
// number refers to the sorted order.
void DeckSettingPanel::UpdateFormationUI() {
  SortByProtect(m_EliteHeroIDs);
  SortByProtect(m_SupportHeroIDs);
  // Free places count neither in the sum nor in the number: two heroes of 100 and 300 in a team of
  // five places give 400 and 2.
  double sum = 0;
  size_t count = 0;
  for (const auto* ids : {&m_EliteHeroIDs, &m_SupportHeroIDs})
    for (const int32_t id : *ids)
      if (id != 0) sum += GetMyHeroCombatPoint(Store().GetHeroData(id)), ++count;
  // Slot i shows id i. This needs both lists to be equally long, which holds because MakeSlots and
  // LoadForm use the same numbers of places.
  for (size_t i = 0; i < m_EliteListItems.size(); ++i)
    ShowSlot(m_EliteListItems[i], m_EliteHeroIDs[i], true);
  for (size_t i = 0; i < m_SupportListItems.size(); ++i)
    ShowSlot(m_SupportListItems[i], m_SupportHeroIDs[i], false);
  m_CombatPointText->SetText(Formation::AverageCombatPoint(sum, count));
  // Support is announced only once the elite row is full, the order in which OnClickHeroListItem
  // fills the places.
  const bool isEliteFull = std::ranges::count(m_EliteHeroIDs, 0) == 0;
  m_HeroList->SetSelectType(isEliteFull ? HeroSelectType::Supporter : HeroSelectType::Elite);
  // False only if both rows are full.
  m_HeroList->ExpectHero(!isEliteFull || std::ranges::count(m_SupportHeroIDs, 0) > 0);
}

void DeckSettingPanel::ShowSlot(const Ref<GameFormEditCharListItem>& slot, int32_t idHero,
                                bool isElite) {
  if (idHero == 0) return slot->ResetData();
  const auto hero = Store().GetHeroData(idHero);
  slot->SetData(hero, true);
  // Support slots have the choice where the formation keeps it for them.
  const auto& flags = m_GameFormData->isAutoSkillEnables;
  // The flag is found by the slot's number, not by its place in the row, just as SaveForm writes
  // it back. A number beyond the flags reads as off.
  const auto flagIndex = static_cast<size_t>(slot->slotIndex);
  const bool hasFlag = flagIndex < flags.size();
  slot->SetAutoSkillEnableSetting(hasFlag && flags[flagIndex], isElite || hasFlag);
  // As long as nobody can go, the team stays together.
  const bool canAnybodyGo = std::ranges::any_of(
      Store().heroes, [this](auto& entry) { return !IsNotUsableHero(entry.second); });
  slot->ShowUnusable(IsNotUsableHero(hero), canAnybodyGo);
  if (m_GameFormBattleType == GameFormBattleType::Duel)
    slot->CheckUsableDuelData(hero, Store().duelSeasonInfo->raceBuff);
}

double DeckSettingPanel::GetMyHeroCombatPoint(const Rec<TarnHeroData>& hero) {
  // Every click redraws the whole team, so a hero's value is worked out once and kept until Hide.
  // The duel's factor is already in it; if the map were not cleared there, a favoured hero would
  // bring its duel value into another type of formation.
  const auto known = myCombatPoints.find(hero->idHero);
  if (known != myCombatPoints.end()) return known->second;
  const bool isFavoured =
      m_GameFormType == GameFormType::Duel && hero->race() == Store().duelSeasonInfo->raceBuff;
  return myCombatPoints[hero->idHero] = Util::GetMyHeroCombatPoint(
             hero, isFavoured ? Datatable::settingData->DuelBattleAdvantage : 1);
}

bool DeckSettingPanel::IsNotUsableHero(const Rec<TarnHeroData>& hero) const {
  // Without a battle type no hero is held back. Otherwise a gather dispatch rules a hero out, and
  // in a duel a ban does too.
  if (m_GameFormBattleType == GameFormBattleType::None) return false;
  return hero->isGatherDispatch() || (m_GameFormBattleType == GameFormBattleType::Duel &&
                                      Store().duelSeasonInfo->IsBannedHero(hero->idHero));
}

// ----- settings of the formation -----

void DeckSettingPanel::OnClickAutoSettingButton() { SetAutoSkillShown(!m_isShowAutoSkillEnable); }
void DeckSettingPanel::SetAutoSkillShown(bool isShow) {
  m_isShowAutoSkillEnable = isShow;
  for (const auto* slots : {&m_EliteListItems, &m_SupportListItems})
    for (const auto& slot : *slots) slot->ShowAutoSkillEnableSettingItem(isShow);
  m_AutoSkillEnableOnImage->object()->SetActive(isShow);
  m_AutoSkillEnableOffImage->object()->SetActive(!isShow);
}
// Another formation takes the mark away; here it can only be set.
void DeckSettingPanel::OnClickAutoExplorationButton(Ref<CoreListFilterButtonItem> box) {
  // The exchange returns the old flag, so only the first click gets past this line. The choice
  // reaches the device in SaveForm.
  if (std::exchange(m_isGameFormAutoIndex, true)) return;
  box->SetCheckBox(false);
}

// ----- leaving -----

void DeckSettingPanel::Hide(const Args& /*values*/) {
  // The list exists only after a complete ShowPanel, so it also tells whether there is a formation
  // to save.
  if (m_HeroList) {
    // Has to run before the slots are released and the ids cleared below, as it reads both.
    // SavePanelData then gets the updated record.
    SaveForm();
    SavePanelData({m_GameFormBattleType, m_GameFormType, m_GameFormIndex, m_GameFormData,
                   m_isGameFormAutoIndex});
    m_HeroList->onClickHeroListItem.Remove(this, &DeckSettingPanel::OnClickHeroListItem);
    m_HeroList->Close();
    GameObjectPool::Push(m_HeroList->object());
    m_HeroList = {};
  }
  GameFormEditCharListItem::Release(m_EliteListItems);
  GameFormEditCharListItem::Release(m_SupportListItems);
  m_EliteHeroIDs.clear();
  m_SupportHeroIDs.clear();
  myCombatPoints.clear();
  CompleteHideAnimation();
}

void DeckSettingPanel::SaveForm() {
  auto& ids = m_GameFormData->idHeroes;
  const auto support = ids.begin() + Formation::FirstSupport();
  // Filling starts where the copy of the elite ids ended: with FirstSupport() at 5, elite {7, 9,
  // 4} is stored as 7, 9, 4, 0, 0. Old ids in the gap would otherwise stay in the formation.
  std::fill(std::ranges::copy(m_EliteHeroIDs, ids.begin()).out, support, 0);
  std::ranges::copy(m_SupportHeroIDs, support);
  auto& flags = m_GameFormData->isAutoSkillEnables;
  // Slots numbered beyond the flags are skipped, so the vector keeps its length.
  for (const auto* slots : {&m_EliteListItems, &m_SupportListItems})
    for (const auto& slot : *slots)
      if (const auto flag = static_cast<size_t>(slot->slotIndex); flag < flags.size())
        flags[flag] = slot->isAutoSkillEnable();

  auto* device = DeviceSaveManager::Inst();
  // A formation for a battle is saved under its battle type and ends here, so the automatic index
  // below is touched only when there is no battle type.
  if (m_GameFormBattleType != GameFormBattleType::None)
    return device->SaveGameFormData(m_GameFormBattleType, 0, m_GameFormData, m_GameFormIndex);
  device->SaveGameFormData(m_GameFormType, m_GameFormData, m_GameFormIndex);
  // Without the flag nothing is written, so the index stored earlier stays as it is.
  if (m_isGameFormAutoIndex) device->SaveGameFormAutoIndex(m_GameFormType, m_GameFormIndex);
}

}  // namespace Tarn
