// The units of both sides.
#include <algorithm>
#include <glm/geometric.hpp>

#include "account/AccountDataStore.h"
#include "battle/CharacterBase.h"
#include "battle/EnemiesInfo.h"
#include "battle/scene/GameStatData.h"
#include "battle/scene/PreGameHandler.h"
#include "data/GameLabels.h"
#include "data/GameRules.h"
#include "data/Lookup.h"
#include "data/SettingData.h"
#include "data/base_guild_pvp/RaceBattleLookup.h"
#include "data/character/CharacterLookup.h"
#include "data/character/CostumeTables.h"
#include "data/character/SkillLookup.h"
#include "data/items/ItemTables.h"
#include "data/types/Constant.h"
#include "data/world/StageLookup.h"
#include "engine/Camera.h"
#include "engine/Random.h"
#include "framework/GameObjectPool.h"
#include "framework/Logger.h"
#include "pvp/Formation.h"
#include "records/GuildBattleData.h"
#include "records/SeasonInfo.h"
#include "records/TarnCore.h"
#include "records/TarnEPBaseRaidData.h"
#include "records/TarnEPData.h"
#include "records/TarnEPPVPData.h"
#include "records/TarnHeroData.h"
#include "records/TarnPlantData.h"
#include "records/TarnTarnData.h"
#include "records/TarnTowerData.h"
#include "shell/AssetBundleManager.h"

namespace Tarn {

using enum EP_CATEGORY;
using enum GameCharacterType;

// ----- lists -----

static Ref<CharacterBase> At(const BattleScene::Characters& list, int32_t index) {
  // A negative index or one past the end gives null. So does a place left empty by
  // SkipCharacterIndex, which means that even a valid index is no promise of a unit.
  return index >= 0 && index < std::ssize(list) ? list[static_cast<size_t>(index)] : nullptr;
}

// This is the live list, not a copy. SummonCharacter may append to it and ClearGame empties it, so
// hold no iterators across such calls. The empty list is static so that the reference to it stays
// valid.
const BattleScene::Characters& PreGameHandler::GetCharacterList(GameCharacterType side) const {
  static const Characters none;
  return side == MyCharacter ? myCharacterObjs : side == EnemyCharacter ? enemyCharacterObjs : none;
}
Ref<CharacterBase> PreGameHandler::GetMyCharacter(int32_t characterIndex) const {
  return At(myCharacterObjs, characterIndex);
}
// charListIndex is a place in the list, not the number that a unit carries: the enemy numbered -3
// stands at place 2.
Ref<CharacterBase> PreGameHandler::GetCharacter(bool isMyCharacter, int32_t charListIndex) const {
  return At(isMyCharacter ? myCharacterObjs : enemyCharacterObjs, charListIndex);
}

// ----- one unit -----

PreGameHandler::Spot PreGameHandler::SpotFacing(Vector3 position, Vector3 target) {
  // Two equal points give no direction to look in, so the unit then gets the identity rotation.
  return {position, position == target ? Quaternion(1, 0, 0, 0) : LookRotation(target - position)};
}

// What enemies look at. Around a boss heroes have no places yet: there it is the direction from
// which the player sees him.
Vector3 PreGameHandler::GetFirstCharPos() const {
  // The camera's forward is flattened, so the point lies at the height of the first enemy place.
  // With that place at the origin and a forward of (0, -0.6, 0.8) the result is (0, 0, -24): the
  // tilt shortens the distance of 30. Without a camera, or outside deploy battles, the first own
  // place serves.
  const auto camera = Camera::Main();
  if (!camera || !isDeployBattle()) return GetStageHelperPos(true, 0);
  constexpr float kDistance = 30;
  return GetStageHelperPos(false, 0) - camera->object()->forward() * Vector3(1, 0, 1) * kDistance;
}
PreGameHandler::Spot PreGameHandler::GetEnemySpot(int32_t index) const {
  return SpotFacing(GetStageHelperPos(false, index), GetFirstCharPos());
}

// A prefab is loaded and registered on its first use; later units of that name come straight from
// the pool. The result may be null, and only a prefab that could not be loaded is logged here.
Ref<CharacterBase> PreGameHandler::GetCharacter(const std::string& prefabName, const Spot& spot) {
  if (!GameObjectPool::ContainsKey(prefabName)) {
    const auto prefab = AssetBundleManager::LoadAssetBundle<SceneObject>(prefabName);
    if (!prefab) {
      LogError(Logger::Write("Check PrefabName in your CharData or check your prefab file!",
                             prefabName));
      return {};
    }
    GameObjectPool::RegisterPrefab(prefabName, prefab, true);
  }
  auto copy = GameObjectPool::Pop(prefabName, spot.position, spot.rotation, false, characterParent);
  return copy ? copy->Get<CharacterBase>() : nullptr;
}

// The common path of monsters, towers, Tarns and race heroes. What differs is the Initialize call,
// which the caller passes in and which runs before ReadyResource. The row is checked first, so
// that no unit leaves the pool without a skill set to fight with.
template <class F>
Ref<CharacterBase> PreGameHandler::CreateCharacter(CHARACTER_TYPE type, int32_t id,
                                                   Row<Datatable::CharData> row, const Spot& spot,
                                                   F initialize) {
  if (!row || !Datatable::dtCharSkillSets->contains(row->ID)) {
    LogError(Logger::Write("Check CharData or SkillSet!", ToInt(type), id));
    return {};
  }
  auto unit = GetCharacter(row->PrefabName, spot);
  if (!unit) return {};
  initialize(*unit);
  unit->ReadyResource();
  return unit;
}

// The costume that the hero wears.
static Row<Datatable::CharData> GetLooks(const TarnHeroData& hero) {
  // An idCostume of 0 means that none is worn. A costume missing from either table gives an empty
  // row too, and the hero then appears in the prefab of its own row.
  const auto costume = hero.idCostume != 0 ? Datatable::dtCostumeData[hero.idCostume] : nullptr;
  if (!costume || !Datatable::dtItemBase[costume->ItemID]) return {};
  return Datatable::GetCharData(CHARACTER_TYPE::COSTUME, costume->ItemID);
}

Ref<CharacterBase> PreGameHandler::CreateCharacter(const Rec<TarnHeroData>& hero,
                                                   GameCharacterType side, const Spot& spot,
                                                   int32_t index, bool isMyElite,
                                                   StatCalculator::HeroExtras extras) {
  const auto row = hero->charData();
  if (!row || !Datatable::dtCharSkillSets->contains(row->ID)) {
    LogError(
        Logger::Write("Check CharData or SkillSet!", ToInt(CHARACTER_TYPE::HERO), hero->idHero));
    return {};
  }
  // A costume changes the prefab and nothing else here: skill set and race are still checked on
  // the hero's own row.
  const auto looks = GetLooks(*hero);
  auto unit = GetCharacter(looks ? looks->PrefabName : row->PrefabName, spot);
  if (!unit) return {};
  // In a race battle the heroes of any race but the selected one get the penalty; in a duel those
  // of the season's race get the advantage, on both sides, as enemy heroes are made here too. Both
  // must be set before extras is moved into Initialize.
  if (isRaceBattle() && row->Race != epData->selectRace)
    extras.statMultiplier = Constant::RaceBattlePenalty;
  if (isDuelBattle() && row->Race == Store().duelSeasonInfo->GetRaceBuff())
    extras.statMultiplier = Datatable::settingData->DuelBattleAdvantage;
  unit->Initialize(side, index, hero, isMyElite, std::move(extras));
  unit->ReadyResource();
  return unit;
}

Ref<CharacterBase> PreGameHandler::CreateMyCharacter(const Rec<TarnHeroData>& hero,
                                                     const Spot& spot, int32_t index,
                                                     bool isElite) {
  // The extras point into the account store instead of copying from it, so that data must stay
  // alive while they are in use.
  StatCalculator::HeroExtras extras{.coreInventory = &Store().core->inventory,
                                    .researchSkills = &Store().researchSkill};
  if (!isArenaBattle() && !isGuildBattle() && !isDuelBattle())
    extras.searchBuff = Store().searchBuff.Get(ToInt(SEARCH_BUFF_TYPE::SB_SCROLL_TYPE));
  if (isWorldBossBattle()) extras.worldBossOptions = epData->worldBossOptions();
  auto unit = CreateCharacter(hero, MyCharacter, spot, index, isElite, std::move(extras));
  // In the arena each own hero gets the mark, elsewhere elites alone. It hangs under the shadow
  // node, where ClearGame looks for it by name, so both must use the same path. A unit without
  // that node goes unmarked.
  if (unit && (isElite || isArenaBattle()))
    if (auto shadow = unit->object()->Child("Master/Node_Shadow"))
      GameObjectPool::Pop(allyMarkPrefab.tree(), shadow);
  return unit;
}

// ----- enemies -----

int32_t PreGameHandler::NextEnemyIndex() const {
  // The complement of the list's size: the first enemy gets -1, the fifth -5, and a second ~ turns
  // the number back into the place. Read it before the unit is added, or the number is one off.
  return ~static_cast<int32_t>(enemyCharacterObjs.size());
}

// A null unit is answered with false, so creators can hand over whatever CreateCharacter returned.
// Unit and entry are appended together, so that place k means the same enemy in both lists;
// summons and skipped places, which have no entry, must therefore come later.
bool PreGameHandler::AddEnemy(const Ref<CharacterBase>& unit, GameStatData stat) {
  if (!unit) return false;
  stat.characterIndex = unit->characterIndexSelf;
  stat.name = unit->GetName();
  if (unit->charData) {
    stat.faceImage = unit->charData->FaceImage;
    stat.role = unit->charData->Role;
  }
  enemyCharacterObjs.push_back(unit);
  enemyStatDatas.push_back(Rec<GameStatData>::New(std::move(stat)));
  return true;
}

// The only one of its kind; the display has a large gauge for it.
bool PreGameHandler::AddBoss(const Ref<CharacterBase>& unit, GameStatData stat) {
  // Meant for a battle whose boss is made first: m_BossIndex 0 is right only if enemyCharacterObjs
  // was empty before. The unit is used below only once AddEnemy has shown that it exists.
  if (!AddEnemy(unit, std::move(stat))) return false;
  bossObj = unit;
  m_BossIndex = 0;
  unit->checkSkillObjectiveAction = {this, &PreGameHandler::SetAggroCharacter};
  BattleDisplay::Inst().AddDontShowHPCharacter(*unit);
  return true;
}

// False means that an enemy could not be made. Those made before it remain in the lists, from
// which ClearGame takes them back. World boss, extra boss and subdue battles all take the stage
// path.
bool PreGameHandler::CreateEnemyCharacters() {
  switch (epCategory()) {
    case PVP_BASE_BATTLE:
    case PVP_BASE_REVENGE:
      return CreateBaseRaidEnemyCharacters();
    case PVP_HERO_BATTLE:
    case PVP_HERO_REVENGE:
    case PVP_ARENA_BATTLE:
    case PVP_DUEL_BATTLE:
      return CreatePvpEnemyCharacters();
    case RACE_BATTLE:
      return CreateRaceEnemyCharacters();
    case GUILD_BATTLE:
      return CreateGuildEnemyCharacters();
    default:
      return CreateStageEnemyCharacters();
  }
}

// Bosses are beyond the frames that there are.
static Qualities GetQualityByGrade(int32_t grade) {
  // A grade of 6 is treated as 4, and a grade of 0 as 1.
  return Util::GetQualityByGrade(std::clamp(grade, 1, 4));
}

static GameStatData WithLevel(Qualities quality, int32_t level) {
  GameStatData stat{.Quality = quality};
  stat.SetExp(level, 0, 0);
  return stat;
}

bool PreGameHandler::CreateStageEnemyCharacters() {
  const bool isSubdue = epCategory() == STAGE_SUBDUE;
  const int32_t difficulty = epData->difficulty();
  // Rows are gathered and sorted before any unit is made, because the order of creation fixes each
  // unit's number and spot. A row for another difficulty or random group is passed over, while one
  // without looks ends the creation.
  std::vector<EnemiesInfo> infos;
  for (const auto& row : Datatable::GetDict(*Datatable::dtStageEnemies, stageData->StageID)) {
    if (!DatatableExtensions::IsValid(row, difficulty, epData->idRandomGroup())) continue;
    const auto looks = Datatable::GetCharData(CHARACTER_TYPE::MONSTER, row->EnemyID);
    if (!looks) return false;
    infos.push_back({row, nullptr, looks});
  }
  // The sort is stable, so rows that compare equal keep the order of the table.
  std::ranges::stable_sort(infos, &EnemiesInfo::SortEnemiesInfo);
  for (const auto& [row, hero, looks] : infos) {
    const auto k = static_cast<int32_t>(enemyCharacterObjs.size());
    const bool isTarn = looks->Role == ROLE::TARN;
    // The first Tarn in sorted order becomes the boss. The test relies on m_BossIndex being
    // negative beforehand, as the leader's does on m_LeaderIndex.
    const bool isFirstBoss = isTarn && m_BossIndex < 0;
    if (m_LeaderIndex < 0 && row->Leader > 0) m_LeaderIndex = k;
    const auto unit = CreateEnemyCharacter(row, isFirstBoss);
    GameStatData stat = isSubdue ? WithLevel(Qualities::Legendary, epData->level)
                                 : WithLevel(GetQualityByGrade(DatatableExtensions::Grade(row)),
                                             DatatableExtensions::Level(row, difficulty));
    if (isSubdue) stat.evo = epData->evo;
    if (!AddEnemy(unit, std::move(stat))) return false;
    if (isFirstBoss) m_BossIndex = k, bossObj = unit;
    // Holds for each Tarn of a boss battle, not just for the first.
    if (isTarn && isBossBattle()) BattleDisplay::Inst().AddDontShowHPCharacter(*unit);
  }
  if (isSubdue) m_BossIndex = 0;
  return true;
}

Ref<CharacterBase> PreGameHandler::CreateEnemyCharacter(Row<Datatable::StageEnemiesInfo> row,
                                                        bool isFirstBoss) {
  const auto monster = Datatable::dtMonsterData[row->EnemyID];
  const int32_t difficulty = epData->difficulty(), index = NextEnemyIndex();
  return CreateCharacter(
      CHARACTER_TYPE::MONSTER, row->EnemyID,
      Datatable::GetCharData(CHARACTER_TYPE::MONSTER, row->EnemyID), GetEnemySpot(~index),
      [&](CharacterBase& unit) {
        const auto type = DatatableExtensions::CharType(row);
        // The world boss gets 0 instead of the bonus group of its row. A subdue battle takes
        // level, evo, rank and hp from epData, other stages work from the row and the difficulty.
        const int32_t bonus = isWorldBossBattle() ? 0
                                                  : DatatableExtensions::BonusStatGroupID(
                                                        row, stageData->ValidArea, difficulty);
        if (epCategory() == STAGE_SUBDUE)
          unit.Initialize(EnemyCharacter, index, monster, epData->level, epData->evo, epData->rank,
                          type, bonus, epData->hp);
        else
          unit.Initialize(EnemyCharacter, index, row, monster, difficulty, type, bonus);
        if (isFirstBoss)
          unit.checkSkillObjectiveAction = {this, &PreGameHandler::SetAggroCharacter};
      });
}

bool PreGameHandler::CreatePvpEnemyCharacters() {
  std::vector<EnemiesInfo> infos;
  for (const auto& [key, hero] : epData->pvp->hero) {
    const auto looks = Datatable::GetCharData(CHARACTER_TYPE::HERO, hero->idHero);
    if (!looks) return false;
    infos.push_back({nullptr, hero, looks});
    // An index below Formation::FirstSupport() counts as an elite. The counter is added to, not
    // set, so it must be 0 before the creation starts.
    if (hero->index < Formation::FirstSupport()) ++enemyEliteCount;
  }
  // The order decides the numbers: the third hero after sorting gets -3 and stands on spot 2. The
  // arena sorts by a rule of its own.
  std::ranges::stable_sort(
      infos, isArenaBattle() ? &EnemiesInfo::SortHeroIndex : &EnemiesInfo::SortEnemiesInfo);
  for (const auto& info : infos) {
    const auto& hero = info.heroData;
    const int32_t index = NextEnemyIndex();
    const auto unit = CreateCharacter(
        hero, EnemyCharacter, GetEnemySpot(~index), index, false,
        {.coreInventory = &epData->pvp->core, .researchSkills = &epData->pvp->researchSkill});
    GameStatData stat = WithLevel(hero->quality(), hero->level);
    stat.rankValue = hero->rankValue(), stat.evo = hero->evo, stat.limitBreak = hero->limitBreak;
    if (!AddEnemy(unit, std::move(stat))) return false;
    // Arena heroes are made inactive. The unit may be touched here because AddEnemy has already
    // turned a null one away.
    if (isArenaBattle()) unit->object()->SetActive(false);
  }
  return true;
}

// ----- towns and guild towers: a Tarn with towers beside it -----

template <class Tower>
bool PreGameHandler::CreateTower(const Tower& tower, size_t place) {
  // Serves the tower records of both raids and guild battles. A place beyond towersPos does not
  // fail: the tower is put at the origin.
  const auto row = Datatable::dtTowerData[tower.idTower];
  if (!row || !tower.towerUpCost()) return false;
  const int32_t index = NextEnemyIndex();
  const auto& places = stageHelperData.towersPos;
  const auto unit = CreateCharacter(
      CHARACTER_TYPE::TOWER, tower.idTower, tower.charData(),
      SpotFacing(place < places.size() ? places[place] : Vector3(0), GetFirstCharPos()),
      [&](CharacterBase& made) { made.Initialize(EnemyCharacter, index, tower); });
  return AddEnemy(unit, WithLevel(GetQualityByGrade(row->Grade), tower.level));
}

bool PreGameHandler::CreateBaseRaidEnemyCharacters() {
  const auto& raid = *epData->baseRaid;
  const auto tarn = raid.mainTarn();
  if (!tarn || !tarn->tarnExp()) return false;
  // The number -1 is written out because the Tarn must be the first enemy; NextEnemyIndex then
  // gives the towers -2 and onwards.
  const auto unit =
      CreateCharacter(CHARACTER_TYPE::TARN, tarn->idTarn, tarn->charData(), GetEnemySpot(0),
                      [&](CharacterBase& made) {
                        made.Initialize(EnemyCharacter, -1, *tarn, &raid.researchSkill);
                      });
  if (!AddBoss(unit, WithLevel(Qualities::Legendary, tarn->level))) return false;
  const auto& sockets = raid.mainPlant->towerSocket;
  // The socket's number picks the spot, so an empty socket leaves its spot free: sockets holding
  // 7, 0 and 9 put towers on places 0 and 2, numbered -2 and -3. A socket naming a tower that the
  // raid lacks ends the creation.
  for (size_t socket = 0; socket < sockets.size(); ++socket) {
    const int32_t idTower = sockets.Get(static_cast<int32_t>(socket));
    if (idTower <= 0) continue;
    const auto tower = raid.tower.Get(idTower);
    if (!tower || !CreateTower(*tower, socket)) return false;
  }
  return true;
}

bool PreGameHandler::CreateGuildEnemyCharacters() {
  const auto& guild = *Store().targetGuildBattleData;
  const auto slot = guild.tarnSlot.Get(epData->value);
  if (!slot || !slot->tarnExp()) return false;
  const auto unit =
      CreateCharacter(CHARACTER_TYPE::TARN, slot->idTarn, slot->charData(), GetEnemySpot(0),
                      [&](CharacterBase& made) {
                        // Unlike in a raid, Initialize also gets the guild's research and the
                        // slot's own hp and maxHp.
                        made.Initialize(EnemyCharacter, -1, *slot, &slot->researchSkill,
                                        &guild.guildResearchSkill, slot->hp, slot->maxHp);
                      });
  if (!AddBoss(unit, WithLevel(Qualities::Legendary, slot->level))) return false;
  for (size_t place = 0; place < slot->tower.size(); ++place) {
    // Tower keys start at 1 and places at 0, so place 0 looks up key 1. A missing tower is passed
    // over here, where the raid would give up.
    const auto tower = slot->tower.Get(static_cast<int32_t>(place) + 1);
    if (tower && tower->idTower > 0 && !CreateTower(*tower, place)) return false;
  }
  return true;
}

bool PreGameHandler::CreateRaceEnemyCharacters() {
  const auto race = ToInt(epData->EnemyRace());
  if (!Datatable::dtSortedRaceBattle->contains(race)) {
    LogError(Logger::Write("Check Race in RaceBattle!", race));
    return false;
  }
  for (const auto& row : Datatable::GetDict(*Datatable::dtSortedRaceBattle, race)) {
    // The row names just an EnemyType; the hero is drawn at random within the race, so the same
    // rows can bring other heroes next time.
    const int32_t idHero = Datatable::GetRandomRaceHeroID(race, row->EnemyType);
    const auto hero = Datatable::dtHeroData[idHero];
    if (!hero) return false;
    const int32_t index = NextEnemyIndex();
    // The row's StartPos decides the spot, while the number still follows the order of creation,
    // so the two need not agree.
    const auto unit = CreateCharacter(
        CHARACTER_TYPE::RACE_HERO, idHero, Datatable::GetCharData(CHARACTER_TYPE::HERO, idHero),
        GetEnemySpot(row->StartPos),
        [&](CharacterBase& made) { made.Initialize(EnemyCharacter, index, row, idHero); });
    GameStatData stat =
        WithLevel(Util::GetQuality(static_cast<Rarities>(hero->Rarity)), row->Level);
    stat.rankValue = Util::GetRankValue(row->Rank);
    stat.evo = row->Evo, stat.limitBreak = row->LimitBreak;
    if (!AddEnemy(unit, std::move(stat))) return false;
    unit->object()->SetActive(false);
  }
  return true;
}

void PreGameHandler::SetAggroCharacter(Ref<CharacterBase> unit) {
  if (unit)
    BattleDisplay::Inst().ShowAggro(unit->characterIndexSelf);
  else
    BattleDisplay::Inst().HideAggro();
}

// ----- summons -----

void PreGameHandler::ReadySummonCharacter(int32_t idSummon) {
  // Fills the pool ahead of time: one unit is made, given its resources and pushed back, so that
  // SummonCharacter finds the prefab registered. No Initialize runs, hence the looks are set by
  // hand. What the pool already knows is not loaded again.
  const auto looks = Datatable::GetCharData(CHARACTER_TYPE::SUMMON, idSummon);
  if (!looks) return;
  if (!GameObjectPool::ContainsKey(looks->PrefabName))
    if (auto unit = GetCharacter(looks->PrefabName, {})) {
      unit->SetCharData(looks);
      unit->ReadyResource();
      GameObjectPool::Push(unit->object());
    }
  const std::string& effect = Datatable::dtSummonData[idSummon]->BirthEffect;
  if (effect.empty() || GameObjectPool::ContainsKey(effect)) return;
  if (auto prefab = AssetBundleManager::LoadAssetBundle<SceneObject>(effect))
    GameObjectPool::RegisterPrefab(effect, prefab, true);
}

Ref<CharacterBase> PreGameHandler::SummonCharacter(int32_t idSummon, int32_t level, int32_t evo,
                                                   int32_t rank, CHILD_STAT stat, double statValue,
                                                   CharacterBase& owner,
                                                   CharacterBase& skillObjective) {
  const auto row = Datatable::dtSummonData[idSummon];
  const auto looks = Datatable::GetCharData(CHARACTER_TYPE::SUMMON, idSummon);
  if (!row || !looks || !Datatable::dtCharSkillSets->contains(looks->ID)) {
    LogError(Logger::Write("Check CharID in your SummonData or check your CharData!", idSummon));
    return {};
  }
  // The empty spot is a stopgap: SetSummonCharacterTransform needs the unit's capsuleRadius and so
  // can place it only once it exists.
  auto unit = GetCharacter(looks->PrefabName, {});
  if (!unit) return {};
  const bool isMine = owner.gameCharType == MyCharacter;
  // This is the place that the unit takes when it is pushed below, so nothing may join the list in
  // between.
  const int32_t index = isMine ? static_cast<int32_t>(myCharacterObjs.size()) : NextEnemyIndex();
  // With a level of 25 and a divisor of 10 the skill level is 25 / 10 + 1 = 3; a level below the
  // divisor gives 1. The max keeps a divisor of 0 from dividing.
  const int32_t skillLv = level / std::max(Datatable::settingData->MonsterSkillLevelDivisor, 1) + 1;
  unit->Initialize(owner.gameCharType, index, row, level, evo, rank, skillLv);
  // The unit is placed before InitializeSummon gets the birth effect and before ReservePos reads
  // its position.
  SetSummonCharacterTransform(*unit, owner, skillObjective);
  unit->InitializeSummon(owner, stat, statValue, row->BirthEffect);
  if (isMine) {
    if (isBossBattle()) ReservePos(unit, unit->position());
    myCharacterObjs.push_back(unit);
    BattleDisplay::Inst().AddCharacter(*unit);
  } else {
    // No statistics entry is made for a summon, so counts for a summoned enemy's number find
    // nothing in UpdateGameStat and are dropped.
    enemyCharacterObjs.push_back(unit);
    if (isManagedBattle()) unit->updateDamageAction = {this, &PreGameHandler::UpdateDamageLog};
  }
  unit->PlayGame();
  return unit;
}

// The empty entry uses up a number: with three enemies listed, the one after a skip gets -5
// instead of -4. Loops over these lists must check each entry for null.
void PreGameHandler::SkipCharacterIndex(GameCharacterType side) {
  (side == MyCharacter ? myCharacterObjs : enemyCharacterObjs).emplace_back();
}

// On one of the stage's places; without such between its owner and whom it is called against.
void PreGameHandler::SetSummonCharacterTransform(CharacterBase& unit, const CharacterBase& owner,
                                                 const CharacterBase& skillObjective) const {
  const auto& places = owner.gameCharType == MyCharacter ? stageHelperData.mySummonsPos
                                                         : stageHelperData.enemySummonsPos;
  // Height is left out, so the unit does not tilt. When both points coincide on the ground there
  // is no direction to normalize, and the owner's forward steps in.
  const auto directionTo = [&](Vector3 from) {
    const Vector3 way = (skillObjective.position() - from) * Vector3(1, 0, 1);
    return glm::length(way) > 0 ? glm::normalize(way) : owner.object()->forward();
  };
  Vector3 position = owner.position(), direction = directionTo(position);
  if (places.empty()) {
    constexpr float kGap = 2;
    // Measured from centre to centre: radii of 0.5 and 0.75 with the gap of 2 put the summon 3.25
    // away from its owner.
    position += direction * (owner.capsuleRadius + unit.capsuleRadius + kGap);
  } else {
    position = places[static_cast<size_t>(Random::Below(static_cast<int32_t>(places.size())))];
    // The first direction was taken from the owner's position and has to be worked out again from
    // the chosen place.
    direction = directionTo(position);
  }
  unit.object()->SetPosition(position);
  unit.object()->SetForward(direction);
}

}  // namespace Tarn
