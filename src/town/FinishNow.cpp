/*
 * Draws one step of a countdown and works out the price of ending it early, even where no price
 * button is given.
 */
#include "town/FinishNow.h"

#include "data/GameTime.h"
#include "data/Texts.h"
#include "framework/SafeMath.h"
#include "server/ServerTime.h"

namespace Tarn {

int32_t ShowFinishNow(const RunningWork& work, const Ref<TimeTextLinker>& time,
                      const Ref<UICostButtonLinker>& price) {
  const int64_t now = TarnHandler::serverTime();
  // Both times are in milliseconds: 2500 left become 2.5 seconds before Truncate.
  time->SetTime(ZU::Util::Truncate(static_cast<double>(work.end - now) / 1000), work.seconds);
  const int32_t cost = work.isFree ? 0 : Util::GetCompleteCost(now, work.end, work.costFactor);
  if (!price) return cost;
  price->SetEnableAndEnoughCostType(PlayerDataFieldType::Cash, work.isEnable, cost);
  if (work.isFree) {
    // Written last, so that the free label replaces the price.
    price->SetSprite({});
    price->SetText(Datatable::GetUIText(UITextEnum::PURCHASE_FREE), false);
  }
  return cost;
}

}  // namespace Tarn
