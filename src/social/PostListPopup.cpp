/*
 * Shows the player's mails and receives them singly or together. The rows are built from the posts
 * in the store, newest first, and the server is asked to hand over what the player takes. Each way
 * of receiving ends in SuccessReceivePost, which removes the posts from both the store and the
 * list, so the two stay in step without a rebuild. Rewards are then read from the store and shown
 * in one of two popups.
 */
#include "social/PostListPopup.h"

#include <algorithm>
#include <map>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "cores/SelectSummonPopup.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "records/TarnRewardData.h"
#include "records/TarnUserData.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "server/ShopRequests.h"
#include "shop/RewardResultListPopup.h"
#include "shop/RewardResultPopup.h"
#include "social/PostListItem.h"
#include "ui/GlobalPopupManager.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(PostListPopup,
           FIELDS(m_PostListItemPrefab, m_RewardResultPopupPrefab, m_RewardResultListPopupPrefab,
                  m_SelectSummonPopupPrefab, m_HeaderObject, m_EmptyBoxObject, m_RefreshBtnObject,
                  m_Scollrect),
           IN(m_HeaderObject, m_TextPostCount, OnClickGetAllButton),
           BIND(m_RefreshBtnObject, OnClickBtnRefresh), HANDLERS(OnClickCloseButton),
           LABEL(self, POST_TITLE), LABEL(OnClickGetAllButton, POST_GET_ALL_TITLE),
           LABEL(m_RefreshBtnObject, "Refresh"), LABEL(m_EmptyBoxObject, POST_EMPTY_MESSAGE),
           HEADING(m_TextPostCount, POST_TITLE), LABEL(OnClickCloseButton, COMMON_CLOSE))

void PostListPopup::Show(const Args& values) {
  Super::Show(values);
  UpdatePostData();
  CompleteShowAnimation();
}
// ----- the list -----

void PostListPopup::UpdatePostData() {
  m_Scollrect->Clear();
  UpdateData();
  if (!Store().posts.empty()) MakePostList();
}

// The store may hold no posts although the player's count says there are some. Then the refresh
// button appears, while a count of 0 shows the empty box. With posts loaded there is just the
// header.
void PostListPopup::UpdateData() {
  const bool isEmpty = Store().posts.empty();
  const int32_t count = Store().user->postCount;
  m_HeaderObject->SetActive(!isEmpty);
  m_EmptyBoxObject->SetActive(isEmpty && count < 1);
  m_RefreshBtnObject->SetActive(isEmpty && count > 0);
  if (isEmpty) return;
  m_TextPostCount->SetText(ZU::Util::StringFormat("{0} / {1}", count, MaxPostShowCount));
  // The colour turns to a warning once the count reaches the maximum.
  m_TextPostCount->SetColorType(count < MaxPostShowCount ? ColorType::Rank1 : ColorType::Warning);
}

void PostListPopup::MakePostList() {
  const int64_t now = TarnHandler::serverTime();
  for (const auto& [id, post] : Store().posts) {
    // Expired posts get no row but stay in the store until SuccessReceivePost removes them.
    if (post->GetIsExpired(now)) continue;
    m_Scollrect
        ->GetReuseItem(m_PostListItemPrefab,
                       [this](Ref<PostListItem> item) {
                         // Listeners add up on a row. A second one on the same row would ask for
                         // the mail twice.
                         item->SetOnClickGetButton({this, &PostListPopup::OnClickGetButton});
                       })
        ->SetPostData(id);
  }
  // Newest first; OnClickGetAllButton relies on this order when it walks the list backwards.
  m_Scollrect->Sort([](auto& a, auto& b) {
    return a.template As<PostListItem>()->sendTime() > b.template As<PostListItem>()->sendTime();
  });
  m_Scollrect->ScrollToFirst();
}

void PostListPopup::OnClickBtnRefresh() {
  // Asks the server just when fewer posts are loaded than the count tells of, such as 0 of 5.
  if (static_cast<int32_t>(Store().posts.size()) < Store().user->postCount)
    TarnHandler::doRequestPostList()->SetSuccessAction({this, &PostListPopup::UpdatePostData});
}

// ----- receiving -----

void PostListPopup::ReceivePost(const std::vector<std::string>& idPosts, bool isSummonByMail) {
  // The posts stay in the list until the server has agreed.
  TarnHandler::doReceivePost(idPosts)->SetSuccessAction(
      Bound(this, [=, this] { SuccessReceivePost(true, isSummonByMail, idPosts); }));
}

// Tells the player and clears the posts away without asking the server. Other expired posts go
// with them, so the list of ids may be empty.
void PostListPopup::DropExpired(const std::vector<std::string>& idPosts) {
  SystemPopupManager::Inst()->ShowOneButtonPopup(UITextEnum::POST_EXPIRED_MESSAGE);
  SuccessReceivePost(false, false, idPosts);
}

void PostListPopup::OnClickGetButton(Ref<PostListItem> item) {
  const auto post = item->postData();
  // The row can be older than the store, so the post may have gone or run out since it was drawn.
  if (!Store().posts.contains(post->_id) || post->isExpired()) return DropExpired({post->_id});
  if (!post->isSelectSummon()) return ReceivePost({post->_id}, post->isSummonByMail());
  // Here the player chooses first. Once the summon is done, the mail just has to be removed, with
  // no reward popup from here. The id is copied for the action, which runs later.
  GlobalPopupManager::Inst()
      ->ShowPopup(m_SelectSummonPopupPrefab, {post->idItem, post->_id})
      ->SetOnSummon(
          Bound(this, [this, id = post->_id] { SuccessReceivePost(false, false, {id}); }));
}

// The oldest first, as many as fit.
void PostListPopup::OnClickGetAllButton() {
  if (Store().posts.empty()) return;
  if (std::ranges::all_of(Store().posts, [](auto& p) { return p.second->isExpired(); }))
    return DropExpired({});
  std::vector<std::string> idPosts;
  // What is already chosen counts against the maximum too. If 100 more of an item fit and the
  // mails bring 60, 50 and 30, the first is taken, 50 is passed over and 30 still fits.
  std::map<int32_t, int32_t> planned;  // amounts by item
  // From the end of the list, which is where the oldest posts are.
  for (int32_t i = m_Scollrect->count(); i-- > 0;) {
    const auto post = m_Scollrect->Item(i).As<PostListItem>()->postData();
    if (post->isExpired() || post->isExceptable()) continue;
    // An item not met before starts at 0. This is a reference, so adding to it below updates the
    // plan.
    int32_t& amount = planned[post->idItem];
    if (!Store().IsEnableReceiveItemMaxValue(post->idItem, amount, post->value, false, false))
      continue;
    amount += post->value;
    idPosts.push_back(post->_id);
  }
  // Nothing could be chosen, so no request is sent.
  if (idPosts.empty()) return Say(UITextEnum::POST_CANNOT_GET_ALL_MESSAGE);
  TarnHandler::doReceivePost(idPosts)->SetSuccessAction(Bound(this, [=, this] {
    // The reward popup is opened separately, because its closing is needed for the notice about
    // the mails left over.
    SuccessReceivePost(false, false, idPosts);
    const auto popup = ShowRewardPopup(false);
    if (popup && !Store().posts.empty())
      popup->SetHidePopupAction([] { Say(UITextEnum::POST_CANNOT_GET_ALL_MESSAGE); });
  }));
}

void PostListPopup::SuccessReceivePost(bool isShowReward, bool isSummonByMail,
                                       std::vector<std::string> idPosts) {
  // Expired ids are collected before anything is removed, so the store isn't changed while it is
  // being walked. That is also why idPosts is taken by value.
  for (const auto& [id, post] : Store().posts)
    if (post->isExpired()) idPosts.push_back(id);
  for (const auto& id : idPosts) {
    Store().posts.Remove(id);
    // Backwards, so that removing a row doesn't shift those still to be looked at.
    for (int32_t i = m_Scollrect->count(); i-- > 0;) {
      const auto item = m_Scollrect->Item(i);
      if (item.As<PostListItem>()->idPost() == id) m_Scollrect->Remove(item);
    }
  }
  // Brings the count and the header up to date, or swaps them for the empty box or the refresh
  // button after the last post.
  UpdateData();
  if (isShowReward) ShowRewardPopup(isSummonByMail);
}

Ref<PopupUI> PostListPopup::ShowRewardPopup(bool isSummonByMail) {
  const Rewards rewards = Store().GetIntegratedRewardDataList();
  // Without rewards there is no popup, and callers must expect an empty reference.
  if (rewards.empty()) return {};
  auto popups = GlobalPopupManager::Inst();
  // Summons by mail, characters and souls get the popup for single results, even if just one of
  // several rewards is of that kind. Other rewards are shown as a list.
  if (isSummonByMail ||
      std::ranges::any_of(rewards, [](auto& reward) { return reward->isCharacterOrSoul(); }))
    return popups->ShowPopup(m_RewardResultPopupPrefab, {RewardResultPopupType::Post, 0});
  return popups->ShowPopup(m_RewardResultListPopupPrefab, {RewardResultPopupType::Post, rewards});
}

}  // namespace Tarn
