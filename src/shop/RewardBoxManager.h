#pragma once
#include "engine/Template.h"
#include "framework/Record.h"

namespace Tarn {

class TreasureRewardBoxItem;
struct TarnRewardData;

// Lets rewards fly from where they were gained to where they are counted. Not every scene has one.
class RewardBoxManager : public Component {
  SCENE_CLASS(RewardBoxManager, Component)
 public:
  using Icon = Ref<TreasureRewardBoxItem>;
  static Ref<RewardBoxManager> Inst();

  // To the pivot of the item. The first draws large amounts of a currency as such.
  Icon OpenTreasureSingle(int32_t itemID, int32_t rewardCount, Vector3 startPos);
  Icon OpenTreasureNormal(int32_t itemID, int32_t rewardCount, Vector3 startPos);
  // Out of a treasure box by the offset, then to the goal in the parent. The callback gets the
  // icon.
  Icon ShowTreasureRewardItem(const Rec<TarnRewardData>& reward, Vector3 worldPos,
                              Vector3 rewardPos, Vector3 goalPos, float delay,
                              const Ref<SceneObject>& parentTransform, Action<Icon> endCB);
  Icon ShowRewardItem(const Rec<TarnRewardData>& reward, Vector3 worldPos, Vector3 rewardPos);

  void OnCreated() override;

 private:
  Icon MakeBoxItem(const Ref<SceneObject>& parentTransform = {});

  Template<TreasureRewardBoxItem> m_RewardItemLinkerObject;
};

}  // namespace Tarn
