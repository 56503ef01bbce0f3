/*
 * Runs a row of tabs by index. A touch repaints the old and the new tab and then calls the action
 * given to Init, while UpdateSelectTabButtonUI changes the selection without that call.
 */
#include "ui/TabButtonGroup.h"

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(TabButtonGroup, FIELDS(m_TabItems, m_StateSpriteSet, m_NormalColorType,
                                  m_SelectColorType, m_DisableColorType))

void TabButtonGroup::OnCreated() {
  for (int32_t i = 0; i < buttonCount(); ++i)
    if (auto& tab = m_TabItems[static_cast<size_t>(i)])
      tab->SetData({this, &TabButtonGroup::OnTouchTabButton}, i, m_NormalColorType,
                   m_SelectColorType, m_DisableColorType);
}

Ref<TabButtonGroup> TabButtonGroup::Init(Action<int32_t> onTouchCB) {
  m_OnTouchCB = std::move(onTouchCB);
  InitTabButtonIndex();
  return this;
}
void TabButtonGroup::InitTabButtonIndex() {
  // This also turns disabled tabs back to normal, so SetDisable has to come after Init.
  for (int32_t i = 0; i < buttonCount(); ++i) SetIndexTabState(i, TabButtonState::Normal);
  m_SelectIndex = -1;
}

Ref<TabItem> TabButtonGroup::GetTabButton(int32_t index) const {
  if (!IsEnableIndex(index)) throw std::out_of_range("Index가 유효하지 않습니다.");
  return m_TabItems[static_cast<size_t>(index)];
}

void TabButtonGroup::OnTouchTabButton(int32_t index) {
  if (index == m_SelectIndex) return;
  UpdateSelectTabButtonUI(index);
  // Passes the member, not index, so an override of UpdateSelectTabButtonUI that selects another
  // tab is reported correctly.
  m_OnTouchCB(m_SelectIndex);
}
void TabButtonGroup::UpdateSelectTabButtonUI(int32_t index) {
  LogInfo("UpdateSelectTabButtonUI: " + std::to_string(index));
  // The old tab goes first: selecting the same tab twice would otherwise leave it normal. With
  // none selected the index is -1, which SetIndexTabState ignores.
  SetIndexTabState(m_SelectIndex, TabButtonState::Normal);
  m_SelectIndex = index;
  SetIndexTabState(index, TabButtonState::Select);
}

void TabButtonGroup::SetIndexTabState(int32_t index, TabButtonState state) {
  // The check keeps GetTabButton from throwing for -1 or an index past the end.
  if (IsEnableIndex(index)) GetTabButton(index)->SetState(state, GetStateSprite(state));
}
Ref<Sprite> TabButtonGroup::GetStateSprite(TabButtonState state) const {
  if (!m_StateSpriteSet) return {};
  switch (state) {
    case TabButtonState::Normal:
      return m_StateSpriteSet->GetSprite(SpriteType::Tab_Unselect);
    case TabButtonState::Select:
      return m_StateSpriteSet->GetSprite(SpriteType::Tab_Select);
    case TabButtonState::Disable:
      return m_StateSpriteSet->GetSprite(SpriteType::Tab_Disable);
  }
  return {};
}

}  // namespace Tarn
