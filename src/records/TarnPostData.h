/*
 * A mail that brings an amount of one item, with its text in seven languages and tests on the item
 * and the time limit.
 */
#pragma once
#include <cstdint>
#include <string>

#include "records/TarnNetElement.h"

namespace Tarn {

struct TarnPostData : TarnNetElement {
  ZU_RECORD(TarnPostData)
  std::string _id;
  int32_t idItem = 0, value = 0;
  int64_t sendTime = 0;
  int64_t limitTime = 0;
  std::string messageKor, messageEng, messageChnsm, messageChntr, messageDeu, messageFra,
      messageJap;
  std::string postType;
  std::string reason;
  int32_t extra = 0;

  std::string name() const;
  std::string desc() const;
  const std::string& message() const;  // in the device's language
  bool isExpired() const;
  // The limit itself still counts as valid: with limitTime 5000 the mail is expired from 5001 on.
  bool GetIsExpired(int64_t currentMillis) const { return limitTime < currentMillis; }
  bool isExceptable() const;  // not for receive-all
  bool isSelectSummon() const;
  bool isSummonByMail() const;
};

}  // namespace Tarn
