#pragma once
#include "ui/QXButton.h"
#include "ui/QXGauge.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRectItem.h"
#include "ui/QXText.h"

namespace Tarn {

class TimeTextLinker;

// Free gold for a player who has little. It grows with time, and can be taken early in part.
class FreeRefillGoldItem : public QXScrollRectItem {
  SCENE_CLASS(FreeRefillGoldItem, QXScrollRectItem)
 public:
  void Init(Action<Ref<FreeRefillGoldItem>> onClickDelegate);
  void Refresh();
  void OnClickBtnItem() { _onClickDelegate(this); }
  void SetMarker(int32_t marker, const std::vector<int32_t>& markers = {});
  void PlayGoldAcquireEffect(int32_t goldAmt);
  // Takes the gold and shows it; says so when there is none to take.
  void Claim(Action<> onClaimed);

  void OnCreated() override;

 private:
  Routine UpdateItem();
  void Draw();

  Ref<QXGauge> _gauge;
  Ref<QXText> _gaugePercentText, m_TextReward, _priceText;
  Ref<TimeTextLinker> m_TimeLeftText, m_FullRefillRemainTimeText;
  Ref<QXGrayScaleGroup> _grayScaleGroup;
  Ref<QXButton> _thisButton;
  Ref<QXImage> m_ImagePayIcon;

  Action<Ref<FreeRefillGoldItem>> _onClickDelegate;
  Color _originalColor{1};  // of the price
};

}  // namespace Tarn
