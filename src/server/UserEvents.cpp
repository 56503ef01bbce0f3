// The account: complete states, partial updates, rewards and mail.
#include "account/AccountDataStore.h"
#include "records/AccountRecords.h"
#include "records/RaceBattleSeason.h"
#include "records/TarnAreaData.h"
#include "records/TarnClientData.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"
#include "records/TarnNPCData.h"
#include "records/TarnPlantLogData.h"
#include "records/TarnPostData.h"
#include "records/TarnRaceBattleChestData.h"
#include "records/TarnRewardData.h"
#include "records/TarnSearchBuff.h"
#include "records/TarnStageLogData.h"
#include "records/TarnUserData.h"
#include "server/ClientHooks.h"
#include "server/Events.h"
#include "server/TarnHandler.h"

namespace Tarn::TarnHandler {
namespace {

// Applies one message to the account. Both complete states and partial updates come through here
// and differ only in isClear, which is handed on to each reader. The parts that report a change
// are gathered in one flag, so the delegate runs once, after the last part has been read, and a
// listener never sees half of a message.
void UpdateUser(const Map& dic, bool isClear) {
  const auto store = AccountDataStore::instance();
  auto flag = UserDataFlag::None;
  // The user's own fields are read from the message itself, while the parts below are looked up
  // under a key of their own.
  if (store->user->UpdateValues(dic, isClear)) flag |= UserDataFlag::User;

  // The element is a template parameter, so lists and single records go through the same call. A
  // part for which UpdateTarnNetElement returns false leaves the flag as it was.
  auto update = [&](const char* key, auto& element, UserDataFlag part) {
    if (UpdateTarnNetElement(dic, key, element, isClear)) flag |= part;
  };
  update("item", store->items, UserDataFlag::Item);
  update("hero", store->heroes, UserDataFlag::Hero);
  update("area", store->areas, UserDataFlag::Area);
  update("mainQuest", store->mainQuests, UserDataFlag::MainQuest);
  update("mainQuestLog", store->mainQuestLogs, UserDataFlag::MainQuestLog);
  update("subQuestLog", store->subQuestLogs, UserDataFlag::SubQuestLog);
  update("subQuest", store->subQuests, UserDataFlag::SubQuest);
  update("eventLog", store->eventLogs, UserDataFlag::EventLog);
  update("stageLog", store->stageLogs, UserDataFlag::StageLog);
  update("treasureChest", *store->treasureChest, UserDataFlag::TreasureChest);
  update("goodsLog", store->goodsLogs, UserDataFlag::PurchaseGoods);
  update("clientData", *store->clientData, UserDataFlag::ClientData);
  update("researchSkill", store->researchSkill, UserDataFlag::ResearchSkill);
  update("achievementLog", store->achievement, UserDataFlag::AchievementLog);
  update("dungeonMission", store->dungeonMission, UserDataFlag::DungeonMission);
  // Both storages raise BaseStorage, so a listener can't tell from the flag which of the two has
  // changed.
  update("tarnStorage", store->tarnStorage, UserDataFlag::BaseStorage);
  update("resourceStorage", store->resourceStorage, UserDataFlag::BaseStorage);
  update("searchBuff", store->searchBuff, UserDataFlag::SearchBuff);
  update("core", *store->core, UserDataFlag::Core);
  update("npc", store->npc, UserDataFlag::Npc);
  update("gather", store->gather, UserDataFlag::Gather);
  update("raceBattleChest", store->raceBattleChest, UserDataFlag::RaceBattleChest);
  update("dailyQuest", store->dailyQuest, UserDataFlag::DailyQuest);
  update("raceBattleSeason", *store->raceBattleSeason, UserDataFlag::RaceBattleSeason);
  // Called even when no part has reported a change, so a listener has to cope with None.
  updateUserDelegate(flag);
  store->UpdateAccountInfo();
}

void evtUser(const Map& dic) { UpdateUser(dic, true); }
void evtModifyUser(const Map& dic) { UpdateUser(dic, false); }

void evtPostCount(int64_t count) {
  // The count arrives with 64 bits and is kept with 32. Only the number changes here; the mail
  // itself comes with evtPostList.
  AccountDataStore::instance()->user->postCount = static_cast<int32_t>(count);
  updateUserDelegate(UserDataFlag::User);
}
void evtCheckRefillGold(const Map& dic) {
  // Reads straight into the user's record without going through UpdateUser, so no flag is raised
  // and no delegate called from here.
  ZU::Util::GetFields(*AccountDataStore::instance()->user, dic);
}

// ----- rewards -----

Rec<TarnRewardData> RewardOf(const Value& dic) {
  // A new record for each call, so two rewards of one list never share an object.
  auto reward = Rec<TarnRewardData>::New();
  reward->UpdateValues(dic, true);
  return reward;
}
void evtRewards(const List& list) {
  // The rewards reach the store one by one in the order of the list; an empty list adds nothing.
  for (const Value& dic : list) AccountDataStore::instance()->AddReward(RewardOf(dic));
}
// Carries a single reward as a map, where evtRewards carries a list of them.
void evtMaxOverReward(const Map& dic) {
  AccountDataStore::instance()->AddMaxOverReward(RewardOf(dic));
}
void evtLimitOverReward(const Map& dic) {
  AccountDataStore::instance()->AddLimitOverReward(RewardOf(dic));
}

// ----- mail, attendance, results, notices -----

void evtPostList(const Map& dic) { AccountDataStore::instance()->posts.UpdateValues(dic, true); }
void evtAttendCheck(const Map& dic) {
  AccountDataStore::instance()->attendCheck->UpdateValues(dic, true);
}
void evtInscriptionEnchant(bool isSuccess) { onInscriptionEnchantEndDelegate(isSuccess); }
void evtCoreEnchant(const List& list) {
  std::vector<TarnCoreEnchantResult> results;
  // emplace_back gives a reference to the new element, which is filled in place. The reference
  // isn't used after the next one is added, when the vector may move its elements.
  for (const Value& dic : list) ZU::Util::GetFields(results.emplace_back(), dic);
  // The results are local and end with this function, so a listener has to copy what it wants to
  // keep.
  onCoreEnchantEndDelegate(results);
}
void evtNoticeEvent(const List& list) { ClientHooks::ShowNotices(list); }
void evtBuffEvent(const List& list) {
  for (const Value& buff : list) AccountDataStore::instance()->GenerateBuffEvent(buff);
}
void evtExtraBossResetTime(int64_t time) {
  // Stored before the delegate runs: the delegate carries no argument, so the new time has to be
  // in the store by then.
  AccountDataStore::instance()->extraBossResetSvrTime = time;
  extraBossResetTimeDelegate();
}

}  // namespace

// The functions above have internal linkage, so this is how other files get them into a handler.
// Each string is the name of a message and has to match the sender's exactly.
void AddUserEvents(ZU::MessageHandler& handler) {
  handler.Add("evtUser", evtUser);
  handler.Add("evtModifyUser", evtModifyUser);
  handler.Add("evtPostCount", evtPostCount);
  handler.Add("evtCheckRefillGold", evtCheckRefillGold);
  handler.Add("evtRewards", evtRewards);
  handler.Add("evtMaxOverReward", evtMaxOverReward);
  handler.Add("evtLimitOverReward", evtLimitOverReward);
  handler.Add("evtPostList", evtPostList);
  handler.Add("evtAttendCheck", evtAttendCheck);
  handler.Add("evtInscriptionEnchant", evtInscriptionEnchant);
  handler.Add("evtCoreEnchant", evtCoreEnchant);
  handler.Add("evtNoticeEvent", evtNoticeEvent);
  handler.Add("evtBuffEvent", evtBuffEvent);
  handler.Add("evtExtraBossResetTime", evtExtraBossResetTime);
}

}  // namespace Tarn::TarnHandler
