/*
 * Shows one quest, sub or daily, with its rewards, conditions, progress and objective cards, and
 * passes button presses to actions set by whoever opened it. Show empties those actions and then
 * fills the popup; the opener sets its own afterwards, and Init later swaps the quest without
 * touching them. The current id in m_IDSubQuest drives all the filling methods and the buttons.
 * Cards come from a pool and go back to it on each change of quest and on hiding, once their
 * tweens are stopped.
 */
#include "quests/SubQuestInfoPopup.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameRules.h"
#include "data/world/AreaLookup.h"
#include "data/world/QuestLookup.h"
#include "data/world/QuestTables.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "framework/StringFormat.h"
#include "records/TarnHeroData.h"
#include "shop/RewardSlotItem.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// AddCard indexes m_ObjectivePrefabs by QuestObjectivePrefabType, so the order of the card kinds
// here has to follow the values of that enum.
SCENE_DATA(SubQuestInfoPopup,
           FIELDS(m_TitleText, m_AreaText, m_ConditionText, m_ProgressText, m_ObjectiveParent,
                  m_RewardSlotItems, m_GiveUpButtonObject, m_AcceptButtonObject,
                  m_AcceptGrayScaleGroup, m_CompleteButtonObject, m_PrevButtonObject,
                  m_NextButtonObject, m_ObjectivePrefabs),
           SET(m_RewardSlotItems, 2), WITH(m_ObjectiveParent, RowLayout),
           ON(m_AcceptGrayScaleGroup, m_AcceptButtonObject), SET(m_ObjectivePrefabs, 4),
           KIND(m_ObjectivePrefabs, SubQuestStageCardItem, SubQuestItemCardItem,
                SubQuestETCCardItem, SubQuestCardItem),
           BIND(m_GiveUpButtonObject, OnClickGiveUp), BIND(m_AcceptButtonObject, OnClickAccept),
           BIND(m_CompleteButtonObject, OnClickComplete),
           WITH(m_CompleteButtonObject, MaxResourceObserver), BIND(m_PrevButtonObject, OnClickPrev),
           BIND(m_NextButtonObject, OnClickNext), HANDLERS(OnClickDefaultHideAction),
           LABEL(m_NextButtonObject, "Next"), LABEL(m_PrevButtonObject, "Previous"),
           LABEL(m_AcceptButtonObject, COMMON_ACCEPT),
           LABEL(m_CompleteButtonObject, QUEST_GETREWARD), EXPECTED(m_CompleteButtonObject),
           LABEL(m_GiveUpButtonObject, QUEST_GIVEUP), LABEL(OnClickDefaultHideAction, COMMON_CLOSE),
           HEADING(m_ConditionText, QUEST_START_CONDITION),
           HEADING(m_ProgressText, COMMON_PROGRESS))

std::vector<CheckedItem> SubQuestInfoPopup::RewardsOf(int32_t idQuest) {
  // Both tables name their reward fields alike, so one generic lambda reads either row. A reward
  // without an item gets count 0, whatever the table holds. An id in neither table gives an empty
  // list.
  const auto rewards = [](const auto& row) -> std::vector<CheckedItem> {
    return {{row->RewardItemID_0, row->RewardItemID_0 != 0 ? row->RewardItemVal_0 : 0},
            {row->RewardItemID_1, row->RewardItemID_1 != 0 ? row->RewardItemVal_1 : 0}};
  };
  if (const auto row = Datatable::dtSubQuest[idQuest]) return rewards(row);
  if (const auto row = Datatable::dtDailyQuest[idQuest]) return rewards(row);
  return {};
}

// ----- its life -----

void SubQuestInfoPopup::OnCreated() {
  Super::OnCreated();
  // The colours are kept before any quest is shown, since filling the popup overwrites them.
  m_AreaTextColor = m_AreaText->color();
  m_ConditionTextColor = m_ConditionText->color();
}
void SubQuestInfoPopup::Show(const Args& values) {
  Super::Show(values);
  // Those of the last screen that had it open.
  m_OnClickGiveUp = {};
  m_OnClickAccept = m_OnClickComplete = {};
  SetOnClickMove({});
  if (!values.empty()) ShowPopup(values[0].As<int32_t>());
  CompleteShowAnimation();
}
// The cards go back to the pool before the hiding is reported as complete.
void SubQuestInfoPopup::Hide(const Args& values) {
  ClearCards();
  CompleteHideAnimation();
}

Ref<SubQuestInfoPopup> SubQuestInfoPopup::Init(int32_t idSubQuest) {
  ShowPopup(idSubQuest);
  return this;
}
Ref<SubQuestInfoPopup> SubQuestInfoPopup::SetOnClickGiveUp(Action<int32_t, Action<>> a) {
  m_OnClickGiveUp = std::move(a);
  return this;
}
Ref<SubQuestInfoPopup> SubQuestInfoPopup::SetOnClickAccept(Action<int32_t> a) {
  m_OnClickAccept = std::move(a);
  return this;
}
Ref<SubQuestInfoPopup> SubQuestInfoPopup::SetOnClickComplete(Action<int32_t> a) {
  m_OnClickComplete = std::move(a);
  return this;
}
Ref<SubQuestInfoPopup> SubQuestInfoPopup::SetOnClickMove(Action<bool> a) {
  m_OnClickMove = std::move(a);
  // Tests the member and not the parameter, which has just been moved from. An empty action
  // therefore hides both arrows.
  m_PrevButtonObject->SetActive(static_cast<bool>(m_OnClickMove));
  m_NextButtonObject->SetActive(static_cast<bool>(m_OnClickMove));
  return this;
}

// ----- the quest -----

void SubQuestInfoPopup::ShowPopup(int32_t idSubQuest) {
  m_IDSubQuest = idSubQuest;
  ClearCards();
  const QuestType type = Util::GetQuestType(idSubQuest);
  if (type == QuestType::SubQuest) SetSubQuest();
  if (type == QuestType::DailyQuest) SetDailyQuest();
  PlayCardAnimation();
}

void SubQuestInfoPopup::SetRewards() {
  const auto rewards = RewardsOf(m_IDSubQuest);
  // Walks the slots and not the rewards, so that a slot left over from a quest with more rewards
  // is hidden.
  for (size_t i = 0; i < m_RewardSlotItems.size(); ++i) {
    const CheckedItem reward = i < rewards.size() ? rewards[i] : CheckedItem{};
    m_RewardSlotItems[i]->object()->SetActive(reward.idItem != 0);
    if (reward.idItem != 0) m_RewardSlotItems[i]->SetData(reward.idItem, reward.count, false, true);
  }
}
// A running quest shows give up until it is complete, then the reward button; one that is not
// running shows accept. An unfit quest greys the accept button but leaves it active, so that a
// press can explain what is lacking. OnClickAccept reads m_IsFit for that.
void SubQuestInfoPopup::SetButtons(bool isProgress, bool isComplete, bool isFit) {
  m_IsFit = isFit;
  m_GiveUpButtonObject->SetActive(isProgress && !isComplete);
  m_AcceptButtonObject->SetActive(!isProgress);
  m_CompleteButtonObject->SetActive(isComplete);
  m_AcceptGrayScaleGroup->SetActive(!isFit);
}

void SubQuestInfoPopup::SetSubQuest() {
  const auto row = Datatable::dtSubQuest[m_IDSubQuest];
  m_TitleText->SetText(row->Name());
  SetRewards();
  const auto hero = Store().GetHeroData(row->HeroID);
  // There may be no data for the hero, so the pointer is tested before its lock, level and
  // evolution.
  const bool isHeroFit =
      hero && !hero->isLocked && hero->level >= row->HeroLv && hero->evo >= row->HeroEvo;
  // Area 0 ties the quest to no area, so it counts as open.
  const bool isAreaOpen = row->Area == 0 || Store().IsExistAreaByArea(row->Area);
  SetButtons(Store().IsProgressSubQuest(m_IDSubQuest), Store().IsCompleteSubQuest(m_IDSubQuest),
             isAreaOpen && isHeroFit);

  // The normal colour is put back each time, and the warning colour laid over it only for an unmet
  // condition; otherwise a warning would carry over to the next quest.
  const auto show = [](const Ref<QXText>& text, const std::string& what, bool isFit, Color color) {
    text->SetText(what);
    text->SetColor(color);
    if (!isFit) QXExtensions::SetGameColor(text, ColorType::Warning);
  };
  show(m_AreaText, Datatable::GetAreaNumberNameByArea(row->Area), isAreaOpen, m_AreaTextColor);
  show(m_ConditionText, Datatable::GetSubQuestNotFitReason(m_IDSubQuest), isHeroFit,
       m_ConditionTextColor);
  m_ProgressText->SetText(
      ZU::Util::StringFormat("{0}%", Store().GetTotalProgressValue(m_IDSubQuest)));

  // Has to precede AddCard, which picks its prefab by it. All cards of a quest are of one kind.
  m_PrefabType = GetPrefabType(static_cast<QUEST_OBJECTIVE>(row->ObjType));
  // An objective with number 0 is unused. The index is passed on unchanged, so with numbers 2, 0
  // and 5 the two cards show objectives 0 and 2.
  for (int32_t i = 0; i < 3; ++i)
    if (Datatable::GetObjective(*row, i).number > 0) AddCard()->SetData(row, i);
}

// Daily quests have no hero or area condition: they always count as fit, and the condition text is
// emptied. The area line shows the search type in its own colour, which SetSubQuest later replaces
// with the stored one.
void SubQuestInfoPopup::SetDailyQuest() {
  const auto row = Datatable::dtDailyQuest[m_IDSubQuest];
  m_TitleText->SetText(row->Name());
  SetRewards();
  SetButtons(Store().IsProgressDailyQuest(m_IDSubQuest), Store().IsCompleteDailyQuest(m_IDSubQuest),
             true);
  const auto searchType = static_cast<SEARCH_TYPE>(row->SearchType);
  m_AreaText->SetText(Datatable::GetDailyQuestSearchTypeName(searchType));
  m_AreaText->SetColor(Datatable::GetDailyQuestSearchTypeColor(searchType));
  m_ConditionText->SetText("");
  m_ProgressText->SetText(
      ZU::Util::StringFormat("{0}%", Store().GetProgressDailyQuestValue(m_IDSubQuest)));
  m_PrefabType = QuestObjectivePrefabType::ETC;
  if (row->ObjNumber_0 > 0) AddCard()->SetData(row);
}

// ----- cards -----

QuestObjectivePrefabType SubQuestInfoPopup::GetPrefabType(QUEST_OBJECTIVE type) {
  using enum QUEST_OBJECTIVE;
  // There is no default case, so a compiler can point out an enumerator that is not handled. Such
  // a value ends in the warning and None.
  switch (type) {
    case KILL_MONSTER:
    case SUMMON_HERO:
    case HERO_LV:
    case HERO_RANK:
    case CLEAR_STAGE:
      return QuestObjectivePrefabType::Stage;
    case OWN_ITEM:
    case PROMOTE_ITEM:
    case EXTRACT_ITEM:
    case GATHER_ITEM:
    case MIX_ITEM:
      return QuestObjectivePrefabType::Item;
    case HERO_NUMBER:
    case SEARCH_COUNT:
    case GET_TREASURE:
    case PVP_BASE_BATTLE:
    case PVP_HERO_BATTLE:
    case INSCRIPTION:
    case CLEAR_EXTRABOSS:
      return QuestObjectivePrefabType::ETC;
    case ENDINDEX:
      break;
  }
  LogWarning("QUEST_OBJECTIVE error");
  return QuestObjectivePrefabType::None;
}

// The card joins m_CardItems as it leaves the pool, so ClearCards can return it. A prefab type
// beyond the list makes at() throw.
Ref<SubQuestCardItem> SubQuestInfoPopup::AddCard() {
  const auto& prefab = m_ObjectivePrefabs.at(static_cast<size_t>(m_PrefabType));
  return m_CardItems.emplace_back(GameObjectPool::Pop(prefab, m_ObjectiveParent));
}
void SubQuestInfoPopup::ClearCards() {
  // Stops the delayed start, which has the popup as its target, and then the tweens of each card.
  // Left running, they would scale cards that are already in the pool or in use elsewhere.
  // Emptying the list at the end keeps a card from being returned twice.
  KillTweens(this);
  for (auto& card : m_CardItems) {
    KillTweens(card->object());
    GameObjectPool::Push(card->object());
  }
  m_CardItems.clear();
}

// One after the other, they unfold.
void SubQuestInfoPopup::PlayCardAnimation() {
  for (auto& card : m_CardItems) {
    // Only the width is folded to zero; height and depth keep their values.
    const Vector3 scale = card->object()->localScale();
    card->object()->SetLocalScale({0, scale.y, scale.z});
  }
  // The start waits 0.1 s and each card 0.08 s longer than the one before, while unfolding takes
  // 0.15 s, so neighbours overlap. The third card starts at 0.26 s and ends at 0.41 s. The
  // completion effect waits for the end of its own card's tween.
  DelayedCall(0.1, Bound(this,
                         [this] {
                           double delay = 0;
                           for (auto& card : m_CardItems) {
                             ScaleTo(card->object(), Goal::X(1), 0.15)
                                 .SetDelay(delay)
                                 .OnComplete(Bound(card, [card] { card->SetEffect(); }));
                             delay += 0.08;
                           }
                         }))
      .SetTarget(this);
}

// ----- buttons -----

void SubQuestInfoPopup::OnClickGiveUp() {
  // Hiding is handed over as an action, so the receiver decides when the popup closes. Accept and
  // complete close it themselves right after their action.
  m_OnClickGiveUp(m_IDSubQuest, Bound(this, [this] { HideNoArgument(); }));
}
void SubQuestInfoPopup::OnClickAccept() {
  // An unfit quest is answered with the reason, and the popup stays open.
  if (!m_IsFit) return AccountHooks::ShowMessage(Datatable::GetSubQuestNotFitMessage(m_IDSubQuest));
  m_OnClickAccept(m_IDSubQuest);
  HideNoArgument();
}
void SubQuestInfoPopup::OnClickComplete() {
  m_OnClickComplete(m_IDSubQuest);
  HideNoArgument();
}

}  // namespace Tarn
