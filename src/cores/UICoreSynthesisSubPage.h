/*
 * Holds the state of the synthesis tab: the ids of the chosen base and material, and the two slot
 * items that display them. Clicks and cancels change the ids, UpdateUI redraws from them, and a
 * successful request leads through OnSynthesized to StartAnew.
 */
#pragma once
#include "cores/UICoreSubPage.h"
#include "ui/QXText.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

class CoreSlotItem;
class EvolutionResultPopup;

// The core page's tab for synthesis: two cores of one grade become another one, perhaps a unique
// one.
class UICoreSynthesisSubPage : public UICoreSubPage {
  SCENE_CLASS(UICoreSynthesisSubPage, UICoreSubPage)
 public:
  void SetSubPageType(int32_t type) override;
  void OnClickCoreItem(const Ref<CoreList>& list, const Ref<CoreListItem>& item) override;

  // An id of 0 stands for an empty slot here and in the method below.
  bool m_IsSelectedBaseCore() const { return m_IdBaseCore != 0; }
  bool m_IsSelectedMaterialCore() const { return m_IdMaterialCore != 0; }

  void OnClickSynthesisButton();
  void OnCancelBaseCoreItem();
  void OnCancelMaterialCoreItem();

 protected:
  bool IsEnableLockButton(int32_t /*idCore*/) const override { return false; }
  void OnChangeInfo(int32_t idCore) override;
  void GiveUpCore(int32_t idCore) override;

 private:
  void UpdateUI();
  void StartAnew();
  void OnSynthesized();

  Ref<SceneObject> m_EmptyObject, m_SelectBaseObject, m_SynthesisObject, m_SynthesisBtnObject;
  Ref<QXText> m_UniqueCoreTakeRateText, m_BaseCoreTitleText;
  Ref<UICostButtonLinker> m_CostLinkerButton;
  Ref<SceneObject> m_BaseSlotItemParentTransform, m_MaterialSlotItemParentTransform;
  Template<CoreSlotItem> m_CoreSlotItemPrefab;
  Template<EvolutionResultPopup> m_EvolutionResultPopupPrefab;

  // The material's id is nonzero only while the base's is.
  int32_t m_IdBaseCore = 0, m_IdMaterialCore = 0;
  // Made in SetSubPageType; UpdateUI uses them without a null check.
  Ref<CoreSlotItem> m_BaseSlotItem, m_MaterialSlotItem;
};

}  // namespace Tarn
