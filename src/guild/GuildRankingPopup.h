/*
 * Lets two tabs share one scroll list: Show gets the data, ShowPopup sets the title and touches
 * the first tab, and each touch has UpdateScroll fill the list anew.
 */
#pragma once
#include "guild/GuildBattleRankingListItem.h"
#include "pvp/WorldBossRewardListItem.h"
#include "ui/PopupUI.h"
#include "ui/QXDynamicScrollRect.h"
#include "ui/TabButtonGroup.h"

namespace Tarn {

// The guilds of the season by their place, and what the places are worth.
class GuildRankingPopup : public PopupUI {
  SCENE_CLASS(GuildRankingPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void OnClickTabButton(int32_t index) { UpdateScroll(index); }
  void OnClickBtnClose() { HideNoArgument(); }

 private:
  void ShowPopup();
  // Index 0 gives the guilds, any other index the rewards.
  void UpdateScroll(int32_t tabIndex);

  Ref<QXText> m_NowRankingTitleText;
  Ref<TabButtonGroup> m_TabButtonGroup;
  Ref<QXDynamicScrollRect> m_RankingScrollRect;
  Ref<SceneObject> m_EmptyObject;
  Template<GuildBattleRankingListItem> m_GuildBattleRankingListItemPrefab;
  Template<WorldBossRewardListItem> m_WorldBossRewardListItemPrefab;
};

}  // namespace Tarn
