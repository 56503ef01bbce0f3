/*
 * Declares the popup for choosing a dungeon's floors and the list item for one block of them. An
 * item knows only its search id and reports clicks with it; the popup sits between the items and
 * its caller, and opens the info panel by itself. The setters return their own object so that
 * calls can be chained.
 */
#pragma once
#include "account/PlayerDataField.h"
#include "data/Table.h"
#include "data/world/DungeonTables.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/PopupUI.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"

namespace Tarn {

// A block of floors that can be entered by itself.
class DungeonFloorListItem : public QXScrollRectItem, public Explained {
  SCENE_CLASS(DungeonFloorListItem, QXScrollRectItem)
 public:
  // endFloor: the last floor of the block before it.
  Ref<DungeonFloorListItem> SetData(int32_t floorSearchIDIndex, int32_t searchID, int32_t endFloor);
  Ref<DungeonFloorListItem> SetOnClickFloorLitItem(Action<int32_t> onClick);
  Ref<DungeonFloorListItem> SetOnClickFloorInfoButton(Action<int32_t> onClick);
  void OnClickThisButton();
  void OnClickAreaInfoButton() { m_OnClickFloorInfoButton(m_SearchID); }
  std::string Explanation() const override;

 private:
  Ref<QXRawImage> m_DungeonBossFaceRawImage;
  Ref<QXText> m_FloorText, m_LVText, m_TargetBossNameText, m_NewFloorText;
  Ref<SceneObject> m_DisableBGObject;
  Ref<QXText> m_UnlockConditionText;
  Ref<QXButton> m_FloorInfoButton;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
  // Both are called with m_SearchID, and ShowPopup sets them right after SetData.
  Action<int32_t> m_OnClickFloorListItem, m_OnClickFloorInfoButton;
  int32_t m_SearchID = 0;
};

// The choice of a dungeon's floors. It stays open until the caller or the player closes it.
class DungeonFloorSelectPopup : public PopupUI, public IPlayerDataField {
  SCENE_CLASS(DungeonFloorSelectPopup, PopupUI)
 public:
  void Show(const Args& values) override;  // the dungeon
  Ref<DungeonFloorSelectPopup> SetOnClickFloorItem(Action<int32_t /*searchID*/> onClick);
  void OnClickCloseButton() { HideNoArgument(); }
  // Neither argument is needed, since the tokens are read from the store again.
  void UpdateData(PlayerDataFieldType type, const std::string& data) override;

  void OnFirstFrame() override;
  void OnDestroyed() override;

 private:
  void ShowPopup(int32_t idDungeonMain);
  void InitDungeonToken();
  static int32_t GetFloorAreaIDByIndex(const Datatable::DungeonMain& dungeon, int32_t index);
  // Items call this method instead of holding the caller's action, because the lobby hook sets
  // that action only after Show has filled the list.
  void OnClickFloorItem(int32_t searchID) { m_OnClickFloorItem(searchID); }
  void OnClickFloorInfoButton(int32_t searchID);

  Ref<QXText> m_DungeonNameText, m_ExplorationCostText, m_RemainTimeText;
  Ref<QXScrollRect> m_ScrollRect;
  Template<DungeonFloorListItem> m_FloorListItemPrefab;
  Action<int32_t> m_OnClickFloorItem;
  // Kept so that InitDungeonToken can stop the running countdown before it starts another.
  RoutineHandle m_RemainTime;
};

}  // namespace Tarn
