/*
 * Ties each button in a filter row to one bit of a flag. ShowRow hands out row type, bit number,
 * click handler and tick in one pass; type and index then tell the shared handler which bit was
 * touched.
 */
#include "cores/CoreListFilterButtonItem.h"

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(CoreListFilterButtonItem,
           FIELDS(m_CheckIcon, m_ConditionText, m_GrayScaleGroup, m_CoreFilterSpriteSet),
           ON(m_GrayScaleGroup, self), BIND(self, OnClickItem))

using Button = Ref<CoreListFilterButtonItem>;

void CoreListFilterButtonItem::ShowRow(const std::vector<Button>& buttons, int32_t rowType,
                                       int32_t flag, const Action<Button>& onClick) {
  for (size_t i = 0; i < buttons.size(); ++i)
    buttons[i]
        ->SetData(rowType, static_cast<int32_t>(i))
        ->SetOnClickItem(onClick)
        ->SetCheckBox((static_cast<uint32_t>(flag) >> i & 1) == 0);
}
Button CoreListFilterButtonItem::SetData(int32_t rowType, int32_t bit) {
  type = rowType;
  index = bit;
  return this;
}
Button CoreListFilterButtonItem::SetOnClickItem(Action<Button> onClick) {
  m_OnClickItem = std::move(onClick);
  return this;
}
// True means unticked, the reverse of what the name suggests.
void CoreListFilterButtonItem::SetCheckBox(bool isActive) {
  isEnableFilterActive = isActive;
  m_CheckIcon->SetSprite(m_CoreFilterSpriteSet->GetSprite(isActive ? SpriteType::Core_List_Uncheck
                                                                   : SpriteType::Core_List_Check));
}
void CoreListFilterButtonItem::SetText(const std::string& text) {
  // The text is optional, as is the grey group below.
  if (m_ConditionText) m_ConditionText->SetText(text);
}
void CoreListFilterButtonItem::SetGrayScale(bool isActive) {
  if (m_GrayScaleGroup) m_GrayScaleGroup->SetActive(isActive);
}

}  // namespace Tarn
