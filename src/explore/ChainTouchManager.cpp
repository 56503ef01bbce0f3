/*
 * Opens tapped cards on screen at once and reports them to the server as one batch. A tap is
 * checked against the player's limits, which also count what the waiting cards bring, then the
 * card joins m_ChainItems and the delay starts over. When the delay ends or a click lands
 * elsewhere, DoSuccessEPs hands the batch to Collect, and a successful answer updates the quests
 * before the held click is delivered. The dry-run counts, the chest count and the card list belong
 * to one batch and start over together.
 */
#include "explore/ChainTouchManager.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/items/ItemLookup.h"
#include "data/types/SpecialItemID.h"
#include "engine/Input.h"
#include "engine/SceneData.h"
#include "explore/AutoExplorationManager.h"
#include "explore/ExplorationItemCardItem.h"
#include "explore/ExplorationTreasureBoxCardItem.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "records/TarnEPData.h"
#include "server/ExplorationRequests.h"
#include "server/QXRequest.h"
#include "shell/WorldMap.h"
#include "ui/SystemPopupManager.h"
#include "ui/UIHooks.h"

namespace Tarn {

SCENE_DATA(ChainTouchManager)

static Ref<ChainTouchManager>& Instance() {
  static Ref<ChainTouchManager> i;
  return i;
}
Ref<ChainTouchManager> ChainTouchManager::inst() { return Instance(); }
void ChainTouchManager::OnCreated() { Instance() = this; }

// Runs during static initialisation, so the hook is set without any call from elsewhere. True
// tells the caller that the click has been taken over; false, with no manager or no waiting cards,
// leaves the click to it.
static const bool isHookSet = [] {
  UIHooks::DeferClick = [](Action<> click) {
    const auto manager = ChainTouchManager::inst();
    if (!manager || !manager->isChainTouch()) return false;
    manager->SetOnOtherTouch(std::move(click));
    return true;
  };
  return true;
}();

static void ShowFullMessage(int32_t idItem) {
  AccountHooks::ShowMessage(
      Datatable::GetUIText(UITextEnum::COMMON_RESOURCE_MAX, Datatable::GetItemName(idItem)));
}

// ----- taps -----

void ChainTouchManager::CheckChainTouch(const Ref<ExplorationCardItem>& item) {
  // A card that already waits is ignored, or its number would go to the server twice.
  if (std::ranges::find(m_ChainItems, item) != m_ChainItems.end()) return;
  item->object()->SetTag("");  // Enter goes on at once, also when a limit keeps the card there
  if (auto single = item.As<ExplorationItemCardItem>())
    CheckReceiveItemSingleTreasure(single);
  else if (auto chest = item.As<ExplorationTreasureBoxCardItem>())
    CheckReceiveNormalTreasure(chest);
}

void ChainTouchManager::CheckReceiveItemSingleTreasure(const Ref<ExplorationItemCardItem>& item) {
  m_NotAnimationItems.clear();
  const auto& ep = *item->epData();
  // A pass also books the quantity in m_TempDryRunItems, so the next card is checked against this
  // one too. A refused card is not booked and doesn't join the batch.
  if (CheckReceiveItem(ep.value, ep.quantity, false)) {
    item->PlayReleaseAnimation();
    StartChainTouch(item);
  } else if (!onOverItemAction.Ask(false, ep.value)) {
    ShowFullMessage(ep.value);
  }
}

void ChainTouchManager::CheckReceiveNormalTreasure(
    const Ref<ExplorationTreasureBoxCardItem>& item) {
  std::vector<int32_t> full;
  // A count of 0 asks whether there is room at all and books nothing. Items the player has muted
  // are left out, so they never raise a question.
  for (const int32_t id : {SpecialItemID::Cash, SpecialItemID::Ether, SpecialItemID::Gold})
    if (!CheckReceiveItem(id, 0, true) &&
        std::ranges::find(Store().maxOverNotiOffIDItems, id) == Store().maxOverNotiOffIDItems.end())
      full.push_back(id);
  ShowPopup(std::move(full), Bound(item, [this, item] { OpenNormalTreasure(item); }));
}

void ChainTouchManager::OpenNormalTreasure(const Ref<ExplorationTreasureBoxCardItem>& item) {
  // Now the real quantities are checked and booked. The chest opens even if something doesn't fit;
  // such items only go on the list that the animation gets.
  for (const auto& [id, entry] : item->epData()->item)
    if (!CheckReceiveItem(entry->idItem, entry->quantity, true))
      m_NotAnimationItems.push_back(entry->idItem);
  item->PlayReleaseAnimation(m_NotAnimationItems);
  ++m_TreasureBoxCount;
  StartChainTouch(item);
}

void ChainTouchManager::ShowPopup(std::vector<int32_t> idItems, Action<> open) {
  if (idItems.empty()) return open();
  const int32_t id = idItems.front();
  // A listener that returns true has taken over: the chest stays closed and the remaining items
  // are not asked about.
  if (onOverItemAction.Ask(false, id)) return;
  idItems.erase(idItems.begin());
  // During automatic play a message replaces the question, so nothing has to be answered and the
  // chest still opens.
  if (AutoExplorationManager::IsPlaying() && !Input::Delivering()) {
    ShowFullMessage(id);
    m_NotAnimationItems.push_back(id);
    return ShowPopup(std::move(idItems), std::move(open));
  }
  SystemPopupManager::Inst()
      ->ShowCheckSystemPopup(Datatable::GetUIText(UITextEnum::COMMON_RESOURCE_MAX_CONTINUE,
                                                  Datatable::GetItemName(id)),
                             UITextEnum::COMMON_NEVER_SEE_AGAIN)
      ->SetOnClickOKButton(Bound(this, [=, this](bool isNeverAgain) {
        if (isNeverAgain) Store().maxOverNotiOffIDItems.push_back(id);
        m_NotAnimationItems.push_back(id);
        ShowPopup(idItems, open);
      }));
}

// Counts what the cards that wait already bring.
bool ChainTouchManager::CheckReceiveItem(int32_t idItem, int32_t count, bool isCheckItemType) {
  if (isCheckItemType && (idItem == SpecialItemID::CoreInventory ||
                          Datatable::GetItemType(idItem) == ITEM_TYPE::CORE_SUMMON)) {
    // Cores take slots instead of adding to an amount. With 100 slots, 98 cores owned and 1
    // waiting, one more passes and the next is refused.
    const auto cores = static_cast<int32_t>(Store().core->inventory.size()) + m_CoreTempCount;
    if (cores >= Store().core->currentMaxSlotCount()) return false;
    m_CoreTempCount += count;
    return true;
  }
  const auto waiting = m_TempDryRunItems.find(idItem);
  const int32_t base = waiting == m_TempDryRunItems.end() ? 0 : waiting->second;
  if (!Store().IsEnableReceiveItemMaxValue(idItem, base, count, false, false)) return false;
  if (count != 0) m_TempDryRunItems[idItem] = base + count;
  return true;
}

// ----- the cards that wait -----

void ChainTouchManager::StartChainTouch(const Ref<ExplorationCardItem>& item) {
  m_ChainItems.push_back(item);
  // Stopping the old delay first makes it count from the latest tap. Otherwise an earlier one
  // would send the batch while the player is still tapping.
  StopRoutine("CheckChainTouchEnumerator");
  StartRoutine(CheckChainTouchEnumerator());
}

Routine ChainTouchManager::CheckChainTouchEnumerator() {
  // The setting is in milliseconds: 500 waits half a second.
  co_await WaitSeconds(static_cast<double>(Datatable::settingData->ChainTouchDelay) * 0.001);
  DoSuccessEPs();
}

void ChainTouchManager::SetOnOtherTouch(Action<> action) {
  // One click is held at a time. The first is kept and a later one is dropped.
  if (m_OnOtherTouch) return;
  m_OnOtherTouch = std::move(action);
  StopRoutine("CheckChainTouchEnumerator");
  DoSuccessEPs();
}

void ChainTouchManager::DoSuccessEPs() {
  if (m_ChainItems.empty()) return;
  m_TempDryRunItems.clear();
  m_CoreTempCount = 0;
  // The members are emptied before the request starts, so cards tapped while it runs form a new
  // batch.
  StartRoutine(Collect(std::exchange(m_ChainItems, {}), std::exchange(m_TreasureBoxCount, 0)));
}

// The cards are taken by value because the routine outlives its caller's temporaries. All go under
// the first card's idSearch, so a batch must come from one area.
Routine ChainTouchManager::Collect(Cards items, int32_t treasureBoxCount) {
  std::vector<int32_t> epNumList;
  for (auto& item : items) epNumList.push_back(item->epData()->epNum);
  const auto request =
      TarnHandler::doSuccTreasures(items.front()->epData()->idSearch, epNumList, false);
  co_await request->WaitForResponse();
  // They look as if they were open, unless they were drawn anew meanwhile.
  for (auto& item : items)
    if (item) item->Refresh();
  if (request->state() == QXRequest::State::Success)
    SuccessAction(treasureBoxCount);
  else
    m_OnOtherTouch = nullptr;
}

void ChainTouchManager::SuccessAction(int32_t treasureBoxCount) {
  Store()
      .UpdateDailyQuestAction(DAILY_QUEST_OBJECTIVE::COUNT_TREASURE_BOX, treasureBoxCount, 0)
      ->UpdateSubQuestAction(QUEST_OBJECTIVE::GET_TREASURE, 0, treasureBoxCount);
  Store().RunQuestClientDataUpdate(Bound(this, [this] {
    Store().CheckQuest();
    m_OnUpdateSubQuest();
    AccountHooks::CheckTrigger(EVENT_TRIGGER::OWN_ITEM);
    // Taken out of the member before it runs, so the click can itself lead to another held one.
    // During a tutorial it is dropped.
    const auto click = std::exchange(m_OnOtherTouch, {});
    if (!LobbyHooks::isTutorialPlaying()) Input::Deliver([&] { click(); });
  }));
}

}  // namespace Tarn
