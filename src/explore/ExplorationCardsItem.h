#pragma once
#include <map>
#include <vector>

#include "data/types/ExplorationTypes.h"
#include "explore/ExplorationCardItem.h"
#include "framework/Synchronizer.h"
#include "ui/QXEffectGenerator.h"

namespace Tarn {

class ExplorationFeverCardItem;
class ExplorationGatherCardItem;
class ExplorationGuildTargetCardItem;
class ExplorationItemCardItem;
class ExplorationNPCCardItem;
class ExplorationPVPCardItem;
class ExplorationRaceCardItem;
class ExplorationStageCardItem;
class ExplorationTreasureBoxCardItem;
class ExplorationWorldBossCardItem;
class SubdueExplorationCardBehaviour;
class UIAreaSearchFeverHandler;

// The board: lays out the cards of an area's last search, reveals them one after the other and
// marks those that quests ask for. It changes nothing in the account.
class ExplorationCardsItem : public Component {
  SCENE_CLASS(ExplorationCardsItem, Component)
 public:
  static constexpr float ShowCardDelayTime = 0.15f;  // between two cards

  ExplorationCardsItem();
  Event<Ref<ExplorationCardItem>> clickExplorationCardDelegate;

  // The action runs when all cards have come, unless others are shown before.
  void Show(int32_t idSearch, bool isAnimation, Action<> completeShowAnimation);
  void Hide();
  void Refresh();

  // ----- marks -----
  void ShowTargetAnimation(bool isAnimation);
  void ShowSubTargetAnimation(bool isAnimation);
  void UpdateSubTarget(bool isAnimation = false);
  void UpdateSubQuestUI();  // the strip of running quests

  // Stars fly from the stages that were won: from all that are left, or from one.
  void ShowFeverStarAnimation();
  void ShowFeverStarAnimation(const Ref<ExplorationCardItem>& item);

  // ----- three or more extra gathering cards of one kind and grade -----
  bool IsExFever() const { return GetExFeverList().size() > 2; }
  std::vector<Ref<ExplorationCardItem>> GetExFeverList() const;
  Routine ShowExFeverStartEffect();
  void ShowExFeverLoopEffect();

  // ----- what is on it; in the order of the board -----
  const std::vector<Ref<ExplorationCardItem>>& explorationCardItems() const {
    return m_ExplorationCardItemList;
  }
  Ref<ExplorationFeverCardItem> GetRemainFeverCard() const;
  bool isAllClear() const;
  // What is left can be collected without a battle.
  bool isAllClearWithoutSpecial() const;
  int32_t AutoSuccEpsCount() const;
  bool HasMainQuestCard() const;
  bool HasDungeonTargetCard() const;
  bool HasExtraBossTargetCard() const;

 private:
  using Objects = std::vector<Ref<SceneObject>>;
  // For so many cards: how many stand in a row, and in how many rows.
  struct IntVector2 {
    int32_t x = 1, y = 1;
  };

  void MakeExplorationDatas();
  void SetExplorationCardItems();
  TemplateBase PrefabOf(EP_CATEGORY category) const;  // none: it has no view
  void ShowExplorationCard(bool isAnimation);
  void ShowEffects(const Ref<ExplorationCardItem>& item, bool isAnimation, float delay);
  void ShowEffect(const Ref<ExplorationCardItem>& item, float delay,
                  const Template<SceneObject>& prefab, Objects ExplorationCardsItem::* list);
  void ShowTarget(const Ref<QXEffectGenerator>& mark, const Ref<ExplorationCardItem>& item,
                  bool isAnimation);
  void CheckShowSubTargetAnimation(const Ref<ExplorationCardItem>& item, bool isAnimation);
  Ref<QXAnimationItem> GetSubQuestTarget();
  void Clear();
  void ClearExFeverEffects();

  Ref<UIAreaSearchFeverHandler> m_FeverStarHandler;
  Template<ExplorationFeverCardItem> m_ExplorationFeverCardPrefab;
  Template<ExplorationItemCardItem> m_ExplorationItemCardPrefab;
  Template<ExplorationPVPCardItem> m_ExplorationPVPCardPrefab;
  Template<ExplorationStageCardItem> m_ExplorationStageCardPrefab;
  Template<ExplorationTreasureBoxCardItem> m_ExplorationTreasureBoxCardPrefab;
  Template<ExplorationGatherCardItem> m_ExplorationGatherCardPrefab;
  Template<ExplorationNPCCardItem> m_ExplorationNPCCardPrefab;
  Template<ExplorationRaceCardItem> m_ExplorationRaceCardPrefab;
  Template<ExplorationWorldBossCardItem> m_ExplorationWorldBossCardPrefab;
  Template<ExplorationGuildTargetCardItem> m_ExplorationGuildTargetCardPrefab;
  Template<SubdueExplorationCardBehaviour> subdueExplorationCardPrefab;
  Ref<SceneObject> m_EffectTopParentTransform, m_EffectBottomParentTransform;
  Ref<QXEffectGenerator> m_MainQuestTargetEffectGenerator, m_ExtraBossTargetEffectGenerator;
  Template<QXAnimationItem> m_SubQuestTargetAnimationItemPrefab, m_ExFeverStartAnimationPrefab;
  Template<SceneObject> m_ExFeverLoopAnimationPrefab;
  Template<SceneObject> m_ExtraCardShowEffectPrefab, m_ExtraCardLoopEffectPrefab,
      m_DungeonAddEpShowEffectPrefab, m_DungeonAddEpLoopEffectPrefab, m_TreasureBoxShowEffectPrefab,
      m_BaseBattleShowEffectPrefab, m_BaseBattleLoopEffectPrefab, m_WorldBossCardShowEffectPrefab,
      m_WorldBossCardLoopEffectPrefab;
  std::vector<Ref<SceneObject>> m_LayoutGroupList;
  std::vector<IntVector2> m_GridCountList;  // its length is the most that fits

  int32_t m_IDSearch = 0;
  std::vector<Rec<TarnEPData>> m_ExplorationDatas;
  std::vector<Ref<ExplorationCardItem>> m_ExplorationCardItemList;
  bool m_isEnableUpdateSubQuestTarget = false;
  std::map<Ref<ExplorationCardItem>, Ref<QXAnimationItem>> m_AssignSubQuestTargets;
  std::vector<Ref<QXAnimationItem>> m_SubQuestTargetList, m_ExFeverStartEffectList;
  Objects m_ExFeverLoopEffectList, m_ShowEffectList, m_LoopEffectList;
  Synchronizer m_ShowCardSynchronizer;
  Action<> m_CompleteShowAnimationDelegate;
};

}  // namespace Tarn
