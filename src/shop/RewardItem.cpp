/*
 * Gives the reward views their common count text and their way to the tooltips.
 */
#include "shop/RewardItem.h"

#include "data/GameLabels.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "ui/TooltipManager.h"

namespace Tarn {

SCENE_DATA(RewardItem)

std::string RewardItem::CountText(int32_t count, const std::string& format) {
  // So 0, 1 and negative counts give no text, whatever the format; 2 is the first number shown.
  if (count < 2) return {};
  return format.empty() ? Util::ConvertToPriceMark(count) : ZU::Util::StringFormat(format, count);
}

// Passes on idItem as it is, so callers check for 0 beforehand.
void RewardItem::ShowItemTooltip(const Ref<SceneObject>& at, bool isMyItem) const {
  if (auto tooltips = TooltipManager::Inst())
    tooltips->ShowTooltip(isMyItem ? TooltipType::Item : TooltipType::TargetItem, at, idItem);
}
void RewardItem::HideItemTooltip() const {
  if (auto tooltips = TooltipManager::Inst()) tooltips->HideTooltip(TooltipType::Item);
}

}  // namespace Tarn
