#pragma once
#include <array>
#include <string>
#include <vector>

#include "heroes/EquipItemLinker.h"
#include "heroes/EquipmentPopup.h"
#include "heroes/EquipmentsPopup.h"
#include "heroes/HeroEffect.h"
#include "heroes/HeroLimitBreakPopup.h"
#include "heroes/HeroRoleRarityGradeView.h"
#include "heroes/UICharacterGrowthHandler.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/ShowLabelLinker.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

class QXRequest;

// A hero's equipment, rank and limit break. A touched slot opens the list of what fits it, over the
// left half of the screen; the page that holds this makes room.
class UIHeroEquipHandler : public UICharacterGrowthHandler {
  SCENE_CLASS(UIHeroEquipHandler, UICharacterGrowthHandler)
 public:
  Event<> OnLeftPopupShowListener, OnLeftPopupHideListener;

  const std::vector<Ref<EquipItemLinker>>& EquipmentSlotButtons() const {
    return m_EquipItemLinkers;
  }

  using Super::SetData;
  void SetData(const Ref<HeroListItem>& item) override;
  void UpdateData() override;
  void UpdateControls() override;
  void ResetControls() override;

  void OnClickBtn_LevelUp() override;
  void OnClickBtn_EquipItemAll();
  void OnClickBtn_RankUp();
  void OnClickBtn_LimitBreak();
  void OnClickBtn_Soul();

  void OnCreated() override;
  void OnDisabled() override;

 private:
  using Item = Row<Datatable::ItemBase>;

  void OnEquipmentSlotClick(Ref<EquipItemLinker> equipmentSlotButton);
  void OnEquipmentSelect(Item equipmentData);
  void OnEquipmentsPopupHide();
  void Equip(Item item, EquipmentSlots slot);
  void Unequip(EquipmentSlots slot);
  void PlayEquipEffect(Item item, EquipmentSlots slot);

  // Until the answer the page isn't redrawn. The effect is for the hero who was shown when it was
  // sent, and only while the page is open; the other action runs in any case.
  void Run(const Rec<QXRequest>& request, Action<> effect, Action<> always);
  bool CheckOwned(UITextEnum action) const;  // says so when the player doesn't have the hero
  void UpdateEquipAll();
  void UpdateLimitBreak();
  void UpdateAssign();
  void StopEffects();
  Routine ShowLabels(std::vector<std::string> labels);
  Routine CheckAssignLeftTime(int64_t endTime);

  Template<EquipmentEquipPopup> equipmentEquipPopupPrefab;
  Template<EquipmentsPopup> equipmentsPopupPrefab;
  Template<EquipmentUnequipPopup> equipmentUnequipPopupPrefab;
  Ref<HeroRoleRarityGradeView> heroRoleRarityGradeView;
  std::vector<Ref<EquipItemLinker>> m_EquipItemLinkers;  // by EquipmentSlots
  Ref<QXText> m_RankUpBonusText;
  Ref<SceneObject> m_RankUpBtnObj, m_MaxRankObj, m_EquipAllBtnObj, m_EquipAllLockObj;
  Ref<QXGrayScaleGroup> m_EquipAllGrayScaleGroup;
  Ref<QXEffectGenerator> m_RankUpEffectGenerator;
  Template<HeroEffect> m_EquipItemEffectPrefab;
  Ref<QXText> m_AssignStateText, m_AssignNameText;
  Ref<TimeTextLinker> m_AssignLeftTimeText;
  Template<ShowLabelLinker> m_ShowLabelPrefab;
  Ref<UICostButtonLinker> m_LimitBreakCost;
  Ref<QXText> m_SoulText;  // those that the hero has, and needs for the next limit break
  Template<HeroLimitBreakPopup> m_HeroLimitBreakPopupPrefab;
  Ref<QXImage> m_RaceIconImage;

  Rec<TarnHeroData> Hero;
  Ref<EquipItemLinker> SelectedEquipmentSlotButton;  // whose list is open
  std::array<Ref<HeroEffect>, 6> m_EquipItemEffectObjs;
  bool m_isRunning = false;  // a request is under way
  bool m_isUnlockContentAllEquip = false, m_isEnableAllEquip = false;
  RoutineHandle m_CheckAssignLeftTimeRoutine;
};

}  // namespace Tarn
