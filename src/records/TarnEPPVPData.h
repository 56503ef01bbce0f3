#pragma once
#include <cstdint>

#include "records/TarnDictionary.h"

namespace Tarn {

struct TarnCoreData;
struct TarnHeroData;

// A hero team as the opponent.
struct TarnEPPVPData : TarnNameElement {
  ZU_RECORD(TarnEPPVPData)
  int32_t level = 0, grade = 0, duelPoint = 0;
  TarnDictionary<int32_t, Rec<TarnHeroData>> hero;
  TarnDictionary<int32_t, int32_t> researchSkill;
  TarnDictionary<int32_t, Rec<TarnCoreData>> core;

  int64_t uidPvpHeroLog = 0;  // the battle that a revenge answers

  TarnEPPVPData();
  void Replace(const Value& team);  // by another one, of whom the server sends all
  int64_t combatPoint() const;      // the average of the heroes
};

}  // namespace Tarn
