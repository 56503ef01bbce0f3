#pragma once
#include <vector>

#include "data/types/TownTypes.h"
#include "engine/Tween.h"
#include "town/TownPageTypes.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/QXButton.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

class BasePlantItem;

// What can be done with the touched building: one button of the bar.
class BaseNavigationButtonItem : public Component, public Explained {
  SCENE_CLASS(BaseNavigationButtonItem, Component)
 public:
  bool isSaveButtonItem() const { return m_Type == BaseNavigationButtonType::Save; }

  // The sprite is that of the plant's resource, for the button that collects it.
  void SetItem(BUILDING idBuilding, BaseNavigationButtonType navigationButtonType,
               const Ref<Sprite>& saveSprite, SaveBtnState state);
  void UpdateSaveBtnState(SaveBtnState state);
  void SetOnClickButton(Action<BaseNavigationButtonType> action) {
    m_OnClickThisItem = std::move(action);
  }
  Tween ShowItem(double delayTime);
  Tween HideItem(double delayTime);
  void KillAnimation() { m_CurrentSequence.Kill(); }
  void OnClickThisButton();
  std::string Explanation() const override;
  void OnCreated() override;

 private:
  void SetGuildDonation();
  void SetGuildDonationEnable();

  Ref<QXButton> m_ItemButtom;
  Ref<QXImage> m_BGImage, m_IconImage, m_NotiIconImage;
  Ref<QXText> m_NameText;
  Ref<TimeTextLinker> m_TimeTextLinker;
  Ref<QXGrayScaleGroup> m_GrayScale;
  Ref<SceneObject> m_LockObject;
  Shared<SpriteSet> m_BaseDetailInfoButtonSpriteSet;
  Action<BaseNavigationButtonType> m_OnClickThisItem;
  BaseNavigationButtonType m_Type{};
  Color m_TempTextColor{1};
  TweenSequence m_CurrentSequence;
  BUILDING m_IDLockContentBuilding = BUILDING::NONE;  // as long as that one isn't open
};

// The bar of these buttons under the building's name.
class BaseNavigatior : public Component {
  SCENE_CLASS(BaseNavigatior, Component)
 public:
  static constexpr double ITEM_ANIMATION_DELAY_TIME = 0.02;  // seconds from button to button
  static constexpr float SHADOW_IMAGE_ALPHA = 0.3f;
  static constexpr double ALPHA_ANIMATION_DURATION_TIME = 0.4;

  void Show(BUILDING idBuilding, const std::vector<BaseNavigationButtonType>& navigationButtonTypes,
            const Ref<Sprite>& sprite, SaveBtnState saveBtnState);
  void Hide();
  bool isOpen() const { return object()->ActiveInScene() && !m_IsHiding; }
  void UpdateUI(SaveBtnState saveBtnState);
  // After Show.
  void SetSelectItem(const Ref<BasePlantItem>& item) { m_SelectItem = item; }
  void SetOnClickButton(Action<BaseNavigationButtonType> action) {
    m_OnClickButton = std::move(action);
  }
  void OnClickHide() { Hide(); }
  void OnClickButtonItem(BaseNavigationButtonType type);
  void OnDestroyed() override { m_Tweener.Kill(); }

 private:
  Tween Fade(float from, float to);
  void CheckHideAnimationEnd();
  void ClearItems();

  Ref<SceneObject> m_ButtonItemParentTransform;
  Template<BaseNavigationButtonItem> m_ButtonItemPrefab;
  Ref<QXImage> m_ShadowImage;
  Ref<QXText> m_NameText;
  Tween m_Tweener;
  Action<BaseNavigationButtonType> m_OnClickButton;
  std::vector<Ref<BaseNavigationButtonItem>> m_Items;
  size_t m_CompleteCount = 0;  // motions of the way out that are over
  bool m_IsWaiting = false;    // stays active when it has hidden
  bool m_IsHiding = false;     // on its way out
  Ref<BasePlantItem> m_SelectItem;
};

}  // namespace Tarn
