/*
 * Opens a chest and lets its reward appear partway through the animation. ShowPopup starts the
 * animation and takes a cell from the pool, filled but hidden; the ShowItemIcon event then makes
 * it visible. Hide resets the animation and gives the cell back.
 */
#include "shop/RewardRaceBoxPopup.h"

#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "records/TarnRewardData.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/QXEffectItem.h"

namespace Tarn {

// The clip lasts 0.3 seconds and sends ShowItemIcon at 0.1, the name that OnAnimationEvent waits
// for.
SCENE_DATA(RewardRaceBoxPopup,
           FIELDS(m_AnimationItem, m_ItemSlotParent, m_RewardItemSlotItemPrefab),
           SET(m_AnimationItem.m_Animator.clips, {{"Open", 0.3, "ShowItemIcon@0.1"}}),
           WITH(m_ItemSlotParent, RowLayout), SET(m_IsUseDefaultBackground, false),
           SET(m_IsPauseEventAction, true))

void RewardRaceBoxPopup::OnCreated() {
  Super::OnCreated();
  m_AnimationItem->SetOnAnimationEventAction({this, &RewardRaceBoxPopup::OnAnimationEvent});
}

void RewardRaceBoxPopup::Show(const Args& values) {
  Super::Show(values);
  if (!values.empty()) ShowPopup(values[0].As<Rec<TarnRewardData>>());
}

void RewardRaceBoxPopup::ShowPopup(const Rec<TarnRewardData>& reward) {
  m_AnimationItem->Play()->SetOnlyCompleteAction(Bound(this, [this] { CompleteShowAnimation(); }));
  m_RewardSlotItem = GameObjectPool::Pop(m_RewardItemSlotItemPrefab, m_ItemSlotParent);
  m_RewardSlotItem->SetReward(reward, true);
  m_RewardSlotItem->object()->SetActive(false);
}

void RewardRaceBoxPopup::OnAnimationEvent(const std::string& eventName) {
  // After Hide there is no cell, so an event that comes then is ignored.
  if (eventName != "ShowItemIcon" || !m_RewardSlotItem) return;
  m_RewardSlotItem->object()->SetActive(true);
  // The cell has only just become active, so the row is laid out again with it.
  RebuildLayout(m_ItemSlotParent);
}

void RewardRaceBoxPopup::Hide(const Args& values) {
  m_AnimationItem->Reset();
  if (m_RewardSlotItem) GameObjectPool::Push(m_RewardSlotItem->object());
  // The pool owns the cell now, and nothing here may touch it any more.
  m_RewardSlotItem = nullptr;
  CompleteHideAnimation();
}

}  // namespace Tarn
