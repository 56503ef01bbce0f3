/*
 * Plays a timed result first and then lists the rewards. Showing the popup keeps the store's
 * rewards, adds up the points and grades among them and starts a delayed call of ShowItems. A
 * click on the close button before that call shows the items at once, a later click hides the
 * popup; m_IsShowAnimation tells the two cases apart.
 */
#include "pvp/ArenaRewardPopup.h"

#include "account/AccountDataStore.h"
#include "data/types/RewardTypeName.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "records/TarnRewardData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ArenaRewardPopup,
           FIELDS(m_RewardItemPrefabGenerator, m_RewardItemParentTransform,
                  m_RewardItemSlotItemPrefab),
           SET(m_RewardItemPrefabGenerator.m_Prefab, "PvpResultItem"), HANDLERS(OnClickCloseButton),
           LABEL(OnClickCloseButton, COMMON_CLOSE), LABEL(self, COMMON_REWARD),
           SET(m_IsPauseEventAction, true))

void ArenaRewardPopup::Show(const Args& values) {
  Super::Show(values);
  ShowPopup();
  CompleteShowAnimation();
}
void ArenaRewardPopup::Hide(const Args& values) {
  // Without this, a popup hidden within the three seconds would still get its ShowItems call and
  // take items from the pool.
  m_WaitingTween.Kill();
  for (const auto& item : m_RewardItems) GameObjectPool::Push(item->object());
  m_RewardItems.clear();
  CompleteHideAnimation();
}

void ArenaRewardPopup::ShowPopup() {
  constexpr float kDuration = 3;
  const auto store = AccountDataStore::instance();
  m_Rewards = store->GetIntegratedRewardDataList();  // the next request drops them
  m_PvpResultItem = m_RewardItemPrefabGenerator->Get<PvpResultItem>();
  int32_t point = 0, grade = 0;
  for (const auto& reward : store->rewards) {
    if (reward->type == RewardTypeName::ArenaPoint) point += reward->value;
    if (reward->type == RewardTypeName::ArenaGrade) grade += reward->value;
  }
  m_IsShowAnimation = true;
  // A sum of 0, as when no reward is of the point kind, also passes true as the first argument.
  m_PvpResultItem->SetArenaData(point >= 0, point, grade, 0, kDuration);
  m_WaitingTween = DelayedCall(kDuration, {this, &ArenaRewardPopup::ShowItems});
}

void ArenaRewardPopup::ShowItems() {
  m_IsShowAnimation = false;
  for (const auto& reward : m_Rewards) {
    auto item = GameObjectPool::Pop(m_RewardItemSlotItemPrefab, m_RewardItemParentTransform);
    item->SetReward(reward, true);
    m_RewardItems.push_back(item);
  }
}

void ArenaRewardPopup::OnClickCloseButton() {
  if (!m_IsShowAnimation) return HideNoArgument();
  // Else the delayed call would add the same items a second time.
  m_WaitingTween.Kill();
  m_PvpResultItem->StopAnimation();
  ShowItems();
}

}  // namespace Tarn
