/*
 * Describes a job that a hero has been sent on, either gathering or a craft for an NPC: how long
 * it takes, what it is called and what it yields. epType picks the path: the three gathering kinds
 * go to their own tables with idAssign as the row, while NPC leads to the npcCraft methods, where
 * category picks the craft. Other kinds have no name, duration or reward.
 */
#include "records/TarnHeroAssignData.h"

#include "data/SettingData.h"
#include "data/character/CharacterLookup.h"
#include "data/character/EquipmentLookup.h"
#include "data/items/CraftTables.h"
#include "data/types/CraftTypes.h"
#include "data/types/ExplorationTypes.h"
#include "data/types/RewardTypeName.h"
#include "data/world/GatherLookup.h"
#include "data/world/GatherTables.h"
#include "framework/Fields.h"
#include "records/TarnRewardData.h"
#include "server/ServerTime.h"

namespace Tarn {

ZU_FIELDS(TarnHeroAssignData, category, idAssign, epType, time, idNPC, count, level, slotNum)

namespace {

// A kind of gathering has a table of its own; these read what the tables share.
template <class F>
auto GatherValue(const TarnHeroAssignData& job, F read) {
  using Result = decltype(read(*Datatable::dtGather_Herb[0]));
  // Turns a missing row into 0 or an empty string. Result is taken from the herb table's type
  // alone, as decltype reads no row, so the function passed in has to give the same type for all
  // three tables.
  const auto of = [&](auto row) { return row ? read(*row) : Result{}; };
  switch (To<EP_CATEGORY>(job.epType)) {
    case EP_CATEGORY::GATHER_HERB:
      return of(Datatable::dtGather_Herb[job.idAssign]);
    case EP_CATEGORY::GATHER_VEIN:
      return of(Datatable::dtGather_Vein[job.idAssign]);
    case EP_CATEGORY::GATHER_TREE:
      return of(Datatable::dtGather_Tree[job.idAssign]);
    default:
      return Result{};
  }
}

bool IsMix(int32_t category) {
  // This is a range test, so a craft kind inserted between these two in the enum would count as a
  // mix.
  return category >= ToInt(CRAFT_TYPE::BREWING) && category <= ToInt(CRAFT_TYPE::ALCHEMY_MIX);
}

Rewards OneReward(const char* type, int32_t id, int32_t value) {
  return {Rec<TarnRewardData>::New(type, id, value)};
}

}  // namespace

// The very moment of completion counts as complete; from then on remainTime is 0 or negative.
bool TarnHeroAssignData::isComplete() const { return TarnHandler::serverTime() >= completeTime(); }
int64_t TarnHeroAssignData::remainTime() const {
  return completeTime() - TarnHandler::serverTime();
}

bool TarnHeroAssignData::isGatherItem() const {
  return epType == EP_CATEGORY::GATHER_HERB || epType == EP_CATEGORY::GATHER_VEIN ||
         epType == EP_CATEGORY::GATHER_TREE;
}

int32_t TarnHeroAssignData::gatherCostTime() const {
  if (epType == EP_CATEGORY::NPC) return npcCraftCostTime();
  return GatherValue(*this, [](auto& row) { return row.Time; });
}

float TarnHeroAssignData::instantCostFactor() const {
  // category is looked at only for NPC jobs, which is why epType is tested first; other jobs use
  // the common setting.
  return epType == EP_CATEGORY::NPC && category == CRAFT_TYPE::INSCRIPTION
             ? Datatable::settingData->InstantCompleteCostOnInscription
             : Datatable::settingData->InstantCompleteCostOnAssign;
}

std::string TarnHeroAssignData::name() const {
  switch (To<EP_CATEGORY>(epType)) {
    case EP_CATEGORY::GATHER_HERB:
      return Datatable::GetGatherHerbName(idAssign);
    case EP_CATEGORY::GATHER_VEIN:
      return Datatable::GetGatherVeinName(idAssign);
    case EP_CATEGORY::GATHER_TREE:
      return Datatable::GetGatherTreeName(idAssign);
    case EP_CATEGORY::NPC:
      return npcCraftName();
    default:
      return {};
  }
}

std::string TarnHeroAssignData::faceImage() const {
  if (epType == EP_CATEGORY::NPC) return npcCraftFaceImage();
  return GatherValue(*this, [](auto& row) { return row.ImageRes; });
}

int32_t TarnHeroAssignData::grade() const {
  // NPC crafts have no grade and get 0 from the default case.
  return GatherValue(*this, [](auto& row) { return row.Grade; });
}

int32_t TarnHeroAssignData::gatherGainXP() const {
  if (epType == EP_CATEGORY::NPC) return npcCraftGainXP();
  return GatherValue(*this, [](auto& row) { return row.HeroXP; });
}

Rewards TarnHeroAssignData::rewards() const {
  switch (To<EP_CATEGORY>(epType)) {
    case EP_CATEGORY::GATHER_HERB:
      return Datatable::GetGatherHerbRewards(idAssign);
    case EP_CATEGORY::GATHER_VEIN:
      return Datatable::GetGatherVeinRewards(idAssign);
    case EP_CATEGORY::GATHER_TREE:
      return Datatable::GetGatherTreeRewards(idAssign);
    case EP_CATEGORY::NPC:
      return npcCraftRewards();
    default:
      return {};
  }
}

// ----- crafts for NPCs; several at once take and give as many times as much -----

int32_t TarnHeroAssignData::npcCraftCostTime() const {
  if (IsMix(category)) {
    auto row = Datatable::dtCraftMix[idAssign];
    // The row's time is for one piece: 60 with a count of 3 makes 180.
    return row ? row->Time * count : 0;
  }
  if (category == CRAFT_TYPE::ALCHEMY_EXTRACT) {
    auto row = Datatable::dtCraftExtract[idAssign];
    return row ? row->Time * count : 0;
  }
  // An inscription ignores count; its slot and level go into the lookup instead.
  if (category == CRAFT_TYPE::INSCRIPTION)
    return Datatable::GetNPCInscriptionCostTime(idAssign, slotNum, level);
  return 0;
}

static bool IsCraft(int32_t category) {
  return IsMix(category) || category == CRAFT_TYPE::ALCHEMY_EXTRACT ||
         category == CRAFT_TYPE::INSCRIPTION;
}

std::string TarnHeroAssignData::npcCraftName() const {
  // The job goes by the title of the NPC, not by the name of what is crafted.
  return IsCraft(category) ? Datatable::GetTitleName(idNPC) : "";
}

std::string TarnHeroAssignData::npcCraftFaceImage() const {
  return IsCraft(category) ? Datatable::GetNPCFaceImage(idNPC) : "";
}

int32_t TarnHeroAssignData::npcCraftGainXP() const {
  if (IsMix(category)) {
    auto row = Datatable::dtCraftMix[idAssign];
    return row ? row->HeroXP * count : 0;
  }
  // An inscription ends up without a row here and so brings no XP.
  auto row =
      category == CRAFT_TYPE::ALCHEMY_EXTRACT ? Datatable::dtCraftExtract[idAssign] : nullptr;
  return row ? row->HeroXP * count : 0;
}

Rewards TarnHeroAssignData::npcCraftRewards() const {
  // The reward names the inscription by its id with a value of 0, since count plays no part.
  if (category == CRAFT_TYPE::INSCRIPTION)
    return OneReward(RewardTypeName::Inscription, idAssign, 0);
  if (IsMix(category)) {
    auto row = Datatable::dtCraftMix[idAssign];
    // count becomes the value of a single reward, so a mix made 3 times gives one entry of 3, not
    // three entries; a missing row gives an empty list.
    return row ? OneReward(RewardTypeName::Item, row->TargetItemID, count) : Rewards();
  }
  auto row =
      category == CRAFT_TYPE::ALCHEMY_EXTRACT ? Datatable::dtCraftExtract[idAssign] : nullptr;
  return row ? OneReward(RewardTypeName::Item, row->SourceItemID, count) : Rewards();
}

}  // namespace Tarn
