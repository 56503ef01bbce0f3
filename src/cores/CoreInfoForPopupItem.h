#pragma once
#include "cores/CoreInfoItem.h"
#include "cores/CorePageTypes.h"
#include "engine/Animator.h"
#include "engine/Args.h"
#include "engine/Template.h"
#include "ui/QXButton.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXImage.h"
#include "ui/SpriteSet.h"

namespace Tarn {

class CoreListItem;
class CoreSmeltPopup;
class CoreStatChangePopup;

// Which core a view shows, and what it offers for it.
struct CoreInfoOptions {
  static constexpr int32_t kNoSlot = -1;
  int32_t idCore = 0;
  int32_t idEquipedCore = kNoSlot;  // the core in the slot that would get it; 0: that one is empty
  bool isEnableLockButton = true;
  bool isDecomposition = false;
};

// One of the account's cores with all that can be done with it. While the account hasn't got it any
// more, the view stays as it was and its buttons do nothing.
class CoreInfoForPopupItem : public Component {
  SCENE_CLASS(CoreInfoForPopupItem, Component)
 public:
  using View = Ref<CoreInfoForPopupItem>;

  const Rec<TarnCoreData>& Core() const { return core; }
  Ref<QXButton> EvolveButton() const { return m_EvolutionButton; }
  Ref<QXText> NameText() const { return nameText; }
  Ref<QXText> QualityText() const { return qualityText; }
  Ref<QXText> UncollectedText() const { return uncollectedText; }

  // ----- filling; what a fill says holds for all refreshes -----
  View SetData(const CoreInfoOptions& options);
  void SetPopupData(const CoreInfoOptions& options);
  View SetSubPageData(int32_t id);
  void SetSubPageUI(bool isSubPage);  // as a part of a page: no ground, nothing to close
  void SetWeightCombatPoint(int32_t point);
  void UpdateCoreData();
  void UpdateIdEquipedCore(int32_t idEquipedCore);
  void PlayChangeAnimation();

  // ----- what the owner does; each replaces the one before -----
  View SetOnClickEquipOnButton(Action<View> a) { return Set(m_OnClickEquipOnButton, std::move(a)); }
  View SetOnClickHideButton(Action<> a) { return Set(m_OnClickHideButton, std::move(a)); }
  View SetOnChangeInfo(Action<int32_t> a) { return Set(m_OnChangeInfo, std::move(a)); }
  View SetOnChangeEvoElement(Action<int32_t> a) { return Set(m_OnChangeEvoElement, std::move(a)); }
  View SetOnSmeltCore(Action<int32_t> a) { return Set(m_OnSmeltCore, std::move(a)); }
  View SetOnDecomposition(Action<> a) { return Set(m_OnDecompositionCore, std::move(a)); }

  // ----- buttons -----
  void OnClickMountButton();  // equip, or release
  void OnClickLikeButton();   // lock, or unlock
  void OnClickEnchantButton() { OnClickWork(CoreDetailPageSubTabType::Enchant); }
  void OnClickEvolutionButton() { OnClickWork(CoreDetailPageSubTabType::NormalEvolution); }
  void OnClickMoveButton(CoreDetailPageSubTabType subTabType);
  void OnClickChangeEvoElementButton();
  void OnClickStatChange();
  void OnClickSmeltButton();
  void OnClickDecompositionButton();
  void OnClickHideButton() { m_OnClickHideButton(); }

  static int32_t FindIndex(int32_t idHero, int32_t idCore);  // the slot; -1: it isn't worn there
  void OnChangeInfo();

  void OnCreated() override;

 private:
  template <class A>
  View Set(A& member, A action) {
    member = std::move(action);
    return this;
  }
  void ShowButtons();
  void ShowMountButton();
  void OnClickWork(CoreDetailPageSubTabType tab);
  void DoChangeEvoElement();
  void DoDecompose();

  Ref<QXText> nameText, qualityText, uncollectedText;
  Ref<QXImage> m_RootImage;
  Ref<QXText> m_EquipButtonText;
  Ref<QXButton> m_MountButton, m_HideButton, m_EnchantButton, m_StatChange, m_EvolutionButton,
      m_LikeButton, m_SmeltButton, m_DecompositionButton;
  Ref<SceneObject> m_ChangeEvoElementButton;
  Ref<QXGrayScaleGroup> m_LikeGrayScale;
  Ref<QXImage> m_LikeImage;
  Shared<SpriteSet> m_CoreLikeSpriteSet;
  Ref<Animator> m_ChangeInfoAnimator;
  Template<CoreListItem> m_CoreListItemPrefab;
  Ref<SceneObject> m_CoreListItemParentTransform;
  Ref<QXPrefabGenerator> m_CoreInfoPrefabGenerator;
  Template<CoreStatChangePopup> m_CoreStatChangePopupPrefab;
  Template<CoreSmeltPopup> m_CoreSmeltPopupPrefab;

  Rec<TarnCoreData> core;  // none: the account hasn't got it any more
  Ref<CoreListItem> m_CoreListItem;
  Ref<CoreInfoItem> m_CoreInfoItem;
  CoreInfoOptions m_Options;
  Vector3 m_OriginalScale{1};
  Action<View> m_OnClickEquipOnButton;
  Action<int32_t> m_OnChangeInfo, m_OnChangeEvoElement, m_OnSmeltCore;
  Action<> m_OnDecompositionCore, m_OnClickHideButton;
};

}  // namespace Tarn
