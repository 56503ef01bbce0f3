/*
 * Declares the town panel, the meeting point for the buildings and the screens opened from them. A
 * plant item reaches it through instance() to get its resource sprite and to show or hide its
 * working icon. The plant's defence panel reads the selected plant from it each time it is shown.
 * The panel therefore has to know the touched plant before such a screen opens.
 */
#pragma once
#include <vector>

#include "data/types/AccountTypes.h"
#include "data/types/TownTypes.h"
#include "engine/ScrollView.h"
#include "engine/Template.h"
#include "town/TownPageTypes.h"
#include "ui/Panel.h"
#include "ui/QXButton.h"
#include "ui/QXEffectItem.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

// Declaring these names ahead is enough for the Ref and Template members below, so files that
// include this header don't pull in the popup headers as well. A source file that uses one of them
// has to include its header itself.
class BaseBattleAlertPopup;
class BaseBattleLogPopup;
class BaseBuildingInfoPopup;
class BaseBuildingItem;
class BaseLaboratoryItem;
class BaseNavigatior;
class BasePlantItem;
class BaseSubPlantPopup;
class BaseSubPlantSlotPopup;
class BaseWorkingIconLinker;
class CommunityPopup;
class GuildDonationPopup;
class HallUpgradePopup;

// The town: its buildings, and what a touched one offers. Popups of the town report back to it.
class BasePanel : public Panel {
  SCENE_CLASS(BasePanel, Panel)
 public:
  // Code that can run while there is no town tests the result first, as the plant items do before
  // each use.
  static Ref<BasePanel> instance();  // none outside the town

  // Public because plant items call it directly. Each passes its own scene object, so one linker
  // can serve them all and still tell the icons apart.
  Ref<BaseWorkingIconLinker> baseWorkingIconLinker;

  // Plant items ask for their Resource01 picture here once, while they are created.
  Ref<Sprite> GetSprite(PlantSpriteType plantSpriteType, BUILDING idBuilding) const;
  // The plant that was touched last.
  Ref<BasePlantItem> GetSelectedItem() const { return m_SelectedItem; }

  void OnClickBaseItem(Ref<BasePlantItem> item);
  void OnClickTypeButton(BUILDING type);
  void OnSelectSlot(PlantSlotType slotType, int32_t slotIndex);
  // A slot of the selected plant whose upgrade has ended.
  void OnClickSlotComplete(PlantSlotType slotType, int32_t slotIndex, Action<> onComplete);
  void RefreshData(bool ignoreStorageFullAlarm);
  // Passes an empty action, for callers that needn't be told when saving has ended.
  void SaveResource() { SaveResourceEndCB({}); }
  void ChangeIDBuilding(BUILDING idBuilding);
  void ShowSelectEffect(BUILDING idBuilding, bool isShow);
  void ShowPlantPopupTutorial(int32_t idBuilding);
  void OnClickBtn_BattleLogIcon() { ShowBattleLogPopup(); }
  void OnClickBackCancelButton() { CloseBasePopups(); }

  void OnCreated() override;
  bool OnCallByBackButtonManager() override;
  void Show(const Args& values) override;
  void Hide(const Args& values) override;

 private:
  void OpenPage();
  void OnUpdateUserData(UserDataFlag flags);
  void OnUpdateBaseData(BaseDataFlag flags);
  void UpdateUpgradeInfoText();
  void UpdateShield();
  void InitBattleLog();
  void ShowBattleAlertPopup();
  void ShowBattleLogPopup();

  void ShowBaseNavigator();
  void ShowNavigator(const std::vector<BaseNavigationButtonType>& buttons);
  void OnClickNavigationButton(BaseNavigationButtonType type);
  void OnClickPlantButton(BaseNavigationButtonType type);
  void CloseBasePopups();
  void ShowInfoPopup();
  void ShowSubPlantPopup();
  void ShowGuildDonation();
  void EnterGuildBase();

  void SaveResourceEndCB(Action<> endCB);
  bool DoExtractResource(const Ref<BasePlantItem>& item, Action<> successCB);
  void OnEnableGetProduct();
  void CheckHallUpgradeComplete();
  void CheckLaboratoryComplete();

  Template<HallUpgradePopup> m_HallUpgradePopupPreab;
  Template<BaseSubPlantPopup> m_SubPlantPopupPrefab;
  Template<BaseSubPlantSlotPopup> m_SubPlantSlotPopupPrefab;
  Template<BaseBattleAlertPopup> m_BattleAlertPopupPrefab;
  Template<BaseBattleLogPopup> m_BattleLogPopupPrefab;
  Template<BaseBuildingInfoPopup> m_BaseInfoPopupPrefab;
  Template<CommunityPopup> m_GameUICommunityPrefab;
  Template<GuildDonationPopup> m_GuildDoantionPopupPrefab;
  Shared<SpriteSet> m_BaseSpriteSet;
  Ref<ScrollView> m_TownView;  // the picture of the town, with the buildings on it
  Ref<SceneObject> m_Obj_Shield;
  Ref<TimeTextLinker> m_Text_ShieldTime;
  Ref<QXButton> m_Btn_BattleLog;
  Ref<BaseNavigatior> m_BaseNavigator;
  Ref<BaseLaboratoryItem> m_BaseLaboratoryItem;
  Ref<QXEffectItem> m_LaboratoryCompleteEffect, m_HallUpgradeCompleteEffect;
  // The building with value 1 stands at index 0 and the one with value 4 at index 3. A value below
  // 1 has no place here and must not be used as an index.
  std::vector<Ref<BaseBuildingItem>> m_BaseBuildingItems;  // by BUILDING, less 1
  Ref<QXText> m_UpgradeInfoText;

  // Has to be set before the defence panel is pushed, since that panel takes its title, background
  // and slots from it.
  Ref<BasePlantItem> m_SelectedItem;
  bool m_FirstOpen = true;
  BUILDING m_IDBuilding = BUILDING::NONE;  // selected
};

}  // namespace Tarn
