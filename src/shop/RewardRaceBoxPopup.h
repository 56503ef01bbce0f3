/*
 * A popup for a single reward, given as the first value of Show or directly to ShowPopup.
 */
#pragma once
#include "engine/Template.h"
#include "framework/Record.h"
#include "ui/PopupUI.h"

namespace Tarn {

class QXAnimationItem;
class RewardItemSlotItem;
struct TarnRewardData;

// A race chest opens and shows the ethereum in it: {reward}.
class RewardRaceBoxPopup : public PopupUI {
  SCENE_CLASS(RewardRaceBoxPopup, PopupUI)
 public:
  void OnCreated() override;
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void ShowPopup(const Rec<TarnRewardData>& reward);

 private:
  void OnAnimationEvent(const std::string& eventName);

  Ref<QXAnimationItem> m_AnimationItem;
  Ref<SceneObject> m_ItemSlotParent;
  Template<RewardItemSlotItem> m_RewardItemSlotItemPrefab;
  // Taken from the pool in ShowPopup and given back in Hide; null before the first showing and
  // after each Hide.
  Ref<RewardItemSlotItem> m_RewardSlotItem;
};

}  // namespace Tarn
