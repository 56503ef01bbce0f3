/*
 * Declares the view that shows a core as a reward. It overrides the RewardItem calls that make
 * sense for a core and leaves the others to the base's empty bodies.
 */
#pragma once
#include "engine/Template.h"
#include "framework/Record.h"
#include "shop/RewardItem.h"
#include "ui/QXText.h"

namespace Tarn {

class CoreListItem;
struct TarnCoreData;

class RewardCoreItem : public RewardItem {
  SCENE_CLASS(RewardCoreItem, RewardItem)
 public:
  void SetGrayScale(bool isGrayScale) override;
  void ShowRankEffect(bool isShow) override;
  void ShowBonusEffect(bool isShow) override;
  // All three overloads are overridden here, since declaring one of them alone would hide the
  // others from calls through this type.
  void SetCore(int32_t idCore) override { SetCore(idCore, 0); }
  void SetCore(int32_t idCore, int32_t count) override;
  void SetCore(int32_t idDTCore, int32_t rank, int32_t evo, int32_t idItem, int32_t count) override;

 private:
  Ref<CoreListItem> Cell();

  Template<CoreListItem> m_CoreListItemPrefab;
  Ref<SceneObject> m_CoreListItemParentTransform;
  Ref<QXText> m_CountText;
  Ref<CoreListItem> m_CoreListItem;
};

}  // namespace Tarn
