#include "records/TarnPostData.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnPostData, _id, idItem, value, sendTime, limitTime, messageKor, messageEng,
          messageChnsm, messageChntr, messageDeu, messageFra, messageJap, postType, reason, extra)

}  // namespace Tarn
