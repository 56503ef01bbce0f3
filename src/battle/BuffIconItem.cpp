/*
 * Puts a buff's icon at its place in the row, with a number that is blank below two: 3 shows "3",
 * 1 nothing.
 */
#include "battle/BuffIconItem.h"

#include "engine/SceneData.h"
#include "ui/QXImage.h"

namespace Tarn {

SCENE_DATA(BuffIconItem, FIELDS(m_IconImage, m_NumberText))

void BuffIconItem::Show(const Ref<Sprite>& iconSprite, int32_t number, int32_t index) {
  object()->SetActive(true);
  object()->SetSiblingIndex(index);
  m_IconImage->SetSprite(iconSprite);
  SetNumber(number);
}

void BuffIconItem::SetNumber(int32_t number) {
  m_NumberText->SetText(number < 2 ? "" : std::to_string(number));
}

}  // namespace Tarn
