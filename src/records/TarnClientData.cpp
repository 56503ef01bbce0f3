/*
 * Gives the framework the field names of the client's progress record, in one list.
 */
#include "records/TarnClientData.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnClientData, subQuestData, dailyQuestData, areaClearFlags, fatalSkillPoint,
          isOpenArena, isOpenDuel, isDoneFirst4CoreEvoTracker, chatBlockEndTime, chatBlockIndex,
          guildChatBlockEndTime, guildChatBlockIndex, arenaPlayedOnce)

}  // namespace Tarn
