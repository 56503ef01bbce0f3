#pragma once
#include <stdexcept>
#include <vector>

#include "ui/SpriteSet.h"
#include "ui/TabItem.h"

namespace Tarn {

// A row of tabs, at most one of them selected. Screens switch their pages with it:
//
//   m_Tabs->Init({this, &HeroPage::OnClickTab});  // all normal, none selected
//   m_Tabs->OnTouchTabButton(0);                  // as a touch does; SelectTab doesn't call back
//
// SET(m_Tabs.m_TabItems, 6) gives it six tabs.
class TabButtonGroup : public Component {
  SCENE_CLASS(TabButtonGroup, Component)
 public:
  Ref<TabButtonGroup> Init(Action<int32_t> onTouchCB);
  void InitTabButtonIndex();

  int32_t buttonCount() const { return static_cast<int32_t>(m_TabItems.size()); }
  int32_t SelectedIndex() const { return m_SelectIndex; }  // -1: none
  const std::vector<Ref<TabItem>>& TabButtons() const { return m_TabItems; }
  // These raise an error where there is no tab.
  Ref<TabItem> GetTabButton(int32_t index) const;
  Ref<TabItem> GetSelectedTabButton() const { return GetTabButton(m_SelectIndex); }

  void OnTouchTabButton(int32_t index);
  // Shows the tab as selected; an index without a tab clears the selection.
  virtual void UpdateSelectTabButtonUI(int32_t index);
  void SelectTab(int32_t index) { UpdateSelectTabButtonUI(index); }

  void SetIndexTabState(int32_t index, TabButtonState state);
  void SetDisable(int32_t index) { SetIndexTabState(index, TabButtonState::Disable); }
  bool IsEnableIndex(int32_t index) const { return index >= 0 && index < buttonCount(); }
  Ref<Sprite> GetStateSprite(TabButtonState state) const;

  void OnCreated() override;

 protected:
  std::vector<Ref<TabItem>> m_TabItems;
  Shared<SpriteSet> m_StateSpriteSet;  // without one the tabs' pictures are hidden
  ColorType m_NormalColorType = ColorType::Disable, m_SelectColorType = ColorType::Normal,
            m_DisableColorType = ColorType::Disable;
  Action<int32_t> m_OnTouchCB;
  int32_t m_SelectIndex = -1;
};

}  // namespace Tarn
