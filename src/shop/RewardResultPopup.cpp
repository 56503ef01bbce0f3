/*
 * Reveals a list of rewards as a chain of steps driven by callbacks. ShowPopup takes the list,
 * PlayNextAnimation picks the box or the summon animation, and its events call ShowReward, which
 * fills the grid or the tier groups, or opens a popup for one reward. ShowFinalPopup closes the
 * step, and OnHideFinalPopup clears it and starts the next or hides everything.
 * m_CurrentRewardIndex carries the progress and m_ShowType the kind of step; both must be set
 * before ShowFinalPopup asks whether more is to come.
 */
#include "shop/RewardResultPopup.h"

#include <algorithm>
#include <set>

#include "account/AccountDataStore.h"
#include "cores/RewardCharacterPopup.h"
#include "cores/RewardCharacterSoulPopup.h"
#include "data/character/CharacterLookup.h"
#include "data/items/ItemLookup.h"
#include "data/items/ShopTables.h"
#include "data/types/RewardTypeName.h"
#include "engine/Log.h"
#include "engine/SceneData.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "framework/GameObjectPool.h"
#include "framework/Global.h"
#include "framework/SceneObjects.h"
#include "records/TarnCoreData.h"
#include "records/TarnRewardData.h"
#include "shell/AssetBundleManager.h"
#include "shell/SoundManager.h"
#include "shop/RewardItemGroupItem.h"
#include "shop/RewardItemSlotItem.h"
#include "shop/RewardRaceBoxPopup.h"
#include "shop/RewardResultFinalPopup.h"
#include "ui/GlobalPopupManager.h"
#include "ui/InputBlocker.h"
#include "ui/QXEffectItem.h"
#include "ui/QXTween.h"
#include "ui/ShownAgain.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// A box opens, or a character is summoned.
static List Controllers() {
  // The order has to follow Weight, which PlayAnimation uses as the index. Only the box sends
  // Show_ItemFinal: a summon opens a character popup, and that one calls ShowFinalPopup itself.
  return {List{List{"Box", 0.3, "Show_Reward@0.1", "Show_ItemFinal@0.3"}},
          List{List{"Summon", 0.2, "Show_Reward@0.1"}}};
}
// The box objects and their images get two entries each, as many as Controllers() has, because the
// weight indexes all three lists.
SCENE_DATA(RewardResultPopup,
           FIELDS(m_ItemTitleObj, m_AnimationItem, m_AnimatorControllers, m_PurchaseBoxSpriteSet,
                  m_ItemSlotParent, m_ItemSlotGridLayoutGroup, m_ItemGroupParent, m_SkipObj,
                  m_RewardItemSlotItemPrefab, m_RewardCharacterPopupPrefab,
                  m_RewardCharacterSoulPopupPrefab, m_RewardRaceBoxPopupPrefab,
                  m_RewardResultFinalPopupPrefab),
           IN(m_AnimationItem, m_GotchaBoxObjs), IN(m_GotchaBoxObjs, m_GotchaBoxRawImages),
           IN(m_ItemGroupParent, m_ItemGroups), BIND(m_SkipObj, OnClickBtnBackGround),
           OFF(m_SkipObj, m_ItemTitleObj), LABEL(m_ItemTitleObj, COMMON_REWARD),
           SET(m_AnimatorControllers, Controllers()), SET(m_GotchaBoxObjs, 2),
           SET(m_GotchaBoxRawImages, 2), ON(m_ItemSlotGridLayoutGroup, m_ItemSlotParent),
           WITH(m_ItemGroupParent, ColumnLayout), OFF(m_ItemGroupParent),
           SET(m_ItemSlotGridLayoutGroup.cellSize, {120, 120}), SET(m_ItemGroups, 3),
           LABEL(m_SkipObj, POPUP_REWARDRESULT_SKIP), SET(m_IsPauseEventAction, true))

// ----- showing -----

void RewardResultPopup::OnCreated() {
  Super::OnCreated();
  m_AnimationItem->object()->SetActive(false);
  m_AnimationItem->SetOnAnimationEventAction({this, &RewardResultPopup::OnAnimationEvent});
}

void RewardResultPopup::Show(const Args& values) {
  Super::Show(values);
  if (values.size() < 2) return;
  // Dropped first, so that a call without the optional arguments doesn't offer the purchase of an
  // earlier one.
  m_CheckOneMoreFunc = {};
  m_OnClickOneMoreAction = {};
  if (values.size() > 2)
    if (const auto* check = values[2].If<Func<bool>>()) m_CheckOneMoreFunc = *check;
  if (values.size() > 3)
    if (const auto* oneMore = values[3].If<Action<>>()) m_OnClickOneMoreAction = *oneMore;
  ShowPopup(values[0].As<RewardResultPopupType>(), values[1].As<int32_t>());
}

void RewardResultPopup::ShowPopup(RewardResultPopupType type, int32_t id) {
  m_Type = type;
  m_id = id;
  // ShowBox sets these only for a GotchaBox with a goods row; any other type would otherwise
  // highlight by the limits of the last box.
  m_EffectCoreEvo = m_EffectCoreRank = m_EffectItemTier = 0;
  m_EffectIndex = -1;
  m_ResultColCount = 7;
  m_ShowType = ShowType::None;
  m_idCharData = 0;
  // HasNext then compares 0 with the size, so an empty list has no next reward and a list of one
  // has.
  m_CurrentRewardIndex = -1;
  TakeRewards();
  m_AnimationItem->object()->SetActive(false);
  // A cap may have kept all of it: then there is nothing to reveal, and no event to wait for.
  if (HasNext()) {
    // Has to come before ShowBox, which reads the m_CurWeight that CheckNextAnimation chooses in
    // here.
    PlayNextAnimation();
    ShowBox();
  } else {
    ShowBoxObject(-1);
    ShowFinalPopup();
  }
  // Later, so that the caller can still attach its actions.
  ZU::Global::PushTask([self = Ref(this), again = ShownAgain(*this)] {
    if (self && !again) self->CompleteShowAnimation();
  });
}

// A HeroReward keeps only heroes and Tarns, in the order of the store; the other types take the
// integrated list and sort it. m_Type and m_id must be set before, since the sort and
// IsShowItemGroup read them.
void RewardResultPopup::TakeRewards() {
  if (m_Type == RewardResultPopupType::HeroReward) {
    m_RewardList = Store().GetRewardDataList();
    std::erase_if(m_RewardList, [](auto& reward) {
      return reward->type != RewardTypeName::Hero && reward->type != RewardTypeName::Tarn;
    });
  } else {
    m_RewardList = Store().GetIntegratedRewardDataList();
    std::ranges::stable_sort(m_RewardList,
                             [this](auto& a, auto& b) { return SortRewardData(*a, *b); });
  }
  // The set drops duplicates and sorts: items of the tiers 3, 1 and 3 give {1, 3}. ShowItemGroup
  // cuts its ranges from that order.
  std::set<int32_t> tiers;
  if (IsShowItemGroup())
    for (auto& reward : m_RewardList)
      if (reward->type == RewardTypeName::Item) tiers.insert(Datatable::GetItemTier(reward->id));
  m_ItemTiers.assign(tiers.begin(), tiers.end());
}

// The first test that matches decides, so the ethereum of a race box gets a place of its own
// whatever the later tests would say.
RewardResultPopup::SortPriority RewardResultPopup::GetSortPriority(
    const TarnRewardData& reward) const {
  if (isRaceBox() && reward.isEthereum()) return SortPriority::RaceBoxEthereum;
  if (reward.isSystemResource()) return SortPriority::SystemResource;
  if (reward.type == RewardTypeName::Core) return SortPriority::Core;
  if (reward.isCharacterOrSoul()) return SortPriority::CharacterAndSoul;
  return SortPriority::Item;
}
// Items go by tier and cores by id. Everything else with the same priority compares as equal, and
// the stable sort leaves it in the order of the store.
bool RewardResultPopup::SortRewardData(const TarnRewardData& a, const TarnRewardData& b) const {
  const auto first = GetSortPriority(a), second = GetSortPriority(b);
  if (first != second) return first < second;
  if (first == SortPriority::Item)
    return Datatable::GetItemTier(a.id) < Datatable::GetItemTier(b.id);
  return first == SortPriority::Core && a.id < b.id;
}

// No index equals -1, so that value turns all the boxes off.
void RewardResultPopup::ShowBoxObject(int32_t weight) {
  for (size_t i = 0; i < m_GotchaBoxObjs.size(); ++i)
    m_GotchaBoxObjs[i]->SetActive(static_cast<int32_t>(i) == weight);
}

void RewardResultPopup::ShowBox() {
  const auto weight = static_cast<size_t>(m_CurWeight);
  switch (m_Type) {
    using enum RewardResultPopupType;
    case GotchaBox:
      ShowBoxObject(ToInt(m_CurWeight));
      if (const auto goods = Datatable::dtGoods[m_id]) {
        m_EffectCoreEvo = goods->EffectCoreEvo;
        m_EffectCoreRank = goods->EffectCoreRank;
        m_EffectItemTier = goods->EffectItemTier;
        m_EffectIndex = goods->EffectIndex;
        // A count below 1 keeps the seven columns from ShowPopup.
        if (goods->ResultColCount >= 1) m_ResultColCount = goods->ResultColCount;
        m_GotchaBoxRawImages.at(weight)->SetPart({0, 0, 1, 1});
        m_GotchaBoxRawImages.at(weight)->AsyncLoadTexture(goods->ImageRes);
      }
      return;
    case RaceBox:
      ShowBoxObject(ToInt(m_CurWeight));
      // The grade counts from 1: grade 1 gives IconTreasureBox_0 itself, grade 3 the sprite two
      // after it.
      Util::SetSprite(*m_GotchaBoxRawImages.at(weight),
                      m_PurchaseBoxSpriteSet->GetSprite(
                          To<SpriteType>(ToInt(SpriteType::IconTreasureBox_0) + m_id - 1)));
      return;
    case Post:
    case Arena:
    case SelectSummon:
    case GuildShop:
    case WorldBossBase:
    case HeroReward:
      return ShowBoxObject(-1);
    default:
      return;
  }
}

// ----- a step -----

bool RewardResultPopup::IsOrdinary(const TarnRewardData& reward) const {
  return !reward.isCharacterOrSoul() && !(isRaceBox() && reward.isEthereum());
}

// With a character to load, the animation starts only from OnLoadCharacter, so its events can't
// open the character popup before the load has been answered.
void RewardResultPopup::PlayNextAnimation() {
  InputBlocker::SetBlock(this);  // until the final popup
  CheckNextAnimation();
  if (m_idCharData == 0) return PlayAnimation();
  AssetBundleManager::AsyncGetCharacterAsset(m_idCharData,
                                             {this, &RewardResultPopup::OnLoadCharacter});
}

void RewardResultPopup::CheckNextAnimation() {
  m_CurWeight = Weight::Light;
  m_idCharData = 0;
  if (!HasNext()) return;
  const auto& next = *m_RewardList[m_CurrentRewardIndex + 1];
  if (!next.isCharacterOrSoul()) return;
  m_CurWeight = Weight::Heavy;
  // A soul is looked up as a HERO. Without a row m_idCharData stays 0, and the summon plays with
  // no model loaded.
  const auto type = next.type == RewardTypeName::Tarn ? CHARACTER_TYPE::TARN : CHARACTER_TYPE::HERO;
  if (const auto row = Datatable::GetCharData(type, next.id)) m_idCharData = row->ID;
}

void RewardResultPopup::OnLoadCharacter(Ref<Entity> asset) {
  if (!asset) m_idCharData = 0;  // nothing to give back
  PlayAnimation();
}

void RewardResultPopup::PlayAnimation() {
  if (m_CurWeight == Weight::Heavy) SoundManager::PlayEffect(SoundEffect::HeroSummon);
  m_AnimationItem->animator()->SetController(
      m_AnimatorControllers.at(static_cast<size_t>(m_CurWeight)));
  m_AnimationItem->Play();
}

// The box sends Show_ItemFinal for the ethereum of a race box too. There the extra popup leads to
// the final one, so the type of the step is tested to keep it from being shown early.
void RewardResultPopup::OnAnimationEvent(const std::string& eventName) {
  if (eventName == "Show_Reward")
    ShowReward();
  else if (eventName == "Show_ItemFinal" &&
           (m_ShowType == ShowType::Item || m_ShowType == ShowType::ItemGroup))
    ShowFinalPopup();
}

// Moves the index to the reward it shows; SetItem and ShowItemGroup then push it on to the last
// one of their batch.
void RewardResultPopup::ShowReward() {
  if (!HasNext()) return;
  const auto& reward = *m_RewardList[++m_CurrentRewardIndex];
  if (isRaceBox() && reward.isEthereum()) {
    m_ShowType = ShowType::RaceBox;
    ShowExtraPopup(m_RewardRaceBoxPopupPrefab);
  } else if (reward.isCharacterOrSoul()) {
    m_ShowType = ShowType::Character;
    ShowExtraPopup(m_RewardCharacterPopupPrefab);
  } else if (IsShowItemGroup()) {
    ShowItemGroup();
  } else {
    ShowItem();
  }
}

template <class T>
void RewardResultPopup::ShowExtraPopup(const Template<T>& prefab) {
  const auto layer = GlobalPopupManager::Inst();
  // Cleared first, so that a popup that fails to come leaves null here and not the one of an
  // earlier step.
  m_ExtraPopup = nullptr;
  Guard("reward", [&] {
    m_ExtraPopup =
        layer->ShowPopup(prefab, {m_RewardList.at(static_cast<size_t>(m_CurrentRewardIndex))});
  });
  if (m_ExtraPopup)
    return void(m_ExtraPopup->SetShowPopupAction({this, &RewardResultPopup::ShowFinalPopup}));
  layer->HidePopup(prefab);  // it is half filled
  // Goes on without the popup; otherwise the chain would end here with the input still blocked.
  ShowFinalPopup();
}

// ----- ordinary rewards, in a grid -----

void RewardResultPopup::ShowItem() {
  m_ShowType = ShowType::Item;
  m_ItemTitleObj->SetActive(true);
  SetItem();
  StopRoutine("ShowItemAnimation");
  StartRoutine(ShowItemAnimation());
}

// Starts at the front of the list and stops at the first reward that isn't ordinary, so the
// ordinary ones must come first. m_Items must be empty on entry, because its size gives the new
// index.
void RewardResultPopup::SetItem() {
  const auto& grid = *m_ItemSlotGridLayoutGroup;
  const auto columns = static_cast<float>(m_ResultColCount);
  // Seven columns of 120 make 840, plus six gaps and the padding at both sides.
  m_ItemSlotParent->SetWidth(grid.cellSize.x * columns + grid.spacing.x * (columns - 1) +
                             grid.padding.left + grid.padding.right);
  for (size_t i = 0; i < m_RewardList.size() && IsOrdinary(*m_RewardList[i]); ++i) {
    auto slot = GameObjectPool::Pop(m_RewardItemSlotItemPrefab, m_ItemSlotParent);
    slot->SetReward(m_RewardList[i], true);
    slot->ShowRankEffect(IsShowRankEffect(*m_RewardList[i]));
    // With m_EffectIndex 10 the eleventh slot and those after it get the effect.
    slot->ShowBonusEffect(m_EffectIndex >= 0 && static_cast<int32_t>(i) >= m_EffectIndex);
    slot->SetRewardItemActive(false);
    m_Items.push_back(slot);
  }
  // Five items before a hero give 4, so HasNext finds the hero at 5.
  m_CurrentRewardIndex = static_cast<int32_t>(m_Items.size()) - 1;
}

// A limit of 0 turns the effect off. A core needs both limits set and has to reach both, and its
// values come from the account, so one that is no longer there gets no effect.
bool RewardResultPopup::IsShowRankEffect(const TarnRewardData& reward) const {
  if (reward.type == RewardTypeName::Item)
    return m_EffectItemTier > 0 && Datatable::GetItemTier(reward.id) >= m_EffectItemTier;
  if (reward.type != RewardTypeName::Core || m_EffectCoreEvo == 0 || m_EffectCoreRank == 0)
    return false;
  const auto core = Store().GetCoreData(reward.id);
  return core && core->evo >= m_EffectCoreEvo && core->rank >= m_EffectCoreRank;
}

// Shows a slot about every quarter of a second, with a sound and a punch of its size. After a skip
// the loop runs on without waiting, so the remaining slots appear in the same frame.
Routine RewardResultPopup::ShowItemAnimation() {
  const auto play = [] { SoundManager::PlayEffect(SoundEffect::OpenEPCardItem); };
  m_SkipItemAnimation = false;
  m_SkipObj->SetActive(true);
  // Walks a copy, since m_Items may change while the routine waits for a frame.
  for (const auto items = m_Items; auto& slot : items) {
    slot->SetRewardItemActive(true);
    if (m_SkipItemAnimation) continue;
    play();
    QXTween::DOQXPunchScale(slot->object(), Vector3(1.5f), 0.2);
    for (double time = 0; time < 0.25 && !m_SkipItemAnimation; time += Time::Delta())
      co_await NextFrame();
  }
  if (m_SkipItemAnimation) {
    // A punch may have been cut short, so each slot is put back to its full size. One sound then
    // stands for all the slots that were skipped.
    for (auto& slot : m_Items) {
      KillTweens(slot->object());
      slot->object()->SetLocalScale(Vector3(1));
    }
    play();
  }
  // Also set after a full run: OnHideFinalPopup reads it as a sign that the grid is complete.
  m_SkipItemAnimation = true;
  m_SkipObj->SetActive(false);
}

// ----- equipment, in groups by tier -----

bool RewardResultPopup::IsShowItemGroup() const {
  if (m_Type != RewardResultPopupType::GotchaBox) return false;
  const auto goods = Datatable::dtGoods[m_id];
  return goods && goods->IsEquipSummon != 0;
}

void RewardResultPopup::ShowItemGroup() {
  m_ShowType = ShowType::ItemGroup;
  m_ItemTitleObj->SetActive(true);
  m_ItemGroupParent->SetActive(true);
  // With more tiers than groups the lowest ones share the first group.
  const size_t tiers = m_ItemTiers.size(), groups = m_ItemGroups.size();
  // Five tiers in three groups give 2: the first group spans the tiers at 0 to 2, the others take
  // those at 3 and 4.
  const size_t shared = tiers > groups ? tiers - groups : 0;
  for (size_t i = 0; i < groups; ++i) {
    if (i >= tiers) {
      // A group without a tier gets no rewards, except the first: it still receives the list, so
      // that rewards without a tier have a place when there are no items at all.
      m_ItemGroups[i]->SetData(0, 0, i == 0, i == 0 ? m_RewardList : decltype(m_RewardList)());
      continue;
    }
    m_ItemGroups[i]->SetData(m_ItemTiers[i == 0 ? 0 : i + shared], m_ItemTiers[i + shared], i == 0,
                             m_RewardList);
  }
  const auto end =
      std::ranges::find_if(m_RewardList, [](auto& reward) { return reward->isCharacterOrSoul(); });
  // Without this test a list that begins with a character would set the index back to -1 and start
  // over.
  if (end != m_RewardList.begin())
    m_CurrentRewardIndex = static_cast<int32_t>(end - m_RewardList.begin()) - 1;
}

// ----- the end of a step -----

void RewardResultPopup::ShowFinalPopup() {
  const bool isContinue = IsNeedShowSoul() || HasNext();
  Action<> oneMore;
  // Another purchase is offered only after the last step, and the check runs at that moment, not
  // when the popup opens.
  if (!isContinue && m_CheckOneMoreFunc && m_CheckOneMoreFunc()) oneMore = m_OnClickOneMoreAction;
  GlobalPopupManager::Inst()->ShowPopup(
      m_RewardResultFinalPopupPrefab,
      {isContinue, isRaceBox(), oneMore, Action<>(this, &RewardResultPopup::OnHideFinalPopup)});
  m_IsShowFinalPopup = true;
  m_GotchaBoxObjs.at(static_cast<size_t>(m_CurWeight))->SetActive(false);
  // Lifts the block that PlayNextAnimation set.
  InputBlocker::ResetBlock(this);
}

// A HeroSoul takes two steps at the same index: first the character popup, then the soul popup.
// ShowType::Soul marks the second, so it isn't asked for again.
bool RewardResultPopup::IsNeedShowSoul() const {
  const auto index = static_cast<size_t>(m_CurrentRewardIndex);
  return m_CurrentRewardIndex >= 0 && index < m_RewardList.size() &&
         m_RewardList[index]->type == RewardTypeName::HeroSoul && m_ShowType != ShowType::Soul;
}

// The order of the tests matters: a soul still due comes before the end of the list. While the
// grid is filling and more is to come, the call only completes the grid, and a later call moves
// on.
void RewardResultPopup::OnHideFinalPopup() {
  if (IsNeedShowSoul()) {
    Clear();
    m_ShowType = ShowType::Soul;
    ShowExtraPopup(m_RewardCharacterSoulPopupPrefab);
  } else if (!HasNext()) {
    HideNoArgument();
  } else if (m_ShowType != ShowType::Item || m_SkipItemAnimation) {
    Clear();
    PlayNextAnimation();
  } else {
    m_SkipItemAnimation = true;  // the grid is still filling: first all of it
  }
}

// Undoes whatever the last step put up, so it runs before each new step and on Hide. It leaves the
// index and m_ShowType alone, since the next step builds on them.
void RewardResultPopup::Clear() {
  StopRoutine("ShowItemAnimation");
  m_SkipObj->SetActive(false);
  m_ItemTitleObj->SetActive(false);
  if (std::exchange(m_IsShowFinalPopup, false))
    if (const auto layer = GlobalPopupManager::Inst())
      layer->HidePopup(m_RewardResultFinalPopupPrefab);
  if (m_ExtraPopup && m_ExtraPopup->isShow()) m_ExtraPopup->HideNoArgument();
  m_ExtraPopup = nullptr;
  // The slots go back to a pool, so tweens and effects must end here or they would show up
  // wherever a slot is used next.
  for (auto& slot : m_Items) {
    KillTweens(slot->object());
    slot->ShowRankEffect(false);
    slot->ShowBonusEffect(false);
    GameObjectPool::Push(slot->object());
  }
  m_Items.clear();
  for (auto& group : m_ItemGroups) group->Release();
  m_ItemGroupParent->SetActive(false);
  // Pairs with AsyncGetCharacterAsset, with the same id and callback. The id is 0 when nothing was
  // requested or the load brought nothing.
  if (m_idCharData != 0)
    AssetBundleManager::UnloadCharacter(m_idCharData, {this, &RewardResultPopup::OnLoadCharacter});
  m_idCharData = 0;
}

void RewardResultPopup::Hide(const Args& values) {
  Clear();
  CompleteHideAnimation();
}

}  // namespace Tarn
