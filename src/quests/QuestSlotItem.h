#pragma once
#include <optional>
#include <string>
#include <vector>

#include "quests/QuestPageTypes.h"
#include "records/QuestRecords.h"
#include "ui/MaxResourceObserver.h"
#include "ui/QXButton.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXText.h"

namespace Tarn {

class QuestSlotThumbnailItem;

// One of the slots for running quests on the exploration screen.
class QuestSlotItem : public Component, public INeedCheckItems {
  SCENE_CLASS(QuestSlotItem, Component)
 public:
  static Event<int32_t /*slotIndex*/>& onClickSlot();  // of those that can be used

  QuestSlotType slotType() const { return m_SlotType; }
  int32_t idQuest() const { return m_IDQuest; }  // 0 when there is none
  bool isComplete() const;

  void SetSlotIndex(int32_t slotIndex) { m_SlotIndex = slotIndex; }
  void UpdateData();
  void UpdateControls();
  void SetMarker(int32_t marker, const std::vector<int32_t>& extraMarkers);
  // Plays while a card of the board brings the quest on.
  void SetCurrentQuestEffect();

  // Progress is shown when both have come: what has changed, and the word to show it.
  void SetUpdateQuestInfo(const QuestUpdateInfo& info);
  void RunQuestChangeAnimation(float delay);

  std::vector<CheckedItem> OnNeedCheckItems() override;
  void OnClickBackground();
  void OnDisabled() override;

 private:
  std::string GetLockText() const;
  Routine QuestChange(float delay);
  void EndQuestChange(bool isComplete);

  Ref<QXText> m_QuestNameText;
  Ref<QXEffectGenerator> m_CurrentQuestEffect;
  Ref<QuestSlotThumbnailItem> m_ThumbnailItem;
  Ref<QXButton> m_Button;

  QuestSlotType m_SlotType = QuestSlotType::Lock;
  int32_t m_IDQuest = 0, m_SlotIndex = 0;
  bool m_IsReportArrived = true;
  bool m_IsAnimating = false;
  std::optional<QuestUpdateInfo> m_QuestUpdateInfo;
  RoutineHandle m_QuestChange;
};

}  // namespace Tarn
