#pragma once
#include <vector>

#include "guild/GuildBattleLogListItem.h"
#include "ui/PopupUI.h"
#include "ui/QXDynamicScrollRect.h"
#include "ui/TabButtonGroup.h"

namespace Tarn {

// The attacks of the own guild, or those that it has suffered.
class GuildLogSubPageBattleLog : public Component {
  SCENE_CLASS(GuildLogSubPageBattleLog, Component)
 public:
  void OnEnabled() override;

 private:
  Ref<SceneObject> m_EmptyObject;
  Ref<QXDynamicScrollRect> m_ScrollRect;
  Template<GuildBattleLogListItem> m_GuildBattleLogListItemPrefab;
  bool m_isAttack = false;
};

class GuildLogSubPagePerfectWin : public Component {
  SCENE_CLASS(GuildLogSubPagePerfectWin, Component)
 public:
  void OnEnabled() override;

 private:
  Ref<SceneObject> m_EmptyObject;
  Ref<QXDynamicScrollRect> m_ScrollRect;
  Template<GuildPerfectWinLogListItem> m_GuildPerfectWinLogListItemPrefab;
};

// A season that is over. The server doesn't tell of those, so rows stay as the layout has them, and
// no tab of ours leads here.
class GuildPastBattleLogListItem : public QXScrollRectItem {
  SCENE_CLASS(GuildPastBattleLogListItem, QXScrollRectItem)
};
class GuildLogSubPagePastBattleLog : public Component {
  SCENE_CLASS(GuildLogSubPagePastBattleLog, Component)
 public:
  void OnEnabled() override;

 private:
  Ref<QXDynamicScrollRect> m_ScrollRect;
  Template<GuildPastBattleLogListItem> m_GuildPastBattleLogListItemPrefab;
};

// Opened once the attacks have been asked for; it asks for the perfect wins itself.
class GuildBattleLogPopup : public PopupUI {
  SCENE_CLASS(GuildBattleLogPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void OnClickTabButton(int32_t index);
  void OnClickBtnClose() { HideNoArgument(); }

 private:
  void UpdateTabPage(int32_t index);

  Ref<TabButtonGroup> m_TabButtonGroup;
  std::vector<Ref<SceneObject>> m_Objects;  // by GuildBattleLogPopupTabType
  int32_t m_PageIndex = 0;                  // the page that is shown
  bool m_isReceivedPerfectWin = false;      // since it was opened
};

}  // namespace Tarn
