/*
 * Fills a row of the mail list from the post with the given id: its message, its item or a default
 * picture, and the time left. The wording depends on the kind of post, which GetPostType reads
 * from a string and MessageOf turns into text. Touches on the button go to whoever has registered,
 * while long presses on the item show a tooltip for the post.
 */
#include "social/PostListItem.h"

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/items/ItemLookup.h"
#include "data/items/ShopTables.h"
#include "data/types/SpecialItemID.h"
#include "engine/SceneData.h"
#include "framework/LogFormat.h"
#include "server/ServerTime.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/TooltipManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(PostListItem, FIELDS(m_GetButton, m_ItemSlot, m_MessageText, m_TimeText),
           SET(self.rect, "topleft 600x100"), HANDLERS(OnClickGetButton),
           ON(m_GetButton, OnClickGetButton), WITH(OnClickGetButton, MaxResourceObserver),
           TRIGGER(m_ItemSlot, LongDown, OnLongDownItem), TRIGGER(m_ItemSlot, LongUp, OnLongUpItem),
           HEADING(m_TimeText.m_Text_Time, POST_REMAIN_TIME_TITLE),
           LABEL(OnClickGetButton, POST_GET_TITLE))

PostType PostListItem::GetPostType(std::string_view postType) {
  if (postType == "bonusPurchase") return PostType::Bonus;
  if (postType == "purchase") return PostType::Purchase;
  if (postType == "cairnItem" || postType == "cairnItemPaid") return PostType::CairnItem;
  // Any other type is None, and such a post shows its own message.
  return PostType::None;
}

std::string PostListItem::MessageOf(const TarnPostData& post) const {
  const PostType type = GetPostType(post.postType);
  // These posts name the item and amount themselves, for example the item's name followed by "
  // x3". With the promotion reason there is a text of its own that takes just the amount.
  if (type == PostType::CairnItem) {
    if (IsCairnPromotion(post.reason))
      return Datatable::GetUIText(UITextEnum::POST_FREE_CRISTAL_REWARD, post.value);
    return Util::ColoredText(
               ColorType::Normal,
               Datatable::GetUIText(UITextEnum::POST_REWARD, Datatable::GetItemName(post.idItem))) +
           (Datatable::IsPlusMark(post.idItem) ? " +" : " x") +
           Util::ConvertToPriceMark(post.value);
  }
  // Purchases and bonuses look up their goods by the post's extra. If the goods are not in the
  // table, the post's own message has to do.
  const auto goods = type == PostType::None ? nullptr : Datatable::dtGoods[post.extra];
  if (!goods) return post.message();
  const bool isMoney = post.idItem == SpecialItemID::Gold || post.idItem == SpecialItemID::Cash;
  // Bonus and paid goods are told apart just for gold and cash; other items share one text.
  return Datatable::GetUIText(!isMoney                  ? UITextEnum::POST_GOODS_ARRIVED
                              : type == PostType::Bonus ? UITextEnum::POST_BONUS_GOODS_ARRIVED
                                                        : UITextEnum::POST_PAID_GOODS_ARRIVED,
                              goods->Name());
}

void PostListItem::SetPostData(const std::string& idPost) {
  const auto post = AccountDataStore::instance()->posts.Get(idPost);
  // Without the post the row is left as it was.
  if (!post) return LogError("Not found Post");
  m_PostData = post;
  m_GetButton->SetTag(post->isSelectSummon() ? "" : "Expected");  // a ticket needs a choice
  m_MessageText->SetText(MessageOf(*post));
  // Item 0 means that the mail brings no item. Otherwise the slot's own tooltip is switched off,
  // because the row shows one for the post on a long press.
  if (post->idItem != 0)
    m_ItemSlot->SetItem(post->idItem, post->value)->SetUseItemTooltip(false);
  else
    m_ItemSlot->SetSprite(SpriteType::Icon_PostDefault, 0, 0);
  // Both times are in milliseconds and MailForeverTime is in seconds, so 90500 left counts as 90.
  const int64_t seconds = (post->limitTime - TarnHandler::serverTime()) / 1000;
  m_TimeText->SetText("");
  // A limit this far off is shown as lasting forever, and a nearer one as a countdown.
  if (seconds >= Datatable::settingData->MailForeverTime)
    m_TimeText->SetText(UITextEnum::POST_FOREVER_TIME);
  else
    m_TimeText->SetServerEndTime(post->limitTime);
}

void PostListItem::SetOnClickGetButton(const Action<Ref<PostListItem>>& action) {
  if (action)
    m_OnClickGetButtonAction.Add(action);
  else
    m_OnClickGetButtonAction.Clear();
}

std::optional<CheckedItem> PostListItem::OnNeedCheckItem() {
  // An expired post can't be received, so there is no item to check against the player's maximum.
  if (m_PostData->isExpired()) return {};
  return CheckedItem{m_PostData->idItem, m_PostData->value};
}

void PostListItem::OnLongDownItem() {
  // The tooltip gets the id of the post, not the item.
  if (auto tooltips = TooltipManager::Inst())
    tooltips->ShowTooltip(TooltipType::Post, m_ItemSlot->object(), m_PostData->_id);
}
void PostListItem::OnLongUpItem() {
  if (auto tooltips = TooltipManager::Inst()) tooltips->HideTooltip(TooltipType::Item);
}

}  // namespace Tarn
