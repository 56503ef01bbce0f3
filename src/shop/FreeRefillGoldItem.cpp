/*
 * Shop item for free gold that gathers with time. Init keeps the click action and starts a
 * coroutine that redraws the item every second from the account's user data. It is in one of three
 * states: not active, waiting for the minimum time, or ready. Claim checks the same data again
 * before it asks the server, and then shows what was received.
 */
#include "shop/FreeRefillGoldItem.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "data/items/ItemLookup.h"
#include "data/types/SpecialItemID.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "records/TarnRewardData.h"
#include "records/TarnUserData.h"
#include "server/QXRequest.h"
#include "server/ShopRequests.h"
#include "shell/SoundManager.h"
#include "shop/RewardBoxManager.h"
#include "shop/TreasureRewardBoxItem.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/QXExtensions.h"
#include "ui/TimeTextLinker.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(FreeRefillGoldItem,
           FIELDS(_thisButton, m_TextReward, _gauge, _gaugePercentText, m_ImagePayIcon, _priceText,
                  m_TimeLeftText, m_FullRefillRemainTimeText, _grayScaleGroup),
           ON(_thisButton, self), ON(_grayScaleGroup, self), SET(m_TimeLeftText.m_Gauge, nullptr),
           SET(m_FullRefillRemainTimeText.m_Gauge, nullptr), BIND(_thisButton, OnClickBtnItem),
           HEADING(self, PURCHASE_GOLD_REFILL), HEADING(_gaugePercentText, "Filled"),
           EXPLAINED_AS(self, "Fills up by itself. Take it when you are short of gold."))

using ZU::Util::StringFormat;

static const TarnUserData& User() { return *AccountDataStore::instance()->user; }

// Kept before the first Draw, which may put the caution color over it; the ready state needs it
// back.
void FreeRefillGoldItem::OnCreated() { _originalColor = _priceText->color(); }

void FreeRefillGoldItem::Init(Action<Ref<FreeRefillGoldItem>> onClickDelegate) {
  _onClickDelegate = std::move(onClickDelegate);
  m_FullRefillRemainTimeText->SetTextFormat(
      Datatable::GetUIText(UITextEnum::PURCHASE_GOLD_REMAIN_FULLREFILL));
  Refresh();
}
void FreeRefillGoldItem::Refresh() {
  // The former loop ends first, so repeated calls of Init or Refresh leave just one running. The
  // new loop starts with a Draw, so changes don't have to wait for the next second.
  StopAllItemCoroutine();
  StartItemCoroutine(UpdateItem());
}
void FreeRefillGoldItem::SetMarker(int32_t marker, const std::vector<int32_t>& markers) {
  _thisButton->SetMarker(marker, markers);
}

Routine FreeRefillGoldItem::UpdateItem() {
  while (true) {  // what the player spends counts also when it is full
    Draw();
    co_await WaitRealSeconds(1);
  }
}

void FreeRefillGoldItem::Draw() {
  const auto& user = User();
  const int32_t gain = user.gainFreeRefillGold();
  const float percent = user.remainRefillGoldTimePercent();
  m_TextReward->SetText(
      gain >= 1 ? StringFormat("{0:N0} {1}", gain, Datatable::GetItemName(SpecialItemID::Gold))
                : "");
  _gauge->SetFillAmount(percent);
  // Rounded to whole percents: 0.426 fills the gauge by that share and reads 43%.
  _gaugePercentText->SetText(
      StringFormat("{0}%", static_cast<int32_t>(std::lround(percent * 100))));

  const bool isActive = user.isActivateRefillGold();
  const bool isReady = isActive && user.isOverMinimumTimeRefillGold();
  // Zero unless ready, which also hides the line with the time to a full refill.
  const int64_t full = isReady ? user.remainRefillGoldTimeMillis() : 0;
  // While waiting, the countdown takes the place of the price. When not active, the price stays
  // and carries the warning with the gold limit instead.
  const bool isWaiting = isActive && !isReady;
  _grayScaleGroup->SetActive(!isReady);
  _priceText->object()->SetActive(!isWaiting);
  m_TimeLeftText->object()->SetActive(isWaiting);
  m_FullRefillRemainTimeText->object()->SetActive(full > 0);
  // Milliseconds become whole seconds and the rest is dropped: 59,999 shows as 59.
  if (isWaiting)
    m_TimeLeftText->SetTime(
        static_cast<int32_t>(user.remainMinimumTimeRefillGoldTimeMillis() / 1000));
  if (full > 0) m_FullRefillRemainTimeText->SetTime(static_cast<int32_t>(full / 1000));
  if (isReady) {
    _priceText->SetColor(_originalColor);
    _priceText->SetText(Datatable::GetUIText(UITextEnum::PURCHASE_FREE));
    // Ready but with less than one gold to give: the item reads free and still turns gray, as
    // Claim would refuse it.
    if (gain < 1) _grayScaleGroup->SetActive(true);
  } else if (!isActive) {
    QXExtensions::SetGameColor(_priceText, ColorType::Caution);
    _priceText->SetText(Datatable::GetUIText(UITextEnum::PURCHASE_GOLD_FREEREFILL_WARNING1,
                                             user.mostGoldForRefill()));
  }
}

void FreeRefillGoldItem::Claim(Action<> onClaimed) {
  const auto& user = User();
  // Checked again here because what is drawn may be up to a second old. A refusal only shows a
  // message: nothing is sent and onClaimed does not run.
  if (!user.isActivateRefillGold() || !user.isOverMinimumTimeRefillGold() ||
      user.gainFreeRefillGold() <= 0)
    return Say(UITextEnum::COMMON_CANNOT_USE);
  TarnHandler::doReceiveRefillGold()->SetSuccessAction(Bound(this, [this, onClaimed] {
    SoundManager::PlayEffect(SoundEffect::RefillGold);
    for (auto& reward : AccountDataStore::instance()->GetRewardDataList()) {
      if (reward->value <= 0) continue;
      // The flying gold needs a RewardBoxManager; where there is none, a message tells of the
      // reward.
      if (RewardBoxManager::Inst())
        PlayGoldAcquireEffect(reward->value);
      else
        AccountHooks::ShowRewardMessage(reward);
    }
    onClaimed();
  }));
}

// To be called only while a RewardBoxManager exists, as Claim makes sure.
void FreeRefillGoldItem::PlayGoldAcquireEffect(int32_t goldAmt) {
  const auto* icon = m_ImagePayIcon->object();
  // The effect starts half the icon's width to the right of its position: at x 100 with a width of
  // 40 that is 120.
  RewardBoxManager::Inst()->OpenTreasureNormal(
      SpecialItemID::Gold, goldAmt, icon->position() + Vector3(icon->size().x / 2, 0, 0));
}

}  // namespace Tarn
