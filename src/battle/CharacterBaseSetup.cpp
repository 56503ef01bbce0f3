/*
 * Builds a unit from the record or table row it stems from. Each public Initialize takes another
 * kind of source but keeps the same order: reset, skill levels, the common Initialize, the source
 * for statCalculator, and CalcStat last. The common part fills the skill slots and loads ahead
 * what the skills will show, so that effects can later come from the pool. Summons get a further
 * step that ties them to their summoner. The lookups at the end use the ids stored here.
 */
#include <algorithm>

#include "battle/BattleServices.h"
#include "battle/CharacterBase.h"
#include "data/Lookup.h"
#include "data/SettingData.h"
#include "data/base_guild_pvp/RaceBattleTables.h"
#include "data/character/BuffLookup.h"
#include "data/character/CharacterTables.h"
#include "data/character/GrowthTables.h"
#include "data/character/SkillLookup.h"
#include "data/types/Constant.h"
#include "data/world/StageLookup.h"
#include "engine/Animator.h"
#include "engine/Navigation.h"
#include "engine/Physics.h"
#include "engine/Rotation.h"
#include "framework/GameObjectPool.h"
#include "records/GuildBattleData.h"
#include "records/TarnHeroData.h"
#include "records/TarnTarnData.h"
#include "records/TarnTowerData.h"
#include "shell/AssetBundleManager.h"

namespace Tarn {

// ----- one for each kind -----

void CharacterBase::Initialize(GameCharacterType side, int32_t index, const Rec<TarnHeroData>& hero,
                               bool isElite, StatCalculator::HeroExtras extras) {
  // The order matters in all overloads: the common Initialize reads skillLvs to decide which
  // skills are active, and CalcStat needs the data set just before it.
  InitValue(false);
  InitSkillLvs(hero->idCharData(), hero->skill);
  Initialize(side, index, isElite, CHARACTER_TYPE::HERO, hero->idHero, 0, hero->idCharData(), 1);
  // The calculator gets a pointer to the unit's own buff elements, not a list of its own.
  // InitializeSummon relies on this when it adds an element and then only recalculates.
  extras.buffElementDatas = &contBuffElementDatas;
  statCalculator.SetData(hero, std::move(extras));
  CalcStat(0, 0);
}

void CharacterBase::Initialize(GameCharacterType side, int32_t index, const TarnTarnData& tarn,
                               const StatCalculator::Levels* researchSkills) {
  InitValue(false);
  // One level, the battle rank, serves for all skills here, unlike a hero, whose skills have their
  // own levels.
  InitSkillLvs(tarn.idCharData(), tarn.tarnExp()->BattleRank, false);
  Initialize(side, index, false, CHARACTER_TYPE::TARN, tarn.idTarn, 0, tarn.idCharData(), 1);
  statCalculator.SetData(tarn, researchSkills, nullptr, &contBuffElementDatas);
  CalcStat(0, 0);
}

void CharacterBase::Initialize(GameCharacterType side, int32_t index, const TarnSlot& slot,
                               const StatCalculator::Levels* researchSkills,
                               const StatCalculator::Levels* guildResearchSkills, int64_t hp,
                               int64_t maxHP) {
  InitValue(false);
  InitSkillLvs(slot.idCharData(), slot.tarnExp()->BattleRank, false);
  Initialize(side, index, false, CHARACTER_TYPE::TARN, slot.idTarn, 0, slot.idCharData(), 1);
  statCalculator.SetData(slot, researchSkills, guildResearchSkills, &contBuffElementDatas);
  // Takes health from outside, so that a unit can enter with less than full health. CalcStat
  // treats 0 in either value as not given.
  CalcStat(hp, maxHP);
}

// Shared by the two tower records, which offer the same members but need no common base. The two
// overloads below do nothing else but choose the type.
template <class Tower>
void CharacterBase::InitializeTower(GameCharacterType side, int32_t index, const Tower& tower) {
  InitValue(false);
  InitSkillLvs(tower.idCharData(), tower.towerUpCost()->BattleRank, false);
  Initialize(side, index, false, CHARACTER_TYPE::TOWER, tower.idTower, 0, tower.idCharData(), 1);
  statCalculator.SetData(tower, &contBuffElementDatas);
  CalcStat(0, 0);
}
void CharacterBase::Initialize(GameCharacterType side, int32_t index, const TarnTowerData& tower) {
  InitializeTower(side, index, tower);
}
void CharacterBase::Initialize(GameCharacterType side, int32_t index, const GuildTowerData& tower) {
  InitializeTower(side, index, tower);
}

void CharacterBase::Initialize(GameCharacterType side, int32_t index,
                               Row<Datatable::StageEnemiesInfo> enemy,
                               Row<Datatable::MonsterData> monster, int32_t difficulty,
                               CHARACTER_TYPE type, int32_t idBonusStatGroup) {
  InitValue(false);
  // The stage row and the difficulty decide the skill level, while the looks and the scale come
  // from the monster row.
  InitSkillLvs(monster->CharID, DatatableExtensions::SkillLv(enemy, difficulty), false);
  Initialize(side, index, false, type, monster->MonsterID, 0, monster->CharID,
             monster->ScaleMultiplier);
  statCalculator.SetData(enemy, monster, difficulty, idBonusStatGroup, &contBuffElementDatas);
  CalcStat(0, 0);
}

void CharacterBase::Initialize(GameCharacterType side, int32_t index,
                               Row<Datatable::MonsterData> monster, int32_t lv, int32_t evo,
                               int32_t rank, CHARACTER_TYPE type, int32_t idBonusStatGroup,
                               int64_t hp) {
  InitValue(false);
  // At least 1, or a table value of 0 would divide by zero.
  const int32_t divisor = std::max(Datatable::settingData->MonsterSkillLevelDivisor, 1);
  // Integer division makes steps that start at 1: with a divisor of 10, levels 0 to 9 give skill
  // level 1 and level 25 gives 3.
  InitSkillLvs(monster->CharID, lv / divisor + 1, false);
  Initialize(side, index, false, type, monster->MonsterID, 0, monster->CharID,
             monster->ScaleMultiplier);
  statCalculator.SetData(monster, lv, evo, rank, idBonusStatGroup, &contBuffElementDatas);
  // Only the present health is handed over; the maximum is the calculated one.
  CalcStat(hp, 0);
}

void CharacterBase::Initialize(GameCharacterType side, int32_t index,
                               Row<Datatable::SummonData> summon, int32_t lv, int32_t evo,
                               int32_t rank, int32_t skillLv) {
  InitValue(false);
  InitSkillLvs(summon->CharID, skillLv, false);
  Initialize(side, index, false, CHARACTER_TYPE::SUMMON, summon->SummonID, 0, summon->CharID, 1);
  // Also passes skillLvs, so this can't come before InitSkillLvs.
  statCalculator.SetData(summon, lv, evo, rank, skillLvs, &contBuffElementDatas);
  CalcStat(0, 0);
}

void CharacterBase::Initialize(GameCharacterType side, int32_t index,
                               Row<Datatable::RaceBattle> raceBattle, int32_t idHero) {
  auto hero = Datatable::dtHeroData[idHero];
  InitValue(false);
  // Resurrect skills get level 0, and so the common Initialize leaves their slots empty.
  InitSkillLvs(hero->CharID, raceBattle->Rank, true);
  // Two ids are kept: idData is the key of the race row, which GetRacePoint uses, and idSubData is
  // the hero, from which GetName takes the name.
  Initialize(side, index, false, CHARACTER_TYPE::RACE_HERO, raceBattle->FakeKey, idHero,
             hero->CharID, 1);
  statCalculator.SetData(raceBattle, idHero, &contBuffElementDatas);
  CalcStat(0, 0);
}

// ----- what they have in common -----

void CharacterBase::InitSkillLvs(int32_t idCharData, const StatCalculator::Levels& skills) {
  // An empty slot also gets an entry, with level 0, so that the index in skillLvs stays the slot
  // number. As entries are appended, the list has to be empty beforehand.
  for (const auto& skillSet : Datatable::GetDict(*Datatable::dtCharSkillSets, idCharData))
    skillLvs.push_back(skillSet ? skills.Get(skillSet->SkillID) : 0);
}
// Gives the same level to every filled slot, except for resurrect skills if they are ruled out.
void CharacterBase::InitSkillLvs(int32_t idCharData, int32_t skillLv, bool isExceptResurrect) {
  for (const auto& skillSet : Datatable::GetDict(*Datatable::dtCharSkillSets, idCharData))
    skillLvs.push_back(
        skillSet && !(isExceptResurrect && Datatable::IsResurrectSkill(skillSet->SkillID)) ? skillLv
                                                                                           : 0);
}

void CharacterBase::Initialize(GameCharacterType side, int32_t index, bool isElite,
                               CHARACTER_TYPE type, int32_t id, int32_t idSub, int32_t idCharData,
                               float scaleMultiplier) {
  // Both start equal. InitializeSummon later replaces characterIndex by that of the summoner,
  // while characterIndexSelf keeps the unit's own.
  characterIndex = characterIndexSelf = index;
  isMyElite = isElite;
  charType = type;
  idData = id;
  idSubData = idSub;
  charData = Datatable::dtCharData[idCharData];
  // Turn rotates this part of a tower instead of the whole object.
  if (type == CHARACTER_TYPE::TOWER) m_TowerMoveRef = object()->Find("TowerMove");
  gameCharType = side;
  // Without a side, colleagueType and enemyType keep the values they had.
  if (side != GameCharacterType::None) {
    colleagueType = side;
    enemyType = side == GameCharacterType::MyCharacter ? GameCharacterType::EnemyCharacter
                                                       : GameCharacterType::MyCharacter;
  }
  constexpr size_t kActiveSlots = 7;
  if (Datatable::dtCharSkillSets->contains(idCharData)) {
    const auto& skillSets = Datatable::GetDict(*Datatable::dtCharSkillSets, idCharData);
    for (size_t slot = 0; slot < kActiveSlots; ++slot) {
      // A missing skill or one below level 1 is stored as null and not skipped, so that the index
      // in activeSkillDatas remains the slot. Both lists are read up to slot 6 without a check and
      // must be that long.
      auto skill = skillSets[slot] && skillLvs[slot] >= 1
                       ? Datatable::dtActiveSkill[skillSets[slot]->SkillID]
                       : nullptr;
      activeSkillDatas.push_back(skill);
      if (!skill) continue;
      // The last use is set one cooldown before time 0. With a cooldown of 10 it lies at -10, so
      // 10 seconds count as passed at the start and the skill may fire at once.
      if (skill->UseType == SKILL_USE::CONDITION)
        m_ConditionSkillDatas[To<SKILL_CONDITION>(skill->Condition)].push_back(
            {.skillIndex = static_cast<int32_t>(slot), .lastTime = -skill->CoolTime});
      // Loads ahead what each function of the skill needs, so that PlayEffect finds its prefabs
      // registered during the battle.
      for (const auto& function :
           Datatable::GetDict(*Datatable::dtActiveSkillFunctionByID, skill->ID))
        ReadyResource(*function);
      if (skill->MoveType == MoveType::Rush) ReadyResource(RushEffect);
    }
  }
  // Has to follow the lines above, since it reads the side, charData, the skill levels and the
  // number of active slots.
  InitDangerSkill();
  if (charData && charData->ReservedPos > 0) initialRot = object()->rotation();
  SetScale((charData ? charData->Scale : 1) * scaleMultiplier);
  if (capsuleCollider) capsuleCollider->SetEnabled(true);
  if (nvAgent) nvAgent->SetEnabled(true);
}

void CharacterBase::CalcStat(int64_t hp, int64_t maxHP) {
  statCalculator.CalculateStat();
  // Derived stats are gone through one by one from 1 up to, but not including, ENDINDEX, once the
  // main calculation is done.
  for (int32_t stat = 1; stat < ToInt(CHILD_STAT::ENDINDEX); ++stat)
    CalcChildStatAfter(To<CHILD_STAT>(stat));
  // A given maximum replaces the calculated one, and so has to come after the calculation and
  // before MaxHP is read.
  if (maxHP > 0) statCalculator.SetMaxHP(maxHP);
  MaxHP = statCalculator.maxHP();
  // Given health is capped: 500 with a MaxHP of 300 becomes 300. A value of 0 or less means none
  // was given, and the unit starts full.
  initHP = hp > 0 ? std::min(hp, MaxHP) : MaxHP;
  SetCurHP(initHP);
}

void CharacterBase::SetScale(float scale) {
  if (capsuleCollider) {
    // The collider's own values are left as they are and only the copies used for distances are
    // multiplied: a radius of 0.5 at scale 2 counts as 1.
    capsuleRadius = capsuleCollider->radius * scale;
    capsuleHeight = capsuleCollider->height * scale;
  }
  object()->SetLocalScale(Vector3(scale));
}

void CharacterBase::InitializeSlot(int32_t slot) {
  gameSlotIndex = slot;
  ChangeUISlot(slot);
}
// Changes only the place on the screen and refreshes the health shown there; gameSlotIndex, which
// SkillController is called with, stays.
void CharacterBase::ChangeUISlot(int32_t slot) {
  uiSlotIndex = slot;
  CallUpdateHPAction();
}

// Call this after Initialize, which would otherwise overwrite characterIndex and which prepares
// the calculator used here. The summon takes over index and slot of its summoner, and one stat is
// raised by a buff element.
void CharacterBase::InitializeSummon(CharacterBase& summoner, CHILD_STAT stat, double statValue,
                                     const std::string& birthEffectName) {
  owner = &summoner;
  characterIndex = summoner.characterIndex;
  gameSlotIndex = summoner.gameSlotIndex;
  for (int32_t id : Datatable::GetBuffElementIDs(BUFF_TYPE::CHILD_STAT, ToInt(stat))) {
    auto row = Datatable::dtBuffElement[id];
    // Only an element that raises the stat will do. The first one found is used and the loop ends,
    // so the bonus isn't counted several times.
    if (!row || row->Sign <= 0) continue;
    auto element = Rec<BuffElementData>::New();
    element->uid = NextUid();
    element->idBuffElement = id;
    element->param = statValue;
    element->from = this;
    contBuffElementDatas[id].push_back(element);
    // The new element takes effect only through this calculation, so it has to be in the list
    // already.
    statCalculator.CalcChildStat(stat);
    break;
  }
  PlayBirthEffect(birthEffectName);
}

void CharacterBase::PlayBirthEffect(const std::string& name) {
  if (!name.empty()) PlayEffect(*this, *this, {}, name, false, false);
}

// ----- what it will show -----

void CharacterBase::ReadyResource() {
  for (const auto& info : targetEffectInfos) ReadyResource(info.effectPrefabName);
  for (const auto& info : objectiveEffectInfos) ReadyResource(info.effectPrefabName);
  // Replaced animations may name effects in their events. Every text argument is tried as a prefab
  // name; if no prefab comes back, nothing is registered. Clips that replace themselves are
  // skipped.
  if (animator && animator->controller())
    for (const auto& pair : animator->controller()->overrides())
      if (pair.replacement && pair.replacement != pair.original)
        for (const auto& event : pair.replacement->events)
          if (event.argument.isText()) ReadyResource(event.argument.AsText());
  if (charType == CHARACTER_TYPE::RACE_HERO) ReadyResource(RaceBirthEffect);
}

void CharacterBase::ReadyResource(const Datatable::ActiveSkillFunction& function) {
  switch (To<SKILL_FUNCTION>(function.Function)) {
    case SKILL_FUNCTION::DEBUFF:
    case SKILL_FUNCTION::BUFF:
      if (auto buff = Datatable::dtBuff[function.BuffID]) {
        // A symbol is a texture and needs a material, so it goes through ReadySymbol, unlike the
        // six effects, which are prefabs.
        if (buff->IsSymbol) ReadySymbol(buff->Texture);
        for (const auto* name : {&buff->StartEffect1, &buff->LoopEffect1, &buff->EndEffect1,
                                 &buff->StartEffect2, &buff->LoopEffect2, &buff->EndEffect2})
          ReadyResource(*name);
      }
      return;
    case SKILL_FUNCTION::SUMMON:
      BattleScene::Inst().ReadySummonCharacter(function.SummonID);
      // Notes how many of this summon the row allows, keyed by its id.
      if (auto summon = Datatable::dtSummonData[function.SummonID])
        summonLimits.emplace(function.SummonID, summon->MaxNum);
      return;
    default:
      return;
  }
}

void CharacterBase::ReadyResource(const std::string& name) {
  // Many effect names in the tables may be empty, and several skills may share one effect. Neither
  // case leads to a load.
  if (name.empty() || GameObjectPool::ContainsKey(name)) return;
  if (auto prefab = AssetBundleManager::LoadAssetBundle<SceneObject>(name))
    GameObjectPool::RegisterPrefab(name, prefab, true);
}

// The material with which a buff shows its symbol.
void CharacterBase::ReadySymbol(const std::string& texture) {
  if (texture.empty() || GameObjectPool::GetPrefab(texture)) return;
  // The base material is loaded once, with the first symbol, and then serves as the pattern for
  // the others.
  if (!GameObjectPool::GetPrefab(Constant::SymbolBuffMaterial))
    GameObjectPool::RegisterPrefab(Constant::SymbolBuffMaterial,
                                   AssetBundleManager::LoadAssetBundle<Material>(
                                       Constant::SymbolBuffEffect, Constant::SymbolBuffMaterial),
                                   false);
  auto base = GameObjectPool::GetPrefab(Constant::SymbolBuffMaterial).As<Material>();
  if (!base) return;
  auto image = AssetBundleManager::LoadAssetBundle<Texture>(Constant::SymbolBuffEffect, texture);
  if (!image) return;
  // A copy is needed because the texture is set on the material itself; on the shared base, each
  // new symbol would replace the one before. It is registered under the texture's name, which the
  // check at the top looks for.
  auto material = base->Copy();
  material->SetName(texture);
  material->texture = image;
  GameObjectPool::RegisterPrefab(texture, material, false);
}

// ----- what its row says -----

std::string CharacterBase::GetName() const {
  // A row that doesn't exist gives an empty name instead of a failure.
  const auto nameIn = [](const auto& table, int32_t id) {
    auto row = table[id];
    return row ? row->Name() : "";
  };
  switch (charType) {
    case CHARACTER_TYPE::BOSS:
    case CHARACTER_TYPE::MONSTER:
      return nameIn(Datatable::dtMonsterData, idData);
    case CHARACTER_TYPE::HERO:
      return nameIn(Datatable::dtHeroData, idData);
    case CHARACTER_TYPE::TARN:
      return nameIn(Datatable::dtTarnData, idData);
    case CHARACTER_TYPE::TOWER:
      return nameIn(Datatable::dtTowerData, idData);
    case CHARACTER_TYPE::SUMMON:
      return nameIn(Datatable::dtSummonData, idData);
    case CHARACTER_TYPE::RACE_HERO:
      // For this kind idData is the key of a race row, so the hero is found through idSubData.
      return nameIn(Datatable::dtHeroData, idSubData);
    case CHARACTER_TYPE::NPC:
    case CHARACTER_TYPE::COSTUME:
    case CHARACTER_TYPE::ENDINDEX:
      break;
  }
  return "";
}

int32_t CharacterBase::GetRacePoint() const {
  // Units of other kinds are worth 0, as idData would then be a key of another table.
  auto row = charType == CHARACTER_TYPE::RACE_HERO ? Datatable::dtRaceBattle[idData] : nullptr;
  return row ? row->Point : 0;
}

}  // namespace Tarn
