#pragma once
#include <string>

#include "quests/UITutorialEventItem.h"
#include "ui/QXButton.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

// Tells the story between two steps of the game: a background, an illustration and a smaller
// picture, and one text for all of them. The screen takes no touches while they fade.
//   {bool isFade} or {std::string text, bool isFade}
class UITutorialEventNarrationItem : public UITutorialEventItem {
  SCENE_CLASS(UITutorialEventNarrationItem, UITutorialEventItem)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;  // {bool isFade}; all of it
  void HideItem() override;

  // With a text the close button goes on, without one it goes on when the picture is there.
  void ShowMainImage(const std::string& imgPath, const std::string& contentString,
                     bool isShowAnimation);
  void ShowMainImage(const std::string& imgPath, bool isShowAnimation);
  void HideMainImage(bool isShowAnimation);
  void ShowPopupImage(const std::string& imagePath, const std::string& text);
  void HidePopupImage();
  void SetText(const std::string& text);  // waits for the close button
  void HideText();
  void OnClickCloseButton();

 private:
  void Open();
  bool isEmpty() const;
  // Then the action runs; at once when nothing fades.
  void Fade(const Ref<Graphic>& image, bool isShow, bool isAnimation, Action<> complete);
  void LoadMainImage(const std::string& imgPath, bool isShowAnimation, Action<> complete);
  static void Load(const Ref<QXRawImage>& image, std::string& present, const std::string& path);

  Ref<QXImage> m_BGImage;
  Ref<QXRawImage> m_MainImage, m_PopupImage;
  Ref<QXText> m_ContentText;
  Ref<QXButton> m_CloseButton;  // only while a text is to be read
  float ANIMATION_TIME = 1.5f;

  std::string m_MainImgPath, m_PopupImgPath;
  int32_t m_ShowCount = 0;
};

}  // namespace Tarn
