/*
 * Lists rewards with their names under a title that tells where they came from. Show takes a popup
 * type and perhaps a goods id or a list of rewards; without such a list the rewards come from the
 * account store. Either way the title is set first and the rows after it, and gathered rewards are
 * also counted for quests. Hiding checks some triggers at once and the rest after a pushed task
 * has completed it.
 */
#include "shop/RewardResultListPopup.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "data/items/ShopTables.h"
#include "engine/SceneData.h"
#include "framework/Global.h"
#include "records/TarnRewardData.h"
#include "shop/RewardItemSlotItem.h"
#include "shop/RewardNameItem.h"
#include "ui/InputBlocker.h"
#include "ui/QXEffectItem.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(RewardNameItem, FIELDS(m_RewardItemSlotItem, m_NameText),
           SET(self.rect, "topleft 300x100"))
SCENE_DATA(RewardResultListPopup,
           FIELDS(m_TitleText, m_ScrollRectImage, m_ScrollRect, m_RewardListItemPrefab),
           KIND(m_ShowAnimationItem, QXAnimationItem),
           SET(m_ShowAnimationItem.m_Animator.clips, {{"Show", 0.3}}), HANDLERS(OnClickBtn_Ok),
           LABEL(OnClickBtn_Ok, COMMON_OK), SET(m_IsPauseEventAction, true),
           SET(m_IsDestroyAtHide, true))  // each purchase that arrives late has its own

void RewardNameItem::SetReward(const Rec<TarnRewardData>& rewardData) {
  // True gives currencies their own background.
  m_RewardItemSlotItem->SetReward(rewardData, true);
  m_NameText->SetText(rewardData->name());
}

void RewardResultListPopup::Show(const Args& values) {
  Super::Show(values);
  // With no values, or more than two, the popup is left without new content.
  if (values.empty() || values.size() > 2) return;
  const auto type = values[0].As<RewardResultPopupType>();
  // The second value can be a goods id or a list, and its type decides which. Without one, the
  // goods id takes its default.
  if (values.size() == 1)
    ShowPopup(type);
  else if (const auto* idGoods = values[1].If<int32_t>())
    ShowPopup(type, *idGoods);
  else
    ShowPopup(type, values[1].As<Rewards>());
}

void RewardResultListPopup::ShowPopup(RewardResultPopupType type, int32_t idGoods) {
  // The store merges equal rewards, so two golds of 50 give one row of 100.
  m_RewardList = AccountDataStore::instance()->GetIntegratedRewardDataList();
  SetTitle(type, idGoods);
  SetRewardList(type);
}
// The list is shown as given, without merging.
void RewardResultListPopup::ShowPopup(RewardResultPopupType type, Rewards rewardList) {
  m_RewardList = std::move(rewardList);
  Init(type);
}
void RewardResultListPopup::Init(RewardResultPopupType type) {
  SetTitle(type, 0);
  SetRewardList(type);
}

void RewardResultListPopup::SetTitle(RewardResultPopupType type, int32_t idGoods) {
  const auto show = [&](UITextEnum text) { m_TitleText->SetText(Datatable::GetUIText(text)); };
  switch (type) {
    using enum RewardResultPopupType;
    case Post:
      return show(UITextEnum::POPUP_REWARDRESULT_LIST_TITLE_POST);
    case Gather:
      return show(UITextEnum::POPUP_REWARDRESULT_LIST_TITLE_GATHER);
    case SubQuest:
      return show(UITextEnum::POPUP_REWARDRESULT_LIST_TITLE_SUB_QUEST);
    case WorkRoom:
      return show(UITextEnum::POPUP_REWARDRESULT_LIST_TITLE_WORKROOM);
    case Purchase:
      // The only title that comes from a table row, so this is the one type for which idGoods
      // matters, and it has to be the id of a row.
      return m_TitleText->SetText(Datatable::dtGoods[idGoods]->Name());
    case GuildShop:
      return show(UITextEnum::POPUP_REWARDRESULT_LIST_TITLE_GUILD_SHOP);
    case WorldBossBase:
      return show(UITextEnum::POPUP_REWARDRESULT_LIST_TITLE_WORLDBOSS_BASE);
    case Duel:
      return show(UITextEnum::POPUP_REWARDRESULT_LIST_TITLE_DUEL);
    case Decomposition:
      return show(UITextEnum::CORE_DECOMPOSITION);
    case RewardResultPopupType::RaceBattleSeasonReward:
      return show(UITextEnum::RaceBattleSeasonReward);
    // Types without a title of their own leave the text as it is.
    default:
      return;
  }
}

void RewardResultListPopup::SetRewardList(RewardResultPopupType popupType) {
  // Rows of an earlier showing go first, or the new ones would be added to them.
  m_ScrollRect->Clear();
  for (auto& reward : m_RewardList)
    if (auto row = m_ScrollRect->GetReuseItem(m_RewardListItemPrefab)) row->SetReward(reward);
  if (popupType == RewardResultPopupType::Gather) CountGathered();
  // Asked after the rows are in, so that the image takes touches only if the filled list can
  // scroll.
  m_ScrollRectImage->SetTouch(m_ScrollRect->isEnableScroll());
}

// Gathering is what some quests ask for.
void RewardResultListPopup::CountGathered() {
  // Input is blocked before the update starts and released by its callback, so the release can't
  // come before the block. Both use this popup as the key.
  InputBlocker::SetBlock(this);
  AccountDataStore::instance()
      ->UpdateGatherSubQuestAction(m_RewardList)
      ->RunQuestClientDataUpdate(Bound(this, [this] { InputBlocker::ResetBlock(this); }));
}

void RewardResultListPopup::Hide(const Args& values) {
  // These two are checked as soon as hiding begins, the hero triggers only once it is complete.
  AccountHooks::CheckTrigger(EVENT_TRIGGER::OWN_ITEM);
  AccountHooks::CheckTrigger(EVENT_TRIGGER::ANY_SUBQUEST_CLEAR);
  ZU::Global::PushTask([self = Ref(this)] {
    if (self) self->HidePopup();
  });
}
void RewardResultListPopup::HidePopup() {
  // The hide may already be over when the task runs, and completing it again would repeat the
  // triggers.
  if (!isHiding()) return;
  CompleteHideAnimation();
  AccountHooks::CheckTrigger(EVENT_TRIGGER::HERO_NUMBER);
  AccountHooks::CheckTrigger(EVENT_TRIGGER::HERO_SUMMONED);
}

}  // namespace Tarn
