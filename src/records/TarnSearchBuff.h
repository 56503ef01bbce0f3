#pragma once
#include <cstdint>

#include "records/Rows.h"
#include "records/TarnNetElement.h"

namespace Tarn {

// An elixir or scroll in use.
struct TarnSearchBuff : TarnNetElement {
  ZU_RECORD(TarnSearchBuff)
  int32_t idItem = 0;
  int32_t itemLevel = 0;
  int32_t type = 0;   // SB_ELIXIR_TYPE or SB_SCROLL_TYPE
  int32_t count = 0;  // searches left
  float value = 0;

  int32_t statType = 0, stat = 0;  // what it changes in battle

  Row<Datatable::ItemBase> itemBase() const;
  Row<Datatable::SearchBuff> searchBuff() const;
  void InitStatData();
  void OnNew() override { InitStatData(); }
  void OnUpdate() override { InitStatData(); }  // the slot may hold another item now
};

}  // namespace Tarn
