/*
 * Turns raw game numbers into what a screen shows: a rank into a frame and its marks, points into
 * a grade, enum numbers into texts, a reward into a yes or no. Nothing is stored between calls.
 * The rank limits are fixed here, while other thresholds and most wording come from the data
 * tables.
 */
#include "framework/GameLabels.h"

#include <algorithm>

#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/PvpTables.h"
#include "data/items/ItemTables.h"
#include "data/types/GuildTypes.h"
#include "data/types/SpecialItemID.h"
#include "framework/GlobalDataStore.h"

namespace Tarn::Util {

using Datatable::settingData;
using ZU::Util::StringFormat;

// Entry i is the lowest rank of frame i + 1.
static constexpr int32_t kFirstRanks[] = {0, 3, 6, 10, 15, 21};  // of the frames

int32_t GetRankFrame(int32_t rank) {
  // Searches from the top frame down. Rank 12 is below 21 and 15 but not below 10, so it gets
  // frame 4. A negative rank ends at frame 1.
  int32_t frame = 6;
  while (frame > 1 && rank < kFirstRanks[frame - 1]) --frame;
  return frame;
}

int32_t GetRankValue(int32_t rank) {
  const int32_t frame = GetRankFrame(rank);
  // Marks start at 1 in each frame but the first, where rank 0 has none: rank 12 gives 12 - 10 + 1
  // = 3. Frame 6 has no upper end, so rank 25 gives 5.
  return frame == 1 ? rank : rank - kFirstRanks[frame - 1] + 1;
}

int32_t GetPvpGradeByPoint(int32_t point) {
  int32_t grade = 1;
  // Looks at all rows and keeps the highest id reached, so the order of the table doesn't matter.
  for (const auto& [id, row] : Datatable::dtPvpGrade)
    if (point >= row->AccumPoint) grade = std::max(grade, id);
  return grade;
}

std::string GetCoreEnchantString(int32_t enchant) {
  if (enchant == 0) return "";
  if (enchant < settingData->CoreMaxEnchantLevel) return StringFormat("+ {0}", enchant);
  const std::string text = Datatable::GetUIText(UITextEnum::COMMON_MAX);
  auto palette = GlobalDataStore::Inst();
  // Without the data store the text is still shown, just without its colour.
  if (!palette) return text;
  return StringFormat("<color=#{0}>{1}</color>", palette->GetGameColorString(ColorType::Complete),
                      text);
}

std::string GetGuildResourceUnit(int32_t point) { return StringFormat("{0} K", point); }

std::string GetGuildAuthorityString(int32_t authority) {
  switch (static_cast<GuildAuthority>(authority)) {
    case GuildAuthority::Master:
      return Datatable::GetUIText(UITextEnum::GUILD_AUTHORITY_MASTER);
    case GuildAuthority::SubMaster:
      return Datatable::GetUIText(UITextEnum::GUILD_AUTHORITY_SUB_MASTER);
    case GuildAuthority::Elder:
      return Datatable::GetUIText(UITextEnum::GUILD_AUTHORITY_ELDER);
    // Unknown numbers count as normal members, whereas an unknown join method gives an empty text.
    default:
      return Datatable::GetUIText(UITextEnum::GUILD_AUTHORITY_NORMAL);
  }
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
  // Other items are judged by tier alone; the amount plays no part.
  auto item = Datatable::dtItemBase[idItem];
  return item && item->Tier >= settingData->HqRewardOfItemGrade;
}

}  // namespace Tarn::Util
