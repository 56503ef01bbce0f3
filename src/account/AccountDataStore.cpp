/*
 * Keeps the one live account store, creates its records and fills the lists of heroes and towers
 * that are still locked. OnCreated publishes the store and subscribes its handlers. The first
 * frame, and each later global initialization, starts a routine that waits for the tables and
 * rebuilds both lists. The update methods copy figures from the records into
 * PlayerDataStore::PlayerData, the deck methods compare a deck with the one last sent, and
 * GetArenaDuelType picks a mode from two seasons.
 */
#include "account/AccountDataStore.h"

#include "account/PlayerDataField.h"
#include "data/Datatable.h"
#include "data/SettingData.h"
#include "data/UnlockContents.h"
#include "data/character/CharacterTables.h"
#include "engine/SceneData.h"
#include "framework/Global.h"
#include "records/AccountRecords.h"
#include "records/GuildBattleLogData.h"
#include "records/GuildData.h"
#include "records/HotTimeBuff.h"
#include "records/PvpLog.h"
#include "records/PvpSeasonInfo.h"
#include "records/RaceBattleSeason.h"
#include "records/RankingRecords.h"
#include "records/SeasonInfo.h"
#include "records/TarnAreaData.h"
#include "records/TarnArenaData.h"
#include "records/TarnBaseData.h"
#include "records/TarnClientData.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "records/TarnEPData.h"
#include "records/TarnHallData.h"
#include "records/TarnHeroData.h"
#include "records/TarnNPCData.h"
#include "records/TarnPlantData.h"
#include "records/TarnPlantLogData.h"
#include "records/TarnPostData.h"
#include "records/TarnRaceBattleChestData.h"
#include "records/TarnRewardData.h"
#include "records/TarnSearchBuff.h"
#include "records/TarnStageLogData.h"
#include "records/TarnTarnData.h"
#include "records/TarnTowerData.h"
#include "records/TarnUserData.h"
#include "records/WorldBossRecords.h"
#include "server/TarnHandler.h"

namespace Tarn {

SCENE_DATA(AccountDataStore)

static Ref<AccountDataStore> s_Instance;

// Contents open by the player's level.
[[maybe_unused]] static const bool isSet = [] {
  // The hook looks at s_Instance on each call, so it can be set during static initialization: it
  // gives 0 while there is no store and the player's present level afterwards.
  Datatable::GetMasterLevel = [] { return s_Instance ? s_Instance->user->level : 0; };
  return true;
}();

namespace {
// Makes the record of whatever class is asked for.
struct NewRecord {
  // T is deduced from the member being initialized, so rell(made) creates a TarnRellData and
  // user(made) a TarnUserData. A new const Rec member needs just one more entry in the
  // constructor's list.
  template <class T>
  operator Rec<T>() const {
    return Rec<T>::New();
  }
} made;
}  // namespace

AccountDataStore::AccountDataStore()
    : rell(made),
      user(made),
      clientData(made),
      core(made),
      attendCheck(made),
      treasureChest(made),
      baseData(made),
      hall(made),
      guildData(made),
      reviewGuildData(made),
      guildBattleData(made),
      targetGuildBattleData(made),
      guildBattleRankingData(made),
      guildBattleMyRankingData(made),
      pvpSeasonInfo(made),
      pvpLog(made),
      arenaSeasonInfo(made),
      arena(made),
      duelSeasonInfo(made),
      duel(made),
      duelUserRanking(made),
      worldBossSeasonInfo(made),
      worldBossData(made),
      worldBossUserTotalRanking(made),
      worldBossUserBestRanking(made),
      raceBattleSeason(made) {}

AccountDataStore::~AccountDataStore() = default;

Ref<AccountDataStore> AccountDataStore::instance() { return s_Instance; }

// Known from the start, although the catalogues wait for the tables: records ask for it.
void AccountDataStore::OnCreated() {
  s_Instance = this;
  subQuests.updateDelegate.Add(this, &AccountDataStore::UpdateTempSubQuest);
  TarnHandler::updateBaseDelegate.Add(this, &AccountDataStore::UpdateBaseData);
  // A restart may bring other tables.
  ZU::Global::evtGlobalInitialized.Add(this, &AccountDataStore::OnFirstFrame);
}

void AccountDataStore::OnFirstFrame() { StartRoutine(Start()); }

Routine AccountDataStore::Start() {
  while (!Datatable::isLoaded()) co_await NextFrame();
  // No wait follows from here on, so the clearing and filling finish in one go. A second run after
  // a new initialization replaces the old entries instead of mixing with them.
  Dic_LockedHeroDataList.clear();
  Dic_LockedTowerDataList.clear();
  for (const auto& [id, row] : Datatable::dtHeroData) {
    if (row->ListState != 1) continue;
    auto hero = Rec<TarnHeroData>::New();
    hero->isLocked = true;
    hero->idHero = id;
    hero->rank = hero->level = 1;
    hero->evo = row->InitEvoGrade;
    for (int32_t slot = 0; slot < 6; ++slot) hero->item.Set(slot, 0);
    // The key is the row's HeroID, while idHero keeps the table id. If several listed rows share a
    // HeroID, the last one read stays.
    Dic_LockedHeroDataList[row->HeroID] = hero;
  }
  for (const auto& [id, row] : Datatable::dtTowerData) {
    auto tower = Rec<TarnTowerData>::New();
    tower->isLocked = true;
    tower->idTower = id;
    tower->level = 1;
    Dic_LockedTowerDataList[row->TowerID] = tower;
  }
}

void AccountDataStore::OnDestroyed() {
  ZU::Global::evtGlobalInitialized.Remove(this, &AccountDataStore::OnFirstFrame);
  // Another store may have taken over s_Instance before this one is destroyed; clearing it without
  // the test would make that store unreachable.
  if (s_Instance == Ref<AccountDataStore>(this)) s_Instance = nullptr;
}

// Copies values one way, so the displayed figures stay as they are until the next call, whatever
// happens to the records meanwhile.
void AccountDataStore::UpdateAccountInfo() {
  auto& shown = PlayerDataStore::PlayerData;
  shown.MaxEther = user->maxEther();
  shown.MaxDungeonToken = user->maxDungeonToken();
  shown.PlayerLv = user->level;
  shown.Ether = user->ether;
  shown.Ethereum = user->ethereum;
  shown.DungeonToken = user->dungeonTokenCount();
  shown.Gold = user->tGold();
  shown.Cash = user->tCash();
  shown.PlayerXP = user->exp;
  shown.SetPlayerName(user->nickname);
  shown.ArenaCurrency = user->arenaCurrency;
  shown.Energy = user->energyCount();
  shown.MaxEnergy = user->maxEnergy();
  shown.CashRed = user->cashRed;
  shown.MaxDarkEther = baseData->maxDarkether();
  shown.MaxLumber = baseData->maxLumber();
  shown.MaxCubic = baseData->maxCubic();
  shown.DarkEther = baseData->darkether;
  shown.Lumber = baseData->lumber;
  shown.Cubic = baseData->cubic;
  shown.HallLv = hall->level;
  shown.GuildPoint = user->guildPoint;
  shown.DailyDungeonToken = user->dailyDungeonTokenCount();
}

void AccountDataStore::UpdateGuildData() {
  auto& shown = PlayerDataStore::PlayerData;
  shown.GuildCoin = guildData->coin;
  shown.MaxGuildDarkEther = guildData->GetStorageCapacity(GUILD_BUILDING::STORAGE_DARK);
  shown.MaxGuildLumber = guildData->GetStorageCapacity(GUILD_BUILDING::STORAGE_LUMBER);
  shown.MaxGuildCubic = guildData->GetStorageCapacity(GUILD_BUILDING::STORAGE_CUBIC);
  shown.GuildDarkEther = guildData->GetGuildBuildingPoint(GUILD_BUILDING::STORAGE_DARK);
  shown.GuildLumber = guildData->GetGuildBuildingPoint(GUILD_BUILDING::STORAGE_LUMBER);
  shown.GuildCubic = guildData->GetGuildBuildingPoint(GUILD_BUILDING::STORAGE_CUBIC);
}

bool AccountDataStore::IsChangeSaveDeck(DECK_TYPE type, const std::vector<int32_t>& deck,
                                        int32_t deckCount) const {
  auto saved = saveDecks.find(ToInt(type));
  // The clamp keeps the end iterator inside the deck: with 5 entries a count of 8 takes 5 and a
  // count of -1 takes none. Order matters in the comparison below, so {3, 7} differs from {7, 3}.
  const std::vector<int32_t> sent(
      deck.begin(), deck.begin() + std::clamp<int64_t>(deckCount, 0, std::ssize(deck)));
  // A type without an entry counts as changed, even for an empty deck, so the first deck of each
  // type is reported.
  return saved == saveDecks.end() || saved->second != sent;
}

std::optional<std::vector<int32_t>> AccountDataStore::ChangeSaveDeck(
    DECK_TYPE type, const std::vector<int32_t>& deck, int32_t deckCount) {
  if (!IsChangeSaveDeck(type, deck, deckCount)) return std::nullopt;
  // The deck is noted as sent right here, so asking again with the same deck gives none. The cut
  // must match the one in IsChangeSaveDeck, or equal decks would look changed.
  return saveDecks[ToInt(type)] = std::vector<int32_t>(
             deck.begin(), deck.begin() + std::clamp<int64_t>(deckCount, 0, std::ssize(deck)));
}

ARENADUEL_TYPE AccountDataStore::GetArenaDuelType() const {
  // A running arena season wins over a running duel season. With neither running, DUEL needs the
  // duel's board time to hold and the arena's not to; the other combinations fall back to ARENA.
  if (arenaSeasonInfo->IsOnSeason()) return ARENADUEL_TYPE::ARENA;
  if (duelSeasonInfo->IsOnSeason()) return ARENADUEL_TYPE::DUEL;
  return !arenaSeasonInfo->IsBoardPostTime(false) && duelSeasonInfo->IsBoardPostTime(false)
             ? ARENADUEL_TYPE::DUEL
             : ARENADUEL_TYPE::ARENA;
}

}  // namespace Tarn
