/*
 * Answers questions about one exploration card by turning its category into table lookups, account
 * data or the opponent's record. The category decides what value means, so methods first narrow
 * the kinds, through HasStage, HasStars or a switch, and give 0, null or an empty result for the
 * rest. No answer is kept: a call reads the fields, the tables and the account store as they are
 * then. The methods build on each other, for example the hero limits on the battle type and the
 * rewards on the stars won.
 */
#include "records/TarnEPData.h"

#include <stdexcept>

#include "account/AccountDataStore.h"
#include "data/GameRules.h"
#include "data/Lookup.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/WorldBossLookup.h"
#include "data/character/CharacterLookup.h"
#include "data/items/ItemLookup.h"
#include "data/types/SpecialItemID.h"
#include "data/world/AreaLookup.h"
#include "data/world/AreaTables.h"
#include "data/world/GatherLookup.h"
#include "data/world/GatherTables.h"
#include "data/world/StageLookup.h"
#include "data/world/StageTables.h"
#include "framework/Fields.h"
#include "records/GuildBattleData.h"
#include "records/TarnAreaData.h"
#include "records/TarnCoreData.h"
#include "records/TarnEPBaseRaidData.h"
#include "records/TarnEPPVPData.h"
#include "records/TarnHeroData.h"
#include "records/TarnPlantData.h"
#include "records/TarnRewardData.h"
#include "records/TarnSearchBuff.h"
#include "records/TarnTarnData.h"
#include "records/TarnTowerData.h"
#include "records/WorldBossRecords.h"

namespace Tarn {

// epNum, idMerchantItem and the idItem of a chest item are absent from these lists because SetKey
// takes them from the dictionary key. idSearch is absent too and has no such source, so whoever
// holds the card has to set it.
ZU_FIELDS(TarnEPItemData, value, quantity)
ZU_FIELDS(TarnMerchantItemData, num, idItem, soldout)
ZU_FIELDS(TarnEPData, clear, category, value, quantity, idHero, merchant, start, succBattleCount,
          failBattleCount, retry, item, baseRaid, pvp, selectRace, gid, name, level, evo, rank,
          idSeason, hp, maxHp)

using enum EP_CATEGORY;

// RACE_BATTLE counts here although its value is no stage, so code that looks up value as a stage
// must ask HasStage instead.
bool TarnEPData::IsStage() const {
  switch (Category()) {
    case STAGE_MONSTER:
    case STAGE_BOSS:
    case RACE_BATTLE:
    case STAGE_EXTRABOSS:
    case STAGE_DUNGEON_TARGET:
    case STAGE_SUBDUE:
      return true;
    default:
      return false;
  }
}

bool TarnEPData::IsBattle() const { return IsStage() || isHeroBattle(); }

bool TarnEPData::isGather() const {
  return category == GATHER_HERB || category == GATHER_VEIN || category == GATHER_TREE;
}

bool TarnEPData::isHeroBattle() const {
  return category == PVP_HERO_BATTLE || category == PVP_HERO_REVENGE;
}

bool TarnEPData::isShowBaseBattleEffect() const { return category == PVP_BASE_BATTLE && !clear; }

// A dungeon target is a boss only if its stage is a boss stage. World bosses aren't included;
// isWorldBoss covers those.
bool TarnEPData::isBoss() const {
  switch (Category()) {
    case STAGE_BOSS:
    case STAGE_EXTRABOSS:
    case STAGE_SUBDUE:
      return true;
    case STAGE_DUNGEON_TARGET:
      return Datatable::GetIsBossStage(value);
    default:
      return false;
  }
}

namespace {

// Cards whose value is a stage. A race battle has an enemy race there.
bool HasStage(const TarnEPData& ep) { return ep.IsStage() && ep.category != RACE_BATTLE; }

// They have a log of stars.
bool HasStars(const TarnEPData& ep) { return HasStage(ep) && ep.category != STAGE_SUBDUE; }

bool IsRaid(const TarnEPData& ep) {
  return ep.category == PVP_BASE_BATTLE || ep.category == PVP_BASE_REVENGE;
}

}  // namespace

// ----- the area and the account -----

int32_t TarnEPData::idArea() const { return Datatable::GetIDArea(idSearch); }
int32_t TarnEPData::difficulty() const { return Datatable::GetAreaDifficulty(idSearch); }

// Numbers below the area's normal maximum are regular cards: with a maximum of 20, card 19 is
// normal and 20 is extra. Cards of dungeons and revenges are never extra.
bool TarnEPData::isExtra() const {
  return category != PVP_BASE_REVENGE && Datatable::GetIDDungeon(idSearch) < 1 &&
         epNum >= Datatable::GetMaxNormalExplorationCard(idSearch);
}

bool TarnEPData::isDungeonAddEp() const {
  if (Datatable::GetIDDungeon(idSearch) <= 0) return false;
  const auto store = AccountDataStore::instance();
  auto buff = store->GetSearchBuffByType(SB_ELIXIR_TYPE::SEARCH_DUNGEON_ADD_EP);
  const auto cards = static_cast<float>(store->GetAreaData(idSearch)->eps.size());
  // The cards of the buff are the last ones: with 12 cards and a buff value of 3, those numbered 9
  // and above match.
  return buff && cards - buff->value <= static_cast<float>(epNum);
}

bool TarnEPData::isFever() const {
  return AccountDataStore::instance()->IsFeverArea(idSearch, true);
}

bool TarnEPData::IsDailyDungeonArea() const {
  auto row = Datatable::dtSearch_Area[idSearch];
  // A missing row means no, and GetInStageInfoType then answers Default.
  return row && row->DailyDungeonType != 0;
}

InStageInfoType TarnEPData::GetInStageInfoType() const {
  return IsDailyDungeonArea() ? InStageInfoType::DailyDungeon : InStageInfoType::Default;
}

int32_t TarnEPData::extraBossPoint() const {
  return AccountDataStore::instance()->GetAreaData(idSearch)->exboss.point;
}

int32_t TarnEPData::extraBossClear() const {
  return AccountDataStore::instance()->GetAreaData(idSearch)->exboss.clear;
}

// 0 stands for a kind without stars, which differs from the -1 of a stage never won; a test for
// more than 0 excludes both.
int32_t TarnEPData::stageStar() const {
  return HasStars(*this) ? AccountDataStore::instance()->GetStageStar(idSearch, value) : 0;
}

// Extra bosses and dungeon targets never count as complete, so rewardsByCard goes on listing their
// rewards after a win.
bool TarnEPData::isCompleteBattle() const {
  return (category == STAGE_MONSTER || category == STAGE_BOSS) &&
         Datatable::GetIDDungeon(idSearch) == 0 && stageStar() > 0;
}

Rec<TarnWorldBossData> TarnEPData::worldBossData() const {
  return isWorldBoss() ? AccountDataStore::instance()->GetWorldBossData(value) : nullptr;
}

std::vector<Row<Datatable::WorldBossOption>> TarnEPData::worldBossOptions() const {
  return Datatable::GetWorldBossOptions(value);
}

Rec<TarnSlot> TarnEPData::tarnSlot() const {
  // For a guild battle, value is the key of a slot in the target guild's record.
  return isGuildBattle() ? AccountDataStore::instance()->targetGuildBattleData->tarnSlot.Get(value)
                         : nullptr;
}

const TarnDictionary<int32_t, int32_t>& TarnEPData::guildResearchSkill() const {
  // The method returns a reference, so the empty answer has to outlive the call; all cards share
  // this one.
  static const TarnDictionary<int32_t, int32_t> none;
  return isGuildBattle() ? AccountDataStore::instance()->targetGuildBattleData->guildResearchSkill
                         : none;
}

// ----- tables -----

int32_t TarnEPData::grade() const {
  // The stage test comes first, so that the switch deals only with kinds that have tables of their
  // own. A race battle passes both and ends at 0.
  if (HasStage(*this)) return Datatable::GetStageGrade(value);
  switch (Category()) {
    case TREASURE_NORMAL:
      return Datatable::GetTreasureChestGrade(value);
    case GATHER_HERB:
      return Datatable::GetGatherHerbGrade(value);
    case GATHER_VEIN:
      return Datatable::GetGatherVeinGrade(value);
    case GATHER_TREE:
      return Datatable::GetGatherTreeGrade(value);
    default:
      return 0;
  }
}

std::string TarnEPData::faceImage() const {
  if (HasStage(*this)) return Datatable::GetStageEnemyFaceImage(value);
  switch (Category()) {
    case GATHER_HERB:
      return Datatable::GetGatherHerbFaceImage(value);
    case GATHER_VEIN:
      return Datatable::GetGatherVeinFaceImage(value);
    case GATHER_TREE:
      return Datatable::GetGatherTreeFaceImage(value);
    case NPC:
      return Datatable::GetNPCFaceImage(value);
    default:
      return {};
  }
}

std::string TarnEPData::nickname() const {
  if (HasStage(*this)) return Datatable::GetStageEnemyName(value);
  if (IsRaid(*this)) return baseRaid ? baseRaid->GetNickname() : "";
  if (isHeroBattle()) return pvp ? pvp->GetNickname() : "";
  const auto raceName = [](int32_t race) {
    // Race names lie in a row from RACE_START on: were that 100, race 2 would have text 102.
    return Datatable::GetUIText(ToInt(UITextEnum::RACE_START) + race);
  };
  switch (Category()) {
    case GATHER_HERB:
      return Datatable::GetGatherHerbName(value);
    case GATHER_VEIN:
      return Datatable::GetGatherVeinName(value);
    case GATHER_TREE:
      return Datatable::GetGatherTreeName(value);
    case NPC:
      return Datatable::GetNPCName(value);
    case RACE_BATTLE:
      return Datatable::GetUIText(UITextEnum::GAMEFORMEDIT_RACEBATTLE_NAME, raceName(selectRace),
                                  raceName(value));
    case STAGE_WORLDBOSS:
      return Datatable::GetWorldBossName(value);
    default:
      return {};
  }
}

Row<Datatable::StageData> TarnEPData::GetStage() const {
  if (!HasStage(*this)) return nullptr;
  auto stage = Datatable::dtStageData[value];
  // A stage card without a row raises an error here, and GetAdvice passes it on, whereas
  // combatPoint reads the table itself and answers 0.
  if (!stage) throw std::runtime_error("Stage가 유효하지 않습니다.");
  return stage;
}

Row<Datatable::StageAdvice> TarnEPData::GetAdvice() const {
  auto stage = GetStage();
  return stage ? Datatable::dtStageAdvice[stage->StageID] : nullptr;
}

int32_t TarnEPData::idGatherTargetItem() const {
  // Trees need no row, as they all give the same item.
  if (category == GATHER_TREE) return SpecialItemID::Lumber;
  if (category == GATHER_HERB) {
    auto row = Datatable::dtGather_Herb[value];
    return row ? row->RewardItemID : 0;
  }
  auto row = category == GATHER_VEIN ? Datatable::dtGather_Vein[value] : nullptr;
  return row ? row->RewardItemID : 0;
}

int32_t TarnEPData::gatherCostTime() const {
  switch (Category()) {
    case GATHER_HERB:
      return Datatable::GetGatherHerbCostTime(value);
    case GATHER_VEIN:
      return Datatable::GetGatherVeinCostTime(value);
    case GATHER_TREE:
      return Datatable::GetGatherTreeCostTime(value);
    default:
      return 0;
  }
}

int32_t TarnEPData::gatherGainXP() const {
  switch (Category()) {
    case GATHER_HERB:
      return Datatable::GetGatherHerbGainXP(value);
    case GATHER_VEIN:
      return Datatable::GetGatherVeinGainXP(value);
    case GATHER_TREE:
      return Datatable::GetGatherTreeGainXP(value);
    default:
      return 0;
  }
}

static Rewards GatherRewards(const TarnEPData& ep) {
  switch (ep.Category()) {
    case GATHER_HERB:
      return Datatable::GetGatherHerbRewards(ep.value);
    case GATHER_VEIN:
      return Datatable::GetGatherVeinRewards(ep.value);
    case GATHER_TREE:
      return Datatable::GetGatherTreeRewards(ep.value);
    default:
      return {};
  }
}

// Subdue stages have no stars and aren't gathered, so both reward methods give an empty list for
// them.
Rewards TarnEPData::rewards() const {
  return HasStars(*this) ? Datatable::GetStageRewards(value, difficulty(), false)
                         : GatherRewards(*this);
}

Rewards TarnEPData::rewardsByCard() const {
  if (isCompleteBattle()) return {};
  return HasStars(*this) ? Datatable::GetStageRewards(value, difficulty(), true)
                         : GatherRewards(*this);
}

// A world boss has its stage in the account's record, not in the card. Other kinds aren't checked:
// a gathering card's value would be taken for a stage, so the enemy methods make sense only for
// cards that fight a stage or a world boss.
int32_t TarnEPData::idStage() const {
  auto boss = worldBossData();
  return boss ? boss->idStage() : value;
}

int32_t TarnEPData::idEnemy() const {
  auto stage = Datatable::dtStageData[idStage()];
  auto leader = stage ? DatatableExtensions::EnemyLeaderInfo(stage) : nullptr;
  return leader ? leader->EnemyID : 0;
}

// Subdue cards carry the enemy's level themselves; their skill level still comes from the stage
// lookup.
int32_t TarnEPData::enemyLevel() const {
  return category == STAGE_SUBDUE ? level : Datatable::GetStageEnemyLevel(idStage(), difficulty());
}

int32_t TarnEPData::enemySkillLv() const {
  return Datatable::GetStageEnemySkillLevel(idStage(), difficulty());
}

int32_t TarnEPData::idRandomGroup() const {
  const auto& groups = Datatable::GetDict(*Datatable::dtStageEnemiesRandomGroupIDs, idStage());
  // An empty list has to leave here, as the remainder below would divide by zero.
  if (groups.empty()) return 0;
  const auto searches =
      static_cast<uint32_t>(AccountDataStore::instance()->GetAreaSearchCount(idSearch));
  // The unsigned count keeps the index in range. With 3 groups, 7 searches give 7 % 3 = 1, the
  // second group, and 8 searches the third.
  return groups[searches % groups.size()];
}

// ----- battle set-up -----

int32_t TarnEPData::maximumEliteHeroCount() const {
  // Asks gameFormBattleType, which for stages asks maximumSupportHeroCount in turn; that one must
  // not ask back, or the calls would never end.
  return gameFormBattleType() == GameFormBattleType::None ? 0 : GetElitePlaceCount();
}

// Boss-like stages have a limit of their own, while raids, world bosses and guild battles share
// one setting. STAGE_MONSTER falls to 0, which makes gameFormBattleType answer Stage5 for it.
int32_t TarnEPData::maximumSupportHeroCount() const {
  switch (Category()) {
    case STAGE_BOSS:
    case STAGE_EXTRABOSS:
    case STAGE_DUNGEON_TARGET:
    case STAGE_SUBDUE:
      return Datatable::GetMaximumSupportHeroCountByStage(value);
    case PVP_BASE_BATTLE:
    case PVP_BASE_REVENGE:
    case STAGE_WORLDBOSS:
    case GUILD_BATTLE:
      return Datatable::settingData->MaxSupportHeroNum;
    case PVP_ARENA_BATTLE:
      return Datatable::settingData->MaxArenaSupportHeroNum;
    default:
      return 0;
  }
}

GameFormBattleType TarnEPData::gameFormBattleType() const {
  if (HasStage(*this))
    return maximumSupportHeroCount() < 1 ? GameFormBattleType::Stage5 : GameFormBattleType::Stage10;
  switch (Category()) {
    case PVP_BASE_BATTLE:
    case PVP_BASE_REVENGE:
      return GameFormBattleType::BaseRaid;
    case PVP_HERO_BATTLE:
      return GameFormBattleType::Pvp;
    case PVP_HERO_REVENGE:
      return GameFormBattleType::PvpRevenge;
    case RACE_BATTLE:
      return GameFormBattleType::RaceBattle;
    case PVP_ARENA_BATTLE:
      return GameFormBattleType::Arena;
    case STAGE_WORLDBOSS:
      return GameFormBattleType::WorldBoss;
    case GUILD_BATTLE:
      return GameFormBattleType::GuildBattle;
    case PVP_DUEL_BATTLE:
      return GameFormBattleType::Duel;
    default:
      return GameFormBattleType::None;
  }
}

int64_t TarnEPData::combatPoint() const {
  if (HasStage(*this)) {
    auto stage = Datatable::dtStageData[value];
    return stage ? DatatableExtensions::CombatPoint(stage, difficulty()) : 0;
  }
  if (IsRaid(*this)) return baseRaid ? baseRaid->combatPoint() : 0;
  // Race battles, world bosses, guild battles and the arena have no points here and end at 0, as
  // does a hero battle whose opponent is still null.
  return isHeroBattle() && pvp ? pvp->combatPoint() : 0;
}

bool TarnEPData::GetMoreBattleCost(bool, int32_t& itemId, int32_t& itemValue) const {
  // The outputs are set even though the answer is no, so a caller that reads them anyway gets 0.
  itemId = itemValue = 0;
  return false;
}

}  // namespace Tarn
