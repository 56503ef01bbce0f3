/*
 * Plays a roulette over a grid of 20 random items. Show has SetData fill the grid from the pool,
 * draw the number of hops and start StartEffect, which moves the marker and at last plays the
 * select effect and swaps the grid for the end animation. Clear undoes all this on Hide and before
 * a new fill, so a run can be broken off halfway.
 */
#include "shop/RewardGotchaBoxPopup.h"

#include <iterator>

#include "data/items/ItemTables.h"
#include "engine/Animator.h"
#include "engine/Layout.h"
#include "engine/Random.h"
#include "engine/SceneData.h"
#include "engine/Tween.h"
#include "framework/GameObjectPool.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/QXEffectItem.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(RewardGotchaBoxPopup,
           FIELDS(m_RewardParent, m_SelectObject, m_SelectEffect, m_EndRewardAnimator,
                  m_RewardItemPrefab, m_CurveMoveRange, m_DefaultMoveRange, m_NormalMoveDealy,
                  m_MaxMoveDealy),
           WITH(m_RewardParent, GridLayout), KIND(m_SelectEffect, QXAnimationItem),
           SET(m_SelectEffect.m_Animator.clips, {{"Select", 1}}), OFF(m_SelectEffect),
           OFF(m_EndRewardAnimator), HANDLERS(OnClickBtnClose),
           LABEL(OnClickBtnClose, COMMON_CLOSE), SET(m_IsPauseEventAction, true))

constexpr int32_t kSlots = 20;

void RewardGotchaBoxPopup::Show(const Args& values) {
  Super::Show(values);
  SetData();
  CompleteShowAnimation();
}
void RewardGotchaBoxPopup::Hide(const Args& values) {
  Clear();
  CompleteHideAnimation();
}

// The list ends up with either kSlots entries or, if the item table is empty, none; MoveMarker
// depends on it being full.
void RewardGotchaBoxPopup::SetData() {
  Clear();
  m_RewardParent->SetActive(true);
  const auto& items = Datatable::dtItemBase;
  for (int32_t i = 0; i < kSlots && !items.empty(); ++i) {
    auto slot = GameObjectPool::Pop(m_RewardItemPrefab, m_RewardParent);
    const int32_t drawn = Random::Below(static_cast<int32_t>(items.size()));
    // Item ids may have gaps, so the draw is a position in the table and not an id. The same item
    // can turn up in several slots.
    slot->SetItem(std::next(items.begin(), drawn)->first, 5);
    m_RewardItemList.push_back(slot);
  }
  if (m_RewardItemList.empty()) return;
  // With the default ranges of 30 and 10 this gives 30 to 39 hops.
  m_TargetIndex = m_DefaultMoveRange + Random::Below(m_CurveMoveRange);
  // The positions of the slots are read right after this, so the grid has to be laid out first.
  RebuildLayout(m_RewardParent);
  m_SelectObject->SetPosition(m_RewardItemList[0]->object()->position());
  StartRoutine(StartEffect());
}

// Hops run on past the last slot and start over: hop 34 lands on slot 14.
void RewardGotchaBoxPopup::MoveMarker(int32_t hop, float seconds) {
  const Vector3 at = m_RewardItemList[hop % kSlots]->object()->position();
  MoveTo(m_SelectObject, Vector2(at), seconds);
}

// With the default values and 35 hops, hops 0 to 24 take 0.1 seconds each, and hops 25 to 34 ease
// from 0.1 up to 0.5. The last hop is number 34, so the marker stops on slot 14.
Routine RewardGotchaBoxPopup::StartEffect() {
  m_SelectObject->SetActive(true);
  const int32_t fast = m_TargetIndex - m_CurveMoveRange;
  for (int32_t i = 0; i < m_TargetIndex; ++i) {
    float seconds = m_NormalMoveDealy;
    // A range of 1 would divide by zero below, so it keeps the normal speed.
    if (i >= fast && m_CurveMoveRange > 1) {
      const double slowing = Eased(Ease::InOutQuart, double(i - fast) / (m_CurveMoveRange - 1));
      seconds = Between(m_NormalMoveDealy, m_MaxMoveDealy, slowing);
    }
    co_await WaitSeconds(seconds);
    MoveMarker(i, seconds);
  }
  co_await WaitSeconds(0.5);
  m_SelectEffect->Play()->SetOnlyCompleteAction(Bound(this, [this] {
    m_RewardParent->SetActive(false);
    m_EndRewardAnimator->object()->SetActive(true);
  }));
}

// The routine has to stop first: it reads m_RewardItemList at each hop and would start new moves
// after the tweens are killed.
void RewardGotchaBoxPopup::Clear() {
  StopRoutine("StartEffect");
  KillTweens(m_SelectObject);
  for (auto& slot : m_RewardItemList) GameObjectPool::Push(slot->object());
  m_RewardItemList.clear();
  m_EndRewardAnimator->object()->SetActive(false);
  m_SelectEffect->object()->SetActive(false);
}

}  // namespace Tarn
