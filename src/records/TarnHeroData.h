#pragma once
#include <cstdint>
#include <string>

#include "data/types/CharacterTypes.h"
#include "data/types/ItemTypes.h"
#include "records/Rows.h"
#include "records/TarnDictionary.h"
#include "records/TarnHeroAssignData.h"
#include "records/TarnHeroInscriptionData.h"

namespace Tarn {

// A hero: of the account, of another player's team, or, locked, of the catalogue.
// Slots that aren't listed are empty, as are those that hold 0. The server may know heroes that the
// tables lack: these have neither name nor face and can't fight.
struct TarnHeroData : TarnNetElement {
  ZU_RECORD(TarnHeroData)
  int32_t idHero = 0;
  int32_t exp = 0, rank = 0, level = 0;
  int32_t evo = 0;
  int32_t limitBreak = 0;
  int32_t soul = 0;
  int32_t index = 0;       // the place in a team that the server sends
  int64_t brokenTime = 0;  // when it fell in a guild battle; 0: it didn't
  int32_t idCostume = 0;   // 0: the default one
  TarnHeroAssignData assign;
  TarnDictionary<int32_t, int32_t> equipments;
  TarnDictionary<int32_t, int32_t> item;   // by EquipmentSlots
  TarnDictionary<int32_t, int32_t> skill;  // levels
  TarnDictionary<int32_t, Rec<TarnHeroInscriptionData>> inscription;
  TarnDictionary<int32_t, int32_t> core;

  bool Recommended = false;  // the formation screen recommends it for the battle at hand
  bool isLocked = false;     // the account doesn't own it

  // ----- identity -----
  Row<Datatable::CharData> charData() const;
  Row<Datatable::CharData> GetCharacterData() const;
  Row<Datatable::HeroData> GetHeroData() const;
  int32_t idCharData() const;
  int32_t idCostumeCharData() const;
  int32_t GetEquipCostumeID() const;
  std::string name() const;
  std::string faceImage() const;
  std::string prefabName() const;
  ROLE Role() const;
  int32_t role() const { return ToInt(Role()); }
  RACE Race() const;
  int32_t race() const { return ToInt(Race()); }
  RoleFlags GetRoleFlag() const;
  int32_t initEvoGrade() const;
  Qualities quality() const;  // by its rarity

  // ----- equipment and rank -----
  int32_t GetEquipItemID(int32_t slot) const { return item.Get(slot); }
  bool IsEquipItem(int32_t slot) const { return GetEquipItemID(slot) != 0; }
  int32_t GetEquipTreeItem(int32_t slot) const;  // what the slot needs for the next rank
  ItemSlotState GetItemSlotState(int32_t slot) const;
  ItemSlotState GetItemSlotState(int32_t slotIndex, int32_t idItemBase) const;
  Row<Datatable::EquipTree> curEquipTree() const;
  Row<Datatable::EquipTree> prevEquipTree() const;
  bool isPossibleRankUp() const;
  bool isMaxRank() const;
  bool HasHigherTierEquipment(int32_t equipmentSlot) const;  // in the account's stock
  int32_t rankFrame() const;
  int32_t rankValue() const;

  // ----- growth -----
  int32_t maxLevel() const;
  bool isMaxEvo() const;
  int32_t levelUpCost() const;
  bool isPossibleLimitBreak() const;
  bool isEnoughLimitBreakCost() const;

  // ----- badges -----
  bool isLevelUpNotification() const;
  bool isSkillNotification() const;
  bool isQuestNotification() const;
  bool isEvolutionNotification() const;
  bool isLimitBreakAndRankUpNotification() const;

  // ----- job and availability -----
  bool isGatherDispatch() const { return assign.isDispatch(); }
  bool isGatherComplete() const { return assign.isComplete(); }
  int64_t remainGatherTime() const { return assign.remainTime(); }
  int64_t gatherEndTime() const { return assign.completeTime(); }
  bool isEnableBattle() const { return !isLocked && !isGatherDispatch(); }
  int64_t brokenEndTime() const;
  bool isBrokenEnd() const;
  bool isBroken() const;
  bool isIncludeGameFormation() const;  // in a formation that plays by itself

  // ----- cores and inscriptions -----
  bool IsEquipedCore(int32_t idCore) const;
  Rec<TarnHeroInscriptionData> GetInscriptionData(int32_t slotIndex) const;
  int32_t inscriptionCount() const;

  // ----- orders, for sorting: whether the first goes before the second -----
  static bool Sort(const Rec<TarnHeroData>& a, const Rec<TarnHeroData>& b);
  static bool SortByProtect(const Rec<TarnHeroData>& a, const Rec<TarnHeroData>& b);
  static bool SortByAssign(const Rec<TarnHeroData>& a, const Rec<TarnHeroData>& b);
  static bool SortByIndex(const Rec<TarnHeroData>& a, const Rec<TarnHeroData>& b);
};

}  // namespace Tarn
