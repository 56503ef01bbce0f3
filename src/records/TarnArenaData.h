#pragma once
#include <cstdint>
#include <string>

#include "records/TarnNetElement.h"

namespace Tarn {

struct TarnEPData;

// The present arena match.
struct TarnArenaData : TarnNetElement {
  ZU_RECORD(TarnArenaData)
  int32_t seqRoom = 0;
  int64_t uidUser = 0;  // the opponent
  bool isBot = false;
  Rec<TarnEPData> epData;

  TarnArenaData();
};

// Where a match takes place.
struct TarnArenaHostInfoData : TarnNetElement {
  ZU_RECORD(TarnArenaHostInfoData)
  std::string host, port;
  int32_t seqRoom = 0;
};

// The opponent of the present duel.
struct TarnDuelData : TarnNetElement {
  ZU_RECORD(TarnDuelData)
  Rec<TarnEPData> epData;

  TarnDuelData();
  void UpdateUserData(const Value& dic);
  void UpdateDummyData(int32_t id);
  void CheckHeroBan();  // takes out banned heroes and closes the ranks
};

}  // namespace Tarn
