/*
 * Shows a bar of action buttons for one building and reports which was touched. Show takes the
 * buttons from a pool, fills them and starts their staggered way in together with a fade; Hide
 * plays the way back, and when the last motion has ended the buttons return to the pool. Because
 * buttons are reused, SetItem has to set again what an earlier use may have left. A touch passes
 * from the button, unless it is locked, to the bar and on to the owner's action, after which the
 * bar hides.
 */
#include "town/BaseNavigatior.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/BuildingLookup.h"
#include "data/types/Constant.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "records/GuildData.h"
#include "server/ServerTime.h"
#include "town/BasePlantItem.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(BaseNavigationButtonItem,
           FIELDS(m_ItemButtom, m_BGImage, m_GrayScale, m_BaseDetailInfoButtonSpriteSet),
           IN(m_BGImage, m_NameText, m_IconImage, m_TimeTextLinker, m_LockObject, m_NotiIconImage),
           ON(m_ItemButtom, self), ON(m_GrayScale, self), BIND(m_ItemButtom, OnClickThisButton),
           SET(self.rect, "center 120x140"),
           HEADING(m_TimeTextLinker.m_Text_Time, BASE_NAVIGATION_BUTTON_TYPE_GUILD_DONATION))
SCENE_DATA(BaseNavigatior,
           FIELDS(m_ShadowImage, m_NameText, m_ButtonItemParentTransform, m_ButtonItemPrefab,
                  m_IsWaiting),
           WITH(m_ButtonItemParentTransform, RowLayout),
           SET(m_ButtonItemParentTransform.RowLayout.spacing, 20),
           SET(m_ButtonItemParentTransform.rect, "bottom 160"), BIND(m_ShadowImage, OnClickHide),
           LABEL(m_ShadowImage, COMMON_CLOSE))

// ----- BaseNavigationButtonItem -----

void BaseNavigationButtonItem::OnCreated() { m_TempTextColor = m_NameText->color(); }

// The save button with a sprite takes its look from the state; the rest, and a save button without
// a sprite, take icon and background from the sprite set.
void BaseNavigationButtonItem::SetItem(BUILDING idBuilding,
                                       BaseNavigationButtonType navigationButtonType,
                                       const Ref<Sprite>& saveSprite, SaveBtnState state) {
  m_Type = navigationButtonType;
  // Has to be cleared first, as a pooled button may have been locked in its last use.
  m_IDLockContentBuilding = BUILDING::NONE;
  m_ItemButtom->SetMarker(Constant::Marker_PlantNavigationButtonType + ToInt(m_Type));
  // Text and icon are found by adding the type's number to a first id, so the order of the enums
  // must match: type 2 gets the text START + 2 and the icon Default + 2.
  m_NameText->SetText(
      Datatable::GetUIText(ToInt(UITextEnum::BASE_NAVIGATION_BUTTON_TYPE_START) + ToInt(m_Type)));
  m_TimeTextLinker->object()->SetActive(false);

  if (isSaveButtonItem() && saveSprite) {
    m_IconImage->SetSprite(saveSprite);
    UpdateSaveBtnState(state);
  } else {
    auto sprite = [&](SpriteType type) { return m_BaseDetailInfoButtonSpriteSet->GetSprite(type); };
    m_IconImage->SetSprite(sprite(
        To<SpriteType>(ToInt(SpriteType::Base_Navigation_Button_Icon_Default) + ToInt(m_Type))));
    // An earlier use as a full save button may have left the warning colour.
    m_NameText->SetColor(m_TempTextColor);
    m_BGImage->SetSprite(sprite(m_Type == BaseNavigationButtonType::Info
                                    ? SpriteType::Base_Navigation_Button_BG_Help
                                    : SpriteType::Base_Navigation_Button_BG_Normal));
    if (m_Type == BaseNavigationButtonType::Defense &&
        !Datatable::IsUnlockBuilding(ToInt(BUILDING::TARNBUILDING)))
      m_IDLockContentBuilding = BUILDING::TARNBUILDING;
    // Has to come before SetGuildDonation, which may turn the grey on again for a donation that
    // must wait.
    m_GrayScale->SetActive(m_IDLockContentBuilding != BUILDING::NONE);
    if (m_Type == BaseNavigationButtonType::GuildDonation) SetGuildDonation();
  }
  m_LockObject->SetActive(m_IDLockContentBuilding != BUILDING::NONE);
  m_NotiIconImage->object()->SetActive(
      AccountDataStore::instance()->CheckNavigationNoti(idBuilding, m_Type));
  object()->SetActive(true);
}

// Grey, with the time that is left, until the player may donate again.
void BaseNavigationButtonItem::SetGuildDonation() {
  // Leaves the button as SetItem made it if there is no guild, no member record, or the reset time
  // has been reached.
  const auto store = AccountDataStore::instance();
  if (!store->IsOnGuildMembership()) return;
  const auto me = store->guildData->GetGuildMyMemberData();
  if (!me || TarnHandler::serverTime() >= me->donateReset) return;
  m_GrayScale->SetActive(true);
  // The time text takes the name's place, until SetGuildDonationEnable puts the name back.
  m_NameText->SetText("");
  m_TimeTextLinker->SetTextFormat(Datatable::GetUIText(UITextEnum::COMMON_FORMAT_TIME_LEFT_0));
  m_TimeTextLinker->timeEndAction = {this, &BaseNavigationButtonItem::SetGuildDonationEnable};
  m_TimeTextLinker->SetServerEndTime(me->donateReset);
  m_TimeTextLinker->object()->SetActive(true);
}
void BaseNavigationButtonItem::SetGuildDonationEnable() {
  m_NameText->SetText(Datatable::GetUIText(UITextEnum::BASE_NAVIGATION_BUTTON_TYPE_GUILD_DONATION));
  m_GrayScale->SetActive(false);
  m_TimeTextLinker->object()->SetActive(false);
}

// Runs from SetItem and again while the bar is open, so it sets grey, background and name colour
// anew for whatever state came before.
void BaseNavigationButtonItem::UpdateSaveBtnState(SaveBtnState state) {
  const bool isFull = state == SaveBtnState::Full;
  m_GrayScale->SetActive(state == SaveBtnState::Empty);
  m_BGImage->SetSprite(m_BaseDetailInfoButtonSpriteSet->GetSprite(
      isFull ? SpriteType::Base_Navigation_Button_BG_Full
             : SpriteType::Base_Navigation_Button_BG_Save));
  if (isFull)
    QXExtensions::SetGameColor(m_NameText, ColorType::Warning);
  else
    m_NameText->SetColor(m_TempTextColor);
}

// Moves the background up from below, 20 past its place, and back. With a delay of 0.04 the first
// move ends at 0.09 and the second at 0.146 seconds.
Tween BaseNavigationButtonItem::ShowItem(double delayTime) {
  KillAnimation();
  const Ref<SceneObject> bg = m_BGImage->object();
  bg->SetLocalPosition({0, -200, 0});
  bg->SetLocalScale(Vector3(0.8f));
  bg->SetActive(true);
  m_CurrentSequence = MakeSequence();
  m_CurrentSequence.AppendDelay(delayTime)
      .Append(LocalMoveTo(bg, Goal::Y(20), 0.05))
      .Join(ScaleTo(bg, Goal(1, 1), 0.05))
      .Append(LocalMoveTo(bg, Goal::Y(0), 0.056));
  return m_CurrentSequence;
}
Tween BaseNavigationButtonItem::HideItem(double delayTime) {
  KillAnimation();
  const Ref<SceneObject> bg = m_BGImage->object();
  m_CurrentSequence = MakeSequence();
  m_CurrentSequence.AppendDelay(delayTime)
      .Append(LocalMoveTo(bg, Goal::Y(-200), 0.1))
      .Join(ScaleTo(bg, Goal(0.8f, 0.8f), 0.1))
      .AppendCall(Bound(bg, [bg] { bg->SetActive(false); }));
  return m_CurrentSequence;
}

std::string BaseNavigationButtonItem::Explanation() const {
  switch (m_Type) {
    case BaseNavigationButtonType::Upgrade:
      return Translate("Makes the building better, for material and time.");
    case BaseNavigationButtonType::Save:
      return Translate("Puts what the plant has made into your store.");
    case BaseNavigationButtonType::Defense:
      return Translate("Tarns and towers here keep raiders from your material.");
    case BaseNavigationButtonType::Laboratory:
      return Translate("Research makes your heroes stronger.");
    case BaseNavigationButtonType::TarnTowerSetting:
      return Translate("See and raise those who defend your town.");
    case BaseNavigationButtonType::Craft:
      return Translate("Makes better things of your material.");
    case BaseNavigationButtonType::GuildDonation:
      return Translate("Give material to your guild, for guild points.");
    case BaseNavigationButtonType::Info:
      break;
  }
  return {};
}
void BaseNavigationButtonItem::OnClickThisButton() {
  // A locked button names the building that is needed and doesn't reach the bar, which therefore
  // stays open.
  if (m_IDLockContentBuilding != BUILDING::NONE)
    return AccountHooks::ShowMessage(
        Datatable::GetUnlockBuildingLevelTouchString(ToInt(m_IDLockContentBuilding)));
  m_OnClickThisItem(m_Type);
}

// ----- BaseNavigatior -----

void BaseNavigatior::Show(BUILDING idBuilding,
                          const std::vector<BaseNavigationButtonType>& navigationButtonTypes,
                          const Ref<Sprite>& sprite, SaveBtnState saveBtnState) {
  object()->SetActive(true);
  // Show may come while the last bar is still on its way out. Clearing kills the old buttons'
  // motions, and Fade below kills the old fade.
  ClearItems();
  m_CompleteCount = 0;
  m_IsHiding = false;
  for (const auto type : navigationButtonTypes) {
    auto item = GameObjectPool::Pop(m_ButtonItemPrefab, m_ButtonItemParentTransform);
    item->SetItem(idBuilding, type, sprite, saveBtnState);
    item->SetOnClickButton({this, &BaseNavigatior::OnClickButtonItem});
    // The size before push_back is the button's index: the third one starts after 2 * 0.02 = 0.04
    // seconds.
    item->ShowItem(static_cast<double>(m_Items.size()) * ITEM_ANIMATION_DELAY_TIME);
    m_Items.push_back(item);
  }
  RebuildLayout(m_ButtonItemParentTransform);
  m_NameText->SetText(Datatable::GetBuildingName(ToInt(idBuilding)));
  Fade(0, 1);
}

void BaseNavigatior::Hide() {
  if (!object()->ActiveInScene()) return;
  m_CompleteCount = 0;
  m_IsHiding = true;
  // Takes back the action that the owner gave the plant's item, so its changes no longer reach a
  // bar that is closing.
  if (m_SelectItem) m_SelectItem->SetOnEnableGetProduct({});
  m_SelectItem = {};
  const Action<> end(this, &BaseNavigatior::CheckHideAnimationEnd);
  Fade(1, 0).OnComplete(end);
  for (size_t i = 0; i < m_Items.size(); ++i)
    m_Items[i]->HideItem(static_cast<double>(i) * ITEM_ANIMATION_DELAY_TIME).OnComplete(end);
}

// Runs a share between 0 and 1: at 0.5 the name has alpha 0.5 and the shadow 0.5 * 0.3 = 0.15. The
// fade before it is stopped, or two would work on the same alphas.
Tween BaseNavigatior::Fade(float from, float to) {
  m_Tweener.Kill();
  return m_Tweener = TweenValue(this, from, to, ALPHA_ANIMATION_DURATION_TIME, [this](float value) {
           QXExtensions::SetAlpha(m_ShadowImage, value * SHADOW_IMAGE_ALPHA);
           QXExtensions::SetAlpha(m_NameText, value);
         });
}
void BaseNavigatior::CheckHideAnimationEnd() {
  // With four buttons five ends are awaited: counts 1 to 4 return here, the fifth goes on. An
  // empty bar waits for the fade alone.
  if (++m_CompleteCount <= m_Items.size()) return;  // the buttons and the fade
  ClearItems();
  m_NameText->SetText("");
  if (!m_IsWaiting) object()->SetActive(false);
}
void BaseNavigatior::ClearItems() {
  for (const auto& item : m_Items) {
    // A motion left running could go on moving the button after the pool has handed it out again.
    item->KillAnimation();
    GameObjectPool::Push(item->object());
  }
  m_Items.clear();
}

void BaseNavigatior::UpdateUI(SaveBtnState saveBtnState) {
  for (const auto& item : m_Items)
    if (item->isSaveButtonItem()) item->UpdateSaveBtnState(saveBtnState);
}
void BaseNavigatior::OnClickButtonItem(BaseNavigationButtonType type) {
  if (m_IsHiding) return;  // another building may be selected by now
  // The action runs before Hide, so a bar that it showed at once would be closed again.
  m_OnClickButton(type);
  Hide();
}

}  // namespace Tarn
