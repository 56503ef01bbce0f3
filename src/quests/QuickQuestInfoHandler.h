#pragma once
#include <vector>

#include "data/types/AccountTypes.h"
#include "engine/Template.h"
#include "ui/PopupUI.h"

namespace Tarn {

class QuestSlotItem;
class SubQuestInfoPopup;

// The strip of running quests on the exploration screen. A touch tells about a quest, or takes the
// reward of a complete one; a free slot leads to a hero who has something to do here.
class QuickQuestInfoHandler : public Component {
  SCENE_CLASS(QuickQuestInfoHandler, Component)
 public:
  // The one on the screen: world and daily dungeons have a strip each.
  static Ref<QuickQuestInfoHandler> Inst();
  // Off while the lobby opens the screens that led into a battle: what has changed waits.
  inline static bool isUpdateQuest = true;

  void Show();
  void Hide();
  void SetActiveCurrentQuestEffect();
  void ShowIncreaseQuestValueAnimation();
  void ShowChangeAnimation(float startDelayTime);
  const std::vector<Ref<QuestSlotItem>>& slots() const { return m_QuestSlotItems; }

  void OnCreated() override;
  void OnDestroyed() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void MakeSlots();
  void UpdateSlotDatas();
  void UpdateSlots();
  void UpdateSubQuestDatas(int32_t idQuest, bool isRemove);
  void UpdateUserData(UserDataFlag updateFlag);

  void OnClickSlot(int32_t slotIndex);
  Routine ShowWhatWasDoneElsewhere();
  void ShowInfoPopup(int32_t idQuest);
  void OnClickGiveUp(int32_t idQuest, Action<> hideAction);
  int32_t QuestCount() const;
  void OnClickMove(bool isNext);
  // The hero whose next quest fits the area best; -1 for none.
  static int32_t GetRecommendedQuest();

  Ref<SceneObject> m_RootObject, m_SlotParent;
  Template<QuestSlotItem> m_QuestSlotPrefab;
  Template<SubQuestInfoPopup> m_SubQuestInfoPopupPrefab;

  std::vector<Ref<QuestSlotItem>> m_QuestSlotItems;
  int32_t m_ShowIndex = 0;
  Ref<SubQuestInfoPopup> m_SubQuestInfoPopup;
  int32_t m_SubQuestSlotCount = 0;
  bool m_WasAway = false;  // another page was on the screen
};

}  // namespace Tarn
