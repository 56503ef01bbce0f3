// Whether the account can pay for something, and whether something more fits into it.
#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "account/PlayerDataField.h"
#include "data/GameRules.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/items/ItemLookup.h"
#include "data/types/PopupAlias.h"
#include "data/types/SpecialItemID.h"
#include "records/GuildData.h"
#include "records/TarnBaseData.h"
#include "records/TarnCore.h"
#include "records/TarnUserData.h"
#include "server/ExplorationRequests.h"
#include "server/TarnHandler.h"

namespace Tarn {

using Datatable::GetItemName;
using Datatable::GetUIText;
using Datatable::settingData;

namespace {

// Told in short, or with the way to the shop.
void ShowLack(int32_t idItem) { AccountHooks::ShowNotEnoughItemMessage(idItem); }

// Returns as soon as the popup is up. What onOk opens comes later, if at all, so the checks below
// still answer false.
void ShowLack(int32_t idItem, UITextEnum okText, const char* alias, Action<> onOk) {
  AccountHooks::ShowPopup({.text = GetUIText(UITextEnum::COMMON_RESOURCE_LACK, GetItemName(idItem)),
                           .okText = GetUIText(okText),
                           .cancelText = GetUIText(UITextEnum::COMMON_CANCEL),
                           .alias = alias,
                           .onOk = std::move(onOk)});
}

// Having exactly the cost is enough. The balance is 64 bits wide so that fields of either width
// can be passed without loss.
bool IsEnough(int64_t have, int32_t cost, bool isShown, int32_t idItem) {
  if (have >= cost) return true;
  if (isShown) ShowLack(idItem);
  return false;
}

}  // namespace

// A shortage fires the LOW_GOLD trigger even when enoughPopup is false, so asking quietly about
// gold still has an effect outside this method.
bool AccountDataStore::IsEnoughGold(int32_t cost, bool enoughPopup) {
  if (user->tGold() >= cost) return true;
  if (enoughPopup)
    ShowLack(SpecialItemID::Gold, UITextEnum::PURCHASE_REFILL, PopupAlias::NotEnoughGold, [] {
      // Tested when the player presses OK, not when the popup opens, so the way to the shop fits
      // the screen at that time.
      if (AccountHooks::hasPanels())
        AccountHooks::OpenPurchase(PURCHASE_LINK::GOLD);
      else
        AccountHooks::ShowOverlayBuyGold();
    });
  AccountHooks::CheckTrigger(EVENT_TRIGGER::LOW_GOLD);
  return false;
}

// Works as for gold, but fires no trigger: with enoughPopup false it only answers.
bool AccountDataStore::IsEnoughCash(int32_t cost, bool enoughPopup) {
  if (user->tCash() >= cost) return true;
  if (enoughPopup)
    ShowLack(SpecialItemID::Cash, UITextEnum::COMMON_BUY, "", [] {
      if (AccountHooks::hasPanels())
        AccountHooks::OpenPurchase(PURCHASE_LINK::CASH);
      else
        AccountHooks::ShowOverlayBuyCash();
    });
  return false;
}

bool AccountDataStore::IsEnoughEther(int32_t cost, bool enoughPopup) {
  // Only the panels offer a way to buy ether here, so without them the player gets the short
  // message and no buy button.
  if (!AccountHooks::hasPanels())
    return IsEnough(user->ether, cost, enoughPopup, SpecialItemID::Ether);
  if (user->ether >= cost) return true;
  if (enoughPopup)
    ShowLack(SpecialItemID::Ether, UITextEnum::COMMON_BUY, "",
             [] { AccountHooks::OpenPurchase(PURCHASE_LINK::ETHER); });
  return false;
}

bool AccountDataStore::IsEnoughEnergy(int32_t cost, bool enoughPopup) {
  const int32_t have = user->energyCount();
  // Same split as for ether: the short message without panels, the way to the shop with them.
  if (!AccountHooks::hasPanels()) return IsEnough(have, cost, enoughPopup, SpecialItemID::Energy);
  if (have >= cost) return true;
  if (enoughPopup)
    ShowLack(SpecialItemID::Energy, UITextEnum::COMMON_BUY, PopupAlias::NotEnoughEnergy,
             [] { AccountHooks::OpenPurchase(PURCHASE_LINK::ENERGY); });
  return false;
}

// Answers false even if the player goes on to buy tokens, because the purchase starts from the
// popup after this method has returned. The caller's action has to be started again.
bool AccountDataStore::IsEnoughDungeonToken(int32_t cost, bool enoughPopup) {
  if (user->dungeonTokenCount() >= cost) return true;
  if (!enoughPopup) return false;
  // Copied so that the price shown in the popup is also the one checked on OK, even if the
  // settings change in between.
  const int32_t price = settingData->DungeonTokenBuyCost;
  AccountHooks::ShowPopup(
      {.text = GetUIText(UITextEnum::COMMON_DUNGEONTOKEN_BUY, settingData->DungeonTokenBuyVal),
       .okText = GetUIText(UITextEnum::COMMON_OK),
       .cancelText = GetUIText(UITextEnum::COMMON_CANCEL),
       .alias = PopupAlias::NotEnoughDungeonToken,
       .idCostItem = SpecialItemID::Cash,
       .costValue = price,
       .onOk = Bound(this, [this, price] {
         // Cash is checked only now, since it may have changed while the popup was open. If it is
         // short, the cash popup follows and no request is sent.
         if (IsEnoughCash(price, true)) TarnHandler::doPurchaseDungeonToken();
       })});
  return false;
}

// No shop is offered for guild points, only a message.
bool AccountDataStore::IsEnoughGuildPoint(int32_t cost, bool enoughPopup) {
  if (user->guildPoint >= cost) return true;
  if (enoughPopup) Say(UITextEnum::PURCHASE_NOT_ENOUGH_GUILD_POINT);
  return false;
}

bool AccountDataStore::IsEnoughEthereum(int32_t cost, bool enoughPopup) {
  return IsEnough(user->ethereum, cost, enoughPopup, SpecialItemID::Ethereum);
}
bool AccountDataStore::IsEnoughDarkEther(int32_t cost, bool enoughPopup) {
  return IsEnough(baseData->darkether, cost, enoughPopup, SpecialItemID::DarkEther);
}
bool AccountDataStore::IsEnoughLumber(int32_t cost, bool enoughPopup) {
  return IsEnough(baseData->lumber, cost, enoughPopup, SpecialItemID::Lumber);
}
bool AccountDataStore::IsEnoughCubic(int32_t cost, bool enoughPopup) {
  return IsEnough(baseData->cubic, cost, enoughPopup, SpecialItemID::Cubic);
}
bool AccountDataStore::IsEnoughArenaCurrency(int32_t cost, bool enoughPopup) {
  return IsEnough(user->arenaCurrency, cost, enoughPopup, SpecialItemID::ArenaCurrency);
}
// The coins are in the guild's record, not in the user's, so guildData has to be there before this
// is asked.
bool AccountDataStore::IsEnoughGuildCoin(int32_t cost, bool enoughPopup) {
  return IsEnough(guildData->coin, cost, enoughPopup, SpecialItemID::GuildCoin);
}
bool AccountDataStore::IsEnoughCashRed(int32_t cost, bool enoughPopup) {
  return IsEnough(user->cashRed, cost, enoughPopup, SpecialItemID::CashRed);
}
// Serves the ids that have no balance field of their own and are counted as items.
bool AccountDataStore::IsEnoughItem(int32_t idItem, int32_t cost, bool isShowPopup) {
  return IsEnough(GetItemCount(idItem), cost, isShowPopup, idItem);
}

// ENDINDEX and values outside the enum become None, which CheckEnoughCostType then refuses.
PlayerDataFieldType ConvertPlayerDataFieldType(RESOURCE resource) {
  switch (resource) {
    case RESOURCE::DARKETHER:
      return PlayerDataFieldType::DarkEther;
    case RESOURCE::LUMBER:
      return PlayerDataFieldType::Lumber;
    case RESOURCE::CUBIC:
      return PlayerDataFieldType::Cubic;
    // Listed by name instead of a default, so that compilers can warn when a new resource isn't
    // handled here.
    case RESOURCE::ENDINDEX:
      break;
  }
  return PlayerDataFieldType::None;
}

// An id with a balance field has to go through its type: the item count is consulted only for ids
// that convert to None.
bool AccountDataStore::CheckEnoughCostType(int32_t idItem, int32_t cost, bool enoughPopup) {
  const auto type = Util::ConvertIDItemToPlayerDataFieldType(idItem);
  return type == PlayerDataFieldType::None ? IsEnoughItem(idItem, cost, enoughPopup)
                                           : CheckEnoughCostType(type, cost, enoughPopup);
}

bool AccountDataStore::CheckEnoughCostType(PlayerDataFieldType type, int32_t cost,
                                           bool enoughPopup) {
  using enum PlayerDataFieldType;
  switch (type) {
    case Ether:
      return IsEnoughEther(cost, enoughPopup);
    case Gold:
      return IsEnoughGold(cost, enoughPopup);
    case Ethereum:
      return IsEnoughEthereum(cost, enoughPopup);
    case DungeonToken:
      return IsEnoughDungeonToken(cost, enoughPopup);
    case Cash:
      return IsEnoughCash(cost, enoughPopup);
    case ArenaCurrency:
      return IsEnoughArenaCurrency(cost, enoughPopup);
    case DarkEther:
      return IsEnoughDarkEther(cost, enoughPopup);
    case Lumber:
      return IsEnoughLumber(cost, enoughPopup);
    case Cubic:
      return IsEnoughCubic(cost, enoughPopup);
    case GuildPoint:
      return IsEnoughGuildPoint(cost, enoughPopup);
    case GuildCoin:
      return IsEnoughGuildCoin(cost, enoughPopup);
    case Energy:
      return IsEnoughEnergy(cost, enoughPopup);
    case CashRed:
      return IsEnoughCashRed(cost, enoughPopup);
    // None and types without a check count as not affordable, whatever the cost, and no popup
    // explains it. A new currency needs its own case here.
    default:
      return false;
  }
}

bool AccountDataStore::CheckEnoughCostType(RESOURCE type, int32_t cost, bool enoughPopup) {
  return CheckEnoughCostType(ConvertPlayerDataFieldType(type), cost, enoughPopup);
}

// Gives the missing part only: with 320 in stock a cost of 500 lacks 180, and with 600 the
// negative difference becomes 0. For other types 0 says nothing about whether there is enough.
int32_t AccountDataStore::GetNeedBaseResource(PlayerDataFieldType type, int32_t cost) const {
  switch (type) {
    case PlayerDataFieldType::DarkEther:
      return std::max(0, cost - baseData->darkether);
    case PlayerDataFieldType::Lumber:
      return std::max(0, cost - baseData->lumber);
    case PlayerDataFieldType::Cubic:
      return std::max(0, cost - baseData->cubic);
    default:
      return 0;
  }
}

// Reaching the limit exactly is allowed. The sum is made in 64 bits, so two large 32-bit counts
// can't overflow it.
bool AccountDataStore::CheckLimit(int64_t currentCount, int64_t addCount, bool isItem) {
  return currentCount + addCount <=
         (isItem ? settingData->LimitNumPerItem : settingData->LimitMoneyAndResource);
}

// One receipt may go past the soft maximum, none past the hard one.
bool AccountDataStore::CheckLimit(int64_t currentCount, int64_t maxCount, int64_t addCount) {
  // With a maximum of 1000, 990 held and 50 received pass, since 990 is below it and 1040 only has
  // to meet the hard limit. At 1000 nothing more is accepted.
  return currentCount < maxCount && CheckLimit(currentCount, addCount, false);
}

// Adds baseCount to what the account holds and tests whether itemCount still fits on top. Balances
// come from PlayerDataStore::PlayerData, not from the user record that the payment checks read.
bool AccountDataStore::IsEnableReceiveItemMaxValue(int32_t idItem, int32_t baseCount,
                                                   int32_t itemCount, bool isCheckCore,
                                                   bool isShowMsg) const {
  const auto& shown = PlayerDataStore::PlayerData;
  const auto upTo = [&](int64_t have, int64_t max) {
    // The braces make the third argument an int64_t and so choose the overload with a soft
    // maximum. A plain int32_t would convert equally well to bool, and the call would be
    // ambiguous.
    return CheckLimit(baseCount + have, max, int64_t{itemCount});
  };
  // For currencies without a soft maximum; only LimitMoneyAndResource applies. Here the second
  // argument is the amount added, not a maximum.
  const auto unlimited = [&](int64_t have) {
    return CheckLimit(baseCount + have, int64_t{itemCount}, false);
  };
  bool fits;
  switch (idItem) {
    case SpecialItemID::BaseExp:
      return true;
    case SpecialItemID::CoreInventory:
      // Only looks at whether the core inventory is already over its size; itemCount plays no
      // part. It returns at once, so isShowMsg has no effect for cores.
      return !isCheckCore || !core->isOver();
    case SpecialItemID::Energy:
      fits = unlimited(shown.Energy);
      break;
    case SpecialItemID::CashRed:
      fits = unlimited(shown.CashRed);
      break;
    case SpecialItemID::ArenaCurrency:
      fits = unlimited(shown.ArenaCurrency);
      break;
    case SpecialItemID::Gold:
      fits = upTo(shown.Gold, settingData->MaxGold);
      break;
    case SpecialItemID::Cash:
      fits = upTo(shown.Cash, settingData->MaxCash);
      break;
    case SpecialItemID::Ether:
      // Ether, dungeon tokens and the base resources take their maximum from the player data,
      // whereas gold, cash and ethereum take it from the settings.
      fits = upTo(shown.Ether, shown.MaxEther);
      break;
    case SpecialItemID::Ethereum:
      fits = upTo(shown.Ethereum, settingData->MaxEthereum);
      break;
    case SpecialItemID::DungeonToken:
      fits = upTo(shown.DungeonToken, shown.MaxDungeonToken);
      break;
    case SpecialItemID::DarkEther:
      fits = upTo(shown.DarkEther, shown.MaxDarkEther);
      break;
    case SpecialItemID::Lumber:
      fits = upTo(shown.Lumber, shown.MaxLumber);
      break;
    case SpecialItemID::Cubic:
      fits = upTo(shown.Cubic, shown.MaxCubic);
      break;
    default:
      // Everything else is an ordinary item under LimitNumPerItem. The count is widened before
      // baseCount is added, so the sum can't overflow 32 bits.
      fits = CheckLimit(baseCount + int64_t{GetItemCount(idItem)}, int64_t{itemCount}, true);
  }
  if (!fits && isShowMsg)
    AccountHooks::ShowMessage(GetUIText(UITextEnum::COMMON_RESOURCE_MAX, GetItemName(idItem)));
  return fits;
}

}  // namespace Tarn
