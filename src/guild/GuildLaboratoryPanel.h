#pragma once
#include <vector>

#include "data/Table.h"
#include "ui/Panel.h"
#include "ui/PopupUI.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

namespace Datatable {
struct GBResearchCost;
struct GBResearchSkill;
}  // namespace Datatable

// The price of a research: resources of the guild's storages, and guild coins.
class GuildLaboratoryCostButtonItem : public Component {
  SCENE_CLASS(GuildLaboratoryCostButtonItem, Component)
 public:
  Action<> onChange;  // the research has to be drawn again

  // isCheckCost: a touch first checks whether the guild can do it.
  Ref<GuildLaboratoryCostButtonItem> SetData(Row<Datatable::GBResearchCost> cost, bool isCheckCost);
  Ref<GuildLaboratoryCostButtonItem> SetOnClick(Action<> action);
  void OnClickItem();

  void OnCreated() override;

 private:
  bool CheckCost() const;

  std::vector<Ref<QXImage>> m_ResourceIconImages;
  Shared<SpriteSet> m_IconSpriteSet;
  Ref<QXText> m_ResourceCostText;
  Ref<SceneObject> m_GuildCoinObject;
  Ref<QXText> m_GuildCoinText;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
  Color m_ResourceColor{1}, m_CoinColor{1};
  Row<Datatable::GBResearchCost> m_Cost;
  bool m_IsEnable = false, m_IsCheckCost = false;
  Action<> m_OnClickItem;
};

// The next step of a research. Opened with (level, isMaxLevel, skill, cost).
class GuildLaboratoryUpgradePopup : public PopupUI {
  SCENE_CLASS(GuildLaboratoryUpgradePopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void InitData(int32_t level, bool isMaxLevel, Row<Datatable::GBResearchSkill> skill,
                Row<Datatable::GBResearchCost> cost);
  void SetOnCompleteUpgrade(Action<> action) {
    m_CostButtonItem->onChange = m_OnCompleteUpgrade = std::move(action);
  }
  void OnClickUpgrade();
  void OnClickMaxLevel();
  void OnClickClose() { HideNoArgument(); }

 private:
  int32_t m_IDGBResearchSkill = 0;
  Ref<SceneObject> m_BeforeLockObject, m_BeforeUnLockObject, m_AfterLockObject, m_AfterUnLockObject;
  Ref<QXText> m_BeforeLevelText, m_BeforeStatText, m_AfterLevelText, m_AfterStatText;
  Ref<QXText> m_DescText, m_ConditionText;
  Ref<SceneObject> m_MaxLevelButton;
  Ref<GuildLaboratoryCostButtonItem> m_CostButtonItem;
  Ref<QXEffectGenerator> m_CompleteEffect;
  Action<> m_OnCompleteUpgrade;
};

class GuildLaboratoryListItem : public QXScrollRectItem {
  SCENE_CLASS(GuildLaboratoryListItem, QXScrollRectItem)
 public:
  void SetData(Row<Datatable::GBResearchSkill> skill, int32_t level);
  void UpdateUI();
  void OnClickUpgradeButton();
  void OnCompleteUpgrade();

 private:
  Row<Datatable::GBResearchSkill> m_GBResearchSkill;
  Row<Datatable::GBResearchCost> m_GBResearchCost;  // of the next level; none at the highest
  int32_t m_CurrentLevel = 0;
  Ref<QXText> m_NameText, m_LevelText, m_DescText;
  Ref<SceneObject> m_LockObject, m_UnLockObject, m_MaxLevelButton;
  Ref<GuildLaboratoryCostButtonItem> m_CostButtonItem;
  Template<GuildLaboratoryUpgradePopup> m_GuildLaboratoryUpgradePopupPrefab;
  Ref<GuildLaboratoryUpgradePopup> m_GuildLaboratoryUpgradePopup;  // while it is open
};

// What strengthens the guild's units in its battles.
class GuildLaboratoryPanel : public Panel {
  SCENE_CLASS(GuildLaboratoryPanel, Panel)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override { CompleteHideAnimation(); }
  void ShowPanel();

 private:
  Ref<QXScrollRect> m_ScrollRect;
  Template<GuildLaboratoryListItem> m_GuildLaboratoryListItemPrefab;
};

}  // namespace Tarn
