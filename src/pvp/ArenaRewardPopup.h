#pragma once
#include <vector>

#include "pvp/PvpResultItem.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/PopupUI.h"

namespace Tarn {

struct TarnRewardData;

// What the arena battles since the last visit have brought: the points count up, then the rewards
// appear. A touch shows them at once.
class ArenaRewardPopup : public PopupUI {
  SCENE_CLASS(ArenaRewardPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void OnClickCloseButton();
  void ShowPopup();
  void ShowItems();

 private:
  Ref<QXPrefabGenerator> m_RewardItemPrefabGenerator;
  Template<RewardItemSlotItem> m_RewardItemSlotItemPrefab;
  Ref<SceneObject> m_RewardItemParentTransform;
  bool m_IsShowAnimation = false;
  Ref<PvpResultItem> m_PvpResultItem;
  std::vector<Ref<RewardItemSlotItem>> m_RewardItems;
  std::vector<Rec<TarnRewardData>> m_Rewards;
  Tween m_WaitingTween;
};

}  // namespace Tarn
