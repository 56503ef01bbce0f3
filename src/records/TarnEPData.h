#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "data/types/CharacterTypes.h"
#include "data/types/DeckTypes.h"
#include "data/types/ExplorationTypes.h"
#include "records/Rows.h"
#include "records/TarnDictionary.h"

namespace Tarn {

struct TarnEPBaseRaidData;
struct TarnEPPVPData;
struct TarnRewardData;
struct TarnSlot;
struct TarnWorldBossData;

// One item of a treasure chest.
struct TarnEPItemData : TarnNetElement {
  ZU_RECORD(TarnEPItemData)
  int32_t value = 0;
  int32_t quantity = 0;

  int32_t idItem = 0;

  bool SetKey(std::string_view key) override { return ParseKey(idItem, key); }
};

struct TarnMerchantItemData : TarnNetElement {
  ZU_RECORD(TarnMerchantItemData)
  int32_t num = 0;  // pieces left
  int32_t idItem = 0;
  bool soldout = false;

  int32_t idMerchantItem = 0;

  bool SetKey(std::string_view key) override { return ParseKey(idMerchantItem, key); }
};

// A card of the exploration map. Every battle is handed over as one, also those that start from
// other screens: such a card lies in no area, its idSearch is 0.
struct TarnEPData : TarnNetElement {
  ZU_RECORD(TarnEPData)
  bool clear = false;
  int32_t category = 0;  // an EP_CATEGORY
  int32_t value = 0;     // the stage, item, gathering point ... that the kind selects
  int32_t quantity = 0;
  int32_t idHero = 0;  // who is out gathering
  TarnDictionary<int32_t, Rec<TarnMerchantItemData>> merchant;
  bool start = false;  // the revenge has been started
  int32_t succBattleCount = 0, failBattleCount = 0;
  int32_t retry = 0;
  TarnDictionary<int32_t, Rec<TarnEPItemData>> item;
  Rec<TarnEPBaseRaidData> baseRaid;  // the opponents: none until sent
  Rec<TarnEPPVPData> pvp;
  int32_t selectRace = 0;
  std::string gid, name;                 // the target guild
  int32_t level = 0, evo = 0, rank = 0;  // of that guild, or of the enemy
  int32_t idSeason = 0;
  int64_t hp = 0, maxHp = 0;

  int32_t idSearch = 0;
  int32_t epNum = 0;

  TarnEPData() = default;
  explicit TarnEPData(EP_CATEGORY category) : category(ToInt(category)) {}
  bool SetKey(std::string_view key) override { return ParseKey(epNum, key); }

  EP_CATEGORY Category() const { return To<EP_CATEGORY>(category); }
  RACE AllyRace() const { return To<RACE>(selectRace); }
  RACE EnemyRace() const { return To<RACE>(value); }

  // ----- kinds; the sets differ on purpose -----
  bool IsBattle() const;  // neither raids nor the competitive modes
  bool IsStage() const;
  bool isGather() const;
  bool isExtraBoss() const { return category == EP_CATEGORY::STAGE_EXTRABOSS; }
  bool isWorldBoss() const { return category == EP_CATEGORY::STAGE_WORLDBOSS; }
  bool isGuildBattle() const { return category == EP_CATEGORY::GUILD_BATTLE; }
  bool isHeroBattle() const;
  bool isIgnoreClearSubQuestTargetCheck() const { return category == EP_CATEGORY::NPC; }
  bool isShowBaseBattleEffect() const;
  bool isShowWorldBossEffect() const { return isWorldBoss() && !clear; }
  bool isBoss() const;

  // ----- the area and the account -----
  int32_t idArea() const;
  int32_t difficulty() const;
  bool isExtra() const;
  bool isDungeonAddEp() const;  // laid out by a search buff
  bool isFever() const;
  bool IsDailyDungeonArea() const;
  InStageInfoType GetInStageInfoType() const;
  int32_t extraBossPoint() const;
  int32_t extraBossClear() const;
  int32_t stageStar() const;  // -1 when the stage was never won
  bool isPerfectClear() const { return stageStar() > 2; }
  bool isFirstBattle() const { return !start && succBattleCount + failBattleCount == 0; }
  bool isCompleteBattle() const;
  Rec<TarnWorldBossData> worldBossData() const;
  std::vector<Row<Datatable::WorldBossOption>> worldBossOptions() const;
  Rec<TarnSlot> tarnSlot() const;
  // None, or empty, for every kind but guild battles.
  const TarnDictionary<int32_t, int32_t>& guildResearchSkill() const;

  // ----- tables -----
  int32_t grade() const;
  std::string faceImage() const;
  std::string nickname() const;
  Row<Datatable::StageData> GetStage() const;  // raises an error for a stage that doesn't exist
  Row<Datatable::StageAdvice> GetAdvice() const;
  int32_t idGatherTargetItem() const;
  int32_t gatherCostTime() const;  // seconds
  int32_t gatherGainXP() const;
  std::vector<Rec<TarnRewardData>> rewards() const;
  std::vector<Rec<TarnRewardData>> rewardsByCard() const;  // none once the stage has stars
  int32_t idStage() const;
  int32_t idEnemy() const;
  int32_t enemyLevel() const;
  int32_t enemySkillLv() const;
  int32_t idRandomGroup() const;  // each search of the area brings the next group

  // ----- battle set-up -----
  int32_t maximumEliteHeroCount() const;
  int32_t maximumSupportHeroCount() const;
  int32_t maximumHeroCount() const { return maximumEliteHeroCount() + maximumSupportHeroCount(); }
  GameFormBattleType gameFormBattleType() const;
  int64_t combatPoint() const;
  // Another battle on a card is never charged.
  bool GetMoreBattleCost(bool isWin, int32_t& itemId, int32_t& itemValue) const;
};

}  // namespace Tarn
