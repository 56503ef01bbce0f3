#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "data/types/BattleTypes.h"
#include "data/types/PvpTypes.h"
#include "engine/OrderedMap.h"
#include "engine/SceneObject.h"
#include "framework/Names.h"
#include "records/TarnNetElement.h"

// What both clients of a real-time arena battle tell each other about their units. Heights don't
// travel.
namespace Tarn {

// Damage that a thorn effect throws back at the attacker.
struct TarnSkillThorn : TarnNetElement {
  ZU_RECORD(TarnSkillThorn)
  bool isMyChar = false;  // the thorn's owner stands on the sender's side
  int32_t charIndex = 0, skillIndex = 0;
  int32_t type = 0;  // as TarnSkillSplitMini::type
  double value = 0;
};

struct TarnSkillSplitMini : TarnNetElement {
  ZU_RECORD(TarnSkillSplitMini)
  int32_t type = 0;  // 1 critical and 8 defence ignored, together or not; 2 missed; 4 immune
  double value = 0, power = 0;
};

// What one hit did to one target.
struct TarnSkillSplit : TarnSkillSplitMini {
  ZU_RECORD(TarnSkillSplit)
  int32_t charIndex = 0;
  int64_t vampiric = 0;
  int32_t uid = 0;  // of the buff that it started
  Rec<TarnSkillThorn> thorn;
};

struct TarnArenaBattleInfo : TarnNetElement {
  ZU_RECORD(TarnArenaBattleInfo)
  int32_t type = 0;  // an ArenaBattleInfoType
  int64_t uidUser = 0;
  int32_t charIndex = 0;  // in the sender's list of its units

  bool isMyCharacter() const;
};

// A support hero comes into the field.
struct TarnArenaBattlePlacement : TarnArenaBattleInfo {
  ZU_RECORD(TarnArenaBattlePlacement)
  int32_t uiSlotIndex = 0;
  float x = 0, z = 0, dirX = 0, dirZ = 0;

  TarnArenaBattlePlacement() { type = ToInt(ArenaBattleInfoType::Placement); }
  void SetPos(Vector3 pos) { x = pos.x, z = pos.z; }
  void SetDir(Vector3 dir) { dirX = dir.x, dirZ = dir.z; }
  Vector3 GetPos() const { return {x, 0, z}; }
  Vector3 GetDir() const { return {dirX, 0, dirZ}; }
};

struct TarnArenaBattleMove : TarnArenaBattleInfo {
  ZU_RECORD(TarnArenaBattleMove)
  int32_t skillIndex = 0;
  int32_t objective = -1;  // the target among its side's units; -1: none
  int32_t moveType = 0;    // a MoveType
  float x = 0, z = 0;

  TarnArenaBattleMove() { type = ToInt(ArenaBattleInfoType::Move); }
  void SetPos(Vector3 pos) { x = pos.x, z = pos.z; }
  Vector3 GetPos() const { return {x, 0, z}; }
};

struct TarnArenaBattleSkill : TarnArenaBattleInfo {
  ZU_RECORD(TarnArenaBattleSkill)
  using Splits = std::vector<Rec<TarnSkillSplit>>;
  using Results = OrderedMap<int32_t, OrderedMap<int32_t, Splits>>;
  int32_t objective = 0, skillIndex = 0;
  int32_t skillAniIndex = -1;          // -1: no animation
  Results results;                     // by hit, then by function of the skill
  std::optional<Results> buffResults;  // by buff, then by element: of each tick

  TarnArenaBattleSkill() { type = ToInt(ArenaBattleInfoType::Skill); }
  void AddSkillSplit(int32_t hitIndex, int32_t idFunction, Rec<TarnSkillSplit> skillSplit);
  void AddBuffSkillSplit(int32_t uid, int32_t idBuffElement, Rec<TarnSkillSplit> skillSplit);
  void Clear();  // for the next skill; hits that were there stay, empty
};

struct TarnArenaBattleDie : TarnArenaBattleInfo {
  ZU_RECORD(TarnArenaBattleDie)
  bool isMyChar = false;  // the unit stood on the sender's side

  TarnArenaBattleDie() { type = ToInt(ArenaBattleInfoType::Die); }
};

// The same members both ways.
using TarnArenaBattlePlacementReq = TarnArenaBattlePlacement;
using TarnArenaBattlePlacementAns = TarnArenaBattlePlacement;
using TarnArenaBattleMoveReq = TarnArenaBattleMove;
using TarnArenaBattleMoveAns = TarnArenaBattleMove;
using TarnArenaBattleSkillReq = TarnArenaBattleSkill;
using TarnArenaBattleSkillAns = TarnArenaBattleSkill;
using TarnArenaBattleDieReq = TarnArenaBattleDie;
using TarnArenaBattleDieAns = TarnArenaBattleDie;

}  // namespace Tarn
