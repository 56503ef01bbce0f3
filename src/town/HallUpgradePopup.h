/*
 * Declares the hall's upgrade popup and the rows of its list. Show and Hide frame its life; in
 * between UpdateUI draws, SetStatus picks the button, and the click handlers send requests that
 * end in another UpdateUI. CheckTimeLeft writes the price that OnClickBtnInstantlyComplete later
 * asks for.
 */
#pragma once
#include <vector>

#include "data/Table.h"
#include "town/TownPageTypes.h"
#include "ui/PopupUI.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"
#include "ui/TimeTextLinker.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

namespace Datatable {
struct BaseUnlock;
struct Hall;
}  // namespace Datatable

// One thing that the next hall level opens.
class HallSlotItem : public QXScrollRectItem {
  SCENE_CLASS(HallSlotItem, QXScrollRectItem)
 public:
  void SetData(Row<Datatable::BaseUnlock> unlockData);

 private:
  Ref<QXImage> m_ImageIcon, m_TowerIcon, m_BuildingIcon, m_ImageStateIcon;
  Ref<QXText> m_NameText;
  Shared<SpriteSet> m_HallSlotSpriteSet, m_IconStateSpriteSet;
};

// The way to the hall's next level: what it costs and opens, how long it takes, and its end.
class HallUpgradePopup : public PopupUI {
  SCENE_CLASS(HallUpgradePopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void UpdateUI();
  // Passes the click on to one of the next three handlers, by the button that is active.
  void OnClickBtnNormal();
  void OnClickBtnUpgrade();
  void OnClickBtnInstantlyComplete();
  void OnClickBtnComplete();
  void OnClickBtnMaxLevel();
  void OnClickBtnClose() { HideNoArgument(); }

 private:
  void ShowMaxLevel(int32_t level);
  // Expects a row that exists, so UpdateUI returns before this call at the highest level.
  void ShowUpgradeCost(const Datatable::Hall& next);
  bool CheckEnoughCost(const Datatable::Hall& next) const;
  void SetStatus(UpgradeStatus status);
  Routine CheckTimeLeft();
  // Runs from the time text's end action and reaches the same state as the end of CheckTimeLeft.
  void OnCompleteAction() { SetStatus(UpgradeStatus::COMPLETE); }
  void OnCompleteUpgrade();

  Ref<QXScrollRect> m_ScrollRect;
  Template<HallSlotItem> m_HallSlotPrefab;
  Ref<QXText> m_TextCurrentLv, m_TextNextLv, m_TextUpgradeCaution;
  Ref<TimeTextLinker> m_TimeText;
  Ref<SceneObject> m_TimeLeftObject;
  std::vector<Ref<UICostButtonLinker>> m_UpgradeCosts;
  Ref<QXGrayScaleGroup> m_UpgradeBtnGrayScaleGroup;
  Ref<SceneObject> m_ArrowMark, m_UpgradeBtnObj, m_CompleteBtn;
  Ref<UICostButtonLinker> m_InstantlyCompleteBtn;
  Ref<SceneObject> m_MaxLevelSlot, m_MaxLevelBtn;
  Ref<QXEffectGenerator> m_CompleteEffect;
  // Rewritten with each step of the countdown; when no upgrade runs it holds an old amount.
  int32_t m_InstantlyCompleteCost = 0;  // cash
  bool m_IsFreeInstantlyComplete = false;
};

}  // namespace Tarn
