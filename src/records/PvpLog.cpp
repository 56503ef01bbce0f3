/*
 * Keeps the hero PvP battle logs and the state of the revenges fought from them. A merge ends with
 * updateDelegate, after which CheckRevengeNoti can be asked again. StartRevenge and ResultRevenge
 * change an entry's own counters, and UpdateEpData copies them to its card, so the two agree only
 * if it runs after each change.
 */
#include "records/PvpLog.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/SettingData.h"
#include "framework/Fields.h"
#include "records/DeviceSaveManager.h"
#include "records/TarnEPData.h"

namespace Tarn {

ZU_FIELDS(PvpUserLog, _id, uidUser, userNick, userGrade, userHero, enemyNick, enemyGrade, enemyHero,
          pvpResult, point, start, retry, clear, calcFlag, time)
ZU_FIELDS(PvpLog, battleLog, defenseLog)

PvpUserLog::PvpUserLog() : epData(Rec<TarnEPData>::New(EP_CATEGORY::PVP_HERO_REVENGE)) {}

bool PvpLog::UpdateValues(const Value& value, bool isClear) {
  const bool isSet = TarnNetElement::UpdateValues(value, isClear);
  // Called even when the merge reports false.
  updateDelegate();
  return isSet;
}

void PvpUserLog::StartRevenge() {
  // Three starts leave start at 1 and retry at 2.
  if (start == 0)
    start = 1;
  else
    ++retry;
  UpdateEpData();
}

void PvpUserLog::ResultRevenge(bool isWin) {
  // A lost revenge changes nothing; its start has been counted already.
  if (!isWin) return;
  clear = 1;
  UpdateEpData();
}

void PvpUserLog::UpdateEpData() {
  epData->start = start == 1;
  epData->retry = retry;
  epData->clear = clear == 1;
}

bool PvpLog::Sort(const Rec<PvpUserLog>& a, const Rec<PvpUserLog>& b) { return a->time > b->time; }

void PvpLog::InitData() {
  std::ranges::stable_sort(battleLog.items(), Sort);
  std::ranges::stable_sort(defenseLog.items(), Sort);
}

int64_t PvpLog::NewestDefenseTime() const {
  int64_t newest = 0;
  // Looks at the whole log, because the order is newest first only after InitData. An empty log
  // gives 0.
  for (const auto& log : defenseLog) newest = std::max(newest, log->time);
  return newest;
}

std::string PvpUserLog::GetUserNickname() const { return Util::CheckNicknameEmpty(userNick); }
std::string PvpUserLog::GetEnemyNickname() const { return Util::CheckNicknameEmpty(enemyNick); }

bool PvpLog::CheckRevengeNoti() const {
  return !defenseLog.empty() &&
         AccountDataStore::instance()->IsExistArea(Datatable::settingData->PvpRevengeEnableArea) &&
         DeviceSaveManager::Inst()->LoadPvpRevengeNotiTimeStamp() < NewestDefenseTime();
}

void PvpLog::SaveRevengeNotiTime() const {
  // An empty log must not replace the stored time with 0.
  if (!defenseLog.empty())
    DeviceSaveManager::Inst()->SavePvpRevengeNotiTimeStamp(std::to_string(NewestDefenseTime()));
}

}  // namespace Tarn
