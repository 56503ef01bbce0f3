// Quests. The client counts the progress of running ones; the server stores the counters.
#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/SettingData.h"
#include "data/types/RewardTypeName.h"
#include "data/world/AreaLookup.h"
#include "data/world/AreaTables.h"
#include "data/world/QuestLookup.h"
#include "data/world/QuestTables.h"
#include "engine/Log.h"
#include "framework/SafeMath.h"
#include "records/TarnClientData.h"
#include "records/TarnHeroData.h"
#include "records/TarnRewardData.h"
#include "records/TarnStageLogData.h"
#include "records/TarnUserData.h"
#include "server/QuestRequests.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"

namespace Tarn {

using Datatable::dtDailyQuest;
using Datatable::dtMainQuest;
using Datatable::dtSubQuest;

namespace {

// The others are read from the account whenever they are asked for: GetSubQuestProgressValue.
bool IsCounted(QUEST_OBJECTIVE type) {
  using enum QUEST_OBJECTIVE;
  // Without a default, a compiler can warn when a new objective type is missing here. A type that
  // returns true gets its progress from the counters in clientData, so something has to report it
  // through UpdateSubQuestAction.
  switch (type) {
    case KILL_MONSTER:
    case PROMOTE_ITEM:
    case SEARCH_COUNT:
    case GET_TREASURE:
    case CLEAR_STAGE:
    case PVP_BASE_BATTLE:
    case PVP_HERO_BATTLE:
    case EXTRACT_ITEM:
    case GATHER_ITEM:
    case MIX_ITEM:
    case CLEAR_EXTRABOSS:
      return true;
    case OWN_ITEM:
    case HERO_NUMBER:
    case SUMMON_HERO:
    case HERO_LV:
    case HERO_RANK:
    case INSCRIPTION:
    case ENDINDEX:
      break;
  }
  return false;
}

// Gives a reference, so callers write straight into the record. Slots run from 0 to 2; whatever is
// above 1 ends up at val2.
int32_t& Counter(TarnSubQuestData& data, size_t slot) {
  return slot == 0 ? data.val0 : slot == 1 ? data.val1 : data.val2;
}

using Counters = TarnDictionary<int32_t, Rec<TarnSubQuestData>>;

// Finds the record or makes one. A new record is put into the dictionary before it is returned, so
// what the caller adds to it is kept and uploaded.
Rec<TarnSubQuestData> CounterRecord(Counters& counters, int32_t idQuest) {
  if (auto data = counters.Get(idQuest)) return data;
  auto data = Rec<TarnSubQuestData>::New();
  counters.Set(idQuest, data);
  return data;
}

// The sum comes in as 64 bits so that it can't overflow before it is cut: 8 plus 5 with a goal of
// 10 gives 10. There is no lower bound.
int32_t Capped(int64_t value, int32_t number) {
  return static_cast<int32_t>(std::min<int64_t>(value, number));
}

// Multiplies by 100 before dividing and drops the fraction, so 2 of 3 shows 66 and 100 isn't shown
// before the goal is met.
int32_t Percent(int64_t count, int64_t number) {
  return ZU::Util::Truncate(ZU::Util::Ratio(static_cast<double>(count) * 100, number));
}

}  // namespace

// ----- main quests -----

Row<Datatable::MainQuest> AccountDataStore::GetActiveMainQuest(int32_t searchId) const {
  // The first running quest of that search id wins. Ids without a table row are passed over.
  for (const auto& [key, idQuest] : mainQuests) {
    auto row = dtMainQuest[idQuest];
    if (row && row->SearchID == searchId) return row;
  }
  return nullptr;
}

// An id of 0 means that no main quest runs in the current area; the two getters below then find no
// row and give 0 as well.
int32_t AccountDataStore::GetCurrentAreaMainQuest() const {
  auto row = GetActiveMainQuest(GetCurrentIDSearch());
  return row ? row->ID : 0;
}

int32_t AccountDataStore::GetMainQuestSearchID() const {
  auto row = dtMainQuest[GetCurrentAreaMainQuest()];
  return row ? row->SearchID : 0;
}

int32_t AccountDataStore::GetMainQuestStageID() const {
  auto row = dtMainQuest[GetCurrentAreaMainQuest()];
  return row ? row->ObjStageID : 0;
}

// The id check comes first, or the stars would be looked up for search id 0 and stage 0 when no
// quest runs.
bool AccountDataStore::IsCompleteMainQuest() const {
  return GetCurrentAreaMainQuest() > 0 &&
         GetStageStar(GetMainQuestSearchID(), GetMainQuestStageID()) > 0;
}

bool AccountDataStore::IsCompletedQuest(bool isMainQuest, int32_t idQuest) const {
  return isMainQuest ? mainQuestLogs.contains(idQuest) : subQuestLogs.contains(idQuest);
}

bool AccountDataStore::IsCompletedEventTrigger(int32_t idEventTrigger) const {
  return eventLogs.Get(idEventTrigger) != 0;
}

bool AccountDataStore::IsAbleBuyQuestSlot() const {
  return user->subQuestSlot < Datatable::settingData->MaxSubQuest;
}

// The preceding quest is checked in either case, hero and area only with isCheckHero. Then a quest
// that names no hero fails, as does one whose hero isn't owned; level and evo must both reach the
// quest's values.
bool AccountDataStore::IsFitSubQuest(Row<Datatable::SubQuest> quest, bool isCheckHero) const {
  if (quest->TriggerSubQuest >= 1 && !IsCompletedQuest(false, quest->TriggerSubQuest)) return false;
  if (!isCheckHero) return true;
  auto hero = heroes.Get(quest->HeroID);
  if (quest->HeroID <= 0 || !hero) return false;
  if (quest->Area != 0 && !IsExistAreaByArea(quest->Area)) return false;
  return hero->level >= quest->HeroLv && hero->evo >= quest->HeroEvo;
}

// ----- counting -----

bool AccountDataStore::UpdateSubQuestAction(int32_t idQuest, QUEST_OBJECTIVE type, int32_t target,
                                            int32_t increase) {
  // Counts on one slot at most: the first whose target matches. If that slot is full the method
  // stops, even if a later slot has the same target. IsSubQuestTargetBySubQuest picks its slot in
  // the same way, so the two should change together.
  auto row = dtSubQuest[idQuest];
  if (!row || row->ObjType != type) return false;
  const auto objectives = Datatable::GetObjectives(*row);
  for (size_t slot = 0; slot < objectives.size(); ++slot) {
    if (objectives[slot].target != target) continue;
    auto data = GetTarnSubQuestData(idQuest);
    // Read without creating a record, so that a quest gets one only when a count really moves. A
    // slot with a goal of 0 is full from the start.
    if ((data ? Counter(*data, slot) : 0) >= objectives[slot].number) return false;
    int32_t& counter = Counter(*CounterRecord(clientData->subQuestData, idQuest), slot);
    counter = Capped(int64_t{counter} + increase, objectives[slot].number);
    return true;
  }
  return false;
}

bool AccountDataStore::UpdateSubQuestRoutine(QUEST_OBJECTIVE type, int32_t target,
                                             int32_t increase) {
  if (!IsCounted(type)) return false;
  bool isChanged = false;
  // The |= doesn't short-circuit, so the quests after the first changed one are counted too. Ids
  // of daily quests without a row in dtSubQuest simply return false.
  for (const int32_t idQuest : subQuests)
    isChanged |= UpdateSubQuestAction(idQuest, type, target, increase);
  return isChanged;
}

AccountDataStore* AccountDataStore::UpdateSubQuestAction(QUEST_OBJECTIVE type, int32_t target,
                                                         int32_t increase) {
  // The flag is only raised here, never lowered, so an update without effect can't hide an earlier
  // one. Nothing is sent before RunQuestClientDataUpdate or SendClientData is called.
  if (UpdateSubQuestRoutine(type, target, increase)) m_IsUpdateQuests = true;
  return this;
}

AccountDataStore* AccountDataStore::UpdateSubQuestAction(QUEST_OBJECTIVE type,
                                                         const std::vector<int32_t>& targets,
                                                         const std::vector<int32_t>& increases) {
  // Targets and increases belong together by index. at throws if increases is the shorter list,
  // and the pairs before that are already counted by then.
  for (size_t i = 0; i < targets.size(); ++i)
    UpdateSubQuestAction(type, targets[i], increases.at(i));
  return this;
}

AccountDataStore* AccountDataStore::UpdateGatherSubQuestAction(
    const std::vector<Rec<TarnRewardData>>& rewardList) {
  for (const auto& reward : rewardList) {
    // An item counts for gathering and for mixing, lumber for gathering only. An Item reward with
    // value 3 thus reaches both kinds of quest, but a quest has one ObjType and takes it once.
    const bool isItem = reward->type == RewardTypeName::Item;
    if (isItem || reward->type == RewardTypeName::Lumber)
      UpdateSubQuestAction(QUEST_OBJECTIVE::GATHER_ITEM, reward->id, reward->value);
    if (isItem) UpdateSubQuestAction(QUEST_OBJECTIVE::MIX_ITEM, reward->id, reward->value);
  }
  return this;
}

SEARCH_TYPE AccountDataStore::CurrentDailyQuestSearchType() const {
  // The dungeon check goes before the difficulty, so a dungeon is DUNGEON whatever its difficulty.
  // ENDINDEX stands for no usable type.
  auto row = Datatable::dtSearch_Area[GetCurrentIDSearch()];
  if (!row) return SEARCH_TYPE::ENDINDEX;
  if (row->DungeonID > 0) return SEARCH_TYPE::DUNGEON;
  if (row->Difficulty == StageDifficulty::Normal) return SEARCH_TYPE::NORMAL;
  return row->Difficulty == StageDifficulty::Hard ? SEARCH_TYPE::HARD : SEARCH_TYPE::ENDINDEX;
}

bool AccountDataStore::IsFitDailyQuestSearchType(SEARCH_TYPE current, SEARCH_TYPE dailyQuest) {
  // ALL accepts even ENDINDEX, and ALL_AREA accepts normal and hard but no dungeon. The last line
  // keeps ENDINDEX from matching itself when neither side has a usable type.
  if (dailyQuest == SEARCH_TYPE::ALL) return true;
  if (dailyQuest == SEARCH_TYPE::ALL_AREA)
    return current == SEARCH_TYPE::NORMAL || current == SEARCH_TYPE::HARD;
  return current == dailyQuest && current != SEARCH_TYPE::ENDINDEX;
}

AccountDataStore* AccountDataStore::UpdateDailyQuestAction(DAILY_QUEST_OBJECTIVE type,
                                                           int32_t increase, int32_t target) {
  // Dungeon searches are shut out here and not in UpdateDailyQuestByID. Whoever calls that one
  // directly also has to raise m_IsUpdateQuests, or the count isn't uploaded by
  // RunQuestClientDataUpdate.
  if (IsCurrentDungeonSearch()) return this;
  for (const int32_t idQuest : subQuests) {
    auto row = dtDailyQuest[idQuest];
    if (row && row->ObjType == type && UpdateDailyQuestByID({type, increase, target}, idQuest))
      m_IsUpdateQuests = true;
  }
  return this;
}

bool AccountDataStore::UpdateDailyQuestByID(const DailyQuestUpdateInfo& info,
                                            int32_t idDailyQuest) {
  auto row = dtDailyQuest[idDailyQuest];
  if (!row || !subQuests.contains(idDailyQuest) ||
      !IsFitDailyQuestSearchType(CurrentDailyQuestSearchType(), To<SEARCH_TYPE>(row->SearchType)))
    return false;
  using enum DAILY_QUEST_OBJECTIVE;
  // The first group needs exactly the quest's target. For cores the target is a minimum: with
  // ObjTarget 3, reaching 5 counts and reaching 2 doesn't. Other types ignore the target.
  switch (info.objectiveType) {
    case COUNT_SEARCH:
    case COUNT_MONSTER_KILL:
    case COUNT_TREASURE_BOX:
    case COUNT_GATHER:
    case COUNT_BUFF_SEARCH:
    case COUNT_USER_BATTLE:
      if (info.objectTarget != row->ObjTarget) return false;
      break;
    case COUNT_CORE_ENCHANT:
    case COUNT_CORE_EVO:
      if (info.objectTarget < row->ObjTarget) return false;
      break;
    default:
      break;
  }
  // A daily quest has a single goal, so val0 is the only counter in use. With a goal of 10, 9 plus
  // 4 is stored as 10.
  int32_t& counter = CounterRecord(clientData->dailyQuestData, idDailyQuest)->val0;
  counter = Capped(int64_t{counter} + info.increaseCount, row->ObjNumber_0);
  return true;
}

// ----- the upload -----

void AccountDataStore::RunQuestClientDataUpdate(Action<> cb) {
  // The callback runs on both paths: at once if there is nothing to send, otherwise after the
  // answer.
  if (m_IsUpdateQuests)
    SendClientData(cb);
  else
    cb();
}

// Goes on after a refusal, too: logins and searches would end there.
void AccountDataStore::SendClientData(Action<> cb) {
  // Lowered before the request and not in its success handler: a count made while the request is
  // under way raises the flag again and would otherwise be forgotten.
  m_IsUpdateQuests = false;
  TarnHandler::doClientData(*clientData)
      ->SetSuccessAction(cb)
      ->SetFailureAction(Bound(this, [this, cb](const std::string& result) {
        m_IsUpdateQuests = true;  // goes up with the next counters
        TarnHandler::DefaultRequestFailure(result);
        cb();
      }));
}

// A quest that names no area is done by a victory in any.
static bool IsStageWon(const AccountDataStore& store, int32_t idArea, int32_t idStage) {
  const auto isWon = [&](int32_t idSearch) { return store.GetStageStar(idSearch, idStage) >= 1; };
  // The area has two search ids, one for each second argument, and a win under either is enough.
  if (idArea > 0)
    return isWon(Datatable::GetIDSearchArea(idArea, 0)) ||
           isWon(Datatable::GetIDSearchArea(idArea, 1));
  return std::ranges::any_of(store.stageLogs, [&](const auto& log) { return isWon(log.first); });
}

// Drops the counters of quests that don't run any more.
static bool RemoveStale(Counters& counters, const TarnList<int32_t>& running) {
  // The ids are collected first, because removing entries would disturb the loop over the same
  // dictionary.
  std::vector<int32_t> stale;
  for (const auto& [idQuest, data] : counters)
    if (!running.contains(idQuest)) stale.push_back(idQuest);
  for (const int32_t idQuest : stale) counters.Remove(idQuest);
  return !stale.empty();
}

// Brings the counters in line with the quests that run and the stages that were won, then uploads
// them if something changed. Daily counters are only dropped, sub quest counters may also be
// reset. The callback runs in either case.
void AccountDataStore::ValidateQuest(Action<> cb) {
  auto& counters = clientData->subQuestData;
  std::vector<int32_t> stale;
  bool isChanged = RemoveStale(clientData->dailyQuestData, subQuests);
  for (const auto& [idQuest, data] : counters) {
    auto row = dtSubQuest[idQuest];
    if (!row || !subQuests.contains(idQuest)) {
      stale.push_back(idQuest);
    } else if (row->ObjType == QUEST_OBJECTIVE::CLEAR_STAGE) {
      const auto objectives = Datatable::GetObjectives(*row);
      for (size_t slot = 0; slot < objectives.size(); ++slot) {
        int32_t& counter = Counter(*data, slot);
        // A counted clear must be backed by a star in the stage logs. A counter of 1 for a stage
        // with 0 stars under both ids of the area goes back to 0 and can be earned again.
        if (counter < 1 || IsStageWon(*this, row->Area, objectives[slot].target)) continue;
        counter = 0;
        isChanged = true;
      }
    }
  }
  for (const int32_t idQuest : stale) counters.Remove(idQuest);
  if (stale.empty() && !isChanged) return cb();
  SendClientData(cb);
}

// Goes by what is missing from subQuests, so the quest has to be taken out of that list before the
// call; a quest still listed keeps its counters. RemoveDailyQuest works the same way on the daily
// counters.
void AccountDataStore::RemoveSubQuest(Action<> cb) {
  if (!RemoveStale(clientData->subQuestData, subQuests)) return cb();
  SendClientData(cb);
}

void AccountDataStore::RemoveDailyQuest(Action<> cb) {
  if (!RemoveStale(clientData->dailyQuestData, subQuests)) return cb();
  SendClientData(cb);
}

// ----- progress and completion -----

Rec<TarnSubQuestData> AccountDataStore::GetTarnSubQuestData(int32_t idQuest) const {
  // Null means that nothing was counted yet, which readers take as 0.
  return clientData->subQuestData.Get(idQuest);
}

// Progress of one slot. What the player owns is read live from the account, so it can also fall;
// counted types come from the record in clientData.
int32_t AccountDataStore::GetSubQuestProgressValue(int32_t idQuest, int32_t slotIndex,
                                                   QUEST_OBJECTIVE objType, int32_t objTarget,
                                                   int32_t objNumber) const {
  const auto hero = [&](auto value) {
    auto owned = heroes.Get(objTarget);
    return owned ? value(*owned) : 0;
  };
  int32_t value = 0;
  switch (objType) {
    case QUEST_OBJECTIVE::OWN_ITEM:
      value = GetItemCount(objTarget);
      break;
    case QUEST_OBJECTIVE::HERO_NUMBER:
      // The number of heroes has no target, so it fills the first slot alone and isn't counted
      // three times over.
      value = slotIndex == 0 ? GetHeroCount() : 0;
      break;
    case QUEST_OBJECTIVE::SUMMON_HERO:
      value = IsExistHero(objTarget);
      break;
    case QUEST_OBJECTIVE::HERO_LV:
      value = hero([](auto& h) { return h.level; });
      break;
    case QUEST_OBJECTIVE::HERO_RANK:
      value = hero([](auto& h) { return h.rank; });
      break;
    case QUEST_OBJECTIVE::INSCRIPTION:
      value = hero([](auto& h) { return h.inscriptionCount(); });
      break;
    default:  // counted
      // A type that is neither listed above nor counted, such as ENDINDEX, stays at 0.
      if (auto data = IsCounted(objType) ? GetTarnSubQuestData(idQuest) : nullptr)
        value = data->GetIndexValue(slotIndex);
  }
  // Cut at the goal, so a surplus in one slot can't make up for a gap in another when
  // GetTotalProgressValue adds them. A hero at level 45 counts as 40 for a goal of 40.
  return std::min(value, objNumber);
}

int32_t AccountDataStore::GetQuestCurrentValue(int32_t idQuest, int32_t slotIndex) const {
  auto row = dtSubQuest[idQuest];
  if (!row) return 0;
  const QuestObjective objective = Datatable::GetObjective(*row, slotIndex);
  return GetSubQuestProgressValue(idQuest, slotIndex, To<QUEST_OBJECTIVE>(row->ObjType),
                                  objective.target, objective.number);
}

// One percentage over all three slots: 3 of 5 and 5 of 5 make 8 of 10, so 80. Slots with a goal of
// 0 add nothing to the divisor.
int32_t AccountDataStore::GetTotalProgressValue(int32_t idQuest) const {
  auto row = dtSubQuest[idQuest];
  if (!row) {
    LogError("idQuest Error : " + std::to_string(idQuest));
    return 0;
  }
  // What is counted shows its last reported state until that moves on; the rest is as it is.
  auto shown = tempSubQuestDatas && IsCounted(To<QUEST_OBJECTIVE>(row->ObjType))
                   ? tempSubQuestDatas->Get(idQuest)
                   : nullptr;
  int64_t count = 0, number = 0;
  const auto objectives = Datatable::GetObjectives(*row);
  for (int32_t slot = 0; slot < 3; ++slot) {
    count += shown ? shown->GetIndexValue(slot) : GetQuestCurrentValue(idQuest, slot);
    number += objectives[static_cast<size_t>(slot)].number;
  }
  return Percent(count, number);
}

int32_t AccountDataStore::GetDailyQuestProgressValue(int32_t idDailyQuest) const {
  auto data = clientData->dailyQuestData.Get(idDailyQuest);
  return data ? data->val0 : 0;
}

int32_t AccountDataStore::GetProgressDailyQuestValue(int32_t idDailyQuest) const {
  auto row = dtDailyQuest[idDailyQuest];
  auto data = clientData->dailyQuestData.Get(idDailyQuest);
  if (!row || !data) return 0;
  // Shows the saved copy, and 0 if there is none, unless the quest strip is animating; then the
  // live counter is used.
  if (!AccountHooks::isQuestStripAnimating())
    data = tempSubQuestDatas ? tempSubQuestDatas->Get(idDailyQuest) : nullptr;
  return Percent(data ? data->val0 : 0, row->ObjNumber_0);
}

bool AccountDataStore::IsCompleteSubQuest(int32_t idQuest) const {
  if (!subQuests.contains(idQuest)) return false;
  auto row = dtSubQuest[idQuest];
  // subQuests holds both kinds of quest, so an id without a sub quest row is tried as a daily one.
  if (!row) return IsCompleteDailyQuest(idQuest);
  const auto objectives = Datatable::GetObjectives(*row);
  // Unused slots pass by themselves, as 0 reaches a goal of 0.
  for (int32_t slot = 0; slot < 3; ++slot)
    if (GetQuestCurrentValue(idQuest, slot) < objectives[static_cast<size_t>(slot)].number)
      return false;
  return true;
}

bool AccountDataStore::IsCompleteDailyQuest(int32_t idQuest) const {
  // Without a counter record the quest isn't complete, whatever its goal.
  auto row = dtDailyQuest[idQuest];
  return row && subQuests.contains(idQuest) && clientData->dailyQuestData.contains(idQuest) &&
         GetDailyQuestProgressValue(idQuest) >= row->ObjNumber_0;
}

bool AccountDataStore::IsNotiDailyQuest() const {
  return TarnHandler::serverTime() >= user->dailyQuestTime;
}

// ----- what is shown -----

std::vector<QuestUpdateInfo> AccountDataStore::CheckSubQuestUpdate() {
  // Compares the counters with the copies from the last call. The first call has nothing to
  // compare with: it only stores the copies and returns an empty list.
  const bool isFirst = !tempSubQuestDatas;
  if (isFirst) tempSubQuestDatas.emplace();
  std::vector<QuestUpdateInfo> updates;
  for (const int32_t idQuest : subQuests) {
    auto subQuest = dtSubQuest[idQuest];
    auto dailyQuest = dtDailyQuest[idQuest];
    // From the second call on, ids without a row are skipped, so dailyQuest can be dereferenced
    // below whenever subQuest is null.
    if (!subQuest && !dailyQuest && !isFirst) continue;
    auto& counters = subQuest ? clientData->subQuestData : clientData->dailyQuestData;
    auto current = counters.Get(idQuest);
    if (!current) current = Rec<TarnSubQuestData>::New(idQuest);
    if (!isFirst) {
      QuestUpdateInfo info{idQuest};
      // A daily goal is padded to three slots; the other two have goal 0 and report no gain.
      const auto objectives = subQuest
                                  ? Datatable::GetObjectives(*subQuest)
                                  : std::array<QuestObjective, 3>{{{0, dailyQuest->ObjNumber_0}}};
      auto old = tempSubQuestDatas->Get(idQuest);
      for (int32_t slot = 0; slot < 3; ++slot) {
        const auto i = static_cast<size_t>(slot);
        const int32_t before = old ? old->GetIndexValue(slot) : 0;
        info.objectiveCounts[i] = objectives[i].number;
        // Reports the gain since the last call: 3 before and 5 now gives 2. A slot that was
        // already full reports 0, and the max covers counters that ValidateQuest has set back.
        if (before < objectives[i].number)
          info.currentCounts[i] = std::max(0, current->GetIndexValue(slot) - before);
      }
      updates.push_back(info);
    }
    // Has to be a clone. The counters are changed in place, so a shared record would move along
    // with them and the next comparison would find no gain.
    tempSubQuestDatas->Set(idQuest, current->Clone());
  }
  return updates;
}

void AccountDataStore::UpdateTempSubQuest(int32_t key, bool isRemove) {
  if (isRemove && tempSubQuestDatas) tempSubQuestDatas->Remove(key);
}

void AccountDataStore::CheckQuest() { AccountHooks::ShowQuestChangeAnimation(); }

}  // namespace Tarn
