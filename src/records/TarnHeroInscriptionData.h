#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "records/TarnDictionary.h"

namespace Tarn {

struct TarnHeroInscriptionData : TarnNetElement {
  ZU_RECORD(TarnHeroInscriptionData)
  int32_t idInscription = 0;
  int32_t level = 0;
  int32_t enchant = 0;
  int32_t mileage = 0;
  TarnDictionary<int32_t, int32_t> option;  // sub stats: an inscription row to the rolled value

  std::optional<std::string> mainStatString() const;  // none without the inscription's row
  std::string subStatString() const;                  // a line for each
  std::string iconName() const;                       // the texture; empty without a row
};

}  // namespace Tarn
