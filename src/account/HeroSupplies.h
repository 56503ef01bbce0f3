#pragma once
#include <cstdint>
#include <map>
#include <set>
#include <tuple>
#include <utility>

namespace Tarn {

class AccountDataStore;
struct TarnHeroData;

// What the account's cores and equipment could do for its heroes: collected once, for as many
// heroes as there are.
class HeroSupplies {
 public:
  HeroSupplies();  // as the account is now
  explicit HeroSupplies(const AccountDataStore& store);

  bool CanEvolve(const TarnHeroData& hero) const;
  bool CanWearBetter(const TarnHeroData& hero) const;

 private:
  std::set<std::pair<int32_t /*evo*/, int32_t /*character*/>> m_Cores;
  std::map<std::tuple<int32_t /*role*/, int32_t /*slot*/, int32_t /*level*/>, int32_t> m_Tiers;
};

}  // namespace Tarn
