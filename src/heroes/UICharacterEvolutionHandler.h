/*
 * Declares a hero's sub-page for evolution, with a core as the material. The page remembers the
 * hero and the chosen core as plain ids, next to the cores that may be chosen, a cost button,
 * items for the hero before and after, and its own stat calculator. Closing the page hides the
 * core popup, while closing the material item only asks for the normal view again.
 */
#pragma once
#include "cores/CoreInfoPopup.h"
#include "cores/CoreList.h"
#include "cores/CoreListItem.h"
#include "cores/CoreSlotItem.h"
#include "heroes/EvolutionResultPopup.h"
#include "heroes/GameCharListItem.h"
#include "heroes/StatChangeInfoItem.h"
#include "heroes/UICharacterSubPageHandler.h"
#include "stats/StatCalculator.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

namespace Datatable {
struct HeroEvo;
}

// A hero gets the next grade for a core. The page takes the least valuable one that fits; the
// player may choose another one.
class UICharacterEvolutionHandler : public UICharacterSubPageHandler {
  SCENE_CLASS(UICharacterEvolutionHandler, UICharacterSubPageHandler)
 public:
  using Super::SetData;
  // The using line above keeps the base's other SetData overloads callable; without it this
  // override would hide them by name.
  void SetData(const Ref<HeroListItem>& item) override;
  void UpdateData() override;
  void Close() override { HideCoreInfoPopup(); }

  void SetSelectCoreUI();
  void OnClickCloseMaterialCoreItem() { SetNormalUI(); }
  void OnClickEvolution();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Init(const Rec<TarnHeroData>& hero, bool isShowMaxMsg);
  void ChooseMaterial();
  void SetStatInfo();
  void SetNormalUI();
  void ShowViews(bool isPicker);
  void OnClickSlotItem(Ref<CoreSlotItem> slot);
  void OnLongClickSlotItem(Ref<CoreSlotItem> slot);
  // The touched item is ignored: a touch on it counts as one on the core slot, so both take the
  // same path, and m_CoreSlotItem is what gets passed on.
  void OnClickTempCoreItem(Ref<CoreListItem>) { OnClickSlotItem(m_CoreSlotItem); }
  void OnClickSlotCanelButton();
  void SelectCore(int32_t idCore);  // 0: none
  void OnClickThisCoreItem(Ref<CoreList> list, Ref<CoreListItem> item);
  void OnLongClickThisCoreItem(Ref<CoreList> list, Ref<CoreListItem> item);
  void OnClickMoveCoreButton(bool isNext);
  Ref<CoreInfoPopup> ShowCoreInfoPopup(const CoreInfoOptions& options);
  void HideCoreInfoPopup();
  void UpdateCoreData(int32_t key, Rec<TarnCoreData> data);
  void OnEvolved();

  Template<CoreInfoPopup> m_RightCoreInfoPopupPrefab;
  Ref<SceneObject> m_SelectedObject;
  Ref<UICostButtonLinker> m_CostButtonLinker;
  Template<EvolutionResultPopup> m_EvolutionResultPopupPrefab;
  Ref<SceneObject> m_CoreListObject;
  Ref<CoreList> m_CoreList;
  Ref<CoreSlotItem> m_CoreSlotItem;
  Ref<StatChangeInfoItem> m_StatInfoItem;
  Ref<CoreListItem> m_MaterialCoreListItem;  // the hero's face, while no core is chosen
  Ref<GameCharListItem> m_BeforeHeroItem, m_AfterHeroItem;
  Ref<SceneObject> m_AfterNoneMaxEvoObject, m_AfterMaxEvoObject;

  int32_t m_IdHero = 0;
  int32_t m_IdSelectCore = 0;  // 0: none
  bool m_IsMaxEvo = false, m_IsLockedHero = false;
  bool m_IsInitList = false;  // the list is filled for this hero
  CoreList::Cores m_SelectEnableCores;
  StatCalculator m_StatCalculator;
  Ref<CoreInfoPopup> m_LeftCoreInfoPopup;  // opened from the list
};

}  // namespace Tarn
