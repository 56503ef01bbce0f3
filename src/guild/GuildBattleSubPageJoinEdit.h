#pragma once
#include <map>
#include <string>

#include "framework/Record.h"
#include "guild/GuildBattleTargetListItem.h"
#include "guild/GuildEnemyInfoSubPage.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

class QXRequest;

// Where a guild attacks: the guilds that its members have shared, oldest first, and the defence of
// the chosen one. Between seasons it tells when the next one begins.
class GuildBattleSubPageJoinEdit : public Component {
  SCENE_CLASS(GuildBattleSubPageJoinEdit, Component)
 public:
  void InitUI();
  void UpdateUI();
  void OnSelectTargetGuild(std::string idGuild);
  void OnClickBtnDeleteMode();
  void OnClickBtnFormEdit();

  void OnEnabled() override;

 private:
  void Send(const Rec<QXRequest>& request, Action<> onSuccess);
  void LoadTarget();
  void ShowOffSeason();
  void ShowSeason();
  void ShowTargets(bool isOfficer);
  void ShowCounts();
  void AskToRemove(const std::string& idGuild);
  void Remove(const std::string& idGuild);

  Ref<SceneObject> m_EmptyObject, m_ActiveObject;  // while it loads, and after
  Ref<QXScrollRect> m_TargetGuildScrollRect;
  Template<GuildBattleTargetListItem> m_GuildBattleTargetListItemPrefab;
  Ref<GuildEnemyInfoSubPage> m_EnemyGuildInfo;
  Ref<SceneObject> m_RemoveModeObj, m_RemoveEnableMarkObj, m_FormEditButton;
  Ref<QXText> m_RemoveModeText;
  Ref<SceneObject> m_RightEmptyObject, m_SeasonInfoObject;
  Ref<QXText> m_UpperInfoText, m_TopInfoText, m_RightInfoText;
  Ref<QXText> m_CoinText, m_TotalCoinText;
  Ref<QXText> m_AttackCountText, m_DefenseCountText, m_DestoryCountText, m_MemberText;
  Ref<TimeTextLinker> m_TimeLeftText, m_SeasonStartText;
  std::map<std::string, Ref<GuildBattleTargetListItem>> m_TargetTarnList;  // by guild
  std::string m_IdSelectedGuild;                                           // empty: none
  bool m_IsListKnown = false;
  bool m_IsRemoveMode = false;
};

}  // namespace Tarn
