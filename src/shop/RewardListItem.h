/*
 * A list row whose SetData fills the reward cell, the text and, where the reward concerns a hero,
 * an entry for that hero.
 */
#pragma once
#include "engine/Template.h"
#include "framework/Record.h"
#include "ui/QXScrollRectItem.h"
#include "ui/QXText.h"

namespace Tarn {

class GameCharListItem;
class RewardItemSlotItem;
struct TarnRewardData;

// A reward with its amount, and the hero who gets it.
class RewardListItem : public QXScrollRectItem {
  SCENE_CLASS(RewardListItem, QXScrollRectItem)
 public:
  Ref<RewardListItem> SetData(const Rec<TarnRewardData>& rewardData);

 private:
  void ShowReward(const TarnRewardData& reward);

  Ref<RewardItemSlotItem> m_RewardItemSlot;
  Ref<SceneObject> m_CharListItemParentTransform;
  Template<GameCharListItem> m_CharListItemPrefab;
  Ref<QXText> m_Text;
  // Stays with the row once made, and is hidden for rewards without a hero.
  Ref<GameCharListItem> m_HeroListItem;
};

}  // namespace Tarn
