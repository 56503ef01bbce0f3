#pragma once
#include <vector>

#include "ui/QXText.h"

namespace Tarn {

class GameFormEditPlusListItem;
class GuildFormEditTarnListItem;
struct TarnEPData;

// The slot of a guild's tower that is about to be attacked.
class GameFormEditGuildBattleInfoItem : public Component {
  SCENE_CLASS(GameFormEditGuildBattleInfoItem, Component)
 public:
  void SetData(const TarnEPData& epData);

 private:
  Ref<QXText> m_GuildNameText, m_GuildLevelText, m_CombatPointText;
  Ref<GuildFormEditTarnListItem> m_TarnListItem;
  std::vector<Ref<GameFormEditPlusListItem>> m_TowerListItems;  // by socket
};

}  // namespace Tarn
