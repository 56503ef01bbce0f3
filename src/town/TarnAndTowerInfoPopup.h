#pragma once
#include <string>

#include "stats/StatCalculator.h"
#include "ui/PopupUI.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXText.h"

namespace Tarn {

class GameTarnListItem;
class GameTowerListItem;

// What one of the player's Tarns or towers can do, with a button that places it somewhere.
class TarnAndTowerInfoItem : public Component {
  SCENE_CLASS(TarnAndTowerInfoItem, Component)
 public:
  // idTargetSlotItem: who stands in the place that is to be filled; 0 for an empty one.
  void SetTarn(int32_t idTarn, int32_t idTargetSlotItem);
  void SetTower(int32_t idTower, int32_t idTargetSlotItem);
  void SetOnClickSelectButton(Action<bool /*isTarn*/, int32_t /*id*/> action) {
    m_OnClickSelectButton = std::move(action);
  }
  void SetSelectedButton(bool isSelectEnable) { m_ButtonObject->SetActive(isSelectEnable); }
  void OnClickSelectButton();
  void OnCreated() override;

  // Attack, and the hit points of a Tarn, a line each.
  static std::string GetStatString(const StatCalculator& stats, bool isTarn);

 private:
  void InitItem(bool isSelectable, int32_t idTargetSlotItem);
  std::string GetTarnText();
  std::string GetTowerText();

  Ref<QXText> m_TitleText, m_InfoText, m_ButtonText;
  Ref<SceneObject> m_ButtonObject;
  Ref<QXPrefabGenerator> m_GameTarnListItemPrefabGenerator, m_GameTowerListItemPrefabGenerator;
  Ref<QXGrayScaleGroup> m_SelectButtonQXGrayScaleGroup;
  Ref<QXAnimationItem> m_ItemChangeAnimation;
  StatCalculator m_StatCalculator;
  Action<bool, int32_t> m_OnClickSelectButton;
  Ref<GameTarnListItem> m_GameTarnListItem;
  Ref<GameTowerListItem> m_GameTowerListItem;
  int32_t m_IDTarn = 0, m_IDTower = 0;  // one of them
};

// Opened with whether it is a Tarn, the id, the id in the target slot, and an Action<bool isLeft>
// that moves to a neighbour, or null.
class TarnAndTowerInfoPopup : public PopupUI {
  SCENE_CLASS(TarnAndTowerInfoPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void UpdatePopupData(int32_t id, int32_t idTargetSlotItem);
  Ref<TarnAndTowerInfoPopup> SetOnClickSelectButton(Action<bool, int32_t> action);
  void OnClickLeftArrow() { m_OnClickMove(true); }
  void OnClickRightArrow() { m_OnClickMove(false); }
  void OnClickHideButton() { HideNoArgument(); }
  void OnCreated() override;

 private:
  Ref<QXPrefabGenerator> m_TarnAndTowerInfoItemPrefabGenerator;
  Ref<SceneObject> m_MoveButtonObject;
  bool m_IsLeft = true;  // it has the select button
  Ref<TarnAndTowerInfoItem> m_TarnAndTowerInfoItem;
  bool m_IsTarn = false;
  Action<bool> m_OnClickMove;
};

}  // namespace Tarn
