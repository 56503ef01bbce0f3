/*
 * Lists the fields of an announcement by name and picks its text by the device's language setting.
 * noticeTimeList isn't listed, so it isn't filled through the table.
 */
#include "records/NoticeData.h"

#include "framework/Fields.h"
#include "records/DeviceSaveManager.h"

namespace Tarn {

ZU_FIELDS(NoticeData, _id, noticeType, dateType, startDate, endDate, repeatMinute, repeatCount,
          idNoticeReason, messageKor, messageEng, messageChnsm, messageChntr, messageDeu,
          messageFra, messageJap, stopActivation)

const std::string& NoticeData::GetMessage() const {
  const std::string language = DeviceSaveManager::Inst()->GetLanguage();
  if (language == "ko") return messageKor;
  if (language == "fr") return messageFra;
  if (language == "de") return messageDeu;
  if (language == "ja") return messageJap;
  if (language == "zht") return messageChntr;
  if (language == "zhs") return messageChnsm;
  // English also serves for a language code that isn't handled above.
  return messageEng;
}

}  // namespace Tarn
