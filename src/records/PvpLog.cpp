#include "records/PvpLog.h"

#include "framework/Fields.h"
#include "records/TarnEPData.h"

namespace Tarn {

ZU_FIELDS(PvpUserLog, _id, uidUser, userNick, userGrade, userHero, enemyNick, enemyGrade, enemyHero,
          pvpResult, point, start, retry, clear, calcFlag, time)
ZU_FIELDS(PvpLog, battleLog, defenseLog)

PvpUserLog::PvpUserLog() : epData(Rec<TarnEPData>::New(EP_CATEGORY::PVP_HERO_REVENGE)) {}

bool PvpLog::UpdateValues(const Value& value, bool isClear) {
  const bool isSet = TarnNetElement::UpdateValues(value, isClear);
  updateDelegate();
  return isSet;
}

}  // namespace Tarn
