// Which heroes stand in the formation.
#include <algorithm>
#include <set>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/GuildLookup.h"
#include "data/character/CharacterTables.h"
#include "data/character/StatLookup.h"
#include "data/world/StageTables.h"
#include "framework/LogFormat.h"
#include "heroes/HeroList.h"
#include "pvp/Formation.h"
#include "pvp/GameFormEditGatherInfoItem.h"
#include "pvp/GameFormEditPanel.h"
#include "records/DeviceSaveManager.h"
#include "records/PvpLog.h"
#include "records/TarnEPData.h"
#include "records/TarnEPPVPData.h"
#include "records/TarnHeroData.h"
#include "records/WorldBossRecords.h"
#include "shell/SoundManager.h"
#include "stats/CombatPoint.h"
#include "ui/QXExtensions.h"

namespace Tarn {

// ----- filling the slots -----

void GameFormEditPanel::InitForm() {
  curMyCombatPointIndex = m_MaxSupportHeroCount > 0 ? 1 : 0;
  for (size_t i = 0; i < m_MyCombatPointBoxes.size(); ++i)
    m_MyCombatPointBoxes[i]->SetActive(i == curMyCombatPointIndex);
  const Action<int32_t> onClick(this, &GameFormEditPanel::SelectFormMemberSlot);
  // Released first, so that slots of an earlier call don't stay beside the new ones. The new slots
  // must exist before the formation is restored, because RestoreAutoSkills takes the number of
  // switches from them.
  GameFormEditCharListItem::Release(m_EliteSlots);
  GameFormEditCharListItem::Release(m_SupportSlots);
  GameFormEditCharListItem::Add(m_EliteSlots, m_GameFormEditCharSlotPrefab,
                                m_GameFormEditCharSlotParent, m_MaxEliteHeroCount, true, 0,
                                onClick);
  GameFormEditCharListItem::Add(m_SupportSlots, m_GameFormEditCharSlotPrefab,
                                m_GameFormEditCharSlotParent, m_MaxSupportHeroCount, false,
                                Formation::FirstSupport(), onClick);
  UpdateSortedHeros();
  SetHeroRecommendations();
  if (IsCategory(EP_CATEGORY::PVP_HERO_REVENGE))
    RestoreRevengeForm();
  else
    RestoreForm(!IsCategory(EP_CATEGORY::RACE_BATTLE) &&
                static_cast<int32_t>(sortedHeros.size()) <= m_MaxEliteHeroCount);
  // Takes the restored elites as the state to compare with, so that the next click is measured
  // against them and the restored switches survive.
  UpdateForm(true);
  SaveDeck();
  OpenHeroList();
}

// Heroes without charData are dropped before the sort, so no place in sortedHeros refers to one.
// The sort is stable: heroes that SortByProtect holds equal keep the order in which the store gave
// them.
void GameFormEditPanel::UpdateSortedHeros() {
  sortedHeros = Store().GetAllHeroDatas();
  std::erase_if(sortedHeros, [](auto& hero) { return !hero->charData(); });
  std::ranges::stable_sort(sortedHeros, TarnHeroData::SortByProtect);
}

// Writes the mark for each hero in sortedHeros, so one left from an earlier battle is overwritten.
// Outside race battles one role bit shared with the advice is enough: roles 6 and advice 4 give 4,
// which marks the hero. Without advice nobody is marked there.
void GameFormEditPanel::SetHeroRecommendations() {
  const auto advice = m_EventPoint->GetAdvice();
  for (const auto& hero : sortedHeros)
    hero->Recommended = IsCategory(EP_CATEGORY::RACE_BATTLE)
                            ? hero->Race() == m_EventPoint->AllyRace()
                            : advice && (hero->GetHeroData()->DetailRole & advice->DetailRole) != 0;
}

int32_t GameFormEditPanel::FindSortedHero(int32_t idHero) const {
  const auto hero = std::ranges::find_if(sortedHeros, [&](auto& h) { return h->idHero == idHero; });
  return hero == sortedHeros.end() ? -1 : static_cast<int32_t>(hero - sortedHeros.begin());
}
// Slot numbers can have a gap between the last elite and FirstSupport(). With 3 elite places, slot
// 3 is refused if FirstSupport() is larger; with 2 support places, only FirstSupport() and the
// number after it pass as supports.
bool GameFormEditPanel::IsValidHeroSlot(int32_t index) const {
  return index < Formation::FirstSupport()
             ? index < m_MaxEliteHeroCount
             : index - Formation::FirstSupport() < m_MaxSupportHeroCount;
}
void GameFormEditPanel::AddItem(int32_t slotIndex, int32_t sortedHeroIndex) {
  (slotIndex < Formation::FirstSupport() ? eliteIndices : supportIndices)
      .push_back(sortedHeroIndex);
}

// Elite slots for which nothing was saved start with the switch on, and surplus saved values are
// cut off. Afterwards there is one entry for each elite slot, which the at(i) calls rely on.
void GameFormEditPanel::RestoreAutoSkills() {
  m_IsAutoSkillEnables = m_GameFormData->isAutoSkillEnables;
  m_IsAutoSkillEnables.resize(m_EliteSlots.size(), true);
}

// Those that the player still owns, each once. Few heroes take the empty places by themselves, as
// long as they can fight.
void GameFormEditPanel::RestoreForm(bool isAutoFill) {
  auto ids = m_GameFormData->idHeroes;
  ids.resize(static_cast<size_t>(Formation::FirstSupport() + m_MaxSupportHeroCount));
  RestoreAutoSkills();
  eliteIndices.clear();
  supportIndices.clear();
  std::set<int32_t> used;
  // Marking those who can't fight as used keeps them from being restored as well as from being
  // filled in, so their saved slots become free.
  if (isAutoFill)
    for (int32_t i = 0; i < std::ssize(sortedHeros); ++i)
      if (IsNotUsableHero(sortedHeros[static_cast<size_t>(i)])) used.insert(i);
  std::vector<int32_t> freeSlots;
  for (int32_t slot = 0; slot < std::ssize(ids); ++slot) {
    if (!IsValidHeroSlot(slot)) continue;
    const int32_t index = FindSortedHero(ids[static_cast<size_t>(slot)]);
    if (index >= 0 && used.insert(index).second)
      AddItem(slot, index);
    else
      freeSlots.push_back(slot);
  }
  if (isAutoFill) {
    // With 4 heroes, of whom 0 and 2 are used, the first free slot gets 1 and the second gets 3;
    // next is then 4, and a third slot ends the loop. freeSlots is ascending, so elite places are
    // filled before support places.
    int32_t next = 0;
    for (const int32_t slot : freeSlots) {
      while (used.contains(next)) ++next;
      if (next >= static_cast<int32_t>(sortedHeros.size())) break;
      AddItem(slot, next++);
    }
  }
  std::ranges::sort(eliteIndices);
  std::ranges::sort(supportIndices);
  // Whoever moves up keeps what was chosen for him.
  const auto chosen = m_IsAutoSkillEnables;
  // ids still has the saved order, so a hero's position there tells which switch was his. With ids
  // 7, 9, 4 and switches on, off, on, hero 9 sorted to the front finds place 1 and takes the off
  // along to slot 0. The loop reads from a copy because it overwrites the switches as it goes.
  for (size_t i = 0; i < eliteIndices.size(); ++i) {
    const int32_t idHero = sortedHeros.at(static_cast<size_t>(eliteIndices[i]))->idHero;
    const auto place = static_cast<size_t>(std::ranges::find(ids, idHero) - ids.begin());
    m_IsAutoSkillEnables.at(i) = place >= chosen.size() || chosen[place];
  }
}

// The heroes who lost the battle take their revenge.
void GameFormEditPanel::RestoreRevengeForm() {
  RestoreAutoSkills();
  eliteIndices.clear();
  supportIndices.clear();
  // Without a log the formation stays empty. Heroes the player doesn't own are passed over, and
  // those beyond the elite places are left out.
  if (const auto log = Store().GetPvpDefenseLog(m_EventPoint->pvp->uidPvpHeroLog))
    for (const auto& [idHero, hero] : log->enemyHero) {
      const int32_t index = FindSortedHero(idHero);
      if (index >= 0 && static_cast<int32_t>(eliteIndices.size()) < m_MaxEliteHeroCount)
        eliteIndices.push_back(index);
    }
  std::ranges::sort(eliteIndices);
}

// The opponents are ordered by the same rule as the player's heroes. If there are more of them
// than slots, the surplus at the end of that order is logged and not shown.
void GameFormEditPanel::InitPvpForm() {
  GameFormEditCharListItem::Release(m_PvpEliteSlots);
  GameFormEditCharListItem::Add(m_PvpEliteSlots, m_GameFormEditCharSlotPrefab,
                                m_EnemyCharSlotParent, m_MaxEliteHeroCount, true, 0, {});
  std::vector<Hero> heroes;
  for (const auto& [id, hero] : m_EventPoint->pvp->hero) heroes.push_back(hero);
  std::ranges::stable_sort(heroes, TarnHeroData::SortByProtect);
  if (heroes.size() > m_PvpEliteSlots.size())
    LogError(
        ZU::Util::StringFormat("Pvp.Hero.Count({0}) > {1}", heroes.size(), m_PvpEliteSlots.size()));
  for (size_t i = 0; i < std::min(heroes.size(), m_PvpEliteSlots.size()); ++i)
    m_PvpEliteSlots[i]->SetData(heroes[i], false);
}

// ----- showing them -----

void GameFormEditPanel::UpdateForm(bool isInit) {
  // The switches belong to slots, not to heroes. When the elites change from 0, 2, 5 to 0, 5, slot
  // 1 holds somebody else, so all switches go back to on. A change among the supports leaves the
  // elites alone, and the choices are read back from the slots before those are redrawn.
  if (isInit)
    tempEliteIndices = eliteIndices;
  else if (IsChangeEliteIndices())
    m_IsAutoSkillEnables.assign(m_EliteSlots.size(), true);
  else  // what was chosen since then
    for (size_t i = 0; i < m_EliteSlots.size(); ++i)
      m_IsAutoSkillEnables.at(i) = m_EliteSlots[i]->isAutoSkillEnable();

  double sum = 0;
  for (size_t i = 0; i < m_EliteSlots.size(); ++i) {
    if (i < eliteIndices.size()) {
      sum += ShowHero(m_EliteSlots[i], eliteIndices[i]);
      m_EliteSlots[i]->SetAutoSkillEnableSetting(m_IsAutoSkillEnables.at(i), true);
    } else {
      m_EliteSlots[i]->ResetData();
    }
  }
  for (size_t i = 0; i < m_SupportSlots.size(); ++i) {
    if (i < supportIndices.size()) {
      sum += ShowHero(m_SupportSlots[i], supportIndices[i]);
      m_SupportSlots[i]->SetAutoSkillEnableSetting(false, false);
    } else {
      m_SupportSlots[i]->ResetData();
    }
  }
  ShowUnusableHeroes();
  CheckStartBattle();
  m_HeroList->ExpectHero(IsIncomplete());
  // With 4 elite places and some support places, the next hero is a supporter once 4 elites stand
  // and an elite before that. This has to agree with the order in which ClickHeroListItem_Battle
  // fills the groups.
  const bool isSupporter =
      m_MaxSupportHeroCount > 0 && static_cast<int32_t>(eliteIndices.size()) >= m_MaxEliteHeroCount;
  m_HeroList->SetSelectType(isSupporter ? HeroSelectType::Supporter : HeroSelectType::Elite);
  m_MyCombatPointTexts.at(curMyCombatPointIndex)
      ->SetText(Formation::AverageCombatPoint(sum, static_cast<size_t>(HeroCount())));
}

double GameFormEditPanel::ShowHero(const Ref<GameFormEditCharListItem>& slot,
                                   int32_t sortedHeroIndex) {
  const auto& hero = sortedHeros.at(static_cast<size_t>(sortedHeroIndex));
  slot->SetData(hero, true);
  slot->CheckUsableData(hero, IsPenaltyHero(hero), m_EventPoint->worldBossData(),
                        m_EventPoint->isGuildBattle() ? Datatable::settingData->GBMinHeroRank : 0);
  return GetMyHeroCombatPoint(sortedHeroIndex);
}

bool GameFormEditPanel::IsChangeEliteIndices() {
  return std::exchange(tempEliteIndices, eliteIndices) != eliteIndices;
}

// Worked out once per place and then kept, since UpdateForm asks for the whole team after each
// click. A hero with a race penalty is valued with 0.1 in place of 1.
double GameFormEditPanel::GetMyHeroCombatPoint(int32_t sortedHeroIndex) {
  const auto known = myCombatPoints.find(sortedHeroIndex);
  if (known != myCombatPoints.end()) return known->second;
  const auto& hero = sortedHeros.at(static_cast<size_t>(sortedHeroIndex));
  std::vector<Row<Datatable::WorldBossOption>> options;
  if (m_EventPoint->isWorldBoss()) options = m_EventPoint->worldBossOptions();
  return myCombatPoints[sortedHeroIndex] =
             Util::GetMyHeroCombatPoint(hero, IsPenaltyHero(hero) ? 0.1f : 1, options);
}

// ----- who can fight -----

bool GameFormEditPanel::IsNotUsableHero(const Hero& hero) const {
  // A hero out gathering can't fight in any battle. Against a world boss the ban alone decides
  // after that, and the guild battle rules aren't reached.
  if (hero->isGatherDispatch()) return true;
  if (const auto boss = m_EventPoint->worldBossData()) return boss->IsHeroBan(hero);
  return m_EventPoint->isGuildBattle() &&
         (hero->isBroken() || !Datatable::IsFitGuildBattleRank(hero->rank));
}
void GameFormEditPanel::ShowUnusableHeroes() {
  const auto isUnusable = [this](const Hero& hero) { return IsNotUsableHero(hero); };
  // As long as nobody can go, the team stays together.
  const bool isRemovable =
      !IsCategory(EP_CATEGORY::PVP_HERO_REVENGE) && !std::ranges::all_of(sortedHeros, isUnusable);
  const auto show = [&](const Slots& slots, const std::vector<int32_t>& indices) {
    for (size_t i = 0; i < indices.size(); ++i)
      slots.at(i)->ShowUnusable(isUnusable(sortedHeros.at(static_cast<size_t>(indices[i]))),
                                isRemovable);
  };
  show(m_EliteSlots, eliteIndices);
  show(m_SupportSlots, supportIndices);
}
bool GameFormEditPanel::IsPenaltyHero(const Hero& hero) const {
  return IsCategory(EP_CATEGORY::RACE_BATTLE) && hero->Race() != m_EventPoint->AllyRace();
}
GameFormEditPanel::Hero GameFormEditPanel::FindUnusableHero() const {
  for (const auto* indices : {&eliteIndices, &supportIndices})
    for (const int32_t index : *indices)
      if (const auto& hero = sortedHeros.at(static_cast<size_t>(index)); IsNotUsableHero(hero))
        return hero;
  return {};
}
bool GameFormEditPanel::IsValidGameFormation() const {
  return HeroCount() >= 1 && HeroCount() <= m_MaxEliteHeroCount + m_MaxSupportHeroCount;
}
// Counts only heroes able to fight as missing: with 5 places and 3 such heroes, 3 chosen are
// complete, because 3 < 5 holds but 3 < 3 doesn't. A revenge team never asks for more.
bool GameFormEditPanel::IsIncomplete() const {
  return HeroCount() < m_MaxEliteHeroCount + m_MaxSupportHeroCount &&
         !IsCategory(EP_CATEGORY::PVP_HERO_REVENGE) &&
         HeroCount() < Store().GetEnableBattleHeroCount(m_EventPoint->worldBossData(),
                                                        m_EventPoint->isGuildBattle());
}
void GameFormEditPanel::CheckStartBattle() {
  isValidForm = IsValidGameFormation();
  isUsableHero = IsUsableHeroes();
  ExpectStart();
}
void GameFormEditPanel::ExpectStart() {
  m_StartBattleBtn->object()->SetTag(isValidForm && isUsableHero ? "Expected" : "");
}
void GameFormEditPanel::CheckStartGather() {
  // Gathering has no formation to test, so the chosen hero alone decides. Without this line
  // ExpectStart would go by a value left from earlier.
  isUsableHero = true;
  isValidForm = static_cast<bool>(m_GatherInfoItem->data());
  ExpectStart();
  m_HeroList->ExpectHero(!isValidForm);
  QXExtensions::SetGrayScale(m_StartBattleBtn->image(), !isValidForm);
}

// Wounds of guild battles heal while the player looks on.
Routine GameFormEditPanel::UpdateFormGrayScale() {
  for (;;) {
    ShowUnusableHeroes();
    CheckStartBattle();
    co_await NextFrame();
  }
}

// ----- choosing -----

void GameFormEditPanel::OpenHeroList() {
  std::vector<SelectedHeroData> selected;
  for (const int32_t index : eliteIndices)
    selected.push_back({sortedHeros.at(static_cast<size_t>(index))->idHero, HeroSelectType::Elite});
  for (const int32_t index : supportIndices)
    selected.push_back(
        {sortedHeros.at(static_cast<size_t>(index))->idHero, HeroSelectType::Supporter});
  m_HeroList->SetStageAdvice(m_EventPoint->GetAdvice());
  const auto open = [&](HeroSelectMode mode, int32_t modeValue = 0) {
    m_HeroList->OpenHeroList(mode, modeValue, m_MaxEliteHeroCount + m_MaxSupportHeroCount, selected,
                             false, true, m_EventPoint->worldBossData());
    // InitForm calls UpdateForm before the list is opened, so the mark is set once more for the
    // opened list.
    m_HeroList->ExpectHero(IsIncomplete());
  };
  switch (m_EventPoint->Category()) {
    case EP_CATEGORY::PVP_HERO_REVENGE:
      return open(HeroSelectMode::HeroRevenge);
    case EP_CATEGORY::RACE_BATTLE:
      return open(HeroSelectMode::Race, m_EventPoint->selectRace);
    case EP_CATEGORY::STAGE_WORLDBOSS:
      return open(HeroSelectMode::WorldBoss);
    case EP_CATEGORY::GUILD_BATTLE:
      return open(HeroSelectMode::GuildBattle);
    default:
      return open(HeroSelectMode::Battle);
  }
}

void GameFormEditPanel::OnClickHeroListItem(Ref<HeroListItem> item) {
  if (!object()->ActiveInScene()) return;
  if (m_EventPoint->isGather())
    ClickHeroListItem_Gather(item);
  else
    ClickHeroListItem_Battle(item);
}

void GameFormEditPanel::ClickHeroListItem_Gather(const Ref<HeroListItem>& item) {
  SoundManager::PlayEffect(SoundEffect::HeroInForm);
  m_GatherInfoItem->SetHero(item->GetHeroData());
  CheckStartGather();
}

static void TellRevengeDeck() { Say(UITextEnum::GAMEFORMEDIT_PVP_REVENGE_DECK); }

void GameFormEditPanel::ClickHeroListItem_Battle(const Ref<HeroListItem>& item) {
  if (IsCategory(EP_CATEGORY::PVP_HERO_REVENGE)) return TellRevengeDeck();
  const int32_t index = FindSortedHero(item->GetID());
  // Both groups are searched, and a hit in either means that the click takes the hero out.
  // Supports don't move up when an elite leaves; the place goes to the next hero chosen.
  if (std::erase(eliteIndices, index) + std::erase(supportIndices, index) > 0) {
    SoundManager::PlayEffect(SoundEffect::HeroOutForm);
  } else {
    SoundManager::PlayEffect(SoundEffect::HeroInForm);
    const auto add = [&](std::vector<int32_t>& indices) {
      indices.push_back(index);
      // Keeps the places ascending: elites 0, 3, 4 with 2 added become 0, 2, 3, 4.
      std::ranges::sort(indices);
    };
    if (static_cast<int32_t>(eliteIndices.size()) < m_MaxEliteHeroCount)
      add(eliteIndices);
    else if (static_cast<int32_t>(supportIndices.size()) < m_MaxSupportHeroCount)
      add(supportIndices);
  }
  UpdateForm(false);
}

void GameFormEditPanel::SelectFormMemberSlot(int32_t slotIndex) {
  if (IsCategory(EP_CATEGORY::PVP_HERO_REVENGE)) return TellRevengeDeck();
  const bool isElite = slotIndex < Formation::FirstSupport();
  auto& indices = isElite ? eliteIndices : supportIndices;
  const auto place =
      static_cast<size_t>(isElite ? slotIndex : slotIndex - Formation::FirstSupport());
  if (place >= indices.size()) return;
  // The id has to be read before the erase, after which this position holds the next hero or none.
  // The list is told by id because the click came from a slot and not from the list.
  const int32_t idHero = sortedHeros.at(static_cast<size_t>(indices[place]))->idHero;
  indices.erase(indices.begin() + static_cast<std::ptrdiff_t>(place));
  m_HeroList->ReleaseItem(idHero);
  UpdateForm(false);
}

}  // namespace Tarn
