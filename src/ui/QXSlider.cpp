/*
 * Makes a slider look switched on or off through colours, handle sprite and gray scale. OnCreated
 * keeps the looks found at the start, and SetEnable puts them back, so OnCreated has to run first.
 */
#include "ui/QXSlider.h"

#include "engine/SceneData.h"
#include "framework/GlobalDataStore.h"
#include "ui/QXExtensions.h"

namespace Tarn {

SCENE_DATA(QXSlider, FIELDS(m_ColorDisabled, m_ImageHandleDisable))
static const bool isDefault = [] {
  DefaultWidgets().slider = &QXSlider::StaticClass();
  return true;
}();

void QXSlider::OnCreated() {
  Super::OnCreated();
  m_ImageFill = fillRect()->Get<Image>();
  m_ImageHandle = handleRect()->Get<Image>();
  m_ColorOrgFill = m_ImageFill->color();
  m_ColorOrgHandle = m_ImageHandle->color();
  m_SpriteHandleEnable = m_ImageHandle->sprite();
}

void QXSlider::SetEnable(bool value) {
  auto store = GlobalDataStore::Inst();
  // Without a store the disabled colour falls back to an opaque mid gray.
  const Color disabled = store ? store->GetGameColor(m_ColorDisabled) : Color(0.5f, 0.5f, 0.5f, 1);
  m_ImageFill->SetColor(value ? m_ColorOrgFill : disabled);
  m_ImageHandle->SetColor(value ? m_ColorOrgHandle : disabled);
  m_ImageHandle->SetSprite(value ? m_SpriteHandleEnable : m_ImageHandleDisable);
  QXExtensions::SetGrayScale(m_ImageHandle, !value);
}

}  // namespace Tarn
