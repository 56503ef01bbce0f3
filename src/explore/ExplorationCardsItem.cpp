/*
 * Lays out the cards of one area as a board of up to three rows, reveals them one after another
 * and puts effects and target marks over them. Show drives it: Clear returns the old views to the
 * pool, the area's records are read, each gets a view from the prefab for its category, and the
 * completion call follows once the views have faded in. Later calls add quest marks and fever
 * effects, which are placed by the cards' positions and so need the finished layout. The queries
 * at the end read the views now on the board.
 */
#include "explore/ExplorationCardsItem.h"

#include <algorithm>
#include <ranges>

#include "account/AccountDataStore.h"
#include "data/types/SoundTypes.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "explore/ExplorationFeverCardItem.h"
#include "explore/ExplorationGatherCardItem.h"
#include "explore/ExplorationItemCardItem.h"
#include "explore/ExplorationNPCCardItem.h"
#include "explore/ExplorationOpponentCards.h"
#include "explore/ExplorationStageCardItem.h"
#include "explore/ExplorationTreasureBoxCardItem.h"
#include "explore/FeverWidgets.h"
#include "framework/GameObjectPool.h"
#include "framework/LogFormat.h"
#include "framework/SceneObjects.h"
#include "quests/QuickQuestInfoHandler.h"
#include "records/TarnAreaData.h"
#include "records/TarnEPData.h"
#include "shell/SoundManager.h"
#include "ui/QXExtensions.h"

namespace Tarn {

using Card = Ref<ExplorationCardItem>;

SCENE_DATA(ExplorationCardsItem,
           FIELDS(m_EffectBottomParentTransform, m_LayoutGroupList,
                  m_MainQuestTargetEffectGenerator, m_ExtraBossTargetEffectGenerator,
                  m_EffectTopParentTransform, m_ExplorationFeverCardPrefab,
                  m_ExplorationItemCardPrefab, m_ExplorationPVPCardPrefab,
                  m_ExplorationStageCardPrefab, m_ExplorationTreasureBoxCardPrefab,
                  m_ExplorationGatherCardPrefab, m_ExplorationNPCCardPrefab,
                  m_ExplorationRaceCardPrefab, m_ExplorationWorldBossCardPrefab,
                  m_ExplorationGuildTargetCardPrefab, subdueExplorationCardPrefab,
                  m_SubQuestTargetAnimationItemPrefab, m_ExFeverStartAnimationPrefab),
           FIELDS(m_ExFeverLoopAnimationPrefab, m_ExtraCardShowEffectPrefab,
                  m_ExtraCardLoopEffectPrefab, m_DungeonAddEpShowEffectPrefab,
                  m_DungeonAddEpLoopEffectPrefab, m_TreasureBoxShowEffectPrefab,
                  m_BaseBattleShowEffectPrefab, m_BaseBattleLoopEffectPrefab,
                  m_WorldBossCardShowEffectPrefab, m_WorldBossCardLoopEffectPrefab),
           KIND(m_ExFeverLoopAnimationPrefab, ParticleSystem),
           KIND(m_ExtraCardShowEffectPrefab, ParticleSystem),
           KIND(m_ExtraCardLoopEffectPrefab, ParticleSystem),
           KIND(m_DungeonAddEpShowEffectPrefab, ParticleSystem),
           KIND(m_DungeonAddEpLoopEffectPrefab, ParticleSystem),
           KIND(m_TreasureBoxShowEffectPrefab, ParticleSystem),
           KIND(m_BaseBattleShowEffectPrefab, ParticleSystem),
           KIND(m_BaseBattleLoopEffectPrefab, ParticleSystem),
           KIND(m_WorldBossCardShowEffectPrefab, ParticleSystem),
           KIND(m_WorldBossCardLoopEffectPrefab, ParticleSystem),
           SET(m_ExFeverStartAnimationPrefab.m_Animator.clips, {{"Show", 1}}),
           SET(m_SubQuestTargetAnimationItemPrefab.m_Animator.clips, {{"Show", 0.5}}),
           SET(m_LayoutGroupList, 3), IN(m_EffectTopParentTransform, m_FeverStarHandler),
           WITH(m_LayoutGroupList, RowLayout), WITH(m_EffectBottomParentTransform, CanvasGroup),
           SET(m_LayoutGroupList.RowLayout.childAlignment, 4),
           // Three rows, the first one on top.
           SET(m_LayoutGroupList[0].rect, {0, 0.67, 1, 1, 0.5, 0.5, 0, 0, 0, 0}),
           SET(m_LayoutGroupList[1].rect, {0, 0.33, 1, 0.67, 0.5, 0.5, 0, 0, 0, 0}),
           SET(m_LayoutGroupList[2].rect, {0, 0, 1, 0.33, 0.5, 0.5, 0, 0, 0, 0}))

ExplorationCardsItem::ExplorationCardsItem() {
  // Up to six stand in one row; more are spread evenly.
  for (int32_t cards = 1; cards <= 24; ++cards) {
    // Entry n - 1 holds cards per row and rows for n cards, the first rounded up: 7 cards give (7
    // + 1) / 2 = 4 per row in 2 rows, so 4 and 3; 15 cards give 5 in each of 3. The length of this
    // list, 24, is also the most cards a board takes.
    const int32_t rows = cards <= 6 ? 1 : cards <= 14 ? 2 : 3;
    m_GridCountList.push_back({(cards + rows - 1) / rows, rows});
  }
}

static void PlaceOn(const Ref<SceneObject>& effect, const Card& item) {
  QXExtensions::SetPositionXY(*effect, item->object()->position());
}
// Effects from the pool may have played before; switching them off and on makes them begin anew.
static void Restart(const Ref<SceneObject>& effect) {
  effect->SetActive(false);
  effect->SetActive(true);
}
// The member list is emptied before the objects go back, so none can be pushed twice. Entries that
// no longer exist are skipped.
static void PushAll(std::vector<Ref<SceneObject>>& objects) {
  for (auto& o : std::exchange(objects, {}))
    if (o) GameObjectPool::Push(o);
}

// ----- laying out -----

void ExplorationCardsItem::Show(int32_t idSearch, bool isAnimation,
                                Action<> completeShowAnimation) {
  m_IDSearch = idSearch;
  // Clear also drops the completion delegate, so the new one can be stored only after it.
  // m_IDSearch is set by now because MakeExplorationDatas reads it.
  Clear();
  MakeExplorationDatas();
  // The caller still gets its completion call, with an empty board. Returning here also keeps
  // SetExplorationCardItems from looking up the grid entry for zero cards.
  if (m_ExplorationDatas.empty()) {
    LogError(ZU::Util::LogFormat("Exploration Data is null", idSearch));
    return completeShowAnimation();
  }
  // Holds back the sub-quest marks during the reveal: UpdateSubTarget does nothing until
  // ShowSubTargetAnimation sets this again.
  m_isEnableUpdateSubQuestTarget = false;
  m_CompleteShowAnimationDelegate = std::move(completeShowAnimation);
  SetExplorationCardItems();
  ShowExplorationCard(isAnimation);
  UpdateSubQuestUI();
}

// Numbers without a card are skipped, so an index in m_ExplorationDatas is not an epNum: with 0
// and 2 filled and 1 empty, card 2 gets index 1. An unknown area leaves the list empty, which Show
// reports.
void ExplorationCardsItem::MakeExplorationDatas() {
  m_ExplorationDatas.clear();
  const auto area = AccountDataStore::instance()->areas.Get(m_IDSearch);
  if (!area) return;
  for (int32_t epNum = 0; epNum < static_cast<int32_t>(area->eps.size()); ++epNum)
    if (auto card = area->eps.Get(epNum)) m_ExplorationDatas.push_back(card);
}

void ExplorationCardsItem::SetExplorationCardItems() {
  const size_t capacity = m_GridCountList.size();
  if (m_ExplorationDatas.size() > capacity) {
    LogError(ZU::Util::LogFormat("Too many cards", m_ExplorationDatas.size(), capacity));
    // The surplus at the end is dropped: of 30 cards the first 24 are laid out.
    m_ExplorationDatas.resize(capacity);
  }
  // The list must not be empty here, as size() - 1 would wrap around and at() would throw.
  const auto [perRow, rows] = m_GridCountList.at(m_ExplorationDatas.size() - 1);
  for (int32_t i = 0; i < rows; ++i) m_LayoutGroupList.at(static_cast<size_t>(i))->SetActive(true);

  for (size_t i = 0; i < m_ExplorationDatas.size(); ++i) {
    const auto& card = m_ExplorationDatas[i];
    const auto prefab = PrefabOf(card->Category());
    // A category without a prefab gets no view, so m_ExplorationCardItemList can be shorter than
    // m_ExplorationDatas. Go from a view to its card by epData(), not by index.
    if (!prefab) continue;
    // Rows fill from the top: with 4 per row, indices 0 to 3 go to row 0 and index 4 to row 1.
    const auto& row = m_LayoutGroupList.at(i / static_cast<size_t>(perRow));
    auto view = GameObjectPool::Pop(Ref<SceneObject>(prefab.tree()), row);
    auto item = view->Get<ExplorationCardItem>();
    // Set anew each time, since a view from the pool may still hold the delegate of an earlier
    // use.
    item->SetOnClickDelegate(
        Bound(this, [this](Card clicked) { clickExplorationCardDelegate(clicked); }));
    if (auto subdue = view->Get<SubdueExplorationCardBehaviour>()) subdue->SetCard(card);
    item->SetData(card);
    // Leaves the card transparent but active, so it takes up its place in the layout before
    // ShowExplorationCard fades it in.
    item->Hide();
    m_ExplorationCardItemList.push_back(item);
  }
  RebuildLayout(object());  // effects are placed on the cards
}

// Chooses the view by category. Categories that share a prefab, such as the three kinds of
// gathering, must be told apart by the view itself. An empty result makes the caller skip the
// card.
TemplateBase ExplorationCardsItem::PrefabOf(EP_CATEGORY category) const {
  switch (category) {
    case EP_CATEGORY::STAGE_MONSTER:
    case EP_CATEGORY::STAGE_BOSS:
    case EP_CATEGORY::STAGE_EXTRABOSS:
    case EP_CATEGORY::STAGE_DUNGEON_TARGET:
      return m_ExplorationStageCardPrefab;
    case EP_CATEGORY::GOLD:
    case EP_CATEGORY::TREASURE_SINGLE:
      return m_ExplorationItemCardPrefab;
    case EP_CATEGORY::TREASURE_NORMAL:
      return m_ExplorationTreasureBoxCardPrefab;
    case EP_CATEGORY::FEVER:
      return m_ExplorationFeverCardPrefab;
    case EP_CATEGORY::PVP_BASE_BATTLE:
    case EP_CATEGORY::PVP_HERO_BATTLE:
      return m_ExplorationPVPCardPrefab;
    case EP_CATEGORY::GUILD_TARGET:
      return m_ExplorationGuildTargetCardPrefab;
    case EP_CATEGORY::GATHER_HERB:
    case EP_CATEGORY::GATHER_VEIN:
    case EP_CATEGORY::GATHER_TREE:
      return m_ExplorationGatherCardPrefab;
    case EP_CATEGORY::NPC:
      return m_ExplorationNPCCardPrefab;
    case EP_CATEGORY::RACE_BATTLE:
      return m_ExplorationRaceCardPrefab;
    case EP_CATEGORY::STAGE_WORLDBOSS:
      return m_ExplorationWorldBossCardPrefab;
    case EP_CATEGORY::STAGE_SUBDUE:
      return subdueExplorationCardPrefab;
    default:
      return {};
  }
}

void ExplorationCardsItem::Clear() {
  // The completion call of a reveal that is cut short is dropped, not made.
  m_CompleteShowAnimationDelegate = nullptr;
  m_ShowCardSynchronizer.Init();
  for (auto& row : m_LayoutGroupList) row->SetActive(false);
  // The pool gives back the last one first: so the same cards get the same views again.
  for (auto& item : std::views::reverse(std::exchange(m_ExplorationCardItemList, {}))) {
    // Ends the fade and the shrug before the view goes to the pool, so neither runs on into its
    // next use.
    item->Hide();
    GameObjectPool::Push(item->object());
  }
  m_MainQuestTargetEffectGenerator->Stop();
  m_ExtraBossTargetEffectGenerator->Stop();
  // These marks are not pooled: they stay in the list switched off, which is how GetSubQuestTarget
  // knows a free one.
  for (auto& mark : m_SubQuestTargetList) mark->object()->SetActive(false);
  m_AssignSubQuestTargets.clear();
  PushAll(m_ShowEffectList);
  PushAll(m_LoopEffectList);
  ClearExFeverEffects();
  KillTweens(object());  // effects that were still to come
}

// Puts away the one-time effects, the fever effects and what the cards play themselves. The cards,
// their loop effects and the target marks stay until Clear.
void ExplorationCardsItem::Hide() {
  for (auto& item : m_ExplorationCardItemList) item->StopEffect();
  PushAll(m_ShowEffectList);
  ClearExFeverEffects();
}

// Fills the views again from the records they already hold. Cards added to or taken from the area
// since need a new Show.
void ExplorationCardsItem::Refresh() {
  for (auto& item : m_ExplorationCardItemList) item->Refresh();
}

// ----- revealing -----

void ExplorationCardsItem::ShowExplorationCard(bool isAnimation) {
  for (size_t i = 0; i < m_ExplorationCardItemList.size(); ++i) {
    const auto& item = m_ExplorationCardItemList[i];
    // Each card starts one step after the one before it: the first at once, the third after twice
    // ShowCardDelayTime.
    const float delay = ShowCardDelayTime * static_cast<float>(i);
    // Counted before Show, because without animation the card calls back, and so lowers the count,
    // before Show returns.
    m_ShowCardSynchronizer.IncreaseCount();
    item->Show(isAnimation, delay, Bound(this, [this] { m_ShowCardSynchronizer.DecreaseCount(); }));
    ShowEffects(item, isAnimation, delay);
  }
  // Added after the loop, since without animation the count is back at zero after each card. The
  // delegate is moved out before it is called, so a callback that starts another Show does not
  // wipe the new one.
  m_ShowCardSynchronizer.AddWaitEvent(
      Bound(this, [this] { std::exchange(m_CompleteShowAnimationDelegate, {})(); }));
}

void ExplorationCardsItem::ShowEffects(const Card& item, bool isAnimation, float delay) {
  const auto& ep = *item->epData();
  // A card can match several rows and then gets the effects of each. Treasure boxes have no loop
  // effect, hence the empty template and the check below.
  const struct {
    bool isShown;
    const Template<SceneObject>& show;
    Template<SceneObject> loop;
  } effects[] = {
      {ep.isExtra(), m_ExtraCardShowEffectPrefab, m_ExtraCardLoopEffectPrefab},
      {ep.isDungeonAddEp(), m_DungeonAddEpShowEffectPrefab, m_DungeonAddEpLoopEffectPrefab},
      {ep.isShowBaseBattleEffect(), m_BaseBattleShowEffectPrefab, m_BaseBattleLoopEffectPrefab},
      {ep.isShowWorldBossEffect(), m_WorldBossCardShowEffectPrefab,
       m_WorldBossCardLoopEffectPrefab},
      {ep.category == EP_CATEGORY::TREASURE_NORMAL, m_TreasureBoxShowEffectPrefab, {}},
  };
  for (auto& effect : effects) {
    if (!effect.isShown) continue;
    // Without animation the one-time effect is left out and the loop effect is asked for with no
    // delay.
    if (isAnimation) ShowEffect(item, delay, effect.show, &ExplorationCardsItem::m_ShowEffectList);
    if (effect.loop)
      ShowEffect(item, isAnimation ? delay : 0, effect.loop,
                 &ExplorationCardsItem::m_LoopEffectList);
  }
}

void ExplorationCardsItem::ShowEffect(const Card& item, float delay,
                                      const Template<SceneObject>& prefab,
                                      Objects ExplorationCardsItem::* list) {
  // The effect is taken from the pool and placed when the delay is over. Card and prefab are
  // captured by copy, as the caller has returned by then. The target ties the call to this object,
  // so that KillTweens in Clear can cancel it before it reaches the next board.
  DelayedCall(delay, Bound(this,
                           [=, this] {
                             auto effect =
                                 GameObjectPool::Pop(prefab.get(), m_EffectBottomParentTransform);
                             (this->*list).push_back(effect);
                             PlaceOn(effect, item);
                             Restart(effect);
                           }))
      .SetTarget(object());
}

// ----- marks -----

void ExplorationCardsItem::ShowTargetAnimation(bool isAnimation) {
  // Each generator marks one card at most, the first in board order that fits and is not cleared.
  // Main quest and dungeon target share a generator, so if both are on the board the earlier card
  // gets the mark.
  const auto mark = [&](const Ref<QXEffectGenerator>& generator, auto isTarget) {
    auto found = std::ranges::find_if(m_ExplorationCardItemList, [&](const Card& item) {
      return !item->isClear() && isTarget(*item);
    });
    if (found != m_ExplorationCardItemList.end()) ShowTarget(generator, *found, isAnimation);
  };
  mark(m_MainQuestTargetEffectGenerator, [](const ExplorationCardItem& item) {
    return item.isMainQuestTarget() || item.isDungeonTarget();
  });
  mark(m_ExtraBossTargetEffectGenerator,
       [](const ExplorationCardItem& item) { return item.isExtraBossTarget(); });
}

void ExplorationCardsItem::ShowTarget(const Ref<QXEffectGenerator>& mark, const Card& item,
                                      bool isAnimation) {
  PlaceOn(mark->object(), item);
  if (isAnimation) SoundManager::PlayEffect(SoundEffect::TargetMark);
  mark->Play(isAnimation ? 0 : 1);
}

void ExplorationCardsItem::ShowSubTargetAnimation(bool isAnimation) {
  m_isEnableUpdateSubQuestTarget = true;
  UpdateSubTarget(isAnimation);
}

// Brings the marks in line with the quests as they stand now. It can be called again at any time:
// new targets gain a mark, old ones keep theirs, and a card that is no longer a target gives its
// mark back.
void ExplorationCardsItem::UpdateSubTarget(bool isAnimation) {
  if (!m_isEnableUpdateSubQuestTarget) return;
  for (auto& item : m_ExplorationCardItemList) {
    item->ShowQuestTarget();
    if (item->isSubQuestTarget()) {
      CheckShowSubTargetAnimation(item, isAnimation);
    } else if (auto found = m_AssignSubQuestTargets.find(item);
               found != m_AssignSubQuestTargets.end()) {
      // Switching the mark off frees it for GetSubQuestTarget; erasing the entry lets the card be
      // marked again later.
      found->second->object()->SetActive(false);
      m_AssignSubQuestTargets.erase(found);
    }
  }
}

void ExplorationCardsItem::UpdateSubQuestUI() {
  const auto quests = QuickQuestInfoHandler::Inst();
  if (!quests) return;
  quests->SetActiveCurrentQuestEffect();
  quests->ShowIncreaseQuestValueAnimation();
}

void ExplorationCardsItem::CheckShowSubTargetAnimation(const Card& item, bool isAnimation) {
  // A card that has its mark is left alone, or sound and animation would repeat with each update.
  // Main quest and dungeon targets are passed over, as ShowTargetAnimation has its own mark for
  // them.
  if (m_AssignSubQuestTargets.contains(item) || item->isMainQuestTarget() ||
      item->isDungeonTarget())
    return;
  auto mark = GetSubQuestTarget();
  PlaceOn(mark->object(), item);
  m_AssignSubQuestTargets[item] = mark;
  if (isAnimation) SoundManager::PlayEffect(SoundEffect::QuestMark);
  mark->Play(isAnimation ? 0 : 1);
}

Ref<QXAnimationItem> ExplorationCardsItem::GetSubQuestTarget() {
  // A mark that is switched off counts as free. A new one is made only when the others are all in
  // use.
  for (auto& mark : m_SubQuestTargetList) {
    if (mark->object()->active()) continue;
    mark->object()->SetActive(true);
    return mark;
  }
  return Util::MakeListItem(m_SubQuestTargetAnimationItemPrefab, m_EffectTopParentTransform,
                            m_SubQuestTargetList);
}

// ----- fever -----

void ExplorationCardsItem::ShowFeverStarAnimation() {
  m_FeverStarHandler->AddFeverStar(m_IDSearch, m_ExplorationCardItemList);
}
void ExplorationCardsItem::ShowFeverStarAnimation(const Card& item) {
  m_FeverStarHandler->AddFeverStar(m_IDSearch, item);
}

// Finds the gather cards that make up an extra fever: extra cards of which at least three share
// category and grade.
std::vector<Card> ExplorationCardsItem::GetExFeverList() const {
  using Kind = std::pair<int32_t, int32_t>;  // category and grade
  const auto kindOf = [](const Card& item) {
    return Kind{item->epData()->category, item->epData()->grade()};
  };
  std::vector<Card> extra;
  for (auto& item : m_ExplorationCardItemList)
    if (item->epData()->isGather() && item->epData()->isExtra()) extra.push_back(item);
  // Of several such sets the one that was completed last counts.
  Kind chosen{};
  // In the order A, A, B, B, A, B the fifth card brings A to three and the sixth brings B to
  // three, so B is chosen and the A cards are removed below.
  std::map<Kind, int32_t> counts;
  for (auto& item : extra)
    if (++counts[kindOf(item)] > 2) chosen = kindOf(item);
  std::erase_if(extra, [&](const Card& item) { return kindOf(item) != chosen; });
  return extra;
}

Routine ExplorationCardsItem::ShowExFeverStartEffect() {
  // Starts as true so that a board without such cards does not wait. Shared with the callback,
  // which may outlive this routine when it leaves early.
  auto isOver = std::make_shared<bool>(true);
  for (auto& item : GetExFeverList()) {
    auto effect = Util::MakeListItem(m_ExFeverStartAnimationPrefab, m_EffectBottomParentTransform,
                                     m_ExFeverStartEffectList);
    PlaceOn(effect->object(), item);
    // The exchange returns true for the first card alone, so just that effect reports the end for
    // all of them.
    if (!std::exchange(*isOver, false)) continue;
    effect->SetOnCompleteAction(Free([isOver](Ref<QXEffectItem>) { *isOver = true; }));
  }
  while (!*isOver) {
    co_await NextFrame();
    // Clear and Hide both empty this list. Leaving without the Hide below keeps this routine from
    // putting away effects of the board that came after.
    if (m_ExFeverStartEffectList.empty()) co_return;  // another board has come
  }
  Hide();
}

// Takes its effects from the pool and shows them at once, with no wait; they stay until Hide or
// Clear.
void ExplorationCardsItem::ShowExFeverLoopEffect() {
  for (auto& item : GetExFeverList()) {
    auto effect =
        GameObjectPool::Pop(m_ExFeverLoopAnimationPrefab.get(), m_EffectBottomParentTransform);
    m_ExFeverLoopEffectList.push_back(effect);
    PlaceOn(effect, item);
    Restart(effect);
  }
}

void ExplorationCardsItem::ClearExFeverEffects() {
  // Start effects are destroyed, while loop effects go back to the pool. Emptying the list is also
  // what ends a waiting ShowExFeverStartEffect.
  for (auto& effect : std::exchange(m_ExFeverStartEffectList, {}))
    if (effect) Destroy(Ref<SceneObject>(effect->object()));
  PushAll(m_ExFeverLoopEffectList);
}

// ----- what is on it -----

static bool IsCollectable(const Card& item) {
  // Goes by the type of the view: item and treasure box cards count as they are, a stage card only
  // once its battle is complete. Cleared cards are not left out here, so AutoSuccEpsCount checks
  // that itself.
  return item.As<ExplorationItemCardItem>() || item.As<ExplorationTreasureBoxCardItem>() ||
         (item.As<ExplorationStageCardItem>() && item->epData()->isCompleteBattle());
}

// Gives the first fever card in board order that is not cleared, or an empty reference, which
// callers have to check for.
Ref<ExplorationFeverCardItem> ExplorationCardsItem::GetRemainFeverCard() const {
  for (auto& item : m_ExplorationCardItemList)
    if (auto fever = item.As<ExplorationFeverCardItem>(); fever && !fever->isClear()) return fever;
  return {};
}
bool ExplorationCardsItem::isAllClear() const {
  // An empty board counts as all clear, here and in isAllClearWithoutSpecial.
  return std::ranges::all_of(m_ExplorationCardItemList,
                             [](const Card& item) { return item->isClear(); });
}
bool ExplorationCardsItem::isAllClearWithoutSpecial() const {
  return std::ranges::all_of(m_ExplorationCardItemList, [](const Card& item) {
    // Fever cards and collectable ones do not hold the board back; a stage card whose battle is
    // not complete still does, as do the other kinds until they are cleared.
    return item->isClear() || item.As<ExplorationFeverCardItem>() || IsCollectable(item);
  });
}
int32_t ExplorationCardsItem::AutoSuccEpsCount() const {
  return static_cast<int32_t>(std::ranges::count_if(
      m_ExplorationCardItemList,
      [](const Card& item) { return !item->isClear() && IsCollectable(item); }));
}
bool ExplorationCardsItem::HasMainQuestCard() const {
  // Does not ask isClear, unlike HasExtraBossTargetCard; whether a cleared card still counts is up
  // to isMainQuestTarget.
  return std::ranges::any_of(m_ExplorationCardItemList,
                             [](const Card& item) { return item->isMainQuestTarget(); });
}
bool ExplorationCardsItem::HasDungeonTargetCard() const {
  return std::ranges::any_of(m_ExplorationCardItemList,
                             [](const Card& item) { return item->isDungeonTarget(); });
}
bool ExplorationCardsItem::HasExtraBossTargetCard() const {
  return std::ranges::any_of(m_ExplorationCardItemList, [](const Card& item) {
    return !item->isClear() && item->isExtraBossTarget();
  });
}

}  // namespace Tarn
