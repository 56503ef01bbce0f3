#pragma once
#include <vector>

#include "engine/Template.h"
#include "ui/PopupUI.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

class TargetProgressBossSlotItem;
class TargetProgressSlotItem;

// The map of the current area with all its targets.
//   {bool isEffect}; nothing is filled without it
class TargetInfoAreaPopup : public PopupUI {
  SCENE_CLASS(TargetInfoAreaPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void OnClickInfo();
  void OnClickFloorMove();
  void OnSelectStageSlot(int32_t idStage);

 private:
  void ShowPopup(int32_t idSearch);
  void ShowMainQuests(int32_t idSearch);
  void ShowDungeon(int32_t idSearch);
  void SetMap(int32_t idSearch);
  // At its place on the map.
  Ref<TargetProgressSlotItem> AddSlot(int32_t idStage, Vector2 position);
  void Clear();

  Template<TargetProgressSlotItem> m_SlotPrefab;
  Template<TargetProgressBossSlotItem> m_BossSlotPrefab;
  Ref<SceneObject> m_SlotParent;
  Shared<SpriteSet> m_SpriteSet;
  Ref<QXImage> m_StreetImage;
  Ref<QXText> m_NameText;
  Ref<SceneObject> m_MapRoot;
  Ref<QXImage> m_MapMaskImage;
  Ref<SceneObject> m_DungeonMapObject, m_FloorMoveButtonObject, m_InfoObject;

  bool m_IsEffect = false;
  std::vector<Ref<TargetProgressSlotItem>> m_SlotItemList;
};

}  // namespace Tarn
