/*
 * Declares the panel for a plant's defenders and the state it holds while open. The Tarn and each
 * tower slot have a stored and a chosen ID; picks change the chosen one, and the two are compared
 * when the player leaves. The selected slot index decides where a tower picked from the list goes.
 */
#pragma once
#include <vector>

#include "data/types/UITextEnum.h"
#include "engine/Tween.h"
#include "town/TarnAndTowerList.h"
#include "ui/Panel.h"

namespace Tarn {

class BasePlantItem;
class UICharacterViewHandler;

// Who defends the selected plant: a Tarn and up to three towers. The choice is stored when the
// player leaves.
class BasePlantPanel : public Panel {
  SCENE_CLASS(BasePlantPanel, Panel)
 public:
  static constexpr float TOWERLISTITEM_SCALE = 0.7f;

  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  bool OnCallByBackButtonManager() override;
  void OnClickBtn_Tarn();
  void OnClickBtn_Tower(int32_t slotIndex);

 private:
  // The selection has this value when the Hall level opens none of the slots.
  static constexpr int32_t kNone = -1;
  using UsedPlants = TarnAndTowerList::UsedPlants;
  struct TowerSlot {
    using Self = TowerSlot;
    void DescribeScene(SceneFields& s);
    Ref<SceneObject> m_EmptyTower;
    Ref<QXImage> m_TowerState;
    Ref<QXText> m_TowerEnableHallLv;
    Ref<QXButton> m_TowerSlot;

    // Empty until the slot first gets a tower, then kept and hidden while the slot is empty.
    Ref<TowerListItem> m_TowerItem;
    int32_t curSocketId = 0, newSocketId = 0;  // as stored, as chosen; 0: empty
    int32_t enableHallLevel = 0;
  };

  void MakeList();
  void FindUsedPlants();
  void UpdateListMode();
  void UpdateControls();
  void UpdateTarnSlot(int32_t idTarn);
  void UpdateTowerSlot(int32_t slotIndex, int32_t idTower);
  void MarkSelectedSlot(bool isSelected);
  // Test for kNone first: the cast turns -1 into a huge index, and at() throws.
  TowerSlot& Slot(int32_t i) { return m_TowerSlots.at(static_cast<size_t>(i)); }

  void SetEditMode(TarnTowerTabType type);
  void LeaveEditMode();
  void OpenList(TarnTowerTabType type);
  void OnSelectTarn(Ref<TarnListItem> item);
  void OnSelectTower(Ref<TowerListItem> item);
  void Take(const PlantCharListItem& item, UITextEnum question,
            void (BasePlantPanel::*change)(int32_t));
  void ChangeTarn(int32_t idTarn);
  void ChangeTower(int32_t idTower);
  void CheckMountPlant();
  int32_t idPlant() const;

  Template<TarnAndTowerList> m_TarnAndTowerListPrefab;
  Ref<SceneObject> m_TarnAndTowerListParentTransform;
  Ref<SceneObject> m_Obj_EditMode;
  Ref<SceneObject> m_Tr_Detail;  // moves aside for the list
  Shared<SpriteSet> m_BGSpriteSet, m_IconStateSpriteSet;
  Ref<QXImage> m_BGImage;
  Ref<UICharacterViewHandler> m_TarnViewHandler;
  Ref<SceneObject> m_Obj_EmptyTarn;
  // The count has to match the loops over the slots and the three button bindings.
  std::vector<TowerSlot> m_TowerSlots{3};
  Template<TowerListItem> m_TowerListItemPrefab;
  Ref<SceneObject> m_Tr_EmptyTowerSelectFrame;

  Ref<TarnAndTowerList> m_TarnAndTowerList;  // while the panel is shown
  Ref<BasePlantItem> m_SelectedItem;
  bool m_isEditMode = false;
  // As in the slots, the first is what the record held on opening and the second what is chosen
  // now.
  int32_t m_curTarnSocket = 0, m_newTarnSocket = 0;
  int32_t m_SelectedTowerSlotIndex = kNone;
  // From a defender's ID to its plant's ID. They follow each pick, so they also show choices that
  // aren't stored yet.
  UsedPlants m_dicUsedPlantByTarn, m_dicUsedPlantByTower;
};

}  // namespace Tarn
