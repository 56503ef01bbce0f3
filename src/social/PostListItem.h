/*
 * Declares a row of the mail list. SetPostData has to come first, since the getters, the item
 * check and the tooltip read the post that it stores. The row doesn't receive the mail itself but
 * passes the touch on to its listeners.
 */
#pragma once
#include <string>

#include "records/TarnPostData.h"
#include "social/SocialTypes.h"
#include "ui/MaxResourceObserver.h"
#include "ui/QXScrollRectItem.h"
#include "ui/QXText.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

class RewardItemSlotItem;

// A mail with the thing that it brings.
class PostListItem : public QXScrollRectItem, public INeedCheckItem {
  SCENE_CLASS(PostListItem, QXScrollRectItem)
 public:
  const std::string& idPost() const { return m_PostData->_id; }
  int64_t sendTime() const { return m_PostData->sendTime; }
  // The same record that the row shows, not a copy of its contents.
  Rec<TarnPostData> postData() const { return m_PostData; }

  void SetPostData(const std::string& idPost);
  // Adds up; nullptr clears them.
  void SetOnClickGetButton(const Action<Ref<PostListItem>>& action);
  // The row passes itself, so one listener can serve many rows and still know which was touched.
  void OnClickGetButton() { m_OnClickGetButtonAction(this); }
  void OnLongDownItem();
  void OnLongUpItem();
  std::optional<CheckedItem> OnNeedCheckItem() override;

  static PostType GetPostType(std::string_view postType);
  static bool IsCairnPromotion(std::string_view reason) { return reason == "p"; }

 private:
  std::string MessageOf(const TarnPostData& post) const;

  Ref<SceneObject> m_GetButton;
  Ref<QXText> m_MessageText;
  Ref<TimeTextLinker> m_TimeText;
  Ref<RewardItemSlotItem> m_ItemSlot;
  Event<Ref<PostListItem>> m_OnClickGetButtonAction;
  Rec<TarnPostData> m_PostData;
};

}  // namespace Tarn
