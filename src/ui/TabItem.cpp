/*
 * Switches a tab between its normal, selected and disabled looks and reports touches with the
 * tab's index. SetData supplies the callback, index and colours; SetState then changes whichever
 * parts exist.
 */
#include "ui/TabItem.h"

#include "engine/SceneData.h"
#include "ui/QXExtensions.h"

namespace Tarn {

SCENE_DATA(TabItem, FIELDS(m_ThisButton, m_GrayScaleGroup, m_NormalObject, m_SelectObject),
           FIELD_AS(m_Ground, m_SelectImage), FIELDS(m_TitleText), ON(m_ThisButton, self),
           ON(m_GrayScaleGroup, self), SET(self.rect, "topleft 160x60"), OFF(m_SelectObject))

void TabItem::OnCreated() {
  Super::OnCreated();
  if (m_ThisButton) m_ThisButton->clicked.Add(this, &TabItem::OnClickThisButton);
  // Kept so that SetState can undo the colour of another state.
  if (m_TitleText) m_OrgTextColor = m_TitleText->color();
  m_BaseLvUnlockContentsLinker = object()->Get<UIBaseLvUnlockContentsLinker>();
}
void TabItem::OnClickThisButton() { m_OnTouchCB(m_Index); }

void TabItem::SetData(Action<int32_t> onTouchCB, int32_t index, ColorType normalColorType,
                      ColorType selectColorType, ColorType disableColorType) {
  m_OnTouchCB = std::move(onTouchCB);
  m_Index = index;
  m_NormalColorType = normalColorType;
  m_SelectColorType = selectColorType;
  m_DisableColorType = disableColorType;
}

void TabItem::SetTitleColor(ColorType type) {
  if (m_TitleText) QXExtensions::SetGameColor(m_TitleText, type);
}

void TabItem::SetState(TabButtonState state, const Ref<Sprite>& sprite) {
  // A locked tab ignores the call entirely, so the lock's look isn't overwritten. The state isn't
  // remembered either: after the unlock it takes another SetState to show it. Without a linker the
  // tab counts as open.
  if (m_BaseLvUnlockContentsLinker && !m_BaseLvUnlockContentsLinker->isUnlock) return;
  if (m_GrayScaleGroup) m_GrayScaleGroup->SetActive(state == TabButtonState::Disable);
  if (m_ThisButton) m_ThisButton->SetEnabled(state != TabButtonState::Disable);
  if (m_SelectObject) m_SelectObject->SetActive(state == TabButtonState::Select);
  if (m_NormalObject) m_NormalObject->SetActive(state == TabButtonState::Normal);
  switch (state) {
    case TabButtonState::Disable:
      SetTitleColor(m_DisableColorType);
      return;  // the image stays as it was
    case TabButtonState::Select:
      SetTitleColor(m_SelectColorType);
      break;
    case TabButtonState::Normal:
      // Going from Select to Normal with ColorType::None, the next call changes nothing, so the
      // select colour would stay without this line.
      if (m_TitleText) m_TitleText->SetColor(m_OrgTextColor);
      SetTitleColor(m_NormalColorType);
      break;
  }
  if (!m_SelectImage) return;
  // A null sprite hides the picture instead of leaving the previous one.
  m_SelectImage->object()->SetActive(static_cast<bool>(sprite));
  if (sprite) m_SelectImage->SetSprite(sprite);
}

}  // namespace Tarn
