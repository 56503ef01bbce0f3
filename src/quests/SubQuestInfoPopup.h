#pragma once
#include <vector>

#include "data/types/QuestTypes.h"
#include "engine/Template.h"
#include "quests/QuestPageTypes.h"
#include "quests/SubQuestCardItem.h"
#include "ui/MaxResourceObserver.h"
#include "ui/PopupUI.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXText.h"

namespace Tarn {

class RewardSlotItem;

// A hero quest or a daily quest: what it asks for, how far it is and what it pays. The screen that
// opens it says what its buttons do.
//   {int32_t idQuest}
class SubQuestInfoPopup : public PopupUI, public INeedCheckItems {
  SCENE_CLASS(SubQuestInfoPopup, PopupUI)
 public:
  // The rewards of a quest of either kind.
  static std::vector<CheckedItem> RewardsOf(int32_t idQuest);

  void OnCreated() override;
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  std::vector<CheckedItem> OnNeedCheckItems() override { return RewardsOf(m_IDSubQuest); }

  Ref<SubQuestInfoPopup> Init(int32_t idSubQuest);  // another quest, while it is open
  // The action hides the popup.
  Ref<SubQuestInfoPopup> SetOnClickGiveUp(Action<int32_t, Action<>> a);
  Ref<SubQuestInfoPopup> SetOnClickAccept(Action<int32_t> a);
  Ref<SubQuestInfoPopup> SetOnClickComplete(Action<int32_t> a);
  Ref<SubQuestInfoPopup> SetOnClickMove(Action<bool /*isNext*/> a);  // none: nowhere to go

  void OnClickGiveUp();
  void OnClickAccept();
  void OnClickComplete();
  void OnClickPrev() { m_OnClickMove(false); }
  void OnClickNext() { m_OnClickMove(true); }

 private:
  void ShowPopup(int32_t idSubQuest);
  void SetSubQuest();
  void SetDailyQuest();
  void SetRewards();
  void SetButtons(bool isProgress, bool isComplete, bool isFit);
  static QuestObjectivePrefabType GetPrefabType(QUEST_OBJECTIVE type);
  Ref<SubQuestCardItem> AddCard();
  void ClearCards();
  void PlayCardAnimation();

  std::vector<Ref<RewardSlotItem>> m_RewardSlotItems;
  Ref<SceneObject> m_GiveUpButtonObject, m_AcceptButtonObject, m_CompleteButtonObject;
  Ref<SceneObject> m_PrevButtonObject, m_NextButtonObject;  // only among running quests
  Ref<QXGrayScaleGroup> m_AcceptGrayScaleGroup;
  Ref<QXText> m_TitleText, m_AreaText, m_ProgressText, m_ConditionText;
  Ref<SceneObject> m_ObjectiveParent;
  std::vector<Template<SubQuestCardItem>> m_ObjectivePrefabs;  // by QuestObjectivePrefabType

  Action<int32_t, Action<>> m_OnClickGiveUp;
  Action<int32_t> m_OnClickAccept, m_OnClickComplete;
  Action<bool> m_OnClickMove;
  QuestObjectivePrefabType m_PrefabType = QuestObjectivePrefabType::None;
  int32_t m_IDSubQuest = 0;
  bool m_IsFit = false;
  Color m_AreaTextColor{1}, m_ConditionTextColor{1};
  std::vector<Ref<SubQuestCardItem>> m_CardItems;
};

}  // namespace Tarn
