/*
 * Shows the chests of a battle's result and plays the flight of the reward. SetData takes a chest
 * from the pool and appends it, the show methods reveal its reward, SetSelect sends the reward to
 * its target and then lights the effect there, and Clear gives the chests back. SetData therefore
 * comes before Show.
 */
#include "pvp/RaceRewardsItem.h"

#include "data/Texts.h"
#include "engine/SceneData.h"
#include "engine/Tween.h"
#include "framework/GameObjectPool.h"
#include "shop/RewardItemSlotItem.h"

namespace Tarn {

SCENE_DATA(RaceRewardItem,
           FIELDS(m_ChestImages, levelText, m_PointText, m_RewardItemSlotItem, m_DisableObject,
                  m_GetObject, m_NoneGetObject, m_BoxSpriteSet),
           SET(m_ChestImages, 2), SET(self.rect, "topleft 200x200"))
SCENE_DATA(RaceRewardsItem,
           FIELDS(m_RewardItemSlotItem, m_RewardEffectObject, m_RaceRewardItemPrefab))

void RaceRewardItem::SetData(int32_t rewardChestGrade, int32_t level) {
  RewardChestGrade = rewardChestGrade;
  Level = level;
  levelText->SetText(Datatable::GetUIText(UITextEnum::SETTING_USER_LEVEL, level));
  // Grade 4 alone gets the second picture; every other grade shares the first.
  const auto sprite = m_BoxSpriteSet->GetSprite(
      rewardChestGrade == 4 ? SpriteType::IconTreasureBox_2 : SpriteType::IconTreasureBox_1);
  for (const auto& image : m_ChestImages) image->SetSprite(sprite);
  // A chest from the pool may still show the slot and marks of its last use.
  m_RewardItemSlotItem->object()->SetActive(false);
  for (const auto& mark : {m_DisableObject, m_GetObject, m_NoneGetObject}) mark->SetActive(false);
}
void RaceRewardItem::ShowItem() {
  m_DisableObject->SetActive(true);
  m_RewardItemSlotItem->object()->SetActive(true);
}

void RaceRewardItem::SetSelected(bool isGet, Vector2 moveTargetPosition, float goldMoveTime,
                                 float goldMoveDelayTime, Action<> onEndAnimation) {
  m_RewardItemSlotItem->SetGrayScale(false);
  m_DisableObject->SetActive(false);
  m_GetObject->SetActive(isGet);
  m_NoneGetObject->SetActive(!isGet);
  const Ref<SceneObject> slot = m_RewardItemSlotItem->object();
  // With a delay of 0.5 and a move time of 1 the end action runs after 1.5 seconds. The slot is
  // hidden just before it, so the effect replaces the reward at the target.
  MoveTo(slot, moveTargetPosition, goldMoveTime)
      .SetDelay(goldMoveDelayTime)
      .OnComplete(Bound(this, [slot, onEndAnimation] {
        slot->SetActive(false);
        onEndAnimation();
      }));
}

Row<Datatable::RaceBattleChestGrade> RaceRewardItem::GetRaceBattleChestGrade(int32_t grade) {
  return Datatable::dtRaceBattleChestGrade[grade];
}

// ----- RaceRewardsItem -----

void RaceRewardsItem::SetData(int32_t /*battlePoint*/, int32_t raceBattleChestGrade,
                              int32_t raceBattleChestLevel) {
  m_RewardEffectObject->SetActive(false);
  m_RewardItemSlotItem->object()->SetActive(false);
  const auto reward = GameObjectPool::Pop(m_RaceRewardItemPrefab, object());
  reward->SetData(raceBattleChestGrade, raceBattleChestLevel);
  // Each call adds a chest, so two calls without Clear leave two.
  Rewards.push_back(reward);
}
void RaceRewardsItem::Clear() {
  // The list is emptied first and so never holds a chest that is back in the pool.
  for (const auto& reward : std::exchange(Rewards, {})) GameObjectPool::Push(reward->object());
}
// Throws when no chest has been added.
void RaceRewardsItem::Show() { Rewards.at(0)->ShowItem(); }
void RaceRewardsItem::ShowAllItem() {
  for (const auto& reward : Rewards) reward->ShowItem();
}

void RaceRewardsItem::SetSelect(int32_t chestGrade, bool isGet, float goldMoveTime,
                                float goldMoveDelayTime, Vector2 moveTargetPosition) {
  // Only x and y come from the target; the effect keeps its own depth.
  m_RewardEffectObject->SetPosition(
      {moveTargetPosition.x, moveTargetPosition.y, m_RewardEffectObject->position().z});
  m_RewardEffectObject->SetActive(false);
  // A grade below 1 means no chest, so the list may be empty then and the effect stays off.
  if (chestGrade >= 1)
    Rewards.at(0)->SetSelected(isGet, moveTargetPosition, goldMoveTime, goldMoveDelayTime,
                               Bound(this, [this] { m_RewardEffectObject->SetActive(true); }));
}

}  // namespace Tarn
