#pragma once
#include <cstdint>

#include "engine/Delegate.h"
#include "framework/Record.h"
#include "records/Rows.h"

namespace Tarn {

template <class K, class V>
class TarnDictionary;
struct TarnCoreData;
struct TarnHeroData;
struct TarnTarnData;

// How strong somebody is, as one number. The stat model sets these; until then everybody has 0.
namespace Util {

using ResearchSkills = TarnDictionary<int32_t, int32_t>;
using Cores = TarnDictionary<int32_t, Rec<TarnCoreData>>;

// Another player's hero, with that player's cores and research.
inline Func<double, const TarnHeroData&, const Cores&, const ResearchSkills&> GetHeroCombatPoint;
inline Func<int64_t, const TarnTarnData&, const ResearchSkills&> GetTarnCombatPoint;
inline Func<int64_t, const TarnCoreData&> GetCoreCombatPoint;
inline Func<int64_t, Row<Datatable::StageData>, int32_t /*difficulty*/> GetStageCombatPoint;

}  // namespace Util
}  // namespace Tarn
