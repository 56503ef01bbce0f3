#pragma once
#include <cstdint>
#include <string>

#include "data/types/ChatTypes.h"
#include "data/types/ColorType.h"
#include "framework/Record.h"

namespace Tarn {

// What the chat server says of a line; each kind of line fills some of it.
struct ChatRecvData {
  ZU_RECORD(ChatRecvData)
  std::string cmd, desType, uidUser, desId, nick;
  int64_t timestamp = 0;  // in the server's milliseconds
  std::string msg;
  int32_t isParsedMsg = 0;  // msg holds JSON: ParseMessage reads it
  int32_t doerLv = 0, authority = 0;
  std::string guild;
  std::string subType, reqId, doer, target, rating;
  int32_t targetLv = 0, idItem = 0, amount = 0, idBuilding = 0, buildingLv = 0;
  ChatMsgType msgType = ChatMsgType::Normal;  // found in msg

  std::string GetNickname() const;
  void ParseMessage();
};

// One line of the chat.
struct ChatData {
  CHAT_TYPE chatType{};
  CHAT_FUNC chatFunc = CHAT_FUNC::NONE;
  CHAT_SUB_TYPE chatSubType = CHAT_SUB_TYPE::NONE;
  Rec<ChatRecvData> receiveData;

  void SetReceiveData(Rec<ChatRecvData> data);
  bool IsMyMessage() const;
  int64_t timestamp() const { return receiveData ? receiveData->timestamp : 0; }
  std::string GetChatTimeString() const;  // today's as the language has it
};

// A colour of the palette as the texts of lines take it.
std::string GetColorText(ColorType type);
// "You are in channel 3", for the player's own line of that kind.
std::string GetChannelEnterText(const ChatRecvData& join);

// The kinds as the chat server spells them.
CHAT_TYPE ChatTypeOf(std::string_view desType);
const char* ChatTypeText(CHAT_TYPE type);  // none for a kind that isn't a channel
CHAT_FUNC ChatFuncOf(std::string_view cmd);
CHAT_SUB_TYPE ChatSubTypeOf(std::string_view subType);

}  // namespace Tarn
