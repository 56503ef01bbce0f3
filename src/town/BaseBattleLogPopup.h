#pragma once
#include <vector>

#include "framework/Record.h"
#include "ui/PopupUI.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"
#include "ui/UICostLinker.h"

namespace Tarn {

struct TarnPlantLogData;

// The town was raided since the player was here: by whom, and what is gone.
class BaseBattleAlertPopup : public PopupUI {
  SCENE_CLASS(BaseBattleAlertPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;  // the raids count as seen
  void OnClickBtn_OK() { HideNoArgument(); }
  void OnCreated() override;

 private:
  void InitControls();
  void ShowLosses();

  Ref<SceneObject> m_Attackers;
  std::vector<Ref<SceneObject>> m_LogListObject;
  std::vector<Ref<QXText>> m_TextEnemyLv, m_TextEnemyName, m_TextTime;  // of each row
  Ref<QXText> m_TextExtraUserCount;
  std::vector<Ref<UICostLinker>> m_CostLinker;  // by RESOURCE, less 1
  float m_RewardPadding = 20;
  std::vector<float> m_CostPositions;  // as the layout has them
};

// One raid, with a button that avenges it.
class BattleLogListItem : public QXScrollRectItem {
  SCENE_CLASS(BattleLogListItem, QXScrollRectItem)
 public:
  Action<int64_t /*uidBaseRaid*/> onClickRevengeAction;

  void SetData(const Rec<TarnPlantLogData>& logData);
  void OnClickRevengeButton();

 private:
  void SetRevengeButton(const TarnPlantLogData& logData);

  Ref<QXText> m_TextResult, m_TextEnemyLv, m_TextEnemyNickName, m_TextTime, m_TextPlantName,
      m_TextLootingPercent;
  Ref<UICostLinker> m_LostCostLinker;
  Ref<QXImage> m_ImageRevengeButton;
  Ref<QXText> m_ImageRevengeText;
  Ref<QXImage> m_ImagePlant, m_ImageBG;
  Shared<SpriteSet> m_TableSpriteSet, m_BaseSpriteSet;
  Rec<TarnPlantLogData> m_LogData;
};

// All raids, the latest first.
class BaseBattleLogPopup : public PopupUI {
  SCENE_CLASS(BaseBattleLogPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void OnClickClose() { HideNoArgument(); }
  void OnClickRevengeButton(int64_t uidBaseRaid);

 private:
  void UpdateControls();
  void InitBattleLogListItem(const Ref<BattleLogListItem>& item);
  void MoveGameFormEditPanel(int64_t uidBaseRaid);

  Template<BattleLogListItem> m_ListItemPrefab;
  Ref<QXScrollRect> m_ScrollRect;
};

}  // namespace Tarn
