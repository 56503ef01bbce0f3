/*
 * Launches reward icons taken from an object pool and sends them to where they are counted. The
 * public methods get an icon from MakeBoxItem, fill it with SetItem and start its animation, then
 * return it while it may still be moving. Two of them fly straight to a pivot; the other two go in
 * two legs, out of a box and then on to the goal.
 */
#include "shop/RewardBoxManager.h"

#include "engine/Random.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "records/TarnRewardData.h"
#include "shop/RewardItemPivotLinker.h"
#include "shop/TreasureRewardBoxItem.h"

namespace Tarn {

SCENE_DATA(RewardBoxManager, FIELDS(m_RewardItemLinkerObject))

static Ref<RewardBoxManager>& m_Inst() {
  // Made on first use, so it doesn't depend on the order in which static objects of different
  // sources are set up. It is empty until a manager is created, so callers of Inst have to check.
  static Ref<RewardBoxManager> i;
  return i;
}
Ref<RewardBoxManager> RewardBoxManager::Inst() { return m_Inst(); }
// The manager created last takes the place of the one before.
void RewardBoxManager::OnCreated() { m_Inst() = this; }

RewardBoxManager::Icon RewardBoxManager::MakeBoxItem(const Ref<SceneObject>& parentTransform) {
  // Without a parent the icon goes under the manager's own object.
  return GameObjectPool::Pop(m_RewardItemLinkerObject,
                             parentTransform ? parentTransform : Ref(object()));
}

using Type = RewardItemAnimationType;

static void Fly(const RewardBoxManager::Icon& icon, Type type, int32_t itemID, int32_t count,
                Vector3 from) {
  // SetItem comes first, as it gives the icon its content and the point the flight starts from.
  icon->SetItem(type, from, itemID, count)
      ->MoveSingleItemToPivot(RewardItemPivotLinker::GetPivotLinker(itemID), Ease::InOutCirc, false,
                              0.3f);
}
RewardBoxManager::Icon RewardBoxManager::OpenTreasureSingle(int32_t itemID, int32_t rewardCount,
                                                            Vector3 startPos) {
  auto icon = MakeBoxItem();
  Fly(icon, Type::Single, itemID, rewardCount, startPos);
  return icon;
}
RewardBoxManager::Icon RewardBoxManager::OpenTreasureNormal(int32_t itemID, int32_t rewardCount,
                                                            Vector3 startPos) {
  auto icon = MakeBoxItem();
  Fly(icon, Type::None, itemID, rewardCount, startPos);
  return icon;
}

RewardBoxManager::Icon RewardBoxManager::ShowTreasureRewardItem(
    const Rec<TarnRewardData>& reward, Vector3 worldPos, Vector3 rewardPos, Vector3 goalPos,
    float delay, const Ref<SceneObject>& parentTransform, Action<Icon> endCB) {
  // Used for both legs, so the icon keeps its size on the way to the goal. The last value of a leg
  // is its delay: random up to 0.15 for the first, the caller's for the second.
  const float scale = reward->GetIsBigTreasureBoxScale() ? 0.8f : 0.5f;
  auto icon = MakeBoxItem(parentTransform);
  icon->SetItem(Type::TreasureBox, worldPos, reward)
      ->SetAnimationEndCB(std::move(endCB))
      ->ShowBoxOpenRewardItemAnimation(
          {rewardPos, Ease::Linear, true, scale, Random::Range(0, 0.15f)},
          {goalPos, Ease::InQuad, true, scale, delay});
  return icon;
}

RewardBoxManager::Icon RewardBoxManager::ShowRewardItem(const Rec<TarnRewardData>& reward,
                                                        Vector3 worldPos, Vector3 rewardPos) {
  auto icon = MakeBoxItem();
  // Unlike the treasure box version, the icon shrinks from 0.65 to 0.25 on its second leg. That
  // leg's delay falls between 0.7 and 0.95, so icons launched together set off at different
  // moments. The pivot is looked up by the reward's type.
  icon->SetItem(Type::Gotcha, worldPos, reward)
      ->ShowBoxOpenRewardItemAnimation(
          {rewardPos, Ease::Linear, true, 0.65f, Random::Range(0, 0.3f)},
          {RewardItemPivotLinker::GetPivotLinker(reward->type), Ease::OutQuint, true, 0.25f,
           0.7f + Random::Range(0, 0.25f)});
  return icon;
}

}  // namespace Tarn
