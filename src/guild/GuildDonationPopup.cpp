/*
 * Lets the player give one of three amounts of a plant's resource to the guild. The popup fills
 * itself with pooled items, and each works out its resource, amount and colour from the building
 * and its own index. A press sends the donation, asking first whether to buy what is lacking. On
 * success the item has the popup redraw its rows, blocks input while an effect plays, then runs
 * the opener's action and closes the popup.
 */
#include "guild/GuildDonationPopup.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameLabels.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/types/SpecialItemID.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "framework/StringFormat.h"
#include "records/TarnUserData.h"
#include "server/GuildRequests.h"
#include "server/QXRequest.h"
#include "ui/InputBlocker.h"
#include "ui/Offer.h"
#include "ui/QXExtensions.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildDonationListItem, FIELDS(m_DonationSpriteSet, m_CompleteEffects),
           SET(m_CompleteEffects, 3), SET(m_CompleteEffects.m_PlayOnAwake, true),
           SET(m_CompleteEffects.m_EffectPrefab, {"QXAnimationItem"}), OFF(m_CompleteEffects),
           HANDLERS(OnClickBtnItem), IN(OnClickBtnItem, m_IconImage, m_AmountText),
           PAYS(OnClickBtnItem))
SCENE_DATA(GuildDonationPopup,
           FIELDS(m_DescText, m_DonationItemParent, m_GuildDonationListItemPrefab),
           WITH(m_DonationItemParent, RowLayout), HANDLERS(OnClickBtnClose),
           LABEL(self, GUILD_DONATION), LABEL(OnClickBtnClose, COMMON_CLOSE))

namespace {
// What the plants of the town produce.
struct Resource {
  PlayerDataFieldType type;
  int32_t idItem;
  SpriteType icon;  // of the smallest amount
};
// Buildings 2, 3 and 4 stand for entries 0, 1 and 2 of the table, so its order has to follow the
// building ids. The effects in m_CompleteEffects are picked with the same offset.
constexpr int32_t kFirstBuilding = 2;
constexpr Resource kResources[] = {
    {PlayerDataFieldType::DarkEther, SpecialItemID::DarkEther,
     SpriteType::Donation_Icon_DarkEther_0},
    {PlayerDataFieldType::Lumber, SpecialItemID::Lumber, SpriteType::Donation_Icon_Lumber_0},
    {PlayerDataFieldType::Cubic, SpecialItemID::Cubic, SpriteType::Donation_Icon_Cubic_0}};
// Building 3 gives index 1, the lumber; building 5 would give index 3 and throws instead of
// reading past the table.
const Resource& ResourceOf(int32_t idBuilding) {
  const int32_t index = idBuilding - kFirstBuilding;
  if (index < 0 || index >= 3) throw std::out_of_range("this building has nothing to give");
  return kResources[index];
}
}  // namespace

// UpdateUI overwrites the colour with the warning one, so the scene's own colour is kept to return
// to.
void GuildDonationListItem::OnCreated() { m_DefaultColor = m_AmountText->color(); }
// Items are reused through the pool, so effects start hidden at each enabling, whatever the last
// use left behind.
void GuildDonationListItem::OnEnabled() {
  for (const auto& effect : m_CompleteEffects) effect->object()->SetActive(false);
}

void GuildDonationListItem::SetData(int32_t idBuilding, int32_t index, Action<> refreshAction,
                                    Action<> hidePopupAction) {
  m_IdBuilding = idBuilding;
  m_Index = index;
  m_RefreshAction = std::move(refreshAction);
  m_HidePopupAction = std::move(hidePopupAction);
  UpdateUI();
}
void GuildDonationListItem::UpdateUI() {
  const Resource& resource = ResourceOf(m_IdBuilding);
  const auto& settings = *Datatable::settingData;
  const int32_t amounts[] = {settings.GuildDonationNum0, settings.GuildDonationNum1,
                             settings.GuildDonationNum2};
  m_ResourceType = resource.type;
  m_DonationCount = amounts[m_Index];
  // The three icons of a resource have to follow each other in SpriteType: index 2 takes the one
  // two places after the icon in the table.
  m_IconImage->SetSprite(
      m_DonationSpriteSet->GetSprite(static_cast<SpriteType>(ToInt(resource.icon) + m_Index)));
  m_AmountText->SetText(Util::ConvertToPriceMark(m_DonationCount));
  SetOffer(*m_AmountText, Datatable::GetUIText(UITextEnum::GUILD_DONATION));
  // The colour is only a hint. An amount that is out of reach can still be pressed, as
  // OnClickBtnItem then offers to buy the rest.
  if (Store().CheckEnoughCostType(m_ResourceType, m_DonationCount, false))
    m_AmountText->SetColor(m_DefaultColor);
  else
    QXExtensions::SetGameColor(m_AmountText, ColorType::Warning);
}

void GuildDonationListItem::OnClickBtnItem() {
  if (!Store().IsOnGuildMembership()) return Say(UITextEnum::GUILD_NON_SIGNUP_MESSAGE);
  // The stock is checked again at the press, since it may have changed after the row was drawn.
  if (Store().CheckEnoughCostType(m_ResourceType, m_DonationCount, false)) return Donate(false);
  SystemPopupManager::Inst()
      ->ShowTwobuttonCostRewardPopup(UITextEnum::PURCHASE_NEEDED_RESOURCE,
                                     {{m_ResourceType, m_DonationCount}})
      ->SetClickOKButtonAction(Bound(this, [this] { Donate(true); }));
}
void GuildDonationListItem::Donate(bool isCash) {
  // Noted before the request, because the answer's handler compares it with the account's new
  // value: 120 before and 150 after gives a line with +30, while no gain leaves only the thanks.
  const int32_t points = Store().user->guildPoint;
  // The server knows the amounts by their number.
  TarnHandler::doDonateGuild(ResourceOf(m_IdBuilding).idItem, m_Index, isCash)
      ->SetSuccessAction(Bound(this, [this, points] {
        std::string thanks = Translate("Your guild thanks you.");
        if (const int32_t gained = Store().user->guildPoint - points; gained > 0)
          thanks += " " + ZU::Util::StringFormat(Translate("Guild points: +{0:N0}"), gained);
        AccountHooks::ShowMessage(thanks);
        PlayEffect();
      }));
}
void GuildDonationListItem::PlayEffect() {
  // Runs first, so that the rows already show what can still be afforded while the effect plays.
  m_RefreshAction();
  InputBlocker::SetBlock(this);
  const auto effect = m_CompleteEffects.at(static_cast<size_t>(m_IdBuilding - kFirstBuilding));
  effect->SetOnCompleteAction(nullptr);
  effect->SetOnCompleteAction(Bound(this, [this, effect] {
    effect->object()->SetActive(false);
    InputBlocker::ResetBlock(this);
    m_HidePopupAction();
  }));
  // The scene data sets m_PlayOnAwake, so the completion handler has to be in place before this.
  // That handler also lifts the input block.
  effect->object()->SetActive(true);
}

// ----- the popup -----

void GuildDonationPopup::Show(const Args& values) {
  Super::Show(values);
  // Without both the building and the action the popup opens with no items, but the show animation
  // is still reported as complete.
  if (values.size() >= 2 && !values[0].isNull() && !values[1].isNull()) {
    m_ShowNavigateion = values[1].As<Action<>>();
    ShowPopup(values[0].As<int32_t>());
    m_DescText->SetText(Datatable::GetUIText(UITextEnum::GUILD_DONATION_DESC,
                                             Datatable::settingData->GuildDonationCoolTime));
  }
  CompleteShowAnimation();
}
void GuildDonationPopup::Hide(const Args& values) {
  // The list is emptied along with the return to the pool; otherwise UpdateUI would reach items
  // that may by then serve elsewhere, and the next opening would add to old entries.
  for (const auto& item : m_DonationItemList) GameObjectPool::Push(item->object());
  m_DonationItemList.clear();
  CompleteHideAnimation();
}

void GuildDonationPopup::ShowPopup(int32_t idBuilding) {
  for (int32_t i = 0; i < DonationItemCount; ++i) {
    auto item = GameObjectPool::Pop(m_GuildDonationListItemPrefab, m_DonationItemParent);
    m_DonationItemList.push_back(item);
    item->SetData(idBuilding, i, {this, &GuildDonationPopup::UpdateUI},
                  {this, &GuildDonationPopup::HideAction});
  }
}
void GuildDonationPopup::UpdateUI() {
  for (const auto& item : m_DonationItemList) item->UpdateUI();
}
// Reached only after a donation's effect has ended. The close button hides the popup directly, so
// the opener's action doesn't run then.
void GuildDonationPopup::HideAction() {
  m_ShowNavigateion();
  HideNoArgument();
}

}  // namespace Tarn
