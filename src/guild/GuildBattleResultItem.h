#pragma once
#include "pvp/GameTarnListItem.h"
#include "ui/QXText.h"

namespace Tarn {

struct TarnSlot;

// The attacked Tarn of another guild after a fight: the damage, counting up, and its share of all
// that the Tarn can take.
class GuildBattleResultItem : public Component {
  SCENE_CLASS(GuildBattleResultItem, Component)
 public:
  void SetData(const TarnSlot& tarnSlot, int64_t totalDamage, float totalDamagePercent,
               float interval, float duration);

 private:
  Routine RunAnimation(int64_t totalDamage, float totalDamagePercent, float interval,
                       float duration);

  Ref<GameTarnListItem> m_TarnListItem;
  Ref<QXText> m_TotalText, m_TotalPercentText;
};

}  // namespace Tarn
