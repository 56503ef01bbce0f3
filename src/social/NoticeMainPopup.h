/*
 * Declares the list of notices and its rows. A row keeps its notice and the popup it belongs to,
 * so that a touch can be passed on to ShowNotice.
 */
#pragma once
#include "engine/Template.h"
#include "shell/RellPlatformHandler.h"
#include "ui/PopupUI.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"

namespace Tarn {

class NoticeDetailPopup;
// The row and the popup name each other, so one has to be announced first.
class NoticeMainPopup;

class NoticeListItem : public QXScrollRectItem {
  SCENE_CLASS(NoticeListItem, QXScrollRectItem)
 public:
  using NoticeData = RellPlatformHandler::NoticeData;
  void SetData(const Ref<NoticeMainPopup>& parent, const Rec<NoticeData>& data);
  void OnClickNotice();

 private:
  Ref<QXText> m_TitleText;
  Rec<NoticeData> m_NoticeData;
  Ref<NoticeMainPopup> m_Parent;
};

// The titles of what the platform has to say.
class NoticeMainPopup : public PopupUI {
  SCENE_CLASS(NoticeMainPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void ShowNotice(const Rec<RellPlatformHandler::NoticeData>& notice);

 private:
  // Rebuilds the whole list, and shows m_EmptyObject if there is nothing in it.
  void UpdateUI();

  Template<NoticeDetailPopup> m_NoticeDetailPopupPrefab;
  Template<NoticeListItem> m_NoticeListItemPrefab;
  Ref<QXScrollRect> m_ScrollRect;
  Ref<SceneObject> m_EmptyObject;
};

}  // namespace Tarn
