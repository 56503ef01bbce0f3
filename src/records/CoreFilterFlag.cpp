#include "records/CoreFilterFlag.h"

#include "data/types/CoreTypes.h"
#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(CoreFilterFlag, raceFilterFlag, roleFilterFlag, evoFilterFlag, rankFilterFlag,
          lockFilterFlag)
ZU_FIELDS(CoreBatchFilterFlag, evoBatchFlag, rankBatchFlag, enchantBatchFlag,
          enchantPigEvoBatchFlag)

bool CoreFilterFlag::isCheckedFlag() const {
  return raceFilterFlag || roleFilterFlag || evoFilterFlag || rankFilterFlag || lockFilterFlag;
}

std::string CoreFilterFlag::jsonData() const { return ZU::Util::JsonEncode2(*this); }

int32_t CoreFilterFlag::GetRowFilterFlag(int32_t type) const {
  switch (To<CoreFilterRowType>(type)) {
    case CoreFilterRowType::Race:
      return raceFilterFlag;
    case CoreFilterRowType::Role:
      return roleFilterFlag;
    case CoreFilterRowType::Evo:
      return evoFilterFlag;
    case CoreFilterRowType::Rank:
      return rankFilterFlag;
    case CoreFilterRowType::Lock:
      return lockFilterFlag;
  }
  return 0;
}

bool CoreFilterFlag::IsEnableFiterList(int32_t type, int32_t index, bool isShowFilterUI) const {
  const auto row = static_cast<uint32_t>(GetRowFilterFlag(type));
  if (row == 0) return !isShowFilterUI;
  return row >> (static_cast<uint32_t>(index) % 32) & 1;
}

CoreBatchFilterFlag& CoreBatchFilterFlag::ResetBatch() {
  return *this = {.evoBatchFlag = 1, .rankBatchFlag = 1};
}

std::string CoreBatchFilterFlag::jsonData() const { return ZU::Util::JsonEncode2(*this); }

}  // namespace Tarn
