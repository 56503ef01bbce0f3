/*
 * Lists the platform's notices by title and opens the details of the one touched. UpdateUI
 * rebuilds the rows from NoticesToShow, which merges the common notices with those in the player's
 * language and sorts them. A row hands its notice back to the popup, which opens the detail popup
 * with it.
 */
#include "social/NoticeMainPopup.h"

#include <algorithm>
#include <climits>

#include "engine/SceneData.h"
#include "records/DeviceSaveManager.h"
#include "social/NoticeDetailPopup.h"
#include "ui/GlobalPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(NoticeListItem, HANDLERS(OnClickNotice), IN(OnClickNotice, m_TitleText))
SCENE_DATA(NoticeMainPopup,
           FIELDS(m_NoticeDetailPopupPrefab, m_NoticeListItemPrefab, m_ScrollRect, m_EmptyObject),
           HANDLERS(OnClickDefaultHideAction), LABEL(self, LOBBY_MAIN_NOTICE),
           LABEL(OnClickDefaultHideAction, COMMON_CLOSE), LABEL(m_EmptyObject, PVP_NO_DATA))

using Notices = std::vector<Rec<RellPlatformHandler::NoticeData>>;

void NoticeListItem::SetData(const Ref<NoticeMainPopup>& parent, const Rec<NoticeData>& data) {
  m_Parent = parent;
  m_NoticeData = data;
  m_TitleText->SetText(data->title);
}
void NoticeListItem::OnClickNotice() { m_Parent->ShowNotice(m_NoticeData); }

void NoticeMainPopup::Show(const Args& values) {
  Super::Show(values);
  UpdateUI();
  CompleteShowAnimation();
}
// Those that everybody gets, in the player's language where there is such a text.
static Notices NoticesToShow() {
  const auto& all = RellPlatformHandler::NoticeList;
  const auto common = all.find("default");
  // Without common notices the list is empty, even if the player's language has some.
  if (common == all.end()) return {};
  // This is a copy of the list, so putting translations in leaves the platform's own list
  // unchanged.
  Notices notices = common->second;
  if (const auto own = all.find(DeviceSaveManager::Inst()->GetLanguage()); own != all.end())
    for (auto& notice : notices) {
      // Index ties a translation to its common notice. One whose index is not among the common
      // ones is left out.
      const auto same = std::ranges::find_if(
          own->second, [&](auto& other) { return other->index == notice->index; });
      if (same != own->second.end()) notice = *same;
    }
  // Lower orders come first and 0 goes last, so 3, 0, 1 becomes 1, 3, 0. Equal orders keep their
  // sequence.
  std::ranges::stable_sort(notices, {},
                           [](auto& n) { return n->order == 0 ? INT32_MAX : n->order; });
  return notices;
}

void NoticeMainPopup::UpdateUI() {
  m_ScrollRect->Clear();
  const Notices notices = NoticesToShow();
  m_EmptyObject->SetActive(notices.empty());
  for (const auto& notice : notices)
    m_ScrollRect->GetReuseItem(m_NoticeListItemPrefab)->SetData(this, notice);
}

void NoticeMainPopup::ShowNotice(const Rec<RellPlatformHandler::NoticeData>& notice) {
  if (auto popups = GlobalPopupManager::Inst())
    popups->ShowPopup(m_NoticeDetailPopupPrefab, {notice});
}

}  // namespace Tarn
