#pragma once
#include "data/Table.h"
#include "framework/Record.h"

namespace Tarn {

struct TarnHeroData;
namespace Datatable {
struct CharData;
struct StageEnemiesInfo;
}  // namespace Datatable

// An enemy before its unit is made: of a stage, or a hero. The orders tell whether the first one
// goes before the second.
struct EnemiesInfo {
  Row<Datatable::StageEnemiesInfo> stageEnemiesInfo;
  Rec<TarnHeroData> heroData;
  Row<Datatable::CharData> charData;

  static bool SortEnemiesInfo(const EnemiesInfo& a, const EnemiesInfo& b);     // protectors first
  static bool SortSubEnemiesInfo(const EnemiesInfo& a, const EnemiesInfo& b);  // of equal ones
  static bool SortHeroIndex(const EnemiesInfo& a, const EnemiesInfo& b);  // places of the formation
};

}  // namespace Tarn
