#include "records/HotTimeBuff.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(HotTimeBuffData, buff_Type, buff_key, buff_unit, buff_value)
ZU_FIELDS(HotTimeBuff, _id, allDayType, startTime, endTime, startDate, endDate, buff,
          stopActivation)

}  // namespace Tarn
