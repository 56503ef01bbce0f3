/*
 * A scroll row whose one setter fills a reward cell and a name text from the same reward, so that
 * both change together.
 */
#pragma once
#include "framework/Record.h"
#include "ui/QXScrollRectItem.h"
#include "ui/QXText.h"

namespace Tarn {

class RewardItemSlotItem;
struct TarnRewardData;

// A reward with its name.
class RewardNameItem : public QXScrollRectItem {
  SCENE_CLASS(RewardNameItem, QXScrollRectItem)
 public:
  void SetReward(const Rec<TarnRewardData>& rewardData);

 private:
  Ref<RewardItemSlotItem> m_RewardItemSlotItem;
  Ref<QXText> m_NameText;
};

}  // namespace Tarn
