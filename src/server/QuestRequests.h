#pragma once
#include <cstdint>

#include "framework/Record.h"

namespace Tarn {
class QXRequest;
struct TarnClientData;
}  // namespace Tarn

// Quests, achievements, tutorial events, and the progress that the client counts itself.
namespace Tarn::TarnHandler {

Rec<QXRequest> doCompleteMainQuest(int32_t idQuest);
Rec<QXRequest> doRequestSubQuest(int32_t idSubQuest);
Rec<QXRequest> doCompleteSubQuest(int32_t idSubQuest);
Rec<QXRequest> doGiveupSubQuest(int32_t idSubQuest);
Rec<QXRequest> doResetDailyQuest();
Rec<QXRequest> doRequestDailyQuest(int32_t idDailyQuest);
Rec<QXRequest> doCompleteDailyQuest(int32_t idDailyQuest);
Rec<QXRequest> doGiveupDailyQuest(int32_t idDailyQuest);
Rec<QXRequest> doCompleteAchievement(int32_t achievementID, int32_t clearNum);
Rec<QXRequest> doCompleteDungeonMission(int32_t idAchievement, int32_t clearNum);
// These two leave the pending rewards alone.
Rec<QXRequest> doCompleteEvent(int32_t idEvent);
Rec<QXRequest> doClientData(const TarnClientData& clientData);

}  // namespace Tarn::TarnHandler
