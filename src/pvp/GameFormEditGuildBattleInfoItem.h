#pragma once
#include <vector>

#include "ui/QXEffectGenerator.h"
#include "ui/QXText.h"

namespace Tarn {

class GameFormEditPlusListItem;
class GameTarnListItem;
struct TarnEPData;

// The slot of a guild's tower that is about to be attacked.
class GameFormEditGuildBattleInfoItem : public Component {
  SCENE_CLASS(GameFormEditGuildBattleInfoItem, Component)
 public:
  void SetData(const TarnEPData& epData);
  void OnCreated() override;

 private:
  Ref<QXText> m_GuildNameText, m_GuildLevelText, m_CombatPointText;
  Ref<QXPrefabGenerator> m_GuildFormEditTarnListGenerator;
  Ref<GameTarnListItem> m_TarnListItem;
  std::vector<Ref<QXPrefabGenerator>> m_GuildTowerGenerators;  // a place each
  std::vector<Ref<GameFormEditPlusListItem>> m_TowerListItems;
};

}  // namespace Tarn
