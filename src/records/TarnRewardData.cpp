#include "records/TarnRewardData.h"

#include "framework/Fields.h"
#include "framework/StringFormat.h"

namespace Tarn {

ZU_FIELDS(TarnRewardData, type, id, value)

std::string TarnRewardData::ToString() const {
  return ZU::Util::StringFormat("type:{0},id:{1},value:{2}", type, id, value);
}

}  // namespace Tarn
