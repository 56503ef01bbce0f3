#include "battle/BattleSpeedButtonItem.h"

#include "engine/SceneData.h"
#include "engine/Text.h"
#include "ui/InfoTooltipComponentItem.h"

namespace Tarn {

// Servers may have more speeds than the practice world.
SCENE_DATA(BattleSpeedButtonItem, FIELDS(speedObjects), SET(speedObjects, 6),
           WITH(speedObjects, Text), SET(speedObjects.Text.text, "▶"),
           EXPLAINED_AS(self, "How fast the battle runs."))

void BattleSpeedButtonItem::SetData(int32_t index) {
  for (int32_t i = 0; i < std::ssize(speedObjects); ++i)
    speedObjects[static_cast<size_t>(i)]->SetActive(i <= index);
}

}  // namespace Tarn
