/*
 * Lists one hero's quests and lets the player accept, give up or complete them, from a row or from
 * a detail popup. SetData keeps the hero and must come before a refresh, since UpdateControls
 * reads it. UpdateControls rebuilds m_AllList, whose order also guides the popup's moves.
 * Accepting and giving up change one row in place, while completing rebuilds the list because the
 * quest drops out of it.
 */
#include "heroes/UIHeroQuestHandler.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "data/world/QuestLookup.h"
#include "engine/SceneData.h"
#include "quests/QuestActions.h"
#include "quests/SubQuestInfoPopup.h"
#include "records/TarnHeroData.h"
#include "ui/GlobalPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(UIHeroQuestHandler,
           FIELDS(m_ScrollRect, m_ItemPrefab, m_Obj_Empty, m_SubQuestInfoPopupPrefab),
           LABEL(m_Obj_Empty, PVP_NO_DATA), OFF(m_Obj_Empty))

// ----- the list -----

void UIHeroQuestHandler::SetData(const Ref<HeroListItem>& item) {
  m_HeroItem = item;
  UpdateControls();
}

void UIHeroQuestHandler::UpdateControls() {
  // Both are cleared together: AddRow takes a row's position from the size of m_AllList.
  m_AllList.clear();
  m_ScrollRect->Clear();
  const auto& quests = *Datatable::dtHeroSubQuest;
  const auto found = quests.find(m_HeroItem->GetID());
  if (found != quests.end()) {
    // Kept aside so that they end up below the others. If A is unfit, B runs and C fits, the rows
    // are B, C, A.
    std::vector<Row<Datatable::SubQuest>> unfit;
    for (const auto& quest : found->second) {
      if (Store().IsCompletedQuest(false, quest->ID)) continue;
      // A running quest skips both fit tests, so it stays listed even if the hero no longer meets
      // them. For the rest, the test with false decides whether the quest is listed, the one with
      // true whether it goes on top.
      const bool isProgress = Store().IsProgressSubQuest(quest->ID);
      if (!isProgress && !Store().IsFitSubQuest(quest, false)) continue;  // not known yet
      if (isProgress || Store().IsFitSubQuest(quest, true))
        AddRow(quest, isProgress);
      else
        unfit.push_back(quest);
    }
    for (const auto& quest : unfit) AddRow(quest, false);
  }
  m_Obj_Empty->SetActive(m_AllList.empty());
}

void UIHeroQuestHandler::AddRow(Row<Datatable::SubQuest> quest, bool isProgress) {
  const auto item = m_ScrollRect->GetReuseItem(m_ItemPrefab);
  // Read before the push, so the first row gets 0.
  const auto position = static_cast<int32_t>(m_AllList.size());
  m_AllList.push_back(item);
  item->SetData(m_HeroItem->GetHeroData(), quest, isProgress, position)
      ->SetOnClickInfo({this, &UIHeroQuestHandler::OnClickQuestInfo})
      ->SetOnClickGiveUp({this, &UIHeroQuestHandler::OnClickGiveUp})
      ->SetOnClickAccept({this, &UIHeroQuestHandler::OnClickAccept})
      ->SetOnClickComplete({this, &UIHeroQuestHandler::OnClickComplete});
}

// Does nothing if the quest has no row, as can happen when the list was rebuilt before the answer
// came.
void UIHeroQuestHandler::UpdateItemProgress(int32_t idQuest, bool isProgress) {
  for (const auto& item : m_AllList)
    if (item->idQuest() == idQuest) return item->UpdateProgress(isProgress);
}

// ----- quests -----

void UIHeroQuestHandler::OnClickAccept(int32_t idQuest) {
  QuestActions::Accept(idQuest,
                       Bound(this, [this, idQuest] { UpdateItemProgress(idQuest, true); }));
}
void UIHeroQuestHandler::OnClickGiveUp(int32_t idQuest, Action<> hideAction) {
  // hideAction is kept in the callback and runs after the row has changed, not at the click.
  QuestActions::GiveUp(idQuest, Bound(this, [this, idQuest, hideAction] {
                         UpdateItemProgress(idQuest, false);
                         hideAction();
                       }));
}
void UIHeroQuestHandler::OnClickComplete(int32_t idQuest) {
  // A quest that is completed already is passed over silently; the message is for one whose goals
  // aren't met.
  if (Store().IsCompletedQuest(false, idQuest)) return;
  if (!Store().IsCompleteSubQuest(idQuest)) return Say(UITextEnum::QUEST_INVALID);
  QuestActions::Complete(idQuest, {this, &UIHeroQuestHandler::UpdateControls});
}

// ----- one quest in detail, with its neighbours -----

void UIHeroQuestHandler::OnClickQuestInfo(int32_t idQuest) {
  for (size_t i = 0; i < m_AllList.size(); ++i)
    if (m_AllList[i]->idQuest() == idQuest) m_ShowPopupIndex = static_cast<int32_t>(i);
  ShowQuestInfoPopup(idQuest);
}
void UIHeroQuestHandler::OnClickMove(bool isNext) {
  const auto count = static_cast<int32_t>(m_AllList.size());
  if (count == 0) return;
  // Adding count - 1 steps back without going negative: with 3 rows, back from 0 gives 2 and on
  // from 2 gives 0. The remainder also brings an index from a longer, earlier list into range.
  m_ShowPopupIndex = (m_ShowPopupIndex + (isNext ? 1 : count - 1)) % count;
  ShowQuestInfoPopup(m_AllList[static_cast<size_t>(m_ShowPopupIndex)]->idQuest());
}

void UIHeroQuestHandler::ShowQuestInfoPopup(int32_t idQuest) {
  // Moving to a neighbour reuses the open popup, which keeps the actions given to it below.
  if (m_SubQuestInfoPopup) {
    m_SubQuestInfoPopup->Init(idQuest);
    return;
  }
  m_SubQuestInfoPopup = GlobalPopupManager::Inst()->ShowPopup(m_SubQuestInfoPopupPrefab, {idQuest});
  // Whether moving is offered is settled here, by the number of rows at opening.
  m_SubQuestInfoPopup->SetOnClickGiveUp({this, &UIHeroQuestHandler::OnClickGiveUp})
      ->SetOnClickAccept({this, &UIHeroQuestHandler::OnClickAccept})
      ->SetOnClickComplete({this, &UIHeroQuestHandler::OnClickComplete})
      ->SetOnClickMove(m_AllList.size() > 1 ? Action<bool>(this, &UIHeroQuestHandler::OnClickMove)
                                            : Action<bool>())
      ->SetHidePopupAction(Bound(this, [this] { m_SubQuestInfoPopup = {}; }));
}

}  // namespace Tarn
