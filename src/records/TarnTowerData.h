/*
 * A tower with its level and lock state; display data, costs and skill level are looked up on each
 * call.
 */
#pragma once
#include <cstdint>
#include <string>

#include "records/Rows.h"
#include "records/TarnNetElement.h"

namespace Tarn {

struct TarnTowerData : TarnNetElement {
  ZU_RECORD(TarnTowerData)
  int32_t level = 0;

  // Filled by SetKey, and the lookups by tower depend on it.
  int32_t idTower = 0;
  bool isLocked = false;  // not bought yet

  bool SetKey(std::string_view key) override { return ParseKey(idTower, key); }

  Row<Datatable::CharData> charData() const;
  int32_t idCharData() const;
  Row<Datatable::TowerUpCost> towerUpCost() const;
  int32_t skillLevel() const;
  std::string name() const;
  std::string faceImage() const;
  std::string prefabName() const;
  bool isLevelUpNotification() const;
  bool IsCanUnlock() const;

  // True if a goes before b; reads the account store for locked towers.
  static bool Sort(const Rec<TarnTowerData>& a, const Rec<TarnTowerData>& b);
};

}  // namespace Tarn
