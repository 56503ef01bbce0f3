/*
 * Keeps a column of quest slots in step with the account data and turns a touch on one into the
 * next step for that quest. The slots are made once, in OnCreated; after that a change re-reads
 * each slot's data first and redraws its controls second. Store and user delegates stay attached
 * from creation to destruction, while touches and the shared instance follow enabling and
 * disabling. The static isUpdateQuest holds back both animations, and whatever was missed while
 * the strip was disabled is played on a later OnEnabled.
 */
#include "quests/QuickQuestInfoHandler.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/Lookup.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/character/CharacterTables.h"
#include "data/types/Constant.h"
#include "data/types/HeroTypes.h"
#include "data/world/QuestLookup.h"
#include "data/world/QuestTables.h"
#include "data/world/StageLookup.h"
#include "engine/MainThread.h"
#include "engine/Rotation.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "quests/QuestActions.h"
#include "quests/QuestSlotItem.h"
#include "quests/SubQuestInfoPopup.h"
#include "records/TarnHeroData.h"
#include "records/TarnUserData.h"
#include "server/TarnHandler.h"
#include "shell/WorldMap.h"
#include "ui/GlobalPopupManager.h"
#include "ui/PanelManager.h"

namespace Tarn {

SCENE_DATA(QuickQuestInfoHandler,
           FIELDS(m_RootObject, m_QuestSlotPrefab, m_SubQuestInfoPopupPrefab),
           IN(m_RootObject, m_SlotParent), SET(m_SlotParent.tag, "Lasting"))

namespace {
// Set in OnEnabled and emptied in OnDisabled, so it is null while no strip is enabled and callers
// of Inst() have to test it.
Ref<QuickQuestInfoHandler> s_Instance;
const OnResetWorld reset([] { QuickQuestInfoHandler::isUpdateQuest = true; });

// The initialiser runs with the other static ones, so the hooks are in place without a call from
// anywhere. They go through s_Instance and the static flag, never through a captured strip, and so
// hold no component alive.
const bool isHookSet = [] {
  AccountHooks::ShowQuestChangeAnimation = [] {
    if (s_Instance) s_Instance->ShowChangeAnimation(0);
  };
  AccountHooks::isQuestStripAnimating = [] { return QuickQuestInfoHandler::isUpdateQuest; };
  LobbyHooks::SetIsUpdateQuest = [](bool isUpdate) {
    QuickQuestInfoHandler::isUpdateQuest = isUpdate;
  };
  return true;
}();
}  // namespace

Ref<QuickQuestInfoHandler> QuickQuestInfoHandler::Inst() { return s_Instance; }

// ----- its life -----

void QuickQuestInfoHandler::OnCreated() {
  // Attached here and not in OnEnabled, so a disabled strip still has its slot data refreshed.
  Store().subQuests.updateDelegate.Add(this, &QuickQuestInfoHandler::UpdateSubQuestDatas);
  TarnHandler::updateUserDelegate.Add(this, &QuickQuestInfoHandler::UpdateUserData);
  // Has to be read before MakeSlots, which compares each slot index with it.
  m_SubQuestSlotCount = Store().user->subQuestSlot;
  MakeSlots();
  UpdateSlotDatas();
  UpdateSlots();
}
void QuickQuestInfoHandler::OnDestroyed() {
  // The store may be gone by the time the strip is destroyed, so it is asked for through the
  // pointer and tested.
  if (const auto store = AccountDataStore::instance())
    store->subQuests.updateDelegate.Remove(this, &QuickQuestInfoHandler::UpdateSubQuestDatas);
  TarnHandler::updateUserDelegate.Remove(this, &QuickQuestInfoHandler::UpdateUserData);
}
void QuickQuestInfoHandler::OnEnabled() {
  s_Instance = this;
  QuestSlotItem::onClickSlot().Add(this, &QuickQuestInfoHandler::OnClickSlot);
  // The order of the two tests matters. With isUpdateQuest off the exchange is not reached,
  // m_WasAway stays true and the catching up waits for a later enabling. On the very first
  // enabling m_WasAway is false, and nothing is replayed.
  if (!isUpdateQuest || !std::exchange(m_WasAway, false)) return;
  UpdateSlots();
  StartRoutine(ShowWhatWasDoneElsewhere());
}
Routine QuickQuestInfoHandler::ShowWhatWasDoneElsewhere() {
  co_await NextFrame();  // the slots come back after their strip
  ShowIncreaseQuestValueAnimation();
  ShowChangeAnimation(0);
}
void QuickQuestInfoHandler::OnDisabled() {
  m_WasAway = true;
  // Another strip may have been enabled before this one goes; its entry must survive, so only our
  // own is taken out.
  if (s_Instance == Ref(this)) s_Instance = {};
  QuestSlotItem::onClickSlot().Remove(this, &QuickQuestInfoHandler::OnClickSlot);
}
void QuickQuestInfoHandler::Show() { m_RootObject->SetActive(true); }
void QuickQuestInfoHandler::Hide() { m_RootObject->SetActive(false); }

// ----- the slots -----

// They share the height, from the top.
void QuickQuestInfoHandler::MakeSlots() {
  const int32_t count = Datatable::settingData->MaxSubQuest;
  const float height = m_SlotParent->size().y, each = height / static_cast<float>(count);
  for (int32_t i = 0; i < count; ++i) {
    // Offsets run evenly around zero. With a height of 600 and 3 slots each gets 200, and y
    // becomes 200, 0 and -200.
    const Vector3 position(0, (height - each) / 2 - static_cast<float>(i) * each, 0);
    const Ref<SceneObject> prefab(m_QuestSlotPrefab.tree());
    const auto slot = Util::Instantiate(prefab, position, Quaternion(1, 0, 0, 0),
                                        prefab->localScale(), m_SlotParent)
                          ->Get<QuestSlotItem>();
    slot->SetSlotIndex(i);
    // Indices start at 0, so the index equal to the slot count is the first slot beyond those the
    // user has: with 2 slots, index 2. When the count reaches MaxSubQuest, no slot gets the extra
    // marker.
    slot->SetMarker(Constant::Marker_Hero_Quest_Slot_Item + i,
                    i == m_SubQuestSlotCount ? std::vector{Constant::Marker_Hero_Quest_Add_Slot}
                                             : std::vector<int32_t>());
    m_QuestSlotItems.push_back(slot);
  }
}
void QuickQuestInfoHandler::UpdateSlotDatas() {
  for (auto& slot : m_QuestSlotItems) slot->UpdateData();
}
void QuickQuestInfoHandler::UpdateSlots() {
  for (auto& slot : m_QuestSlotItems) slot->UpdateControls();
}

// Neither argument is used: all slots are read again, whichever quest changed. Controls are left
// alone on an inactive strip.
void QuickQuestInfoHandler::UpdateSubQuestDatas(int32_t, bool) {
  UpdateSlotDatas();
  if (ActiveAndEnabled()) UpdateSlots();
}
void QuickQuestInfoHandler::UpdateUserData(UserDataFlag updateFlag) {
  // The flags are a bit mask; an update without the User bit cannot have changed the slot count.
  if ((updateFlag & UserDataFlag::User) == UserDataFlag{}) return;
  const int32_t count = Store().user->subQuestSlot;
  // Stores the new count and compares the old one in a single step. Going from 2 to 3 refreshes
  // the slots, 3 to 3 returns here.
  if (std::exchange(m_SubQuestSlotCount, count) == count) return;
  UpdateSlotDatas();
  UpdateSlots();
}

void QuickQuestInfoHandler::SetActiveCurrentQuestEffect() {
  for (auto& slot : m_QuestSlotItems) slot->SetCurrentQuestEffect();
}
// Matches each reported change to the slot that holds its quest. Slots of another type are passed
// over whatever id they carry, and the store is not asked for changes at all while the flag is
// off.
void QuickQuestInfoHandler::ShowIncreaseQuestValueAnimation() {
  if (!isUpdateQuest) return;
  for (const auto& info : Store().CheckSubQuestUpdate())
    for (auto& slot : m_QuestSlotItems)
      if (slot->slotType() == QuestSlotType::Exist && slot->idQuest() == info.subQuestId)
        slot->SetUpdateQuestInfo(info);
}
void QuickQuestInfoHandler::ShowChangeAnimation(float startDelayTime) {
  if (!isUpdateQuest) return;
  for (auto& slot : m_QuestSlotItems) slot->RunQuestChangeAnimation(startDelayTime);
}

// ----- touches -----

void QuickQuestInfoHandler::OnClickSlot(int32_t slotIndex) {
  const auto slot = m_QuestSlotItems.at(static_cast<size_t>(slotIndex));
  if (slot->slotType() == QuestSlotType::Exist) {
    // A complete quest skips the popup, and m_ShowIndex keeps its value.
    if (slot->isComplete()) return QuestActions::Complete(slot->idQuest(), {});
    m_ShowIndex = slotIndex;
    return ShowInfoPopup(slot->idQuest());
  }
  // Any other slot type looks for a hero instead. Ids below 1 count as no hero, which covers the
  // -1 of GetRecommendedQuest.
  const int32_t idHero = GetRecommendedQuest();
  if (idHero < 1) return Say(UITextEnum::QUEST_NO_QUEST);
  PanelManager::inst()->PushPanel(PanelType::DetailHero, false,
                                  {UIDetailHeroPageHandlerSubTabType::Quest, idHero});
}

// An open popup only changes its quest and keeps its actions. A new one must get them after
// ShowPopup, because the popup's own Show empties them. The hide action drops the reference, so
// the next touch opens it afresh. An empty move action, given for a single quest, hides the
// arrows.
void QuickQuestInfoHandler::ShowInfoPopup(int32_t idQuest) {
  if (m_SubQuestInfoPopup) {
    m_SubQuestInfoPopup->Init(idQuest);
    return;
  }
  m_SubQuestInfoPopup = GlobalPopupManager::Inst()->ShowPopup(m_SubQuestInfoPopupPrefab, {idQuest});
  m_SubQuestInfoPopup->SetOnClickGiveUp({this, &QuickQuestInfoHandler::OnClickGiveUp})
      ->SetOnClickComplete(Bound(this, [](int32_t id) { QuestActions::Complete(id, {}); }))
      ->SetOnClickMove(QuestCount() > 1 ? Action<bool>(this, &QuickQuestInfoHandler::OnClickMove)
                                        : Action<bool>())
      ->SetHidePopupAction(Bound(this, [this] { m_SubQuestInfoPopup = {}; }));
}
void QuickQuestInfoHandler::OnClickGiveUp(int32_t idQuest, Action<> hideAction) {
  QuestActions::GiveUp(idQuest, std::move(hideAction));
}
int32_t QuickQuestInfoHandler::QuestCount() const {
  return static_cast<int32_t>(std::ranges::count(m_QuestSlotItems, QuestSlotType::Exist,
                                                 [](auto& slot) { return slot->slotType(); }));
}
// Steps through the quests in a circle: with 3 of them, next from index 2 gives 0 and previous
// from 0 gives 2. The index is used directly on the slots, which relies on running quests filling
// them from the front without gaps.
void QuickQuestInfoHandler::OnClickMove(bool isNext) {
  const int32_t count = QuestCount();
  // Without this, stepping back with no quests would leave the index at -1, and at() would throw.
  if (count == 0) return;
  m_ShowIndex += isNext ? 1 : -1;
  if (m_ShowIndex < 0) m_ShowIndex = count - 1;
  if (m_ShowIndex >= count) m_ShowIndex = 0;
  ShowInfoPopup(m_QuestSlotItems.at(static_cast<size_t>(m_ShowIndex))->idQuest());
}

// ----- a quest to begin -----

namespace {

// The defaults are the worst value on both sides, so an untouched Priority loses to or ties with
// every other.
struct Priority {
  int32_t first = INT32_MAX, second = INT32_MIN;  // the lower first, the higher second
};

// Ranks the kind of objective first and the enemy level second: a monster of level 30 gives {1,
// 30}. Another area, a missing table row or any other objective gives the default pair.
Priority GetQuestPriority(const Datatable::SubQuest& quest, int32_t area) {
  if (quest.Area != area) return {};
  switch (static_cast<QUEST_OBJECTIVE>(quest.ObjType)) {
    case QUEST_OBJECTIVE::KILL_MONSTER: {
      const auto monster = Datatable::dtMonsterData[quest.ObjTarget_0];
      return monster ? Priority{1, monster->LevelNormal} : Priority{};
    }
    case QUEST_OBJECTIVE::CLEAR_STAGE: {
      Row<Datatable::StageEnemiesInfo> leader;
      int32_t grade = 0, level = 0;
      bool isBoss = false;
      // The call fills four values, of which only the level is used.
      return Datatable::GetStageEnemyLeaderInfo(quest.ObjTarget_0, 0, leader, grade, level, isBoss)
                 ? Priority{2, level}
                 : Priority{};
    }
    case QUEST_OBJECTIVE::OWN_ITEM:
      return {.first = 3};
    case QUEST_OBJECTIVE::SEARCH_COUNT:
      return {.first = 4};
    default:
      return {};
  }
}

}  // namespace

// Goes through the quests each hero could start now and keeps the best pair. From {1, 20}, a {1,
// 25} takes over, while {1, 10} and {2, 40} do not. Equal pairs replace, so the last of them wins,
// and a default pair is accepted as long as nothing better has been found. The result is -1 only
// if no quest passes the filter.
int32_t QuickQuestInfoHandler::GetRecommendedQuest() {
  const int32_t area = Store().GetCurrentIDArea();
  Priority best;
  int32_t idHero = -1;
  for (const auto& hero : Store().GetAllHeroDatas()) {
    for (const auto& quest : Datatable::GetDict(*Datatable::dtHeroSubQuest, hero->idHero)) {
      // Drops quests already done or running, those the store finds unfit, and those above the
      // hero's level or evolution.
      if (Store().IsCompletedQuest(false, quest->ID) || Store().IsProgressSubQuest(quest->ID) ||
          !Store().IsFitSubQuest(quest, false) || hero->level < quest->HeroLv ||
          hero->evo < quest->HeroEvo)
        continue;
      // Only one that is no worse in either counts.
      const Priority next = GetQuestPriority(*quest, area);
      if (next.first > best.first || next.second < best.second) continue;
      best = next;
      idHero = hero->idHero;
    }
  }
  return idHero;
}

}  // namespace Tarn
