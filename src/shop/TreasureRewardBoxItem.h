#pragma once
#include <vector>

#include "data/items/ItemTables.h"
#include "engine/Tween.h"
#include "framework/Record.h"
#include "shop/ShopTypes.h"
#include "ui/QXText.h"

namespace Tarn {

class QXEffectGenerator;
class RewardItemPivotLinker;
class RewardItemSlotItem;
struct TarnRewardData;

// One leg of a flying icon's way.
struct TreasureBoxItemAnimationInfo {
  Ref<RewardItemPivotLinker> targetPivot;
  Vector3 targetPosition{0};
  Ease easeType;
  bool isScaleUp;
  float targetScale;
  float delayTime;

  TreasureBoxItemAnimationInfo(const Ref<RewardItemPivotLinker>& pivot, Ease ease, bool isScaleUp,
                               float targetScale, float delay)
      : targetPivot(pivot),
        easeType(ease),
        isScaleUp(isScaleUp),
        targetScale(targetScale),
        delayTime(delay) {}
  TreasureBoxItemAnimationInfo(Vector3 position, Ease ease, bool isScaleUp, float targetScale,
                               float delay)
      : targetPosition(position),
        easeType(ease),
        isScaleUp(isScaleUp),
        targetScale(targetScale),
        delayTime(delay) {}
};

// The icon of a reward, on its way from where it was gained to where it is counted. Comes from the
// object pool and goes back there by itself; that of a treasure box is left to its banner.
class TreasureRewardBoxItem : public Component {
  SCENE_CLASS(TreasureRewardBoxItem, Component)
 public:
  using Type = RewardItemAnimationType;
  using Icon = TreasureRewardBoxItem;
  static constexpr float TIME_MOVING = 1, TIME_TREASURE_MOVING = 0.3f;

  const Rec<TarnRewardData>& reward() const { return m_RewardData; }

  Icon* SetItem(Type type, Vector3 initPosition, const Rec<TarnRewardData>& reward);
  Icon* SetItem(Type type, Vector3 initPosition, int32_t itemID, int32_t rewardCount);
  Icon* SetCore(Type type, Vector3 initPosition, int32_t coreID);
  Icon* SetHero(Type type, Vector3 initPosition, int32_t heroID);
  Icon* SetAnimationEndCB(Action<Ref<TreasureRewardBoxItem>> endCB);
  Icon* SetAlpha(float alpha);
  Vector3 GetRootLocalScale() const { return m_TransformRoot->localScale(); }

  void MoveSingleItemToPivot(const Ref<RewardItemPivotLinker>& pivot, Ease easeType, bool isScaleUp,
                             float delay);
  // Out of the box and then on to its place.
  void ShowBoxOpenRewardItemAnimation(const TreasureBoxItemAnimationInfo& moveSpread,
                                      const TreasureBoxItemAnimationInfo& moveGoal);

  void OnDisabled() override;

 private:
  void Init(Type type, Vector3 position, int32_t count);
  void SetWorldPosition(float x, float y);
  void SetCountTextType();
  void SlotItemInit(int32_t idItem);
  TweenSequence MoveSpreadPosition(const TreasureBoxItemAnimationInfo& info);
  TweenSequence MoveGoalPosition(const TreasureBoxItemAnimationInfo& info);
  Ref<QXEffectGenerator> Trail() const;
  void OnStartEffect();
  void Finished();

  Ref<SceneObject> m_TransformRoot;
  Ref<QXText> m_TextCount;
  Ref<RewardItemSlotItem> m_SlotItem;
  std::vector<Ref<QXEffectGenerator>> m_Effects;  // trails by quality, less 1
  Ref<CanvasGroup> m_CGroup;

  Rec<TarnRewardData> m_RewardData;
  Vector3 m_DefaultItemMoveEndPosition{0};
  int32_t m_RewardCount = 0;
  Ref<RewardItemPivotLinker> m_Pivot_Linker;
  Row<Datatable::ItemBase> m_MyItemBase;
  Action<Ref<TreasureRewardBoxItem>> m_EndCB;
  Type m_RewardItemAnimationType = Type::None;
};

}  // namespace Tarn
