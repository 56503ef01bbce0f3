#pragma once
#include <vector>

#include "ui/QXButton.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

// A check button of a filter: one bit of a row.
class CoreListFilterButtonItem : public Component {
  SCENE_CLASS(CoreListFilterButtonItem, Component)
 public:
  int32_t type = 0;   // the row, as the screen numbers them
  int32_t index = 0;  // the bit
  bool isEnableFilterActive = false;

  // Fills a row of buttons: one for each bit.
  static void ShowRow(const std::vector<Ref<CoreListFilterButtonItem>>& buttons, int32_t rowType,
                      int32_t flag, const Action<Ref<CoreListFilterButtonItem>>& onClick);

  Ref<CoreListFilterButtonItem> SetData(int32_t rowType, int32_t bit);
  Ref<CoreListFilterButtonItem> SetOnClickItem(Action<Ref<CoreListFilterButtonItem>> onClick);
  void SetCheckBox(bool isActive);  // true looks unchecked
  void SetText(const std::string& text);
  void SetGrayScale(bool isActive);
  void OnClickItem() { m_OnClickItem(this); }

 private:
  Ref<QXImage> m_CheckIcon;
  Ref<QXText> m_ConditionText;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
  Shared<SpriteSet> m_CoreFilterSpriteSet;
  Action<Ref<CoreListFilterButtonItem>> m_OnClickItem;
};

}  // namespace Tarn
