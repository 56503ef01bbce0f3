#pragma once
#include <string>
#include <vector>

#include "guild/GuildDefenseLogPopup.h"
#include "guild/GuildFormEditTarnListItem.h"
#include "guild/GuildTarnListItem.h"
#include "ui/QXScrollRect.h"

namespace Tarn {

// The defence of another guild: the line of its slots, and the one that has to be beaten next.
// Nothing is known of guilds but the one whose details the account has received last.
class GuildEnemyInfoSubPage : public Component {
  SCENE_CLASS(GuildEnemyInfoSubPage, Component)
 public:
  void SetData(const std::string& idGuild, bool isDefeat);
  void SetEmptyMode(const std::string& text);
  void OnClickBtnHistory();

 private:
  void ShowDefender(int32_t index, const TarnSlot& slot);

  Ref<QXScrollRect> m_ScrollRect;
  Template<GuildBattleTarnListItem> m_GuildBattleTarnListItemPrefab;
  Template<GuildDefenseLogPopup> m_GuildDefenseLogPopupPrefab;
  Ref<SceneObject> m_EmptyObject, m_ActiveObject, m_ClearObject;
  Ref<QXText> m_EmptyText, m_CombatValueText, m_DefenseCountTotalText;
  Ref<GuildFormEditTarnListItem> m_TarnListItem;
  Ref<GuildEnemyUserItem> m_GuildEnemyUserItem;
  std::vector<Ref<GameFormEditPlusListItem>> m_GameFormEditPlusItems;  // by socket
  StatCalculator m_StatCalculator;
  std::string m_IdSelectedGuild;
};

}  // namespace Tarn
