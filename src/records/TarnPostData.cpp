/*
 * Works out what a mail shows and how it may be received: the name, description and item flags
 * come from lookups by idItem, the text from the device's language, and expiry from the server
 * clock.
 */
#include "records/TarnPostData.h"

#include "data/items/ItemLookup.h"
#include "framework/Fields.h"
#include "records/DeviceSaveManager.h"
#include "server/ServerTime.h"

namespace Tarn {

ZU_FIELDS(TarnPostData, _id, idItem, value, sendTime, limitTime, messageKor, messageEng,
          messageChnsm, messageChntr, messageDeu, messageFra, messageJap, postType, reason, extra)

std::string TarnPostData::name() const { return Datatable::GetItemName(idItem); }
std::string TarnPostData::desc() const { return Datatable::GetItemDesc(idItem); }

// The result refers to a string inside this record, so it must not be kept longer than the record.
// A language code without a line below gets English.
const std::string& TarnPostData::message() const {
  const std::string language = DeviceSaveManager::Inst()->GetLanguage();
  if (language == "ko") return messageKor;
  if (language == "zht") return messageChntr;
  if (language == "zhs") return messageChnsm;
  if (language == "de") return messageDeu;
  if (language == "fr") return messageFra;
  if (language == "ja") return messageJap;
  return messageEng;
}

bool TarnPostData::isExpired() const { return GetIsExpired(TarnHandler::serverTime()); }

bool TarnPostData::isExceptable() const {
  return Datatable::IsOpenedInMail(idItem) ||
         Datatable::GetItemType(idItem) == ITEM_TYPE::TREASURE_CHEST;
}
bool TarnPostData::isSelectSummon() const { return Datatable::IsSelectSummon(idItem); }

bool TarnPostData::isSummonByMail() const { return Datatable::IsSummonByMail(idItem); }

}  // namespace Tarn
