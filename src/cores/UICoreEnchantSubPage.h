/*
 * Declares the enchanting tab, whose state is one base id and a list of material ids. The page
 * hands touches and an already chosen core to the public overrides, while the private methods fall
 * into choosing, showing and the request with its result. An id of 0 means no base, and materials
 * are chosen only while there is one.
 */
#pragma once
#include "cores/CoreEnchantResultPopup.h"
#include "cores/CoreEnchantViews.h"
#include "cores/UICoreSubPage.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

class CoreBatchPopup;
class CoreSlotItem;

// The core page's tab for enchanting: one core uses up others, each of which may raise it by a
// level. First the base is chosen, then the materials.
class UICoreEnchantSubPage : public UICoreSubPage {
  SCENE_CLASS(UICoreEnchantSubPage, UICoreSubPage)
 public:
  void Close() override;
  void SetSubPageType(int32_t type) override;
  void SetTargetIDCore(const Ref<CoreList>& coreList, int32_t idCore) override;
  void OnClickCoreItem(const Ref<CoreList>& list, const Ref<CoreListItem>& item) override;

  void OnClickEnchantButton();
  void OnClickBatchButton();
  void OnCancelBaseCoreItem();
  void OnCancelMaterialCoreItem();
  void ShowEnchantMaterialInfo();

  void OnEnabled() override;
  void OnDisabled() override;
  // The delegate belongs to TarnHandler and outlives this page, so a registration left behind
  // would point to a destroyed object.
  void OnDestroyed() override { Forget(); }

 protected:
  // A core chosen as a material can't be locked from its info popup until it is taken out of the
  // selection.
  bool IsEnableLockButton(int32_t idCore) const override { return !IsMaterial(idCore); }
  void OnChangeInfo(int32_t idCore) override;
  void GiveUpCore(int32_t idCore) override;

 private:
  static constexpr int32_t ENCHANT_DELEGATE_COUNT = 2;  // the results and the end of the request

  bool isSelectedBaseCore() const { return m_IDBaseCore != 0; }
  bool isSelectedMaterialCore() const { return !m_IDMaterialCores->empty(); }
  bool isMaxSelectedMaterialCores() const;
  bool IsMaterial(int32_t idCore) const;
  void ClearSelection();

  void InitSelect(bool isMoveToCore);
  void InitUI();
  void SetBaseSlot();
  int32_t CalcEnchantCost() const;
  bool IsWarningMaterialCore() const;
  void ToggleMaterial(int32_t idCore, const Ref<CoreListItem>& item);
  void ClearMaterialList();
  void OnClickBatchPopupConfirmButton(const std::vector<int32_t>& idSelectCores);

  void DoEnchant();
  void OnReceiveCoreEnchantResult(const std::vector<TarnCoreEnchantResult>& results);
  void OnCheckEnchantAllEnd();
  void ShowResult();
  void OnHideResult();
  void Forget();

  Ref<SceneObject> m_BaseSelectObject, m_TarSelectObject, m_SelectCompleteObject;
  Ref<SceneObject> m_SmeltFirstObject;
  Ref<CoreEnchantRateInfoItem> m_RateInfo;
  Ref<QXText> m_MaterialCoreCountText;
  Ref<UICostButtonLinker> m_CostButton;
  Template<CoreEnchantResultPopup> m_CoreEnchantResultPopupPrefab;
  Template<CoreBatchPopup> m_CoreBatchPopupPrefab;
  Ref<QXGrayScaleGroup> m_BatchButtonGrayScaleGroup;
  Ref<SceneObject> m_BaseSlotItemParentTransform, m_MaterialSlotItemParentTransform;
  Template<CoreSlotItem> m_CoreSlotItemPrefab;
  Ref<CoreEnchantMaterialInfoItem> m_CoreEnchantMaterialInfoItem;

  int32_t m_IDBaseCore = 0;
  // The pointer is const, so the vector is changed in place and never swapped for another; whoever
  // was handed the pointer keeps seeing the current choice.
  const CoreIds m_IDMaterialCores = std::make_shared<std::vector<int32_t>>();
  Ref<CoreSlotItem> m_BaseSlotItem, m_MaterialSlotItem;
  // Counts the callbacks of the running request up to ENCHANT_DELEGATE_COUNT; Forget sets it back
  // to 0.
  int32_t m_EnchantEndCount = 0;
  // Filled in steps: copies before the request, results when they arrive, the base's new state
  // once both callbacks are in.
  CoreEnchantResultPopupData m_CoreEnchantResultPopupData;
};

}  // namespace Tarn
