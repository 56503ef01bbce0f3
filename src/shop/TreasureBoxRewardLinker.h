#pragma once
#include <vector>

#include "engine/Template.h"
#include "engine/Tween.h"
#include "framework/Record.h"
#include "ui/QXImage.h"
#include "ui/SpriteSet.h"

namespace Tarn {

class RewardItemSlotItem;
class TreasureRewardBoxItem;
struct TarnRewardData;

// A treasure box that was opened.
struct TreasureBoxRewardData {
  int32_t boxGrade = 1;  // to 4
  Vector3 boxPosition{0};
  std::vector<Rec<TarnRewardData>> rewards;
};

// A banner at the left edge of the screen, into which the rewards of a treasure box fly. It goes
// after a few seconds.
class TreasureBoxRewardLinker : public Component {
  SCENE_CLASS(TreasureBoxRewardLinker, Component)
 public:
  static constexpr float TIME_DELAY = 0.1f;
  static constexpr float bigScale = 0.8f, smallScale = 0.5f;  // of precious and other rewards

  void Show(const TreasureBoxRewardData& data, Action<Ref<TreasureBoxRewardLinker>> endCB);
  void Hide() { TouchCloseButton(); }
  void TouchCloseButton();
  // For the stack; `isDestroy` fades it on the way.
  void MoveLocalY(bool isDestroy, float targetPositionY, Action<> endCB);

  void OnDisabled() override;

 private:
  Routine RunAnimation();
  float PlaceCells();  // tells their width in all
  void SetBoxImage();
  void ThrowRewards();
  void RewardItemAnimationEndCB(Ref<TreasureRewardBoxItem> icon);
  void ReleaseCells();

  Ref<SceneObject> m_ItemRectTransform;  // as large as a cell
  Ref<SceneObject> m_CellParentRectTransform, m_RootRectTransform;
  Ref<QXImage> m_BGImage, m_BoxImage;
  Shared<SpriteSet> m_BoxSpriteSet;
  Template<RewardItemSlotItem> m_RewardItemPrefab;
  Ref<CanvasGroup> canvasGroup;

  TreasureBoxRewardData m_Data;
  std::vector<float> m_CellPositionXList;
  Tween m_HideTweener, m_ShowTweener, m_DestroyMoveTweener;
  std::vector<Ref<TreasureRewardBoxItem>> m_RewardBoxItem;  // under way
  std::vector<Ref<SceneObject>> m_ChildList;                // cells of those that have landed
  Action<Ref<TreasureBoxRewardLinker>> m_EndCB;
};

}  // namespace Tarn
