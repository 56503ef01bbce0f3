/*
 * Adds to the common season panel what the arena has of its own: the player's standing and the
 * reward popup.
 */
#pragma once
#include "pvp/ArenaMyRankingItem.h"
#include "pvp/ArenaRewardPopup.h"
#include "pvp/SeasonPanel.h"

namespace Tarn {

// The arena: real-time battles in seasons.
class ArenaPanel : public SeasonPanel {
  SCENE_CLASS(ArenaPanel, SeasonPanel)
 public:
  void Show(const Args& values) override;
  void ShowPanel(bool isInit);
  void MyInfoInit() override { m_ArenaMyRankingItem->Init(); }

  void OnCreated() override;

 private:
  SeasonInfo& Season() const override;
  // Passes true, so a refresh asks for the ranking even when no reward has come.
  void Refresh() override { ShowPanel(true); }
  void OnRewarded(bool isInit);
  void RequestArenaRanking();

  Ref<ArenaMyRankingItem> m_ArenaMyRankingItem;
  Template<ArenaRewardPopup> m_ArenaRewardPopupPrefab;
};

}  // namespace Tarn
