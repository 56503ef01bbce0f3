// The town base and its raids.
#include "account/AccountDataStore.h"
#include "records/TarnBaseData.h"
#include "records/TarnEPBaseRaidData.h"
#include "records/TarnEPData.h"
#include "records/TarnHallData.h"
#include "records/TarnPlantData.h"
#include "records/TarnPlantLogData.h"
#include "records/TarnTarnData.h"
#include "records/TarnTowerData.h"
#include "server/Events.h"
#include "server/TarnHandler.h"

namespace Tarn::TarnHandler {
namespace {

// None, or null, before the revenge begins.
void TakeRevengeTime(const Value& dic, TarnEPBaseRaidData& raid) {
  // A missing or null time leaves the stored one unchanged.
  if (const Value* time = dic.Find("requestRevengeRaidTime"); time && !time->isNull())
    raid.raidStartTime = time->AsInt();
}

// Merges the parts of a base that the message contains and collects a flag for each part that
// reported a change. The listeners thus get one call with the sum, after all parts are in place,
// and not one call per part.
void UpdateBase(const Map& dic, bool isClear) {
  const auto store = AccountDataStore::instance();
  auto flag = BaseDataFlag::None;
  if (store->baseData->UpdateValues(dic, isClear)) flag |= BaseDataFlag::Base;
  auto update = [&](const char* key, auto& element, BaseDataFlag part) {
    if (UpdateTarnNetElement(dic, key, element, isClear)) flag |= part;
  };
  update("hall", *store->hall, BaseDataFlag::Hall);
  update("plant", store->plants, BaseDataFlag::Plant);
  update("tarn", store->tarns, BaseDataFlag::Tarn);
  update("tower", store->towers, BaseDataFlag::Tower);
  // In a partial update this key is ignored; the looting log also has an event of its own.
  if (isClear) update("lootingLog", store->lootingLogs, BaseDataFlag::LootingLog);
  if (auto raid = dic.find("revengeRaid"); raid != dic.end() && !raid->second.isNull()) {
    // Fills the raid in the matching log, if that log is here already. The start time is then
    // written to the base's own record in either case.
    evtRevengeRaid(raid->second);
    // The log of the raid may come later; it is filled from this record then.
    TakeRevengeTime(raid->second, *store->baseData->revengeRaid);
  }
  // Called even when no part changed, with None, and before the account info is updated.
  updateBaseDelegate(flag);
  store->UpdateAccountInfo();
}

void evtBase(const Map& dic) { UpdateBase(dic, true); }
void evtModifyBase(const Map& dic) { UpdateBase(dic, false); }
void evtLootingLog(const Map& dic) {
  AccountDataStore::instance()->lootingLogs.UpdateValues(dic, true);
}
void evtBaseRaidLog(const Map& dic) {
  AccountDataStore::instance()->plantLogs.UpdateValues(dic, true);
}
void evtModifyBaseRaidLog(const Map& dic) {
  AccountDataStore::instance()->plantLogs.UpdateValues(dic, false);
}

}  // namespace

// Reached both as an event of its own and from UpdateBase. The raid is matched by its uid: 17
// touches the log with uid 17 alone, and without a uid or such a log the message is dropped.
void evtRevengeRaid(const Value& value) {
  const Map& dic = value.AsMap();
  auto uid = dic.find("uidBaseRaid");
  if (uid == dic.end()) return;
  const auto log = AccountDataStore::instance()->plantLogs.Get(uid->second.AsInt());
  if (!log) return;
  auto& raid = log->epData->baseRaid;
  // Created with the first message; later ones update the same record, so references to it stay
  // valid.
  if (!raid) raid = Rec<TarnEPBaseRaidData>::New();
  raid->UpdateValues(dic, true);
  // After UpdateValues, so that the time from the message is the last one written.
  TakeRevengeTime(value, *raid);
}

void AddTownEvents(ZU::MessageHandler& handler) {
  handler.Add("evtBase", evtBase);
  handler.Add("evtModifyBase", evtModifyBase);
  handler.Add("evtRevengeRaid", evtRevengeRaid);
  handler.Add("evtLootingLog", evtLootingLog);
  handler.Add("evtBaseRaidLog", evtBaseRaidLog);
  handler.Add("evtModifyBaseRaidLog", evtModifyBaseRaidLog);
}

}  // namespace Tarn::TarnHandler
