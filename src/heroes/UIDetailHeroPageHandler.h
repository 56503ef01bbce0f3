/*
 * Declares the controller of the hero screen, which is at once a character page over HeroListItem
 * and the DetailHeroPage that a panel drives. The panel opens and closes it, asks for the current
 * tab and item, and shuts the lists that can cover it. Touches arrive through small handlers that
 * pass the item on, and changes in the data are noted in a field of flags until the next refresh.
 */
#pragma once
#include "cores/CoreEquipList.h"
#include "heroes/EquipSwapHeroObject.h"
#include "heroes/HeroList.h"
#include "heroes/UICharacterPageHandler.h"
#include "ui/DetailPanel.h"

namespace Tarn {

// Both are named only inside Ref and Template here, so a declaration is enough. Code that calls
// into them has to include their own headers.
class CostumeListPopup;
class UIHeroEquipHandler;

// The screen of the player's heroes: their list, and tabs in which the selected one grows. It opens
// at a tab and a hero: {tab, idHero}, both optional.
class UIDetailHeroPageHandler : public UICharacterPageHandler<HeroListItem>, public DetailHeroPage {
  SCENE_CLASS(UIDetailHeroPageHandler, UICharacterPageHandler<HeroListItem>)
 public:
  using SubTabType = UIDetailHeroPageHandlerSubTabType;
  using SubTabNotiType = UIDetailHeroPageHandlerSubTabNotiType;
  using DataUpdate = UIDetailHeroPageHandlerDataUpdate;

  Ref<UIHeroEquipHandler> HeroEquipmentPage() const { return heroEquipmentPage; }
  Ref<HeroList> HerosTable() const { return m_HeroList; }

  // ----- for the panel -----
  void Open() override;
  void Init(bool isFade, const Args& args) override;
  void Close() override;
  int32_t currentTabIndex() const override { return m_CurrentTabIndex; }
  int32_t currentItemID() const override { return m_CurrentItemID; }
  // The answer is read from the scene and not from a flag, so there is no second state to keep in
  // step. With no core list set it is false.
  bool IsShowCoreList() const override {
    return m_CoreEquipList && m_CoreEquipList->object()->ActiveInScene();
  }
  void CloseCoreList() override { ShowCoreList(false); }
  bool IsShowHeroSelectList() const override {
    return m_EquipSwapHeroObject && m_EquipSwapHeroObject->object()->ActiveInScene();
  }
  // The panel takes the same path as the player's touch on the close button, so a change to one
  // holds for both.
  void CloseHeroSelectList() override { OnClickHeroSelectCloseButton(); }

  void SelectTab(int32_t tabIndex, bool isForced) override;
  void OnSelectItem(const Ref<HeroListItem>& item) override;
  void OnClearSwapTarget() override;
  void OnClickEmptySlot() override { ShowCoreList(true); }
  void OnClickEquipSwapTargetSlot(int32_t idSrcHero, int32_t idTargetHero) override;

  void OnCreated() override;
  void OnDisabled() override;

 private:
  Ref<HeroList> MakeHeroList(const Ref<SceneObject>& parent);
  void CheckNotification();
  void CheckEnableSubTab();
  bool OnCheckCostumeBtnEnable();
  void ShowCostumeListPopup();
  void HideCostumeListPopup();
  void OnClickCostumeSlot(int32_t idCostume);
  void OnClickRoleTabButton(HeroList::RoleTabType type);
  // Both lists hold HeroListItem, so each needs its own handler: a touch here goes on to
  // OnClickSwapHeroTargetItem, one in the main list to OnSelectItem.
  void OnClickSwapTargetHeroItem(Ref<HeroListItem> item) { OnClickSwapHeroTargetItem(item); }
  void OnClickHeroSelectCloseButton();
  void ShowCoreList(bool isShown);  // in place of the heroes
  void OnTouchHero(Ref<HeroListItem> item) { OnSelectItem(item); }
  void OnLeftPopup(bool isShown);
  void OnClickBtnNextPage();
  void OnClickBtnPreviousPage();
  void UpdateMenuPage();
  void CheckUpdateData(DataUpdate dataUpdateType);
  Routine UpdateData();

  Ref<UIHeroEquipHandler> heroEquipmentPage;
  Ref<SceneObject> m_QuickListParentTransform;
  Template<HeroList> m_HeroListPrefab;
  Ref<EquipSwapHeroObject> m_EquipSwapHeroObject;
  Ref<SceneObject> m_EquipSwapHeroParentTransform;
  Ref<CoreEquipList> m_CoreEquipList;
  Ref<CoreList> m_CoreList;
  Template<CostumeListPopup> m_CostumeListPopupPrefab;
  Ref<QXButton> m_CostumeButton;
  Ref<CanvasGroup> m_CostumeButtonCanvasGroup;
  Ref<QXText> m_HeroNameText;
  std::vector<Ref<SceneObject>> m_MenuPages;  // of tab buttons
  Ref<SceneObject> m_PreviousPageBtn, m_NextPageBtn;

  // While the page is open.
  Ref<HeroList> m_HeroList;
  Ref<HeroList> m_HeroSelectList;  // of partners for an equipment swap
  // Being unsigned, it would wrap to a huge value if taken below 0, so a step back has to be
  // checked before the subtraction.
  size_t m_CurrentPageIndex = 0;
  // The braces start it at zero; without them its first value would be undefined.
  DataUpdate m_UpdateDataBit{};  // what has changed since the last refresh
};

}  // namespace Tarn
