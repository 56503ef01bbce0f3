#pragma once
#include <vector>

#include "data/types/PurchaseTypes.h"
#include "engine/Template.h"
#include "framework/Record.h"
#include "ui/PopupUI.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"

namespace Tarn {

class RewardNameItem;
struct TarnRewardData;

// A plain list of rewards under a title.
//   {RewardResultPopupType}                the rewards that wait to be shown
//   {RewardResultPopupType, int32_t}       the same, under the name of these goods
//   {RewardResultPopupType, Rewards}
class RewardResultListPopup : public PopupUI {
  SCENE_CLASS(RewardResultListPopup, PopupUI)
 public:
  using Rewards = std::vector<Rec<TarnRewardData>>;

  void Show(const Args& values) override;
  void Hide(const Args& values) override;

  void ShowPopup(RewardResultPopupType type, int32_t idGoods = 0);
  void ShowPopup(RewardResultPopupType type, Rewards rewardList);
  void Init(RewardResultPopupType type);  // fills it anew
  void OnClickBtn_Ok() { HideNoArgument(); }

 private:
  void SetTitle(RewardResultPopupType type, int32_t idGoods);
  void SetRewardList(RewardResultPopupType popupType);
  void CountGathered();
  void HidePopup();

  Ref<QXText> m_TitleText;
  Ref<QXImage> m_ScrollRectImage;
  Ref<QXScrollRect> m_ScrollRect;
  Template<RewardNameItem> m_RewardListItemPrefab;
  Rewards m_RewardList;
};

}  // namespace Tarn
