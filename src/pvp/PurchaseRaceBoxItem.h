#pragma once
#include "framework/Record.h"
#include "ui/MaxResourceObserver.h"
#include "ui/QXButton.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRectItem.h"
#include "ui/SpriteSet.h"
#include "ui/TimeTextLinker.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

class RewardResultPopup;
struct TarnRaceBattleChestData;

// A slot for a chest that a race battle brought. One chest opens at a time, for hours or at once
// for cash; the others can be thrown away meanwhile.
class PurchaseRaceBoxItem : public QXScrollRectItem, public INeedCheckItem {
  SCENE_CLASS(PurchaseRaceBoxItem, QXScrollRectItem)
 public:
  Ref<PurchaseRaceBoxItem> SetData(int32_t idSlot, Action<> updateCB);
  void UpdateUI();
  int32_t idSlot() const { return m_IDSlot; }

  void OnClickBtn_Start();
  void OnClickBtn_InstantlyComplete();
  void OnClickBtn_Open();
  void OnRemoveButtonClick();
  std::optional<CheckedItem> OnNeedCheckItem() override;
  void OnCreated() override;

 private:
  void UpdateInstantlyCompleteCost();
  void Update();
  void ShowReward(int32_t grade);

  Ref<SceneObject> m_EmptyObject, m_NotEmptyObject, m_InstantlyCompleteObject, m_BoxOpenObject,
      m_NotStartObject, m_GaugeObject;
  Ref<QXButton> m_StartButton;
  Ref<QXImage> m_BoxImage;
  Ref<TimeTextLinker> m_RemainTimeText;
  Ref<QXText> m_CompleteText, m_OpenTotalTimeText;
  Ref<UICostButtonLinker> m_InstantlyCompleteCostLinker;
  Template<RewardResultPopup> m_RewardResultPopupPrefab;
  Ref<QXButton> deleteButton;
  Ref<QXText> levelText;

  int32_t m_IDSlot = 0, m_Grade = 0;
  int32_t m_InstantlyCompleteCost = 0;
  Rec<TarnRaceBattleChestData> RaceBattleChest;
  Action<> m_UpdateCB;  // of the page
};

}  // namespace Tarn
