#pragma once
#include <cstdint>

#include "records/TarnSubQuestData.h"

namespace Tarn {

// Progress that the client owns: the server only stores it, whole, with "setClientData".
struct TarnClientData : TarnNetElement {
  ZU_RECORD(TarnClientData)
  TarnDictionary<int32_t, Rec<TarnSubQuestData>> subQuestData, dailyQuestData;
  TarnDictionary<int32_t, Rec<TarnNetElement>> areaClearFlags;  // areas whose clear popup was seen
  float fatalSkillPoint = 0;  // carried from one battle to the next
  bool isOpenArena = false, isOpenDuel = false;
  bool isDoneFirst4CoreEvoTracker = false;
  int64_t chatBlockEndTime = 0;
  int32_t chatBlockIndex = 0;
  int64_t guildChatBlockEndTime = 0;
  int32_t guildChatBlockIndex = 0;
  bool arenaPlayedOnce = false;
};

}  // namespace Tarn
