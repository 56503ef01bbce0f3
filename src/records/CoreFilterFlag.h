#pragma once
#include <cstdint>
#include <string>

#include "framework/Record.h"

namespace Tarn {

struct TarnCoreData;

// The core list's filter: a set of bits for each row of buttons. A row of 0 filters nothing.
struct CoreFilterFlag {
  ZU_RECORD(CoreFilterFlag)
  int32_t raceFilterFlag = 0, roleFilterFlag = 0, evoFilterFlag = 0, rankFilterFlag = 0;
  int32_t lockFilterFlag = 0;

  void ResetFlag() { *this = {}; }
  bool isCheckedFlag() const;
  std::string jsonData() const;
  int32_t GetRowFilterFlag(int32_t type) const;  // a CoreFilterRowType
  // Whether the row lets this button's value pass; for the filter's own buttons, whether it is lit.
  bool IsEnableFiterList(int32_t type, int32_t index, bool isShowFilterUI) const;
  void Flip(int32_t type, int32_t index);
};

enum class CoreBatchRowType : int32_t { Evo = 0, Rank = 1, Enchant = 2, EnchantPigEvo = 3 };

// The filter of the batch selection for sale and enchantment.
struct CoreBatchFilterFlag {
  ZU_RECORD(CoreBatchFilterFlag)
  int32_t evoBatchFlag = 0, rankBatchFlag = 0, enchantBatchFlag = 0, enchantPigEvoBatchFlag = 0;

  CoreBatchFilterFlag& ResetBatch();  // the first grade and the first rank
  std::string jsonData() const;
  int32_t GetRowBatchFlag(int32_t type) const;  // a CoreBatchRowType
  bool IsEnableFiterList(int32_t type, int32_t index, bool isShowFilterUI) const;
  void Flip(int32_t type, int32_t index);

  bool IsEnaleEnchantFilterList(const TarnCoreData& materialCoreData) const;
  // Whether the core is of a kind that is ticked. A ticked grade of cores that are made for
  // enchanting means these alone.
  bool IsTicked(const TarnCoreData& core) const;
  // Whether the batch takes the core.
  bool IsEnableSaleBatchCoreList(const TarnCoreData& saleCoreData) const;
  bool IsEnableEnchantBatchCoreList(const TarnCoreData& baseCoreData,
                                    const TarnCoreData& materialCoreData) const;
};

}  // namespace Tarn
