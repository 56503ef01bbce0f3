#pragma once
#include <vector>

#include "engine/Template.h"
#include "ui/PopupUI.h"

namespace Engine {
class Animator;
}

namespace Tarn {

class QXEffectItem;
class RewardItemSlotItem;

// A roulette: a marker runs over items and slows down until it stops.
class RewardGotchaBoxPopup : public PopupUI {
  SCENE_CLASS(RewardGotchaBoxPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void OnClickBtnClose() { HideNoArgument(); }

 private:
  void SetData();
  Routine StartEffect();
  void MoveMarker(int32_t hop, float seconds);
  void Clear();

  Template<RewardItemSlotItem> m_RewardItemPrefab;
  Ref<SceneObject> m_RewardParent, m_SelectObject;
  Ref<Animator> m_EndRewardAnimator;
  Ref<QXEffectItem> m_SelectEffect;
  std::vector<Ref<RewardItemSlotItem>> m_RewardItemList;
  int32_t m_TargetIndex = 0;        // hops of this run
  int32_t m_CurveMoveRange = 10;    // of these, the last ones slow down
  int32_t m_DefaultMoveRange = 30;  // the fewest hops
  float m_NormalMoveDealy = 0.1f, m_MaxMoveDealy = 0.5f;
};

}  // namespace Tarn
