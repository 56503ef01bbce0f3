/*
 * Runs one slot for a quest: what it holds, how it looks, what a touch does and how progress is
 * played. UpdateData works out type and quest from the account, and UpdateControls paints them, so
 * they are called in that order and after SetSlotIndex. Progress takes two calls:
 * SetUpdateQuestInfo leaves the news, and RunQuestChangeAnimation starts a routine that waits for
 * the report and hands the animation to the thumbnail. While that plays, m_IsAnimating keeps
 * touches out, until the animation ends, the slot is repainted or it is disabled.
 */
#include "quests/QuestSlotItem.h"

#include <algorithm>
#include <numeric>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameRules.h"
#include "data/Texts.h"
#include "data/world/AreaLookup.h"
#include "data/world/QuestLookup.h"
#include "data/world/QuestTables.h"
#include "engine/MainThread.h"
#include "engine/SceneData.h"
#include "framework/SafeMath.h"
#include "quests/QuestSlotThumbnailItem.h"
#include "quests/SubQuestInfoPopup.h"
#include "records/TarnUserData.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(QuestSlotItem, FIELDS(m_Button, m_QuestNameText, m_ThumbnailItem, m_CurrentQuestEffect),
           ON(m_Button, self), HEADING(m_QuestNameText, QUEST_NAME),
           BIND(m_Button, OnClickBackground),
           EXPLAINED_AS(m_Button, "Quests that you have taken stand here until they are done."),
           WITH(self, MaxResourceObserver))

Event<int32_t>& QuestSlotItem::onClickSlot() {
  // One event serves all slots and outlives them, so its listeners are cleared when the world is
  // reset.
  static Event<int32_t> e;
  static const OnResetWorld reset([] { e.Clear(); });
  return e;
}

// ----- what stands in it -----

void QuestSlotItem::UpdateData() {
  const auto& running = Store().subQuests;
  const bool isUsed = m_SlotIndex < static_cast<int32_t>(running.size());
  // A running quest comes before the count of open slots. With one quest running and two slots
  // open, index 0 is Exist, 1 is Empty and 2 is Lock. Disable is not a result of this.
  m_SlotType = isUsed                                     ? QuestSlotType::Exist
               : m_SlotIndex < Store().user->subQuestSlot ? QuestSlotType::Empty
                                                          : QuestSlotType::Lock;
  m_IDQuest = isUsed ? running.at(static_cast<size_t>(m_SlotIndex)) : 0;
}

void QuestSlotItem::UpdateControls() {
  // SetSlotType below kills the animation whose end would have cleared the flag, and with the flag
  // left on the slot would ignore touches.
  m_IsAnimating = false;  // this ends it
  m_ThumbnailItem->SetSlotType(m_SlotType, m_SlotType == QuestSlotType::Lock);
  m_QuestNameText->SetText(m_SlotType == QuestSlotType::Empty
                               ? Datatable::GetUIText(UITextEnum::QUEST_SLOT_EMPTY)
                               : GetLockText());
  m_QuestNameText->SetColor(Color(1));
  if (m_SlotType == QuestSlotType::Exist) {
    // Gives "area: name", or the name alone when the area has none.
    const auto show = [this](const std::string& area, const std::string& name) {
      m_QuestNameText->SetText(area.empty() ? name : area + ": " + name);
    };
    if (const auto subQuest = Datatable::dtSubQuest[m_IDQuest]) {
      show(Datatable::GetAreaNumberNameByArea(subQuest->Area), subQuest->Name());
      QXExtensions::SetGameColor(m_QuestNameText, ColorType::Highlight);
    } else if (const auto dailyQuest = Datatable::dtDailyQuest[m_IDQuest]) {
      const auto searchType = static_cast<SEARCH_TYPE>(dailyQuest->SearchType);
      show(Datatable::GetDailyQuestSearchTypeName(searchType), dailyQuest->Name());
      m_QuestNameText->SetColor(Datatable::GetDailyQuestSearchTypeColor(searchType));
    }
    // Has to follow SetSlotType, which shows the unlocked part but leaves icon and progress of a
    // running quest to this call.
    m_ThumbnailItem->SetData(m_IDQuest, isComplete());
  }
  SetCurrentQuestEffect();
}

std::string QuestSlotItem::GetLockText() const {
  // The index counts from 0 and the table from 1, so index 2 asks for slot 3.
  return Datatable::GetUIText(UITextEnum::QUEST_SLOT_LOCK,
                              Datatable::GetMasterLevelByQuestSlot(m_SlotIndex + 1));
}

bool QuestSlotItem::isComplete() const {
  return m_SlotType == QuestSlotType::Exist && Store().IsCompleteSubQuest(m_IDQuest);
}

void QuestSlotItem::SetCurrentQuestEffect() {
  if (Store().IsSubQuestTarget(m_IDQuest))
    m_CurrentQuestEffect->Play();
  else
    m_CurrentQuestEffect->Stop();
}

void QuestSlotItem::SetMarker(int32_t marker, const std::vector<int32_t>& extraMarkers) {
  m_Button->SetMarker(marker, extraMarkers);
}

// ----- touches -----

std::vector<CheckedItem> QuestSlotItem::OnNeedCheckItems() {
  // Just a finished quest has rewards to hand out on a touch, so for the others there is nothing
  // to check.
  return isComplete() ? SubQuestInfoPopup::RewardsOf(m_IDQuest) : std::vector<CheckedItem>();
}

void QuestSlotItem::OnClickBackground() {
  // During the animation the thumbnail still shows the old progress, so a touch has to wait for
  // its end.
  if (m_IsAnimating || m_SlotType == QuestSlotType::Disable) return;
  if (m_SlotType == QuestSlotType::Lock) return AccountHooks::ShowMessage(GetLockText());
  onClickSlot().Raise(m_SlotIndex);
}

// ----- progress -----

// News that haven't been shown yet outlast a report without any.
void QuestSlotItem::SetUpdateQuestInfo(const QuestUpdateInfo& info) {
  // Counts of {0, 0, 0} leave earlier news in place, while a single count of 1 replaces them.
  if (std::ranges::any_of(info.currentCounts, [](int32_t count) { return count >= 1; }))
    m_QuestUpdateInfo = info;
  // Set even without news, or the waiting routine would never go on.
  m_IsReportArrived = true;
}

void QuestSlotItem::RunQuestChangeAnimation(float delay) {
  // News that come while the slot is hidden stay stored for a later call. A new call replaces a
  // routine that is still waiting.
  if (!ActiveAndEnabled()) return;
  StopRoutine(m_QuestChange);
  m_QuestChange = StartRoutine(QuestChange(delay));
}

Routine QuestSlotItem::QuestChange(float delay) {
  while (!m_IsReportArrived) co_await NextFrame();
  // The news are taken out, so they are played once. If they belong to a quest that has left this
  // slot, they are dropped here.
  if (const auto info = std::exchange(m_QuestUpdateInfo, {});
      info && info->subQuestId == m_IDQuest) {
    m_IsAnimating = true;
    const bool isComplete =
        info->IsCompleteObject(0) && info->IsCompleteObject(1) && info->IsCompleteObject(2);
    const Action<> end(this, [this, isComplete] { EndQuestChange(isComplete); });
    const auto sum = [](const auto& counts) {
      return std::accumulate(counts.begin(), counts.end(), int64_t{0});
    };
    // The share of all objectives together that was gained: 4 new steps of 4 + 1 give 400 / 5 =
    // 80. The sums are 64 bits wide, so the factor 100 can't overflow them.
    const int32_t percent = ZU::Util::Truncate(ZU::Util::Ratio(
        static_cast<double>(sum(info->currentCounts) * 100), sum(info->objectiveCounts)));
    const Tween tween = isComplete ? m_ThumbnailItem->ShowCompleteAnimation(end)
                                   : m_ThumbnailItem->ShowIncreaseAnimation(percent, end);
    tween.SetDelay(delay);
  }
  // The next run has to wait for a report of its own.
  m_IsReportArrived = false;
}

void QuestSlotItem::EndQuestChange(bool isComplete) {
  m_IsAnimating = false;
  // The new total appears now, after the animation has announced it.
  m_ThumbnailItem->SetData(m_IDQuest, isComplete);
}
void QuestSlotItem::OnDisabled() {
  // The animation is cut short and the slot brought to its final state, since SetData also cancels
  // the tween.
  if (m_IsAnimating) EndQuestChange(isComplete());
}

}  // namespace Tarn
