/*
 * Nested records: an area holds its cleared stages in a dictionary, and both record types take
 * their id from a key through SetKey.
 */
#pragma once
#include <cstdint>

#include "records/TarnDictionary.h"

namespace Tarn {

struct TarnStageClearData : TarnNetElement {
  ZU_RECORD(TarnStageClearData)
  int32_t count = 0;
  int32_t stageStar = 0;

  // Set from the key, not through the field list.
  int32_t idStage = 0;

  bool SetKey(std::string_view key) override { return ParseKey(idStage, key); }
};

// The stars that were won in an area.
struct TarnStageLogData : TarnNetElement {
  ZU_RECORD(TarnStageLogData)
  int32_t count = 0;
  TarnDictionary<int32_t, Rec<TarnStageClearData>> stage;

  int32_t idSearch = 0;

  bool SetKey(std::string_view key) override { return ParseKey(idSearch, key); }
};

}  // namespace Tarn
