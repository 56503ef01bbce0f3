#pragma once
#include <string>
#include <vector>

#include "engine/Template.h"
#include "framework/Record.h"
#include "ui/PopupUI.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"

namespace Tarn {

class PostListItem;
class RewardResultListPopup;
class RewardResultPopup;
class SelectSummonPopup;

// The mailbox. Whoever opens it has asked the server for the mails before.
class PostListPopup : public PopupUI {
  SCENE_CLASS(PostListPopup, PopupUI)
 public:
  static constexpr int32_t MaxPostShowCount = 100;

  void Show(const Args& values) override;
  void UpdatePostData();

  void OnClickCloseButton() { HideNoArgument(); }
  void OnClickGetButton(Ref<PostListItem> item);
  void OnClickGetAllButton();
  void OnClickBtnRefresh();

 private:
  void UpdateData();
  void MakePostList();
  void ReceivePost(const std::vector<std::string>& idPosts, bool isSummonByMail);
  void DropExpired(const std::vector<std::string>& idPosts);  // and says so
  // The server has handed out these mails, or they are over.
  void SuccessReceivePost(bool isShowReward, bool isSummonByMail, std::vector<std::string> idPosts);
  Ref<PopupUI> ShowRewardPopup(bool isSummonByMail);  // none without rewards

  Ref<QXScrollRect> m_Scollrect;
  Template<PostListItem> m_PostListItemPrefab;
  Ref<SceneObject> m_HeaderObject, m_EmptyBoxObject, m_RefreshBtnObject;
  Template<RewardResultPopup> m_RewardResultPopupPrefab;
  Template<RewardResultListPopup> m_RewardResultListPopupPrefab;
  Template<SelectSummonPopup> m_SelectSummonPopupPrefab;
  Ref<QXText> m_TextPostCount;
};

}  // namespace Tarn
