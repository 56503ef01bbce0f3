#pragma once
#include <array>
#include <vector>

#include "guild/GuildFormEditTarnListItem.h"
#include "town/PlantCharListItem.h"
#include "town/TarnAndTowerInfoPopup.h"
#include "ui/Panel.h"
#include "ui/QXScrollRect.h"
#include "ui/TabButtonGroup.h"

namespace Tarn {

class GameFormEditPlusListItem;

// Puts one of the player's Tarns with up to three towers into a slot of the guild's battle tower.
// Opened with the slot; the choice is sent when the panel closes.
class GuildBattleDefenseSettingPanel : public Panel {
  SCENE_CLASS(GuildBattleDefenseSettingPanel, Panel)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;

  void OnClickTabButton(int32_t tab);
  void OnClickSelectedTarnSlot(Ref<GuildFormEditTarnListItem> item);
  void OnLongClickSelectedTarnItem(Ref<GuildFormEditTarnListItem> item);
  void OnClickSelectedTowerSlot(Ref<GameFormEditPlusListItem> item);
  void OnLongClickSelectedTowerItem(Ref<GameFormEditPlusListItem> item);
  void OnClickListItem(Ref<CharListItem> card);
  void OnClickMoveButton(bool isLeft);
  void OnClickSelectButton(bool isTarn, int32_t id);

  void OnCreated() override;

 private:
  enum Tab { kTarns, kTowers };
  bool IsTarnTab() const { return m_TabButtonGroup->SelectedIndex() == kTarns; }
  int32_t TargetID() const;  // who stands where the next one goes; 0: nobody
  template <class Card, class Data>
  void Fill(const Template<Card>& prefab, std::vector<Data> all);  // the strongest ones first
  void SelectTarn(int32_t idTarn);
  void SelectTower(int32_t idTower);
  void UpdateSelectedUIItemFocus();  // and which cards are chosen
  void ShowInfo(bool isTarn, int32_t id);
  void HideInfo();

  Ref<TabButtonGroup> m_TabButtonGroup;
  Ref<QXScrollRect> m_ScrollRect;
  Template<TarnListItem> m_TarnListItemPrefab;
  Template<TowerListItem> m_TowerListItemPrefab;
  Ref<GuildFormEditTarnListItem> m_SelectedTarnListItem;
  std::vector<Ref<GameFormEditPlusListItem>> m_SelectedGameTowerListItems;  // by socket
  // The left one can choose what it shows, the right one tells of what is chosen already.
  Template<TarnAndTowerInfoPopup> m_LeftTarnAndTowerInfoPopupPrefab,
      m_RightTarnAndTowerInfoPopupPrefab;
  Ref<TarnAndTowerInfoPopup> m_LeftTarnAndTowerInfoPopup;
  std::vector<Ref<CharListItem>> m_Cards;  // of the tab
  size_t m_ShowInfoPopupListIndex = 0;     // whose card the left popup tells of
  int32_t m_TarnSlotIndex = 0;             // from 1
  int32_t m_IDSelectTarn = 0;              // 0: none, as with towers
  std::array<int32_t, 3> m_IDSelectTowers{};
  size_t m_SelectedUITowerSlotIndex = 0;  // the socket for the next tower
};

}  // namespace Tarn
