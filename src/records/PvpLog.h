#pragma once
#include <cstdint>
#include <string>

#include "records/TarnList.h"
#include "records/UserHero.h"

namespace Tarn {

struct TarnEPData;

// One battle of hero PvP. The "user" side attacked, the "enemy" side defended.
struct PvpUserLog : TarnNetElement {
  ZU_RECORD(PvpUserLog)
  int64_t _id = 0;
  int64_t uidUser = 0;
  std::string userNick;
  int32_t userGrade = 0;
  OrderedMap<int32_t, Rec<UserHero>> userHero;  // by hero id
  std::string enemyNick;
  int32_t enemyGrade = 0;
  OrderedMap<int32_t, Rec<UserHero>> enemyHero;
  int32_t pvpResult = 0;  // 1: the attacker won
  int32_t point = 0;
  int32_t start = 0;  // 1 once a revenge has been started
  int32_t retry = 0;  // further starts
  int32_t clear = 0;  // 1 once a revenge was won
  bool calcFlag = false;
  int64_t time = 0;

  Rec<TarnEPData> epData;  // the card through which the revenge is fought

  PvpUserLog();
  std::string GetUserNickname() const;
  std::string GetEnemyNickname() const;
  void StartRevenge();
  void ResultRevenge(bool isWin);
  void UpdateEpData();
};

struct PvpLog : TarnNetElement {
  ZU_RECORD(PvpLog)
  TarnList<Rec<PvpUserLog>> battleLog, defenseLog;

  Event<> updateDelegate;  // after each merge: the revenge notice may have changed

  bool UpdateValues(const Value& value, bool isClear) override;
  void InitData();  // newest first
  static bool Sort(const Rec<PvpUserLog>& a, const Rec<PvpUserLog>& b);

  // The notice is on while the defence log holds a newer battle than when it was last looked at.
  bool CheckRevengeNoti() const;
  void SaveRevengeNotiTime() const;

 private:
  int64_t NewestDefenseTime() const;
};

}  // namespace Tarn
