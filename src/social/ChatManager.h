#pragma once
#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/Delegate.h"
#include "engine/Value.h"
#include "records/NoticeData.h"
#include "social/ChatData.h"

namespace ZU {
class WSClientQX;
struct SocketMessage;
}  // namespace ZU

namespace Tarn {

// The connection to the chat server, and all lines that came. Lives for the whole run. Main thread
// only, but for CloseWS.
class ChatManager {
 public:
  static constexpr int32_t MaxChatCount = 30, MaxGuildChatCount = 100;  // lines that are shown
  static ChatManager* Inst();

  std::vector<Rec<ChatData>> chatDataList, guildChatDataList;
  Event<Rec<ChatData>> responseMsgAction;  // a new line, or a new history
  Event<> guildNotiAction;                 // something for the guild chat's badge
  std::vector<Rec<NoticeData>> noticeDataList;
  bool InitNotice = false;  // the notices' timetable runs

  void ConnectWS();  // unless it is connected, or about to be
  void KeepWS();     // the same, while the player is there
  void CloseWS();    // from any thread
  bool IsConnected() const;
  const std::string& CurrentChannel() const { return m_StateChannel; }

  void JoinChat(CHAT_TYPE chatType, const std::string& idChannel);
  void LeaveChat(CHAT_TYPE chatType);
  // Refused, with a line that says so, when the player writes too much in a short time.
  void SendMessageChat(CHAT_TYPE chatType, const std::string& msg,
                       ChatMsgType messageType = ChatMsgType::Normal);
  void AddChatSystemMessage(const std::string& message, CHAT_TYPE chatType);
  void AddMessageItem(Rec<ChatData> chatData);
  void ClearMessageItems();

  bool IsOnGuildChatNotice() const;
  int64_t GetLatestGuildChatTimeStamp() const;  // -1 without lines

  // ----- notices -----
  void GenerateNoticeItem(const Value& obj);
  void RestartNoticeItem(int64_t id);
  void StopNoticeItem(int64_t id);
  void RemoveNoticeItem(int64_t id);
  // Shows what has become due since the last call.
  void ShowDueNotices();

 private:
  void ResponseData(const ZU::SocketMessage& message);
  void InitChat();
  void OnDisconnectedWS();
  void ProcessMessage(const std::string& text);
  void ProcessJoin(const Rec<ChatData>& line);
  void ProcessHistory(const Value& message);
  void ProcessNotice(const Value& notice);
  void ProcessBuff(const Value& buff);
  void SortChatList();
  void SendData(Map fields);
  bool IsBlocked(CHAT_TYPE chatType);
  bool CheckOverChat(CHAT_TYPE chatType) const;
  void Block(CHAT_TYPE chatType);

  std::shared_ptr<ZU::WSClientQX> Client() const;
  mutable std::mutex m_LockObject;
  std::shared_ptr<ZU::WSClientQX> m_wsClient;
  bool m_InitGuildChat = false;
  std::string m_StateChannel;
  int32_t m_RetryCount = 0;
  double m_ConnectEndTime = 0;
};

}  // namespace Tarn
