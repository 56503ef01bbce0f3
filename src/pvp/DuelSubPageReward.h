#pragma once
#include "pvp/DuelPanel.h"
#include "pvp/WorldBossRewardListItem.h"
#include "ui/QXScrollRect.h"

namespace Tarn {

// What the places of the duel season are rewarded with.
class DuelSubPageReward : public DuelSubPageBase {
  SCENE_CLASS(DuelSubPageReward, DuelSubPageBase)
 public:
  void Init();

  void OnEnabled() override { Init(); }

 private:
  Ref<QXScrollRect> m_ScrollRect;
  Template<WorldBossRewardListItem> m_RewardListItemPrefab;
};

}  // namespace Tarn
