/*
 * Declares two card lists on one base template, and a component that keeps one of them on show.
 * Each list overrides how its cards are built and ordered; the component decides when a list is
 * opened, changed or closed, and passes card clicks on through its own events. Between calls it
 * remembers the mode, the current tab, which lists are open and, for the choice of defenders, an
 * id and used plants for each tab.
 */
#pragma once
#include <vector>

#include "account/PlayerDataField.h"
#include "heroes/UIPlantCharacterListHandler.h"
#include "town/PlantCharListItem.h"
#include "town/TownPageTypes.h"
#include "ui/TabButtonGroup.h"

namespace Tarn {

// The player's Tarns.
class UITarnListHandler : public UIPlantCharacterListHandler<TarnListItem>,
                          public IPlayerDataField {
  SCENE_CLASS(UITarnListHandler, UIPlantCharacterListHandler<TarnListItem>)
 public:
  void InitList(int32_t idSelected, const UsedPlants& usedPlants) override;
  // Compares finished cards. InitList sorts the records by TarnTarnData::Sort before there are
  // cards.
  bool Sort(const Ref<TarnListItem>& a, const Ref<TarnListItem>& b) const override {
    return a->CompareTo(b);
  }
  void CheckNotification();
  // Called for dark ether, the one field this handler registers for; both arguments are ignored.
  void UpdateData(PlayerDataFieldType type, const std::string& data) override;
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void UpdateTarnData(int32_t key, Rec<TarnTarnData> record);
};

// The player's towers, and outside the choice of defenders also those for sale.
class UITowerListHandler : public UIPlantCharacterListHandler<TowerListItem> {
  SCENE_CLASS(UITowerListHandler, UIPlantCharacterListHandler<TowerListItem>)
 public:
  void Open(TarnTowerSelectMode mode, int32_t idSelected, const UsedPlants& usedPlants) override;
  void InitList(int32_t idSelected, const UsedPlants& usedPlants) override;
  bool Sort(const Ref<TowerListItem>& a, const Ref<TowerListItem>& b) const override {
    return a->CompareTo(b);
  }
  void OnCreated() override;

 private:
  void NewTowerData(int32_t key, Rec<TarnTowerData> record);
  void UpdateTowerData(int32_t key, Rec<TarnTowerData> record);

  Ref<SceneObject> m_EmptyObject;
};

// Both lists under two tabs. Screens take it from the object pool, set its mode, listen, and open
// it at one of the tabs.
class TarnAndTowerList : public Component {
  SCENE_CLASS(TarnAndTowerList, Component)
 public:
  using UsedPlants = OrderedMap<int32_t, int32_t>;  // plants by character

  // Fires when a tab is changed without force, after the new page is shown but before its list is
  // opened. Opening the component does not fire it.
  Event<TarnTowerTabType> onChangeTab;
  Event<Ref<TarnListItem>> onClickTarnListItem;
  Event<Ref<TowerListItem>> onClickTowerListItem;

  // The ids and plants are for the choice of defenders.
  void SetMode(TarnTowerSelectMode mode, int32_t idTarn = 0,
               const UsedPlants& usedPlantsByTarn = {}, int32_t idTower = 0,
               const UsedPlants& usedPlantsByTower = {});
  void OpenTarnList(int32_t idTarn = 0, const UsedPlants& usedPlants = {});
  void OpenTowerList(int32_t idTower = 0, const UsedPlants& usedPlants = {});
  // With isForced the work is done even for the current tab, and onChangeTab stays silent.
  void SelectTab(TarnTowerTabType tabType, bool isForced, int32_t idSelected,
                 const UsedPlants& usedPlants);
  void Close();
  void SelectItem(int32_t id);
  // Changes the remembered id alone. The cards on show keep their marks until the tower list is
  // next opened or changed.
  void ChangeIDSelectItemTower(int32_t idTower) { m_idsSelected[1] = idTower; }
  void OnCreated() override;

 private:
  void Open(TarnTowerTabType tabType, int32_t idSelected, const UsedPlants& usedPlants);
  void OnPressTab(int32_t tab);
  void OnSelectTarn(Ref<TarnListItem> item) { onClickTarnListItem(item); }
  void OnSelectTower(Ref<TowerListItem> item) { onClickTowerListItem(item); }

  Ref<SceneObject> m_RootObj;
  std::vector<Ref<SceneObject>> m_TabPageObjs;
  Ref<TabButtonGroup> m_TabButtonGroup;
  Ref<UITarnListHandler> m_TarnListHandler;
  Ref<UITowerListHandler> m_TowerListHandler;
  TarnTowerSelectMode m_SelectMode = TarnTowerSelectMode::Default;
  // Close leaves this as it is; the next opening hides this page before it shows the wanted one.
  TarnTowerTabType m_CurrentTabType = TarnTowerTabType::Tarn;
  bool m_isOpenedTarn = false, m_isOpenedTower = false;  // since it was closed
  int32_t m_idsSelected[2] = {};                         // by tab
  UsedPlants m_UsedPlants[2];
};

}  // namespace Tarn
