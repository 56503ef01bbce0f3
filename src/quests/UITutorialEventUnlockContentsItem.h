#pragma once
#include "quests/UITutorialEventItem.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

// Tells that something new can be played.
//   {std::string title, std::string text, std::string imagePath}
class UITutorialEventUnlockContentsItem : public UITutorialEventItem {
  SCENE_CLASS(UITutorialEventUnlockContentsItem, UITutorialEventItem)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void OnClickCloseButton() { Hide({}); }

 private:
  Ref<QXText> m_subTitleText, m_contentsText;
  Ref<QXRawImage> m_contentsImage;
};

}  // namespace Tarn
