/*
 * An owned Tarn with its level and experience; names, images and skill level are looked up on each
 * call rather than stored.
 */
#pragma once
#include <cstdint>
#include <string>

#include "records/Rows.h"
#include "records/TarnNetElement.h"

namespace Tarn {

struct TarnTarnData : TarnNetElement {
  ZU_RECORD(TarnTarnData)
  int32_t idTarn = 0;
  int32_t level = 0, exp = 0;

  Row<Datatable::CharData> charData() const;
  int32_t idCharData() const;
  Row<Datatable::TarnExp> tarnExp() const;
  int32_t skillLevel() const;
  std::string name() const;
  std::string faceImage() const;
  std::string prefabName() const;
  bool isLevelUpNotification() const;
  bool isGuildBattleBroken() const;

  // True if a goes before b; neither may be null.
  static bool Sort(const Rec<TarnTarnData>& a, const Rec<TarnTarnData>& b);
};

}  // namespace Tarn
