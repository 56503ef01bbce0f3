#pragma once
#include "pvp/PvpPageTypes.h"
#include "ui/Panel.h"

namespace Tarn {

class CharacterDetailViewItem;
class GameFormSettingPageHandler;
class TabButtonGroup;

// The formations that the player keeps, a tab for each type.
class GameFormSettingPanel : public Panel {
  SCENE_CLASS(GameFormSettingPanel, Panel)
 public:
  using TabType = GameFormSettingPanelTabType;
  static constexpr int32_t CHAR_ID = 9001;  // who stands beside the list

  void Show(const Args& values) override;
  void Hide(const Args& values) override;

 private:
  void UpdateUI();
  void OnClickTabButton(int32_t index);

  Ref<CharacterDetailViewItem> m_CharacterDetailViewItem;
  Ref<TabButtonGroup> m_TabButtonGroup;
  Ref<GameFormSettingPageHandler> m_Handler;
};

}  // namespace Tarn
