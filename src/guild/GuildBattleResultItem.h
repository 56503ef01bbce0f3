#pragma once
#include "guild/GuildFormEditTarnListItem.h"

namespace Tarn {

// The attacked Tarn of another guild after a fight: the damage, counting up, and its share of all
// that the Tarn can take.
class GuildBattleResultItem : public Component {
  SCENE_CLASS(GuildBattleResultItem, Component)
 public:
  void SetData(const TarnSlot& tarnSlot, const StatCalculator::Levels& guildResearchSkill,
               int64_t totalDamage, float totalDamagePercent, float interval, float duration);

 private:
  Routine RunAnimation(int64_t totalDamage, float totalDamagePercent, float interval,
                       float duration);

  Ref<GuildFormEditTarnListItem> m_TarnListItem;
  Ref<QXText> m_ResultText, m_TotalText, m_TotalPercentText;
};

}  // namespace Tarn
