/*
 * Offers the server's quest, achievement and event commands as plain functions. Except for
 * doClientData, they pass a command name and any parameters to Send and hand back the request, on
 * which the caller sets actions or waits. Nothing is checked here, so ids and counts go out as
 * given.
 */
#include "server/QuestRequests.h"

#include "records/TarnClientData.h"
#include "server/Send.h"

namespace Tarn::TarnHandler {

Rec<QXRequest> doCompleteMainQuest(int32_t idQuest) {
  return Send("completeMainQuest", {{"idQuest", idQuest}});
}
Rec<QXRequest> doRequestSubQuest(int32_t idSubQuest) {
  return Send("requestSubQuest", {{"idSubQuest", idSubQuest}});
}
Rec<QXRequest> doCompleteSubQuest(int32_t idSubQuest) {
  return Send("completeSubQuest", {{"idSubQuest", idSubQuest}});
}
Rec<QXRequest> doGiveupSubQuest(int32_t idSubQuest) {
  return Send("giveupSubQuest", {{"idSubQuest", idSubQuest}});
}
Rec<QXRequest> doResetDailyQuest() { return Send("resetDailyQuest"); }
Rec<QXRequest> doRequestDailyQuest(int32_t idDailyQuest) {
  return Send("requestDailyQuest", {{"idDailyQuest", idDailyQuest}});
}
Rec<QXRequest> doCompleteDailyQuest(int32_t idDailyQuest) {
  return Send("completeDailyQuest", {{"idDailyQuest", idDailyQuest}});
}
Rec<QXRequest> doGiveupDailyQuest(int32_t idDailyQuest) {
  return Send("giveupDailyQuest", {{"idDailyQuest", idDailyQuest}});
}
Rec<QXRequest> doCompleteAchievement(int32_t achievementID, int32_t clearNum) {
  return Send("completeAchievement", {{"idAchievement", achievementID}, {"clearNum", clearNum}});
}
// The server's names differ from the parameters here: the id goes out as idMission and clearNum as
// level.
Rec<QXRequest> doCompleteDungeonMission(int32_t idAchievement, int32_t clearNum) {
  return Send("completeMission", {{"idMission", idAchievement}, {"level", clearNum}});
}
Rec<QXRequest> doCompleteEvent(int32_t idEvent) {
  return Send("completeEvent", {{"idEvent", idEvent}}, {.isClearReward = false});
}
// The data brings its own text form, so the packet is joined from the header and that text instead
// of a parameter list.
Rec<QXRequest> doClientData(const TarnClientData& clientData) {
  return Request(
      GetPacketString(GetUserHeaderString("req", "setClientData"), clientData.ToString()));
}

}  // namespace Tarn::TarnHandler
