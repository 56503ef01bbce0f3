/*
 * Declares the map slot for a target and its variant for a boss. The owner fills a slot through
 * one of the two SetData overloads, gets taps through the action it set, and answers with
 * SetSelect. The status stored by SetData decides the look, to which UpdateStatus can return at
 * any time.
 */
#pragma once
#include <vector>

#include "data/world/QuestLookup.h"
#include "framework/Record.h"
#include "quests/QuestPageTypes.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

struct TarnDungeonTargetData;

// A target on the map of an area: what it pays and how well it was beaten.
class TargetProgressSlotItem : public Component, public Explained {
  SCENE_CLASS(TargetProgressSlotItem, Component)
 public:
  // Virtual because the map holds boss slots through references to this class as well.
  virtual void SetData(Rec<TarnDungeonTargetData> target, int32_t idSearch, int32_t floor,
                       Vector3 scale);
  virtual void SetData(const MainQuestStageData& stage, int32_t idSearch, int32_t index,
                       Vector3 scale);
  // Set before the slot can be tapped, since OnClickSlot calls it without a check.
  void SetSelectAction(Action<int32_t /*idStage*/> a) { m_OnSelectAction = std::move(a); }
  int32_t idStage() const { return m_IDStage; }
  void UpdateStatus();
  void SetSelect(bool value);
  void OnClickSlot() { m_OnSelectAction(m_IDStage); }
  std::string Explanation() const override;

 protected:
  // Open to derived classes so that the boss slot can replace the label.
  Ref<QXText> m_DescText, m_NameText;

 private:
  struct Reward {
    int32_t idItem, count;
  };
  void SetStage(int32_t idSearch, int32_t idStage, Vector3 scale);
  // Those without an item leave no gap.
  void SetRewards(const std::vector<Reward>& rewards);

  Ref<SceneObject> m_NotClearObject, m_ClearObject, m_CurrStageObject, m_SelectObject;
  std::vector<Ref<QXImage>> m_StarImages;
  Shared<SpriteSet> m_IconSpriteSet;
  // The size of this list limits how many rewards can be shown.
  std::vector<Ref<QXPrefabGenerator>> m_RewardSlotGenerators;
  Ref<SceneObject> m_RewardAnimationObject, m_ScaleRoot;

  // Survives a selection, which changes only what is visible.
  TargetProgressStatus m_Status = TargetProgressStatus::NotClear;
  int32_t m_IDSearch = 0, m_IDStage = 0;
  Action<int32_t> m_OnSelectAction;
};

// The boss of the area.
class TargetProgressBossSlotItem : public TargetProgressSlotItem {
  SCENE_CLASS(TargetProgressBossSlotItem, TargetProgressSlotItem)
 public:
  // Both overloads are overridden; overriding just one would hide the other from calls made on
  // this type.
  void SetData(Rec<TarnDungeonTargetData> target, int32_t idSearch, int32_t floor,
               Vector3 scale) override;
  void SetData(const MainQuestStageData& stage, int32_t idSearch, int32_t index,
               Vector3 scale) override;

 private:
  void SetBoss();
  std::vector<Ref<QXImage>> m_BossFaceImages;
};

}  // namespace Tarn
