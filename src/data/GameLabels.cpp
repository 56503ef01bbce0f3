/*
 * Turns plain numbers and enum values into the labels, colours and grades that screens show. Most
 * wording comes from the loaded UI texts and the limits from settingData, so static data must be
 * loaded first. Colours come from the palette of the GlobalDataStore, and the code that needs one
 * copes without it.
 */
#include "data/GameLabels.h"

#include <algorithm>
#include <stdexcept>

#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/PvpTables.h"
#include "data/items/ItemTables.h"
#include "data/types/GuildTypes.h"
#include "data/types/SpecialItemID.h"
#include "engine/Text.h"
#include "framework/GlobalDataStore.h"

namespace Tarn::Util {

using Datatable::settingData;
using ZU::Util::StringFormat;

std::string ColoredText(ColorType color, const std::string& text) {
  auto palette = GlobalDataStore::Inst();
  if (!palette) return text;
  return StringFormat("<color=#{0}>{1}</color>", palette->GetGameColorString(color), text);
}

// Entry i is the lowest rank of frame i + 1. The entries must ascend, because GetRankFrame
// searches them from the top.
static constexpr int32_t kFirstRanks[] = {0, 3, 6, 10, 15, 21};  // of the frames

// Steps down from frame 6 until the rank reaches the frame's first rank: 12 is below 21 and 15 but
// not below 10, so it gets frame 4. Ranks below 0 end at frame 1.
int32_t GetRankFrame(int32_t rank) {
  int32_t frame = 6;
  while (frame > 1 && rank < kFirstRanks[frame - 1]) --frame;
  return frame;
}

int32_t GetRankValue(int32_t rank) {
  const int32_t frame = GetRankFrame(rank);
  // Frame 1 starts at rank 0 and shows the rank itself, while the others count from 1: rank 2
  // gives 2, rank 3 gives 3 - 3 + 1 = 1 and rank 12 gives 12 - 10 + 1 = 3.
  return frame == 1 ? rank : rank - kFirstRanks[frame - 1] + 1;
}

ColorType GetRankColor(int32_t place) {
  switch (place) {
    case 1:
      return ColorType::Gold;
    case 2:
      return ColorType::Rank1;
    case 3:
      return ColorType::BaseExp;
    default:
      return ColorType::Highlight;
  }
}

std::string GetRankFormat(int32_t place) {
  if (place < 1) return Datatable::GetUIText(UITextEnum::COMMON_RANKING_FORMAT, "-");
  return Datatable::GetUIText(UITextEnum::COMMON_RANKING_FORMAT, place);
}

std::string GetRarityString(Rarities rarity) {
  switch (rarity) {
    case Rarities::Rare:
      return "R";
    case Rarities::SRare:
      return "SR";
    case Rarities::SSRare:
      return "SSR";
    case Rarities::SSRarePlus:
      return "SSR+";
    case Rarities::None:
      break;
  }
  throw std::runtime_error("Rarity가 유효하지 않습니다.");
}

void SetCommonLevel(Engine::Text& text, int32_t level, int32_t size) {
  text.SetText(size < 0 ? Datatable::GetUIText(UITextEnum::COMMON_LEVEL_NOSIZE, level)
                        : Datatable::GetUIText(UITextEnum::COMMON_LEVEL, level, size));
}

void SetCommonLevelName(Engine::Text& text, int32_t level, int32_t limitBreak,
                        const std::string& name, int32_t size) {
  if (limitBreak < 1)
    return text.SetText(Datatable::GetUIText(UITextEnum::COMMON_LEVEL_NAME, level, size, name));
  auto palette = GlobalDataStore::Inst();
  // The limit break text takes a colour as an argument, so a fixed one is passed when there is no
  // palette.
  const std::string color = palette ? palette->GetGameColorString(ColorType::Soul) : "FFFFFFFF";
  text.SetText(Datatable::GetUIText(UITextEnum::COMMON_LEVEL_NAME_LIMITBREAK, level, size, name,
                                    color, limitBreak));
}

std::string ConvertToPriceMark(int64_t number) { return StringFormat("{0:N0}", number); }

// Relies on the order of CHILD_STAT: a stat inserted between the two ends of a range takes that
// range's colour.
ColorType GetStatColorType(CHILD_STAT childStat) {
  if (childStat >= CHILD_STAT::PHYSICAL && childStat <= CHILD_STAT::PHYSICAL_CRITICAL_CHANCE)
    return ColorType::Physical;
  if (childStat >= CHILD_STAT::MAGICAL && childStat <= CHILD_STAT::MAGICAL_CRITICAL_CHANCE)
    return ColorType::Magical;
  return ColorType::Normal;
}

// Takes the highest grade whose AccumPoint is reached, without relying on the order of the rows.
// If grades 1, 2 and 3 began at 0, 100 and 300 points, 150 points would give 2.
int32_t GetPvpGradeByPoint(int32_t point) {
  int32_t grade = 1;
  for (const auto& [id, row] : Datatable::dtPvpGrade)
    if (point >= row->AccumPoint) grade = std::max(grade, id);
  return grade;
}

std::string GetCoreEnchantString(int32_t enchant) {
  if (enchant == 0) return "";
  // From the maximum level upwards the number gives way to a coloured text.
  if (enchant < settingData->CoreMaxEnchantLevel) return StringFormat("+ {0}", enchant);
  return ColoredText(ColorType::Complete, Datatable::GetUIText(UITextEnum::COMMON_MAX));
}

std::string GetGuildResourceUnit(int32_t point) { return StringFormat("{0:N0} K", point); }

// The division drops the rest: 99,999 is shown in full, 100,000 as "100 K" and 123,999 as "123 K".
std::string ConvertGuildUnitString(int32_t value) {
  return value > 99999 ? GetGuildResourceUnit(value / 1000) : ConvertToPriceMark(value);
}

std::string GetGuildAuthorityString(int32_t authority) {
  switch (static_cast<GuildAuthority>(authority)) {
    case GuildAuthority::Master:
      return Datatable::GetUIText(UITextEnum::GUILD_AUTHORITY_MASTER);
    case GuildAuthority::SubMaster:
      return Datatable::GetUIText(UITextEnum::GUILD_AUTHORITY_SUB_MASTER);
    case GuildAuthority::Elder:
      return Datatable::GetUIText(UITextEnum::GUILD_AUTHORITY_ELDER);
    case GuildAuthority::Normal:
      break;
  }
  // Numbers outside the enum are shown as normal members too, whereas GetJoinMethodString gives an
  // empty string for them.
  return Datatable::GetUIText(UITextEnum::GUILD_AUTHORITY_NORMAL);
}

std::string GetJoinMethodString(int32_t method) {
  switch (static_cast<GuildJoinMehod>(method)) {
    case GuildJoinMehod::Public:
      return Datatable::GetUIText(UITextEnum::GUILD_JOIN_METHOD_PUBLIC);
    case GuildJoinMehod::Approval:
      return Datatable::GetUIText(UITextEnum::GUILD_JOIN_METHOD_APPROVAL);
    case GuildJoinMehod::Private:
      return Datatable::GetUIText(UITextEnum::GUILD_JOIN_METHOD_PRIVATE);
    default:
      return "";
  }
}

// Gold, cash and ether are judged by their amount. Other items are judged by their tier, whatever
// the value, and an item without a row never qualifies.
bool GetIsHighQualityReward(int32_t idItem, int32_t value) {
  switch (idItem) {
    case SpecialItemID::Gold:
      return value >= settingData->HqRewardOfGold;
    case SpecialItemID::Cash:
      return value >= settingData->HqRewardOfCash;
    case SpecialItemID::Ether:
      return value >= settingData->HqRewardOfEther;
    default:
      break;
  }
  auto item = Datatable::dtItemBase[idItem];
  return item && item->Tier >= settingData->HqRewardOfItemGrade;
}

}  // namespace Tarn::Util
