#pragma once
#include <vector>

#include "cores/CorePageTypes.h"
#include "engine/Animator.h"
#include "engine/Layout.h"
#include "engine/Template.h"
#include "ui/PopupUI.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

class ChestTreasureBoxItem;
class QXAnimationEventer;

// A limit of the account that its new level has raised.
class BaseLevelUpIncreaseLicenseLinker : public Component {
  SCENE_CLASS(BaseLevelUpIncreaseLicenseLinker, Component)
 public:
  using Type = BaseLevelUpLicenseType;
  // As it was before the level and as it is now.
  static std::pair<int32_t, int32_t> ValuesOf(Type type, int32_t level);

  void SetData(Type type) { m_BaseLevelUpLicenseType = type; }
  Routine Show();  // ends when it has counted up

 private:
  void Init();
  void ShowAnimation();
  std::string GetFormatText() const;
  void EndChecker() { ++m_CurrentAnimationEndCount; }

  Ref<QXImage> m_ImageIcon;
  Ref<QXText> m_TextName, m_BeforeText, m_AfterText;
  Shared<SpriteSet> m_MaxWealthIconSpriteSet;
  Type m_BaseLevelUpLicenseType = Type::Gold;
  int32_t m_BeforeValue = 0, m_AfterValue = 0;
  int32_t m_CurrentAnimationEndCount = 0;
};

// The account has reached a new level: what that brings, and a treasure chest. It can be closed
// when the chest is open.
class BaseLevelUpPopup : public PopupUI {
  SCENE_CLASS(BaseLevelUpPopup, PopupUI)
 public:
  void OnCreated() override;
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  bool WillHidePopupByBackButtonManager() override { return m_ScreenButtonObject->active(); }
  void OnClickScreenButton() { HideNoArgument(); }

 private:
  void OnAnimationCB(const std::string& animationStr);
  void ShowIncreaseWealthAnimation();
  Routine ShowAnimation();
  Ref<SceneObject> MakeRow();
  void ShowTresureBoxRewardItem();
  void OnChestOpened();
  void ClearWealthItems();

  Ref<SceneObject> m_AnimationObject;
  Ref<QXText> m_LevelText;
  Ref<QXAnimationEventer> m_AnimationEventer;
  Ref<Animator> m_Animator;
  Ref<ChestTreasureBoxItem> m_ChestTreasureBoxItem;
  Ref<SceneObject> m_ScreenButtonObject, m_WealthItemRoot;
  Template<BaseLevelUpIncreaseLicenseLinker> m_WealthItemListPrefab;
  Template<RowLayout> m_WealthItemRowPrefab;
  int32_t m_MaxWealthColumn = 2;

  std::vector<BaseLevelUpLicenseType> m_IncreaseItemList;
  std::vector<Ref<SceneObject>> m_ListWealthRowItem, m_ListWealthItem;
};

// How far the account is on its way to the next level.
class BaseExpToolTipLinker : public Component {
  SCENE_CLASS(BaseExpToolTipLinker, Component)
 public:
  bool Init();  // false, and hidden, at the last level

 private:
  Ref<QXText> m_CurrentExpText, m_RemainExpText;
};

}  // namespace Tarn
