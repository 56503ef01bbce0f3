// Rewards that wait to be shown, and what was withheld of them.
#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "data/items/ItemLookup.h"
#include "data/types/RewardTypeName.h"
#include "data/types/SpecialItemID.h"
#include "records/TarnRewardData.h"

namespace Tarn {

// Types whose rewards may come with a value below 1: MakeClientReward lets them through where it
// refuses others.
bool AccountDataStore::IsIgnoreValueType(std::string_view type) {
  return type == RewardTypeName::PvpHeroPoint || type == RewardTypeName::ArenaPoint ||
         type == RewardTypeName::ArenaGrade || type == RewardTypeName::Inscription ||
         type == RewardTypeName::DuelPoint;
}

// Refuses by returning null; otherwise it writes the id into the caller's own record and hands
// that back, so no copy is made. The reward must not be null.
Rec<TarnRewardData> AccountDataStore::MakeClientReward(Rec<TarnRewardData> reward) const {
  if (!IsIgnoreValueType(reward->type) && reward->value < 1) return nullptr;
  // A non-zero item id found for the type replaces the id that came with the reward, so "gold"
  // with id 0 ends up with id 11.
  if (const int32_t idItem = ItemIdOfRewardType(reward->type))
    reward->id = idItem;
  else if (reward->type == RewardTypeName::Core && reward->id == 0)
    reward->id = SpecialItemID::CoreInventory;
  return reward;
}

namespace {

// By which amounts add up. Experience names a hero, whose id an item may have, too.
int32_t KeyOf(const TarnRewardData& reward) {
  // The minus sign keeps experience for hero 11 under -11, apart from item 11.
  return reward.type == RewardTypeName::HeroExp ? -reward.id : reward.id;
}

// Uses up what was withheld of the reward's item. Tells whether something of the reward is left.
bool Deduct(OrderedMap<int32_t, int32_t>& withheld, const Rec<TarnRewardData>& reward) {
  auto entry = withheld.find(KeyOf(*reward));
  if (!reward->isStackable() || entry == withheld.end() || entry->second < 1) return true;
  const int32_t left = entry->second - reward->value;
  // With 300 withheld, a reward of 200 gets -100 and is dropped, leaving 100 withheld. A following
  // 500 gets 400, and the entry goes.
  reward->value = -left;
  if (left < 1)
    withheld.erase(entry);
  else
    entry.value() = left;
  return reward->value > 0;
}

void AddWithheld(OrderedMap<int32_t, int32_t>& withheld, const Rec<TarnRewardData>& reward) {
  // MakeClientReward has refused the reward, so nothing is withheld and no message appears.
  if (!reward) return;
  withheld[KeyOf(*reward)] += reward->value;
  AccountHooks::ShowMessage(Datatable::GetUIText(UITextEnum::COMMON_RESOURCE_OVERFLOW,
                                                 Datatable::GetItemName(reward->id)));
}

}  // namespace

bool AccountDataStore::ApplyMaxOverReward(const Rec<TarnRewardData>& reward) {
  return Deduct(maxOverRewards, reward);
}

bool AccountDataStore::ApplyLimitOverReward(const Rec<TarnRewardData>& reward) {
  return Deduct(limitOverRewards, reward);
}

void AccountDataStore::AddReward(Rec<TarnRewardData> reward) {
  reward = MakeClientReward(reward);
  // The order matters: the second deduction sees only what the first has left, and isn't made at
  // all if nothing is left. Rewards already in the list aren't revisited, so withheld amounts must
  // be noted before their rewards are added.
  if (!reward || !ApplyMaxOverReward(reward) || !ApplyLimitOverReward(reward)) return;
  rewards.push_back(reward);
  if (reward->isOpenedInMail()) AccountHooks::ShowRewardMessage(reward);
}

void AccountDataStore::AddMaxOverReward(Rec<TarnRewardData> reward) {
  AddWithheld(maxOverRewards, MakeClientReward(reward));
}

void AccountDataStore::AddLimitOverReward(Rec<TarnRewardData> reward) {
  AddWithheld(limitOverRewards, MakeClientReward(reward));
}

void AccountDataStore::ClearReward() {
  rewards.clear();
  // Unused withheld amounts go too, or they would be deducted from the next batch.
  maxOverRewards.clear();
  limitOverRewards.clear();
}

void AccountDataStore::RemoveReward(const Rec<TarnRewardData>& reward) {
  auto found = std::ranges::find(rewards, reward);
  if (found != rewards.end()) rewards.erase(found);
}

Rec<TarnRewardData> AccountDataStore::GetRewardByType(std::string_view rewardTypeName) const {
  // The first match in order of arrival wins, and it is the stored record itself, not a copy.
  for (const auto& reward : rewards)
    if (reward->type == rewardTypeName) return reward;
  return nullptr;
}

// What adds up is copied: several screens ask for the same rewards.
std::vector<Rec<TarnRewardData>> AccountDataStore::GetIntegratedRewardDataList() const {
  std::vector<Rec<TarnRewardData>> list;
  OrderedMap<int32_t, Rec<TarnRewardData>> merged;
  for (const auto& reward : rewards) {
    if (reward->isExceptable()) continue;
    // An inscription is listed even with value 0; an arena point with value 0 is stored but not
    // listed.
    if (reward->type != RewardTypeName::Inscription && reward->value < 1) continue;
    // The map gives an empty handle for a new key, which the last branch fills with a clone. Later
    // rewards add to that clone, which keeps the type of the first: 100 gold and 50 of item 11
    // become "gold 11 150".
    if (!reward->isStackable())
      list.push_back(reward);
    else if (auto& sum = merged[KeyOf(*reward)])
      sum->value += reward->value;
    else
      sum = reward->Clone();
  }
  // Sums follow everything that doesn't stack.
  for (const auto& [id, sum] : merged) list.push_back(sum);
  return list;
}

void AccountDataStore::ShowRewardMsg() const {
  for (const auto& reward : rewards)
    if (reward->value > 0) AccountHooks::ShowRewardMessage(reward);
}

}  // namespace Tarn
