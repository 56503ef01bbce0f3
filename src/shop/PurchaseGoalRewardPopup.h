#pragma once
#include <map>
#include <vector>

#include "engine/Template.h"
#include "ui/PopupUI.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"

namespace Tarn {

class RewardItemSlotItem;

// One goal of a package, with its rewards.
class PurchaseGoalListItem : public QXScrollRectItem {
  SCENE_CLASS(PurchaseGoalListItem, QXScrollRectItem)
 public:
  void SetData(int32_t idPurchaseGoal, Action<int32_t> receiveAction);
  void UpdateUI();
  void Clear();
  void OnClickBtnReceive() { m_ReceiveAction(m_idPurchaseGoal); }

 private:
  void AddItemSlot(int32_t idItem, int32_t itemVal);

  Template<RewardItemSlotItem> m_RewardItemPrefab;
  Ref<QXGrayScaleGroup> m_ButtonGrayScaleGroup;
  Ref<QXText> m_TextDesc, m_TextButton;
  Ref<SceneObject> m_RewardsParentTr;

  Action<int32_t> m_ReceiveAction;
  int32_t m_idPurchaseGoal = 0;
  std::vector<Ref<RewardItemSlotItem>> m_RewardItemList;
};

// A package that pays out each time the player reaches one of its goals:
//   {int32_t idGoods, Action<> onHide}
class PurchaseGoalRewardPopup : public PopupUI {
  SCENE_CLASS(PurchaseGoalRewardPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void OnEnabled() override;
  void OnDisabled() override;

  void UpdateUI();
  void OnClickBtnClose() { HideNoArgument(); }
  void OnClickBtnPurchaseGoods();
  void OnClickBtnReceiveGoal(int32_t idGoodsGoal);
  void OnClickBtnTerms();

 private:
  void Clear();
  void ShowReward(int32_t idGoodsGoal);

  Template<PurchaseGoalListItem> m_PurchaseGoalListItemPrefeb;
  Ref<QXScrollRect> m_ScrollRect;
  Ref<SceneObject> m_PurchaseButton;
  Ref<QXText> m_TextTitle, m_TextDesc, m_TextPrice;
  Ref<SceneObject> m_TermsObject;

  std::map<int32_t, Ref<PurchaseGoalListItem>> m_PurchaseGoalDic;
  int32_t m_IdGoods = 0;
  bool m_IsBuffFlag = false;  // the price is that of a hot time
  Action<> m_HideAction;
};

}  // namespace Tarn
