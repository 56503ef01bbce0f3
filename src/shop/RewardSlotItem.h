/*
 * Declares the slot that shows one reward with its count: SetData picks the look from a record or
 * an item id, and the single setters draw one kind directly, without hiding the previous content
 * first.
 */
#pragma once
#include <string>

#include "data/types/SpriteType.h"
#include "framework/Record.h"
#include "ui/QXText.h"

namespace Tarn {

class RewardItemSlotItem;
struct TarnRewardData;

// A reward cell with its count on a line of its own below it.
class RewardSlotItem : public Component {
  SCENE_CLASS(RewardSlotItem, Component)
 public:
  void SetData(const Rec<TarnRewardData>& rewardData);
  void SetData(int32_t idItem, int32_t count, bool isWithName, bool isShowBackImage);

  void SetFeverStar(int32_t count);
  void SetTarn(int32_t idTarn);
  void SetHero(int32_t idHero);
  void SetCore(int32_t idCore, int32_t count);
  void SetItem(int32_t idItem, int32_t count, bool isWithName);
  void SetSprite(SpriteType spriteType, int32_t rankFrame);
  void SetCount(int32_t count, const std::string& SetCountFormat);
  void ShowBackImage(bool isShowBackImage);

 private:
  void Reset();
  Ref<RewardItemSlotItem> ShowCell();
  // An idItem of 0 or -1 means that the reward is no item; it then only chooses between "x" and
  // "+".
  void SetCount(int32_t idItem, int32_t count, bool isWithName);

  Ref<SceneObject> backImageObj;
  Ref<RewardItemSlotItem> rewardItemSlot;
  Ref<QXText> countText;
};

}  // namespace Tarn
