/*
 * Declares the component that keeps the player's account in memory and answers questions about it.
 * Single records are const handles made in the constructor; the rest lies in dictionaries, lists
 * and vectors, which the methods share. Some methods also keep state between calls, such as the
 * decks last sent, the quest counters last shown and the flag for counters that wait for upload.
 * OnCreated publishes the store, but the locked catalogues are filled later by a routine, so code
 * that runs before the tables are loaded finds them empty. Store() is the short way in once a
 * store exists.
 */
#pragma once
#include <array>
#include <cstdint>
#include <functional>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "data/types/AccountTypes.h"
#include "data/types/BuffTypes.h"
#include "data/types/CharacterTypes.h"
#include "data/types/CoreTypes.h"
#include "data/types/CraftTypes.h"
#include "data/types/DeckTypes.h"
#include "data/types/ExplorationTypes.h"
#include "data/types/HeroTypes.h"
#include "data/types/QuestTypes.h"
#include "data/types/StageTypes.h"
#include "data/types/TownTypes.h"
#include "engine/Component.h"
#include "records/QuestRecords.h"
#include "records/Rows.h"
#include "records/TarnDictionary.h"
#include "records/TarnList.h"

namespace Tarn {

// Declarations are enough here because the header only names these types and never looks inside
// them. Code that reads a field through a Rec has to include the header of that record itself.
struct ArenaSeasonInfo;
struct AttendCheck;
// Returned by value inside a vector, so a caller of GetCraftItemListForEquipItemAll needs the full
// type, not just this declaration.
struct CraftItemData;
struct DuelSeasonInfo;
struct DungeonMission;
struct GuildBattleData;
struct GuildBattleFullyLogData;
struct GuildBattleLogData;
struct GuildBattleMyRankingData;
struct GuildBattleRankingData;
struct GuildBattleTarget;
struct GuildData;
struct GuildInfoData;
struct HotTimeBuff;
// GetLootingReward returns an array of these by value, so its callers need the full type as well.
struct PlantLostRewardData;
struct PvpHeroRanking;
struct PvpLog;
struct PvpSeasonInfo;
struct PvpUserLog;
struct RaceBattleSeason;
struct TarnAreaData;
struct TarnArenaData;
struct TarnArenaRankingData;
struct TarnBaseData;
struct TarnClientData;
struct TarnCore;
struct TarnCoreData;
struct TarnDailyQuest;
struct TarnDuelData;
struct TarnEPData;
struct TarnGoodsLog;
struct TarnHallData;
struct TarnHeroData;
struct TarnNPCData;
struct TarnPlantData;
struct TarnPlantLogData;
struct TarnPostData;
struct TarnRaceBattleChestData;
struct TarnRankingData;
struct TarnRellData;
struct TarnRewardData;
struct TarnSearchBuff;
struct TarnStageLogData;
struct TarnStorageData;
struct TarnSubQuestData;
struct TarnTarnData;
struct TarnTowerData;
struct TarnTreasureChestData;
struct TarnUserData;
struct TarnUserRankingData;
struct TarnWorldBossData;
struct WorldBossSeasonInfo;

namespace Datatable {
// Both are named only as arguments of Row in return types below, so the headers of their tables
// aren't needed to declare the methods.
struct BaseUnlock;
struct MainQuest;
}  // namespace Datatable

// The live account: every record that the server sends, and the questions that screens ask of them.
//
// The records and collections exist from the start and are never replaced: replies merge into them,
// so a screen may hold on to any of them. Questions about something that the account doesn't have
// answer 0, false, none or an empty record, and never add anything.
class AccountDataStore : public Component {
  SCENE_CLASS(AccountDataStore, Component)
 public:
  // Constructor and destructor are defined in the source file, where the record types are
  // complete. An inline version would force the record headers on everyone who includes this one.
  AccountDataStore();
  ~AccountDataStore() override;
  // Null before OnCreated has run and again after the current store is destroyed. Code that may
  // run at such a time has to test the result, as the level hook in the source file does.
  static Ref<AccountDataStore> instance();

  // ----- the player -----
  const Rec<TarnRellData> rell;
  // The const fixes the handle, not the record behind it: replies rewrite the fields in place.
  // Reading through the handle gives the present value, while a field copied earlier goes stale.
  const Rec<TarnUserData> user;
  const Rec<TarnClientData> clientData;
  // The quest counters as they were last shown; none until the first report.
  std::optional<TarnDictionary<int32_t, Rec<TarnSubQuestData>>> tempSubQuestDatas;
  // Keyed by search id, as IsExistArea looks it up. An area number is a different key;
  // IsExistAreaByArea takes that one.
  TarnDictionary<int32_t, Rec<TarnAreaData>> areas;
  // Heroes that the account owns. Those still locked are kept apart in Dic_LockedHeroDataList, so
  // GetHeroCount, which is the size of this dictionary, leaves them out.
  TarnDictionary<int32_t, Rec<TarnHeroData>> heroes;
  TarnDictionary<int32_t, int32_t> items;
  const Rec<TarnCore> core;
  TarnDictionary<std::string, Rec<TarnPostData>> posts;
  TarnDictionary<int32_t, Rec<TarnGoodsLog>> goodsLogs;
  TarnDictionary<int32_t, Rec<TarnSearchBuff>> searchBuff;  // by SEARCH_BUFF_TYPE
  TarnDictionary<int32_t, Rec<TarnNPCData>> npc;
  TarnDictionary<int32_t, int32_t> gather;
  const Rec<AttendCheck> attendCheck;
  const Rec<TarnTreasureChestData> treasureChest;

  // ----- catalogues of what the account may still get, from the tables -----
  OrderedMap<int32_t, Rec<TarnHeroData>> Dic_LockedHeroDataList;
  // Empty until Start has seen the tables loaded, and cleared and refilled after each global
  // initialization. The key is the row's TowerID, while idTower in the record holds the id of the
  // table row, so don't use one for the other.
  OrderedMap<int32_t, Rec<TarnTowerData>> Dic_LockedTowerDataList;

  // ----- the town -----
  const Rec<TarnBaseData> baseData;
  const Rec<TarnHallData> hall;
  TarnDictionary<int32_t, Rec<TarnPlantData>> plants;
  TarnDictionary<int32_t, Rec<TarnTarnData>> tarns;
  TarnDictionary<int32_t, Rec<TarnTowerData>> towers;
  TarnDictionary<int64_t, Rec<TarnPlantLogData>> lootingLogs;  // since the last raid alert
  TarnDictionary<int64_t, Rec<TarnPlantLogData>> plantLogs;
  TarnDictionary<int32_t, int32_t> researchSkill;
  // One of the two storages: this one holds records by number, resourceStorage holds plain amounts
  // by name. IsExistBaseStorage looks at both.
  TarnDictionary<int32_t, Rec<TarnStorageData>> tarnStorage;
  TarnDictionary<std::string, int32_t> resourceStorage;

  // ----- quests, logs, achievements -----
  TarnDictionary<int32_t, int32_t> eventLogs;
  TarnDictionary<int32_t, int32_t> mainQuests;  // the active ones
  TarnList<int32_t> mainQuestLogs;              // completed
  // OnCreated hooks updateDelegate of this list to UpdateTempSubQuest, so its changes reach the
  // counters in tempSubQuestDatas without the caller's help. Sub quests and daily quests share the
  // list, and membership alone doesn't tell which kind an id is.
  TarnList<int32_t> subQuests;                  // running, daily ones too
  TarnDictionary<int32_t, Rec<TarnNetElement>> subQuestLogs;
  TarnDictionary<int32_t, Rec<TarnStageLogData>> stageLogs;  // by area
  TarnDictionary<int32_t, Rec<TarnDailyQuest>> dailyQuest;
  TarnDictionary<int32_t, int32_t> achievement;
  TarnDictionary<int32_t, int32_t> achievementEffect;  // as last shown
  TarnDictionary<int32_t, Rec<DungeonMission>> dungeonMission;

  // ----- guilds -----
  const Rec<GuildData> guildData;
  // UpdateGuildData reads guildData and not this record, so looking at another guild leaves the
  // displayed coins and storages of the player's own guild alone.
  const Rec<GuildData> reviewGuildData;  // another guild that is looked at
  const Rec<GuildBattleData> guildBattleData;
  const Rec<GuildBattleData> targetGuildBattleData;
  TarnDictionary<std::string, Rec<GuildBattleTarget>> guildBattleTargetDic;
  TarnDictionary<std::string, Rec<GuildInfoData>> suggestGuildInfoData;
  const Rec<GuildBattleRankingData> guildBattleRankingData;
  const Rec<GuildBattleMyRankingData> guildBattleMyRankingData;
  std::vector<Rec<GuildBattleLogData>> guildBattleAttackLogs, guildBattleDefenseLogs;
  std::vector<Rec<GuildBattleFullyLogData>> guildBattleFullyLogs;
  bool isGuildBattleJoin = false;  // open the targets when the guild base starts

  // ----- competitive modes -----
  const Rec<PvpSeasonInfo> pvpSeasonInfo;
  const Rec<PvpLog> pvpLog;
  std::vector<Rec<PvpHeroRanking>> pvpHeroRanking, pvpHeroRankingLastWeek;
  int64_t LastPvpDataRequest = 0;
  // Read together with duelSeasonInfo by GetArenaDuelType, which asks the arena first. When both
  // seasons are on, the arena is chosen.
  const Rec<ArenaSeasonInfo> arenaSeasonInfo;
  const Rec<TarnArenaData> arena;
  std::vector<Rec<TarnArenaRankingData>> arenaRanking;
  const Rec<DuelSeasonInfo> duelSeasonInfo;
  const Rec<TarnDuelData> duel;
  const Rec<TarnUserRankingData> duelUserRanking;
  std::vector<Rec<TarnRankingData>> duelRanking;
  const Rec<WorldBossSeasonInfo> worldBossSeasonInfo;
  const Rec<TarnWorldBossData> worldBossData;
  const Rec<TarnUserRankingData> worldBossUserTotalRanking, worldBossUserBestRanking;
  std::vector<Rec<TarnRankingData>> worldBossTotalRanking, worldBossBestRanking;
  const Rec<RaceBattleSeason> raceBattleSeason;
  TarnDictionary<int32_t, Rec<TarnRaceBattleChestData>> raceBattleChest;
  CONTENT_TYPE currentContentType{};  // what is being played

  // ----- the rest -----
  std::vector<Rec<TarnRewardData>> rewards;       // waiting to be shown
  OrderedMap<int32_t, int32_t> maxOverRewards;    // withheld, by item
  OrderedMap<int32_t, int32_t> limitOverRewards;  // the same
  std::vector<int32_t> maxOverNotiOffIDItems;     // no more notices about these
  OrderedMap<int32_t, Rec<HotTimeBuff>> m_BuffEventDic;
  Event<> updateBuffEventDelegate;
  // Holds just the counted head of a deck: for {5, 7, 9, 0} with a count of 3 the entry is {5, 7,
  // 9}. A missing entry means that no deck of the type was recorded, and the next one counts as
  // changed.
  OrderedMap<int32_t, std::vector<int32_t>> saveDecks;  // as last sent, by DECK_TYPE
  int64_t extraBossResetSvrTime = 0;
  // Go through GetCurrentIDSearch or IsCurrentIDSearch instead of comparing this field: 0, its
  // first value, stands for the last explored area and not for the lack of one.
  int32_t idSearchCurrent = 0;  // the area on screen; below 1: the last one explored
  int32_t CurrentCrmID = 0;     // the special offer shown last

  // ===== what is displayed, decks =====
  void UpdateAccountInfo();  // after user and base events
  // Copies the coins, and for dark ether, lumber and cubic both the capacity and the stock, into
  // PlayerDataStore::PlayerData. The copy doesn't follow the record, so a merge without this call
  // leaves old figures on display.
  void UpdateGuildData();    // after merges into a guild
  // The deck to send with a battle's result; none while it is the one that was sent last.
  std::optional<std::vector<int32_t>> ChangeSaveDeck(DECK_TYPE type,
                                                     const std::vector<int32_t>& deck,
                                                     int32_t deckCount);
  // Only compares and records nothing, so it can be asked repeatedly. ChangeSaveDeck asks it first
  // and then stores the deck, which turns the next answer for the same deck to false.
  bool IsChangeSaveDeck(DECK_TYPE type, const std::vector<int32_t>& deck, int32_t deckCount) const;
  // Falls back to ARENA when neither season is on and neither board time holds, so a caller gets a
  // mode to show even between seasons. The result alone therefore doesn't prove that a season is
  // running.
  ARENADUEL_TYPE GetArenaDuelType() const;

  // ===== costs and caps (AccountDataStoreCost.cpp) =====
  // With the last argument a shortage is shown, and where it can be bought.
  bool IsEnoughGold(int32_t cost, bool enoughPopup);
  // Pass false to ask silently, for instance while a screen decides how to draw a button, and true
  // when the player actually tries to pay.
  bool IsEnoughCash(int32_t cost, bool enoughPopup);
  bool IsEnoughEther(int32_t cost, bool enoughPopup);
  bool IsEnoughEnergy(int32_t cost, bool enoughPopup);
  bool IsEnoughEthereum(int32_t cost, bool enoughPopup);
  bool IsEnoughDungeonToken(int32_t cost, bool enoughPopup);
  bool IsEnoughDarkEther(int32_t cost, bool enoughPopup);
  bool IsEnoughLumber(int32_t cost, bool enoughPopup);
  bool IsEnoughCubic(int32_t cost, bool enoughPopup);
  bool IsEnoughArenaCurrency(int32_t cost, bool enoughPopup);
  bool IsEnoughGuildPoint(int32_t cost, bool enoughPopup);
  bool IsEnoughGuildCoin(int32_t cost, bool enoughPopup);
  bool IsEnoughCashRed(int32_t cost, bool enoughPopup);
  bool IsEnoughItem(int32_t idItem, int32_t cost, bool isShowPopup);
  // The type of the first argument picks the overload. A plain number is taken as an item id, so a
  // currency or resource has to be passed as its enum value and not converted to an integer first.
  bool CheckEnoughCostType(int32_t idItem, int32_t cost, bool enoughPopup);
  bool CheckEnoughCostType(PlayerDataFieldType type, int32_t cost, bool enoughPopup);
  bool CheckEnoughCostType(RESOURCE type, int32_t cost, bool enoughPopup);
  int32_t GetNeedBaseResource(PlayerDataFieldType type, int32_t cost) const;  // the shortfall
  // Gives 0 for an item without an entry, so the count can't tell an item that was never held from
  // one that is recorded with 0. Use items.contains where that matters.
  int32_t GetItemCount(int32_t idItem) const { return items.Get(idItem); }
  // Whether so many more fit. baseCount: already counted in, but not in the account yet.
  bool IsEnableReceiveItemMaxValue(int32_t idItem, int32_t baseCount, int32_t itemCount,
                                   bool isCheckCore, bool isShowMsg) const;
  // The third argument's type chooses between the two overloads, and the second argument changes
  // its meaning with it: here it is the amount to add, below it is the maximum. A plain int as
  // third argument converts equally well to bool and to int64_t, which makes the call ambiguous,
  // so pass a bool or an int64_t.
  static bool CheckLimit(int64_t currentCount, int64_t addCount, bool isItem);
  // The 64-bit parameters leave room for the sum of two 32-bit counts: 2147483647 + 1 would
  // overflow an int32_t but fits here.
  static bool CheckLimit(int64_t currentCount, int64_t maxCount, int64_t addCount);

  // ===== areas, searches, dungeons (AccountDataStoreArea.cpp) =====
  bool IsExistArea(int32_t idSearch) const { return areas.contains(idSearch); }
  bool IsExistAreaByArea(int32_t area) const;  // in either difficulty
  bool IsPossibleUnlockArea(int32_t idSearch) const;
  bool IsShowHardMode() const;
  bool IsExistAreaClearFlag(int32_t idSearch) const;
  bool IsPossibleUnlockArena() const;
  bool IsPossibleUnlockDuel() const;
  bool IsClearArea(int32_t idSearch) const;  // and the player hasn't been told yet
  bool IsExistEps(int32_t idSearch) const;

  int32_t GetCurrentIDSearch() const;
  // Compares with the resolved id, so it also holds for the last explored area while
  // idSearchCurrent is below 1.
  bool IsCurrentIDSearch(int32_t idSearch) const { return GetCurrentIDSearch() == idSearch; }
  bool IsCurrentDungeonSearch() const;
  bool IsCurrentDungeonSearch(int32_t idDungeon) const;
  int32_t GetCurrentIDArea() const;
  Rec<TarnEPData> GetAreaEP(int32_t idSearch, int32_t epNum) const;
  Rec<TarnAreaData> GetAreaData(int32_t idSearch) const;
  int32_t GetAreaSearchCount(int32_t idSearch) const;
  int32_t GetCurrentAreaSearchCount() const { return GetAreaSearchCount(GetCurrentIDSearch()); }

  // Among the cards of the current area.
  bool IsFindEP(const std::function<bool(const Rec<TarnEPData>&)>& checkFunc) const;
  bool IsFindStageEP(int32_t value) const;
  bool IsFindDefeatStageEP() const;
  bool IsFindNPCEP(int32_t value) const;
  bool IsFindSubQuestEP() const;
  bool IsFindTreasureNormalEP(int32_t grade) const;
  bool IsFindExtraEP() const;
  // Asking uses up the answer: after a true, the same category gives false from then on. Ask once
  // and keep the result if several places need it.
  bool IsCheckFirstFindEP(EP_CATEGORY category);  // true only the first time it is found

  // Leave -1 out when adding up stars: stages with 3, 2 and -1 make 5 stars, while the raw sum
  // would give 4.
  int32_t GetStageStar(int32_t idSearch, int32_t idStage) const;  // -1: never won
  int32_t GetMaxStageStar(int32_t idSearch) const;
  // By stage grade; under -1 the sum and under 0 the bosses.
  OrderedMap<int32_t, int32_t> GetMaxStageStarByGrade(int32_t idSearch) const;
  // Don't add up all entries to get a total. The sum is already among them under -1 and would be
  // counted a second time.
  OrderedMap<int32_t, int32_t> GetStageStarByGrade(int32_t idSearch) const;
  int32_t GetGainStageStar(int32_t idSearch) const;
  int32_t GetMaxMainQuestCount(int32_t idSearch) const;
  int32_t GetClearMainQuestCount(int32_t idSearch) const;
  int32_t GetMaxMainQuestDungeonCount(int32_t idSearch) const;
  int32_t GetClearMainQuestDungeonCount(int32_t idSearch) const;

  bool IsMaxFeverStar() const;
  bool IsFeverArea(int32_t idSearch, bool isBySaveCount) const;
  FeverState GetFeverState(int32_t idSearch) const;

  int32_t GetDungeonNowFloor(int32_t idSearch) const;
  int32_t GetDungeonNextFloor(int32_t idSearch) const;
  std::string GetDungeonFloorName(int32_t idSearch) const;
  std::string GetDungeonFloorNameWithoutPrefix(int32_t idSearch) const;
  int32_t GetDungeonTarget(int32_t idSearch) const;
  bool IsExistDungeonTarget(int32_t idSearch) const;
  bool IsClearDungeon(int32_t idSearch) const;
  bool IsExistDungeonTargetReward(int32_t idSearch) const;
  bool IsDungeonTarget(const Rec<TarnEPData>& epData) const;
  Rec<TarnAreaData> GetCurrentDungeonArea(int32_t idDungeon) const;

  // Searches the area; the action learns of a level-up, a fever that is ready and a new floor.
  void DoSearchArea(int32_t idSearch, bool isReset, Action<bool, bool, bool> successAction);

  // ===== heroes, equipment, crafts (AccountDataStoreHero.cpp) =====
  int32_t GetHeroCount() const { return static_cast<int32_t>(heroes.size()); }
  int32_t GetEnableBattleHeroCount(const Rec<TarnWorldBossData>& worldBoss,
                                   bool isGuildBattle) const;
  // A returned record doesn't prove ownership. A locked hero comes from the catalogue with
  // isLocked set, rank and level 1 and its six item slots at 0; test isLocked or IsExistHero
  // before treating it as the player's.
  Rec<TarnHeroData> GetHeroData(int32_t idHero) const;  // else a locked one
  std::vector<Rec<TarnHeroData>> GetAllHeroDatas() const;
  // The vector belongs to the caller, so sorting or filtering it leaves the heroes dictionary as
  // it was.
  std::vector<Rec<TarnHeroData>> GetAllHeroDatasList() const { return GetAllHeroDatas(); }
  std::vector<Rec<TarnHeroData>> GetLockedHeroDatas() const;
  // False for a locked hero, even though GetHeroData has a record to give for it.
  bool IsExistHero(int32_t idHero) const { return heroes.contains(idHero); }
  bool IsCollectedHero(int32_t characterId) const;
  void ResetAllHeroRecommended();

  // With an id below 1 about any hero.
  bool IsReachedHeroRank(int32_t idHero, int32_t rank) const;
  bool IsReachedHeroLevel(int32_t idHero, int32_t level) const;
  bool IsReachedHeroEvo(int32_t idHero, int32_t evo) const;
  bool IsPossibleHeroRankUp(int32_t idHero) const;
  // Not the index used inside the hero record: Start fills item under keys 0 to 5, whereas the
  // first slot here is 1.
  bool IsHeroEquiped(int32_t idHero, int32_t slotIndex) const;  // slots count from 1
  bool IsEquipedHeroCore(int32_t idHero, int32_t slotIndex) const;
  bool IsFindEquipCoreHero() const;
  bool IsFindAssignHero() const;

  int32_t GetEquipedItemTier(const Rec<TarnHeroData>& hero, EquipmentSlots slot) const;
  bool HasHigherTierEquipableItem(const Rec<TarnHeroData>& hero, EquipmentSlots slot) const;
  bool HasHigherTierEquipableItem(const Rec<TarnHeroData>& hero) const;
  int32_t GetHighestTierEquipableItemId(const Rec<TarnHeroData>& hero, EquipmentSlots slot) const;
  HeroMainNotiType CheckHeroMainNotification() const;

  bool IsPossibleCraftItem(Row<Datatable::ItemBase> targetItem) const;
  std::vector<CraftItemData> GetCraftItemListForEquipItemAll(const Rec<TarnHeroData>& hero) const;

  // ===== the town (AccountDataStoreTown.cpp) =====
  void UpdateBaseData(BaseDataFlag updateFlag);
  void CheckBaseUpgradeNow();

  bool IsExistPlant(int32_t id) const { return plants.contains(id); }
  Rec<TarnPlantData> GetPlantData(int32_t idPlant) const;
  std::vector<Rec<TarnPlantData>> GetAllPlantData() const;
  int32_t GetPlantFirstProductSlotLevel(int32_t idPlant) const;
  int32_t GetPlantFirstStorageSlotSlotLevel(int32_t idPlant) const;
  bool IsExistPlantSlotLevel(int32_t level) const;
  bool IsUpgradeToPlantSlotLevel(int32_t level) const;
  bool IsFullSetPlant() const;
  bool CheckPlantLastSlot(int32_t idPlant, PlantSlotType type, int32_t slotIndex) const;
  // The upgrade that ends first; 0 and the largest value when none runs.
  void GetBuildingUpgradeEndTime(int32_t& idBuilding, int64_t& endTime) const;

  void ClearLootingLogData();
  // Three elements cover the RESOURCE values 1 to 3: value 1 is at index 0 and value 3 at index 2.
  // A value of 0 would give index -1, so check the resource before indexing.
  std::array<PlantLostRewardData, 3> GetLootingReward() const;  // by RESOURCE, less 1
  bool IsVaildRevengeRaidInfo() const;
  bool IsUpdateRevengeRaidInfo(int64_t uidBaseRaid);

  Rec<TarnTarnData> GetTarnData(int32_t idTarn) const;
  std::vector<Rec<TarnTarnData>> GetAllTarnData() const;
  bool IsExistTower(int32_t id) const { return towers.contains(id); }
  // Looks in towers alone and doesn't fall back to the locked catalogue, unlike GetHeroData. Use
  // IsExistTower to find out whether the tower is there.
  Rec<TarnTowerData> GetTowerData(int32_t idTower) const { return towers.Get(idTower); }
  std::vector<Rec<TarnTowerData>> GetAllTowerData() const;
  std::vector<Rec<TarnTowerData>> GetLockedTowerDatas() const;

  // An id without an entry reads as level 0, so callers can compare levels without asking first
  // whether the research was started.
  int32_t GetResearchSkillLevel(int32_t researchID) const { return researchSkill.Get(researchID); }
  bool IsExistResearchSkillLevel(int32_t level) const;
  bool CheckCompleteResarch() const;
  bool CheckCompleteWorkRoom() const;
  bool CheckNavigationNoti(BUILDING idBuilding, BaseNavigationButtonType button) const;
  bool CheckWorkRoomNoti(BaseNavigationButtonType button) const;
  bool CheckLaboratory(BaseNavigationButtonType button) const;

  // Tests for entries and not for amounts: a resource that is listed with 0 still makes this true,
  // and one of the two storages is enough.
  bool IsExistBaseStorage() const { return !tarnStorage.empty() || !resourceStorage.empty(); }
  bool IsStackedTreasureChest() const;
  int32_t GetFreeTreasureBoxCount() const;
  void CheckFreeTreasureBox(Action<> cb);

  // ===== rewards (AccountDataStoreReward.cpp) =====
  void AddReward(Rec<TarnRewardData> reward);
  void AddMaxOverReward(Rec<TarnRewardData> reward);  // withheld: the account is full
  void AddLimitOverReward(Rec<TarnRewardData> reward);
  Rec<TarnRewardData> MakeClientReward(Rec<TarnRewardData> reward) const;
  static bool IsIgnoreValueType(std::string_view rewardType);
  bool ApplyMaxOverReward(const Rec<TarnRewardData>& reward);
  bool ApplyLimitOverReward(const Rec<TarnRewardData>& reward);
  void ClearReward();
  void RemoveReward(const Rec<TarnRewardData>& reward);
  Rec<TarnRewardData> GetRewardByType(std::string_view rewardTypeName) const;
  // Returns a copy of the list, so a loop over it goes on undisturbed when rewards is changed on
  // the way, for example by RemoveReward.
  std::vector<Rec<TarnRewardData>> GetRewardDataList() const { return rewards; }
  int32_t GetRewardDataCount() const { return static_cast<int32_t>(rewards.size()); }
  // Hands out the live vector: what a caller adds or erases changes the waiting rewards
  // themselves. Adding an element can invalidate iterators and element references that are held on
  // it.
  std::vector<Rec<TarnRewardData>>& GetRewardDatas() { return rewards; }
  // For display: one entry an item, without markers.
  std::vector<Rec<TarnRewardData>> GetIntegratedRewardDataList() const;
  void ShowRewardMsg() const;

  // ===== quests (AccountDataStoreQuest.cpp) =====
  int32_t GetCurrentAreaMainQuest() const;
  Row<Datatable::MainQuest> GetActiveMainQuest(int32_t searchId) const;
  int32_t GetMainQuestSearchID() const;
  int32_t GetMainQuestStageID() const;
  bool IsCompleteMainQuest() const;
  bool IsMainQuestArea(int32_t idSearch) const { return GetCurrentAreaMainQuest() > 0; }
  bool IsCompletedQuest(bool isMainQuest, int32_t idQuest) const;
  bool IsCompletedEventTrigger(int32_t idEventTrigger) const;
  bool IsAbleBuyQuestSlot() const;
  // The same test as IsProgressDailyQuest, since both kinds run in subQuests. The two names only
  // show which kind of id the caller means.
  bool IsProgressSubQuest(int32_t idQuest) const { return subQuests.contains(idQuest); }
  bool IsProgressDailyQuest(int32_t idQuest) const { return subQuests.contains(idQuest); }
  bool IsFitSubQuest(Row<Datatable::SubQuest> quest, bool isCheckHero) const;

  // Reports can be chained; RunQuestClientDataUpdate ends the chain.
  AccountDataStore* UpdateSubQuestAction(QUEST_OBJECTIVE type, int32_t target, int32_t increase);
  AccountDataStore* UpdateSubQuestAction(QUEST_OBJECTIVE type, const std::vector<int32_t>& targets,
                                         const std::vector<int32_t>& increases);
  bool UpdateSubQuestRoutine(QUEST_OBJECTIVE type, int32_t target, int32_t increase);
  // Selected by the leading quest id. It returns bool and not the store, so unlike the reports by
  // objective alone it can't be followed by another link of the chain.
  bool UpdateSubQuestAction(int32_t idQuest, QUEST_OBJECTIVE type, int32_t target,
                            int32_t increase);
  AccountDataStore* UpdateGatherSubQuestAction(const std::vector<Rec<TarnRewardData>>& rewardList);
  AccountDataStore* UpdateDailyQuestAction(DAILY_QUEST_OBJECTIVE type, int32_t increase,
                                           int32_t target);
  bool UpdateDailyQuestByID(const DailyQuestUpdateInfo& info, int32_t idDailyQuest);
  // Clearing the flag by hand makes changed counters look as if they had been uploaded, so do it
  // only when there is really nothing left to send.
  void SetIsUpdateQuests(bool isUpdate) { m_IsUpdateQuests = isUpdate; }
  bool IsUpdateQuest() const { return m_IsUpdateQuests; }
  void RunQuestClientDataUpdate(Action<> cb);  // goes on after a failure, too

  void ValidateQuest(Action<> cb);
  void RemoveSubQuest(Action<> cb);
  void RemoveDailyQuest(Action<> cb);
  int32_t GetSubQuestProgressValue(int32_t idQuest, int32_t slotIndex, QUEST_OBJECTIVE objType,
                                   int32_t objTarget, int32_t objNumber) const;
  int32_t GetQuestCurrentValue(int32_t idQuest, int32_t slotIndex) const;
  Rec<TarnSubQuestData> GetTarnSubQuestData(int32_t idQuest) const;
  int32_t GetTotalProgressValue(int32_t idQuest) const;  // percent
  int32_t GetDailyQuestProgressValue(int32_t idDailyQuest) const;
  int32_t GetProgressDailyQuestValue(int32_t idDailyQuest) const;  // percent
  bool IsCompleteSubQuest(int32_t idQuest) const;
  bool IsCompleteDailyQuest(int32_t idQuest) const;
  bool IsNotiDailyQuest() const;
  // Not a plain query, as it moves the shown counters up to the present ones. If a counter was
  // shown at 2 and now stands at 5, the first call reports it and the next one starts from 5, so
  // use the result or the change goes unseen.
  std::vector<QuestUpdateInfo> CheckSubQuestUpdate();  // and shows the present counters from now on
  // Called through subQuests.updateDelegate since OnCreated, with the quest id and whether it was
  // removed. The parameters have to stay in step with that delegate.
  void UpdateTempSubQuest(int32_t key, bool isRemove);
  void CheckQuest();

  // ----- cards on which quests go on (AccountDataStoreQuestTarget.cpp) -----
  bool IsMainQuestTarget(const Rec<TarnEPData>& epData) const;
  bool IsSubQuestTarget(int32_t idQuest) const;
  bool IsSubQuestTarget(const Rec<TarnEPData>& epData) const;
  bool IsSubQuestTarget(const Rec<TarnEPData>& epData, int32_t idQuest) const;
  bool IsSubQuestTargetBySubQuest(const Rec<TarnEPData>& epData, int32_t idQuest) const;
  bool IsSubQuestTargetByDailyQuest(const Rec<TarnEPData>& epData, int32_t idQuest) const;
  bool IsCurrentPlaySubQuestObjNum(int32_t idQuest, int32_t index, int32_t objNum) const;
  bool IsCurrentPlayDailyQuestObjNum(int32_t idQuest, int32_t objNum) const;
  bool IsEnableNPCCraftType(const Rec<TarnEPData>& epData, int32_t unlockLv,
                            int32_t idSearchMinNormal, int32_t idSearchMinHard) const;
  bool IsEnableNPCCraftExtract(const Rec<TarnEPData>& epData, int32_t idItem) const;
  bool IsEnableNPCCraftMix(const Rec<TarnEPData>& epData, int32_t idItem, CRAFT_TYPE craftType0,
                           CRAFT_TYPE craftType1) const;
  SEARCH_TYPE CurrentDailyQuestSearchType() const;
  static bool IsFitDailyQuestSearchType(SEARCH_TYPE current, SEARCH_TYPE dailyQuest);

  // ===== hot-time buffs (AccountDataStoreBuff.cpp) =====
  Rec<HotTimeBuff> ParseHotTimeBuff(const Value& obj) const;
  void GenerateBuffEvent(const Value& obj);
  void MotifyBuffEvent(const Value& obj);
  // The id comes as a Value, just like the whole buff object that GenerateBuffEvent and
  // MotifyBuffEvent take, so the compiler doesn't notice when one is passed for the other.
  void RemoveBuffEvent(const Value& id);
  void StopBuffEvent(const Value& id);
  void RestartBuffEvent(const Value& id);
  int32_t GetBuffCount() const;
  std::vector<Rec<HotTimeBuff>> GetReservedBuff() const;  // those that start next
  bool IsExistBuff(BUFF_EVENT buffEvent) const;
  float GetBuffValue(BUFF_EVENT buffEvent) const;
  int32_t GetCostValueByBuff(int32_t cost, BUFF_EVENT buffEvent) const;
  // Whether the buff is still as a widget showed it; otherwise the player is told.
  bool CheckBuffEvent(BUFF_EVENT buffEvent, bool isBuffFlag);
  // Listeners get no arguments, so each has to ask again for what it shows, for example with
  // IsExistBuff or GetBuffValue. Change the buffs before calling this, or they will read the old
  // state.
  void ExecuteUpdateBuffEventDelegate() { updateBuffEventDelegate(); }

  // ===== achievements, guild, cores, PvP, NPCs, chests (AccountDataStoreQueries.cpp) =====
  int32_t GetAchievementClearLevel(int32_t idAchievement) const;
  // The last step is level 3: level 2 gives false and 3 gives true. An achievement without
  // progress has level 0 and so isn't finished.
  bool IsAchievementMaxClear(int32_t id) const { return GetAchievementClearLevel(id) > 2; }
  int32_t GetAchievementClearValue(int32_t idAchievement) const;  // of the next step
  int32_t GetAchievementProgressValue(int32_t idAchievement) const;
  bool IsAchievementClear(int32_t idAchievement) const;
  std::vector<int32_t> GetAchievementClearList() const;
  int32_t GetAchievementClearCount(int32_t flag) const;
  bool IsNewAchievementEffect(int32_t idAchievement) const;
  void InitAchievementEffect();

  bool IsOurGuild(std::string_view gid) const;
  bool IsOnGuildMembership() const;
  int32_t GetGuildBuildingLevel(int32_t id) const;
  const TarnDictionary<int32_t, int32_t>& GetMyGuildResearchSkill() const;
  bool IsBrokenTarn(int32_t idTarn) const;
  void UpdateGuildBattleLogList(const Value& list, bool isAttack);

  Rec<TarnSearchBuff> GetSearchBuffByType(SB_ELIXIR_TYPE type) const;
  Rec<TarnSearchBuff> GetSearchBuffByType(SB_SCROLL_TYPE type) const;
  bool IsExistExplorationBuff() const;
  Rec<TarnCoreData> GetCoreData(int32_t idCore) const;
  int32_t GetCoreEvo(int32_t idCore) const;
  int32_t GetEnableSelectCoreFlag(int32_t idCore, CoreListType type) const;
  bool HasMaxCore() const;
  bool IsReachedCoreEvo(int32_t evo) const;
  Rec<PvpUserLog> GetPvpDefenseLog(int64_t uidLog) const;
  int32_t GetPvpRankByPoint() const;
  // The large default passes any test for a minimum: with a needed value of 50, an NPC that was
  // never met qualifies too. Check npc.contains first where that is not wanted, and don't add to
  // the result, as the sum would overflow.
  int32_t GetNPCLike(int32_t id) const;  // the largest value for an NPC that was never met
  bool IsEnableStartRaceBattleChest() const;
  bool IsEnableTakeRaceBattleChest() const;
  bool IsNotYetOpenRaceBattleChest() const;
  bool IsNotiRaceBattleChest() const;
  std::vector<Row<Datatable::BaseUnlock>> GetBaseUnlockList(int32_t level) const;
  float remainExtraBossResetTime() const;
  Rec<TarnWorldBossData> GetWorldBossData(int32_t idSeason) const;

 private:
  // Makes the store reachable through instance() before the first frame, while the locked
  // catalogues are still empty.
  void OnCreated() override;
  // Also the handler of evtGlobalInitialized, so it can run several times in the life of one
  // store. What is put here has to bear repetition.
  void OnFirstFrame() override;
  // Takes the handler off evtGlobalInitialized, so that a later initialization doesn't call into a
  // destroyed store.
  void OnDestroyed() override;
  // A coroutine that yields one frame at a time until the tables are loaded, then fills both
  // catalogues without further waits. Its caller goes on at once and can't count on the result
  // yet.
  Routine Start();
  void SendClientData(Action<> cb);

  std::set<EP_CATEGORY> m_CheckedFirstFindEPEvent;
  bool m_IsUpdateQuests = false;  // counters have changed since the last upload
};

// Dereferences instance() without a test, so call it only while a store exists. The reference
// doesn't keep the store alive; fetch it anew after a wait instead of holding it across frames.
inline AccountDataStore& Store() { return *AccountDataStore::instance(); }

}  // namespace Tarn
