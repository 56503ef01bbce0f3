// On which cards of the board a running quest goes on.
#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/Lookup.h"
#include "data/character/CharacterTables.h"
#include "data/items/CraftTables.h"
#include "data/world/QuestLookup.h"
#include "data/world/QuestTables.h"
#include "data/world/StageLookup.h"
#include "records/TarnClientData.h"
#include "records/TarnEPData.h"
#include "records/TarnHeroData.h"
#include "records/TarnUserData.h"

namespace Tarn {

using Datatable::dtDailyQuest;
using Datatable::dtSubQuest;

// Without a running main quest the stage id is 0, so the quest is checked before the card's value
// is compared with it.
bool AccountDataStore::IsMainQuestTarget(const Rec<TarnEPData>& epData) const {
  return epData && GetCurrentAreaMainQuest() != 0 &&
         (epData->category == EP_CATEGORY::STAGE_MONSTER ||
          epData->category == EP_CATEGORY::STAGE_BOSS) &&
         epData->value == GetMainQuestStageID();
}

// A card that was played counts no more, only an NPC stays.
static bool IsPlayable(const TarnEPData& epData) {
  return epData.isIgnoreClearSubQuestTargetCheck() || !epData.clear;
}

// Goes over the cards of the board for one quest, whereas the next overload goes over the running
// quests for one card. Both sort out played cards before they ask the third.
bool AccountDataStore::IsSubQuestTarget(int32_t idQuest) const {
  return IsFindEP([&](auto& ep) { return IsPlayable(*ep) && IsSubQuestTarget(ep, idQuest); });
}

bool AccountDataStore::IsSubQuestTarget(const Rec<TarnEPData>& epData) const {
  return epData && IsPlayable(*epData) &&
         std::ranges::any_of(subQuests, [&](int32_t id) { return IsSubQuestTarget(epData, id); });
}

// Checks neither for null nor for a played card; that is up to the caller. The contains calls let
// the two methods behind it use their row without a null check.
bool AccountDataStore::IsSubQuestTarget(const Rec<TarnEPData>& epData, int32_t idQuest) const {
  if (dtSubQuest.contains(idQuest)) return IsSubQuestTargetBySubQuest(epData, idQuest);
  return dtDailyQuest.contains(idQuest) && IsSubQuestTargetByDailyQuest(epData, idQuest);
}

// No record yet means nothing was counted, so the objective is still open.
bool AccountDataStore::IsCurrentPlaySubQuestObjNum(int32_t idQuest, int32_t index,
                                                   int32_t objNum) const {
  auto data = clientData->subQuestData.Get(idQuest);
  return !data || data->GetIndexValue(index) < objNum;
}

bool AccountDataStore::IsCurrentPlayDailyQuestObjNum(int32_t idQuest, int32_t objNum) const {
  auto data = clientData->dailyQuestData.Get(idQuest);
  return !data || data->val0 < objNum;
}

bool AccountDataStore::IsSubQuestTargetBySubQuest(const Rec<TarnEPData>& epData,
                                                  int32_t idQuest) const {
  auto row = dtSubQuest[idQuest];
  const auto type = To<QUEST_OBJECTIVE>(row->ObjType);
  const auto objectives = Datatable::GetObjectives(*row);
  const auto isOpen = [&](int32_t slot) {
    return IsCurrentPlaySubQuestObjNum(idQuest, slot, Datatable::GetObjective(*row, slot).number);
  };
  // The first objective that fits decides.
  const auto isFirstOpen = [&](auto fits) {
    // Searches by target and turns the position into the slot. With targets 12, 15 and 20, the id
    // 15 gives slot 1, and only that slot's counter is asked.
    const auto first = std::ranges::find_if(objectives, fits, &QuestObjective::target);
    return first != objectives.end() && isOpen(static_cast<int32_t>(first - objectives.begin()));
  };
  const auto isFirstTargetOpen = [&](int32_t id) {
    return isFirstOpen([id](int32_t target) { return target == id; });
  };

  switch (epData->Category()) {
    case EP_CATEGORY::STAGE_MONSTER:
    case EP_CATEGORY::STAGE_BOSS:
    case EP_CATEGORY::STAGE_DUNGEON_TARGET:
      if (type == QUEST_OBJECTIVE::CLEAR_STAGE) return isFirstTargetOpen(epData->value);
      // Owned items have no counter, so the inventory is compared with each goal. One item that is
      // still short and can drop from this card is enough.
      if (type == QUEST_OBJECTIVE::OWN_ITEM) {
        return std::ranges::any_of(objectives, [&](auto& o) {
          return GetItemCount(o.target) < o.number &&
                 Datatable::IsFitQuestItemDrop(idQuest, o.target, epData->idArea(), epData->value);
        });
      }
      // A stage can hold several enemies. Those that don't belong to the card's difficulty or
      // random group are skipped, and an enemy whose slot is full doesn't end the search.
      if (type == QUEST_OBJECTIVE::KILL_MONSTER) {
        for (const auto& enemy : Datatable::GetDict(*Datatable::dtStageEnemies, epData->value))
          if (DatatableExtensions::IsValid(enemy, epData->difficulty(), epData->idRandomGroup()) &&
              isFirstTargetOpen(enemy->EnemyID))
            return true;
      }
      return false;
    case EP_CATEGORY::TREASURE_NORMAL:
      // For this and the next three categories no target is compared; the first slot alone
      // decides.
      return type == QUEST_OBJECTIVE::GET_TREASURE && isOpen(0);
    case EP_CATEGORY::PVP_BASE_BATTLE:
      return type == QUEST_OBJECTIVE::PVP_BASE_BATTLE && isOpen(0);
    case EP_CATEGORY::PVP_HERO_BATTLE:
      return type == QUEST_OBJECTIVE::PVP_HERO_BATTLE && isOpen(0);
    case EP_CATEGORY::STAGE_EXTRABOSS:
      return type == QUEST_OBJECTIVE::CLEAR_EXTRABOSS && isOpen(0);
    case EP_CATEGORY::GATHER_HERB:
    case EP_CATEGORY::GATHER_VEIN:
    case EP_CATEGORY::GATHER_TREE:
      return type == QUEST_OBJECTIVE::GATHER_ITEM &&
             isFirstTargetOpen(epData->idGatherTargetItem());
    case EP_CATEGORY::NPC: {
      auto npcRow = Datatable::dtNPCData[epData->value];
      if (!npcRow) return false;
      const auto craft0 = To<CRAFT_TYPE>(npcRow->CraftType_0);
      const auto craft1 = To<CRAFT_TYPE>(npcRow->CraftType_1);
      const auto has = [&](CRAFT_TYPE craft) { return craft0 == craft || craft1 == craft; };
      // Compares the hero's present inscriptions with the goal, not a counter. A hero who isn't
      // owned counts as 0, so the NPC is still marked.
      if (type == QUEST_OBJECTIVE::INSCRIPTION) {
        auto hero = heroes.Get(objectives[0].target);
        return has(CRAFT_TYPE::INSCRIPTION) &&
               (hero ? hero->inscriptionCount() : 0) < objectives[0].number;
      }
      // The first target this NPC can mix right now decides. If its slot is full, later targets
      // aren't tried.
      if (type == QUEST_OBJECTIVE::MIX_ITEM)
        return isFirstOpen(
            [&](int32_t id) { return IsEnableNPCCraftMix(epData, id, craft0, craft1); });
      return type == QUEST_OBJECTIVE::EXTRACT_ITEM && has(CRAFT_TYPE::ALCHEMY_EXTRACT) &&
             isFirstOpen([&](int32_t id) { return IsEnableNPCCraftExtract(epData, id); });
    }
    default:
      return false;
  }
}

bool AccountDataStore::IsSubQuestTargetByDailyQuest(const Rec<TarnEPData>& epData,
                                                    int32_t idQuest) const {
  auto row = dtDailyQuest[idQuest];
  // The same limits as in UpdateDailyQuestAction, so that no card is marked whose result wouldn't
  // be counted. A full quest marks nothing either.
  if (IsCurrentDungeonSearch() ||
      !IsFitDailyQuestSearchType(CurrentDailyQuestSearchType(), To<SEARCH_TYPE>(row->SearchType)) ||
      !IsCurrentPlayDailyQuestObjNum(idQuest, row->ObjNumber_0))
    return false;
  const auto is = [&](DAILY_QUEST_OBJECTIVE type) { return row->ObjType == type; };
  using enum DAILY_QUEST_OBJECTIVE;
  switch (epData->Category()) {
    case EP_CATEGORY::STAGE_DUNGEON_TARGET:
      // A boss in a dungeon counts as a boss kill; other dungeon targets go on to the monster
      // rule, where the grade has to match.
      if (epData->isBoss()) return is(COUNT_BOSS_KILL);
      [[fallthrough]];
    case EP_CATEGORY::STAGE_MONSTER:
      return is(COUNT_MONSTER_KILL) && row->ObjTarget == epData->grade();
    case EP_CATEGORY::STAGE_BOSS:
    case EP_CATEGORY::STAGE_EXTRABOSS:
      return is(COUNT_BOSS_KILL);
    case EP_CATEGORY::TREASURE_NORMAL:
      return is(COUNT_TREASURE_BOX);
    case EP_CATEGORY::PVP_BASE_BATTLE:
    case EP_CATEGORY::PVP_HERO_BATTLE:
    case EP_CATEGORY::PVP_ARENA_BATTLE:
      // The target of the quest is itself a card category here, so a quest for one kind of battle
      // doesn't mark the others. Gathering below works alike.
      return is(COUNT_USER_BATTLE) && row->ObjTarget == epData->category;
    case EP_CATEGORY::GATHER_HERB:
    case EP_CATEGORY::GATHER_VEIN:
    case EP_CATEGORY::GATHER_TREE:
      return is(COUNT_GATHER) && row->ObjTarget == epData->category;
    case EP_CATEGORY::NPC: {
      // Comes before the table lookup, since this objective fits each NPC card, even one without a
      // row.
      if (is(COUNT_GOLD_NPC_SHOP)) return true;
      auto npcRow = Datatable::dtNPCData[epData->value];
      // Only an NPC with at least one craft type fits here.
      return is(COUNT_LIKE_UP_NPC) && npcRow && (npcRow->CraftType_0 || npcRow->CraftType_1);
    }
    case EP_CATEGORY::RACE_BATTLE:
      return is(COUNT_RACE_BATTLE);
    default:
      return false;
  }
}

// Shared gate for both crafts: first the player's level, then the smallest search id for the
// card's difficulty. On hard with a minimum of 201, search id 205 passes and 200 doesn't. A
// difficulty other than normal or hard is refused.
bool AccountDataStore::IsEnableNPCCraftType(const Rec<TarnEPData>& epData, int32_t unlockLv,
                                            int32_t idSearchMinNormal,
                                            int32_t idSearchMinHard) const {
  if (user->level < unlockLv) return false;
  switch (To<StageDifficulty>(epData->difficulty())) {
    case StageDifficulty::Normal:
      return epData->idSearch >= idSearchMinNormal;
    case StageDifficulty::Hard:
      return epData->idSearch >= idSearchMinHard;
  }
  return false;
}

// An item without a row in dtCraftExtract can't be extracted. Whether the NPC offers extraction at
// all is checked by the caller.
bool AccountDataStore::IsEnableNPCCraftExtract(const Rec<TarnEPData>& epData,
                                               int32_t idItem) const {
  auto row = Datatable::dtCraftExtract[idItem];
  return row && IsEnableNPCCraftType(epData, row->UnlockLv, row->SearchIDMin_Normal,
                                     row->SearchIDMin_Hard);
}

// The recipe's type must be one of the NPC's two craft types, on top of the shared gate.
bool AccountDataStore::IsEnableNPCCraftMix(const Rec<TarnEPData>& epData, int32_t idItem,
                                           CRAFT_TYPE craftType0, CRAFT_TYPE craftType1) const {
  auto row = Datatable::dtCraftMix[idItem];
  return row && (row->Type == craftType0 || row->Type == craftType1) &&
         IsEnableNPCCraftType(epData, row->UnlockLv, row->SearchIDMin_Normal,
                              row->SearchIDMin_Hard);
}

}  // namespace Tarn
