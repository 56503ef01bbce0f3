/*
 * Declares a card that rebuilds its view from the record it is given and, when released, changes
 * to its taken look by itself.
 */
#pragma once
#include "explore/ExplorationCardItem.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXText.h"

namespace Tarn {

// Gold or a single item that a tap collects.
class ExplorationItemCardItem : public ExplorationCardItem {
  SCENE_CLASS(ExplorationItemCardItem, ExplorationCardItem)
 public:
  void SetData(Rec<TarnEPData> epData) override;
  void StopEffect() override { m_OpenEffect->Stop(); }
  void PlayReleaseAnimation() override;

  void OnLongDownItem();
  void OnLongUpItem();

  void OnCreated() override;

 private:
  // Leaves the taken mark alone; the callers set it.
  void ResetView();
  // Reads the quantity from the stored record, so SetData must have stored it first.
  void SetItemImage(int32_t idItem);
  void SetItemCount(int32_t idItem, int32_t count);

  Ref<QXImage> m_backgroundImage, m_frameImage, m_backlightImage, m_systemItemImage;
  Ref<RewardItemSlotItem> m_itemSlotItem;
  Ref<SceneObject> m_TakenObject;
  Ref<QXText> m_countText;
  Ref<QXEffectGenerator> m_OpenEffect;
};

}  // namespace Tarn
