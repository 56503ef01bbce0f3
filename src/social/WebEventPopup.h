/*
 * Declares the promotion popup and its rows. The popup takes rows from the scroll rect, hands each
 * an id, and the row looks up its own picture and title.
 */
#pragma once
#include <vector>

#include "engine/Template.h"
#include "ui/PopupUI.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"

namespace Tarn {

class WebEventSlotItem : public QXScrollRectItem {
  SCENE_CLASS(WebEventSlotItem, QXScrollRectItem)
 public:
  void SetData(int32_t id);
  void OnClickItem();

 private:
  int32_t m_IdItem = 0;
  Ref<QXRawImage> m_IconImage;
  Ref<QXText> m_TextTitle;
};

// The promotions that run now.
class WebEventPopup : public PopupUI {
  SCENE_CLASS(WebEventPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void OnClickBtnClose() { HideNoArgument(); }

 private:
  void UpdateUI();
  void StartAnimation();
  void Clear();

  Ref<QXScrollRect> m_ScrollRect;
  Template<WebEventSlotItem> m_WebEventSlotItemPrefab;
  // In the order shown; a row's place here sets how long it waits before unfolding.
  std::vector<Ref<WebEventSlotItem>> m_WebEventList;
};

}  // namespace Tarn
