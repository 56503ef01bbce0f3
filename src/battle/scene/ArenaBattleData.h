#pragma once
#include <cstdint>
#include <vector>

#include "battle/BuffData.h"
#include "battle/scene/BattleSceneTypes.h"
#include "data/Table.h"
#include "engine/Delegate.h"
#include "records/TarnArenaBattle.h"

namespace Tarn {

namespace Datatable {
struct ActiveSkillFunction;
}

// Something that happens in a battle between two players, at the same server time for both.
struct ArenaBattleData {
  const ArenaBattleDataType type;
  int32_t uid = 0;  // of equal times the first one made comes first
  int64_t resultTime = 0;
  bool isRemoved = false;  // it doesn't happen any more

  explicit ArenaBattleData(ArenaBattleDataType type) : type(type) {}
  virtual ~ArenaBattleData() = default;
  static bool Sort(const Rec<ArenaBattleData>& a, const Rec<ArenaBattleData>& b) {
    return a->resultTime != b->resultTime ? a->resultTime < b->resultTime : a->uid < b->uid;
  }
};

// What a player's unit begins to do.
struct ArenaBattleInfo : ArenaBattleData {
  ArenaBattleInfo() : ArenaBattleData(ArenaBattleDataType::Info) {}
  Rec<TarnArenaBattleInfo> info;
};

// What one hit of a skill does to one unit.
struct ArenaBattleSplit : ArenaBattleData {
  ArenaBattleSplit() : ArenaBattleData(ArenaBattleDataType::Split) {}
  int32_t idFunction = 0;
  int32_t idBuffElement = 0;   // for a tick of a buff
  int32_t prevCharIndex = -1;  // from where a chain comes
  Rec<TarnArenaBattleSkill> ans;
  Rec<TarnSkillSplit> skillSplit;
  std::vector<Rec<ArenaBattleSplit>> buffResults;  // the ticks of the buff that it casts
};

struct ArenaBattleAction : ArenaBattleData {
  ArenaBattleAction() : ArenaBattleData(ArenaBattleDataType::Action) {}
  Ref<CharacterBase> character;
  Action<> action;
};

// A buff that lasts by the server's clock. Its one entry in buffDatas has the elements, whose
// strength follows `count`.
struct ArenaBuffData : BuffStackData {
  int32_t count = 1;  // how often it was cast
  Ref<CharacterBase> target;
  int64_t serverEndTime = 0, serverEndEffectTime = 0;
  Row<Datatable::ActiveSkillFunction> function;
  int32_t skillLv = 0;
  std::vector<Rec<ArenaBattleSplit>> buffResults;  // ticks to come

  int32_t stackCount() const override { return count; }
};

}  // namespace Tarn
