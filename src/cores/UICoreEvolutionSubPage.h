#pragma once
#include "cores/UICoreSubPage.h"
#include "heroes/EvoStarItem.h"
#include "ui/QXText.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

class CoreSlotItem;
class EvolutionResultPopup;

// A core of which only the stars are known.
class CoreRandomItem : public Component {
  SCENE_CLASS(CoreRandomItem, Component)
 public:
  void SetData(int32_t rank, bool isShowEnchant);

 private:
  Ref<QXText> m_EnchantText;
  Ref<EvoStarItem> m_EvoStarItem;
};

// The core page's tab for evolution: a core uses up another one and gets a star, or at the most of
// them tries for a higher rank. The random mode asks for cores that are enchanted to the full.
class UICoreEvolutionSubPage : public UICoreSubPage {
  SCENE_CLASS(UICoreEvolutionSubPage, UICoreSubPage)
 public:
  void SetSubPageType(int32_t type) override;
  void SetTargetIDCore(const Ref<CoreList>& coreList, int32_t idCore) override;
  void OnClickCoreItem(const Ref<CoreList>& list, const Ref<CoreListItem>& item) override;

  bool m_IsSelectedBaseCore() const { return TargetCoreId != 0; }
  bool m_IsSelectedMaterialCore() const { return FirstMaterialCoreId != 0; }
  Ref<UICostButtonLinker> EvolveButton() const { return m_EvolveButton; }
  Ref<CoreSlotItem> TargetCoreSlotView() const { return m_TargetCoreSlotView; }
  Ref<CoreSlotItem> FirstMaterialCoreSlotView() const { return m_FirstMaterialCoreSlotView; }
  Ref<CoreSlotItem> SecondMaterialCoreSlotView() const { return m_SecondMaterialCoreSlotView; }

  void OnClickEvolutionButton();
  void OnClickRandomEvolutionChange();
  void UnselectTargetCore();
  void UnselectFirstMaterialCore();

 protected:
  bool IsEnableLockButton(int32_t idCore) const override {
    return m_IsNormalEvolution && idCore != FirstMaterialCoreId;
  }
  void OnChangeInfo(int32_t idCore) override;
  void GiveUpCore(int32_t idCore) override;

 private:
  void SetMode(bool isNormalEvolution);
  void Reset();
  void InitSelectBase();
  void SelectMaterial(const Ref<CoreListItem>& item);

  void UpdateUI();
  void UpdateMaterialArea();
  void UpdateCost();

  void RequestEvolveCore();
  void ShowResult(const Rec<TarnCoreData>& before);

  Ref<CoreSlotItem> m_TargetCoreSlotView, m_FirstMaterialCoreSlotView, m_SecondMaterialCoreSlotView;
  Ref<SceneObject> m_TargetPromptObject, m_MaterialPromptObject, m_RandomCompleteObject;
  Ref<QXText> m_TitleText, m_TargetSlotTitleText, m_TargetSelectText, m_MaterialSelectText,
      m_NormalEvolutionText, m_RandomEvolutionText, m_EvolveButtonText;
  Ref<UICostButtonLinker> m_EvolveButton;
  Ref<SceneObject> m_NormalHintObject, m_RandomHintObject;  // what the material has to be like
  Ref<SceneObject> m_NormalModeObject, m_RandomModeObject;
  Template<CoreListItem> m_CoreListItemPrefab;
  Template<CoreRandomItem> m_CoreRandomItemPrefab;
  Template<EvolutionResultPopup> m_EvolutionResultPopupPrefab;

  int32_t TargetCoreId = 0, FirstMaterialCoreId = 0;
  bool m_IsNormalEvolution = true;
  int32_t m_CostIDItem = 0, m_CostValue = 0;
  Ref<CoreListItem> m_NormalHintItem;
  Ref<CoreRandomItem> m_RandomHintItem;
};

}  // namespace Tarn
