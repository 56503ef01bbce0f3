#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "framework/Record.h"

namespace Tarn {

// An announcement of the operators, shown at set times.
struct NoticeData {
  ZU_RECORD(NoticeData)
  int64_t _id = 0;
  int32_t noticeType = 0;  // a NOTICE_TYPE
  int32_t dateType = 0;
  int64_t startDate = 0, endDate = 0;
  int32_t repeatMinute = 0, repeatCount = 0;
  int32_t idNoticeReason = 0;
  std::string messageKor, messageEng, messageChnsm, messageChntr, messageDeu, messageFra,
      messageJap;
  int64_t stopActivation = 0;           // since when it is stopped; 0 while it isn't
  std::vector<int64_t> noticeTimeList;  // when it is still due

  const std::string& GetMessage() const;  // in the player's language
};

}  // namespace Tarn
