/*
 * Collects the graphics and buttons below its object once, when created, and switches them
 * together between grey and normal; what is added below it later isn't included.
 */
#include "ui/QXGrayScaleGroup.h"

#include "engine/SceneData.h"
#include "ui/QXExtensions.h"
#include "ui/QXText.h"

namespace Tarn {

SCENE_DATA(QXGrayScaleGroup, FIELDS(m_IsActive, m_IncludeChildren))

void QXGrayScaleGroup::OnCreated() {
  if (m_IncludeChildren) {
    for (auto& g : object()->GetAllInChildren<Image>(true)) m_GrayScaleList.push_back(g);
    for (auto& g : object()->GetAllInChildren<RawImage>(true)) m_GrayScaleList.push_back(g);
    for (auto& g : object()->GetAllInChildren<QXText>(true)) m_GrayScaleList.push_back(g);
    m_ButtonList = object()->GetAllInChildren<QXButton>(true);
  }
  UpdateActive();
}

void QXGrayScaleGroup::SetActive(bool isActive) {
  if (m_IsActive == isActive) return;
  m_IsActive = isActive;
  UpdateActive();
}

void QXGrayScaleGroup::UpdateActive() {
  for (auto& g : m_GrayScaleList) {
    // A graphic may have been destroyed since it was collected.
    if (!g) continue;
    if (auto text = g.As<QXText>())
      text->SetGrayScale(m_IsActive);
    else if (g.As<Image>() || g.As<RawImage>())
      QXExtensions::SetGrayScale(g, m_IsActive);
  }
  // Comes on top of the grey material: the button's image gets an alpha of 0.784, and 1 on the way
  // back, whatever it had before.
  for (auto& button : m_ButtonList)
    if (button && button->image()) QXExtensions::SetGrayScaleAlpha(button->image(), m_IsActive);
}

}  // namespace Tarn
